#pragma once

#include <functional>
#include <string>

#include "engine/Control.h"

namespace sorvane {

class Label;
enum class Key : int32_t;
struct TypedText;

// One line of text that the player types, in any language the system can type. The text shows in its
// child label "Text"; the child "Placeholder" shows while it is empty.
class InputField : public Control {
public:
    const std::string& Text() const { return text_; }
    // Does not count as a change by the player.
    void SetText(std::string text);
    // The same, for a text that makes way as soon as the player types another.
    void SetProposal(std::string text);
    // Ready to type, as if it had been tapped.
    void Enter();
    // In characters; at first more than any field needs, so that a book in the clipboard stays there.
    void SetLimit(int characters) { limit_ = characters; }
    // Shows dots in place of the letters.
    void SetSecret(bool secret);

    // The player changed the text.
    void SetOnChange(std::function<void(const std::string& text)> action) { onChange_ = std::move(action); }
    // The player is done: return, or a tap elsewhere.
    void SetOnEnd(std::function<void(const std::string& text)> action) { onEnd_ = std::move(action); }

    void OnCreated() override;
    void OnStep(float seconds) override;
    void OnHidden() override { Leave(); }
    void OnDestroyed() override { Leave(); }
    bool OnPointer(const PointerEvent& event) override;
    // The copy has the layout's action, not those of code.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    void Leave();
    void End();
    void OnTyped(const TypedText& typed);
    void Insert(std::string_view letters);
    void Press(Key key);
    Label* TextLabel() const;
    void Show();

    std::string text_, composition_;
    size_t cursor_ = 0;  // in bytes
    int limit_ = 100;
    bool secret_ = false, typing_ = false, proposed_ = false;
    float blink_ = 0, room_ = 0;
    std::function<void(const std::string&)> onChange_, onEnd_;
};

}  // namespace sorvane
