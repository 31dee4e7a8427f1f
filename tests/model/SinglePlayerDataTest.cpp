/*
 * Checks the player's view of the current character and its log. The log is loaded and stored
 * through two callbacks keyed by character id, here backed by a map. Until SetCurrentChar is
 * called there is no character, and the questions get neutral answers.
 */
#include "model/SinglePlayerData.h"

#include <gtest/gtest.h>

#include "foundation/Log.h"

namespace sorvane {

TEST(SinglePlayerData, KeepsTheNewestLines) {
    OrderedMap<int, SinglePlayerData::Log> files = {{5, {{1, "old", NoteColor::System, CharValues::Cash}}}};
    SinglePlayerData player({[&](int id) { return files[id]; }, [&](int id, const SinglePlayerData::Log& log) { files[id] = log; }});
    // No character is set yet, so this line reaches no log.
    player.AddNotifcationToPlayerLog({0, "nobody", {}, {}});
    CharData charData;
    charData.CharID = 5;
    charData.DayElapsed = 37;
    player.SetCurrentChar(charData, {});
    // With the stored line these make 51, one over the limit of 50, so "old" is dropped. Each line
    // is given the character's day, 37, in place of the 0 passed in.
    for (int i = 1; i <= 50; ++i) player.AddNotifcationToPlayerLog({0, std::to_string(i), NoteColor::Beneficial, CharValues::Mood});
    ASSERT_EQ(files[5].size(), 50u);
    EXPECT_EQ(files[5].front(), (NotificationLog{37, "1", NoteColor::Beneficial, CharValues::Mood}));
    EXPECT_EQ(files[5], player.Notifications);

    // Keeps whatever ClearData logs out of the test's output.
    LogCapture quiet([](LogLevel, std::string_view) {});
    player.ClearData();
    EXPECT_TRUE(player.Notifications.empty());
}

TEST(SinglePlayerData, AnswersForTheCharacterOrNone) {
    // The empty second callback is enough because nothing here adds a line.
    SinglePlayerData player({[](int) { return SinglePlayerData::Log{}; }, {}});
    EXPECT_EQ(player.GetISLevel(15001), -1);
    EXPECT_EQ(player.GetEquipedIS(), -1);
    EXPECT_EQ(player.GetSStrikeSlot(), 0);
    EXPECT_FALSE(player.IsSkillBookMarked(20101));
    EXPECT_TRUE(player.GetEquipedSS(true).empty());
    CharData charData;
    charData.SpecialStrike1_ID = 20101;
    // An id of 0 marks an empty slot, which the list skips without leaving a gap.
    charData.SpecialStrike2_ID = 0;
    charData.SpecialStrike3_ID = 20105;
    charData.InnerStrengths = {{15001, 2}};
    player.SetCurrentChar(charData, {});
    EXPECT_EQ(player.GetEquipedSS(true), (std::vector{20101, 20105}));
    EXPECT_EQ(player.GetISLevel(15001), 2);
    // An equipped strike that is missing from the skill list has level 0, not the -1 given when
    // there is no character.
    EXPECT_EQ(player.GetSSLevel(20101), 0);
    EXPECT_EQ(player.GetSStrikeSlot(), 0);
}

}  // namespace sorvane
