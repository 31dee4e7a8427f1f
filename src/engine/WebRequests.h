#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace sorvane {

struct WebAnswer {
    int Status = 0;
    std::string Error;  // empty when all went well; an HTTP error status is an error too
    std::string Body;
};

// Requests to the web, by http and https only. They start at once and answer between frames, whether or not
// who asked is still there: see Behaviour::WhileHere.
class WebRequests {
public:
    using Form = std::vector<std::pair<std::string, std::string>>;
    using Listener = std::function<void(const WebAnswer&)>;

    WebRequests();
    ~WebRequests();

    // The number stops the request.
    int Get(const std::string& address, Listener listener) { return Send(address, nullptr, std::move(listener)); }
    int Post(const std::string& address, const Form& form, Listener listener) { return Send(address, &form, std::move(listener)); }
    // A stopped request never answers.
    void Stop(int request);
    void StopAll();

    // Takes the place of the web: it gets every request, with the form of a POST, and calls the listener
    // when it has the answer. For tests.
    using Server = std::function<void(const std::string& address, const Form* form, Listener answer)>;
    void SetServer(Server server) { server_ = std::move(server); }

private:
    class Worker;

    int Send(const std::string& address, const Form* form, Listener listener);
    void Answer(int request, const WebAnswer& answer);
    void TakeAnswers();

    std::unordered_map<int, Listener> listeners_;
    int lastRequest_ = 0;
    bool isWaiting_ = false;
    Server server_;
    std::unique_ptr<Worker> worker_;  // from the first request on
};

}  // namespace sorvane
