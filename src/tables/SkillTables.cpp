/*
 * Reads three tables of skills: special strikes, inner strengths and foundation techs. Each
 * function holds a constant list that ties a column index to the field it fills, and hands it to
 * ReadRows together with the input, the message format and the sink for dropped rows. The layouts
 * are alike but shifted against each other, so each table needs a list of its own. Only strikes
 * read a value and its increment as a pair, through Parameter; the other two read them as separate
 * columns.
 */
#include "model/FoundationTechData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

namespace {

// A value and its increment a level, which counts only beside a value.
template <auto value, auto increment>
void Parameter(TableReader& in, int column, SpecialStrikeData& strike) {
    // Reads the cell at column and the one after it. With 1.5 in 16 and 0.2 in 17, X becomes 1.5
    // and IncrementX 0.2. With no number in 16, both fields keep their initial values, whatever 17
    // holds.
    std::optional<float> base = in.TryFloat(column);
    if (!base) return;
    strike.*value = *base;
    // A value without an increment is complete: the increment is then 0, so the value has no
    // growth.
    strike.*increment = in.TryFloat(column + 1).value_or(0.f);
}

}  // namespace

std::vector<SpecialStrikeData> CSVReader::ParseSpecialStrikeCSV(std::string input, const DroppedRowSink& dropped) {
    using R = SpecialStrikeData;
    // The index decides which cell is read and the member pointer where it goes; the name need not
    // match the field, as with ArchTypeID and LibraryID. Each Parameter entry covers two columns,
    // which is why X, Y, Z and W stand at 16, 18, 20 and 22. Adding an entry at 17, 19, 21 or 23
    // would read an increment a second time. SkillUpReward stands at 10 and the next entry at 12.
    static constexpr Column<R> SSColumn[] = {
        {0, "SStrikeID", Int<&R::SpecialStrikeID>},
        {1, "SpriteID", FilteredInt<&R::SpriteID>},
        {2, "CombatStyle", Int<&R::CombatStyle>},
        {3, "SSType", FilteredInt<&R::SpecialStrikeType>},
        {4, "ArchTypeID", Int<&R::LibraryID>},
        {5, "StarGrade", Int<&R::StarGrade>},
        {6, "SStrikeName", Text<&R::SpecialStrikeName>},
        {7, "EffectInfo", Text<&R::EffectInfo>},
        {8, "Description", Text<&R::Description>},
        {9, "MaxLevel", Int<&R::MaxLevel>},
        {10, "SkillUpReward", Reward<&R::SkillUpReward>},
        {12, "ExpBase", Int<&R::ExpBase>},
        {13, "ExpIncrement", Int<&R::ExpIncrement>},
        {14, "ManaCost", Int<&R::ManaCost>},
        {15, "ManaCostIncrement", Int<&R::ManaCostIncrement>},
        {16, "X", Parameter<&R::X, &R::IncrementX>},
        {18, "Y", Parameter<&R::Y, &R::IncrementY>},
        {20, "Z", Parameter<&R::Z, &R::IncrementZ>},
        {22, "W", Parameter<&R::W, &R::IncrementW>},
        {24, "S1", OptionalInt<&R::Stat1>},
        {25, "S2", OptionalInt<&R::Stat2>},
        {26, "S3", OptionalInt<&R::Stat3>},
        {27, "S4", OptionalInt<&R::Stat4>},
        {28, "DamageType", Int<&R::DamageType>},
        {29, "AvatarAnimID", Int<&R::AnimationID>},
        {30, "SE1", FilteredInt<&R::SE1>},
        {31, "SE2", FilteredInt<&R::SE2>},
        {32, "T1", FilteredInt<&R::T1>},
        {33, "T2", FilteredInt<&R::T2>},
        {34, "SortOrder", FilteredInt<&R::SortOrder>},
        {35, "BattleFx", FilteredInt<&R::BattleFx>},
    };
    return ReadRows(std::move(input), SSColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

std::vector<InnerStrengthData> CSVReader::ParseInnerStrengthCSV(std::string input, const DroppedRowSink& dropped) {
    using R = InnerStrengthData;
    // Entries carry their own index, so they need not stand in column order: SkillUpReward at 10
    // comes after 12 and 13. Increments are entries of their own here, so IncrementX is read even
    // if X has no value, unlike in the strikes. T1 and T2 come before SE1 and SE2, at 26 to 29,
    // whereas strikes have SE1 and SE2 first, at 30 to 33.
    static constexpr Column<R> ISColumn[] = {
        {0, "SkillID", Int<&R::InnerStrengthID>},
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "ISType1", FilteredInt<&R::InnerStrengthType1>},
        {3, "ISType2", FilteredInt<&R::InnerStrengthType2>},
        {4, "LibraryID", Int<&R::LibraryID>},
        {5, "StarGrade", Int<&R::StarGrade>},
        {6, "SkillName", Text<&R::InnerStrengthName>},
        {7, "EffectInfo", Text<&R::EffectInfo>},
        {8, "Description", Text<&R::Description>},
        {9, "MaxLevel", Int<&R::MaxLevel>},
        {12, "ExpBase", Int<&R::ExpBase>},
        {13, "ExpIncrement", Int<&R::ExpIncrement>},
        {10, "SkillUpReward", Reward<&R::SkillUpReward>},
        {14, "X", OptionalFloat<&R::X>},
        {15, "IncrementX", OptionalFloat<&R::IncrementX>},
        {16, "Y", OptionalFloat<&R::Y>},
        {17, "IncrementY", OptionalFloat<&R::IncrementY>},
        {18, "Z", OptionalFloat<&R::Z>},
        {19, "IncrementZ", OptionalFloat<&R::IncrementZ>},
        {20, "W", OptionalFloat<&R::W>},
        {21, "IncrementW", OptionalFloat<&R::IncrementW>},
        {22, "Stat1", OptionalInt<&R::S1>},
        {23, "Stat2", OptionalInt<&R::S2>},
        {24, "Stat3", OptionalInt<&R::S3>},
        {25, "Stat4", OptionalInt<&R::S4>},
        {26, "T1", FilteredInt<&R::T1>},
        {27, "T2", FilteredInt<&R::T2>},
        {28, "SE1", FilteredInt<&R::SE1>},
        {29, "SE2", FilteredInt<&R::SE2>},
        {30, "SortOrder", Int<&R::SortOrder>},
    };
    return ReadRows(std::move(input), ISColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

std::vector<FoundationTechData> CSVReader::ParseFoundationTechCSV(std::string input, const DroppedRowSink& dropped) {
    using R = FoundationTechData;
    // Index 5 has no entry, so StarGrade stands at 6 and not at 5 as in the other two tables, and
    // the columns after it are shifted too. SkillUpReward stands at 11 and the next entry at 13.
    // There are only three values with increments, X, Y and Z at 15 to 20, and SortOrder follows
    // them directly at 21.
    static constexpr Column<R> FTColumn[] = {
        {0, "FoundationTechID", Int<&R::FoundationTechID>},  // key
        {1, "SpriteID", Int<&R::SpriteID>},
        {2, "IsSpeciality", Int<&R::IsSpeciality>},
        {3, "ArchtypeID", Int<&R::LibraryID>},
        {4, "CombatStyle", Int<&R::CombatStyle>},
        {6, "StarGrade", Int<&R::StarGrade>},
        {7, "TechniqueName", Text<&R::TechniqueName>},
        {8, "EffectInfo", Text<&R::EffectInfo>},
        {9, "Description", Text<&R::Description>},
        {10, "MaxLevel", Int<&R::MaxLevel>},
        {11, "SkillUpReward", Reward<&R::SkillUpReward>},
        {13, "ExpBase", Int<&R::ExpBase>},
        {14, "ExpIncrement", Int<&R::ExpIncrement>},
        {15, "X", OptionalFloat<&R::X>},
        {16, "IncrementX", OptionalFloat<&R::IncrementX>},
        {17, "Y", OptionalFloat<&R::Y>},
        {18, "IncrementY", OptionalFloat<&R::IncrementY>},
        {19, "Z", OptionalFloat<&R::Z>},
        {20, "IncrementZ", OptionalFloat<&R::IncrementZ>},
        {21, "SortOrder", Int<&R::SortOrder>},
    };
    return ReadRows(std::move(input), FTColumn, {"Error [{0}:{1}] {2} : "}, dropped);
}

}  // namespace sorvane
