#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"
#include "model/CharReward.h"
#include "model/EventRequirement.h"
#include "model/ValuePair.h"
#include "tables/CSVReader.h"
#include "tables/CsvRecords.h"

// What the parsers of all game tables share. Only the sources of this folder include it.

namespace sorvane {

// How a table speaks of the rows it leaves out.
struct ErrorFormat {
    // {0} the row, {1} the column, {2} the column's name; the reason follows. Empty: the table says nothing.
    std::string_view Line;
    // {0} the row; the text line on which the record ends follows. Empty: no second line.
    std::string_view SecondLine = {};
};

// Goes through the records of one part of a table and reads their cells by kind. A cell that cannot be
// read fails its record: from there on the record gives nothing but empty values, and no row.
class TableReader {
public:
    TableReader(std::string text, ErrorFormat format, const DroppedRowSink& dropped);

    // Goes to the next record, which is sound until one of its cells fails.
    bool Next();
    bool IsSound() const { return state_ == State::Sound; }
    // Records are counted from 1; the line of column titles is the first.
    int Row() const { return row_; }

    // These fail the record when it has no such column, and the numbers when the cell is no number.
    int Int(int column);
    float Float(int column);
    std::string_view Text(int column);
    // The first whole number in the text, or the fallback: "15%" gives 15.
    int FilteredInt(int column, int fallback = 0);
    // The same without a fallback: a text without digits fails the record.
    int NumberInText(int column);
    // The numbers between "~" marks.
    std::vector<int> IntList(int column);

    // These never fail.
    std::optional<int> TryInt(int column) const;
    std::optional<float> TryFloat(int column) const;
    std::string_view TryText(int column) const;  // empty when there is no such column

    // Gives up the record for a reason of the table's own; values fill its {0}, {1}...
    void Fail(std::string_view reason, std::initializer_list<std::string> values = {});
    // The same, where the table doesn't say a word about it. Also silences a cell that has failed.
    void Skip(std::string_view reason = {});

    // Names the column that is read next; a failure is reported with the column named last.
    void At(int column, std::string_view name) {
        if (IsSound()) column_ = column, columnName_ = name;
    }
    std::string_view ColumnName() const { return columnName_; }
    // For a table whose error lines say more of a column than its name.
    void NameColumnsBy(std::function<std::string(std::string_view name)> describe) { describeColumn_ = std::move(describe); }

private:
    enum class State { Sound, Failed, Skipped };

    const std::string_view* Cell(int column) const;
    void FailCell(int column, std::string_view kind);
    void ReportFailure() const;

    CsvRecords records_;
    ErrorFormat format_;
    const DroppedRowSink& dropped_;
    State state_ = State::Sound;
    int row_ = 0, column_ = 0;
    std::string_view columnName_;
    std::function<std::string(std::string_view)> describeColumn_;
    std::string reason_;
};

// The kinds of cells that span columns. True when the record names something; then it is in the output.

// A type and a number beside it. Type 0 is nothing.
bool ParseValuePair(TableReader& in, int column, std::vector<ValuePair>& output);
// Type, operator and one or two numbers.
bool ParseRequirement(TableReader& in, int column, EventRequirement& output);
bool ParseRequirement(TableReader& in, int column, std::vector<EventRequirement>& requirements);
// The same, with the type written as its name in any letter case or as its number.
bool ParseEventRequirement(TableReader& in, int column, std::vector<EventRequirement>& requirements);
// A type, and up to two numbers beside it. Type 0 is nothing.
bool ParseCharReward(TableReader& in, int column, std::vector<CharReward>& output);
// A type, 0 included, and exactly one number beside it; the output is all zero otherwise.
bool ParseCharReward(TableReader& in, int column, CharReward& output);

// One column of a table, or the first of a group of columns: its number, its name, and how it fills a row.
template <class Row>
struct Column {
    int Number;
    std::string_view Name;
    void (*Read)(TableReader& in, int column, Row& row);
};

// Fills a row from the current record, column after column in the order of the list. False when the record failed.
template <class Row, size_t N>
bool ReadColumns(TableReader& in, const Column<Row> (&columns)[N], Row& row) {
    for (const Column<Row>& column : columns) {
        in.At(column.Number, column.Name);
        column.Read(in, column.Number, row);
        if (!in.IsSound()) return false;
    }
    return true;
}

// The rows of a table in which every record is a row of its own.
template <class Row, size_t N>
std::vector<Row> ReadRows(std::string text, const Column<Row> (&columns)[N], ErrorFormat format, const DroppedRowSink& dropped) {
    std::vector<Row> rows;
    // Rows are large: moving them as the list grows would take longer than reading them.
    rows.reserve(std::min<size_t>(std::count(text.begin(), text.end(), '\n') + 1, text.size() / N + 1));
    TableReader in(std::move(text), format, dropped);
    while (in.Next())
        if (!ReadColumns(in, columns, rows.emplace_back())) rows.pop_back();
    return rows;
}

// The rows of a table that gathers several records into one, in the order in which their ids first came.
template <class Row>
std::vector<Row> TakeRows(OrderedMap<int, Row>& rowsByID) {
    std::vector<Row> rows;
    rows.reserve(rowsByID.size());
    for (auto it = rowsByID.begin(); it != rowsByID.end(); ++it) rows.push_back(std::move(it.value()));
    return rows;
}

// The readers that stand in lists of columns: Int<&BookData::Cost> reads a whole number into Cost. A
// member may be an enumeration, which takes any number, or a float.
namespace cell {

template <class Member>
void Set(Member& member, auto value) {
    member = static_cast<Member>(value);
}

template <auto member, class Row>
void Int(TableReader& in, int column, Row& row) {
    Set(row.*member, in.Int(column));
}

template <auto member, int fallback = 0, class Row>
void OptionalInt(TableReader& in, int column, Row& row) {
    Set(row.*member, in.TryInt(column).value_or(fallback));
}

template <auto member, int fallback = 0, class Row>
void FilteredInt(TableReader& in, int column, Row& row) {
    Set(row.*member, in.FilteredInt(column, fallback));
}

template <auto member, class Row>
void NumberInText(TableReader& in, int column, Row& row) {
    Set(row.*member, in.NumberInText(column));
}

template <auto member, class Row>
void Float(TableReader& in, int column, Row& row) {
    row.*member = in.Float(column);
}

template <auto member, class Row>
void OptionalFloat(TableReader& in, int column, Row& row) {
    row.*member = in.TryFloat(column).value_or(0.f);
}

template <auto member, class Row>
void Text(TableReader& in, int column, Row& row) {
    row.*member = in.Text(column);
}

// For a column that a table got later: older parts of the table lack it, and their rows stay.
template <auto member, class Row>
void OptionalText(TableReader& in, int column, Row& row) {
    row.*member = in.TryText(column);
}

template <auto member, class Row>
void IntList(TableReader& in, int column, Row& row) {
    row.*member = in.IntList(column);
}

// For members that keep their default when the record names nothing, and for lists that then don't grow.
template <auto member, class Row>
void Pair(TableReader& in, int column, Row& row) {
    ParseValuePair(in, column, row.*member);
}

template <auto member, class Row>
void Requirement(TableReader& in, int column, Row& row) {
    ParseRequirement(in, column, row.*member);
}

template <auto member, class Row>
void Reward(TableReader& in, int column, Row& row) {
    ParseCharReward(in, column, row.*member);
}

}  // namespace cell

}  // namespace sorvane
