// Shows a layout in a window, anew whenever one of its files changes, or writes it as a picture.

#include <cstdio>
#include <exception>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "SamplePage.h"
#include "engine/Engine.h"
#include "engine/Layouts.h"
#include "engine/Painter.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/Window.h"
#include "foundation/Files.h"
#include "foundation/Log.h"

namespace sorvane {
namespace {

namespace fs = std::filesystem;

class Viewer {
public:
    explicit Viewer(const fs::path& file) : engine_({.Content = ContentOf(file)}) {
        name_ = fs::absolute(file).lexically_normal().lexically_relative(ContentOf(file) / "layouts").replace_extension().generic_string();
        engine_.Layouts.Register<SamplePage>("SamplePage");
    }

    // Throws LayoutError.
    void Build() {
        const Ref<Template> layout = engine_.Layouts.Load(name_);
        if (!layout) throw std::runtime_error("there is no layout " + name_);
        if (shown_) shown_->Destroy();
        shown_ = layout->Build();
        // With a table of actions, a tap logs the id that the table lacks.
        CustomExtension::DepthFirstSearch(shown_, [](SceneObject& object, int, int) {
            if (auto* element = object.Get<UIElement>(); element && !element->OnClickActions) element->ResetActions();
        });
    }

    void WritePicture(const fs::path& picture) {
        Build();
        Painter painter;
        engine_.SetDisplay(&painter);
        for (int i = 0; i < 30; ++i) engine_.Advance(1.0f / 60);
        WriteFile(picture, EncodePng(painter.Capture()));
        engine_.SetDisplay(nullptr);
    }

    void Run() {
        Window window(name_);
        SceneObject::Create("Viewer", engine_.Page()).Add<Behaviour>().StartTask(Watch());
        window.Run();
    }

private:
    Task Watch() {
        for (std::string fault, lastFault;; lastFault = fault) {
            fault.clear();
            try {
                if (!shown_ || engine_.Layouts.Reload()) Build();
            } catch (const std::exception& error) {
                fault = error.what();
            }
            if (!fault.empty() && fault != lastFault) LogError(fault);
            co_await RealSeconds(0.3f);
        }
    }

    // The folder that has the layout in its folder "layouts".
    static fs::path ContentOf(const fs::path& file) {
        for (fs::path folder = fs::absolute(file).lexically_normal().parent_path(); folder.has_relative_path();
             folder = folder.parent_path())
            if (folder.filename() == "layouts") return folder.parent_path();
        throw std::runtime_error(file.string() + " is in no folder \"layouts\"");
    }

    Engine engine_;
    std::string name_;
    Ref<SceneObject> shown_;
};

}  // namespace
}  // namespace sorvane

int main(int argc, char** argv) {
    if (argc != 2 && argc != 3) {
        std::fprintf(stderr, "usage: layoutview LAYOUT.xml [PICTURE.png]\n");
        return 2;
    }
    try {
        sorvane::Viewer viewer(argv[1]);
        if (argc == 3)
            viewer.WritePicture(argv[2]);
        else
            viewer.Run();
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}
