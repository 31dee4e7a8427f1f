#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Ref.h"

namespace sorvane {

struct WebAnswer {
    int Status = 0;
    std::string Error;  // empty when all went well; an HTTP error status is an error too
    std::string Body;
};

// Requests to the web. They start at once and answer between frames.
class WebRequests {
public:
    using Form = std::vector<std::pair<std::string, std::string>>;
    using Listener = std::function<void(const WebAnswer&)>;

    WebRequests();
    virtual ~WebRequests();

    // The number stops the request. Tests override these two and answer by themselves.
    virtual int Get(const std::string& address, Listener listener);
    virtual int Post(const std::string& address, const Form& form, Listener listener);
    // A stopped request never answers.
    void Stop(int request);
    void StopAll();

private:
    struct Worker;
    std::unique_ptr<Worker> worker_;
};

}  // namespace sorvane
