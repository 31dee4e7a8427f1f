#pragma once

#include <string>

#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

class ScrollView;
struct CharReward;
struct FoundationTechData;
struct InnerStrengthData;
struct SpecialStrikeData;

// What the pages for martial arts share: a grid of them in three tabs, how much of a limit is used, and a panel with the
// details of one, which a scroll of the grid closes.
class CombatSkillPage : public UIControl {
protected:
    void InitSkillPage();
    UIElement& TabControls() const;
    UIElement& Detail() const;
    bool IsDetailShown() const;
    void ShowDetail(int id);
    void HideDetail();
    // With its sound, by the player.
    void CloseDetail();
    virtual void OnDetailClosed() {}

    // ---- the grid ----
    void ClearSkillList();
    // None when it is listed already, as two unknown skills for which the same one stands in.
    UIElement* AddSkillTab(int id);
    UIElement* FindSkillTab(int id) const;
    void SetUsageBar(const std::string& captionKey, int usage, int capacity);
    // -1 for none.
    void HighlightSelection(int id);
    void ToTop(UIElement& tab);

    // ---- the details: what stays, and what changes with the level. That is compared with another one, unless it is -1 ----
    void ShowSkill(const FoundationTechData& data);
    void ShowSkill(const InnerStrengthData& data);
    void ShowSkill(const SpecialStrikeData& data);
    void SetLevelInfo(const FoundationTechData& data, int level, int referenceLevel);
    void SetLevelInfo(const InnerStrengthData& data, int level, int referenceLevel);
    void SetLevelInfo(const SpecialStrikeData& data, int level, int referenceLevel);
    void ToggleSkillBookMarkIcon(bool isBookMarked);
    // In the grid too.
    void SetBookMarkImage(int id, bool isBookMarked);

    int CurrentSkillID = 0, CurrentViewLevel = 0;

private:
    ScrollView& List() const;
    void ShowTexts(const std::string& name, const std::string& kind, const std::string& description, const CharReward& reward, int spriteID,
                   int starGrade);
    void ShowLevel(const std::string& effect, int level, int referenceLevel, int maxLevel);
    // The panel takes room from the grid: the chosen one stays in sight.
    Task BringIntoView(Ref<UIElement> tab);
    void CloseDetailOnScroll();

    OrderedMap<int, Ref<UIElement>> skillTabs_;
    float lastScroll_ = 0;
};

}  // namespace sorvane
