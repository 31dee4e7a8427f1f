#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/Ref.h"

namespace sorvane {

class AssetBundle;

// Bundles that the phone's store sends only when they are needed. A desktop's has none.
class AssetDelivery {
public:
    virtual ~AssetDelivery() = default;

    // None, with the service's error code, when there is no such bundle. A code beside a size: the phone is on mobile
    // data, and the player must allow it.
    virtual void GetDownloadSize(const std::string& id, std::function<void(std::optional<int64_t> bytes, int error)> done);
    // The service's own dialog. What is being fetched goes on by itself once mobile data is allowed.
    virtual void ConfirmCellularData(std::function<void(bool allowed)> done);
    // Waits for Wi-Fi as long as mobile data isn't allowed. None, with the error code, when it fails.
    virtual void Fetch(const std::string& id, std::function<void(Ref<AssetBundle> bundle, int error)> done);
};

}  // namespace sorvane
