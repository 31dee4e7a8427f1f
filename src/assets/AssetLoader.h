#pragma once

#include <memory>
#include <string>

#include "engine/Behaviour.h"
#include "engine/Resources.h"
#include "foundation/Callback.h"

namespace sorvane {

// Where bundles come from.
class IAssetBundleHandler {
public:
    virtual ~IAssetBundleHandler() = default;

    // The callback gets the bundle, or none when it can't be had: at once when that is known already.
    virtual void LoadBundle(const std::string& bundleName, Then<Ref<AssetBundle>> callback) = 0;
    // With its content, what was taken from the bundle goes too.
    virtual void UnloadBundle(const std::string& assetID, bool removeLoadedContent) = 0;
};

// Bundles by name, through the handler that is installed; without one there are none.
class AssetLoader : public Behaviour {
public:
    std::unique_ptr<IAssetBundleHandler> CurrentHandler;

    virtual void InitAssetLoader() {}
    void LoadAssetBundle(const std::string& assetID, Then<Ref<AssetBundle>> callback);
    void UnloadBundle(const std::string& assetID, bool removeLoadedContent);

    static void LogAssetBundleContent(const AssetBundle* bundle);
};

}  // namespace sorvane
