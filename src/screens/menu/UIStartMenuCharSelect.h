#pragma once

#include <vector>

#include "model/CharData.h"
#include "ui/UIControl.h"

namespace sorvane {

class Sequence;
struct dbPlayerCharacter;

// The roster: the characters that are being raised, a place for each new one, and those whose story has ended.
class UIStartMenuCharSelect : public UIControl {
public:
    static inline Ref<UIStartMenuCharSelect> Instance;

    void StartCharSelectPanel(std::vector<CharData> charList, int charSlotMax);
    // The lists anew, while they are in sight.
    static void RefreshCharPanel();
    void RefreshCharSlotCount();
    // Opens the roster a moment later.
    void SetCharCreationInvitation();
    void ExitCharSelect();
    // The first place for a new character; none when all are taken.
    UIElement* GetIdleSlot() const;
    // Runs once, when the page next opens or comes back.
    void SetOnLoadCompleteAction(Done action) { onLoadComplete_ = std::move(action); }
    void OnStartCharCreationHit();

    void OnSceneLoad() override;
    void Open() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override;

private:
    UIElement& CharDetailPanel() const;
    const CharData& CurrentCharacter() const;
    // None for a character that the server no longer lists.
    const dbPlayerCharacter* CurrentRecord() const;
    void RefreshCharSelectList(std::vector<CharData> charList);
    void SetCharacterCountSlider(int current, int max);
    // No character fits in any more: the counter and the way to more slots say so.
    void ShowFullRoster();
    void OnCharSelected(UIElement& entry);
    void CharStartGame();
    void CharStarGradeUp();
    void CharDelete();
    void CloseDetail();
    void ReplayGameEnding();
    void OnEndingReplayed();
    void ExpandCharacterSlot();
    void MonthCardPromotion();
    void CanvasAnimation(bool isSlideIn);

    std::vector<CharData> characters_;
    std::vector<Ref<UIElement>> tabs_, idleSlotTabs_;
    int currentChar_ = -1;
    Done onLoadComplete_;
    Ref<Sequence> slide_;
};

}  // namespace sorvane
