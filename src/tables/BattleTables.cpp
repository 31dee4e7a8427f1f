/*
 * Reads the tables that a battle draws on: AI presets, battle statuses, battlegrounds, fighters
 * and what they say. The first four give one row a record and leave the loop to ReadRows, with
 * small functions for cells that belong together. Chatter differs: several records make up one
 * speaker, so its parser runs the loop itself and gathers them in a map by id before it hands out
 * the rows.
 */
#include "model/AIPreset.h"
#include "model/BattleChatterData.h"
#include "model/BattleStatusData.h"
#include "model/BattlegroundData.h"
#include "model/CombatCharData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

std::vector<AIPreset> CSVReader::ParseAIPresetCSV(std::string input, const DroppedRowSink& dropped) {
    using R = AIPreset;
    static constexpr Column<R> AIPresetColumn[] = {
        {0, "AIPresetID", Int<&R::AIPresetID>},
        {1, "AIName", Text<&R::AIName>},
        {2, "UltimateStrike", Float<&R::UltimateStrike>},
        {3, "SStrike1", Float<&R::SStrike1>},
        {4, "SStrike2", Float<&R::SStrike2>},
        {5, "SStrike3", Float<&R::SStrike3>},
        {6, "BlockUltimateStrike", Float<&R::BlockUltimateStrike>},
        {7, "BlockSStrike1", Float<&R::BlockSStrike1>},
        {8, "BlockSStrike2", Float<&R::BlockSStrike2>},
        {9, "BlockSStrike3", Float<&R::BlockSStrike3>},
        {10, "MatrixAttack", Float<&R::MatrixAttack>},
        {11, "MatrixMana", Float<&R::MatrixMana>},
        {12, "MatrixRest", Float<&R::MatrixRest>},
        {13, "MatrixHeavyAttack", Float<&R::MatrixHeavyAttack>},
        {14, "CenterMod", Float<&R::CenterMod>},
        {15, "CornerMod", Float<&R::CornerMod>},
        {16, "PatternMod", Float<&R::PatternMod>},
        {17, "ExecuteProbability", Float<&R::ExecuteProbability>},
    };
    return ReadRows(std::move(input), AIPresetColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

std::vector<BattleStatusData> CSVReader::ParseBattleStatusCSV(std::string input, const DroppedRowSink& dropped) {
    using R = BattleStatusData;
    // The index in an entry picks the cell, not the entry's place in the list, so BattleFx at 8
    // may stand before Description at 7.
    static constexpr Column<R> BSColumn[] = {
        {0, "StatusID", Int<&R::StatusID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "ArchTypeID", Int<&R::ArchTypeID>},
        {3, "BSType", FilteredInt<&R::StatusType>},
        {4, "Source", FilteredInt<&R::Source>},
        {5, "Nature", FilteredInt<&R::Nature>},
        {6, "Name", Text<&R::StatusName>},
        {8, "BattleFx", FilteredInt<&R::BattleFx>},
        {7, "Description", Text<&R::Description>},
        {9, "X", FilteredInt<&R::X>},
        {10, "Y", FilteredInt<&R::Y>},
        {11, "Z", FilteredInt<&R::Z>},
        {12, "W", FilteredInt<&R::W>},
        {13, "S1", FilteredInt<&R::S1>},
        {14, "S2", FilteredInt<&R::S2>},
        {15, "S3", FilteredInt<&R::S3>},
        {16, "S4", FilteredInt<&R::S4>},
        {17, "StackType", FilteredInt<&R::StackType>},
    };
    return ReadRows(std::move(input), BSColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

namespace {

// Type, requirement, its value, and what the effect changes. Without a type or a requirement there is none.
void ParseArenaEffect(TableReader& in, int column, BattlegroundData& battleground) {
    // Built apart and added only at the end, so that an early return leaves the battleground as it
    // was. Neither return calls Skip: a battleground without effects is a valid row.
    ArenaEffectData effect;
    Set(effect.Type, in.FilteredInt(column));
    if (effect.Type == ArenaEffectType::None) return;
    Set(effect.Requirement, in.FilteredInt(column + 1));
    if (effect.Requirement == ArenaEffectRequirementType::None) return;
    // The offsets count from the effect's type: for the first effect the type is in column 6, the
    // requirement in 7, its value in 8 and the change in 9.
    effect.RequirementValue = in.FilteredInt(column + 2);
    effect.ModValue = in.FilteredInt(column + 3);
    battleground.ArenaEffects.push_back(effect);
}

}  // namespace

std::vector<BattlegroundData> CSVReader::ParseBattlegroundCSV(std::string input, const DroppedRowSink& dropped) {
    using R = BattlegroundData;
    // An effect is listed by its first column alone and takes four, hence 6 and 10. Either may be
    // missing, so the first entry in ArenaEffects can come from the second group of columns.
    static constexpr Column<R> BattlegroundColumn[] = {
        {0, "BattlegroundID", Int<&R::BattleGroundID>},
        {1, "SpriteID", Int<&R::BGSpriteID>},
        {2, "WeatherID", FilteredInt<&R::WeatherID>},
        {3, "MatrixID", FilteredInt<&R::MatrixTileType>},
        {4, "BGM", IntList<&R::BGMList>},
        {5, "Name", Text<&R::Name>},
        {6, "EffectType1", ParseArenaEffect},
        {10, "EffectType2", ParseArenaEffect},
    };
    // The braces are empty because this table has no error line of its own; the sink is still
    // passed on.
    return ReadRows(std::move(input), BattlegroundColumn, {}, dropped);
}

std::vector<CombatCharData> CSVReader::ParseNPCCombatantCSV(std::string input, const DroppedRowSink& dropped) {
    using R = CombatCharData;
    // HPMax sets both the maximum and the current health, so a fighter starts at full health,
    // whereas mana has a separate column for its start. Of the skill columns from 10 to 19,
    // ISLevel alone gives FilteredInt no -1.
    static constexpr Column<R> NPCColumn[] = {
        {0, "CharID", Int<&R::CombatantID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "Name", Text<&R::DisplayName>},
        {3, "Title", Text<&R::Title>},
        {4, "Veterancy", Int<&R::Veterancy>},
        {5, "Exp", Int<&R::Exp>},
        {6, "StarGrade", Float<&R::StarGrade>},
        {7, "Gender",
         [](TableReader& in, int column, R& fighter) {
             std::string_view gender = in.Text(column);
             // True stands for M. Any other text gives false at first, so the check below is
             // needed to keep a wrong letter, or a small m, from passing as F.
             fighter.Gender = gender == "M";
             if (gender != "M" && gender != "F" && in.IsSound()) in.Skip("The gender is neither M nor F");
         }},
        {8, "Description", Text<&R::Description>},
        {9, "FactionName", FilteredInt<&R::GuildFaction>},
        {10, "InnerStrengthID", FilteredInt<&R::InnerStrengthID, -1>},
        {11, "ISLevel", FilteredInt<&R::InnerStrengthLevel>},
        {12, "UltimateID", FilteredInt<&R::UltimateStrikeID, -1>},
        {13, "USLevel", FilteredInt<&R::UltimateStrikeLevel, -1>},
        {14, "SStrike1ID", FilteredInt<&R::SpecialStrike1_ID, -1>},
        {15, "SS1Level", FilteredInt<&R::SpecialStrike1_Level, -1>},
        {16, "SStrike2ID", FilteredInt<&R::SpecialStrike2_ID, -1>},
        {17, "SS2Level", FilteredInt<&R::SpecialStrike2_Level, -1>},
        {18, "SStrike3ID", FilteredInt<&R::SpecialStrike3_ID, -1>},
        {19, "SS3Level", FilteredInt<&R::SpecialStrike3_Level, -1>},
        {20, "AIPreset", Int<&R::AIPreset>},
        {21, "HPMax", [](TableReader& in, int column, R& fighter) { fighter.HealthMax = fighter.HealthCurrent = in.Float(column); }},
        {22, "ManaMax", Float<&R::ManaMax>},
        {23, "ManaStart", Float<&R::ManaCurrent>},
        {24, "Attack", Float<&R::Attack>},
        {25, "Initiative", Float<&R::Initiative>},
        {26, "Evasion", Float<&R::Evasion>},
        {27, "Accuracy", Float<&R::Accuracy>},
        {28, "MeleeDefence", Float<&R::MeleeDefence>},
        {29, "WeaponDefence", Float<&R::WeaponDefence>},
        {30, "CritDamageMod", Float<&R::CritDamageMod>},
        {31, "DamageReduction", Float<&R::DamageReduction>},
        {32, "LuckyAcc", Float<&R::LuckyAcc>},
        {33, "LuckyEva", Float<&R::LuckyEva>},
        {34, "LuckyCrit", Float<&R::LuckyCrit>},
        {35, "BattleChatID", FilteredInt<&R::BattleChatID>},
        {36, "SpriteX", FilteredInt<&R::SpriteOffsetX, -150>},
        {37, "SpriteY", FilteredInt<&R::SpriteOffsetY, -100>},
        {38, "SpriteSize", FilteredInt<&R::SpriteSize, 1024>},
    };
    return ReadRows(std::move(input), NPCColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

namespace {

using SpeechData = BattleChatterData::SpeechData;

// One occasion on which a speaker says something. False when the record gives no line to say.
bool ParseSpeechData(TableReader& in, SpeechData& speech) {
    // Shared by the four text columns. An empty cell adds nothing, so every entry in DialogueLines
    // has something to say, and a record with only Text3 filled gives one line.
    constexpr auto line = [](TableReader& in, int column, SpeechData& speech) {
        std::string_view text = in.Text(column);
        if (!text.empty()) speech.DialogueLines.emplace_back(text);
    };
    // Column 0 is left out, as the caller has already read the speaker's id from it.
    static constexpr Column<SpeechData> BattleChatColumn[] = {
        {1, "Type", NumberInText<&SpeechData::Type>},
        {2, "Rate", NumberInText<&SpeechData::PlayRate>},
        {3, "SpeechBubbleType", FilteredInt<&SpeechData::SpeechBubbleStyle, 1>},
        {4, "Text1", line},
        {5, "Text2", line},
        {6, "Text3", line},
        {7, "Text4", line},
    };
    return ReadColumns(in, BattleChatColumn, speech) && !speech.DialogueLines.empty();
}

}  // namespace

// One record an occasion; a speaker's id gathers them.
std::vector<BattleChatterData> CSVReader::ParseBattleChatterCSV(std::string input, const DroppedRowSink& dropped) {
    // Records of one speaker need not stand together; an id that comes up again finds the entry
    // made before.
    OrderedMap<int, BattleChatterData> speakers;
    TableReader in(std::move(input), {"Error [{0}:{1}] {2}: ", "[{0}]: "}, dropped);
    while (in.Next()) {
        in.At(0, "BattleChatID");
        int id = in.Int(0);
        SpeechData speech;
        // Without a readable id there is no speaker to add to, so this must come before the map is
        // touched.
        if (!in.IsSound()) continue;
        // Parsed before the map is used, because looking up a new id creates its entry. In the
        // other order, a record without lines could leave a speaker who has none.
        if (!ParseSpeechData(in, speech)) {
            in.Skip("There is nothing to say");
            continue;
        }
        BattleChatterData& speaker = speakers[id];
        speaker.BattleChatID = id;
        // Parsing the speech has moved the reader on to later columns; this points it back at the
        // id, so that a failure below is reported there.
        in.At(0, "BattleChatID");
        // The first record of a type wins. If speaker 12 has two records of the same type, the
        // second is reported and the lines of the first stay.
        if (speaker.BattleChatters.contains(speech.Type))
            in.Fail("{0} has its lines already", {Name(speech.Type)});
        else
            speaker.BattleChatters[speech.Type] = std::move(speech);
    }
    return TakeRows(speakers);
}

}  // namespace sorvane
