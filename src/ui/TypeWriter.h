#pragma once

#include <string>
#include <vector>

#include "engine/Behaviour.h"

namespace sorvane {

class Label;

// Types the text that a label holds, letter by letter, with a cursor behind the last one.
class TypeWriter : public Behaviour {
public:
    static inline Ref<TypeWriter> current;

    float typeSpeed = 0.05f;  // seconds a letter, and a blink of the cursor
    int cursorBlinkMax = 4;

    // After a pause, with a blinking cursor first if wanted. So many letters stand from the beginning.
    void addRequest(Label& textField, float delayTime = 0, bool cursorBlink = false, int skipCharacter = 0);
    // All labels in sight below the panel, one after another.
    void textTyperEveryThing(SceneObject& panel, float delayMultiplier);
    // Shows every text whole, now.
    void clearRequest();

    void OnCreated() override;
    void OnStep(float seconds) override;

private:
    struct TypeWriteRequest {
        Ref<Label> targetText;
        std::string fullText;
        int cursorPoint = -1;
        float currentTime = 0, delayStart = 0;
        bool useCursorBlink = false, cursorOn = false;
        int cursorBlinkCount = 0;
    };
    bool Step(TypeWriteRequest& request, float seconds) const;

    std::vector<TypeWriteRequest> typeRequest_;
};

}  // namespace sorvane
