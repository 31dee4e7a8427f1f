#pragma once

#include <vector>

#include "server/records/CharacterRecords.h"
#include "server/records/FieldGuideRecords.h"

namespace sorvane {

class GameData;

// How the records of the field guide grow and how its entries count them, for the client's cache and the server alike.

void AddEventCount(std::vector<dbPlayerEvent>& records, int plyID, int id, int addcount);
void AddEndingCount(std::vector<dbPlayerEnding>& records, int plyID, int id, int addcount);
void AddNewMartialArt(std::vector<dbPlayerMartialArts>& records, int plyID, int matID, bool learned);
void AddUnlockedNPCCount(std::vector<dbPlayerUnlockNPC>& records, int plyID, int id, int addwin, int addlose, int addKo);

// All that a player has collected. The lists lie elsewhere.
struct CollectedRecords {
    const std::vector<dbPlayerUnlockCharacter>& Characters;
    const std::vector<dbPlayerUnlockNPC>& NPCs;
    const std::vector<dbPlayerMartialArts>& MartialArts;
    const std::vector<dbPlayerEvent>& Events;
    const std::vector<dbPlayerEnding>& Endings;
    const GameData* Tables;  // for the stars of regions; none before the tables are loaded

    // How far the player has come with an entry, and how far it goes. Both stay 0 for an entry that nothing counts.
    void GetFieldGuideDetail(const dbFieldGuideReward& entry, int& count, int& require) const;
    // The collected ids that count for an entry. Throws RuleError for one without a list of ids.
    std::vector<int> GetFieldGuideDetail_PlayerIDList(const dbFieldGuideReward& entry) const;
};

}  // namespace sorvane
