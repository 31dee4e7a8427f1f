/*
 * Describes, as plain structs, the messages for creating, raising and ending characters, and what
 * their answers change in the cache. ReplyOf reads the parts in the order listed; once a part is
 * read, its UpdateToServerData, if it has one, is written down as a step, and ApplyTo runs the
 * steps later in the same order. Reply_CharacterBreedData is the result that several answers
 * share, and the structs around it hand it on to the cache. Moving, adding or removing a member
 * changes the message, so client and server must change together.
 */
#pragma once

#include "model/BattleResult.h"
#include "model/DATAPART_CSV.h"
#include "model/PCRStatusEnum.h"
#include "model/ValuePair.h"
#include "server/client/AdvertUse.h"
#include "server/records/CharacterRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// What the requests that create, raise and keep characters ask and answer. The members of these structs travel in their order.

namespace sorvane {

// What the server made of the actions of a raising session. Texts that didn't change are empty.
struct Reply_CharacterBreedData {
    int PCR_ID = 0;
    std::string PCR_CharacterData;        // JSON of CharDataRaw
    std::string PCR_CharacterBattleData;  // JSON of CombatCharData
    int success_actioncount = 0;          // actions accepted
    std::optional<PCRStatusEnum> StatusEnum;
    std::optional<std::string> PCR_Skill;
    OrderedMap<DATAPART_CSV, int> PartUpdate;  // the part of each table that has changed
    std::vector<ValuePair> UpdatedFieldGuide;
    std::string clientActionsJson;  // what to play back
    std::optional<int64_t> Stamina_ticks;
    std::optional<int> Stamina_addon;
    std::vector<EnemyKillRecord> EnemyKillRecords;

    void UpdateToServerData(ServerData& serverData) const;
};
// ForEachField does not split a record: with this description the whole struct takes one field of
// a message, as JSON.
const RecordInfo& RecordOf(const Reply_CharacterBreedData*);

// ---- raising ----

struct CreateNewCharacterRequest {
    int CharacterID = 0;
    // A name may contain a mark of the protocol; as hexadecimal text it cannot split the message.
    EncodedText Name;
    JsonText Setting;  // the talents
    int Skill = 0;
    Tick ShowGuide;
};
struct CreatedCharacter {
    // An empty field reads as 0, and SetRepresentative is then called with 0.
    OrZero<int> PLY_RepresentativeID;
    dbPlayerCharacter CharacterData;
    std::vector<int> MartialArts;  // new to the player

    void UpdateToServerData(ServerData& data) const {
        data.AddCharacter(CharacterData);
        data.SetRepresentative(PLY_RepresentativeID);
        data.AddNewMartialArt_Learned(MartialArts);
    }
};
struct CreateNewCharacterReplyobj : ReplyOf<CreatedCharacter> {};

struct CharacterList {
    std::vector<dbPlayerCharacter> CharacterDatas;

    void UpdateToServerData(ServerData& data) const { data.SetCharacterList(CharacterDatas); }
};
struct GetCharacterListReplyObj : ReplyOf<CharacterList> {};

struct UpdateCharacterActionRequest {
    int PCR_ID = 0;
    JsonText Session;  // CharGameSession
    int LogicVersion = 0;
};
struct SyncedSession {
    OrZero<int> PCR_ID;
    Reply_CharacterBreedData breedData;

    void UpdateToServerData(ServerData& data) const { breedData.UpdateToServerData(data); }
};
struct UpdateCharacter_Breed_ActionReplyobj : ReplyOf<SyncedSession> {};

struct UpdateCharacterBattleEndRequest {
    int PCR_ID = 0;
    JsonText Battle;  // BattleResult
    int CurrentActionCount = 0;
    int LogicVersion = 0;
};
struct ReportedBattle {
    OrZero<int> PCR_ID;
    Reply_CharacterBreedData breedData;
    bool win = false;
    int battleHelperFrdID = 0;

    const std::vector<EnemyKillRecord>& DefeatedOpponents() const { return breedData.EnemyKillRecords; }

    void UpdateToServerData(ServerData& data) const {
        // The daily count rises only when AddFriendshipBattleHelperCount returns true for this
        // helper.
        if (data.AddFriendshipBattleHelperCount(battleHelperFrdID)) ++data.playerInfo.PLY_DailyBattleHelperCount;
        breedData.UpdateToServerData(data);
        // Called for lost battles too; win tells them apart.
        data.ProcessBreedFieldGuide_BattleNPCRecord(breedData.EnemyKillRecords, win);
    }
};
struct UpdateCharacterBattleEnd_BreedActionReply : ReplyOf<ReportedBattle> {};

struct GivenUpCharacter {
    // OrZero covers an empty field among others, not a missing one: an empty payload has no fields
    // at all, so reading it throws instead of giving 0.
    OrZero<int> PCR_ID;

    // The message carries no status; FailEnd is implied by the answer itself.
    void UpdateToServerData(ServerData& data) const { data.UpdateCharacter(PCR_ID, PCRStatusEnum::FailEnd); }
};
struct CharacterBreedFail_Replyobj : ReplyOf<GivenUpCharacter> {};

SORVANE_ENUM(PCRContinueCost, Gold = 0, Item = 1, Ads = 2)

struct PaidContinuation {
    OrZero<int> PCR_ID;
    // Travels as a number. An empty field, or a name such as Item, is no number and reads as 0,
    // which is Gold.
    OrZero<PCRContinueCost> costtype;
    std::vector<NetworkItem> CurrentCurrencyRemain;

    void UpdateToServerData(ServerData& data) const { data.SyncNetworkItemAmount(CurrentCurrencyRemain); }
};
struct ContinuedSession {
    Reply_CharacterBreedData breedData;

    void UpdateToServerData(ServerData& data) const { breedData.UpdateToServerData(data); }
};
// Two parts, so two steps: when breedData cannot be read, the step that syncs the currencies is
// already written down and stays.
struct CharacterBreedFail_ContinueReplyobj : ReplyOf<PaidContinuation, ContinuedSession> {};

struct EndedCharacter {
    OrZero<int> PCR_ID;
    // The type is qualified because the member takes over its name; from here on, the plain name
    // means the member inside this struct.
    sorvane::PCRStatusEnum PCRStatusEnum{};
    RedeemRewardResult Reward;

    void UpdateToServerData(ServerData& data) const {
        data.ProcessNetworkItem(Reward.GetProcessedItem(false));
        data.UpdateCharacter(PCR_ID, PCRStatusEnum);
    }
};
struct CharacterBreedEndReplyobj : ReplyOf<EndedCharacter> {};

// ---- retries that an advert or gold pays for ----

struct RetryRequest {
    int PCR_ID = 0;
    // An empty text still keeps its place between the marks. PCR_ID 7, no session, version 3 and
    // gold give the fields "7", "", "3" and "1"; without the empty one, the version would be read
    // as the session.
    JsonText Session;  // empty for a battle
    int LogicVersion = 0;
    bool UseGold = false;
};
// All fields are counted before the first is read, so an answer without its advert part leaves the
// session as it was. Only the number of fields is checked: one that is there but malformed throws
// later, when earlier parts have written their steps.
struct UpdateCharacterAction_Breed_RefreshEvent_Replyobj : WholeReplyOf<SyncedSession, AdvertUse> {};
// Not counted beforehand: the session's step stays even when the advert part is missing.
struct UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj : ReplyOf<SyncedSession, AdvertUse> {};

struct RestartedBattle {
    int PCR_ID = 0;
    // Reading the advert part uses up all fields that are left, so it must stay the last member.
    GemeralAds_Replyobj adsReplyobj;

    void UpdateToServerData(ServerData& data) const { data.UpdateAds(adsReplyobj); }
};
struct UpdateCharacterAction_Breed_RestartBattle_Replyobj : ReplyOf<RestartedBattle> {};

// ---- outside a session ----

struct UnlockedCharacterList {
    std::vector<dbPlayerUnlockCharacter> unlockedCharacters;

    void UpdateToServerData(ServerData& data) const { data.SetUnlockCharacterList(unlockedCharacters); }
};
struct GetUnlockCharactersReplyObj : ReplyOf<UnlockedCharacterList> {};

struct UnlockedTalentList {
    std::vector<dbPlayerUnlockTalent> unlockTalents;

    void UpdateToServerData(ServerData& data) const { data.SetUnlockTalentsList(unlockTalents); }
};
struct GetUnlockTalentsReplyObj : ReplyOf<UnlockedTalentList> {};

struct UpgradedCharacter {
    int CharacterID = 0;
    int Grade = 0;
    int chipRequire = 0;
    int goldRequire = 0;
    NetworkItem chipAfter;  // the balances after the upgrade
    int goldAfter = 0, freegoldAfter = 0;

    // Decides whether the gold balances count. With goldRequire 500, goldAfter 200 and
    // freegoldAfter 0, the cache is given 200 and 0; with goldRequire 0 both balances are ignored,
    // though their fields must still be there and be numbers.
    bool UsedGold() const { return goldRequire > 0; }

    void UpdateToServerData(ServerData& data) const {
        data.UpgradeCharacter(CharacterID, Grade);
        data.SyncNetworkItemAmount(chipAfter);
        if (!UsedGold()) return;
        data.SetGold(goldAfter);
        data.SetFreeGold(freegoldAfter);
    }
};
struct UpgradeCharacterReplyObj : ReplyOf<UpgradedCharacter> {};

struct NewRepresentative {
    // A plain int, unlike in CreatedCharacter: an empty field is no number here and makes reading
    // throw.
    int PLY_RepresentativeID = 0;

    void UpdateToServerData(ServerData& data) const { data.SetRepresentative(PLY_RepresentativeID); }
};
struct SetRepresentativeCharacterReplyobj : ReplyOf<NewRepresentative> {};

// Without an UpdateToServerData no step is written down. The character stays in the reply, and
// whoever asked takes it from there.
struct OthersCharacter {
    dbPlayerCharacter OtherPlayer_CharacterData;
};
struct GetOtherPlayerCharacterReplyobj : ReplyOf<OthersCharacter> {};

struct ExpandedSlots {
    dbPlayerItem costAfter;
    int NewCompleteCharacterSlotAmount = 0;

    void UpdateToServerData(ServerData& data) const {
        data.SyncCompleteCharacterSlotCountLimit(NewCompleteCharacterSlotAmount);
        data.SyncPlayerItemAmount(costAfter);
    }
};
struct ExpandPlayerCharacterSlot_ByItemReplyObj : ReplyOf<ExpandedSlots> {};

struct RenamedCharacter {
    int PCR_ID = 0;
    EncodedText new_Name;

    void UpdateToServerData(ServerData& data) const { data.SetCharacterName(PCR_ID, new_Name); }
};
struct ChangePlayerCharacterName_ByItemReplyobj : ReplyOf<RenamedCharacter> {};

struct UseItemRequest {
    int Item_ID = 0, Amount = 0;
    int PCR_ID = 0;
    int CurrentActionCount = 0;
    int LogicVersion = 0;
};
struct UsedItem {
    int Item_ID = 0, Item_RemainAmount = 0;
    int PCR_ID = 0;
    Reply_CharacterBreedData breedData;

    void UpdateToServerData(ServerData& data) const {
        breedData.UpdateToServerData(data);
        // Hands over what is left by the server's count, so nothing is subtracted on the client.
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
    }
};
struct UseItem_RreedReplyObj : ReplyOf<UsedItem> {};

// ---- without a caller ----

struct BoughtTalent {
    dbPlayerUnlockTalent Talent;

    // Adds a single record, while UnlockedTalentList hands over a whole list.
    void UpdateToServerData(ServerData& data) const { data.AddUnlockTalent(Talent); }
};
struct BuyUnlockTalentsReplyObj : ReplyOf<BoughtTalent> {};

struct BoughtCharacter {
    dbPlayerUnlockCharacter Character;

    void UpdateToServerData(ServerData& data) const { data.AddUnlockCharacter(Character); }
};
struct BuyCharacterReplyObj : ReplyOf<BoughtCharacter> {};

}  // namespace sorvane
