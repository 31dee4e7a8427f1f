/*
 * Turns changes of a character's values into notifications, and refreshes the screen or plays an
 * animation for a notification by its subject. The two ClientAction functions update the character
 * first and then report the changes. CharValueUpdateNotifications sorts out what needs no report,
 * and AddNote words the rest or hands it to a helper for jobs, skills or quests. The requests
 * carry a CharValues subject that links both halves: ShowSubject reads it back from the
 * NotificationLog, at times together with the text, to choose what to do. Some texts are therefore
 * data for ShowSubject rather than words for the player.
 */
#include "app/ValueNotes.h"

#include <algorithm>
#include <optional>

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharData.h"
#include "model/ActionType.h"
#include "model/CharacterValues.h"
#include "model/CompanyData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/InnerStrengthData.h"
#include "model/QuestData.h"
#include "model/SinglePlayerData.h"
#include "model/SpecialStrikeData.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "server/client/ClientData.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/ActionAnimation.h"

namespace sorvane {

namespace {

// What stands before the changed value.
std::optional<std::string> LabelOf(CharValues type) {
    using enum CharValues;
    using T = SystemText;
    // Built once, on the first call. It holds keys rather than finished texts, so the words are
    // looked up anew at each call.
    static const OrderedMap<CharValues, T> labels = {
        {HPMax, T::Stat_HealthMax},
        {ManaMax, T::Stat_ManaMax},
        {ManaStart, T::Stat_StarMana},
        {Attack, T::Stat_Attack},
        {Initiative, T::Stat_Initiative},
        {Evasion, T::Stat_Evasion},
        {Accuracy, T::Stat_Accuracy},
        {MeleeDefence, T::Stat_MeleeDefence},
        {WeaponDefence, T::Stat_WeaponDefence},
        {CritMod, T::Stat_CritMod},
        {Strength, T::Stat_Strength},
        {Constitution, T::Stat_Constitution},
        {Dexerity, T::Stat_Dexerity},
        {Insight, T::Stat_Insight},
        {Fortune, T::Stat_Fortune},
        {Cash, T::Stat_Money},
        {Exp, T::Stat_Exp},
        {Veterancy, T::Stat_Veterancy},
        {Performance, T::Stat_Performance},
        {Smartness, T::Ability_Smartness},
        {Logic, T::Ability_Logic},
        {Creativity, T::Ability_Creativity},
        {Solving, T::Ability_Solving},
        {Communications, T::Ability_Communication},
    };
    if (const auto label = labels.find(type); label != labels.end()) return Localization::Get(label->second);
    // Reached only by types that the map lacks. Two have a text key of their own, the next group
    // is worded by GameText, and for the rest the empty result tells AddNote to stay silent.
    switch (type) {
        case DamageReduction: return Localization::Get("GameStat_DamageReduction");
        case ClearExpenses: return Localization::Get("ClearExpense");
        case Mood:
        case Encounter:
        case Evaluation:
        case Spirit:
        case Health:
        case Charisma:
        case Frugality:
        case CombatLore:
        case Hardiness:
        case HealthCare:
        case JobHopper: return GameText::GetCharValue(type);
        default: return std::nullopt;
    }
}

// Goes by position in the enum: whatever is declared between these two values counts as a snap, so
// the order of CharValues matters here.
bool IsSnap(CharValues type) { return type >= CharValues::EncounterIndexSnap && type <= CharValues::SpiritIndexSnap; }

// The gauge that shows the value.
IndexType GaugeOf(CharValues subject) {
    // A value and its snap share one gauge. None sends ShowSubject on to its own switch.
    switch (subject) {
        using enum CharValues;
        case Evaluation:
        case EvaluationIndexSnap: return IndexType::Evaluation;
        case Encounter:
        case EncounterIndexSnap: return IndexType::Encounter;
        case Mood:
        case MoodIndexSnap: return IndexType::Mood;
        case Spirit:
        case SpiritIndexSnap: return IndexType::Spirit;
        case Health:
        case HealthIndexSnap: return IndexType::Health;
        default: return IndexType::None;
    }
}

// A martial art that is new, or one level higher.
void AddSkillNote(CharValues type, int id) {
    const GameData& tables = Tables();
    const SinglePlayerData& player = *SinglePlayerData::Instance;
    std::string name;
    int level = 0;
    if (type == CharValues::FoundationTech) {
        const auto* skill = tables.GetFoundationTech(id);
        // An id that the tables don't know gives no note, here and in the two branches below.
        if (!skill) return;
        name = skill->TechniqueName, level = player.GetFTLevel(id);
    } else if (type == CharValues::InnerStrength) {
        const auto* skill = tables.GetInnerStrength(id);
        if (!skill) return;
        name = skill->InnerStrengthName, level = player.GetISLevel(id);
    } else {
        // Takes any other type for a special strike; AddNote passes only the three skill types.
        const auto* skill = tables.GetSpecialStrike(id);
        if (!skill) return;
        name = skill->SpecialStrikeName, level = player.GetSSLevel(id);
    }
    // The level is read as it stands now, so the skill must have been raised before. Level 1 is
    // announced as a new skill; level 2 or 3 gets the text for an improvement.
    const SystemText text = level == 1 ? SystemText::NewSkillAcquisition : SystemText::Home_MultiPurposeSkillUp;
    UINotification::AddNoficationRequest(GameText::InsertValues(Localization::Get(text), {name}), NoteColor::System, false, type);
}

// Only the sign of the change counts: +2 gives one promotion note, just as +1 does. The notes
// share the subject JobRank, and ShowSubject tells the promotion from the others by its text.
void AddJobNotes(int change, bool playNow) {
    const auto say = [=](SystemText text) {
        UINotification::AddNoficationRequest(Localization::Get(text), NoteColor::System, playNow, CharValues::JobRank);
    };
    say(change > 0 ? SystemText::Job_Promotion : SystemText::Job_Demotion);
    const CharData& character = Character();
    const CompanyData* company = Tables().GetCompanyData(character.CompanyID);
    // Compares the present rank, not the change, with the company's highest, so the character must
    // be up to date. A company that isn't in the tables gives no such note.
    if (company && character.JobRank == company->MaxJobRank) say(SystemText::Job_RankCompanyMax);
    if (change > 0) UISoundPlayer::Play(UISound::CombatSkillUpgrade);
}

std::string QuestNameOf(int id) {
    // A quest that isn't in the tables gets a general word for a name, so the notes built from it
    // still read as sentences.
    const QuestData* quest = Tables().GetQuestData(id);
    return quest ? quest->QuestName : Localization::Get("目標");
}

// One finished quest makes up to four notes, queued in this order: the number for the panel
// animation, the name, and two event records that are also marked for the character's log.
void AddQuestNotes(int id, bool playNow) {
    const std::string name = QuestNameOf(id);
    const auto say = [=](const std::string& text, CharValues subject, bool saveCharLog = false) {
        UINotification::AddNoficationRequest(text, NoteColor::System, playNow, subject, saveCharLog);
    };
    // The text is the bare number because ShowQuest parses it to learn which quest to play: quest
    // 12 goes out as "12".
    say(ToText(id), CharValues::QuestCompleteMultiPanelAnim);
    say(name, CharValues::QuestCompleted);
    say(name + "\n" + Localization::Get(SystemText::ActionSuccess_CompleteQuest), CharValues::EventRecord, true);
    // The three notes above go out even for an unknown id; this one needs the table entry for its
    // message.
    if (const QuestData* quest = Tables().GetQuestData(id)) say(quest->CompletionMessage, CharValues::EventRecord, true);
}

// An entry of the field guide, by its number.
const dbFieldGuideReward* FindGuideEntry(int id) {
    // Searches three lists under each type and stops at the first match. They are walked by
    // address, not copied, so the result points into the collection itself and holds only as long
    // as that list isn't changed.
    for (const auto& [type, entries] : Server().FieldGuideCollection)
        for (const auto* list : {&entries.ObjectTypeList, &entries.TotalGuideList, &entries.IDListList})
            if (const auto found = std::ranges::find(*list, id, &dbFieldGuideReward::FGR_ID); found != list->end()) return &*found;
    return nullptr;
}

// What update.Value means depends on the type: an amount for stats, but an id for skills, quests,
// home items, achievements and status effects. Only amounts may reach the stat note at the end.
void AddNote(const ValueUpdate& update, bool playNow, bool hideIndexValues) {
    const auto say = [=](const std::string& text, CharValues subject = CharValues::None, NoteColor color = NoteColor::System) {
        UINotification::AddNoficationRequest(text, color, playNow, subject);
    };
    const auto sayStatus = [=](SystemText text) {
        say(GameText::InsertValues(Localization::Get(text), {GameText::GetCharStatusName(update.Value)}));
    };
    // A case that returns has dealt with its type completely. One that breaks goes on to the snap
    // check and the labelled stat note below.
    switch (update.Type) {
        case CharValues::JobRank: return AddJobNotes(update.Value, playNow);
        case CharValues::FoundationTech:
        case CharValues::InnerStrength:
        case CharValues::SpecialStrike: return AddSkillNote(update.Type, update.Value);
        case CharValues::QuestExpired:
            // Two notes again: the number, for ShowQuest to play as a failure, then the readable
            // text, which has no subject.
            say(ToText(update.Value), CharValues::QuestExpired);
            return say(QuestNameOf(update.Value) + "\n" + Localization::Get(SystemText::ActionSuccess_FailQuest));
        case CharValues::QuestCompleted: return AddQuestNotes(update.Value, playNow);
        case CharValues::HomeItems:
            // Home items get no note. Only the house itself changes the name shown at home, and
            // only when that scene exists.
            if (update.Value == GameValues::HomeItem_HouseID && UIHomeScene::Instance) UIHomeScene::Instance->RefreshHomeName();
            return;
        case CharValues::NewBattleAchievement:
        case CharValues::NewCombatskillAchievement:
        case CharValues::NewEventAchievement:
        case CharValues::NewEndingAchievement:
            // An id without an entry in the field guide is passed over without a note.
            if (const dbFieldGuideReward* entry = FindGuideEntry(update.Value))
                UINotification::AddNoficationRequest(
                    GameText::InsertValues(Localization::Get(SystemText::NewFieldGuildUnlock), {entry->FGR_Title.GetString()}),
                    NoteColor::System, false);
            return;
        case CharValues::SalaryCash:
            return UINotification::AddNoficationRequest(Localization::Get(SystemText::PayDay), NoteColor::System, false, update.Type);
        case CharValues::CharStatusRemovalNote: return sayStatus(SystemText::StatusEffect_Loss);
        case CharValues::CharStatusAddNote: return sayStatus(SystemText::StatusEffect_Gain);
        case CharValues::UnvielAllRegionEvents:
            // Nothing is announced here; the rumour list is merely reloaded, and only while its
            // panel is open and a character is at hand.
            if (UIAdventureRumor::IsRumourPanelActive())
                if (const CharData* character = GameManagerCharData::Instance->GetCharDataCache(true))
                    UIAdventureRumor::Instance->LoadRumorList(*character);
            return;
        case CharValues::GreatSucessRewards:
            return say(Localization::Get(SystemText::GreatSuccessNote), CharValues::None, NoteColor::Beneficial);
        case CharValues::Performance:
            // With index values hidden, the note has no text and serves only to carry its subject,
            // on which ShowSubject refreshes the performance display. Otherwise it is worded like
            // any other stat.
            if (hideIndexValues) return say("", update.Type);
            break;
        default: break;
    }
    // Snaps have no label, so they must be caught before LabelOf. The note says no more than which
    // gauge and which way: +3 is Beneficial, -3 Detrimental.
    if (IsSnap(update.Type)) return say("", update.Type, update.Value > 0 ? NoteColor::Beneficial : NoteColor::Detrimental);
    const std::optional<std::string> label = LabelOf(update.Type);
    if (!label) return;
    UINotification::AddNotificationStatChange(*label, static_cast<float>(update.Value), playNow, update.Type, hideIndexValues);
    // The title depends on the total, so it is taken from the character and not from the change in
    // this update.
    if (update.Type == CharValues::Veterancy && UIHomeScene::Instance) UIHomeScene::Instance->UpdateAdventureTitle(Character().Veterancy);
}

}  // namespace

void ValueNotes::CharValueUpdateNotifications(const std::vector<ValueUpdate>& statChanges, bool playNow, bool hideIndexValues) {
    // Without a character there is nothing to report on, and the helpers read from it.
    if (!SinglePlayerData::Instance->CharData) return;
    // A change of 0 is dropped, with two exceptions: UnvielAllRegionEvents, whose type alone says
    // what to do, and an update whose ObjectValue holds something other than its first
    // alternative.
    for (const ValueUpdate& update : statChanges)
        if (update.Value != 0 || update.Type == CharValues::UnvielAllRegionEvents || update.ObjectValue.index() != 0)
            AddNote(update, playNow, hideIndexValues);
}

void ValueNotes::ClientActionValueUpdateHideIndex(const std::vector<ValueUpdate>& statChanges, bool playNow) {
    // The update must come before the notes, since AddNote reads job rank, skill level and
    // veterancy as they stand.
    GameSystem::UpdateCharPermaValues(Tables(), Character(), statChanges);
    CharValueUpdateNotifications(statChanges, playNow, true);
}

// Differs from the function above only in the last flag: a change of performance gets its label
// and number here instead of an empty note.
void ValueNotes::ClientActionValueUpdateWithIndexValues(const std::vector<ValueUpdate>& statChanges, bool playNow) {
    GameSystem::UpdateCharPermaValues(Tables(), Character(), statChanges);
    CharValueUpdateNotifications(statChanges, playNow, false);
}

UINotification::Subject ValueNotes::ShowQuest(const NotificationLog& note, bool isQuestFail) {
    const std::optional<int> id = ParseInt(note.Message);
    // Refused stands for two things: the panel doesn't exist, or the text isn't a number as
    // AddNote writes it.
    if (!UIMultiScenePanel::Instance || !id) return Subject::Refused;
    UIMultiScenePanel::PlayQuestMultiPanelAnim(*id, isQuestFail, [] {
        if (UILoseBattle::IsShown()) UIMultiScenePanel::CloseMultiPanel();  // it has come for this alone
    });
    return Subject::Shown;
}

UINotification::Subject ValueNotes::ShowSubject(const NotificationLog& note) {
    const auto& character = SinglePlayerData::Instance->CharData;
    UITopPanel* top = UITopPanel::Instance;
    // Without a character or the top panel nothing can be refreshed, and the note is left to be
    // shown as plain text.
    if (!character || !top) return Subject::Plain;
    UICharStatusPanel* status = UICharStatusPanel::Instance;
    // Without a status panel a gauge's subject falls through to the switch, which has no case for
    // it, and so ends as Plain.
    if (const IndexType gauge = GaugeOf(note.Subject); status && gauge != IndexType::None) {
        if (gauge == IndexType::Health) status->UpdateCharCombatHP();
        // The panel is told whether the text contains a number, and its answer decides whether the
        // note is shown as text or refused.
        return status->UpdateIndexPanel(gauge, HasNumericValue(note.Message)) ? Subject::Plain : Subject::Refused;
    }
    switch (note.Subject) {
        // Money and experience are set to the character's present totals, not added up from notes,
        // so several notes in a row end at the right figure.
        case CharValues::Cash: top->UpdateMoneyTargetValue(character->Cash()); break;
        case CharValues::Exp: top->UpdateExpTargetValue(character->Exp()); break;
        case CharValues::JobRank:
            // The subject is the same for promotion, demotion and highest rank, so the text has to
            // tell them apart. It must be looked up by the same key that AddJobNotes uses.
            if (note.Message == Localization::Get(SystemText::Job_Promotion)) PlayJobRankUpAnim();
            if (UIOfficeScene::Instance) UIOfficeScene::Instance->SetupJobInfoTag(character->CompanyID, character->JobRank);
            [[fallthrough]];  // the way to the next rank begins anew
        case CharValues::Performance:
            if (status) status->UpdateCharPerformance();
            break;
        case CharValues::QuestExpired: return ShowQuest(note, true);
        case CharValues::QuestCompleteMultiPanelAnim: return ShowQuest(note, false);
        case CharValues::QuestCompleted: ActionAnimation::PlayActionAnimLoop(ActionType::GetQuest, true); return Subject::Shown;
        case CharValues::ExpenseEntries:
            UIMultiScenePanel::UpdateFinanceTab();
            UIBillPayment::UpdateMiniTab();
            break;
        // A paid bill also closes the payment tab, whereas new entries only update it.
        case CharValues::ClearExpenses:
            UISoundPlayer::Play(UISound::CashPayment);
            UIMultiScenePanel::UpdateFinanceTab();
            UIBillPayment::ClosePaymentMiniTab();
            break;
        default: break;
    }
    return Subject::Plain;
}

}  // namespace sorvane
