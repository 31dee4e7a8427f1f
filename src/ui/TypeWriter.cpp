/*
 * Empties labels and fills them again letter by letter. Each request keeps the whole text, and
 * OnStep moves all of them on, drops those that Step reports as done, and stops stepping when none
 * is left. A label that has gone ends its request, and one that is no longer in sight gets its
 * whole text at once.
 */
#include "ui/TypeWriter.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr const char* kCursor = "▋";

// The first letters of a text, whole ones.
std::string FirstLetters(const std::string& text, int count) {
    size_t end = 0;
    // At least one byte is taken each time, so bytes that form no character can't stall the count.
    for (; count > 0 && end < text.size(); --count) end += std::max<size_t>(1, FirstCharacterLength(std::string_view(text).substr(end)));
    return text.substr(0, end);
}

void CollectLabels(SceneObject& object, std::vector<Label*>& labels) {
    if (Label* label = object.Get<Label>(); label && object.ShownInTree()) labels.push_back(label);
    for (SceneObject* child : object.Children()) CollectLabels(*child, labels);
}

}  // namespace

void TypeWriter::OnCreated() {
    current = this;
    SetStepping(false);
}

void TypeWriter::addRequest(Label& textField, float delayTime, bool cursorBlink, int skipCharacter) {
    // One request a label, or two would write to it in turn.
    std::erase_if(typeRequest_, [&](const TypeWriteRequest& request) { return request.targetText == &textField; });
    typeRequest_.push_back({.targetText = textField,
                            .fullText = textField.Text(),
                            .cursorPoint = skipCharacter,
                            .delayStart = std::max(delayTime, 0.0f),
                            .useCursorBlink = cursorBlink});
    textField.SetText("");
    SetStepping(true);
}

void TypeWriter::textTyperEveryThing(SceneObject& panel, float delayMultiplier) {
    std::vector<Label*> labels;
    CollectLabels(panel, labels);
    float delay = 0;
    for (Label* label : labels) {
        label->SetDrawn(false);
        addRequest(*label, delay);
        delay += delayMultiplier;
    }
}

void TypeWriter::clearRequest() {
    // The list is emptied before the texts are set, so no later step types over them.
    for (const TypeWriteRequest& request : std::exchange(typeRequest_, {}))
        if (request.targetText) request.targetText->SetText(request.fullText);
}

void TypeWriter::OnStep(float seconds) {
    std::erase_if(typeRequest_, [&](TypeWriteRequest& request) { return Step(request, seconds); });
    SetStepping(!typeRequest_.empty());
}

// True when there is nothing left to do for it.
bool TypeWriter::Step(TypeWriteRequest& request, float seconds) const {
    if (!request.targetText) return true;
    Label& label = *request.targetText;
    if (!label.Object().ShownInTree()) return label.SetText(request.fullText), true;
    request.currentTime += seconds;
    if (request.currentTime < request.delayStart) return false;
    // The pause counts once. currentTime is set back below, and would otherwise fall under the
    // pause again.
    request.delayStart = 0;
    label.SetDrawn(true);
    if (request.currentTime < typeSpeed) return false;
    if (request.useCursorBlink) {
        request.currentTime = 0;
        request.cursorOn = !request.cursorOn;
        label.SetText(request.cursorOn ? kCursor : "_");
        // Only turning on is counted. With a maximum of 4 the cursor goes on, off, on, off, on,
        // off, on, and then typing begins.
        if (request.cursorOn) request.useCursorBlink = ++request.cursorBlinkCount < cursorBlinkMax;
        return false;
    }
    // Counted up before use, so a request that skips 3 letters shows 4 the first time.
    std::string shown = FirstLetters(request.fullText, ++request.cursorPoint);
    const bool isWhole = shown.size() == request.fullText.size();
    label.SetText(isWhole ? shown : shown + kCursor);
    // Time beyond one letter is kept for the next, though a step types one letter at most.
    request.currentTime -= typeSpeed;
    return isWhole;
}

}  // namespace sorvane
