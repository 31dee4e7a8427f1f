#include "app/ValueNotes.h"

#include "model/CharacterValues.h"
#include "model/GameData.h"
#include "model/SinglePlayerData.h"
#include "screens/common/UITopPanel.h"
#include "tables/GameText.h"

namespace sorvane {

void ValueNotes::CharValueUpdateNotifications(const std::vector<ValueUpdate>& StatChanges, bool PlayNow, bool HideIndexValues) {
    for (const ValueUpdate& update : StatChanges)
        if (update.Value != 0)
            AddNotificationStatChange(GameText::GetCharValue(update.Type), update.Value, PlayNow, update.Type, HideIndexValues);
}
void ValueNotes::ClientActionValueUpdateHideIndex(const std::vector<ValueUpdate>& StatChanges, bool PlayNow) {
    GameSystem::UpdateCharPermaValues(*GameData::Instance(), *SinglePlayerData::Instance->CharData, StatChanges);
    CharValueUpdateNotifications(StatChanges, PlayNow, true);
}
void ValueNotes::ClientActionValueUpdateWithIndexValues(const std::vector<ValueUpdate>& StatChanges, bool PlayNow) {
    GameSystem::UpdateCharPermaValues(*GameData::Instance(), *SinglePlayerData::Instance->CharData, StatChanges);
    CharValueUpdateNotifications(StatChanges, PlayNow, false);
}

UINotification::Subject ValueNotes::ShowSubject(const NotificationLog& note) {
    const auto& character = SinglePlayerData::Instance->CharData;
    UITopPanel* top = UITopPanel::Instance;
    if (!character || !top) return Subject::Plain;
    switch (note.Subject) {
        case CharValues::Cash: top->UpdateMoneyTargetValue(character->Cash()); return Subject::Plain;
        case CharValues::Exp: top->UpdateExpTargetValue(character->Exp()); return Subject::Plain;
        default: return Subject::Plain;
    }
}

}  // namespace sorvane
