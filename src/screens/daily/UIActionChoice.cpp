#include "screens/daily/UIActionChoice.h"

#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "model/GameData.h"
#include "model/GeneralActionData.h"
#include "model/SinglePlayerData.h"
#include "model/WorkHardAction.h"
#include "ui/UIObjectPool.h"

namespace sorvane {

void UIActionChoice::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->AddAction(1, [this](UIElement&) { LayerControl->ClosePage(this); });
}

void UIActionChoice::StartWorkActionPanel() {
    ClearList();
    for (int id : SinglePlayerData::Instance->CharData->ActionSelection[ActionType::WorkHard]) {
        const WorkHardAction* action = GameData::Instance()->GetWorkHardAction(id);
        if (!action) continue;
        AddEntry(id, action->ActionName, action->Description).SetOnClickAction([this](UIElement& entry) {
            if (!GameManager::HasStamina(1)) return;
            const int chosen = entry.EntryID;
            LayerControl->ClosePage(this);
            GameManager::Instance->ConfirmWorkHardActionChoice(*GameData::Instance()->GetWorkHardAction(chosen));
        });
    }
    StartPanel("認真工作");
}

void UIActionChoice::StartSlackOffActionPanel() { ListGeneralActionChoice(ActionType::Slackoff, "休閒娛樂"); }
void UIActionChoice::StartLeisureActionPanel() { ListGeneralActionChoice(ActionType::Leisure, "Leisure"); }

void UIActionChoice::ListGeneralActionChoice(ActionType type, const std::string& title) {
    ClearList();
    for (int id : SinglePlayerData::Instance->CharData->ActionSelection[type]) {
        const GeneralActionData* action = GameData::Instance()->GetGeneralActionByTypeID(type, id);
        if (!action) continue;
        AddEntry(id, action->ActionName, action->Description).SetOnClickAction([this, type](UIElement& entry) {
            if (!GameManager::HasStamina(1)) return;
            const int chosen = entry.EntryID;
            LayerControl->ClosePage(this);
            GameManager::Instance->ConfirmGeneralActionChoice(type, *GameData::Instance()->GetGeneralActionByTypeID(type, chosen));
        });
    }
    StartPanel(title);
}

UIElement& UIActionChoice::AddEntry(int id, const std::string& name, const std::string& description) {
    UIElement& entry = UIObjectPool::GetUIObject(UIPrefabType::ActionEntry, Panel->RectTrans[0]);
    entry.EntryID = id;
    entry.Labels[0].SetText(name);
    entry.Labels[1].SetText(description);
    return entry;
}

void UIActionChoice::ClearList() {
    for (SceneObject* row : Panel->RectTrans[0].Children()) UIObjectPool::Recycle(*row->Get<UIElement>());
}

void UIActionChoice::StartPanel(const std::string& title) {
    Panel->Labels[0].SetText(title);
    LayerControl->OpenPopUpPage(*this);
}

void UIActionChoice::ForceQuit() {
    UIControl::ForceQuit();
    ClearList();
}

}  // namespace sorvane
