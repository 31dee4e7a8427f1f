#include "screens/daily/AdventureLandmarkModule.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/GameManager.h"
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

namespace {

// None while the region is locked.
std::vector<bool> StarsOf(int regionID) {
    const auto stars = GameManager::Instance->GetRegionTripleStar(*CharacterIfAny(), regionID);
    return stars ? std::vector<bool>(stars->begin(), stars->end()) : std::vector<bool>();
}

void ShowStars(UIElement& panel, const std::vector<bool>& stars) {
    panel.Object().SetShown(!stars.empty());
    if (!stars.empty()) UIFunction::SetRegionTripleStarPanel(panel, stars);
}

void ShowNewMarks(const UIElement& landmark, bool isNew) {
    for (const int mark : {1, 2}) landmark.GameObjects[mark].SetShown(isNew);
}

}  // namespace

void AdventureLandmarkModule::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->SetOnClickAction({
        [this](UIElement&) {
            UISoundPlayer::Play(UISound::PanelMidExit);
            LayerControl->ClosePage(this);
        },
        [this](UIElement&) { StartRegionEventList(*CurrentRegion); },
        [this](UIElement&) { StartGuildChallenge(); },
        [this](UIElement& entry) { StartExploration(entry); },
    });
    RegionEventsPanel().SetOnClickAction({
        [this](UIElement&) { CanBeClosePage(); },
        [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Region); },
    });
    RegionEventsPanel().Object().SetShown(false);
}

UIElement& AdventureLandmarkModule::RegionEventsPanel() const { return Panel->SubLists[0][2]; }

void AdventureLandmarkModule::SetupAdventureLandmarks() {
    const auto& regions = *Tables().RegionDataDict;
    const bool isSame =
        std::ranges::all_of(RegionLandmarkDict, [&](const auto& landmark) { return landmark.second && regions.contains(landmark.first); });
    if (isSame && regions.size() == RegionLandmarkDict.size()) return;
    AdventureModule& map = *AdventureModule::Instance;
    for (SceneObject* landmark : map.LandMarkParent->Children()) landmark->Destroy();
    RegionLandmarkDict.clear();
    map.Landmarks.clear();
    for (const auto [id, region] : regions) {
        SceneObject& object = TheEngine().Layouts.Load("Daily/Landmark")->Build(*map.LandMarkParent);
        object.SetName(region->RegionName);
        object.SetLocalPosition({region->MapPosition.x, region->MapPosition.y, region->MapPosition.z});
        UIElement& landmark = *object.Get<UIElement>();
        landmark.EntryID = id;
        landmark.Images[1].SetSprite(SpriteMaster::GetRegionIcon(region->RegionSpriteID));
        landmark.SetOnClickAction([this](UIElement& tapped) { OnRegionClicked(tapped); });
        RegionLandmarkDict[id] = landmark;
        map.Landmarks.emplace_back(landmark);
    }
}

void AdventureLandmarkModule::UpdateLandMarkTripleStar() {
    for (const auto& [id, landmark] : RegionLandmarkDict) ShowStars(landmark->SubLists[0][1], StarsOf(id));
}

void AdventureLandmarkModule::SetupAdventureLandmarkStatus() {
    for (const auto& [id, landmark] : RegionLandmarkDict) {
        const RegionData* region = Tables().GetRegionData(id);
        if (!region) {
            LogError("Unknown Region ID");
            continue;
        }
        landmark->Labels[0].SetText(GameText::GetRegionType(region->RegionSpriteID));
        const bool isLocked = CharacterIfAny()->Veterancy < region->VeterancyRequirement;
        landmark->CanvasGroups[0].SetAlpha(isLocked ? 0.5f : 1);
        landmark->GameObjects[0].SetShown(isLocked);
        ShowNewMarks(*landmark, !isLocked && !GameManager::Instance->HasRegionBeenInspected(id));
    }
}

void AdventureLandmarkModule::OnRegionClicked(UIElement& landmark) { StartRegionInfoPanel(landmark.EntryID); }

UIElement* AdventureLandmarkModule::GetKowloonCity() const {
    const Ref<UIElement>* landmark = Find(RegionLandmarkDict, static_cast<int>(RegionType::KowloonCity));
    return landmark ? landmark->Get() : nullptr;
}

Button& AdventureLandmarkModule::GetGuildBattleButton() const { return Panel->Buttons[0]; }
Button& AdventureLandmarkModule::GetExplorationButton() const { return Panel->Buttons[1]; }

void AdventureLandmarkModule::StartRegionInfoPanel(int RegionID) {
    const RegionData* region = Tables().GetRegionData(RegionID);
    if (!region) return LogInfo("Region Data not found. ID: " + ToText(RegionID));
    CurrentRegion = region;
    UISoundPlayer::Play(UISound::PanelMidStart);
    UIFunction::SetDifficultyPanel(Panel->SubLists[0][0], region->StarGrade, 5);
    SetRegionPanelTripleStar(StarsOf(RegionID));
    Panel->Images[0].SetSprite(SpriteMaster::GetRegionIcon(region->RegionSpriteID));
    Panel->Labels[0].SetText(GameText::GetRegionType(region->RegionSpriteID));
    Panel->Labels[1].SetText(region->FactionName);
    Panel->Labels[2].SetText(StringExtension::Replace(region->Description, "<br>", "\n"));

    const CharData& character = *CharacterIfAny();
    const bool isOpen = character.Veterancy >= region->VeterancyRequirement;
    Panel->GameObjects[0].SetShown(isOpen);
    Panel->GameObjects[1].SetShown(!isOpen);
    Panel->GameObjects[2].SetShown(isOpen);
    Panel->Labels[5].SetText(ToText(region->VeterancyRequirement));
    if (isOpen) {
        if (!GameManager::Instance->HasRegionBeenInspected(RegionID)) {
            GameManager::Instance->MarkInspectedRegion(RegionID);
            if (const Ref<UIElement>* landmark = Find(RegionLandmarkDict, RegionID); landmark && *landmark) ShowNewMarks(**landmark, false);
        }
        ShowProgress(character);
    }
    LayerControl->OpenPopUpPage(*this);
}

void AdventureLandmarkModule::SetRegionPanelTripleStar(const std::vector<bool>& starToggle) {
    ShowStars(Panel->SubLists[0][1], starToggle);
}

int AdventureLandmarkModule::GetCompletionProgress(const CharData& charData, const std::vector<const GameEventData*>& events) {
    return GameSystem::GetCompletionProgress(charData.EventRecord, events);
}

// One guild challenge more than is needed waits for those who come back.
void AdventureLandmarkModule::ShowProgress(const CharData& character) {
    const GameData& data = Tables();
    const auto show = [&](int pool, GameEventType type, int spared, int place) {
        const auto events = GameData::FilterEventsByType(data.GetEventsByPoolID(pool), type);
        const int needed = std::max(1, static_cast<int>(events.size()) - spared);
        const float fill = std::min(1.0f, static_cast<float>(GetCompletionProgress(character, events)) / static_cast<float>(needed));
        Panel->Images[1 + place].SetFill(fill);
        Panel->Labels[3 + place].SetText(events.empty() ? Localization::Get("NoGameEvent")
                                                        : ToFixedText(static_cast<double>(fill) * 100, 0) + "%");
    };
    show(CurrentRegion->GuildChallengePoolID, GameEventType::GuildChallenge, 1, 0);
    show(CurrentRegion->RegionID, GameEventType::Exploration, 0, 1);
}

void AdventureLandmarkModule::StartGuildChallenge() {
    UISoundPlayer::Play(UISound::ActionChoice);
    LayerControl->ClosePage(this);
    UINotification::AddNoficationRequest(Localization::Get("GuildChallenge"));
    GameManager::Instance->StartRegionGuildChallengeEvent(CurrentRegion->RegionID);
}

void AdventureLandmarkModule::StartExploration(UIElement&) {
    if (!ButtonActionTimeLimit(1, false)) return;
    if (TutorialManager::Instance) TutorialManager::Instance->Adventure_Day4_OnExplorationClicked();
    UISoundPlayer::Play(UISound::ActionChoice);
    LayerControl->ClosePage(this);
    UINotification::AddNoficationRequest(Localization::Get("Exploration"));
    GameManager::Instance->StartRegionExplorationEvent(CurrentRegion->RegionID);
}

void AdventureLandmarkModule::StartRegionEventList(const RegionData& region) {
    constexpr int everywhere = 99;
    UIElement& panel = RegionEventsPanel();
    const std::string name = GameText::GetRegionType(region.RegionSpriteID);
    panel.Labels[0].SetText(name);
    std::vector<int> pools = region.ExplorationEventPoolID;
    std::erase(pools, everywhere);
    auto events = Tables().GetEventsByPoolIDs(pools);
    // What follows a complete victory is a surprise.
    std::erase_if(events, [](const GameEventData* event) {
        constexpr const char* victories[] = {"全勝", "全胜", "All Beaten"};
        return std::ranges::any_of(victories, [&](const char* name) { return event->EventName.find(name) != std::string::npos; });
    });
    const int count = static_cast<int>(events.size()), unlocked = GetCompletionProgress(*CharacterIfAny(), events);
    CurrentExpandedTab = nullptr;
    FillList(panel.GameObjects[0], UIPrefabType::EventTab, events, [this, name](UIElement& tab, const GameEventData* event) {
        const int* completed = Find(CharacterIfAny()->EventRecord, event->EventID);
        UIFunction::SetupRegionEventTab(
            tab, *event, completed != nullptr, name, [this](UIElement& tapped) { OnEventSelected(tapped); }, completed ? *completed : 0);
    });
    panel.Labels[1].SetText(ToText(unlocked) + "/" + ToText(count));
    panel.Sliders[0].SetRange(0, static_cast<float>(std::max(count, 1)));
    panel.Sliders[0].SetValue(static_cast<float>(unlocked));
    UISoundPlayer::Play(UISound::PanelFullStart);
    panel.Object().SetShown(true);
    if (TopBar) TopBar->ToFront();
}

void AdventureLandmarkModule::OnEventSelected(UIElement& tab) {
    UIFunction::OnExpandibleTabHit(tab, CurrentExpandedTab, "TabExpand90_220", "TabMinimize220_90");
}

void AdventureLandmarkModule::ForceQuit() {
    RegionEventsPanel().Object().SetShown(false);
    ShowPanel(false);
}

// The list of events closes first.
bool AdventureLandmarkModule::CanBeClosePage() {
    SceneObject& events = RegionEventsPanel().Object();
    if (!events.Shown()) return true;
    events.SetShown(false);
    ToFront();
    UISoundPlayer::Play(UISound::PanelMidExit);
    return false;
}

}  // namespace sorvane
