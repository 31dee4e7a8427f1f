/*
 * Adverts, banners, statistics and app links are tested here against services that the tests
 * script themselves. Each fixture test puts its own object into engine.Services or its own server
 * into engine.Web, calls the manager concerned and compares what came out. Advert events and
 * social answers arrive the moment they are called, while web answers and timeouts are given time
 * through driver.Frames and driver.Wait. An object moved into engine.Services belongs to the
 * engine from then on, so a test that needs it later keeps a pointer or reference to it from
 * before the move.
 */
#include <gtest/gtest.h>

#include "../server/client/TestClient.h"
#include "../ui/Stage.h"
#include "assets/AudioManager.h"
#include "engine/Mixer.h"
#include "engine/Picture.h"
#include "engine/WebRequests.h"
#include "engine/services/Services.h"
#include "foundation/Files.h"
#include "model/LanguageE.h"
#include "services/AdManager.h"
#include "services/BannerDownloadManager.h"
#include "services/CustomIAP.h"
#include "services/FBcalling.h"
#include "services/LogEventManager.h"

namespace sorvane {
namespace {

// The scene is built with an AdManager in it, which the advert tests then reach through
// AdManager::Instance.
struct Services_ : testing::Test, Stage {
    Services_() : Stage([](SceneInitializer& scene) { scene.AddManager<AdManager>(); }) {}
};

// An advert network that does as the test says.
struct ScriptedAds : RewardedAds {
    // Load and Show only count their calls and never answer. The test plays the network's part by
    // setting loaded and calling the On... methods itself, in whatever order and however late the
    // case wants.
    struct Ad : RewardedAd {
        void Load() override { ++loads; }
        bool IsLoaded() const override { return loaded; }
        void Show() override { ++shows; }
        int loads = 0, shows = 0;
        bool loaded = false;
    };
    // The caller and the list share the advert, so a test can still send it events after the
    // caller has let go. Adverts stand in order of creation: front() is the first attempt and
    // back() the latest. The id asked for is ignored.
    std::shared_ptr<RewardedAd> Create(const std::string&) override { return ads.emplace_back(std::make_shared<Ad>()); }
    // Growing this list moves the pointers but not the adverts, so an Ad& taken earlier stays
    // valid when a retry adds another.
    std::vector<std::shared_ptr<Ad>> ads;
};

// Plays one request per row and gathers its callbacks in a string. Comparing the whole string
// catches a missing callback, a second one and a wrong one alike, as two rewards read "reward
// reward ".
TEST_F(Services_, EachAdvertHasOneOutcome) {
    struct Case {
        const char* name;
        std::function<void(ScriptedAds::Ad&, Driver&)> play;
        std::string outcome;
    };
    // The flag is set before the event, so that whoever asks IsLoaded from within OnLoaded is told
    // true.
    const auto load = [](ScriptedAds::Ad& ad) { ad.loaded = true, ad.OnLoaded(); };
    // The rows capture ads and show by reference, so both are declared before the table and filled
    // in by the loop before a row is played.
    const std::vector<std::shared_ptr<ScriptedAds::Ad>>* ads = nullptr;
    std::function<void()> show;
    // A row's position is also its advert type: the first row uses value 0, the second 1, so no
    // two rows share a place. Two time limits show in the rows: an advert that doesn't open has
    // led to the question after a wait of 65, while one that has opened may still earn its reward
    // after 290 and leads to the question by 305.
    const Case cases[] = {
        {"watched", [&](auto& ad, auto&) { load(ad), ad.OnRewardEarned(), ad.OnClosed(); }, "reward "},
        {"the reward comes late", [&](auto& ad, Driver& driver) { load(ad), ad.OnClosed(), driver.Wait(0.5f), ad.OnRewardEarned(); },
         "reward "},
        {"closed early", [&](auto& ad, auto&) { load(ad), ad.OnClosed(); }, "none "},
        {"no advert, given up",
         [&](auto& ad, Driver& driver) {
             // The number in the message counts failed attempts. A tap on the panel tries again
             // with a new advert, hence ads->back() for the second failure, and Back gives up,
             // which is what yields "none ".
             ad.OnFailedToLoad();
             driver.Frames();
             EXPECT_TRUE(driver.Sees("廣告商未能派予廣告[1次]"));
             driver.TapButton(*Confirmation::Instance->Panel);
             ads->back()->OnFailedToLoad();
             driver.Frames();
             EXPECT_TRUE(driver.Sees("廣告商未能派予廣告[2次]"));
             driver.Back();
         },
         "none "},
        {"no answer, given up",
         [&](auto& ad, Driver& driver) {
             // The attempt is over by now and the question is on the screen, so an advert that
             // loads afterwards must not be shown over it.
             driver.Wait(65);
             load(ad);
             EXPECT_EQ(ad.shows, 0) << "too late";
             EXPECT_TRUE(driver.Sees("廣告商未能派予廣告[1次]"));
             driver.Back();
         },
         "none "},
        {"no answer twice, given up",
         [&](auto&, Driver& driver) {
             // Each attempt has its own time limit, so the second wait starts from the tap and
             // raises the count to 2.
             driver.Wait(65);
             driver.TapButton(*Confirmation::Instance->Panel);
             driver.Wait(65);
             EXPECT_TRUE(driver.Sees("廣告商未能派予廣告[2次]"));
             driver.Back();
         },
         "none "},
        {"never seen, given up", [&](auto& ad, Driver& driver) { load(ad), driver.Wait(65), driver.Back(); }, "none "},
        {"never closed, given up", [&](auto& ad, Driver& driver) { load(ad), ad.OnOpening(), driver.Wait(305), driver.Back(); }, "none "},
        {"watched for long",
         [&](auto& ad, Driver& driver) { load(ad), ad.OnOpening(), driver.Wait(290), ad.OnRewardEarned(), ad.OnClosed(); }, "reward "},
        {"the reward comes while the player is asked",
         [&](auto& ad, Driver& driver) { load(ad), driver.Wait(65), ad.OnRewardEarned(), ad.OnClosed(), driver.Back(); }, "reward "},
        {"the reward comes before the next attempt",
         [&](auto& ad, Driver& driver) {
             // The reward is earned while the question is still open. The tap would otherwise
             // start another attempt, but here it has to end the request with the one reward
             // already earned.
             load(ad), driver.Wait(65), ad.OnRewardEarned(), ad.OnClosed();
             driver.TapButton(*Confirmation::Instance->Panel);
         },
         "reward "},
        {"the silent one closes during the next attempt",
         [&](auto& ad, Driver& driver) {
             // The first advert has been given up for the second when its OnClosed arrives. That
             // event must not end the attempt now running, or the outcome would hold a "none ".
             load(ad), driver.Wait(65);
             driver.TapButton(*Confirmation::Instance->Panel);
             ad.OnClosed(), driver.Wait(2);
             ScriptedAds::Ad& next = *ads->back();
             load(next), next.OnRewardEarned(), next.OnClosed();
         },
         "reward "},
        {"the next one begins while it closes",
         [&](auto& ad, Driver& driver) {
             // The second request is made before any frame has passed since the first advert
             // closed. Both must be answered, each with its own reward.
             load(ad), ad.OnRewardEarned(), ad.OnClosed();
             show();
             driver.Wait(2);
             ScriptedAds::Ad& next = *ads->back();
             load(next), next.OnRewardEarned(), next.OnClosed();
         },
         "reward reward "},
    };
    // The music is resumed before its volume is read, so that the value compared after each row is
    // that of music playing normally.
    AudioManager::ResumeGameAudio();
    const float volume = engine.Mixer.Volume("BGM");
    for (const Case& row : cases) {
        // The address of the list is taken before the move. Moving the unique_ptr leaves the
        // network where it is, so the pointer holds until the next row replaces the network.
        auto network = std::make_unique<ScriptedAds>();
        ads = &network->ads;
        engine.Services.Ads = std::move(network);
        const auto type = static_cast<AdManager::RewardAdType>(&row - cases);
        std::string outcome;
        // The preload has already created an advert, and the request must take that one over
        // instead of creating a second. The size is asserted because ads->front() needs an
        // element.
        AdManager::Instance->PreloadAd(type);
        show = [&] { AdManager::Instance->ShowRewardAd2([&] { outcome += "reward "; }, [&] { outcome += "none "; }, type); };
        show();
        ASSERT_EQ(ads->size(), 1u) << row.name << ": the load in flight goes on";
        EXPECT_FALSE(AdManager::AllowLocalNotification);
        EXPECT_LT(engine.Mixer.Volume("BGM"), volume);
        row.play(*ads->front(), driver);
        // A closed advert isn't counted as unrewarded at once: in the second row a reward 0.5
        // after closing still counts. This wait has to outlast that delay, or "closed early" would
        // be compared before its "none " is there.
        driver.Wait(2);
        EXPECT_EQ(outcome, row.outcome) << row.name;
        EXPECT_TRUE(AdManager::AllowLocalNotification) << row.name;
        EXPECT_EQ(engine.Mixer.Volume("BGM"), volume) << row.name;
        EXPECT_FALSE(LoadPanel::IsPanelActive()) << row.name;
    }
}

// The reward callback opens a loading panel of its own, as a request to the server would. The end
// of the advert, or a repeated reward, must not close it.
TEST_F(Services_, NoTapComesBetweenARewardAndWhatItSends) {
    auto network = std::make_unique<ScriptedAds>();
    ScriptedAds& ads = *network;
    engine.Services.Ads = std::move(network);
    AdManager::Instance->ShowRewardAd2([] { LoadPanel::StartLoadingPanel("", ""); }, {}, AdManager::RewardAdType::Gacha);
    ScriptedAds::Ad& ad = *ads.ads.front();
    ad.loaded = true;
    ad.OnLoaded();
    ad.OnRewardEarned();
    ad.OnRewardEarned();  // some networks tell it twice
    ad.OnClosed();
    driver.Wait(2);
    EXPECT_TRUE(LoadPanel::IsPanelActive()) << "the answer isn't there yet";
}

// Two places are busy at once: ads[0] is shown for Gacha and ads[1] is preloaded for RandomReward.
// When the first fails, the tap must create ads[2] for Gacha, show it once it has loaded, and pay
// the reward to the Gacha callback.
TEST_F(Services_, AFailedAdvertIsLoadedAgainForItsOwnPlace) {
    auto network = std::make_unique<ScriptedAds>();
    ScriptedAds& ads = *network;
    engine.Services.Ads = std::move(network);
    int rewards = 0;
    AdManager::Instance->ShowRewardAd2([&] { ++rewards; }, {}, AdManager::RewardAdType::Gacha);
    AdManager::Instance->PreloadAd(AdManager::RewardAdType::RandomReward);
    ads.ads[0]->OnFailedToLoad();
    driver.Frames();
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_EQ(ads.ads.size(), 3u);
    ads.ads[2]->loaded = true;
    ads.ads[2]->OnLoaded();
    EXPECT_EQ(ads.ads[2]->shows, 1);
    ads.ads[2]->OnRewardEarned();
    EXPECT_EQ(rewards, 1);
    // The list holds one reference, so a count above 1 means that someone else still keeps the
    // advert between its reward and its OnClosed.
    EXPECT_GT(ads.ads[2].use_count(), 1) << "it is still on the screen, and will tell when it closes";
}

TEST(Banners, NamesSayWhatABannerIs) {
    using Banners = BannerDownloadManager;
    // The name splits into folder main, ID 12, version 3 and short cut s5, followed by the start
    // and end times, each written as date, dash and time of day.
    const auto info = Banners::GetBannerInfo("mainL12Lv3Ls5_20210901-040000_20210930-235959.jpg");
    EXPECT_EQ(info.Folder, Banners::BannerFolder::main);
    EXPECT_EQ(info.ID + " " + info.ShortCutCode, "12 s5");
    EXPECT_EQ(info.Version, 3);
    EXPECT_EQ(info.StartTime, DateTime::FromCivil(2021, 9, 1, 4));
    EXPECT_EQ(info.EndTime, DateTime::FromCivil(2021, 9, 30, 23, 59, 59));
    // A version part without its v, here x3, isn't refused but read as version 0.
    EXPECT_EQ(Banners::GetBannerInfo("shopL1Lx3Lu_1_2.png").Version, 0);
    // A missing dash, a 31st of February and a letter o among the digits all give the default
    // DateTime rather than an exception.
    for (const char* text : {"20210901040000", "20210231-040000", "2021o901-040000"})
        EXPECT_EQ(Banners::GetTimeFromString(text), DateTime()) << text;
    // An unknown folder, a number in the folder's place, a missing time and an empty name are
    // errors, so callers have to expect the exception.
    for (const char* name : {"mallL1Lv1Ls1_20210901-040000_20210930-235959.jpg", "0L1Lv1Ls1_1_2.jpg", "mainL1Lv1Ls1_1.jpg", ""})
        EXPECT_THROW(Banners::GetBannerInfo(name), std::invalid_argument) << name;

    // Both banners have ID 1 and differ in version only, so version 3 makes version 2 outdated.
    const Banners::Links links{
        {Banners::GetBannerURLInfo("http://x/shopL1Lv2Ls_1_2.png"), Banners::GetBannerURLInfo("http://x/shopL1Lv3Ls_1_2.png")}};
    EXPECT_FALSE(Banners::isLatestVersion((*links)[0].bannerInfo, links));
    EXPECT_TRUE(Banners::isLatestVersion((*links)[1].bannerInfo, links));
}

TEST_F(Services_, AListOfBannersIsReadAsItComes) {
    // The results are told apart by number: -1 stays when the callback never runs, -2 means it ran
    // without a list, and 0 or more is the length of the list.
    constexpr int dropped = -1;
    // Each row puts its own count in front of these two paths. A count of 3 still gives the 2
    // banners listed, and a count of 0 gives none although paths follow. A missing Path or an
    // unreadable name means no callback at all.
    const std::string paths = R"("Path":["http://x/shopL1Lv2Ls_1_2.png","http://x/shopL2Lv1Ls_1_2.png"]})";
    const struct {
        std::string answer;
        int banners;
    } cases[] = {
        {R"({"count":3,)" + paths, 2},     {R"({"count":"2",)" + paths, 2},
        {R"({"count":0,)" + paths, 0},     {R"({"count":"0",)" + paths, 0},
        {R"({"count":"two",)" + paths, 0}, {"<html>", 0},
        {R"({"count":1})", dropped},       {R"({"count":1,"Path":["http://x/y.png"]})", dropped},
    };
    for (const auto& row : cases) {
        engine.Web.SetServer([&](const std::string&, const WebRequests::Form*, const WebRequests::Listener& answer) {
            answer({.Status = 200, .Body = row.answer});
        });
        int banners = dropped;
        BannerDownloadManager::Share().GetLink(
            BannerDownloadManager::BannerFolder::shop, LanguageE::ZH,
            [&](const BannerDownloadManager::Links& links) { banners = links ? static_cast<int>(links->size()) : -2; }, {}, false);
        driver.Frames(2);
        EXPECT_EQ(banners, row.banners) << row.answer;
    }
}

// The server has banners only for Region=zh. The request for EN finds an empty list, a second one
// follows for zh, and the callback must get that one's single banner.
TEST_F(Services_, BannersComeInTheHostsLanguageWhereThePlayersIsMissing) {
    engine.Web.SetServer([&](const std::string& address, const WebRequests::Form*, const WebRequests::Listener& answer) {
        const bool isKnown = address.find("Region=zh") != address.npos;
        answer({.Status = 200, .Body = isKnown ? R"({"count":1,"Path":["http://x/shopL1Lv1Ls_1_2.png"]})" : R"({"count":0,"Path":[]})"});
    });
    int banners = -1;
    BannerDownloadManager::Share().GetLink(
        BannerDownloadManager::BannerFolder::shop, LanguageE::EN,
        [&](const BannerDownloadManager::Links& links) { banners = links ? static_cast<int>(links->size()) : -2; }, {}, false);
    driver.Frames(3);
    EXPECT_EQ(banners, 1);
}

TEST_F(Services_, AListOfBannersHasAnEnd) {
    std::string paths;
    // Each path brings its own comma, so the answer below adds a last one without it to keep the
    // JSON valid. That makes 20,001 paths, of which 200 may become textures.
    for (int i = 0; i < 20'000; ++i) paths += R"("http://x/shopL1Lv)" + std::to_string(i) + R"(Ls_1_2.png",)";
    engine.Web.SetServer([&](const std::string&, const WebRequests::Form*, const WebRequests::Listener& answer) {
        answer({.Status = 200, .Body = R"({"count":1,"Path":[)" + paths + R"("http://x/shopL1Lv1Ls_1_2.png"]})"});
    });
    BannerDownloadManager::Share().GetLink(BannerDownloadManager::BannerFolder::shop, LanguageE::ZH, {}, {}, true);
    driver.Frames(2);
    EXPECT_EQ(BannerDownloadManager::Share().TextureCount(), 200);
}

TEST_F(Services_, ABannerIsKeptInItsFolderOnly) {
    TestClient client;
    // The manager lives inside the local client, so the global pointer has to be cleared before
    // this test returns.
    NetworkManager::Instance = &client.manager;
    engine.Web.SetServer([&](const std::string&, const WebRequests::Form*, const WebRequests::Listener& answer) {
        // Every address answers with a real picture of one pixel, four bytes, so that a file is
        // missing because of its name and not its content.
        answer({.Status = 200, .Body = EncodePng({1, 1, std::vector<uint8_t>(4)})});
    });
    std::vector<BannerDownloadManager::BannerURLInfo> links;
    for (const char* name : {"inside.png", "../../outside.png", "..\\outside.png"})
        links.push_back({"http://x/1.png", {.Folder = BannerDownloadManager::BannerFolder::shop, .ID = name, .FileName = name}});
    BannerDownloadManager::Share().SetLinkAndDownload(links);
    driver.Frames(20);
    std::vector<std::string> files;
    // The whole client folder is searched, not just the banner folder, so that a file written
    // further up would be found too.
    for (const auto& file : std::filesystem::recursive_directory_iterator(client.folder))
        if (file.is_regular_file()) files.push_back(file.path().lexically_relative(client.paths.persistentDataPath()));
    EXPECT_EQ(files, std::vector<std::string>{"EventPicures/shop/inside.png"});
    NetworkManager::Instance = nullptr;
}

// What is told of the player goes to two services, whose names for things differ.
TEST_F(Services_, BothStatisticsHearWhatHappens) {
    // Methods of a local struct can't use the test's ordinary local variables, but they can use a
    // static one. It outlives the test, hence the clearing.
    static std::string heard;
    heard.clear();
    struct Network : SocialNetwork {
        void LogEvent(const std::string& name, std::optional<float>, const EventParameters& parameters) override {
            heard += name;
            // Index 1 of the variant is the int; anything else is read as a string.
            for (const auto& [key, value] : parameters)
                heard += " " + key + "=" + (value.index() == 1 ? std::to_string(std::get<int>(value)) : std::get<std::string>(value));
        }
    };
    struct Counter : Attribution {
        void LogEvent(const std::string& name, const std::vector<std::pair<std::string, std::string>>& parameters) override {
            // The bar marks where the second service begins, so the expected text also fixes the
            // order: Social first, then Attribution.
            heard += " | " + name;
            for (const auto& [key, value] : parameters) heard += " " + key + "=" + value;
        }
    };
    engine.Services.Social = std::make_unique<Network>();
    engine.Services.Attribution = std::make_unique<Counter>();
    const struct {
        Done tell;
        std::string heard;
    } cases[] = {
        {[] { LogEventManager::LogEvent_Tutorial("Day1_Home", 1); },
         "fb_mobile_tutorial_completion character_id=1 tutorial_step=Day1_Home | af_tutorial_completion character_id=1 "
         "tutorial_step=Day1_Home"},
        {[] { LogEventManager::LogEvent_AchievedLevel(7); }, "fb_mobile_level_achieved fb_level=7 | af_level_achieved af_level=7"},
        {[] { LogEventManager::LogEvent_LOGIN("guest"); }, "login platform=guest | af_login platform=guest"},
        {[] { LogEventManager::LogEvent_UseGold("shop", "12", 3, 40); },
         "fb_mobile_spent_credits _valueToSum=40 fb_content_type=shop fb_content_id=12 fb_num_items=3 | "
         "af_spent_credits af_price=40 af_content_type=shop af_content_id=12 af_quantity=3"},
        {[] { LogEventManager::LogEvent_Ending(5, 1200, 8); },
         "character_breed_ending character_id=5 day=1200 ending=8 | character_breed_ending character_id=5 day=1200 ending=8"},
        {[] { LogEventManager::LogEvent_Purchased(31); }, "fb_mobile_purchase ShopID=31 | fb_mobile_purchase ShopID=31"},
    };
    for (const auto& row : cases) {
        heard.clear();
        row.tell();
        EXPECT_EQ(heard, row.heard);
    }
}

// Anyone can write the link that opens the game.
TEST_F(Services_, OnlyIdsOfALinkReachTheNetwork) {
    struct Network : SocialNetwork {
        // The user's id is joined to the request's id: 12 from the link and 77 from here give the
        // path /12_77.
        std::optional<std::string> UserId() const override { return "77"; }
        void GetAppLink(std::function<void(const std::string&, const std::string&)> done) override { done("", link); }
        void Ask(const std::string& method, const std::string& path, const WebRequests::Form&, Listener done) override {
            asked += method + path + " ";
            // The answer comes within the call, so the DELETE that follows the GET is already
            // noted when StartGetAppLink returns. The callback may be empty.
            if (done) done({.Json = R"({"id":"12_77"})"});
        }
        std::string link, asked;
    };
    auto owned = std::make_unique<Network>();
    Network& network = *owned;
    engine.Services.Social = std::move(owned);
    // Only a numeric id leads to requests, first to read the entry and then to delete it. Text
    // with a path in it must not reach the network.
    const struct {
        const char *link, *asked;
    } cases[] = {
        {"https://x/?request_ids=12&a=b", "GET/12_77 DELETE/12_77 "},
        {"https://x/?request_ids=../me/friends&a=b", ""},
        {"https://x/?request_ids=12", ""},
        {"https://x/", ""},
    };
    for (const auto& row : cases) {
        network.link = row.link;
        network.asked.clear();
        FBcalling::StartGetAppLink();
        EXPECT_EQ(network.asked, row.asked) << row.link;
    }
}

}  // namespace
}  // namespace sorvane
