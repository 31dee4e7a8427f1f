#pragma once

#include <string>
#include <vector>

#include "model/MultiLanguageString.h"

namespace sorvane {

// An illustrated guide: slides that are shown one after another.
struct SlideShowSequence {
    struct SlideEntry {
        // One text a language, in the order of LanguageE; English is missing.
        std::vector<std::string> Header_MultiLang;
        std::vector<std::string> Content_MultiLang;
        int ImageID = 0;  // -1 for none

        MultiLanguageString Header() const { return {Header_MultiLang}; }
        MultiLanguageString Content() const { return {Content_MultiLang}; }
    };

    std::string Notes;   // a label for authors
    int SequenceID = 0;  // key
    std::vector<SlideEntry> Entries;
};

}  // namespace sorvane
