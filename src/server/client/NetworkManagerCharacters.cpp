#include "foundation/StringExtension.h"
#include "server/client/CharacterReplies.h"
#include "server/client/NetworkManager.h"

// Requests that create, raise and keep characters.

namespace sorvane {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

// The old-logic form of a raising request has the next code.
F WithLogic(F func, bool OldLogicVersion) { return static_cast<F>(static_cast<int>(func) + OldLogicVersion); }

}  // namespace

// ---- raising ----

void NetworkManager::CreateNewCharacter(Listener<CreateNewCharacterReplyobj> listener, int characterid, const std::string& name,
                                        const std::string& setting, int Skill, bool ShowGuide) {
    Send(std::move(listener), F::CreateNewCharacter, {characterid, UTF8Encode(name), JsonArgument(setting), Skill, ShowGuide ? "1" : ""});
}
void NetworkManager::GetCharacterList(Listener<GetCharacterListReplyObj> listener) { Send(std::move(listener), F::GetCharacterList); }
void NetworkManager::UpdateCharacterAction(Listener<UpdateCharacter_Breed_ActionReplyobj> listener, int PCR_ID, const std::string& action,
                                           int LogicVersion, bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed, OldLogicVersion), {PCR_ID, JsonArgument(action), LogicVersion});
}
void NetworkManager::UpdateCharacterBattleEnd_Breed(Listener<UpdateCharacterBattleEnd_BreedActionReply> listener, int PCR_ID,
                                                    const std::string& action, int CurrentActionCount, int LogicVersion,
                                                    bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterBattleEnd_Breed, OldLogicVersion),
         {PCR_ID, JsonArgument(action), CurrentActionCount, LogicVersion});
}
void NetworkManager::CharacterBreedFail(Listener<CharacterBreedFail_Replyobj> listener, int character) {
    Send(std::move(listener), F::CharacterBreedFail, {character});
}
void NetworkManager::CharacterBreedFail_Continue(Listener<CharacterBreedFail_ContinueReplyobj> listener, int character, int LogicVersion,
                                                 bool /*OldLogicVersion*/) {
    Send(std::move(listener), F::CharacterBreedFail_Continue, {character, LogicVersion});
}
void NetworkManager::CharacterBreedEnd(Listener<CharacterBreedEndReplyobj> listener, int character) {
    Send(std::move(listener), F::CharacterBreedEnd, {character});
}
void NetworkManager::UpdateCharacterAction_Breed_RefreshEvent(Listener<UpdateCharacterAction_Breed_RefreshEvent_Replyobj> listener,
                                                              int PCR_ID, const std::string& action, bool UseGold, int LogicVersion,
                                                              bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RefreshEvent, OldLogicVersion),
         {PCR_ID, JsonArgument(action), LogicVersion, UseGold});
}
void NetworkManager::UpdateCharacterAction_Breed_RefreshEventSelection(
    Listener<UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj> listener, int PCR_ID, const std::string& action, bool UseGold,
    int LogicVersion, bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RefreshEventSelection, OldLogicVersion),
         {PCR_ID, JsonArgument(action), LogicVersion, UseGold});
}
void NetworkManager::UpdateCharacterAction_Breed_RestartBattle(Listener<UpdateCharacterAction_Breed_RestartBattle_Replyobj> listener,
                                                               int PCR_ID, const std::string& action, bool UseGold, int LogicVersion,
                                                               bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RestartBattle, OldLogicVersion),
         {PCR_ID, JsonArgument(action), LogicVersion, UseGold});
}
void NetworkManager::UseItem_Breed(Listener<UseItem_RreedReplyObj> listener, int item_id, int amount, int PCR_ID, int CurrentActionCount,
                                   int LogicVersion, bool oldversion) {
    Send(std::move(listener), WithLogic(F::UseItem_Breed, oldversion), {item_id, amount, PCR_ID, CurrentActionCount, LogicVersion});
}

// ---- keeping characters ----

void NetworkManager::GetOtherPlayerCharacter(Listener<GetOtherPlayerCharacterReplyobj> listener, int Other_ply_id, int PCR_ID) {
    Send(std::move(listener), F::GetOtherPlayerCharacter, {Other_ply_id, PCR_ID});
}
void NetworkManager::SetRepresentativeCharacter(Listener<SetRepresentativeCharacterReplyobj> listener, int PCR_ID,
                                                const std::string& Skill) {
    Send(std::move(listener), F::SetRepresentativeCharacter, {PCR_ID, Skill});
}
void NetworkManager::SetCharacterSkill(Listener<BaseReplyObj> listener, int PCR_ID, const std::string& Skill) {
    Send(std::move(listener), F::SetCharacterSkill, {PCR_ID, Skill},
         [=, this](const auto&) { serverData.SetCharacterSkill(PCR_ID, Skill); });
}
void NetworkManager::DeleteCharacter(Listener<BaseReplyObj> listener, int PCR_ID) {
    Send(std::move(listener), F::DeleteCharacter, {PCR_ID}, [=, this](const auto&) { serverData.DeleteCharacter(PCR_ID); });
}
void NetworkManager::GetUnlockedCharacters(Listener<GetUnlockCharactersReplyObj> listener) {
    Send(std::move(listener), F::GetUnlockedCharacters);
}
void NetworkManager::UpgradeCharacter(Listener<UpgradeCharacterReplyObj> listener, int character) {
    Send(std::move(listener), F::UpgradeCharacter, {character});
}
void NetworkManager::GetUnlockedTalents(Listener<GetUnlockTalentsReplyObj> listener) { Send(std::move(listener), F::GetUnlockedTalents); }
void NetworkManager::ExpandPlayerCharacterSlot_ByItem(Listener<ExpandPlayerCharacterSlot_ByItemReplyObj> listener) {
    Send(std::move(listener), F::ExpandPlayerCharacterSlot_ByItem);
}
void NetworkManager::ChangePlayerCharacterName_ByItem(Listener<ChangePlayerCharacterName_ByItemReplyobj> listener, int PCR_ID,
                                                      const std::string& NewName) {
    Send(std::move(listener), F::ChangePlayerCharacterName_ByItem, {PCR_ID, UTF8Encode(NewName)});
}

// ---- what the replies hold and change ----

const RecordInfo& RecordOf(const Reply_CharacterBreedData*) {
    using R = Reply_CharacterBreedData;
    static const RecordInfo info = Record<R>(  //
        "Reply_CharacterBreedData",            //
        {
            {"PI", &R::PCR_ID},
            Member("PCD", &R::PCR_CharacterData).SkipEmpty(),
            Member("PCBD", &R::PCR_CharacterBattleData).SkipEmpty(),
            {"AC", &R::success_actioncount},
            Member("SE", &R::StatusEnum).SkipAbsent(),
            Member("PSK", &R::PCR_Skill).SkipAbsent(),
            {"PartUpdate", &R::PartUpdate},
            Member("UFG", &R::UpdatedFieldGuide).SkipEmpty(),
            {"cAJ", &R::clientActionsJson},
            Member("ST", &R::Stamina_ticks).SkipAbsent(),
            Member("SA", &R::Stamina_addon).SkipAbsent(),
            Member("EK", &R::EnemyKillRecords).SkipEmpty(),
        });
    return info;
}

void Reply_CharacterBreedData::UpdateToServerData(ServerData& serverData) const {
    if (StatusEnum)
        serverData.UpdateCharacter(PCR_ID, PCR_CharacterData, PCR_CharacterBattleData, *StatusEnum);
    else
        serverData.UpdateCharacter(PCR_ID, PCR_CharacterData, PCR_CharacterBattleData);
    if (PCR_Skill) serverData.SetCharacterSkill(PCR_ID, *PCR_Skill);
    serverData.AddCharacterActionCount(PCR_ID, success_actioncount);
    serverData.ProcessBreedFieldGuide(UpdatedFieldGuide);
    if (Stamina_ticks) serverData.SyncStamina(DateTime{*Stamina_ticks}, Stamina_addon.value_or(0));
}

void CreateNewCharacterReplyobj::ParseStringArray(ReplyFields& fields) {
    std::vector<int> learned;
    PLY_RepresentativeID = fields.IntOrZero();
    fields.Read(CharacterData, learned);
    Then([this, learned](ServerData& data) {
        data.AddCharacter(CharacterData);
        data.SetRepresentative(PLY_RepresentativeID);
        data.AddNewMartialArt_Learned(learned);
    });
}

void UpdateCharacter_Breed_ActionReplyobj::ParseStringArray(ReplyFields& fields) {
    PCR_ID = fields.IntOrZero();
    fields.Read(breedData);
    Then([this](ServerData& data) { breedData.UpdateToServerData(data); });
}

void UpdateCharacterBattleEnd_BreedActionReply::ParseStringArray(ReplyFields& fields) {
    PCR_ID = fields.IntOrZero();
    fields.Read(breedData, win, battleHelperFrdID);
    Then([this](ServerData& data) {
        data.AddFriendshipBattleHelperCount(battleHelperFrdID);
        breedData.UpdateToServerData(data);
        data.ProcessBreedFieldGuide_BattleNPCRecord(breedData.EnemyKillRecords, win);
    });
}

void CharacterBreedFail_Replyobj::ParseStringArray(ReplyFields& fields) {
    PCR_ID = fields.IntOrZero();
    Then([this](ServerData& data) { data.UpdateCharacter(PCR_ID, PCRStatusEnum::FailEnd); });
}

void CharacterBreedFail_ContinueReplyobj::ParseStringArray(ReplyFields& fields) {
    PCR_ID = fields.IntOrZero();
    costtype = static_cast<PCRContinueCost>(fields.IntOrZero());
    fields.Read(CurrentCurrencyRemain);
    Then([this](ServerData& data) { data.SyncNetworkItemAmount(CurrentCurrencyRemain); });
    fields.Read(breedData);
    Then([this](ServerData& data) { breedData.UpdateToServerData(data); });
}

void CharacterBreedEndReplyobj::ParseStringArray(ReplyFields& fields) {
    PCR_ID = fields.IntOrZero();
    fields.Read(PCRStatusEnum, Reward);
    Then([this](ServerData& data) {
        data.ProcessNetworkItem(Reward.GetProcessedItem(false));
        data.UpdateCharacter(PCR_ID, PCRStatusEnum);
    });
}

void UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj::ParseStringArray(ReplyFields& fields) {
    PCR_ID = fields.IntOrZero();
    fields.Read(breedData);
    Then([this](ServerData& data) { breedData.UpdateToServerData(data); });
    ReadAdverts(fields, adsReplyObj);
}

void UpdateCharacterAction_Breed_RefreshEvent_Replyobj::ParseStringArray(ReplyFields& fields) {
    fields.Need(3);
    UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj::ParseStringArray(fields);
}

void UpdateCharacterAction_Breed_RestartBattle_Replyobj::ParseStringArray(ReplyFields& fields) {
    fields.Read(PCR_ID);
    ReadAdverts(fields, adsReplyobj);
}

void ChangePlayerCharacterName_ByItemReplyobj::ParseStringArray(ReplyFields& fields) {
    std::string_view name;
    fields.Read(PCR_ID, name);
    new_Name = TryUTF8Decode(name, name);
    Then([this](ServerData& data) { data.SetCharacterName(PCR_ID, new_Name); });
}

}  // namespace sorvane
