/*
 * Keeps up to N values in an array inside the object, with size_ marking how many of them count.
 * Adding to a full list or reading at or past size_ throws RuleError. Places past size_ may still
 * hold old values, which iteration, contains and comparison do not reach.
 */
#pragma once

#include <array>
#include <cstddef>
#include <initializer_list>

#include "foundation/RuleError.h"

namespace sorvane {

// A list of at most N small values that lives where it stands. Battles make thousands of them: board slots,
// the stats of an effect.
template <class T, size_t N>
class ShortList {
public:
    constexpr ShortList() = default;
    constexpr ShortList(std::initializer_list<T> values) {
        for (const T& value : values) push_back(value);
    }

    constexpr void push_back(const T& value) {
        if (size_ == N) throw RuleError("Short list is full");
        values_[size_++] = value;
    }
    // Moves each later value one place down, so the order is kept: taking 5 out of 3, 5, 8 leaves
    // 3, 8. The position must point at a stored value, so end() is not allowed.
    constexpr void erase(const T* position) {
        for (T* item = begin() + (position - begin()); item + 1 != end(); ++item) *item = item[1];
        --size_;
    }
    // Takes the value at an index out of the list.
    constexpr T TakeAt(size_t index) {
        // Copied out first, because erase writes the next value over this place.
        T value = at(index);
        erase(begin() + index);
        return value;
    }
    constexpr void clear() { size_ = 0; }

    constexpr const T& at(size_t index) const {
        if (index >= size_) throw RuleError("Short list index out of range");
        return values_[index];
    }
    constexpr const T& operator[](size_t index) const { return at(index); }
    constexpr size_t size() const { return size_; }
    constexpr bool empty() const { return size_ == 0; }
    constexpr T* begin() { return values_.data(); }
    constexpr T* end() { return values_.data() + size_; }
    constexpr const T* begin() const { return values_.data(); }
    constexpr const T* end() const { return values_.data() + size_; }

    constexpr bool contains(const T& value) const {
        for (const T& item : *this)
            if (item == value) return true;
        return false;
    }
    constexpr bool operator==(const ShortList& other) const {
        if (size_ != other.size_) return false;
        for (size_t i = 0; i < size_; ++i)
            if (!(values_[i] == other.values_[i])) return false;
        return true;
    }

private:
    std::array<T, N> values_{};
    size_t size_ = 0;
};

}  // namespace sorvane
