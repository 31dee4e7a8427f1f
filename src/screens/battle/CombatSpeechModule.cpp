/*
 * Plays a short talk, bubble after bubble. State goes from Idle to Playing, to PlayComplete after
 * the last line, and back to Idle when the bubbles are hidden. Each call of PlayNextBubbleDialogue
 * starts one bubble, and the call after the last one starts a closing wait, held in end_.
 * Starting, completing or skipping a talk stops that wait first; otherwise it would hide the
 * bubbles of a later talk and run its callback.
 */
#include "screens/battle/CombatSpeechModule.h"

#include <algorithm>
#include <array>

#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "layouts/Battle/Battle.h"
#include "model/GameData.h"
#include "screens/battle/UISpeechBubble.h"
#include "server/client/ClientData.h"

namespace sorvane {

using layouts::Battle::Battle;

namespace {

constexpr float OnCompleteWaitTime = 1;
// Bubbles in the order in which they speak.
constexpr std::array PlayOrderDefault{0, 1, 2, 3}, PlayOrderTwoLines{0, 3, 1, 2};

}  // namespace

void CombatSpeechModule::OnCreated() {
    Instance = *this;
    const UIElement& parts = *Object().Get<UIElement>();
    const Slots<UIElement>& bubbles = parts[Battle::Bubbles];
    for (int i = 0; i < bubbles.Count(); ++i) SpeechBubbleList.emplace_back(bubbles[i].Object().Add<UISpeechBubble>());
}

void CombatSpeechModule::PlayOpponentDialogue(int battleChatID, int speechType, bool eventCallBackOnComplete, Done onEnd) {
    const BattleChatterData* chatter = Tables().GetCombatDialogue(battleChatID);
    const auto* speech = chatter ? Find(chatter->BattleChatters, BattleChatterData::BattleChatterType{speechType}) : nullptr;
    // Without lines for this occasion onEnd runs at once, so the battle doesn't wait for a talk
    // that won't come.
    if (!speech || speech->DialogueLines.empty()) return Run(std::move(onEnd));
    PlayDialogues(speech->DialogueLines, speech->SpeechBubbleStyle, eventCallBackOnComplete, std::move(onEnd));
}

void CombatSpeechModule::PlayDialogues(const std::vector<std::string>& dialogueLines, SpeechBubbleStyle style, bool eventCallBackOnComplete,
                                       Done onEnd) {
    end_.Stop();
    ResetBubbles();
    CallBack = eventCallBackOnComplete ? onEnd : Done();
    BubbleCounter = 0;
    // Lines beyond the fourth are not shown.
    MaxCount = std::min(static_cast<int>(dialogueLines.size()), static_cast<int>(PlayOrderDefault.size()));
    // Two lines use bubbles 0 and 3; other counts fill them from 0 upward.
    CurrentPlayOrder = MaxCount == 2 ? PlayOrderTwoLines : PlayOrderDefault;
    for (int i = 0; i < MaxCount; ++i) SpeechBubbleList.at(CurrentPlayOrder[i])->InitSpeechBubble(dialogueLines[i], style);
    // Must follow ResetBubbles, which sets Idle, and precede the first bubble, which plays only in
    // this state.
    State = PlayState::Playing;
    PlayNextBubbleDialogue();
    if (!eventCallBackOnComplete) Run(std::move(onEnd));
}

void CombatSpeechModule::PlayNextBubbleDialogue() {
    if (State != PlayState::Playing) return;
    if (BubbleCounter < MaxCount) return SpeechBubbleList[CurrentPlayOrder[BubbleCounter++]]->PlayBubbleDialogue();
    State = PlayState::PlayComplete;
    EndSoon();
}

void CombatSpeechModule::EndSoon() {
    end_ = RunLater(OnCompleteWaitTime, [this] {
        ResetBubbles();
        NextEvent();
    });
}

void CombatSpeechModule::OnSpeechBubbleClick() {
    if (State != PlayState::Idle) SkipAllDialogues();
}

void CombatSpeechModule::ResetBubbles() {
    for (const Ref<UISpeechBubble>& bubble : SpeechBubbleList) bubble->Object().SetShown(false);
    State = PlayState::Idle;
}

void CombatSpeechModule::NextEvent() {
    State = PlayState::Idle;
    RunOnce(CallBack);
}

// Unlike SkipAllDialogues, it leaves the bubbles up for the closing second, so the completed lines
// can be read.
void CombatSpeechModule::InstantCompleteAllDialgoue() {
    end_.Stop();
    for (const Ref<UISpeechBubble>& bubble : SpeechBubbleList) bubble->ForceComplete();
    State = PlayState::PlayComplete;
    EndSoon();
}

void CombatSpeechModule::SkipAllDialogues() {
    end_.Stop();
    ResetBubbles();
    NextEvent();
}

}  // namespace sorvane
