/*
 * Reads abilities, guild departments and strike patterns from CSV text. All three describe their
 * columns in a list and leave the rows to ReadRows. Abilities and departments are returned as they
 * are read, while strike patterns are checked against the board and then split into basic and
 * add-on combos.
 */
#include "model/AbilityData.h"
#include "model/GuildDepartmentData.h"
#include "model/StrikePattern.h"
#include "tables/TableReader.h"

// Tables that only exist in the application's own folder.

namespace sorvane {

using namespace cell;

std::vector<AbilityData> CSVReader::ParseAbilityCSV(std::string input, const DroppedRowSink& dropped) {
    using R = AbilityData;
    // An ability without a maximum level of its own gets 100.
    static constexpr Column<R> AbilityColumn[] = {
        {0, "AbilityID", Int<&R::AbilityID>},
        {1, "AbilityName", NumberInText<&R::AbilityName>},
        {2, "AbilityMaxLevel", OptionalInt<&R::AbilityMaxLevel, 100>},
        {3, "Description", Text<&R::Description>},
    };
    return ReadRows(std::move(input), AbilityColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

std::vector<GuildDepartmentData> CSVReader::ParseGuildDepartmentCSV(std::string input, const DroppedRowSink& dropped) {
    using R = GuildDepartmentData;
    // The columns run from 0 to 13 without a gap, and no number here has a fallback as the
    // ability's maximum level has.
    static constexpr Column<R> GuildDepartmentColumn[] = {
        {0, "DepartmentID", Int<&R::DepartmentID>},
        {1, "Type", Int<&R::Type>},
        {2, "SpriteID", Int<&R::SpriteID>},
        {3, "DepartmentName", Text<&R::DepartmentName>},
        {4, "Description", Text<&R::Description>},
        {5, "EffectInfo", Text<&R::EffectInfo>},
        {6, "UnlockRequirement", Int<&R::UnlockRequirement>},
        {7, "MaxLevel", Int<&R::MaxLevel>},
        {8, "DefaultValue", Int<&R::DefaultValue>},
        {9, "ValuePerLevel", Int<&R::ValuePerLevel>},
        {10, "CostBase", Int<&R::CostBase>},
        {11, "CostIncrement", Int<&R::CostIncrement>},
        {12, "UpgradeTimeBase", Int<&R::UpgradeTimeBase>},
        {13, "UpgradeTimeIncrement", Int<&R::UpgradeTimeIncrement>},
    };
    return ReadRows(std::move(input), GuildDepartmentColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

StrikePatterns CSVReader::ParseStrikePatternCSV(std::string input, const DroppedRowSink& dropped) {
    // The flag is needed only to sort the rows, so it lives in this local type and not in the
    // result.
    struct Row : StrikePattern {
        int IsAddOn = 0;
    };
    static constexpr Column<Row> StrikePatternColumn[] = {
        {0, "ComboID", Int<&Row::ComboID>},
        {1, "IsAddOn", Int<&Row::IsAddOn>},
        {2, "ComboName", Text<&Row::ComboName>},
        {3, "Combination",
         [](TableReader& in, int column, Row& row) {
             row.Combination = in.IntList(column);
             // Slots count from 0 to 8, so 9 and -1 both fail. An empty list passes, as there is
             // nothing to check.
             for (int slot : row.Combination)
                 if (slot < 0 || slot > 8) in.Fail("The board has no slot {0}", {std::to_string(slot)});
         }},
    };
    StrikePatterns patterns;
    // Any flag other than 0 makes an add-on combo. Moving the row into a list keeps its
    // StrikePattern part and leaves the flag behind. Within each list the patterns keep the order
    // in which ReadRows returned them.
    for (Row& row : ReadRows(std::move(input), StrikePatternColumn, {"Error [{0}:{1}] {2} : "}, dropped))
        (row.IsAddOn ? patterns.AddOnCombos : patterns.BasicCombos).push_back(std::move(row));
    return patterns;
}

}  // namespace sorvane
