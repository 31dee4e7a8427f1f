/*
 * Keeps callbacks in a fixed array of slots, hands out the index to wait under, and later calls
 * whoever waits there with the reply.
 */
#include "server/client/ListenerSlots.h"

#include <algorithm>
#include <utility>

namespace sorvane {

int ListenerSlots::addListener(OnSNotificationDelegate listener) {
    auto empty = std::find_if(listeners_.begin(), listeners_.end(), [](const auto& slot) { return slot.empty(); });
    if (empty == listeners_.end()) empty = listeners_.begin();
    empty->push_back(std::move(listener));
    return static_cast<int>(empty - listeners_.begin());
}

void ListenerSlots::removeAllListener() {
    for (auto& slot : listeners_) slot.clear();
}

void ListenerSlots::postNotification(const SNotification& note) {
    if (note.sessionId != session_id_) return;
    // A copy: listeners start new requests, and so change the slots.
    const std::vector<OnSNotificationDelegate> listeners = listeners_[note.type];
    for (const OnSNotificationDelegate& listener : listeners) listener(note);
}

void ListenerSlots::postDeleteNotification(int slot, const BaseReplyObj& reply) {
    // The slot is emptied before the first call, so a listener that starts a new request may get
    // this same slot and its new callback is neither called for the old reply nor wiped.
    const std::vector<OnSNotificationDelegate> listeners = std::exchange(listeners_[slot], {});
    for (const OnSNotificationDelegate& listener : listeners) listener({session_id_, slot, reply});
}

}  // namespace sorvane
