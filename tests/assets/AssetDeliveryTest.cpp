// Bundles that the phone's store delivers: one after the other, over mobile data only if the player agrees.

#include <gtest/gtest.h>

#include "Shelf.h"
#include "assets/ABHandler_Android.h"
#include "engine/services/Services.h"

namespace sorvane {
namespace {

// A store that answers when the test says so.
struct SlowDelivery : AssetDelivery {
    std::string Asked;  // what for, since the last look
    // Each of these holds the callback of the latest request of its kind, and a test gives the
    // answer by calling it. Calling one before it was set would throw std::bad_function_call.
    std::function<void(std::optional<int64_t>, int)> Size;
    std::function<void(bool)> Allow;
    std::function<void(Ref<AssetBundle>, int)> Fetched;

    void GetDownloadSize(const std::string& id, std::function<void(std::optional<int64_t>, int)> done) override {
        Asked += "size " + id + "; ";
        Size = std::move(done);
    }
    void ConfirmCellularData(std::function<void(bool)> done) override {
        Asked += "mobile data; ";
        Allow = std::move(done);
    }
    void Fetch(const std::string& id, std::function<void(Ref<AssetBundle>, int)> done) override {
        Asked += "fetch " + id + "; ";
        Fetched = std::move(done);
    }
};

struct Delivered : testing::Test {
    Shelf shelf{{"bundles/bgm/1.png", "bundles/eventimages/7.png"}};
    ABHandler_Android handler;
    // The services own the store from the constructor on. This plain pointer only lets the test
    // look at it and answer, so it must not be deleted here.
    SlowDelivery* store = new SlowDelivery;
    std::string answers;

    Delivered() { shelf.Engine.Services.Delivery.reset(store); }

    void Ask(const std::string& id, const std::string& name) {
        // The entry is "a=bgm " for a bundle and "a- " for none, so one string shows who was
        // answered, with what and in which order.
        handler.LoadBundle(id, [this, name](Ref<AssetBundle> bundle) { answers += name + (bundle ? "=" + bundle->Name() : "-") + " "; });
    }
    Ref<AssetBundle> Open(const std::string& id) {
        Ref<AssetBundle> opened;
        // Goes round the handler to get a real bundle that the test can hand over as the store's.
        // The callback writes to a local variable, so it has to run within the two tenths below.
        shelf.Engine.Resources.LoadBundle(id, [&opened](Ref<AssetBundle> bundle) { opened = bundle; });
        shelf.Tenths(2);
        return opened;
    }
    // Emptied by each look, so a check sees what was asked since the one before it.
    std::string Asked() { return std::exchange(store->Asked, {}); }
    std::string Answers() { return std::exchange(answers, {}); }
};

TEST_F(Delivered, OneAfterTheOtherAndAllWhoWaitAreAnswered) {
    Ask("bgm", "a"), Ask("eventimages", "b"), Ask("bgm", "c");
    // Three callers, yet one question: "c" joins "a" in waiting for bgm, and eventimages has to
    // wait its turn.
    EXPECT_EQ(Asked(), "size bgm; ");
    EXPECT_EQ(handler.GetStatus("bgm"), PADState::PACKSTATUS_NEEDS_DOWNLOAD);
    EXPECT_EQ(handler.GetStatus("eventimages"), PADState::PACKSTATUS_PENDING);
    store->Size(100, 0);
    EXPECT_EQ(Asked(), "fetch bgm; ");
    EXPECT_EQ(handler.GetStatus("bgm"), PADState::PACKSTATUS_DOWNLOADING);
    EXPECT_EQ(Answers(), "");
    store->Fetched(Open("bgm"), 0);
    EXPECT_EQ(handler.GetStatus("bgm"), PADState::PACKSTATUS_READY);
    // Asked once the bundle is there, "d" is answered without another fetch, after "a" and "c".
    Ask("bgm", "d");
    EXPECT_EQ(Answers(), "a=bgm c=bgm d=bgm ");

    EXPECT_EQ(Asked(), "size eventimages; ");
    // No size and a code of -7 is a failure: the code turns up in the log and "b" gets no bundle.
    store->Size({}, -7);
    EXPECT_EQ(handler.GetStatus("eventimages"), PADState::PACKSTATUS_ERROR);
    EXPECT_TRUE(shelf.TakeLog("Couldn't load bundle: eventimages <-7>"));
    // The failure is remembered. "e" is turned down at once and the store isn't asked again until
    // the bundle is unloaded.
    Ask("eventimages", "e");
    EXPECT_EQ(Answers(), "b- e- ");
    EXPECT_EQ(Asked(), "");
    handler.UnloadBundle("eventimages", true);
    Ask("eventimages", "f");
    EXPECT_EQ(Asked(), "size eventimages; ") << "tried again once it is unloaded";
}

TEST_F(Delivered, MobileDataIsForThePlayerToAllow) {
    Ask("bgm", "a");
    // The same size with code 3 instead of 0 brings up the question about mobile data, after the
    // fetch has been sent.
    store->Size(100, 3);
    EXPECT_EQ(Asked(), "size bgm; fetch bgm; mobile data; ");
    handler.RequestCellularDataDownload();
    EXPECT_EQ(Asked(), "") << "the question is still there";
    store->Allow(false);
    EXPECT_EQ(handler.GetStatus("bgm"), PADState::PACKSTATUS_NEEDS_PERMISSION);
    handler.RequestCellularDataDownload();
    EXPECT_EQ(Asked(), "mobile data; ");
    store->Allow(true);
    EXPECT_EQ(handler.GetStatus("bgm"), PADState::PACKSTATUS_DOWNLOADING);
    handler.RequestCellularDataDownload();
    // The last look was before the player agreed, so this also shows that agreeing sends no second
    // fetch.
    EXPECT_EQ(Asked(), "");
    store->Fetched(nullptr, -6);
    // The first look at the answers in this test: over refusal, consent and failure "a" was
    // answered just once.
    EXPECT_EQ(Answers(), "a- ");
}

TEST_F(Delivered, UnloadingCallsItOff) {
    Ask("bgm", "a"), Ask("eventimages", "b"), Ask("charsprite_full", "c");
    store->Size(100, 0);
    // A copy, to play a store that still delivers after the download was called off.
    const auto late = store->Fetched;
    handler.UnloadBundle("eventimages", true);
    handler.UnloadBundle("bgm", true);
    EXPECT_EQ(Answers(), "b- a- ");
    // The one in the queue was dropped without a question to the store, and calling off the
    // running one let the next begin.
    EXPECT_EQ(Asked(), "size bgm; fetch bgm; size charsprite_full; ");
    const Ref<AssetBundle> bundle = Open("bgm");
    late(bundle, 0);
    // The handler has destroyed the late bundle, which turns this reference to it empty.
    EXPECT_FALSE(bundle) << "nobody would ever unload it";
    // The late delivery of bgm isn't mistaken for an answer to the request that runs now.
    EXPECT_EQ(handler.GetStatus("charsprite_full"), PADState::PACKSTATUS_NEEDS_DOWNLOAD);
}

}  // namespace
}  // namespace sorvane
