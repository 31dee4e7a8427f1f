/*
 * Lets the player choose which character stands for them. RefreshRepCharacterSelection builds a
 * row per owned character from pooled elements, and a tap brings the row to SetRepCharacter.
 * EntryID ties the two together: it holds the character's PCR_ID, by which the record is found
 * again. After a successful request the rows are built anew from the player's data, which moves
 * the check mark and the top place.
 */
#include "screens/menu/UIRepCharSelection.h"

#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "layouts/Menu/RepCharSelection.h"
#include "layouts/UIPrefabs/ReinforcementEntry.h"
#include "model/GameData.h"
#include "model/SpecialStrikeData.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/SkillValues.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIFunctionSteps.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::RepCharSelection, layouts::UIPrefabs::ReinforcementEntry;

void UIRepCharSelection::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(RepCharSelection::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(RepCharSelection::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Representative); });
}

void UIRepCharSelection::StartRepCharSelection() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    RefreshRepCharacterSelection();
    LayerControl->OpenPopUpPage(*this);
}

void UIRepCharSelection::RefreshRepCharacterSelection() {
    // Old rows go back to the pool before new ones are taken, so the list doesn't grow with each
    // refresh.
    UIFunction::RecycleElements(repCharDict_);
    const ServerData& data = Server();
    for (const dbPlayerCharacter& character : data.PlayerCharacters) {
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::ReinforcementEntry, Panel[RepCharSelection::Characters]);
        tab.EntryID = character.PCR_ID;
        SetupReinForcementTab(tab, GameSystem::NameOf(character, Tables()), character.PCR_CurrentGrade, character.PCR_CharacterID,
                              character.PCR_CharacterSkill, [this](UIElement& entry) { SetRepCharacter(entry); });
        const bool isRepresentative = character.PCR_ID == data.playerInfo.PLY_RepresentativeID;
        tab[ReinforcementEntry::Check].SetShown(isRepresentative);
        // The current one goes to the top, whatever its place in the data.
        if (isRepresentative) tab.Object().SetSiblingIndex(0);
        repCharDict_[character.PCR_ID] = tab;
    }
}

void UIRepCharSelection::SetupReinForcementTab(UIElement& tab, const std::string& name, int starGrade, int charTemplateID,
                                               const std::string& skillString, UIElement::Action onSelection,
                                               UIElement::Action onPortrait) {
    tab[ReinforcementEntry::Name].SetTags(false);  // a player chose this name
    tab[ReinforcementEntry::Name].SetText(name);
    UIFunction::SetStarPanel(tab[ReinforcementEntry::Stars], starGrade, 5);
    UIFunction::ShowRepresentative(tab[ReinforcementEntry::Portrait], charTemplateID);
    const auto [id, level] = UIFunction::GetRepresentiveSkillString(skillString);
    const SpecialStrikeData* strike = Tables().GetSpecialStrike(id, true);
    // Without a known strike the setup ends here: the row shows the id and level, say "Invalid
    // Skill: 12-3", and gets no actions from this call.
    if (!strike) return tab[ReinforcementEntry::Strike].SetText("Invalid Skill: " + ToText(id) + "-" + ToText(level));
    tab[ReinforcementEntry::Strike].SetText(Localization::Get("Splitter_Ultimate") + ": Lv." + ToText(level) + " " +
                                            strike->SpecialStrikeName);
    tab[ReinforcementEntry::Effect].SetText(GameText::InsertBattleSkillValues(strike->EffectInfo, GetSSValues(*strike, level)));
    tab.AddAction(ReinforcementEntry::Open, onSelection);
    // Without an action for the portrait, Info selects just as Open does; the rows of this page
    // rely on that.
    tab.AddAction(ReinforcementEntry::Info, onPortrait ? onPortrait : onSelection);
}

void UIRepCharSelection::SetRepCharacter(UIElement& entry) {
    const ServerData& data = Server();
    // Looked up by id instead of being held by the row, as the stored characters may change while
    // the page is open.
    const auto record = std::ranges::find(data.PlayerCharacters, entry.EntryID, &dbPlayerCharacter::PCR_ID);
    if (record == data.PlayerCharacters.end()) return Popup::PopupMessage("", Localization::Get("unable to set Rep Char"));
    // Choosing the current one again sends no request.
    if (data.playerInfo.PLY_RepresentativeID == record->PCR_ID) return;
    // The name is copied for the answer, because record points into the stored characters and may
    // no longer be valid by then.
    GameManagerAccount::Instance->SetRepresentativeCharacter(
        *record, WhileHere([this, name = GameSystem::NameOf(*record, Tables())] {
            UINotification::AddNoficationRequest(Localization::Format("RepChar: {0}", {name}));
            RefreshRepCharacterSelection();
        }),
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("unable to set Rep Char"), GameText::APIFuncError(func, error));
        });
}

}  // namespace sorvane
