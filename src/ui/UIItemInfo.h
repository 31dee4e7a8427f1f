#pragma once

#include "assets/UISound.h"
#include "ui/UIControl.h"

namespace sorvane {

struct NetworkItem;
struct NetworkItem_ProcessFail;

// Explains a reward or a thing that the player owns: in a pop-up, or in the viewer of its kind. Plain money only gets a
// note.
class UIItemInfo : public UIControl {
public:
    static inline Ref<UIItemInfo> Instance;

    // nextAction runs when the pop-up closes, or at once where there is none; not for combat skills and opponents.
    static void StartItemInfo(const NetworkItem& item, Done nextAction = {}, const NetworkItem_ProcessFail* failItem = nullptr,
                              UISound sound = UISound::PanelMidStart);
    // The action of tabs that show an item: they keep its text in StringValue.
    static void ShowItemTabInfo(UIElement& entry);
    // The player skips the draw: what was to come after the pop-up doesn't.
    static void CloseByGachaSkip();

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void NoteAmount(const NetworkItem& item);
    void ShowGameItemInfo(const NetworkItem& item);
    void ShowTalentInfo(const NetworkItem& item);
    void ShowCharacterInfo(const NetworkItem& item);
    void Explain(const std::string& description, const std::string& backStory);

    Done onConfirmAction_;
};

}  // namespace sorvane
