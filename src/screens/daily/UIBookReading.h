#pragma once

#include <vector>

#include "engine/UIElement.h"
#include "ui/UIControl.h"

namespace sorvane {

struct BookData;

// At home: the books on offer, and the abilities that they raise. A book that the character buys is the day's action.
class UIBookReading : public UIControl {
public:
    static inline Ref<UIBookReading> Instance;

    void StartBookReadingPanel() { LayerControl->OpenPopUpPage(*this); }
    void UpdateBookList(const std::vector<int>& selectableBooks);

    void OnSceneLoad() override;
    void Open() override;
    bool CanBeClosePage() override { return true; }

private:
    void ShowBookList();
    void ShowAbilityList();
    void SetupBookEntry(UIElement& entry, const BookData& book);
    void RefreshBooks();
    static bool HasRoomFor(const BookData& book);
    void OnBookPurchase(UIElement& entry);

    Ref<UIElement> currentExpandedTab_;
};

}  // namespace sorvane
