#pragma once

#include <string>
#include <string_view>

#include "engine/Behaviour.h"

namespace sorvane {

class Localization;

class Label;

// Shows the text of a key on the label beside it, in the language of the moment. Layouts name it as <label key="PayDay"/>.
// What code writes on the label stays until the language changes.
class UILocalization : public Behaviour {
public:
    std::string key;

    // From now on layouts show these texts, and every change of them or of the language reaches all labels in sight.
    static void Follow(Localization& texts);
    static void Show(Label& label, const std::string& key);
    // Tells every such label's object, and all below it, to carry an operation out.
    static void Broadcast(std::string_view operation);
    // For whoever hunts a text: logs where on the page its labels are, but for those of one object.
    static void Search(std::string_view target, const SceneObject* exception = nullptr);

    void OnLocalize();

    void OnFirstFrame() override;
    void OnShown() override;
    void OnHidden() override;
    void OnDestroyed() override { OnHidden(); }
    bool OnCall(std::string_view operation, int argument) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<UILocalization>(*this); }

private:
    int change_ = 0;  // the last change of texts that it has shown
};

}  // namespace sorvane
