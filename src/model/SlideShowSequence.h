#pragma once

#include <string>
#include <vector>

namespace sorvane {

// An illustrated guide: slides that are shown one after another.
struct SlideShowSequence {
    struct SlideEntry {
        // One text a language, in the order of LanguageE; English is missing.
        std::vector<std::string> Header_MultiLang;
        std::vector<std::string> Content_MultiLang;
        int ImageID = 0;  // -1 for none
    };

    std::string Notes;   // a label for authors
    int SequenceID = 0;  // key
    std::vector<SlideEntry> Entries;
};

}  // namespace sorvane
