/*
 * A picture popup reached through one shared Instance, filled by a static call and left by closing
 * its page.
 */
#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

class Sprite;

// A message with a picture above it.
class IconPopup : public UIControl {
public:
    static inline Ref<IconPopup> Instance;

    static void IconPopupMessage(const std::string& header, const std::string& content, Ref<Sprite> iconSprite, Done exitAction = {});

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return true; }

private:
    // Empty when the caller passed no action or ForceQuit has dropped it.
    Done confirmAction_;
};

}  // namespace sorvane
