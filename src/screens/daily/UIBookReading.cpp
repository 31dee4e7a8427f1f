/*
 * Shows the books that the character can buy and, on a second tab, the abilities. Open starts on
 * the books, taken from the character's current selection; a refresh asks GameManagerChoices for
 * others and redraws the same list when they arrive. Each row carries its book's ID, by which
 * OnBookPurchase finds the book again, checks stamina, cash and room for the abilities, closes the
 * page and hands the purchase on. Both tabs share one reference to the expanded row, which is
 * dropped whenever the book list is rebuilt.
 */
#include "screens/daily/UIBookReading.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/BookEntry.h"
#include "layouts/Daily/BookReading.h"
#include "model/AbilityData.h"
#include "model/BookData.h"
#include "model/Capacities.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "screens/characters/AbilityTab.h"
#include "server/client/ClientData.h"
#include "simulation/Resolution.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::BookEntry, layouts::Daily::BookReading;

namespace {

constexpr int kMaxStars = 5;

// The ability that a reward raises, or none.
AbilityType AbilityOf(const CharReward& reward) {
    // Both ends of the range count as abilities. Whatever lies outside gives None, which
    // HasRoomFor skips.
    if (reward.Type < GameRewardType::Smartness || reward.Type > GameRewardType::JobHopper) return AbilityType::None;
    // Rests on both enums naming the abilities in the same order: Smartness gives 0 + 1 = 1, the
    // reward type after it 2, and so on. A type put into only one of them would shift those behind
    // it.
    return static_cast<AbilityType>(static_cast<int>(reward.Type) - static_cast<int>(GameRewardType::Smartness) + 1);
}

// For these two kinds Value is a skill's ID, not an amount; SetupBookEntry passes it to the skill
// viewer.
bool IsSkill(const CharReward& reward) {
    return reward.Type == GameRewardType::InnerStrengthLevel || reward.Type == GameRewardType::SpecialStrikeLevel;
}

}  // namespace

void UIBookReading::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(BookReading::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(BookReading::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Books); });
    Panel->On(BookReading::Refresh, [this] { RefreshBooks(); });
    // The order of the callbacks is the order of the tabs: 0 is the book list, which Open selects,
    // and 1 the abilities.
    UIFunction::SetTabs(Panel[BookReading::Tabs], {[this] { ShowBookList(); }, [this] { ShowAbilityList(); }});
}

void UIBookReading::Open() {
    ShowPanel(true);
    Panel[BookReading::Price].SetText(ToText(GameManagerChoices::Instance->GetRefreshActionCost()));
    // Each opening starts on the books, whichever tab was last in use.
    UIFunction::OnTabSelect(Panel[BookReading::Tabs], 0);
    ShowBookList();
}

void UIBookReading::ShowAbilityList() {
    Panel[BookReading::Books].SetShown(false);
    UIElement& abilities = Panel[BookReading::Abilities];
    abilities.Object().SetShown(true);
    ShowAbilities(abilities, Character(), currentExpandedTab_, "LV.");
}

// ---- books ----

void UIBookReading::ShowBookList() {
    Panel[BookReading::Abilities].Object().SetShown(false);
    Panel[BookReading::Books].SetShown(true);
    UpdateBookList(Character().BookSelections);
}

void UIBookReading::UpdateBookList(const std::vector<int>& selectableBooks) {
    // The remembered row may be one of those about to be cleared, so the reference goes before the
    // rows do.
    currentExpandedTab_ = nullptr;
    SceneObject& list = Panel[BookReading::List];
    UIFunction::ClearList(list);
    const Ref<Template> entry = TheEngine().Layouts.Load("Daily/BookEntry");
    bool isEmpty = true;
    for (const int id : selectableBooks) {
        const BookData* book = Tables().GetBookData(id);
        // One unknown ID doesn't spoil the list: it is logged and the other books still appear. If
        // no ID is known, isEmpty stays true and the empty notice shows, just as for an empty
        // selection.
        if (!book) {
            LogError("There is no book " + ToText(id));
            continue;
        }
        SetupBookEntry(*entry->Build(list).Get<UIElement>(), *book);
        isEmpty = false;
    }
    Panel[BookReading::Empty].SetShown(isEmpty);
}

void UIBookReading::SetupBookEntry(UIElement& entry, const BookData& book) {
    entry.EntryID = book.BookID;
    entry[BookEntry::Name].SetText(book.BookName);
    entry[BookEntry::Effect].SetText(book.Effect);
    entry[BookEntry::Kind].SetText(GameText::GetBookTypeName(book.BookType));
    entry[BookEntry::Description].SetText(book.Description);
    for (const auto price : {BookEntry::Price, BookEntry::BuyPrice}) entry[price].SetText(ToText(book.Cost));
    entry[BookEntry::Icon].SetSprite(SpriteMaster::GetBookSprite(book.SpriteID));
    UIFunction::SetStarPanel(entry[BookEntry::Stars], book.StarGrade, kMaxStars);
    // The row is captured by reference, which holds because the handler sits on that same row.
    entry.On(BookEntry::Open, [this, &entry] {
        UIFunction::OnExpandibleTabHit(entry, currentExpandedTab_, "BookTabExpand220_500", "BookTabMinimize500_220");
    });
    entry.On(BookEntry::Buy, [this, &entry] { OnBookPurchase(entry); });
    // Only the first skill among the rewards gets the button, and without one the button is
    // hidden. The handler copies the skill's ID, so it doesn't depend on the iterator.
    const auto skill = std::ranges::find_if(book.Rewards, IsSkill);
    entry[BookEntry::SkillButton].SetShown(skill != book.Rewards.end());
    if (skill != book.Rewards.end()) entry.On(BookEntry::ShowSkill, [id = skill->Value] { CombatSkillViewer::StartCombatSkillViewer(id); });
}

void UIBookReading::RefreshBooks() {
    constexpr float betweenRedraws = 0.5f;  // so that two quick taps pay once
    // The time limit is tested first, so a tap that comes too soon ends there without a look at
    // the stamina.
    if (!ButtonActionTimeLimit(betweenRedraws, false) || !GameManagerStamina::HasStamina(GameValues::RefreshActionAPCost)) return;
    UISoundPlayer::Play(UISound::ActionRefresh);
    // The rows change only when the new selection comes back; until then the old books stay in
    // view.
    GameManagerChoices::Instance->RefreshBookSelection(WhileHere([this](const std::vector<int>& books) { UpdateBookList(books); }));
}

// Tells the player what is in the way. Each ability is looked at by itself.
bool UIBookReading::HasRoomFor(const BookData& book) {
    // With a capacity of 100 and 90 in use, room is 10: a reward of 10 fits and one of 11 is
    // refused. Room isn't lowered from one reward to the next, so two rewards of 6 both pass.
    const int room = GameSystem::GetCharAbilityCapacity(Character(), Tables()) - Character().AbilityUsageCurrent();
    for (const CharReward& reward : book.Rewards) {
        const AbilityType type = AbilityOf(reward);
        if (type == AbilityType::None) continue;
        const AbilityData* ability = Tables().GetAbilityData(type);
        // An ability missing from the tables is held to the default maximum of a fresh
        // AbilityData. A level equal to the maximum already blocks the book, and this is tested
        // before the room, so that message wins when both apply.
        if (GameSystem::CurrentAbility(Character(), type) >= (ability ? ability->AbilityMaxLevel : AbilityData().AbilityMaxLevel)) {
            UINotification::AddNoficationRequest(Localization::Get(SystemText::Ability_MaxBlock));
            return false;
        }
        if (reward.Value > room) {
            UINotification::Refuse(Localization::Get(SystemText::Home_ReadingRoomCapacityBlock));
            return false;
        }
    }
    return true;
}

void UIBookReading::OnBookPurchase(UIElement& entry) {
    // Dereferenced without a check: rows are built only for books found in the tables, and EntryID
    // is set from the book itself.
    const BookData& book = *Tables().GetBookData(entry.EntryID);
    // The first test that fails ends the purchase, and the page stays open for another choice.
    if (!GameManagerStamina::HasStamina(1) || !GameManagerChoices::HasEnoughCashForAction(book.Cost) || !HasRoomFor(book)) return;
    // The row isn't used again after the page closes; book refers to the tables, so its ID can
    // still be read below.
    LayerControl->ClosePage(this);
    GameManagerChoices::Instance->OnBookPurchase(book.BookID);
}

}  // namespace sorvane
