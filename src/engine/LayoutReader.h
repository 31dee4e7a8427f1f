#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/LayoutTag.h"
#include "engine/Layouts.h"

namespace sorvane {

class UIElement;

// One object of a layout, checked and ready to be made: the steps set it up in their order.
struct LayoutPart {
    using Step = std::function<void(SceneObject& object, UIElement* element)>;

    std::string Name;
    bool Shown = true, IsElement = false;
    std::vector<Step> Steps;
    std::vector<std::unique_ptr<LayoutPart>> Parts;
    Ref<Template> Included;     // another layout, which makes the object; the parts go into what it names Contents
    std::set<std::string> Has;  // the kinds of slots that the object can fill

    // `element` is the nearest one above.
    SceneObject& Make(SceneObject& parent, UIElement* element) const;
};

// Turns the tags of a layout file into parts.
class LayoutReader {
public:
    LayoutReader(Layouts& layouts, const LayoutSource& source, std::string path);

    std::unique_ptr<LayoutPart> Read();

private:
    // What stands around a tag.
    struct Surroundings {
        std::map<std::pair<std::string, int>, std::string>* Slots = nullptr;  // filled in the element above, and where
        bool IsContent = false, ScrollsAcross = false;                        // of a scroll view
        std::array<float, 4> Inside{};                                        // the margin of the frame around it
        int Number = 0;                                                       // of several made from one tag
    };

    std::unique_ptr<LayoutPart> Read(LayoutTag tag, const Surroundings& around);
    void ReadPlace(LayoutTag& tag, const Surroundings& around, LayoutPart& part);
    void ReadSize(LayoutTag& tag, LayoutPart& part, bool isWidthFree, bool isHeightFree);
    void ReadKind(LayoutTag& tag, LayoutPart& part, Surroundings& inside);
    void ReadInclude(LayoutTag& tag, LayoutPart& part, Surroundings& inside);
    void ReadText(LayoutTag& tag, LayoutPart& part);
    void ReadImage(LayoutTag& tag, LayoutPart& part);
    void ReadRaw(LayoutPart& part);
    void ReadLabel(LayoutTag& tag, LayoutPart& part);
    void ReadParticles(LayoutTag& tag, LayoutPart& part);
    void ReadGroup(LayoutTag& tag, LayoutPart& part, Surroundings& inside);
    void ReadControl(LayoutTag& tag, LayoutPart& part, int number);
    void ReadButton(LayoutTag& tag, LayoutPart& part);
    void ReadSlider(LayoutTag& tag, LayoutPart& part);
    void ReadToggle(LayoutTag& tag, LayoutPart& part);
    void ReadInput(LayoutTag& tag, LayoutPart& part);
    void ReadScroll(LayoutTag& tag, LayoutPart& part, Surroundings& inside);
    void ReadScrollBar(LayoutTag& tag, LayoutPart& part);
    void ReadExtras(LayoutTag& tag, LayoutPart& part);
    void ReadSlots(LayoutTag& tag, LayoutPart& part, const Surroundings& around, Surroundings& inside);

    Layouts& layouts_;
    const LayoutSource& source_;
    std::shared_ptr<const std::string> path_;
};

// <clips> and <machine> files.
std::vector<std::shared_ptr<const Clip>> ReadClips(const LayoutSource& source);
std::shared_ptr<const StateMachine> ReadMachine(const LayoutSource& source);

}  // namespace sorvane
