/*
 * Draws the pages of a developers' window and the editors used on them. GUIWindow holds one page,
 * a pending next page and a stack of earlier ones. Its Tick brings in the pending page and its
 * Draw lets the page lay itself out anew through Gui. GUIBase draws the common head, then hands
 * over to Draw_InsidePanel. The log and the chosen language are shared by all windows, since they
 * lie in statics and in the settings. Open has to come before the first Tick and Draw, or there is
 * no page to show.
 */
#include "debug/DebugKit.h"

#include <algorithm>
#include <array>

#include "debug/AltDebug.h"
#include "engine/Engine.h"
#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "foundation/Utf8.h"
#include "game/GameManagerLanguage.h"
#include "model/ItemData.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"

namespace sorvane::DebugKit {

namespace {

constexpr const char* kLanguageKey = "GUILanguageE";

// Shared by all LogViews, so the log outlives the page that shows it. The newest entry is at the
// front.
std::vector<std::string> events;  // of the log view

// Of the server's texts. Until one is chosen here it is the game's.
int Language() { return TheEngine().Settings.GetInt(kLanguageKey, static_cast<int>(GameManagerLanguage::GetCurrentLauguage())); }

}  // namespace

// ---- pages ----

void GUIBase::Prepare() { MultiLanguageString::SetLanuage(static_cast<LanguageE>(Language())); }

void GUIBase::Draw(GUIWindow& window, Gui& gui) {
    gui.Label(Title);
    gui.Label("User: " + User);
    gui.Label("Status: " + Status);
    gui.BeginRow();
    // GoBack changes the window's page at once, yet the rest of this page is still drawn in this
    // frame.
    if (ShowBackButton() && window.StackCount() > 0 && gui.Button("Back")) window.GoBack();
    if (NeedLogButton()) AddLogButton(window, gui);
    gui.EndRow();
    const int language = Language();
    // The index of an option is cast to LanguageE as it is, so the options must keep the order of
    // that enum's values. A stored number past the end, such as 5, comes back as 2 and is then
    // saved as a new choice.
    const int chosen = gui.DropDown("Language", language, {"ZH", "CN", "EN"});
    if (chosen != language) {
        TheEngine().Settings.Set(kLanguageKey, chosen);
        MultiLanguageString::SetLanuage(static_cast<LanguageE>(chosen));
    }
    Draw_InsidePanel(window, gui);
}

// The present page goes on the stack, so Back on the log returns to it. LogView itself asks for no
// such button, which keeps logs from piling up on one another.
void GUIBase::AddLogButton(GUIWindow& window, Gui& gui) {
    if (gui.Button("Log")) window.Switch(std::make_shared<LogView>(), true);
}

// The function is kept and not just its page, because Reset calls it again whenever the first page
// has to be made anew.
void GUIWindow::Open(std::function<Page()> getGUIBase) {
    getFirst_ = std::move(getGUIBase);
    Reset();
}

// Takes effect at once, unlike Switch, and also drops a page that was still waiting for its Tick.
// If the function is empty or returns null there is no page, and Tick and Draw pass over it.
void GUIWindow::Reset() {
    queue_.clear();
    next_ = nullptr;
    page_ = getFirst_ ? getFirst_() : nullptr;
    if (page_) page_->Prepare();
}

// A second call before the next Tick replaces the page that waits. With enqueue there must be a
// present page, since GoBack later calls OnBack on whatever was pushed here.
void GUIWindow::Switch(Page value, bool enqueue) {
    if (enqueue) queue_.push_back(page_);
    next_ = std::move(value);
}

// The earlier page returns at once with its state, so it gets OnBack and not Prepare. A page that
// waits in next_ stays there and still comes at the next Tick, except when the stack is empty and
// Reset clears it.
void GUIWindow::GoBack() {
    if (queue_.empty()) return Reset();
    page_ = std::move(queue_.back());
    queue_.pop_back();
    page_->OnBack();
}

void GUIWindow::Tick() {
    if (next_) {
        // A page that is still on the stack will be shown again, so only one that can't come back
        // this way is told to close.
        if (page_ && std::ranges::find(queue_, page_) == queue_.end()) page_->OnClose();
        // next_ is emptied before Prepare runs, so the page is taken over once and not in every
        // Tick.
        page_ = std::exchange(next_, nullptr);
        page_->Prepare();
    }
    if (page_) page_->Tick();
}

void GUIWindow::Draw() {
    gui_.Begin();
    // The copied pointer keeps the page alive until its Draw returns, even if GoBack or Reset lets
    // go of page_ meanwhile.
    if (const Page page = page_) page->Draw(*this, gui_);  // which may leave while it is drawn
    gui_.End();
}

// Only fills the box; the caller still has to Switch a window to it. An empty falseStr becomes
// "Close", so there is always a button to leave by.
void NoticeBox::Show(std::string title, std::string content, std::string trueStr, std::string falseStr, Then<bool> callback) {
    Title = std::move(title);
    content_ = std::move(content);
    yes_ = std::move(trueStr);
    no_ = falseStr.empty() ? "Close" : std::move(falseStr);
    callback_ = std::move(callback);
}

void NoticeBox::Draw_InsidePanel(GUIWindow& window, Gui& gui) {
    gui.Label(content_);
    // Both calls stand apart, so the second button is drawn even in the frame in which the first
    // is pressed.
    const bool isYes = !yes_.empty() && gui.Button(yes_), isNo = gui.Button(no_);
    // A press beside the column closes only a box without a callback. Where someone waits for the
    // answer, a button has to be chosen.
    const bool isLeft = !callback_ && gui.IsPressedBeside();
    if (!isYes && !isNo && !isLeft) return;
    // The callback runs while the box is still the window's page; only then does the window go
    // back.
    Run(callback_, isYes);
    window.GoBack();
}

void LoadingBox::Draw_InsidePanel(GUIWindow&, Gui& gui) {
    // A letter wanders through the word.
    static constexpr const char* titles[] = {
        "L", "  o", "    a", "      d", "        i", "         n", "           g", "             .", "              .", "               .",
        ""};
    static constexpr const char* titles2[] = {"  oading...", "L  ading...", "Lo  ding...", "Loa  ing...", "Load ng...", "Loadi  g...",
                                              "Loadin  ...", "Loading  ..", "Loading.  .", "Loading..  ", "Loading..."};
    // Five frames a second over 11 entries, so the round takes 2.2 seconds. At 3 seconds 15 % 11
    // gives 4, the "i" above "Load ng...". Both tables need the same length, as only the first is
    // measured.
    const size_t frame = static_cast<size_t>(TheEngine().RealTime() * 5) % std::size(titles);
    gui.Label(titles[frame]);
    gui.Label(titles2[frame]);
}

void LogView::AddLog(const std::string& log) {
    constexpr size_t most = 1000;
    events.insert(events.begin(), TheEngine().Clock.LocalNow().ToText() + "\n" + log + "\n");
    // One entry comes in per call, so taking one off the end, the oldest, is enough to hold the
    // limit.
    if (events.size() > most) events.pop_back();
}

void LogView::Clear() { events.clear(); }

// Entries end with a line break and are joined by another, which leaves an empty line between
// them. The length is measured in UTF-16 units, not in the bytes of the string.
std::string LogView::Text() {
    constexpr int most = 6000;
    std::string text;
    for (const std::string& event : events) text += (text.empty() ? "" : "\n") + event;
    if (Utf16Length(text) <= most) return text;
    return CutText(text, most) + "  .......";
}

void LogView::Draw_InsidePanel(GUIWindow& window, Gui& gui) {
    gui.BeginRow();
    if (gui.Button("Close")) window.Close();
    if (gui.Button("Clear")) Clear();
    gui.EndRow();
    gui.Label(Text());
}

// ---- editors ----

DateTime DateTimeInput(Gui& gui, const std::string& title, DateTime dateTime) {
    gui.BeginRow();
    gui.Label(title);
    const int year = std::clamp(gui.TextField(dateTime.Year(), 4, 4), 1, 9999);
    const int month = std::clamp(gui.TextField(dateTime.Month(), 2, 2), 1, 12);
    // Depends on the year and month already being within limits. When 31 January 2023 is turned to
    // month 2, the day becomes 28.
    const int day = std::clamp(gui.TextField(dateTime.Day(), 2, 2), 1, DaysInMonth(year, month));
    const int hour = gui.TextField(dateTime.Hour(), 2, 2);
    const int minute = std::clamp(gui.TextField(dateTime.Minute(), 2, 2), 0, 59);
    const int second = std::clamp(gui.TextField(dateTime.Second(), 2, 2), 0, 59);
    gui.EndRow();
    // The hour isn't clamped like the rest: 24 discards the whole input of this frame and returns
    // the old date.
    return hour < 0 || hour > 23 ? dateTime : DateTime::FromCivil(year, month, day, hour, minute, second);
}

void EditItems(Gui& gui, std::vector<NetworkItem>& items, const std::vector<ItemData>& itemDataList) {
    std::vector<std::string> kinds, names;
    const std::vector<NetworkItemEnum> types = ValuesOf<NetworkItemEnum>();
    for (const NetworkItemEnum type : types) kinds.push_back(Name(type));
    for (const ItemData& item : itemDataList) names.push_back(item.ItemName);
    // The removal waits until the loop is over, so the indexes and the rows of this frame stay
    // valid.
    std::optional<size_t> removed;
    for (size_t i = 0; i < items.size(); ++i) {
        NetworkItem& item = items[i];
        gui.BeginRow();
        gui.Label("item " + ToText(static_cast<int>(i)));
        if (gui.Button("-")) removed = i;
        gui.EndRow();
        // A type that isn't in the list gives an index one past the end, which DropDown lowers to
        // the last type.
        const auto kind = static_cast<int>(std::ranges::find(types, item.Type) - types.begin());
        item.Type = types[static_cast<size_t>(gui.DropDown("Type", kind, kinds))];
        if (item.Type == NetworkItemEnum::Item && !names.empty()) {
            const auto row = std::ranges::find(itemDataList, item.ID, &ItemData::ItemID);
            // An ID that the table doesn't know becomes -1. DropDown shows that as "-" and returns
            // it unchanged, so the ID stays until a name is picked. The names share the table's
            // order, which makes one index serve both.
            const int known = row == itemDataList.end() ? -1 : static_cast<int>(row - itemDataList.begin());
            const int chosen = gui.DropDown("Name", known, names);
            if (chosen >= 0) item.ID = itemDataList[static_cast<size_t>(chosen)].ItemID;
        }
        gui.BeginRow();
        gui.Label("ID, Amount");
        item.ID = gui.TextField(item.ID);
        item.Amount = gui.TextField(item.Amount);
        gui.EndRow();
    }
    if (removed) items.erase(items.begin() + static_cast<ptrdiff_t>(*removed));
    if (gui.Button("+")) items.emplace_back();
}

void Inspect(Gui& gui, const void* record, const RecordInfo& info) {
    const auto isSecret = [](std::string_view key) {
        // Matches parts of a key; "assword" lacks its first letter so that it fits both a capital
        // and a small one.
        return std::ranges::any_of(std::array{"assword", "Token", "Session", "Code", "Key"},
                                   [key](std::string_view word) { return key.find(word) != key.npos; });
    };
    for (const Member& member : info.Members) {
        if (isSecret(member.Key)) continue;
        const auto show = [&](const void* value) {
            std::string text;
            WriteJson(text, value, *member.Type);
            gui.Label(std::string(member.Key) + "  " + text);
        };
        // A computed member has no place in the record, so it passes its value to show itself. The
        // others are read at their offset, which is why the record must be of the very type that
        // info describes.
        if (member.Compute)
            member.Compute(record, show);
        else
            show(static_cast<const char*>(record) + member.Offset);
    }
}

}  // namespace sorvane::DebugKit
