/*
 * Writes client actions and their value updates as text and reads them back. The text is nested:
 * an action is five pieces between marks, and one of these is a JSON list of strings, each an
 * update with its own kind of mark. Writing and reading must agree on the order of the pieces. A
 * malformed action gives no result at all, while a malformed update is only left out.
 */
#include "model/ClientAction.h"

#include <array>

#include "foundation/Json.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

// The two marks must differ, because updates sit inside a piece of an action and splitting the
// action would otherwise cut them apart.
constexpr std::string_view kActionMark = "\u25BC";
constexpr std::string_view kUpdateMark = "\u25B2";

// The first pieces of a text between marks; fewer when the text has fewer. The last one ends at its mark too.
template <size_t Most>
std::pair<std::array<std::string_view, Most>, size_t> Split(std::string_view text, std::string_view mark) {
    // Pieces that are not found stay empty, so callers may parse them before they look at the
    // count. The pieces point into the caller's text and must not outlive it.
    std::array<std::string_view, Most> pieces;
    size_t count = 0;
    while (count < Most) {
        size_t end = text.find(mark);
        pieces[count++] = text.substr(0, end);
        if (end == std::string_view::npos) break;
        // The mark is longer than one byte, so its own size is skipped.
        text.remove_prefix(end + mark.size());
    }
    return {pieces, count};
}

// A JSON list; none for the empty text and for null.
template <class T>
std::optional<std::vector<T>> ReadList(std::string_view text) {
    auto list = FromJson<std::optional<std::vector<T>>>(text);
    return list ? *list : std::nullopt;
}

bool IsNumberPair(CharValues type) {
    return type == CharValues::UnlockKey || type == CharValues::Affection || type == CharValues::UnlockKeySet;
}

}  // namespace

std::string ValueUpdate::ToDataString() const {
    std::string text = ToText(static_cast<int>(Type));
    text += kUpdateMark;
    text += ToText(Value);
    // Written even when no extra data follows, so the text always has a third piece, which may be
    // empty.
    text += kUpdateMark;
    if (auto* numbers = std::get_if<std::vector<int>>(&ObjectValue); numbers && IsNumberPair(Type)) text += ToJson(*numbers);
    if (auto* pairs = std::get_if<std::vector<ValuePair>>(&ObjectValue); pairs && Type == CharValues::ExpenseEntries)
        text += ToJson(*pairs);
    return text;
}

std::optional<ValueUpdate> ValueUpdate::ParseDataString(std::string_view text) {
    auto [pieces, count] = Split<3>(text, kUpdateMark);
    std::optional<int> type = ParseInt(pieces[0]), value = ParseInt(pieces[1]);
    if (count < 2 || !type || !value) return std::nullopt;
    ValueUpdate update{static_cast<CharValues>(*type), *value, {}};
    if (IsNumberPair(update.Type)) {
        if (count < 3) return std::nullopt;
        update.ObjectValue = ReadList<int>(pieces[2]).value_or(std::vector<int>{-1, 0});
    } else if (update.Type == CharValues::ExpenseEntries) {
        if (count < 3) return std::nullopt;
        update.ObjectValue = ReadList<ValuePair>(pieces[2]).value_or(std::vector<ValuePair>{});
    }
    return update;
}

std::string ClientAction::ToDataString() const {
    std::vector<std::string> updates;
    for (const ValueUpdate& update : ValueUpdates) updates.push_back(update.ToDataString());
    std::string text = ToText(static_cast<int>(Type));
    // This order is the one in which ParseDataString reads the pieces by index.
    for (const std::string& piece :
         {ToText(static_cast<int>(ActionAnimationID)), ToJson(updates), ToText(static_cast<int>(SceneChange)), ToJson(IntValues)}) {
        text += kActionMark;
        text += piece;
    }
    return text;
}

std::optional<ClientAction> ClientAction::ParseDataString(std::string_view text) {
    auto [pieces, count] = Split<5>(text, kActionMark);
    std::optional<int> type = ParseInt(pieces[0]), animation = ParseInt(pieces[1]);
    if (count < 5 || !type || !animation) return std::nullopt;
    std::optional<std::vector<std::string>> updates = ReadList<std::string>(pieces[2]);
    std::optional<int> scene = ParseInt(pieces[3]);
    if (!updates || !scene) return std::nullopt;
    std::optional<std::vector<int>> numbers = ReadList<int>(pieces[4]);
    if (!numbers) return std::nullopt;
    ClientAction action{static_cast<ClientActionType>(*type),
                        static_cast<ActionAnimClip>(*animation),
                        {},
                        static_cast<SceneChangeAction>(*scene),
                        *numbers};
    // One unreadable update does not cost the action its others.
    for (const std::string& piece : *updates)
        if (std::optional<ValueUpdate> update = ValueUpdate::ParseDataString(piece)) action.ValueUpdates.push_back(*update);
    return action;
}

}  // namespace sorvane
