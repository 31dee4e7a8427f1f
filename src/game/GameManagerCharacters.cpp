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

void GameManagerCharacters::GetCharList(Then<const std::vector<dbPlayerCharacter>&> SuccessAction, Fail FailAction) {
    Network().GetCharacterList(Ask<GetCharacterListReplyObj>(
        F::GetCharacterList, "角色資料", [=](const auto& reply) { Run(SuccessAction, reply.CharacterDatas); }, FailAction));
}

void GameManagerCharacters::GetSinglePlayCharDatas(Then<std::vector<CharData>, int> OnSuccess, Fail OnFail, bool forceConnect) {
    const Done answer = [=] {
        const ServerData& data = Server();
        Run(OnSuccess, GameSystem::dbPlayerCharListToCharDatas(data.PlayerCharacters, Tables()),
            data.GetPlayingSaveCharacterMSlotCountLimit());
    };
    if (!forceConnect) return answer();
    GetCharList([=](const auto&) { answer(); }, OnFail);
}

void GameManagerCharacters::GetUnlockedCharacter(Done SuccessAction, Fail FailAction) {
    Network().GetUnlockedCharacters(Ask<GetUnlockCharactersReplyObj>(
        F::GetUnlockedCharacters, "角色資料", [=](const auto&) { Run(SuccessAction); }, FailAction));
}

void GameManagerCharacters::GetUnlockTalents(Done OnSuccess, Fail OnFail) {
    Network().GetUnlockedTalents(Ask<GetUnlockTalentsReplyObj>(
        F::GetUnlockedTalents, "天賦資料", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerCharacters::CreateNewCharacter(int CharTemplateID, const std::string& Name, const std::vector<int>& TalentSelection,
                                               int UltimateStrikeID, bool EnableTutorial, Then<const dbPlayerCharacter&> OnSuccess,
                                               Fail OnFail) {
    Network().CreateNewCharacter(
        Ask<CreateNewCharacterReplyobj>(
            F::CreateNewCharacter, "創建角色", [=](const auto& reply) { Run(OnSuccess, reply.CharacterData); }, OnFail),
        CharTemplateID, Name, ToJson(TalentSelection), UltimateStrikeID, EnableTutorial);
}

void GameManagerCharacters::UseItemCharTicket(int ItemID, const std::string& CharName, const std::vector<int>& TalentSelection,
                                              int UltimateStrikeID, int UltimateStrikeLevel, bool EnableTutorial,
                                              Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail) {
    const auto take = [=](const UseItemCharacterUnlockReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        Run(OnSuccess, reply.characterrecord);
    };
    Network().UseItemCharacterUnlock(Ask<UseItemCharacterUnlockReplyObj>(F::UseItemCharacterUnlock, "解鎖角色", take, OnFail), ItemID,
                                     CharName, ToJson(TalentSelection), ToText(UltimateStrikeID) + "~" + ToText(UltimateStrikeLevel),
                                     EnableTutorial);
}

void GameManagerCharacters::UpgradeCharacterByChips(int CharID, Then<int> OnSuccess, Fail OnFail) {
    const auto take = [=](const UpgradeCharacterReplyObj& reply) {
        Game().Show(GameChange::Diamonds);
        Run(OnSuccess, reply.Grade);
    };
    Network().UpgradeCharacter(Ask<UpgradeCharacterReplyObj>(F::UpgradeCharacter, "角色升級", take, OnFail), CharID);
}

void GameManagerCharacters::CharFragmentExchange(int ItemID, int UseCount, Then<int, int, const dbPlayerItem&> OnSuccess, Fail OnFail) {
    const auto take = [=](const UseItemCharacterUnlockExchangeChipReplyObj& reply) {
        Run(OnSuccess, reply.Item_ID, reply.Item_RemainAmount, reply.Clip);
    };
    Network().UseItemCharacterUnlockExchangeChip(
        Ask<UseItemCharacterUnlockExchangeChipReplyObj>(F::UseItemCharacterUnlockExchangeChip, " 角色碎片兌換", take, OnFail), ItemID,
        UseCount);
}

void GameManagerCharacters::GetUnlockNPC(Done OnSuccess, Fail OnFail) {
    Network().GetUnlockedNPC(Ask<GetUnlockedNPCReplyObj>(
        F::GetUnlockedNPCList, "NPC資料", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManagerCharacters::DeleteCharacter(int CharID, Done OnSuccess, Fail OnFail) {
    const auto take = [=](const BaseReplyObj&) {
        Server().DeleteCharacter(CharID);
        Run(OnSuccess);
    };
    Network().DeleteCharacter(Ask<BaseReplyObj>(F::DeleteCharacter, "刪除角色", take, OnFail), CharID);
}

void GameManagerCharacters::SetCharacterSkill(int CharID, const std::string& skill, Done OnSuccess, Fail OnFail) {
    Network().SetCharacterSkill(Ask<BaseReplyObj>(
                                    F::SetCharacterSkill, "更新武藝設定", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                CharID, skill);
}

bool GameManagerCharacters::CharacterCreationSlotLimitCheck() const {
    using enum PCRStatusEnum;
    const ServerData& data = Server();
    const auto used = std::ranges::count_if(data.PlayerCharacters, [](const dbPlayerCharacter& character) {
        const PCRStatusEnum status = character.PCR_Status;
        return status == None || status == Fail || status == FinishEnding || status == FinishEndAndRedeemed || status == FailEnd;
    });
    return used < data.playerInfo.PLY_CharacterSlotLimit;
}

bool GameManagerCharacters::CharacterSlotExpansionLimitCheck() const {
    return Server().playerInfo.PLY_CharacterSlotLimit >= GameValues::MaxCharSlotCapacity;
}

int GameManagerCharacters::GetCharTemplateStarGrade(int charTemplateID) const {
    for (const dbPlayerUnlockCharacter& record : Server().UnlockedCharacters)
        if (record.PUC_CharacterID == charTemplateID) return record.PUC_CharacterGrade;
    LogInfo("Player Unlock Character data not found. ID: " + ToText(charTemplateID));
    return -1;
}

void GameManagerCharacters::UpgradeCharacterStarGrade(const CharTemplate& charTemplate, int TargetStarGradeIndex, Then<int> OnSuccess,
                                                      Then<int, int> OnFail) {
    const int cost = charTemplate.LevelDatas.at(static_cast<size_t>(TargetStarGradeIndex)).Cost;
    const int held = GameManager::GetItemAmount(NetworkItemFactory::GetCharacterChipID(charTemplate.CharID));
    if (held < cost) return Run(OnFail, held, cost);
    UpgradeCharacterByChips(charTemplate.CharID, std::move(OnSuccess), [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage(Localization::Get("UpgradeCharFail"), GameText::APIFuncError(func, error));
    });
}

void GameManagerCharacters::UpgradeCharacterGradeShortCut(int CharTempID, Then<int> OnSuccess) {
    const CharTemplate* row = Tables().GetCharTemplate(CharTempID);
    const int grade = GetCharTemplateStarGrade(CharTempID);
    if (!row || grade < 0) return;
    if (grade >= std::ssize(row->LevelDatas)) return UINotification::Refuse(Localization::Get("MaxStarGradeReached"));
    const auto tell = [=](int newGrade) {
        UINotification::AddNoficationRequest(Localization::Get("UpgradeCharSuccess"));
        Run(OnSuccess, newGrade);
    };
    const auto offer = [](int held, int cost) {
        Confirmation::StartConfirmationWindow(
            Localization::Get("UpgradeChar_InsufficientChips_Title"),
            GameText::InsertValues(Localization::Get("UpgradeChar_InsufficientChips_Message"), {ToText(cost - held)}),
            [] { Game().GameStoreShortCut(GameStorePage::Characters); });
    };
    UpgradeCharacterStarGrade(*row, grade, tell, offer);
}

}  // namespace sorvane
