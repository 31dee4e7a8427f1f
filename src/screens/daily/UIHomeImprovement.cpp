/*
 * Shows the home items as expandable tabs and takes the order for the next level of one of them.
 * Opening the page builds the tabs anew from the tables and the levels that the character owns.
 * The item's ID travels in the tab's EntryID from SetupHomeItemTab to OnHomeItemPurchase, which
 * looks up item and level again, checks limit, cash and room, and then leaves the purchase itself
 * to GameManagerChoices. The character is only read here.
 */
#include "screens/daily/UIHomeImprovement.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerChoices.h"
#include "layouts/Daily/FurnitureTab.h"
#include "layouts/Daily/HomeImprovement.h"
#include "model/Capacities.h"
#include "model/CharData.h"
#include "model/ExpenseData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "server/client/ClientData.h"
#include "simulation/Economy.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::FurnitureTab, layouts::Daily::HomeImprovement;

namespace {

// An item that is not owned counts as level 0, so the level to buy is this plus one throughout.
int LevelOf(const HomeItemData& item) {
    const int* level = Find(Character().HomeItems, item.HomeItemID);
    return level ? *level : 0;
}

// What is due at once, and what each month brings on top.
std::string PriceOf(const HomeItemLevel& level) {
    const ExpenseData* instalment = Tables().GetExpenseData(level.MonthlyPaymentID);
    if (!instalment) return ToText(level.ItemCost);
    // A negative PayCount stands for payments without end and picks the other text: -1 reads as
    // endless, 12 as twelve payments. A level without an instalment shows its plain cost.
    const bool isEndless = instalment->PayCount < 0;
    return Localization::Format(isEndless ? "InstallmentPay_Endless" : "InstallmentPay",
                                {ToText(level.ItemCost), ToText(instalment->PaymentAmount), ToText(instalment->PayCount)});
}

// What a level adds to each bill from then on, besides its instalments.
int UpkeepOf(const HomeItemData& item, int level) {
    // Works on a copy, so the real character keeps its level. The result is the difference of two
    // monthly bills: 300 now and 340 with the new level make 40. The copy gets the level but no
    // new instalment, which is why instalments stay out of it.
    CharData later = Character();
    later.HomeItems[item.HomeItemID] = level;
    return GameSystem::GetNextMonthExpense(Tables(), later) - GameSystem::GetNextMonthExpense(Tables(), Character());
}

}  // namespace

void UIHomeImprovement::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(HomeImprovement::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(HomeImprovement::Help, [] { SlideShow::StartSlideShowByID(HelpPage::HomeImprovement); });
    // The order of the two actions is the order of the tabs: index 0 is furniture, which Open
    // selects.
    UIFunction::SetTabs(Panel[HomeImprovement::Tabs], {[this] { ShowView(true); }, [this] { ShowView(false); }});
}

void UIHomeImprovement::Open() {
    const CharData& character = Character();
    const int usage = GameSystem::GetCharHomeItemUsage(character);
    Panel[HomeImprovement::Count].SetText(ToText(usage) + "/" + ToText(character.HomeItemCap));
    Panel[HomeImprovement::Bar].SetRange(0, static_cast<float>(character.HomeItemCap));
    Panel[HomeImprovement::Bar].SetValue(static_cast<float>(usage));
    ShowPanel(true);
    LoadHomeItemsList();
    // Returns to furniture, whichever view was left open the last time.
    UIFunction::OnTabSelect(Panel[HomeImprovement::Tabs], 0);
    ShowView(true);
}

void UIHomeImprovement::mShow() { ShowPanel(true); }

void UIHomeImprovement::ShowView(bool isFurniture) {
    Panel[HomeImprovement::FurniturePart].SetShown(isFurniture);
    Panel[HomeImprovement::AccessoriesPart].SetShown(!isFurniture);
}

void UIHomeImprovement::LoadHomeItemsList() {
    // Let go before the lists are cleared, because it may point to one of the tabs that are about
    // to go.
    currentExpandedTab_ = nullptr;
    for (const auto list : {HomeImprovement::Furniture, HomeImprovement::Accessories}) UIFunction::ClearList(Panel[list]);
    const Ref<Template> row = TheEngine().Layouts.Load("Daily/FurnitureTab");
    for (const auto& [id, item] : *Tables().HomeItemDict) {
        if (item->LevelData.empty()) return;  // the end of what is offered
        // Whatever is not of the furniture type lands among the accessories.
        SceneObject& list = Panel[item->Type == HomeItemType::Furisnhing ? HomeImprovement::Furniture : HomeImprovement::Accessories];
        UIElement& tab = *row->Build(list).Get<UIElement>();
        // The tabs share currentExpandedTab_, which tells the helper which one is open at the
        // moment. The handlers sit on the very tab that they refer to.
        tab.On(FurnitureTab::Open,
               [this, &tab] { UIFunction::OnExpandibleTabHit(tab, currentExpandedTab_, "TabExpand220_460", "TabMinimize460_220"); });
        tab.On(FurnitureTab::Buy, [this, &tab] { OnHomeItemPurchase(tab); });
        SetupHomeItemTab(tab, *item, LevelOf(*item));
    }
}

void UIHomeImprovement::SetupHomeItemTab(UIElement& tab, const HomeItemData& data, int levelCurrent) {
    const int levels = static_cast<int>(data.LevelData.size());
    const bool canGrow = levelCurrent < levels;
    // Texts, icon and prices describe the level to be bought, while the bar and the level number
    // show the one owned. At level 2 of 5, the bar stands at 2 and the name is that of level 3.
    const HomeItemLevel& next = *data.GetLevel(levelCurrent + 1);
    tab.EntryID = data.HomeItemID;
    tab[FurnitureTab::Bar].SetRange(0, static_cast<float>(levels));
    tab[FurnitureTab::Bar].SetValue(static_cast<float>(levelCurrent));
    tab[FurnitureTab::Name].SetText(next.LevelName);
    tab[FurnitureTab::Description].SetText(next.StoryInfo);
    tab[FurnitureTab::Level].SetText(canGrow ? "Lv." + ToText(levelCurrent) + "/" + ToText(levels) : Localization::Get("MaxLevel"));
    tab[FurnitureTab::Effect].SetText(next.EffectInfo);
    // Upkeep is worked out only while there is a level left to compare with.
    if (canGrow)
        tab[FurnitureTab::Upkeep].SetText(Localization::Format("HomeImprovement_Upkeep", {ToText(UpkeepOf(data, levelCurrent + 1))}));
    const std::string down = ToText(next.ItemCost);
    // The short price names what is due at once and marks it as a down payment if instalments
    // follow. PriceOf gives the full terms beside the buy button.
    tab[FurnitureTab::Price].SetText(next.MonthlyPaymentID > 0 ? Localization::Format("InstallmentPay_Down", {down}) : down);
    tab[FurnitureTab::BuyPrice].SetText(PriceOf(next));
    for (const auto part : {FurnitureTab::PricePart, FurnitureTab::BuyButton}) tab[part].SetShown(canGrow);
    tab[FurnitureTab::Icon].SetSprite(SpriteMaster::GetHomeItemSprite(next.SpriteID));
}

void UIHomeImprovement::OnHomeItemPurchase(UIElement& entry) {
    const HomeItemData& item = *Tables().GetHomeItemByID(entry.EntryID);
    const CharData& character = Character();
    // Read afresh at the press, not taken from what the tab displays.
    const int level = LevelOf(item), levels = static_cast<int>(item.LevelData.size());
    LogInfo("Purchase/Upgrading Item " + ToText(item.HomeItemID) + " [Current LV " + ToText(level) + "/" + ToText(levels) + "]");
    // Has to come first: the checks below look up level + 1, which is there only while the limit
    // is not reached.
    if (level >= levels) return UINotification::AddNoficationRequest(Localization::Get("MaxLevelReached"));
    // Only the sum due at once must be in hand; later instalments are not weighed. Cash equal to
    // the cost is enough.
    if (character.Cash() < item.GetLevel(level + 1)->ItemCost)
        return UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughMoney));
    // The house takes no room in itself.
    if (item.HomeItemID != GameValues::HomeItem_HouseID && character.HomeItemUsage >= character.HomeItemCap)
        return UINotification::Refuse(Localization::Get(SystemText::Home_HomeCapacityBlock));
    LayerControl->ClosePage(this);
    UINotification::AddNoficationRequest(Localization::Get("HomeItemPurchase"));
    // Passes the level owned before the purchase, not the one being bought.
    GameManagerChoices::Instance->OnHomeItemPurchase(item, level);
}

}  // namespace sorvane
