#pragma once

#include <string>
#include <string_view>

#include "engine/Behaviour.h"

namespace sorvane {

class Localization;

// Shows the text of a key on the label beside it, in the language of the moment. Layouts give the key as the
// label's text: <label behaviour="UILocalization">PayDay</label>.
class UILocalization : public Behaviour {
public:
    std::string key;

    // From now on every change of texts or language reaches all labels in sight.
    static void Follow(Localization& texts);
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
    bool started_ = false;
};

}  // namespace sorvane
