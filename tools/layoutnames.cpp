// Writes a header for each layout, with the names that it gives to its widgets, lists and actions. Code that misspells one,
// or takes a picture for a text, doesn't compile. Headers that stay the same are left alone.

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace {

namespace fs = std::filesystem;

// The attributes that name a widget, as the engine's LayoutReader has them, and the list of an element where it stands.
constexpr std::pair<std::string_view, const char*> kWidgets[] = {
    {"label", "Labels"},           {"outline", "Outlines"},   {"image", "Images"},        {"raw", "RawImages"},
    {"animation", "Animations"},   {"input", "InputFields"},  {"slider", "Sliders"},      {"button", "Buttons"},
    {"rect", "RectTrans"},         {"object", "GameObjects"}, {"particles", "Particles"}, {"layoutgroup", "LayoutGroups"},
    {"fadegroup", "CanvasGroups"}, {"element", "Elements"},
};

// A file that can't be opened gives an empty text, not an error. Write counts on that for a header
// that doesn't exist yet. Binary mode keeps the bytes as they are, so that comparing them and
// counting by offset both work.
std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator(file), {}};
}

// Makes the keys of layouts_, so an include finds its layout whatever the case of its letters. The
// letters go through unsigned char because tolower is undefined for negative values.
std::string LowerCase(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

// A name as code sees it; none for an attribute that names nothing. An action has one number.
std::string Declare(std::string_view attribute, const std::string& name, const std::string& number) {
    // A label called Title becomes sorvane::Slot Title{&UIElement::Labels, "Title"}. The number of
    // a widget is not used here; only an action or argument takes its own.
    for (const auto& [widget, list] : kWidgets)
        if (attribute == widget) return "sorvane::Slot " + name + "{&UIElement::" + list + ", \"" + name + "\"}";
    if (attribute == "list") return "sorvane::ListSlot " + name + "{\"" + name + "\"}";
    // "2 Go" gives int Go = 2, and "Go" alone gives int Go = NumberOfName("Go").
    if (attribute == "action" || attribute == "argument")
        return "int " + name + " = " + (number.empty() ? "NumberOfName(\"" + name + "\")" : number);
    return "";
}

// Where is the layout and line, such as Sample/Page.xml:12, for messages about a clash.
struct Name {
    std::string Text, Declaration, Where;
};

// The names of one layout, in its order.
class Names {
public:
    // A header can declare a name once. The same name with the same declaration is therefore
    // dropped, while a label and an image that are both called Title stop the run with both places
    // in the message.
    void Add(const Name& name) {
        const auto earlier = std::ranges::find(names_, name.Text, &Name::Text);
        if (earlier == names_.end())
            names_.push_back(name);
        else if (earlier->Declaration != name.Declaration)
            throw std::runtime_error(name.Where + ": " + name.Text + " means something else at " + earlier->Where);
    }
    const std::vector<Name>& All() const { return names_; }

private:
    std::vector<Name> names_;
};

class LayoutNames {
public:
    // Finds all layouts first and then parses them and collects their names. ActionsInside looks
    // up other layouts, so it may run only after this is finished.
    explicit LayoutNames(fs::path folder) : folder_(std::move(folder)) {
        for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder_))
            if (file.path().extension() == ".xml") {
                // The file Sample/Page.xml below the folder gets the path Sample/Page, and
                // sample/page as its key.
                const fs::path path = file.path().lexically_relative(folder_).replace_extension();
                layouts_[LowerCase(path.generic_string())].Path = path.generic_string();
            }
        for (auto& [key, layout] : layouts_) {
            layout.Text = ReadFile(folder_ / (layout.Path + ".xml"));
            // The layout's own names stay empty then, but Write still makes a header for it.
            if (!layout.Document.load_string(layout.Text.c_str())) continue;  // the game says what is wrong with it
            Collect(layout, layout.Document.document_element(), layout.Own);
        }
    }

    // Makes one header for each layout: its own names, then the actions that come up from its
    // includes. The folders become namespaces, so Sample/KitList is the struct KitList in
    // sorvane::layouts::Sample.
    void Write(const fs::path& folder) const {
        for (const auto& [key, layout] : layouts_) {
            // A copy, because Own must keep just the layout's own names: ActionsInside reads it
            // for every layout that includes this one.
            Names names = layout.Own;
            for (const Name& action : ActionsInside(layout.Document.document_element())) names.Add(action);
            std::string space = "sorvane::layouts";
            for (const fs::path& part : fs::path(layout.Path).parent_path()) space += "::" + part.string();
            std::ostringstream header;
            header << "// Written by the build, from content/layouts/" << layout.Path << ".xml.\n#pragma once\n\n"
                   << "#include \"engine/UIElement.h\"\n\nnamespace " << space << " {\n\n"
                   << "struct " << fs::path(layout.Path).filename().string() << " {\n";
            for (const Name& name : names.All()) header << "    static constexpr " << name.Declaration << ";\n";
            header << "};\n\n}\n";
            const fs::path path = folder / (layout.Path + ".h");
            // Writing the same text would still give the file a new time, and a build that goes by
            // times would compile everything that includes it again.
            if (ReadFile(path) == header.str()) continue;
            fs::create_directories(path.parent_path());
            std::ofstream(path, std::ios::binary) << header.str();
        }
    }

private:
    // Text stays beside the parsed document, as AddName counts its line breaks to find the line of
    // a tag.
    struct Layout {
        std::string Path, Text;
        pugi::xml_document Document;
        Names Own;
    };

    // "Title" and "2 Title" have a name, "2" has none.
    static void AddName(const Layout& layout, const pugi::xml_node& tag, const pugi::xml_attribute& attribute, Names& names) {
        // "2 Title" fills both words. With "Title" alone the word lands in number and the swap
        // puts it right; "2" alone is swapped too and then falls out for its digit, and an empty
        // value falls out as well.
        std::istringstream words(attribute.value());
        std::string number, name;
        words >> number >> name;
        if (name.empty()) std::swap(number, name);
        if (name.empty() || std::isdigit(static_cast<unsigned char>(name.front()))) return;
        const std::string declaration = Declare(attribute.name(), name, number);
        if (declaration.empty()) return;
        // The line is that of the tag, even if the attribute is further down: one more than the
        // line breaks before it.
        const auto line = 1 + std::count(layout.Text.begin(), layout.Text.begin() + tag.offset_debug(), '\n');
        const std::string where = layout.Path + ".xml:" + std::to_string(line);
        // Checked only after Declare has found an attribute that names something, so other values
        // may look as they like. Title2 passes; title and My-Title stop the run, as the name
        // becomes a C++ identifier.
        if (!std::isupper(static_cast<unsigned char>(name.front())) ||
            !std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c); }))
            throw std::runtime_error(where + ": " + attribute.name() + "=\"" + attribute.value() + "\" should be a name such as Title");
        names.Add({name, declaration, where});
    }

    // Takes a tag before its children, so the names come in the order of the layout.
    static void Collect(const Layout& layout, const pugi::xml_node& tag, Names& names) {
        for (const pugi::xml_attribute& attribute : tag.attributes()) AddName(layout, tag, attribute, names);
        for (const pugi::xml_node& child : tag.children()) Collect(layout, child, names);
    }

    // What players do with an included layout, its element above hears: unless that is an element itself.
    std::vector<Name> ActionsInside(const pugi::xml_node& tag) const {
        // Works from the inside out: a tag first gathers what its children pass up, and one that
        // is no include passes on just that.
        std::vector<Name> actions;
        for (const pugi::xml_node& child : tag.children()) std::ranges::copy(ActionsInside(child), std::back_inserter(actions));
        if (std::string_view(tag.name()) != "include") return actions;
        // An include without a layout attribute looks for an empty key; like an unknown layout, it
        // adds nothing.
        const auto found = layouts_.find(LowerCase(tag.attribute("layout").value()));
        if (found == layouts_.end()) return actions;
        const pugi::xml_node root = found->second.Document.document_element();
        // Such a root hears its actions itself, so they end here.
        if (std::string_view(root.name()) == "element" || root.attribute("class")) return actions;
        std::vector<Name> included = ActionsInside(root);
        // Actions and arguments are told from widgets by their declaration, which starts with "int
        // ". If an include with an action attribute brings Open and Close, only Close goes up;
        // Collect has already taken the include's own action from its tag.
        std::ranges::copy_if(found->second.Own.All(), std::back_inserter(included),
                             [](const Name& name) { return name.Declaration.starts_with("int "); });
        // An action of the include takes the place of the first.
        std::copy(included.begin() + (tag.attribute("action") && !included.empty() ? 1 : 0), included.end(), std::back_inserter(actions));
        return actions;
    }

    fs::path folder_;
    std::map<std::string, Layout> layouts_;
};

}  // namespace

// Returns 2 for a wrong call and 1 for an error, with the message on stderr. A clash within one
// layout shows before any header is written; one with an included action shows during Write, when
// earlier headers may already be there.
int main(int argc, char** argv) {
    if (argc != 3) return std::fprintf(stderr, "usage: layoutnames LAYOUTS HEADERS\n"), 2;
    try {
        LayoutNames(argv[1]).Write(argv[2]);
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
