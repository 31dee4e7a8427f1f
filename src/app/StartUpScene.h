#pragma once

#include <memory>

#include "engine/Behaviour.h"

namespace sorvane {

struct SceneLoad;

// The first scene: it shows the game's name, in the player's language from here on, while the title scene is made.
class StartUpScene : public Behaviour {
public:
    static void Define();

    void OnFirstFrame() override;
    // "LoadMainScene", with which the layout's opening ends, lets the title scene take over.
    bool OnCall(std::string_view operation, int argument) override;

private:
    std::shared_ptr<SceneLoad> titleScene_;
};

}  // namespace sorvane
