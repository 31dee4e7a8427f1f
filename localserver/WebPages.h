#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace sorvane::localserver {

// What the game looks up on the web: the banners with their list, and the announcement. Banners are the drawings of
// content/artwork/Banners/, whose names tell what each is for and when, with "{}" for the language; all else is a file of content/web/.
class WebPages {
public:
    explicit WebPages(std::filesystem::path contentFolder) : content_(std::move(contentFolder)) {}

    // The answer to a GET request, with its header. Links lead back to this port.
    std::string Answer(std::string_view request, int port) const;

private:
    std::string AnswerOrThrow(std::string_view request, int port) const;
    std::string ListBanners(std::string_view query, int port) const;
    std::optional<std::string> Find(std::string_view path) const;

    std::filesystem::path content_;
};

}  // namespace sorvane::localserver
