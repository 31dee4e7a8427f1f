/*
 * Checks that a slider moves to its target within the given seconds, reports its values on the way
 * and falls silent at the end.
 */
#include "ui/ValueSlider.h"

#include <gtest/gtest.h>

#include "Stage.h"

namespace sorvane {
namespace {

TEST(ValueSlider, SlidesToItsTargetAndEndsThere) {
    Stage stage([](SceneInitializer& scene) { scene.AddManager<ValueSlideUpdater>(); });
    ValueSlider slider, other;
    slider.Current = slider.Target = other.Current = other.Target = 100;
    std::vector<float> values;
    slider.ResultUpdate = [&](float value) { values.push_back(value); };

    EXPECT_EQ(slider.SlideNewValue(100, 1), 0);
    stage.driver.Frames(2);
    EXPECT_TRUE(values.empty()) << "nothing to slide to";

    // SlideNewValue takes a target and returns the way to it, 40 - 100 = -60. ValueDelta takes the
    // way itself, so other ends at 100 + 5 = 105.
    EXPECT_EQ(slider.SlideNewValue(40, 1), -60);
    EXPECT_EQ(other.ValueDelta(5, 0.5f), 5);
    stage.driver.Wait(0.5f);
    EXPECT_EQ(other.Current, 105);
    EXPECT_GT(slider.Current, 40);
    // 0.5 + 0.6 seconds exceed the slide's 1 second, so it has ended.
    stage.driver.Wait(0.6f);
    ASSERT_FALSE(values.empty());
    EXPECT_TRUE(std::ranges::is_sorted(values, std::greater())) << "it never turns back";
    EXPECT_EQ(values.back(), 40);
    const size_t count = values.size();
    stage.driver.Frames(5);
    EXPECT_EQ(values.size(), count);
}

}  // namespace
}  // namespace sorvane
