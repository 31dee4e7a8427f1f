/*
 * Ties labels to text keys and writes them anew when texts or language change. A shared counter
 * numbers the changes and each label remembers the number it last showed, so one that was hidden
 * during a change catches up when it is shown again. Labels enter the shared list when shown and
 * leave it when hidden or destroyed; broadcasts and searches reach only those in it.
 */
#include "ui/UILocalization.h"

#include <algorithm>
#include <vector>

#include "engine/Engine.h"
#include "engine/Font.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

// The labels in sight, in the order in which they came there.
std::vector<UILocalization*> list;

// Starts at 1, so that the 0 of a new label means that it has shown no text yet.
int changes = 1;  // of texts or language

// Behaviours may be added on the way.
void TellTree(SceneObject& object, std::string_view operation) {
    const auto& behaviours = object.Behaviours();
    for (size_t i = 0; i < behaviours.size() && !object.IsGone(); ++i) behaviours[i]->OnCall(operation, 0);
    for (SceneObject* child : object.Children()) TellTree(*child, operation);
}

}  // namespace

void UILocalization::Follow(Localization& texts) {
    // Holds a reference to texts, which must therefore live as long as the listener.
    const auto chooseLetters = [&texts] { Font::SetSimplified(texts.Language() == "CN"); };
    chooseLetters();
    texts.AddListener([chooseLetters] {
        chooseLetters();
        // Raised before the broadcast, so that the labels told note the new number and don't
        // refresh again when next shown.
        ++changes;
        Broadcast("OnLocalize");
    });
    TheEngine().Layouts.SetTexts(Show);
}

void UILocalization::Show(Label& label, const std::string& key) {
    auto* shown = label.Object().Get<UILocalization>();
    if (!shown) shown = &label.Object().Add<UILocalization>();
    shown->key = key;
    shown->OnLocalize();
}

void UILocalization::Broadcast(std::string_view operation) {
    // A label may go while others are told.
    std::vector<Ref<UILocalization>> labels(list.begin(), list.end());
    for (const Ref<UILocalization>& label : labels)
        if (label) TellTree(label->Object(), operation);
}

void UILocalization::Search(std::string_view target, const SceneObject* exception) {
    if (target.empty()) return;
    int matches = 0;
    for (const UILocalization* label : list) {
        if (label->key != target || &label->Object() == exception) continue;
        LogInfo(label->Object().FullName());
        ++matches;
    }
    LogInfo("[" + std::string(target) + "] " + ToText(matches) + " matches");
}

void UILocalization::OnLocalize() {
    change_ = changes;
    Label* label = Object().Get<Label>();
    // A label without a key takes the text it was laid out with as its key, once.
    if (key.empty() && label) key = label->Text();
    if (key.empty() || !label) return;
    // An empty translation leaves the label's present text standing.
    if (std::string text = Localization::Get(key); !text.empty()) label->SetText(std::move(text));
}

void UILocalization::OnFirstFrame() {
    if (change_ != changes) OnLocalize();
}

void UILocalization::OnShown() {
    list.push_back(this);
    // A label at 0 waits for its first frame, by when its key may have been set. One that last
    // showed change 1 while the counter is at 3 refreshes right here.
    if (change_ > 0) OnFirstFrame();
}

void UILocalization::OnHidden() { std::erase(list, this); }

bool UILocalization::OnCall(std::string_view operation, int) {
    if (operation != "OnLocalize") return false;
    OnLocalize();
    return true;
}

}  // namespace sorvane
