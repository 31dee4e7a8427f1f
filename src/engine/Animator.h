#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/ClipRun.h"
#include "engine/StateMachine.h"

namespace sorvane {

// Runs a state machine on its object. Hiding the object puts it back to the start, and triggers
// given while it is hidden are dropped.
class Animator : public Behaviour {
public:
    // Starts afresh; none stops it.
    void SetMachine(std::shared_ptr<const StateMachine> machine);
    const StateMachine* Machine() const { return machine_.get(); }
    // Waits until a state is reached that knows it.
    void Trigger(std::string_view name);

    // Empty before the first frame.
    std::string_view StateName() const;

    void OnHidden() override { Reset(); }
    void OnAnimate(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override;

private:
    void Reset();
    const StateMachine::State* FindNext(std::string_view trigger) const;
    void Enter(const StateMachine::State& state);
    void Call(const std::string& operation);

    std::shared_ptr<const StateMachine> machine_;
    const StateMachine::State* state_ = nullptr;
    std::vector<std::string> triggers_;
    ClipRun run_;
};

}  // namespace sorvane
