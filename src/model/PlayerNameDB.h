#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "model/LanguageE.h"

namespace sorvane {

class UnseededRandom;

// The parts of random character names, longest first, in traditional and in simplified Chinese.
struct PlayerNameDB {
    std::vector<std::string> Surnames;
    std::vector<std::string> MaleNames;
    std::vector<std::string> FemaleNames;
    std::vector<std::string> Surnames_CN;
    std::vector<std::string> MaleNames_CN;
    std::vector<std::string> FemaleNames_CN;

    // A surname with a given name. A list without entries gives an empty part.
    std::string GetName(bool isMale, LanguageE language, UnseededRandom& random) const;

    // Names are the same text in every language.
    static std::string CovertName(std::string source, LanguageE, bool /*IsMale*/) { return source; }

    // The first entry that occurs in the input, or -1.
    static int FindMatchIndex(std::string_view input, const std::vector<std::string>& checkList);
};

}  // namespace sorvane
