/*
 * Pins down the edges of the basic helpers: reading and writing numbers, rounding, dates, files,
 * settings, the clock and file names. Where input can be refused, the tests expect an empty result
 * or an exception and not a guessed value. The file tests share a fixture that gives them an empty
 * folder and removes it afterwards. One of them forks a writer and kills it, so this needs a POSIX
 * system.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <limits>

#include "foundation/Clock.h"
#include "foundation/DataPathManager.h"
#include "foundation/DateTime.h"
#include "foundation/FileExtension.h"
#include "foundation/Files.h"
#include "foundation/LocalData.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/Settings.h"

namespace sorvane {

TEST(NumberText, ReadsWholeNumbers) {
    // Blanks around the number are allowed, but everything between them has to belong to it.
    // 2147483648 is one more than an int holds and gives nothing instead of wrapping round.
    const struct {
        const char* name;
        std::string_view text;
        std::optional<int> value;
    } cases[] = {
        {"blanks around", " 42\t", 42},
        {"plus sign", "+7", 7},
        {"minus sign", "-7", -7},
        {"smallest", "-2147483648", INT32_MIN},
        {"one too many", "2147483648", std::nullopt},
        {"empty", "", std::nullopt},
        {"sign only", "+", std::nullopt},
        {"two signs", "+-1", std::nullopt},
        {"letters", "42a", std::nullopt},
        {"fraction", "4.2", std::nullopt},
        {"groups", "1,000", std::nullopt},
    };
    for (const auto& c : cases) EXPECT_EQ(ParseInt(c.text), c.value) << c.name;
}

TEST(NumberText, ReadsAndWritesFractions) {
    // Commas may group the digits before the point: 1234.5 times 10 is 12345. After the point they
    // are refused, as in "1.5,0" below.
    EXPECT_EQ(ParseFloat(" +1,234.5e1 "), 12345.f);
    EXPECT_EQ(ParseFloat("nan"), std::nullopt);
    // Beyond the largest float, about 3.4e38, so there is no value rather than infinity.
    EXPECT_EQ(ParseFloat("1e99"), std::nullopt);
    EXPECT_EQ(ParseFloat("1.5,0"), std::nullopt);
    EXPECT_EQ(ToText(100000.f), "100000");
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(-0.f), "0");
    // 2.5 and -0.125 are exact in binary, so these are true halves, and they go away from zero.
    EXPECT_EQ(ToFixedText(2.5, 0), "3");
    EXPECT_EQ(ToFixedText(-0.125, 2), "-0.13");
    // The text must have enough digits to give back the very same float, also for the smallest
    // normal and the largest one.
    for (float value : {280.000031f, 1.17549435e-38f, 3.40282347e+38f}) EXPECT_EQ(ParseFloat(ToText(value)), value);
}

TEST(Rounding, HasAResultAtEveryInput) {
    EXPECT_EQ(FloorToInt(-3.5f), -4);
    EXPECT_EQ(TruncateToInt(-3.5f), -3);
    EXPECT_EQ(RoundHalfToEven(2.5), 2);
    EXPECT_EQ(RoundHalfToEven(3.5), 4);
    EXPECT_EQ(RoundHalfToEven(-2.5), -2);
    EXPECT_EQ(RoundHalfAway(-2.5), -3);
    // Converting such a value with a plain cast is undefined in C++. Here it stops at the nearest
    // int, and NaN becomes 0.
    EXPECT_EQ(FloorToInt(1e20f), INT32_MAX);
    EXPECT_EQ(FloorToInt(-std::numeric_limits<double>::infinity()), INT32_MIN);
    EXPECT_EQ(CeilToInt(std::numeric_limits<float>::quiet_NaN()), 0);
    // With the bounds swapped std::clamp is undefined. Here 5 is above the upper bound 0 and gives
    // 0, while 0 is below the lower bound 1 and gives 1.
    EXPECT_EQ(Clamp(5, 1, 0), 0);
    EXPECT_EQ(Clamp(0, 1, 0), 1);
}

TEST(DateTime, CountsTheCalendarBothWays) {
    EXPECT_EQ(DaysFromCivil({1, 1, 1}), 0);
    // A tick is 100 nanoseconds, counted from the first day of year 1: 719162 days of 864000000000
    // ticks.
    EXPECT_EQ(DateTime::FromCivil(1970, 1, 1).Ticks, 621355968000000000);
    // The calendar repeats after 400 years or 146097 days, so two rounds meet every leap year
    // rule.
    for (int64_t day = 0; day < 146'097 * 2; ++day) ASSERT_EQ(DaysFromCivil(CivilFromDays(day)), day);
    EXPECT_EQ(DateTime::FromCivil(1975, 1, 1).Weekday(), 3);
    // 2000 can be divided by 400 and is a leap year, 2100 only by 100 and is not.
    EXPECT_EQ(DaysInMonth(2000, 2), 29);
    EXPECT_EQ(DaysInMonth(2100, 2), 28);
}

TEST(DateTime, TravelsAsText) {
    for (std::string_view text : {"0001-01-01T00:00:00", "2026-12-31T23:59:59.1234567", "2024-02-29T00:00:00Z", "2026-01-02T03:04:05+08:00",
                                  "2026-01-02T03:04:05-03:30"}) {
        // Has to stop the test on failure, as the next line dereferences the result.
        ASSERT_TRUE(DateTime::Parse(text)) << text;
        EXPECT_EQ(DateTime::Parse(text)->ToText(), text);
    }
    // The offset is kept for the text, but the time stays as written and is not moved to UTC.
    EXPECT_EQ(DateTime::Parse("2026-01-02T03:04:05+08:00"), DateTime::FromCivil(2026, 1, 2, 3, 4, 5));
    for (std::string_view text : {"", "2026", "2026-13-01T00:00:00", "2025-02-29", "2026-01-01T24:00:00", "2026-01-01T00:00:00x"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
    for (std::string_view text : {"00:00:00", "3.04:05:06.5", "-1.00:00:01"}) EXPECT_EQ(TimeSpan::Parse(text)->ToText(), text);
}

class StoredFiles : public testing::Test {
protected:
    // Cleared beforehand too, as a run that was killed may have left a folder under the same
    // process id.
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("sorvane-test-" + std::to_string(::getpid()));
};

TEST_F(StoredFiles, AKilledWriterLeavesTheOldOrTheNewFileWhole) {
    // Large enough that a write in place would be caught half done.
    const std::string old(300'000, 'a'), fresh(300'000, 'b');
    WriteFile(folder / "record", old);
    // The pause grows from 500 to 6200 microseconds, so the kill hits the writer at different
    // points of its work.
    for (int round = 0; round < 20; ++round) {
        // The child never leaves its loop, so it cannot go on to run the other tests.
        pid_t writer = ::fork();
        if (writer == 0)
            for (;;) {
                WriteFile(folder / "record", fresh);
                WriteFile(folder / "record", old);
            }
        ::usleep(500 + round * 300);
        ::kill(writer, SIGKILL);
        ::waitpid(writer, nullptr, 0);
        std::optional<std::string> found = ReadFile(folder / "record");
        ASSERT_TRUE(found == old || found == fresh);
    }
}

TEST_F(StoredFiles, AFailedWriteReachesTheCallerAndKeepsTheOldFile) {
    // A directory that is not empty cannot be replaced by a file, which makes the write fail at
    // its end.
    std::filesystem::create_directories(folder / "taken" / "inside");
    EXPECT_THROW(WriteFile(folder / "taken", "x"), std::filesystem::filesystem_error);
    EXPECT_EQ(ReadFile(folder / "missing"), std::nullopt);
    size_t left = 0;
    for ([[maybe_unused]] const auto& entry : std::filesystem::directory_iterator(folder)) ++left;
    // Just "taken" itself: the failed write must leave no temporary file beside it.
    EXPECT_EQ(left, 1u);
}

TEST_F(StoredFiles, WhatAStoppedSaveLeftIsCleared) {
    const std::filesystem::path game = folder / "PROD";
    // The folder does not exist yet, so WriteFile has to create the missing directories.
    WriteFile(game / "1" / "marks", "whole");
    for (const char* name : {"marks.12-0.new", "1/marks.7-31.new"}) WriteFile(game / name, "ha");
    EXPECT_EQ(LocalData::ListDirectory(game / "1"), std::vector<std::string>{"marks"});
    // Constructing the manager does the clearing; the object itself is not used further.
    DataPathManager paths({.PersistentDataFolder = folder});
    EXPECT_EQ(FileExtension::GetAllFiles(folder), std::vector{game / "1" / "marks"});
}

TEST_F(StoredFiles, SettingsOutliveTheirObject) {
    // The temporary object is gone after this statement, so the value read next comes from the
    // disk.
    Settings(folder / "settings.json").Set("Vol_SFX", 0.25f);
    Settings settings(folder / "settings.json");
    EXPECT_EQ(settings.GetFloat("Vol_SFX", 0.5f), 0.25f);
    EXPECT_EQ(settings.GetInt("missing", 3), 3);
    settings.Remove("Vol_SFX");
    // Read by a second object while the first still lives, so Remove must have written at once.
    EXPECT_FALSE(Settings(folder / "settings.json").Has("Vol_SFX"));

    // Broken JSON counts as no settings and costs one warning, no exception.
    WriteFile(folder / "settings.json", "{broken");
    int warnings = 0;
    LogCapture capture([&](LogLevel level, std::string_view) { warnings += level == LogLevel::Warning; });
    EXPECT_FALSE(Settings(folder / "settings.json").Has("Vol_SFX"));
    EXPECT_EQ(warnings, 1);
}

TEST(Clock, KnowsTheDeviceTimeZone) {
    const ManualClock clock(DateTime::FromCivil(2026, 5, 6, 16, 30, 0, DateTimeKind::Utc));
    // Copied, because setenv may invalidate what getenv points to.
    const std::string before = getenv("TZ") ? getenv("TZ") : "";
    // POSIX zones count the other way round: HKT-8 is eight hours ahead of UTC, so 16:30 becomes
    // 00:30 of the next day. NST3:30 is behind and gives 13:00.
    for (const auto& [zone, local] : {std::pair{"HKT-8", "2026-05-07T00:30:00"}, {"NST3:30", "2026-05-06T13:00:00"}}) {
        setenv("TZ", zone, true);
        tzset();
        // The first 19 characters are date and time without the offset.
        EXPECT_EQ(clock.LocalNow().ToText().substr(0, 19), local);
        EXPECT_EQ(clock.LocalNow().Kind, DateTimeKind::Local);
    }
    before.empty() ? unsetenv("TZ") : setenv("TZ", before.c_str(), true);
    tzset();
}

TEST(Files, NamesFromOutsideMustBeBare) {
    EXPECT_TRUE(IsBareFileName("banner_1.png"));
    // Both kinds of slash are refused, whichever the system itself uses.
    for (std::string_view name : {"", ".", "..", "a/b", "..\\b", "/etc/passwd"}) EXPECT_FALSE(IsBareFileName(name)) << name;
}

}  // namespace sorvane
