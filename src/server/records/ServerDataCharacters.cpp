/*
 * Edits the in-memory lists of a player's characters, unlocked characters, talents and
 * friendships. Setters replace a whole list, and the other methods then change single records,
 * most of them by looking the record up by id and doing nothing when it is absent. playerInfo
 * keeps its own copies of some fields of the representative character, so changes to skill and
 * grade are written in both places. Changes to unlocks end with an optional UI callback, called
 * once the data is in place. Lookups return pointers into vectors, so adding, erasing or replacing
 * entries can leave an earlier pointer dangling.
 */
#include <algorithm>

#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"

namespace sorvane {

namespace {

// find_first_not_of gives npos both for empty text and for text made of whitespace alone, so ""
// and " \n" are blank while " a" is not.
bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n\v\f") == std::string::npos; }

}  // namespace

// ---- characters ----

dbPlayerCharacter* ServerData::FindCharacter(int pcrID) { return FindBy(PlayerCharacters, &dbPlayerCharacter::PCR_ID, pcrID); }

// The new list replaces the old one entirely, so a pointer from an earlier FindCharacter must not
// be used after this.
void ServerData::SetCharacterList(std::vector<dbPlayerCharacter> list) { PlayerCharacters = std::move(list); }
void ServerData::SetUnlockCharacterList(std::vector<dbPlayerUnlockCharacter> list) { UnlockedCharacters = std::move(list); }
void ServerData::SetUnlockTalentsList(std::vector<dbPlayerUnlockTalent> list) { UnlockedTalents = std::move(list); }

// A record whose PCR_ID is already in the list is ignored, not merged, which keeps the stored one
// as it is.
void ServerData::AddCharacter(const dbPlayerCharacter& record) {
    if (!FindCharacter(record.PCR_ID)) PlayerCharacters.push_back(record);
}

// Overwrites every field of the stored record. An unknown PCR_ID is not added.
void ServerData::UpdateCharacter(const dbPlayerCharacter& record) {
    if (dbPlayerCharacter* character = FindCharacter(record.PCR_ID)) *character = record;
}

void ServerData::UpdateCharacter(int pcrID, PCRStatusEnum status) {
    if (dbPlayerCharacter* character = FindCharacter(pcrID)) character->PCR_Status = status;
}

// A partial update in which blank text means "keep what is stored". Neither text can therefore be
// emptied through this overload, and a call with blank battledata and no status changes the
// character data alone.
void ServerData::UpdateCharacter(int pcrID, const std::string& characterdata, const std::string& battledata,
                                 std::optional<PCRStatusEnum> status) {
    dbPlayerCharacter* character = FindCharacter(pcrID);
    if (!character) return;
    if (!IsBlank(characterdata)) character->PCR_CharacterData = characterdata;
    if (!IsBlank(battledata)) character->PCR_CharacterBattleData = battledata;
    if (status) character->PCR_Status = *status;
}

// n is added to the stored count and does not replace it: a count of 4 with n = 2 becomes 6.
void ServerData::AddCharacterActionCount(int pcrID, int n) {
    if (dbPlayerCharacter* character = FindCharacter(pcrID)) character->PCR_ActionCount += n;
}

void ServerData::SetCharacterName(int pcrID, const std::string& name) {
    if (dbPlayerCharacter* character = FindCharacter(pcrID)) character->PCR_CharacterName = name;
}

void ServerData::SetCharacterSkill(int pcrID, const std::string& skill) {
    dbPlayerCharacter* character = FindCharacter(pcrID);
    if (!character) return;
    character->PCR_CharacterSkill = skill;
    // playerInfo holds a separate copy of the representative's skill, which would go stale if only
    // the character were changed.
    if (playerInfo.PLY_RepresentativeID == pcrID) playerInfo.PLY_RepresentativeSkill = skill;
}

// Returns false and leaves playerInfo untouched when the character is not in the list. The values
// copied are a snapshot, so later code that changes one of them on the character has to write
// playerInfo too, as SetCharacterSkill and UpgradeCharacter do.
bool ServerData::SetRepresentative(int pcrID) {
    const dbPlayerCharacter* character = FindCharacter(pcrID);
    if (!character) return false;
    playerInfo.PLY_RepresentativeID = pcrID;
    playerInfo.PLY_RepresentativeSkill = character->PCR_CharacterSkill;
    playerInfo.PLY_RepresentativeCharacterID = character->PCR_CharacterID;
    playerInfo.PLY_RepresentativeCharacterCurrentGrade = character->PCR_CurrentGrade;
    playerInfo.PLY_RepresentativeCharacterName = character->PCR_CharacterName;
    return true;
}

void ServerData::DeleteCharacter(int pcrID) {
    const dbPlayerCharacter* character = FindCharacter(pcrID);
    if (!character) return;
    // The representative is about to vanish from the list, so playerInfo must stop pointing at its
    // id; 0 takes its place.
    if (playerInfo.PLY_RepresentativeID == pcrID) {
        playerInfo.PLY_RepresentativeID = 0;
        playerInfo.PLY_RepresentativeSkill.clear();
        playerInfo.PLY_Icon = 0;
    }
    // The vector is contiguous, so the pointer difference is the index: the third character gives
    // 2 and begin() + 2 is erased. The pointer must not be read after this.
    PlayerCharacters.erase(PlayerCharacters.begin() + (character - PlayerCharacters.data()));
}

// ---- unlocks and slots ----

void ServerData::AddUnlockCharacter(const dbPlayerUnlockCharacter& record) {
    UnlockedCharacters.push_back(record);
    // The callback may be unset, and it runs after the insertion so that a redraw finds the new
    // entry.
    if (UIRefresh_CharCreationCharSelect) UIRefresh_CharCreationCharSelect();
}

// Changes the unlock entry alone. The total grade in playerInfo and the player's existing
// characters stay as they are; UpgradeCharacter is the method that carries a grade over to them.
void ServerData::UpdateUnlockCharacter(int characterID, int grade) {
    dbPlayerUnlockCharacter* unlock = FindBy(UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID, characterID);
    if (!unlock) return;
    unlock->PUC_CharacterGrade = grade;
    if (UIRefresh_CharCreationCharSelect) UIRefresh_CharCreationCharSelect();
}

void ServerData::UpgradeCharacter(int characterid, int grade) {
    if (dbPlayerUnlockCharacter* unlock = FindBy(UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID, characterid)) {
        // Has to come before the stored grade is overwritten, as it needs the old one. Only a rise
        // counts: going from 3 to 5 adds 2 to the total, while going from 5 to 4 adds 0 although
        // the entry still takes 4.
        playerInfo.PLY_UnlockCharacterTotalGrade += std::max(grade - unlock->PUC_CharacterGrade, 0);
        unlock->PUC_CharacterGrade = grade;
    }
    // Runs even when no unlock entry was found, since several characters can share one
    // PCR_CharacterID and each keeps its own current grade.
    for (dbPlayerCharacter& character : PlayerCharacters) {
        // Characters with a fixed grade, and those whose run has ended in one of these two ways,
        // keep the grade they have.
        if (character.PCR_CharacterID != characterid || character.PCR_FixGrade || character.FinishEndAndRedeemed() || character.FailEnd())
            continue;
        character.PCR_CurrentGrade = grade;
        if (character.PCR_ID == playerInfo.PLY_RepresentativeID) playerInfo.PLY_RepresentativeCharacterCurrentGrade = grade;
    }
}

void ServerData::AddUnlockTalent(const dbPlayerUnlockTalent& record) {
    // Counts of the same talent are merged into one entry: holding 2 and receiving 3 leaves 5.
    // Without an entry the record is copied in whole.
    if (dbPlayerUnlockTalent* unlock = FindBy(UnlockedTalents, &dbPlayerUnlockTalent::PUT_TalentID, record.PUT_TalentID))
        unlock->PUT_Count += record.PUT_Count;
    else
        UnlockedTalents.push_back(record);
    if (UIRefresh_CharCreationTalents) UIRefresh_CharCreationTalents();
}

// Worked out on each call, so nothing has to be taken back when a month card stops being active. A
// limit of 10 with a card that gives 5 yields 15, and 10 without a card.
int ServerData::GetPlayingSaveCharacterMSlotCountLimit() const {
    const dbMonthCard* card = GetActivingMonthCard();
    return playerInfo.PLY_CharacterSaveSlotLimit + (card ? card->MHC_TempPlayingSaveCharacterSlotExpand : 0);
}

// ---- friends ----

void ServerData::SetPlayerFriendshipInfos(const std::vector<dbFriendshipInfo>& friendships, const std::vector<dbPlayerInfo>& playerInfos) {
    Friendships.clear();
    for (const dbFriendshipInfo& friendship : friendships) {
        // A friendship is kept even when its player is not among playerInfos; its playerInfo then
        // stays empty and GetFriendshipInfoCollection will not find it.
        FriendshipInfoCollection& collection = Friendships.emplace_back(FriendshipInfoCollection{friendship, {}});
        auto player = std::ranges::find(playerInfos, friendship.FSI_FRDPLY_ID, &dbPlayerInfo::PLY_ID);
        if (player != playerInfos.end()) collection.playerInfo = *player;
    }
}

FriendshipInfoCollection* ServerData::GetFriendshipInfoCollection(int id) {
    // The id is the friend's player id, not an id of the friendship record. The test for
    // playerInfo must come first, because an entry may lack one.
    auto it = std::ranges::find_if(Friendships, [&](const FriendshipInfoCollection& collection) {
        return collection.playerInfo && collection.playerInfo->PLY_ID == id;
    });
    return it == Friendships.end() ? nullptr : &*it;
}

dbFriendshipInfo* ServerData::GetFriendshipInfo(int id) {
    FriendshipInfoCollection* collection = GetFriendshipInfoCollection(id);
    return collection ? &collection->friendshipInfo : nullptr;
}

void ServerData::AddFriendship(const dbFriendshipInfo& friendship, const dbPlayerInfo& player) {
    // A friend already found is replaced in place, so repeated calls for one player do not add
    // further entries.
    if (FriendshipInfoCollection* collection = GetFriendshipInfoCollection(player.PLY_ID))
        *collection = {friendship, player};
    else
        Friendships.push_back({friendship, player});
}

// Returns whether the friend was found: the pointer converts to false when it is null.
bool ServerData::UpdateFriendship(int id, FriendshipInfoStatusEnum status) {
    dbFriendshipInfo* friendship = GetFriendshipInfo(id);
    if (friendship) friendship->FSI_STATUS = status;
    return friendship;
}

bool ServerData::DeleteFriendship(int id) {
    const FriendshipInfoCollection* collection = GetFriendshipInfoCollection(id);
    // Turns the pointer into an index to erase, as DeleteCharacter does.
    if (collection) Friendships.erase(Friendships.begin() + (collection - Friendships.data()));
    return collection;
}

bool ServerData::AddFriendshipRewardRedeemCount(int id) {
    dbFriendshipInfo* friendship = GetFriendshipInfo(id);
    if (friendship) ++friendship->FSI_DailyRewardCount;
    return friendship;
}

void ServerData::AddFriendshipRewardRedeemCount(const std::vector<int>& ids) {
    // The result is ignored, so ids without a friendship are skipped. An id listed twice is
    // counted twice.
    for (int id : ids) AddFriendshipRewardRedeemCount(id);
}

bool ServerData::AddFriendshipBattleRedeemCount(int id) {
    dbFriendshipInfo* friendship = GetFriendshipInfo(id);
    if (friendship) ++friendship->FSI_DailyBattleHelperRedeemCount;
    return friendship;
}

void ServerData::AddFriendshipBattleRedeemCount(const std::vector<int>& ids) {
    for (int id : ids) AddFriendshipBattleRedeemCount(id);
}

bool ServerData::AddFriendshipBattleHelperCount(int id) {
    dbFriendshipInfo* friendship = GetFriendshipInfo(id);
    if (friendship) ++friendship->FSI_DailyBattleHelperCount;
    return friendship;
}

}  // namespace sorvane
