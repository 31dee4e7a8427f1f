#pragma once

#include <string>
#include <vector>

#include "foundation/Enumeration.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

struct BattleSession;
struct CharTemplate;
struct ItemData;

SORVANE_ENUM(GameStorePage, Tribute = 0, Items = 1, Talents = 2, Characters = 3, Gacha = 4)
// What has changed, for the screens that show it.
SORVANE_ENUM(GameChange, Character, Stamina, Diamonds, PlayerName, Mails, FieldGuide, FreeGacha, Talents, Items, NewItems, InventoryAlert,
             CharacterSlots, UnlockedCharacters)

// Where the game goes on to another screen. GameFlow in app/ carries it out. Here only the continuation runs, if there is
// one, as a test of a single screen wants it.
class GameManagerFlow {
public:
    static inline Ref<GameManagerFlow> Instance;

    virtual void StartGameLogin() {}
    virtual void ForceReturnLoginScreen(Done onTransitionEndAction = {}, APIError = {}) { Run(std::move(onTransitionEndAction)); }
    virtual void ForceReturnStartMenu(Done nextAction = {}) { Run(std::move(nextAction)); }
    virtual void CloseUI_HomeScene() {}
    virtual void StartLoadGame(int /*CharID*/, const BattleSession* = nullptr) {}
    // Plays what the server answered to a choice, and its next entry. With nothing to play the character is loaded anew.
    virtual void ClientActionExecuteSwitch() {}
    virtual void ExecuteNextClientAction() {}
    virtual void OnActionPhaseStart() {}
    virtual void PromptReviewOnNextActionPhaseStart() {}
    virtual void OnCharRaisingEndingComplete(int /*CharID*/) {}
    virtual void OnConfirmPaymentOverdueGameOver() {}
    virtual void RegularCharacterCreation(const CharTemplate&, int /*StarLevel*/, std::vector<int> /*Talents*/, std::string /*CharName*/,
                                          bool /*EnableTutorial*/) {}
    virtual void ConfirmTicketCharacterCreation(const CharTemplate&, int /*StarLevel*/, std::vector<int> /*Talents*/,
                                                std::string /*CharName*/, bool /*EnableTutorial*/) {}
    virtual void StartTicketCharacterCreation(int /*ItemID*/, int /*CharTemplateID*/, int /*StarGrade*/) {}
    virtual void StartTutorialGacha() {}
    virtual void GameStoreShortCut(GameStorePage, bool /*ScrollToDiamonds*/ = false) {}
    virtual void GuildModeToStartMenu(Done nextAction = {}) { Run(std::move(nextAction)); }
    virtual void StartGuildModeBattle(int /*STE_ID*/, int /*StageIndex*/, std::vector<int> /*GuildCharIDs*/, Done onSuccess,
                                      Done /*OnFail*/) {
        Run(std::move(onSuccess));
    }
    virtual void SetPlayerTeam(Done onComplete) { Run(std::move(onComplete)); }
    virtual void SetOpponentTeam(Done onComplete) { Run(std::move(onComplete)); }
    virtual void StartGroupBattle() {}
    // The bout that the server has agreed to. Its report goes there, and the player comes back to where it began.
    virtual void PlayFriendBattle(int /*OpponentPlayerID*/, int /*OpponentCharID*/, int /*PlayerCharID*/) {}
    // In the battle that goes on.
    virtual void UseBattleItem(const ItemData&, int /*UseCount*/, Done onSuccess) { Run(std::move(onSuccess)); }
    virtual bool IsRumourPanelActive() const { return false; }
    virtual void TestGetGuildEvent() {}  // opens the guild's events
    // Something changed: every screen that shows it draws it anew. The id, where there is one, says which.
    virtual void Show(GameChange, int /*id*/ = 0) {}
};

}  // namespace sorvane
