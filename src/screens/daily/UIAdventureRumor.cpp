#include "screens/daily/UIAdventureRumor.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GameValues.h"
#include "model/ItemData.h"
#include "model/RegionData.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/SystemText.h"
#include "ui/Lists.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

void UIAdventureRumor::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->SetOnClickAction({
        [this](UIElement&) {
            UISoundPlayer::Play(UISound::PanelFullExit);
            LayerControl->ClosePage(this);
        },
        [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Rumours); },
        [this](UIElement&) { UnlockAllEvent(); },
    });
}

void UIAdventureRumor::Open() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    LoadRumorList(Character());
    mShow();
    FadeGroup& cover = Panel->CanvasGroups[0];
    cover.Object().StopTweens();
    cover.SetAlpha(0);
    StartTween(FadeTo(cover, 1, 0.5f));
}

void UIAdventureRumor::ForceQuit() {
    ShowPanel(false);
    UIFunction::RecycleElements(Panel->GameObjects[0]);
}

void UIAdventureRumor::LoadRumorList(const CharData& charData) {
    const GameData& data = Tables();
    CurrentUnveilRegion = -1;
    Panel->Labels[1].SetText("(" + Localization::Get("HasItem") + Localization::Get("：") +
                             ToText(GameManager::GetItemAmount(GameValues::UnlockAllRumorsItemID)) + ")");

    struct Rumor {
        const RegionData* Region;
        const GameEventData* Event;
        bool IsKnown;
    };
    std::vector<Rumor> rumors;
    for (const auto& [regionID, eventID] : charData.RegionExplorationEvents) {
        if (eventID <= 0) continue;
        const GameEventData* event = data.GetEventData(eventID);
        const RegionData* region = data.GetRegionData(regionID);
        if (!event) {
            LogError("Invalid Event [Event ID: " + ToText(eventID) + "]");
            continue;
        }
        if (!region) LogInfo("Invalid Region ID: " + ToText(regionID));
        if (!region || charData.Veterancy < region->VeterancyRequirement) {
            LogWarning("Region " + ToText(regionID) + " is not unlocked");
            continue;
        }
        const bool* forecast = Find(charData.RegionExplorationForecast, regionID);
        rumors.push_back({region, event, forecast && *forecast});
    }
    FillList(Panel->GameObjects[0], UIPrefabType::RumorEntry, rumors, [this](UIElement& row, const Rumor& rumor) {
        row.EntryID = rumor.Region->RegionID;
        row.Images[0].SetSprite(SpriteMaster::GetRegionIcon(rumor.Region->RegionSpriteID));
        row.Labels[0].SetText(GameText::GetRegionType(rumor.Region->RegionSpriteID));
        row.Labels[1].SetText(rumor.IsKnown ? GameText::GetGameEventType(rumor.Event->Type) : "???");
        row.Labels[2].SetText(ToText(GameValues::RumorUnveilCost));
        row.Labels[3].SetText(rumor.IsKnown ? rumor.Event->EventName : "???");
        for (const int mark : {0, 1}) row.GameObjects[mark].SetShown(!rumor.IsKnown);
        row.SetOnClickAction([this, isKnown = rumor.IsKnown](UIElement& tapped) {
            if (!isKnown) OnEventHit(tapped.EntryID);
        });
    });
}

void UIAdventureRumor::OnEventHit(int region) {
    if (Character().Cash() < GameValues::RumorUnveilCost) {
        UISoundPlayer::Play(UISound::GeneralButton);
        return UINotification::AddNoficationRequest(Localization::Get(SystemText::System_NotEnoughMoney));
    }
    CurrentUnveilRegion = region;
    UISoundPlayer::Play(UISound::CashPayment);
    UINotification::AddNoficationRequest(Localization::Get("AdventureRumor"));
    GameManager::Instance->UnveilExplorationEvent(region);
    CurrentUnveilRegion = -1;
}

void UIAdventureRumor::UnlockAllEvent() {
    GameManager::Instance->UseItemProbe(GameValues::UnlockAllRumorsItemID, 1, ItemUsagePoint::CharRaising,
                                        WhileHere([this] { LoadRumorList(Character()); }));
}

void UIAdventureRumor::CancelUnviel() {
    UISoundPlayer::Play(UISound::GeneralButton);
    CurrentUnveilRegion = -1;
}

}  // namespace sorvane
