/*
 * Loads bundles by kind, and the sprites and music inside them. A request turns the kind into a
 * bundle name, goes through the one Instance to its handler, and TakeFrom takes the asset out when
 * the bundle arrives. Failures are logged and reach the callback as a null asset. Until Instance
 * is set, loads are answered with null and unloads do nothing.
 */
#include "assets/AssetLoader_SV2.h"

#include "assets/ABHandler_Windows.h"
#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/BGMTrack.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"

namespace sorvane {

namespace {

// Start of the paths for character sprites and music. LoadBundleSprite does without it and asks by
// bare file name.
const std::string root = "assets/resourcetemp/";

// Kinds in the order of their values: the bundle's name, and the folder of its pictures.
const struct {
    // The row is found by casting the kind to a number, so a new kind needs its row at the same
    // position. Music has no folder because GetFilePath turns it away.
    std::string ID, Folder;
} bundles[] = {
    {"combatskillicon", "CombatSkillIcon"},
    {"charsprite_full", "CharSprite_Full"},
    {"charsprite_thumbnail", "CharSprite_Thumbnail"},
    {"bgm", ""},
    {"comicslides", "ComiceSlides"},
    {"endingimages", "EndingImages"},
    {"eventimages", "EventImages"},
    {"bgimages_battle", "BGImages/Battle"},
    {"bgimages_home", "BGImages/Home"},
    {"bgimages_office", "BGImages/Office"},
    {"gamestoreicons", "GameStoreIcons"},
};

// Takes an asset out of a bundle that may have failed to open.
template <class Asset, class Load>
void TakeFrom(AssetBundleType type, Then<Ref<Asset>> callback, Load load) {
    AssetLoader_SV2::LoadBundle(type, [callback = std::move(callback), load = std::move(load)](Ref<AssetBundle> bundle) {
        if (!bundle) LogError("Fail to load bundle");
        Run(callback, bundle ? load(*bundle) : Ref<Asset>());
    });
}

}  // namespace

void AssetLoader_SV2::OnCreated() {
    // A second loader leaves the first in charge and gets no handler.
    if (Instance && Instance != this) return;
    Instance = this;
    InitAssetLoader();
}

// Assigning a new handler destroys the one before, along with its record of what is loaded.
void AssetLoader_SV2::InitAssetLoader() { CurrentHandler = std::make_unique<ABHandler_Windows>(); }

void AssetLoader_SV2::LoadBundle(AssetBundleType type, Then<Ref<AssetBundle>> callback) {
    if (Instance)
        Instance->LoadAssetBundle(GetAssetID(type), std::move(callback));
    else
        Run(std::move(callback), nullptr);
}

void AssetLoader_SV2::LoadCharSprite(int id, CharSpriteType type, Then<Ref<Sprite>> callback) {
    // The path doubles as the check of the type: an empty one means there is no such sprite, and
    // no bundle is loaded for it.
    const std::string path = GetFilePath_CharSpriteFull(id, type);
    if (path.empty()) {
        LogError("Invalid Sprite Type: " + Name(type));
        Run(std::move(callback), nullptr);
        return;
    }
    // Both kinds of thumbnail come from the same bundle; other types were turned away above.
    const AssetBundleType bundle = type == CharSpriteType::Full ? AssetBundleType::CharSprite_Full : AssetBundleType::CharSprite_Thumbnail;
    // Captures copies, since it may run long after this function has returned.
    TakeFrom<Sprite>(bundle, std::move(callback), [=](AssetBundle& bundle) {
        Ref<Sprite> sprite = bundle.LoadSprite(path);
        if (!sprite) LogError("Unable to load <" + Name(type) + "> sprite ID: " + ToText(id) + " at filepath: " + path);
        return sprite;
    });
}

void AssetLoader_SV2::LoadBundleSprite(AssetBundleType bundleType, int id, Then<Ref<Sprite>> callback) {
    TakeFrom<Sprite>(bundleType, std::move(callback), [=](AssetBundle& bundle) {
        const std::string name = ToText(id) + ".jpg";  // also finds one that is stored as PNG
        Ref<Sprite> sprite = bundle.LoadSprite(name);
        // Reports the extension that GetFileExtension gives, which can differ from the name asked
        // for: comic slide 10003 is looked up as 10003.jpg but reported with .png.
        if (!sprite) LogError("Unable to load sprite <" + ToText(id) + GetFileExtension(bundleType, id) + "> at filepath: " + name);
        return sprite;
    });
}

void AssetLoader_SV2::LoadCombatSkillIcon(int id, Then<Ref<Sprite>> callback) {
    LoadBundleSprite(AssetBundleType::CombatSkillIcon, id, std::move(callback));
}

void AssetLoader_SV2::LoadComicSlides(int id, Then<Ref<Sprite>> callback) {
    LoadBundleSprite(AssetBundleType::ComiceSlides, id, std::move(callback));
}

void AssetLoader_SV2::LoadBGM(AssetBundleType bundleType, BGMTrack trackID, Then<Ref<AudioClip>> callback) {
    TakeFrom<AudioClip>(bundleType, std::move(callback), [trackID](AssetBundle& bundle) {
        // Unlike the pictures, a track is asked for by its full path, with the name of the enum
        // value as file name.
        const std::string path = root + "Audio/BGM/" + Name(trackID) + ".ogg";
        Ref<AudioClip> clip = bundle.LoadSound(path);
        if (!clip) LogError("Unable to audio track <" + Name(trackID) + ".ogg> at filepath: " + path);
        return clip;
    });
}

void AssetLoader_SV2::TestLoadAllBundle() {
    for (AssetBundleType type : ValuesOf<AssetBundleType>())
        LoadBundle(type, [](Ref<AssetBundle> bundle) {
            // Only successes are logged here; a failed bundle is passed over.
            if (bundle) LogInfo("AB " + bundle->Name() + " loaded, " + ToText(static_cast<int>(bundle->AssetNames().size())) + " units");
        });
}

std::string AssetLoader_SV2::GetAssetID(AssetBundleType type) {
    // The check must come before the cast, because a value outside the enum would read past the
    // end of the table.
    if (IsDefined(type)) return bundles[static_cast<int>(type)].ID;
    LogError("Undefined Asset bundle type: <" + Name(type) + ">");
    return "";
}

std::string AssetLoader_SV2::GetFileExtension(AssetBundleType type, int id) {
    // Two kinds are mixed: comic slide 10005 is a PNG and 10006 a JPG; ending image 0 is a PNG and
    // 1 a JPG.
    const bool isPng = type == AssetBundleType::CharSprite_Full || type == AssetBundleType::CharSprite_Thumbnail ||
                       (type == AssetBundleType::ComiceSlides && id <= 10005) || (type == AssetBundleType::EndingImages && id == 0);
    return isPng ? ".png" : ".jpg";
}

std::string AssetLoader_SV2::GetFilePath(AssetBundleType type, int id) {
    // Event image 7, for example, becomes assets/resourcetemp/EventImages/7.jpg.
    if (IsDefined(type) && type != AssetBundleType::BGM)
        return root + bundles[static_cast<int>(type)].Folder + "/" + ToText(id) + GetFileExtension(type, id);
    LogError("Undefined type");
    return "";
}

std::string AssetLoader_SV2::GetFilePath_CharSpriteFull(int id, CharSpriteType type) {
    // Full sprite 12 becomes assets/resourcetemp/charsprite_full/12.png. The folders are in lower
    // case here, unlike those in the bundles table. The empty default is what LoadCharSprite tests
    // for.
    switch (type) {
        case CharSpriteType::Full: return root + "charsprite_full/" + ToText(id) + ".png";
        case CharSpriteType::Thumbnail:
        case CharSpriteType::MainCharThumbnail: return root + "charsprite_thumbnail/" + ToText(id) + ".png";
        default: return "";
    }
}

void AssetLoader_SV2::TestLoadAllCharSprite() {
    if (!GameData::Instance()) return;
    // The name is copied into the callback, so the log line doesn't depend on the character record
    // when the sprite arrives.
    for (const CombatCharData* character : GameData::Instance()->GetNPCFullList())
        LoadCharSprite(character->SpriteID, CharSpriteType::Full, [name = character->DisplayName](Ref<Sprite> sprite) {
            LogInfo("[" + name + " " + (sprite ? "True" : "False") + "]");
        });
}

void AssetLoader_SV2::TestUnloadAllBundle() {
    if (!Instance) return;
    // With true, sprites and sounds already taken from the bundles go as well, so whoever still
    // uses them has to load them again.
    for (AssetBundleType type : ValuesOf<AssetBundleType>()) Instance->UnloadBundle(GetAssetID(type), true);
}

void AssetLoader_SV2::TestClearSpriteMaster() { SpriteMaster::TestClearCharSprites(); }

void AssetLoader_SV2::TestUnloadBundle() {
    if (Instance) Instance->UnloadBundle(GetAssetID(AssetBundleType::CharSprite_Full), true);
    // Runs after the unload, and also when there is no Instance.
    TheEngine().Resources.FreeUnused();
}

}  // namespace sorvane
