#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Snapshot.h"
#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "foundation/UnseededRandom.h"
#include "model/GameData.h"
#include "model/GameEventData.h"

namespace sorvane {

// Tables for battles in tests: strikes, statuses, items, and one event whose battles have the opponents asked for.
struct World {
    // Strikes that cost 60 mana and take 200 health, that kill, and that kill both fighters; and the tutorial's own.
    static constexpr int kHit = 20101, kKill = 20102, kDoubleKill = 20103, kLesson = 20011;
    // Items that bring a fallen fighter back with half its health, and that make a fighter stronger.
    static constexpr int kRevival = 403, kBoost = 404;
    static constexpr int kEvent = 7, kOption = 1;

    std::shared_ptr<GameData> Data = std::make_shared<GameData>();

    World();

    template <class Row>
    void Put(std::shared_ptr<const GameTable<Row>>& table, int id, const Row& row) {
        auto changed = std::make_shared<GameTable<Row>>(*table);
        changed->Set(id, std::make_shared<const Row>(row));
        table = changed;
    }
    // Makes these the opponents of the event's battle.
    void SetOpponents(const std::vector<CombatCharData>& opponents);
};

// A fighter whose hits always land and never crit against its like: its attack is what the other loses.
CombatCharData Fighter(const char* name, float health, float attack);

// Keeps what a battle stores and reports, and plays the tutorial's part.
struct Host : BattleHost {
    BattleModule* Battle = nullptr;
    std::vector<CombatCharData> Team;
    GameRandom Stream{1, 0};
    bool IsTutorial = false;
    std::optional<BattleSession> Saved;
    std::optional<BattleResult> Reported;
    int Logins = 0;

    PlayerInfo Player() const override { return {.PLY_ID = 5, .DataVersion = 3, .CharID = 12, .OngoingBattleID = World::kEvent}; }
    CombatCharData PlayerCombatChar() const override { return Team.front(); }
    GameRandom BattleRandomer() const override { return Stream; }
    bool IsTutorialBattle() const override { return IsTutorial; }
    bool IsTutorialPlayerMoveBlock(int, int round) override {
        if (round == 8) Battle->IsTutorialMode = false;
        return false;
    }
    void SaveBattleSession(const BattleSession& session) override { Saved = session; }
    void DeleteBattleSession() override { Saved.reset(); }
    void ForceReturnLoginScreen() override { ++Logins; }
    void OnSinglePlayerBattleConcluded(const BattleResult& result, int) override { Reported = result; }
    void UseItem(int, int, int, std::function<void()> onSuccess, std::function<void(APIRequestFunc, APIError)>) override { onSuccess(); }
    int GetHelperCount(int used) const override { return 1 - used; }
};

// A display that plays the queue at once, or event by event, and notes what a player would see go wrong.
struct Screen : BattlePresentation {
    BattleModule* Battle = nullptr;
    bool IsStepwise = false;          // each event waits for a Step, as on a real display
    bool IsPlaying = false;           // an event is being shown
    bool IsBlocked = false;           // touches are swallowed
    std::vector<std::string> Queue;   // names of the events that wait
    std::vector<std::string> Played;  // all that were played
    std::vector<std::string> Faults;
    std::vector<std::string> Messages;
    std::function<void()> Transition, OnClose;
    bool HasEnded = false;
    bool IsPlayerDim = false;  // as a fallen fighter's picture is
    int Icons = 0;

    void Add(std::string event) { Queue.push_back(std::move(event)); }
    void AddMatrixSlotSelectEvent(bool isPlayer, int slot) override {
        Add((isPlayer ? "player takes " : "opponent takes ") + std::to_string(slot));
    }
    void AddMatrixComboFx(bool isPlayer, std::string_view strike, std::span<const int>, std::span<const int>) override {
        Add((isPlayer ? "player launches " : "opponent launches ") + std::string(strike));
    }
    void AddCombantKOAnimEvent(int id) override { Add("K.O. of " + std::to_string(id)); }
    void AddOpponentStageEntryEvent(CombatantRuntime& fighter, bool) override { Add(fighter.DisplayName + " enters"); }
    void AddBattleChatEvent(CombatantRuntime& fighter, BattleChatterData::BattleChatterType type, bool) override {
        Add(fighter.DisplayName + " says " + std::string(Name(type)));
    }
    void AddMatrixResetAnimationEvent(bool) override { Add("board"); }
    void AddStartPlayerTurnEvent(bool) override { Add("turn"); }
    void AddRoundChangeEvent(int round) override { Add("round " + std::to_string(round)); }
    void AddForceDelay(float seconds) override { Add(LogText("delay ", seconds)); }
    // The bars that move, and their new health and mana.
    void AddBattleFxEvent(std::vector<BattleFxEntry> entries) override {
        std::string text = "fx";
        for (const BattleFxEntry& entry : entries) {
            if (entry.PlayerHPMP) text += LogText(" player ", (*entry.PlayerHPMP)[0], "/", (*entry.PlayerHPMP)[1]);
            if (entry.OpponentHPMP) text += LogText(" opponent ", (*entry.OpponentHPMP)[0], "/", (*entry.OpponentHPMP)[1]);
        }
        Add(text);
    }
    void ShowComboHints(std::span<const int> finishing, std::span<const int> others, std::span<const int>) override {
        if (finishing.empty()) return;
        std::string text = "hint";
        for (int slot : finishing) text += LogText(" ", slot);
        text += " with";
        for (int slot : others) text += LogText(" ", slot);
        Played.push_back(text);
    }
    void AddWinGameEvent() override { Add("win"); }
    void AddLoseGameEvent() override { Add("lose"); }
    void AddPlayerDeathAnimEvent(int id) override { Add("player falls " + std::to_string(id)); }
    void AddPlayerSpritePanelOnEvent() override { IsPlayerDim = true; }
    void AddPlayerStageEntryEvent(CombatantRuntime& fighter) override {
        IsPlayerDim = false;
        Add(fighter.DisplayName + " enters");
    }
    void TogglePlayerDimPanel(bool isOn) override { IsPlayerDim = isOn; }
    void StartBattleUI() override { IsPlayerDim = false; }
    void AddOpponentDeathAnimEvent(int id) override { Add("opponent falls " + std::to_string(id)); }
    void AddBattleTutorialBattleChat(int, BattleChatterData::BattleChatterType) override { Add("rescue"); }
    int AddStatusEffectIcon(bool, std::string_view, StatusEffectNature, int, int, bool) override { return ++Icons; }
    void ClearEvents() override { Queue.clear(); }

    void ToggleCommandBlock(bool isShown, int) override { IsBlocked = isShown; }
    void RunQueue() override {
        if (!IsPlaying) Next();
    }
    // The event that is being shown comes to its end.
    void Step() {
        if (std::exchange(IsPlaying, false)) Next();
    }
    void Next() {
        if (HasEnded) Faults.push_back("playback goes on after the end");
        if (Queue.empty()) return;
        const std::string event = Queue.front();
        Queue.erase(Queue.begin());
        Played.push_back(event);
        if (event == "turn") {
            if (!Queue.empty()) Faults.push_back("turn before " + Queue.front());
            if (Battle->isPlayerTurn)
                Battle->PlayerTurnStart();
            else
                Battle->EnemyTurn();
        } else if (event == "win" || event == "lose") {
            HasEnded = true;
            if (event == "win" && IsPlayerDim) Faults.push_back("the winner's picture is dim");
        } else {
            IsPlaying = true;
            if (!IsStepwise) Step();
        }
    }

    void UncoverScreen(std::function<void()> then) override { Transition = std::move(then); }
    void CoverScreen(std::function<void()> then) override { Transition = std::move(then); }
    // The transitions run to their end, as they do a moment after the call.
    void FinishTransitions() {
        HasEnded = false;
        while (Transition) std::exchange(Transition, nullptr)();
    }
    void Notify(const std::string& text) override { Messages.push_back(text); }
    void PopupMessage(const std::string& title, const std::string& content, std::function<void()> onClose) override {
        Messages.push_back(title + ":" + content);
        OnClose = std::move(onClose);
    }
};

}  // namespace sorvane
