#pragma once

#include "assets/AssetLoader.h"
#include "assets/SpriteIds.h"

namespace sorvane {

enum class BGMTrack : int32_t;

SORVANE_ENUM(AssetBundleType, CombatSkillIcon = 0, CharSprite_Full = 1, CharSprite_Thumbnail = 2, BGM = 3, ComiceSlides = 4,
             EndingImages = 5, EventImages = 6, BGImage_Battle = 7, BGImage_Home = 8, BGImage_Office = 9, GameStoreIcons = 10)

// The game's large pictures and its music, each in the bundle of its kind. Screens get pictures through SpriteMaster
// and music through BGMPlayer; these come here.
//
// Every callback runs exactly once, with none for what is missing. It runs within the call when the bundle is open.
class AssetLoader_SV2 : public AssetLoader {
public:
    static inline Ref<AssetLoader_SV2> Instance;

    static void LoadBundle(AssetBundleType type, Then<Ref<AssetBundle>> callback);
    static void LoadCharSprite(int id, CharSpriteType type, Then<Ref<Sprite>> callback);
    static void LoadBundleSprite(AssetBundleType bundleType, int id, Then<Ref<Sprite>> callback);
    static void LoadCombatSkillIcon(int id, Then<Ref<Sprite>> callback);
    static void LoadComicSlides(int id, Then<Ref<Sprite>> callback);
    static void LoadBGM(AssetBundleType bundleType, BGMTrack trackID, Then<Ref<AudioClip>> callback);
    // Opens every bundle, so that later requests are answered at once.
    static void TestLoadAllBundle();

    // Names of bundles and of what lies in them.
    static std::string GetAssetID(AssetBundleType type);
    static std::string GetFileExtension(AssetBundleType type, int id);
    static std::string GetFilePath(AssetBundleType type, int id);
    static std::string GetFilePath_CharSpriteFull(int id, CharSpriteType type);

    // For developers.
    static void TestLoadAllCharSprite();
    static void TestUnloadAllBundle();
    static void TestClearSpriteMaster();
    static void TestUnloadBundle();

    void OnCreated() override;
    void InitAssetLoader() override;
};

}  // namespace sorvane
