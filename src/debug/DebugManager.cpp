#include "debug/DebugManager.h"

#include <algorithm>

#include "debug/DebugKit.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Scenes.h"
#include "game/GameManagerAccount.h"
#include "ui/Lists.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

enum { Detail, MainPanel, List };
constexpr int kHitsToOpen = 4;
constexpr size_t kMostLines = 1000;

}  // namespace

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
    Panel->GameObjects[Detail].SetShown(false);
    Panel->GameObjects[MainPanel].SetShown(false);
    Panel->SetOnClickAction({
        [this](UIElement&) { TogglePanel(); },
        [this](UIElement&) { ShowLog(20); },
        [this](UIElement&) { ShowLog(50); },
        [this](UIElement&) { ShowLog(0); },
        [this](UIElement&) { Panel->GameObjects[Detail].SetShown(false); },
    });
    SetHitCount(0);
    // Lines come from any thread.
    log_.emplace([self = Ref<DebugManager>(this)](LogLevel, std::string_view text) {
        TheEngine().Post([self, line = std::string(text)] {
            if (!self) return;
            if (self->DebugLogs.size() == kMostLines) self->DebugLogs.erase(self->DebugLogs.begin());
            self->DebugLogs.push_back(line);
            DebugKit::LogView::AddLog(line);
        });
    });
}

void DebugManager::SetHitCount(int count) {
    HitCount = count;
    Panel->Images[0].SetAlpha(static_cast<float>(count) / kHitsToOpen);
}

void DebugManager::TogglePanel() {
    if (!GameManagerAccount::Instance || !GameManagerAccount::Instance->IsInternalTest || !ToggleOn) return;
    constexpr double pause = 2;
    const double now = TheEngine().RealTime();
    const bool isQuick = now - LastHitTime < pause;
    SceneObject& list = Panel->GameObjects[MainPanel];
    if (list.Shown()) {
        if (isQuick) return;
        SetHitCount(0);
        Panel->GameObjects[Detail].SetShown(false);
        return list.SetShown(false);
    }
    LastHitTime = now;
    SetHitCount(isQuick ? HitCount + 1 : 0);
    if (HitCount < kHitsToOpen) return;
    list.SetShown(true);
    ShowLog(10);
}

void DebugManager::ShowLog(int LatestLogCounts) {
    Panel->GameObjects[Detail].SetShown(false);
    const auto count = static_cast<ptrdiff_t>(LatestLogCounts > 0 ? LatestLogCounts : DebugLogs.size());
    const std::vector<std::string> lines(DebugLogs.end() - std::min(count, std::ssize(DebugLogs)), DebugLogs.end());
    FillList(Panel->GameObjects[List], UIPrefabType::DebugLogEntry, lines, [this](UIElement& tab, const std::string& line) {
        tab.Labels[0].SetTags(false);
        tab.Labels[0].SetText(line);
        tab.SetOnClickAction([this, line](UIElement&) { ShowLogDetail(line); });
    });
}

void DebugManager::ShowLogDetail(const std::string& line) {
    Panel->Labels[0].SetTags(false);
    Panel->Labels[0].SetText(line);
    Panel->GameObjects[Detail].SetShown(true);
}

}  // namespace sorvane
