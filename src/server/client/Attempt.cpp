/*
 * Carries one request through encryption, sending, decryption and parsing on its own thread,
 * publishing progress through two atomics.
 */
#include "server/client/Attempt.h"

namespace sorvane {

Attempt::Attempt(std::unique_ptr<NetClient> client, const WireFrame& frame, Destination to, std::string message,
                 std::unique_ptr<BaseReplyObj> reply)
    : client_(std::move(client)), reply_(std::move(reply)) {
    // The frame is captured by reference and must outlive the thread; destination and message are
    // moved in.
    thread_ = std::thread([this, &frame, to = std::move(to), message = std::move(message)] { Run(frame, to, message); });
}

void Attempt::Run(const WireFrame& frame, const Destination& to, const std::string& message) {
    std::string received;
    NetClientStatus status = client_->Send(to.address, to.port, frame.Encrypt(message), to.timeout, received);
    status_ = status;
    if (status == NetClientStatus::Complete) reply_->Parse(frame.Decrypt(std::move(received)));
    // Set last, and after failures too: from here on the thread leaves reply_ alone.
    isDone_ = true;
}

}  // namespace sorvane
