/*
 * Finds the XML files below the layouts folder and turns them on demand into templates, state
 * machines, clips and a look, kept in maps by lower-case path. The loaders go through Files::Get,
 * which reads a file when it is first requested and hands out the kept result until Reload marks
 * it for a new check. Layouts can include others, so Load and Get may be entered again while an
 * outer call is still at work. ReadAhead loads on a thread of its own, and other threads wait for
 * it in Get and Reload.
 */
#include "engine/Layouts.h"

#include <algorithm>
#include <set>
#include <thread>
#include <unordered_map>

#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/LayoutReader.h"
#include "engine/Look.h"
#include "engine/Scenes.h"
#include "engine/UIElementTimer.h"
#include "engine/UIElementTouch.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/Utf8.h"

namespace sorvane {

namespace fs = std::filesystem;

namespace {

// What was made from a file, and whether it is as the file stands now.
template <class T>
struct Loaded {
    T Made;
    fs::file_time_type Written;
    bool IsChecked = false;
};

}  // namespace

struct Layouts::Files {
    fs::path Folder;
    std::unordered_map<std::string, fs::path> Paths;  // by path without ending, in lower case
    std::unordered_map<std::string, Loaded<std::unique_ptr<Template>>> Templates;
    std::unordered_map<std::string, Loaded<std::shared_ptr<const StateMachine>>> Machines;
    std::unordered_map<std::string, Loaded<std::vector<std::shared_ptr<const Clip>>>> Clips;
    std::unordered_map<std::string, Loaded<std::unique_ptr<sorvane::Look>>> Looks;  // one of them
    std::vector<std::string> Reading;                                               // layouts that include each other, from the outermost
    std::set<std::string> Logged;
    // As the last non-static member it is destroyed first, and jthread joins there, before the
    // maps that the thread uses are gone.
    std::jthread Reader;  // has all of this for itself
    static inline thread_local bool isReader = false;

    // "Menu/Main.xml" gets the key "menu/main". Without the folder the list stays empty and Get
    // finds nothing.
    void List() {
        Paths.clear();
        if (!fs::is_directory(Folder)) return;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(Folder))
            if (entry.path().extension() == ".xml")
                Paths[LowerCase(entry.path().lexically_relative(Folder).replace_extension().generic_string())] = entry.path();
    }

    // A file that cannot be read counts as empty text, which LayoutSource refuses with a
    // LayoutError.
    LayoutSource Open(const fs::path& path, const sorvane::Look* look = nullptr) const {
        return {path.lexically_relative(Folder).generic_string(), ReadFile(path).value_or(""), look};
    }

    // The reference holds until the file is read again, as that puts a new object in place of the
    // old one.
    const sorvane::Look& GetLook() {
        static const sorvane::Look none;
        const auto* made = Get(Looks, "look", nullptr,
                               [](LayoutSource&& source, auto& look) { look = std::make_unique<sorvane::Look>(std::move(source)); });
        return made ? **made : none;
    }

    // Reads the file unless that was done since it last changed. None when there is no such file.
    template <class T, class Read>
    T* Get(std::unordered_map<std::string, Loaded<T>>& all, std::string_view path, const sorvane::Look* look, Read&& read) {
        // isReader is tested first, so the reading thread does not touch Reader, which may still
        // be being assigned when that thread starts.
        if (!isReader && Reader.joinable()) Reader.join();
        const std::string key = LowerCase(path);
        const auto file = Paths.find(key);
        if (file == Paths.end()) return nullptr;
        // Reading may come back here and add entries to the same map; references to elements of an
        // unordered_map outlast that.
        Loaded<T>& loaded = all[key];
        if (loaded.IsChecked) return &loaded.Made;
        const fs::file_time_type written = fs::last_write_time(file->second);
        // If this throws, the entry stays unchecked and the next request tries again.
        if (loaded.Written != written) read(Open(file->second, look), loaded.Made);
        loaded.Written = written;
        loaded.IsChecked = true;
        return &loaded.Made;
    }
};

Template::Template(std::string path) : path_(std::move(path)) {}
Template::~Template() = default;

SceneObject& Template::Build(SceneObject& parent) const {
    SceneObject* built = nullptr;
    SceneObject::BuildTogether([&] { built = &root_->Make(parent, nullptr); });
    return *built;
}

SceneObject& Template::Build() const { return Build(TheEngine().Scenes.Active()); }

Layouts::Layouts(fs::path content) : files_(std::make_unique<Files>()) {
    if (!content.empty()) files_->Folder = content / "layouts";
    files_->List();
    Register<UIElement>("UIElement");
    Register<UIElementTimer>("UIElementTimer");
    Register<UIElementTouch>("UIElementTouch");
}

// Defined here because unique_ptr needs the complete type Files to delete it.
Layouts::~Layouts() = default;

Ref<Template> Layouts::Load(std::string_view path) {
    std::vector<std::string>& reading = files_->Reading;
    const auto* made = files_->Get(files_->Templates, path, &Look(), [&](const LayoutSource& source, std::unique_ptr<Template>& layout) {
        const std::string key = LowerCase(path);
        // If a includes b and b includes a, the list is a, b when a comes up again. Its entry is
        // not checked yet, so Get calls this once more, and the fault ends the endless descent.
        if (std::find(reading.begin(), reading.end(), key) != reading.end()) source.Fail(0, "it includes itself");
        reading.push_back(key);
        // This also runs on a throw; otherwise the next load of a faulty layout would be told that
        // it includes itself.
        const AtExit done([&reading] { reading.pop_back(); });
        std::unique_ptr<LayoutPart> root = LayoutReader(*this, source, std::string(path)).Read();
        // A Template that exists stays and gets a new root, so pointers to it outlast a reload. A
        // fault in Read comes before this and leaves the old root.
        if (!layout) layout = std::make_unique<Template>(std::string(path));
        layout->root_ = std::move(root);
    });
    return made ? Ref<Template>(made->get()) : nullptr;
}

void Layouts::ReadAhead() {
    files_->Reader = std::jthread([this] {
        // This has to precede the first Load, or Get would have the thread join itself.
        Files::isReader = true;
        for (const auto& [path, file] : files_->Paths) {
            try {
                Load(path);
            } catch (const LayoutError&) {  // clips, or a fault that is told when the layout is needed
            }
        }
    });
}

// Reading again replaces the pointer, so whoever holds the old machine keeps it, unlike a
// Template, which is changed in place.
std::shared_ptr<const StateMachine> Layouts::LoadMachine(std::string_view path) {
    const auto* made =
        files_->Get(files_->Machines, path, nullptr, [](const LayoutSource& source, auto& machine) { machine = ReadMachine(source); });
    return made ? *made : nullptr;
}

std::vector<std::shared_ptr<const Clip>> Layouts::LoadClips(std::string_view path) {
    const auto* made =
        files_->Get(files_->Clips, path, nullptr, [](const LayoutSource& source, auto& clips) { clips = ReadClips(source); });
    return made ? *made : std::vector<std::shared_ptr<const Clip>>{};
}

const sorvane::Look& Layouts::Look() { return files_->GetLook(); }

// Without showText_ the key itself becomes the text.
void Layouts::ShowText(Label& label, const std::string& key) const { showText_ ? showText_(label, key) : label.SetText(key); }

Behaviour* Layouts::Make(const std::string& name, SceneObject& object) const {
    const auto* maker = sorvane::Find(makers_, name);
    return maker ? &(*maker)(object) : nullptr;
}

// Layouts hold what they include, and clips: all of them are read again when one file has changed.
bool Layouts::Reload() {
    // List clears Paths, which the reading thread walks through, so the thread has to end first.
    if (files_->Reader.joinable()) files_->Reader.join();
    files_->List();
    // A loaded file that is gone counts as changed. A new file does not, but List has already made
    // it available.
    const auto hasChanged = [this](const auto& all) {
        return std::any_of(all.begin(), all.end(), [this](const auto& entry) {
            const auto file = files_->Paths.find(entry.first);
            return file == files_->Paths.end() || fs::last_write_time(file->second) != entry.second.Written;
        });
    };
    if (!hasChanged(files_->Templates) && !hasChanged(files_->Machines) && !hasChanged(files_->Clips) && !hasChanged(files_->Looks))
        return false;
    // Written is cleared too: a file that has not changed has the same time, and Get would skip it
    // although something it includes is new. Made stays, as Load reuses it.
    const auto forget = [](auto& all) {
        for (auto& [key, loaded] : all) loaded.IsChecked = false, loaded.Written = {};
    };
    forget(files_->Templates);
    forget(files_->Machines);
    forget(files_->Clips);
    forget(files_->Looks);
    // Warnings told before may be logged once more after a reload.
    files_->Logged.clear();
    return true;
}

void Layouts::LogOnce(const std::string& line) {
    if (files_->Logged.insert(line).second) LogWarning(line);
}

}  // namespace sorvane
