// Shows a layout in a window, anew whenever one of its files changes, or writes it as a picture.

#include <cstdio>
#include <exception>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "SamplePage.h"
#include "engine/Button.h"
#include "engine/Engine.h"
#include "engine/Font.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Layouts.h"
#include "engine/Painter.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "engine/Window.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "tables/Localization.h"

namespace sorvane {
namespace {

namespace fs = std::filesystem;

class Viewer {
public:
    // Members are set up in the order of their declaration, so engine_ must stand before texts_,
    // which takes its Settings. ContentOf throws for a file outside any "layouts" folder, and then
    // no Viewer comes into being.
    Viewer(const fs::path& file, const std::string& language, Vector2 pixels)
        : engine_({.Content = ContentOf(file)}), texts_(Localization::ResourcesIn(ContentOf(file) / "text"), engine_.Settings) {
        // Layouts are loaded by their path below "layouts", with forward slashes and without the
        // ending: /g/content/layouts/shop/Row.xml becomes "shop/Row".
        name_ = fs::absolute(file).lexically_normal().lexically_relative(ContentOf(file) / "layouts").replace_extension().generic_string();
        engine_.Screen.SetPixels(pixels);
        engine_.Layouts.Register<SamplePage>("SamplePage");
        texts_.SetLanguage(language);
        Font::SetSimplified(language == "CN");
        // The function keeps this, so the Viewer must stay where it was made while the engine can
        // ask for texts.
        engine_.Layouts.SetTexts([this](Label& label, const std::string& key) { label.SetText(texts_.Text(key)); });
        auto& ground = SceneObject::Create("Ground", engine_.Page()).Add<Image>();
        ground.SetColor({0.27f, 0.29f, 0.42f, 1});
        ground.Object().SetSize({4000, 4000});
    }

    // Throws LayoutError.
    void Build() {
        // Loading comes before the old layout is destroyed: if it throws or finds nothing, what
        // was shown stays.
        const Ref<Template> layout = engine_.Layouts.Load(name_);
        if (!layout) throw std::runtime_error("there is no layout " + name_);
        if (shown_) shown_->Destroy();
        shown_ = layout->Build(engine_.Page());
        shown_->SetShown(true);
        // A row takes its width from the list that it will stand in.
        if (shown_->Size().x <= 100 && shown_->Size().y > 0) shown_->SetWidth(engine_.Screen.Size().x - 100);
        // With a table of actions, a tap logs the id that the table lacks.
        CustomExtension::DepthFirstSearch(shown_, [](SceneObject& object, int, int) {
            auto* element = object.Get<UIElement>();
            if (!element) return;
            if (!element->OnClickActions) element->ResetActions();
            // What code will write stands for its slot.
            for (const int slot : element->Labels.Filled())
                if (Label& label = element->Labels[slot]; label.Text().empty())
                    label.SetText(IsName(slot) ? NameOfNumber(slot) : "label " + ToText(slot));
        });
    }

    // Builds once, without a window. A fault goes up to main, which prints it and returns 1,
    // whereas Watch logs it and goes on.
    void WritePicture(const fs::path& picture) {
        Build();
        Painter painter;
        engine_.SetDisplay(&painter);
        // Thirty steps of a sixtieth let half a second of the engine's time pass before the
        // capture.
        for (int i = 0; i < 30; ++i) engine_.Advance(1.0f / 60);
        WriteFile(picture, EncodePng(painter.Capture()));
        // The painter ends with this call, so the engine must not keep its address.
        engine_.SetDisplay(nullptr);
    }

    void Run() {
        Window window(name_);
        SceneObject::Create("Viewer", engine_.Page()).Add<Behaviour>().StartTask(Watch());
        window.Run();
    }

private:
    // The first round builds because shown_ is still empty, later ones when Reload returns true. A
    // fault doesn't end the loop. It is compared with that of the round before, so one that lasts
    // is logged once; a round without a fault clears lastFault, and the same fault is then logged
    // anew if it returns.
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
        // Climbs from the file's folder towards the root, so the nearest "layouts" wins:
        // /g/content/layouts/shop/Row.xml passes "shop", stops at "layouts" and gives /g/content.
        // At the root has_relative_path is false, which ends the climb.
        for (fs::path folder = fs::absolute(file).lexically_normal().parent_path(); folder.has_relative_path();
             folder = folder.parent_path())
            if (folder.filename() == "layouts") return folder.parent_path();
        throw std::runtime_error(file.string() + " is in no folder \"layouts\"");
    }

    Engine engine_;
    Localization texts_;
    std::string name_;
    Ref<SceneObject> shown_;
};

}  // namespace
}  // namespace sorvane

int main(int argc, char** argv) {
    std::string files[2], language = "ZH";
    sorvane::Vector2 pixels{1080, 1920};
    int count = 0;
    bool isRight = true;
    for (int i = 1; i < argc; ++i) {
        const std::string_view argument = argv[i];
        // An option that comes last, without its value, falls through to the final branch and
        // brings up the usage text.
        if (argument == "--language" && i + 1 < argc) {
            language = argv[++i];
        } else if (argument == "--size" && i + 1 < argc) {
            const std::string_view size = argv[++i];
            const size_t by = size.find('x');
            // "1080x2400" has its x at 4, so the parts are "1080" and "2400". Without an x the
            // width gets the whole text and the height an empty one. An empty text also works:
            // size() - 1 wraps round, and adding 1 brings it back to 0.
            const auto width = sorvane::ParseFloat(size.substr(0, by)),
                       height = sorvane::ParseFloat(size.substr(std::min(by, size.size() - 1) + 1));
            isRight = isRight && width && height;
            if (isRight) pixels = {*width, *height};
        } else if (count < 2 && !argument.starts_with("--")) {
            files[count++] = argument;
        } else {
            isRight = false;
        }
    }
    if (!isRight || count == 0) {
        std::fprintf(stderr, "usage: layoutview [--language ZH|CN|EN] [--size 1080x2400] LAYOUT.xml [PICTURE.png]\n");
        return 2;
    }
    try {
        sorvane::Viewer viewer(files[0], language, pixels);
        if (count == 2)
            viewer.WritePicture(files[1]);
        else
            viewer.Run();
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}
