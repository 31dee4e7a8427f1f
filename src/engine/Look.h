#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/LayoutTag.h"

namespace sorvane {

// What all layouts have in common, named once in content/layouts/Look.xml: colours, styles, which are attributes under a
// name, and how pictures stretch.
//
//     <look>
//       <color name="Ink">#4B2F18</color>
//       <frame sprites="Frames/Panel Frames/Paper" border="52" inside="40 36 40 44"/>
//       <style name="RowTitle" font="38" color="Ink" bold="true"/>
//     </look>
class Look {
public:
    // Left, top, right and bottom.
    using Sides = std::array<float, 4>;
    struct Frame {
        Sides Border;                 // keeps its size
        Sides Inside;                 // from the edge of the picture to what is on it
        std::optional<Color> Closed;  // its tint as a button that can't be tapped
    };

    Look() : source_("Look.xml", "<look/>") {}
    explicit Look(LayoutSource source);

    // None for a picture that stretches as a whole.
    const Frame* FrameOf(std::string_view sprite) const;
    const Color* ColorOf(const std::string& name) const;
    // Empty when there is no such style.
    pugi::xml_node StyleOf(const std::string& name) const;

private:
    LayoutSource source_;
    std::map<std::string, Frame, std::less<>> frames_;  // by path in lower case
    std::map<std::string, Color> colors_;
    std::map<std::string, pugi::xml_node> styles_;
};

}  // namespace sorvane
