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

class AssetFolder;

// A folder of pictures and sounds that is loaded and dropped as a whole. An asset is asked for by its
// path in the bundle, its file name, or its file name without ending, in any letter case.
class AssetBundle : public Tracked {
public:
    AssetBundle(std::string name, const std::filesystem::path& folder);
    ~AssetBundle() override;

    const std::string& Name() const { return name_; }
    // Paths in the bundle, in their order.
    const std::vector<std::string>& AssetNames() const;
    // None when it is missing or damaged.
    Ref<Sprite> LoadSprite(std::string_view name);
    Ref<AudioClip> LoadSound(std::string_view name);
    // The bundle is gone at once. With its contents, sprites and sounds taken from it read as none too.
    void Unload(bool withContents);

private:
    friend class Resources;

    std::string name_;
    std::unique_ptr<AssetFolder> assets_;
};

// Pictures and sounds that come with the game or from the web. It owns them; all others hold handles.
// A sprite has its size from the start, while its pixels are read and decoded in the background.
class Resources {
public:
    explicit Resources(const std::filesystem::path& content);
    ~Resources();

    // By path below content/pictures/ or content/sounds/, without ending and in any letter case:
    // "UISprites/Star". None when there is no such file. Sprites and sounds are named like their file.
    Ref<Sprite> LoadSprite(std::string_view path);
    Ref<AudioClip> LoadSound(std::string_view path);
    // Takes a picture over, such as one from the web.
    Ref<Sprite> Add(std::string name, Picture picture);

    // Opens a folder of content/bundles/ in the background; none when there is no such folder.
    void LoadBundle(const std::string& name, std::function<void(Ref<AssetBundle>)> done);

    // Drops what no handle points at.
    void FreeUnused();

private:
    friend class AssetBundle;
    struct Store;
    std::unique_ptr<Store> store_;
};

}  // namespace sorvane
