#pragma once

#include <memory>
#include <string>

#include "engine/Behaviour.h"

namespace sorvane {

class UIElement;
struct SceneLoad;

// The first scene: it shows the game's name, in the player's language from here on, while the title scene is made.
// On a phone that keeps the game from its data it says so, and what the player can do.
class StartUpScene : public Behaviour {
public:
    static void Define();

    void OnFirstFrame() override;
    // "LoadMainScene", with which the layout's opening ends, lets the title scene take over once the data can be read.
    bool OnCall(std::string_view operation, int argument) override;
    // Whoever comes back has closed the phone's question, though some phones never say so.
    void OnPaused(bool paused) override {
        if (!paused) isPhoneAsking_ = false;
    }

private:
    Task CheckPermission();
    void PromptForPerMission();
    void PromptForReinstall(bool isPermissionDenied);
    void ShowNotice(const std::string& text, bool canAllow);
    void LoadMainScene();

    Ref<UIElement> panel_;
    std::shared_ptr<SceneLoad> titleScene_;
    bool isPhoneAsking_ = false;
};

}  // namespace sorvane
