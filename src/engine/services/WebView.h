#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Ref.h"

namespace sorvane {

class SceneObject;

// A web page laid over the game, covering an object wherever that goes. It lives until it is dropped.
class WebView {
public:
    virtual ~WebView() = default;

    // The page's links to the game: a path and named arguments.
    std::function<void(const std::string& path, const std::vector<std::pair<std::string, std::string>>& arguments)> OnLink;
    // The page asks to be closed; the answer says whether it may.
    std::function<bool()> OnCloseRequest;

    virtual void CleanCache() {}
    virtual void Load(const std::string& address);
    virtual void Show() {}
};

// Opens web views. On a desktop there is none to see, and the address goes to the log.
class WebViews {
public:
    virtual ~WebViews() = default;

    virtual std::unique_ptr<WebView> Open(SceneObject& area);
};

}  // namespace sorvane
