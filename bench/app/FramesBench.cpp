// Plays the real game in a window, or in memory where there is no screen, and tells what its frames cost. The time is the
// main thread's own, so that a busy machine doesn't count; what SDL and the graphics driver take of it stands apart.
//
//     bench_app             all but the life
//     bench_app start       from the start to the title
//     bench_app map         from the tap at home to the city
//     bench_app rest        pages at rest
//     bench_app battle      the memory of a battle that is taken up after a log-in
//     bench_app software    how it answers without a graphics driver
//     bench_app pages       opens each page by name again and again
//     bench_app tour [taps] the same, then taps anywhere in each part of the game
//     bench_app life [days] the memory while a character lives, and over log-outs

#include <SDL.h>
#include <dlfcn.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <map>
#include <random>

#include "../../tests/app/Life.h"
#include "battle/BattleModule.h"
#include "engine/Painter.h"
#include "engine/Window.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "layouts/Daily/Home.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/characters/CharacterTeamSelect.h"
#include "screens/characters/UICharacterInfo.h"
#include "screens/characters/UICombatTraining.h"
#include "screens/common/UIBillPayment.h"
#include "screens/daily/UIAdventureCampaign.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIBookReading.h"
#include "screens/daily/UIHomeImprovement.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIRomance.h"
#include "screens/daily/UITournament.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UIFieldGuide.h"
#include "screens/menu/UIFriends.h"
#include "screens/menu/UIMailBox.h"
#include "screens/menu/UIRanking.h"
#include "screens/menu/UIRepCharSelection.h"
#include "screens/menu/UISettings.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "screens/menu/UIStartMenuInventory.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "screens/store/UIPointExchange.h"
#include "ui/Confirmation.h"
#include "ui/UIControl.h"
#include "ui/UIMessageBox.h"

namespace {

double SecondsOf(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}
double MainThread() { return SecondsOf(CLOCK_THREAD_CPUTIME_ID); }

double deviceTime = 0;
int drawCalls = 0, uploads = 0, pictures = 0;
int64_t texturePixels = 0;
bool isPainted = true;  // else textures are filled, but no shape is drawn with them: a life is long

struct InDevice {
    ~InDevice() { deviceTime += MainThread() - Start; }
    double Start = MainThread();
};

template <class Function>
Function* Real(Function*, const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}  // namespace

#define REAL(name) static const auto real = Real(&name, #name)

extern "C" {
int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices, int count, const int* indices,
                       int indexCount) {
    REAL(SDL_RenderGeometry);
    const InDevice device;
    ++drawCalls;
    return isPainted ? real(renderer, texture, vertices, count, indices, indexCount) : 0;
}
int SDL_RenderCopy(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_Rect* to) {
    REAL(SDL_RenderCopy);
    const InDevice device;
    ++drawCalls;
    return isPainted ? real(renderer, texture, from, to) : 0;
}
int SDL_RenderClear(SDL_Renderer* renderer) {
    REAL(SDL_RenderClear);
    const InDevice device;
    return isPainted ? real(renderer) : 0;
}
int SDL_SetRenderTarget(SDL_Renderer* renderer, SDL_Texture* texture) {
    REAL(SDL_SetRenderTarget);
    const InDevice device;
    return real(renderer, texture);
}
SDL_Texture* SDL_CreateTexture(SDL_Renderer* renderer, Uint32 format, int access, int width, int height) {
    REAL(SDL_CreateTexture);
    const InDevice device;
    texturePixels += int64_t{width} * height;
    return real(renderer, format, access, width, height);
}
void SDL_DestroyTexture(SDL_Texture* texture) {
    REAL(SDL_DestroyTexture);
    const InDevice device;
    int width = 0, height = 0;
    SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
    texturePixels -= int64_t{width} * height;
    real(texture);
}
void SDL_DestroyRenderer(SDL_Renderer* renderer) {
    REAL(SDL_DestroyRenderer);
    texturePixels = 0;  // it takes its textures with it
    real(renderer);
}
int SDL_UpdateTexture(SDL_Texture* texture, const SDL_Rect* area, const void* pixels, int pitch) {
    REAL(SDL_UpdateTexture);
    const InDevice device;
    ++uploads;
    return real(texture, area, pixels, pitch);
}
void SDL_RenderPresent(SDL_Renderer* renderer) {
    REAL(SDL_RenderPresent);
    const InDevice device;
    ++pictures;
    isPainted ? real(renderer) : void(SDL_RenderFlush(renderer));
}
}

namespace sorvane {
namespace {

// What the process has asked the allocator for, in MB.
double Allocated() {
    const auto info = mallinfo2();
    return static_cast<double>(info.uordblks + info.hblkhd) / (1 << 20);
}
double TextureSize() { return static_cast<double>(texturePixels) * 4 / (1 << 20); }
double serverSize = 0, driverSize = 0;

struct Tour : DaysOfPlay {
    struct Page {
        double New = 0, Later = 0, Device = 0;  // the slowest frame of each kind
        std::vector<double> Again;              // each time that it came up once more
        int Calls = 0, AtRest = 0;              // pictures in a second without a touch
        bool IsKnown = false, IsShown = false;
    };

    Tour() {
        workers = 2;
        before_ = driver.BetweenFrames;
        driver.BetweenFrames = [this] {
            before_();
            uploads_ = uploads, calls_ = drawCalls, pictures_ = pictures, device_ = deviceTime, start_ = MainThread();
        };
        driver.AfterFrame = [this] { Note(MainThread() - start_, deviceTime - device_); };
    }
    ~Tour() override { window.reset(); }
    void TestBody() override {}

    void Begin(const char* device) {
        window.reset();
        painter.reset();
        Start(device);
        for (auto& [name, page] : pages) page.IsShown = page.IsKnown = false;  // the game begins anew
        if (!SDL_WasInit(SDL_INIT_VIDEO)) return TheEngine().SetDisplay(&painter.emplace());
        const double before = Allocated() - TextureSize();
        window.emplace("Sorvane", size);
        driverSize = Allocated() - TextureSize() - before;
    }

    // The menu of a prepared player, or the day of the character who lives.
    void Enter(const char* code, bool lives) {
        Begin((std::string(code) + (lives ? "-day" : "")).c_str());
        driver.Await("the title", [&] { return driver.Reach("踏入江湖") || driver.Reach("開始遊戲"); });
        driver.Wait(4);  // a player looks at the title
        GameManagerAccount::Instance->TransferCodeLogin(code, [] { GameManagerFlow::Instance->StartGameLogin(); }, {});
        driver.Wait(8);
        if (lives)
            LoadCharacter(), driver.Await(
                                 "a choice", [&] { return IsFree(); }, 60);
    }
    void LoadCharacter() {
        for (const dbPlayerCharacter& character : NetworkManager::Instance->serverData.PlayerCharacters)
            if (character.PCR_Status == PCRStatusEnum::None) GameManagerFlow::Instance->StartLoadGame(character.PCR_ID);
    }

    // The frame counts for the pages that came up in it, or else for the one on top.
    void Note(double time, double device) {
        if (pictures > pictures_) drawn.push_back(time * 1000);
        time = (time - device) * 1000;
        ++frames;
        bool isOpening = false;
        for (const SceneObject* scene : TheEngine().Page().Children())
            for (const SceneObject* object : scene->Children()) {
                const auto* screen = object->Get<UIControl>();
                if (!screen) continue;
                Page& page = pages[object->Name()];
                const bool isShown = screen->IsPanelShown();
                if (isShown && !page.IsShown) {
                    if (page.IsKnown)
                        page.Again.push_back(time);
                    else
                        page.New = std::max(page.New, time);
                    page.IsKnown = isOpening = true;
                }
                page.IsShown = isShown;
            }
        const UIControl* top = UIControl::LayerControl ? UIControl::LayerControl->Current() : nullptr;
        if (time > 16) {
            ++slowFrames;
            std::printf("%.1f ms on %s in frame %d, %d pictures and letters new to the device\n", time,
                        top ? top->Object().Name().c_str() : "nothing", static_cast<int>(TheEngine().Frame()), uploads - uploads_);
        }
        Page& page = pages[top ? top->Object().Name() : "none"];
        if (!isOpening) page.Later = std::max(page.Later, time);
        page.Device = std::max(page.Device, device * 1000);
        page.Calls = std::max(page.Calls, drawCalls - calls_);
    }

    // Opens what can be opened, and goes back now and then.
    void TapAnything(int taps) {
        for (int i = 0; i < taps && !TheEngine().IsQuitting(); ++i) {
            std::vector<SceneObject*> found;
            FindTouchable(TheEngine().Page(), found);
            std::erase_if(found, [](const SceneObject* object) { return !Reaches(*object); });
            if (found.empty() || random() % 6 == 0)
                driver.Back();
            else
                driver.Tap(found[random() % found.size()]->PageRect().Center());
            driver.Wait(0.5f);
        }
    }

    // Opens each page that is named, again and again, and goes back.
    void OpenPages(std::initializer_list<void (*)()> pages) {
        UIControl* below = UIControl::LayerControl->Current();
        for (const auto& open : pages)
            for (int time = 0; time < 3; ++time) {
                open();
                driver.Wait(5);  // what is new pulses a few times
                const int before = ::pictures;
                driver.Wait(1);
                if (UIControl* page = UIControl::LayerControl->Current(); time == 2)
                    this->pages[page->Object().Name()].AtRest = ::pictures - before;
                for (int i = 0; i < 4 && UIControl::LayerControl->Current() != below; ++i) driver.Back(), driver.Wait(1);
            }
    }

    void Print() const {
        std::printf("%-24s %8s %8s %8s %8s %8s %6s %5s\n", "page (ms a frame)", "new", "again", "slowest", "later", "device", "calls",
                    "rest");
        for (const auto& [name, page] : pages) {
            std::vector<double> again = page.Again;
            std::ranges::sort(again);
            const double median = again.empty() ? 0 : again[again.size() / 2], slowest = again.empty() ? 0 : again.back();
            std::printf("%-24s %8.1f %8.1f %8.1f %8.1f %8.1f %6d %5d%s\n", name.c_str(), page.New, median, slowest, page.Later, page.Device,
                        page.Calls, page.AtRest, page.New > 0 ? "" : "  never opened");
        }
        std::printf("%d frames, %d of them over 16 ms\n", frames, slowFrames);
    }

    Vector2 size{270, 480};  // small: the rasteriser's time isn't the game's
    std::optional<Window> window;
    std::optional<Painter> painter;
    std::vector<double> drawn;  // what each frame with a new picture took, with its drawing
    std::map<std::string, Page> pages;
    std::mt19937 random{1};
    int frames = 0, slowFrames = 0;

private:
    std::function<void()> before_;
    double start_ = 0, device_ = 0;
    int calls_ = 0, uploads_ = 0, pictures_ = 0;
};

// What a page at rest costs, with all threads, the server's and the driver's among them.
void Rest(Tour& tour, const char* name) {
    if (!tour.window) return;
    constexpr float seconds = 5;
    tour.driver.Wait(5);
    SceneObject& object = SceneObject::Create("Watch");
    struct Watch : Behaviour {};
    auto& watch = object.Add<Watch>();
    int before = 0, calls = 0;
    double all = 0, main = 0, device = 0;
    watch.RunLater(1, [&] {  // the last touch is over
        before = pictures, calls = drawCalls;
        all = SecondsOf(CLOCK_PROCESS_CPUTIME_ID), main = MainThread(), device = deviceTime;
    });
    watch.RunLater(1 + seconds, [] { TheEngine().Quit(); });
    tour.window->Run();
    if (all == 0) return void(std::printf("at rest, %s: the game ended before it was measured\n", name));
    const auto percent = [](double time) { return time / seconds * 100; };
    std::printf("at rest, %-12s %5.1f %% of a core, %5.1f %% the game without drawing; %5.1f pictures a second, %d calls each\n", name,
                percent(SecondsOf(CLOCK_PROCESS_CPUTIME_ID) - all), percent(MainThread() - main - (deviceTime - device)),
                static_cast<float>(pictures - before) / seconds, (drawCalls - calls) / std::max(1, pictures - before));
}

// Told apart: what the system shares among programs, the driver's own, textures, which a driver without a chip keeps in
// memory too, the server, which runs in the same process, and the game.
void Memory(const char* when) {
    const std::string status = ReadFile("/proc/self/status").value_or("");
    const auto number = [&](const char* key) { return std::atoi(status.c_str() + status.find(key) + std::strlen(key)) / 1024.0; };
    const double all = number("VmRSS:"), files = number("RssFile:");
    std::printf("memory %s: %.0f MB, at most %.0f MB. Mapped files %.0f, driver %.0f, textures %.0f, server %.0f, the game %.0f\n", when,
                all, number("VmHWM:"), files, driverSize, TextureSize(), serverSize, all - files - driverSize - TextureSize() - serverSize);
}

void LiveAndReturn(int days) {
    isPainted = false;
    struct Life : WholeLife {
        void TestBody() override {}
    } life;
    std::optional<Window> window;
    life.workers = 2;
    life.Start();
    if (SDL_WasInit(SDL_INIT_VIDEO)) window.emplace("Sorvane", Vector2{1080, 1920});
    life.driver.Await("the title", [&] { return life.driver.Reach("踏入江湖"); });
    life.Register();
    life.CreateCharacter();
    life.driver.FrameTime = 0.1f;
    Memory("on the first day");
    for (int last = 0; !life.IsOver() && life.Today().DayElapsed < days;) {
        life.driver.Await(
            "a choice, or the end", [&] { return life.IsOver() || life.IsFree(); }, 60);
        if (!life.IsOver()) life.PayBills();
        if (!life.IsOver()) life.LiveADay();
        if (life.Today().DayElapsed < last + 100) continue;
        last = life.Today().DayElapsed;
        Memory(("on day " + std::to_string(last)).c_str());
    }
    // Tables and bundles are read in real time, which is slower than these frames.
    const auto waitFor = [&](const char* text) {
        life.driver.Await(
            text, [&] { return life.driver.Reach(text) || (std::this_thread::sleep_for(std::chrono::milliseconds(5)), false); }, 60);
    };
    for (int i = 1; i <= 30; ++i) {
        GameManagerFlow::Instance->ForceReturnLoginScreen();
        waitFor("開始遊戲");
        life.driver.Tap("開始遊戲");
        waitFor("角色");
        life.driver.Wait(3);
        if (i % 5 == 0) Memory(("after " + std::to_string(i) + " log-ins").c_str());
    }
    window.reset();
}

void StartToTitle() {
    const auto start = std::chrono::steady_clock::now();
    const double busy = SecondsOf(CLOCK_PROCESS_CPUTIME_ID);
    const auto tell = [&](const char* what) {
        std::printf("%-14s after %.2f s, %.2f s of them at work\n", what,
                    std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(),
                    SecondsOf(CLOCK_PROCESS_CPUTIME_ID) - busy);
    };
    const double before = Allocated();
    Tour tour;
    serverSize = Allocated() - before;
    tell("server ready");
    tour.Begin("new");
    tell("window open");
    double slowest = 0;
    while (!tour.driver.Reach("踏入江湖")) {
        const int before = pictures;
        const double engine = MainThread() - deviceTime;
        if (tour.window)
            tour.window->Frame();
        else
            tour.driver.Frames();
        slowest = std::max(slowest, MainThread() - deviceTime - engine);
        if (before == 0 && pictures > 0) tell("first picture");
    }
    tell("title");
    std::printf("slowest frame  %.0f ms of the engine's own time\n", slowest * 1000);
    Memory("at the title");
    Rest(tour, "title");
}

}  // namespace
}  // namespace sorvane

namespace sorvane {
namespace {

// Every page that a player can open at any time, by name: a random tour misses some.
void OpenAllPages(Tour& tour) {
    tour.Enter("HUNDREDDAYS", false);
    tour.OpenPages(
        {[] { UIGameStore::StartGameStore(GameStorePage::Tribute); }, [] { UIStartMenuInventory::Instance->StartInventoryPanel(); },
         [] { UIMailBox::Instance->StartMailBoxPanel(); }, [] { UIFriends::Instance->StartFriendsPanel(); },
         [] { UIFieldGuide::Instance->StartFieldGuidePanel(); }, [] { UIRanking::Instance->StartRankingPanel(); },
         [] { CharacterTeamSelect::Instance->StartCharacterTeamSelect_SinglePlayTest(3, {}, {}, {}, true); },
         [] { UIPointExchange::Instance->StartPointExchangePanel(); }, [] { UIRepCharSelection::Instance->StartRepCharSelection(); },
         [] { UICharCreation::Instance->StartCharCreationPanel(); }, [] { UIStartMenuGuildMode::Instance->StartGuildMode(); },
         [] { UISettings::Instance->StartSettingPanel(false); },
         [] {
             UIEndingPanel::Instance->SetEndingList({1}, {}, false);
             UIEndingPanel::Instance->LoadEndings(true);
         }});
    tour.Enter("HUNDREDDAYS", true);
    tour.OpenPages({[] { UICharacterInfo::Instance->StartCharInfo_SinglePlay(); }, [] { UIItemInventory::StartRaisingInventory(); },
                    [] { UICombatTraining::Instance->StartCombatTrainingPanel_SinglePlay(); },
                    [] { UIBookReading::Instance->StartBookReadingPanel(); },
                    [] { UIHomeImprovement::Instance->StartHomeImprovementPanel(); }, [] { UIRomance::Instance->StartRomancePanel(); },
                    [] { UIBillPayment::Instance->StartBillPaymentPanel(); }, [] { UITournament::Instance->StartTournamentPanel(); },
                    [] { UIAdventureRumor::Instance->StartRumorPanel(); }, [] { UIAdventureCampaign::Instance->StartCampaignPanel(); }});
    Memory("after all pages");
}

void EnterBattle(Tour& tour) {
    tour.Enter("INBATTLE", false);
    tour.LoadCharacter();
    tour.driver.Await(
        "the battle",
        [] {
            BattleEventManager* battle = BattleEventManager::Instance;
            return battle && BattleSceneUI::IsBattleUIActive() && !battle->IsPlaying() && battle->Battle().isPlayerTurn;
        },
        60);
}

// From a tap to the picture that answers it, and how long the next second's pictures take.
void Answer(Tour& tour, const char* name, const std::function<void()>& tap) {
    tour.driver.Wait(2);
    tour.drawn.clear();
    tap();
    tour.driver.Wait(1);
    if (tour.drawn.empty()) return;
    const double first = tour.drawn.front();
    std::ranges::sort(tour.drawn);
    std::printf("without OpenGL, %-7s answers after %.0f ms; then %zu pictures, each %.0f ms, at most %.0f\n", name, first,
                tour.drawn.size() - 1, tour.drawn[tour.drawn.size() / 2], tour.drawn.back());
}

void WithoutDriver() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software");
    Tour tour;
    tour.size = {1080, 1920};
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // it would draw by the driver
    tour.Enter("HUNDREDDAYS", true);
    Answer(tour, "office", [&] { tour.driver.Tap("認真工作"); });
    tour.driver.Back();
    Answer(tour, "a list", [] { UIItemInventory::StartRaisingInventory(); });
    EnterBattle(tour);
    Answer(tour, "battle", [&] { tour.TapAnything(1); });
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, nullptr);
}

// From the tap at home until the city can be seen, in real time.
void OpenMap() {
    Tour tour;
    tour.size = {540, 960};
    for (int i = 0; i < 3; ++i) {
        tour.Enter("HUNDREDDAYS", true);
        UIHomeScene::Instance->StartHomeScene();
        tour.driver.Wait(3);
        for (int again = 0; again < 2; ++again) {
            const auto start = std::chrono::steady_clock::now();
            const double busy = SecondsOf(CLOCK_PROCESS_CPUTIME_ID);
            const auto passed = [&] { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); };
            tour.driver.Tap(UIHomeScene::Instance->Panel[layouts::Daily::Home::AdventureButton].Object());
            double shown = 0, uncovered = 0;
            while (passed() < 5 && uncovered == 0) {
                tour.window->Frame();
                if (shown == 0 && UIAdventurePanel::IsAdventureSceneActive()) shown = passed();
                if (shown > 0 && !Transition::IsTransitionBusy()) uncovered = passed();
                SDL_Delay(8);
            }
            std::printf("the map: %.2f s until it is built, %.2f until it can be seen; %.2f at work\n", shown, uncovered,
                        SecondsOf(CLOCK_PROCESS_CPUTIME_ID) - busy);
            tour.driver.Wait(2);
            tour.driver.Tap(UIAdventurePanel::Instance->ReturnHome->Object());
            tour.driver.Wait(5);
        }
    }
}

void TapAnywhere(Tour& tour, int taps) {
    for (const auto& [code, lives] : {std::pair{"HUNDREDDAYS", false}, {"HUNDREDDAYS", true}, {"INBATTLE", false}, {"LASTDAYS", true}}) {
        tour.Enter(code, lives);
        tour.TapAnything(taps);
        Memory(code);
    }
}

// In a window of its full size, for all of it is drawn while the arrow moves.
void WaitBesideTheGuide() {
    Tour tour;
    tour.size = {1080, 1920};
    tour.hasGuide = true;
    tour.Begin("guided");
    tour.driver.Await("the title", [&] { return tour.driver.Reach("踏入江湖"); });
    tour.Register();
    tour.driver.Await(
        "the guide's arrow",
        [&] {
            if (Tour::Pointer()) return true;
            if (UIMessageBox::Instance && UIMessageBox::Instance->IsPanelShown()) tour.driver.Tap(Vector2{540, 960});
            return false;
        },
        120);
    Rest(tour, "the guide");
}

void TakeUpBattle() {
    Tour tour;
    tour.size = {1080, 1920};
    EnterBattle(tour);
    Memory("in the battle");
}

// Each begins anew: the watch ends the engine.
void RestInPlay() {
    WaitBesideTheGuide();
    Tour tour;
    tour.Enter("HUNDREDDAYS", false);
    Rest(tour, "start menu");
    tour.Enter("HUNDREDDAYS", true);
    Rest(tour, "office");
    tour.Enter("HUNDREDDAYS", true);
    UICharacterInfo::Instance->StartCharInfo_SinglePlay();
    Rest(tour, "character");
    tour.Enter("HUNDREDDAYS", true);
    UIAdventurePanel::Instance->StartAdventurePanel();
    Rest(tour, "map");
    tour.Enter("HUNDREDDAYS", true);
    while (!tour.driver.Reach("休閒時光")) {
        const int day = Tour::Today().DayElapsed;
        tour.Work();
        tour.driver.Await(
            "the next day", [&] { return tour.GoOn(), Tour::Today().DayElapsed > day; }, 90);
        tour.driver.Await(
            "a choice", [&] { return tour.IsFree(); }, 60);
    }
    Rest(tour, "home");
    EnterBattle(tour);
    Rest(tour, "battle");
}

}  // namespace
}  // namespace sorvane

int main(int count, char** arguments) {
    using namespace sorvane;
    const std::string_view mode = count > 1 ? arguments[1] : "all";
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // a time limit ends all of it, not only the game that is being played
    if (SDL_Init(SDL_INIT_VIDEO) != 0) std::printf("no screen: drawn in memory\n");
    const auto is = [mode](std::string_view name) { return mode == name || mode == "all"; };
    if (is("start")) StartToTitle();
    if (is("map")) OpenMap();
    if (is("battle")) TakeUpBattle();
    if (is("rest")) RestInPlay();
    if (is("software")) WithoutDriver();
    if (is("pages") || is("tour")) {
        Tour tour;
        OpenAllPages(tour);
        if (is("tour")) TapAnywhere(tour, count > 2 ? std::atoi(arguments[2]) : 300);
        tour.Print();
    }
    if (mode == "life") LiveAndReturn(count > 2 ? std::atoi(arguments[2]) : 2000);
    return 0;
}
