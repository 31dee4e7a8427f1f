/*
 * Lets the player pick characters from a list and hands the picked ids to the action that the
 * caller gave. Both ways of opening store the mode and the action, call Start to set the limit and
 * the first picks, and then add the rows, which read those picks for their marks. Taps change
 * PCR_List and NPC_List, and Confirm closes the page and runs the action of the current mode.
 */
#include "screens/characters/CharacterTeamSelect.h"

#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "game/GameManagerGuild.h"
#include "layouts/Characters/TeamSelect.h"
#include "layouts/Characters/TeamTab.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "server/records/SavedCharacters.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Lists.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::TeamSelect, layouts::Characters::TeamTab;

void CharacterTeamSelect::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(TeamSelect::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        LayerControl->ClosePage(this);
    });
    Panel->On(TeamSelect::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Team); });
    Panel->On(TeamSelect::Confirm, [this] { Confirm(); });
}

// Leaves the picks alone, because Confirm hands them out after it has closed the page.
void CharacterTeamSelect::mClose() {
    ShowPanel(false);
    ClearRows();
}

void CharacterTeamSelect::ClearRows() {
    AddRows(Panel[TeamSelect::Fighters], 0, {});
    UIFunction::ClearList(Panel[TeamSelect::Fighters]);
}

std::vector<CombatCharData> CharacterTeamSelect::GetPlayerCharCombatantFullList() {
    std::vector<CombatCharData> fighters;
    // A record that can't be converted is left out, so a position in the result need not match one
    // in the server's list.
    for (const dbPlayerCharacter& record : Server().PlayerCharacters)
        if (std::optional<CombatCharData> fighter = ToFighter(record)) fighters.push_back(std::move(*fighter));
    return fighters;
}

std::optional<CombatCharData> CharacterTeamSelect::ToFighter(const dbPlayerCharacter& record) {
    try {
        // Thrown here so that missing battle data takes the same way as unreadable data: a log
        // line and no fighter.
        if (record.PCR_CharacterBattleData.empty()) throw JsonError("there is none");
        CombatCharData fighter = GameSystem::GetFriendRepCombatChar(record, Tables());
        // The rows and the picks go by the id of the server's record, so the fighter has to carry
        // it too.
        fighter.CombatantID = record.PCR_ID;
        return fighter;
    } catch (const JsonError& error) {
        LogError("Unable to convert PCR combatant [PCR_ID " + ToText(record.PCR_ID) + "]: " + error.what());
        return std::nullopt;
    }
}

// ---- opening ----

void CharacterTeamSelect::StartGuildCharSelection(int maxCount, const std::vector<int>& currentChars,
                                                  Then<const std::vector<int>&> onConfirmSelection, const std::string& subject) {
    isGuildMode_ = true;
    onConfirmGCSelectionAction_ = std::move(onConfirmSelection);
    // Before the rows: each row looks in the picks to see whether it is marked, and Start clears
    // the list.
    Start(maxCount, currentChars, {}, subject);
    for (const dbPlayerCharacter& record : Server().PlayerCharacters) AddGuildChar(record);
    LayerControl->OpenPopUpPage(*this);
}

void CharacterTeamSelect::StartCharacterTeamSelect_SinglePlayTest(int maxCount, const std::vector<int>& currentPCR,
                                                                  const std::vector<int>& currentNPC,
                                                                  Then<const std::vector<int>&, const std::vector<int>&> onConfirmSelection,
                                                                  bool allowplayerChar) {
    isGuildMode_ = false;
    onConfirmSelectionAction_ = std::move(onConfirmSelection);
    Start(maxCount, currentPCR, currentNPC, "");
    const auto players = allowplayerChar ? Server().PlayerCharacters : std::vector<dbPlayerCharacter>();
    const int playerCount = static_cast<int>(players.size());
    const std::vector<int> opponents = Tables().GetNPCFullListID();
    // The player's characters come first, then the opponents: with three characters, row 4 is
    // opponents[1]. The action holds copies of both lists, so it can still be run after this
    // method has returned. A row without a usable fighter adds no tab.
    AddRows(Panel[TeamSelect::Fighters], playerCount + static_cast<int>(opponents.size()), [=, this](int row) {
        if (row >= playerCount) {
            if (const CombatCharData* npc = Tables().GetNPCCombatant(opponents[row - playerCount])) AddCombatant(*npc, false);
        } else if (const std::optional<CombatCharData> fighter = ToFighter(players[row])) {
            AddCombatant(*fighter, true);
        }
    });
    LayerControl->OpenPopUpPage(*this);
}

void CharacterTeamSelect::Start(int maxCount, const std::vector<int>& playerChars, const std::vector<int>& npcs,
                                const std::string& subject) {
    MaxMemberCount = maxCount;
    Panel[TeamSelect::Subject].SetText(subject);
    Panel[TeamSelect::SubjectPlate].SetShown(!subject.empty());
    const auto first = [](const std::vector<int>& ids, int count) {
        // A negative count takes none, and one larger than the list takes them all.
        return std::vector(ids.begin(), ids.begin() + std::clamp(count, 0, static_cast<int>(ids.size())));
    };
    PCR_List = first(playerChars, maxCount);
    // Opponents get only the places that are left: with a limit of 5 and three characters, the
    // first two of them stay.
    NPC_List = first(npcs, maxCount - static_cast<int>(PCR_List.size()));
    ClearRows();
    UpdateCounter();
}

// ---- the rows ----

void CharacterTeamSelect::AddGuildChar(const dbPlayerCharacter& record) {
    const GameData& tables = Tables();
    const bool isAvaliable = GameManagerGuild::Instance->IsGuildCharAvaliable(record.PCR_ID);
    // A recruitable character has its own template; any other is looked up among the opponents. A
    // record found in neither gets no row.
    if (const CharTemplate* row = tables.GetCharTemplate(record.PCR_CharacterID))
        AddTab({record.PCR_ID, true, record.PCR_CharacterName, "", row->CharSpriteID, record.PCR_CurrentGrade, isAvaliable});
    else if (const CombatCharData* npc = tables.GetNPCCombatant(record.PCR_CharacterID, true))
        AddTab({record.PCR_ID, true, npc->DisplayName, npc->Title, npc->SpriteID, record.PCR_CurrentGrade, isAvaliable});
}

void CharacterTeamSelect::AddCombatant(const CombatCharData& data, bool isPlayerChar) {
    // A fractional star grade is rounded down, and a fighter added here always counts as
    // available.
    AddTab({data.CombatantID, isPlayerChar, data.DisplayName, GameText::GetFighterTitle(data), data.SpriteID, FloorToInt(data.StarGrade)});
}

void CharacterTeamSelect::AddTab(const Member& member) {
    UIElement& tab = *TheEngine().Layouts.Load("Characters/TeamTab")->Build(Panel[TeamSelect::Fighters]).Get<UIElement>();
    tab.EntryID = member.ID;
    // Tells which of the two lists the row belongs to, not whether it is picked. PicksOf reads it,
    // so it has to be set before the mark below.
    tab.ToggleValue = member.IsPlayerChar;
    tab[TeamTab::Name].SetText(member.Name);
    tab[TeamTab::Title].SetText(member.Title);
    SpriteMaster::GetCharacterSprite(tab[TeamTab::Portrait], member.SpriteID,
                                     member.IsPlayerChar ? CharSpriteType::MainCharThumbnail : CharSpriteType::Thumbnail);
    UIFunction::SetStarPanel(tab[TeamTab::Stars], member.StarGrade, 5);
    tab[TeamTab::Picked].SetShown(std::ranges::count(PicksOf(tab), member.ID) > 0);
    tab[TeamTab::Busy].SetShown(!member.IsAvaliable);
    tab.On(TeamTab::Pick, [this, &tab] { OnTabHit(tab); });
}

// Two lists keep a record and an opponent with the same number apart.
std::vector<int>& CharacterTeamSelect::PicksOf(const UIElement& tab) { return tab.ToggleValue ? PCR_List : NPC_List; }

void CharacterTeamSelect::OnTabHit(UIElement& tab) {
    std::vector<int>& picks = PicksOf(tab);
    // Erasing comes first and answers the question: nothing removed means that the row wasn't
    // picked, so this tap picks it.
    const bool isPicked = std::erase(picks, tab.EntryID) == 0;
    // Only a new pick can be refused, and by then nothing has changed. At the limit, a tap on a
    // picked row still takes it out.
    if (isPicked && PickCount() >= MaxMemberCount)
        return UINotification::AddNoficationRequest(Localization::Get(isGuildMode_ ? "Exceed Max Character Count" : "Exceed Team Max"));
    UISoundPlayer::Play(isPicked ? UISound::GeneralToggleOn : UISound::GeneralToggleOff);
    // New picks go to the end, so the action gets them in the order of the taps, after those set
    // at the start.
    if (isPicked) picks.push_back(tab.EntryID);
    tab[TeamTab::Picked].SetShown(isPicked);
    UpdateCounter();
}

void CharacterTeamSelect::UpdateCounter() { UIFunction::SetUsage(Panel[TeamSelect::Usage], PickCount(), MaxMemberCount); }

void CharacterTeamSelect::Confirm() {
    // Only the guild needs at least one pick; a test battle can be confirmed with empty lists.
    if (isGuildMode_ && PCR_List.empty()) return UINotification::AddNoficationRequest(Localization::Get("No Characters selected"));
    LogInfo("Team Confirm [P " + GameText::IntList(PCR_List) + "] [N " + GameText::IntList(NPC_List) + "]");
    // First, for what follows may open the next page.
    LayerControl->ClosePage(this);
    if (isGuildMode_)
        RunOnce(onConfirmGCSelectionAction_, PCR_List);
    else
        RunOnce(onConfirmSelectionAction_, PCR_List, NPC_List);
}

}  // namespace sorvane
