/*
 * Hands the client lists of actions made by hand, as the server would send them, and watches what
 * they do to the screen, the notes and the character's data. An entry can thus be tried without
 * living the day that would bring it. Further tests cover the ways around such a list: an answer
 * that cannot be read, choices made while another is on its way, and leaving or closing the game
 * amid an event. Data may change at once while notes follow one after another, so tests that run
 * several cases let one finish before the next begins.
 */
#include "BadLine.h"
#include "Days.h"
#include "app/GameFlow.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "foundation/Deployment.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerSession.h"
#include "layouts/Common/AdWatchOption.h"
#include "layouts/Common/MultiScenePanel.h"
#include "layouts/Common/QuestEntry.h"
#include "layouts/Common/TopPanel.h"
#include "layouts/Daily/EventOption.h"
#include "layouts/Daily/EventPanel.h"
#include "layouts/Daily/Office.h"
#include "layouts/Daily/SceneTag.h"
#include "model/ClientAction.h"
#include "model/CompanyData.h"
#include "model/FoundationTechData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/QuestData.h"
#include "model/SpecialStrikeData.h"
#include "model/TournamentData.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "server/client/WireFrame.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Common::MultiScenePanel, layouts::Common::QuestEntry, layouts::Common::TopPanel, layouts::Daily::EventPanel,
    layouts::Daily::Office, layouts::Daily::SceneTag;

namespace {

struct Playback : DaysOfPlay {
    // Brings a new character to the point where a choice can be made. A failed assertion in here
    // ends only this helper: the failure is recorded, but the calling test still runs on.
    void BeginDay() {
        Start();
        Register();
        CreateCharacter();
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 30));
    }
};

TEST_F(Playback, ADamagedEntryStopsItAndNothingElse) {
    BeginDay();
    // Each entry is paired with the number of errors it must report. The new day lacks the third
    // value and the event the second that other tests here pass, and an entry without a type is an
    // error too. A plain entry without values and a refresh with the value 7 have to pass quietly.
    const struct {
        ClientAction Action;
        size_t Errors;
    } cases[] = {
        {{.Type = ClientActionType::SetupNewGameDay, .IntValues = {3, 1}}, 1},
        {{.Type = ClientActionType::EventStart, .IntValues = {1}}, 1},
        {{.Type = ClientActionType::None}, 1},
        {{.Type = ClientActionType::DefaultRoute}, 0},
        {{.Type = ClientActionType::RefreshActionChoice, .IntValues = {7}}, 0},
    };
    for (const auto& test : cases) {
        // The list is emptied for each case, so the count belongs to this entry alone.
        errors.clear();
        GameFlow::Get().ExecuteClientAction({test.Action});
        driver.Wait(2);
        EXPECT_EQ(errors.size(), test.Errors) << Name(test.Action.Type);
    }
    // After all the damaged entries the day can still be played to its end, so none of them left
    // the playback stuck.
    Work();
    EXPECT_TRUE(SeesMorningOf("2日"));
}

// The list in the answer to an upload is no list, once.
TEST_F(Playback, WhatCannotBeReadIsFetchedAnew) {
    struct Garbler : BadClient {
        Garbler(Trouble& trouble, std::atomic<bool>& garbles) : BadClient(trouble), Garbles(garbles) {}
        // The exchange with the server really takes place first, and only the answer is altered.
        // The server has therefore carried out the choice, while the client gets a list it cannot
        // read.
        NetClientStatus Send(const std::string& address, int port, std::string_view sent, int timeout, std::string& received) override {
            const NetClientStatus status = BadClient::Send(address, port, sent, timeout, received);
            // Built from the same key strings as the development deployment, so that the answer
            // can be opened, changed and closed again in a form the client accepts.
            const WireFrame frame{ReadDeployment(kContent / "deployment/development.json").KeyStrings};
            std::string text = frame.Decrypt(received);
            const std::string_view begin = R"("cAJ":"[)";
            const size_t list = text.find(begin);
            // The search is tested first, so an answer without a list does not use up the flag.
            // The exchange then reads and clears it in one step, which limits the damage to a
            // single answer.
            if (list == text.npos || !Garbles.exchange(false)) return status;
            // The pattern has 8 characters and ends with the bracket, so the bracket stands 7
            // places after the match. One character replaces another, and the rest of the text
            // stays as it was.
            text[list + begin.size() - 1] = '{';
            received = frame.Encrypt(text);
            received.pop_back();  // the end mark
            return status;
        }
        // The flag belongs to the test and is shared by each client made there, so a client
        // created later sees that the damage has been done.
        std::atomic<bool>& Garbles;
    };
    Trouble trouble;
    std::atomic<bool> garbles = false;
    // Set before BeginDay, so the connection it opens already goes through this client. The flag
    // is still off at that point, which leaves registration and creation undisturbed.
    newClient = [&] { return std::make_unique<Garbler>(trouble, garbles); };
    BeginDay();
    garbles = true;
    Work();
    EXPECT_TRUE(SeesMorningOf("2日")) << testing::PrintToString(driver.Texts());
    // The flag is cleared only where an answer is altered. Without this check the test would also
    // pass if no list had come by.
    EXPECT_FALSE(garbles);
    // A further day shows that client and server still agree after the list was fetched again.
    Work();
    EXPECT_TRUE(SeesMorningOf("3日"));
}

TEST_F(Playback, ANoteSaysWhatHasHappened) {
    BeginDay();
    constexpr auto plain = ClientActionType::DefaultRoute;
    constexpr int strike = 20401, innerStrength = 11001;
    // Whichever quest comes first in the table serves for the notes about goals.
    const auto& [quest, itsRow] = *GameData::Instance()->QuestDict->begin();
    // The line break ties the name to the result beneath it, so a note that merely mentions the
    // quest is not enough.
    const std::string belowItsName = itsRow->QuestName + "\n";
    const auto about = [&](SystemText text) {
        return GameText::InsertValues(Localization::Get(text), {GameData::Instance()->GetSpecialStrike(strike)->SpecialStrikeName});
    };
    const ValueUpdate learns{CharValues::SpecialStrike, strike};
    const dbFieldGuideReward& ending =
        NetworkManager::Instance->serverData.FieldGuideCollection.at(GuideTypeEnum::Endings).IDListList.front();
    // The cases run in order on one character and what they change stays. The strike is new in the
    // first entry that teaches it and an improvement in the next, and the promotion comes before
    // the demotion that takes it back. The completed quest appears twice, once for its result and
    // once for its own message.
    const struct {
        ClientAction Action;
        std::string Note;
    } cases[] = {
        {{.Type = plain, .ActionAnimationID = ActionAnimClip::WorkHard, .IntValues = {101}}, "腰骨響得像鞭炮"},
        {{.Type = plain, .ActionAnimationID = ActionAnimClip::WorkHardGS, .IntValues = {101}}, "你腳踏馬步"},
        {{.Type = plain, .ActionAnimationID = ActionAnimClip::HomeImprovement, .IntValues = {12, 0}},
         GameData::Instance()->GetHomeItemByID(12)->LevelData.front().LevelName},
        {{.Type = plain, .ValueUpdates = {{CharValues::JobRank, 1}}}, Localization::Get(SystemText::Job_Promotion)},
        {{.Type = plain, .ValueUpdates = {{CharValues::JobRank, -1}}}, Localization::Get(SystemText::Job_Demotion)},
        {{.Type = plain, .ValueUpdates = {learns}}, about(SystemText::NewSkillAcquisition)},
        {{.Type = plain, .ValueUpdates = {learns, learns}}, about(SystemText::Home_MultiPurposeSkillUp)},
        {{.Type = plain, .ValueUpdates = {{CharValues::InnerStrength, innerStrength}}},
         GameData::Instance()->GetInnerStrength(innerStrength)->InnerStrengthName},
        {{.Type = plain, .ValueUpdates = {{CharValues::QuestCompleted, quest}}},
         belowItsName + Localization::Get(SystemText::ActionSuccess_CompleteQuest)},
        {{.Type = plain, .ValueUpdates = {{CharValues::QuestCompleted, quest}}}, itsRow->CompletionMessage},
        {{.Type = plain, .ValueUpdates = {{CharValues::QuestExpired, quest}}},
         belowItsName + Localization::Get(SystemText::ActionSuccess_FailQuest)},
        {{.Type = plain, .ValueUpdates = {{CharValues::SalaryCash, 100}}}, Localization::Get(SystemText::PayDay)},
        {{.Type = ClientActionType::TournamentResolution, .ValueUpdates = {{CharValues::TournamentRecord, 1}}},
         GameData::Instance()->GetTournament(1)->TournamentName},
        {{.Type = ClientActionType::TournamentResolution, .ValueUpdates = {{CharValues::TournamentRecord, 3}}},
         GameData::Instance()->GetTournament(3)->OnCompleteMessage},
        {{.Type = plain, .ValueUpdates = {{CharValues::NewEndingAchievement, ending.FGR_ID}}}, ending.FGR_Title.GetString()},
        {{.Type = ClientActionType::GenericBattleResolution, .IntValues = {1}}, Localization::Get(SystemText::Combat_Win_MoodReward)},
    };
    for (const auto& test : cases) {
        GameFlow::Get().ExecuteClientAction({test.Action});
        EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(test.Note); }, 5)) << test.Note;
        // Waiting until the notes are gone keeps one case's text from being taken for the next
        // one's.
        driver.Await(
            "the last note to go", [] { return !UINotification::IsNotificationBusy(); }, 20);
    }
    // The notes have left the screen by now, so the texts can only come from the log. They are
    // searched for inside the messages, which may hold more than the text itself.
    const SinglePlayerData::Log& log = SinglePlayerData::Instance->Notifications;
    for (const std::string& text : {std::string("腰骨響得像鞭炮"), itsRow->QuestName, itsRow->CompletionMessage})
        EXPECT_TRUE(std::ranges::any_of(log, [&](const NotificationLog& line) { return line.Message.find(text) != text.npos; }))
            << text << " can't be read later";
}

TEST_F(Playback, ALevelOfTrainingIsToldOnce) {
    BeginDay();
    const int skill = (*Today().FoundationTechs.begin()).first;
    const FoundationTechData& technique = *GameData::Instance()->GetFoundationTech(skill);
    // The same training is told in two ways, as a change of value and as the values of a skill-up
    // set below. Each could raise a note of its own, and only one may appear.
    ClientAction trained{.Type = ClientActionType::DefaultRoute,
                         .ActionAnimationID = ActionAnimClip::SkillUp,
                         .ValueUpdates = {{CharValues::FoundationTech, skill}, {CharValues::Exp, -100}}};
    trained.Set(SkillUpValues{.Kind = 0, .ID = skill});
    GameFlow::Get().ExecuteClientAction({trained});
    const std::string note = GameText::InsertValues(Localization::Get(SystemText::Home_MultiPurposeSkillUp), {technique.TechniqueName});
    ptrdiff_t told = 0;
    // Looks at each frame and adds only the rise in the number of matching texts. Counts of 0, 1,
    // 1, 0, 1 make two tellings, while a note that merely stays counts once. The loop needs notes
    // to be under way as soon as the action was handed over; otherwise it would end with 0 and the
    // test would fail.
    for (ptrdiff_t before = 0; UINotification::IsNotificationBusy(); driver.Frames()) {
        const ptrdiff_t now = std::ranges::count(driver.Texts(), note);
        told += std::max<ptrdiff_t>(now - before, 0);
        before = now;
    }
    EXPECT_EQ(told, 1);
}

// And not only in the end.
TEST_F(Playback, WhatIsInSightMovesWithTheNotes) {
    BeginDay();
    const UIElement& top = *UITopPanel::Instance->Panel;
    const CompanyData& company = *GameData::Instance()->GetCompanyData(Today().CompanyID);
    // The expected texts are worked out before the first action is played. That holds because each
    // case changes a different value: with 200 in cash the first expects 700, and the later cases
    // leave cash alone.
    const struct {
        ValueUpdate Change;
        const Label& Shown;
        std::string Then;
    } cases[] = {
        {{CharValues::Cash, 500}, top[TopPanel::Money], std::to_string(Today().Cash() + 500)},
        {{CharValues::Exp, 500}, top[TopPanel::Exp], std::to_string(Today().Exp() + 500)},
        {{CharValues::JobRank, 1},
         UIOfficeScene::Instance->Panel[Office::Sign][SceneTag::Title],
         GameText::GetJobTitle(company.Industry, Today().JobRank + 1, true)},
    };
    for (const auto& test : cases) {
        GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::DefaultRoute, .ValueUpdates = {test.Change}}});
        // The label has to reach its new text within this wait, which comes before the one for the
        // last note to go.
        EXPECT_TRUE(driver.WaitUntil([&] { return test.Shown.Text() == test.Then; }, 5)) << Name(test.Change.Type) << test.Shown.Text();
        driver.Await(
            "the last note to go", [] { return !UINotification::IsNotificationBusy(); }, 20);
    }
}

// A goal leaves the list with a mark if it was reached, and only then.
TEST_F(Playback, AGoalLeavesAsWhatBecameOfIt) {
    BeginDay();
    const int quest = (*GameData::Instance()->QuestDict->begin()).first;
    const SceneObject& list =
        UIMultiScenePanel::Instance
            ->Panel[MultiScenePanel::Tabs][static_cast<int>(UIMultiScenePanel::MultiPanelMode::Quest)][MultiScenePanel::List];
    for (const CharValues end : {CharValues::QuestExpired, CharValues::QuestCompleted}) {
        // Each round puts the goal back by hand, since the round before has ended it, and has the
        // panel build its row before the mark is taken from that row.
        SinglePlayerData::Instance->CharData->OngoingQuest = {{quest, 0, {0}}};
        UIMultiScenePanel::UpdateQuestPanel(*SinglePlayerData::Instance->CharData);
        const Image& mark = (*list.Child(0)->Get<UIElement>())[QuestEntry::Done];
        GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::DefaultRoute, .ValueUpdates = {{end, quest}}}});
        // For the expired goal the whole wait has to run out without the mark being seen, and for
        // the completed one it has to appear. The comparison covers both.
        EXPECT_EQ(driver.WaitUntil([&] { return mark.Object().ShownInTree(); }, 3), end == CharValues::QuestCompleted);
        driver.Await(
            "the last note to go", [] { return !UINotification::IsNotificationBusy(); }, 20);
    }
}

TEST_F(Playback, ANewMonthBringsNewOffers) {
    BeginDay();
    GameManagerRecords& game = *GameManagerRecords::Instance;
    const CharData& today = *SinglePlayerData::Instance->CharData;
    SinglePlayerData::Instance->CharData->QuestSelection = {1};
    // The offers count as looked at before the days are played, so the test can see when that is
    // forgotten.
    game.MarkInspectedAction(ActionType::GetQuest, true);
    // Days are counted from 0, so 30 is the 31st of January. The order matters: the first of
    // February clears the mark that the day before has to keep.
    for (const int day : {30, 31}) {  // the last of January, the first of February
        GameFlow::Get().ExecuteClientAction(
            {{.Type = ClientActionType::SetupNewGameDay, .IntValues = {day, today.CompanyID, today.JobRank}}});
        // Read before another frame is driven, so the playback has to change the data at once and
        // not at the end of what it shows.
        EXPECT_EQ(game.HasActionBeenInspected(today, ActionType::GetQuest), day == 30) << day;
        driver.Wait(3);
    }
}

TEST_F(Playback, TheServerSendsThePlayerToTheTitle) {
    BeginDay();
    GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::ForceReturnToLoginScreen, .IntValues = {0}}});
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("系統須重新登入")); }));
    driver.Wait(0.5f);
    driver.Tap("確定");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }, 20)) << testing::PrintToString(driver.Texts());
    // A log-in that followed by itself would show within these three seconds.
    driver.Wait(3);
    EXPECT_TRUE(driver.Reach("開始遊戲")) << "he stays there";
}

TEST_F(Playback, ATrainedStrikeIsNamedOnce) {
    BeginDay();
    constexpr int strike = 20401;
    const std::string name = GameData::Instance()->GetSpecialStrike(strike)->SpecialStrikeName;
    const ValueUpdate learns{CharValues::SpecialStrike, strike};
    // The strike is already known at level 1, so the entry has to raise it to 2 and not teach it
    // anew.
    SinglePlayerData::Instance->CharData->SpecialStrikes[strike] = 1;
    GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::GeneralActionResult,
                                          .ActionAnimationID = ActionAnimClip::SkillUp,
                                          .ValueUpdates = {learns},
                                          .IntValues = {2, strike}}});
    EXPECT_EQ(SinglePlayerData::Instance->GetSSLevel(strike), 2);
    size_t most = 0;
    // Samples the screen 30 times in steps of 0.1, about three seconds, and keeps the highest
    // number of texts naming the strike at one moment. A result of 1 rules out both silence and
    // two mentions side by side; mentions that follow each other are not told apart.
    for (int i = 0; i < 30; ++i) {
        driver.Wait(0.1f);
        most = std::max(most, static_cast<size_t>(std::ranges::count_if(
                                  driver.Texts(), [&](const std::string& text) { return text.find(name) != text.npos; })));
    }
    EXPECT_EQ(most, 1u);
}

TEST_F(Playback, AnUnknownEventLeadsBackToTheTitle) {
    BeginDay();
    // The event has an ID that the tables are not expected to hold, so its page cannot be filled
    // and the game has to ask and then return to the title.
    GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::EventStart, .IntValues = {987654321, 0}}});
    driver.Tap("確定");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
}

// The life stands still until the next version of the game; another one can begin.
TEST_F(Playback, TheLastDayThereIsLeadsBackToTheCharacters) {
    BeginDay();
    GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::ContentBlocker}});
    driver.Wait(0.5f);
    driver.Tap("確定");
    // The way leads to the choice of characters and not to the title, unlike the forced return and
    // the unknown event above.
    EXPECT_TRUE(driver.WaitUntil([&] { return UIStartMenuCharSelect::Instance->IsPanelShown(); }, 30))
        << testing::PrintToString(driver.Texts());
}

TEST_F(Playback, AFightThatOpensAWorkingDayLeadsBackToWork) {
    BeginDay();
    Work();
    ASSERT_TRUE(SeesMorningOf("2日"));
    driver.Wait(1);
    // Stands for the end of such a fight, which asks for the home scene although the second day is
    // a working day.
    GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::SceneChange, .SceneChange = SceneChangeAction::Home}});
    // 認真工作 may still be within reach in the moment before the scene changes. The short wait keeps
    // that from passing for the return.
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 5)) << testing::PrintToString(driver.Texts());
    Work();
    EXPECT_TRUE(SeesMorningOf("3日"));
}

// Two choices, the second one while the first is still on its way.
TEST_F(Playback, WhatIsChosenMeanwhileIsSentAtOnce) {
    BeginDay();
    // Collects what each callback is told, in the order in which they are called.
    std::vector<bool> marked;
    const int before = GameManagerSession::GetCurrentCharActionCount();
    // The same skill is switched twice with no frame driven in between, so the first choice cannot
    // have been answered when the second is made. The first sets the mark and the second takes it
    // away.
    GameManagerChoices::Instance->SetBookMarkCombatSkill(11001, [&](bool isMarked) { marked.push_back(isMarked); });
    GameManagerChoices::Instance->SetBookMarkCombatSkill(11001, [&](bool isMarked) { marked.push_back(isMarked); });
    EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerSession::Instance->IsSessionSyncIdle(); }));
    EXPECT_EQ(marked, std::vector{false}) << "the last one is told";
    // Both choices are counted as actions, although only the last one's callback is told the
    // outcome.
    EXPECT_EQ(GameManagerSession::GetCurrentCharActionCount(), before + 2);
    Work();
    EXPECT_TRUE(SeesMorningOf("2日"));
}

TEST_F(Playback, WhoTakesTheFirstOfTheNewChoicesHearsWhatItBrings) {
    TakeOver("HUNDREDDAYS");
    driver.Tap("認真工作");
    driver.Wait(1);
    driver.Tap("重抽");
    driver.Wait(1);
    AdWatchOption::Instance->Panel->OnClick(layouts::Common::AdWatchOption::Pay);
    const SceneObject* first = nullptr;
    // The rows are replaced after the new draw, so the first one is looked up again at each poll,
    // and an empty list gives no row. The wait ends only when that row can really be tapped, and
    // the pointer is used right after it.
    ASSERT_TRUE(driver.WaitUntil([&] {
        const std::vector<UIElement*> choices = UIActionChoice::Instance->GetActiveChoice();
        first = choices.empty() ? nullptr : &choices.front()->Object();
        return first && Reaches(*first);
    }));
    driver.Tap(*first);
    driver.Wait(1);
    // The gain has to be told on screen. A tap that the fresh row did not pass on would leave this
    // text missing.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("業績+"); }, 20));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Playback, AChoiceWithoutAFightIsToldToItsEnd) {
    TakeOver("HUNDREDDAYS");
    const UIElement* answer = nullptr;
    std::string story;
    // Looks for an answer on the open event page and leaves the row and its story in the two
    // variables above. It says no while the options cannot be used yet.
    const auto findAnswer = [&] {
        const UIEventPanel* event = UIEventPanel::Instance;
        if (!event || !event->IsPanelShown() || !event->Panel[EventPanel::OptionsFade].Interactable()) return false;
        // An option counts if it has no opponents and its row is fully visible and within reach.
        // If several do, the last one met is kept.
        for (const EventOption& option : GameData::Instance()->GetEventData(Today().OngoingEventID)->Options)
            for (const Ref<UIElement>& slot : event->GetEventChoice().All())
                if (slot->EntryID == option.OptionID && !option.OpponentList && (*slot)[layouts::Daily::EventOption::Fade].Alpha() == 1 &&
                    Reaches(slot->Object()))
                    answer = slot, story = option.ResolutionTexts;
        return answer != nullptr;
    };
    // Lives up to 20 days until an event offers such an answer. Days without one are passed by an
    // ordinary choice, and the assertion after the loop fails if none was found.
    for (int day = 0; day < 20 && !answer; ++day) {
        ASSERT_TRUE(driver.WaitUntil([&] { return findAnswer() || IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
        if (!answer) Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
    }
    ASSERT_TRUE(answer);
    driver.Tap(answer->Object());
    // The story's pages are divided by a tilde. A text of A~B~C gives A as the first page and C as
    // the last, and a text without a tilde is one page that serves as both.
    const size_t firstEnd = story.find('~'), lastBegin = story.rfind('~');
    const std::string first = story.substr(0, firstEnd), last = lastBegin == story.npos ? first : story.substr(lastBegin + 1);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(first); })) << first << testing::PrintToString(driver.Texts());
    const SceneObject& leave = UIEventPanel::Instance->Panel[EventPanel::ContinueButton];
    // Each poll taps on through the pages, and the comma keeps those taps from ending the wait.
    // Only the button that leaves the event does.
    ASSERT_TRUE(driver.WaitUntil([&] { return Reaches(leave) || (GoOn(), false); })) << testing::PrintToString(driver.Texts());
    EXPECT_TRUE(driver.Sees(last)) << last << testing::PrintToString(driver.Texts());
    driver.Tap(leave);
    EXPECT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Playback, AnEventWaitsForWhoClosesTheGame) {
    TakeOver("HUNDREDDAYS");
    // Tells whether an event page is open, and taps on when something before it waits for a tap.
    // Asking can therefore move the game along.
    const auto opens = [&] {
        if (UIEventPanel::Instance && UIEventPanel::Instance->IsPanelShown()) return true;
        if (UIEventClicker::IsPanelActive()) GoOn();
        return false;
    };
    for (int day = 0; day < 20 && !opens(); ++day) {
        // A day is only taken as free when no tap is awaited, since what comes after that tap may
        // still be an event.
        ASSERT_TRUE(driver.WaitUntil([&] { return opens() || (!UIEventClicker::IsPanelActive() && IsFree()); }, 60));
        if (!opens()) Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
    }
    ASSERT_TRUE(opens());
    // Noted before the app is opened anew, to compare with what the loaded save brings back.
    const int event = Today().OngoingEventID, day = Today().DayElapsed;
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil(opens, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(GameData::Instance()->GetEventData(event)->EventName); }));
    // Closing the game must not pass the day on or swap the event for another.
    EXPECT_EQ(Today().DayElapsed, day);
    EXPECT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 90)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

// The page of an event turns by itself once it is answered.
TEST_F(Playback, WhoLeavesAmidAnEventLeavesItBehind) {
    std::vector<std::string> warnings;
    // The capture writes into the list above, which is declared first and so outlives it. It
    // begins before the character is taken over and keeps errors as well, since they rank above
    // warnings.
    const LogCapture capture{[&](LogLevel level, std::string_view line) {
        if (level >= LogLevel::Warning) warnings.emplace_back(line);
    }};
    TakeOver("HUNDREDDAYS");
    // Taps on and then asks whether the event page is showing while its story takes no input,
    // which is the state in which it turns by itself. Each call may move the game, so the loops
    // below also play the event by asking.
    const auto isTurning = [&] {
        GoOn();
        const UIEventPanel* event = UIEventPanel::Instance;
        return event && event->IsPanelShown() && !event->Panel[EventPanel::StoryFade].Interactable();
    };
    for (int i = 0; i < 20 && !isTurning(); ++i) {
        ASSERT_TRUE(driver.WaitUntil([&] { return isTurning() || IsFree(); }, 60));
        if (!isTurning()) Choose(driver.Reach("休閒時光") ? "休閒時光" : "認真工作");
    }
    ASSERT_TRUE(isTurning());
    // Leaves while the turn of the page is still pending, which is the moment the test was waiting
    // for.
    GameManagerFlow::Instance->ForceReturnLoginScreen();
    // Gives the pending turn time to come due. If it were still carried out, it would meet a page
    // that has gone and could leave a warning behind.
    driver.Wait(5);
    EXPECT_TRUE(driver.Reach("開始遊戲"));
    EXPECT_EQ(warnings, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
