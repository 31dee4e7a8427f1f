/*
 * Tries out rewarded adverts and writes each step with its time into a log on the panel. In
 * TestAds, Reload creates an advert and sets its callbacks, which move CurrentStatus from Loading
 * to Ready or NotReady; Show acts only on Ready, and closing leads to the next Reload.
 * RewardAdSample does without states and shows its advert from the loading callback.
 */
#include "debug/TestAds.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/NumberText.h"

namespace sorvane {

std::string TestAds::TestAD_ID() const {
    // The value of CurrentType is the index, so the keys must stand in the order of AdUnitID:
    // Gacha, which is 1, picks "ads.unit.default".
    static const char* const keys[] = {"ads.unit.test", "ads.unit.default", "ads.unit.1", "ads.unit.2", "ads.unit.3"};
    return TheEngine().Settings.GetString(keys[static_cast<int>(CurrentType)]);
}

// RealTime counts in seconds: from 10 to 11.25 gives "[1250ms]". Fractions of a millisecond are
// cut off.
std::string TestAds::Elapsed() const { return "[" + ToText(static_cast<int>((TheEngine().RealTime() - startTime_) * 1000)) + "ms]"; }

// Wraps round after the last unit: 4 + 1 = 5, and 5 % 5 = 0 is Test again. The 5 must match the
// number of units. An advert already loaded stays until the next Reload.
void TestAds::NextUnit() { CurrentType = static_cast<AdUnitID>((static_cast<int>(CurrentType) + 1) % 5); }

void TestAds::Reload() {
    LogText += uid + "\nCustomData: " + customData + "\nLoading new Ad....";
    startTime_ = TheEngine().RealTime();
    CurrentStatus = Status::Loading;
    ad_ = TheEngine().Services.Ads->Create(TestAD_ID());
    ad_->SetServerSideVerification(uid, customData);
    // The callbacks are set before Load is called, since it may report before it returns.
    ad_->OnLoaded = WhileHere([this] {
        CurrentStatus = Status::Ready;
        LogText += "\nAd loaded " + Elapsed();
    });
    ad_->OnFailedToLoad = WhileHere([this] { OnFailed(); });
    ad_->OnOpening = WhileHere([this] {
        startTime_ = TheEngine().RealTime();
        LogText += "\nAd opening...";
    });
    ad_->OnRewardEarned =
        WhileHere([this] { LogText += "\nReward Success " + ad_->RewardType + " x" + ToText(ad_->RewardAmount) + " " + Elapsed(); });
    ad_->OnClosed = WhileHere([this] { OnClosed(); });
    // The local pointer keeps the advert alive until Load returns, even if a callback lets go of
    // ad_.
    const std::shared_ptr<RewardedAd> ad = ad_;  // it may fail at once
    ad->Load();
}

void TestAds::OnFailed() {
    CurrentStatus = Status::NotReady;
    LogText += "\nAd loaded fail x" + ToText(++FailLoadCount) + "  " + Elapsed();
    if (!AutoReload) return;
    LogText += "\nRetrying Ad Load...";
    // Not at once: without a network it would never end.
    RunLater(1, [this] {
        // The same advert is loaded again, with its callbacks and the data for the server as they
        // were. A changed uid or customData counts only from the next Reload.
        CurrentStatus = Status::Loading;
        const std::shared_ptr<RewardedAd> ad = ad_;
        ad->Load();
    });
}

void TestAds::OnClosed() {
    LogText += "\nAd Closed:\n" + Elapsed();
    CurrentStatus = Status::NotReady;
    // A new advert follows each closing, whatever AutoReload says; that switch is only for failed
    // loads.
    RunLater(0, [this] { Reload(); });  // the advert that reports is not replaced under its own feet
}

void TestAds::Show() {
    if (!ad_) {
        LogText += "\nNo reward ad atm. Creating new";
        return Reload();
    }
    switch (CurrentStatus) {
        case Status::Loading: LogText += "\nStilling Loading"; return;
        case Status::Showing: LogText += "\nShowing Already"; return;
        case Status::Ready:
            // CurrentStatus is only this class's own note, so the advert is asked as well before
            // it is shown.
            if (!ad_->IsLoaded()) {
                LogText += "\nThought it's ready but really it's not";
                return;
            }
            // Set before the call, so that a callback from within Show, such as OnClosed, has the
            // last word on the status.
            CurrentStatus = Status::Showing;
            return ad_->Show();
        default: LogText += "\nAds not setup yet";
    }
}

// A press acts at once, in the middle of drawing. As the log's label comes last, it already shows
// what the buttons of this frame have written.
void TestAds::Draw(Gui& gui) {
    gui.Label("Ad ID [" + Name(CurrentType) + "]: " + TestAD_ID());
    gui.TextField(uid);
    gui.TextField(customData);
    AutoReload = gui.Toggle("Reload", AutoReload);
    gui.BeginRow();
    if (gui.Button("Load")) Reload();
    if (gui.Button("Show")) Show();
    if (gui.Button("Next")) NextUnit();
    if (gui.Button("Clear")) LogText.clear();
    gui.EndRow();
    gui.Label(LogText);
}

void RewardAdSample::Draw(Gui& gui) {
    if (gui.Button("Start network")) TheEngine().Services.Ads->Create("");
    if (gui.Button("Show Test")) Show("ads.unit.test");
    if (gui.Button("Show")) Show("ads.unit.default");
}

void RewardAdSample::Show(const char* unitKey) {
    ad_ = TheEngine().Services.Ads->Create(TheEngine().Settings.GetString(unitKey));
    // The callback shows what ad_ holds when it runs, so ad_ is assigned first.
    ad_->OnLoaded = WhileHere([this] { ad_->Show(); });
    const std::shared_ptr<RewardedAd> ad = ad_;  // it may fail at once
    ad->Load();
}

}  // namespace sorvane
