#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>

#include "server/client/BaseReplyObj.h"
#include "server/client/NetClient.h"
#include "server/client/WireFrame.h"

namespace sorvane {

// One attempt at a request, on a thread of its own: it frames and sends the message, waits for the answer and reads
// it. The main thread looks at Status until it is not None, and at the reply once IsDone says so.
class Attempt {
public:
    struct Destination {
        std::string address;
        int port = 0;
        int timeout = 0;  // milliseconds
    };

    Attempt(std::unique_ptr<NetClient> client, const WireFrame& frame, Destination to, std::string message,
            std::unique_ptr<BaseReplyObj> reply);
    // Waits until the thread has ended; after Reset that is at once, unless the name of the host is being looked up.
    ~Attempt() { Reset(), thread_.join(); }

    // Whether an answer has come in full. Reading it may still take a while.
    NetClientStatus Status() const { return status_; }
    bool IsDone() const { return isDone_; }
    std::unique_ptr<BaseReplyObj> TakeReply() { return std::move(reply_); }

    void Reset() { client_->Reset(); }

private:
    void Run(const WireFrame& frame, const Destination& to, const std::string& message);

    std::unique_ptr<NetClient> client_;
    std::unique_ptr<BaseReplyObj> reply_;
    std::atomic<NetClientStatus> status_ = NetClientStatus::None;
    std::atomic<bool> isDone_ = false;
    std::thread thread_;
};

}  // namespace sorvane
