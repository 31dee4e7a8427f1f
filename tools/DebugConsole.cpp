/*
 * Puts a console of debug panels over the running game. StartDebugConsole creates an object with a
 * Console, which waits for the account manager, then builds its panel and opens a GUIWindow on
 * Commands. From there, buttons call test methods of the game or switch the window to another
 * panel. Panels are drawn anew on each step while the console shows: a button returns true when it
 * is pressed, and its action runs right there, in the middle of the drawing. What has to last
 * between steps therefore lives in the panels' fields.
 */
#include "DebugConsole.h"

#include "app/GameFlow.h"
#include "debug/DebugKit.h"
#include "debug/DebugManager.h"
#include "debug/TestAds.h"
#include "debug/TestScenes.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/Layouts.h"
#include "engine/Scenes.h"
#include "engine/UIElement.h"
#include "game/GameManagerAccount.h"
#include "model/ActionType.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "server/client/NetworkManager.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

using namespace DebugKit;

// Both helpers are components on the host object that Commands passes in; the panel holds a Ref to
// each and lets them draw themselves one below the other.
struct Adverts : GUIBase {
    explicit Adverts(SceneObject& host) : ads(host.Add<TestAds>()), sample(host.Add<RewardAdSample>()) { Title = "Adverts"; }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override {
        if (gui.Button("The game's own")) AdManager::Instance->GetLoadStatus();
        sample->Draw(gui);
        ads->Draw(gui);
    }

    Ref<TestAds> ads;
    Ref<RewardAdSample> sample;
};

struct Animations : GUIBase {
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override { SpriteAnimationTest::Draw(gui); }
};

// Reads playerInfo again at each draw, so the panel follows changes while it is open.
struct Player : GUIBase {
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override { Inspect(gui, NetworkManager::Instance->serverData.playerInfo); }
};

// What the game makes of a text, of a requirement, and of a few services.
struct Trials : GUIBase {
    Trials() { Title = "Trials"; }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override {
        using T = TestControl;
        // This form of TextField edits the string in place, while the one for numbers further down
        // returns the new value, which has to be assigned.
        gui.TextField(input);
        // The table is made again at each draw, but a trial runs only when its button is pressed,
        // and it reads input or number at that moment. All of them give a string, so they can
        // share one result.
        const struct {
            const char* Name;
            std::function<std::string()> Run;
        } trials[] = {
            {"Place of [X]", [this] { return T::TestFindIndex(input); }},
            {"Without letters", [this] { return T::TestRemoveRegChar(input); }},
            {"Number", [this] { return T::TestParseString(input); }},
            {"Skill values", [this] { return T::StringeRepTest(input); }},
            {"Languages", [this] { return T::TestLocalization(input, input, input); }},
            {"Character's JSON", [this] { return T::TestJsonParse(input, false); }},
            {"Fighter's JSON", [this] { return T::TestJsonParse(input, true); }},
            {"Bits", [this] { return T::TestBitValue(number); }},
        };
        for (const auto& trial : trials)
            if (gui.Button(trial.Name)) result = trial.Run();
        // The result is a field, so the last answer stays on the panel until another trial
        // replaces it.
        gui.Label(result);

        number = gui.TextField(number);
        const std::vector<ActionType> types = ValuesOf<ActionType>();
        std::vector<std::string> names;
        // The names keep the order of types, so the index from the drop-down fits both: choosing
        // entry 2 tests types[2].
        for (const ActionType each : types) names.push_back(Name(each));
        type = gui.DropDown("Action", type, names);
        // There may be no character yet. The test before && then leaves the button out, and
        // nothing below dereferences a null. The battle's button is guarded in the same way.
        const auto& character = SinglePlayerData::Instance->CharData;
        if (character && gui.Button("Passes its requirement"))
            result = TestRequirementCheck::LogRequirementCheck(*GameData::Instance(), *character, types[type], number) ? "True" : "False";
        if (BattleEventManager::Instance && gui.Button("Status in the battle"))
            StatusEffectTest::AddStatusEffect(BattleEventManager::Instance->Battle(), number, true);

        if (gui.Button("Characters from the server")) NetworkTest::NetworkGetCharListTest();
        if (gui.Button("Mails from the server")) NetworkTest::NetworkGetMailAllTest();
        if (gui.Button("Notification")) LocalNotificationTest::OneTime();
        if (gui.Button("No notification")) LocalNotificationTest::Stop();
    }

    std::string input, result;
    // One number serves the bits, the requirement and the status in the battle; type is an index
    // into the values of ActionType, not a value itself.
    int number = 1, type = 0;
};

struct Guild : GUIBase {
    Guild() { Title = "Guild"; }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override {
        GameFlow& game = GameFlow::Get();
        if (gui.Button("Company")) game.TestLoadGuildModeScene();
        if (gui.Button("Events")) game.TestGetGuildEvent();
        if (gui.Button("Point exchange")) game.TestGetGuildPointEx();
        if (gui.Button("Boss")) game.TestStartGuildBattleSequence();
        gui.BeginRow();
        // The field comes before its button, so a press passes on what the field holds in this
        // same draw.
        character = gui.TextField(character);
        if (gui.Button("Character sheet")) GameFlow::TestCharInfoGuildCharacter(character);
        gui.EndRow();
        gui.BeginRow();
        gui.TextField(name);
        if (gui.Button("Name it")) game.TestInitGuildName(name);
        gui.EndRow();
        gui.BeginRow();
        if (gui.Button("Begin stage")) game.TestCreateStartGuildBattleEntry();
        if (gui.Button("Report it")) game.TestGuildBattleReport();
        gui.EndRow();
        if (gui.Button("Help requests")) game.TestGetGuildHelpRequests();
        gui.Label("Player");
        // The three buttons of the next row all work on this one number.
        player = gui.TextField(player);
        gui.BeginRow();
        if (gui.Button("Ask for help")) game.TestSendHelpRequest(player);
        if (gui.Button("Help")) game.TestStartBattleAssist(player);
        if (gui.Button("Report help")) game.TestReportBattleAsset(player);
        gui.EndRow();
    }

    std::string name;
    int character = 1, player = 1;
};

struct Commands : GUIBase {
    // The host is kept because Adverts, opened from here, needs an object to add its components
    // to.
    explicit Commands(SceneObject& host) : host(host) { Title = "Commands"; }

    void Draw_InsidePanel(GUIWindow& window, Gui& gui) override {
        // Console makes the same check before it draws. Without an account manager this panel
        // stays blank.
        if (!GameManagerAccount::Instance) return;
        GameFlow& game = GameFlow::Get();
        // Takes its fighters from these numbers and so stands outside the check for a character;
        // the commands inside it are offered only once there is one.
        if (gui.Button("Battle")) game.StartInstantBattleMode({2011, 2012}, {2013});
        if (const auto& character = SinglePlayerData::Instance->CharData) {
            if (gui.Button("Battle with...")) game.PromptTestBattle(*character);
            gui.BeginRow();
            // "Add status" and "Tournament" read the same field, each in its own sense.
            status = gui.TextField(status);
            if (gui.Button("Add status")) game.TestAddStatusEffect(status);
            if (gui.Button("Tournament")) game.StartTournamentBattle(status);
            gui.EndRow();
            if (gui.Button("Explorations")) game.TestRegionEventSelection();
            if (gui.Button("Guild events")) game.TestRegionGuildEventSelection();
            if (gui.Button("Reload")) game.TestInstantReload();
        }
        if (gui.Button("Invitation")) game.TestCharCreationInvitation();
        // Each switch makes a new panel, so its fields start from their defaults again: an empty
        // name, and 1 for the numbers.
        if (gui.Button("Guild")) window.Switch(std::make_shared<Guild>(), true);
        if (gui.Button("Trials")) window.Switch(std::make_shared<Trials>(), true);
        if (gui.Button("Session")) Popup::PopupMessage("", GameFlow::TestGameActionJson());
        if (gui.Button("Player")) window.Switch(std::make_shared<Player>(), true);
        if (gui.Button("Animations")) window.Switch(std::make_shared<Animations>(), true);
        if (gui.Button("Adverts")) window.Switch(std::make_shared<Adverts>(*host), true);
    }

    Ref<SceneObject> host;
    int status = 1;
};

// Shows and drives the console, one step at a time. Until there is an account manager a step does
// nothing, so the console can be started before the game has one.
class Console : public Behaviour {
public:
    void OnStep(float) override {
        if (!GameManagerAccount::Instance) return;
        // Set on each step and not just once, so an account manager that is created later gets it
        // too, even while the panel is hidden.
        GameManagerAccount::Instance->IsInternalTest = true;
        // Runs once, on the first step that gets this far. The window draws into the first rect of
        // the layout, so the panel has to be built before it.
        if (!panel_) {
            DebugManager::Start().ToggleOn = true;
            panel_ = TheEngine().Layouts.Load("Debug/Console")->Build(Object());
            window_ = std::make_unique<GUIWindow>(panel_->Get<UIElement>()->RectTrans[0]);
            // The window is given a function that makes the first panel, not the panel itself.
            window_->Open([this] { return std::make_shared<Commands>(Object()); });
        }
        // Has to come before the return for a hidden panel, or Tab could hide the console but not
        // bring it back.
        if (TheEngine().Input.KeyPressed(Key::Tab)) panel_->SetShown(!panel_->Shown());
        // A hidden console is neither ticked nor drawn, so none of its buttons can run.
        if (!panel_->Shown()) return;
        window_->Tick();
        window_->Draw();
    }

private:
    // Null until the first step with an account manager; that is also the sign that the window is
    // still to be made.
    Ref<SceneObject> panel_;
    std::unique_ptr<GUIWindow> window_;
};

}  // namespace

// Only prepares the object; the visible panel comes later, from Console::OnStep. The anchors at
// opposite corners and the size delta of zero stretch it over its whole parent.
void StartDebugConsole() {
    SceneObject& object = SceneObject::Create("DebugConsole");
    TheEngine().Scenes.Keep(object);
    object.SetAnchors({0, 0}, {1, 1});
    object.SetSizeDelta({0, 0});
    object.Add<Canvas>(1'000'000'001);  // over all pages
    object.Add<Console>();
}

}  // namespace sorvane
