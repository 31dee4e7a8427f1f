#pragma once

#include <span>

namespace making {

struct NamedSign {
    const char *Name, *Shapes;
};

// The signs by family; FindSign looks through them all.
std::span<const NamedSign> SignsOfFood();
std::span<const NamedSign> SignsOfFighting();
std::span<const NamedSign> SignsOfWork();
std::span<const NamedSign> SignsOfHome();
std::span<const NamedSign> SignsOfNature();

}  // namespace making
