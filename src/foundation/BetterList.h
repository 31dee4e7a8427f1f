#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

namespace sorvane {

// A list that is lenient about places that do not exist, and keeps its storage until Release, so that a
// reader can refill one list for every row.
template <class T>
class BetterList {
public:
    // Above 0 when the left element goes after the right one.
    using CompareFunc = std::function<int(const T& left, const T& right)>;

    int Count() const { return static_cast<int>(buffer_.size()); }
    size_t Capacity() const { return buffer_.capacity(); }
    T& operator[](int index) { return buffer_.at(index); }
    const T& operator[](int index) const { return buffer_.at(index); }
    auto begin() const { return buffer_.begin(); }
    auto end() const { return buffer_.end(); }
    const std::vector<T>& ToArray() const { return buffer_; }

    void Add(T item) {
        AllocateMore();
        buffer_.push_back(std::move(item));
    }
    // Appends when there is no element at the index.
    void Insert(int index, T item) {
        AllocateMore();
        buffer_.insert(Has(index) ? buffer_.begin() + index : buffer_.end(), std::move(item));
    }
    int IndexOf(const T& item) const {
        auto at = std::find(buffer_.begin(), buffer_.end(), item);
        return at == buffer_.end() ? -1 : static_cast<int>(at - buffer_.begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    bool Remove(const T& item) { return RemoveAt(IndexOf(item)); }
    bool RemoveAt(int index) {
        if (!Has(index)) return false;
        buffer_.erase(buffer_.begin() + index);
        return true;
    }
    // The last element, or an empty value.
    T Pop() {
        if (buffer_.empty()) return {};
        T last = std::move(buffer_.back());
        buffer_.pop_back();
        return last;
    }
    void Sort(const CompareFunc& comparer) {
        std::stable_sort(buffer_.begin(), buffer_.end(), [&](const T& left, const T& right) { return comparer(left, right) < 0; });
    }

    void Clear() { buffer_.clear(); }
    void Trim() { buffer_.shrink_to_fit(); }
    void Release() { buffer_ = {}; }

private:
    bool Has(int index) const { return index >= 0 && index < Count(); }
    void AllocateMore() {
        if (buffer_.size() == buffer_.capacity()) buffer_.reserve(std::max<size_t>(2 * buffer_.size(), 32));
    }

    std::vector<T> buffer_;
};

}  // namespace sorvane
