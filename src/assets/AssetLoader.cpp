/*
 * Passes requests for bundles on to the installed handler, and can write a bundle's contents to
 * the log.
 */
#include "assets/AssetLoader.h"

#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

void AssetLoader::LoadAssetBundle(const std::string& assetID, Then<Ref<AssetBundle>> callback) {
    // Without a handler the callback still runs, with null, so the caller isn't left waiting.
    if (CurrentHandler)
        CurrentHandler->LoadBundle(assetID, std::move(callback));
    else
        Run(std::move(callback), nullptr);
}

void AssetLoader::UnloadBundle(const std::string& assetID, bool removeLoadedContent) {
    if (CurrentHandler) CurrentHandler->UnloadBundle(assetID, removeLoadedContent);
}

void AssetLoader::LogAssetBundleContent(const AssetBundle* bundle) {
    if (!bundle) {
        LogInfo("Null Bundle");
        return;
    }
    // Builds one log entry: the name and count first, then one asset per line.
    std::string text = bundle->Name() + " contains " + ToText(static_cast<int>(bundle->AssetNames().size())) + " files:";
    for (const std::string& name : bundle->AssetNames()) text += "\n" + name;
    LogInfo(text);
}

}  // namespace sorvane
