/*
 * Lists the pictures and sounds below a folder once, then loads each on first demand and keeps it
 * until nobody holds a handle. The constructor fills three members that belong together: paths_
 * and assets_ share one order, and byName_ maps lower-case names to an index in both. Find turns a
 * name into an asset for both loaders, and FreeUnused empties assets without removing them, so
 * they can be loaded again.
 */
#include "engine/AssetFolder.h"

#include <algorithm>
#include <fstream>
#include <optional>

#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace fs = std::filesystem;

namespace {

std::string WithoutEnding(const std::string& path) { return fs::path(path).replace_extension().generic_string(); }
// Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole path is returned.
std::string FileName(const std::string& path) { return path.substr(path.rfind('/') + 1); }

bool IsPicture(const fs::path& file) {
    const std::string ending = LowerCase(file.extension().string());
    return ending == ".png" || ending == ".jpg" || ending == ".jpeg";
}
bool IsSound(const fs::path& file) {
    const std::string ending = LowerCase(file.extension().string());
    return ending == ".ogg" || ending == ".wav";
}

// The size stands near the beginning, unless the file tells much about itself.
std::optional<Vector2> ReadSize(const fs::path& file) {
    std::string start(4096, '\0');
    std::ifstream stream(file, std::ios::binary);
    stream.read(start.data(), static_cast<std::streamsize>(start.size()));
    // A file shorter than 4096 bytes would otherwise leave zeros at the end.
    start.resize(static_cast<size_t>(stream.gcount()));
    const std::optional<Vector2> size = ReadPictureSize(start);
    return size ? size : ReadPictureSize(ReadFile(file).value_or(""));
}

}  // namespace

AssetFolder::AssetFolder(const fs::path& folder, Names names) : names_(names) {
    // With no such folder the lists stay empty and every lookup gives null.
    if (!fs::is_directory(folder)) return;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && (IsPicture(entry) || IsSound(entry)))
            paths_.push_back(entry.path().lexically_relative(folder).generic_string());
    // Directory order is unspecified; sorting makes it the same each time which file wins a shared
    // name.
    std::sort(paths_.begin(), paths_.end());

    const auto name = [this](std::string (*part)(const std::string&)) {
        // emplace keeps the first entry for a name. Of "a/coin.png" and "b/coin.png", "coin" means
        // the first.
        for (size_t i = 0; i < paths_.size(); ++i) byName_.emplace(LowerCase(part(paths_[i])), i);
    };
    if (names == Names::Paths) {
        name(WithoutEnding);
    } else {
        // Whole paths are entered first, so they beat mere file names: with "a/coin.png" and
        // "coin.png" in the folder, "coin.png" finds the second, though it sorts later.
        name([](const std::string& path) { return path; });
        name(FileName);
        name([](const std::string& path) { return WithoutEnding(FileName(path)); });
    }
    // Must follow the order of paths_, since byName_ holds indexes. The list doesn't grow
    // afterwards, so pointers from Find stay good.
    for (const std::string& path : paths_) assets_.push_back({folder / path, nullptr, nullptr});
}

AssetFolder::Asset* AssetFolder::Find(std::string_view name) {
    const std::string path = LowerCase(name);
    auto found = byName_.find(path);
    // Loosens the name step by step: "Old/Coin.jpg" is tried as "old/coin.jpg", "coin.jpg" and
    // then "coin", which can find a "coin.png" elsewhere.
    if (names_ == Names::AnyPart) {
        if (found == byName_.end()) found = byName_.find(FileName(path));
        if (found == byName_.end()) found = byName_.find(WithoutEnding(FileName(path)));
    }
    return found == byName_.end() ? nullptr : &assets_[found->second];
}

Ref<Sprite> AssetFolder::LoadSprite(std::string_view name) {
    Asset* asset = Find(name);
    if (!asset || !IsPicture(asset->File)) return nullptr;
    if (!asset->Sprite) {
        const std::optional<Vector2> size = ReadSize(asset->File);
        // A failure isn't remembered, so the next request reads the file and logs again.
        if (!size) {
            LogError(asset->File.string() + " is no picture");
            return nullptr;
        }
        asset->Sprite = std::make_unique<FileSprite>(asset->File, *size, waiting_);
    }
    return *asset->Sprite;
}

Ref<AudioClip> AssetFolder::LoadSound(std::string_view name) {
    Asset* asset = Find(name);
    if (!asset || !IsSound(asset->File)) return nullptr;
    if (!asset->Sound) {
        try {
            asset->Sound = std::make_unique<AudioClip>(asset->File.stem().string(), ReadFile(asset->File).value_or(""));
        } catch (const std::runtime_error& error) {
            LogError(asset->File.string() + ": " + error.what());
            return nullptr;
        }
    }
    return *asset->Sound;
}

bool AssetFolder::FreeUnused() {
    bool isEmpty = true;
    for (Asset& asset : assets_) {
        if (asset.Sprite && asset.Sprite->HandleCount() == 0) asset.Sprite.reset();
        if (asset.Sound && asset.Sound->HandleCount() == 0) asset.Sound.reset();
        // No early exit, because the remaining assets must still be freed after one is found in
        // use.
        isEmpty = isEmpty && !asset.Sprite && !asset.Sound;
    }
    return isEmpty;
}

}  // namespace sorvane
