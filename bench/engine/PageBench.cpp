// Pages of 300 widgets and a list of 10,000 rows, each beside SDL drawing the same triangles bare.

#include <SDL.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include <optional>

#include "../../tests/Project.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"
#include "engine/Layouts.h"
#include "engine/Mask.h"
#include "engine/Painter.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "foundation/Files.h"

namespace {

// What the painter has handed to SDL, to hand it over once more without the painter.
struct Call {
    SDL_Renderer* Renderer;
    // Borrowed from the painter, as is the renderer. A recorded call can be drawn again only while
    // the stage that recorded it still has its painter.
    SDL_Texture* Texture;
    // Copied, because SDL's caller may reuse or free its arrays as soon as the call returns.
    std::vector<SDL_Vertex> Vertices;
    std::vector<int> Indices;
};
std::vector<Call> calls;
// Off while DrawBare replays, or each replayed call would be appended to the very vector that is
// being walked.
bool isRecording = false;

}  // namespace

// The program's own definition comes before the one in the shared SDL library, so the painter's
// draws pass through here and on to SDL.
extern "C" int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices, int vertexCount,
                                  const int* indices, int indexCount) {
    // RTLD_NEXT skips this definition and finds SDL's; calling by name would recurse without end.
    // The lookup is done once.
    static const auto draw = reinterpret_cast<decltype(&SDL_RenderGeometry)>(dlsym(RTLD_NEXT, "SDL_RenderGeometry"));
    if (isRecording) calls.push_back({renderer, texture, {vertices, vertices + vertexCount}, {indices, indices + indexCount}});
    return draw(renderer, texture, vertices, vertexCount, indices, indexCount);
}

namespace sorvane {
namespace {

constexpr float kFrame = 1.0f / 60;

// A hundred entries, each a frame, an icon and a name.
std::string PageOfEntries() {
    std::string page =
        "<element name=\"Page\" stretch=\"all\"><grid name=\"Grid\" stretch=\"all\" padding=\"20\" spacing=\"10\" cell=\"250 66\">";
    for (int i = 0; i < 100; ++i) {
        const std::string number = std::to_string(i);
        // The number keeps names apart: entry 7 has button 7, image 7 and label 7. Three widgets
        // in each of 100 entries make the 300.
        page += "<button name=\"Entry\" button=\"" + number + "\" action=\"" + number + "\" sprite=\"Frames/Row\" frame=\"32\">" +
                "<image image=\"" + number + "\" at=\"left\" margin=\"8\" size=\"50 50\" sprite=\"Sample/Coin\"/>" + "<label label=\"" +
                number + "\" stretch=\"all\" margin=\"64 4 8 4\" font=\"26\" color=\"#4B2F18\" align=\"left\">俠客第 " + number +
                " 號</label></button>";
    }
    return page + "</grid></element>";
}

// Holds an engine, its painter and a content folder of their own. The folder's path is fixed, so
// only one stage may live at a time: a second would delete the first one's content.
struct Stage {
    std::filesystem::path Folder = std::filesystem::temp_directory_path() / "sorvane_page_bench";
    std::optional<sorvane::Engine> Engine;
    std::optional<sorvane::Painter> Painter;

    Stage() {
        // A run that was cut short leaves its folder behind, and the copy below fails on files
        // that already exist.
        std::filesystem::remove_all(Folder);
        std::filesystem::create_directories(Folder);
        std::filesystem::copy(InProject("content/pictures"), Folder / "pictures", std::filesystem::copy_options::recursive);
        WriteFile(Folder / "layouts/Page.xml", PageOfEntries());
        Engine.emplace(Engine::Setup{.Content = Folder});
        Engine->Screen.SetPixels({540, 960});
        Painter.emplace();
        Engine->SetDisplay(&*Painter);
    }
    ~Stage() {
        // The engine lets go of the painter before the painter is destroyed, and the folder goes
        // last, when nothing is left that could read from it.
        Engine->SetDisplay(nullptr);
        Painter.reset();
        Engine.reset();
        std::filesystem::remove_all(Folder);
    }

    void RecordFrame() {
        calls.clear();
        // Marks the page as changed, since a page at rest may draw nothing and leave no calls to
        // replay.
        Engine->PageChanged();
        isRecording = true;
        Engine->Advance(kFrame);
        isRecording = false;
    }
};

// Records one frame, then times only its replay. The page must draw something, for the renderer is
// taken from the first call.
void DrawBare(benchmark::State& state, Stage& stage) {
    stage.RecordFrame();
    size_t triangles = 0;
    // Three indices make a triangle, so a rectangle of six counts as two.
    for (const Call& call : calls) triangles += call.Indices.size() / 3;
    for (auto _ : state) {
        SDL_Renderer* renderer = calls.front().Renderer;
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        for (const Call& call : calls)
            SDL_RenderGeometry(renderer, call.Texture, call.Vertices.data(), static_cast<int>(call.Vertices.size()), call.Indices.data(),
                               static_cast<int>(call.Indices.size()));
        // SDL may queue draws until now, so presenting belongs in the measured time.
        SDL_RenderPresent(renderer);
    }
    state.counters["triangles"] = static_cast<double>(triangles);
    state.counters["calls"] = static_cast<double>(calls.size());
}

// ---- a page of 300 widgets: aim 1.5 times the bare cost in motion, nothing at rest ----

void PageInMotion(benchmark::State& state) {
    Stage stage;
    const SceneObject& grid = *stage.Engine->Layouts.Load("Page")->Build().Child(0);
    stage.Engine->Advance(kFrame);
    float offset = 0;
    for (auto _ : state) {
        // Goes 1, -1, 1 and so on: entries shift by 2 and then back by 2, so the page never drifts
        // however many iterations run.
        offset = offset > 0 ? -1 : 1;
        for (SceneObject* entry : grid.Children()) {
            entry->SetAnchoredPosition(entry->AnchoredPosition() + Vector2{offset * 2, 0});
            // Parts move within their entry as well, so that all 300 widgets change in each frame
            // and not just the 100 entries.
            for (SceneObject* part : entry->Children()) part->SetAnchoredPosition(part->AnchoredPosition() + Vector2{0, offset * 2});
        }
        stage.Engine->Advance(kFrame);
    }
}
void PageBare(benchmark::State& state) {
    Stage stage;
    stage.Engine->Layouts.Load("Page")->Build();
    stage.Engine->Advance(kFrame);
    DrawBare(state, stage);
}
void PageAtRest(benchmark::State& state) {
    Stage stage;
    stage.Engine->Layouts.Load("Page")->Build();
    stage.Engine->Advance(kFrame);
    calls.clear();
    isRecording = true;
    for (auto _ : state) stage.Engine->Advance(kFrame);
    isRecording = false;
    // The sum over all iterations, not per frame as in DrawBare; 0 means that the resting page
    // drew no geometry.
    state.counters["calls"] = static_cast<double>(calls.size());
}

// ---- opening it, settled and ready to be drawn: aim 5 ms ----

void PageOpened(benchmark::State& state) {
    Stage stage;
    stage.Engine->SetDisplay(nullptr);
    // Loaded once outside the loop, so that only building and the first frame are timed; PageRead
    // times the loading.
    const Ref<Template> page = stage.Engine->Layouts.Load("Page");
    for (auto _ : state) {
        SceneObject& built = page->Build();
        stage.Engine->Advance(kFrame);
        state.PauseTiming();
        built.Destroy();
        stage.Engine->Advance(kFrame);
        state.ResumeTiming();
    }
}
void PageRead(benchmark::State& state) {
    Stage stage;
    stage.Engine->SetDisplay(nullptr);
    for (auto _ : state) {
        state.PauseTiming();
        // New in each iteration, so that Load can't reuse a template from the one before. It is
        // destroyed after timing resumes, so that counts too.
        Layouts layouts(stage.Folder);
        state.ResumeTiming();
        benchmark::DoNotOptimize(layouts.Load("Page"));
    }
}

// ---- a list being scrolled: aim the cost of the rows in sight ----

void MakeList(Stage& stage, int rows, bool moves, benchmark::State& state) {
    SceneObject& window = SceneObject::Create("Window");
    window.SetSize({1000, 1600});
    auto& view = window.Add<ScrollView>(false, true);
    window.Add<Mask>();
    SceneObject& content = view.Content();
    // Tied to the window's top edge over its full width; with the pivot at the top, the content
    // grows downwards as rows are added.
    content.SetAnchors({0, 1}, {1, 1});
    content.SetPivot({0.5f, 1});
    content.SetSizeDelta({0, 0});
    content.Add<LayoutGroup>(LayoutSettings{.Spacing = {0, 10}});
    content.Add<ContentFitter>(false, true);
    SceneObject::BuildTogether([&] {
        for (int i = 0; i < rows; ++i) {
            SceneObject& row = SceneObject::Create("Row", content);
            row.SetSize({900, 90});
            row.Add<Image>().SetColor({0.9f, 0.8f, 0.6f, 1});
            SceneObject& name = SceneObject::Create("Name", row);
            name.SetSize({800, 80});
            auto& label = name.Add<Label>();
            label.SetColor({0.2f, 0.1f, 0, 1});
            // Texts repeat after 100 rows, row 100 reading like row 0, so the long list has at
            // most 100 different names.
            label.SetText("俠客第 " + std::to_string(i % 100) + " 號");
        }
    });
    stage.Engine->Advance(kFrame);
    stage.Engine->Advance(kFrame);
    if (!moves) return DrawBare(state, stage);
    float place = 0;
    for (auto _ : state) {
        // Climbs by 13 to 702, then returns to 0. Thirty rows take 30 * 90 + 29 * 10 = 2990 of
        // height in a window of 1600, so even the short list has room for this.
        place = place > 700 ? 0 : place + 13;
        view.SetPosition({0, place});
        stage.Engine->Advance(kFrame);
    }
}
void ListOf10000Scrolled(benchmark::State& state) {
    Stage stage;
    // Same movement as with 30 rows, so the difference between the two is what the rows out of
    // sight cost.
    MakeList(stage, 10000, true, state);
}
void ListOf30Scrolled(benchmark::State& state) {
    Stage stage;
    MakeList(stage, 30, true, state);
}
void ListBare(benchmark::State& state) {
    Stage stage;
    MakeList(stage, 30, false, state);
}

BENCHMARK(PageInMotion)->Unit(benchmark::kMicrosecond);
BENCHMARK(PageBare)->Unit(benchmark::kMicrosecond);
BENCHMARK(PageAtRest)->Unit(benchmark::kMicrosecond);
BENCHMARK(PageOpened)->Unit(benchmark::kMicrosecond);
BENCHMARK(PageRead)->Unit(benchmark::kMicrosecond);
BENCHMARK(ListOf10000Scrolled)->Unit(benchmark::kMicrosecond);
BENCHMARK(ListOf30Scrolled)->Unit(benchmark::kMicrosecond);
BENCHMARK(ListBare)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace sorvane
