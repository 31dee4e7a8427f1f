/*
 * Turns operations on characters into requests, and describes how the data of a raising session is
 * read and put into the cache. Raising requests that exist in two forms choose their code with
 * WithLogic and send the logic version along in both. Where the reply type is the plain
 * BaseReplyObj, the method passes Send a step that repeats the change in serverData from its own
 * arguments. Session data takes another path: RecordOf maps the short keys to members, and
 * UpdateToServerData applies those members to one character, the field guide and the stamina.
 */
#include "foundation/StringExtension.h"
#include "model/APIRequestFunc.h"
#include "server/client/CharacterReplies.h"
#include "server/client/NetworkManager.h"

// Requests that create, raise and keep characters.

namespace sorvane {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

// The old-logic form of a raising request has the next code.
F WithLogic(F func, bool oldLogicVersion) { return static_cast<F>(static_cast<int>(func) + oldLogicVersion); }

}  // namespace

// ---- raising ----

void NetworkManager::CreateNewCharacter(Listener<CreateNewCharacterReplyobj> listener, int characterid, const std::string& name,
                                        const std::string& setting, int skill, bool showGuide) {
    // Fields are set by name because ids and skill are all int and the two texts are alike; by
    // position, a swap would go unnoticed.
    Send(std::move(listener), F::CreateNewCharacter,
         CreateNewCharacterRequest{.CharacterID = characterid, .Name = name, .Setting = setting, .Skill = skill, .ShowGuide = showGuide});
}
void NetworkManager::GetCharacterList(Listener<GetCharacterListReplyObj> listener) { Send(std::move(listener), F::GetCharacterList); }
void NetworkManager::UpdateCharacterAction(Listener<UpdateCharacter_Breed_ActionReplyobj> listener, int pcrID, const std::string& action,
                                           int logicVersion, bool oldLogicVersion) {
    // WithLogic adds the flag as 0 or 1: false keeps this code, true gives the one right after it.
    // The enumeration must therefore keep both forms next to each other, and a code put between
    // them would be sent in place of the old-logic form.
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed, oldLogicVersion),
         UpdateCharacterActionRequest{.PCR_ID = pcrID, .Session = action, .LogicVersion = logicVersion});
}
void NetworkManager::UpdateCharacterBattleEnd_Breed(Listener<UpdateCharacterBattleEnd_BreedActionReply> listener, int pcrID,
                                                    const std::string& action, int currentActionCount, int logicVersion,
                                                    bool oldLogicVersion) {
    // The battle result goes into Battle, not Session, and the action count travels beside it as a
    // value of its own.
    Send(std::move(listener), WithLogic(F::UpdateCharacterBattleEnd_Breed, oldLogicVersion),
         UpdateCharacterBattleEndRequest{
             .PCR_ID = pcrID, .Battle = action, .CurrentActionCount = currentActionCount, .LogicVersion = logicVersion});
}
void NetworkManager::CharacterBreedFail(Listener<CharacterBreedFail_Replyobj> listener, int character) {
    Send(std::move(listener), F::CharacterBreedFail, {character});
}
void NetworkManager::CharacterBreedFail_Continue(Listener<CharacterBreedFail_ContinueReplyobj> listener, int character, int logicVersion,
                                                 bool /*OldLogicVersion*/) {
    // The flag has no effect, and WithLogic must not be used here: with true it would send
    // whatever code comes next. The logic version still goes out as the second argument.
    Send(std::move(listener), F::CharacterBreedFail_Continue, {character, logicVersion});
}
void NetworkManager::CharacterBreedEnd(Listener<CharacterBreedEndReplyobj> listener, int character) {
    Send(std::move(listener), F::CharacterBreedEnd, {character});
}
void NetworkManager::UpdateCharacterAction_Breed_RefreshEvent(Listener<UpdateCharacterAction_Breed_RefreshEvent_Replyobj> listener,
                                                              int pcrID, const std::string& action, bool useGold, int logicVersion,
                                                              bool oldLogicVersion) {
    // This request and the two after it share RetryRequest and differ only in their code. The
    // choice of gold is merely passed on; no balance is looked at and nothing is deducted here.
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RefreshEvent, oldLogicVersion),
         RetryRequest{.PCR_ID = pcrID, .Session = action, .LogicVersion = logicVersion, .UseGold = useGold});
}
void NetworkManager::UpdateCharacterAction_Breed_RefreshEventSelection(
    Listener<UpdateCharacterAction_Breed_RefreshEventSelection_Replyobj> listener, int pcrID, const std::string& action, bool useGold,
    int logicVersion, bool oldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RefreshEventSelection, oldLogicVersion),
         RetryRequest{.PCR_ID = pcrID, .Session = action, .LogicVersion = logicVersion, .UseGold = useGold});
}
void NetworkManager::UpdateCharacterAction_Breed_RestartBattle(Listener<UpdateCharacterAction_Breed_RestartBattle_Replyobj> listener,
                                                               int pcrID, const std::string& action, bool useGold, int logicVersion,
                                                               bool oldLogicVersion) {
    Send(std::move(listener), WithLogic(F::UpdateCharacterAction_Breed_RestartBattle, oldLogicVersion),
         RetryRequest{.PCR_ID = pcrID, .Session = action, .LogicVersion = logicVersion, .UseGold = useGold});
}
void NetworkManager::UseItem_Breed(Listener<UseItem_RreedReplyObj> listener, int itemID, int amount, int pcrID, int currentActionCount,
                                   int logicVersion, bool oldversion) {
    // The amount goes out unchecked by this method, and the cached items are not touched before
    // the reply.
    Send(std::move(listener), WithLogic(F::UseItem_Breed, oldversion),
         UseItemRequest{
             .Item_ID = itemID, .Amount = amount, .PCR_ID = pcrID, .CurrentActionCount = currentActionCount, .LogicVersion = logicVersion});
}

// ---- keeping characters ----

void NetworkManager::GetOtherPlayerCharacter(Listener<GetOtherPlayerCharacterReplyobj> listener, int otherPlyID, int pcrID) {
    // These arguments have no names, so their position is their meaning: first the other player,
    // then the character. Both are int, and the compiler would accept them reversed.
    Send(std::move(listener), F::GetOtherPlayerCharacter, {otherPlyID, pcrID});
}
void NetworkManager::SetRepresentativeCharacter(Listener<SetRepresentativeCharacterReplyobj> listener, int pcrID,
                                                const std::string& skill) {
    Send(std::move(listener), F::SetRepresentativeCharacter, {pcrID, skill});
}
void NetworkManager::SetCharacterSkill(Listener<BaseReplyObj> listener, int pcrID, const std::string& skill) {
    // The step keeps copies of the id and the text, since it runs in a later frame when the
    // caller's string may be gone. Session data reaches the same setter through
    // UpdateToServerData.
    Send(std::move(listener), F::SetCharacterSkill, {pcrID, skill}, [=, this](const auto&) { serverData.SetCharacterSkill(pcrID, skill); });
}
void NetworkManager::DeleteCharacter(Listener<BaseReplyObj> listener, int pcrID) {
    // The character leaves the cache only once the server has agreed, so after a failure it is
    // still listed.
    Send(std::move(listener), F::DeleteCharacter, {pcrID}, [=, this](const auto&) { serverData.DeleteCharacter(pcrID); });
}
void NetworkManager::GetUnlockedCharacters(Listener<GetUnlockCharactersReplyObj> listener) {
    Send(std::move(listener), F::GetUnlockedCharacters);
}
void NetworkManager::UpgradeCharacter(Listener<UpgradeCharacterReplyObj> listener, int character) {
    Send(std::move(listener), F::UpgradeCharacter, {character});
}
void NetworkManager::GetUnlockedTalents(Listener<GetUnlockTalentsReplyObj> listener) { Send(std::move(listener), F::GetUnlockedTalents); }
void NetworkManager::BuyTalents(Listener<BuyUnlockTalentsReplyObj> listener, int talents) {
    Send(std::move(listener), F::BuyTalent, {talents});
}
void NetworkManager::ExpandPlayerCharacterSlot_ByItem(Listener<ExpandPlayerCharacterSlot_ByItemReplyObj> listener) {
    // No arguments go along: the request names neither an item nor an amount.
    Send(std::move(listener), F::ExpandPlayerCharacterSlot_ByItem);
}
void NetworkManager::ChangePlayerCharacterName_ByItem(Listener<ChangePlayerCharacterName_ByItemReplyobj> listener, int pcrID,
                                                      const std::string& newName) {
    // The name is wrapped as EncodedText, as in ChangeName, while the id goes as a plain number.
    Send(std::move(listener), F::ChangePlayerCharacterName_ByItem, {pcrID, EncodedText(newName)});
}

// ---- what a session brought ----

const RecordInfo& RecordOf(const Reply_CharacterBreedData*) {
    using R = Reply_CharacterBreedData;
    // The table is built on the first call and then shared, so the returned reference stays valid.
    // The pointer parameter is unnamed and serves only to select this overload by type. The keys
    // are the names used in the JSON, so a member may be renamed freely but a key may not.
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

// Everything about the character goes to the one named by PCR_ID. Optional members are tested for
// presence, not for their value, so a part that the server left out does not overwrite what the
// cache has.
void Reply_CharacterBreedData::UpdateToServerData(ServerData& serverData) const {
    // A status whose number is 0 still counts as present and is passed on. Without one, the
    // shorter form is called and no status is made up.
    if (StatusEnum)
        serverData.UpdateCharacter(PCR_ID, PCR_CharacterData, PCR_CharacterBattleData, *StatusEnum);
    else
        serverData.UpdateCharacter(PCR_ID, PCR_CharacterData, PCR_CharacterBattleData);
    if (PCR_Skill) serverData.SetCharacterSkill(PCR_ID, *PCR_Skill);
    // This call and the next have no test, because their members are not optional: a reply without
    // field guide entries hands over an empty collection.
    serverData.AddCharacterActionCount(PCR_ID, success_actioncount);
    serverData.ProcessBreedFieldGuide(UpdatedFieldGuide);
    // The ticks decide. With ticks but no addon, the addon counts as 0; an addon of 5 without
    // ticks is ignored, as there is no time to go with it.
    if (Stamina_ticks) serverData.SyncStamina(DateTime{*Stamina_ticks}, Stamina_addon.value_or(0));
}

}  // namespace sorvane
