// Bundles are read once and answer in turn, and what lies in them is found by its id.

#include <gtest/gtest.h>

#include "Shelf.h"
#include "engine/SceneObject.h"

namespace sorvane {
namespace {

TEST(AssetLoader, ReadsABundleOnceAndAnswersInOrder) {
    Shelf shelf({"bundles/eventimages/7.png"});
    std::string answers;
    const auto ask = [&answers](char name) {
        // The name is captured by value because the callback can run long after ask has returned;
        // a reference to it would dangle by then.
        AssetLoader_SV2::LoadBundle(AssetBundleType::EventImages, [&answers, name](Ref<AssetBundle> bundle) {
            answers += name;
            if (!bundle) answers += '-';
        });
    };
    ask('a'), ask('b'), ask('c');
    // Nothing is answered within the call while the bundle still has to be read; the answers come
    // as time passes.
    EXPECT_EQ(answers, "");
    shelf.Tenths(2);
    EXPECT_EQ(answers, "abc");
    ask('d');
    EXPECT_EQ(answers, "abcd") << "an open bundle answers within the call";

    AssetLoader_SV2::Instance->UnloadBundle("eventimages", true);
    // Unloading a bundle that is already closed does nothing: the answers further down show no
    // trace of it.
    AssetLoader_SV2::Instance->UnloadBundle("eventimages", true);
    ask('e');
    // No time has passed since "e" asked, so the bundle is still being read. Unloading answers "e"
    // with none, within the call.
    AssetLoader_SV2::Instance->UnloadBundle("eventimages", true);
    EXPECT_EQ(answers, "abcde-") << "whoever waits for a bundle that is unloaded gets none";
    // A read that was called off doesn't block the next one: "f" gets its bundle.
    ask('f');
    shelf.Tenths(2);
    EXPECT_EQ(answers, "abcde-f");
}

TEST(AssetLoader, TriesAMissingBundleOnce) {
    Shelf shelf({});
    int answers = 0;
    const auto ask = [&answers] {
        // Counts the answers that came without a sprite.
        AssetLoader_SV2::LoadBundleSprite(AssetBundleType::EventImages, 7, [&answers](Ref<Sprite> sprite) { answers += !sprite; });
    };
    ask();
    shelf.Tenths(2);
    EXPECT_TRUE(shelf.TakeLog("Unable to load  asset"));
    // No time passes between this call and the check, so the second answer comes at once, from the
    // failure that is remembered.
    ask();
    EXPECT_EQ(answers, 2);
    // Forgets the failure. Without this the picture written next wouldn't be looked for.
    AssetLoader_SV2::Instance->UnloadBundle("eventimages", true);
    shelf.Write("bundles/eventimages/7.png", EncodePng({1, 1, {9, 9, 9, 255}}));
    // A sprite counts 10 and none counts 0, so 2 + 10 = 12 can't be reached by one more failure.
    AssetLoader_SV2::LoadBundleSprite(AssetBundleType::EventImages, 7, [&answers](Ref<Sprite> sprite) { answers += sprite ? 10 : 0; });
    shelf.Tenths(2);
    EXPECT_EQ(answers, 12);
}

TEST(AssetLoader, WithoutALoaderEveryCallbackStillRuns) {
    // A bare World has no loader. The static calls must then answer with nothing, and within the
    // call, as no time passes here.
    const World world;
    int answers = 0;
    AssetLoader_SV2::LoadCharSprite(1001, CharSpriteType::Full, [&answers](Ref<Sprite> sprite) { answers += !sprite; });
    AssetLoader_SV2::LoadBundle(AssetBundleType::BGM, [&answers](Ref<AssetBundle> bundle) { answers += !bundle; });
    EXPECT_EQ(answers, 2);
}

TEST(AssetLoader, NamesFiles) {
    const World world;
    // The ending depends on the number as well as the type: slide 10005 is a png and 10006 a jpg,
    // ending 0 a png and 1 a jpg. The folder can differ from the type's name, as BGImages/Home
    // does. BGM and the bare value 11 have no path and give an empty text.
    const struct {
        AssetBundleType Type;
        int ID;
        const char* Path;
    } cases[] = {
        {AssetBundleType::CombatSkillIcon, 1, "assets/resourcetemp/CombatSkillIcon/1.jpg"},
        {AssetBundleType::CharSprite_Full, 1106, "assets/resourcetemp/CharSprite_Full/1106.png"},
        {AssetBundleType::ComiceSlides, 10005, "assets/resourcetemp/ComiceSlides/10005.png"},
        {AssetBundleType::ComiceSlides, 10006, "assets/resourcetemp/ComiceSlides/10006.jpg"},
        {AssetBundleType::EndingImages, 0, "assets/resourcetemp/EndingImages/0.png"},
        {AssetBundleType::EndingImages, 1, "assets/resourcetemp/EndingImages/1.jpg"},
        {AssetBundleType::BGImage_Home, 12, "assets/resourcetemp/BGImages/Home/12.jpg"},
        {AssetBundleType::GameStoreIcons, 5, "assets/resourcetemp/GameStoreIcons/5.jpg"},
        {AssetBundleType::BGM, 5, ""},
        {AssetBundleType{11}, 5, ""},
    };
    for (const auto& test : cases) EXPECT_EQ(AssetLoader_SV2::GetFilePath(test.Type, test.ID), test.Path);
}

}  // namespace
}  // namespace sorvane
