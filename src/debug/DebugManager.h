#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Log.h"
#include "ui/UIControl.h"

namespace sorvane {

// The engine's log on the screen. Quick taps in the upper left corner open it while the game is in internal test.
class DebugManager : public UIControl {
public:
    static inline Ref<DebugManager> Instance;

    // Over whatever the engine shows, until the game ends.
    static DebugManager& Start();

    bool ToggleOn = false;  // without it the corner does nothing
    std::vector<std::string> DebugLogs;

    void TogglePanel();
    // The latest lines; all of them for 0.
    void ShowLog(int latestLogCounts);
    // A text whole, until it is tapped away.
    void BattleLog(const std::string& testLog, Done onClose);
    void CloseBattleLog();

    void OnSceneLoad() override;
    void ForceQuit() override {}

private:
    void ShowLogDetail(const std::string& line);
    void SetHitCount(int count);

    int HitCount = 0;
    double LastHitTime = 0;
    Done OnBattleLogClose;
    std::optional<LogCapture> log_;
};

}  // namespace sorvane
