#pragma once

#include <array>
#include <functional>
#include <vector>

#include "server/client/BaseReplyObj.h"

namespace sorvane {

// Tells a listener what came of its request.
struct SNotification {
    int sessionId = 0;
    int type = 0;  // the slot
    const BaseReplyObj& data;
};
using OnSNotificationDelegate = std::function<void(const SNotification&)>;

// Who waits for an answer. Each request has a slot of its own; when all are taken, the next listeners share the first
// one and hear the first reply that comes there, which may be another request's.
class ListenerSlots {
public:
    static constexpr int kSize = 256;

    int addListener(OnSNotificationDelegate listener);
    void removeListener(int slot) { listeners_[slot].clear(); }
    void removeAllListener();

    // Calls the listeners of a slot, unless the note is from an older session.
    void postNotification(const SNotification& note);
    void postWithoutDeleteNotification(int slot, const BaseReplyObj& reply) { postNotification({session_id_, slot, reply}); }
    // The same, and empties the slot first.
    void postDeleteNotification(int slot, const BaseReplyObj& reply);

    int session_id() const { return session_id_; }
    // Forgets everybody and begins a new session.
    void Dispose() { removeAllListener(), ++session_id_; }

private:
    std::array<std::vector<OnSNotificationDelegate>, kSize> listeners_;
    int session_id_ = 1;
};

}  // namespace sorvane
