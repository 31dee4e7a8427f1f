#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "foundation/Enumeration.h"
#include "model/BattleChatterData.h"

namespace sorvane {

class UISpeechBubble;

// What opponents say: up to four bubbles, one typed after the other. The player can tap them away.
class CombatSpeechModule : public Behaviour {
public:
    static inline Ref<CombatSpeechModule> Instance;

    SORVANE_NESTED_ENUM(PlayState, Idle = 0, Playing = 1, PlayComplete = 2)
    PlayState State = PlayState::Idle;

    // The battle goes on at once, or only when the talk is over.
    void PlayOpponentDialogue(int battleChatID, int speechType, bool eventCallBackOnComplete, Done onEnd);
    void PlayDialogues(const std::vector<std::string>& dialogueLines, SpeechBubbleStyle style, bool eventCallBackOnComplete, Done onEnd);
    void PlayNextBubbleDialogue();
    void OnSpeechBubbleClick();
    void ResetBubbles();
    void InstantCompleteAllDialgoue();
    void SkipAllDialogues();
    void TestDialogue() { PlayDialogues({"測試測試1", "測試測試2"}, SpeechBubbleStyle::Default, false, {}); }

    void OnCreated() override;

private:
    void NextEvent();
    void EndSoon();

    std::vector<Ref<UISpeechBubble>> SpeechBubbleList;
    std::array<int, 4> CurrentPlayOrder{};
    int BubbleCounter = 0, MaxCount = 0;
    TaskHandle end_;
    Done CallBack;  // what waits for this talk
};

}  // namespace sorvane
