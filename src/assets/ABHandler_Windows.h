#pragma once

#include <deque>

#include "assets/AssetLoader.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

// Opens the bundles that come with the game. Each is read once, however many ask for it; one that can't be read is not
// tried again until it is unloaded.
class ABHandler_Windows : public IAssetBundleHandler {
public:
    void LoadBundle(const std::string& bundleName, Then<Ref<AssetBundle>> callback) override;
    void UnloadBundle(const std::string& assetID, bool removeLoadedContent) override;

private:
    struct AssetBundleEntry {
        enum class State { Loading, Loaded, LoadFail };

        Ref<AssetBundle> bundle;
        State LoadState = State::Loading;
        std::deque<Then<Ref<AssetBundle>>> OnLoadRequestQueue;
    };
    static void OnLoaded(const std::string& assetID, AssetBundleEntry& entry, Ref<AssetBundle> bundle);
    static void AnswerAll(AssetBundleEntry& entry);

    OrderedMap<std::string, std::shared_ptr<AssetBundleEntry>> BundleDict;
};

}  // namespace sorvane
