#pragma once

#include "ui/UIControl.h"

namespace sorvane {

struct CharData;

// The company that a character works for, and its job there.
class CompanyInfoViewer : public UIControl {
public:
    static inline Ref<CompanyInfoViewer> Instance;

    static void ViewCompanyInfo(const CharData& charData);

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }
};

}  // namespace sorvane
