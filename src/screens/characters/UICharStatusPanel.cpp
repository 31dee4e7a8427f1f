/*
 * Draws the state of the raised character and keeps it in step with the model. A full refresh
 * writes everything silently, while UpdateIndexPanel compares the model with gauges_, the record
 * of what is on screen, and animates only the differences. Status changes come in by the AutoID of
 * an entry, alter the icons and then run the gauges again, since a status can lock an index. The
 * same number from 0 to 4 picks an index's row in kIndices, its gauge and its layout elements, so
 * these orders must agree.
 */
#include "screens/characters/UICharStatusPanel.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/Characters/CharStatusPanel.h"
#include "layouts/UIPrefabs/StatusIcon.h"
#include "model/CharData.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CharValues.h"
#include "model/CombatStats.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/common/UIMultiScenePanel.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/SlideShow.h"
#include "ui/StatusEffectViewer.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharStatusPanel, layouts::UIPrefabs::StatusIcon;

namespace {

constexpr float kPanelYAdventure = 300, kPanelYHomeOffice = 680, kStatNoteDelay = 1;

// An index, by its type: what it reads of the character, and its texts. The first grade's note stands before the others.
struct Index {
    // Value is a method while Cap and Lock are plain fields, so Value needs the extra call
    // brackets where it is applied to a character.
    int (CharData::*Value)() const;
    int CharData::*Cap;
    IndexLock CharData::*Lock;
    CharValues Name;
    SystemText FirstGradeNote;
};
// Row i belongs to the IndexType whose number is i, because the rows are reached by casting the
// type. A new order here would show one index's value under another's picture.
constexpr Index kIndices[] = {
    {&CharData::CurrentEvaluation, &CharData::EvaluationIndexCap, &CharData::EvaluationIndexLock, CharValues::Evaluation,
     SystemText::Index_Evaluation1},
    {&CharData::CurrentEncounter, &CharData::EncounterIndexCap, &CharData::EncounterIndexLock, CharValues::Encounter,
     SystemText::Index_Encounter1},
    {&CharData::CurrentMood, &CharData::MoodIndexCap, &CharData::MoodIndexLock, CharValues::Mood, SystemText::Index_Mood1},
    {&CharData::CurrentSpirit, &CharData::SpiritIndexCap, &CharData::SpiritIndexLock, CharValues::Spirit, SystemText::Index_Spirit1},
    {&CharData::CurrentHealth, &CharData::HealthIndexCap, &CharData::HealthIndexLock, CharValues::Health, SystemText::Index_Health1},
};

// A whole of zero or less gives an empty bar instead of a division by zero. The result isn't
// clamped: 150 of 100 gives 1.5.
float Share(float value, float whole) { return whole > 0 ? value / whole : 0; }
// Converts before dividing, as whole numbers would cut 30 of 120 down to 0 instead of 0.25.
float Share(int value, int whole) { return Share(static_cast<float>(value), static_cast<float>(whole)); }

// A count of zero or less hides the number and leaves the icon itself in place.
void ShowTurns(UIElement& icon, int turns) {
    icon[StatusIcon::Count].SetText(ToText(turns));
    icon[StatusIcon::Count].Object().SetShown(turns > 0);
}

Color ColorOf(StatusEffectNature nature) {
    switch (nature) {
        case StatusEffectNature::Detrimental: return {1, 0.5f, 0.45f, 1};
        case StatusEffectNature::Benefitial: return {0.5f, 0.95f, 0.65f, 1};
        default: return {1, 0.88f, 0.5f, 1};
    }
}

}  // namespace

// ---- the panel ----

void UICharStatusPanel::OnSceneLoad() {
    Panel->On(CharStatusPanel::ViewCharacter, [] { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); });
    Panel->On(CharStatusPanel::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Gauges); });
    Panel->On(CharStatusPanel::TellPerformance, [this] { OnClickPerformanceBar(); });
    for (int i = 0; i < 5; ++i) {
        // The auras start transparent; PlayBlinkAuraAnim gives them a picture and plays their clip
        // when a value changes.
        IndexPanel()[CharStatusPanel::Aura + i].SetAlpha(0);
        IndexPanel().On(CharStatusPanel::Explain + i, [this, i] { OnClickIndex(static_cast<IndexType>(i)); });
    }
}

UIElement& UICharStatusPanel::IndexPanel() const { return Panel[CharStatusPanel::Indices]; }
SceneObject& UICharStatusPanel::GetPerformanceBar() const { return Panel[CharStatusPanel::PerformanceButton]; }
SceneObject& UICharStatusPanel::GetCharInfoButtonObj() const { return Panel[CharStatusPanel::CharacterButton]; }
SceneObject& UICharStatusPanel::GetIndexButton(IndexType type) const {
    return IndexPanel()[CharStatusPanel::Index + static_cast<int>(type)].Object();
}

std::vector<SceneObject*> UICharStatusPanel::GetIndexPictures(const SceneObject& button) const {
    // Buttons are told apart by address, so the argument must be the very object GetIndexButton
    // returns. Any other object gives an empty list.
    for (int i = 0; i < 5; ++i)
        if (&IndexPanel()[CharStatusPanel::Index + i].Object() == &button)
            return {&IndexPanel()[CharStatusPanel::Fullness + i].Object(), &IndexPanel()[CharStatusPanel::Grade + i].Object()};
    return {};
}

void UICharStatusPanel::StartCharStatusPanel(bool isAdventureMap) {
    Panel[CharStatusPanel::Plate].SetAnchoredPosition({0, isAdventureMap ? kPanelYAdventure : kPanelYHomeOffice});
    // The contents are filled in before the panel is shown, so that those of the last time don't
    // appear first.
    RefreshCharStatusPanel();
    ToFront();  // of the page that shows it
    ShowPanel(true);
    UIMultiScenePanel::ToggleMultiScenePanel(true);
}

void UICharStatusPanel::RefreshCharStatusPanel() {
    IndexPanel()[CharStatusPanel::Captions].SetShown(TutorialManager::IsCharRaisingTutorialOngoing());
    const CharData* character = CharacterIfAny();
    if (!character) return LogError("[CharStatusPanel] Cannot Refresh Panel: Null CharData");
    // Without a row for the template the portrait stays as it was, and the rest is still
    // refreshed.
    if (const CharTemplate* row = Tables().GetCharTemplate(character->CharTemplateID))
        SpriteMaster::GetCharacterSprite(Panel[CharStatusPanel::Portrait], row->CharSpriteID, CharSpriteType::MainCharThumbnail);
    Panel[CharStatusPanel::Name].SetText(character->CharacterName);
    UpdateCharCombatHP();
    UpdateCharPerformance();
    // Must come before the status icons. Each added icon calls RefreshGauges, which would
    // otherwise compare with old gauges and play auras and sounds during a silent refresh.
    SetIndexPanelIcons(*character);
    UpdateCharStatusIcons(character->CharStatus, Panel[CharStatusPanel::Statuses]);
}

void UICharStatusPanel::UpdateCharPerformance() {
    const CharData* character = CharacterIfAny();
    if (!character) return;
    // A cap below 1 counts as 1. With 250 of 400 the share is 0.625, shown as 62.50%.
    const float share = Share(character->Performance(), std::max(1, character->PerformanceCap));
    Panel[CharStatusPanel::PerformanceBar].SetFill(share);
    Panel[CharStatusPanel::Performance].SetText(ToFixedText(static_cast<double>(share) * 100, 2) + "%");
}

void UICharStatusPanel::UpdateCharCombatHP() {
    const CharData* character = CharacterIfAny();
    if (!character) return;
    // Both figures come from the same function and differ in one flag; what the second lacks is
    // drawn as wounds. With 200 and 150 the bars fill to 0.75 and 0.25, together the whole.
    const float full = GameSystem::GetCombatHPMax(*character, true, false);
    const float current = GameSystem::GetCombatHPMax(*character, false, false);
    Panel[CharStatusPanel::HealthBar].SetFill(Share(current, full));
    Panel[CharStatusPanel::WoundsBar].SetFill(Share(full - current, full));
}

// ---- the five indices ----

int UICharStatusPanel::GetIndexGrade(float value, float valueCap) {
    // Avoids a division by zero: an index without a cap has the lowest grade.
    if (valueCap == 0) return 1;
    const float percent = value / valueCap * 100;
    // Each bound belongs to the higher grade. Of a cap of 120, 45 is 37.5 percent and grade 2,
    // while 48 is 40 percent and grade 3. Values above the cap stay at 5, negative ones at 1.
    return percent >= 80 ? 5 : percent >= 60 ? 4 : percent >= 40 ? 3 : percent >= 20 ? 2 : 1;
}

void UICharStatusPanel::SetIndexPanelIcons(const CharData& charData) {
    for (int i = 0; i < 5; ++i) {
        const Index& index = kIndices[i];
        const auto type = static_cast<IndexType>(i);
        const int value = (charData.*index.Value)(), cap = charData.*index.Cap;
        const int grade = GetIndexGrade(static_cast<float>(value), static_cast<float>(cap));
        // Stored without a comparison, so the next UpdateIndexPanel sees no change and stays
        // quiet. Grade and lock are left to SetIndexGlow, which needs the old ones to decide
        // whether the glow must change.
        gauges_[static_cast<size_t>(i)].Value = value;
        IndexPanel()[CharStatusPanel::Grade + i].SetSprite(SpriteMaster::GetIndexIcon(type, grade));
        IndexPanel()[CharStatusPanel::Fullness + i].SetFill(Share(value, cap));
        SetIndexGlow(type, grade, charData.*index.Lock);
    }
}

bool UICharStatusPanel::UpdateIndexPanel(IndexType indexType, bool isNumericUINote, float) {
    const int i = static_cast<int>(indexType);
    const CharData* character = CharacterIfAny();
    // The type serves as an array index below, so a number outside the five rows is turned away
    // first.
    if (i < 0 || i > 4 || !character) return false;
    const Index& index = kIndices[i];
    Gauge& gauge = gauges_[static_cast<size_t>(i)];
    const int value = (character->*index.Value)(), cap = character->*index.Cap;
    // Compared with what was last shown, not with a delta from the caller, so several changes
    // between two calls give one animation in the direction of their sum.
    if (value != gauge.Value) {
        const bool isIncrease = value > gauge.Value;
        PlayBlinkAuraAnim(indexType, isIncrease);
        IndexPanel()[CharStatusPanel::Fullness + i].SetFill(Share(value, cap));
        UISoundPlayer::Play(isIncrease ? UISound::IndexUp : UISound::IndexDown);
    }
    // The old grade is read before SetIndexGlow overwrites it; afterwards the two would be equal
    // and the icon would never change.
    const int grade = GetIndexGrade(static_cast<float>(value), static_cast<float>(cap)), oldGrade = gauge.Grade;
    gauge.Value = value;
    SetIndexGlow(indexType, grade, character->*index.Lock);
    // With a cap of 100, going from 58 to 61 lifts the grade from 3 to 4 and passes on to the new
    // icon. From 61 to 65 the grade stays 4, and the caller's flag decides.
    if (grade == oldGrade) return isNumericUINote;
    IndexPanel()[CharStatusPanel::Grade + i].SetSprite(SpriteMaster::GetIndexIcon(indexType, grade));
    IndexPanel()[CharStatusPanel::GradeMoves + i].Play("Pulse");
    UISoundPlayer::Play(UISound::IndexStatusHit);
    return true;
}

// A glow breathes when it is new or comes into sight, not whenever another page closes. A hidden mark would give up its place
// in the row, so it is only not drawn.
void UICharStatusPanel::SetIndexGlow(IndexType type, int grade, IndexLock lockType) {
    const int i = static_cast<int>(type);
    Gauge& gauge = gauges_[static_cast<size_t>(i)];
    // Leaves a running clip alone when nothing changed. A new gauge has grade 0, which
    // GetIndexGrade never gives, so the first call always gets through.
    if (grade == gauge.Grade && lockType == gauge.Lock) return;
    gauge.Grade = grade;
    gauge.Lock = lockType;
    const bool isLocked = lockType != IndexLock::None;
    IndexPanel()[CharStatusPanel::Locked + i].Get<Image>()->SetDrawn(isLocked);
    IndexPanel()[CharStatusPanel::Fullness + i].SetSprite(
        SpriteMaster::GetGeneralSprite(isLocked ? GeneralSprite::Button_Diamond_Lock : GeneralSprite::Button_Diamond_On));
    // An empty name means no glow. An open index of grade 4 gets IndexG4, while a locked one gets
    // none even at grade 5.
    const std::string breath = isLocked || grade < 4 ? "" : grade == 5 ? "IndexG5" : "IndexG4";
    ClipPlayer& glow = IndexPanel()[CharStatusPanel::Glow + i];
    glow.Object().Get<Image>()->SetDrawn(!breath.empty());
    glow.SetOpening(breath);
    if (breath.empty()) return glow.Stop();
    glow.Object().SetScale(grade == 5 ? 0.9f : 0.8f);
    glow.Play(breath);
}

void UICharStatusPanel::PlayBlinkAuraAnim(IndexType type, bool isValueIncrease) {
    const int i = static_cast<int>(type);
    IndexPanel()[CharStatusPanel::Aura + i].SetSprite(
        SpriteMaster::GetGeneralSprite(isValueIncrease ? GeneralSprite::UFX_IndexGreen : GeneralSprite::UFX_IndexRed));
    IndexPanel()[CharStatusPanel::AuraMoves + i].Play("Blink");
}

void UICharStatusPanel::RefreshAllIndexValues() {
    // Callers needn't know whether the panel exists or is in sight. What is missed while it is
    // hidden isn't lost, as StartCharStatusPanel reads everything anew.
    if (Instance && Instance->IsPanelShown() && CharacterIfAny()) Instance->RefreshGauges();
}

void UICharStatusPanel::RefreshGauges() {
    using enum IndexType;
    for (const IndexType type : {Encounter, Evaluation, Mood, Spirit, Health}) UpdateIndexPanel(type, false);
}

// ---- taps: the panel explains itself ----

void UICharStatusPanel::OnClickIndex(IndexType type) {
    const CharData* character = CharacterIfAny();
    if (!character) return;
    const int i = static_cast<int>(type);
    const Index& index = kIndices[i];
    // Brings the gauge up to date first, so that the picture agrees with the texts that follow.
    UpdateIndexPanel(type, false);
    UISoundPlayer::Play(UISound::GeneralButton);
    // The update above has already started this clip if the grade changed, and it isn't started
    // twice.
    if (!IndexPanel()[CharStatusPanel::GradeMoves + i].IsPlaying()) IndexPanel()[CharStatusPanel::GradeMoves + i].Play("Pulse");
    const int value = (character->*index.Value)(), cap = character->*index.Cap;
    const int grade = GetIndexGrade(static_cast<float>(value), static_cast<float>(cap));
    // The five notes of an index must follow one another in SystemText: grade 1 adds 0 to the
    // first note, grade 3 adds 2.
    const std::string note = Localization::Get(static_cast<SystemText>(static_cast<int>(index.FirstGradeNote) + grade - 1));
    if (!note.empty()) UINotification::AddNoficationRequest(note);
    ShowLater(GameText::GetCharValue(index.Name) + ": " + ToText(value) + "/" + ToText(cap));
}

void UICharStatusPanel::OnClickPerformanceBar() {
    const CharData* character = CharacterIfAny();
    if (!character) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    UINotification::AddNoficationRequest(
        Localization::Format("業績 {0}/{1}", {ToText(character->Performance()), ToText(character->PerformanceCap)}));
    const CompanyData* company = Tables().GetCompanyData(character->CompanyID);
    // The general limit is tested before the company's, so a character at both gets just the
    // general note. Without a company row, the second test is skipped.
    if (character->JobRank >= GameValues::JobRankMax)
        ShowLater(Localization::Get("MaxJobRankReached"));
    else if (company && character->JobRank >= company->MaxJobRank)
        ShowLater(Localization::Get(SystemText::Job_RankCompanyMax));
}

void UICharStatusPanel::ShowLater(const std::string& note) {
    // The text is captured by value, because the caller's string is gone by the time the delay has
    // passed.
    DelayAction([note] { UINotification::AddNoficationRequest(note); }, kStatNoteDelay);
}

// ---- statuses ----

void UICharStatusPanel::UpdateCharStatusIcons(const std::vector<CharStatusEntry>& statusEntry, SceneObject& statusListParent) {
    // Kept for later calls of AddStatusIcon, which get only an entry and have no parent of their
    // own.
    statusListParent_ = statusListParent;
    UIFunction::RecycleElements(statusIcons_);
    for (const CharStatusEntry& entry : statusEntry) AddStatusIcon(entry);
}

void UICharStatusPanel::AddStatusIcon(const CharStatusEntry& statusEntry, bool) {
    const CharStatus* status = Tables().GetCharStatus(statusEntry.StatusID);
    // A status without an icon ends here, before the gauges are refreshed. UpdateCharStatusIcons
    // does that itself at its end, so a lock from such a status still shows.
    if (!status || !status->ShowStatusIcon || !statusListParent_) return;
    UIElement& icon = UIObjectPool::GetUIObject(UIPrefabType::StatusIcon, *statusListParent_);
    // The link between icon and status: taps, turn updates and removal all find their icon or
    // entry by this number.
    icon.EntryID = statusEntry.AutoID;
    icon[StatusIcon::Icon].SetSprite(SpriteMaster::GetCharStatusIcon(status->SpriteID));
    icon[StatusIcon::Icon].SetColor(ColorOf(status->Nature));
    ShowTurns(icon, statusEntry.TurnRemain);
    icon.On(StatusIcon::Open, [](const UIElement& tapped) {
        const CharData* character = CharacterIfAny();
        if (!character) return;
        // Looked up at the moment of the tap, since the list may have changed after the icon was
        // made. An entry that is gone opens nothing.
        const auto entry = std::ranges::find(character->CharStatus, tapped.EntryID, &CharStatusEntry::AutoID);
        if (entry != character->CharStatus.end()) StatusEffectViewer::ViewCharStatusEffect(*entry);
    });
    statusIcons_.emplace_back(icon);
    RefreshGauges();  // which it may lock
}

void UICharStatusPanel::RemoveStatusicon(int statusAutoID, bool) {
    const auto icon = std::ranges::find_if(statusIcons_, [&](const auto& shown) { return shown && shown->EntryID == statusAutoID; });
    if (icon == statusIcons_.end()) return;
    // Given back to the pool before the erase, which makes the iterator invalid.
    UIObjectPool::Recycle(**icon);
    statusIcons_.erase(icon);
}

void UICharStatusPanel::UpdateCharStatusIcons(int actionEnum, int autoID) {
    const CharData* character = CharacterIfAny();
    if (!character) return;
    const auto entry = std::ranges::find(character->CharStatus, autoID, &CharStatusEntry::AutoID);
    const bool isThere = entry != character->CharStatus.end();
    // Reads the entry, so it may be called only when isThere holds.
    const auto note = [&](SystemText text) {
        UINotification::AddNoficationRequest(
            GameText::InsertValues(Localization::Get(text), {GameText::GetCharStatusName(entry->StatusID)}), NoteColor::System, false,
            CharValues::CharStatusRefresh, true);
    };
    switch (static_cast<CharStatusUpdateType>(actionEnum)) {
        case CharStatusUpdateType::Remove:
            // The rules take it off the character first, and report its name themselves.
            if (isThere) note(SystemText::StatusEffect_Loss);
            // Works from the number alone, so the icon goes even when the entry has already left
            // the character.
            RemoveStatusicon(autoID);
            break;
        case CharStatusUpdateType::AddNew:
            // Without an entry there is nothing to name or draw, and the gauges are left alone
            // too.
            if (!isThere) return;
            note(SystemText::StatusEffect_Gain);
            AddStatusIcon(*entry);
            break;
        case CharStatusUpdateType::UpdateInfo:
            if (!isThere) return;
            // Only the number on the icon changes; it keeps its place in the row.
            for (const Ref<UIElement>& icon : statusIcons_)
                if (icon && icon->EntryID == autoID) ShowTurns(*icon, entry->TurnRemain);
            break;
        default: return;
    }
    // Removing a status may free an index it had locked. After an added icon this second pass
    // finds the gauges already up to date and plays nothing.
    RefreshGauges();
}

}  // namespace sorvane
