#include "ui/Lists.h"

#include "engine/SceneObject.h"
#include "ui/UIFunction.h"

namespace sorvane {

namespace {

constexpr int kAtOnce = 10, kAFrame = 10;

// On the list itself: filled anew, it forgets the rows that are still to come.
class ListFiller : public Behaviour {
public:
    Task Fill(int count, std::function<void(int index)> add) {
        for (int i = 0; i < count; ++i) {
            if (i >= kAtOnce && (i - kAtOnce) % kAFrame == 0) co_await NextFrame();
            add(i);
        }
    }
};

}  // namespace

void AddRows(SceneObject& list, int count, std::function<void(int index)> add) {
    auto* filler = list.Get<ListFiller>();
    if (!filler) filler = &list.Add<ListFiller>();
    filler->StopTasks();
    filler->StartTask(filler->Fill(count, std::move(add)));
}

void FillList(SceneObject& list, UIPrefabType type, int count, std::function<void(UIElement& row, int index)> fill) {
    UIFunction::RecycleElements(list);
    // The list stands in a scroll view, and that in the panel.
    SceneObject* view = list.Parent();
    SceneObject* panel = view ? view->Parent() : nullptr;
    if (SceneObject* empty = panel ? panel->Child("Empty") : nullptr) empty->SetShown(count == 0);
    AddRows(list, count, [&list, type, fill = std::move(fill)](int index) {
        UIElement& row = UIObjectPool::GetUIObject(type, list);
        row.EntryID = index;
        fill(row, index);
    });
}

}  // namespace sorvane
