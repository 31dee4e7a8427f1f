/*
 * Checks how saved player characters are turned back into playable and fighting ones. The tests
 * build dbPlayerCharacter records in memory, pass them with loaded tables to
 * dbPlayerCharListToCharDatas or GetFriendRepCombatChar, and compare the result with the record
 * and the tables. They read content/tables, so they rely on rows such as 1001 and 2022 being
 * there.
 */
#include "../../Project.h"
#include "server/records/SavedCharacters.h"

#include <gtest/gtest.h>

#include "foundation/Json.h"
#include "foundation/Log.h"
#include "model/CharTemplate.h"
#include "simulation/NewCharacter.h"
#include "tables/TableFolder.h"

namespace sorvane {

TEST(SavedCharacters, OneBadRecordCostsOnlyItself) {
    const GameData data = LoadGameData(InProject("content/tables"));
    std::vector<int> guide;
    const auto made = GameSystem::GetNewCharacterJson(data, 1001, 1, "[]", {1, 2, 3, 4}, guide, false);
    ASSERT_TRUE(made);
    dbPlayerCharacter sound;
    sound.PCR_ID = 7;
    sound.PCR_CharacterID = 1001;
    sound.PCR_CharacterName = "Ah Fai";
    sound.PCR_CharacterData = made->SavedCharacter;
    sound.PCR_CharacterBattleData = made->CombatForm;
    sound.PCR_CurrentGrade = 1;
    // Each of these copies differs from sound in one field. Four of the six records passed in are
    // dropped but only three errors are expected, so one of them goes without an error.
    dbPlayerCharacter opponent = sound, broken = sound, empty = sound, starless = sound;
    opponent.PCR_CharacterID = 5;
    broken.PCR_CharacterData.pop_back();
    empty.PCR_CharacterData.clear();
    starless.PCR_CurrentGrade = 99;

    int errors = 0;
    LogCapture capture([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
    const std::vector<CharData> characters =
        GameSystem::dbPlayerCharListToCharDatas({opponent, broken, sound, empty, starless, sound}, data);
    ASSERT_EQ(characters.size(), 2u);
    EXPECT_EQ(characters[0].CharacterName, "Ah Fai");
    // CharID is the record's own PCR_ID, while CombatantID below is its PCR_CharacterID.
    EXPECT_EQ(characters[0].CharID, 7);
    EXPECT_EQ(errors, 3);

    const CombatCharData friendly = GameSystem::GetFriendRepCombatChar(sound, data);
    EXPECT_EQ(friendly.DisplayName, "Ah Fai");
    EXPECT_EQ(friendly.CombatantID, 1001);
}

TEST(SavedCharacters, AHiredOpponentSpeaksThePlayersLanguage) {
    constexpr int opponent = 2022;
    // Copied by value, since these tables are a temporary that ends with the statement; row below
    // is a reference, so english must stay alive.
    const CombatCharData saved = *LoadGameData(InProject("content/tables")).GetNPCCombatant(opponent);
    const GameData english = LoadGameData(InProject("content/tables"), LanguageE::EN);
    const dbPlayerCharacter hired{.PCR_CharacterID = opponent,
                                  .PCR_CharacterName = saved.DisplayName,
                                  .PCR_CharacterBattleData = ToJson(saved),
                                  .PCR_Status = PCRStatusEnum::JiangHuCharacter,
                                  .PCR_CurrentGrade = 2};
    const CombatCharData fighter = GameSystem::GetFriendRepCombatChar(hired, english), &row = *english.GetNPCCombatant(opponent);
    // If both languages had the same name, the next check would pass whichever source was used.
    ASSERT_NE(row.DisplayName, saved.DisplayName);
    EXPECT_EQ(fighter.DisplayName, row.DisplayName);
    EXPECT_EQ(fighter.Title, row.Title);
    EXPECT_EQ(fighter.StarGrade, 2);

    // A raised character keeps the name in his record, but his Description comes from the template
    // in english.
    const dbPlayerCharacter raised{.PCR_CharacterID = 1001, .PCR_CharacterName = "阿輝", .PCR_CharacterBattleData = ToJson(saved)};
    EXPECT_EQ(GameSystem::GetFriendRepCombatChar(raised, english).DisplayName, "阿輝") << "as his player called him";
    EXPECT_EQ(GameSystem::GetFriendRepCombatChar(raised, english).Description, english.GetCharTemplate(1001)->Description);
}

}  // namespace sorvane
