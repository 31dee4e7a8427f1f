/*
 * Gives names to stats, requirements, combat styles, effects and ranks, mostly by building a
 * localization key from an enum member's name and looking it up. The three tables at the top
 * decide which members have a name; the functions search them in order and fall back to an empty
 * or "unknown" text. Character values and requirements are first turned into a GameStat and then
 * named by GetGameStat, so its table serves them too. Battleground effects put several of these
 * names into one template through InsertValues.
 */
#include <algorithm>

#include "foundation/NumberText.h"
#include "model/BattlegroundData.h"
#include "model/Capacities.h"
#include "model/CharValueRT.h"
#include "model/CharValues.h"
#include "model/CombatCharData.h"
#include "model/CombatStat.h"
#include "model/CombatStyle.h"
#include "model/DamageType.h"
#include "model/InnerStrengthData.h"
#include "model/MatrixEffect.h"
#include "model/RequirementType.h"
#include "model/TournamentData.h"
#include "tables/GameStat.h"
#include "tables/GameText.h"
#include "tables/Localization.h"

namespace sorvane::GameText {

namespace {

// Shared by GetCharValue and GetCharValueRT for values without a name. It isn't looked up, so it
// reads the same in each language.
constexpr const char* kUnknownValue = "不明數值";

// The stats that have a name, with the one that is built in.
const struct {
    // A stat that isn't listed here gets an empty text from GetGameStat, even if the localization
    // has a key for it.
    GameStat stat;
    // Used only when the caller asks for text that isn't localized. The localized path builds its
    // key from the enum member's name, so renaming a member changes the key that is looked up.
    const char* name;
} kStats[] = {
    {GameStat::HPCurrent, "血氣"},
    {GameStat::ManaCurrent, "內力"},
    {GameStat::HPMax, "血氣最大值"},
    {GameStat::ManaMax, "內力最大值"},
    {GameStat::ManaStart, "開局內力值"},
    {GameStat::StartInitiative, "開局先攻值"},
    {GameStat::Attack, "攻擊值"},
    {GameStat::Initiative, "先攻值"},
    {GameStat::Evasion, "閃避值"},
    {GameStat::Accuracy, "命中值"},
    {GameStat::MeleeDefence, "肉搏防禦值"},
    {GameStat::WeaponDefence, "兵器防禦值"},
    {GameStat::CritMod, "暴擊倍率"},
    {GameStat::Strength, "臂力"},
    {GameStat::Constitution, "筋骨"},
    {GameStat::Dexerity, "機敏"},
    {GameStat::Insight, "悟性"},
    {GameStat::Fortune, "福緣"},
    {GameStat::TheFive, "五圍"},
    {GameStat::Cash, "金錢"},
    {GameStat::Exp, "經驗"},
    {GameStat::Veterancy, "歷練"},
    {GameStat::PerformanceCap, "業績最大值"},
    {GameStat::Performance, "業績"},
    {GameStat::JobRank, "職級"},
    {GameStat::CompanyID, "公司"},
    {GameStat::EvaluationCap, "評價上限"},
    {GameStat::EncounterCap, "際遇上限"},
    {GameStat::MoodCap, "心情上限"},
    {GameStat::SpiritCap, "精神上限"},
    {GameStat::HealthCap, "健康上限"},
    {GameStat::Mood, "心情"},
    {GameStat::Encounter, "際遇"},
    {GameStat::Evaluation, "評價"},
    {GameStat::Spirit, "精神"},
    {GameStat::Health, "健康"},
    {GameStat::Book, "書籍"},
    {GameStat::Smartness, "機靈取巧"},
    {GameStat::Logic, "邏輯推理"},
    {GameStat::Creativity, "創意思維"},
    {GameStat::Solving, "運籌解難"},
    {GameStat::Communications, "口才交際"},
    {GameStat::Charisma, "氣質魅力"},
    {GameStat::Frugality, "勤儉節約"},
    {GameStat::CombatLore, "武學智識"},
    {GameStat::Hardiness, "抗壓能力"},
    {GameStat::HealthCare, "固本培元"},
    {GameStat::JobHopper, "求職達人"},
    {GameStat::APCap, "行動點上限"},
    {GameStat::AP, "行動點"},
    {GameStat::Diamonds, "作弊"},
    {GameStat::GWTicketCap, "挑戰次數上限"},
    {GameStat::GWTicket, "挑戰次數"},
    {GameStat::GWCredit, "聲望"},
    {GameStat::DamageReduction, "減傷率"},
    {GameStat::HealthLossCurrent, "血氣流失量"},
    {GameStat::LuckyAccuracy, "幸運命中"},
    {GameStat::LuckyEvasion, "幸運閃避"},
    {GameStat::LuckyCritRate, "幸運暴擊"},
    {GameStat::Defence, "防禦值"},
    {GameStat::ActiveSStrikeSlot, "外功欄位"},
    {GameStat::StatusEffect, "狀態"},
    {GameStat::PerformancePercentage, "業績比率"},
    {GameStat::DayElapsed, "日子"},
    {GameStat::Talent, "履歷"},
    {GameStat::Event, "事件"},
    {GameStat::CompletedQuest, "挑戰"},
    {GameStat::ActionTaken_WorkHard, "行動-工作"},
    {GameStat::ActionTaken_SlackOff, "行動-娛樂"},
    {GameStat::ActionTaken_Meditation, "行動-冥想"},
    {GameStat::ActionTaken_Socialize, "行動-聯誼"},
    {GameStat::HomeMisc, "設備"},
    {GameStat::RomanceAffection, "對象好感"},
    {GameStat::MainCharacterID, "主角"},
};

// Base and current values mostly share a key, so AttackBase and AttackCurrent read the same to the
// player. Health and mana differ: there the maximum and the current amount have keys of their own.
const struct {
    CombatStat stat;
    const char* key;
} kCombatStats[] = {
    {CombatStat::Health, "GameStat_HPMax"},
    {CombatStat::HealthCurrent, "GameStat_HPCurrent"},
    {CombatStat::Mana, "GameStat_ManaMax"},
    {CombatStat::ManaCurrent, "GameStat_ManaCurrent"},
    {CombatStat::DamageReductionBase, "GameStat_DamageReduction"},
    {CombatStat::DamageReductionCurrent, "GameStat_DamageReduction"},
    {CombatStat::AttackBase, "GameStat_Attack"},
    {CombatStat::AttackCurrent, "GameStat_Attack"},
    {CombatStat::AccuracyBase, "GameStat_Accuracy"},
    {CombatStat::AccuracyCurrent, "GameStat_Accuracy"},
    {CombatStat::EvasionBase, "GameStat_Evasion"},
    {CombatStat::EvasionCurrent, "GameStat_Evasion"},
    {CombatStat::CritDamageModBase, "GameStat_CritMod"},
    {CombatStat::CritDamageModCurrent, "GameStat_CritMod"},
    {CombatStat::Initiative, "GameStat_Initiative"},
    {CombatStat::InitiativeCurrent, "GameStat_Initiative"},
    {CombatStat::MeleeDefenceBase, "GameStat_MeleeDefence"},
    {CombatStat::MeleeDefenceCurrent, "GameStat_MeleeDefence"},
    {CombatStat::WeaponDefenceBase, "GameStat_WeaponDefence"},
    {CombatStat::WeaponDefenceCurrent, "GameStat_WeaponDefence"},
    {CombatStat::LuckyAccuracy, "GameStat_LuckyAccuracy"},
    {CombatStat::LuckyEvasion, "GameStat_LuckyEvasion"},
    {CombatStat::LuckyCritRate, "GameStat_LuckyCritRate"},
    {CombatStat::Strength, "GameStat_Strength"},
    {CombatStat::Constitution, "GameStat_Constitution"},
    {CombatStat::Dexerity, "GameStat_Dexerity"},
    {CombatStat::Insight, "GameStat_Insight"},
    {CombatStat::Fortune, "GameStat_Fortune"},
    {CombatStat::HealthLossCurrent, "GameStat_HealthLossCurrent"},
    {CombatStat::DefenceBase, "GameStat_Defence"},
    {CombatStat::DefenceCurrent, "GameStat_Defence"},
};

// Pairs each requirement with the stat that lends it a name. The pairs are spelled out, so the two
// enums need neither the same numbers nor the same names: HealthAwareness goes to HealthCare.
const struct {
    RequirementType type;
    GameStat stat;
} kRequirements[] = {
    {RequirementType::Strength, GameStat::Strength},
    {RequirementType::Constitution, GameStat::Constitution},
    {RequirementType::Dexerity, GameStat::Dexerity},
    {RequirementType::Insight, GameStat::Insight},
    {RequirementType::Fortune, GameStat::Fortune},
    {RequirementType::JobRank, GameStat::JobRank},
    {RequirementType::Veterancy, GameStat::Veterancy},
    {RequirementType::CompanyID, GameStat::CompanyID},
    {RequirementType::Performance, GameStat::Performance},
    {RequirementType::Cash, GameStat::Cash},
    {RequirementType::Exp, GameStat::Exp},
    {RequirementType::PerformancePercentage, GameStat::PerformancePercentage},
    {RequirementType::Mood, GameStat::Mood},
    {RequirementType::Encounter, GameStat::Encounter},
    {RequirementType::Evaluation, GameStat::Evaluation},
    {RequirementType::Spirit, GameStat::Spirit},
    {RequirementType::Health, GameStat::Health},
    {RequirementType::DayElapsed, GameStat::DayElapsed},
    {RequirementType::Talent, GameStat::Talent},
    {RequirementType::Smartness, GameStat::Smartness},
    {RequirementType::Logic, GameStat::Logic},
    {RequirementType::Creativity, GameStat::Creativity},
    {RequirementType::Solving, GameStat::Solving},
    {RequirementType::Communications, GameStat::Communications},
    {RequirementType::Charisma, GameStat::Charisma},
    {RequirementType::Frugality, GameStat::Frugality},
    {RequirementType::CombatLore, GameStat::CombatLore},
    {RequirementType::Hardiness, GameStat::Hardiness},
    {RequirementType::HealthAwareness, GameStat::HealthCare},
    {RequirementType::JobHopper, GameStat::JobHopper},
    {RequirementType::Event, GameStat::Event},
    {RequirementType::CompletedQuest, GameStat::CompletedQuest},
    {RequirementType::ActionTaken_WorkHard, GameStat::ActionTaken_WorkHard},
    {RequirementType::ActionTaken_SlackOff, GameStat::ActionTaken_SlackOff},
    {RequirementType::ActionTaken_Meditation, GameStat::ActionTaken_Meditation},
    {RequirementType::ActionTaken_Socialize, GameStat::ActionTaken_Socialize},
    {RequirementType::HomeMisc, GameStat::HomeMisc},
    {RequirementType::Book, GameStat::Book},
    {RequirementType::RomanceAffection, GameStat::RomanceAffection},
};

// The text of a prefix and a member's name, for members between two others.
template <class E>
std::string NameBetween(E value, E first, E last, const char* prefix) {
    // Both bounds are included and compare by enum number, so the order of the members matters:
    // one added after last gets an empty text until the caller's bound is moved. IsDefined turns
    // away numbers in gaps of the range, which can arrive here through casts from plain ints.
    return value >= first && value <= last && IsDefined(value) ? Localization::Get(prefix + Name(value)) : std::string();
}

}  // namespace

// Searches the table first in both modes, so localize changes where the text comes from but not
// which stats have one.
std::string GetGameStat(GameStat gameStat, bool localize) {
    for (const auto& [stat, name] : kStats)
        if (stat == gameStat) return localize ? Localization::Get("GameStat_" + Name(stat)) : name;
    return {};
}

// Names a character value through the stat that matches it. Only the five condition values from
// Mood to Health pass localize on; the others use the default of GetGameStat.
std::string GetCharValue(CharValues charValue, bool localize) {
    switch (charValue) {
        case CharValues::DamageReduction: return GetGameStat(GameStat::DamageReduction);
        case CharValues::Mood:
        case CharValues::Encounter:
        case CharValues::Evaluation:
        case CharValues::Spirit:
        // The cast relies on CharValues and GameStat giving these members the same numbers, as
        // does the general case below. Renumbering either enum would change the names shown
        // without an error.
        case CharValues::Health: return GetGameStat(static_cast<GameStat>(charValue), localize);
        // These are named as stats only.
        case CharValues::CompanyID:
        // Caught here because the general case below would otherwise go on to look for a stat
        // name.
        case CharValues::Book: return kUnknownValue;
        default: break;
    }
    // Checked before the cast so that a number that's no member of CharValues can't pick up the
    // name of some stat. A member whose stat isn't in the table comes back empty and becomes the
    // unknown text too.
    std::string name = IsDefined(charValue) ? GetGameStat(static_cast<GameStat>(charValue)) : std::string();
    return name.empty() ? kUnknownValue : name;
}

// None is the one case that gives an empty text on purpose; a value that can't be named gives the
// unknown text instead.
std::string GetCharValueRT(CharValueRT charValue) {
    switch (charValue) {
        case CharValueRT::None: return {};
        // From here on, the cases are members spelled differently from their stat, such as
        // CritDamageMod for CritMod or MoodIndex for Mood. The lookup by name further down
        // couldn't match them.
        case CharValueRT::CritDamageMod: return GetGameStat(GameStat::CritMod);
        case CharValueRT::MoodIndex: return GetGameStat(GameStat::Mood);
        case CharValueRT::SpiritIndex: return GetGameStat(GameStat::Spirit);
        case CharValueRT::EncounterIndex: return GetGameStat(GameStat::Encounter);
        case CharValueRT::HealthIndex: return GetGameStat(GameStat::Health);
        case CharValueRT::EvaluationIndex: return GetGameStat(GameStat::Evaluation);
        default: break;
    }
    // Matches the two enums by the spelling of the member, not by number as GetCharValue does. A
    // new member therefore needs the same name as its stat or a case above.
    std::optional<GameStat> stat = Parse<GameStat>(Name(charValue));
    std::string name = stat ? GetGameStat(*stat) : std::string();
    return name.empty() ? kUnknownValue : name;
}

// An unlisted stat gives an empty text, so in a skill description its [S1] to [S4] place simply
// disappears.
std::string GetCombatStat(CombatStat type) {
    for (const auto& [stat, key] : kCombatStats)
        if (stat == type) return Localization::Get(key);
    return {};
}

// Types with a fixed text are answered first and aren't localized; the rest borrow the name of
// their stat. CompletedCharCount is empty on purpose, which differs from the "unknown" text for a
// type that neither the switch nor the table has.
std::string GetRequirementType(RequirementType type) {
    switch (type) {
        case RequirementType::NoRequirement: return "無";
        case RequirementType::UnlockKey: return "Key";
        case RequirementType::MainCharacterID: return "主角";
        case RequirementType::CompletedCharCount: return {};
        default: break;
    }
    for (const auto& requirement : kRequirements)
        if (requirement.type == type) return GetGameStat(requirement.stat);
    return "不明";
}

std::string GetCombatStyle(CombatStyle style) {
    // The two group styles are tested by name because they're accepted besides the range from
    // HandToHand to Chi. Any other value, None included, takes the Default key.
    bool hasName = (style >= CombatStyle::HandToHand && style <= CombatStyle::Chi) || style == CombatStyle::MeleeTypes ||
                   style == CombatStyle::WeaponTypes;
    return Localization::Get("CombatStyle_" + (hasName ? Name(style) : "Default"));
}

// Joins the names with a localized comma, put before a name only once the text has something in
// it. None is skipped, so a list that is empty or holds nothing but None ends up with the default
// style's text.
std::string GetCombatStyles(const std::vector<CombatStyle>& combatStyles) {
    std::string text;
    for (CombatStyle style : combatStyles)
        if (style != CombatStyle::None) text += (text.empty() ? "" : Localization::Get("，")) + GetCombatStyle(style);
    return text.empty() ? Localization::Get(LocalizationKeys::CombatStyle_Default) : text;
}

std::string GetInnerStrengthType1(ISType1 type) { return NameBetween(type, ISType1::CompoundGrowth, ISType1::Hybrid, "ISType1."); }

// Types outside the range from MatrixAttack to NonCrit give an empty text, which removes the [DMG]
// place from a skill description.
std::string GetDamageType(DamageType damageType) {
    return NameBetween(damageType, DamageType::MatrixAttack, DamageType::NonCrit, "DamageType_");
}

// HeavyAttack is tested first since its key isn't just the prefix and its name. Anything that
// NameBetween leaves empty gets the text for an empty piece, so a floored W of any size still
// yields a word.
std::string GetMatrixEffect(MatrixEffect me) {
    if (me == MatrixEffect::HeavyAttack) return Localization::Get("MatrixEffect_HeavyAttack:");
    std::string name = NameBetween(me, MatrixEffect::Attack, MatrixEffect::Rest, "MatrixEffect_");
    return name.empty() ? Localization::Get("空棋") : name;
}

// Only 1 is the opponent and any other number is the self, so an unset 0 reads as self here.
std::string BattleTarget(int type) { return Localization::Get(type == 1 ? "TargetType_Opponent" : "TargetType_Self"); }

// Each bound belongs to the higher word: 80 is VeryHigh, 79 is High, and 19 or less, negative
// rates included, is VeryLow.
std::string GetEncounterRateText(int rate) {
    const char* word = rate >= 80 ? "VeryHigh" : rate >= 60 ? "High" : rate >= 40 ? "Normal" : rate >= 20 ? "Low" : "VeryLow";
    return Localization::Get(std::string("EncounterRate_") + word);
}

// Ranks 1 to 21 have a title each; a rank outside them uses the Default key, so no key is built
// from a number out of range.
std::string GetAdventureTitle(int adventureRank) {
    return Localization::Get("AdventureRank_" + (adventureRank >= 1 && adventureRank <= 21 ? ToText(adventureRank) : "Default"));
}

// A title of the fighter's own wins. Otherwise Veterancy is turned into an adventure rank and that
// rank's title is used.
std::string GetFighterTitle(const CombatCharData& fighter) {
    return fighter.Title.empty() ? GetAdventureTitle(GameSystem::GetAdventureRank(fighter.Veterancy)) : fighter.Title;
}

std::string TournamentPrereqType(TournamentPrerequisiteType type) {
    return NameBetween(type, TournamentPrerequisiteType::DayElapsed, TournamentPrerequisiteType::Veterancy, "TournamentPrerequisiteType_");
}

// Limits of 10 and 20 give the name followed by "10~20". A type without a name gives an empty
// text, so the numbers never stand alone.
std::string TournamentPrereq(TournamentPrerequisiteType type, int lowerLimit, int highLimit) {
    std::string name = TournamentPrereqType(type);
    return name.empty() ? name : name + ToText(lowerLimit) + "~" + ToText(highLimit);
}

// Picks a template by effect type and fills it with the requirement, a plus sign and the amount.
// The None and unknown types return inside the switch, so key is set whenever the code after it
// runs.
std::string GetBattleGroundEffect(int battleGroundID, const ArenaEffectData& effectData) {
    const char* key = nullptr;
    switch (effectData.Type) {
        case ArenaEffectType::None: return Localization::Get("ArenaEffectType_None");
        case ArenaEffectType::AttackBaseMod: key = "ArenaEffectType_AttackBaseMod"; break;
        case ArenaEffectType::CombatStyleDamageMod: key = "ArenaEffectType_CombatStyleDamageMod"; break;
        case ArenaEffectType::CombatStyleAccuracyMod: key = " ArenaEffectType_CombatStyleAccuracyMod"; break;
        case ArenaEffectType::CombatStyleManaCostMod:
        // Both mana cost effects use one template. They differ in the flag passed below, which
        // makes ManaCostMod speak of all combat styles instead of a single one.
        case ArenaEffectType::ManaCostMod: key = "ArenaEffectType_ManaCostMod"; break;
        default: return "不明效果[" + ToText(battleGroundID) + "]";
    }
    std::string requirement = GetBattlegoundEffectRequiement(effectData.Requirement, effectData.RequirementValue,
                                                             effectData.Type == ArenaEffectType::ManaCostMod);
    // The order is fixed by the template: $1$ is the requirement, $2$ the sign and $3$ the amount.
    // An amount of 15 gives "+" and "15"; -15 gives an empty sign and "-15", because ToText writes
    // the minus itself.
    return InsertValues(Localization::Get(key), {requirement, effectData.ModValue > 0 ? "+" : "", ToText(effectData.ModValue)});
}

// Reads reqValue according to reqEnum, as a combat style or as an inner strength type, and adds
// the word for that kind of requirement. isAllCombatStyle matters only in the combat style case,
// where it makes reqValue unused.
std::string GetBattlegoundEffectRequiement(ArenaEffectRequirementType reqEnum, int reqValue, bool isAllCombatStyle) {
    switch (reqEnum) {
        case ArenaEffectRequirementType::CombatStyle:
            return (isAllCombatStyle ? Localization::Get("ArenaEffectType_AllCombatStyle")
                                     : GetCombatStyle(static_cast<CombatStyle>(reqValue))) +
                   Localization::Get("ArenaEffectRequirementType_CombatStyle");
        case ArenaEffectRequirementType::InnerStrengthType1:
            // A number outside the known types gives an empty name, and then only the word for the
            // kind remains.
            return GetInnerStrengthType1(static_cast<ISType1>(reqValue)) +
                   Localization::Get("ArenaEffectRequirementType_InnerStrengthType1");
        default:
            // Shows both raw numbers, so type 7 with value 3 ends in "[7-3]" and can be traced
            // back to the data.
            return Localization::Get("ArenaEffectRequirementType_Unknown") + "[" + ToText(static_cast<int>(reqEnum)) + "-" +
                   ToText(reqValue) + "]";
    }
}

}  // namespace sorvane::GameText
