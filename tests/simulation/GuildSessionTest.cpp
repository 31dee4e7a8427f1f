/*
 * Checks guild mode, where a character's training is kept as a short JSON text apart from the
 * character's own save. The two are joined into a GuildCharData, which lessons and tomes raise and
 * pages read through a common interface. Opponents from the tables go the same way, and a session
 * at the end shows which actions reach the save. The constructor adds its opponent to the tables
 * before Data builds them.
 */
#include "simulation/GuildSession.h"

#include "ReplayRules.h"

namespace sorvane {

using namespace GuildSession;

class GuildCharacters : public ReplayRules {
protected:
    GuildCharacters() {
        CombatCharData opponent;
        opponent.CombatantID = 2001;
        // Not a whole number, to show further down that health is cut to 120 and not rounded.
        opponent.HealthMax = 120.7f;
        opponent.Strength = 8;
        opponent.UltimateStrikeID = 20201;
        opponent.UltimateStrikeLevel = 3;
        Add(Tables.NPC, &CombatCharData::CombatantID, opponent);
    }
    // Builds at the first call and keeps the result, so tables must be complete by then; later
    // additions wouldn't be seen.
    const GameData& Data() { return data ? *data : data.emplace(Build()); }
    std::optional<GameData> data;
};

TEST_F(GuildCharacters, KeepTheirTrainingAsText) {
    // Without any earlier training text, the defaults are written out in full.
    EXPECT_EQ(GetGuildDataJsonWithPCRCharData(Data(), ToJson(saved), 1, 9, ""),
              R"({"N":false,"BC":100,"CS":{},"SS":{},"IS":{},"FT":{},"AP":0})");
    GuildCharData raised =
        *CreateGuildChar_PCR(Data(), ToJson(saved), 1, 9, R"({"CS":{"Strength":2,"HealthCurrent":2},"FT":{"30001":1,"30009":0}})");
    for (int id : {15001, 20201, 20201, 30001}) GuildMode_CombatSkillUp(raised, id);
    EXPECT_EQ(ToJson(raised), R"({"N":false,"BC":100,"CS":{"Strength":2,"HealthCurrent":2},"SS":{"20201":2},"IS":{"15001":1},)"
                              R"("FT":{"30001":2,"30009":0},"AP":0})");
    // The saved level of 1 and two lessons make 3.
    EXPECT_EQ(raised.USReal(), 3);
    EXPECT_EQ(raised.GetSStrikeSlot(), 3);
    // Specialty 30009 has level 0: it stays in the text but isn't listed as known.
    EXPECT_EQ(raised.GetIDList_FT(), std::vector{30001});
    using Stat = GuildCharData::StatType;
    EXPECT_EQ(raised.GetStatCurrent(CombatStat::Strength, Stat::Base), 1);
    // Current is base and add-on together: two steps of training give 60, and with the base of 1
    // that makes 61.
    EXPECT_EQ(raised.GetStatCurrent(CombatStat::Strength, Stat::Current), 61);
    EXPECT_EQ(raised.GetStatCurrent(CombatStat::HealthCurrent, Stat::Current), 60);
    EXPECT_EQ(raised.GetStatCurrent(CombatStat::Strength, Stat::AddOn), 60);

    for (int id : {9999, 50000})
        EXPECT_EQ(MessageOf([&] { GuildMode_CombatSkillUp(raised, id); }), "Invalid Skill ID " + std::to_string(id));
    ItemData tome;
    tome.Type = ItemData::ItemType::SkillTome;
    // The second value is 0, yet the strike rises from its saved level 1 to 2: the tome counts as
    // one lesson.
    tome.CharRewards = {{GameRewardType::SpecialStrikeLevel, 20101, 0}};
    GuildMode_ItemUse(Data(), raised, tome);
    EXPECT_EQ(raised.GetSSComboLevel(20101), 2);
    // The same rewards are refused once the item isn't a tome; its type decides.
    tome.Type = ItemData::ItemType::Food;
    EXPECT_EQ(MessageOf([&] { GuildMode_ItemUse(Data(), raised, tome); }), "Illegal Guild Item usage");
    EXPECT_EQ(MessageOf([&] { GetNewGuildCharDataJson_MainCharacters(Data(), "", 1, 9, ""); }),
              "Unable to create new guild char char from CharDataRawJson");
}

// Pages show every kind of character through one interface.
TEST_F(GuildCharacters, ShowTheirTrainingLikeAnyCharacter) {
    GuildCharData raised = *CreateGuildChar_PCR(Data(), ToJson(saved), 1, 9, R"({"SS":{"20201":2,"20301":1},"FT":{"30001":1}})");
    const struct {
        const char* name;
        // A reference, so the change of the ultimate strike below is made to the character itself.
        ICharCombatSkills& character;
        int ultimate, slots;
        OrderedMap<int, int> strikes;
    } cases[] = {
        {"as it was saved", saved, 1, 1, {{20201, 1}, {20101, 1}}},
        {"in the guild", raised, 3, 2, {{20201, 3}, {20101, 1}, {20301, 1}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(c.character.USReal(), c.ultimate);
        EXPECT_EQ(c.character.SStrikeSlotCount(), c.slots);
        EXPECT_EQ(c.character.GetSSSelection(), c.strikes);
        // The level has to follow the strike that is chosen now: in the guild it falls from 3 to
        // the 1 of 20101.
        c.character.Own().UltimateStrikeID = 20101;
        EXPECT_EQ(c.character.USReal(), 1);
    }
}

TEST_F(GuildCharacters, CanBeOpponents) {
    const auto [training, character] = GetNewGuildCharDatJson_NPC(Data(), 2001);
    EXPECT_EQ(training, GetGuildDataJsonWithNPC_ID(Data(), 2001));
    const GuildCharData opponent = CreateGuildChar_NPC(Data(), 2001, training, character);
    EXPECT_TRUE(opponent.IsNPC);
    EXPECT_EQ(opponent.GetSStrikeSlot(), 3);
    EXPECT_EQ(opponent.USReal(), 3);
    EXPECT_EQ(opponent.GetStatCurrent(CombatStat::Health, GuildCharData::StatType::Current), 120);
    EXPECT_EQ(MessageOf([&] { GetGuildDataJsonWithNPC_ID(Data(), 7); }), "Invalid NPC Template ID 7");
    EXPECT_EQ(MessageOf([&] { GetNewGuildCharDatJson_NPC(Data(), 7); }), "Invalid NPC ID: 7");
    // An unknown ID gives 0 in its place here, where the calls above throw, so the results still
    // line up with the IDs asked for.
    EXPECT_EQ(GetStageEnemiesFullHealth(Data(), {2001, 7}), (std::vector{120, 0}));
}

TEST_F(GuildCharacters, ChooseTheirSkillsAndNothingElse) {
    CharGameSession session;
    // Of these four actions only the two that set a skill and its level may show in the save; the
    // work and the bookmark must leave no trace.
    session.AwaitSyncActions = {Turn(Main::WorkHard, 1), MidTurn(Within::SetCombatSkillLevel, 3, 1),
                                MidTurn(Within::SetCombatSkill, 0, 20101), MidTurn(Within::BookMarkCombatSkill, 20101, 1)};
    CharDataRaw expected = saved;
    expected.USLevel = 1;
    expected.SpecialStrike1_ID = 20101;
    ExecuteGuildModeGameSession(saved, session);
    EXPECT_EQ(ToJson(saved), ToJson(expected));
}

}  // namespace sorvane
