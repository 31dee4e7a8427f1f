#include "screens/daily/UIRomance.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/RomanceTargetData.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

constexpr int kFullAffection = 100;

void MarkInspected(UIElement& entry) {
    GameManager::Instance->MarkInspectedRomance(entry.EntryID, true);
    entry.Images[3].Object().SetShown(false);
}

}  // namespace

void UIRomance::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->SetOnClickAction({
        [this](UIElement&) {
            UISoundPlayer::Play(UISound::PanelFullExit);
            LayerControl->ClosePage(this);
        },
        [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Romance); },
    });
    Panel->RectTrans[1].SetParent(Panel->GameObjects[0]);
}

void UIRomance::Open() {
    SceneObject &list = Panel->GameObjects[0], &divider = Panel->RectTrans[1];
    SceneObject* const kept[] = {&divider};
    UIFunction::ClearList(list, kept);
    const Ref<Template> row = TheEngine().Layouts.Load("Daily/RomanceEntry");
    int met = 0;
    for (const RomanceTargetData* target : Tables().GetRomanceTargetFullList()) {
        UIElement& tab = *row->Build(list).Get<UIElement>();
        const int* affection = Find(Character().RomanceProgress, target->CharID);
        SetupRomanceTab(tab, *target, affection);
        if (affection) tab.Object().SetSiblingIndex(met++);
    }
    divider.SetSiblingIndex(met);
    ShowPanel(true);
}

void UIRomance::mShow() { ShowPanel(true); }

void UIRomance::SetupRomanceTab(UIElement& tab, const RomanceTargetData& data, const int* affection) {
    const bool isMet = affection != nullptr;
    tab.EntryID = data.CharID;
    tab.Labels[0].SetText(data.CharName);
    tab.Labels[1].SetText(isMet ? data.Description : data.UnlockCondition);
    tab.Images[0].SetColor(isMet ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1});
    SpriteMaster::GetCharacterSprite(tab.Images[0], data.SpriteID, CharSpriteType::MainCharThumbnail);
    const bool isFull = isMet && *affection >= kFullAffection;
    tab.Images[2].Object().SetShown(isFull);
    tab.Images[3].Object().SetShown(isMet && !GameManager::Instance->HasRomanceBeenInspected(data.CharID));
    tab.Buttons[0].SetInteractable(isMet);
    tab.Buttons[0].SetDisabledTint({1, 1, 1, 0.7f});
    for (const int object : {0, 1}) tab.GameObjects[object].SetShown(isMet);
    if (!isMet) return;
    tab.Images[1].SetFill(static_cast<float>(*affection) / kFullAffection);
    tab.Labels[2].SetText(isFull ? "   100%" : Localization::Get("好感度") + ": " + ToText(*affection) + "%");
    tab.SetOnClickAction(this, {&UIRomance::RomanceTabHit, &UIRomance::RomanceTargetInfo});
}

void UIRomance::RomanceTabHit(UIElement& entry) {
    if (!GameManager::HasStamina(1)) return;
    const RomanceTargetData* target = Tables().GetRomanceTargetData(entry.EntryID);
    if (!target) return LogWarning("Invalid Romance Target Char ID: " + ToText(entry.EntryID));
    MarkInspected(entry);
    if (const int* event = Find(Character().RomanceEvents, target->CharID)) {
        UISoundPlayer::Play(UISound::ActionChoice);
        const int id = *event;
        LayerControl->ClosePage(this);
        return GameManager::Instance->StartRomanceEvent(target->CharID, id);
    }
    Popup::PopupMessage(Localization::Get("食檸檬"),
                        GameText::InsertValues(Localization::Get("你打個電給$1$. $1$說: '食自己啦!'"), {target->CharName}));
    LogInfo("No events avaliable for " + target->CharName);
    UISoundPlayer::Play(UISound::GeneralFailure);
}

void UIRomance::RomanceTargetInfo(UIElement& entry) {
    const RomanceTargetData* target = Tables().GetRomanceTargetData(entry.EntryID);
    if (!target) return;
    Popup::PopupMessage(target->CharName, target->StoryInfo);
    MarkInspected(entry);
}

}  // namespace sorvane
