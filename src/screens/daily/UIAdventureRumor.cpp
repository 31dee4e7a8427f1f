/*
 * Lists the exploration event of each region open to the character and lets the player pay to
 * learn what it is. Open rebuilds the rows from the character's data before it shows and fades in
 * the page, and closing gives the rows back for reuse. LoadRumorList joins the character's region
 * events with the game tables and hides the kind and name of whatever isn't forecast yet. A tap on
 * such a row goes to OnEventHit, which unveils one region for cash, while UnlockAllEvent spends an
 * item and then loads the list again.
 */
#include "screens/daily/UIAdventureRumor.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Sequence.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerItems.h"
#include "layouts/Daily/Rumors.h"
#include "layouts/UIPrefabs/RumorEntry.h"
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

using layouts::Daily::Rumors, layouts::UIPrefabs::RumorEntry;

void UIAdventureRumor::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(Rumors::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(Rumors::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Rumours); });
    Panel->On(Rumors::UnveilAll, [this] { UnlockAllEvent(); });
}

void UIAdventureRumor::Open() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    LoadRumorList(Character());
    mShow();
    FadeGroup& cover = Panel[Rumors::Fade];
    // A fade still running from an earlier opening would work against the new one, so it is
    // stopped before the alpha goes back to 0.
    cover.Object().StopTweens();
    cover.SetAlpha(0);
    StartTween(FadeTo(cover, 1, 0.5f));
}

void UIAdventureRumor::ForceQuit() {
    ShowPanel(false);
    UIFunction::RecycleElements(Panel[Rumors::List]);
}

// Works only from charData and the tables, so it can be called again whenever either the forecast
// or the item count has changed; both are read anew.
void UIAdventureRumor::LoadRumorList(const CharData& charData) {
    const GameData& data = Tables();
    CurrentUnveilRegion = -1;
    Panel[Rumors::Count].SetText("(" + Localization::Get("HasItem") + Localization::Get("：") +
                                 ToText(GameManagerItems::GetItemAmount(GameValues::UnlockAllRumorsItemID)) + ")");

    struct Rumor {
        const RegionData* Region;
        const GameEventData* Event;
        bool IsKnown;
    };
    std::vector<Rumor> rumors;
    for (const auto& [regionID, eventID] : charData.RegionExplorationEvents) {
        // An ID of 0 or less is passed over in silence, while a positive ID that the tables don't
        // know is logged as an error.
        if (eventID <= 0) continue;
        const GameEventData* event = data.GetEventData(eventID);
        const RegionData* region = data.GetRegionData(regionID);
        if (!event) {
            LogError("Invalid Event [Event ID: " + ToText(eventID) + "]");
            continue;
        }
        if (!region) LogInfo("Invalid Region ID: " + ToText(regionID));
        // A region needing Veterancy 3 is left out at 2 and listed at 3. An unknown region ends
        // here too, so it leaves both log lines; the null test has to stand first, before the
        // requirement is read.
        if (!region || charData.Veterancy < region->VeterancyRequirement) {
            LogInfo("Region " + ToText(regionID) + " is not unlocked");
            continue;
        }
        // A region without a forecast entry counts as unheard, just like one whose entry is false.
        const bool* forecast = Find(charData.RegionExplorationForecast, regionID);
        rumors.push_back({region, event, forecast && *forecast});
    }
    FillList(Panel[Rumors::List], UIPrefabType::RumorEntry, rumors, [this](UIElement& row, const Rumor& rumor) {
        row.EntryID = rumor.Region->RegionID;
        row[RumorEntry::Icon].SetSprite(SpriteMaster::GetRegionIcon(rumor.Region->RegionSpriteID));
        row[RumorEntry::Place].SetText(GameText::GetRegionType(rumor.Region->RegionSpriteID));
        row[RumorEntry::Kind].SetText(rumor.IsKnown ? GameText::GetGameEventType(rumor.Event->Type) : "???");
        row[RumorEntry::Price].SetText(ToText(GameValues::RumorUnveilCost));
        row[RumorEntry::Name].SetText(rumor.IsKnown ? rumor.Event->EventName : "???");
        for (const auto mark : {RumorEntry::PricePlate, RumorEntry::Unheard}) row[mark].SetShown(!rumor.IsKnown);
        // The handler takes a copy of the rumour, because the vector is gone once this method
        // returns. The pointers in the copy lead to table data, not into the vector.
        row.On(RumorEntry::Open, [this, rumor] {
            // A rumour already heard can't be paid for a second time: its row ignores the tap.
            if (!rumor.IsKnown) OnEventHit(rumor.Region->RegionID);
        });
    });
}

void UIAdventureRumor::OnEventHit(int region) {
    // Cash equal to the cost is enough. This is only a check; nothing in this method takes the
    // money.
    if (Character().Cash() < GameValues::RumorUnveilCost) {
        UISoundPlayer::Play(UISound::GeneralButton);
        return UINotification::AddNoficationRequest(Localization::Get(SystemText::System_NotEnoughMoney));
    }
    CurrentUnveilRegion = region;
    UISoundPlayer::Play(UISound::CashPayment);
    UINotification::AddNoficationRequest(Localization::Get("AdventureRumor"));
    GameManagerEvents::Instance->UnveilExplorationEvent(region);
    CurrentUnveilRegion = -1;
}

void UIAdventureRumor::UnlockAllEvent() {
    // The reload shows the forecasts as they are after the item was used, and the item count in
    // the heading with them, since LoadRumorList writes both.
    GameManagerItems::Instance->UseItemProbe(GameValues::UnlockAllRumorsItemID, 1, ItemUsagePoint::CharRaising,
                                             WhileHere([this] { LoadRumorList(Character()); }));
}

void UIAdventureRumor::CancelUnviel() {
    UISoundPlayer::Play(UISound::GeneralButton);
    CurrentUnveilRegion = -1;
}

}  // namespace sorvane
