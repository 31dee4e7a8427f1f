// The city as a map: its regions, what is said of them, and the character's own story.

#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "assets/AssetLoader_SV2.h"
#include "assets/CameraControl.h"
#include "assets/SpriteMaster.h"
#include "engine/Button.h"
#include "layouts/Daily/ActionButton.h"
#include "layouts/Daily/Adventure.h"
#include "layouts/Daily/Campaign.h"
#include "layouts/Daily/Landmark.h"
#include "layouts/Daily/Region.h"
#include "layouts/Daily/Rumors.h"
#include "layouts/Dialogs/Confirmation.h"
#include "model/CharTemplate.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/RegionData.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/AdventureModule.h"
#include "screens/daily/UIAdventureCampaign.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/menu/UIStartMenu.h"

namespace sorvane {

using Map = layouts::Daily::Adventure;
using layouts::Daily::Campaign, layouts::Daily::Landmark, layouts::Daily::Region, layouts::Daily::Rumors;

namespace {

// Stands the start menu, the home screen and the map with its three side panels on one stage,
// because leaving the map leads to the other screens.
struct Adventure : testing::Test, GameStage {
    Adventure()
        : GameStage([](SceneInitializer& scene) {
              scene.AddManager<AssetLoader_SV2>();
              scene.AddManager<SpriteMaster>();
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
              scene.AddScreen<UIHomeScene>("Daily/Home");
              scene.AddScreen<UIAdventurePanel>("Daily/Adventure");
              scene.AddScreen<AdventureLandmarkModule>("Daily/Region");
              scene.AddScreen<UIAdventureRumor>("Daily/Rumors");
              scene.AddScreen<UIAdventureCampaign>("Daily/Campaign");
          }) {}

    void Open(int veterancy) {
        // Ends whatever is running, so that a test can open the map a second time. The veterancy
        // is set before the start, since the landmarks are locked or opened by it.
        Ground::Instance->ForceQuit();
        player.CharData->Veterancy = veterancy;
        UIAdventurePanel::Instance->StartAdventurePanel();
        driver.Wait(0.5f);
    }
    AdventureLandmarkModule& Regions() { return *AdventureLandmarkModule::Instance; }
    UIElement& MarkOf(int region) { return *Regions().RegionLandmarkDict[region]; }
    // What was asked of the server, in order.
    std::vector<MidTurnActionType> Asked() const {
        // Reads the queue without emptying it, so requests add up until a test clears them.
        std::vector<MidTurnActionType> asked;
        for (const GameAction& action : player.GameSession->AwaitSyncActions) asked.push_back(action.MidTurnActionType);
        return asked;
    }
};

TEST_F(Adventure, RegionsOpenWithTheCharactersRenown) {
    Open(6);
    EXPECT_EQ(Regions().RegionLandmarkDict.size(), GameData::Instance()->RegionDataDict->size());
    const struct {
        int Region;
        bool IsLocked;
    } cases[] = {{1, false}, {3, false}, {4, true}};  // the third asks for exactly 6
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Region);
        EXPECT_EQ(MarkOf(test.Region)[Landmark::Lock].Shown(), test.IsLocked);
        EXPECT_EQ(MarkOf(test.Region)[Landmark::New].Shown(), !test.IsLocked) << "not looked at yet";
        EXPECT_EQ(MarkOf(test.Region)[Landmark::Stars].Object().Shown(), !test.IsLocked);
    }
    // Held as a Ref because the check further down asks whether this same mark still exists after
    // the map is shown again.
    const Ref<UIElement> landmark = MarkOf(1);
    TakePictures("Adventure", [&] { Regions().SetupAdventureLandmarkStatus(); });
    driver.Tap(landmark->Object());
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("寨城拳社"));
    EXPECT_FALSE((*landmark)[Landmark::New].Shown());
    TakePictures("AdventureRegion", [&] { Regions().StartRegionInfoPanel(1); });

    // The way back leads through the list of events, and the landmarks stay.
    driver.Tap("江湖事件");
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("0/"));
    TakePictures("AdventureEvents");
    driver.Back();
    EXPECT_TRUE(driver.Sees("寨城拳社"));
    driver.Back();
    // Two steps back lead from the events to the region and from there to the map, which is then
    // the top layer.
    EXPECT_EQ(UIControl::LayerControl->Current(), UIAdventurePanel::Instance.Get());
    UIAdventurePanel::Instance->mShow();
    EXPECT_TRUE(landmark);

    for (const auto& test : cases) {
        // A locked region can be opened as well, but offers no ways in.
        Regions().StartRegionInfoPanel(test.Region);
        EXPECT_EQ(Regions().Panel[Region::Ways].Shown(), !test.IsLocked) << test.Region;
    }
    // Region 4 came last in the loop, so its panel is still open and shows the veterancy it asks
    // for.
    const int needed = GameData::Instance()->GetRegionData(4)->VeterancyRequirement;
    EXPECT_EQ(Regions().Panel[Region::Requirement].Text(), std::to_string(needed));
}

TEST_F(Adventure, ARegionIsCalledAsTheTablesCallIt) {
    auto& regions = GameData::Instance()->RegionDataDict;
    // Keeps the shared table alive while another takes its place. It is put back at the end
    // because the tables are reached through a global instance. The checks between are EXPECTs,
    // which don't leave the test early, so the last line is reached when one of them fails.
    const auto shipped = regions;
    RegionData renamed = *shipped->Find(1);
    renamed.RegionName = "新蒲崗";
    // The table behind the pointer is const, so the whole of it is copied and one entry is
    // exchanged.
    GameTable<RegionData> others = *shipped;
    others.Set(1, std::make_shared<const RegionData>(renamed));
    regions = std::make_shared<const GameTable<RegionData>>(others);
    Open(60);
    Regions().StartRegionInfoPanel(1);
    EXPECT_EQ(MarkOf(1)[Landmark::Name].Text(), renamed.RegionName) << "not as its picture is called";
    EXPECT_EQ(Regions().Panel[Region::Title].Text(), renamed.RegionName);
    Regions().Panel->OnClick(Region::ShowEvents);
    // The list of events has a title of its own, which must follow the table too.
    EXPECT_EQ(Regions().Panel[Region::Events][Region::Title].Text(), renamed.RegionName);
    regions = shipped;
}

TEST_F(Adventure, ARegionIsBeatenWithAChallengeToSpare) {
    Open(60);
    const GameData& tables = *GameData::Instance();
    const auto challenges = GameData::FilterEventsByType(tables.GetEventsByPoolID(tables.GetRegionData(1)->GuildChallengePoolID),
                                                         GameEventType::GuildChallenge);
    // With a single challenge the first pass would already expect 100%, and nothing below it would
    // be tested.
    ASSERT_GT(challenges.size(), 1u);
    for (const GameEventData* event : challenges) {
        Regions().StartRegionInfoPanel(1);
        // Checked before this pass's event is recorded, so in the pass for the last one all the
        // others are done. With four challenges, 0, 1 and 2 wins stay below 100% and 3 reach it.
        EXPECT_EQ(Regions().Panel[Region::ChallengeProgress].Text() == "100%", event == challenges.back());
        player.CharData->EventRecord[event->EventID] = 1;
    }
}

TEST_F(Adventure, EachWayIntoARegionIsAskedForOnce) {
    const auto& challenges = GameData::Instance()->GetEventsByType(GameEventType::GuildChallenge);
    const int own = challenges[1]->EventID;
    // Pairs a button with the action it must ask for and the event it must carry, so both ways run
    // through the same steps.
    const std::tuple<Button& (AdventureLandmarkModule::*)() const, ActionType, int> ways[] = {
        {&AdventureLandmarkModule::GetExplorationButton, ActionType::ExplorationEvent, 200003},
        {&AdventureLandmarkModule::GetGuildBattleButton, ActionType::GuildChallengeEvent, own}};
    for (const auto& [way, action, event] : ways) {
        Open(60);
        // The first way has left a request behind. Queue and pending requests are dropped, or the
        // second way would not start from nothing.
        player.GameSession->AwaitSyncActions.clear();
        manager().DropRequests();
        // Region 1 has events as well, so taking them from the wrong region would show in Value1.
        player.CharData->RegionExplorationEvents = {{1, 200001}, {3, 200003}};
        player.CharData->RegionGuildEvents = {{1, challenges[0]->EventID}, {3, own}};
        Regions().StartRegionInfoPanel(3);
        driver.Frames();
        Button& button = (Regions().*way)();
        driver.Tap(button.Object());
        // Follows the tap without a frame in between, and must not queue a second action.
        button.Click();  // in haste
        // Asserted, because the next line reads the first entry of the queue.
        ASSERT_EQ(Asked(), std::vector{MidTurnActionType::InitEvent});
        const GameAction& asked = player.GameSession->AwaitSyncActions[0];
        EXPECT_EQ(asked.ActionType, action);
        EXPECT_EQ(asked.Value1, event) << "of the region that was tapped";
        EXPECT_FALSE(Regions().IsPanelShown());
    }
}

TEST_F(Adventure, TheMapFollowsTheFingerWhileNothingLiesOverIt) {
    Open(60);
    CameraControl& camera = *AdventureModule::Instance->CamCTRL;
    camera.SnapToPosition({-30, 0, 10}, 6.5f, 80, 28);  // over the sea
    // Drags by 300 upwards and returns how far the anchor moved along z, after half a second for
    // the movement to settle.
    const auto drag = [&] {
        const Vector3 before = camera.CameraAnchor;
        driver.Drag({900, 800}, {900, 500});
        driver.Wait(0.5f);
        return camera.CameraAnchor.z - before.z;
    };
    EXPECT_GT(drag(), 1);
    // From z = 10 there are 5 units up to the edge. Three more drags push well against it, and the
    // anchor must stop at 15 exactly.
    for (int i = 0; i < 3; ++i) drag();
    EXPECT_EQ(camera.CameraAnchor.z, 15) << "the map ends there";
    EXPECT_EQ(camera.Tilt, 80);
    Regions().StartRegionInfoPanel(1);
    // Goes the other way: at the edge, another drag upwards would change nothing even if the map
    // still listened.
    driver.Drag({900, 500}, {900, 800});
    driver.Wait(0.5f);
    EXPECT_EQ(camera.CameraAnchor.z, 15);
    driver.Back();
    AdventureModule::Instance->SnapToKowloonCity();
    // Compared without a wait, since snapping sets the anchor at once instead of gliding there.
    EXPECT_EQ(camera.CameraAnchor, (Vector3{8.5f, 0, -20}));
}

TEST_F(Adventure, TheBackKeyAsksBeforeItLeadsToTheStartMenu) {
    Open(0);
    driver.Back();
    // Declining leaves the map open. The list of calls compared at the end holds a single entry,
    // so this answer must not have reached the manager.
    driver.TapButton(*Confirmation::Instance->Panel, layouts::Dialogs::Confirmation::NoButton);
    EXPECT_TRUE(UIAdventurePanel::IsAdventureSceneActive());
    driver.Back();
    driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_EQ(manager().calls, std::vector<std::string>{"ForceReturnStartMenu"});
}

TEST_F(Adventure, GoingHomeAsksNothing) {
    Open(0);
    driver.TapButton(*UIAdventurePanel::Instance->ReturnHome);
    // Waits for the home screen without answering a question; a confirmation in between would keep
    // the condition from coming true.
    EXPECT_TRUE(driver.WaitUntil([] { return UIControl::LayerControl->Current() == UIHomeScene::Instance.Get(); }));
    EXPECT_FALSE(UIAdventurePanel::IsAdventureSceneActive());
}

TEST_F(Adventure, ARumourCostsCash) {
    Open(GameValues::RumorUnlock_Veterancy - 1);
    // One short of the requirement, the blocker takes the tap in place of the button, and the
    // panel stays closed.
    driver.TapButton(*UIAdventurePanel::Instance->Rumor, layouts::Daily::ActionButton::Blocker);
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("50"));
    EXPECT_FALSE(UIAdventureRumor::IsRumourPanelActive());

    Open(GameValues::RumorUnlock_Veterancy);
    const auto& events = GameData::Instance()->GetEventsByType(GameEventType::Exploration);
    // Four cases: region 1 has an event not paid for, region 2 one that the forecast below
    // reveals, region 3 has 0 for none, and region 16 is still locked at this veterancy. That
    // leaves two rumours to list.
    player.CharData->RegionExplorationEvents = {{1, events[0]->EventID}, {2, events[1]->EventID}, {3, 0}, {16, events[2]->EventID}};
    player.CharData->RegionExplorationForecast = {{2, true}};
    // The events were set after the map had opened, so it is shown again before the list is asked
    // for.
    UIAdventurePanel::Instance->mShow();
    driver.TapButton(*UIAdventurePanel::Instance->Rumor);
    driver.Wait(0.6f);
    const SceneObject& list = UIAdventureRumor::Instance->Panel[Rumors::List];
    ASSERT_EQ(list.ChildCount(), 2) << "nothing happens in the third region, and the last one is locked";
    TakePictures("AdventureRumours", [&] { UIAdventureRumor::Instance->LoadRumorList(*player.CharData); });
    EXPECT_TRUE(driver.Sees(events[1]->EventName));
    EXPECT_FALSE(driver.Sees(events[0]->EventName)) << "it isn't paid for";
    // One short of the cost nothing is asked of the server, and with exactly the cost one request
    // goes out. The queue isn't cleared between, so the final check covers both taps.
    for (const int cash : {GameValues::RumorUnveilCost - 1, GameValues::RumorUnveilCost}) {
        player.CharData->SetCash(cash);
        driver.Tap(*list.Child(0));
        EXPECT_EQ(Asked().size(), cash == GameValues::RumorUnveilCost ? 1u : 0u);
    }
    EXPECT_EQ(Asked(), std::vector{MidTurnActionType::UnveilSingleExplorationEvent});
}

TEST_F(Adventure, TheStoryShowsWhatWasLivedThenWhatIsOpen) {
    Open(60);
    // The story belongs to the character behind the template, so the template's CharID is looked
    // up, not its own ID.
    const int own = GameData::Instance()->GetCharTemplate(player.CharData->CharTemplateID)->CharID;
    const auto events = GameData::Instance()->GetMainCampaignEvents(own);
    player.CharData->EventRecord[events.front()->EventID] = 1;
    UIAdventurePanel::Instance->Panel->OnClick(Map::ShowStory);
    driver.Wait(0.5f);
    const SceneObject& list = UIAdventureCampaign::Instance->Panel[Campaign::List];
    // One entry for each event, and one more for the divider between what was lived and what is
    // open.
    EXPECT_EQ(list.ChildCount(), static_cast<int>(events.size()) + 1);
    EXPECT_TRUE(driver.Sees("1/" + std::to_string(events.size())));
    const SceneObject& finished = *list.Child(0);
    // Measured before the tap, as the entry unfolds in place and the same object is compared
    // afterwards.
    const float folded = finished.Size().y;
    driver.Tap(finished);
    driver.Wait(0.5f);
    EXPECT_GT(finished.Size().y, folded) << "its story can be read again";
    TakePictures("AdventureCampaign");
    driver.Wait(5);  // a note holds the back key
    driver.Back();
    EXPECT_EQ(list.ChildCount(), 1) << "the divider stays";
}

}  // namespace
}  // namespace sorvane
