#pragma once

#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Vector.h"
#include "model/BattleChatterData.h"

namespace sorvane {

class UISpeechBubble;

// One letter of a speech bubble.
class CharBlock : public Behaviour {
public:
    bool IsInUse = false;
    Ref<UISpeechBubble> ParentBubble;

    void CharBlockSetup(SceneObject& charParent, const std::string& character);
    void PlayCharBlock();
    void AnimationEnd();
    void ForceComplete();
    void ReleaseBlock();

    bool OnCall(std::string_view operation, int argument) override;
};

// A line that a fighter says: Chinese in columns from right to left, other letters in rows. Letter after letter shows,
// and then the next bubble begins.
class UISpeechBubble : public Behaviour {
public:
    static constexpr float CharSize = 62;

    // Leaves it hidden.
    void InitSpeechBubble(const std::string& message, SpeechBubbleStyle speechBubbleStyle);
    void PlayBubbleDialogue();
    void PlayNextChar();
    void ForceComplete();
    void CloseDialogue();
    void OnSpeechBubbleClick();
    // The area of the letters.
    static Vector2 SpeechBubbleSetup(int wordCount);

    void OnCreated() override;
    bool OnCall(std::string_view operation, int argument) override;

private:
    void ReleaseBlocks();
    void PlaceInColumns(Vector2 area);
    void PlaceInRows();
    void SetTextArea(Vector2 area);

    std::vector<Ref<CharBlock>> CharBlockList;
    int CharCounter = 0;
    Vector2 home_;
};

}  // namespace sorvane
