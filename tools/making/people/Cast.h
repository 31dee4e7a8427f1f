#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>

// Who looks how: content/artwork/People.txt, and for everybody else in the game tables some rules.
namespace people {

class Cast {
public:
    explicit Cast(const std::filesystem::path& content);

    // The words for `Figure`; those of a stranger for an id that nobody has.
    std::string Words(int id) const;
    // Every picture of a person that the game can ask for.
    const std::set<int>& Ids() const { return ids_; }
    // Those whom a player raises.
    const std::set<int>& Raised() const { return raised_; }

private:
    std::map<int, std::string> words_;
    std::set<int> ids_, raised_;
};

}  // namespace people
