#include "screens/daily/UIHomeImprovement.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/Capacities.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

int LevelOf(const HomeItemData& item) {
    const int* level = Find(Character().HomeItems, item.HomeItemID);
    return level ? *level : 0;
}

}  // namespace

void UIHomeImprovement::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->AddAction(0, [this](UIElement&) {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->AddAction(1, [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::HomeImprovement); });
    UIFunction::SetTabs(Panel->SubLists[0][0], 0, {[this] { ShowView(0); }, [this] { ShowView(1); }});
}

void UIHomeImprovement::Open() {
    const CharData& character = Character();
    const int usage = GameSystem::GetCharHomeItemUsage(character);
    Panel->Labels[2].SetText(ToText(usage) + "/" + ToText(character.HomeItemCap));
    Panel->Sliders[0].SetRange(0, static_cast<float>(character.HomeItemCap));
    Panel->Sliders[0].SetValue(static_cast<float>(usage));
    ShowPanel(true);
    LoadHomeItemsList();
    UIFunction::OnTabSelect(Panel->SubLists[0][0], 0);
    ShowView(0);
}

void UIHomeImprovement::mShow() { ShowPanel(true); }

void UIHomeImprovement::ShowView(int view) {
    for (const int i : {0, 1}) Panel->GameObjects[i].SetShown(i == view);
}

void UIHomeImprovement::LoadHomeItemsList() {
    currentExpandedTab_ = nullptr;
    for (const int i : {2, 3}) UIFunction::ClearList(Panel->GameObjects[i]);
    const Ref<Template> row = TheEngine().Layouts.Load("Daily/FurnitureTab");
    for (const auto& [id, item] : *Tables().HomeItemDict) {
        if (item->LevelData.empty()) return;  // the end of what is offered
        SceneObject& list = Panel->GameObjects[item->Type == HomeItemType::Furisnhing ? 2 : 3];
        UIElement& tab = *row->Build(list).Get<UIElement>();
        tab.SetOnClickAction({
            [this](UIElement& entry) {
                UIFunction::OnExpandibleTabHit(entry, currentExpandedTab_, "TabExpand220_460", "TabMinimize460_220");
            },
            [this](UIElement& entry) { OnHomeItemPurchase(entry); },
        });
        SetupHomeItemTab(tab, *item, LevelOf(*item));
    }
}

void UIHomeImprovement::SetupHomeItemTab(UIElement& tab, const HomeItemData& data, int LevelCurrent) {
    const int levels = static_cast<int>(data.LevelData.size());
    const bool canGrow = LevelCurrent < levels;
    const HomeItemLevel& next = *data.GetLevel(LevelCurrent + 1);
    tab.EntryID = data.HomeItemID;
    tab.Sliders[0].SetRange(0, static_cast<float>(levels));
    tab.Sliders[0].SetValue(static_cast<float>(LevelCurrent));
    tab.Labels[0].SetText(next.LevelName);
    tab.Labels[1].SetText(next.StoryInfo);
    tab.Labels[2].SetText(canGrow ? "Lv." + ToText(LevelCurrent) + "/" + ToText(levels) : Localization::Get("MaxLevel"));
    tab.Labels[3].SetText(next.EffectInfo);
    const std::string price = next.MonthlyPaymentID <= 0 ? ToText(next.ItemCost) : Localization::Get("InstallmentPay");
    for (const int label : {5, 6}) tab.Labels[label].SetText(price);
    for (const int object : {0, 1}) tab.GameObjects[object].SetShown(canGrow);
    tab.Images[1].SetSprite(SpriteMaster::GetHomeItemSprite(data.SpriteID));
}

void UIHomeImprovement::OnHomeItemPurchase(UIElement& entry) {
    const HomeItemData& item = *Tables().GetHomeItemByID(entry.EntryID);
    const CharData& character = Character();
    const int level = LevelOf(item), levels = static_cast<int>(item.LevelData.size());
    LogInfo("Purchase/Upgrading Item " + ToText(item.HomeItemID) + " [Current LV " + ToText(level) + "/" + ToText(levels) + "]");
    if (level >= levels) return UINotification::AddNoficationRequest(Localization::Get("MaxLevelReached"));
    if (character.Cash() < item.GetLevel(level + 1)->ItemCost)
        return UINotification::Refuse(Localization::Get(SystemText::System_NotEnoughMoney));
    // The house takes no room in itself.
    if (item.HomeItemID != GameValues::HomeItem_HouseID && character.HomeItemUsage >= character.HomeItemCap)
        return UINotification::Refuse(Localization::Get(SystemText::Home_HomeCapacityBlock));
    LayerControl->ClosePage(this);
    UINotification::AddNoficationRequest(Localization::Get("HomeItemPurchase"));
    GameManager::Instance->OnHomeItemPurchase(item, level);
}

}  // namespace sorvane
