/*
 * Keeps the current input request, its wanted kinds and its completion action; starting another
 * replaces it without running the former action and sets the count back to 0.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/UIControl.h"

namespace sorvane {

SORVANE_ENUM(InputRequesType, None = 0, ItemCount = 1, CharRename = 2, FriendName = 3, PlayerChar = 4)

struct InputRequestEntry {
    std::vector<InputRequesType> Requests;
    Then<const std::vector<std::string>&> OnInputComplete;
};

// Will ask for several things in a row some day.
class UIInputRequest : public UIControl {
public:
    static inline Ref<UIInputRequest> Instance;

    InputRequestEntry CurrentRequest;
    int Count = 0;

    void StartInputRequest(InputRequestEntry entry) {
        CurrentRequest = std::move(entry);
        Count = 0;
    }
    void RequestInput(InputRequesType) {}
};

}  // namespace sorvane
