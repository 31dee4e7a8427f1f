/*
 * Checks that labels with a UILocalization show the current language and follow when it changes.
 * The test gives a Localization its own small table, makes it current and lets UILocalization
 * follow it before any label exists.
 */
#include "ui/UILocalization.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"
#include "tables/Localization.h"

namespace sorvane {

TEST(UILocalization, LabelsFollowTheLanguage) {
    std::vector<std::string> logged;
    LogCapture capture([&](LogLevel, std::string_view line) { logged.emplace_back(line); });
    Engine engine;
    Settings settings;
    Localization texts([](const std::string&) { return "key,ZH,EN\nPayDay,出糧,Pay day\nRest,休息,Rest\n"; }, settings);
    texts.MakeCurrent();
    texts.SetLanguage("EN");
    UILocalization::Follow(texts);

    auto makeLabel = [](const char* name, const char* text) -> Label& {
        SceneObject& object = SceneObject::Create(name);
        Label& label = object.Add<Label>();
        // The text goes in before the component, so it is there when UILocalization first looks at
        // the label.
        label.SetText(text);
        object.Add<UILocalization>();
        return label;
    };
    Label& payDay = makeLabel("PayDay", "PayDay");
    Label& rest = makeLabel("Rest", "Rest");
    Label& unknown = makeLabel("Unknown", "No such key");
    Label& gone = makeLabel("Gone", "Rest");
    engine.Advance(0.1f);
    EXPECT_EQ(payDay.Text(), "Pay day");
    EXPECT_EQ(unknown.Text(), "No such key");

    // This label held "Rest" too. The language change has to pass over it, and the search below
    // must count 1 match, not 2.
    gone.Object().Destroy();
    rest.Object().SetShown(false);
    texts.SetLanguage("ZH");
    EXPECT_EQ(payDay.Text(), "出糧");
    EXPECT_EQ(rest.Text(), "Rest") << "a hidden label waits until it is seen again";
    rest.Object().SetShown(true);
    EXPECT_EQ(rest.Text(), "休息");

    // From here the log holds just the search: a line with the path of the match, then the total.
    logged.clear();
    UILocalization::Search("Rest");
    ASSERT_EQ(logged.size(), 2u);
    EXPECT_TRUE(logged[0].ends_with("/Rest"));
    EXPECT_EQ(logged[1], "[Rest] 1 matches");
}

}  // namespace sorvane
