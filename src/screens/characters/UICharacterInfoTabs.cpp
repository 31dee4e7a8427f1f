/*
 * Fills the tabs for martial arts, talents, abilities and the log. InitTabs sets up the buttons;
 * later each Start function selects its tab and fills it anew from the current character.
 * RefreshCombatSkillSlotsInfo and UpdateCharTalentPanel also serve to redraw after a change made
 * elsewhere: they read the character again, so the change has to be stored before they are called.
 * An empty lockedCharacter_ is what lets the player change skills and talents.
 */
#include <algorithm>

#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "game/GameManagerRecords.h"
#include "layouts/Characters/CombatTab.h"
#include "layouts/Characters/LogLine.h"
#include "layouts/Characters/LogTab.h"
#include "layouts/Characters/SkillSlot.h"
#include "layouts/Characters/TalentPage.h"
#include "model/Capacities.h"
#include "model/CharTemplate.h"
#include "model/CombatFormulas.h"
#include "model/GameData.h"
#include "model/InnerStrengthData.h"
#include "model/SinglePlayerData.h"
#include "model/SkillSlots.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "screens/characters/AbilityTab.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/characters/UICombatSkillSelection.h"
#include "screens/characters/UITalentSelector.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/SkillValues.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CombatTab, layouts::Characters::LogLine, layouts::Characters::LogTab, layouts::Characters::SkillSlot,
    layouts::Characters::TalentPage;

namespace {

// The order of the slots on the page, which is not that of the enum, where the strikes come before
// the other two. The page is indexed by the position in this list, kSkillSlots by the number of
// the enum; don't mix the two.
constexpr CombatSkillSlot kSlotOrder[] = {CombatSkillSlot::InnerStrength, CombatSkillSlot::Ultimate, CombatSkillSlot::Skill1,
                                          CombatSkillSlot::Skill2, CombatSkillSlot::Skill3};

// What the slot shows of its skill at a level.
struct SkillText {
    // Inner strengths and strikes come from different tables and are brought to one shape here, so
    // that the slot can be filled without asking which it is. Mana stays empty for an inner
    // strength.
    std::string Name, Kind, Effect, Mana;
    int SpriteID = 0, StarGrade = 0;
};

// Gives nothing for an id without a row, and the slot then shows as empty. The effect is looked up
// by the ID of the row, which may be another than the one asked for.
std::optional<SkillText> DescribeInnerStrength(int id, int level) {
    const InnerStrengthData* row = Tables().GetInnerStrength(id, true);
    if (!row) return {};
    return SkillText{row->InnerStrengthName,
                     GameText::GetInnerStrengthType1(row->InnerStrengthType1),
                     GameText::GetInnerStrengthEffectString(row->InnerStrengthID, level, true),
                     "",
                     row->SpriteID,
                     row->StarGrade};
}

// Mana cost and effect values both grow out of the level, so pass the level at which the skill
// fights and not simply the learned one.
std::optional<SkillText> DescribeStrike(int id, int level) {
    const SpecialStrikeData* row = Tables().GetSpecialStrike(id, true);
    if (!row) return {};
    const float mana = CombatFormulas::GetManaCost(static_cast<float>(row->ManaCost), row->ManaCostIncrement, level);
    return SkillText{row->SpecialStrikeName,
                     GameText::GetCombatStyle(row->CombatStyle),
                     GameText::InsertBattleSkillValues(row->EffectInfo, GetSSValues(*row, level)),
                     ToFixedText(static_cast<double>(mana), 0),
                     row->SpriteID,
                     row->StarGrade};
}

}  // namespace

void UICharacterInfo::InitTabs() {
    const Slots<UIElement>& slots = Tab(ViewMode::Combat)[CombatTab::Slots];
    for (int i = 0; i < 5; ++i) {
        // White leaves the picture as it is, so the slots of a locked character, whose buttons are
        // switched off, don't look greyed out.
        slots[i][SkillSlot::Button].SetDisabledTint({1, 1, 1, 1});
        // The position is captured by value, so each button keeps its own: the third one, with i =
        // 2, opens Skill1.
        slots[i].On(SkillSlot::Choose, [this, i] { OnSkillSlotSelected(kSlotOrder[i]); });
    }
    Tab(ViewMode::Talent).On(TalentPage::Add, [this] {
        // Asked at the click and not here, as the handler stays while the character changes with
        // each opening.
        if (!lockedCharacter_) UITalentSelector::Instance->StartTalentSelection(Character());
    });
}

// ---- martial arts ----

void UICharacterInfo::StartCombatInfo() {
    SelectTab(ViewMode::Combat);
    RefreshCombatSkillSlotsInfo();
}

void UICharacterInfo::RefreshCombatSkillSlotsInfo() {
    for (const CombatSkillSlot slot : kSlotOrder) RefreshCombatSkillSlotInfo(slot);
}

// Finds out whether the slot is closed, empty or holds a skill, and shows exactly one of the three
// parts. The texts of the skill are filled in the last case alone.
void UICharacterInfo::RefreshCombatSkillSlotInfo(CombatSkillSlot skillSlot) {
    const int number = static_cast<int>(skillSlot);
    // The row holds pointers to members: where ID and chosen level lie in Own(), and which
    // function tells the learned level. That way one body serves all five slots.
    const SkillPlace& slot = kSkillSlots[number];
    const ICharCombatSkills& skills = CombatSkills();
    const int id = skills.Own().*slot.ID, learned = (skills.*slot.Learned)(), chosen = skills.Own().*slot.Level;
    // A chosen level of -1 means none was chosen, so the skill fights at the learned one and rises
    // with it. Learned 7 and chosen -1 give 7; chosen 4 gives 4, which is shown in yellow below
    // because it differs from the learned level.
    const int level = chosen == -1 ? learned : chosen;
    const bool isInnerStrength = skillSlot == CombatSkillSlot::InnerStrength;
    // Inner strength and ultimate are open from the start; strikes are unlocked in turn. With a
    // count of 2, the slots numbered 0 and 1 are open and number 2 is closed.
    const bool isOpen = isInnerStrength || skillSlot == CombatSkillSlot::Ultimate || skills.SStrikeSlotCount() > number;

    // Turns the slot back into its position on the page. It has to be one of kSlotOrder: SStrikes,
    // which stands for the whole tab of strikes in the selection, is not in the list and would
    // give an index past the end.
    UIElement& tab = Tab(ViewMode::Combat)[CombatTab::Slots][static_cast<int>(std::ranges::find(kSlotOrder, skillSlot) - kSlotOrder)];
    tab[SkillSlot::Button].SetInteractable(!lockedCharacter_);
    std::optional<SkillText> skill;
    // An ID of 0 or below is an empty slot. An ID without a row leaves skill empty as well, so
    // both end in the same part of the page.
    if (isOpen && id > 0) skill = isInnerStrength ? DescribeInnerStrength(id, level) : DescribeStrike(id, level);
    tab[SkillSlot::Empty].SetShown(isOpen && !skill);
    tab[SkillSlot::Skill].SetShown(skill.has_value());
    tab[SkillSlot::Closed].SetShown(!isOpen);
    // Slot numbers start at 0, but the player counts from 1, so number 2 is announced as 3.
    tab[SkillSlot::OpensAt].SetText(
        Localization::Format("UI_UnlockedBySkill", {GameText::GetFoundationTechName(GameSystem::StrikeSlotsTechID), ToText(number + 1)}));
    if (!skill) return;
    tab[SkillSlot::Name].SetText(skill->Name);
    tab[SkillSlot::Kind].SetText(skill->Kind);
    tab[SkillSlot::Effect].SetText(skill->Effect);
    tab[SkillSlot::Mana].SetText(skill->Mana);
    tab[SkillSlot::ManaCost].SetShown(!isInnerStrength);
    tab[SkillSlot::Level].SetText(level == learned ? "Lv." + ToText(level) : "<color=yellow>Lv." + ToText(level) + "</color>");
    SpriteMaster::GetCombatSkillIcon(tab[SkillSlot::Icon], skill->SpriteID);
    UIFunction::SetStarPanel(tab[SkillSlot::Stars], skill->StarGrade, 5);
}

void UICharacterInfo::OnSkillSlotSelected(CombatSkillSlot slot) {
    // The button is already switched off for a locked character; this holds the rule for a call
    // that comes another way.
    if (lockedCharacter_) return LogInfo("the martial arts of this character can't be changed here");
    // Relies on the enum, in which the three strikes come before ultimate and inner strength.
    const bool isStrike = slot <= CombatSkillSlot::Skill3;
    const int number = static_cast<int>(slot);
    // The same rule as isOpen above, turned round: a strike slot is closed once its number reaches
    // the count.
    if (isStrike && number >= CombatSkills().SStrikeSlotCount())
        return UINotification::AddNoficationRequest(
            GameText::InsertValues(Localization::Get("LockedCombatSkillSlot"), {ToText(number + 1)}));
    // The three strikes share one tab, so it isn't passed on which of them was clicked; the
    // selection fills the first free one.
    UICombatSkillSelection::Instance->StartCombatSkillSelection(isStrike ? CombatSkillSlot::SStrikes : slot,
                                                                currentMode_ == GameMode::SinglePlay);
}

// ---- talents ----

void UICharacterInfo::StartTalentInfo() {
    SelectTab(ViewMode::Talent);
    UpdateCharTalentPanel();
}

void UICharacterInfo::UpdateCharTalentPanel(const CharData* charData) {
    UIElement& tab = Tab(ViewMode::Talent);
    // Stands before the split by mode, so that a guild character doesn't keep the entries of the
    // one shown before.
    UIFunction::RecycleElements(talentTabs_);
    // The expanded entry was among those just recycled. If it were kept, the next click would work
    // on an entry that may show another talent by then.
    currentExpandedTalent_ = nullptr;
    const GameData& tables = Tables();
    // The guild knows of no more than what comes with the star grade.
    const bool isGuildMode = currentMode_ == GameMode::GuildMode;
    tab[TalentPage::UsagePart].SetShown(!isGuildMode);
    if (isGuildMode) {
        const CharTemplate* row = CurrentGuildChar->IsNPC ? nullptr : tables.GetCharTemplate(CurrentGuildChar->BaseCharTemplateID);
        // LevelDatas starts with grade 1, so grade 3 reads index 2. A negative grade counts by its
        // size, and 0 is raised to 1, since grade - 1 would otherwise wrap round to a huge index.
        const size_t grade = static_cast<size_t>(std::max(1, std::abs(pcrData_.PCR_CurrentGrade)));
        // An NPC has no row here, and a grade can lie beyond the list; in both cases the property
        // is hidden.
        const bool hasProperty = row && grade <= row->LevelDatas.size();
        tab[TalentPage::Property].Object().SetShown(hasProperty);
        tab[TalentPage::AddButton].SetShown(false);
        if (hasProperty) UIFunction::SetCharInfoCharProperty(tab[TalentPage::Property], row->LevelDatas[grade - 1].PropertyID);
        return;
    }
    // Only the copy of a locked character has to be replaced. The one being raised is read from
    // SinglePlayerData, where the change already is.
    if (charData && lockedCharacter_) lockedCharacter_ = *charData;
    SetupCharStat_SinglePlay();
    const CharData& character = Character();
    tab[TalentPage::Property].Object().SetShown(true);
    UIFunction::SetCharInfoCharProperty(tab[TalentPage::Property], character.CharProperty);
    int used = 0;
    for (const int id : character.Talents) {
        const Talent* talent = tables.GetTalent(id);
        // A talent without a row gets no entry and doesn't count as used.
        if (!talent) continue;
        used += talent->TalentCost;
        talentTabs_.emplace_back(UIObjectPool::GetUIObject(UIPrefabType::TalentTab, tab[TalentPage::List]));
        UIFunction::SetupTalentTab(*talentTabs_.back(), *talent, false, [this](UIElement& entry) { OnTalentTabClicked(entry); });
    }
    UIFunction::SetUsage(tab[TalentPage::Usage], used, character.TalentCapacity);
    // One free point is enough for the button: with a capacity of 10 it shows at 9 used and goes
    // at 10. What a talent costs is not asked here.
    tab[TalentPage::AddButton].SetShown(!lockedCharacter_ && character.TalentCapacity - used >= 1);
    // The entries were just added to the list, so the button is moved behind them each time.
    tab[TalentPage::AddButton].SetSiblingIndex(tab[TalentPage::List].ChildCount());
}

void UICharacterInfo::OnTalentTabClicked(UIElement& entry) {
    UIFunction::OnExpandibleTabHit(entry, currentExpandedTalent_, "TabExpand160_320", "TabMinimize320_160");
}

// ---- abilities ----

void UICharacterInfo::StartAbilityInfo() {
    SelectTab(ViewMode::Ability);
    ShowAbilities(Tab(ViewMode::Ability), Character(), currentExpandedTab_);
}

// ---- the log: the newest note first, below its day ----

void UICharacterInfo::StartEventLog() {
    SelectTab(ViewMode::Notification);
    UIElement& tab = Tab(ViewMode::Notification);
    SceneObject& list = tab[LogTab::List];
    // Log lines are built from a template and not taken from the pool, so the list is cleared
    // instead of recycled.
    UIFunction::ClearList(list);
    // The one being raised has its notes in memory; those of a locked character are loaded by its
    // ID.
    const SinglePlayerData::Log log = lockedCharacter_ ? GameManagerRecords::Instance->LoadNotifcationLog(lockedCharacter_->CharID)
                                                       : SinglePlayerData::Instance->Notifications;
    tab[LogTab::Empty].SetShown(log.empty());
    const Ref<Template> line = TheEngine().Layouts.Load("Characters/LogLine");
    // Puts one line at the end of the list, so the order of the calls is the order on the screen.
    const auto add = [&](const std::string& text, NoteColor color, bool isDay) {
        UIElement& row = *line->Build(list).Get<UIElement>();
        row[LogLine::Text].SetText(isDay ? "<b>" + text + "</b>" : text);
        row[LogLine::Paper].SetSprite(SpriteMaster::GetGeneralSprite(UINotification::GetNotificationBGSprite(color)));
    };
    // Empty at first, and an empty optional equals no day, so the first note gets its day line
    // too.
    std::optional<int> day;
    // Goes backwards, as the latest note is stored last. Notes of the days 3, 3 and 5 become the
    // line of day 5 with its note, then the line of day 3 with its two notes, the later one first.
    for (auto note = log.rbegin(); note != log.rend(); ++note) {
        if (day != note->ElapseDay) add(GameText::DayElaseToYYMMDD(note->ElapseDay), NoteColor::System, true);
        day = note->ElapseDay;
        add(note->Message, note->Color, false);
    }
}

}  // namespace sorvane
