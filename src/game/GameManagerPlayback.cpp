/*
 * Takes apart what a server answer brought: field guide entries first, then the table update, and
 * last the client actions, which are read from JSON into a queue.
 */
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Serialization.h"
#include "game/Requests.h"
#include "server/client/CharacterReplies.h"

namespace sorvane {

void GameManagerPlayback::ParseClientActionJson(const std::string& input) {
    if (input.empty()) return;
    std::optional<std::vector<std::string>> texts;
    try {
        texts = FromJson<std::vector<std::string>>(input);
    } catch (const JsonError&) {
    }
    if (!texts) return LogWarning("Client Action Json DataStrings failed to pass");
    // An entry that cannot be read is logged with its index and skipped, so the others still reach
    // the queue in their order.
    for (size_t i = 0; i < texts->size(); ++i) {
        try {
            if (auto action = ClientAction::ParseDataString((*texts)[i])) {
                clientActionQueue.push_back(std::move(*action));
                continue;
            }
        } catch (const JsonError&) {
        }
        LogError("Client action " + ToText(static_cast<int>(i)) + " of an answer cannot be read");
    }
    Game().KeepNewestCharData();
}

void GameManagerPlayback::TakeBreedData(const Reply_CharacterBreedData& breedData, Done nextAction) {
    if (!breedData.UpdatedFieldGuide.empty()) {
        Game().SetFieldGuideObtainMessage(breedData.UpdatedFieldGuide);
        Game().GetFieldGuideClaimable();
    }
    // The JSON is copied into the callback, since breedData is only a reference and may be gone by
    // then. nextAction runs last and so finds the queue filled.
    Game().UpdateCSVPart(breedData.PartUpdate, [=, this, clientActions = breedData.clientActionsJson] {
        ParseClientActionJson(clientActions);
        Run(nextAction);
    });
}

}  // namespace sorvane
