#include "assets/AssetLoader.h"

#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

void AssetLoader::LoadAssetBundle(const std::string& AssetID, Then<Ref<AssetBundle>> callback) {
    if (CurrentHandler)
        CurrentHandler->LoadBundle(AssetID, std::move(callback));
    else
        Run(std::move(callback), nullptr);
}

void AssetLoader::UnloadBundle(const std::string& AssetID, bool RemoveLoadedContent) {
    if (CurrentHandler) CurrentHandler->UnloadBundle(AssetID, RemoveLoadedContent);
}

void AssetLoader::LogAssetBundleContent(const AssetBundle* bundle) {
    if (!bundle) {
        LogInfo("Null Bundle");
        return;
    }
    std::string text = bundle->Name() + " contains " + ToText(static_cast<int>(bundle->AssetNames().size())) + " files:";
    for (const std::string& name : bundle->AssetNames()) text += "\n" + name;
    LogInfo(text);
}

}  // namespace sorvane
