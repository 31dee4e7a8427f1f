#pragma once

#include <string>

#include "foundation/Enumeration.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

class BaseReplyObj;
enum class ActionType : int32_t;
enum class GameActionType : int32_t;
enum class MidTurnActionType : int32_t;
struct CharData;
struct CharGameSession;
struct GameAction;
struct Reply_CharacterBreedData;

SORVANE_ENUM(SessionSendStatus, Idle = 0, Sending = 1, AwaitFailResponse = 2)
SORVANE_ENUM(AdGoldSessionSync, None = 0, EventRefresh = 1, ActionChoice = 2)

// The choices of the character being raised, and their way to the server.
class GameManagerSession {
public:
    static inline Ref<GameManagerSession> Instance;

    bool IsForceSyncMode = true;  // every upload is waited for
    // Records one of the day's main choices and sends it; the action runs when the server has answered all that waits.
    void UpdateGameTurnAction(Done nextAction, ActionType actionType, int value1, int value2 = -1, int value3 = -1);
    // Sends all choices that wait. While an upload is on its way they stay, and its answer sends them.
    void SendCurrentSession(Done nextAction, bool knownToBeUrgent = false, AdGoldSessionSync = AdGoldSessionSync::None,
                            bool payGold = false);
    // Before a page opens that shows what the server keeps.
    void ForceSyncGameSession(Done onSuccess);
    bool IsSessionSyncIdle() const;
    static bool HasReachSyncQueueLimit(const CharGameSession& currentSession);
    // How many of the current character's choices the server has accepted; -1 when it has none such.
    static int GetCurrentCharActionCount();
    // Fetches the list anew and begins with this character where the server has it. The action runs when that can't be.
    void InstantReloadGameSession(int pcrID, Done onFail);

    // --- nothing in the game calls these ---
    void DeferedLoadScreenAction(const std::string& loadMessage, Done nextAction);
    // Uploads what a session of another time still holds. What the server refuses is dropped.
    void SendLeftOverSession(CharGameSession& session, Done onSuccess, Fail onFail);
    // Begins anew with the current character, or in the start menu when that can't be.
    bool SessionReload();

    // --- for the other chapters ---
    // A choice of the current character, with the day and its phase. It waits until the session is sent.
    GameAction& AddAction(GameActionType type, ActionType actionType, int value1, int value2 = 0, int value3 = 0);
    GameAction& AddMidTurnAction(MidTurnActionType type, int value1, int value2 = 0, ActionType actionType = {});
    CharGameSession CreateGameSession(const CharData& charData, int actionCount) const;
    SessionSendStatus CurrentSessionSendStatus = SessionSendStatus::Idle;

protected:
    // Nothing that waits for an answer runs.
    void DropSession();

private:
    void SendGameSessionSync();
    void OnSessionSyncReply(const BaseReplyObj& reply, const Reply_CharacterBreedData& breedData);
    void OnSendSessionSuccess(int replyActionCount);
    void OnSendSessionFail(APIError error);

    int FailSyncCount = 0;
    Done OnSendSessionNextAction;
    bool IsForceSessionSync = false;  // the upload on its way is waited for
    // Other choices, or another event, are paid for with the upload that asks for them.
    struct Payment {
        AdGoldSessionSync For = AdGoldSessionSync::None;
        bool WithGold = false;
    };
    Payment sentPayment_, nextPayment_;
};

}  // namespace sorvane
