/*
 * Serves sprites and sounds by path and owns them, while callers hold handles that can read as
 * none. The store keeps the game's own pictures and sounds, sprites added at run time, open
 * bundles and the folders of bundles unloaded without their contents apart from each other.
 * FreeUnused goes through all of these; added sprites are also looked through at each Add, and a
 * bundle unloaded with its contents drops its folder at once.
 */
#include "engine/Resources.h"

#include <malloc.h>

#include <algorithm>

#include "engine/AssetFolder.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Look.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace fs = std::filesystem;

AssetBundle::AssetBundle(std::string name, const fs::path& folder)
    : name_(std::move(name)), assets_(std::make_unique<AssetFolder>(folder, AssetFolder::Names::AnyPart)) {}
AssetBundle::~AssetBundle() = default;

const std::vector<std::string>& AssetBundle::AssetNames() const { return assets_->Paths(); }
Ref<Sprite> AssetBundle::LoadSprite(std::string_view name) { return assets_->LoadSprite(name); }
Ref<AudioClip> AssetBundle::LoadSound(std::string_view name) { return assets_->LoadSound(name); }

struct Resources::Store {
    fs::path Bundles;
    AssetFolder Pictures, Sounds;
    std::vector<std::unique_ptr<Sprite>> Added;
    std::vector<std::shared_ptr<AssetBundle>> Open;
    std::vector<std::unique_ptr<AssetFolder>> Left;  // of bundles that went without their contents

    void FreeAdded() {
        std::erase_if(Added, [](const auto& sprite) { return sprite->HandleCount() == 0; });
    }
};

void AssetBundle::Unload(bool withContents) {
    Forget();
    Resources::Store& store = *TheEngine().Resources.store_;
    // What is still in use lives on in Left, and the reset below then finds nothing to destroy.
    if (!withContents) store.Left.push_back(std::move(assets_));
    assets_.reset();
    // Comes last, for the list may hold the last owner and this bundle is then deleted here; the
    // test compares addresses alone.
    std::erase_if(store.Open, [this](const auto& bundle) { return bundle.get() == this; });
}

namespace {

// Without content there is no folder, not even one that happens to be where the game was started.
fs::path FolderOf(const fs::path& content, const char* name) { return content.empty() ? content : content / name; }

}  // namespace

Resources::Resources(const fs::path& content)
    : store_(new Store{FolderOf(content, "bundles"),
                       {FolderOf(content, "pictures"), AssetFolder::Names::Paths},
                       {FolderOf(content, "sounds"), AssetFolder::Names::Paths},
                       {},
                       {},
                       {}}) {
    // Large pictures come and go, read by several threads: what they leave is given back, not kept for later.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_ARENA_MAX, 2);
}

Resources::~Resources() = default;

Ref<Sprite> Resources::LoadSprite(std::string_view path) {
    Ref<Sprite> sprite = store_->Pictures.LoadSprite(path);
    const Look::Frame* frame = sprite ? TheEngine().Layouts.Look().FrameOf(path) : nullptr;
    if (frame) sprite->SetBorder(frame->Border);
    return sprite;
}
Ref<AudioClip> Resources::LoadSound(std::string_view path) { return store_->Sounds.LoadSound(path); }

// Those that came before and are no longer held go, for they come again and again.
Ref<Sprite> Resources::Add(std::string name, Picture picture) {
    // Before the new sprite joins the list: nobody holds that one yet, so it would be freed at
    // once.
    store_->FreeAdded();
    store_->Added.push_back(std::make_unique<Sprite>(std::move(name), std::move(picture)));
    return *store_->Added.back();
}

void Resources::LoadBundle(const std::string& name, std::function<void(Ref<AssetBundle>)> done) {
    // The search works on its own copies of name and folder; the list of open bundles is changed
    // only in the function it returns.
    TheEngine().InBackground([this, name, done = std::move(done), folder = store_->Bundles]() -> std::function<void()> {
        std::shared_ptr<AssetBundle> bundle;
        if (fs::is_directory(folder))
            for (const fs::directory_entry& entry : fs::directory_iterator(folder))
                if (entry.is_directory() && LowerCase(entry.path().filename().string()) == LowerCase(name))
                    bundle = std::make_shared<AssetBundle>(name, entry.path());
        // Shares ownership of the bundle until done has returned, so done may unload it. When no
        // folder matched, done gets none.
        return [this, bundle, done] {
            if (bundle) store_->Open.push_back(bundle);
            if (done) done(bundle.get());
        };
    });
}

void Resources::FreeUnused() {
    store_->Pictures.FreeUnused();
    store_->Sounds.FreeUnused();
    for (const auto& bundle : store_->Open) bundle->assets_->FreeUnused();
    // A folder left behind goes as soon as its FreeUnused returns true, while an open bundle stays
    // listed.
    std::erase_if(store_->Left, [](const auto& assets) { return assets->FreeUnused(); });
    store_->FreeAdded();
}

}  // namespace sorvane
