/*
 * Sets up the stage that the character tests share: it adds their screens, chooses the language of
 * the texts and gives short ways to the character, the queued actions and the visible words.
 * Fixtures derive from it and bind references to the screens in their own members, which are
 * initialised after this base, so a screen they use has to be added here.
 */
#pragma once

#include <gtest/gtest.h>

#include <set>
#include <string>
#include <vector>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/characters/UICharSpritePanel.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/characters/UICombatSkillSelection.h"
#include "screens/characters/UICombatTraining.h"
#include "screens/characters/UITalentSelector.h"
#include "ui/StatusEffectViewer.h"

namespace sorvane {

// The pages of the character being raised, on its first day.
struct Characters : testing::Test, GameStage {
    Characters()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UICharStatusPanel>("Characters/CharStatusPanel");
              scene.AddScreen<UICharacterInfo>("Characters/CharacterInfo");
              scene.AddScreen<UICombatSkillSelection>("Characters/CombatSkillSelection");
              scene.AddScreen<UITalentSelector>("Characters/TalentSelector");
              scene.AddScreen<UICombatTraining>("Characters/CombatTraining");
              scene.AddScreen<CharacterTeamSelect>("Characters/TeamSelect");
              scene.AddScreen<UICharSpritePanel>("Characters/CharSpritePanel");
              scene.AddScreen<StatusEffectViewer>("Dialogs/StatusEffectViewer");
          }) {
        // The tests look for Chinese wording, so the language is fixed before a page is opened.
        texts.SetLanguage("ZH");
    }

    CharData& character() { return *player.CharData; }
    std::vector<GameAction>& Sent() { return player.GameSession->AwaitSyncActions; }
    // Lets 20 frames pass before it looks, which gives messages and pages time to appear. A test
    // that wants the present frame calls the driver directly.
    bool Sees(const std::string& text) {
        driver.Frames(20);
        return driver.Sees(text);
    }
    // The index must exist and the child must carry a UIElement, as both are dereferenced without
    // a check.
    static UIElement& Row(const SceneObject& list, int index) { return *list.Child(index)->Get<UIElement>(); }
};

}  // namespace sorvane
