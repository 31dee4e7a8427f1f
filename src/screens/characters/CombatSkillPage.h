#pragma once

#include "foundation/OrderedMap.h"
#include "ui/UIControl.h"

namespace sorvane {

struct FoundationTechData;
struct InnerStrengthData;
struct SpecialStrikeData;

// What the pages for martial arts share: a grid of them in tabs, how much of a limit is used, and a panel with the details
// of one, which a tap beside it or a scroll of the grid closes. Layout: Characters/SkillPage.
class CombatSkillPage : public UIControl {
protected:
    void InitSkillPage();
    // By a tap beside it, or a scroll.
    virtual void OnDetailClosed() {}
    UIElement& SkillDetail() const;
    bool IsDetailShown() const;
    void HideDetail();

    // ---- the grid ----
    void ClearSkillList();
    // Takes the place of one that is there already.
    UIElement& AddSkillTab(int ID);
    UIElement* FindSkillTab(int ID) const;
    // After the last one: bookmarked skills come first.
    void ShowSkillList();
    void SetUsageBar(const std::string& captionKey, int usage, int capacity);
    // -1 for none.
    void HighlightSelection(int ID);

    // ---- the details ----
    void ShowSkill(const FoundationTechData& data);
    void ShowSkill(const InnerStrengthData& data);
    void ShowSkill(const SpecialStrikeData& data);
    // What changes with the level; compared with another one, unless that is -1.
    void SetLevelInfo(const FoundationTechData& data, int level, int referenceLevel);
    void SetLevelInfo(const InnerStrengthData& data, int level, int referenceLevel);
    void SetLevelInfo(const SpecialStrikeData& data, int level, int referenceLevel);
    void ToggleSkillBookMarkIcon(bool IsBookMarked);
    // In the grid too.
    void SetBookMarkImage(int ID, bool IsBookMarked);

    int CurrentSkillID = 0, CurrentViewLevel = 0;

private:
    void ShowSkill(int spriteID, int starGrade, const std::string& name, const std::string& kind, const std::string& description,
                   const struct CharReward& reward);
    void ShowLevel(int level, int referenceLevel, int maxLevel, const std::string& effect);
    void CloseDetailOnScroll();

    OrderedMap<int, Ref<UIElement>> skillTabs_;
    float lastScroll_ = 0;
};

}  // namespace sorvane
