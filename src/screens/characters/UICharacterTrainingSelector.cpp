/*
 * Lets the player pick a strike that a guild character should train, and hands its ID to the
 * action of the caller. StartCombatSkillSelection stores character and action and lists the
 * strikes; a click on one checks the price and asks for confirmation. This page only compares and
 * shows the price: paying and training are left to the action.
 */
#include "screens/characters/UICharacterTrainingSelector.h"

#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerGuild.h"
#include "layouts/Characters/TrainingSelector.h"
#include "model/GameData.h"
#include "model/SpecialStrikeData.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::TrainingSelector;

void UICharacterTrainingSelector::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(TrainingSelector::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    // Techniques and inner strengths can't be trained so far.
    UIFunction::SetTabs(Panel[TrainingSelector::Tabs],
                        {[this] { ShowSelection({}); }, [this] { ShowSelection({}); },
                         [this] { ShowSelection(guildChar_ ? guildChar_->GetIDList_SS() : std::vector<int>()); }});
}

void UICharacterTrainingSelector::StartCombatSkillSelection(int pcrID, Then<int> onSelectionConfirm) {
    // Kept in a local until it is known to exist. For an unknown pcrID the page doesn't open, the
    // action is never called, and an earlier character and action stay as they were.
    std::optional<GuildCharData> guildChar = GameManagerGuild::GetGuildCharData(pcrID);
    if (!guildChar) return;
    guildChar_ = std::move(guildChar);
    onSelectionConfirmAction_ = std::move(onSelectionConfirm);
    // 2 is the tab of the strikes, the third of the handlers given to SetTabs.
    UIFunction::OnTabSelect(Panel[TrainingSelector::Tabs], 2);
    ShowSelection(guildChar_->GetIDList_SS());
    LayerControl->OpenPopUpPage(*this);
}

// The strikes have to be those of guildChar_, since the loop reads level and bookmarks from it.
// Without a character just an empty list may be passed, as the tab handlers do.
void UICharacterTrainingSelector::ShowSelection(const std::vector<int>& strikes) {
    SceneObject& list = Panel[TrainingSelector::Skills];
    UIFunction::RecycleElements(list);
    for (const int id : strikes) {
        const SpecialStrikeData* row = Tables().GetSpecialStrike(id, true);
        if (!row) continue;
        const int level = guildChar_->GetSSComboLevel(id);
        const bool isBookMarked = std::ranges::count(guildChar_->Own().BookMarkedSkills, id) > 0;
        // The last argument locks the entry: at its highest level a strike has nothing left to
        // train.
        UIFunction::SetupSelectionSpecialStrikeTab(
            UIObjectPool::GetUIObject(UIPrefabType::CombatSkillBlock, list), *row, level, isBookMarked, false,
            [this](UIElement& entry) { OnSkillTabSelected(entry); }, level >= row->MaxLevel);
    }
    Panel[TrainingSelector::Nothing].SetShown(strikes.empty());
}

void UICharacterTrainingSelector::OnSkillTabSelected(UIElement& entry) {
    const std::string name = guildChar_->IsNPC ? GameText::GetNPCName(guildChar_->BaseCharTemplateID)
                                               : GameText::GetCharacterName(guildChar_->BaseCharTemplateID);
    // The price goes by the level the strike has now.
    const int price = GameSystem::GetGuildTrainingPrice(guildChar_->GetSSLevel(entry.EntryID));
    // Without a sect there are 0 souls, so a price above 0 is refused.
    const int souls = Server().Sect ? Server().Sect->SEC_Soul : 0;
    // Having exactly the price is enough: 50 souls pay for 50. The test comes before the window,
    // so the player is not asked about a training that can't be paid.
    if (souls < price) return UINotification::Refuse(Localization::Get("Guild_NotEnoughSoul"));
    Confirmation::StartConfirmationWindow(
        Localization::Get("Training"),
        Localization::Format("Begin {0}'s training in {1} ?", {name, GameText::GetSpecialStrikeName(entry.EntryID)}) + "\n" +
            GameText::InsertValues(Localization::Get("Guild_TrainingPrice"), {ToText(price), ToText(souls)}),
        WhileHere([this, id = entry.EntryID] {
            // The ID was copied when the window opened, as the pooled entry may show another skill
            // by now. The page closes before the action runs, so the action finds it already gone.
            LayerControl->ClosePage(this);
            RunOnce(onSelectionConfirmAction_, id);
        }));
}

}  // namespace sorvane
