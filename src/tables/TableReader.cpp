/*
 * Walks through CSV records, turns cells into numbers and texts, and remembers whether the current
 * record is still sound. A parser calls Next, names a column with At, reads cells and then checks
 * IsSound. The first failure sticks: later reads of that record give empty values, so one check
 * after several reads is enough. The next call of Next reports the failure to the sink. The
 * functions at the end use these reads for groups of cells such as requirements and rewards.
 */
#include "tables/TableReader.h"

#include <algorithm>

#include "foundation/EnumExtension.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "tables/TableText.h"

namespace sorvane {

using StringExtension::Interpolate;

// The sink is held by reference and may be called at every Next, so it must outlive the reader.
TableReader::TableReader(std::string text, ErrorFormat format, const DroppedRowSink& dropped)
    : records_(std::move(text)), format_(format), dropped_(dropped) {}

bool TableReader::Next() {
    // Reported before moving on, while the raw text still belongs to the failed record. The last
    // record is therefore reported only by the call that returns false, so a loop must run until
    // then.
    if (!IsSound()) ReportFailure();
    state_ = State::Sound;
    if (!records_.Next()) return false;
    ++row_;
    return true;
}

const std::string_view* TableReader::Cell(int column) const {
    const auto& cells = records_.Cells();
    // A negative column turns into a huge number in the cast and counts as missing. After a
    // failure every column counts as missing.
    return IsSound() && static_cast<size_t>(column) < cells.size() ? &cells[column] : nullptr;
}

int TableReader::Int(int column) {
    std::optional<int> value = TryInt(column);
    if (!value) FailCell(column, "a whole number");
    return value.value_or(0);
}

float TableReader::Float(int column) {
    std::optional<float> value = TryFloat(column);
    if (!value) FailCell(column, "a number");
    return value.value_or(0.f);
}

std::string_view TableReader::Text(int column) {
    const std::string_view* cell = Cell(column);
    // An empty cell is a valid text; only a missing column fails.
    if (!cell) FailCell(column, {});
    return cell ? *cell : std::string_view();
}

// Text without a number gives the fallback and leaves the record sound, but a missing column still
// fails it.
int TableReader::FilteredInt(int column, int fallback) { return ParseInt(CSVReader::IntFilter(Text(column))).value_or(fallback); }

int TableReader::NumberInText(int column) {
    std::optional<int> value = ParseInt(CSVReader::IntFilter(Text(column)));
    // If the column was missing, Text has already failed the record, and this call changes
    // nothing.
    if (!value) FailCell(column, "a text with a number");
    return value.value_or(0);
}

std::vector<int> TableReader::IntList(int column) { return CSVReader::ParseIntList(Text(column)); }

std::optional<int> TableReader::TryInt(int column) const {
    const std::string_view* cell = Cell(column);
    return cell ? ParseInt(*cell) : std::nullopt;
}

std::optional<float> TableReader::TryFloat(int column) const {
    const std::string_view* cell = Cell(column);
    return cell ? ParseFloat(*cell) : std::nullopt;
}

std::string_view TableReader::TryText(int column) const {
    const std::string_view* cell = Cell(column);
    return cell ? *cell : std::string_view();
}

void TableReader::FailCell(int column, std::string_view kind) {
    // For a cell abc read by Int the reason is: "abc" is not a whole number.
    if (const std::string_view* cell = Cell(column))
        Fail("\"{1}\" is not {0}", {std::string(kind), std::string(*cell)});
    else
        Fail("There is no column {0}", {ToText(column)});
}

void TableReader::Fail(std::string_view reason, std::initializer_list<std::string> values) {
    // Keeps the first reason, since later failures mostly follow from it.
    if (!IsSound()) return;
    state_ = State::Failed;
    if (dropped_) reason_ = Interpolate(std::string(reason), values);
}

void TableReader::Skip(std::string_view reason) {
    // A reason already noted stays, while the state changes either way, which is what takes the
    // log line from a failed cell.
    if (IsSound() && dropped_) reason_ = reason;
    state_ = State::Skipped;
}

void TableReader::ReportFailure() const {
    if (!dropped_) return;
    // The column is the one last named by At. In a group that starts at column 5, a missing column
    // 6 is reported under 5, and only the reason speaks of 6.
    DroppedRow row{row_, records_.RawRow(), column_, reason_, {}};
    if (state_ == State::Failed && !format_.Line.empty()) {
        std::string name = describeColumn_ ? describeColumn_(columnName_) : std::string(columnName_);
        // With the format "Row {0}, {2}: " a bad Cost in row 7 gives "Row 7, Cost: " and then the
        // reason. Skipped records reach the sink without such a line.
        row.LogLine = Interpolate(std::string(format_.Line), {ToText(row_), ToText(column_), name}) + reason_;
        if (!format_.SecondLine.empty())
            row.LogLine += "\n" + Interpolate(std::string(format_.SecondLine), {ToText(row_)}) + ToText(row.RawRow);
    }
    dropped_(row);
}

namespace {

// The operator and the one or two values that follow a requirement's type.
bool ParseCondition(TableReader& in, int column, RequirementType type, EventRequirement& output) {
    // A missing or unreadable operator means no requirement and does not fail the record.
    std::optional<int> comparison = in.TryInt(column + 1);
    if (!comparison) return false;
    std::vector<int> values = in.IntList(column + 2);
    if (!in.IsSound()) return false;
    // One number leaves the second at 0, and numbers after the second are dropped: "5" gives 5 and
    // 0.
    values.resize(2);
    output = {type, static_cast<BoolOperator>(*comparison), values[0], values[1]};
    return true;
}

}  // namespace

bool ParseValuePair(TableReader& in, int column, std::vector<ValuePair>& output) {
    // False can mean an empty pair or a failed record; IsSound tells them apart. Type 3 beside
    // "15%" appends 3 and 15.
    int type = in.FilteredInt(column);
    if (type == 0) return false;
    int value = in.FilteredInt(column + 1);
    if (!in.IsSound()) return false;
    output.push_back({type, value});
    return true;
}

bool ParseRequirement(TableReader& in, int column, EventRequirement& output) {
    // Clears what an earlier use left, so false always comes with an empty requirement.
    output = {};
    int type = in.FilteredInt(column);
    return type != 0 && ParseCondition(in, column, static_cast<RequirementType>(type), output);
}

bool ParseRequirement(TableReader& in, int column, std::vector<EventRequirement>& requirements) {
    EventRequirement requirement;
    if (!ParseRequirement(in, column, requirement)) return false;
    requirements.push_back(requirement);
    return true;
}

bool ParseEventRequirement(TableReader& in, int column, std::vector<EventRequirement>& requirements) {
    static const EnumParser<RequirementType> types;
    EventRequirement requirement;
    std::optional<RequirementType> type = types.TryParse(in.Text(column));
    // NoRequirement is turned away only after its condition is read, so with a readable operator a
    // missing value column still fails the record.
    if (!type || !ParseCondition(in, column, *type, requirement) || *type == RequirementType::NoRequirement) return false;
    requirements.push_back(requirement);
    return true;
}

bool ParseCharReward(TableReader& in, int column, std::vector<CharReward>& output) {
    // Unlike the type of a value pair, a missing type column here just means no reward.
    int type = in.TryInt(column).value_or(0);
    if (type == 0) return false;
    std::vector<int> values = in.IntList(column + 1);
    if (!in.IsSound()) return false;
    values.resize(2);
    output.push_back({static_cast<GameRewardType>(type), values[0], values[1]});
    return true;
}

bool ParseCharReward(TableReader& in, int column, CharReward& output) {
    output = {};
    std::optional<int> type = in.TryInt(column);
    if (!type) return false;
    std::vector<int> values = in.IntList(column + 1);
    // Two numbers such as "4~5" leave the output at zero without failing the record.
    if (values.size() != 1) return false;
    output = {static_cast<GameRewardType>(*type), values[0], 0};
    return true;
}

}  // namespace sorvane
