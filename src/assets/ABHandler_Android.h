#pragma once

#include <deque>

#include "assets/AssetLoader.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

enum class PADState {
    PACKSTATUS_PENDING = 0,  // others are before it
    PACKSTATUS_NEEDS_DOWNLOAD = 1,
    PACKSTATUS_NEEDS_PERMISSION = 2,  // for mobile data; it comes without when there is Wi-Fi
    PACKSTATUS_DOWNLOADING = 3,
    PACKSTATUS_READY = 4,
    PACKSTATUS_ERROR = 5,
};

// Has bundles delivered by the phone's store, one after the other. The game installs ABHandler_Windows instead.
class ABHandler_Android : public IAssetBundleHandler, public Tracked {
public:
    void LoadBundle(const std::string& bundleName, Then<Ref<AssetBundle>> callback) override;
    void UnloadBundle(const std::string& assetID, bool removeLoadedContent) override;

    // Pending for a bundle that nobody asked for.
    PADState GetStatus(const std::string& assetID) const;
    // Asks the player again who didn't allow mobile data.
    void RequestCellularDataDownload();

private:
    struct PADEntry {
        std::string AssetID;
        Ref<AssetBundle> Bundle;
        PADState State = PADState::PACKSTATUS_PENDING;
        std::deque<Then<Ref<AssetBundle>>> RequestQueue;
    };
    void ProcessNextRequest();
    void AskForCellularDataPermission();
    void LoadAssetBundleFromAssetPack();
    void Finish(Ref<AssetBundle> bundle, int error);
    static void AnswerAll(PADEntry& entry);

    OrderedMap<std::string, std::shared_ptr<PADEntry>> BundleDict;
    std::deque<std::shared_ptr<PADEntry>> RequestQueue;
    std::shared_ptr<PADEntry> CurrentRequest;
    bool isCellularConfirmationActive = false;
};

}  // namespace sorvane
