#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/AudioClip.h"
#include "engine/Sprite.h"

namespace sorvane {

// A folder of pictures and sounds that is loaded and dropped as a whole. An asset is asked for by its
// path in the bundle, its file name, or its file name without ending, in any letter case.
class AssetBundle : public Tracked {
public:
    const std::string& Name() const { return name_; }
    const std::vector<std::string>& AssetNames() const { return assetNames_; }
    // None when it is missing or damaged.
    Ref<Sprite> LoadSprite(std::string_view name);
    Ref<AudioClip> LoadSound(std::string_view name);
    std::vector<Ref<Sprite>> LoadAllSprites();
    // With its contents, sprites and sounds taken from it read as none.
    void Unload(bool withContents);

private:
    friend class Resources;

    std::string name_;
    std::vector<std::string> assetNames_;
};

// Pictures and sounds that come with the game or from the web. It owns them; all others hold handles.
class Resources {
public:
    explicit Resources(std::filesystem::path content);
    ~Resources();

    // By path below content/pictures/ or content/sounds/, without ending and in any letter case:
    // "UISprites/Star". None when there is no such file. Pixels are decoded in the background.
    Ref<Sprite> LoadSprite(std::string_view path);
    Ref<AudioClip> LoadSound(std::string_view path);
    // Takes a picture over, such as one from the web.
    Ref<Sprite> Add(std::string name, Picture picture);

    // Reads a bundle in the background; none when it cannot be read. Progress runs from 0 to 1.
    void LoadBundle(const std::string& name, std::function<void(Ref<AssetBundle>)> done, std::function<void(float)> progress = {});

    // Drops what no handle points at.
    void FreeUnused();

private:
    struct Store;
    std::unique_ptr<Store> store_;
};

}  // namespace sorvane
