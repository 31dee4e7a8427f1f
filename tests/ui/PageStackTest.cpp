/*
 * Drives a stack of pages through opening, replacing, closing and destruction, and compares the
 * outcome with tables of expected results. The stub pages append the calls they receive to one
 * shared string, which a test clears, fills by taking a step and then compares. Sliding pages are
 * judged by what is shown at once and after some time. The fixture builds the scene first and then
 * makes its own stack the current one, so that direct calls and the driver's back key act on the
 * same pages.
 */
#include <gtest/gtest.h>

#include <functional>

#include "Stage.h"
#include "engine/Canvas.h"
#include "layouts/Dialogs/Popup.h"

namespace sorvane {
namespace {

// Shared by the pages of all letters, so it records the order across pages too: "Bclose Copen "
// means that B was closed before C was opened.
std::string told;

// Says what it is told.
template <char name>
struct Page : UIControl {
    // Each letter makes a type of its own, so A, B and C have separate instances and separate
    // `refuses` flags.
    static inline Ref<Page> Instance;
    static inline bool refuses = false;

    void OnSceneLoad() override { Layer = UILayer::GameAction; }
    void Open() override { Tell("open"); }
    void mShow() override { Tell("show"); }
    void mClose() override { Tell("close"); }
    void ForceQuit() override { Tell("quit"); }
    // The back key respects this: while it is false, the top page stays and gets no call, as the
    // step "refused" expects.
    bool CanBeClosePage() override { return !refuses; }
    void Tell(const char* what) { told += std::string(1, name) + what + " "; }
};

// Names the two members again in a public part, so that a test can call them from outside the
// class.
struct Waiter : Page<'W'> {
    using Page::DelayAction, Page::WhileHere;
};

struct WholePage : Page<'L'> {
    static inline Ref<WholePage> Instance;
};

// Slides out when it closes, and shows itself when it is asked to.
template <char name>
struct SlidingPage : UIControl {
    static inline Ref<SlidingPage> Instance;

    // The slide takes 0.2 seconds, which lets a test go back to a page while it is still on its
    // way out.
    void mClose() override { HidePanelIn(0.2f); }
    bool CanBeClosePage() override { return true; }
};

struct PageStack : testing::Test, Stage {
    PageStack()
        : Stage([](SceneInitializer& scene) {
              scene.AddScreen<Page<'A'>>("Dialogs/LoadPanel");
              scene.AddScreen<Page<'B'>>("Dialogs/LoadPanel");
              scene.AddScreen<Page<'C'>>("Dialogs/LoadPanel");
              scene.AddScreen<Waiter>("Dialogs/LoadPanel");
              scene.AddScreen<WholePage>("Sample/KitList");
              scene.AddScreen<SlidingPage<'X'>>("Sample/KitList");
              scene.AddScreen<SlidingPage<'Y'>>("Sample/KitList");
              scene.AddScreen<SlidingPage<'Z'>>("Sample/KitList");
          }) {}

    // Members are initialised after the Stage base, so the scene has been built by the time these
    // references are bound.
    Page<'A'>& a = *Page<'A'>::Instance;
    Page<'B'>& b = *Page<'B'>::Instance;
    Page<'C'>& c = *Page<'C'>::Instance;
    UIControl::UILayerControl pages;
    // Without this the back key would act on another stack than the one that the tests call
    // directly.
    void SetUp() override { UIControl::LayerControl = pages; }
};

// The steps share one stack, so each starts from what the one before left, and their order
// matters. A popup leaves the page below untold, while a full page closes the one it replaces, and
// Back shows that one again. In "down to the first" the stack is A, B, C: C closes and A opens,
// but B hears nothing, for it was closed when C took its place.
TEST_F(PageStack, TellsEachPageWhatBecomesOfIt) {
    const struct {
        const char* name;
        std::function<void()> step;
        std::string told;
    } steps[] = {
        {"first", [&] { pages.OpenPopUpPage(a); }, "Aopen "},
        {"the same", [&] { pages.OpenPopUpPage(a); }, ""},
        {"over it", [&] { pages.OpenPopUpPage(b); }, "Bopen "},
        {"in its place", [&] { pages.OpenFullPage(c); }, "Bclose Copen "},
        {"back", [&] { driver.Back(); }, "Cclose Bshow "},
        {"refused", [&] { Page<'B'>::refuses = true, driver.Back(), Page<'B'>::refuses = false; }, ""},
        {"in its place again", [&] { pages.OpenFullPage(c); }, "Bclose Copen "},
        {"down to the first", [&] { pages.OpenFullPage(a); }, "Cclose Aopen "},
        {"a page over it, closed from below", [&] { pages.OpenPopUpPage(b), pages.ClosePage(&a); }, "Bopen Aclose "},
        {"dropped", [&] { pages.ForceQuitFlowCache(); }, "Bquit "},
    };
    for (const auto& step : steps) {
        told.clear();
        step.step();
        EXPECT_EQ(told, step.told) << step.name;
    }
}

// In "one shows itself" y enters the history twice, before and after its mShow. A single Back must
// still remove it, so the second entry may not count.
TEST_F(PageStack, KeepsWhatIsInSight) {
    UIControl &x = *SlidingPage<'X'>::Instance, &y = *SlidingPage<'Y'>::Instance, &z = *SlidingPage<'Z'>::Instance;
    const struct {
        const char* name;
        std::function<void()> step;
        std::string shown;
    } steps[] = {
        {"over one another", [&] { pages.OpenPopUpPage(x), pages.OpenPopUpPage(y), pages.OpenPopUpPage(z); }, "xyz"},
        {"down to the first", [&] { pages.OpenPopUpPage(x); }, "x"},
        {"one shows itself", [&] { pages.AddPopUpPageHistory(y), y.mShow(), pages.AddPopUpPageHistory(y); }, "xy"},
        {"back", [&] { driver.Back(); }, "x"},
        {"in its place", [&] { pages.OpenFullPage(z); }, "z"},
        {"back while the other still leaves", [&] { driver.Back(); }, "x"},
        {"the same, sooner", [&] { pages.OpenFullPage(y), driver.Wait(0.1f), driver.Back(); }, "x"},
        {"one below the top closes", [&] { pages.OpenPopUpPage(y), pages.OpenPopUpPage(z), pages.ClosePage(&y); }, "xz"},
    };
    for (const auto& step : steps) {
        step.step();
        // Half a second outlasts the slide. In "the same, sooner" x has been leaving for 0.1
        // seconds when Back calls it in again; what remains of its old slide must not hide it
        // afterwards.
        for (const float later : {0.0f, 0.5f}) {
            driver.Wait(later);
            const std::string shown =
                std::string(x.IsPanelShown() ? "x" : "") + (y.IsPanelShown() ? "y" : "") + (z.IsPanelShown() ? "z" : "");
            EXPECT_EQ(shown, step.shown) << step.name;
        }
    }
}

TEST_F(PageStack, ForgetsPagesWhoseSceneIsGone) {
    pages.OpenPopUpPage(a);
    pages.OpenPopUpPage(b);
    pages.OpenPopUpPage(c);
    told.clear();
    // B is gone from the middle, so Back from C has to pass over it and show A.
    b.Object().Destroy();
    driver.Back();
    EXPECT_EQ(told, "Cclose Ashow ");
    // The top page itself: the one below it is on top again.
    pages.OpenPopUpPage(c);
    c.Object().Destroy();
    told.clear();
    driver.Back();
    EXPECT_EQ(told, "Ashow ");
    // A is the last page now. It isn't closed, so the text stays as it was and the question about
    // leaving appears instead.
    driver.Back();
    EXPECT_EQ(told, "Ashow ") << "and being the last, it asks";
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees("離開遊戲?")) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(PageStack, DialogsCloseWithNothingBelowThem) {
    int answers = 0;
    Popup::PopupMessage("", "no server", [&] { ++answers; });
    driver.Frames();
    driver.TapButton(*Popup::Instance->Panel);
    EXPECT_EQ(answers, 1) << testing::PrintToString(driver.Texts());
    EXPECT_FALSE(driver.Sees("no server"));
    // A question that leads to the same question again.
    std::function<void()> ask = [&] { Confirmation::StartConfirmationWindow("", "try again?", [&] { ++answers, ask(); }); };
    // The answer asks again from within its own callback, while the window is closing. Three taps
    // take the count from 1 to 4, and the last question must still be there after the wait, not
    // swept away by the closing before it.
    ask();
    driver.Frames();
    for (int i = 0; i < 3; ++i) driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_EQ(answers, 4);
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees("try again?"));
}

// The popup's callback changes the stack while ClosePage is still at work on the popup. B is shown
// again just when the callback leaves it on top: if C is opened there, "Copen " comes without a
// "Bshow " before it.
TEST_F(PageStack, StaysWholeWhateverAPageDoesAtItsEnd) {
    // The callbacks capture this by reference, so they act on the stack that the loop has set for
    // the current case.
    Ref<UIControl::UILayerControl> stack;
    const struct {
        const char* name;
        std::function<void()> atItsEnd;
        UIControl* top;
        std::string told;
    } cases[] = {
        {"nothing", [] {}, &b, "Bshow "},
        {"opens another", [&] { stack->OpenPopUpPage(c); }, &c, "Copen "},
        {"takes the place of the one below", [&] { stack->OpenFullPage(c); }, &c, "Bclose Copen "},
        {"closes the one below", [&] { stack->ClosePage(&b); }, &a, "Bclose Ashow "},
        {"drops them all", [&] { stack->ForceQuitFlowCache(); }, &b, "Bquit Aquit "},
    };
    for (const auto& step : cases) {
        UIControl::UILayerControl fresh;
        UIControl::LayerControl = stack = fresh;
        stack->OpenPopUpPage(a);
        stack->OpenPopUpPage(b);
        Popup::PopupMessage("", "text", step.atItsEnd);
        told.clear();
        stack->ClosePage(Popup::Instance);
        EXPECT_EQ(told, step.told) << step.name;
        EXPECT_EQ(stack->Current(), step.top) << step.name;
    }
}

// C plays the top bar. It has to lie over a full page and under a popup, and over WholePage even
// though that is opened as a popup.
TEST_F(PageStack, FullPagesLeaveTheTopBarInSight) {
    UIControl::TopBar = c;
    const auto order = [](const UIControl& screen) { return screen.Object().Get<Canvas>()->Order(); };
    pages.OpenFullPage(a);
    EXPECT_GT(order(c), order(a));
    pages.OpenPopUpPage(b);
    EXPECT_LT(order(c), order(b));
    pages.OpenPopUpPage(*WholePage::Instance);
    EXPECT_GT(order(c), order(*WholePage::Instance)) << "it is a whole page all the same";
}

TEST_F(PageStack, WhatOpensLastLiesOnTop) {
    const auto say = [](const char* text) { Popup::PopupMessage("", text); };
    const auto ask = [](const char* text) { Confirmation::StartConfirmationWindow("", text, {}); };
    ask("question");
    say("message");
    driver.Frames();
    EXPECT_TRUE(driver.Reach("message"));
    EXPECT_FALSE(driver.Reach("question"));
    // Closes the message, asks the question once more while it is still open, and closes that, so
    // that the second half can open the two in the opposite order.
    driver.Back();
    ask("question");
    driver.Back();
    say("message");
    ask("question");
    driver.Frames();
    EXPECT_TRUE(driver.Reach("question"));
    EXPECT_FALSE(driver.Reach("message"));
    LoadPanel::StartLoadingPanel("", "");
    EXPECT_FALSE(driver.Reach("question"));
}

TEST_F(PageStack, ActionsOfAScreenGoWithIt) {
    Waiter& waiter = static_cast<Waiter&>(*Waiter::Instance);
    // The answer given in time adds 10. After the screen is destroyed, neither the later answer,
    // which would add 100, nor the delayed action, which would add 1, may run.
    int runs = 0;
    waiter.DelayAction([&] { ++runs; }, 0.3f);
    const Then<int> answer = waiter.WhileHere([&](int value) { runs += value; });
    answer(10);
    waiter.Object().Destroy();
    answer(100);
    driver.Wait(1);
    EXPECT_EQ(runs, 10);
    EXPECT_FALSE(Popup::Instance->Panel[layouts::Dialogs::Popup::Cover].Shown()) << "the player can tap again";
}

}  // namespace
}  // namespace sorvane
