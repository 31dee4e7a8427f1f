#include "screens/menu/UIStartMenuCharSelect.h"

#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "ui/UIObjectPool.h"

namespace sorvane {

void UIStartMenuCharSelect::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    Panel->SetOnClickAction({
        [this](UIElement&) { LayerControl->ClosePage(this); },
        [this](UIElement&) { OnStartCharCreationHit(); },
    });
}

void UIStartMenuCharSelect::StartCharSelectPanel(const std::vector<CharData>& characters, int slots) {
    for (SceneObject* row : Panel->RectTrans[0].Children()) UIObjectPool::Recycle(*row->Get<UIElement>());
    for (const CharData& character : characters) {
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::CharacterTab, Panel->RectTrans[0]);
        tab.EntryID = character.CharID;
        tab.Labels[0].SetText(character.CharacterName);
        tab.Labels[1].SetText("第" + ToText(character.DayElapsed + 1) + "日");
        tab.SetOnClickAction([](UIElement& entry) { GameManager::Instance->StartLoadGame(entry.EntryID); });
    }
    Panel->Labels[0].SetText(ToText(static_cast<int>(characters.size())) + "/" + ToText(slots));
    LayerControl->OpenFullPage(*this);
}

void UIStartMenuCharSelect::OnStartCharCreationHit() {
    const CharTemplate& first = *GameData::Instance()->GetCharTemplate(1001);
    GameManager::Instance->RegularCharacterCreation(first, 1, {101, 201}, first.CharName, false);
}

}  // namespace sorvane
