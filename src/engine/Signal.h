#pragma once

#include <memory>

#include "engine/Task.h"
#include "foundation/Callback.h"

namespace sorvane {

// What a task waits for: somebody calls it. Copies are the same one.
class Signal {
public:
    Done Set() const {
        return [on = on_] { *on = true; };
    }
    Wait Given() const {
        return Until(std::function<bool()>([on = on_] { return *on; }));
    }
    bool IsGiven() const { return *on_; }

private:
    std::shared_ptr<bool> on_ = std::make_shared<bool>(false);
};

// The same with what was told. So a task asks a service, a server or the player, and goes on in the next line:
//
//     const Answer<StorePurchase> paid;
//     Store().Buy(product, paid.Set());
//     co_await paid.Given();
//     Redeem(paid->OrderId);
//
// A later answer takes the place of the one before. One that comes when the task is gone does nothing.
template <class Value>
class Answer {
public:
    auto Set() const {
        return [last = last_](const Value& value) {
            // What is no value to copy is kept alive instead.
            if constexpr (requires { value.shared_from_this(); })
                *last = {value.shared_from_this(), &value};
            else
                *last = std::make_shared<const Value>(value);
        };
    }
    Wait Given() const {
        return Until(std::function<bool()>([last = last_] { return *last != nullptr; }));
    }
    bool IsGiven() const { return *last_ != nullptr; }
    // Before the same is asked again.
    void Clear() const { last_->reset(); }

    const Value& operator*() const { return **last_; }
    const Value* operator->() const { return last_->get(); }

private:
    std::shared_ptr<std::shared_ptr<const Value>> last_ = std::make_shared<std::shared_ptr<const Value>>();
};

}  // namespace sorvane
