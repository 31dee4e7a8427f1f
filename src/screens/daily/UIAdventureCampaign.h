/*
 * Declares a page control reached through its static Instance, on which an ordinary close and a
 * forced one take the same path.
 */
#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class GameData;
enum class CampaignEventStatus : int32_t;
struct CharData;
struct GameEventData;

// The character's own story: its events as lived, open or still locked.
class UIAdventureCampaign : public UIControl {
public:
    static inline Ref<UIAdventureCampaign> Instance;

    void StartCampaignPanel();
    void ExitCampaignPanel(UIElement* button);
    // Takes the tables, the event and the character as arguments, so a caller needs no Instance to
    // ask for a status.
    static CampaignEventStatus GetCampaignEventStatus(const GameData& gameData, const GameEventData& event, const CharData& charData);
    void OnCampaignEntrySelected(UIElement& tab);

    void OnSceneLoad() override;
    void mClose() override { ForceQuit(); }
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    void ClearList();
    void EnterEvent(const GameEventData& event);

    Ref<UIElement> CurrentExpandedTab;
};

}  // namespace sorvane
