/*
 * Reads character templates, name lists, statuses and talents. Most go through ReadRows with a
 * static column table, helped by the small templates below for values per grade and preset skills.
 * Name lists walk CsvRecords directly, since there a row is no record. ParseTalentGrid fills the
 * same Talent type from a ready grid with the cell numbers of ParseTalentCSV, so a change to the
 * talent layout has to be made in both.
 */
#include <algorithm>

#include "foundation/NumberText.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/PlayerNameDB.h"
#include "model/Talent.h"
#include "tables/TableReader.h"
#include "tables/TableText.h"
#include "tables/TextGrid.h"

namespace sorvane {

using namespace cell;

namespace {

// A value for each star grade.
template <auto member>
void PerGrade(TableReader& in, int column, CharTemplate& character) {
    // Needs StarGradeMax to be set already, and compares with it before touching LevelDatas. With
    // StarGradeMax 3, the values 5, 6, 7 go to grades 0, 1 and 2, while two or four values fail
    // and write nothing.
    std::vector<int> values = in.IntList(column);
    if (std::ssize(values) != character.StarGradeMax)
        return in.Fail("Talent Max count[{0}] does not match star level count [{1}]",
                       {std::to_string(values.size()), ToText(character.StarGradeMax)});
    // Several columns run through here for one character; resizing to the size it already has
    // keeps what the earlier ones stored.
    character.LevelDatas.resize(values.size());
    for (size_t grade = 0; grade < values.size(); ++grade) character.LevelDatas[grade].*member = values[grade];
}

// The same, and the last value serves all higher grades.
template <auto member>
void Stat(TableReader& in, int column, CharTemplate& character) {
    // Relies on PerGrade having sized LevelDatas; on an empty one it stores nothing. With five
    // grades, the values 10, 20 give 10, 20, 20, 20, 20, and values beyond the last grade are
    // ignored.
    std::vector<int> values = in.IntList(column);
    if (values.empty()) return in.Fail("Need at least 1 {0} value", {std::string(in.ColumnName())});
    for (size_t grade = 0; grade < character.LevelDatas.size(); ++grade)
        character.LevelDatas[grade].*member = values[std::min(grade, values.size() - 1)];
}

// A skill at level 1.
template <auto member>
void Preset(TableReader& in, int column, CharTemplate& character) {
    // A cell that yields no number leaves the member as it was.
    if (std::optional<int> skill = in.TryInt(column)) character.*member = {*skill, 1};
}

}  // namespace

std::vector<CharTemplate> CSVReader::ParseCharTemplateCSV(std::string input, const DroppedRowSink& dropped) {
    using R = CharTemplate;
    // The order of entries matters: StarMax stands ahead of Property though its cell comes later,
    // because PerGrade compares with StarGradeMax, and the PerGrade entries stand ahead of the
    // Stat entries, which only fill levels that exist.
    static constexpr Column<R> CharTempColumn[] = {
        {0, "ID", Int<&R::CharID>},
        {1, "SpriteID", Int<&R::CharSpriteID>},
        {3, "CharName", Text<&R::CharName>},
        {4, "Age", Int<&R::Age>},
        {5, "Gender", [](TableReader& in, int column, R& character) { character.IsMale = in.Text(column) == "M"; }},
        {8, "StarMax", Int<&R::StarGradeMax>},
        {7, "Property", PerGrade<&R::LevelData::PropertyID>},
        {9, "TalentMax", PerGrade<&R::LevelData::TalentMax>},
        {10, "Cost", PerGrade<&R::LevelData::Cost>},
        {11, "Description", Text<&R::Description>},
        {12, "Strength", Stat<&R::LevelData::Strength>},
        {13, "Constitution", Stat<&R::LevelData::Constitution>},
        {14, "Dexerity", Stat<&R::LevelData::Dexerity>},
        {15, "Insight", Stat<&R::LevelData::Insight>},
        {16, "Fortune", Stat<&R::LevelData::Fortune>},
        {17, "CombatStyle1", Int<&R::CombatProficency1>},
        {19, "InnerStrengthID", Preset<&R::InnerStrengthPreset>},
        {20, "UltimateID", Preset<&R::UltimatePreset>},
        {21, "SStrike1", Preset<&R::SStrike1Preset>},
        {22, "SStrike2", Preset<&R::SStrike2Preset>},
        {23, "PortraitOffsetX", FilteredInt<&R::PortraitOffSetX, -150>},
        {24, "PortraitOffsetY", FilteredInt<&R::PortraitOffSetY, -100>},
        {25, "PortraitSize", FilteredInt<&R::PortraitSize, 1024>},
        {26, "ShopID", FilteredInt<&R::ShopID>},
    };
    return ReadRows(std::move(input), CharTempColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

// Every column is a list of its own, as long as it likes.
PlayerNameDB CSVReader::ParseCharacterNameCSV(std::string input, bool skipFirstLine) {
    PlayerNameDB names;
    std::vector<std::string>* const CharNameColumn[] = {&names.Surnames,    &names.MaleNames,    &names.FemaleNames,
                                                        &names.Surnames_CN, &names.MaleNames_CN, &names.FemaleNames_CN};
    CsvRecords records(std::move(input));
    // Skips a record rather than a line: empty lines above the heading are passed over with it,
    // and a quoted heading may span several lines.
    if (skipFirstLine) records.Next();
    // Empty cells are left out, so names from one row need not share an index across the lists.
    // Cells are views that are gone after the next call of Next, hence the copies.
    while (records.Next())
        for (size_t column = 0; column < std::min(records.Cells().size(), std::size(CharNameColumn)); ++column)
            if (!records.Cells()[column].empty()) CharNameColumn[column]->emplace_back(records.Cells()[column]);
    for (std::vector<std::string>* list : CharNameColumn) *list = SortByLength(std::move(*list));
    return names;
}

std::vector<CharStatus> CSVReader::ParseCharStatusCSV(std::string input, const DroppedRowSink& dropped) {
    using R = CharStatus;
    static constexpr Column<R> CharStatusColumn[] = {
        {0, "StatusID", Int<&R::StatusID>},  // key
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "NatureEnum", Int<&R::Nature>},
        {3, "Name", Text<&R::StatusName>},
        {4, "Description", Text<&R::Description>},
        {5, "OperationType", Int<&R::OperationType>},
        {6, "TriggerDays", Int<&R::TriggerDay>},
        {7, "TriggerCount", OptionalInt<&R::TriggerCount>},
        {8, "Duration", Int<&R::Duration>},
        {9, "StackType", FilteredInt<&R::Stack>},
        {10, "EffectType1", Pair<&R::EffectValues>},
        {12, "EffectType2", Pair<&R::EffectValues>},
        {14, "EffectType3", Pair<&R::EffectValues>},
    };
    return ReadRows(std::move(input), CharStatusColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

std::vector<Talent> CSVReader::ParseTalentCSV(std::string input, const DroppedRowSink& dropped) {
    using R = Talent;
    // A type, and a value that counts only beside a type.
    constexpr auto effect = [](TableReader& in, int column, R& talent) {
        // A missing, zero or negative type means no effect, and then the value cell is not read at
        // all. Type 4 with value 15 appends {4, 15}.
        int type = in.TryInt(column).value_or(0);
        if (type > 0) talent.Effects.push_back({static_cast<TalentEffectType>(type), in.Int(column + 1)});
    };
    static constexpr Column<R> TalentColumn[] = {
        {0, "TalentID", Int<&R::TalentID>},
        {1, "SpriteID", Int<&R::TalentSpriteID>},
        {2, "TalentType1", NumberInText<&R::TalentType1>},
        {3, "TalentType2", NumberInText<&R::TalentType2>},
        {4, "TalentName", Text<&R::TalentName>},
        {5, "TalentCost", Int<&R::TalentCost>},
        {6, "TalentEffectInfo", Text<&R::TalentEffectInfo>},
        {7, "TalentStoryInfo", Text<&R::TalentStoryInfo>},
        {8, "TalentOpType", Int<&R::Operation>},
        {9, "EffectType1", effect},
        {11, "EffectType2", effect},
    };
    return ReadRows(std::move(input), TalentColumn, {"Error [{0}:{1}] {2}: "}, dropped);
}

std::vector<Talent> CSVReader::ParseTalentGrid(const TextGrid& grid) {
    std::vector<Talent> talents;
    for (const GridRow& row : grid) {
        // Everything that must be readable is fetched first, so a row is passed over before a
        // Talent is appended and no half-filled one stays in the result. Such rows go unreported,
        // as there is no sink here.
        auto id = row.Int(0), sprite = row.Int(1), type1 = row.Int(2), cost = row.Int(5);
        auto type2 = row.Member<TalentType2>(3);
        auto operation = row.Member<TalentOperation>(8);
        if (!id || !sprite || !type1 || !type2 || !cost || !operation) continue;
        Talent& talent = talents.emplace_back();
        talent.TalentID = *id;
        talent.TalentSpriteID = *sprite;
        talent.TalentType1 = static_cast<TalentType1>(*type1);
        talent.TalentType2 = *type2;
        talent.TalentName = row.Text(4);
        talent.TalentCost = *cost;
        talent.TalentEffectInfo = row.Text(6);
        talent.TalentStoryInfo = row.Text(7);
        talent.Operation = *operation;
        // The value sits one cell to the right of its effect: 9 goes with 10, and 11 with 12. An
        // incomplete pair is left out, yet the talent stays.
        for (size_t column : {9, 11}) {
            auto effect = row.Member<TalentEffectType>(column);
            auto value = row.Int(column + 1);
            if (effect && *effect != TalentEffectType::None && value) talent.Effects.push_back({*effect, *value});
        }
    }
    return talents;
}

}  // namespace sorvane
