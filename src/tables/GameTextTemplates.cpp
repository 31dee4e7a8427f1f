/*
 * Fills the places in game text templates with numbers, names and colour tags, and builds small
 * coloured pieces of text and log lines. Skill descriptions start from the data of an inner
 * strength or special strike, take the values for the shown level and, when the player has the
 * skill, those of the owned level for comparison. These paths meet in the BattleParam overload of
 * InsertBattleSkillValues, which does the replacing. The functions keep no state of their own;
 * they read the GameData and SinglePlayerData singletons and check them for null first.
 */
#include <cmath>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/StringExtension.h"
#include "model/BattleStatusData.h"
#include "model/FoundationTechData.h"
#include "model/GameAction.h"
#include "model/GameData.h"
#include "model/GuideTypeEnum.h"
#include "model/MatrixEffect.h"
#include "model/ReferenceValues.h"
#include "model/SinglePlayerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/SkillValues.h"

namespace sorvane::GameText {

namespace {

// Moves the text out and assigns the result back, so callers can edit one string in a row of
// calls.
void Replace(std::string& text, std::string_view what, std::string_view with) {
    text = StringExtension::Replace(std::move(text), what, with);
}

// Drops the sign as well as the decimals: -12 becomes "12". The caller, or a word chosen by sign,
// has to say which way the value goes.
std::string Whole(float value) { return ToFixedText(std::fabs(value), 0); }

// The name of a battle status goes into its place only when the tables have it.
void InsertStatusName(std::string& text, std::string_view place, int statusID) {
    // With no status to be found, the place stays in the text as it is.
    if (statusID <= 0 || !GameData::Instance()) return;
    if (const BattleStatusData* status = GameData::Instance()->GetBattleStatus(statusID)) Replace(text, place, status->StatusName);
}

// The level that the current character has of a skill; 0 or below for none.
int OwnedLevel(int (SinglePlayerData::*level)(int skillID) const, int skillID) {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    return player ? (player->*level)(skillID) : 0;
}

// Works for any values with X, Y, Z and W, so inner strengths and special strikes share it.
template <class Values>
ReferenceValues ReferenceOf(const Values& values) {
    return {.X = values.X, .Y = values.Y, .Z = values.Z, .W = values.W};
}

}  // namespace

// Value i fills the places numbered i + 1, written "$1$" for the value itself or "$1:forms$" for a
// form that depends on it. The character after the number is part of the search, so "$1" doesn't
// match inside "$10$".
std::string InsertValues(std::string text, const std::vector<std::string>& values) {
    for (size_t i = 0; i < values.size(); ++i) {
        const std::string place = "$" + std::to_string(i + 1);
        // For "$2:abc$" at position 0, forms is 3 and end is 6: "abc" goes to FormFor and all 7
        // characters are replaced. A place without a closing "$" ends the loop and stays. The
        // search goes on from where the form was put, so text before it isn't read again.
        for (size_t at = 0, end = 0; (at = text.find(place + ":", at)) != text.npos && (end = text.find('$', at + 1)) != text.npos;) {
            const size_t forms = at + place.size() + 1;
            text.replace(at, end + 1 - at, Localization::FormFor(values[i], text.substr(forms, end - forms)));
        }
        Replace(text, place + "$", values[i]);
    }
    return text;
}

// Each mark is replaced on its own and pairs aren't checked, so a template has to close the
// colours and sizes it opens.
std::string InsertFontColorSizeProperties(std::string text) {
    Replace(text, "::YellowText::", "<color=#8E2222FF>");
    Replace(text, "::RedText::", "<color=#8E2222FF>");
    Replace(text, "::ColorEnd::", "</color>");
    Replace(text, "::SmallSize::", "<size=35>");
    Replace(text, "::SizeEnd::", "</size>");
    return text;
}

std::string InsertLineBreak(std::string text) {
    Replace(text, "~", "\n");
    return text;
}

// Removes the characters from 'A' to 'z' in code order. Bytes of 0x80 and above fall outside that
// range whether char is signed or not, so Chinese text stays whole.
std::string RemoveLetters(std::string text) {
    std::erase_if(text, [](char c) { return c >= 'A' && c <= 'z'; });
    return text;
}

// A null refValues means there's nothing to compare with, and the numbers then get no bracket.
// Numbers go in before the fixed phrases are tidied, because that step looks for a finished
// number.
std::string InsertBattleSkillValues(std::string text, const BattleParam& values, const ReferenceValues* refValues) {
    const struct {
        std::string name;
        float value, reference;
    } numbers[] = {{"X", values.X, refValues ? refValues->X : 0},
                   {"Y", values.Y, refValues ? refValues->Y : 0},
                   {"Z", values.Z, refValues ? refValues->Z : 0},
                   {"W", values.W, refValues ? refValues->W : 0}};
    for (const auto& number : numbers) {
        // Of the numbers as they are shown: a level may add less than one.
        const int shown = RoundHalfAway(std::fabs(number.value)), reference = RoundHalfAway(std::fabs(number.reference));
        // Both sides are rounded before they're subtracted, so the bracket agrees with the numbers
        // a player sees: 12.4 against 10.6 shows 12 and +1, where the raw 1.8 would round to +2.
        // Signs are dropped too, so going from -10 to -12 counts as +2.
        std::string difference = refValues ? SkillRefValue(static_cast<float>(shown - reference), false) : "";
        Replace(text, "[" + number.name + "]", Whole(number.value) + difference);
        // The difference follows the percent sign and has none of its own, as in 15%(+3).
        Replace(text, "[" + number.name + "%]", Whole(number.value) + "%" + difference);
    }
    Replace(text, "[S1]", GetCombatStat(values.S1));
    Replace(text, "[S2]", GetCombatStat(values.S2));
    Replace(text, "[S3]", GetCombatStat(values.S3));
    Replace(text, "[S4]", GetCombatStat(values.S4));
    Replace(text, "[DMG]", GetDamageType(values.DMG));
    InsertStatusName(text, "[SE1]", values.SE1);
    InsertStatusName(text, "[SE2]", values.SE2);
    // Turns "every 1 turn" into "every turn". It has to follow the number loop, since the 1 may
    // come from a value, and it doesn't match when a difference stands between the 1 and the word.
    Replace(text, "每1回合", "每回合");

    // Words that depend on the sign of a value.
    const struct {
        std::string_view place;
        float value;
        // Localization keys. Zero takes the first one. As the numbers are shown without a sign,
        // these words are what tells a gain of 5 from a loss of 5.
        const char *notNegative, *negative;
    } words[] = {{"[增減X]", values.X, "BattleParam_Gain", "BattleParam_Lose"},
                 {"[增減Y]", values.Y, "BattleParam_Gain", "BattleParam_Lose"},
                 {"[增减X]", values.X, "BattleParam_Gain", "BattleParam_Lose"},
                 {"[增减Y]", values.Y, "BattleParam_Gain", "BattleParam_Lose"},
                 {"[恢削X]", values.X, "BattleParam_Recovery", "BattleParam_Minus"},
                 {"[恢削Y]", values.Y, "BattleParam_Recovery", "BattleParam_Minus"},
                 {"[降升X]", values.X, "BattleParam_Raise", "BattleParam_Lower"},
                 {"[降升Y]", values.Y, "BattleParam_Raise", "BattleParam_Lower"},
                 {"[大小X]", values.X, "BattleParam_Greatest", "BattleParam_Smallest"},
                 {"[大小Z]", values.Z, "BattleParam_Greatest", "BattleParam_Smallest"},
                 {"[高低Y]", values.Y, "BattleParam_Above", "BattleParam_Below"},
                 {"[高低W]", values.W, "BattleParam_Above", "BattleParam_Below"}};
    // The search comes first so that words are looked up only for places the text has.
    for (const auto& word : words)
        if (text.find(word.place) != std::string::npos)
            Replace(text, word.place, Localization::Get(word.value >= 0 ? word.notNegative : word.negative));

    // The effect is worked out even when the text lacks this place, so GetMatrixEffect must cope
    // with whatever number W holds.
    Replace(text, "[棋W]", GetMatrixEffect(static_cast<MatrixEffect>(FloorToInt(values.W))));
    // Only 2 means the user of the skill; any other number, 0 included, reads as the foe.
    Replace(text, "[T1]", Localization::Get(values.T1 == 2 ? "BattleParam_Self" : "BattleParam_Foe"));
    Replace(text, "[T2]", Localization::Get(values.T2 == 2 ? "BattleParam_Self" : "BattleParam_Foe"));
    Replace(text, "\t\n\r", "");
    return text;
}

// Copies the values into a BattleParam so that both kinds of skill go through the same replacing.
// A new field that templates use has to be copied here as well.
std::string InsertBattleSkillValues(std::string text, const SStrikeValues& values, const ReferenceValues* refValues) {
    BattleParam same{.X = values.X, .Y = values.Y, .Z = values.Z, .W = values.W};
    same.S1 = values.S1, same.S2 = values.S2, same.S3 = values.S3, same.S4 = values.S4;
    same.T1 = values.T1, same.T2 = values.T2;
    same.DMG = values.DMG;
    same.SE1 = values.SE1, same.SE2 = values.SE2;
    return InsertBattleSkillValues(std::move(text), same, refValues);
}

// Only X, Y and Z are carried over; the other BattleParam fields keep their initial values. A null
// owned is passed on as a null reference, which leaves out the differences.
std::string InsertFTSkillValue(std::string text, const FTValues& display, const FTValues* owned) {
    BattleParam same{.X = display.X, .Y = display.Y, .Z = display.Z};
    ReferenceValues reference = owned ? ReferenceValues{.X = owned->X, .Y = owned->Y, .Z = owned->Z} : ReferenceValues{};
    return InsertBattleSkillValues(std::move(text), same, owned ? &reference : nullptr);
}

// Shows the effect at displayLevel, compared with the level the player owns. When both levels are
// equal the differences are 0 and SkillRefValue adds nothing. An unknown ID gives a visible
// message instead of an empty text.
std::string GetInnerStrengthEffectString(int skillID, int displayLevel, bool hideLevelDiff) {
    const InnerStrengthData* skill = GameData::Instance() ? GameData::Instance()->GetInnerStrength(skillID, true) : nullptr;
    if (!skill) return "Invalid ID: " + std::to_string(skillID);
    BattleParam values = GetISValues(*skill, displayLevel);
    int owned = OwnedLevel(&SinglePlayerData::GetISLevel, skillID);
    // Without an owned level there's no base to compare with, so the plain numbers are shown.
    if (hideLevelDiff || owned <= 0) return InsertBattleSkillValues(skill->EffectInfo, values);
    ReferenceValues reference = ReferenceOf(GetISValues(*skill, owned));
    return InsertBattleSkillValues(skill->EffectInfo, values, &reference);
}

// Works like GetInnerStrengthEffectString, but has no switch to hide the comparison.
std::string GetSStrikeEffectString(int skillID, int displayLevel) {
    const SpecialStrikeData* skill = GameData::Instance() ? GameData::Instance()->GetSpecialStrike(skillID, true) : nullptr;
    if (!skill) return "Invalid ID: " + std::to_string(skillID);
    SStrikeValues values = GetSSValues(*skill, displayLevel);
    int owned = OwnedLevel(&SinglePlayerData::GetSSLevel, skillID);
    if (owned <= 0) return InsertBattleSkillValues(skill->EffectInfo, values);
    ReferenceValues reference = ReferenceOf(GetSSValues(*skill, owned));
    return InsertBattleSkillValues(skill->EffectInfo, values, &reference);
}

// The sign is written by hand because Whole drops it: -3 gives a red "(-3)". Zero gives an empty
// text, so callers can append the result without a check.
std::string SkillRefValue(float value, bool isBrightGreen) {
    if (value > 0) return std::string("(<color=") + (isBrightGreen ? "#49FF52FF" : "green") + ">+" + Whole(value) + "</color>)";
    if (value < 0) return "(<color=red>-" + Whole(value) + "</color>)";
    return {};
}

// With 30 against an original 25, a yellow 30 is followed by a bright green (+5). originalValue is
// ignored unless hasOrignalValue is set.
std::string GetManaDiffInBracket(int displayValue, bool hasOrignalValue, int originalValue) {
    std::string text = "<color=yellow>" + ToText(displayValue) + "</color>";
    return hasOrignalValue ? text + SkillRefValue(static_cast<float>(displayValue - originalValue), true) : text;
}

// Only the plus is added by hand, as ToText already writes the minus: 12 against 15 as a
// percentage gives a red "(-3%)". Equal values give an empty text.
std::string GetValueDiffInBracket(int displayValue, int originalValue, bool isPercentage, bool isLightGreen) {
    int difference = displayValue - originalValue;
    std::string number = ToText(difference) + (isPercentage ? "%" : "") + "</color>)";
    if (difference > 0) return std::string("(<color=#") + (isLightGreen ? "49FF52FF" : "317531FF") + ">+" + number;
    return difference < 0 ? "(<color=red>" + number : "";
}

// An original level of -1 means there's none to compare with; 0 is compared like any other level,
// so 3 against 0 shows (+3).
std::string GetLevelDiffInBracket(int displayLevel, int origialLevel) {
    return origialLevel == -1 ? "" : GetValueDiffInBracket(displayLevel, origialLevel, false, true);
}

// Counts from the shown value to the target, the other way round from GetValueDiffInBracket: 10
// with a target of 14 gives a green +4, without brackets.
std::string GetTargetValueDiff(int displayValue, int targetValue, bool isPercentage) {
    int difference = targetValue - displayValue;
    std::string number = ToText(difference) + (isPercentage ? "%" : "") + "</color>";
    return difference > 0 ? "<color=green>+" + number : difference < 0 ? "<color=red>" + number : "";
}

// Rounds down, not towards zero: 0.9 gives an empty text, while -0.5 gives a red -1.
std::string GetColoredInt(float value) {
    int whole = FloorToInt(value);
    return whole > 0 ? "<color=green>+" + ToText(whole) + "</color>" : whole < 0 ? "<color=red>" + ToText(whole) + "</color>" : "";
}

// Red below 25, yellow from 25 to 59, green from 60. The rate picks the colour only; the text
// shown is the caller's.
std::string GetSuccessRateText(int rate, std::string_view text) {
    const char* color = rate < 25 ? "red" : rate < 60 ? "yellow" : "green";
    return std::string("<color=") + color + ">" + std::string(text) + "</color>";
}

std::string Apart(std::string name) {
    // In UTF-8 the last byte of a character outside ASCII is 0x80 or above, so a name ending in
    // Chinese gets no space, nor does one that already ends in the no-break space.
    const bool isLatin = !name.empty() && static_cast<unsigned char>(name.back()) < 0x80;
    if (isLatin && name.back() != ' ') name += "\u00A0";  // and goes with it to the next line
    return name;
}

// An int of 0 gives "+0", whereas the float overload below gives an empty text for 0.
std::string ValuePlus(int value) { return (value < 0 ? "" : "+") + ToText(value); }
std::string ValuePlus(float value) { return value == 0 ? "" : ValuePlusSign(value) + ToText(value); }
std::string ValuePlusSign(float value) { return value > 0 ? "+" : ""; }

// A value of 0 stands for "take it from the status". The second status is tried only when the
// first isn't found, not when the first one's own value is 0.
float StatusSubstitute(float value, char parameter, int se1, int se2) {
    if (value != 0 || !GameData::Instance()) return value;
    const BattleStatusData* status = GameData::Instance()->GetBattleStatus(se1);
    if (!status) status = GameData::Instance()->GetBattleStatus(se2);
    if (!status) return value;
    switch (parameter) {
        case 'W': return status->W;
        case 'X': return status->X;
        case 'Y': return status->Y;
        case 'Z': return status->Z;
        default: return value;
    }
}

std::string StringList(const std::vector<std::string>& input) {
    std::string text;
    for (const std::string& line : input) text += line + "\n";
    return text;
}

std::string IntList(const std::vector<int>& input) {
    std::string text;
    for (int number : input) text += ToText(number) + " ";
    return text;
}

// Gives "subject: [1 5][2 7]", in the map's own order; an empty map leaves just the subject and
// colon.
std::string IntDict(const OrderedMap<int, int>& dict, std::string_view subject) {
    std::string text = std::string(subject) + ": ";
    for (const auto& [key, value] : dict) text += "[" + ToText(key) + " " + ToText(value) + "]";
    return text;
}

std::string LogGameActions(const std::vector<GameAction>& gameActions) {
    std::string text = "Recent Actions [" + std::to_string(gameActions.size()) + "]\n";
    for (const GameAction& action : gameActions) {
        text += "[" + Name(action.Type) + "]";
        // Which of the detail fields gets logged depends on the type; other types go straight to
        // the three values.
        switch (action.Type) {
            case GameActionType::GameTurnActon: text += "-" + Name(action.ActionType) + "-"; break;
            case GameActionType::MidTurnActions: text += "-" + Name(action.MidTurnActionType) + "-"; break;
            case GameActionType::BattleResolution: text += "-" + Name(action.BattleType) + "-"; break;
            default: break;
        }
        text += "<" + ToText(action.Value1) + " " + ToText(action.Value2) + " " + ToText(action.Value3) + ">\n";
    }
    return text;
}

// SubjectID is read as a GuideTypeEnum to get its name.
std::string LogFieldGuildUpdates(const std::vector<ValuePair>& valuePairs) {
    if (valuePairs.empty()) return "<No Field Guild Update>";
    std::string text = "<Field Guild Updates>";
    for (const ValuePair& update : valuePairs)
        text += "[" + Name(static_cast<GuideTypeEnum>(update.SubjectID)) + "][" + ToText(update.Value) + "]";
    return text;
}

}  // namespace sorvane::GameText
