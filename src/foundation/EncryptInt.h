#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>

#include "foundation/Rounding.h"
#include "foundation/UnseededRandom.h"

namespace sorvane {

// A number that lies in memory twice, plain and masked. A change made from outside to one of them alone
// raises a flag at the next read, and reading goes on with the masked one. Otherwise it behaves like a
// number. Main thread only.
template <class T, class Form>
class Obscured {
public:
    Obscured(T value = 0) : mask_(Form::kMasksAtOnce ? GetRandomOffset() : 0) { Set(value); }

    operator T() const { return Get(); }
    T Get() const {
        Check();
        return Form::Decode(encrypted_ ^ mask_);
    }
    void Set(T value) {
        plain_ = Form::Encode(value);
        encrypted_ = plain_ ^ mask_;
    }
    // The plain copy, unchecked.
    T DisplayValue() const { return Form::Decode(plain_); }

    // Has any value of this type ever been found changed?
    static bool Change() { return change_; }
    // Has this one?
    bool Check() const {
        bool differs = plain_ != (encrypted_ ^ mask_);
        change_ = change_ || differs;
        return differs;
    }
    // Restores the plain copy from the masked one, under a new mask every other time.
    void Reset() {
        plain_ = encrypted_ ^ mask_;
        if (random_.Next(0, 2) == 0) mask_ = GetRandomOffset();
        encrypted_ = plain_ ^ mask_;
    }

    void Inc(T add) { Set(Get() + add); }
    void Dec(T sub) { Set(Get() - sub); }
    Obscured& operator++() { return Inc(1), *this; }
    Obscured& operator--() { return Dec(1), *this; }

private:
    static int32_t GetRandomOffset() { return random_.Next(1 << 24, INT32_MAX); }

    inline static UnseededRandom random_;
    inline static bool change_ = false;

    int32_t mask_, plain_ = 0, encrypted_ = 0;
};

struct WholeForm {
    static constexpr bool kMasksAtOnce = true;
    static int32_t Encode(int32_t value) { return value; }
    static int32_t Decode(int32_t stored) { return stored; }
};

// Five decimal places, up to about 21474.
struct FractionForm {
    static constexpr bool kMasksAtOnce = false;
    static int32_t Encode(float value) { return RoundHalfToEven(value * 100000.f); }
    static float Decode(int32_t stored) { return static_cast<float>(stored) * 0.00001f; }
};

using EncryptInt = Obscured<int32_t, WholeForm>;
using EncryptFloat = Obscured<float, FractionForm>;

template <class A, class B>
concept HasEncryptInt = (std::same_as<A, EncryptInt> && (std::same_as<B, EncryptInt> || std::same_as<B, int32_t>)) ||
                        (std::same_as<A, int32_t> && std::same_as<B, EncryptInt>);

// Division of whole numbers has a result for every divisor: 0 for x / 0, and x for x % 0.
template <class A, class B>
requires HasEncryptInt<A, B> int32_t operator/(const A& a, const B& b) {
    int64_t dividend = int32_t{a};
    int32_t divisor = b;
    return divisor == 0 ? 0 : static_cast<int32_t>(dividend / divisor);
}
template <class A, class B>
requires HasEncryptInt<A, B> int32_t operator%(const A& a, const B& b) {
    int64_t dividend = int32_t{a};
    int32_t divisor = b;
    return static_cast<int32_t>(divisor == 0 ? dividend : dividend % divisor);
}
inline float operator%(const EncryptFloat& a, float b) { return std::fmod(a.Get(), b); }

}  // namespace sorvane
