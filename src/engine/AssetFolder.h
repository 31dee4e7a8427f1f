#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/AudioClip.h"
#include "engine/FileSprite.h"

namespace sorvane {

// The pictures and sounds below a folder, and what was loaded of them. Names are looked up in the list
// of its files, in any letter case, so that none leads out of it. Made on any thread, used on the main one.
class AssetFolder {
public:
    enum class Names {
        Paths,    // without ending
        AnyPart,  // the whole path, the file name, or that without ending
    };

    AssetFolder(const std::filesystem::path& folder, Names names);

    // In their order.
    const std::vector<std::string>& Paths() const { return paths_; }
    Ref<Sprite> LoadSprite(std::string_view name);
    Ref<AudioClip> LoadSound(std::string_view name);
    // Drops what no handle points at; true when nothing is left.
    bool FreeUnused();

private:
    struct Asset {
        std::filesystem::path File;
        std::unique_ptr<sorvane::Sprite> Sprite;
        std::unique_ptr<AudioClip> Sound;
    };
    Asset* Find(std::string_view name);

    Names names_;
    std::vector<std::string> paths_;
    std::vector<Asset> assets_;
    std::unordered_map<std::string, size_t> byName_;
    std::shared_ptr<FileSprite::Queue> waiting_ = std::make_shared<FileSprite::Queue>();
};

}  // namespace sorvane
