/*
 * Decides whether a character meets the conditions that table rows put on it. Each condition is
 * first tried as a plain number of the character to compare, and otherwise goes to a switch with a
 * rule for its type. The helpers further down share one set of operators but read them differently
 * for numbers, keys and possessions. Campaign progress and the count of unlocked actions check
 * requirements themselves, so the checks could call each other in a circle; the ending flag, set
 * on those inner calls, breaks it. Character and game data are only read.
 */
#include "simulation/Requirements.h"

#include <algorithm>
#include <optional>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "simulation/Economy.h"

namespace sorvane::GameSystem {

namespace {

// The value of the character that a requirement simply compares, or none for a requirement of another kind.
std::optional<int> ComparedValue(const CharData& charData, RequirementType type) {
    // A type listed here is settled entirely by IsValueComparisonTrue. One that needs a key, a
    // second value or a lookup belongs in the switch of PassGeneralEventRequirement, which is
    // reached only through the empty result at the end.
    switch (type) {
        case RequirementType::Strength: return charData.StrengthCurrent();
        case RequirementType::Constitution: return charData.ConstitutionCurrent();
        case RequirementType::Dexerity: return charData.DexerityCurrent();
        case RequirementType::Insight: return charData.InsightCurrent();
        case RequirementType::Fortune: return charData.FortuneCurrent();
        case RequirementType::JobRank: return charData.JobRank;
        case RequirementType::Veterancy: return charData.Veterancy;
        case RequirementType::CompanyID: return charData.CompanyID;
        case RequirementType::Performance: return charData.Performance();
        case RequirementType::Cash: return charData.Cash();
        case RequirementType::Exp: return charData.Exp();
        case RequirementType::Mood: return charData.CurrentMood();
        case RequirementType::Encounter: return charData.CurrentEncounter();
        case RequirementType::Evaluation: return charData.CurrentEvaluation();
        case RequirementType::Spirit: return charData.CurrentSpirit();
        case RequirementType::Health: return charData.CurrentHealth();
        case RequirementType::DayElapsed: return charData.DayElapsed + 1;  // tables count the first day as 1
        case RequirementType::Smartness: return charData.SmartnessCurrent();
        case RequirementType::Logic: return charData.LogicCurrent();
        case RequirementType::Creativity: return charData.CreativityCurrent();
        case RequirementType::Solving: return charData.SolvingCurrent();
        case RequirementType::Communications: return charData.CommunicationsCurrent();
        case RequirementType::Charisma: return charData.CharismaCurrent();
        case RequirementType::Frugality: return charData.FrugalityCurrent();
        case RequirementType::CombatLore: return charData.CombatLoreCurrent();
        case RequirementType::Hardiness: return charData.HardinessCurrent();
        case RequirementType::HealthAwareness: return charData.HealthCareCurrent();
        case RequirementType::JobHopper: return charData.JobHopperCurrent();
        case RequirementType::MainCharacterID: return charData.CharTemplateID;
        // What counts is the number of entries in the tournament data, not anything stored in
        // them.
        case RequirementType::TournamentWon: return static_cast<int>(charData.TournamentData.size());
        case RequirementType::NotWorkingActionTotal: return charData.NotWorkingCount;
        default: return std::nullopt;
    }
}

// The share is rounded down, so 2 of 3 gives 66. A whole of 0 must be ruled out beforehand,
// because the quotient would not be a number that can be floored; both callers test for it first.
int Percentage(int part, int whole) { return FloorToInt(static_cast<float>(part) / static_cast<float>(whole) * 100.f); }

// Whether a key is there, or is missing, as the operator wants it. Other operators are content.
bool IsKeyAsWanted(bool hasKey, BoolOperator boolOperator) {
    switch (boolOperator) {
        case BoolOperator::ContainKey: return hasKey;
        case BoolOperator::NotHaveKey: return !hasKey;
        default: return true;
    }
}

// The same where equality also asks for a key.
bool IsPossessionAsWanted(bool has, BoolOperator boolOperator) {
    switch (boolOperator) {
        case BoolOperator::Equal: return has;
        case BoolOperator::NotEqual: return !has;
        default: return IsKeyAsWanted(has, boolOperator);
    }
}

// RequirementValue names the key and RequirementValue2 the amount to compare with. The operator
// picks one of three ways: compare the stored amount, test for the key, or ignore the key
// altogether.
bool PassUnlockKeyRequirement(const CharData& charData, const EventRequirement& requirement) {
    const BoolOperator boolOperator = requirement.BoolOperator;
    // This range and the one below rely on the order in which BoolOperator declares its members.
    // An operator added or moved there can change which branch it falls into.
    if (boolOperator >= BoolOperator::Equal && boolOperator <= BoolOperator::NotEqual) {
        const int* amount = Find(charData.UnlockKeys, requirement.RequirementValue);
        // A missing key fails whatever the comparison, even NotEqual: without the key, "not equal
        // to 5" is false rather than true.
        return amount && IsValueComparisonTrue(*amount, requirement.RequirementValue2, boolOperator);
    }
    if (boolOperator >= BoolOperator::ContainKey && boolOperator <= BoolOperator::LesserOrNoKey)
        return KeyExistentCheck(charData.UnlockKeys, requirement.RequirementValue, requirement.RequirementValue2, boolOperator);
    return boolOperator != BoolOperator::AlwaysFalse;
}

bool HasTaken(const CharData& charData, ActionType actionType) { return charData.ActionTaken.contains(static_cast<int>(actionType)); }

}  // namespace

bool PassGeneralEventRequirements(const GameData& gameData, const CharData& charData, const std::vector<EventRequirement>& requirements,
                                  bool isEndingRequirement) {
    // The first requirement that fails ends the check, so later ones are not worked out and cannot
    // throw.
    for (const EventRequirement& requirement : requirements) {
        try {
            if (!PassGeneralEventRequirement(gameData, charData, requirement, isEndingRequirement)) return false;
        } catch (const std::exception& error) {
            // Whatever standard exception came up leaves as a RuleError, with the original text
            // kept at the end. The try block sits inside the loop so that the requirement at hand
            // is still known here.
            throw RuleError("[Game Action Requirement Check error: " + Name(requirement.RequirementType) +
                            "][Op: " + Name(requirement.BoolOperator) + "][Values: " + ToText(requirement.RequirementValue) + ", " +
                            ToText(requirement.RequirementValue2) + "] " + error.what());
        }
    }
    return true;
}

// Plain numbers are settled first through ComparedValue, the other types in the switch. Some of
// those use only RequirementValue, while others take it as a key and compare with
// RequirementValue2.
bool PassGeneralEventRequirement(const GameData& gameData, const CharData& charData, const EventRequirement& requirement,
                                 bool isEndingRequirement) {
    const int wanted = requirement.RequirementValue;
    const BoolOperator boolOperator = requirement.BoolOperator;
    // The condition tests whether there is a value, not whether it is nonzero. A character with 0
    // cash is therefore compared here and does not fall through to the switch.
    if (const std::optional<int> value = ComparedValue(charData, requirement.RequirementType))
        return IsValueComparisonTrue(*value, wanted, boolOperator);

    switch (requirement.RequirementType) {
        case RequirementType::PerformancePercentage:
            // A cap of 0 passes whatever the operator, and it has to be tested first to keep the
            // division from being by zero. Otherwise a performance of 45 with a cap of 60 compares
            // as 75.
            return charData.PerformanceCap == 0 ||
                   IsValueComparisonTrue(Percentage(charData.Performance(), charData.PerformanceCap), wanted, boolOperator);
        case RequirementType::Talent: return IsPossessionAsWanted(std::ranges::count(charData.Talents, wanted) > 0, boolOperator);
        case RequirementType::JobPromotionSpace:
            // RequirementValue is the number of ranks to climb, and the operator plays no part. At
            // rank 4 with 2 wanted, the company must go up to rank 6 at least. At the highest rank
            // of all the company isn't even looked up.
            return charData.JobRank != GameValues::JobRankMax &&
                   charData.JobRank + wanted <= GetCurrentCompany(gameData, charData).MaxJobRank;
        case RequirementType::JobDemotionSpace:
            // The mirror image for stepping down: at rank 5 with 2 wanted, the lowest entry rank
            // of the company may be 3 at most. Rank 1 has nothing below it and fails at once.
            return charData.JobRank >= 2 && charData.JobRank - wanted >= GetCurrentCompany(gameData, charData).EntryJobRankMin;
        case RequirementType::Event: return charData.EventRecord.contains(wanted);
        case RequirementType::CompletedQuest: return charData.CompletedQuests.contains(wanted);
        case RequirementType::UnlockKey: return PassUnlockKeyRequirement(charData, requirement);
        case RequirementType::ActionTaken_WorkHard: return PassActionTypeRequirement(ActionType::WorkHard, charData, boolOperator);
        case RequirementType::ActionTaken_SlackOff: return PassActionTypeRequirement(ActionType::Slackoff, charData, boolOperator);
        case RequirementType::ActionTaken_Meditation: return PassActionTypeRequirement(ActionType::Mediation, charData, boolOperator);
        case RequirementType::ActionTaken_Socialize: return PassActionTypeRequirement(ActionType::Socialize, charData, boolOperator);
        case RequirementType::ActionTaken_NotWorking:
            // One of the three kinds is enough for ContainKey, so NotHaveKey holds only when none
            // of them was taken.
            return IsKeyAsWanted(HasTaken(charData, ActionType::Slackoff) || HasTaken(charData, ActionType::Mediation) ||
                                     HasTaken(charData, ActionType::Socialize),
                                 boolOperator);
        case RequirementType::HomeMisc: return KeyExistentCheck2(charData.HomeItems, wanted, boolOperator);
        case RequirementType::Book: return KeyExistentCheck2(charData.UniqueBooks, wanted, boolOperator);
        case RequirementType::RomanceAffection: {
            // RequirementValue is the key of the romance and RequirementValue2 the affection to
            // compare with. Without an entry the requirement fails under each operator, so "less
            // than 10" does not hold for someone not yet met.
            const int* affection = Find(charData.RomanceProgress, wanted);
            return affection && IsValueComparisonTrue(*affection, requirement.RequirementValue2, boolOperator);
        }
        case RequirementType::CampaignProgressAnyone:
        case RequirementType::CampaignProgress1001:
        case RequirementType::CampaignProgress1002:
        case RequirementType::CampaignProgress1003:
        case RequirementType::CampaignProgress1004:
        case RequirementType::CampaignProgress1005:
        case RequirementType::CampaignProgress1006: {
            const bool isAnyone = requirement.RequirementType == RequirementType::CampaignProgressAnyone;
            // Apart from the type for anyone, the template is coded into the enum value itself,
            // shifted by 10000: a value of 11001 would stand for template 1001. New members have
            // to keep to this numbering.
            const int templateID = isAnyone ? charData.CharTemplateID : static_cast<int>(requirement.RequirementType) - 10000;
            const int progress = GetCampaignProgressPercentage(charData, gameData, templateID, isEndingRequirement);
            // The -1 must be sorted out before comparing, or "less than 50" would hold for a
            // character to whom the campaign doesn't apply.
            return progress != -1 && IsValueComparisonTrue(progress, wanted, boolOperator);
        }
        case RequirementType::UnlockedGeneralActions:
            // GetUnlockGeneralActions checks the requirement of each action with the flag set. An
            // action that itself asks for the number of unlocked actions thus fails here instead
            // of starting the count again without end.
            return !isEndingRequirement && IsValueComparisonTrue(GetUnlockGeneralActions(charData, gameData), wanted, boolOperator);
        default: return true;
    }
}

bool IsValueComparisonTrue(int leftValue, int rightValue, BoolOperator boolOperator) {
    switch (boolOperator) {
        case BoolOperator::AlwaysTrue: return true;
        case BoolOperator::Equal: return leftValue == rightValue;
        case BoolOperator::GreaterThan: return leftValue > rightValue;
        case BoolOperator::GreaterThanOrEqual: return leftValue >= rightValue;
        case BoolOperator::LesserThan: return leftValue < rightValue;
        case BoolOperator::LesserThanOrEqual: return leftValue <= rightValue;
        case BoolOperator::NotEqual: return leftValue != rightValue;
        default: return false;
    }
}

// The requirement matters only for LesserOrNoKey, which holds for a missing key or a stored value
// up to and including it: with a requirement of 5, stored 5 passes and stored 6 fails. The other
// operators look only at whether the key is there.
bool KeyExistentCheck(const OrderedMap<int, int>& dict, int key, int requirement, BoolOperator boolOperator) {
    const int* stored = Find(dict, key);
    if (!stored) return boolOperator != BoolOperator::ContainKey;
    if (boolOperator == BoolOperator::LesserOrNoKey) return *stored <= requirement;
    return boolOperator != BoolOperator::NotHaveKey;
}

// Only the key counts, not the value stored under it, so an entry that holds 0 is still a
// possession.
bool KeyExistentCheck2(const OrderedMap<int, int>& dict, int key, BoolOperator boolOp) {
    return IsPossessionAsWanted(dict.contains(key), boolOp);
}

bool PassActionTypeRequirement(ActionType actionType, const CharData& charData, BoolOperator boolOperator) {
    return IsKeyAsWanted(HasTaken(charData, actionType), boolOperator);
}

int GetCampaignProgressPercentage(const CharData& charData, const GameData& gameData, int& totalCount, int& completeCount,
                                  int specificTemplateID, bool isCampaignEventRequirement) {
    // Cleared before the early return, so that both counts are 0 whenever the result is -1 and
    // nothing of the caller's old values remains.
    totalCount = completeCount = 0;
    if (isCampaignEventRequirement || (specificTemplateID > 0 && specificTemplateID != charData.CharTemplateID)) return -1;
    // The steps come from the character's own template; a specific template serves only as a
    // filter above. The inner check sets the flag, so a step that asks for campaign progress fails
    // it and counts as completed once it has run. With 3 of 4 steps completed the result is 75.
    for (const GameEventData* event : gameData.GetMainCampaignEvents(charData.CharTemplateID)) {
        ++totalCount;
        // A step that ran stays open until what it asks for is no longer the case.
        if (charData.EventRecord.contains(event->EventID) && !PassGeneralEventRequirements(gameData, charData, event->Requirements, true))
            ++completeCount;
    }
    return totalCount == 0 ? -1 : Percentage(completeCount, totalCount);
}

int GetCampaignProgressPercentage(const CharData& charData, const GameData& gameData, int specificTemplateID,
                                  bool isCampaignEventRequirement) {
    int total = 0, complete = 0;
    return GetCampaignProgressPercentage(charData, gameData, total, complete, specificTemplateID, isCampaignEventRequirement);
}

int GetUnlockGeneralActions(const CharData& charData, const GameData& gameData) {
    // The whole list is gone through on each call and nothing is kept. The flag is set for the
    // reason given at UnlockedGeneralActions above.
    return static_cast<int>(std::ranges::count_if(gameData.GetGeneralActionFullList(), [&](const GeneralActionData* action) {
        return PassGeneralEventRequirement(gameData, charData, action->Requirement, true);
    }));
}

}  // namespace sorvane::GameSystem
