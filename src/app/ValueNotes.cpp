#include "app/ValueNotes.h"

#include "model/SinglePlayerData.h"
#include "screens/common/UITopPanel.h"

namespace sorvane {

bool ValueNotes::ShowSubject(const NotificationLog& note) {
    const auto& character = SinglePlayerData::Instance->CharData;
    UITopPanel* top = UITopPanel::Instance;
    if (!character || !top) return true;
    switch (note.Subject) {
        case CharValues::Cash: top->UpdateMoneyTargetValue(character->Cash()); return true;
        case CharValues::Exp: top->UpdateExpTargetValue(character->Exp()); return true;
        default: return true;
    }
}

}  // namespace sorvane
