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
    Send(std::move(listener), F::CreateNewCharacter,
         CreateNewCharacterRequest{.CharacterID = characterid, .Name = name, .Setting = setting, .Skill = Skill, .ShowGuide = ShowGuide});
}
void NetworkManager::GetCharacterList(Listener<GetCharacterListReplyObj> listener) { Send(std::move(listener), F::GetCharacterList); }
void NetworkManager::UpdateCharacterAction(Listener<UpdateCharacter_Breed_ActionReplyobj> listener, int PCR_ID, const std::string& action,
                                           int LogicVersion, bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed, OldLogicVersion),
         UpdateCharacterActionRequest{.PCR_ID = PCR_ID, .Session = action, .LogicVersion = LogicVersion});
}
void NetworkManager::UpdateCharacterBattleEnd_Breed(Listener<UpdateCharacterBattleEnd_BreedActionReply> listener, int PCR_ID,
                                                    const std::string& action, int CurrentActionCount, int LogicVersion,
                                                    bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterBattleEnd_Breed, OldLogicVersion),
         UpdateCharacterBattleEndRequest{
             .PCR_ID = PCR_ID, .Battle = action, .CurrentActionCount = CurrentActionCount, .LogicVersion = LogicVersion});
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
         RetryRequest{.PCR_ID = PCR_ID, .Session = action, .LogicVersion = LogicVersion, .UseGold = UseGold});
}
void NetworkManager::UpdateCharacterAction_Breed_RefreshEventSelection(
    Listener<UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj> listener, int PCR_ID, const std::string& action, bool UseGold,
    int LogicVersion, bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RefreshEventSelection, OldLogicVersion),
         RetryRequest{.PCR_ID = PCR_ID, .Session = action, .LogicVersion = LogicVersion, .UseGold = UseGold});
}
void NetworkManager::UpdateCharacterAction_Breed_RestartBattle(Listener<UpdateCharacterAction_Breed_RestartBattle_Replyobj> listener,
                                                               int PCR_ID, const std::string& action, bool UseGold, int LogicVersion,
                                                               bool OldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RestartBattle, OldLogicVersion),
         RetryRequest{.PCR_ID = PCR_ID, .Session = action, .LogicVersion = LogicVersion, .UseGold = UseGold});
}
void NetworkManager::UseItem_Breed(Listener<UseItem_RreedReplyObj> listener, int item_id, int amount, int PCR_ID, int CurrentActionCount,
                                   int LogicVersion, bool oldversion) {
    Send(std::move(listener), WithLogic(F::UseItem_Breed, oldversion),
         UseItemRequest{.Item_ID = item_id,
                        .Amount = amount,
                        .PCR_ID = PCR_ID,
                        .CurrentActionCount = CurrentActionCount,
                        .LogicVersion = LogicVersion});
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
void NetworkManager::BuyTalents(Listener<BuyUnlockTalentsReplyObj> listener, int Talents) {
    Send(std::move(listener), F::BuyTalent, {Talents});
}
void NetworkManager::ExpandPlayerCharacterSlot_ByItem(Listener<ExpandPlayerCharacterSlot_ByItemReplyObj> listener) {
    Send(std::move(listener), F::ExpandPlayerCharacterSlot_ByItem);
}
void NetworkManager::ChangePlayerCharacterName_ByItem(Listener<ChangePlayerCharacterName_ByItemReplyobj> listener, int PCR_ID,
                                                      const std::string& NewName) {
    Send(std::move(listener), F::ChangePlayerCharacterName_ByItem, {PCR_ID, EncodedText(NewName)});
}

// ---- what a session brought ----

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

}  // namespace sorvane
