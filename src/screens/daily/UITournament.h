#pragma once

#include "engine/UIElement.h"
#include "ui/UIControl.h"

namespace sorvane {

struct TournamentData;

// At home: all tournaments, who fights there, and the way in. Entering one is the day's action.
class UITournament : public UIControl {
public:
    static inline Ref<UITournament> Instance;

    SORVANE_NESTED_ENUM(TournamentStatus, Locked = 0, Default = 1, Ongoing = 2, Completed = 3, Expired = 4)

    void StartTournamentPanel() { LayerControl->OpenPopUpPage(*this); }
    // Those of now, or those that are over.
    void LoadTournamentList(bool viewCurrent);
    void StartOpponentPanel(int tournamentID);

    void OnSceneLoad() override;
    void Open() override;
    bool CanBeClosePage() override;

private:
    UIElement& OpponentsInspector() const;
    void SelectTab(int tab);
    void AddTournament(const TournamentData& tournament, TournamentStatus status);
    void OnTournamentHit(UIElement& tab);
    void EnterTournament(const TournamentData& tournament);

    Ref<UIElement> currentExpandedTab_;
};

}  // namespace sorvane
