/*
 * Checks that a tutorial step moves up and does not fall back, and that step parts can be read out
 * of one combined number.
 */
#include "model/TutorialStepManager.h"

#include <gtest/gtest.h>

#include "foundation/Log.h"

namespace sorvane {

TEST(TutorialStepManager, MovesForwardOnly) {
    using enum TutorialAction;
    LogCapture quiet([](LogLevel, std::string_view) {});
    const struct {
        int current, update, result;
        TutorialAction action;
    } cases[] = {
        {1004, 2, 1004, None},      {1001, 4, 1004, TutorialGacha}, {3, 2000, 3, None},
        {2, 3, 3, UseTutorialItem}, {0, 2, 2, AddTutorialItem},     {1, 5, 5, None},
    };
    for (const auto& c : cases) {
        TutorialAction action = TutorialGacha;
        EXPECT_EQ(TutorialStepManager::UpdateTutorialAction(c.current, c.update, action), c.result) << c.current;
        EXPECT_EQ(action, c.action) << c.current;
    }
    // The last three digits give 5, while the guild part keeps its thousands: 12'000, not 12.
    EXPECT_EQ(TutorialStepManager::GetSinglePlayerStepValue(7'012'005), 5);
    EXPECT_EQ(TutorialStepManager::GetGuildModeStepValue(7'012'005), 12'000);
}

}  // namespace sorvane
