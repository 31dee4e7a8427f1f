/*
 * Checks the cover that lies over the screen while pages change. One test holds up the reading of
 * a picture and expects the cover to stay until it has arrived; the other opens two dialogs around
 * the uncovering and expects the later one to be on top. Both move time on through the stage's
 * driver.
 */
#include "../Project.h"
#include "ui/Transition.h"

#include <future>

#include "Stage.h"
#include "engine/FadeGroup.h"
#include "engine/FileSprite.h"
#include "layouts/Dialogs/Transition.h"

namespace sorvane {

// The ground of a whole page is read only when the page is drawn.
TEST(Transition, UncoversAPageWhenItsPicturesAreThere) {
    Stage stage([](SceneInitializer&) {}, 1);
    const auto queue = std::make_shared<FileSprite::Queue>();
    FileSprite ground(InProject("content/pictures/Map/Ground.jpg"), {2132, 2392}, queue);
    std::promise<void> free;
    // Waits for the promise and so keeps the ground from being read until set_value is called
    // below. The future is shared so that the lambda can be copied.
    stage.engine.InBackground([isFree = free.get_future().share()] {
        isFree.wait();
        return [] {};
    });
    const FadeGroup& cover = Transition::Instance->Panel[layouts::Dialogs::Transition::Fade];
    bool isOver = false;
    Transition::SetTransitionScreen(true);
    stage.driver.Wait(0.5f);
    Transition::SetTransitionScreen(false, [&] { isOver = true; });
    {
        // While this lives, asking for a picture merely requests it, so the first answer has no
        // pixels.
        const FileSprite::ByWorkers byWorkers;
        EXPECT_TRUE(ground.Picture().Pixels.empty());
    }
    stage.driver.Wait(0.8f);
    EXPECT_EQ(cover.Alpha(), 1) << "the page would come without its ground";
    // The reading takes real time, not the stage's, so frames are run until it is done instead of
    // for a fixed span.
    free.set_value();
    while (FileSprite::IsSomeAwaited()) stage.driver.Frames(1);
    stage.driver.Wait(0.4f);
    EXPECT_TRUE(isOver);
    EXPECT_FALSE(ground.Picture().Pixels.empty());

    Transition::SetTransitionScreen(true);
    Transition::SetTransitionScreen(false);
    stage.driver.Wait(0.6f);
    EXPECT_FALSE(Transition::IsTransitionBusy()) << "nothing is awaited";
}

// Else the back key would answer one that the player doesn't see.
TEST(Transition, DialogsLieOverTheCoverAndOverEachOther) {
    Stage stage([](SceneInitializer&) {});
    const auto say = [](const char* text) { Popup::PopupMessage("", text); };
    const auto ask = [](const char* text) { Confirmation::StartConfirmationWindow("", text, {}); };
    // Both orders, with the cover lifted before or after the second dialog, make four rounds. The
    // lambdas capture nothing, so they convert to plain function pointers.
    for (const auto& [first, second] : {std::pair<void (*)(const char*), void (*)(const char*)>{say, ask}, {ask, say}})
        for (const bool isUncovered : {false, true}) {
            Transition::SetTransitionScreen(true);
            stage.driver.Wait(0.5f);
            first("first");
            stage.driver.Wait(0.5f);
            EXPECT_TRUE(stage.driver.Reach("first"));
            if (isUncovered) Transition::SetTransitionScreen(false);
            stage.driver.Wait(0.5f);
            second("second");
            stage.driver.Wait(0.5f);
            EXPECT_TRUE(stage.driver.Reach("second")) << isUncovered;
            if (!isUncovered) Transition::SetTransitionScreen(false);
            stage.driver.Wait(0.5f);
            stage.driver.Back();
            stage.driver.Wait(0.5f);
            EXPECT_TRUE(stage.driver.Reach("first"));
            // Closes the first dialog too, so that the next round starts without any.
            stage.driver.Back();
        }
}

}  // namespace sorvane
