/*
 * Builds a battle scene for tests, with its managers and screens and a host that answers for the
 * rest of the game. A test fills team, calls Start and waits for IsOpen before it taps a slot. The
 * host reads the team and the random stream from the stage, and writes the saved session, the
 * result and the number of reports back to it.
 */
#pragma once

#include <optional>

#include "../Stage.h"
#include "assets/AssetLoader_SV2.h"
#include "assets/SpriteMaster.h"
#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "engine/Picture.h"
#include "foundation/Files.h"
#include "layouts/Battle/Battle.h"
#include "model/GameEventData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/common/UITopPanel.h"
#include "ui/SlideShow.h"
#include "ui/UICombatantInfo.h"
#include "ui/ValueSlider.h"

namespace sorvane {

// A battle on the real stage, with the game's own tables. What it stores and reports is kept here.
struct BattleStage : GameStage {
    struct Host : BattleHost {
        explicit Host(BattleStage& stage) : stage(stage) {}
        BattleStage& stage;

        PlayerInfo Player() const override { return {.PLY_ID = 5, .DataVersion = 3, .CharID = 12, .OngoingBattleID = 1}; }
        // The first of the team stands for the player, so team must not be empty when this is
        // asked.
        CombatCharData PlayerCombatChar() const override { return stage.team.front(); }
        // Returned by value: draws from the copy leave the stage's stream where it was.
        GameRandom BattleRandomer() const override { return stage.stream; }
        void SaveBattleSession(const BattleSession& session) override { stage.saved = session; }
        void OnSinglePlayerBattleConcluded(const BattleResult& result, int) override {
            stage.reported = result;
            ++stage.reports;
            // The result is stored before the exit is prompted, so it can already be read when the
            // end page appears.
            UILoseBattle::Instance->PromptBattleSceneExit();
        }
        // Succeeds before the call returns and leaves the stage's data as it is.
        void UseItem(int, int, int, std::function<void()> onSuccess, std::function<void(APIRequestFunc, APIError)>) override {
            onSuccess();
        }
        // One help in a battle: 1 with none used, 0 after the first.
        int GetHelperCount(int used) const override { return 1 - used; }
    };

    // The base is built before team, stream and the other members below, so the host may keep its
    // reference to the stage but must not read those members while the base is being built.
    explicit BattleStage(int seed = 1)
        : GameStage([this](SceneInitializer& scene) {
              scene.AddManager<AssetLoader_SV2>();
              scene.AddManager<SpriteMaster>();
              scene.AddManager<ValueSlideUpdater>();
              scene.AddManager<BattleEventManager>().InitBattleEventManager(std::make_unique<Host>(*this));
              scene.AddScreen<BattleSceneUI>("Battle/Battle");
              scene.AddScreen<UILoseBattle>("Battle/End");
              scene.AddScreen<UITopPanel>("Common/TopPanel");
              scene.AddScreen<SlideShow>("Dialogs/SlideShow");
              scene.AddScreen<UICombatantInfo>("Dialogs/CombatantInfo");
          }),
          stream(seed, 0) {}

    // Strong enough to win.
    static CombatCharData Hero() {
        // A copy of the table's row, so changes to a hero leave the tables as they are.
        CombatCharData hero = *GameData::Instance()->GetNPCCombatant(2063);
        hero.DisplayName = "Ah Ming";
        hero.SpriteID = 1001;
        hero.Attack *= 2;
        return hero;
    }
    BattleModule& Battle() { return BattleEventManager::Instance->Battle(); }

    // The first battle of the tables against so many opponents.
    BattleRequest Request(size_t opponents = 1) const {
        for (const auto& [ID, event] : *GameData::Instance()->EventDict)
            for (const EventOption& option : event->Options)
                if (option.OpponentList && option.OpponentList->size() == opponents)
                    return {.Type = BattleType::DayEvent, .BattleID = ID, .EventSelection = option.OptionID};
        throw std::logic_error("no such battle");
    }
    void Start(const BattleRequest& request) {
        // A failed setup leaves only this function, and the calling test goes on.
        ASSERT_TRUE(Battle().SinglePlayBattleSetup(stream, team, request));
        Transition::SetTransitionScreen(true, [this] { Battle().LoadNewBattleScene(); });
    }
    // The player may touch the board.
    bool IsOpen() {
        // An ongoing battle is not enough, since the command block may cover the board or queued
        // events may still be playing.
        return Battle().CurrentGameState == BattleModule::GameState::Ongoing && BattleSceneUI::IsBattleUIActive() &&
               !BattleSceneUI::Instance->Panel[layouts::Battle::Battle::CommandBlock].Shown() && !BattleEventManager::Instance->IsPlaying();
    }
    void TapSlot(int slot) { driver.Tap(MatrixFxModule::Instance->Slots[slot]->Object()); }
    int FreeSlot() {
        // Tries the centre first, then the corners, then the edges. A full board gives -1, which
        // must not be passed to TapSlot.
        for (int slot : {4, 0, 8, 2, 6, 1, 3, 5, 7})
            if (Battle().MatrixStateDict[slot] == MatrixState::Neutral) return slot;
        return -1;
    }
    void TakePicture(const std::string& name) {
        // Pictures are written only when the variable names a folder.
        if (const char* folder = std::getenv("SORVANE_PICTURES"))
            WriteFile(std::filesystem::path(folder) / (name + ".png"), EncodePng(driver.TakePicture()));
    }

    std::vector<CombatCharData> team;
    GameRandom stream;
    std::optional<BattleSession> saved;
    std::optional<BattleResult> reported;
    int reports = 0;
};

}  // namespace sorvane
