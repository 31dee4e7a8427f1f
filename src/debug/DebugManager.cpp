/*
 * Keeps the engine's log lines and shows them on a panel over the game. Start builds the object
 * and its layout, then OnSceneLoad wires the buttons and begins to capture the log. Captured lines
 * are posted to the engine before they reach DebugLogs and the LogView of DebugKit. Taps go
 * through TogglePanel, which counts them and opens the list by ShowLog; a tapped line, or a text
 * given to BattleLog, fills the same detail view.
 */
#include "debug/DebugManager.h"

#include <algorithm>

#include "debug/DebugKit.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Scenes.h"
#include "game/GameManagerAccount.h"
#include "layouts/Debug/DebugManager.h"
#include "layouts/UIPrefabs/DebugLogEntry.h"
#include "ui/Lists.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Debug::DebugManager;
using layouts::UIPrefabs::DebugLogEntry;

namespace {

constexpr int kHitsToOpen = 4;
constexpr size_t kMostLines = 1000;

}  // namespace

// The layout has to be built before OnSceneLoad, which hides parts of it and attaches its handlers
// there.
DebugManager& DebugManager::Start() {
    SceneObject& object = SceneObject::Create("DebugManager");
    TheEngine().Scenes.Keep(object);
    object.SetAnchors({0, 0}, {1, 1});
    object.SetSizeDelta({0, 0});
    object.Add<Canvas>();
    auto& manager = object.Add<DebugManager>();
    Instance = manager;
    manager.Panel = TheEngine().Layouts.Load("Debug/DebugManager")->Build(object).Get<UIElement>();
    manager.OnSceneLoad();
    return manager;
}

void DebugManager::OnSceneLoad() {
    StayInFront();
    ShowPanel(true);
    Panel[Parts::Detail].SetShown(false);
    Panel[Parts::MainPanel].SetShown(false);
    Panel->On(Parts::Toggle, [this] { TogglePanel(); });
    Panel->On(Parts::ShowTwenty, [this] { ShowLog(20); });
    Panel->On(Parts::ShowFifty, [this] { ShowLog(50); });
    Panel->On(Parts::ShowAll, [this] { ShowLog(0); });
    Panel->On(Parts::CloseDetail, [this] { CloseBattleLog(); });
    SetHitCount(0);
    // Lines come from any thread.
    log_.emplace([self = Ref<DebugManager>(this)](LogLevel, std::string_view text) {
        // The text is copied, because the view may not outlive the call while the posted work runs
        // later. By then the manager can be gone too, hence the Ref.
        TheEngine().Post([self, line = std::string(text)] {
            if (!self) return;
            // The oldest line is at the front here, the reverse of LogView's order, so the front
            // makes room.
            if (self->DebugLogs.size() == kMostLines) self->DebugLogs.erase(self->DebugLogs.begin());
            self->DebugLogs.push_back(line);
            DebugKit::LogView::AddLog(line);
        });
    });
}

void DebugManager::SetHitCount(int count) {
    HitCount = count;
    // Each counted tap adds a quarter: 1 gives 0.25 and 4 the full eye, while 0 leaves it
    // invisible. The cast keeps the division from dropping the fraction.
    Panel[Parts::Eye].SetAlpha(static_cast<float>(count) / kHitsToOpen);
}

void DebugManager::TogglePanel() {
    if (!GameManagerAccount::Instance || !GameManagerAccount::Instance->IsInternalTest || !ToggleOn) return;
    constexpr double pause = 2;
    const double now = TheEngine().RealTime();
    const bool isQuick = now - LastHitTime < pause;
    SceneObject& list = Panel[Parts::MainPanel];
    if (list.Shown()) {
        // Surplus taps of the burst that opened the list would otherwise close it again at once.
        if (isQuick) return;
        SetHitCount(0);
        Panel[Parts::Detail].SetShown(false);
        return list.SetShown(false);
    }
    LastHitTime = now;
    // The first tap after a pause counts as 0, so four more are needed, each less than 2 seconds
    // after the one before: 0, 1, 2, 3, 4 opens the list at the fifth.
    SetHitCount(isQuick ? HitCount + 1 : 0);
    if (HitCount < kHitsToOpen) return;
    list.SetShown(true);
    ShowLog(10);
}

void DebugManager::ShowLog(int latestLogCounts) {
    Panel[Parts::Detail].SetShown(false);
    const auto count = static_cast<ptrdiff_t>(latestLogCounts > 0 ? latestLogCounts : DebugLogs.size());
    // The smaller number guards the start of the range: with 7 lines and 20 asked for, all 7 are
    // taken. It is a copy, so lines that arrive later show up only with the next call.
    const std::vector<std::string> lines(DebugLogs.end() - std::min(count, std::ssize(DebugLogs)), DebugLogs.end());
    FillList(Panel[Parts::List], UIPrefabType::DebugLogEntry, lines, [this](UIElement& tab, const std::string& line) {
        tab[DebugLogEntry::Text].SetTags(false);
        tab[DebugLogEntry::Text].SetText(line);
        tab.On(DebugLogEntry::Open, [this, line] { ShowLogDetail(line); });
    });
}

void DebugManager::ShowLogDetail(const std::string& line) {
    Panel[Parts::Text].SetTags(false);
    Panel[Parts::Text].SetText(line);
    Panel[Parts::Detail].SetShown(true);
}

// A second call before the first is closed replaces the earlier onClose, which then doesn't run.
void DebugManager::BattleLog(const std::string& testLog, Done onClose) {
    OnBattleLogClose = std::move(onClose);
    ShowLogDetail(testLog);
}

// The view is hidden first, so a callback that opens another text leaves that one visible. For a
// plain log line there may be nothing to run.
void DebugManager::CloseBattleLog() {
    Panel[Parts::Detail].SetShown(false);
    RunOnce(OnBattleLogClose);
}

}  // namespace sorvane
