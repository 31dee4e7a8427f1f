#pragma once

#include <vector>

#include "model/ActionType.h"
#include "model/CharData.h"
#include "model/GameTable.h"

// What a day and a month offer: the eligible actions, jobs, books and quests, and the draw of a handful of them.
// Client and server draw the same ones, so the order of the options and of the draws is part of the rules.

namespace sorvane {

struct BookData;
struct CompanyData;
class GameData;
class GameRandom;
struct GeneralActionData;
struct WorkHardAction;

namespace GameSystem {

// The ids of all actions whose requirement the character meets, by kind, or of one kind alone.
OrderedMap<ActionType, std::vector<int>> GetNewTurnActionOptions(const CharData& charData, const GameData& gameData);
std::vector<int> GetActionOption(const GameData& gameData, const CharData& charData, ActionType actionType);
std::vector<int> GetWorkHardOptions(const GameData& gameData, const GameTable<WorkHardAction>& actionList, const CharData& charData);
std::vector<int> GetGeneralActionOptions(const GameData& gameData, const GameTable<GeneralActionData>& actionList,
                                         const CharData& charData);

// The actions of a new day, drawn from its options.
OrderedMap<ActionType, std::vector<int>> GetNewTurnActionSelection(const OrderedMap<ActionType, std::vector<int>>& actionOptionDict,
                                                                   const CharData& charData, GameRandom& actionSelectionRandomer,
                                                                   const GameData& gameData);
// Four kinds of work, by their weight in the character's industry. A refresh hands in the previous selection:
// one of it leaves that list and is not offered again.
std::vector<int> GetWorkHardSelection(const GameData& data, const std::vector<int>& workhardOptions, const CharData& charData,
                                      GameRandom& actionRandomer, std::vector<int>* previousSelection = nullptr);
// So many of the source, all equally likely, without one of the previous selection where enough others are left.
std::vector<int> RandomSelection(const std::vector<int>& sourceList, int selectionCount, GameRandom& randomer,
                                 const std::vector<int>& previousSelection = {});

// How many actions of a kind a day offers, and what an ability adds to that.
int GetSelectableActionCount(ActionType type, const CharData& charData);
int GetAbilityBonusSelectionCount(int ability);
// Whether a refresh can offer something else.
bool IsRefreshAvaliable(const std::vector<int>& validChoices, int slotCount, int minimumDifference);
// How many main actions the office shows, and whether their tutorial is due.
int GetOfficeValidActions(const CharData& charData, int progress, bool& needTutorial);

// The job offers of a month: company id and job rank.
std::vector<ValuePair> GetJobChangeOptions(const std::vector<const CompanyData*>& companyList, const CharData& charData,
                                           GameRandom& selectionRandomer);
// Four books of a month.
std::vector<int> GetBookOptions(const GameTable<BookData>& bookList, const CharData& charData, GameRandom& actionRandomer);
// Up to three quests of a month, and all that could be among them.
std::vector<int> GetQuestSelections(const CharData& charData, GameRandom& actionRandomer, const GameData& gameData);
std::vector<int> GetQuestOption(const GameData& gameData, const CharData& charData);

}  // namespace GameSystem

}  // namespace sorvane
