#include <algorithm>

#include "assets/BGMPlayer.h"
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "game/GameManager.h"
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

namespace {

enum DetailPanel { RegionPanel, SkillDetail, SkillList, MemberInfo, Roster, EventList };

template <class R>
const R* FindRecord(const std::vector<R>& records, int R::*id, int value) {
    const auto found = std::ranges::find(records, value, id);
    return found == records.end() ? nullptr : &*found;
}

bool IsBeaten(int CombatantID) {
    const dbPlayerUnlockNPC* record = FindRecord(Server().UnlockedNPC, &dbPlayerUnlockNPC::PUN_CharacterID, CombatantID);
    return record && record->PUN_Win > 0;
}

bool IsLearnt(int SkillID) { return FindRecord(Server().MartialArts, &dbPlayerMartialArts::PMA_MAT_ID, SkillID); }

// The rows that a group names; an id without a row is skipped.
template <class Row>
std::vector<const Row*> RowsOf(const dbFieldGuideReward& data, const Row* (*find)(int id)) {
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
    bar.SetFill(static_cast<float>(current) / static_cast<float>(std::max(1, max)));
    figures.SetText(ToText(current) + "/" + ToText(max));
}

// The head of a panel that lists what is in a group.
void ShowCollection(UIElement& panel, const dbFieldGuideReward& data) {
    const FieldGuideClaims::Progress progress = FieldGuideClaims::GetProgress(Server(), data);
    panel.Labels[0].SetText(data.FGR_Title.GetString());
    ShowProgress(panel.Images[0], panel.Labels[1], progress.Count, progress.Required);
    UISoundPlayer::Play(UISound::PanelFullStart);
    panel.Object().SetShown(true);
}

void SetFactionMemberTab(UIElement& tab, const CombatCharData& data, UIElement::Action OnClick) {
    constexpr int maxStars = 5;
    const bool isBeaten = IsBeaten(data.CombatantID);
    tab.EntryID = data.CombatantID;
    for (const int object : {0, 1, 2, 3}) tab.GameObjects[object].SetShown(true);
    tab.GameObjects[4].SetShown(false);
    tab.Labels[0].SetText(isBeaten ? data.DisplayName : "???");
    tab.Labels[1].SetDrawn(true);
    tab.Labels[1].SetText(isBeaten ? data.Title : "???");
    SpriteMaster::GetCharacterSprite(tab.Images[1], isBeaten ? data.SpriteID : 0, CharSpriteType::Thumbnail);
    UIFunction::SetStarPanel(tab.SubLists[0][0], isBeaten ? std::min(RoundHalfToEven(data.StarGrade), maxStars) : 0, maxStars);
    tab.SetOnClickAction(std::move(OnClick));
}

UIElement::Action Help(HelpPage slides) {
    return [slides](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        SlideShow::StartSlideShowByID(slides);
    };
}

}  // namespace

std::vector<UIElement*> UIFieldGuide::DetailPanels() const {
    const UIElement::Lists& lists = Panel->SubLists;
    return {&lists[1][0], &lists[2][0].SubLists[0][0], &lists[2][0], &lists[1][2], &lists[1][1], &lists[3][0]};
}

void UIFieldGuide::SetupPanels() {
    const std::vector<UIElement*> panels = DetailPanels();
    for (UIElement* panel : panels) {
        panel->AddAction(0, [this](UIElement& open) { ExitPanel(open); });
        panel->Object().SetShown(false);
    }
    panels[SkillList]->AddAction(1, Help(HelpPage::FieldGuide));
    panels[SkillList]->AddAction(2, [this](UIElement&) { CloseDetailPanelCheck(); });
    panels[EventList]->AddAction(1, Help(HelpPage::EventsAndEndings));
    panels[Roster]->AddAction(1, Help(HelpPage::GuildMembers));
    panels[MemberInfo]->AddAction(1, Help(HelpPage::GuildMember));
    panels[SkillDetail]->AddAction(1, [this](UIElement&) { ViewLevelDetail(-1); });
    panels[SkillDetail]->AddAction(2, [this](UIElement&) { ViewLevelDetail(1); });
}

void UIFieldGuide::ExitPanel(UIElement& panel) {
    const bool isSkill = &panel == DetailPanels()[SkillDetail];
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
    if (data.IDList.empty()) return LogError("Field guide entry " + ToText(data.FGR_ID) + " names no region");
    const int id = data.IDList.front();
    UIElement& panel = *DetailPanels()[RegionPanel];
    const RegionData* region = Tables().GetRegionData(id);
    static const RegionData unknown;
    if (!region) {
        LogError("Undefined Region ID " + ToText(id));
        region = &unknown;
    }
    panel.Images[0].SetSprite(region->RegionSpriteID != RegionType::None ? SpriteMaster::GetRegionIcon(region->RegionSpriteID) : nullptr);
    panel.Images[0].SetDrawn(panel.Images[0].Sprite());
    panel.Labels[0].SetText(data.FGR_Title.GetString());
    panel.Labels[5].SetText(region->FactionName);
    panel.Labels[6].SetText(GameText::GetCombatStyle(region->Style));
    std::string description = region->Description;
    for (size_t at; (at = description.find("<br>")) != description.npos;) description.replace(at, 4, "\n");
    panel.Labels[7].SetText(description);
    const Slots<UIElement>& parts = panel.SubLists[0];
    UIFunction::SetDifficultyPanel(parts[0], region->StarGrade, 5);

    // Done and needed: guild challenges, rare events, exploration.
    std::vector<int> progress;
    const auto stars = GameSystem::GetRegionTripleStar(FieldGuideClaims::CompletedEvents(Server()), id, Tables(), progress);
    progress.resize(6);  // it is empty for an unknown region
    for (int i = 0; i < 3; ++i) {
        const int current = progress[2 * i], max = progress[2 * i + 1];
        ShowProgress(parts[i + 1].Images[0], parts[i + 1].Labels[0], current, max);
        parts[i + 1].Images[1].SetSprite(SpriteMaster::GetGeneralSprite(stars[i] ? GeneralSprite::StarBig : GeneralSprite::NoStarBig));
    }
    panel.Images[1].Object().SetShown(std::ranges::all_of(stars, std::identity()));
    UISoundPlayer::Play(UISound::RegionPanelStart);
    panel.Object().SetShown(true);
}

// ---- pictures of groups ----

bool UIFieldGuide::ShowPicture(Image& image, const dbFieldGuideReward& data) {
    SpriteMaster::CancelOrder(image.Object().InstanceId());  // of the group that the row showed before
    if (data.IDList.empty()) return false;
    const int first = data.IDList.front();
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
        default: return false;
    }
}

// ---- people ----

void UIFieldGuide::StartNPCCollectionRosterPanel(const dbFieldGuideReward& data) {
    UIElement& panel = *DetailPanels()[Roster];
    FillList(panel.GameObjects[0], UIPrefabType::CharacterTab,
             RowsOf<CombatCharData>(data, [](int id) { return Tables().GetNPCCombatant(id); }),
             [this](UIElement& tab, const CombatCharData* member) {
                 SetFactionMemberTab(tab, *member, [this](UIElement& entry) { ViewCollectionMember(entry.EntryID); });
             });
    ShowCollection(panel, data);
}

void UIFieldGuide::ViewCollectionMember(int CombatantID) {
    const CombatCharData* data = Tables().GetNPCCombatant(CombatantID);
    if (!data) return;
    UISoundPlayer::Play(UISound::GeneralButton);
    UIElement& panel = *DetailPanels()[MemberInfo];
    SpriteMaster::GetCharacterSprite(panel.Images[0], data->SpriteID, CharSpriteType::Full);
    panel.Images[1].Object().SetShown(IsBeaten(CombatantID));
    panel.Labels[0].SetText(data->DisplayName);
    panel.Labels[1].SetText(data->Title);
    panel.Labels[2].SetText(GameText::GetFactionName(data->GuildFaction));
    panel.GameObjects[0].SetShown(data->CombatStyles != 0);
    panel.Labels[3].SetText(GameText::GetCombatStyles(GameSystem::GetCombatStyleList(data->CombatStyles)));
    panel.Labels[4].SetText(data->Description);
    UIFunction::SetDecimalStarPanel(panel.SubLists[0][0], data->StarGrade, CeilToInt(data->StarGrade));

    const InnerStrengthData* inner = Tables().GetInnerStrength(data->InnerStrengthID, true);
    panel.SubLists[0][1].Labels[0].SetText(inner ? inner->InnerStrengthName : "");
    const int strikes[] = {data->UltimateStrikeID, data->SpecialStrike1_ID, data->SpecialStrike2_ID, data->SpecialStrike3_ID};
    for (int i = 0; i < 4; ++i) {
        const SpecialStrikeData* strike = strikes[i] > 0 ? Tables().GetSpecialStrike(strikes[i], true) : nullptr;
        UIElement& line = panel.SubLists[0][i + 2];
        line.Labels[0].SetText(strike ? strike->SpecialStrikeName : "");
        line.Object().SetShown(strike);
    }
    panel.Object().SetShown(true);
}

// ---- martial arts ----

void UIFieldGuide::ViewSkillCollectionList(const dbFieldGuideReward& data) {
    UIElement& panel = *DetailPanels()[SkillList];
    std::vector<int> skills = data.IDList;
    std::erase_if(skills, [](int id) {
        const bool isKnown = Tables().GetInnerStrength(id) || Tables().GetSpecialStrike(id);
        if (!isKnown) LogError("Invalid Martial Art Field Guide ID " + ToText(id));
        return !isKnown;
    });
    FillList(panel.GameObjects[0], UIPrefabType::CombatSkillBlock, std::move(skills), [this](UIElement& tab, int id) {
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
    HighlightSelection(entry.EntryID);
    UIElement& panel = *DetailPanels()[SkillDetail];
    CurrentViewLevel = 1;
    CombatSkillViewer::ShowSkill(panel, CurrentSkillID, CurrentViewLevel);
    CombatSkillViewer::ShowLevel(panel, CurrentSkillID, CurrentViewLevel, 1);
    PreviousScrollRectY = DetailPanels()[SkillList]->GameObjects[0].AnchoredPosition().y;
    panel.Object().SetShown(true);
}

void UIFieldGuide::ViewLevelDetail(int step) {
    UISoundPlayer::Play(UISound::GeneralButton);
    if (CombatSkillViewer::ShowLevel(*DetailPanels()[SkillDetail], CurrentSkillID, CurrentViewLevel + step, 1)) CurrentViewLevel += step;
}

void UIFieldGuide::HighlightSelection(int SkillID) {
    CurrentSkillID = SkillID;
    for (SceneObject* block : DetailPanels()[SkillList]->GameObjects[0].Children())
        if (auto* tab = block->Get<UIElement>())
            tab->Images[3].SetSprite(
                SpriteMaster::GetGeneralSprite(tab->EntryID == SkillID ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
}

// Whoever scrolls on has seen enough of this one.
void UIFieldGuide::CloseDetailPanelCheck() {
    constexpr float enough = 10;
    SceneObject& detail = DetailPanels()[SkillDetail]->Object();
    const float moved = DetailPanels()[SkillList]->GameObjects[0].AnchoredPosition().y - PreviousScrollRectY;
    if (!detail.Shown() || std::abs(moved) <= enough) return;
    detail.SetShown(false);
    HighlightSelection(-1);
}

// ---- events ----

void UIFieldGuide::StartEventCollectionPanel(const dbFieldGuideReward& data) {
    UIElement& panel = *DetailPanels()[EventList];
    CurrentExpandedEvent = nullptr;
    FillList(panel.GameObjects[0], UIPrefabType::EventTab, RowsOf<GameEventData>(data, [](int id) { return Tables().GetEventData(id); }),
             [this](UIElement& tab, const GameEventData* event) { SetupEventTab(tab, *event); });
    ShowCollection(panel, data);
}

void UIFieldGuide::SetupEventTab(UIElement& tab, const GameEventData& data) {
    const bool isMet = FindRecord(Server().UnlockedEvents, &dbPlayerEvent::PEN_ID, data.EventID);
    UIFunction::SetupRegionEventTab(
        tab, data, isMet, Localization::Get("FieldGuide_EncounterRate"),
        [this](UIElement& tapped) { UIFunction::OnExpandibleTabHit(tapped, CurrentExpandedEvent, "TabExpand90_220", "TabMinimize220_90"); },
        0);
    tab.Labels[1].SetText(GameText::GetGameEventType(data.Type));
    // The first page of its story.
    if (data.EventSummary.empty()) tab.Labels[5].SetText(data.EventContents.substr(0, data.EventContents.find('~')));
    tab.GameObjects[2].SetShown(isMet);
    tab.Images[3].SetFill(0);
    tab.Labels[6].SetText(data.MaxEncounter > 0 ? Localization::Format("次數上限 {0}", {ToText(data.MaxEncounter)})
                                                : Localization::Get("無次數上限"));
}

// ---- endings ----

void UIFieldGuide::StartEndingPanel(const dbFieldGuideReward& data) {
    if (data.IDList.size() != 1) return LogError("Invalid Ending Field Guild ID Count " + ToText(static_cast<int>(data.IDList.size())));
    const int id = data.IDList.front();
    if (!Tables().GetEndingData(id))
        UINotification::AddNoficationRequest(Localization::Format("不名結局ID: {0}", {ToText(id)}));
    else if (FieldGuideClaims::GetProgress(Server(), data).IsReached())
        ReplayEnding(id);
    else
        UINotification::AddNoficationRequest(Localization::Get("UI_EndingNotUnlocked"));
}

void UIFieldGuide::ReplayEnding(int EndingID) {
    Transition::SetTransitionScreen(true, WhileHere([EndingID] {
                                        if (!UIEndingPanel::Instance) return Transition::SetTransitionScreen(false);
                                        const auto onComplete = [] {
                                            Transition::SetTransitionScreen(false, [] { GameManager::ToggleUniversalBlock(false); });
                                            BGMPlayer::PlayBGMTrack(BGMTrack::StartMenu, true, true);
                                        };
                                        UIEndingPanel::Instance->SetEndingList({EndingID}, onComplete, true);
                                        UIEndingPanel::Instance->LoadEndings(true);
                                    }));
}

}  // namespace sorvane
