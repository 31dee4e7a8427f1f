#pragma once

#include <string>
#include <vector>

#include "model/ActionType.h"
#include "model/GameTable.h"
#include "ui/UIControl.h"

namespace sorvane {

struct GeneralActionData;

// What the day offers of one kind of action. Taking an entry is the day's main action.
class UIActionChoice : public UIControl {
public:
    static inline Ref<UIActionChoice> Instance;

    void StartWorkActionPanel();
    void StartSlackOffActionPanel();
    void StartLeisureActionPanel();

    void OnSceneLoad() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void ListGeneralActionChoice(ActionType type, const std::string& title);
    UIElement& AddEntry(int id, const std::string& name, const std::string& description);
    void ClearList();
    void StartPanel(const std::string& title);
};

}  // namespace sorvane
