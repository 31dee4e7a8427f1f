#pragma once

#include "model/AIPreset.h"
#include "model/AbilityData.h"
#include "model/BattleChatterData.h"
#include "model/BattleStatusData.h"
#include "model/BattlegroundData.h"
#include "model/BookData.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/CompanyData.h"
#include "model/EndingData.h"
#include "model/ExpenseData.h"
#include "model/FoundationTechData.h"
#include "model/GameDateEvent.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/JobRankData.h"
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "model/SlideShowSequence.h"
#include "model/SpecialStrikeData.h"
#include "model/StrikePattern.h"
#include "model/Talent.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

class GameData;

// The tables that come with the application. Slides, abilities and strike patterns exist only here; the others
// are a local copy of what the server sends.
struct GameDataManager {
    std::vector<SlideShowSequence> Slides;
    std::vector<AbilityData> AbilityList;
    sorvane::StrikePatterns StrikePatterns;

    std::vector<CharTemplate> CharTempList;
    std::vector<CombatCharData> NPCCombatants;
    std::vector<BattleChatterData> BattleChatDatas;
    std::vector<RomanceTargetData> RomanceTargets;
    std::vector<CharStatus> CharStatusList;
    std::vector<ItemData> ItemList;
    std::vector<GameEventData> EventList;
    std::vector<GameDateEvent> GameDateEvents;
    std::vector<CompanyData> CompanyList;
    std::vector<JobRankData> SalaryList;
    std::vector<ExpenseData> ExpenseDatas;
    std::vector<WorkHardAction> WorkHardActions;
    std::vector<GeneralActionData> SlackOffActions;
    std::vector<GeneralActionData> SocializeActions;
    std::vector<GeneralActionData> MediationActions;
    std::vector<GeneralActionData> TakeLeaveActions;
    std::vector<GeneralActionData> LeisureActions;
    std::vector<QuestData> QuestList;
    std::vector<TournamentData> TournamentList;
    std::vector<BookData> BookList;
    std::vector<HomeItemData> HomeItems;
    std::vector<Talent> TalentList;
    std::vector<SpecialStrikeData> SpecialStrikes;
    std::vector<InnerStrengthData> InnerStrengths;
    std::vector<FoundationTechData> FoundationTechDatas;
    std::vector<BattleStatusData> BattleStatusList;
    std::vector<RegionData> RegionDataList;
    std::vector<AIPreset> AIPresets;
    std::vector<EndingData> Endings;
    std::vector<BattlegroundData> Battlegrounds;

    // Completes the client's registry, or begins one, with what exists only here; with all tables when local
    // game data is in use. Of rows that share an id the first is taken and the others are logged.
    void LoadLocalDatabase(bool UseLocalGameData) const;
    // The same for any registry.
    void LoadLocalDatabase(GameData& data, bool UseLocalGameData) const;
};

}  // namespace sorvane
