/*
 * Checks how names are put together from word lists and how a list entry is found inside a name.
 */
#include "model/PlayerNameDB.h"

#include <gtest/gtest.h>

#include "foundation/UnseededRandom.h"

namespace sorvane {

TEST(PlayerNameDB, JoinsAPartOfEachList) {
    // Lists of one entry make the result independent of the seed. The empty last list leaves the
    // family name standing alone.
    const PlayerNameDB names{{"歐陽"}, {"偉"}, {"麗"}, {"欧阳"}, {"伟"}, {}};
    UnseededRandom random(1);
    EXPECT_EQ(names.GetName(true, LanguageE::ZH, random), "歐陽偉");
    EXPECT_EQ(names.GetName(false, LanguageE::ZH, random), "歐陽麗");
    // EN draws from the same lists as CN.
    EXPECT_EQ(names.GetName(true, LanguageE::EN, random), "欧阳伟");
    EXPECT_EQ(names.GetName(false, LanguageE::CN, random), "欧阳");
}

TEST(PlayerNameDB, FindsTheFirstEntryWithin) {
    // Both later entries occur in the name; the earlier one wins.
    EXPECT_EQ(PlayerNameDB::FindMatchIndex("歐陽偉", {"李", "歐陽", "歐"}), 1);
    EXPECT_EQ(PlayerNameDB::FindMatchIndex("歐陽偉", {"李"}), -1);
}

}  // namespace sorvane
