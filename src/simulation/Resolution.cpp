/*
 * Works out how an action ends and turns the outcome into system actions. For work and general
 * actions, mood, statuses, talents and charisma are added to a base rate, a roll decides on a
 * great success, and the caller hands that outcome to the resolution functions, which collect the
 * rewards and pass them through one shared step. Job applications have their own rate and roll.
 * The results are returned as lists, but the two rolling functions also change the character
 * directly: one counts successful leave, the other removes an offer.
 */
#include "simulation/Resolution.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "model/CharacterStatus.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameRandom.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/Rewards.h"
#include "model/WorkHardAction.h"

namespace sorvane::GameSystem {

int CurrentAbility(const CharData& charData, AbilityType type) {
    switch (type) {
        case AbilityType::Smartness: return charData.SmartnessCurrent();
        case AbilityType::Logic: return charData.LogicCurrent();
        case AbilityType::Creativity: return charData.CreativityCurrent();
        case AbilityType::Solving: return charData.SolvingCurrent();
        case AbilityType::Communications: return charData.CommunicationsCurrent();
        case AbilityType::Charisma: return charData.CharismaCurrent();
        case AbilityType::Frugality: return charData.FrugalityCurrent();
        case AbilityType::CombatLore: return charData.CombatLoreCurrent();
        case AbilityType::Hardiness: return charData.HardinessCurrent();
        case AbilityType::HealthAwareness: return charData.HealthCareCurrent();
        case AbilityType::JobHopper: return charData.JobHopperCurrent();
        // TheFive is no single level and ends up here as well; GetWorkHardPerformanceBonus adds up
        // the five abilities itself.
        default: return 0;
    }
}

namespace {

// What mood, statuses, talents and charisma add to the rate of a great success. Single precision, in this order.
int GreatSuccessMod(const GameData& gameData, const CharData& charData, ActionType type, float talentMod,
                    std::vector<SystemAction>& systemActions) {
    const float mood = GameValues::ActionSuccessRateMoodMod(charData.CurrentMood(), charData.MoodIndexCap);
    // Besides giving the number, this can append to systemActions, which is why the callers that
    // only show a rate pass a list they throw away.
    const int status = GetCharStatusActionRateMod(gameData, charData, type, systemActions);
    const int charisma = GameValues::ActionSuccessCharismaMod(charData.CharismaCurrent());
    // The parts are added as fractions and floored once. Mood 2.5, status 5, talent 0.5 and
    // charisma 1 make 9, where flooring each part would make 8.
    return FloorToInt(mood + static_cast<float>(status) + talentMod + static_cast<float>(charisma));
}

// The results of an action: what its rewards cannot express as value updates first, the value updates last.
std::vector<SystemAction> GrantRewards(const GameData& gameData, const CharData& charData, const std::vector<CharReward>& rewards) {
    std::vector<SystemAction> actions;
    // The rewards are split in two: the value updates are returned, and whatever doesn't fit that
    // form goes into actions.
    std::vector<ValueUpdate> updates = ProcessReward(rewards, actions);
    // This works on the value updates and so has to come before they are moved away below.
    const std::vector<SystemAction> statusActions = ApplyCharStatusStatRewardMod(gameData, charData, updates);
    actions.insert(actions.end(), statusActions.begin(), statusActions.end());
    // When no value update is left, none is added, so the list holds no empty one.
    if (!updates.empty()) actions.push_back({SystemActionType::ValueUpdate, std::move(updates)});
    return actions;
}

// A step up is harder to get than the rank held, a step down easier.
float JobRankBonus(int rankDifference) {
    constexpr float bonuses[] = {50, 20, 0, -20, -50};
    // The difference is the target rank minus the rank held. Two or more ranks down gives 50, the
    // same rank 0, one up -20, and four up is clamped to two and gives -50.
    return bonuses[Clamp(rankDifference, -2, 2) + 2];
}

// What statuses add to the chance of a job application. One that makes it certain outweighs all others.
int JobChangeStatusBonus(const GameData& gameData, const CharData& charData, std::vector<SystemAction>& updateActions) {
    constexpr int jobChange = static_cast<int>(ActionType::JobChange);
    int bonus = 0;
    for (const CharStatusEntry& entry : charData.CharStatus) {
        const CharStatus* status = gameData.GetCharStatus(entry.StatusID);
        if (!status) continue;
        // Only a status with a trigger count above 0 is counted down; one without a count takes
        // part and leaves no update.
        auto countDown = [&] {
            if (status->TriggerCount > 0) updateActions.push_back(GetStatusEffectTriggerCountRemainUpdateAction(entry));
        };
        // For this kind of status only the first effect is looked at, while a success rate status
        // below has all of its effects searched.
        if (entry.Operation == CharStatus::Operation::ActionAutoSuccess && !status->EffectValues.empty() &&
            status->EffectValues[0].SubjectID == jobChange) {
            countDown();
            // The 100 replaces the sum instead of joining it: 15 from an earlier status is
            // dropped, and later statuses are neither read nor counted down.
            return 100;
        }
        if (entry.Operation != CharStatus::Operation::ActionSuccessRate) continue;
        for (const ValuePair& effect : status->EffectValues) {
            if (effect.SubjectID != jobChange) continue;
            bonus += effect.Value;
            countDown();
        }
    }
    return bonus;
}

}  // namespace

// Work has a modifier for each kind of work, which an ActionType cannot tell apart. The lookup for
// general actions below therefore gives 0 for WorkHard, and the rate functions take the modifier
// as an argument.
float GetWorkHardTalentSuccessMod(WorkActionType workActionType, const CharData& charData) {
    switch (workActionType) {
        case WorkActionType::HardLabour: return charData.TalentMods.HardLabourSuccessMod;
        case WorkActionType::Clerical: return charData.TalentMods.ClericalSuccessMod;
        case WorkActionType::Creative: return charData.TalentMods.CreativeSuccessMod;
        case WorkActionType::Planning: return charData.TalentMods.PlanningSuccessMod;
        case WorkActionType::MeetClient: return charData.TalentMods.MeetClientSuccessMod;
        case WorkActionType::Management: return charData.TalentMods.ManagementSuccessMod;
        default: return 0;
    }
}

float GetGeneraActionTalentSuccuessMod(ActionType type, const CharData& charData) {
    switch (type) {
        case ActionType::Slackoff: return charData.TalentMods.SlackOffSuccessMod;
        case ActionType::Socialize: return charData.TalentMods.SocializeSuccessMod;
        case ActionType::Mediation: return charData.TalentMods.MediationSuccessMod;
        case ActionType::TakeLeave: return charData.TalentMods.TakeLeaveSuccessMod;
        case ActionType::Leisure: return charData.TalentMods.LeisureSuccessMod;
        default: return 0;
    }
}

bool IsGeneralActionGreatSuccess(ActionType actionType, int greatSuccessRate, const GameData& gameData, CharData& charData,
                                 GameRandom& actionResultRandomer, std::vector<SystemAction>& systemActions, float talentMod) {
    // The upper bound is exclusive, so the roll is 0 to 99 and a total rate of 30 wins on 0 to 29.
    // A total of 100 or more always wins, 0 or less never does. The roll is made even then, so the
    // generator moves on by the same step.
    const int roll = actionResultRandomer.Next(0, 100);
    // Countdowns of statuses are added here whether or not the roll succeeds.
    const bool isGreat = roll < greatSuccessRate + GreatSuccessMod(gameData, charData, actionType, talentMod, systemActions);
    if (isGreat && actionType == ActionType::TakeLeave) ++charData.TakeLeaveSuccessCount;
    return isGreat;
}

int GetGeneralActionSuccessRate(ActionType actionType, int greatSuccessRate, const GameData& gameData, const CharData& charData) {
    // Showing a rate must not use up any status, so the countdowns collected here are dropped.
    // Nothing is rolled and the character stays unchanged.
    std::vector<SystemAction> unused;
    return greatSuccessRate +
           GreatSuccessMod(gameData, charData, actionType, GetGeneraActionTalentSuccuessMod(actionType, charData), unused);
}

// This is only the addition, without a base rate, so one result serves for all rows that share the
// same talent modifier.
int GetWorkHardGreatSuccessRateMod(const GameData& gameData, const CharData& charData, float talentMod) {
    std::vector<SystemAction> unused;
    return GreatSuccessMod(gameData, charData, ActionType::WorkHard, talentMod, unused);
}

float GetWorkHardPerformanceBonus(const CharData& charData, AbilityType requiredAbility, bool isGreatSuccess) {
    // An ability outside the cases below leaves this at 1, which neither adds to the yield nor
    // takes from it.
    float ability = 1;
    switch (requiredAbility) {
        case AbilityType::Smartness:
        case AbilityType::Logic:
        case AbilityType::Creativity:
        case AbilityType::Solving:
        // Each level adds half a percent, so level 40 gives 1.2.
        case AbilityType::Communications: ability = static_cast<float>(CurrentAbility(charData, requiredAbility)) * 0.005f + 1.f; break;
        case AbilityType::TheFive: {
            const int sum = charData.SmartnessCurrent() + charData.LogicCurrent() + charData.CreativityCurrent() +
                            charData.SolvingCurrent() + charData.CommunicationsCurrent();
            // The average of the five counts like a single ability: levels of 10, 20, 30, 40 and
            // 50 average 30 and give 1.15.
            ability = static_cast<float>(sum) * 0.2f * 0.005f + 1.f;
            break;
        }
        default: break;
    }
    const float greatSuccess = isGreatSuccess ? GameValues::WorkHardGreatSuccessPerformanceBonus : 0.f;
    const float insight = static_cast<float>(charData.InsightCurrent()) * 0.01f;
    const float efficiency = GameValues::WorkEfficiencySpiritMod(charData.CurrentSpirit(), charData.SpiritIndexCap) * 0.01f + 1.f;
    // Great success, ability, insight and talent are added up first, and the efficiency from
    // spirit then scales them all. Ability 1.2 and insight 10 alone make 1.3 before efficiency.
    // The brackets fix the order of the float additions, and the result is floored later, so
    // regrouping them could shift a reward by one.
    return (greatSuccess + (ability + insight) + charData.TalentMods.WorkHardPerformanceBonus) * efficiency;
}

std::vector<SystemAction> GetWorkHardActionResolution(const GameData& gameData, const WorkHardAction& actionTaken, const CharData& charData,
                                                      bool isGreatSuccess) {
    // A copy, because the values are rewritten below and the table row must stay as it is.
    std::vector<CharReward> rewards = actionTaken.Rewards;
    // The great rewards join before the scaling, so performance among them gets the bonus too.
    if (isGreatSuccess) rewards.insert(rewards.end(), actionTaken.GreatRewards.begin(), actionTaken.GreatRewards.end());
    const float bonus = GetWorkHardPerformanceBonus(charData, actionTaken.AbilityBonusType, isGreatSuccess);
    // Only performance is scaled, rounded down: 15 at a bonus of 1.3 yields 19. Other rewards keep
    // their table values.
    for (CharReward& reward : rewards)
        if (reward.Type == GameRewardType::Performance)
            reward = {GameRewardType::Performance, FloorToInt(bonus * static_cast<float>(reward.Value)), 0};
    return GrantRewards(gameData, charData, rewards);
}

std::vector<SystemAction> GetGeneralActionResolution(const GameData& gameData, const GeneralActionData& actionTaken,
                                                     const CharData& charData, bool isGreatSuccess) {
    // Unlike work, general actions get no performance bonus; their rewards go on with the values
    // from the table.
    return GrantRewards(gameData, charData, FindActionRewards(actionTaken, isGreatSuccess));
}

std::vector<CharReward> FindActionRewards(const GeneralActionData& action, bool isGreatSuccess) {
    std::vector<CharReward> rewards = action.Reward;
    if (isGreatSuccess) {
        // With two great rewards the note carries 2 and the two follow it. It is added even when
        // there are none, and then carries 0.
        rewards.push_back({GameRewardType::GreateStatusNote, static_cast<int>(action.GreatReward.size()), 0});
        rewards.insert(rewards.end(), action.GreatReward.begin(), action.GreatReward.end());
    }
    return rewards;
}

float GetJobChangeSuccessRate(const GameData& gameData, const CharData& charData, const CompanyData& targetCompanyData, int targetJobRank,
                              std::vector<SystemAction>& seUpdateActions) {
    // Each level above the company's requirement adds a point and each level below takes one off.
    const int ability = CurrentAbility(charData, targetCompanyData.RequirementType) - targetCompanyData.RequirementValue;
    const float jobHopper = static_cast<float>(charData.JobHopperCurrent()) * 0.2f;
    const int statusBonus = JobChangeStatusBonus(gameData, charData, seUpdateActions);
    // Going from rank 3 to 4 at a company with a rate of 50, with 5 levels to spare and a job
    // hopper level of 20, gives -20 + 50 + 5 + 4 = 39. The result isn't clamped, so it can lie
    // below 0 or above 100.
    return std::floor(JobRankBonus(targetJobRank - charData.JobRank) + static_cast<float>(targetCompanyData.ApplicationSuccessRate) +
                      static_cast<float>(ability) + jobHopper + static_cast<float>(statusBonus));
}

bool IsJobChangeSuccess(const GameData& gameData, CharData& charData, const CompanyData& targetCompanyData, int targetJobRank,
                        GameRandom& randomer, std::vector<SystemAction>& seUpdateActions) {
    const float rate = GetJobChangeSuccessRate(gameData, charData, targetCompanyData, targetJobRank, seUpdateActions);
    std::vector<ValuePair>& offers = charData.JobChangeSelections;
    // The offer is found by company alone, whatever rank it was for. Applying without an offer on
    // the list is allowed and removes nothing.
    const auto offer = std::ranges::find(offers, targetCompanyData.CompanyID, &ValuePair::SubjectID);
    if (offer != offers.end()) offers.erase(offer);
    // The comparison is strict against a roll of 0 to 99: a rate of 39 wins on 0 to 38, which is
    // 39 cases in 100, and a rate of 0 cannot win.
    return rate > static_cast<float>(randomer.Next(0, 100));
}

}  // namespace sorvane::GameSystem
