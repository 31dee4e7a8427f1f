/*
 * Plays the roster and the making of a character the way a player does, by tapping texts and going
 * back, and then looks at labels and at the calls the stage's manager has noted down as text. The
 * fixture fills in the player's data first and opens the roster last, so each test begins on the
 * roster. Tests that change the data afterwards refresh or reopen the screen before they look.
 * Most taps are by visible text in Chinese, which is why the language is set in the fixture, while
 * GoToStep looks its texts up so that it works in other languages too.
 */
#include <gtest/gtest.h>

#include "../../Project.h"
#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "foundation/NumberText.h"
#include "layouts/Dialogs/Confirmation.h"
#include "layouts/Menu/CharSelect.h"
#include "layouts/Menu/RepCharSelection.h"
#include "layouts/UIPrefabs/ReinforcementEntry.h"
#include "model/NetworkItem.h"
#include "screens/characters/UICharSpritePanel.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIRepCharSelection.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/store/UICharUpgrade.h"
#include "tables/TableFolder.h"
#include "ui/NameGeneration.h"

namespace sorvane {

using layouts::Menu::CharSelect, layouts::Menu::RepCharSelection, layouts::UIPrefabs::ReinforcementEntry;
using Question = layouts::Dialogs::Confirmation;

namespace {

// The roster of a player who has one character and two more to choose from, one of them with all its stars.
struct Roster : testing::Test, GameStage {
    Roster()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
              scene.AddScreen<UIStartMenuCharSelect>("Menu/CharSelect");
              scene.AddScreen<UICharCreation>("Menu/CharCreation");
              scene.AddScreen<UIRepCharSelection>("Menu/RepCharSelection");
              scene.AddScreen<UICharUpgrade>("Store/CharUpgrade");
              scene.AddScreen<UICharacterInfo>("Characters/CharacterInfo");
              // The name dialog gets its lists by hand, one in the default language and one in
              // English, because a character can't be finished without a name.
              auto& names = scene.AddScreen<NameGeneration>("Dialogs/NameGeneration");
              names.NameDatabase = LoadPlayerNames(InProject("content/tables"));
              names.EnglishNames = LoadPlayerNames(InProject("content/tables"), LanguageE::EN);
          }) {
        texts.SetLanguage("ZH");
        data.playerInfo.PLY_CharacterSlotLimit = 2;
        data.playerInfo.PLY_CharacterSaveSlotLimit = 3;
        data.configGame.GoldPerCharacterChip = 10;
        // Character 1002 is left out on purpose: a later test needs one that is still locked.
        data.SetUnlockCharacterList(
            {{.PUC_CharacterID = 1001, .PUC_CharacterGrade = 2}, {.PUC_CharacterID = 1005, .PUC_CharacterGrade = 5}});
        std::vector<dbPlayerUnlockTalent> unlocked;
        for (const int id : {101, 102, 103, 201, 202, 301, 302}) unlocked.push_back({.PUT_TalentID = id});
        data.SetUnlockTalentsList(unlocked);
        // The roster is opened only after the data above is complete, since it shows what it finds
        // there.
        UIStartMenu::Instance->LaunchStartMenu();
        UIStartMenu::Instance->StartCharSelectionPanel();
        driver.Wait(1);
    }
    // Gives the screen 20 frames to settle before it looks, while driver.Sees looks at once. The
    // second kind fits a further check on a screen that has already settled.
    bool Sees(const std::string& text) {
        driver.Frames(20);
        return driver.Sees(text);
    }
    void Tap(const char* text) {
        driver.Tap(text);
        driver.Wait(0.6f);
    }
    // What stands in one line with a caption, on top of all.
    std::string Beside(std::string_view caption) const {
        std::vector<const Label*> labels;
        CollectLabels(TheEngine().Page(), labels);
        // Labels are collected from back to front, so the search runs from the end and finds the
        // caption on the topmost panel, even if one below has the same text.
        const auto found = std::find_if(labels.rbegin(), labels.rend(), [&](const Label* label) { return label->Text() == caption; });
        // The answer names the missing caption, so a failed comparison tells a missing caption
        // from a missing value.
        if (found == labels.rend()) return "no " + std::string(caption);
        const Rect left = (*found)->Object().PageRect();
        // Two labels share a line if their centres are less than 8 apart in height. With several
        // to the right, the one drawn last wins, not the nearest.
        for (auto label = labels.rbegin(); label != labels.rend(); ++label)
            if (const Rect right = (*label)->Object().PageRect(); std::abs(right.Center().y - left.Center().y) < 8 && right.x > left.x)
                return (*label)->Text();
        return "";
    }
    static void CollectLabels(const SceneObject& object, std::vector<const Label*>& labels) {
        // A hidden object hides all below it, so its whole branch is left out.
        if (!object.Shown()) return;
        if (const Label* label = object.Get<Label>()) labels.push_back(label);
        for (const SceneObject* child : object.Children()) CollectLabels(*child, labels);
    }
    void ChooseFirst() {
        Tap("新角色");
        Tap("梁一拳");
    }
    // From the beginning to one of the four steps, in the language of the moment.
    void GoToStep(int step) {
        const GameData& tables = *GameData::Instance();
        // Leaving first makes this work from whatever step is open, which the picture callbacks
        // rely on.
        creation.ExitCharCreation();
        creation.StartCharCreationPanel();
        driver.Wait(0.6f);
        if (step > 1) Tap(tables.GetCharTemplate(1001)->CharName.c_str());
        if (step > 2) Tap(Localization::Get("CharCreation_Choose").c_str());
        // The talents are picked on the third step, so steps 1 and 2 pass through this loop
        // without a tap.
        for (const int talent : {102, 201})
            if (step > 2) Tap(tables.GetTalent(talent)->TalentName.c_str());
        if (step < 4) return;
        // The first Next brings up the name dialog, OK accepts the name, and the second Next
        // reaches the last step.
        Tap(Localization::Get("UI_Next").c_str());
        Tap(Localization::Get("UI_OK").c_str());
        Tap(Localization::Get("UI_Next").c_str());
    }
    int IdleSlots() const {
        int slots = 0;
        // Free places are rows with this object name, and the comparison adds 1 for each of them.
        for (const SceneObject* row : roster.Panel[CharSelect::Ongoing].Children()) slots += row->Name() == "CharCreationTab";
        return slots;
    }

    // These references are set after the base class has built the scene and before the
    // constructor's body runs. The screens must therefore be added in the scene function, or there
    // would be no instance to bind to.
    ServerData& data = network.serverData;
    UIStartMenuCharSelect& roster = *UIStartMenuCharSelect::Instance;
    UICharCreation& creation = *UICharCreation::Instance;
};

TEST_F(Roster, ANewCharacterIsMadeInFourSteps) {
    TakePictures("Roster", [] { UIStartMenuCharSelect::RefreshCharPanel(); });
    Tap("新角色");
    Tap("梁一拳");
    Tap("就是你了");
    Tap("做過會計");  // 3
    Tap("拳館出身");  // 4
    Tap("指力驚人");  // 4
    // The three picks cost 3 + 4 + 4 = 11, one more than the 10 allowed.
    EXPECT_TRUE(Sees("履歷點超出上限（-1）"));
    Tap("倉庫舊人");  // 3
    // The new pick costs 3 and pushes out one that cost 4, so the sum is 3 + 4 + 3 = 10. The call
    // at the end has three talents too, not four.
    EXPECT_TRUE(Sees("10/10"));
    Tap("下一步");  // it wants a name first
    EXPECT_TRUE(NameGeneration::Instance->IsPanelShown());
    Tap("確定");
    EXPECT_FALSE(NameGeneration::Instance->IsPanelShown());
    Tap("下一步");
    driver.Wait(5);  // the note leaves
    // Going back and forth once more must keep the picks and the name, as the next tap leads
    // straight to the last step.
    driver.Back();
    Tap("下一步");
    EXPECT_FALSE(driver.Sees(Localization::Get("CharCreation_Tutorial"))) << "a beginner has no choice";
    EXPECT_EQ(Beside("臂力"), "9");
    EXPECT_EQ(Beside("筋骨"), "8(<color=#0FDD19FF>+1</color>)") << "with the warehouse";
    Tap("出道！");
    ASSERT_EQ(manager().calls.size(), 1u);
    // The 2 is the grade under which character 1001 was unlocked in the fixture.
    EXPECT_EQ(manager().calls[0], "RegularCharacterCreation 1001 2 [102,201,103] guided");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Roster, ATalentForAllFiveCountsInEach) {
    // Replaces the fixture's talents while the roster is already open, so it has to happen before
    // the creation is started.
    data.SetUnlockTalentsList({{.PUT_TalentID = 306}});
    ChooseFirst();
    for (const char* step : {"就是你了", "品學兼優", "下一步", "確定", "下一步"}) Tap(step);
    driver.Wait(5);  // the note leaves
    for (const char* caption : {"臂力", "筋骨", "機敏", "悟性", "福緣"})
        EXPECT_TRUE(Beside(caption).ends_with("(<color=#0FDD19FF>+1</color>)")) << caption << Beside(caption);
}

TEST_F(Roster, ShowsEachStepInEachLanguage) {
    const char* names[] = {"CreationWho", "CreationInfo", "CreationResume", "CreationFinal"};
    for (int step = 1; step <= 4; ++step) {
        GoToStep(step);
        // Choosing who it will be is a panel of its own, so one of the two has to be open,
        // depending on the step.
        EXPECT_TRUE(creation.IsPanelShown() || creation.IsCharTempSelectActive()) << names[step - 1];
        TakePictures(names[step - 1], [&] { GoToStep(step); });
    }
}

TEST_F(Roster, TheBackKeyLeadsBackStepByStep) {
    ChooseFirst();
    Tap("就是你了");
    driver.Back();
    EXPECT_TRUE(Sees("就是你了"));
    driver.Back();
    EXPECT_TRUE(Sees("誰要出道？"));
    driver.Back();
    EXPECT_FALSE(Sees("誰要出道？"));
    EXPECT_TRUE(Sees("歷來角色"));
}

TEST_F(Roster, ATicketSettlesTheFirstStep) {
    creation.StartOneTimeTicketCharCreation(1001, 3);
    EXPECT_TRUE(Sees("就是你了"));
    // The ticket has settled the grade as well, so no further star is on offer.
    EXPECT_FALSE(driver.Sees("升星"));
    driver.Back();
    // There was no list of characters on the way in, so going back leads past it to the roster.
    EXPECT_FALSE(Sees("誰要出道？"));
    EXPECT_TRUE(driver.Sees("歷來角色"));
}

TEST_F(Roster, ATicketThatIsKeptCanStillBeUsed) {
    creation.StartOneTimeTicketCharCreation(1001, 3);
    for (const char* step : {"就是你了", "下一步", "確定", "下一步", "出道！"}) Tap(step);
    ASSERT_TRUE(Confirmation::Instance->IsPanelShown());
    // Saying no must send nothing and leave the last step open, or the second tap on the same
    // button would find nothing.
    driver.Tap(Confirmation::Instance->Panel[Question::NoButton].Object());
    driver.Frames(20);
    EXPECT_EQ(manager().calls, std::vector<std::string>());
    Tap("出道！");
    driver.TapButton(*Confirmation::Instance->Panel);
    driver.Frames(20);
    EXPECT_EQ(manager().calls, std::vector<std::string>{"ConfirmTicketCharacterCreation 1001 3"});
}

TEST_F(Roster, HasAPlaceForEachNewLifeUntilItIsFull) {
    EXPECT_EQ(IdleSlots(), 2);
    dbPlayerCharacter second = data.PlayerCharacters.front();
    // The copy keeps all else from the first character, but needs an ID of its own, here and again
    // below.
    second.PCR_ID = 8;
    second.PCR_Status = PCRStatusEnum::FinishEnding;
    data.AddCharacter(second);
    UIStartMenuCharSelect::RefreshCharPanel();
    EXPECT_EQ(IdleSlots(), 2) << "a life that has ended takes no place";
    second.PCR_ID = 9;
    second.PCR_Status = PCRStatusEnum::JiangHuCharacter;
    data.AddCharacter(second);
    UIStartMenuCharSelect::RefreshCharPanel();
    EXPECT_TRUE(Sees("2/2")) << "a drawn fighter needs none";
    EXPECT_TRUE(Sees("告一段落"));
    Tap("新角色");
    EXPECT_TRUE(Sees("角色欄位已滿。請先刪除角色，或增加欄位。"));
    EXPECT_FALSE(creation.IsCharTempSelectActive());
}

TEST_F(Roster, ACharacterCanBeContinuedUntilItsEndingIsToldOnce) {
    const struct {
        PCRStatusEnum Status;
        std::string Button;
    } cases[] = {{PCRStatusEnum::None, "繼續"},
                 {PCRStatusEnum::Fail, "繼續"},
                 {PCRStatusEnum::FinishEnding, "領取結局獎勵"},
                 {PCRStatusEnum::FinishEndAndRedeemed, "重溫結局"},
                 {PCRStatusEnum::FailEnd, "重溫結局"}};
    for (const auto& test : cases) {
        data.PlayerCharacters.front().PCR_Status = test.Status;
        UIStartMenuCharSelect::RefreshCharPanel();
        driver.Frames(2);
        // The button's text also tells which list the row stands in: a life that can be continued
        // is among the ongoing ones, even after a failure.
        const bool isOver = test.Button != "繼續";
        driver.Tap(*roster.Panel[isOver ? CharSelect::Completed : CharSelect::Ongoing].Child(0));
        driver.Frames(20);
        if (test.Status == PCRStatusEnum::None) {
            EXPECT_EQ(Beside("金錢"), "5000");
            EXPECT_EQ(Beside("經驗"), "1000");
            // Each repetition closes the detail, draws the roster anew and opens the same row
            // again.
            TakePictures("RosterDetail", [this] {
                driver.Back();
                UIStartMenuCharSelect::RefreshCharPanel();
                driver.Frames(20);
                driver.Tap(*roster.Panel[CharSelect::Ongoing].Child(0));
            });
        }
        EXPECT_EQ(Beside("餘下日子"), isOver ? "0天" : "1826天") << Name(test.Status);
        EXPECT_EQ(driver.Sees("債務危機"), test.Status == PCRStatusEnum::Fail);
        // Looks for all three buttons each time, so one too many fails as well as a missing one.
        for (const char* button : {"繼續", "領取結局獎勵", "重溫結局"})
            EXPECT_EQ(driver.Sees(button), test.Button == button) << Name(test.Status);
        driver.Back();
    }
    // The ending comes first because its detail can be closed again, while continuing starts to
    // load the game. The order of the calls below follows from this.
    for (const PCRStatusEnum status : {PCRStatusEnum::FinishEnding, PCRStatusEnum::None}) {
        data.PlayerCharacters.front().PCR_Status = status;
        UIStartMenuCharSelect::RefreshCharPanel();
        driver.Wait(1);
        driver.Tap(*roster.Panel[status == PCRStatusEnum::None ? CharSelect::Ongoing : CharSelect::Completed].Child(0));
        Tap(status == PCRStatusEnum::None ? "繼續" : "領取結局獎勵");
        if (status != PCRStatusEnum::None) driver.Back();
    }
    EXPECT_EQ(manager().calls, (std::vector<std::string>{"OnCharRaisingEndingComplete 7", "StartLoadGame 7"}));
}

TEST_F(Roster, DiamondsPayForMissingChips) {
    // 50 chips for the third star.
    const auto open = [](int grade) {
        UICharUpgrade::Instance->StartCharUpgradePanel(*GameData::Instance()->GetCharTemplate(1001), grade);
    };
    data.SetPlayerItems({{.ITM_ItemID = NetworkItemFactory::GetCharacterChipID(1001), .ITM_ItemAmount = 20}});
    open(2);
    EXPECT_TRUE(Sees("20/50"));
    TakePictures("Upgrade", [&] { open(2); });
    Tap("升星");
    // 50 - 20 = 30 chips are missing, and at 10 diamonds each that makes 300.
    EXPECT_TRUE(Sees("300"));
    TakePictures("UpgradeConfirm");
    driver.Back();
    // The upgrade panel stays open while the chips change, so the next tap has to count them anew.
    // With 50 of 50 the question speaks of chips alone.
    data.SetPlayerItems({{.ITM_ItemID = NetworkItemFactory::GetCharacterChipID(1001), .ITM_ItemAmount = 50}});
    Tap("升星");
    EXPECT_TRUE(Sees("使用50枚角色碎片"));
    // The question is still open here, and both must go before the roster can be tapped.
    UICharUpgrade::Instance->ForceQuit();
    Tap("新角色");
    Tap(GameData::Instance()->GetCharTemplate(1002)->CharName.c_str());
    EXPECT_TRUE(Sees("解鎖"));
    EXPECT_FALSE(driver.Sees("就是你了"));
    TakePictures("Unlock", [&] { open(-1); });
}

TEST_F(Roster, OneCharacterStandsForTheAccount) {
    // The number after the tilde is the skill's level, which the row shows as Lv.2.
    data.PlayerCharacters.front().PCR_CharacterSkill = "20103~2";
    UIRepCharSelection::Instance->StartRepCharSelection();
    EXPECT_TRUE(Sees("Lv.2 蓋印鐵掌"));
    TakePictures("RepChar", [] { UIRepCharSelection::Instance->StartRepCharSelection(); });
    // A fighter who was hired, in the row that showed another one's face.
    data.PlayerCharacters = {{.PCR_ID = 8, .PCR_CharacterID = 2022, .PCR_CharacterSkill = "20104~1"}};
    UIRepCharSelection::Instance->StartRepCharSelection();
    driver.Wait(0.5f);
    const UIElement& row = *UIRepCharSelection::Instance->Panel[RepCharSelection::Characters].Child(0)->Get<UIElement>();
    // This ID is looked up among the fighters rather than the character templates, and the
    // picture's name must be that fighter's sprite ID as text.
    EXPECT_EQ(row[ReinforcementEntry::Portrait].Sprite()->Name(), ToText(GameData::Instance()->GetNPCCombatant(2022)->SpriteID));
}

}  // namespace
}  // namespace sorvane
