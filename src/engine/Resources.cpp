#include "engine/Resources.h"

#include <unordered_map>

#include "foundation/Files.h"
#include "foundation/Log.h"

namespace sorvane {

namespace fs = std::filesystem;

namespace {

std::string LowerCase(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
    return text;
}

// The files below a folder by their path without ending, in lower case.
std::unordered_map<std::string, fs::path> ListFiles(const fs::path& folder) {
    std::unordered_map<std::string, fs::path> files;
    if (!fs::is_directory(folder)) return files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files[LowerCase(entry.path().lexically_relative(folder).replace_extension().generic_string())] = entry.path();
    return files;
}

}  // namespace

struct Resources::Store {
    std::unordered_map<std::string, fs::path> PictureFiles;
    std::unordered_map<std::string, std::unique_ptr<Sprite>> Sprites;  // by path
    std::vector<std::unique_ptr<Sprite>> Added;
};

Resources::Resources(fs::path content) : store_(std::make_unique<Store>()) {
    if (!content.empty()) store_->PictureFiles = ListFiles(content / "pictures");
}

Resources::~Resources() = default;

Ref<Sprite> Resources::LoadSprite(std::string_view path) {
    const std::string key = LowerCase(std::string(path));
    if (auto loaded = store_->Sprites.find(key); loaded != store_->Sprites.end()) return *loaded->second;
    const auto file = store_->PictureFiles.find(key);
    if (file == store_->PictureFiles.end()) return nullptr;
    std::optional<Picture> picture = DecodePicture(ReadFile(file->second).value_or(""));
    if (!picture) {
        LogError(file->second.string() + " is no picture");
        return nullptr;
    }
    return *(store_->Sprites[key] = std::make_unique<Sprite>(std::string(path), std::move(*picture)));
}

Ref<Sprite> Resources::Add(std::string name, Picture picture) {
    store_->Added.push_back(std::make_unique<Sprite>(std::move(name), std::move(picture)));
    return *store_->Added.back();
}

void Resources::FreeUnused() {
    std::erase_if(store_->Sprites, [](const auto& entry) { return entry.second->HandleCount() == 0; });
    std::erase_if(store_->Added, [](const auto& sprite) { return sprite->HandleCount() == 0; });
}

}  // namespace sorvane
