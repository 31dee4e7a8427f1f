/*
 * Creates a character, either the regular way or with a ticket item, and leads the player into its
 * first day. Both ways send the choices to the server and end in StartNewLife with the ID of the
 * new record. That loads the character, plays the opening slides and then starts the game, closing
 * the menu panels on the way.
 */
#include "app/GameFlow.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/CharData.h"
#include "model/CharTemplate.h"
#include "model/NetworkItem.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIComicSlideShow.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "server/client/ClientData.h"
#include "server/records/CharacterRecords.h"
#include "tables/Localization.h"
#include "ui/TutorialManager.h"
#include "ui/UINotification.h"

namespace sorvane {

void GameFlow::RegularCharacterCreation(const CharTemplate& charTemplate, int, std::vector<int> talents, std::string charName,
                                        bool enableTutorial) {
    UISoundPlayer::Play(UISound::Confirm);
    CreateNewCharacter(
        charTemplate.CharID, charName, talents, charTemplate.UltimatePreset.SubjectID, enableTutorial,
        [this](const dbPlayerCharacter& record) { StartNewLife(record.PCR_ID); }, FailMessage("OnCharacterCreationFail"));
}

// The guide's pupil is the only character until the lessons are over: each log-in leads to him.
void GameFlow::StartTicketCharacterCreation(int, int charTemplateID, int starGrade) {
    // While a tutorial manager exists and the new player steps aren't completed, the ticket is
    // refused before the creation panel opens.
    if (TutorialManager::Instance && !HasCompletedNewPlayerTutorialStep())
        return UINotification::Refuse(Localization::Get("TopPanel_PLS_CompleteTutorial"));
    UICharCreation::Instance->StartOneTimeTicketCharCreation(charTemplateID, starGrade);
}

void GameFlow::ConfirmTicketCharacterCreation(const CharTemplate& charTemplate, int starLevel, std::vector<int> talents,
                                              std::string charName, bool enableTutorial) {
    UISoundPlayer::Play(UISound::Confirm);
    // The ticket isn't passed in: its item ID follows from the character and the star level, so
    // both must be those the ticket was opened with.
    const int ticket = NetworkItemFactory::GetCharacterUnlockItemID(charTemplate.CharID, starLevel);
    LogInfo("Creating Char via Ticket ID [" + ToText(ticket) + "]");
    UseItemCharTicket(
        ticket, charName, talents, charTemplate.UltimatePreset.SubjectID, charTemplate.UltimatePreset.Value, enableTutorial,
        [this](const dbPlayerCharacter& record) { StartNewLife(record.PCR_ID); }, FailMessage("OnCharTicketCreationFail"));
}

void GameFlow::StartNewLife(int pcrID) {
    // Loading has to succeed first, since the sprite for the slides is read from Character()
    // below.
    if (!LoadCharacter(pcrID)) return ForceReturnStartMenu({});
    // There is no battle to resume in a new life, hence the null session. The panels are closed
    // from StartGame's callback, not before it, so they stay up until the game's own page is about
    // to replace them.
    const auto start = [this] {
        StartGame(nullptr, [] {
            UIComicSlideShow::Instance->CloseSlideShowPanel();
            UICharCreation::Instance->ExitCharCreation();
            UIStartMenuCharSelect::Instance->ExitCharSelect();
            UIStartMenu::Instance->ExitStartMenu();
        });
    };
    UIComicSlideShow::Instance->PlaySlideSetup(Character().CharSpriteID, start, [] { UICharCreation::Instance->ExitCharCreation(); });
}

}  // namespace sorvane
