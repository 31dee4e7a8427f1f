/*
 * Reads the shared look in one pass of the constructor and sorts its tags into three maps:
 * colours, picture frames and styles. Later calls are lookups that change nothing. FrameOf and
 * ColorOf give pointers into the maps, and StyleOf a handle into the document behind source_, so
 * what they return must not outlive the Look.
 */
#include "engine/Look.h"

#include "foundation/OrderedMap.h"
#include "foundation/Utf8.h"

namespace sorvane {

Look::Look(LayoutSource source) : source_(std::move(source)) {
    for (LayoutTag& tag : LayoutTag(source_, source_.Root()).Children()) {
        const std::string name = tag.Text("name").value_or("");
        if (tag.Name() == "color") {
            const std::optional<Color> color = ParseColor(tag.Content());
            if (name.empty() || !color) tag.Fail("a colour is <color name=\"Ink\">#4B2F18</color>");
            colors_[name] = *color;
        } else if (tag.Name() == "frame") {
            const auto border = tag.Sides("border"), inside = tag.Sides("inside");
            const auto closed = tag.Color("closed");
            const std::string sprites = tag.Text("sprites").value_or("");
            // One tag can serve several pictures: "Frames/Panel Frames/Paper" fills the entries
            // "frames/panel" and "frames/paper". A picture that is named again takes the later
            // frame.
            for (const std::string_view sprite : SplitWords(sprites))
                frames_[LowerCase(sprite)] = {border.value_or(Sides{}), inside.value_or(Sides{}), closed};
        } else if (tag.Name() == "style") {
            styles_[name] = tag.Node();
            continue;  // its attributes are those of the tags that use it
        } else {
            tag.Fail("a look has no <" + std::string(tag.Name()) + ">");
        }
        tag.Finish();
    }
}

const Look::Frame* Look::FrameOf(std::string_view sprite) const {
    const auto found = frames_.find(LowerCase(sprite));
    return found == frames_.end() ? nullptr : &found->second;
}

const Color* Look::ColorOf(const std::string& name) const {
    const auto found = colors_.find(name);
    return found == colors_.end() ? nullptr : &found->second;
}

pugi::xml_node Look::StyleOf(const std::string& name) const {
    const auto found = styles_.find(name);
    return found == styles_.end() ? pugi::xml_node() : found->second;
}

}  // namespace sorvane
