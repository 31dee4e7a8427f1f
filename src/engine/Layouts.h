#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Clip.h"
#include "engine/SceneObject.h"
#include "engine/StateMachine.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

class Label;
class Look;

// A layout that cannot be built: "Office.xml:12: unknown attribute ...".
class LayoutError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A layout file, ready to be built again and again.
class Template : public Tracked {
public:
    explicit Template(std::string path);
    ~Template();

    const std::string& Path() const { return path_; }
    // As the last child of the parent, or in the active scene.
    SceneObject& Build(SceneObject& parent) const;
    SceneObject& Build() const;
    // Its outermost tag.
    const struct LayoutPart& Root() const { return *root_; }

private:
    friend class Layouts;
    friend class LayoutReader;

    std::string path_;
    std::unique_ptr<LayoutPart> root_;
};

// Reads what authors write: content/layouts/, one XML file a layout. A tag is an object with a widget
// of that name; attributes place it, set it, and name the slots it fills in its element. Order and
// size are enough: what has no size takes what its text, picture or children need.
//
//     <element name="ItemRow" size="1000 160" clips="Rows">
//       <image image="Ground" stretch="all" sprite="UISprites/TabBlock" frame="24"/>
//       <row stretch="all" padding="16" spacing="12">
//         <image image="Icon" size="128 128"/>
//         <label label="Name" grow="1" font="40" align="left"/>
//         <include layout="RoundButton" action="Take">Take</include>
//       </row>
//     </element>
//
// content/layouts/README.md lists every tag and attribute.
class Layouts {
public:
    explicit Layouts(std::filesystem::path content);
    ~Layouts();

    // By path below content/layouts/, without ending and in any letter case: "UIPrefabs/ItemEntryBlock".
    // None when there is no such file; throws LayoutError for a faulty one.
    Ref<Template> Load(std::string_view path);
    // Reads all of them on a thread of its own, so that scenes stand without a pause. Who needs one meanwhile waits for the end.
    void ReadAhead();
    // The same for a file that holds a state machine.
    std::shared_ptr<const StateMachine> LoadMachine(std::string_view path);
    // And for one that holds clips; none of them when there is no such file.
    std::vector<std::shared_ptr<const Clip>> LoadClips(std::string_view path);

    // Colours, styles and frames that all of them share. Throws LayoutError for a faulty file.
    const sorvane::Look& Look();
    // What <label key="..."> does: shows the text of a key. Without it, the label shows the key.
    void SetTexts(std::function<void(Label& label, const std::string& key)> show) { showText_ = std::move(show); }
    void ShowText(Label& label, const std::string& key) const;

    // Lets layouts name a behaviour: <object behaviour="UIOfficeScene">, <element class="UIElementTimer">.
    // The elements of the engine itself are known.
    template <std::derived_from<Behaviour> T>
    void Register(std::string name) {
        makers_[std::move(name)] = [](SceneObject& object) -> Behaviour& { return object.Add<T>(); };
    }
    // None for a name that was not registered.
    Behaviour* Make(const std::string& name, SceneObject& object) const;

    // Files that changed are read again when they are next loaded. False when none did.
    bool Reload();

    // Something that code asked for or a layout names is not there; one log line however often.
    void LogOnce(const std::string& line);

private:
    struct Files;

    OrderedMap<std::string, std::function<Behaviour&(SceneObject&)>> makers_;
    std::function<void(Label&, const std::string&)> showText_;
    std::unique_ptr<Files> files_;
};

}  // namespace sorvane
