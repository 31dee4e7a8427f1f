#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Drawing.h"

namespace people {

// What one person looks like: "hair:bob/black top:suit/navy/red pose:guard". A part is its kind and up to
// two colours; a person lacks the parts that are not named.
class Look {
public:
    struct Part {
        std::string Kind;
        Tint First, Second;
        bool Is(std::string_view kind) const { return Kind == kind; }
        explicit operator bool() const { return !Kind.empty(); }
    };

    Look() = default;
    explicit Look(std::string_view words);
    // Later words take the place of earlier ones.
    void Add(std::string_view words);
    const Part& operator[](std::string_view name) const;

private:
    std::map<std::string, Part, std::less<>> parts_;
};

}  // namespace people
