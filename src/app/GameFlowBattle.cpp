/*
 * Leads a single-player battle through its scene, its report to the server and its recovery after
 * an interruption. GameBattleHost is the battle's way back into the game: it saves the inputs as
 * they are made and passes the result to GameFlow. A report that fails can be sent again with the
 * same values. At the next check, the server's battle flag and character record are compared with
 * the locally saved session, and from these it is decided whether the battle is resumed, forfeited
 * or dropped. The action count is what tells whether the server has heard of the last item used.
 */
#include "app/GameFlow.h"
#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "model/BattleResult.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "server/records/ServerData.h"
#include "services/AdManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TutorialManager.h"
#include "ui/UINotification.h"

// A battle from its start to its report, and again after the game was closed in it.

namespace sorvane {

namespace {

// Compared with <=, so a count of 0 or 1 still resumes without a question.
constexpr int ResumeBattleBypassTryCount = 1;

// Holds no state of its own: each call looks up the managers or the character anew, so a host
// stays usable when the character changes.
class GameBattleHost : public BattleHost {
    bool IsInternalTest() const override { return GameManager::Instance->IsInternalTest; }
    PlayerInfo Player() const override {
        const auto& character = SinglePlayerData::Instance->CharData;  // none in a developer's battle
        return {.PLY_ID = Server().playerInfo.PLY_ID,
                .DataVersion = Server().configGame.DataVersion,
                .CharID = character ? character->CharID : 0,
                .OngoingBattleID = character ? character->OngoingBattleID : 0};
    }
    CombatCharData PlayerCombatChar() const override { return GameSystem::GenerateCombatCharData(Character(), Tables(), false); }
    // Returned by value: draws from the copy leave the game's own stream where it was.
    // OnSinglePlayerBattleConcluded moves that one on after the report.
    GameRandom BattleRandomer() const override { return GameManager::Instance->BattleRandomer; }

    bool IsTutorialBattle() const override { return TutorialManager::IsTutorialBattle(); }
    // Without a tutorial manager no move is blocked.
    bool IsTutorialPlayerMoveBlock(int slot, int round) override {
        return TutorialManager::Instance && TutorialManager::Instance->IsTutorialPlayerMoveBlock(slot, round);
    }

    void SaveBattleSession(const BattleSession& session) override { GameManager::Instance->SaveBattleSession(session); }
    void DeleteBattleSession() override { GameManager::Instance->DeleteBattleSession(); }
    void ResetResumeBattleAttempCount() override { GameManager::Instance->ResetResumeBattleAttempCount(); }

    void OnSinglePlayerBattleConcluded(const BattleResult& result, int actionCount) override {
        GameFlow::Get().OnSinglePlayerBattleConcluded(result, actionCount);
    }
    void OnGuildModeBattleConcluded(const BattleResult& result, int stageIndex, const std::vector<int>&) override {
        GameFlow::Get().OnGuildModeBattleConcluded(result, stageIndex);
    }
    void OnFriendBattleConcluded(const BattleResult& result) override { GameFlow::Get().OnFriendBattleConcluded(result); }
    void ExitTestBattle() override { GameFlow::Get().ExitTestBattle(); }
    void ForceReturnLoginScreen() override { GameFlow::Get().ForceReturnLoginScreen({}, APIError::NoError); }
    void PreloadRestartAd() override {
        if (AdManager::Instance) AdManager::Instance->PreloadAd(AdManager::RewardAdType::RestartBattle);
    }

    void UseItem(int itemID, int amount, int, std::function<void()> onSuccess,
                 std::function<void(APIRequestFunc, APIError)> onFail) override {
        // In the record before the server hears of it: DropUnusedItem.
        BattleSession session = BattleEventManager::Instance->Battle().CurrentSession.value();
        // Value2 is the action count the server will have once it has counted this use, hence the
        // + 1: at a count of 7 the input is stored with 8. The session here is a copy, and it is
        // this copy that gets saved; value() throws if the battle has no current session.
        session.GameActions.push_back(
            {.Type = GameActionType::BattleItemUse, .Value1 = itemID, .Value2 = GameManager::GetCurrentCharActionCount() + 1});
        SaveBattleSession(session);
        GameManager::Instance->UseItem(itemID, amount, std::move(onSuccess), std::move(onFail));
    }

    Helpers GetHelperStrikeFriendIDList() const override {
        Helpers helpers;
        helpers.FriendIDs = GameManager::Instance->GetHelperStrikeFriendIDList(helpers.StrikesUsedToday);
        return helpers;
    }
    int GetHelperCount(int usedInBattle) const override { return GameManager::Instance->GetHelperCount(usedInBattle); }
};

}  // namespace

std::unique_ptr<BattleHost> GameFlow::MakeBattleHost() { return std::make_unique<GameBattleHost>(); }

// ---- The start

void GameFlow::StartNewBattle(BattleType battleType, int battleID, int eventSelection, std::vector<CombatCharData> playerTeam,
                              Done onSceneLoad) {
    // The arguments are captured by copy, since the scene change may call back after this function
    // has returned. Nothing is written to the character before that, so a player who leaves in
    // between has no battle marked on it.
    HomeToBattleScene([=, this] {
        if (!SinglePlayerData::Instance->CharData) return;  // the player left meanwhile
        CharData& character = Character();
        // Marked before the battle is set up, because GameBattleHost::Player reads OngoingBattleID
        // from the character.
        character.OngoingBattle = battleType;
        character.OngoingBattleID = battleID;
        character.EventCombatSelection = eventSelection;
        BattleRequest request{.Type = battleType, .BattleID = battleID, .EventSelection = eventSelection};
        request.HelperAvaliable = GetHelperStrikeFriendIDList(request.DailyHelperUsed);
        BattleModule& battle = BattleEventManager::Instance->Battle();
        battle.SinglePlayBattleSetup(BattleRandomer, playerTeam, request);
        battle.LoadNewBattleScene(onSceneLoad);
    });
}

void GameFlow::SetupEventBattle(BattleType battleType, int battleID, int eventSelection, Done onSceneLoad) {
    // The team is the player's character alone, with its stats as they are at this call and not as
    // they are when the scene is up.
    StartNewBattle(battleType, battleID, eventSelection, {GameSystem::GenerateCombatCharData(Character(), Tables(), false)},
                   std::move(onSceneLoad));
}

void GameFlow::ResumeExistingBattle(const BattleSession& battleSession, std::vector<CombatCharData> playerTeam, Done onSceneLoad) {
    HomeToBattleScene([=, this] {
        if (!SinglePlayerData::Instance->CharData) return;
        if (UIStartMenu::Instance) UIStartMenu::Instance->ExitStartMenu();
        // Runs before the battle is resumed, whereas StartNewBattle hands its callback on to
        // LoadNewBattleScene.
        Run(onSceneLoad);
        BattleEventManager::Instance->Battle().ResumeSinglePlayerBattleSession(battleSession, playerTeam, BattleRandomer, true);
    });
}

// ---- The report

namespace {

// The server refuses who asks, as after a log-in elsewhere, and not the battle.
bool IsCuredByLogIn(APIError error) { return error >= APIError::WrongApplicationVersion && error <= APIError::ServerBusy; }

}  // namespace

void GameFlow::OnSinglePlayerBattleConcluded(const BattleResult& battleResult, int actionCount) {
    const CharData& character = Character();
    // Holds copies of the result and the count, so each retry sends the same report, however often
    // it fails.
    const Done again = [=, this] { OnSinglePlayerBattleConcluded(battleResult, actionCount); };
    BattleReport_SinglePlayer(
        character.CharID, battleResult, actionCount,
        [this, draws = battleResult.RandomUsed] {
            // The server's copy of the stream has moved on by as much.
            for (int i = 0; i < draws; ++i) BattleRandomer.Next(0, 1);
            ClientActionExecuteSwitch();
        },
        [=, this](APIRequestFunc func, APIError error) {
            const std::string reason = GameText::APIFuncError(func, error);
            // The request can fail without an error code. Then the choice is between another try
            // and the log-in screen.
            if (error == APIError::NoError)
                return Confirmation::StartConfirmationWindow(Localization::Get("未能上傳戰果"),
                                                             reason + "\n" + Localization::Get("重試上傳?"), again,
                                                             [this, error] { ForceReturnLoginScreen({}, error); });
            // Offers no retry, only the way to the log-in. The session is not reset here, so
            // UnfinishedBattleCheck can still find it afterwards.
            if (IsCuredByLogIn(error))  // which takes the battle up at its end
                return Popup::PopupMessage(Localization::Get("未能上傳戰果"), reason + "\n" + Localization::Get("請重新登入"),
                                           [this, error] { ForceReturnLoginScreen({}, error); });
            Confirmation::StartConfirmationWindow(
                Localization::Get("未能上傳戰果"),
                reason + "\n" + Localization::Get("如上傳戰果與到技術困難未能解決，可選擇重啟戰鬥或繼續重試上傳。"), again,
                [this] {
                    // Giving up on the upload sends no result: the session is reset first, and
                    // then the start menu comes back.
                    ResetBattleSession(Character());
                    ForceReturnStartMenu({});
                },
                Localization::Get("重試上傳"), Localization::Get("重啟戰鬥"));
        },
        false);
}

// Reports a plain loss, with the other fields of the result left at their defaults. The
// character's ID and action count come in as arguments, so this works from the server's record
// without a loaded character. nextAction waits until the report has succeeded; any failure offers
// a retry with the same values or the log-in screen.
void GameFlow::ForfietOngoingBattle(int charID, int battleID, int actionCount, Done nextAction) {
    BattleReport_SinglePlayer(
        charID, {.BattleID = battleID, .Resolution = BattleResolution::Lose}, actionCount, nextAction,
        [=, this](APIRequestFunc func, APIError error) {
            Confirmation::StartConfirmationWindow(
                Localization::Get("未能上傳戰果"), GameText::APIFuncError(func, error) + "\n" + Localization::Get("重試上傳?"),
                [=, this] { ForfietOngoingBattle(charID, battleID, actionCount, nextAction); },
                [this, error] { ForceReturnLoginScreen({}, error); });
        },
        true);
}

// ---- A battle that was cut off

namespace {

// The last thing was asked for, and perhaps nobody heard the answer. It is in effect if the server has counted it.
void DropUnusedItem(BattleSession& session, int actionCount) {
    // Looks at the last input alone. If it is an item use stored with 8 and the server's count is
    // still 7, then 8 > 7 and it is dropped; if the server stands at 8, the use has taken effect
    // and stays. An empty list is left as it is.
    std::vector<GameAction>& inputs = session.GameActions;
    if (!inputs.empty() && inputs.back().Type == GameActionType::BattleItemUse && inputs.back().Value2 > actionCount) inputs.pop_back();
}

}  // namespace

// Settles an interrupted battle before anything else goes on. nextAction runs at once when there
// is nothing to settle, or after a forfeit has been accepted; when the battle is resumed it is not
// run, as StartLoadGame takes over.
void GameFlow::UnfinishedBattleCheck(Done nextAction) {
    const dbPlayerInfo& player = Server().playerInfo;
    if (player.PLY_BattleFlag == dbPlayerInfo::BattleFlag::Empty) DeleteBattleSession();  // what is left of one that is over
    // Only Breed goes on to the recovery below. World and undefined values are reported in a
    // notification and then passed over like the rest.
    if (player.PLY_BattleFlag != dbPlayerInfo::BattleFlag::Breed) {
        if (!IsDefined(player.PLY_BattleFlag) || player.PLY_BattleFlag == dbPlayerInfo::BattleFlag::World)
            UINotification::AddNoficationRequest("Undefined Unfinished BattleFlag type [" + std::string(Name(player.PLY_BattleFlag)) + "]");
        return Run(std::move(nextAction));
    }
    const int id = player.PLY_BattlePCR_ID;
    const dbPlayerCharacter* record = Server().FindCharacter(id);
    // Empty if the server has no such character or its record can't be converted. A value here
    // therefore also means that record is not null, which the code below relies on.
    const std::optional<CharDataRaw> saved = record ? GameSystem::dbPlayerCharacterToCharDataRaw(*record) : std::nullopt;
    std::optional<BattleSession> session = LoadBattleSession();
    // Captures by reference and moves nextAction away, so it may only be called from within this
    // function and as its last step. The callbacks given to windows capture by copy instead,
    // because they run later.
    auto goOn = [&] {
        DeleteBattleSession();
        Run(std::move(nextAction));
    };
    if (!saved) return goOn();

    const std::string title = Localization::Get("UnfinishedBattle_Title");
    // The battle and the action count are copied out now, so the callback doesn't depend on the
    // record still being there when the player answers.
    const Done forfeit = [=, this, battle = saved->OngoingBattleID, count = record->PCR_ActionCount] {
        ForfietOngoingBattle(id, battle, count, nextAction);
    };
    // Without saved inputs there is nothing to resume: the player forfeits or goes back to the
    // log-in, where the question will come up again as long as the server's flag stands.
    if (!session || session->Type == BattleType::None)
        return Confirmation::StartConfirmationWindow(title, Localization::Get("UnfinishedBattle_Forfiet"), forfeit,
                                                     [this] { ForceReturnLoginScreen({}, APIError::NoError); });
    // The session belongs to another character than the one the server names, so it is of no use
    // here.
    if (session->PlayerCharID != id) return goOn();
    // Inputs count only for the data version they were made under. The battle itself is kept, but
    // without its inputs and helper, so it starts over from the beginning.
    if (session->DataVersion != Server().configGame.DataVersion) {
        session->GameActions.clear();
        session->HelperUsed = 0;
        session->HelperPlayerID = session->HelperCharID = -1;
        session->DataVersion = Server().configGame.DataVersion;
        // Saved before the check is repeated, because the check loads the session from storage. On
        // the second pass the versions agree and it goes on to the comparison of battle IDs;
        // without the save it would find the old version again and show the same message.
        return Popup::PopupMessage(title, Localization::Get("UnfinishedBattle_OldVersion"), [=, this, fresh = *session] {
            SaveBattleSession(fresh);
            UnfinishedBattleCheck(nextAction);
        });
    }
    if (session->BattleID == saved->OngoingBattleID) {
        DropUnusedItem(*session, record->PCR_ActionCount);
        // Keeps its own copy of the session, since the window below may call it when the local one
        // is gone.
        const Done resume = [this, id, found = *session] { StartLoadGame(id, &found); };
        // The count goes up before the resume, so an attempt that breaks off is counted too. From
        // 0 it becomes 1 and from 1 it becomes 2, both without a question; at 2 the player is
        // asked whether to retry or to forfeit, which keeps a battle that fails each time from
        // being reopened endlessly.
        if (ResumeBattleAttemptCount() <= ResumeBattleBypassTryCount) {
            SetResumeBattleAttemptCount(ResumeBattleAttemptCount() + 1);
            return resume();
        }
        return Confirmation::StartConfirmationWindow(title,
                                                     record->PCR_CharacterName + Localization::Get("UnfinishedBattle_AutoRecovery") +
                                                         "\n<color=yellow>" + Localization::Get("UnfinishedBattle_AutoRecovery2") +
                                                         "</color>",
                                                     resume, forfeit, Localization::Get(LocalizationKeys::UnfinishedBattle_Retry),
                                                     Localization::Get(LocalizationKeys::UnfinishedBattle_Abort));
    }
    // The session is of another battle than the one in the character's record, so its inputs must
    // not be replayed there.
    DeleteBattleSession();
    const GameDayPhase phase = saved->CurrentGameDayPhase;
    // The record is still in a combat phase with a battle of its own, so the character is loaded
    // without a session. In other phases there is no battle to return to.
    if (saved->OngoingBattleID > 0 && (phase == GameDayPhase::TournamentCombat || phase == GameDayPhase::EventCombat))
        return StartLoadGame(id, nullptr);
    Run(std::move(nextAction));
}

}  // namespace sorvane
