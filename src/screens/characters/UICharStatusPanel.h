#pragma once

#include <array>
#include <string>
#include <vector>

#include "assets/SpriteIds.h"
#include "foundation/Enumeration.h"
#include "model/IndexLock.h"
#include "ui/UIControl.h"

namespace sorvane {

struct CharData;
struct CharStatusEntry;

// The character being raised, at the side of office, home and map: portrait, performance, health, the five indices with
// their grades, and what it goes through. It is no page: those screens show and hide it.
class UICharStatusPanel : public UIControl {
public:
    static inline Ref<UICharStatusPanel> Instance;

    SORVANE_NESTED_ENUM(CharStatusUpdateType, UpdateInfo = 0, AddNew = 1, Remove = 2)

    void StartCharStatusPanel(bool isAdventureMap);
    void ClosePanel() { ShowPanel(false); }
    // All of it anew, without animations.
    void RefreshCharStatusPanel();
    void UpdateCharPerformance();
    void UpdateCharCombatHP();
    // One index with its animations. False when the note that brought the change has nothing to tell: it names no number,
    // and the grade is the same.
    bool UpdateIndexPanel(IndexType indexType, bool isNumericUINote, float valueDelta = 0);
    static void RefreshAllIndexValues();
    // What the rules report while they change statuses; actionEnum is a CharStatusUpdateType.
    void UpdateCharStatusIcons(int actionEnum, int autoID);
    void UpdateCharStatusIcons(const std::vector<CharStatusEntry>& statusEntry, SceneObject& statusListParent);
    void AddStatusIcon(const CharStatusEntry& statusEntry, bool playAnimation = false);
    void RemoveStatusicon(int statusAutoID, bool playAnimation = false);

    // --- for the guide's highlights ---
    SceneObject& GetPerformanceBar() const;
    SceneObject& GetCharInfoButtonObj() const;
    SceneObject& GetEvaluationIndexButton() const { return GetIndexButton(IndexType::Evaluation); }
    SceneObject& GetEncounterIndexButton() const { return GetIndexButton(IndexType::Encounter); }
    SceneObject& GetMoodIndexButton() const { return GetIndexButton(IndexType::Mood); }
    SceneObject& GetSpiritIndexButton() const { return GetIndexButton(IndexType::Spirit); }
    SceneObject& GetHealthIndexButton() const { return GetIndexButton(IndexType::Health); }
    // What lies on such a button: how full the index is, and its grade.
    std::vector<SceneObject*> GetIndexPictures(const SceneObject& button) const;

    // From 1 to 5: by fifths of the cap.
    static int GetIndexGrade(float value, float valueCap);

    void OnSceneLoad() override;

private:
    // What a gauge shows now.
    struct Gauge {
        int Grade = 0;
        int Value = 0;
        IndexLock Lock = IndexLock::Undefine;
    };

    UIElement& IndexPanel() const;
    SceneObject& GetIndexButton(IndexType type) const;
    void SetIndexPanelIcons(const CharData& charData);
    void SetIndexGlow(IndexType type, int grade, IndexLock lockType);
    void PlayBlinkAuraAnim(IndexType type, bool isValueIncrease);
    void RefreshGauges();
    void OnClickIndex(IndexType type);
    void OnClickPerformanceBar();
    void ShowLater(const std::string& note);

    std::array<Gauge, 5> gauges_;
    std::vector<Ref<UIElement>> statusIcons_;
    Ref<SceneObject> statusListParent_;
};

}  // namespace sorvane
