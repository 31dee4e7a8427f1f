#pragma once

#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace sorvane {

// One pool of reusable objects for each type. It does not reset them: whoever releases an object empties it
// first. Safe from any thread.
template <class T>
class ObjectPool {
public:
    // The object released last, or a new one.
    static std::unique_ptr<T> Claim() {
        {
            std::lock_guard lock(gate_);
            if (!pool_.empty()) {
                std::unique_ptr<T> object = std::move(pool_.back());
                pool_.pop_back();
                return object;
            }
        }
        return std::make_unique<T>();
    }
    static void Release(std::unique_ptr<T> object) {
        if (!object) return;
        std::lock_guard lock(gate_);
        pool_.push_back(std::move(object));
    }
    // Afterwards the pool holds at least this many.
    static void Warmup(int count) {
        std::vector<std::unique_ptr<T>> claimed;
        for (int i = 0; i < count; ++i) claimed.push_back(Claim());
        for (std::unique_ptr<T>& object : claimed) Release(std::move(object));
    }
    static void Clear() {
        std::lock_guard lock(gate_);
        pool_.clear();
    }
    static int GetSize() {
        std::lock_guard lock(gate_);
        return static_cast<int>(pool_.size());
    }

private:
    inline static std::mutex gate_;
    inline static std::vector<std::unique_ptr<T>> pool_;
};

}  // namespace sorvane
