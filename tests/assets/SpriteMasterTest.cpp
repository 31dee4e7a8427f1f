// An image ends up with the picture it asked for last, whatever arrives when.

#include <gtest/gtest.h>

#include "Shelf.h"
#include "engine/Image.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "foundation/Settings.h"
#include "tables/Localization.h"

namespace sorvane {
namespace {

std::string Shown(const Image& image) { return image.Sprite() ? image.Sprite()->Name() : "none"; }

// The files decide what can be found: character 1 exists as full figure and thumbnail, 2 as
// thumbnail alone, and Profile not at all. The icons 405, 10 and mark_mood5 and the picture 1 are
// what the substitutes fall back to.
struct Gallery : Shelf {
    Gallery()
        : Shelf({"bundles/charsprite_full/1.png", "bundles/charsprite_thumbnail/1.png", "bundles/charsprite_thumbnail/2.png",
                 "bundles/bgimages_home/12.png", "bundles/bgimages_office/12.png", "bundles/comicslides/10001.png",
                 "bundles/endingimages/3.png", "pictures/UISprites/Star.png", "pictures/ItemIcons/405.png", "pictures/ItemIcons/7.png",
                 "pictures/BattleStatusIcons/10.png", "pictures/IndexIcons/mark_mood5.png", "pictures/1.png"}) {}

    // The base class, and with it the world, is built before this member creates its object.
    Image& image = SceneObject::Create("Image").Add<Image>();
};

TEST(SpriteMaster, TheLastRequestOfAnImageCounts) {
    Gallery gallery;
    int shown = 0;
    const auto ask = [&](int id) { SpriteMaster::GetCharacterSprite(gallery.image, id, CharSpriteType::Thumbnail, [&] { ++shown; }); };
    // Both requests are made while the bundle is still being read. The first is overtaken, so its
    // callback does not run and shown ends at 1.
    ask(1), ask(2);
    gallery.Tenths(2);
    EXPECT_EQ(Shown(gallery.image), "2");
    EXPECT_EQ(shown, 1);

    // A picture that is kept comes at once; the full figure, whose bundle is still closed, comes too late.
    SpriteMaster::GetCharacterSprite(gallery.image, 1, CharSpriteType::Full);
    ask(1);
    EXPECT_EQ(Shown(gallery.image), "1");
    // Full figure and thumbnail are both named 1, so the name cannot tell whether the late one
    // took over; the sprite itself can.
    const Ref<Sprite> thumbnail = gallery.image.Sprite();
    gallery.Tenths(2);
    EXPECT_EQ(gallery.image.Sprite(), thumbnail);
    EXPECT_EQ(shown, 2);

    SpriteMaster::GetCharacterSprite(gallery.image, 1, CharSpriteType::Profile);
    EXPECT_EQ(Shown(gallery.image), "none") << "there is no such picture";
}

TEST(SpriteMaster, AnImageIsClearUntilItsPictureIsThere) {
    Gallery gallery;
    int loaded = 0;
    const auto ask = [&] { SpriteMaster::GetComicSlide(gallery.image, 10001, [&] { ++loaded; }); };
    ask();
    EXPECT_EQ(gallery.image.Color().a, 0);
    gallery.Tenths(2);
    EXPECT_EQ(gallery.image.Color().a, 1);
    EXPECT_EQ(Shown(gallery.image), "10001");
    ask();
    EXPECT_EQ(gallery.image.Color().a, 1);
    EXPECT_EQ(loaded, 1) << "a slide that is kept does not report";

    SpriteMaster::GetEndingImage(gallery.image, 99);
    gallery.Tenths(2);
    EXPECT_EQ(Shown(gallery.image), "none");
    EXPECT_TRUE(gallery.TakeLog("Unable to load sprite <99.jpg>"));
}

// A life has hundreds of them.
TEST(SpriteMaster, LargePicturesThatNobodyShowsGo) {
    constexpr int count = 30;
    std::vector<std::string> files;
    for (int i = 0; i < count; ++i) files.push_back("bundles/eventimages/" + std::to_string(i) + ".png");
    Shelf shelf(files);
    // Four bytes a pixel make 4,000,000 bytes for each picture. They replace the 1x1 pictures that
    // Shelf wrote before anything is requested, so that size can matter.
    const std::string large = EncodePng({1000, 1000, std::vector<uint8_t>(4'000'000, 255)});
    for (const std::string& file : files) shelf.Write(file, large);
    auto& shown = SceneObject::Create("Shown").Add<Image>();
    auto& turned = SceneObject::Create("Turned").Add<Image>();
    SpriteMaster::GetEventImage(shown, 0);
    std::vector<std::weak_ptr<void>> alive;
    for (int i = 1; i < count; ++i) {
        SpriteMaster::GetEventImage(turned, i);
        shelf.Tenths(2);
        const auto mark = std::make_shared<int>();
        // Once this round of the loop ends, the sprite alone holds the mark, so the weak pointer
        // expires when the sprite is destroyed.
        turned.Sprite()->DeviceTexture = mark;
        alive.push_back(std::shared_ptr<void>(mark));
    }
    EXPECT_EQ(Shown(shown), "0");
    EXPECT_EQ(Shown(turned), std::to_string(count - 1));
    // At most 17 of the 29 marks may be left, so at least 12 pictures must have been released.
    // Number 0 was requested first and yet has to stay, because an image still shows it.
    EXPECT_LE(std::ranges::count_if(alive, [](const auto& sprite) { return !sprite.expired(); }), 17);
}

TEST(SpriteMaster, BackgroundsOfOneIdAreNotMixedUp) {
    Gallery gallery;
    SpriteMaster::GetBGOfficeSprite(gallery.image, 12);
    gallery.Tenths(2);
    const Ref<Sprite> office = gallery.image.Sprite();
    // The gallery's one home picture is called 12 too, so id 2 must lead to it. A cache that went
    // by the picture's name alone would return the office.
    SpriteMaster::GetBGHomeSprite(gallery.image, 2);
    gallery.Tenths(2);
    EXPECT_TRUE(gallery.image.Sprite());
    EXPECT_NE(gallery.image.Sprite(), office);
}

TEST(SpriteMaster, DestroyedImagesGetNothing) {
    Gallery gallery;
    int calls = 0;
    SpriteMaster::GetCharacterSprite(gallery.image, 1, CharSpriteType::Full, [&] { ++calls; });
    SpriteMaster::GetComicSlide(SceneObject::Create("Slide").Add<Image>(), 10001, [&] { calls += 10; });
    gallery.image.Object().Destroy();
    // The slide's image was not kept in a variable; a new object serves to reach the common parent
    // and find the slide by name.
    SceneObject::Create("x").Parent()->Child("Slide")->Destroy();
    gallery.Tenths(2);
    EXPECT_EQ(calls, 10) << "the flow that waits for a slide goes on";
}

TEST(SpriteMaster, PreloadsEndings) {
    Gallery gallery;
    int done = 0;
    // One id has no picture and one is listed twice, yet the callback is due once for the whole
    // list, and not before the call returns.
    SpriteMaster::PreloadEndingImages({3, 99, 3}, [&] { ++done; });
    EXPECT_EQ(done, 0);
    gallery.Tenths(4);
    EXPECT_EQ(done, 1);
    SpriteMaster::GetEndingImage(gallery.image, 3);
    EXPECT_EQ(Shown(gallery.image), "3");
}

TEST(SpriteMaster, SmallPicturesHaveSubstitutes) {
    const auto check = [](Gallery& gallery) {
        const auto name = [](const Ref<Sprite>& sprite) { return sprite ? sprite->Name() : "none"; };
        EXPECT_EQ(name(SpriteMaster::GetGeneralSprite(GeneralSprite::Star)), "Star");
        EXPECT_EQ(name(SpriteMaster::GetGeneralSprite(GeneralSprite::None)), "none");
        EXPECT_EQ(name(SpriteMaster::GetItemIconSprite(7)), "7");
        EXPECT_EQ(name(SpriteMaster::GetItemIconSprite(8)), "405");
        EXPECT_EQ(name(SpriteMaster::GetIndexIcon(IndexType::Mood, 9)), "mark_mood5");
        EXPECT_EQ(name(SpriteMaster::GetIndexIcon(IndexType::None, 0)), "1");
        // The warning is expected on the second request as well, so a remembered substitute must
        // not silence it.
        for (int i = 0; i < 2; ++i) {
            gallery.Logged.clear();
            EXPECT_EQ(name(SpriteMaster::GetBattleStatusIcon(77)), "10");
            EXPECT_TRUE(gallery.TakeLog("Status Effect Icon [77] not found"));
        }
    };
    Gallery gallery;
    check(gallery);
    gallery.Assets.Destroy();
    check(gallery);  // as in the test of one screen
    SpriteMaster::GetCombatSkillIcon(gallery.image, 1);
    SpriteMaster::ClearComicSlideCache();
    // Without a SpriteMaster the request leaves the image as it was, opaque, rather than clear and
    // waiting.
    EXPECT_EQ(gallery.image.Color().a, 1);
}

TEST(SpriteMaster, WordsInPicturesAreInThePlayersLanguage) {
    // Banner 7 exists plain and in EN, 8 just plain. Thus 7 changes with the language while 8
    // keeps its plain picture.
    Shelf shelf({"pictures/SkillName/7.png", "pictures/SkillName/8.png", "pictures/EN/SkillName/7.png"});
    const Ref<Sprite> plain = SpriteMaster::GetCombatSkillBanner(7);
    Settings settings;
    Localization texts([](const std::string&) { return std::nullopt; }, settings);
    texts.MakeCurrent();
    EXPECT_EQ(SpriteMaster::GetCombatSkillBanner(7), plain);
    texts.SetLanguage("EN");
    EXPECT_NE(SpriteMaster::GetCombatSkillBanner(7), plain);
    EXPECT_EQ(SpriteMaster::GetCombatSkillBanner(7), shelf.Engine.Resources.LoadSprite("EN/SkillName/7"));
    EXPECT_TRUE(SpriteMaster::GetCombatSkillBanner(8)) << "without words";
}

}  // namespace
}  // namespace sorvane
