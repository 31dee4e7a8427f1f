#pragma once

#include <memory>
#include <string>
#include <vector>

#include "debug/Gui.h"
#include "foundation/Callback.h"
#include "foundation/DateTime.h"
#include "foundation/Record.h"
#include "model/ItemData.h"

namespace sorvane {

struct NetworkItem;

// Pages for developers' consoles. Whoever shows one makes a GUIWindow, opens its first page and calls Tick and Draw in
// every frame.
namespace DebugKit {

class GUIWindow;

class GUIBase {
public:
    virtual ~GUIBase() = default;

    std::string Title, Status = "Ready";
    static inline std::string User = "No User";

    virtual void Draw_InsidePanel(GUIWindow& window, Gui& gui) = 0;
    virtual bool ShowBackButton() const { return true; }
    virtual bool NeedLogButton() const { return true; }
    static void AddLogButton(GUIWindow& window, Gui& gui);  // leads to the log
    virtual void Prepare();                                 // it is shown for the first time
    virtual void OnBack() {}                                // it is shown again
    virtual void OnClose() {}                               // for good
    virtual void Tick() {}
    // Title, user, status, the way back and the language, and below them what is inside.
    virtual void Draw(GUIWindow& window, Gui& gui);
};

// Shows one page at a time, and remembers the way back.
class GUIWindow {
public:
    using Page = std::shared_ptr<GUIBase>;

    explicit GUIWindow(SceneObject& column) : gui_(column) {}

    Done CloseAction;
    void Open(std::function<Page()> getGUIBase);
    void Close() const { Run(CloseAction); }
    // The page changes at the next Tick. With Enqueue, the present one is a step on the way back.
    void Switch(Page value, bool enqueue);
    // Without a way back, the first page opens anew.
    void GoBack();
    void Reset();
    void Tick();
    void Draw();
    int StackCount() const { return static_cast<int>(queue_.size()); }

private:
    Gui gui_;
    std::function<Page()> getFirst_;
    Page page_, next_;
    std::vector<Page> queue_;
};

// A question with one or two answers.
class NoticeBox : public GUIBase {
public:
    // Without trueStr there is only the way out.
    void Show(std::string title, std::string content, std::string trueStr = {}, std::string falseStr = "Close", Then<bool> callback = {});
    void Draw_InsidePanel(GUIWindow& window, Gui& gui) override;

private:
    std::string content_, yes_, no_;
    Then<bool> callback_;
};

class LoadingBox : public GUIBase {
public:
    void Draw_InsidePanel(GUIWindow& window, Gui& gui) override;
};

// What was logged to it, the latest first.
class LogView : public GUIBase {
public:
    bool NeedLogButton() const override { return false; }
    static void Clear();
    static void AddLog(const std::string& log);
    static std::string Text();  // as much of it as is shown
    void Draw_InsidePanel(GUIWindow& window, Gui& gui) override;
};

// ---- editors ----

// Each part stays within its limits; a date that doesn't exist leaves the old one.
DateTime DateTimeInput(Gui& gui, const std::string& title, DateTime dateTime);
// A list of rewards. Things are chosen by name where their table is given.
void EditItems(Gui& gui, std::vector<NetworkItem>& items, const std::vector<ItemData>& itemDataList = {});

// All members of a record, but for those that are secret.
void Inspect(Gui& gui, const void* record, const RecordInfo& info);
template <IsRecord R>
void Inspect(Gui& gui, const R& record) {
    Inspect(gui, &record, RecordOf(&record));
}

}  // namespace DebugKit

}  // namespace sorvane
