/*
 * Sends the requests about the player's characters and answers questions about slots and grades
 * from the data held on the client. The request methods pass their success and failure actions
 * along by copy, since the reply comes after they have returned. A grade upgrade runs through
 * three layers: the shortcut checks the grade and talks to the player, UpgradeCharacterStarGrade
 * compares chips with the cost, and UpgradeCharacterByChips sends the request.
 */
#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/Requests.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/NetworkItem.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "server/client/CollectionReplies.h"
#include "server/records/SavedCharacters.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"

namespace sorvane {

void GameManagerCharacters::GetCharList(Then<const std::vector<dbPlayerCharacter>&> successAction, Fail failAction) {
    Network().GetCharacterList(Ask<GetCharacterListReplyObj>(
        F::GetCharacterList, "角色資料", [=](const auto& reply) { Run(successAction, reply.CharacterDatas); }, failAction));
}

void GameManagerCharacters::GetSinglePlayCharDatas(Then<std::vector<CharData>, int> onSuccess, Fail onFail, bool forceConnect) {
    // Reads the data when it runs, not when it is made, so after a request it gives the list as it
    // is then.
    const Done answer = [=] {
        const ServerData& data = Server();
        Run(onSuccess, GameSystem::dbPlayerCharListToCharDatas(data.PlayerCharacters, Tables()),
            data.GetPlayingSaveCharacterMSlotCountLimit());
    };
    // Without forceConnect the answer comes before this method returns, and onFail is never used.
    if (!forceConnect) return answer();
    // The list in the reply is ignored: answer reads Server(), which must have taken in the new
    // records before this callback runs.
    GetCharList([=](const auto&) { answer(); }, onFail);
}

// As with the talents and the NPCs below, the success action gets no data and only learns that the
// request is through.
void GameManagerCharacters::GetUnlockedCharacter(Done successAction, Fail failAction) {
    Network().GetUnlockedCharacters(Ask<GetUnlockCharactersReplyObj>(
        F::GetUnlockedCharacters, "角色資料", [=](const auto&) { Run(successAction); }, failAction));
}

void GameManagerCharacters::GetUnlockTalents(Done onSuccess, Fail onFail) {
    Network().GetUnlockedTalents(Ask<GetUnlockTalentsReplyObj>(
        F::GetUnlockedTalents, "天賦資料", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerCharacters::CreateNewCharacter(int charTemplateID, const std::string& name, const std::vector<int>& talentSelection,
                                               int ultimateStrikeID, bool enableTutorial, Then<const dbPlayerCharacter&> onSuccess,
                                               Fail onFail) {
    Network().CreateNewCharacter(
        Ask<CreateNewCharacterReplyobj>(
            F::CreateNewCharacter, "創建角色", [=](const auto& reply) { Run(onSuccess, reply.CharacterData); }, onFail),
        charTemplateID, name, ToJson(talentSelection), ultimateStrikeID, enableTutorial);
}

void GameManagerCharacters::UseItemCharTicket(int itemID, const std::string& charName, const std::vector<int>& talentSelection,
                                              int ultimateStrikeID, int ultimateStrikeLevel, bool enableTutorial,
                                              Then<const dbPlayerCharacter&> onSuccess, Fail onFail) {
    const auto take = [=](const UseItemCharacterUnlockReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        Run(onSuccess, reply.characterrecord);
    };
    // The strike and its level travel as one text: strike 305 at level 2 becomes "305~2". The
    // talents go as JSON.
    Network().UseItemCharacterUnlock(Ask<UseItemCharacterUnlockReplyObj>(F::UseItemCharacterUnlock, "解鎖角色", take, onFail), itemID,
                                     charName, ToJson(talentSelection), ToText(ultimateStrikeID) + "~" + ToText(ultimateStrikeLevel),
                                     enableTutorial);
}

void GameManagerCharacters::UpgradeCharacterByChips(int charID, Then<int> onSuccess, Fail onFail) {
    const auto take = [=](const UpgradeCharacterReplyObj& reply) {
        // Announced before the caller's action, which then gets the grade from the reply.
        Game().Show(GameChange::Diamonds);
        Run(onSuccess, reply.Grade);
    };
    Network().UpgradeCharacter(Ask<UpgradeCharacterReplyObj>(F::UpgradeCharacter, "角色升級", take, onFail), charID);
}

void GameManagerCharacters::CharFragmentExchange(int itemID, int useCount, Then<int, int, const dbPlayerItem&> onSuccess, Fail onFail) {
    const auto take = [=](const UseItemCharacterUnlockExchangeChipReplyObj& reply) {
        // The two numbers have the same type, so their order matters: first the item's ID, then
        // how many of it remain.
        Run(onSuccess, reply.Item_ID, reply.Item_RemainAmount, reply.Clip);
    };
    Network().UseItemCharacterUnlockExchangeChip(
        Ask<UseItemCharacterUnlockExchangeChipReplyObj>(F::UseItemCharacterUnlockExchangeChip, " 角色碎片兌換", take, onFail), itemID,
        useCount);
}

void GameManagerCharacters::GetUnlockNPC(Done onSuccess, Fail onFail) {
    Network().GetUnlockedNPC(Ask<GetUnlockedNPCReplyObj>(
        F::GetUnlockedNPCList, "NPC資料", [=](const auto&) { Run(onSuccess); }, onFail));
}

void GameManagerCharacters::DeleteCharacter(int charID, Done onSuccess, Fail onFail) {
    const auto take = [=](const BaseReplyObj&) {
        // The client's copy goes only after the server has agreed, and before onSuccess, so that
        // the caller finds the list without it.
        Server().DeleteCharacter(charID);
        Run(onSuccess);
    };
    Network().DeleteCharacter(Ask<BaseReplyObj>(F::DeleteCharacter, "刪除角色", take, onFail), charID);
}

// The text is sent as it stands, and this method itself changes nothing in the client's records.
void GameManagerCharacters::SetCharacterSkill(int charID, const std::string& skill, Done onSuccess, Fail onFail) {
    Network().SetCharacterSkill(Ask<BaseReplyObj>(
                                    F::SetCharacterSkill, "更新武藝設定", [=](const auto&) { Run(onSuccess); }, onFail),
                                charID, skill);
}

int GameManagerCharacters::UsedCharacterSlots() {
    using enum PCRStatusEnum;
    // Counts by status: of five characters, two with a status not named below, three take up a
    // slot.
    return static_cast<int>(std::ranges::count_if(Server().PlayerCharacters, [](const dbPlayerCharacter& character) {
        const PCRStatusEnum status = character.PCR_Status;
        // Fail is the status here; the using enum above hides the callback type of the same name.
        return status == None || status == Fail || status == FinishEnding || status == FinishEndAndRedeemed || status == FailEnd;
    }));
}

bool GameManagerCharacters::CharacterCreationSlotLimitCheck() const {
    // True means there is room for one more: with a limit of 3, two used slots pass and three
    // don't.
    return UsedCharacterSlots() < Server().playerInfo.PLY_CharacterSlotLimit;
}

bool GameManagerCharacters::CharacterSlotExpansionLimitCheck() const {
    // The other way round from the check above: true means the limit can't be raised further.
    return Server().playerInfo.PLY_CharacterSlotLimit >= GameValues::MaxCharSlotCapacity;
}

int GameManagerCharacters::GetCharTemplateStarGrade(int charTemplateID) const {
    for (const dbPlayerUnlockCharacter& record : Server().UnlockedCharacters)
        if (record.PUC_CharacterID == charTemplateID) return record.PUC_CharacterGrade;
    LogInfo("Player Unlock Character data not found. ID: " + ToText(charTemplateID));
    // No grade can be negative for callers that test for this, as the shortcut below does to tell
    // a character who isn't unlocked.
    return -1;
}

void GameManagerCharacters::UpgradeCharacterStarGrade(const CharTemplate& charTemplate, int targetStarGradeIndex, Then<int> onSuccess,
                                                      Then<int, int> onFail) {
    // The index must lie within LevelDatas; at() throws otherwise, for a negative one too, as the
    // cast makes it huge.
    const int cost = charTemplate.LevelDatas.at(static_cast<size_t>(targetStarGradeIndex)).Cost;
    const int held = GameManager::GetItemAmount(NetworkItemFactory::GetCharacterChipID(charTemplate.CharID));
    // Exactly enough chips will do. Only a shortage reaches onFail; an error from the server is
    // shown in a popup instead.
    if (held < cost) return Run(onFail, held, cost);
    UpgradeCharacterByChips(charTemplate.CharID, std::move(onSuccess), [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage(Localization::Get("UpgradeCharFail"), GameText::APIFuncError(func, error));
    });
}

void GameManagerCharacters::UpgradeCharacterGradeShortCut(int charTempID, Then<int> onSuccess) {
    const CharTemplate* row = Tables().GetCharTemplate(charTempID);
    const int grade = GetCharTemplateStarGrade(charTempID);
    // An unknown template or a character not unlocked ends this without a word to the player, and
    // onSuccess isn't called.
    if (!row || grade < 0) return;
    // The present grade is also the index of the next upgrade's cost. With five entries, grades 0
    // to 4 can go up and 5 is refused, which keeps the lookup in range.
    if (grade >= std::ssize(row->LevelDatas)) return UINotification::Refuse(Localization::Get("MaxStarGradeReached"));
    const auto tell = [=](int newGrade) {
        UINotification::AddNoficationRequest(Localization::Get("UpgradeCharSuccess"));
        Run(onSuccess, newGrade);
    };
    const auto offer = [](int held, int cost) {
        // Names the chips still missing, 18 when 12 of 30 are held, and leads to the store's
        // character page on consent. The number is above zero, since this runs only when held is
        // below cost.
        Confirmation::StartConfirmationWindow(
            Localization::Get("UpgradeChar_InsufficientChips_Title"),
            GameText::InsertValues(Localization::Get("UpgradeChar_InsufficientChips_Message"), {ToText(cost - held)}),
            [] { Game().GameStoreShortCut(GameStorePage::Characters); });
    };
    UpgradeCharacterStarGrade(*row, grade, tell, offer);
}

}  // namespace sorvane
