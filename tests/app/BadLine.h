/*
 * Stands between the game and its socket client so that a test can spoil chosen requests. The test
 * sets counters and switches in a shared Trouble, and each BadClient reads them through a
 * reference when it sends. A counter goes down by one for each request it spoils, while a switch
 * stays on until the test turns it off.
 */
#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <string>
#include <thread>

#include "server/client/NetClient.h"

namespace sorvane {

// What goes wrong with the next requests.
struct Trouble {
    std::atomic<int> LostAnswers = 0, LostRequests = 0, SentTwice = 0, LateAnswers = 0;
    std::atomic<int> Spared = 0;  // go well before
    std::atomic<bool> IsServerGone = false, AreAnswersHeld = false;

    void Clear() {
        LostAnswers = LostRequests = SentTwice = LateAnswers = Spared = 0;
        IsServerGone = AreAnswersHeld = false;
    }
};

// Takes frames to the server, and loses some on the way.
class BadClient : public NetClient {
public:
    explicit BadClient(Trouble& trouble) : trouble_(trouble) {}

    NetClientStatus Send(const std::string& address, int port, std::string_view frame, int timeout, std::string& received) override {
        if (trouble_.IsServerGone) return NetClientStatus::ConnectionError;
        // A spared request skips the checks below, so their counters stay unspent until the spared
        // ones have gone.
        if (Happens(trouble_.Spared)) return client_->Send(address, port, frame, timeout, received);
        if (Happens(trouble_.LostRequests)) return NetClientStatus::SendError;
        if (Happens(trouble_.SentTwice)) NewSocketClient()->Send(address, port, frame, timeout, received);
        // Settled before sending, yet the frame still goes out: the server acts on it and only the
        // answer is dropped.
        const bool isLost = Happens(trouble_.LostAnswers);
        if (Happens(trouble_.LateAnswers)) std::this_thread::sleep_for(std::chrono::milliseconds(20));  // the game goes on for many frames
        received.clear();
        const NetClientStatus status = client_->Send(address, port, frame, timeout, received);
        while (trouble_.AreAnswersHeld && !isReset_) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (!isLost) return status;
        received.clear();
        return NetClientStatus::ReceiveError;
    }
    void Reset() override {
        isReset_ = true;
        client_->Reset();
    }

private:
    // With 2 set, two calls return true and the third returns false.
    static bool Happens(std::atomic<int>& count) { return count > 0 && count-- > 0; }

    Trouble& trouble_;
    std::unique_ptr<NetClient> client_ = NewSocketClient();
    std::atomic<bool> isReset_ = false;
};

}  // namespace sorvane
