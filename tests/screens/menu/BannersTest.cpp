/*
 * Runs the start menu's banner strip against a web server that lives in a lambda, and checks how
 * it turns, takes taps and loads again. Requests go through the local server's page code, and the
 * list it answers with is changed on the way to hold a third banner. Which banner is in view is
 * worked out from how far the strip has moved. The flag hasWeb cuts the line, and it is read at
 * each request, so a test can switch it while the menu is open.
 */
#include "../../Project.h"
#include "Menu.h"
#include "engine/Image.h"
#include "engine/WebRequests.h"
#include "layouts/Menu/Banners.h"
#include "layouts/Menu/StartMenu.h"
#include "localserver/WebPages.h"
#include "screens/menu/UIBannerControlBase.h"
#include "ui/UISlidePanel.h"

namespace sorvane {

using layouts::Menu::StartMenu;
using Parts = layouts::Menu::Banners;

namespace {

// The start menu, with the local server's two banners and a third that is over.
struct Banners : testing::Test, GameStage {
    Banners()
        : GameStage([](SceneInitializer& scene) {
              scene.AddManager<UISlidePanel>();
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
          }) {
        engine.Settings.Set("WebAddress", "http://banners");
        engine.Web.SetServer([this](std::string address, const WebRequests::Form*, WebRequests::Listener answer) {
            if (!hasWeb) return answer({.Error = "no line"});
            // The third banner has no file of its own, so a request for it is sent on to the first
            // one's address. That address is known by then, because it is taken from the list that
            // names the third.
            if (address.find("/mainL3") != address.npos) address = picture;
            const std::string reply = pages.Answer("GET " + address.substr(address.find('/', 8)) + " HTTP/1.1\r\n", 80);
            // Only what follows the blank line is the body. The 4 is the length of that line break
            // pair.
            std::string body = reply.substr(reply.find("\r\n\r\n") + 4);
            if (const size_t count = body.find("\"count\":2"); count != body.npos) {
                // The digit stands 8 characters after the opening quote of "count":2, so the count
                // grows to match the entry added below.
                body[count + 8] = '3';
                picture = body.substr(body.find("http"), body.find(".png") + 4 - body.find("http"));
                // Going in before the last bracket makes it the last entry, and so the strip's
                // third child.
                body.insert(body.rfind(']'), ",\"http://127.0.0.1:80/Banners/mainL3Lv1Lu1_20200101-000000_20210131-235959.png\"");
            }
            answer({.Status = 200, .Body = body});
        });
    }
    UIBannerControlBase& Open() {
        UIStartMenu::Instance->LaunchStartMenu();
        driver.Frames(5);
        return *UIStartMenu::Instance->Panel[StartMenu::Banners].Get<UIBannerControlBase>();
    }
    SceneObject& Strip() { return (*UIStartMenu::Instance->Panel[StartMenu::Banners].Get<UIElement>())[Parts::Strip]; }
    // The strip moves left as it turns, so its x is negative: at minus two widths this gives 2.
    // Rounding hides a small rest of the movement.
    int Page() { return static_cast<int>(std::lround(-Strip().AnchoredPosition().x / Strip().Child(0)->Size().x)); }

    bool hasWeb = true;
    std::string picture;  // of the first one, which the third has too
    localserver::WebPages pages{InProject("content")};
};

TEST_F(Banners, TurnByThemselvesAndTellWhichOneIsTapped) {
    UIBannerControlBase& banners = Open();
    std::vector<std::string> taps;
    banners.OnClickBannerAction = [&](const auto& info) { taps.push_back(info.ShortCutCode); };
    EXPECT_EQ(Strip().ChildCount(), 3);
    driver.Wait(4.5f);
    EXPECT_EQ(Page(), 1);
    driver.Tap(*Strip().Child(1));
    EXPECT_EQ(taps, std::vector<std::string>{"s2003"});
    // Without the tap the strip would have turned by now. It turns between 9.5 and 10.5 seconds
    // after it.
    driver.Wait(9.5f);
    EXPECT_EQ(Page(), 1) << "a tap gives the player time";
    driver.Wait(1);
    EXPECT_EQ(Page(), 2);
    driver.Tap(*Strip().Child(2));
    EXPECT_EQ(taps.size(), 1u) << "the one that is over never gets its picture";
    driver.Wait(4);
    EXPECT_EQ(Page(), 0);
    banners.AdBannerSwitch(false);
    // From the first page backwards, the strip comes round to the last one.
    driver.Wait(0.5f);
    EXPECT_EQ(Page(), 2);
}

TEST_F(Banners, ComeAfterAllWhenTheStoreWasOpenedMeanwhile) {
    UIStartMenu::Instance->LaunchStartMenu();
    BannerDownloadManager& manager = BannerDownloadManager::Share();
    // Another folder is asked for through the same shared manager while the menu's own banners may
    // still be loading.
    manager.GetLink(BannerDownloadManager::BannerFolder::shop, LanguageE::ZH, {}, {}, true);
    driver.Wait(1);
    UIStartMenu::Instance->mShow();
    EXPECT_TRUE(driver.WaitUntil([&] {
        // Three children are not enough: the second must also have changed its loading texture for
        // a real picture.
        return Strip().ChildCount() == 3 && Strip().Child(1)->Shown() &&
               Strip().Child(1)->Find<Image>()->Sprite().Get() != manager.LoadingTexture();
    }));
}

TEST_F(Banners, WithoutAnAnswerThereIsOnePicture) {
    hasWeb = false;
    Open();
    TakePictures("BannersNone");
    EXPECT_EQ(Strip().ChildCount(), 1);
    hasWeb = true;
    UIStartMenu::Instance->Panel[StartMenu::Home].SetShown(false);
    UIStartMenu::Instance->Panel[StartMenu::Home].SetShown(true);
    driver.Frames(5);
    EXPECT_EQ(Strip().ChildCount(), 3) << "asked anew whenever the menu comes back";
    TakePictures("Banners", [] {
        UIStartMenu::Instance->Panel[StartMenu::Home].SetShown(false);
        UIStartMenu::Instance->Panel[StartMenu::Home].SetShown(true);
    });
}

}  // namespace
}  // namespace sorvane
