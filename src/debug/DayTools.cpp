/*
 * Tries out the raised character and the playback of a day with made-up data. Playback starts from
 * FakeClientActionEntres, whose three actions can be logged, executed at once or sent through the
 * JSON parser. The character tools work on Character() itself and use the game's own rules and
 * random sources. DayTools and CharacterTools build the button lists and leave out those that need
 * a character while none is loaded.
 */
#include "app/GameFlow.h"
#include "debug/Tools.h"
#include "engine/Engine.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CharData.h"
#include "model/CharGameSession.h"
#include "model/ClientAction.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "server/client/ClientData.h"
#include "simulation/Events.h"
#include "simulation/SystemActions.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"

// The character who is being raised, and the playback of the day. What they change, they change on this device alone.

namespace sorvane {

namespace {

// ---- playback ----

std::vector<ValueUpdate> FakeValueUpdates(int value, const std::vector<CharValues>& types) {
    std::vector<ValueUpdate> updates;
    for (const CharValues type : types) updates.push_back({.Type = type, .Value = value});
    return updates;
}

// One day as three steps in the order of play: an event with +1 for cash, experience and mood, a
// conclusion with -1 for mood and spirit, and a new morning. On day 5 the morning carries day 6,
// with company and rank unchanged.
std::vector<ClientAction> FakeClientActionEntres() {
    const CharData& character = Character();
    ClientAction event{.Type = ClientActionType::EventResolution,
                       .ValueUpdates = FakeValueUpdates(1, {CharValues::Cash, CharValues::Exp, CharValues::Mood})};
    ClientAction end{.Type = ClientActionType::DayConclusion, .ValueUpdates = FakeValueUpdates(-1, {CharValues::Mood, CharValues::Spirit})};
    ClientAction morning{.Type = ClientActionType::SetupNewGameDay, .SceneChange = SceneChangeAction::Office};
    morning.Set(NewDayValues{character.DayElapsed + 1, character.CompanyID, character.JobRank});
    return {event, end, morning};
}

void TestFakeClientActions() { GameFlow::Get().ExecuteClientAction(FakeClientActionEntres()); }

// As the server sends them. They are played with the next answer.
void SetFakeClientActions() {
    // Each action becomes a text of its own and the list of those texts is encoded as JSON, so the
    // parser gets an array of strings, not of objects.
    std::vector<std::string> texts;
    for (const ClientAction& action : FakeClientActionEntres()) texts.push_back(action.ToDataString());
    GameManagerPlayback::Instance->ParseClientActionJson(ToJson(texts));
}

std::string LogValueUpdate(const ValueUpdate& update) {
    // Null when ObjectValue holds some other type; the part for the numbers is then left empty.
    const auto* numbers = std::get_if<std::vector<int>>(&update.ObjectValue);
    return "<" + Name(update.Type) + " " + ToText(update.Value) + " " + (numbers ? "[Int: " + ToJson(*numbers) + "]" : "") + ">";
}

void TestLogClientAction(const ClientAction& action) {
    std::string text =
        "[" + Name(action.Type) + "]<AnimID " + Name(action.ActionAnimationID) + "><Scene " + Name(action.SceneChange) + "> ";
    for (const ValueUpdate& update : action.ValueUpdates) text += LogValueUpdate(update);
    LogWarning(action.ValueUpdates.empty() ? text + "[Empty VU]" : text);
}

// ---- the retry loop ----

// Each attempt is answered after ten seconds.
void TestLoopProccess(bool testLoopProgressSuccess) {
    // Static because the callbacks run after this function has returned. The completion message
    // also needs id, which is not assigned until NewLoopProccess returns; a captured copy would
    // still hold the old value.
    static int id = 0, attempts = 0;
    attempts = 0;
    // Each call raises attempts as the wait begins and keeps that number, so the first failure
    // reads By Choice[1] and the second By Choice[2].
    const auto DelayReply = [=](Done succeed, FailText fail) {
        GameFlow::Get().RunLater(
            10, [=, attempt = ++attempts] { testLoopProgressSuccess ? Run(succeed) : Run(fail, "By Choice[" + ToText(attempt) + "]"); });
    };
    const Done complete = [] {
        UINotification::AddNoficationRequest("Process Completed. ID:" + ToText(id) + " [" + TheEngine().Clock.LocalNow().ToText() + "]");
    };
    id = GameManagerRequests::Instance->NewLoopProccess(
        DelayReply, complete, [](const std::string& why) { LogWarning(why); },
        [] { UINotification::AddNoficationRequest("Time out exit"); }, true);
}

// ---- the character ----

void TestAddStatusEffect(int statusID) {
    const CharStatus* status = Tables().GetCharStatus(statusID);
    if (!status) return LogWarning("There is no status " + ToText(statusID));
    // One above the highest AutoID in use: entries 0 and 4 give 5, and an empty list gives 0.
    int autoID = 0;
    for (const CharStatusEntry& entry : Character().CharStatus) autoID = std::max(autoID, entry.AutoID + 1);
    // The change is announced only if the status was applied.
    if (GameSystem::ApplyNewStatusEffect(Character(), *status, autoID, Tables(), GameFlow::Get().ActionSelectionRandomer))
        GameFlow::Get().Show(GameChange::Character, 0);
}

// Replaces the events at hand with a fresh selection; unlike a new status, this announces no
// change.
void TestRegionEventSelection() {
    Character().RegionExplorationEvents =
        GameSystem::GetNewTurnExplorationEvent(Character(), GameFlow::Get().EventSelectionRandomer, Tables());
}

void TestRegionGuildEventSelection() {
    Character().RegionGuildEvents = GameSystem::GetNewTurnRegionGuildEvent(Character(), GameFlow::Get().EventSelectionRandomer, Tables());
}

// The return to the start menu waits in the callback until the reload is done.
void TestInstantReload() {
    GameFlow::Get().InstantReloadGameSession(Character().CharID, [] { GameFlow::Get().ForceReturnStartMenu({}); });
}

void TestCharCreationInvitation() {
    // The invitation waits for the callback, since it needs the character selection of the start
    // menu to be there.
    GameFlow::Get().ForceReturnStartMenu([] { UIStartMenuCharSelect::Instance->SetCharCreationInvitation(); });
}

void PromptSetRepresentiveChar() { Confirmation::StartConfirmationWindow("", "Must Set Representivate Char", {}); }

// How a session of the game comes back from its JSON.
void TestGameActionJson() {
    const CharGameSession session{.CharID = 123, .VersionID = "12345", .AwaitSyncActions = {{}}, .ActionCompleted = 99};
    // A failed read falls back to a default session, so the popup would then lack 123, 12345 and
    // 99.
    const CharGameSession read = FromJson<CharGameSession>(ToJson(session)).value_or(CharGameSession());
    Popup::PopupMessage("", "Parse Result\n[Char ID] " + ToText(read.CharID) + "\n[Ver ID] " + read.VersionID + "\n[Action Complete] " +
                                ToText(read.ActionCompleted) + "\n[Await Sync] " + ToText(static_cast<int>(read.AwaitSyncActions.size())) +
                                "\n[Game Action] " + ToText(static_cast<int>(read.GameActions.size())));
}

// ---- pages of the day ----

// An event's text in its pages.
void TestParse(const std::string& testStringInput) {
    if (testStringInput.empty()) return LogWarning("empty input");
    for (const std::string& page : UIFunction::ComboSplitText(testStringInput, 80)) LogInfo(page);
}

void TestAnim() {
    UIActionChoice& page = *UIActionChoice::Instance;
    // The slide is meant for an open panel, so a closed one is started first.
    if (!page.IsPanelShown()) page.StartWorkActionPanel();
    page.SlideAnimTabs([] { LogInfo("Slide Anim End"); });
}

void FakeQuickStartHomeScene() { UIHomeScene::Instance->StartHomeScene(); }

}  // namespace

std::vector<Tool> DayTools() {
    std::vector<Tool> tools{
        {"Pages of text", [] { TestParse(ToolInput::Text); }},
        {"Loop, succeeds", [] { TestLoopProccess(true); }},
        {"Loop, fails", [] { TestLoopProccess(false); }},
    };
    // The fake day reads the character's day, company and rank, so the playback buttons below need
    // one loaded.
    if (!SinglePlayerData::Instance->CharData) return tools;
    // These two work on pages that may not exist yet; each button appears with its page's
    // Instance.
    if (UIActionChoice::Instance) tools.push_back({"Choices slide", TestAnim});
    if (UIHomeScene::Instance) tools.push_back({"Home", FakeQuickStartHomeScene});
    const std::vector<Tool> playback{
        {"Log playback",
         [] {
             for (const ClientAction& action : FakeClientActionEntres()) TestLogClientAction(action);
         }},
        {"Queue playback", SetFakeClientActions},
        {"Play a day", TestFakeClientActions},
    };
    tools.insert(tools.end(), playback.begin(), playback.end());
    return tools;
}

std::vector<Tool> CharacterTools() {
    std::vector<Tool> tools{{"Session's JSON", TestGameActionJson}, {"Must stand for", PromptSetRepresentiveChar}};
    if (SinglePlayerData::Instance->CharData) {
        tools.push_back({"Add status", [] { TestAddStatusEffect(ToolInput::Number); }});
        tools.push_back({"Explorations", TestRegionEventSelection});
        tools.push_back({"Guild events", TestRegionGuildEventSelection});
        tools.push_back({"Reload", TestInstantReload});
    }
    // Added outside the condition, as the invitation reads no character.
    tools.push_back({"Invitation", TestCharCreationInvitation});
    return tools;
}

}  // namespace sorvane
