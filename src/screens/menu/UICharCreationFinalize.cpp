/*
 * Shows the finished choice for a last look and starts the game with it. StartCharFinalizePanel
 * fills the page from the template, star grade, talents and name that the earlier steps stored,
 * and changes none of them. The start button goes through ConfirmStartGame, which checks the delay
 * and the character limit and settles the tutorial, and then to StartGame, which calls the regular
 * creation or, after a confirmation, the one for tickets.
 */
#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "engine/Toggle.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerFlow.h"
#include "layouts/Characters/CharCard.h"
#include "layouts/Common/FiveStats.h"
#include "layouts/Menu/CharFinalize.h"
#include "model/GameData.h"
#include "screens/characters/CharCard.h"
#include "screens/menu/UICharCreation.h"
#include "server/client/ClientData.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharCard, layouts::Menu::CharFinalize, layouts::Common::FiveStats;

namespace {

// From then on the player may choose whether a new character begins with the tutorial.
constexpr int kTutorialStepWithChoice = 4;
// A base value of 60 fills the bar; 30 fills half of it.
constexpr float kFullBar = 60;

// Strictly greater: at step 4 the tutorial is still forced, from step 5 on the option shows.
bool MayChooseTutorial() { return TutorialManager::CurrentSinglePlayerStep() > kTutorialStepWithChoice; }

}  // namespace

void UICharCreation::InitCharFinalize() {
    UIElement& page = Page(SubPage::CharFinalize);
    page.On(CharFinalize::Back, [this] { LayerControl->ClosePage(this); });
    page.On(CharFinalize::Help, [] { SlideShow::StartSlideShowByID(HelpPage::LastCheck); });
    page.On(CharFinalize::Start, [this] { ConfirmStartGame(); });
}

void UICharCreation::StartCharFinalizePanel() {
    UIElement& page = Page(SubPage::CharFinalize);
    page[CharFinalize::TutorialOption].SetShown(MayChooseTutorial());
    // Off at each entry, so an earlier visit's choice does not carry over.
    page.Object().Find<Toggle>()->SetOn(false);
    page[CharFinalize::Name].SetText(characterName_);
    ShowSubPage(SubPage::CharFinalize);
    ShowCharCard(Card(SubPage::CharFinalize), currentCharSelected_, currentStarLevel_);
    // The button lies where the one of the last page was: a quick second tap there begins no life.
    mayStart_ = false;
    // ConfirmStartGame ignores taps until this half second is over.
    RunLater(0.5f, [this] { mayStart_ = true; });
    Card(SubPage::CharFinalize)[CharCard::StarUpButton].SetShown(false);
    SetUIFinalCharStat();
    LoadFinalTalentList();
    StartTask(UpdateFinalLayout());
}

std::array<int, 5> UICharCreation::GetBaseStatTalentBonus() const {
    std::array<int, 5> bonus{};
    for (const int id : currentTalentSelection_) {
        const Talent* talent = Tables().GetTalent(id);
        if (!talent) continue;
        for (const TalentEffect& effect : talent->Effects) {
            // The distance from Strength gives the index, which relies on the five attribute types
            // following one another in the enum. An effect of another kind falls outside 0 to 4
            // and matches nothing, while AllFive adds its value to all.
            const int stat = static_cast<int>(effect.Type) - static_cast<int>(TalentEffectType::Strength);
            for (int i = 0; i < 5; ++i)
                if (i == stat || effect.Type == TalentEffectType::AllFive) bonus[static_cast<size_t>(i)] += effect.Value;
        }
    }
    return bonus;
}

void UICharCreation::SetUIFinalCharStat() {
    const std::array<int, 5> bonus = GetBaseStatTalentBonus();
    const CharTemplate::LevelData& level = currentLevelData_;
    // Must keep the order that GetBaseStatTalentBonus counts in, as the two arrays are added index
    // by index.
    std::array<int, 5> sums{level.Strength, level.Constitution, level.Dexerity, level.Insight, level.Fortune};
    UIElement& stats = Card(SubPage::CharFinalize)[CharCard::TheFive];
    for (int i = 0; i < 5; ++i) {
        // The text gives the sum and the bonus, the bar the base alone. A base of 12 with 3 added
        // reads 15 followed by a green +3, with the bar at 12 / 60 = 0.2; a bonus of 0 adds no
        // suffix.
        const int base = sums[static_cast<size_t>(i)], added = bonus[static_cast<size_t>(i)];
        sums[static_cast<size_t>(i)] += added;
        const std::string suffix = added > 0   ? "(<color=#0FDD19FF>+" + ToText(added) + "</color>)"
                                   : added < 0 ? "(<color=red>" + ToText(added) + "</color>)"
                                               : "";
        stats[FiveStats::Value + i].SetText(ToText(base + added) + suffix);
        stats[FiveStats::Bar + i].SetFill(static_cast<float>(base) / kFullBar);
    }
    // By now sums holds the totals with talents, not the base values.
    UIFunction::SetCharStatIncrement(stats, sums);
}

// Lists the talents in the order of choice. IDs without a table row are passed over, as
// TalentUsage does, so list and usage agree. The tabs get an empty action, so nothing can be
// changed here.
void UICharCreation::LoadFinalTalentList() {
    SceneObject& list = Page(SubPage::CharFinalize)[CharFinalize::Talents];
    UIFunction::RecycleElements(list);
    for (const int id : currentTalentSelection_)
        if (const Talent* talent = Tables().GetTalent(id))
            UIFunction::SetupTalentTab(UIObjectPool::GetUIObject(UIPrefabType::TalentTab, list), *talent, true, {});
    UIFunction::SetUsage(Card(SubPage::CharFinalize)[CharCard::Usage], TalentUsage(), currentLevelData_.TalentMax);
}

// The page stands in the next frame; whoever waits for it may point at its parts then.
Task UICharCreation::UpdateFinalLayout() {
    co_await NextFrame();
    co_await NextFrame();
    // Runs once and is then used up; a later visit needs a new action.
    RunOnce(onCharFinalizeLoaded_);
}

void UICharCreation::ConfirmStartGame() {
    if (!mayStart_) return;
    // Checked before anything is created, and the page stays open on refusal.
    if (!GameManagerCharacters::Instance->CharacterCreationSlotLimitCheck())
        return UINotification::AddNoficationRequest(Localization::Get(LocalizationKeys::Error_CharacterCountReachLimit));
    if (!MayChooseTutorial()) LogInfo("Force Create Character with in Tutorial Mode");
    // While the option is hidden the toggle is off, so it must not decide: the tutorial is then
    // always on.
    StartGame(!MayChooseTutorial() || Page(SubPage::CharFinalize).Object().Find<Toggle>()->IsOn());
}

// Until the life has begun, all stays as it is: the player can try again.
void UICharCreation::StartGame(bool enableTutorial) {
    UISoundPlayer::Play(UISound::StartGame);
    // Both creation methods take the same arguments, so the method is passed in and the choice is
    // read from the members when it is called. For a ticket that is after the player has
    // confirmed.
    const auto create = [this, enableTutorial](auto operation) {
        (*GameManagerFlow::Instance.*operation)(currentCharSelected_, currentStarLevel_, currentTalentSelection_, characterName_,
                                                enableTutorial);
    };
    if (currentCreationMode_ == CreationMode::Default) return create(&GameManagerFlow::RegularCharacterCreation);
    Confirmation::StartConfirmationWindow(Localization::Get("ConfirmationTitle"), Localization::Get("ConfirmCharTicketUse"),
                                          WhileHere([create] { create(&GameManagerFlow::ConfirmTicketCharacterCreation); }));
}

SceneObject& UICharCreation::GetStartGameButton() const { return Page(SubPage::CharFinalize)[CharFinalize::StartButton].Object(); }

}  // namespace sorvane
