/*
 * Draws random character names from word lists and finds which entry of a list occurs in a text.
 */
#include "model/PlayerNameDB.h"

#include "foundation/UnseededRandom.h"

namespace sorvane {

std::string PlayerNameDB::GetName(bool isMale, LanguageE language, UnseededRandom& random) const {
    // Any language but ZH draws from the simplified lists.
    const bool traditional = language == LanguageE::ZH;
    const auto& surnames = traditional ? Surnames : Surnames_CN;
    const auto& names = traditional ? (isMale ? MaleNames : FemaleNames) : (isMale ? MaleNames_CN : FemaleNames_CN);
    std::string name;
    for (const auto* parts : {&surnames, &names}) {
        if (!parts->empty()) name += (*parts)[static_cast<size_t>(random.Next(0, static_cast<int>(parts->size())))];
    }
    return name;
}

int PlayerNameDB::FindMatchIndex(std::string_view input, const std::vector<std::string>& checkList) {
    // List order decides between several matches. An empty entry occurs in any input.
    for (size_t i = 0; i < checkList.size(); ++i) {
        if (input.find(checkList[i]) != std::string_view::npos) return static_cast<int>(i);
    }
    return -1;
}

}  // namespace sorvane
