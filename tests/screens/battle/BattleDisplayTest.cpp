/*
 * Plays battles on the test stage by taps, waits and direct calls, and checks what the pages then
 * show, from the opening banner to the end page. A test that needs a running battle fills the
 * stage's team, calls Start and waits until the board is open, because neither the fighters nor
 * the panels can be relied on before that. Tests of banners and speech call their screen directly
 * and need no fight. The battle's own state is read through the stage and compared with labels,
 * colours and places on the page.
 */
#include <gtest/gtest.h>

#include "../../ui/Covered.h"
#include "../../ui/Figures.h"
#include "../../ui/Pictures.h"
#include "BattleStage.h"
#include "battle/AttackLooks.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "game/GameManagerBattle.h"
#include "layouts/Battle/Battle.h"
#include "layouts/Battle/Bubble.h"
#include "layouts/Battle/End.h"
#include "layouts/Battle/Letter.h"
#include "layouts/Battle/Number.h"
#include "layouts/Dialogs/CombatantInfo.h"
#include "screens/battle/BattleFxLook.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/CombatSpeechModule.h"
#include "screens/battle/DamageDisplay.h"
#include "screens/battle/OpponentSpriteController.h"
#include "tables/GameText.h"

namespace sorvane {

using layouts::Battle::Battle, layouts::Battle::End, layouts::Dialogs::CombatantInfo;

namespace {

TEST(BattleDisplay, AWholeBattleByTaps) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request(2));
    Driver& driver = stage.driver;
    const SceneObject &banner = BattleSceneUI::Instance->Panel[Battle::StartBanner].Object(),
                      &slot = MatrixFxModule::Instance->Slots[8]->Object();
    ASSERT_TRUE(driver.WaitUntil([&] { return banner.Shown(); }, 30));
    driver.Wait(1.5f);
    EXPECT_FALSE(slot.Shown()) << "the board comes when the banner has gone";
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    EXPECT_TRUE(slot.Shown());
    TakePictures("battle-open");
    driver.Tap(*BattleSceneUI::Instance->Panel->Object().Child("Stage/HUD/HelpButton"));
    driver.Wait(0.5f);
    EXPECT_TRUE(SlideShow::Instance->Panel->Object().Shown());
    driver.Back();
    driver.Wait(0.5f);
    EXPECT_FALSE(SlideShow::Instance->Panel->Object().Shown());
    // Sixty turns is a ceiling, so a fight that does not end cannot loop for ever. The wait also
    // accepts a report, since the board does not open again after the last blow.
    for (int turn = 0; turn < 60 && stage.Battle().CurrentGameState == BattleModule::GameState::Ongoing; ++turn) {
        driver.Wait(0.3f);
        stage.TapSlot(stage.FreeSlot());
        ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen() || stage.reported; }, 60)) << "turn " << turn;
    }
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.reported.has_value(); }, 60));
    EXPECT_EQ(stage.reported->Resolution, BattleResolution::Win);
    TakePictures("battle-won");
    // The request is made while the end page stands. A second later neither the splash nor the
    // title may lie beneath whatever it brings up.
    UINotification::AddNoficationRequest("what it has brought");
    driver.Wait(1);
    for (const auto picture : {End::Splash, End::Title}) EXPECT_FALSE(IsCovered(UILoseBattle::Instance->Panel[picture].Object()));
    driver.Tap(Localization::Get("BattleScene_TapToLeave"));
    EXPECT_FALSE(UILoseBattle::IsShown());
    // Leaving must not conclude the battle again. The host raises this counter on each report, so
    // it has to stay at one.
    EXPECT_EQ(stage.reports, 1);
    EXPECT_EQ(stage.errors, std::vector<std::string>());
}

TEST(BattleDisplay, ADefeatARevivalAndARetreat) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    // So little health and an attack of 1 make the hero lose to two opponents, which the loop
    // below relies on to reach the end page.
    stage.team[0].HealthMax = 40;
    stage.team[0].Attack = 1;
    // Item 403 is the pill whose name is tapped on the end page. The player has to own some for
    // the revival to be offered a use.
    stage.network.serverData.PlayerItems = {{.ITM_ItemID = 403, .ITM_ItemAmount = 2}};
    stage.Start(stage.Request(2));
    Driver& driver = stage.driver;
    BattleModule& battle = stage.Battle();
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    while (battle.CurrentGameState == BattleModule::GameState::Ongoing) {
        driver.Wait(0.3f);
        stage.TapSlot(stage.FreeSlot());
        // The last turn ends on the end page and not on an open board, so both are waited for. A
        // turn that reaches neither within 60 s fails here, which also keeps the loop from running
        // on.
        ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen() || UILoseBattle::IsShown(); }, 60));
    }
    driver.Wait(2);
    TakePictures("battle-lost");
    const std::string pill = GameData::Instance()->GetAccountItem(403)->ItemName;
    driver.Tap(pill);
    driver.Wait(0.5f);
    TakePictures("battle-revival");
    driver.Tap(Localization::Get("UI_Use"));
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 60));
    EXPECT_FALSE(UILoseBattle::IsShown());
    // The revival goes on with the same battle, so the reference taken before the defeat still
    // leads to the fighter, who must have health again.
    EXPECT_GT(battle.CurrentCombatant(true).HealthCurrent, 0);
    driver.Wait(0.5f);
    stage.TakePicture("battle-revived");
    driver.Wait(3);

    driver.Tap(Localization::Get("BattleScene_Leave"));
    driver.Wait(0.5f);
    stage.TakePicture("battle-retreat");
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.reported.has_value(); }, 60));
    // A retreat counts as neither win nor loss and is reported as None.
    EXPECT_EQ(stage.reported->Resolution, BattleResolution::None);
    driver.Tap(Localization::Get("BattleScene_TapToLeave"));
    EXPECT_FALSE(UILoseBattle::IsShown());
    // One report in all: the defeat that was followed by a revival did not report, only the
    // retreat did.
    EXPECT_EQ(stage.reports, 1);
}

TEST(BattleDisplay, AStrikeThatWasLeftDimsNoOtherBattle) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    // The first pass begins a strike's fade-in and leaves the battle. The second starts another on
    // the same stage, must find the strike banner hidden, and stops there.
    for (const bool isLeft : {true, false}) {
        stage.Start(stage.Request());
        ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
        EXPECT_FALSE(BattleSceneUI::Instance->Panel[Battle::StrikeBanner].Object().Shown());
        if (!isLeft) break;
        // The exit follows without a frame in between, so the fade has had no time to run its
        // course when the battle is left.
        BattleSceneUI::Instance->StartFadeIn({});
        stage.Battle().ExitBattle();
    }
}

// Three who wait have room beside the fighter; the others are counted.
TEST(BattleDisplay, TeamsWaitTheirTurn) {
    BattleStage stage;
    // Of the six, one fights and three wait beside him. That leaves 6 - 1 - 3 = 2 for the count,
    // hence the "...2" below.
    for (int i = 0; i < 6; ++i) {
        stage.team.push_back(stage.Hero());
        // The heroes are copies of one table row, so adding the index gives each an ID of his own.
        stage.team.back().CombatantID += i;
        stage.team.back().DisplayName = "Alexandrina the Unbeaten";
        stage.team.back().HealthMax = 123456;
    }
    stage.Start({.Type = BattleType::Tournament, .BattleID = 9});
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    stage.driver.Wait(1);
    TakePictures("battle-teams");
    EXPECT_TRUE(stage.driver.Sees("...2"));
    stage.TapSlot(stage.FreeSlot());  // nobody stands in the way
    // A tap that reaches the slot starts a move, and while it plays the board is closed. IsOpen
    // turning false therefore proves that the tap was not caught by a waiting fighter.
    EXPECT_TRUE(stage.driver.WaitUntil([&] { return !stage.IsOpen(); }, 5));
}

TEST(BattleDisplay, WhoFellIsShownUntilTheNextComesIn) {
    BattleStage stage;
    stage.team = {stage.Hero(), stage.Hero()};
    stage.team[0].DisplayName = "The First";
    // With 1 health the first fighter falls to the first real hit, so the change of fighters comes
    // within the few turns allowed.
    stage.team[0].HealthMax = 1;
    // The ID must differ from the first fighter's, since the change of CurrentPlayerCombatantID is
    // the sign by which this test knows that he fell.
    stage.team[1].CombatantID += 1;
    stage.team[1].DisplayName = "The Second";
    stage.Start(stage.Request(2));
    Driver& driver = stage.driver;
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    BattleModule& battle = stage.Battle();
    const int first = battle.CurrentPlayerCombatantID;
    // Whom the panel names from the blow on, frame by frame.
    std::vector<std::string> names;
    const UIElement& panel = BattleSceneUI::Instance->Panel[Battle::Hud][Battle::PlayerPanel];
    // Runs after each frame, but takes no names until the rules have moved on to the next fighter.
    // A name is added when it differs from the last one, so a hundred frames of the same name
    // leave one entry.
    driver.AfterFrame = [&] {
        const std::string& name = panel[Battle::Name].Text();
        if (battle.CurrentPlayerCombatantID != first && (names.empty() || names.back() != name)) names.push_back(name);
    };
    for (int turn = 0; turn < 20 && battle.CurrentPlayerCombatantID == first; ++turn) {
        ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
        driver.Wait(0.3f);
        stage.TapSlot(stage.FreeSlot());
        driver.Await(
            "the next fighter or the end", [&] { return stage.IsOpen() || battle.CurrentPlayerCombatantID != first; }, 30);
    }
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    // The rules change the ID at the blow while the panel still names the one who fell. A panel
    // that followed the rules at once would leave "The Second" alone in the list.
    EXPECT_EQ(names, (std::vector<std::string>{"The First", "The Second"}));
}

// Some have an inner strength that gives them something in the very moment.
TEST(BattleDisplay, WhoComesInArrivesWhateverHappens) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    OpponentSpriteController& opponent = *OpponentSpriteController::Instance;
    const SceneObject& body = *opponent.Object().Child("Dodge/Body");
    opponent.OpponentStageEntry({});
    // The mana change comes before a single frame of the entry has run, the moment when it could
    // most easily disturb the way in.
    opponent.PlayHPMPChange(5, DamageType::ManaRecovery, false);
    EXPECT_NE(body.AnchoredPosition().x, 0);
    stage.driver.Wait(1);
    // The body rests at x 0 and is fully seen at alpha 1. Both together show that the entry ran to
    // its end and did not stop halfway.
    EXPECT_EQ(body.AnchoredPosition().x, 0);
    EXPECT_EQ(body.Get<FadeGroup>()->Alpha(), 1);
}

TEST(BattleDisplay, AStrikeThatAlsoTakesManaStillHurts) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    const CombatantRuntime& opponent = stage.Battle().CurrentCombatant(false);
    // The values passed are 20 health and 5 mana below the present ones, while the type speaks of
    // mana alone. The look of being hurt must come from the lost health, whatever the type says.
    BattleSceneUI::Instance->UpdateOpponentHPMPDelta(opponent.HealthCurrent - 20, opponent.ManaCurrent - 5, DamageType::ManaChange);
    // The tint is seen after a frame has run. Green below 0.9 is enough to tell it from an
    // untinted image.
    stage.driver.Frames(1);
    const Color figure = OpponentSpriteController::Instance->Object().Child("Dodge/Body/Figure")->Get<Image>()->Color();
    EXPECT_LT(figure.g, 0.9f);  // red
}

// He is made up for the page, and gone when it is touched.
TEST(BattleDisplay, FightersStrikeTowardsTheMiddle) {
    const BattleStage stage;
    for (const bool isPlayer : {true, false}) {
        BattleSceneUI::Instance->StartCombatSkillAnim(isPlayer, 1, 1001, {});
        const Sprite* strike = BattleSceneUI::Instance->Panel[Battle::StrikeBanner][Battle::Fighter].Sprite();
        ASSERT_TRUE(strike);
        EXPECT_EQ(strike, SpriteMaster::GetStrikeSprite(1001, isPlayer).Get());
        // The same fighter needs a different picture for each side. If both were one sprite, the
        // check above would pass whichever way he faced.
        EXPECT_NE(strike, SpriteMaster::GetStrikeSprite(1001, !isPlayer).Get());
    }
}

TEST(BattleDisplay, NoColumnOfSpeechBeginsWithAMark) {
    const BattleStage stage;
    // In both lines the seventh character, letter 6, is a mark: a comma in the first and a closing
    // quote in the second. It falls just where a column of six letters would break.
    for (const char* line : {"今日天氣不錯，適合切磋。", "他自称“天下”无敌手。"}) {
        CombatSpeechModule::Instance->PlayDialogues({line}, SpeechBubbleStyle{}, false, {});
        const UIElement& speech = *CombatSpeechModule::Instance->Object().Get<UIElement>();
        const UIElement& bubble = speech[Battle::Bubbles][0];
        const auto column = [&](int letter) { return bubble[layouts::Battle::Bubble::Letters].Child(letter)->AnchoredPosition().x; };
        // An equal x means the same column. The mark stays below the first six letters as a
        // seventh, letter 7 opens the next column further left, and letter 10 is still in that
        // one.
        EXPECT_EQ(column(6), column(0)) << "the mark in " << line;
        EXPECT_LT(column(7), column(0));
        EXPECT_EQ(column(10), column(7));
    }
}

TEST(BattleDisplay, SignsStandUprightInAColumnOfSpeech) {
    const BattleStage stage;
    CombatSpeechModule::Instance->PlayDialogues({"呼——「風」……“『（雨）』”"}, SpeechBubbleStyle{}, false, {});
    const UIElement& speech = *CombatSpeechModule::Instance->Object().Get<UIElement>();
    std::string shown;
    // Each letter is an element with a text of its own, so the line has to be put together again
    // from the children in their order.
    for (const SceneObject* letter : speech[Battle::Bubbles][0][layouts::Battle::Bubble::Letters].Children())
        shown += (*letter->Get<UIElement>())[layouts::Battle::Letter::Text].Text();
    // Signs are exchanged one for one, so 15 characters stay 15: two dashes become two bars, 「
    // becomes ﹁, and both “ and 『 become ﹃. Ordinary letters pass through unchanged.
    EXPECT_EQ(shown, "呼︱︱﹁風﹂︙︙﹃﹃︵雨︶﹄﹄");
}

TEST(BattleDisplay, EachNumberStaysOnThePageForItsTime) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    // Ten numbers on each side, plain hits and crits by turns. The opponent's are shown at scale 1
    // and the player's at 0.5, so both widths are tried against the edges.
    for (const bool isOpponent : {true, false})
        for (int i = 0; i < 10; ++i) {
            DamageDisplay& number = BattleFxModule::Instance->GetDisplayDisplay(isOpponent);
            number.SetDamageDisplay(-1234, i % 2 ? DamageType::CritHit : DamageType::MatrixAttack, isOpponent ? 1 : 0.5f);
            const Label& text = (*number.Object().Get<UIElement>())[layouts::Battle::Number::Text];
            for (int frame = 0; frame < 110; ++frame) {
                const Vector2 place = text.Object().PageRect().Center();
                const float half = text.PreferredWidth() / 2;
                // Half the text must fit on either side of its centre on a page 1080 wide. A
                // number 200 wide, for example, needs its centre between 100 and 980.
                ASSERT_TRUE(number.Object().Shown() && place.x > half && place.x < 1080 - half && place.y > 40)
                    << isOpponent << " " << frame;
                // The frame runs after the check, so the first look is at the number as it was
                // just placed and the last one comes 109 frames later.
                stage.driver.Frames(1);
            }
        }
}

TEST(BattleDisplay, AFriendWhoCouldHelpHasNoTeammates) {
    BattleStage stage;
    stage.team = {stage.Hero(), stage.Hero()};
    stage.team[1].CombatantID += 1;
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    const UIElement& page = *UICombatantInfo::Instance->Panel;
    // The fighter on stage has a second hero in his team, so there is someone to step to and the
    // button is there.
    UICombatantInfo::StartCombatantInfo(stage.Battle().CurrentCombatant(true), stage.team[0]);
    EXPECT_TRUE(page[CombatantInfo::PreviousButton].Shown());
    // This fighter is made on the side and does not take part in the battle. Though he is a copy
    // of the same hero, the page must not offer him the teammates of the one on stage.
    UICombatantInfo::StartCombatantInfo(*stage.Battle().CreateCombatantRuntime(stage.Hero(), true, false), stage.Hero());
    EXPECT_FALSE(page[CombatantInfo::PreviousButton].Shown());
}

// Saved in his own language, and perhaps by a game that isn't ours.
TEST(BattleDisplay, AFriendIsToldOfInThePlayersWords) {
    // The name holds a size tag, as a foreign save might, and has to appear letter for letter
    // instead of changing the text's size.
    const std::string name = "<size=400>大";
    BattleStage stage;
    CombatCharData friendly = stage.Hero();
    // 1001 is also the ID of a template, so the page can find a description in the player's
    // language and use it in place of the saved one.
    friendly.CombatantID = friendly.SpriteID = 1001;
    friendly.DisplayName = friendly.Title = name;
    friendly.Description = "In another language.";
    stage.team = {friendly};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    UICombatantInfo::StartCombatantInfo(stage.Battle().CurrentCombatant(true), friendly);
    const UIElement& page = *UICombatantInfo::Instance->Panel;
    EXPECT_EQ(page[CombatantInfo::Summary][CombatantInfo::Description].Text(), GameData::Instance()->GetCharTemplate(1001)->Description);
    const UIElement& hud = BattleSceneUI::Instance->Panel[Battle::Hud];
    // The saved words reach three labels: name and title on the info page, and the name in the
    // battle's own panel. If a label obeyed the tag, its letter of size 400 would need far more
    // than the height of 100 allowed here.
    for (const Label* label : {&page[CombatantInfo::NamePanel][CombatantInfo::Name], &page[CombatantInfo::NamePanel][CombatantInfo::Title],
                               &hud[Battle::PlayerPanel][Battle::Name]}) {
        EXPECT_EQ(label->Text(), name);
        EXPECT_LT(label->PreferredHeight(1000), 100);
    }
    // Who was raised is saved without a title, and has that of his rank.
    friendly.Title.clear();
    // A veterancy of 30 is expected to lead to the adventure title with index 2, now that the
    // saved title is empty.
    friendly.Veterancy = 30;
    UICombatantInfo::StartCombatantInfo(friendly);
    EXPECT_EQ(page[CombatantInfo::NamePanel][CombatantInfo::Title].Text(), GameText::GetAdventureTitle(2));
}

TEST(BattleDisplay, DetailsSayWhatTheRulesSay) {
    constexpr int attackPlace = 4;  // among the figures
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    const auto fighter = stage.Battle().CreateCombatantRuntime(stage.Hero(), true, false);
    const UIElement& page = *UICombatantInfo::Instance->Panel;
    const Label& attack = page[CombatantInfo::Combat].Labels[attackPlace];
    fighter->AttackBase = 90;
    // Inner strengths are kept and everything else goes. The page does not list inner strengths as
    // statuses, so it must say that there are none.
    std::erase_if(fighter->BattleStatus, [](const StatusEffectRuntime* status) { return !status->IsInnerStrength; });
    // Differences are told in whole points. 88.6 is 1.4 below the base of 90 and reads -1, 92
    // reads +2, and 89.9999 is so near to 90 that no difference may appear.
    for (const auto& [now, text] : {std::pair{89.9999f, "90"}, {88.6f, "90<color=red>-1</color>"}, {92.0f, "90<color=green>+2</color>"}}) {
        fighter->AttackCurrent = now;
        // Health changes along with the attack: 0.9 in the row of 92 and 1 in the other two. That
        // tries the mark of defeat on both sides of its limit, and 1 itself still counts as
        // standing.
        fighter->HealthCurrent = now > 90 ? 0.9f : 1;
        UICombatantInfo::StartCombatantInfo(*fighter, stage.Hero());
        EXPECT_EQ(attack.Text(), text);
        EXPECT_EQ(page[CombatantInfo::Defeated].Shown(), now > 90) << "below 1 HP";
        EXPECT_TRUE(page[CombatantInfo::NoStatuses].Shown());
    }
}

// Each caption has its own figure beside it: of a fighter on stage what the battle made of it, of any other the one of the tables.
TEST(BattleDisplay, DetailsTellFiguresApart) {
    using Now = CombatantRuntime;
    using Row = CombatCharData;
    // Pairs each caption with the fields behind it, as pointers to members. Where Base and Current
    // are the same field, the figure has no separate current value and the later write below is
    // the one that stays.
    const struct {
        const char* Caption;
        float Now::*Base;
        float Now::*Current;
        float Row::*OfTables;
    } figures[] = {
        {"GameStat_HPMax", &Now::HealthMax, &Now::HealthMax, &Row::HealthMax},
        {"GameStat_ManaMax", &Now::ManaMax, &Now::ManaMax, &Row::ManaMax},
        {"GameStat_ManaStart", &Now::StartMana, &Now::StartMana, &Row::ManaCurrent},
        {"GameStat_Initiative", &Now::InitiativeBase, &Now::InitiativeBase, &Row::Initiative},
        {"GameStat_Attack", &Now::AttackBase, &Now::AttackCurrent, &Row::Attack},
        {"GameStat_Evasion", &Now::EvasionBase, &Now::EvasionCurrent, &Row::Evasion},
        {"GameStat_Accuracy", &Now::AccuracyBase, &Now::AccuracyCurrent, &Row::Accuracy},
        {"GameStat_CritMod", &Now::CritDamageModBase, &Now::CritDamageModCurrent, &Row::CritDamageMod},
        {"GameStat_MeleeDefence", &Now::MeleeDefenceBase, &Now::MeleeDefenceCurrent, &Row::MeleeDefence},
        {"GameStat_WeaponDefence", &Now::WeaponDefenceBase, &Now::WeaponDefenceCurrent, &Row::WeaponDefence},
        {"GameStat_DamageReduction", &Now::DamageReductionBase, &Now::DamageReductionCurrent, &Row::DamageReduction},
    };
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    CombatCharData row = stage.Hero();
    const auto fighter = stage.Battle().CreateCombatantRuntime(row, true, false);
    // Each figure gets a number of its own, counted up in the order of the table. The first has
    // 101 in the row and 1101 in battle, the eleventh 111 and 1111, so a caption that reads a
    // neighbour's field shows a wrong number.
    for (float value = 100; const auto& figure : figures) {
        row.*figure.OfTables = ++value;
        (*fighter).*figure.Base = 1000;
        (*fighter).*figure.Current = 1000 + value;
    }
    const SceneObject& page = UICombatantInfo::Instance->Panel[CombatantInfo::Combat].Object();
    for (const bool isOnStage : {true, false}) {
        isOnStage ? UICombatantInfo::StartCombatantInfo(*fighter, row) : UICombatantInfo::StartCombatantInfo(row);
        stage.driver.Frames(3);
        // Counts through the same table from the same start, so the order of the figures must not
        // change between the two loops. On stage the current value is expected, not the base of
        // 1000.
        for (int value = isOnStage ? 1100 : 100; const auto& figure : figures)
            EXPECT_EQ(FigureBeside(page, Localization::Get(figure.Caption)), ++value) << figure.Caption << isOnStage;
    }
}

TEST(BattleDisplay, APauseLastsAsLongAsItSays) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request());
    ASSERT_TRUE(stage.driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    BattleEventManager& events = *BattleEventManager::Instance;
    events.AddForceDelay(1);
    events.RunQueue();
    // The pause is looked at on both sides of its one second, at 0.9 s and at about 1.1 s, which
    // leaves room for the length of a frame.
    stage.driver.Wait(0.9f);
    EXPECT_TRUE(events.IsPlaying());
    stage.driver.Wait(0.2f);
    EXPECT_FALSE(events.IsPlaying());
}

TEST(BattleDisplay, AFriendLendsAStrike) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    ServerData& data = stage.network.serverData;
    // The player may be helped three times a day, but by each friend only once. The list checked
    // below depends on both limits.
    data.configGame.PlayerMaxDailyBattleHelperCount = 3;
    data.configGame.FriendShipDailyBattleHelperCount = 1;
    // Three friends who have agreed, each lending the hero's own ultimate strike. It is stored as
    // text, the strike's ID and a 3 joined by a tilde.
    for (int friendID : {21, 22, 23})
        data.Friendships.push_back({.friendshipInfo = {.FSI_STATUS = FriendshipInfoStatusEnum::Agree},
                                    .playerInfo = dbPlayerInfo{.PLY_ID = friendID,
                                                               .PLY_Name = "Friend " + ToText(friendID),
                                                               .PLY_RepresentativeID = 70,
                                                               .PLY_RepresentativeSkill = ToText(stage.team[0].UltimateStrikeID) + "~3",
                                                               .PLY_RepresentativeCharacterID = 1001,
                                                               .PLY_RepresentativeCharacterCurrentGrade = 4}});
    // A fourth entry repeats the first friend, but with one help already given today. That is the
    // limit for a friend, so the list must have 3 entries and not 4.
    data.Friendships.push_back(data.Friendships.front());
    data.Friendships.back().friendshipInfo.FSI_DailyBattleHelperCount = 1;
    int usedToday = 0;
    EXPECT_EQ(GameManagerBattle::Instance->GetHelperStrikeFriendList(usedToday).size(), 3u) << "each once a day";
    BattleRequest request = stage.Request(1);
    request.HelperAvaliable = {21, 22, 23};
    stage.Start(request);
    Driver& driver = stage.driver;
    BattleModule& battle = stage.Battle();
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    driver.Tap(Localization::Get("BattleScene_Help"));
    driver.Wait(0.5f);
    TakePictures("battle-helpers");
    // The text is the common beginning of Friend 21, 22 and 23, so it does not matter which of
    // them is offered first.
    ASSERT_TRUE(driver.Sees("Friend 2"));
    driver.Tap(Localization::Get("BattleScene_HelpOthers"));
    driver.Wait(1);
    // Which friends the page shows after asking for others is not fixed, so the first of the three
    // that can be reached is tapped. The loop stops there, because the host grants one help in a
    // battle.
    for (int friendID : {21, 22, 23})
        if (driver.Reach("Friend " + ToText(friendID))) {
            driver.Tap("Friend " + ToText(friendID));
            break;
        }
    driver.Wait(0.9f);
    stage.TakePicture("battle-helped");
    EXPECT_TRUE(battle.IsHelperStrikeUsed());
    // The lent strike may finish the fight, so the end page is as good an outcome as an open
    // board.
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen() || UILoseBattle::IsShown(); }, 60));
    EXPECT_EQ(stage.errors, std::vector<std::string>());
}

TEST(BattleFxLook, EveryHitIsSeen) {
    UnseededRandom chance(1);
    // Attacks are taken from the enum itself, so a newly added one is checked without a change
    // here. GetHitFx draws by chance, and eight tries each reach more of the effects it can pick.
    for (AvatarAnimationID attack : ValuesOf<AvatarAnimationID>())
        for (int i = 0; i < 8; ++i) {
            const BattleFxEnum hit = GetHitFx(attack, chance);
            EXPECT_TRUE(FindBattleFxLook(hit)) << Name(hit);
        }
    // A projectile lands as something that shows.
    for (BattleFxEnum kind : ValuesOf<BattleFxEnum>())
        if (const BattleFxLook* look = FindBattleFxLook(kind); look && look->Speed > 0) {
            EXPECT_TRUE(FindBattleFxLook(look->Hit)) << Name(kind);
        }
}

}  // namespace
}  // namespace sorvane
