/*
 * Offers debug tools for the store: two draws with fixed rewards, and an exchange page with a
 * single offer made from typed text. The rewards are parsed from item strings by Reward and shown
 * by GameFlow without any request from here. The offer is put into the client's data only while
 * the page starts.
 */
#include "app/GameFlow.h"
#include "debug/Tools.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "screens/store/UIPointExchange.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

RedeemRewardResult Reward(const char* items) {
    RedeemRewardResult result;
    // The string may hold several items joined by "|", as the three in TestStartGachaAnim are.
    result.OriginalRedeemItems = NetworkItemFactory::ParseNetworkStringToArray(items);
    return result;
}

RedeemRewardResult FakeGachaReward() { return Reward("itm104~5"); }

void TestStartGachaAnim() {
    GameFlow::Get().ShowDraw(Reward("itm102~5|itm201~5|itm6101~1"), [] { Popup::PopupMessage("", "Test Gacha Sequence complete"); });
}

// One offer without price or limit, made of this item.
void TestPointExSpawn(const std::string& networkItemString) {
    const NetworkItem item = NetworkItemFactory::ParseItem(networkItemString);
    // Text that gives no item ends here, before the client's offers are touched.
    if (item.IsNothing()) return LogWarning("NetworkItem parse failed: " + networkItemString);
    LogWarning("NetworkItem " + Name(item.Type) + " ID: " + ToText(item.ID) + " x" + ToText(item.Amount));
    dbSectExchangeData offer;
    offer.SED_Attachment = {item};
    // The real offers are set aside and put back as soon as the panel has started, so the panel
    // has to read the list within that call.
    auto offers = std::exchange(Server().SectExchangeData, {offer});
    UIPointExchange::Instance->StartPointExchangePanel();
    Server().SectExchangeData = std::move(offers);
}

}  // namespace

std::vector<Tool> StoreTools() {
    return {
        {"Draw", TestStartGachaAnim},
        {"Draw of one", [] { GameFlow::Get().ShowDraw(FakeGachaReward(), {}); }},
        {"Point offer", [] { TestPointExSpawn(ToolInput::Text.empty() ? "itm104~5" : ToolInput::Text); }},
    };
}

}  // namespace sorvane
