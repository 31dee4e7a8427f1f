#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace sorvane {

class UIElement;
template <class T>
class Slots;

// What a layout calls a widget, a list or an action is a number to the game, made of the letters and far above those that
// are counted. So a name is the same slot wherever it stands.
constexpr int NumberOfName(std::string_view name) {
    uint32_t number = 2166136261u;
    for (const char letter : name) number = (number ^ static_cast<uint8_t>(letter)) * 16777619u;
    return static_cast<int>(number >> 3 | 1u << 30);
}
constexpr bool IsName(int number) { return number >= 1 << 30; }

// For log lines: the name that a layout gave, "Star+2" for the third of several, or the number of what has none.
std::string NameOfNumber(int number);
void KeepName(std::string_view name);

// The place of a widget in its element, and of what kind it is. The build writes those that a layout names into its header,
// layouts/UIPrefabs/MailEntry.h:
//     row[MailEntry::Title].SetText(mail.Title);
template <class T>
struct Slot {
    constexpr Slot(Slots<T> UIElement::*list, int number) : List(list), Number(number) {}
    constexpr Slot(Slots<T> UIElement::*list, std::string_view name) : Slot(list, NumberOfName(name)) {}
    // Of several that a layout made from one tag.
    constexpr Slot operator+(int index) const { return {List, Number + index}; }

    Slots<T> UIElement::*List;
    int Number;
};

// The same for a list of elements: page[AbilityTab::Rows][i].
struct ListSlot {
    constexpr explicit ListSlot(int number) : Number(number) {}
    constexpr explicit ListSlot(std::string_view name) : Number(NumberOfName(name)) {}

    int Number;
};

}  // namespace sorvane
