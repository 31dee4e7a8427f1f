#include "app/GameFlow.h"
#include "engine/Engine.h"
#include "model/CharTemplate.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/SinglePlayerData.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "server/client/CharacterReplies.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"
#include "ui/Transition.h"

namespace sorvane {

void GameFlow::StartLoadGame(int CharID, const BattleSession* battleSession) {
    if (!LoadCharacter(CharID)) return;
    StartGame(*SinglePlayerData::Instance->CharData, battleSession, [] {
        UIStartMenuCharSelect::Instance->ExitCharSelect();
        UIStartMenu::Instance->ExitStartMenu();
    });
}

void GameFlow::StartGame(const CharData& charData, const BattleSession*, Done OnTransitionEnd) {
    CharData& character = *SinglePlayerData::Instance->CharData;
    const bool isWorkingDay = GameSystem::IsWorkingDay(charData, *GameData::Instance());
    if (character.CurrentDayPhase == GameDayPhase::NewGameStart)
        character.CurrentDayPhase = isWorkingDay ? GameDayPhase::OfficeStart : GameDayPhase::HomeStart;
    const bool isHome = character.CurrentDayPhase == GameDayPhase::HomeStart;
    LoadHomeOfficeScene([=, this] {
        Transition::SetTransitionScreen(true, [=, this] {
            Run(OnTransitionEnd);
            OpenScene(isHome ? SceneChangeAction::Home : SceneChangeAction::Office);
        });
        Transition::SetTransitionScreen(false, [this] { OnActionPhaseStart(); });
    });
}

void GameFlow::RegularCharacterCreation(const CharTemplate& charTemplate, int, std::vector<int> Talents, std::string CharName,
                                        bool EnableTutorial) {
    LoadPanel::StartLoadingPanel("資料傳送中", "角色資料");
    NetworkManager::Instance->CreateNewCharacter(
        [this](const CreateNewCharacterReplyobj& reply) {
            LoadPanel::OnLoadingEnd();
            if (reply.Result != ResultEnum::Success)
                return Popup::PopupMessage(GameText::APIRequestFunc(APIRequestFunc::CreateNewCharacter),
                                           GameText::GetAPIError(reply.Error));
            StartLoadGame(reply.CharacterData.PCR_ID, nullptr);
        },
        charTemplate.CharID, CharName, ToJson(Talents), charTemplate.UltimatePreset.SubjectID, EnableTutorial);
}

}  // namespace sorvane
