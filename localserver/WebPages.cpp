#include "localserver/WebPages.h"

#include <algorithm>
#include <vector>

#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Record.h"
#include "foundation/StringExtension.h"

namespace sorvane::localserver {

namespace {

constexpr std::string_view kBanners = "Banners";

struct BannerList {
    int count = 0;
    std::vector<std::string> Path;
};
const RecordInfo& RecordOf(const BannerList*) {
    using R = BannerList;
    static const RecordInfo info = Record<R>("BannerList", {{"count", &R::count}, {"Path", &R::Path}});
    return info;
}

std::string Reply(std::string_view status, std::string_view type, std::string_view body) {
    std::string reply = "HTTP/1.1 ";
    reply.append(status).append("\r\nContent-Type: ").append(type).append("\r\nContent-Length: ");
    reply += ToText(static_cast<int64_t>(body.size())) + "\r\nConnection: close\r\n\r\n";
    return reply.append(body);
}

std::string_view TypeOfFile(std::string_view path) {
    if (path.ends_with(".png")) return "image/png";
    return path.ends_with(".css") ? "text/css" : "text/html; charset=utf-8";
}

// The value of a field in the query of an address.
std::string_view Field(std::string_view query, std::string_view name) {
    for (std::string_view field : StringExtension::SplitAt(query, '&'))
        if (field.starts_with(name) && field.substr(name.size()).starts_with('=')) return field.substr(name.size() + 1);
    return "";
}

}  // namespace

std::string WebPages::Answer(std::string_view request, int port) const {
    try {
        return AnswerOrThrow(request, port);
    } catch (const std::exception& error) {
        LogWarning(std::string("A web page failed: ") + error.what());
        return Reply("500 Internal Server Error", "text/plain", "This page can't be shown.");
    }
}

std::string WebPages::AnswerOrThrow(std::string_view request, int port) const {
    const std::string_view line = request.substr(0, request.find('\r'));
    const auto words = StringExtension::SplitAt(line, ' ');
    const std::string_view target = words.size() > 1 ? words[1] : "";
    const size_t question = std::min(target.find('?'), target.size());
    const std::string_view path = target.substr(0, question), query = target.substr(std::min(question + 1, target.size()));
    if (!Field(query, "Type").empty()) return Reply("200 OK", "application/json", ListBanners(query, port));
    const std::optional<std::string> file = Find(path);
    return file ? Reply("200 OK", TypeOfFile(path), *file) : Reply("404 Not Found", "text/plain", "There is no such page.");
}

std::string WebPages::ListBanners(std::string_view query, int port) const {
    constexpr std::string_view kinds[] = {"main", "shop", "draw", "pvp", "pack"};
    const int type = ParseInt(Field(query, "Type")).value_or(-1);
    const std::string_view region = Field(query, "Region");
    const std::string language = region == "cn" ? "CN" : region == "en" ? "EN" : "ZH";
    BannerList list;
    const std::filesystem::path drawings = content_ / "artwork" / kBanners;
    if (type >= 0 && type < std::ssize(kinds) && std::filesystem::is_directory(drawings))
        for (const auto& file : std::filesystem::directory_iterator(drawings)) {
            const std::string name = file.path().stem().string();
            if (name.starts_with(std::string(kinds[type]) + "L"))
                list.Path.push_back("http://127.0.0.1:" + ToText(port) + "/" + std::string(kBanners) + "/" +
                                    StringExtension::Replace(name, "{}", language) + ".png");
        }
    std::ranges::sort(list.Path);
    list.count = static_cast<int>(list.Path.size());
    return ToJson(list);
}

std::optional<std::string> WebPages::Find(std::string_view path) const {
    if (!path.starts_with('/')) return std::nullopt;
    std::filesystem::path inside;
    for (std::string_view name : StringExtension::SplitAt(path.substr(1), '/')) {
        if (!IsBareFileName(name)) return std::nullopt;
        inside /= name;
    }
    const std::filesystem::path file = content_ / (*inside.begin() == kBanners ? "pictures" : "web") / inside;
    std::error_code error;  // as of a name that is too long
    return std::filesystem::is_regular_file(file, error) ? ReadFile(file) : std::nullopt;
}

}  // namespace sorvane::localserver
