#pragma once

#include "model/BattleResult.h"
#include "model/DATAPART_CSV.h"
#include "model/PCRStatusEnum.h"
#include "model/ValuePair.h"
#include "server/client/BaseReplyObj.h"
#include "server/records/AdvertRecords.h"
#include "server/records/CharacterRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// Replies to the requests that create, raise and keep characters.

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
const RecordInfo& RecordOf(const Reply_CharacterBreedData*);

// ---- raising ----

struct CreateNewCharacterReplyobj : BaseReplyObj {
    int PLY_RepresentativeID = 0;
    dbPlayerCharacter CharacterData;

    void ParseStringArray(ReplyFields& fields) override;
};

struct CharacterList {
    std::vector<dbPlayerCharacter> CharacterDatas;

    void UpdateToServerData(ServerData& data) const { data.SetCharacterList(CharacterDatas); }
};
struct GetCharacterListReplyObj : ReplyOf<CharacterList> {};

struct UpdateCharacter_Breed_ActionReplyobj : BaseReplyObj {
    int PCR_ID = 0;
    Reply_CharacterBreedData breedData;

    void ParseStringArray(ReplyFields& fields) override;
};

struct UpdateCharacterBattleEnd_BreedActionReply : BaseReplyObj {
    int PCR_ID = 0;
    Reply_CharacterBreedData breedData;
    bool win = false;
    int battleHelperFrdID = 0;

    const std::vector<EnemyKillRecord>& DefeatedOpponents() const { return breedData.EnemyKillRecords; }

    void ParseStringArray(ReplyFields& fields) override;
};

struct CharacterBreedFail_Replyobj : BaseReplyObj {
    int PCR_ID = 0;

    void ParseStringArray(ReplyFields& fields) override;
};

SORVANE_ENUM(PCRContinueCost, Gold = 0, Item = 1, Ads = 2)

struct CharacterBreedFail_ContinueReplyobj : BaseReplyObj {
    int PCR_ID = 0;
    PCRContinueCost costtype{};
    std::vector<NetworkItem> CurrentCurrencyRemain;
    Reply_CharacterBreedData breedData;

    void ParseStringArray(ReplyFields& fields) override;
};

struct CharacterBreedEndReplyobj : BaseReplyObj {
    int PCR_ID = 0;
    sorvane::PCRStatusEnum PCRStatusEnum{};
    RedeemRewardResult Reward;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- retries that an advert or gold pays for ----

struct UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj : BaseReplyObj {
    int PCR_ID = 0;
    Reply_CharacterBreedData breedData;
    GemeralAds_Replyobj adsReplyObj;

    void ParseStringArray(ReplyFields& fields) override;
};

struct UpdateCharacterAction_Breed_RefreshEvent_Replyobj : UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj {
    void ParseStringArray(ReplyFields& fields) override;
};

struct UpdateCharacterAction_Breed_RestartBattle_Replyobj : BaseReplyObj {
    int PCR_ID = 0;
    GemeralAds_Replyobj adsReplyobj;

    void ParseStringArray(ReplyFields& fields) override;
};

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
    int PLY_RepresentativeID = 0;

    void UpdateToServerData(ServerData& data) const { data.SetRepresentative(PLY_RepresentativeID); }
};
struct SetRepresentativeCharacterReplyobj : ReplyOf<NewRepresentative> {};

struct GetOtherPlayerCharacterReplyobj : BaseReplyObj {
    dbPlayerCharacter OtherPlayer_CharacterData;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(OtherPlayer_CharacterData); }
};

struct ExpandedSlots {
    dbPlayerItem costAfter;
    int NewCompleteCharacterSlotAmount = 0;

    void UpdateToServerData(ServerData& data) const {
        data.SyncCompleteCharacterSlotCountLimit(NewCompleteCharacterSlotAmount);
        data.SyncPlayerItemAmount(costAfter);
    }
};
struct ExpandPlayerCharacterSlot_ByItemReplyObj : ReplyOf<ExpandedSlots> {};

struct ChangePlayerCharacterName_ByItemReplyobj : BaseReplyObj {
    int PCR_ID = 0;
    std::string new_Name;

    void ParseStringArray(ReplyFields& fields) override;
};

struct UsedItem {
    int Item_ID = 0, Item_RemainAmount = 0;
    int PCR_ID = 0;
    Reply_CharacterBreedData breedData;

    void UpdateToServerData(ServerData& data) const {
        breedData.UpdateToServerData(data);
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
    }
};
struct UseItem_RreedReplyObj : ReplyOf<UsedItem> {};

}  // namespace sorvane
