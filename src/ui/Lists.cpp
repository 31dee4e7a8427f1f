#include "ui/Lists.h"

#include "engine/SceneObject.h"
#include "ui/UIFunction.h"

namespace sorvane {

namespace {

constexpr int kAtOnce = 10, kAFrame = 10;

// On the list itself: filled anew, it forgets the rows that are still to come.
class ListFiller : public Behaviour {
public:
    Task Fill(UIPrefabType type, int count, std::function<void(UIElement& row, int index)> fill) {
        for (int i = 0; i < count; ++i) {
            if (i >= kAtOnce && (i - kAtOnce) % kAFrame == 0) co_await NextFrame();
            UIElement& row = UIObjectPool::GetUIObject(type, Object());
            row.EntryID = i;
            fill(row, i);
        }
    }
};

}  // namespace

void FillList(SceneObject& list, UIPrefabType type, int count, std::function<void(UIElement& row, int index)> fill) {
    auto* filler = list.Get<ListFiller>();
    if (!filler) filler = &list.Add<ListFiller>();
    filler->StopTasks();
    UIFunction::RecycleElements(list);
    // The list stands in a scroll view, and that in the panel.
    SceneObject* view = list.Parent();
    SceneObject* panel = view ? view->Parent() : nullptr;
    if (SceneObject* empty = panel ? panel->Child("Empty") : nullptr) empty->SetShown(count == 0);
    filler->StartTask(filler->Fill(type, count, std::move(fill)));
}

}  // namespace sorvane
