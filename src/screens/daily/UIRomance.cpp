/*
 * Lists the romance targets and lets the player call one or read about them. Open rebuilds the
 * rows from the tables and the character's RomanceProgress, where having an entry at all means the
 * target has been met. A row keeps only the target's ID; its handlers look the target up again
 * when clicked. Calling starts a waiting romance event after closing the page, or else tells the
 * player that nothing came of it.
 */
#include "screens/daily/UIRomance.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerStamina.h"
#include "layouts/Daily/Romance.h"
#include "layouts/Daily/RomanceEntry.h"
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

using layouts::Daily::Romance, layouts::Daily::RomanceEntry;

namespace {

constexpr int kFullAffection = 100;

// Updates the record and the visible badge together, so the row need not be rebuilt; the record
// keeps the badge off the next time Open builds the list.
void MarkInspected(UIElement& entry) {
    GameManagerRecords::Instance->MarkInspectedRomance(entry.EntryID, true);
    entry[RomanceEntry::New].Object().SetShown(false);
}

}  // namespace

void UIRomance::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(Romance::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(Romance::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Romance); });
    // The divider must be a child of the list, because Open places it among the rows by sibling
    // index.
    Panel[Romance::NotMetDivider].SetParent(Panel[Romance::List]);
}

// Sorts while building: each met target moves to the next place at the top, and the divider ends
// up right behind them. With A unmet and B and C met, B goes to 0, C to 1 and the divider to 2,
// giving B, C, divider, A. Both groups keep the order of the table.
void UIRomance::Open() {
    SceneObject &list = Panel[Romance::List], &divider = Panel[Romance::NotMetDivider];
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

// Shows the rows as they stand; only Open builds them anew.
void UIRomance::mShow() { ShowPanel(true); }

void UIRomance::SetupRomanceTab(UIElement& tab, const RomanceTargetData& data, const int* affection) {
    const bool isMet = affection != nullptr;
    tab.EntryID = data.CharID;
    tab[RomanceEntry::Name].SetText(data.CharName);
    tab[RomanceEntry::Description].SetText(isMet ? data.Description : data.UnlockCondition);
    // White leaves the portrait's own colours, while black turns it into a silhouette.
    tab[RomanceEntry::Portrait].SetColor(isMet ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1});
    SpriteMaster::GetCharacterSprite(tab[RomanceEntry::Portrait], data.SpriteID, CharSpriteType::MainCharThumbnail);
    const bool isFull = isMet && *affection >= kFullAffection;
    tab[RomanceEntry::Heart].Object().SetShown(isFull);
    tab[RomanceEntry::New].Object().SetShown(isMet && !GameManagerRecords::Instance->HasRomanceBeenInspected(data.CharID));
    tab[RomanceEntry::Button].SetInteractable(isMet);
    tab[RomanceEntry::Button].SetDisabledTint({1, 1, 1, 0.7f});
    for (const auto part : {RomanceEntry::AffectionPart, RomanceEntry::InfoButton}) tab[part].SetShown(isMet);
    // Rows of unmet targets end here, without handlers. The lines below may then read affection,
    // which is null for those rows.
    if (!isMet) return;
    // The cast comes before the division, as whole numbers would give 0 for anything under 100. An
    // affection of 45 fills 0.45 of the bar and reads 45%; from 100 on, the text is fixed at 100%.
    tab[RomanceEntry::Bar].SetFill(static_cast<float>(*affection) / kFullAffection);
    tab[RomanceEntry::Affection].SetText(isFull ? "   100%" : Localization::Get("好感度") + ": " + ToText(*affection) + "%");
    tab.On(RomanceEntry::Call, [this, &tab] { RomanceTabHit(tab); });
    tab.On(RomanceEntry::ShowInfo, [this, &tab] { RomanceTargetInfo(tab); });
}

// Without at least 1 stamina the call ends before anything is marked as seen. With it, the badge
// goes whether or not an event is waiting.
void UIRomance::RomanceTabHit(UIElement& entry) {
    if (!GameManagerStamina::HasStamina(1)) return;
    const RomanceTargetData* target = Tables().GetRomanceTargetData(entry.EntryID);
    if (!target) return LogWarning("Invalid Romance Target Char ID: " + ToText(entry.EntryID));
    MarkInspected(entry);
    if (const int* event = Find(Character().RomanceEvents, target->CharID)) {
        UISoundPlayer::Play(UISound::ActionChoice);
        // The event ID is copied out of the character's data first, so nothing depends on that
        // pointer once the page closes and the event starts.
        const int id = *event;
        LayerControl->ClosePage(this);
        return GameManagerEvents::Instance->StartRomanceEvent(target->CharID, id);
    }
    Popup::PopupMessage(Localization::Get("食檸檬"),
                        GameText::InsertValues(Localization::Get("你打個電給$1$. $1$說: '食自己啦!'"), {target->CharName}));
    LogInfo("No events avaliable for " + target->CharName);
    UISoundPlayer::Play(UISound::GeneralFailure);
}

// Reading the story needs no stamina and leaves the page open, but it counts as having seen the
// target, just as a call does.
void UIRomance::RomanceTargetInfo(UIElement& entry) {
    const RomanceTargetData* target = Tables().GetRomanceTargetData(entry.EntryID);
    if (!target) return;
    Popup::PopupMessage(target->CharName, target->StoryInfo);
    MarkInspected(entry);
}

}  // namespace sorvane
