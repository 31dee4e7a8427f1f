/*
 * Decides after a day whether a character's life goes on and, at the end of the calendar, which
 * endings it has earned. EndingCheck clears both output lists first, so None and Fail leave them
 * empty. The debt check stands before the calendar check, so unpaid expenses on the first of a
 * month fail the character even on the last day. Only then does GetGameEndingList filter the
 * ending table and sort the result.
 */
#include "simulation/Endings.h"

#include <algorithm>

#include "model/EndingData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameValues.h"
#include "model/GuideTypeEnum.h"
#include "simulation/Requirements.h"

namespace sorvane::GameSystem {

namespace {

// Of these endings a character gets only the one with the highest id.
bool IsUniqueEndingCheck(int endingID) { return endingID >= 801 && endingID <= 806; }

// The subjects in the order of their values.
std::vector<int> SortValuePairByValue(std::vector<ValuePair> valuePairs) {
    // Equal places keep the order of insertion, so the unique ending, added last, follows others
    // with the same place.
    std::ranges::stable_sort(valuePairs, {}, &ValuePair::Value);
    std::vector<int> subjects;
    for (const ValuePair& pair : valuePairs) subjects.push_back(pair.SubjectID);
    return subjects;
}

}  // namespace

PCRStatusEnum EndingCheck(const GameData& gameData, CharData& charData, std::vector<ValuePair>& fieldGuildEntries,
                          std::vector<int>& endings) {
    fieldGuildEntries.clear();
    endings.clear();
    // Both checks look at the day to come: with DayElapsed 29 they ask about day 30.
    const int comingDay = charData.DayElapsed + 1;
    if (!charData.Expenses.empty() && FindGameDate(comingDay).Day() == 1) {
        charData.CurrentDayPhase = GameDayPhase::DebtCrisis;
        return PCRStatusEnum::Fail;
    }
    if (comingDay < GameValues::MaxGameDays) return PCRStatusEnum::None;
    endings = GetGameEndingList(gameData, charData);
    for (int ending : endings) fieldGuildEntries.push_back({static_cast<int>(GuideTypeEnum::Endings), ending});
    return PCRStatusEnum::FinishEnding;
}

std::vector<int> GetGameEndingList(const GameData& gameData, const CharData& charData) {
    std::vector<ValuePair> earned;  // ending and its place
    // Held back until the loop ends, because a later row may have a higher id: of 802 and 805 only
    // 805 is added.
    const EndingData* unique = nullptr;
    for (const auto& [id, ending] : *gameData.EndingDict) {
        if (!PassGeneralEventRequirements(gameData, charData, ending->Requirements)) continue;
        if (!IsUniqueEndingCheck(id))
            earned.push_back({id, ending->SortOrder});
        else if (!unique || unique->EndingID < id)
            unique = ending;
    }
    if (unique) earned.push_back({unique->EndingID, unique->SortOrder});
    return SortValuePairByValue(std::move(earned));
}

}  // namespace sorvane::GameSystem
