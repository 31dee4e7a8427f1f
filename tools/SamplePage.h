#pragma once

#include <memory>

#include "engine/Camera.h"
#include "engine/UIElement.h"

namespace sorvane {

// The page that shows every widget, in three languages: how a screen is written with the engine. Its
// layout is content/layouts/Sample/Page.xml. The viewer of layouts opens it, and a test looks at it.
class SamplePage : public UIElement {
public:
    static constexpr int kLanguages = 3;

    void SetLanguage(int language);

    void OnCreated() override;
    void OnStep(float seconds) override;

private:
    void FillBag();
    void OpenMap();
    void Train();
    void Ask();

    int language_ = 0, mood_ = 62;
    float turned_ = 0;
    RenderTexture picture_{"Map", Vector2{760, 640}};
    Ref<Camera> camera_;
};

}  // namespace sorvane
