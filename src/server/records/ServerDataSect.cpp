/*
 * Stores the guild's records, the JiangHu characters and the rankings in ServerData. The setters
 * replace a whole list, while the update methods hand a single record to Put together with the
 * members that identify it. Both work on the same lists, so a later set drops whatever earlier
 * updates put in. Rankings are held by key instead: schedules by their id, and places by schedule
 * id and then by rank.
 */
#include <algorithm>

#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"

namespace sorvane {

// ---- the guild ----

void ServerData::SetSect(dbSectPlayer record) { Sect = std::move(record); }
void ServerData::SetSectCharacterPlus(std::vector<dbSectPlayerCharacterPlus> list) { SectCharacterPlus = std::move(list); }
void ServerData::SetSectEvent(std::vector<dbSectEvent> list) { SectEvent = std::move(list); }
void ServerData::SetSectEventPlayer(std::vector<dbSectPlayerEvent> list) { SectEventPlayer = std::move(list); }
void ServerData::SetSectCharacterChallenge(std::vector<dbSectPlayerCharacterChallenge> list) {
    SectPlayerCharacterChallenge = std::move(list);
}
void ServerData::SetSectPlayerStage(std::vector<dbSectPlayerStage> list) { SectPlayerStage = std::move(list); }
void ServerData::SetSectPlayerAssistance(std::vector<dbSectPlayerAssistance> list) { SectPlayerAssistance = std::move(list); }
void ServerData::SetSectExchangeData(std::vector<dbSectExchangeData> list) { SectExchangeData = std::move(list); }
void ServerData::SetSectExchangePlayerData(std::vector<dbSectExchangePlayerData> list) { SectExchangePlayerData = std::move(list); }
void ServerData::SetJiangHuCharacter(std::vector<dbPlayerJiangHuCharacter> list) { JiangHuCharacters = std::move(list); }

// Without a guild record the name is dropped, so SetSect has to come before this.
void ServerData::SetSectName(const std::string& name) {
    if (Sect) Sect->SEC_Name = name;
}

void ServerData::SetSectPlayerDepartment(std::vector<dbSectPlayerDepartment> list) {
    SectDepartment = std::move(list);
    // Stable, so records that share an SPD_ID keep the order in which they came: ids 3, 1, 3
    // become 1, 3, 3 with the first 3 still ahead.
    std::ranges::stable_sort(SectDepartment, {}, &dbSectPlayerDepartment::SPD_ID);
}

// The pointer leads into SectDepartment itself, so changes through it are changes to the stored
// record. Don't keep it across SetSectPlayerDepartment, which replaces the list.
dbSectPlayerDepartment* ServerData::GetSectDepartment(GuildDepartmentID spdID) {
    return FindBy(SectDepartment, &dbSectPlayerDepartment::SPD_ID, spdID);
}

void ServerData::UpdateSectDepartment(const dbSectPlayerDepartment& record) {
    Put(SectDepartment, record, &dbSectPlayerDepartment::SPD_ID);
}

void ServerData::UpdateSectCharacterPlus(const dbSectPlayerCharacterPlus& record) {
    Put(SectCharacterPlus, record, &dbSectPlayerCharacterPlus::PCR_CharacterID);
}

void ServerData::UpdateSectEvent(const dbSectEvent& record) { Put(SectEvent, record, &dbSectEvent::STE_ID); }

// The event alone is the key here; the player's id plays no part in it.
void ServerData::UpdateSectEventPlayer(const dbSectPlayerEvent& record) { Put(SectEventPlayer, record, &dbSectPlayerEvent::STE_ID); }

void ServerData::UpdateSectCharacterChallenge(const dbSectPlayerCharacterChallenge& record) {
    Put(SectPlayerCharacterChallenge, record, &dbSectPlayerCharacterChallenge::PCR_CharacterID);
}

// A stage index repeats from event to event, so it takes both members to identify a stage.
void ServerData::UpdateSectPlayerStage(const dbSectPlayerStage& record) {
    Put(SectPlayerStage, record, &dbSectPlayerStage::STE_ID, &dbSectPlayerStage::STE_StageIndex);
}

void ServerData::SetSectPlayerFriendRequestRecord_Sender(std::vector<dbSectPlayerFriendRequestRecord> list) {
    SectPlayerFriendRequestRecord_Sender = std::move(list);
}

void ServerData::SetSectPlayerFriendRequestRecord_Receive(std::vector<dbSectPlayerFriendRequestRecord> list) {
    SectPlayerFriendRequestRecord_Receive = std::move(list);
}

// Each side is tested by itself against the player's own id, so playerInfo has to be filled
// before. For player 7, a record from 7 to 9 goes to the sender list alone and one from 9 to 7 to
// the receiver list alone; a record that names 7 on neither side is dropped.
void ServerData::UpdateSectPlayerFriendRequestRecord(const dbSectPlayerFriendRequestRecord& record) {
    using R = dbSectPlayerFriendRequestRecord;
    // Both lists share this four-part key, so requests between the same two players stay apart
    // when the event or the stage differs.
    const auto put = [&](std::vector<R>& list) { Put(list, record, &R::PLY_ID, &R::PLY_ID_Friend, &R::STE_ID, &R::STE_StageIndex); };
    if (record.PLY_ID == playerInfo.PLY_ID) put(SectPlayerFriendRequestRecord_Sender);
    if (record.PLY_ID_Friend == playerInfo.PLY_ID) put(SectPlayerFriendRequestRecord_Receive);
}

// The key is the owner of the boss with the event and the stage, not the player who assists.
void ServerData::UpdateSectPlayerAssistance(const dbSectPlayerAssistance& record) {
    Put(SectPlayerAssistance, record, &dbSectPlayerAssistance::PLY_ID_BossOwner, &dbSectPlayerAssistance::STE_ID,
        &dbSectPlayerAssistance::STE_StageIndex);
}

void ServerData::UpdateSectExchangePlayerData(const dbSectExchangePlayerData& record) {
    Put(SectExchangePlayerData, record, &dbSectExchangePlayerData::SED_ID);
}

void ServerData::UpdateJiangHuCharacter(const dbPlayerJiangHuCharacter& record) {
    Put(JiangHuCharacters, record, &dbPlayerJiangHuCharacter::PCR_CharacterID);
}

// ---- rankings ----

void ServerData::AddRankingSchedule(const dbRankingSchedule& record) { RankingSchedule[record.RKS_ID] = record; }
// Creates the schedule's table on first use. A record for a rank that is already filled replaces
// the one there.
void ServerData::SetRankingDetail_player(int rksID, const dbRanking& record) { RankingData[rksID][record.Rank] = record; }

// Rebuilds the map from the list, so schedules added one by one before are gone unless the list
// has them too.
void ServerData::SetRankingSchedule(const std::vector<dbRankingSchedule>& list) {
    RankingSchedule = MapBy(list, &dbRankingSchedule::RKS_ID);
}

// Merges rather than replaces: after ranks 1 to 5, a list with ranks 1 to 3 overwrites those three
// and leaves 4 and 5 as they were.
void ServerData::UpdateRankingDetail_Player(int rksID, const std::vector<dbRanking>& list) {
    for (const dbRanking& record : list) SetRankingDetail_player(rksID, record);
}

}  // namespace sorvane
