#include "Life.h"

namespace sorvane {
namespace {

// A sanitizer build would need half an hour for all five years.
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
constexpr int kDays = 200;
#else
constexpr int kDays = 2000;
#endif

TEST_F(WholeLife, EndsWithItsStoryAndLeadsToTheNext) {
    Start();
    Register();
    CreateCharacter();
    driver.FrameTime = 0.1f;
    while (!IsOver() && Today().DayElapsed < kDays && !HasFailure()) {
        ASSERT_TRUE(driver.WaitUntil([&] { return IsOver() || IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
        if (!IsOver()) PayBills();
        if (!IsOver() && !HasFailure()) LiveADay();
    }
    driver.FrameTime = 1.0f / 60;
    EXPECT_EQ(errors, std::vector<std::string>());
    if (kDays < 1826 || HasFailure()) return;

    driver.Wait(8);
    TakePicture("life-ending.png");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("你的角色已完成5年"); }, 600));
    driver.Tap("確定");
    // Takes the rewards on the way.
    ASSERT_TRUE(driver.WaitUntil(
        [&] {
            if (IsOver() || driver.Reach("角色")) return !IsOver();
            driver.Tap(Vector2{540, 200});  // beside the things, which tell about themselves
            return false;
        },
        60))
        << testing::PrintToString(driver.Texts());
    CreateCharacter();
    EXPECT_TRUE(SeesMorningOf("1日")) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Today().DayElapsed, 0);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
