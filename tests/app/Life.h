/*
 * Lets a test play a whole life quickly, with a changed server configuration and a server clock
 * driven by the game's frames. PayBills settles what is due once the player is free; LiveADay then
 * chooses the day's action and calls GoOn until the day number rises or the ending shows. The
 * ending can come at different points, so callers ask IsOver between the steps.
 */
#pragma once

#include "Days.h"
#include "game/GameManagerEvents.h"
#include "layouts/Daily/Office.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UIEndingPanel.h"

namespace sorvane {

// From the first day to the last, ten frames a second.
struct WholeLife : DaysOfPlay {
    WholeLife() {
        // The same content, but stamina comes back within seconds.
        const std::filesystem::path file = server.OwnContent() / "Configuration.json";
        std::string configuration = ReadFile(file).value();
        const std::string_view seconds = "\"1\": 300";
        // The file must hold the text exactly as written above: if find has no result, replace
        // throws.
        configuration.replace(configuration.find(seconds), seconds.size(), "\"1\": 1");
        WriteFile(file, configuration);
        server.Restart();
        // The server's clock goes with the game's.
        driver.BetweenFrames = [this, wait = driver.BetweenFrames] {
            wait();
            // The server's time stands still while an answer is awaited, however many frames pass.
            if (!NetworkManager::Instance->IsWaiting()) server.clock.Advance(driver.FrameTime);
        };
    }
    void PayBills() {
        const UIElement& place = UIOfficeScene::IsOfficeSceneActive() ? *UIOfficeScene::Instance->Panel : *UIHomeScene::Instance->Panel;
        const SceneObject& bill = place[layouts::Daily::Office::Bill].Object();
        if (!bill.ShownInTree() || !GameManagerEvents::Instance->CanPlayerPaybill()) return;
        driver.Wait(0.5f);
        driver.Tap(bill);
        driver.Wait(0.5f);
        driver.Tap("繳付");
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree() && !bill.ShownInTree(); }, 60)) << testing::PrintToString(driver.Texts());
    }
    void LiveADay() {
        const int day = Today().DayElapsed;
        const char* office[] = {"認真工作", "同事聯誼", "認真工作", "冥想練武"};
        const char* kind = driver.Reach("休閒時光") ? "休閒時光" : office[day % 4];
        // On day 7 the table gives its last entry, as 7 % 4 = 3, but work takes its place while
        // Veterancy is below 5.
        Choose(Today().Veterancy < 5 && kind == office[3] ? office[0] : kind);
        ASSERT_TRUE(driver.WaitUntil([&] { return GoOn(), IsOver() || Today().DayElapsed > day; }, 90))
            << "day " << day << testing::PrintToString(driver.Texts());
    }
    static bool IsOver() { return UIEndingPanel::IsEndingActive(); }
};

}  // namespace sorvane
