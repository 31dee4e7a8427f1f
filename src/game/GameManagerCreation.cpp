/*
 * Sends the requests about the player's characters and answers questions on slots, star grades and
 * item amounts from the local server data. Each request is wrapped by Ask, which joins the
 * function, a label, the success handler and OnFail, and is then passed to NetworkManager.
 * Handlers capture the callbacks by value, so these stay valid after the method has returned.
 * Upgrading by shortcut runs through three methods: the shortcut checks the grade,
 * UpgradeCharacterStarGrade checks the chips, and UpgradeCharacterByChips sends.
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
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"

namespace sorvane {

// ---- requests ----

void GameManager::CreateNewCharacter(int CharTemplateID, const std::string& Name, const std::vector<int>& TalentSelection,
                                     int UltimateStrikeID, bool EnableTutorial, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail) {
    // The talents travel as JSON text. OnSuccess gets only the character record out of the reply.
    NetworkManager::Instance->CreateNewCharacter(
        Ask<CreateNewCharacterReplyobj>(
            F::CreateNewCharacter, "創建角色", [=](const auto& reply) { Run(OnSuccess, reply.CharacterData); }, OnFail),
        CharTemplateID, Name, ToJson(TalentSelection), UltimateStrikeID, EnableTutorial);
}

void GameManager::UseItemCharTicket(int ItemID, const std::string& CharName, const std::vector<int>& TalentSelection, int UltimateStrikeID,
                                    int UltimateStrikeLevel, bool EnableTutorial, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail) {
    const auto take = [=](const UseItemCharacterUnlockReplyObj& reply) {
        UISoundPlayer::Play(UISound::UseItem);
        Run(OnSuccess, reply.characterrecord);
    };
    // The ultimate's ID and level share one text argument, joined by a tilde: ID 12 at level 3 is
    // sent as 12~3.
    NetworkManager::Instance->UseItemCharacterUnlock(
        Ask<UseItemCharacterUnlockReplyObj>(F::UseItemCharacterUnlock, "解鎖角色", take, OnFail), ItemID, CharName, ToJson(TalentSelection),
        ToText(UltimateStrikeID) + "~" + ToText(UltimateStrikeLevel), EnableTutorial);
}

void GameManager::UpgradeCharacterByChips(int CharID, Then<int> OnSuccess, Fail OnFail) {
    const auto take = [=, this](const UpgradeCharacterReplyObj& reply) {
        // Shown before OnSuccess is told the new grade.
        Show(GameChange::Diamonds);
        Run(OnSuccess, reply.Grade);
    };
    NetworkManager::Instance->UpgradeCharacter(Ask<UpgradeCharacterReplyObj>(F::UpgradeCharacter, "角色升級", take, OnFail), CharID);
}

void GameManager::CharFragmentExchange(int ItemID, int UseCount, Then<int, int, const dbPlayerItem&> OnSuccess, Fail OnFail) {
    const auto take = [=](const UseItemCharacterUnlockExchangeChipReplyObj& reply) {
        // The order matters to callers, as the first two are both plain numbers: the item's ID,
        // then the amount that remains.
        Run(OnSuccess, reply.Item_ID, reply.Item_RemainAmount, reply.Clip);
    };
    NetworkManager::Instance->UseItemCharacterUnlockExchangeChip(
        Ask<UseItemCharacterUnlockExchangeChipReplyObj>(F::UseItemCharacterUnlockExchangeChip, " 角色碎片兌換", take, OnFail), ItemID,
        UseCount);
}

void GameManager::GetUnlockNPC(Done OnSuccess, Fail OnFail) {
    // The reply's contents are not handed on; OnSuccess only learns that the request went through.
    NetworkManager::Instance->GetUnlockedNPC(Ask<GetUnlockedNPCReplyObj>(
        F::GetUnlockedNPCList, "NPC資料", [=](const auto&) { Run(OnSuccess); }, OnFail));
}

void GameManager::DeleteCharacter(int CharID, Done OnSuccess, Fail OnFail) {
    const auto take = [=](const BaseReplyObj&) {
        // The local record goes only once the server has agreed, and before OnSuccess, so a list
        // rebuilt there no longer has the character. On failure this method leaves the local data
        // alone.
        Server().DeleteCharacter(CharID);
        Run(OnSuccess);
    };
    NetworkManager::Instance->DeleteCharacter(Ask<BaseReplyObj>(F::DeleteCharacter, "刪除角色", take, OnFail), CharID);
}

// The skill text is sent as given, and nothing is changed locally on success.
void GameManager::SetCharacterSkill(int CharID, const std::string& skill, Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->SetCharacterSkill(Ask<BaseReplyObj>(
                                                    F::SetCharacterSkill, "更新武藝設定", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                                CharID, skill);
}

// ---- slots: a character that has left for the jianghu takes none ----

bool GameManager::CharacterCreationSlotLimitCheck() const {
    using enum PCRStatusEnum;
    const ServerData& data = Server();
    const auto used = std::ranges::count_if(data.PlayerCharacters, [](const dbPlayerCharacter& character) {
        const PCRStatusEnum status = character.PCR_Status;
        // These five statuses take up a slot and any other leaves it free. Inside this method Fail
        // is the status, not the callback type of the same name.
        return status == None || status == Fail || status == FinishEnding || status == FinishEndAndRedeemed || status == FailEnd;
    });
    // True means there is room: with a limit of 3, two used slots pass and three don't.
    return used < data.playerInfo.PLY_CharacterSlotLimit;
}

// Here true means the opposite of room: the slot limit has reached its maximum and can't be
// expanded further.
bool GameManager::CharacterSlotExpansionLimitCheck() const {
    return Server().playerInfo.PLY_CharacterSlotLimit >= GameValues::MaxCharSlotCapacity;
}

// ---- star grades ----

int GameManager::GetCharTemplateStarGrade(int charTemplateID) const {
    for (const dbPlayerUnlockCharacter& record : Server().UnlockedCharacters)
        if (record.PUC_CharacterID == charTemplateID) return record.PUC_CharacterGrade;
    LogInfo("Player Unlock Character data not found. ID: " + ToText(charTemplateID));
    // Stands for a character not unlocked. Callers have to test for it before using the grade as
    // an index.
    return -1;
}

// Reads the first entry with this ID and gives 0 when the player has none, so callers need no
// separate test.
int GameManager::GetItemAmount(int ItemID) {
    const std::vector<dbPlayerItem>& items = Server().PlayerItems;
    const auto item = std::ranges::find(items, ItemID, &dbPlayerItem::ITM_ItemID);
    return item == items.end() ? 0 : item->ITM_ItemAmount;
}

void GameManager::UpgradeCharacterStarGrade(const CharTemplate& charTemplate, int TargetStarGradeIndex, Then<int> OnSuccess,
                                            Then<int, int> OnFail) {
    // The index has to lie within LevelDatas: at throws for one past the end, and a negative one
    // turns into a huge number and throws as well.
    const int cost = charTemplate.LevelDatas.at(static_cast<size_t>(TargetStarGradeIndex)).Cost;
    const int held = GetItemAmount(NetworkItemFactory::GetCharacterChipID(charTemplate.CharID));
    // OnFail is for too few chips only. Holding 30 at a cost of 50 calls it with 30 and 50 and
    // sends nothing; a failed request shows the popup below instead.
    if (held < cost) return Run(OnFail, held, cost);
    UpgradeCharacterByChips(charTemplate.CharID, std::move(OnSuccess), [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage(Localization::Get("UpgradeCharFail"), GameText::APIFuncError(func, error));
    });
}

void GameManager::UpgradeCharacterGradeShortCut(int CharTempID, Then<int> OnSuccess) {
    const CharTemplate* row = Tables().GetCharTemplate(CharTempID);
    const int grade = GetCharTemplateStarGrade(CharTempID);
    // An unknown template or a character not unlocked ends here silently, without OnSuccess.
    if (!row || grade < 0) return;
    // The current grade doubles as the index of the next upgrade: grade 2 pays the cost in
    // LevelDatas[2], and with five entries grade 5 has nothing left to buy. This keeps the lookup
    // in UpgradeCharacterStarGrade in range.
    if (grade >= std::ssize(row->LevelDatas)) return UINotification::Refuse(Localization::Get("MaxStarGradeReached"));
    const auto tell = [=](int newGrade) {
        UINotification::AddNoficationRequest(Localization::Get("UpgradeCharSuccess"));
        Run(OnSuccess, newGrade);
    };
    // Names what is missing, not the full price: 30 held at a cost of 50 shows 20. Confirming
    // leads to the store's page for characters.
    const auto offer = [this](int held, int cost) {
        Confirmation::StartConfirmationWindow(
            Localization::Get("UpgradeChar_InsufficientChips_Title"),
            GameText::InsertValues(Localization::Get("UpgradeChar_InsufficientChips_Message"), {ToText(cost - held)}),
            [this] { GameStoreShortCut(GameStorePage::Characters); });
    };
    UpgradeCharacterStarGrade(*row, grade, tell, offer);
}

}  // namespace sorvane
