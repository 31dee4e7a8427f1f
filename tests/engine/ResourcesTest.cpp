// Pictures and sounds by name, whole bundles of them, and what comes back after someone has left.

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "../Project.h"
#include "Samples.h"
#include "World.h"
#include "engine/Resources.h"
#include "engine/WebRequests.h"

namespace sorvane {
namespace {

// Red holds the level and green the pixel's index, so a picture whose pixels were swapped or lost
// does not compare equal. Green wraps after 256 pixels: in a 40 by 40 picture, pixel 256 has 0
// again.
Picture MakePicture(int width, int height, uint8_t level) {
    Picture picture{width, height, {}};
    for (int i = 0; i < width * height; ++i) picture.Pixels.insert(picture.Pixels.end(), {level, static_cast<uint8_t>(i), 7, 255});
    return picture;
}

// A grey square of 16 pixels.
std::string Jpeg() { return ReadFile(InProject("tests/engine/files/grey.jpg")).value(); }

// SampleFolder has cleared the folder before these files are written. The picture in secret is a
// good one and lies beside pictures and bundles, so a path that climbed out with ".." would really
// find something and fail the test.
struct Content : SampleFolder {
    Content() {
        Write("pictures/UISprites/Star.png", EncodePng(MakePicture(4, 2, 1)));
        Write("pictures/ItemIcons/405.PNG", EncodePng(MakePicture(3, 3, 2)));
        // 60 bytes are enough for the PNG signature and header, 33 bytes together, but not for all
        // the pixels. The size can be read and the pixels can't, unlike Text.png, where nothing
        // can.
        Write("pictures/Damaged.png", EncodePng(MakePicture(40, 40, 3)).substr(0, 60));
        Write("pictures/Text.png", "no picture");
        Write("sounds/Audio/UISound/Gacha.wav", WavOf(0.1f, 1));
        Write("sounds/Text.ogg", "no sound");
        Write("bundles/CharSprite_Full/1001.png", EncodePng(MakePicture(5, 5, 4)));
        Write("bundles/CharSprite_Full/sub/1002.jpg", Jpeg());
        Write("bundles/CharSprite_Full/Audio/BGM/StartMenu.wav", WavOf(0.2f, 1));
        Write("bundles/CharSprite_Full/notes.txt", "for authors");
        Write("secret/key.png", EncodePng(MakePicture(1, 1, 9)));
    }
};

// The order of the bases matters: Content has to write the files before World gets their folder,
// and as bases are destroyed in reverse, the engine is gone before the folder is removed.
struct Shelf : testing::Test, Content, World {
    Shelf() : World({.Content = Root}) {}

    // The bundle comes by callback, so time is moved on before the answers are counted. A name
    // that isn't found must be answered as well, once and with an empty handle, which is why bad
    // names can be passed here too.
    Ref<AssetBundle> Open(const std::string& name) {
        Ref<AssetBundle> opened;
        int answers = 0;
        Engine.Resources.LoadBundle(name, [&](Ref<AssetBundle> bundle) { opened = bundle, ++answers; });
        Tenths(2);
        EXPECT_EQ(answers, 1);
        return opened;
    }
};

// A picture is asked for by its whole path below pictures, without extension. Its name comes from
// the file and not from the question: "uisprites/STAR" gives "Star". "Star" alone lacks the folder
// and finds nothing.
TEST_F(Shelf, FindsByNameInAnyCase) {
    const struct {
        const char* Path;
        const char* Name;  // none: not found
        Vector2 Size;
    } cases[] = {
        {"UISprites/Star", "Star", {4, 2}},
        {"uisprites/STAR", "Star", {4, 2}},
        {"ItemIcons/405", "405", {3, 3}},
        {"ItemIcons/406", nullptr, {}},
        {"Star", nullptr, {}},
        {"", nullptr, {}},
        {"Text", nullptr, {}},
        {"../secret/key", nullptr, {}},
        {"UISprites/../../secret/key", nullptr, {}},
        {"Audio/UISound/Gacha", nullptr, {}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Path);
        const Ref<Sprite> sprite = Engine.Resources.LoadSprite(test.Path);
        // The test ends at the first wrong row, since the lines below use the sprite. Rows that
        // rightly found nothing go on to the next.
        ASSERT_EQ(sprite != nullptr, test.Name != nullptr);
        if (!sprite) continue;
        EXPECT_EQ(sprite->Name(), test.Name);
        EXPECT_EQ(sprite->Size(), test.Size);
    }
    EXPECT_EQ(Engine.Resources.LoadSound("audio/uisound/gacha")->Name(), "Gacha");
    EXPECT_FALSE(Engine.Resources.LoadSound("Text"));
    EXPECT_FALSE(Engine.Resources.LoadSound("UISprites/Star"));
    // Names that are simply not there, or that lead out of the folder, leave no line in the log.
    EXPECT_EQ(Logged.size(), 2u);  // the two texts
}

TEST_F(Shelf, OpensBundles) {
    const Ref<AssetBundle> bundle = Open("charsprite_full");
    ASSERT_TRUE(bundle);
    // Names keep their case and their folder below the bundle, and notes.txt is not listed, being
    // neither picture nor sound.
    EXPECT_EQ(bundle->AssetNames(), (std::vector<std::string>{"1001.png", "Audio/BGM/StartMenu.wav", "sub/1002.jpg"}));
    // Folder and extension in the question don't decide: "1001.jpg" finds 1001.png, and "1002"
    // finds sub/1002.jpg. "../1001.png" is found for the same reason, while the key is no part of
    // this bundle.
    const std::pair<const char*, const char*> cases[] = {
        {"1001.png", "1001"},    {"assets/resourcetemp/charsprite_full/1001.png", "1001"},
        {"1001.jpg", "1001"},    {"SUB/1002.JPG", "1002"},
        {"1002", "1002"},        {"1003.png", ""},
        {"../1001.png", "1001"}, {"../../secret/key.png", ""},
    };
    for (const auto& [asked, name] : cases) {
        const Ref<Sprite> sprite = bundle->LoadSprite(asked);
        EXPECT_EQ(sprite ? sprite->Name() : "", name) << asked;
    }
    EXPECT_NEAR(bundle->LoadSound("assets/resourcetemp/Audio/BGM/StartMenu.ogg")->Length(), 0.2f, 0.001f);
    // The beginning of a name is not enough, and a folder inside a bundle is no bundle.
    for (const char* name : {"charsprite", "", ".", "..", "../secret", "charsprite_full/sub"}) EXPECT_FALSE(Open(name)) << name;
}

// The bundle's own handle goes empty either way. Contents that were left behind live on through
// the two handles here, so FreeUnused must not take them.
TEST_F(Shelf, UnloadsWithOrWithoutContents) {
    for (bool withContents : {true, false}) {
        SCOPED_TRACE(withContents);
        const Ref<AssetBundle> bundle = Open("charsprite_full");
        const Ref<Sprite> sprite = bundle->LoadSprite("1001");
        const Ref<AudioClip> clip = bundle->LoadSound("StartMenu");
        Tenths(1);
        bundle->Unload(withContents);
        EXPECT_FALSE(bundle);
        EXPECT_EQ(sprite && clip, !withContents);
        Engine.Resources.FreeUnused();
        EXPECT_EQ(sprite && clip, !withContents);
    }
}

TEST_F(Shelf, FreesWhatNobodyHolds) {
    Ref<Sprite> kept = Engine.Resources.LoadSprite("UISprites/Star"), added = Engine.Resources.Add("banner", MakePicture(2, 2, 0));
    Tenths(1);
    // A plain pointer doesn't count as holding the sprite. It must not be followed after
    // FreeUnused.
    Sprite* dropped = Engine.Resources.LoadSprite("ItemIcons/405");
    // A mark on this very object. A new sprite may get the same address, so comparing pointers
    // later would prove nothing, but it would not have the mark.
    dropped->DeviceTexture = std::make_shared<int>();
    EXPECT_EQ(Engine.Resources.LoadSprite("itemicons/405"), dropped);
    Tenths(1);
    Engine.Resources.FreeUnused();
    EXPECT_TRUE(kept && added);
    EXPECT_EQ(Engine.Resources.LoadSprite("UISprites/Star"), kept);
    EXPECT_FALSE(Engine.Resources.LoadSprite("ItemIcons/405")->DeviceTexture) << "it is another";
}

TEST_F(Shelf, APictureFromTheWebTakesThePlaceOfOneThatNobodyHolds) {
    Sprite* dropped = Engine.Resources.Add("banner", MakePicture(2, 2, 0));
    const auto texture = std::make_shared<int>();
    dropped->DeviceTexture = texture;
    const Ref<Sprite> kept = Engine.Resources.Add("banner", MakePicture(2, 2, 0));
    // Only the local pointer is left, so the second Add has destroyed the first sprite along with
    // its share of the texture. The third Add meets a sprite that is held, and must let it live.
    EXPECT_EQ(texture.use_count(), 1);
    Engine.Resources.Add("banner", MakePicture(2, 2, 0));
    EXPECT_TRUE(kept);
}

TEST(Pictures, KeepTheirPixels) {
    const Picture picture = MakePicture(7, 3, 200);
    const std::string png = EncodePng(picture), jpeg = Jpeg();
    EXPECT_EQ(DecodePicture(png), picture);
    // What can't be seen has the colour beside it, for it is mixed in where the picture is drawn larger.
    EXPECT_EQ(DecodePicture(EncodePng({2, 1, {255, 0, 0, 255, 0, 0, 0, 0}}))->Pixels, (std::vector<uint8_t>{255, 0, 0, 255, 255, 0, 0, 0}));
    const Picture grey = DecodePicture(jpeg).value();
    EXPECT_EQ(grey.Width, 16);
    // JPEG doesn't keep exact values, so the grey may be off by 2, where the PNG above has to
    // match in full.
    EXPECT_NEAR(grey.Pixels[0], 128, 2);
    std::string huge = png;
    // A PNG has its width in four bytes from offset 16, highest first. 7 becomes 0x7F000007, over
    // two thousand million pixels in a row.
    huge[16] = 0x7F;  // the width, which no memory would hold
    // 20 bytes end within the PNG's header and 50 after it; the last two begin like a JPEG and
    // then stop.
    const std::string damaged[] = {"",   "GIF89a",           png.substr(0, 20), png.substr(0, 50),
                                   huge, jpeg.substr(0, 30), "\xFF\xD8\xFF",    "\xFF\xD8\xFF\xC0"};
    for (const std::string& bytes : damaged) EXPECT_FALSE(DecodePicture(bytes)) << bytes.size();
}

// An answer that takes its time, and what becomes of it when the game has moved on.
struct Wait : World {
    // Goes empty by itself when the sprite is freed, which the journal then shows as "gone".
    Ref<Sprite> Asked;
    // The engine's way to receive an answer, kept by the server below so that a test can answer
    // when it likes, twice, or not at all.
    WebRequests::Listener Web;
    // The number of the web request, for Stop. In the bundle cases it is a mere flag that tells
    // the callback to unload.
    int Request = 0;
    std::string Journal;

    Wait(const Content& content, int workers) : World({.Content = content.Root, .Workers = workers}) {
        Engine.Web.SetServer([this](const std::string&, const WebRequests::Form*, WebRequests::Listener answer) { Web = answer; });
    }
    // Until all that was asked before has been answered.
    void ForAll() {
        bool isOver = false;
        // A job put behind the others: once its second half has run, the earlier ones have had
        // their turn. isOver is a plain bool, so that half has to run on this thread, within
        // Tenths.
        Engine.InBackground([&isOver] { return [&isOver] { isOver = true; }; });
        while (!isOver) Tenths(1), std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Tenths(1);
    }
};

// Then runs straight after Ask, before time has moved on, so it meets a question that is still
// open. What the late answer did is read from the journal.
TEST(LateAnswers, FindOnlyWhoIsStillThere) {
    using Act = void (*)(Wait&);
    constexpr Act nothing = [](Wait&) {};
    constexpr Act askStar = [](Wait& wait) { wait.Asked = wait.Engine.Resources.LoadSprite("UISprites/Star"); };
    constexpr Act askBundle = [](Wait& wait) {
        wait.Engine.Resources.LoadBundle("charsprite_full", [&wait](Ref<AssetBundle> bundle) {
            // The sprite is there at once and its pixels follow. Unloading right here takes it
            // away in between.
            wait.Asked = bundle->LoadSprite("1001");
            if (wait.Request) bundle->Unload(true);
        });
    };
    constexpr Act askWeb = [](Wait& wait) {
        wait.Request = wait.Engine.Web.Get("http://banners/", [&wait](const WebAnswer& answer) { wait.Journal += answer.Body; });
    };
    const struct {
        const char* Name;
        Act Ask, Then;
        const char* Journal;
    } cases[] = {
        {"pixels", askStar, nothing, "4 wide"},
        {"pixels of a damaged picture", [](Wait& wait) { wait.Asked = wait.Engine.Resources.LoadSprite("Damaged"); }, nothing,
         "empty, 1 line"},
        {"pixels nobody waits for", askStar,
         [](Wait& wait) {
             // This was the only handle, so the sprite is freed while its pixels are still on
             // their way.
             wait.Asked = nullptr;
             wait.Engine.Resources.FreeUnused();
         },
         "gone"},
        {"pixels from a bundle", askBundle, nothing, "5 wide"},
        {"pixels from a bundle that was unloaded at once", askBundle, [](Wait& wait) { wait.Request = 1; }, "gone"},
        {"the web", askWeb,
         [](Wait& wait) {
             wait.Web({200, "", "list "});
         },
         "list gone"},
        {"the web, to a request that was stopped", askWeb,
         [](Wait& wait) {
             // Stopped before the server answers, so the body must not reach the journal.
             wait.Engine.Web.Stop(wait.Request);
             wait.Web({200, "", "list "});
         },
         "gone"},
        {"the web, stopped when the answer was there", askWeb,
         [](Wait& wait) {
             // The answer has reached the engine but is passed on only as time moves, so StopAll
             // can still hold it back.
             wait.Web({200, "", "list "});
             wait.Engine.Web.StopAll();
         },
         "gone"},
        {"the web, twice", askWeb,
         [](Wait& wait) {
             // A request is answered once; the second body is dropped.
             wait.Web({200, "", "list "}), wait.Web({200, "", "list "});
         },
         "list gone"},
    };
    // One for all runs, as a second Content in this process would clear the same folder.
    const Content content;
    for (int workers : {0, 1})
        for (const auto& test : cases) {
            SCOPED_TRACE(std::string(test.Name) + (workers ? ", with a worker" : ""));
            Wait wait(content, workers);
            test.Ask(wait);
            test.Then(wait);
            wait.ForAll();
            // An answer may ask for more: the bundle's callback loads a sprite, whose pixels come
            // after the first wait's own job.
            wait.ForAll();
            const Sprite* sprite = wait.Asked;
            const int width = sprite ? sprite->Picture().Width : 0;
            // A width of 0 means a sprite without pixels. The damaged picture thus gives "empty"
            // and then ", 1 line" from the log.
            wait.Journal += !sprite ? "gone" : width ? std::to_string(width) + " wide" : "empty";
            if (!wait.Logged.empty()) wait.Journal += ", " + std::to_string(wait.Logged.size()) + " line";
            EXPECT_EQ(wait.Journal, test.Journal);
        }
    // Nothing is compared: it is enough that closing with work under way neither crashes nor
    // hangs. Even rounds close at once, odd ones after a step.
    for (int i = 0; i < 20; ++i) {  // a game may close in the middle
        Wait wait(content, 2);
        for (const char* name : {"UISprites/Star", "ItemIcons/405", "Damaged"}) wait.Engine.Resources.LoadSprite(name);
        askBundle(wait);
        if (i % 2) wait.Tenths(1);
    }
}

}  // namespace
}  // namespace sorvane
