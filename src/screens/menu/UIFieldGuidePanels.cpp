/*
 * Shows what a group holds: a region, a roster of people, a list of skills or events, or an ending
 * played again. OpenEntry chooses by the group's type; the panels with lists fill their rows first
 * and then call ShowCollection, which sets the head and brings the panel into sight. A row of
 * people or skills leads one step deeper, to a member or to the skill's detail. CurrentSkillID,
 * CurrentViewLevel and PreviousScrollRectY carry that detail between taps. What the player has
 * beaten, learnt or met is read from the server's records when a row is set up.
 */
#include <algorithm>

#include "assets/BGMPlayer.h"
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/FieldGuide.h"
#include "layouts/Menu/FieldGuideSkill.h"
#include "layouts/Menu/FieldGuideStar.h"
#include "layouts/Menu/SkillDetail.h"
#include "layouts/UIPrefabs/CharacterTab.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "layouts/UIPrefabs/EventTab.h"
#include "model/BGMTrack.h"
#include "model/CombatCharData.h"
#include "model/CombatStyles.h"
#include "model/EndingData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/InnerStrengthData.h"
#include "model/RegionData.h"
#include "model/SpecialStrikeData.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UIFieldGuide.h"
#include "server/client/ClientData.h"
#include "server/records/FieldGuideClaims.h"
#include "server/records/ServerData.h"
#include "simulation/Regions.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/Lists.h"
#include "ui/SlideShow.h"
#include "ui/Transition.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionJobs.h"
#include "ui/UIFunctionSkills.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

// The panels that the groups of the field guide open.

namespace sorvane {

using layouts::Menu::FieldGuide, layouts::Menu::FieldGuideSkill, layouts::Menu::FieldGuideStar, layouts::Menu::SkillDetail,
    layouts::UIPrefabs::CharacterTab, layouts::UIPrefabs::EventTab, layouts::UIPrefabs::CombatSkillBlock;

namespace {

// Looks through the records one by one for the first whose field equals the value, and gives null
// when there is none. The pointer leads into the vector, so it holds only as long as the vector is
// not changed.
template <class R>
const R* FindRecord(const std::vector<R>& records, int R::*id, int value) {
    const auto found = std::ranges::find(records, value, id);
    return found == records.end() ? nullptr : &*found;
}

bool IsBeaten(int combatantID) {
    const dbPlayerUnlockNPC* record = FindRecord(Server().UnlockedNPC, &dbPlayerUnlockNPC::PUN_CharacterID, combatantID);
    return record && record->PUN_Win > 0;
}

bool IsLearnt(int skillID) { return FindRecord(Server().MartialArts, &dbPlayerMartialArts::PMA_MAT_ID, skillID); }

// The rows that a group names; an id without a row is skipped.
template <class Row>
std::vector<const Row*> RowsOf(const dbFieldGuideReward& data, const Row* (*find)(int id)) {
    // Keeps the order of IDList. Callers have to name Row, as it can't be deduced from a lambda,
    // and the lambda must capture nothing to become a plain function pointer.
    std::vector<const Row*> rows;
    for (const int id : data.IDList)
        if (const Row* row = find(id))
            rows.push_back(row);
        else
            LogWarning("Field guide entry " + ToText(data.FGR_ID) + " names " + ToText(id) + ", which does not exist");
    return rows;
}

// A bar with its figures.
void ShowProgress(Image& bar, Label& figures, int current, int max) {
    // A maximum of 0, as an unknown region gives, leaves the bar empty and the figures at 0/0.
    bar.SetFill(static_cast<float>(current) / static_cast<float>(std::max(1, max)));
    figures.SetText(ToText(current) + "/" + ToText(max));
}

// The head of a panel that lists what is in a group.
void ShowCollection(UIElement& panel, const dbFieldGuideReward& data) {
    // Called last by the panels with lists, so the panel appears with its rows already in place.
    // The count comes from GetProgress and not from the rows, so it need not match the number of
    // rows when an id was skipped.
    const FieldGuideClaims::Progress progress = FieldGuideClaims::GetProgress(Server(), data);
    panel[FieldGuide::Title].SetText(data.FGR_Title.GetString());
    panel[FieldGuide::List].Parent()->Get<ScrollView>()->ScrollToTop();
    ShowProgress(panel[FieldGuide::Bar], panel[FieldGuide::Count], progress.Count, progress.Required);
    UISoundPlayer::Play(UISound::PanelFullStart);
    panel.Object().SetShown(true);
}

void SetFactionMemberTab(UIElement& tab, const CombatCharData& data, Done onClick) {
    constexpr int maxStars = 5;
    const bool isBeaten = IsBeaten(data.CombatantID);
    tab.EntryID = data.CombatantID;
    for (const auto part : {CharacterTab::Frame, CharacterTab::NamePlate, CharacterTab::StatusPlate, CharacterTab::Arrow})
        tab[part].SetShown(true);
    tab[CharacterTab::Lock].SetShown(false);
    tab[CharacterTab::Name].SetText(isBeaten ? data.DisplayName : "???");
    tab[CharacterTab::Status].SetDrawn(true);
    tab[CharacterTab::Status].SetText(isBeaten ? data.Title : "???");
    SpriteMaster::GetCharacterSprite(tab[CharacterTab::Portrait], isBeaten ? data.SpriteID : 0, CharSpriteType::Thumbnail);
    UIFunction::SetStarPanel(tab[CharacterTab::Stars], isBeaten ? std::min(RoundHalfToEven(data.StarGrade), maxStars) : 0, maxStars);
    tab.On(CharacterTab::Open, std::move(onClick));
}

Done Help(HelpPage slides) {
    return [slides] {
        UISoundPlayer::Play(UISound::GeneralButton);
        SlideShow::StartSlideShowByID(slides);
    };
}

}  // namespace

// Panels that lie over others come first: the skill detail before the skill list, a member before
// the roster. CanBeClosePage takes the first one shown, so in another order going back would close
// the list beneath and not the panel on top.
std::vector<UIElement*> UIFieldGuide::DetailPanels() const {
    return {&Panel[FieldGuide::Region], &SkillPanel(), &Panel[FieldGuide::Skills], &Panel[FieldGuide::Member], &Panel[FieldGuide::Roster],
            &Panel[FieldGuide::Events]};
}

UIElement& UIFieldGuide::SkillPanel() const { return Panel[FieldGuide::Skills][FieldGuide::Detail]; }

void UIFieldGuide::SetupPanels() {
    for (UIElement* panel : DetailPanels()) {
        for (const int wayBack : {FieldGuide::Back, FieldGuide::Close, SkillDetail::Close})
            panel->On(wayBack, [this, panel] { ExitPanel(*panel); });
        panel->Object().SetShown(false);
    }
    Panel[FieldGuide::Skills].On(FieldGuide::Help, Help(HelpPage::FieldGuide));
    Panel[FieldGuide::Events].On(FieldGuide::Help, Help(HelpPage::EventsAndEndings));
    Panel[FieldGuide::Roster].On(FieldGuide::Help, Help(HelpPage::GuildMembers));
    Panel[FieldGuide::Member].On(FieldGuide::Help, Help(HelpPage::GuildMember));
    Panel[FieldGuide::Skills].On(FieldGuide::Scroll, [this] { CloseDetailPanelCheck(); });
    SkillPanel().On(SkillDetail::Lower, [this] { ViewLevelDetail(-1); });
    SkillPanel().On(SkillDetail::Raise, [this] { ViewLevelDetail(1); });
}

// The detail of a skill also has a glowing row in the list behind it, which has to lose its glow
// when the detail goes; the other panels have none.
void UIFieldGuide::ExitPanel(UIElement& panel) {
    const bool isSkill = &panel == &SkillPanel();
    UISoundPlayer::Play(isSkill ? UISound::PanelMidExit : UISound::PanelFullExit);
    panel.Object().SetShown(false);
    if (isSkill) HighlightSelection(-1);
}

void UIFieldGuide::OpenEntry(const dbFieldGuideReward& data) {
    switch (data.FGR_Type) {
        case GuideTypeEnum::Region: return ViewRegionInfo(data);
        case GuideTypeEnum::NPC: return StartNPCCollectionRosterPanel(data);
        case GuideTypeEnum::MartialArts: return ViewSkillCollectionList(data);
        case GuideTypeEnum::Events: return StartEventCollectionPanel(data);
        case GuideTypeEnum::Endings: return StartEndingPanel(data);
        default: return;
    }
}

// ---- regions ----

void UIFieldGuide::ViewRegionInfo(const dbFieldGuideReward& data) {
    // An entry without ids opens nothing. An unknown id is logged, but the panel opens all the
    // same, with an empty record in its place.
    if (data.IDList.empty()) return LogError("Field guide entry " + ToText(data.FGR_ID) + " names no region");
    const int id = data.IDList.front();
    UIElement& panel = Panel[FieldGuide::Region];
    const RegionData* region = Tables().GetRegionData(id);
    // Takes the place of a missing row, so that the lines below can read region without testing it
    // for null.
    static const RegionData unknown;
    if (!region) {
        LogError("Undefined Region ID " + ToText(id));
        region = &unknown;
    }
    panel[FieldGuide::Icon].SetSprite(region->RegionSpriteID != RegionType::None ? SpriteMaster::GetRegionIcon(region->RegionSpriteID)
                                                                                 : nullptr);
    panel[FieldGuide::Icon].SetDrawn(panel[FieldGuide::Icon].Sprite());
    panel[FieldGuide::Title].SetText(data.FGR_Title.GetString());
    panel[FieldGuide::Faction].SetText(region->FactionName);
    panel[FieldGuide::Style].SetText(GameText::GetCombatStyle(region->Style));
    std::string description = region->Description;
    for (size_t at; (at = description.find("<br>")) != description.npos;) description.replace(at, 4, "\n");
    panel[FieldGuide::Description].SetText(description);
    UIFunction::SetDifficultyPanel(panel[FieldGuide::Difficulty], region->StarGrade, 5);

    // Done and needed: guild challenges, rare events, exploration.
    std::vector<int> progress;
    const auto stars = GameSystem::GetRegionTripleStar(FieldGuideClaims::CompletedEvents(Server()), id, Tables(), progress);
    // The six numbers are three pairs, so the star at index 1 reads progress[2] and progress[3].
    // Padding with zeros keeps those reads within the vector.
    progress.resize(6);  // it is empty for an unknown region
    for (int i = 0; i < 3; ++i) {
        const int current = progress[2 * i], max = progress[2 * i + 1];
        UIElement& star = panel[FieldGuide::Progress][i];
        ShowProgress(star[FieldGuideStar::Bar], star[FieldGuideStar::Count], current, max);
        star[FieldGuideStar::Star].SetSprite(SpriteMaster::GetGeneralSprite(stars[i] ? GeneralSprite::StarBig : GeneralSprite::NoStarBig));
    }
    panel[FieldGuide::AllStars].Object().SetShown(std::ranges::all_of(stars, std::identity()));
    UISoundPlayer::Play(UISound::RegionPanelStart);
    panel.Object().SetShown(true);
}

// ---- pictures of groups ----

bool UIFieldGuide::ShowPicture(Image& image, const dbFieldGuideReward& data) {
    // A picture ordered earlier could otherwise arrive late and cover the new one.
    SpriteMaster::CancelOrder(image.Object().InstanceId());  // of the group that the row showed before
    if (data.IDList.empty()) return false;
    const int first = data.IDList.front();
    // Goes through the ids from the back and gives the last known one, or 0 if none is. Of 11, 12
    // and 13 with the first two known, it gives 12.
    const auto lastKnown = [&](bool (*isKnown)(int)) {
        const auto found = std::ranges::find_if(data.IDList.rbegin(), data.IDList.rend(), isKnown);
        return found == data.IDList.rend() ? 0 : *found;
    };
    switch (data.FGR_Type) {
        case GuideTypeEnum::Region: image.SetSprite(SpriteMaster::GetRegionIcon(static_cast<RegionType>(first))); return true;
        case GuideTypeEnum::NPC: {
            const CombatCharData* member = Tables().GetNPCCombatant(lastKnown(IsBeaten));
            SpriteMaster::GetCharacterSprite(image, member ? member->SpriteID : 0, CharSpriteType::Thumbnail);
            return true;
        }
        case GuideTypeEnum::MartialArts: {
            // The id is tried in both tables; the inner strength is taken if there is one, then
            // the strike, and the question mark when neither has it.
            const int known = lastKnown(IsLearnt);
            const InnerStrengthData* inner = Tables().GetInnerStrength(known);
            const SpecialStrikeData* strike = Tables().GetSpecialStrike(known);
            if (inner || strike)
                SpriteMaster::GetCombatSkillIcon(image, inner ? inner->SpriteID : strike->SpriteID);
            else
                image.SetSprite(SpriteMaster::GetGeneralSprite(GeneralSprite::QuestionMark));
            return true;
        }
        case GuideTypeEnum::Events: {
            const GameEventData* event = Tables().GetEventData(first);
            image.SetSprite(SpriteMaster::GetEventTypeIcon(event ? event->Type : GameEventType::None));
            return true;
        }
        // False also hides the frame in SetupFGEntryTab, so endings come without a picture.
        default: return false;
    }
}

// ---- people ----

void UIFieldGuide::StartNPCCollectionRosterPanel(const dbFieldGuideReward& data) {
    UIElement& panel = Panel[FieldGuide::Roster];
    FillList(panel[FieldGuide::List], UIPrefabType::CharacterTab,
             RowsOf<CombatCharData>(data, [](int id) { return Tables().GetNPCCombatant(id); }),
             [this](UIElement& tab, const CombatCharData* member) {
                 SetFactionMemberTab(tab, *member, [this, id = member->CombatantID] { ViewCollectionMember(id); });
             });
    ShowCollection(panel, data);
}

void UIFieldGuide::ViewCollectionMember(int combatantID) {
    const CombatCharData* data = Tables().GetNPCCombatant(combatantID);
    if (!data) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    UIElement& panel = Panel[FieldGuide::Member];
    SpriteMaster::GetCharacterSprite(panel[FieldGuide::Figure], data->SpriteID, CharSpriteType::Full);
    panel[FieldGuide::Defeated].Object().SetShown(IsBeaten(combatantID));
    panel[FieldGuide::Name].SetText(data->DisplayName);
    panel[FieldGuide::Title].SetText(data->Title);
    panel[FieldGuide::Faction].SetText(GameText::GetFactionName(data->GuildFaction));
    panel[FieldGuide::StylesTag].SetShown(data->CombatStyles != 0);
    panel[FieldGuide::Styles].SetText(GameText::GetCombatStyles(GameSystem::GetCombatStyleList(data->CombatStyles)));
    panel[FieldGuide::Description].SetText(data->Description);
    // The grade keeps its fraction here, unlike in the roster, and the count passed with it is
    // rounded up: 3.5 goes with 4.
    UIFunction::SetDecimalStarPanel(panel[FieldGuide::Stars], data->StarGrade, CeilToInt(data->StarGrade));

    const InnerStrengthData* inner = Tables().GetInnerStrength(data->InnerStrengthID, true);
    panel[FieldGuide::InnerStrength][FieldGuideSkill::Name].SetText(inner ? inner->InnerStrengthName : "");
    // The order is that of the four lines in the panel, the ultimate strike first. An id of 0 or
    // less, or one without a row, hides its line.
    const int strikes[] = {data->UltimateStrikeID, data->SpecialStrike1_ID, data->SpecialStrike2_ID, data->SpecialStrike3_ID};
    for (int i = 0; i < 4; ++i) {
        const SpecialStrikeData* strike = strikes[i] > 0 ? Tables().GetSpecialStrike(strikes[i], true) : nullptr;
        UIElement& line = panel[FieldGuide::Strikes][i];
        line[FieldGuideSkill::Name].SetText(strike ? strike->SpecialStrikeName : "");
        line.Object().SetShown(strike);
    }
    panel.Object().SetShown(true);
}

// ---- martial arts ----

void UIFieldGuide::ViewSkillCollectionList(const dbFieldGuideReward& data) {
    UIElement& panel = Panel[FieldGuide::Skills];
    std::vector<int> skills = data.IDList;
    // Ids in neither table have to go before the rows are filled: the code below takes an id that
    // is no inner strength to be a strike and reads it without a test.
    std::erase_if(skills, [](int id) {
        const bool isKnown = Tables().GetInnerStrength(id) || Tables().GetSpecialStrike(id);
        if (!isKnown) LogError("Invalid Martial Art Field Guide ID " + ToText(id));
        return !isKnown;
    });
    FillList(panel[FieldGuide::List], UIPrefabType::CombatSkillBlock, std::move(skills), [this](UIElement& tab, int id) {
        const auto onSelect = [this](UIElement& entry) { OnSkillSelected(entry); };
        if (const InnerStrengthData* inner = Tables().GetInnerStrength(id))
            UIFunction::SetupFGInnerStrengthTab(tab, *inner, false, IsLearnt(id), onSelect);
        else
            UIFunction::SetupFGSpecialStrikeTab(tab, *Tables().GetSpecialStrike(id), false, IsLearnt(id), onSelect);
    });
    ShowCollection(panel, data);
}

void UIFieldGuide::OnSkillSelected(UIElement& entry) {
    UISoundPlayer::Play(UISound::ItemSelection);
    // Sets CurrentSkillID, which the viewer calls below read, so it has to come before them.
    HighlightSelection(entry.EntryID);
    UIElement& panel = SkillPanel();
    CurrentViewLevel = 1;
    CombatSkillViewer::ShowSkill(panel, CurrentSkillID, CurrentViewLevel);
    CombatSkillViewer::ShowLevel(panel, CurrentSkillID, CurrentViewLevel, 1);
    // Where the list stood when the detail opened; CloseDetailPanelCheck measures from here.
    PreviousScrollRectY = Panel[FieldGuide::Skills][FieldGuide::List].AnchoredPosition().y;
    panel.Object().SetShown(true);
}

void UIFieldGuide::ViewLevelDetail(int step) {
    UISoundPlayer::Play(UISound::GeneralButton);
    // The new level is tried first and kept only if ShowLevel reports success. At level 1 a step
    // of -1 asks for 0, and if that is refused CurrentViewLevel stays 1.
    if (CombatSkillViewer::ShowLevel(SkillPanel(), CurrentSkillID, CurrentViewLevel + step, 1)) CurrentViewLevel += step;
}

void UIFieldGuide::HighlightSelection(int skillID) {
    // The rows are all repainted, so the old glow goes without having to be remembered. ExitPanel
    // and CloseDetailPanelCheck pass -1, meant to fit no row, to clear the highlight.
    CurrentSkillID = skillID;
    for (SceneObject* block : Panel[FieldGuide::Skills][FieldGuide::List].Children())
        if (auto* tab = block->Get<UIElement>())
            (*tab)[CombatSkillBlock::Paper].SetSprite(
                SpriteMaster::GetGeneralSprite(tab->EntryID == skillID ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
}

// Whoever scrolls on has seen enough of this one.
void UIFieldGuide::CloseDetailPanelCheck() {
    // Counts in either direction: with the list at 240 when the detail opened, it stays between
    // 230 and 250 and closes beyond. Without this room, the slight movement of a finger while
    // tapping could close it at once.
    constexpr float enough = 10;
    SceneObject& detail = SkillPanel().Object();
    const float moved = Panel[FieldGuide::Skills][FieldGuide::List].AnchoredPosition().y - PreviousScrollRectY;
    if (!detail.Shown() || std::abs(moved) <= enough) return;
    detail.SetShown(false);
    HighlightSelection(-1);
}

// ---- events ----

void UIFieldGuide::StartEventCollectionPanel(const dbFieldGuideReward& data) {
    UIElement& panel = Panel[FieldGuide::Events];
    // The rows are about to be filled with other events, so a tab left expanded earlier must not
    // be taken for one of these.
    CurrentExpandedEvent = nullptr;
    FillList(panel[FieldGuide::List], UIPrefabType::EventTab, RowsOf<GameEventData>(data, [](int id) { return Tables().GetEventData(id); }),
             [this](UIElement& tab, const GameEventData* event) { SetupEventTab(tab, *event); });
    ShowCollection(panel, data);
}

void UIFieldGuide::SetupEventTab(UIElement& tab, const GameEventData& data) {
    const bool isMet = FindRecord(Server().UnlockedEvents, &dbPlayerEvent::PEN_ID, data.EventID);
    UIFunction::SetupRegionEventTab(
        tab, data, isMet, Localization::Get("FieldGuide_EncounterRate"),
        [this](UIElement& tapped) { UIFunction::OnExpandibleTabHit(tapped, CurrentExpandedEvent, "TabExpand90_220", "TabMinimize220_90"); },
        0);
    tab[EventTab::Kind].SetText(GameText::GetGameEventType(data.Type));
    // The first page of its story.
    if (data.EventSummary.empty()) tab[EventTab::Description].SetText(data.EventContents.substr(0, data.EventContents.find('~')));
    tab[EventTab::Encounters].SetShown(isMet);
    // The bar stays empty here, and the text beside it gives the limit of encounters, or says that
    // there is none when MaxEncounter is 0 or less.
    tab[EventTab::Bar].SetFill(0);
    tab[EventTab::Count].SetText(data.MaxEncounter > 0 ? Localization::Format("次數上限 {0}", {ToText(data.MaxEncounter)})
                                                       : Localization::Get("無次數上限"));
}

// ---- endings ----

void UIFieldGuide::StartEndingPanel(const dbFieldGuideReward& data) {
    // An ending group stands for exactly one ending. The id is checked before the progress, so an
    // unknown one gets its own message, and only a reached ending is played.
    if (data.IDList.size() != 1) return LogError("Invalid Ending Field Guild ID Count " + ToText(static_cast<int>(data.IDList.size())));
    const int id = data.IDList.front();
    if (!Tables().GetEndingData(id))
        UINotification::AddNoficationRequest(Localization::Format("不名結局ID: {0}", {ToText(id)}));
    else if (FieldGuideClaims::GetProgress(Server(), data).IsReached())
        ReplayEnding(id);
    else
        UINotification::AddNoficationRequest(Localization::Get("UI_EndingNotUnlocked"));
}

void UIFieldGuide::ReplayEnding(int endingID) {
    // The change of screens happens behind the cover, which LoadEndings lifts again. If there is
    // no ending panel, the cover is lifted at once, or the player would be left looking at it.
    Transition::SetTransitionScreen(true, WhileHere([endingID] {
                                        if (!UIEndingPanel::Instance) return Transition::SetTransitionScreen(false);
                                        const auto onComplete = [] {
                                            // Runs from mClose of the ending panel, with the
                                            // screen still covered, so it has to lift the cover
                                            // itself. The block is released once that is done, and
                                            // the start menu's music takes over from the ending's.
                                            Transition::SetTransitionScreen(false,
                                                                            [] { GameManagerRequests::ToggleUniversalBlock(false); });
                                            BGMPlayer::PlayBGMTrack(BGMTrack::StartMenu, true, true);
                                        };
                                        // The list has to be handed over before LoadEndings reads
                                        // it. As a replay it ends without the closing message, and
                                        // the true given to LoadEndings hides the skip button.
                                        UIEndingPanel::Instance->SetEndingList({endingID}, onComplete, true);
                                        UIEndingPanel::Instance->LoadEndings(true);
                                    }));
}

}  // namespace sorvane
