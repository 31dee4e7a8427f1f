/*
 * Turns a message into a list of letters and, on every step, writes the whole text to the label
 * again with colour tags for the letters' opacity. TypeString starts the stepping; OnStep ends it
 * through SkipToEnd, which writes the plain text and then runs the action.
 */
#include "ui/BlockTyper.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/Label.h"
#include "foundation/Log.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace {

constexpr float kFade = 0.5f;  // seconds a letter

// The label's own colour, so much of it.
std::string Tag(const Color& color, float alpha) {
    char text[32];
    const auto byte = [](float part) { return static_cast<unsigned>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    std::snprintf(text, sizeof text, "<color=#%02X%02X%02X%02X>", byte(color.r), byte(color.g), byte(color.b), byte(alpha));
    return text;
}

}  // namespace

void BlockTyper::TypeString(Label& text, const std::string& input, float typeInterval, Done onCompleteAction) {
    if (input.empty()) return LogError("Null input");
    letters_.clear();
    for (size_t at = 0; at < input.size();) {
        // At least one byte, so that the loop moves on whatever the length found.
        const size_t length = std::max<size_t>(1, FirstCharacterLength(std::string_view(input).substr(at)));
        letters_.push_back(input.substr(at, length));
        at += length;
    }
    text_ = text;
    typeInterval_ = typeInterval;
    time_ = 0;
    onComplete_ = std::move(onCompleteAction);
    SetStepping(true);
    OnStep(0);
}

void BlockTyper::OnStep(float seconds) {
    if (!text_) return SetStepping(false);
    time_ += seconds;
    const auto alphaOf = [&](size_t letter) {
        // With an interval of 0.1, letter 3 begins at 0.3 seconds and is full at 0.8.
        return std::clamp((time_ - static_cast<float>(letter) * typeInterval_) / kFade, 0.0f, 1.0f);
    };
    // Also keeps the first loop below within the list: it stops at the last letter, which isn't
    // full yet.
    if (alphaOf(letters_.size() - 1) >= 1) return SkipToEnd();
    std::string all;
    size_t i = 0;
    while (alphaOf(i) >= 1) all += letters_[i++];
    for (; alphaOf(i) > 0 && i < letters_.size(); ++i) all += Tag(text_->Color(), alphaOf(i)) + letters_[i] + "</color>";
    // One tag of zero opacity hides all the remaining letters while they still take up their room.
    all += Tag(text_->Color(), 0);
    while (i < letters_.size()) all += letters_[i++];
    text_->SetText(all + "</color>");
}

void BlockTyper::SkipToEnd() {
    SetStepping(false);
    if (!text_) return;
    std::string all;
    for (const std::string& letter : letters_) all += letter;
    text_->SetText(std::move(all));
    RunOnce(onComplete_);
}

}  // namespace sorvane
