/*
 * Shows the roster, with its free slots and the detail card of one character, and starts what can
 * be done with that character. Two sources are joined by character ID: characters_, the list last
 * fetched, and the server's records, which hold the status. A tap on a tab puts its ID in
 * currentChar_, and the card's buttons look both up from there. Changes go to the server first,
 * and RefreshCharPanel then fetches the list and builds the tabs anew. Character creation and the
 * detail card lie over the roster and are closed before the page itself.
 */
#include "screens/menu/UIStartMenuCharSelect.h"

#include <algorithm>

#include "assets/BGMPlayer.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "engine/Sequence.h"
#include "engine/Tween.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/CharDetail.h"
#include "layouts/Menu/CharSelect.h"
#include "layouts/UIPrefabs/CharCreationTab.h"
#include "model/BGMTrack.h"
#include "model/Capacities.h"
#include "model/CharTemplate.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/PCRStatusEnum.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/PlayersTime.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "simulation/Economy.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/ApplicationManager.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/Transition.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::CharDetail, layouts::Menu::CharSelect;

namespace {

// Shared by the slide, the fade and the delayed hiding, which have to end together.
constexpr float kAnimTime = 0.4f;

// The pointer leads into the server's own list, so look it up anew after anything that may change
// that list. An unknown ID gives null.
const dbPlayerCharacter* FindRecord(int charID) {
    const auto& records = Server().PlayerCharacters;
    const auto record = std::ranges::find(records, charID, &dbPlayerCharacter::PCR_ID);
    return record == records.end() ? nullptr : &*record;
}

// A character without a record is logged and reported as NotExist, which the roster places among
// the completed ones.
PCRStatusEnum GetPCRStatus(int charID) {
    if (const dbPlayerCharacter* record = FindRecord(charID)) return record->PCR_Status;
    LogError("CharData [CharID " + ToText(charID) + "] not found in dbPlayerCharacters");
    return PCRStatusEnum::NotExist;
}

// Parts that are not numbers are left out: "1~x~3" gives 1 and 3. The result may therefore be
// empty, and ReplayGameEnding checks for that.
std::vector<int> ParseIntList(std::string_view text) {
    std::vector<int> numbers;
    for (const std::string_view part : StringExtension::SplitAt(text, '~'))
        if (const auto number = ParseInt(part)) numbers.push_back(*number);
    return numbers;
}

void Note(const char* key) { UINotification::AddNoficationRequest(Localization::Get(key)); }

}  // namespace

// ---- as a page ----

void UIStartMenuCharSelect::OnSceneLoad() {
    Layer = UILayer::StartMenu;
    Panel->On(CharSelect::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Roster); });
    Panel->On(CharSelect::MakeRoom, [this] { ExpandCharacterSlot(); });
    Panel->On(CharSelect::BuyMonthCard, [this] { MonthCardPromotion(); });
    UIElement& detail = CharDetailPanel();
    detail.Object().SetShown(false);
    detail.On(CharDetail::Close, [this] { CloseDetail(); });
    detail.On(CharDetail::Continue, [this] { CharStartGame(); });
    detail.On(CharDetail::StarUp, [this] { CharStarGradeUp(); });
    // The sheet gets a pointer into characters_, not a copy of the character.
    detail.On(CharDetail::ShowSheet, [this] { UICharacterInfo::Instance->StartCharInfo_SinglePlay(&CurrentCharacter()); });
    detail.On(CharDetail::Delete, [this] { CharDelete(); });
    detail.On(CharDetail::Replay, [this] { ReplayGameEnding(); });
}

void UIStartMenuCharSelect::StartCharSelectPanel(std::vector<CharData> charList, int) {
    // The tabs are filled before the page opens, so it slides in complete. The slot number passed
    // in is not used; the limits are read from the server data.
    RefreshCharSelectList(std::move(charList));
    LayerControl->OpenFullPage(*this);
}

void UIStartMenuCharSelect::Open() {
    CanvasAnimation(true);
    CharDetailPanel().Object().SetShown(false);
    UICharCreation::Instance->CloseCharCreationTemplateSelction();
    UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::Campaign);
    RunOnce(onLoadComplete_);
}

void UIStartMenuCharSelect::mShow() {
    // This comes first because RefreshCharPanel gives up while the panel is hidden, and
    // CanvasAnimation is what shows it.
    CanvasAnimation(true);
    RefreshCharPanel();
    UIStartMenu::Instance->SetGlowFrame(UIStartMenu::StartMenuTab::Campaign);
    RunOnce(onLoadComplete_);
}

void UIStartMenuCharSelect::mClose() {
    CharDetailPanel().Object().SetShown(false);
    // Creation may already be gone when the page closes, hence the check, which Open does without.
    if (UICharCreation::Instance) UICharCreation::Instance->CloseCharCreationTemplateSelction();
    CanvasAnimation(false);
}

void UIStartMenuCharSelect::ExitCharSelect() {
    CharDetailPanel().Object().SetShown(false);
    if (UICharCreation::Instance) UICharCreation::Instance->CloseCharCreationTemplateSelction();
    // Closing is asked for only while the page is open, so this can be called from anywhere to
    // make sure that the roster is gone.
    if (LayerControl->IsPageOpen(*this)) LayerControl->ClosePage(this);
}

// The back key closes what lies over the roster first.
bool UIStartMenuCharSelect::CanBeClosePage() {
    // Each press closes one layer, creation before the detail card. False tells the caller that
    // the page itself stays; only with neither of them open is the answer true.
    if (UICharCreation::Instance && UICharCreation::Instance->IsCharTempSelectActive()) {
        UISoundPlayer::Play(UISound::PanelMidExit);
        UICharCreation::Instance->CloseCharCreationTemplateSelction();
        return false;
    }
    if (!CharDetailPanel().Object().Shown()) return true;
    CloseDetail();
    return false;
}

void UIStartMenuCharSelect::CanvasAnimation(bool isSlideIn) {
    // Asking for the state the panel is already in does nothing, so Open and mShow may both call
    // this without starting the slide twice.
    if (isSlideIn == IsPanelShown()) return;
    // A slide still running would pull the page and its alpha against the new one.
    if (slide_) slide_->Stop();
    SceneObject& page = Panel[CharSelect::Page];
    FadeGroup& group = Panel[CharSelect::Fade];
    const float width = ApplicationManager::GetScreenArea().x;
    if (isSlideIn) {
        ShowPanel(true);
        group.SetAlpha(0);
        // The page comes in from the right and leaves to the left: with a width of 1080 it moves
        // from 1080 to 0, and later from 0 to -1080.
        page.SetAnchoredPosition({width, 0});
    } else {
        // The panel has to stay visible while it slides out, so it is hidden only after the time
        // the slide takes.
        HidePanelIn(kAnimTime);
    }
    slide_ = StartSequence()
                 .Join(MoveAnchoredTo(page, {isSlideIn ? 0 : -width, 0}, kAnimTime))
                 .Join(FadeTo(group, isSlideIn ? 1.0f : 0.0f, kAnimTime));
}

// Goes through the start menu, which fetches the characters anew before it opens the roster.
void UIStartMenuCharSelect::SetCharCreationInvitation() {
    DelayAction([] { UIStartMenu::Instance->StartCharSelectionPanel(); }, 1);
}

// ---- the lists ----

void UIStartMenuCharSelect::RefreshCharPanel() {
    if (!Instance || !Instance->IsPanelShown()) return;
    GameManagerCharacters::Instance->GetSinglePlayCharDatas(
        [](std::vector<CharData> characters, int) {
            // The page may have gone while the request was under way, so Instance is checked again
            // before the answer is used.
            if (Instance) Instance->RefreshCharSelectList(std::move(characters));
        },
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get("Refresh Panel Fail"), GameText::APIFuncError(func, error));
        });
}

void UIStartMenuCharSelect::RefreshCharSelectList(std::vector<CharData> charList) {
    characters_ = std::move(charList);
    // The old tabs go back to the pool before new ones are taken, or each refresh would add a
    // second set to the lists.
    UIFunction::RecycleElements(tabs_);
    UIFunction::RecycleElements(idleSlotTabs_);
    int ongoing = 0, completed = 0;
    for (const CharData& character : characters_) {
        const PCRStatusEnum status = GetPCRStatus(character.CharID);
        const bool isOngoing = status == PCRStatusEnum::None || status == PCRStatusEnum::Fail;  // a debt can still be paid
        // Only None takes up a playing slot. Fail is listed with the ongoing ones but leaves its
        // slot free.
        ongoing += status == PCRStatusEnum::None;
        // Skipped after the count above: such a character gets no tab, yet its slot stays taken if
        // its status is None.
        if (character.CharTemplateID == 0) continue;
        completed += !isOngoing;
        tabs_.emplace_back(
            UIObjectPool::GetUIObject(UIPrefabType::CharacterTab, Panel[isOngoing ? CharSelect::Ongoing : CharSelect::Completed]));
        // OnCharSelected reads the ID from here to know whose tab was tapped.
        tabs_.back()->EntryID = character.CharID;
        UIFunction::SetupCharEntryTab(
            *tabs_.back(), character, [this](UIElement& entry) { OnCharSelected(entry); }, status);
    }
    // One creation tab for each playing slot left. With a limit of 3, one character at None and
    // one at Fail, ongoing is 1 and two tabs are added; at or above the limit there are none.
    for (int i = ongoing; i < Server().GetPlayingSaveCharacterMSlotCountLimit(); ++i) {
        idleSlotTabs_.emplace_back(UIObjectPool::GetUIObject(UIPrefabType::CharCreationTab, Panel[CharSelect::Ongoing]));
        idleSlotTabs_.back()->On(layouts::UIPrefabs::CharCreationTab::Open, [this] { OnStartCharCreationHit(); });
    }
    Panel[CharSelect::CompletedDivider].SetShown(completed > 0);
    Panel[CharSelect::MonthCardButton].SetShown(!GameManagerAdverts::HasMonthCard90Day());
    // The child count is taken after both loops, so that the button comes behind the tabs they
    // added.
    Panel[CharSelect::MonthCardButton].SetSiblingIndex(Panel[CharSelect::Ongoing].ChildCount());
    RefreshCharSlotCount();
    // A star may be new, from the store that the open card led to.
    if (const auto shown = std::ranges::find(characters_, currentChar_, &CharData::CharID); shown != characters_.end())
        UIFunction::SetStarPanel(CharDetailPanel()[CharDetail::Stars], shown->StarGrade, 5);
}

void UIStartMenuCharSelect::RefreshCharSlotCount() {
    // This is the limit on the whole roster, not the limit on characters in play that decides the
    // number of creation tabs.
    SetCharacterCountSlider(GameManagerCharacters::UsedCharacterSlots(), Server().playerInfo.PLY_CharacterSlotLimit);
}

void UIStartMenuCharSelect::SetCharacterCountSlider(int current, int max) {
    // Guards the division. With a max of 0 the bar keeps its last fill and an error is logged,
    // while the text still shows the numbers. Otherwise 6 of 8 fills it to 0.75.
    if (max != 0)
        Panel[CharSelect::CountBar].SetFill(static_cast<float>(current) / static_cast<float>(max));
    else
        LogError("CharSelect: Max Char Slot Count is 0");
    Panel[CharSelect::Count].SetText(ToText(current) + "/" + ToText(max));
}

// Callers have to expect null, which is the answer when each playing slot is taken.
UIElement* UIStartMenuCharSelect::GetIdleSlot() const {
    if (!idleSlotTabs_.empty()) return idleSlotTabs_.front();
    LogError("No idle character slot avaliable!");
    return nullptr;
}

// ---- a new character, and room for more ----

void UIStartMenuCharSelect::OnStartCharCreationHit() {
    // The check runs on the tap, not when the tab is made: a free playing slot does not mean that
    // the roster has room for another character.
    if (!GameManagerCharacters::Instance->CharacterCreationSlotLimitCheck()) return ShowFullRoster();
    UISoundPlayer::Play(UISound::GeneralButton);
    if (UITopPanel::Instance) UITopPanel::Instance->ForceCloseDropDownMenu();
    UICharCreation::Instance->StartCharCreationPanel();
}

void UIStartMenuCharSelect::ShowFullRoster() {
    UINotification::AddNoficationRequest(Localization::Get(LocalizationKeys::Error_CharacterCountReachLimit));
    constexpr Color yellow{1, 0.92f, 0.016f, 1}, white{1, 1, 1, 1};
    Label &count = Panel[CharSelect::Count], &caption = Panel[CharSelect::CountCaption];
    for (Label* label : {&count, &caption}) {
        // A second tap may come in the middle of the flash. Stopping the old tweens and going back
        // to white lets the new flash start from the same point.
        label->Object().StopTweens();
        label->SetColor(white);
    }
    // Both labels turn yellow together and then white together, a quarter of a second each way.
    StartSequence()
        .Append(ColorTo(count, yellow, 0.25f))
        .Join(ColorTo(caption, yellow, 0.25f))
        .Append(ColorTo(count, white, 0.25f))
        .Join(ColorTo(caption, white, 0.25f));
    if (GameManagerCharacters::Instance->CharacterSlotExpansionLimitCheck()) return;
    SceneObject& expand = Panel[CharSelect::MakeRoomButton].Object();
    // A shake cut short by the next tap must not run on beside the new one.
    expand.StopTweens();
    StartTween(Shake(expand, 5, 0.5f, 10));
}

void UIStartMenuCharSelect::ExpandCharacterSlot() {
    UISoundPlayer::Play(UISound::GeneralButton);
    UIStartMenu::Instance->JumpToInventoryItem();
}

void UIStartMenuCharSelect::MonthCardPromotion() {
    Confirmation::StartConfirmationWindow(
        "", Localization::Get("StartMenuCharSelect_MonthcardPromo"),
        [] { GameManagerFlow::Instance->GameStoreShortCut(GameStorePage::Tribute); }, {}, Localization::Get("Splitter_Purchase"));
}

// ---- one character ----

UIElement& UIStartMenuCharSelect::CharDetailPanel() const { return Panel[CharSelect::Detail]; }

// The selected ID has to be in characters_, since the search result is used without a check. The
// reference holds until RefreshCharSelectList replaces the list.
const CharData& UIStartMenuCharSelect::CurrentCharacter() const { return *std::ranges::find(characters_, currentChar_, &CharData::CharID); }

const dbPlayerCharacter* UIStartMenuCharSelect::CurrentRecord() const { return FindRecord(currentChar_); }

void UIStartMenuCharSelect::OnCharSelected(UIElement& entry) {
    // Set before the lookups below, as both find their character through this ID.
    currentChar_ = entry.EntryID;
    UISoundPlayer::Play(UISound::PanelMidStart);
    const dbPlayerCharacter* record = CurrentRecord();
    // Without a record there is no status to choose the buttons by, so the card is not opened.
    if (!record) return Popup::PopupMessage("", Localization::Get("MissingData"));

    const CharData& character = CurrentCharacter();
    using enum PCRStatusEnum;
    const PCRStatusEnum status = record->PCR_Status;
    // Three states count as over. For them the days left are shown as 0 instead of MaxGameDays
    // less the days played.
    const bool isOver = status == FinishEnding || status == FinishEndAndRedeemed || status == FailEnd;
    const GameData& tables = Tables();
    const CompanyData* company = tables.GetCompanyData(character.CompanyID);
    UIElement& detail = CharDetailPanel();
    UIFunction::SetStarPanel(detail[CharDetail::Stars], character.StarGrade, 5);
    detail[CharDetail::Name].SetText(character.CharacterName);
    detail[CharDetail::Status].SetText(GameText::PCRStatus(status));
    // The order has to match the value slots of the card, which are filled by position from
    // CharDetail::Value on. A new value in the middle shifts the ones after it. Without a company
    // the job title and salary stay empty but keep their places.
    const std::string values[] = {
        ToText(character.Cash()),
        ToText(character.Exp()),
        company ? GameText::GetJobTitle(company->Industry, character.JobRank, true) : "",
        company ? ToText(GameSystem::FindDaySalaryAmount(character, *company, tables.GetBaseDaySalary(character.JobRank))) : "",
        GameText::GetAdventureTitle(GameSystem::GetAdventureRank(character.Veterancy)),
        ToText(character.Veterancy),
        GameText::DayElaseToYYMMDD(character.DayElapsed),
        Localization::Format("{0}天", {ToText(isOver ? 0 : GameValues::MaxGameDays - character.DayElapsed)}),
        PlayersTime(character.LastPlayDate),
    };
    for (int i = 0; i < std::ssize(values); ++i) detail[CharDetail::Value + i].SetText(values[i]);
    // At most one of the three buttons shows: continue for None and Fail, claim for FinishEnding,
    // replay for the two states that are over with nothing left to claim. A status outside these
    // leaves the card without any.
    detail[CharDetail::ContinueButton].SetShown(status == None || status == Fail);
    detail[CharDetail::ClaimButton].SetShown(status == FinishEnding);
    detail[CharDetail::ReplayButton].SetShown(status == FinishEndAndRedeemed || status == FailEnd);
    detail.Object().SetShown(true);
}

void UIStartMenuCharSelect::CloseDetail() {
    UISoundPlayer::Play(UISound::PanelMidExit);
    CharDetailPanel().Object().SetShown(false);
}

void UIStartMenuCharSelect::CharStartGame() {
    const dbPlayerCharacter* record = CurrentRecord();
    if (record && record->PCR_Status == PCRStatusEnum::FinishEnding)
        return GameManagerFlow::Instance->OnCharRaisingEndingComplete(currentChar_);  // its reward still waits
    // Asked before the sound and the loading, so that a character held back at its current day
    // stays on this page.
    if (GameManagerChoices::HasElapseDayContentBlock(CurrentCharacter().DayElapsed, {})) return;
    if (UITopPanel::Instance) UITopPanel::Instance->ForceCloseDropDownMenu();
    UISoundPlayer::Play(UISound::StartGame);
    GameManagerFlow::Instance->StartLoadGame(currentChar_);
}

void UIStartMenuCharSelect::CharStarGradeUp() {
    const dbPlayerCharacter* record = CurrentRecord();
    if (record && record->PCR_FixGrade) return Note("StartMenuCharSelect_TicketCharCannotUpgrade");
    const CharData& character = CurrentCharacter();
    const CharTemplate* row = Tables().GetCharTemplate(character.CharTemplateID);
    // LevelDatas has one entry for each grade: with 5 entries a character at 4 may go on and one
    // at 5 may not. A missing template or a grade of 0 ends with the same note.
    if (!row || character.StarGrade <= 0 || character.StarGrade >= std::ssize(row->LevelDatas)) return Note("MaxCharStarGradeReached");
    // Nothing is upgraded here; the store is opened and then told which character to select. The
    // ID is copied into the action, which does not depend on this page's selection.
    UIGameStore::GameStoreShortCut(GameStorePage::Characters, [id = row->CharID] { UIGameStore::SelectCharTab(id); });
}

void UIStartMenuCharSelect::CharDelete() {
    // The ID is fixed when the question is asked, so the answer applies to the character named in
    // it even if currentChar_ has changed by then.
    const auto remove = WhileHere([this, id = currentChar_] {
        GameManagerCharacters::Instance->DeleteCharacter(id, WhileHere([this] {
                                                             CharDetailPanel().Object().SetShown(false);
                                                             // The tab goes only with the fresh list from the
                                                             // server. If the deletion fails, card and roster
                                                             // stay as they are and a message is shown.
                                                             RefreshCharPanel();
                                                         }),
                                                         GameManagerRequests::FailMessage("StartMenuCharSelect_RemoveCharFail"));
    });
    Confirmation::StartConfirmationWindow(
        Localization::Get("StartMenuCharSelect_RemoveChar"),
        GameText::InsertValues(Localization::Get("StartMenuCharSelect_Remove"), {CurrentCharacter().CharacterName}), remove);
}

// ---- its ending once more ----

void UIStartMenuCharSelect::ReplayGameEnding() {
    const dbPlayerCharacter* record = CurrentRecord();
    if (!record) return;
    // A FailEnd character gets a fixed list, whatever its record says; the others replay the
    // endings stored as numbers parted by '~'.
    const std::vector<int> endings = record->PCR_Status == PCRStatusEnum::FailEnd ? std::vector{1} : ParseIntList(record->PCR_Ending);
    // Left before anything is hidden, so the card stays open when there is nothing to replay.
    if (endings.empty()) return;
    CharDetailPanel().Object().SetShown(false);
    // The list and what follows it are handed over before the transition starts, because
    // LoadEndings runs from that transition's callback and needs them in place.
    UIEndingPanel::Instance->SetEndingList(
        endings, [this] { Transition::SetTransitionScreen(false, WhileHere([this] { OnEndingReplayed(); })); }, true);
    Transition::SetTransitionScreen(true, [] {
        if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Hide);
        UIEndingPanel::Instance->LoadEndings(true);
    });
}

// Puts back what the replay changed: the card hidden in ReplayGameEnding, the top bar and the menu
// music. The universal block is lifted too, so that the page takes taps again.
void UIStartMenuCharSelect::OnEndingReplayed() {
    CharDetailPanel().Object().SetShown(true);
    GameManagerRequests::ToggleUniversalBlock(false);
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Default);
    BGMPlayer::PlayBGMTrack(BGMTrack::StartMenu, true, true);
}

}  // namespace sorvane
