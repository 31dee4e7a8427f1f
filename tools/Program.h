#pragma once

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <initializer_list>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Log.h"

// What the game and its server have in common as programs.

namespace sorvane {

// What a program is called with: options with a value each ("--server localhost:5051"), and words in their order.
struct Arguments {
    // Throws std::invalid_argument for an option that is unknown or lacks its value, and for too many words.
    Arguments(int count, char** words, std::initializer_list<std::string_view> options, size_t mostWords) {
        for (int i = 1; i < count; ++i) {
            const std::string word = words[i];
            if (!word.starts_with('-')) {
                Words.push_back(word);
                continue;
            }
            if (std::ranges::find(options, word) == options.end()) throw std::invalid_argument("there is no option " + word);
            if (++i == count) throw std::invalid_argument(word + " needs a value");
            Options[word] = words[i];
        }
        if (Words.size() > mostWords) throw std::invalid_argument("put quotes around a name with blanks");
    }

    // Empty for one that isn't there.
    std::string Option(const std::string& name) const {
        const auto found = Options.find(name);
        return found == Options.end() ? "" : found->second;
    }
    std::string Word(size_t index, const std::string& otherwise) const { return index < Words.size() ? Words[index] : otherwise; }

    std::map<std::string, std::string> Options;
    std::vector<std::string> Words;
};

// A user's terminal tells what went wrong, and nothing else.
inline void ShowTrouble(LogLevel level, std::string_view text) {
    if (level != LogLevel::Info) std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}

}  // namespace sorvane
