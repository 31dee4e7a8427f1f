/*
 * Builds a landmark for each region of the tables and runs the info panel and the event list
 * behind it. A tap on a landmark leads to StartRegionInfoPanel, which sets CurrentRegion; the
 * panel's buttons then act on that region without a test, so it has to be set first.
 * SetupAdventureLandmarks needs an initialized AdventureModule and must run before the star and
 * status updates, which only go through the landmarks it has made. Stars, locks and progress are
 * worked out from the character and the records at the time of the call.
 */
#include "screens/daily/AdventureLandmarkModule.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerRecords.h"
#include "layouts/Daily/Landmark.h"
#include "layouts/Daily/Region.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/RegionData.h"
#include "screens/daily/AdventureModule.h"
#include "server/client/ClientData.h"
#include "simulation/Regions.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Lists.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::Landmark, layouts::Daily::Region;

namespace {

// None while the region is locked.
std::vector<bool> StarsOf(int regionID) {
    const auto stars = GameManagerChoices::Instance->GetRegionTripleStar(*CharacterIfAny(), regionID);
    return stars ? std::vector<bool>(stars->begin(), stars->end()) : std::vector<bool>();
}

// An empty vector, which StarsOf gives when there is no result, hides the panel and leaves its old
// stars unfilled.
void ShowStars(UIElement& panel, const std::vector<bool>& stars) {
    panel.Object().SetShown(!stars.empty());
    if (!stars.empty()) UIFunction::SetRegionTripleStarPanel(panel, stars);
}

void ShowNewMarks(const UIElement& landmark, bool isNew) {
    for (const auto mark : {Landmark::Glow, Landmark::New}) landmark[mark].SetShown(isNew);
}

}  // namespace

void AdventureLandmarkModule::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(Region::Close, [this] {
        UISoundPlayer::Play(UISound::PanelMidExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(Region::ShowEvents, [this] { StartRegionEventList(*CurrentRegion); });
    Panel->On(Region::Challenge, [this] { StartGuildChallenge(); });
    Panel->On(Region::Explore, [this] { StartExploration(); });
    // Called for its effect: with the list open, CanBeClosePage hides it and the page stays, so
    // the answer is not needed here.
    RegionEventsPanel().On(Region::Back, [this] { CanBeClosePage(); });
    RegionEventsPanel().On(Region::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Region); });
    // CanBeClosePage goes by whether the list is shown, so it has to start hidden or the first
    // attempt to leave would only close the list.
    RegionEventsPanel().Object().SetShown(false);
}

UIElement& AdventureLandmarkModule::RegionEventsPanel() const { return Panel[Region::Events]; }

void AdventureLandmarkModule::SetupAdventureLandmarks() {
    const auto& regions = *Tables().RegionDataDict;
    // The landmarks are kept when they are all alive, their ids are all still in the table and the
    // sizes agree. The size test catches added regions: with landmarks 1 and 2 and regions 1, 2
    // and 3 the first test passes, but 2 is not 3, so all are built again. The first call finds an
    // empty dictionary and builds for the same reason.
    const bool isSame =
        std::ranges::all_of(RegionLandmarkDict, [&](const auto& landmark) { return landmark.second && regions.contains(landmark.first); });
    if (isSame && regions.size() == RegionLandmarkDict.size()) return;
    AdventureModule& map = *AdventureModule::Instance;
    for (SceneObject* landmark : map.LandMarkParent->Children()) landmark->Destroy();
    // Both collections refer to the objects just destroyed, so they are emptied together before
    // new ones go in.
    RegionLandmarkDict.clear();
    map.Landmarks.clear();
    for (const auto [id, region] : regions) {
        SceneObject& object = TheEngine().Layouts.Load("Daily/Landmark")->Build(*map.LandMarkParent);
        object.SetName(region->RegionName);
        object.SetLocalPosition({region->MapPosition.x, region->MapPosition.y, region->MapPosition.z});
        UIElement& landmark = *object.Get<UIElement>();
        landmark.EntryID = id;
        landmark[Landmark::Icon].SetSprite(SpriteMaster::GetRegionIcon(region->RegionSpriteID));
        // The handler keeps the id and not the region pointer, so a tap looks the region up in the
        // tables as they are then.
        landmark.On(Landmark::Open, [this, id = id] { StartRegionInfoPanel(id); });
        RegionLandmarkDict[id] = landmark;
        map.Landmarks.emplace_back(landmark);
    }
}

void AdventureLandmarkModule::UpdateLandMarkTripleStar() {
    for (const auto& [id, landmark] : RegionLandmarkDict) ShowStars((*landmark)[Landmark::Stars], StarsOf(id));
}

void AdventureLandmarkModule::SetupAdventureLandmarkStatus() {
    for (const auto& [id, landmark] : RegionLandmarkDict) {
        const RegionData* region = Tables().GetRegionData(id);
        // An id without a region is logged and passed over, so that the other landmarks still get
        // their status.
        if (!region) {
            LogError("Unknown Region ID");
            continue;
        }
        (*landmark)[Landmark::Name].SetText(region->RegionName);
        // Reaching the requirement is enough: with a requirement of 3, a veterancy of 3 is open
        // and 2 is locked. StartRegionInfoPanel draws the line at the same place, and the two must
        // agree.
        const bool isLocked = CharacterIfAny()->Veterancy < region->VeterancyRequirement;
        (*landmark)[Landmark::Fade].SetAlpha(isLocked ? 0.5f : 1);
        (*landmark)[Landmark::Lock].SetShown(isLocked);
        // A locked region does not show as new; the mark appears once it is open and lasts until
        // its panel has been looked at.
        ShowNewMarks(*landmark, !isLocked && !GameManagerRecords::Instance->HasRegionBeenInspected(id));
    }
}

// Null when the region has no landmark, so callers have to test the result, as SnapToKowloonCity
// does.
UIElement* AdventureLandmarkModule::GetKowloonCity() const {
    const Ref<UIElement>* landmark = Find(RegionLandmarkDict, static_cast<int>(RegionType::KowloonCity));
    return landmark ? landmark->Get() : nullptr;
}

Button& AdventureLandmarkModule::GetGuildBattleButton() const { return Panel[Region::ChallengeButton]; }
Button& AdventureLandmarkModule::GetExplorationButton() const { return Panel[Region::ExploreButton]; }

void AdventureLandmarkModule::StartRegionInfoPanel(int regionID) {
    const RegionData* region = Tables().GetRegionData(regionID);
    // An unknown id leaves CurrentRegion and the page as they were.
    if (!region) return LogInfo("Region Data not found. ID: " + ToText(regionID));
    // This has to come before ShowProgress, which reads its event pools from CurrentRegion.
    CurrentRegion = region;
    UISoundPlayer::Play(UISound::PanelMidStart);
    UIFunction::SetDifficultyPanel(Panel[Region::Danger], region->StarGrade, 5);
    SetRegionPanelTripleStar(StarsOf(regionID));
    Panel[Region::Icon].SetSprite(SpriteMaster::GetRegionIcon(region->RegionSpriteID));
    Panel[Region::Title].SetText(region->RegionName);
    Panel[Region::Faction].SetText(region->FactionName);
    Panel[Region::Description].SetText(StringExtension::Replace(region->Description, "<br>", "\n"));

    const CharData& character = *CharacterIfAny();
    const bool isOpen = character.Veterancy >= region->VeterancyRequirement;
    Panel[Region::Progress].SetShown(isOpen);
    Panel[Region::Locked].SetShown(!isOpen);
    Panel[Region::Ways].SetShown(isOpen);
    Panel[Region::Requirement].SetText(ToText(region->VeterancyRequirement));
    if (isOpen) {
        // Only an open region is noted as inspected, so one looked at while locked still counts as
        // new later. The landmark loses its mark here at once, without waiting for the next
        // SetupAdventureLandmarkStatus.
        if (!GameManagerRecords::Instance->HasRegionBeenInspected(regionID)) {
            GameManagerRecords::Instance->MarkInspectedRegion(regionID);
            if (const Ref<UIElement>* landmark = Find(RegionLandmarkDict, regionID); landmark && *landmark) ShowNewMarks(**landmark, false);
        }
        ShowProgress(character);
    }
    LayerControl->OpenPopUpPage(*this);
}

void AdventureLandmarkModule::SetRegionPanelTripleStar(const std::vector<bool>& starToggle) { ShowStars(Panel[Region::Stars], starToggle); }

int AdventureLandmarkModule::GetCompletionProgress(const CharData& charData, const std::vector<const GameEventData*>& events) {
    return GameSystem::GetCompletionProgress(charData.EventRecord, events);
}

// One guild challenge more than is needed waits for those who come back.
void AdventureLandmarkModule::ShowProgress(const CharData& character) {
    const GameData& data = Tables();
    // The count that fills the bar is the number of events less the spared ones, but at least 1,
    // so an empty pool does not divide by zero. With 5 guild challenges 4 are needed: 3 done show
    // 75%, and all 5 give 1.25, which is cut to 100%.
    const auto show = [&](int pool, GameEventType type, int spared, Image& bar, Label& text) {
        const auto events = GameData::FilterEventsByType(data.GetEventsByPoolID(pool), type);
        const int needed = std::max(1, static_cast<int>(events.size()) - spared);
        const float fill = std::min(1.0f, static_cast<float>(GetCompletionProgress(character, events)) / static_cast<float>(needed));
        bar.SetFill(fill);
        text.SetText(events.empty() ? Localization::Get("NoGameEvent") : ToFixedText(static_cast<double>(fill) * 100, 0) + "%");
    };
    show(CurrentRegion->GuildChallengePoolID, GameEventType::GuildChallenge, 1, Panel[Region::ChallengeBar],
         Panel[Region::ChallengeProgress]);
    show(CurrentRegion->RegionID, GameEventType::Exploration, 0, Panel[Region::ExplorationBar], Panel[Region::ExplorationProgress]);
}

void AdventureLandmarkModule::StartGuildChallenge() {
    UISoundPlayer::Play(UISound::ActionChoice);
    // Closing the page does not clear CurrentRegion, so its id is still there for the event
    // started below.
    LayerControl->ClosePage(this);
    UINotification::AddNoficationRequest(Localization::Get("GuildChallenge"));
    GameManagerEvents::Instance->StartRegionGuildChallengeEvent(CurrentRegion->RegionID);
}

void AdventureLandmarkModule::StartExploration() {
    // A refused tap ends here, before the guide is told, the page closes or the event starts.
    if (!ButtonActionTimeLimit(1, false)) return;
    if (TutorialManager::Instance) TutorialManager::Instance->Adventure_Day4_OnExplorationClicked();
    UISoundPlayer::Play(UISound::ActionChoice);
    LayerControl->ClosePage(this);
    UINotification::AddNoficationRequest(Localization::Get("Exploration"));
    GameManagerEvents::Instance->StartRegionExplorationEvent(CurrentRegion->RegionID);
}

void AdventureLandmarkModule::StartRegionEventList(const RegionData& region) {
    constexpr int everywhere = 99;
    UIElement& panel = RegionEventsPanel();
    const std::string& name = region.RegionName;
    panel[Region::Title].SetText(name);
    std::vector<int> pools = region.ExplorationEventPoolID;
    // The pools are a copy, so the region's own list keeps its 99: {12, 99} there becomes {12}
    // here.
    std::erase(pools, everywhere);
    auto events = Tables().GetEventsByPoolIDs(pools);
    // What follows a complete victory is a surprise.
    std::erase_if(events, [](const GameEventData* event) {
        // A name that holds one of these words anywhere is left out. This happens before the
        // counting below, so the total does not give the hidden events away; a new wording or
        // language needs its own entry here.
        constexpr const char* victories[] = {"全勝", "全胜", "All Beaten"};
        return std::ranges::any_of(victories, [&](const char* name) { return event->EventName.find(name) != std::string::npos; });
    });
    const int count = static_cast<int>(events.size()), unlocked = GetCompletionProgress(*CharacterIfAny(), events);
    // The tab remembered from an earlier filling must not be taken for one of the new rows.
    CurrentExpandedTab = nullptr;
    FillList(panel[Region::List], UIPrefabType::EventTab, events, [this, name](UIElement& tab, const GameEventData* event) {
        // Being in the record is what makes an event completed, whatever number stands there; the
        // number itself is handed on, or 0 without an entry.
        const int* completed = Find(CharacterIfAny()->EventRecord, event->EventID);
        UIFunction::SetupRegionEventTab(
            tab, *event, completed != nullptr, name, [this](UIElement& tapped) { OnEventSelected(tapped); }, completed ? *completed : 0);
    });
    panel[Region::Count].SetText(ToText(unlocked) + "/" + ToText(count));
    // An empty list still gets the range 0 to 1, so the bar does not end where it starts, while
    // the text above shows a total of 0.
    panel[Region::Bar].SetRange(0, static_cast<float>(std::max(count, 1)));
    panel[Region::Bar].SetValue(static_cast<float>(unlocked));
    UISoundPlayer::Play(UISound::PanelFullStart);
    panel.Object().SetShown(true);
    if (TopBar) TopBar->ToFront();
}

void AdventureLandmarkModule::OnEventSelected(UIElement& tab) {
    UIFunction::OnExpandibleTabHit(tab, CurrentExpandedTab, "TabExpand90_220", "TabMinimize220_90");
}

// Hides list and page together and without a sound, unlike CanBeClosePage, which goes one step at
// a time. mClose ends here too.
void AdventureLandmarkModule::ForceQuit() {
    RegionEventsPanel().Object().SetShown(false);
    ShowPanel(false);
}

// The list of events closes first.
bool AdventureLandmarkModule::CanBeClosePage() {
    SceneObject& events = RegionEventsPanel().Object();
    if (!events.Shown()) return true;
    events.SetShown(false);
    // Opening the list brought the top bar to the front, so the page is now raised again.
    ToFront();
    UISoundPlayer::Play(UISound::PanelMidExit);
    return false;
}

}  // namespace sorvane
