/*
 * Shows a window of debug pages over the game, toggled with Tab. StartDebugConsole creates a
 * lasting object with the Console behaviour, which builds its panel once the account manager
 * exists and then ticks and draws the window while it is shown. Subjects is the first page and its
 * buttons switch the window to others; most of these are ToolPages, which draw a button for each
 * Tool in a list. Input and drawing happen together: a button reports its press from the call that
 * draws it.
 */
#include "debug/DebugConsole.h"

#include "debug/DebugKit.h"
#include "debug/DebugManager.h"
#include "debug/TestAds.h"
#include "debug/TestScenes.h"
#include "debug/Tools.h"
#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/Layouts.h"
#include "engine/Scenes.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "layouts/Debug/Console.h"
#include "model/ItemData.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

namespace {

using namespace DebugKit;

// Three buttons a row.
template <class Rows, class Draw>
void DrawGrid(Gui& gui, const Rows& rows, Draw draw) {
    // A row opens at indexes 0, 3, 6 and closes after its third cell or the last one: with four
    // cells, index 3 both opens and closes the second row. An empty list opens none.
    for (size_t i = 0; i < rows.size(); ++i) {
        if (i % 3 == 0) gui.BeginRow();
        draw(rows[i]);
        if (i % 3 == 2 || i + 1 == rows.size()) gui.EndRow();
    }
}

// The buttons of one subject.
struct ToolPage : GUIBase {
    ToolPage(std::string title, std::vector<Tool> (*tools)()) : tools(tools) { Title = std::move(title); }

    void Tick() override {
        if (!DebugManager::Instance->DebugLogs.empty()) Status = DebugManager::Instance->DebugLogs.back();
    }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override {
        // The fields are drawn before the buttons, so a tool pressed in this frame finds the
        // current input. ToolInput is shared, so number and text carry over to other tool pages.
        ToolInput::Number = gui.LabelAndTextField("Number", ToolInput::Number);
        gui.LabelAndTextField("Text", ToolInput::Text);
        Done chosen;  // it may change what there is
        // The list is asked for again at each drawing, so the buttons follow the state of the
        // game. It is a temporary that ends with this call, hence the pressed action is copied out
        // and run afterwards.
        DrawGrid(gui, tools(), [&](const Tool& tool) {
            if (gui.Button(tool.Name)) chosen = tool.Run;
        });
        Run(std::move(chosen));
    }

    std::vector<Tool> (*tools)();
};

// The widgets and boxes that pages are made of.
struct Widgets : GUIBase {
    Widgets() { Title = "Widgets"; }
    void Draw_InsidePanel(GUIWindow& window, Gui& gui) override {
        gui.Line("Boxes");
        gui.BeginRow();
        if (gui.Button("Notice")) Show(window, {}, {});
        if (gui.Button("Choice")) Show(window, "Yes", [this](bool yes) { isOn = yes; });
        if (gui.Button("Loading")) window.Switch(std::make_shared<LoadingBox>(), true);
        gui.EndRow();
        gui.Space(40);
        gui.Line("Fields");
        isOn = gui.Toggle("Toggle", isOn);
        gui.TitleAndValueLabel("Value", isOn ? "on" : "off");
        number = gui.LabelAndTextField("Number", number, 3);
        gui.LabelAndTextField_MultiLanguageString(ValuesOf<LanguageE>(), words);
        gui.LabelAndTextArea("Lines", lines);
        moment = DateTimeInput(gui, "Moment", moment);
        EditItems(gui, items);
    }
    void Show(GUIWindow& window, const std::string& yes, Then<bool> callback) {
        const auto box = std::make_shared<NoticeBox>();
        box->Show("Notice", "Something happened", yes, "Close", std::move(callback));
        window.Switch(box, true);
    }

    bool isOn = false;
    int number = 7;
    MultiLanguageString words;
    std::string lines = "first\nsecond";
    DateTime moment = DateTime::FromCivil(2022, 7, 28, 13, 57, 38);
    std::vector<NetworkItem> items{{NetworkItemEnum::Item, 104, 5}};
};

struct Adverts : GUIBase {
    explicit Adverts(SceneObject& host) : ads(host.Add<TestAds>()), sample(host.Add<RewardAdSample>()) { Title = "Adverts"; }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override {
        if (gui.Button("The game's own")) AdManager::Instance->GetLoadStatus();
        sample->Draw(gui);
        ads->Draw(gui);
    }

    Ref<TestAds> ads;
    Ref<RewardAdSample> sample;
};

struct Animations : GUIBase {
    Animations() { Title = "Animations"; }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override { SpriteAnimationTest::Draw(gui); }
};

struct Player : GUIBase {
    Player() { Title = "Player"; }
    void Draw_InsidePanel(GUIWindow&, Gui& gui) override { Inspect(gui, NetworkManager::Instance->serverData.playerInfo); }
};

// Where each subject has its page.
struct Subjects : GUIBase {
    explicit Subjects(SceneObject& host) : host(host) { Title = "Subjects"; }

    void Draw_InsidePanel(GUIWindow& window, Gui& gui) override {
        using Page = std::function<GUIWindow::Page()>;
        // Wraps a list function in a page factory; a page is built at the press of its button and
        // starts fresh each time.
        const auto tools = [](const char* name, std::vector<Tool> (*tools)()) {
            return std::pair<const char*, Page>(name, [=] { return std::make_shared<ToolPage>(name, tools); });
        };
        const std::vector<std::pair<const char*, Page>> pages{
            tools("Battle", BattleTools),
            tools("Battle's looks", BattleAnimTools),
            tools("Day", DayTools),
            tools("Character", CharacterTools),
            tools("Dialogs", DialogTools),
            {"Animations", [] { return std::make_shared<Animations>(); }},
            tools("Store", StoreTools),
            tools("Guild", GuildTools),
            tools("Field guide", FieldGuideTools),
            tools("Guide", GuideTools),
            tools("Rules", TextTools),
            tools("Server", ServerTools),
            {"Player", [] { return std::make_shared<Player>(); }},
            {"Adverts", [this] { return std::make_shared<Adverts>(*host); }},
            tools("Engine", EngineTools),
            {"Widgets", [] { return std::make_shared<Widgets>(); }},
        };
        DrawGrid(gui, pages, [&](const auto& page) {
            if (gui.Button(page.first)) window.Switch(page.second(), true);
        });
    }

    Ref<SceneObject> host;
};

class Console : public Behaviour {
public:
    void OnStep(float) override {
        // Until the account manager exists there is nothing to mark as an internal test, so the
        // console waits.
        if (!GameManagerAccount::Instance) return;
        // Set again at each step, whether the panel is shown or hidden, so it stays true while the
        // console runs.
        GameManagerAccount::Instance->IsInternalTest = true;
        if (!panel_) {
            DebugManager::Start().ToggleOn = true;
            panel_ = TheEngine().Layouts.Load("Debug/Console")->Build(Object());
            window_ = std::make_unique<GUIWindow>((*panel_->Get<UIElement>())[layouts::Debug::Console::Page]);
            // Closing merely hides the panel; it and the window are kept for the next Tab.
            window_->CloseAction = [this] { panel_->SetShown(false); };
            window_->Open([this] { return std::make_shared<Subjects>(Object()); });
        }
        // Must stand before the return below, or a hidden panel could not be shown again.
        if (TheEngine().Input.KeyPressed(Key::Tab)) panel_->SetShown(!panel_->Shown());
        if (!panel_->Shown()) return;
        GUIBase::User = NetworkManager::Instance->serverData.playerInfo.PLY_Name;
        window_->Tick();
        window_->Draw();
    }

private:
    Ref<SceneObject> panel_;
    // Declared after panel_ and so destroyed before it, because it draws into an element of that
    // panel.
    std::unique_ptr<GUIWindow> window_;
};

}  // namespace

void StartDebugConsole() {
    SceneObject& object = SceneObject::Create("DebugConsole");
    // Keeps the object when the scene changes, so one console serves the whole run.
    TheEngine().Scenes.Keep(object);
    object.SetAnchors({0, 0}, {1, 1});
    object.SetSizeDelta({0, 0});
    // One below the canvas of DrawDebugLine, so debug lines show above the console.
    object.Add<Canvas>(1'000'000'001);  // over all pages
    object.Add<Console>();
}

}  // namespace sorvane
