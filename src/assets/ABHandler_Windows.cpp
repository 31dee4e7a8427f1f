/*
 * Opens bundles through the engine's resources and shares each result among those who ask for the
 * same name. LoadBundle keeps one entry per name, OnLoaded settles it, and AnswerAll hands the
 * outcome to the callbacks in the order they came. UnloadBundle forgets the entry, after which the
 * name can be loaded anew.
 */
#include "assets/ABHandler_Windows.h"

#include "engine/Engine.h"
#include "foundation/Log.h"

namespace sorvane {

void ABHandler_Windows::LoadBundle(const std::string& bundleName, Then<Ref<AssetBundle>> callback) {
    if (const std::shared_ptr<AssetBundleEntry>* known = Find(BundleDict, bundleName)) {
        AssetBundleEntry& entry = **known;
        // Loaded and LoadFail are both answered at once, the latter with no bundle.
        if (entry.LoadState == AssetBundleEntry::State::Loading)
            entry.OnLoadRequestQueue.push_back(std::move(callback));
        else
            Run(std::move(callback), entry.bundle);
        return;
    }
    const auto entry = std::make_shared<AssetBundleEntry>();
    entry->OnLoadRequestQueue.push_back(std::move(callback));
    // Filed before the load starts, so further requests find it and join its queue. The map owns
    // the entry; the load holds only a weak pointer.
    BundleDict[bundleName] = entry;
    // The entry is gone when the bundle was unloaded meanwhile, or this handler with its loader.
    TheEngine().Resources.LoadBundle(bundleName, [bundleName, waiting = std::weak_ptr(entry)](Ref<AssetBundle> bundle) {
        if (const auto entry = waiting.lock())
            OnLoaded(bundleName, *entry, bundle);
        else if (bundle)
            bundle->Unload(true);
    });
}

void ABHandler_Windows::OnLoaded(const std::string& assetID, AssetBundleEntry& entry, Ref<AssetBundle> bundle) {
    if (bundle)
        LogInfo("Load Bundle success");
    else
        LogError("Unable to load  asset. Path: bundles/" + assetID + " AssetID " + assetID);
    entry.bundle = bundle;
    // Set before the answers, so a callback that asks again is served directly.
    entry.LoadState = bundle ? AssetBundleEntry::State::Loaded : AssetBundleEntry::State::LoadFail;
    AnswerAll(entry);
}

void ABHandler_Windows::AnswerAll(AssetBundleEntry& entry) {
    while (!entry.OnLoadRequestQueue.empty()) {
        // Taken off the queue before it runs, so none runs twice when a callback unloads this
        // bundle and AnswerAll is entered again.
        const Then<Ref<AssetBundle>> callback = std::move(entry.OnLoadRequestQueue.front());
        entry.OnLoadRequestQueue.pop_front();
        Run(callback, entry.bundle);
    }
}

void ABHandler_Windows::UnloadBundle(const std::string& assetID, bool removeLoadedContent) {
    const auto found = BundleDict.find(assetID);
    if (found == BundleDict.end()) return;
    const std::shared_ptr<AssetBundleEntry> entry = found->second;
    BundleDict.erase(found);
    if (entry->bundle) entry->bundle->Unload(removeLoadedContent);
    AnswerAll(*entry);  // with none: who still waits for the load
}

}  // namespace sorvane
