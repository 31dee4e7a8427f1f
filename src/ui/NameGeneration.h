#pragma once

#include <string>

#include "model/PlayerNameDB.h"
#include "ui/UIControl.h"

namespace sorvane {

// Proposes names for a new character until the player likes one. Closing it, by the back key too, takes the name shown.
class NameGeneration : public UIControl {
public:
    static inline Ref<NameGeneration> Instance;

    PlayerNameDB NameDatabase, EnglishNames;

    static void StartNameGenerationPanel(bool isMaleName, Then<const std::string&> onConfirm);

    // --- for the tutorial ---
    // Runs once, the next time that the panel opens.
    static void SetLoadCompleteAction(Done action);
    UIElement& GetMainPanel() const { return *Panel; }
    // Makes a copy of the panel work like it. A name can be taken from it only after one was drawn.
    void SetTutorialClone(UIElement& clone, Done onNameGenHit, Done onConfirm);

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void GenerateName(UIElement& entry);
    void ConfirmName();

    Then<const std::string&> confirmAction_;
    Done onLoadComplete_;
    std::string name_;
};

}  // namespace sorvane
