/*
 * Sends web requests with curl on one background thread and hands their answers to listeners
 * through the engine. Send stores the listener under a new number, then Worker::Start prepares the
 * transfer and queues it for Run, which drives the transfers and lists the finished ones.
 * TakeAnswers, posted again while listeners remain, empties that list and calls Answer. The
 * listeners stay on the engine's side without a lock; the queues and the list between the threads
 * are guarded by gate_.
 */
#include "engine/WebRequests.h"

#include <curl/curl.h>

#include <algorithm>
#include <mutex>
#include <thread>

#include "engine/Engine.h"
#include "engine/RunStep.h"

namespace sorvane {

namespace {

constexpr size_t kLongestBody = 64 << 20;

// Runs on the worker thread for each piece that arrives. Returning fewer bytes than were given
// makes curl end the transfer with a write error, so a body over 64 MiB (67108864 bytes) becomes
// an error answer.
size_t Append(const char* bytes, size_t, size_t length, void* target) {
    auto& body = *static_cast<std::string*>(target);
    if (body.size() + length > kLongestBody) return 0;
    body.append(bytes, length);
    return length;
}

// Percent-escapes names and values, so that a & or = inside them can't be taken for a separator:
// {q, a&b}, {n, 1} becomes q=a%26b&n=1.
std::string Encode(const WebRequests::Form& form) {
    std::string text;
    const auto add = [&text](const std::string& part) {
        char* escaped = curl_easy_escape(nullptr, part.data(), static_cast<int>(part.size()));
        text += escaped;
        curl_free(escaped);
    };
    for (const auto& [name, value] : form) {
        if (!text.empty()) text += '&';
        add(name);
        text += '=';
        add(value);
    }
    return text;
}

}  // namespace

// Carries all requests side by side, on a thread of its own.
class WebRequests::Worker {
public:
    Worker() : requests_(curl_multi_init()), thread_([this] { Run(); }) {}
    ~Worker() {
        Change([this] { isClosing_ = true; });
        thread_.join();
        curl_multi_cleanup(requests_);
    }

    void Start(int number, const std::string& address, const Form* form) {
        auto request = std::make_unique<Request>();
        CURL* handle = request->Handle;
        curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
        curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        // A stopped request does not wait for a name that is still being looked up.
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
        // Whoever waits for a silent server hears within half a minute that it doesn't answer.
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, 30L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, 30L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);  // byte a second
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, Append);
        // Curl keeps this pointer; it holds while the Request goes from map to map, as only its
        // unique_ptr moves.
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &request->Answer.Body);
        if (form) {
            const std::string fields = Encode(*form);
            // The size goes first: the copy then takes that many bytes. A copy is needed because
            // fields ends with this block.
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(fields.size()));
            curl_easy_setopt(handle, CURLOPT_COPYPOSTFIELDS, fields.c_str());
        }
        Change([&] { started_[number] = std::move(request); });
    }
    void Stop(int number) {
        Change([&] { stopped_.push_back(number); });
    }
    std::vector<std::pair<int, WebAnswer>> TakeAnswers() {
        std::lock_guard lock(gate_);
        return std::exchange(answers_, {});
    }

private:
    struct Request {
        CURL* Handle = curl_easy_init();
        WebAnswer Answer;

        ~Request() { curl_easy_cleanup(Handle); }
    };

    template <class Step>
    void Change(Step&& step) {
        std::lock_guard lock(gate_);
        step();
        // Ends the wait in Run. A wakeup that comes before the poll makes the next poll return at
        // once, so no change is left lying.
        curl_multi_wakeup(requests_);
    }

    void Run() {
        std::unordered_map<int, std::unique_ptr<Request>> running;
        const auto end = [&](auto request) {
            curl_multi_remove_handle(requests_, request->second->Handle);
            running.erase(request);
        };
        while (true) {
            {
                std::lock_guard lock(gate_);
                if (isClosing_) break;
                for (auto& [number, request] : started_) {
                    curl_multi_add_handle(requests_, request->Handle);
                    running[number] = std::move(request);
                }
                started_.clear();
                // After the started ones, so that a request started and stopped in the same round
                // is found. A finished number is no longer there and is passed over.
                for (int number : std::exchange(stopped_, {}))
                    if (const auto request = running.find(number); request != running.end()) end(request);
            }
            int count = 0;
            curl_multi_perform(requests_, &count);
            while (const CURLMsg* message = curl_multi_info_read(requests_, &count)) {
                if (message->msg != CURLMSG_DONE) continue;
                const CURLcode result = message->data.result;
                const auto request =
                    std::find_if(running.begin(), running.end(), [&](const auto& r) { return r.second->Handle == message->easy_handle; });
                Finish(request->first, *request->second, result);
                end(request);
            }
            curl_multi_poll(requests_, nullptr, 0, 60000, nullptr);
        }
        while (!running.empty()) end(running.begin());
    }

    // Must run before the handle is freed, since the status is read from it. Without a response
    // the status is 0; a 404 counts as an error but keeps its body.
    void Finish(int number, Request& request, CURLcode result) {
        long status = 0;
        curl_easy_getinfo(request.Handle, CURLINFO_RESPONSE_CODE, &status);
        WebAnswer& answer = request.Answer;
        answer.Status = static_cast<int>(status);
        if (result != CURLE_OK)
            answer.Error = curl_easy_strerror(result);
        else if (status >= 400)
            answer.Error = "HTTP status " + std::to_string(status);
        std::lock_guard lock(gate_);
        answers_.emplace_back(number, std::move(answer));
    }

    CURLM* requests_;
    std::mutex gate_;
    std::unordered_map<int, std::unique_ptr<Request>> started_;
    std::vector<int> stopped_;
    std::vector<std::pair<int, WebAnswer>> answers_;
    bool isClosing_ = false;
    // Last, so that all that Run uses exists before the thread starts.
    std::thread thread_;
};

WebRequests::WebRequests() = default;
WebRequests::~WebRequests() = default;

int WebRequests::Send(const std::string& address, const Form* form, Listener listener) {
    const int request = ++lastRequest_;
    listeners_[request] = std::move(listener);
    if (server_) {
        server_(address, form,
                [this, request](const WebAnswer& answer) { TheEngine().Post([this, request, answer] { Answer(request, answer); }); });
        return request;
    }
    if (!worker_) worker_ = std::make_unique<Worker>();
    worker_->Start(request, address, form);
    // One chain of TakeAnswers serves all requests: three sent in a row post it once.
    if (!std::exchange(isWaiting_, true)) TheEngine().Post([this] { TakeAnswers(); });
    return request;
}

// Once a frame, as long as something is asked.
void WebRequests::TakeAnswers() {
    for (const auto& [request, answer] : worker_->TakeAnswers()) Answer(request, answer);
    // Set only after the listeners ran: a Send from one of them finds it still true and starts no
    // second chain.
    isWaiting_ = !listeners_.empty();
    if (isWaiting_) TheEngine().Post([this] { TakeAnswers(); });
}

void WebRequests::Answer(int request, const WebAnswer& answer) {
    // Taken out before the call, so that a listener can send or stop requests, and a stopped or
    // already answered number finds nothing.
    auto listener = listeners_.extract(request);
    if (listener && listener.mapped()) RunStep("a web answer", nullptr, [&] { listener.mapped()(answer); });
}

void WebRequests::Stop(int request) {
    // Erasing the listener is what silences the request, even if its answer already lies in the
    // worker's list.
    if (listeners_.erase(request) && worker_) worker_->Stop(request);
}

void WebRequests::StopAll() {
    while (!listeners_.empty()) Stop(listeners_.begin()->first);
}

}  // namespace sorvane
