/*
 * Shows one character at a star grade and carries out its next step, which is either buying it
 * from the store or raising it by a star. StartCharUpgradePanel fills the page through
 * RefreshCharInfoPanel, which keeps the template ID and a copy of the shop record for the later
 * steps to read. Unlocking sends a purchase straight away, while a star-up first works out chips
 * and diamonds and asks through the question box, whose answer is held in onConfirmUpgradeAction_.
 * A successful reply redraws the page at the new grade. mClose sets the ID back to -1, which
 * stands for nobody on show.
 */
#include "screens/store/UICharUpgrade.h"

#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerStore.h"
#include "layouts/Characters/CharCard.h"
#include "layouts/Characters/Usage.h"
#include "layouts/Common/FiveStats.h"
#include "layouts/Common/Stars.h"
#include "layouts/Store/CharUpgrade.h"
#include "layouts/Store/UpgradeConfirm.h"
#include "model/CharTemplate.h"
#include "model/CharValues.h"
#include "model/CombatStat.h"
#include "model/GameData.h"
#include "model/NetworkItem.h"
#include "model/SinglePlayerData.h"
#include "screens/characters/CharCard.h"
#include "screens/characters/UICharSpritePanel.h"
#include "screens/common/UIRewardPanel.h"
#include "server/client/ClientData.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/SceneController.h"
#include "ui/SlideShow.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIFunctionStore.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharCard, layouts::Store::CharUpgrade, layouts::Store::UpgradeConfirm, layouts::Characters::Usage,
    layouts::Common::FiveStats, layouts::Common::Stars;

namespace {

// The five attributes of a grade, in the order of their bars.
std::array<int, 5> TheFive(const CharTemplate::LevelData& level) {
    return {level.Strength, level.Constitution, level.Dexerity, level.Insight, level.Fortune};
}

// Gives the green increase to put behind a figure, or nothing when the next grade adds nothing: 12
// and 15 give "+3", while 15 and 15 give an empty string.
std::string StatUpString(int current, int upgraded) {
    return current >= upgraded ? "" : "<color=#0FDD19FF>+" + ToText(upgraded - current) + "</color>";
}

void Refuse(const char* key) { UINotification::Refuse(Localization::Get(key)); }

// The result points into the list that was passed in, so it is good only as long as that list
// stays alive and unchanged. RefreshCharInfoPanel therefore copies the record.
const dbShopData* FindShopData(const std::vector<dbShopData>& list, int id) {
    const auto record = std::ranges::find(list, id, &dbShopData::SHP_ID);
    return record == list.end() ? nullptr : &*record;
}

bool HasDiamonds(int amount) { return Server().playerInfo.CheckGold_WithFree(amount); }

}  // namespace

// ---- as a page ----

void UICharUpgrade::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(CharUpgrade::Back, [this] { Exit(true); });
    Panel->On(CharUpgrade::Help, [] { SlideShow::StartSlideShowByID(HelpPage::StarUpgrade); });
    Panel->On(CharUpgrade::StarUp, [this] { OnCharacterUpgrade(); });
    Panel->On(CharUpgrade::Unlock, [this] { OnCharacterPurchase(); });
    Panel[CharUpgrade::Question].On(UpgradeConfirm::Cancel, [this] {
        UISoundPlayer::Play(UISound::PanelMidExit);
        ClosePopup();
    });
    Panel[CharUpgrade::Question].On(UpgradeConfirm::Confirm, [this] {
        UISoundPlayer::Play(UISound::PanelMidStart);
        // ClosePopup clears onConfirmUpgradeAction_, so the action is copied out first. Closing
        // before running also means that a question opened by the action would not be hidden again
        // at once.
        Done confirm = onConfirmUpgradeAction_;
        ClosePopup();
        Run(confirm);
    });
    // The question must start hidden, because CanBeClosePage spends a back key on it as long as it
    // is shown.
    ClosePopup();
}

// Shows the page at once with whatever record is at hand: the caller's, or else the one among the
// shop data already held. If neither exists and loadShopData is set, the list is requested as
// well, and its reply redraws the page with the price.
void UICharUpgrade::StartCharUpgradePanel(const CharTemplate& charTemplate, int currentStarGrade, Done onExitAction,
                                          const dbShopData* shopData, bool loadShopData) {
    if (!shopData) shopData = FindShopData(Server().ShopDatas, charTemplate.ShopID);
    if (!shopData && loadShopData)
        GameManagerStore::Instance->GetShopItemList(
            WhileHere([=, this, id = charTemplate.CharID](const std::vector<dbShopData>& list, const auto&...) {
                const CharTemplate& row = *Tables().GetCharTemplate(id);
                // The reply may come after the page has closed or moved on to another character.
                // Redrawing would then show the wrong one or bring a closed page back, since
                // RefreshCharInfoPanel ends by showing the panel.
                if (charTemplateID_ == id) RefreshCharInfoPanel(row, currentStarGrade, FindShopData(list, row.ShopID));
            }),
            GameManagerRequests::FailMessage("CharShopDataNotFound"));
    UISoundPlayer::Play(UISound::PanelFullStart);
    RefreshCharInfoPanel(charTemplate, currentStarGrade, shopData);
    onExitCharUpgrade_ = std::move(onExitAction);
    LayerControl->OpenPopUpPage(*this);
}

// isTap decides only about the sound: the steps that leave for the store pass false and go
// silently.
void UICharUpgrade::Exit(bool isTap) {
    if (isTap) UISoundPlayer::Play(UISound::PanelFullExit);
    LayerControl->ClosePage(this);
}

// The back key closes the question first.
bool UICharUpgrade::CanBeClosePage() {
    if (!Panel[CharUpgrade::Question].Object().Shown()) return true;
    UISoundPlayer::Play(UISound::PanelMidExit);
    ClosePopup();
    return false;
}

// The ID is cleared before the exit action runs, so an action that opens this page again for
// another character does not have its new ID wiped afterwards.
void UICharUpgrade::mClose() {
    charTemplateID_ = -1;
    ShowPanel(false);
    RunOnce(onExitCharUpgrade_);
}

// Drops the exit action before calling mClose, which then hides the panel without telling whoever
// opened it.
void UICharUpgrade::ForceQuit() {
    ClosePopup();
    onExitCharUpgrade_ = nullptr;
    mClose();
}

// Looks the row up anew from the stored ID and dereferences it unchecked, so it needs an ID that
// the tables know; the -1 of a closed page is no such ID.
const CharTemplate& UICharUpgrade::Shown() const { return *Tables().GetCharTemplate(charTemplateID_); }

// ---- what it shows ----

void UICharUpgrade::RefreshCharInfoPanel(const CharTemplate& charTemplate, int currentStarGrade, const dbShopData* shopData) {
    charTemplateID_ = charTemplate.CharID;
    // The old record goes before the new one is read, so shopData must not point into
    // charShopData_ itself.
    charShopData_.reset();
    if (shopData) charShopData_ = *shopData;
    const int top = static_cast<int>(charTemplate.LevelDatas.size()), grade = currentStarGrade;
    // With five grades, 0 is locked, 1 to 4 have a next star, and 5 has neither, which hides both
    // the unlock part and the star-up part.
    const bool isLocked = grade < 1, hasNext = !isLocked && grade < top;
    Panel[CharUpgrade::Name].SetText(charTemplate.CharName);
    UIElement& card = Panel[CharUpgrade::Card];
    ShowCharCard(card, charTemplate, grade, grade < top);
    card[CharCard::StarUpButton].SetShown(false);

    // Grades count from 1 and rows from 0. A locked character at grade 0 is clamped to 1 and so
    // previews the figures of its first grade, while grade 3 reads row 2.
    const CharTemplate::LevelData& level = charTemplate.LevelDatas[static_cast<size_t>(std::clamp(grade, 1, top)) - 1];
    UIElement& talents = card[CharCard::Usage];
    talents[Usage::Figures].SetText(ToText(level.TalentMax));
    // The bar is measured against the top grade: a maximum of 6 where the last grade has 12 fills
    // half. The floor of 1 avoids a division by zero.
    talents[Usage::Used].SetFill(static_cast<float>(level.TalentMax) /
                                 static_cast<float>(std::max(1, charTemplate.LevelDatas.back().TalentMax)));
    talents[Usage::Added].Object().SetShown(hasNext);
    // Clears the increases left from an earlier drawing; ShowNextGrade sets them again if there is
    // a next grade.
    UIFunction::SetCharStatIncrement(card[CharCard::TheFive], {});

    Panel[CharUpgrade::StarUpButton].SetShown(hasNext);
    Panel[CharUpgrade::Unlocking].SetShown(isLocked);
    Panel[CharUpgrade::NextStar].SetShown(hasNext);
    if (hasNext) ShowNextGrade(charTemplate, grade);
    // A locked character shows either its price or the notice that it is not for sale, depending
    // on whether a record was found. The button follows the same test.
    Panel[CharUpgrade::PriceTag].SetShown(isLocked && shopData);
    Panel[CharUpgrade::NotForSale].SetShown(isLocked && !shopData);
    Panel[CharUpgrade::UnlockButton].SetInteractable(shopData);
    if (shopData) UIFunction::SetPrice(*Panel, shopData->PRICE_OTHER);
    ShowPanel(true);
    Panel->Object().Find<ScrollView>()->ScrollToTop();
}

// Adds the gains of the next grade to a card that has just been filled. It appends to the text
// already in the labels, so calling it twice without refilling the card would print each gain
// twice.
void UICharUpgrade::ShowNextGrade(const CharTemplate& charTemplate, int grade) {
    UIElement& card = Panel[CharUpgrade::Card];
    // The offset counts from 0, so grade itself is the slot of the star to come: at grade 2 the
    // marker moves to the third star.
    Panel[CharUpgrade::NextStar].SetParent(card[CharCard::Stars][Stars::Star + grade].Object());
    // For the same reason grade - 1 is the row of the present grade and grade that of the next.
    // The caller guarantees that grade lies between 1 and one below the number of rows.
    const CharTemplate::LevelData &now = charTemplate.LevelDatas[static_cast<size_t>(grade) - 1],
                                  &next = charTemplate.LevelDatas[static_cast<size_t>(grade)];
    UIElement& stats = card[CharCard::TheFive];
    for (size_t i = 0; i < 5; ++i) {
        Label& figure = stats[FiveStats::Value + static_cast<int>(i)];
        figure.SetText(figure.Text() + StatUpString(TheFive(now)[i], TheFive(next)[i]));
    }
    UIFunction::SetCharStatIncrement(stats, TheFive(next));
    UIElement& talents = card[CharCard::Usage];
    // Its increase lies on the green of the bar, and would not be read in green.
    if (next.TalentMax > now.TalentMax)
        talents[Usage::Figures].SetText(talents[Usage::Figures].Text() + "+" + ToText(next.TalentMax - now.TalentMax));
    // Uses the same scale as the bar for the present grade, so the gain is the stretch between the
    // two: with 6 now, 8 next and 12 at the top, from 0.5 to about 0.67.
    talents[Usage::Added].SetFill(static_cast<float>(next.TalentMax) /
                                  std::max(static_cast<float>(charTemplate.LevelDatas.back().TalentMax), 0.00001f));
}

// ---- a character that is not unlocked ----

void UICharUpgrade::OnCharacterPurchase() {
    if (!charShopData_) return Refuse("CharShopDataNull");
    const NetworkItem& price = charShopData_->PRICE_OTHER;
    // A price in any other kind of item cannot be paid here, so it is reported as missing data
    // instead of being compared with the diamond balance.
    if (price.Type != NetworkItemEnum::Coin && price.Type != NetworkItemEnum::FreeGold)
        return Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                   Localization::Get("CharUnlockFail") + "\n" + Localization::Get("MissingData"));
    if (!HasDiamonds(price.Amount))
        return GameManagerStore::Instance->NotEnoughDiamondAction(price.Amount, WhileHere([this] { Exit(false); }));
    GameManagerStore::Instance->OnBuyShopItem(charShopData_->SHP_ID,
                                              WhileHere([this, shop = *charShopData_](const RedeemRewardResult& reward, int) {
                                                  GameManagerFlow::Instance->Show(GameChange::UnlockedCharacters, charTemplateID_);
                                                  // A character bought here starts at grade 1, so the
                                                  // page changes from the price to the star-up part
                                                  // beneath the reward window.
                                                  RefreshCharInfoPanel(Shown(), 1, &shop);
                                                  UIRewardPanel::StartRewardPanel(reward);
                                              }),
                                              GameManagerRequests::FailMessage("CharUnlockFail"));
}

// ---- one star more ----

void UICharUpgrade::OnCharacterUpgrade() {
    const CharTemplate& row = Shown();
    // The grade comes from the character manager and not from the page, which does not store the
    // one it was drawn with.
    const int grade = GameManagerCharacters::Instance->GetCharTemplateStarGrade(row.CharID);
    if (grade < 1) return;
    if (grade >= std::ssize(row.LevelDatas)) return Refuse("MaxCharStarGradeReached");
    // The price of a star is kept in the row it leads to: going from grade 2 to 3 reads row 2,
    // which is that of grade 3.
    const int cost = row.LevelDatas[static_cast<size_t>(grade)].Cost;
    // If 30 chips are needed and 12 held, 18 are missing; at 10 diamonds a chip the question below
    // would ask for 180. Zero or less means that the chips suffice and no diamonds are mentioned.
    const int held = GameManagerItems::GetItemAmount(NetworkItemFactory::GetCharacterChipID(row.CharID)), missing = cost - held;
    UISoundPlayer::Play(UISound::PanelMidStart);
    if (missing <= 0)
        return StartPopup(GameText::InsertValues(Localization::Get("UseChipToUpgrade"), {ToText(cost), row.CharName}), "",
                          [this] { UpgradeCharacter(); });
    const int diamonds = missing * Server().configGame.GoldPerCharacterChip;
    // The balance is tested when the question is put, and the confirm action uses that same
    // result. The colour of the figure and what the button does therefore agree.
    const bool isCovered = HasDiamonds(diamonds);
    const auto openStore = WhileHere([this] {
        Exit(false);
        GameManagerFlow::Instance->GameStoreShortCut(GameStorePage::Tribute);
    });
    // Chips already held are used up first, and a second line says so when there are any.
    StartPopup(GameText::InsertValues(Localization::Get("UpgradeCharToStarGrade"), {ToText(grade + 1), row.CharName}) +
                   (held > 0 ? "\n" + Localization::Format("UpgradeUsesAllChips", {ToText(held)}) : ""),
               isCovered ? ToText(diamonds) : "<color=red>" + ToText(diamonds) + "</color>",
               [=, this] { isCovered ? UpgradeCharacter() : GameManagerStore::Instance->NotEnoughDiamondAction(diamonds, openStore); });
}

// Fills the question box and keeps what Confirm will run. An empty diamonds text hides the price
// row, and a new question replaces the pending action.
void UICharUpgrade::StartPopup(const std::string& text, const std::string& diamonds, Done onConfirm) {
    UIElement& box = Panel[CharUpgrade::Question];
    box[UpgradeConfirm::Question].SetText(text);
    box[UpgradeConfirm::Diamonds].SetText(diamonds);
    box[UpgradeConfirm::Price].SetShown(!diamonds.empty());
    box.Object().SetShown(true);
    onConfirmUpgradeAction_ = std::move(onConfirm);
}

// Clearing the action with the box keeps an abandoned question from being confirmed later.
void UICharUpgrade::ClosePopup() {
    Panel[CharUpgrade::Question].Object().SetShown(false);
    onConfirmUpgradeAction_ = nullptr;
}

// Sends the upgrade, then hands the sprite panel two follow-ups: one redraws this page and reports
// success, the other plays the gains and, after the last of them, lifts the input block and lets
// the player leave the sprite panel.
void UICharUpgrade::UpgradeCharacter() {
    if (SceneController::Instance && SceneController::Instance->IsSceneLoaded(GameScene::BattleScene)) return Refuse("CompleteBattleFirst");
    GameManagerCharacters::Instance->UpgradeCharacterByChips(
        charTemplateID_, WhileHere([this](int grade) {
            UICharSpritePanel::Instance->StartCharSpritePanel(Shown().CharSpriteID, grade,
                                                              WhileHere([=, this] { OnUpgradeComplete(grade); }), WhileHere([=, this] {
                                                                  PlayUpgradeStatChangeNotification(grade, [] {
                                                                      GameManagerRequests::ToggleUniversalBlock(false);
                                                                      UICharSpritePanel::Instance->EnableExit();
                                                                  });
                                                              }),
                                                              false);
        }),
        GameManagerRequests::FailMessage("CharUpgradeFail"));
}

void UICharUpgrade::PlayUpgradeStatChangeNotification(int newGrade, Done nextAction) {
    const CharTemplate& row = Shown();
    // Grade 1 has no row before it to compare with. The follow-up still has to run here, because
    // it is what lifts the input block.
    if (newGrade < 2 || newGrade > std::ssize(row.LevelDatas)) return Run(nextAction);
    UINotification::StartBlockScreenNotifications(std::move(nextAction));
    const auto note = [](const std::string& text, CharValues subject = CharValues::None) {
        UINotification::AddNoficationRequest(text, NoteColor::System, false, subject);
    };
    // Reaching grade 3 compares rows 1 and 2, the grades 2 and 3.
    const CharTemplate::LevelData &before = row.LevelDatas[static_cast<size_t>(newGrade) - 2],
                                  &now = row.LevelDatas[static_cast<size_t>(newGrade) - 1];
    for (size_t i = 0; i < 5; ++i)
        if (const int gain = TheFive(now)[i] - TheFive(before)[i])
            note(GameText::GetCombatStat(static_cast<CombatStat>(static_cast<int>(CombatStat::Strength) + static_cast<int>(i))) + " " +
                 GameText::ValuePlus(gain));
    if (const int gain = now.TalentMax - before.TalentMax)
        note(Localization::Get(LocalizationKeys::GameStat_TalentMax) + " " + GameText::ValuePlus(gain));
    // The two special strikes come at grades 3 and 5, the same grades for which OnUpgradeComplete
    // asks for a new log-in.
    if (newGrade == 3 || newGrade == 5) {
        const int strike = (newGrade == 3 ? row.SStrike1Preset : row.SStrike2Preset).SubjectID;
        note(GameText::InsertValues(Localization::Get(SystemText::NewSkillAcquisition), {GameText::GetSpecialStrikeName(strike)}),
             CharValues::SpecialStrike);
    }
    // The notes above are queued first and set going here, once all of them are in.
    UINotification::PlayNextMessage("Char Upgrade Stat Change");
}

// Redraws without a shop record, since an unlocked character shows no price.
void UICharUpgrade::OnUpgradeComplete(int newGrade) {
    const CharTemplate& row = Shown();
    RefreshCharInfoPanel(row, newGrade, nullptr);
    GameManagerFlow::Instance->Show(GameChange::UnlockedCharacters, row.CharID);
    const SinglePlayerData* player = SinglePlayerData::Instance;
    // True if the character now being played in single player was made from this template.
    const bool isBeingRaised = player && player->CharData && player->CharData->CharTemplateID == row.CharID;
    // New martial arts come with the next log-in of the character.
    if (isBeingRaised && (newGrade == 3 || newGrade == 5))
        return Popup::PopupMessage("", GameText::InsertValues(Localization::Get("UpgradeNeedRelogin"), {ToText(newGrade), "\n"}),
                                   [] { GameManagerFlow::Instance->ForceReturnStartMenu(); });
    Popup::PopupMessage("", GameText::InsertValues(Localization::Get("UpgradeComplete"), {ToText(newGrade)}));
}

}  // namespace sorvane
