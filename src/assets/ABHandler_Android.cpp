/*
 * Fetches bundles through the delivery service with a single request under way at a time.
 * LoadBundle files a new name in BundleDict and RequestQueue; ProcessNextRequest makes the front
 * entry the CurrentRequest, asks for its size and starts the fetch. Finish records the outcome,
 * starts the next request and answers those who waited. The answers to size and fetch count only
 * while their entry is still the CurrentRequest, which is how an unload cancels them.
 */
#include "assets/ABHandler_Android.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

void ABHandler_Android::LoadBundle(const std::string& bundleName, Then<Ref<AssetBundle>> callback) {
    if (const std::shared_ptr<PADEntry>* known = Find(BundleDict, bundleName)) {
        PADEntry& entry = **known;
        // A settled entry answers at once, a failed one with no bundle. It isn't fetched again
        // until UnloadBundle has removed it.
        if (entry.State == PADState::PACKSTATUS_READY || entry.State == PADState::PACKSTATUS_ERROR)
            Run(std::move(callback), entry.Bundle);
        else
            entry.RequestQueue.push_back(std::move(callback));
        return;
    }
    const auto entry = std::make_shared<PADEntry>(PADEntry{.AssetID = bundleName});
    entry->RequestQueue.push_back(std::move(callback));
    BundleDict[bundleName] = entry;
    RequestQueue.push_back(entry);
    // While a request is under way, Finish will get to this entry by itself.
    if (!CurrentRequest) ProcessNextRequest();
}

void ABHandler_Android::ProcessNextRequest() {
    // Cleared before the queue is checked, so that with an empty queue the next LoadBundle finds
    // nothing under way and starts at once.
    CurrentRequest = nullptr;
    if (RequestQueue.empty()) return;
    CurrentRequest = RequestQueue.front();
    RequestQueue.pop_front();
    CurrentRequest->State = PADState::PACKSTATUS_NEEDS_DOWNLOAD;
    TheEngine().Services.Delivery->GetDownloadSize(
        CurrentRequest->AssetID, [self = Ref(this), entry = CurrentRequest](std::optional<int64_t> bytes, int error) {
            if (!self || self->CurrentRequest != entry) return;
            if (!bytes) return self->Finish(nullptr, error);
            // No size at all has ended the request above. A size that comes with an error code
            // means the player must agree first.
            entry->State = error ? PADState::PACKSTATUS_NEEDS_PERMISSION : PADState::PACKSTATUS_DOWNLOADING;
            self->LoadAssetBundleFromAssetPack();
            // Checks CurrentRequest afresh, because a fetch that is answered at once may already
            // have moved on.
            self->RequestCellularDataDownload();
        });
}

void ABHandler_Android::RequestCellularDataDownload() {
    if (CurrentRequest && CurrentRequest->State == PADState::PACKSTATUS_NEEDS_PERMISSION && !isCellularConfirmationActive)
        AskForCellularDataPermission();
}

void ABHandler_Android::AskForCellularDataPermission() {
    isCellularConfirmationActive = true;
    TheEngine().Services.Delivery->ConfirmCellularData([self = Ref(this)](bool allowed) {
        if (!self) return;
        // Reset after a refusal too. The state then stays at NEEDS_PERMISSION, so the question can
        // be put again.
        self->isCellularConfirmationActive = false;
        // Another bundle's turn may have come while the dialog was open.
        if (allowed && self->CurrentRequest && self->CurrentRequest->State == PADState::PACKSTATUS_NEEDS_PERMISSION)
            self->CurrentRequest->State = PADState::PACKSTATUS_DOWNLOADING;
    });
}

void ABHandler_Android::LoadAssetBundleFromAssetPack() {
    TheEngine().Services.Delivery->Fetch(CurrentRequest->AssetID,
                                         [self = Ref(this), entry = CurrentRequest](Ref<AssetBundle> bundle, int error) {
                                             if (self && self->CurrentRequest == entry)
                                                 self->Finish(bundle, error);
                                             else if (bundle)  // unloaded before it came
                                                 bundle->Unload(true);
                                         });
}

void ABHandler_Android::Finish(Ref<AssetBundle> bundle, int error) {
    // A copy of the pointer, since ProcessNextRequest replaces CurrentRequest while the entry is
    // still needed.
    const std::shared_ptr<PADEntry> entry = CurrentRequest;
    if (!bundle) LogError("Couldn't load bundle: " + entry->AssetID + " <" + ToText(error) + ">");
    entry->Bundle = bundle;
    entry->State = bundle ? PADState::PACKSTATUS_READY : PADState::PACKSTATUS_ERROR;
    // The callbacks run last, when state and queue are settled, so one that calls LoadBundle or
    // UnloadBundle meets a consistent handler.
    ProcessNextRequest();
    AnswerAll(*entry);
}

void ABHandler_Android::AnswerAll(PADEntry& entry) {
    for (const Then<Ref<AssetBundle>>& callback : std::exchange(entry.RequestQueue, {})) Run(callback, entry.Bundle);
}

void ABHandler_Android::UnloadBundle(const std::string& assetID, bool removeLoadedContent) {
    const auto found = BundleDict.find(assetID);
    if (found == BundleDict.end()) return;
    const std::shared_ptr<PADEntry> entry = found->second;
    BundleDict.erase(found);
    // Covers an entry that is still waiting its turn; the next line covers the one under way.
    std::erase(RequestQueue, entry);
    if (CurrentRequest == entry) ProcessNextRequest();
    if (entry->Bundle) entry->Bundle->Unload(removeLoadedContent);
    AnswerAll(*entry);  // with none: who still waits for it
}

PADState ABHandler_Android::GetStatus(const std::string& assetID) const {
    const std::shared_ptr<PADEntry>* entry = Find(BundleDict, assetID);
    return entry ? (*entry)->State : PADState::PACKSTATUS_PENDING;
}

}  // namespace sorvane
