/*
 * Builds the debug buttons that try out the guide. The copy tools show the shade first and then
 * ask the guide for a copy of an element, a button, a picture or a place on the map. The two tools
 * of day 10 put a popup where a server reply would come, and go on from its callback with the
 * guide's own scripts. GuideTools lists only the trials whose screens exist when it is called.
 */
#include "debug/Tools.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/AdventureLandmarkModule.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/store/UIItemInventory.h"
#include "tutorial/TutorialScripts.h"
#include "ui/Popup.h"

// The guide's copies above the shade, and her lesson of day 10 without a server.

namespace sorvane {

struct GuideTrials {
    // static_cast checks nothing, so the instance must really be a TutorialScripts; GuideTools
    // lists no tool while it is null.
    static TutorialScripts& Guide() { return static_cast<TutorialScripts&>(*TutorialManager::Instance); }
    static void ShowShade() { Guide().ShowLayer(true, false); }

    // ---- copies ----

    static void TestInsertion() {
        // Handed to the guide as the callback of the copied element and the copied place; once
        // run, it takes the copies and the panel away again.
        LogInfo("Test Insertion");
        Guide().ClearCopies();
        Guide().HidePanel();
    }
    static void TestClone() {
        ShowShade();
        Guide().DuplicateUIElement(UIOfficeScene::Instance->GetItemInventory(), TestInsertion);
    }
    static void TestCloneOverlay() {
        ShowShade();
        // The callback is empty here, so unlike TestClone this trial does not clear its copy by
        // itself.
        Guide().DuplicateButton(UITopPanel::Instance->GetSystemButton(), {});
    }
    static void TestCloneMapObj() {
        AdventureLandmarkModule& map = *AdventureLandmarkModule::Instance;
        // The landmarks are set up before one of them is fetched, because the result of
        // GetKowloonCity is dereferenced at once and must not be null.
        map.SetupAdventureLandmarks();
        ShowShade();
        Guide().DuplicateMapUIElement(*map.GetKowloonCity(), TestInsertion);
    }
    static void TestDupObject() {
        ShowShade();
        Guide().DupObject(UITopPanel::Instance->GetStaminaBar());
    }
    static void TestLogEvent(int stepID, const std::string& subject) { LogInfo(subject + ToText(stepID)); }

    // ---- day 10 ----

    static RedeemRewardResult FakeTutorialItemGift() {
        RedeemRewardResult gift;
        gift.OriginalRedeemItems = {NetworkItemFactory::ParseItem("itm2~5")};
        return gift;
    }
    static void Fake_OfficeDay10ItemClaim() {
        // Each step starts in the callback of the one before: popup, reward panel, then shade and
        // script. The lambdas capture nothing, so nothing they use can go out of scope while the
        // player waits.
        Popup::PopupMessage("Demo Only", "Simulated Tutorial Item gift server reply", [] {
            UIRewardPanel::StartRewardPanel(FakeTutorialItemGift(), [] {
                ShowShade();
                Guide().Play(Guide().Office_Day10FT_HighlightItemInventory());
            });
        });
    }
    static void Office_Day10FT_FakeUseItemReply() {
        Popup::PopupMessage("Demo Only", "Simulated Item Use server reply", [] {
            Guide().ClearCopies();
            Guide().ClearHint();
            TutorialScripts::Notice("[Demo]Use Item Effect");
            // The inventory is closed before the next script starts, and both wait on the guide's
            // timer so that the notice is seen first.
            Guide().RunLater(1.5f, [] {
                UIItemInventory::Instance->TutorialClosePanel();
                Guide().Play(Guide().BeginTutorialGameStoreGacha());
            });
        });
    }
};

std::vector<Tool> GuideTools() {
    if (!TutorialManager::Instance) return {};
    std::vector<Tool> tools{
        {"Copied button", GuideTrials::TestCloneOverlay},
        {"Copied picture", GuideTrials::TestDupObject},
        {"Log an event", [] { GuideTrials::TestLogEvent(ToolInput::Number, ToolInput::Text); }},
    };
    // TestCloneMapObj dereferences the landmark module without asking, so it is listed only while
    // that module exists. The office's tools are listed on the same condition for their scene.
    if (AdventureLandmarkModule::Instance) tools.push_back({"Copied place", GuideTrials::TestCloneMapObj});
    if (UIOfficeScene::Instance) {
        tools.push_back({"Copied element", GuideTrials::TestClone});
        tools.push_back({"Gift of day 10", GuideTrials::Fake_OfficeDay10ItemClaim});
        tools.push_back({"Its use", GuideTrials::Office_Day10FT_FakeUseItemReply});
    }
    tools.push_back({"No guide", [] { TutorialManager::Instance->ForceClose(); }});
    return tools;
}

}  // namespace sorvane
