/*
 * Finds pictures by id, in two ways. Small ones are returned straight from Resources, some of them
 * kept by id and some with a substitute. Large ones come through AssetLoader_SV2 with a callback:
 * the request is noted in AssetRequestOrder under its target, the result goes into a cache, and
 * the target gets it if its latest note still matches. The caches hold handles, so a picture has
 * to leave them before its memory can be freed; MakeRoom sees to that by size, the Clear methods
 * by kind. The static methods work through Instance and look for it again when a load ends.
 */
#include "assets/SpriteMaster.h"

#include <algorithm>

#include "assets/AssetLoader_SV2.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/ActionType.h"
#include "model/GameEventType.h"
#include "model/RegionType.h"
#include "model/ValuePair.h"
#include "tables/Localization.h"

namespace sorvane {

namespace {

constexpr Color kOpaque{1, 1, 1, 1}, kClear{1, 1, 1, 0};

Ref<Sprite> Load(const std::string& path) { return TheEngine().Resources.LoadSprite(path); }
// The id is put straight behind the folder, so a folder needs its slash: "TalentIcons/" and 7 give
// "TalentIcons/7". Without one the text is the beginning of a file name, as in "Tutorial/Guide".
Ref<Sprite> Load(const std::string& folder, int id) { return Load(folder + ToText(id)); }
// A picture with words on it: the one for the player's language, where there is one.
Ref<Sprite> LoadWritten(const std::string& path) {
    Localization* texts = Localization::Current();
    // If the language is "de", "SkillName/12" is sought as "de/SkillName/12" first. Without
    // Localization the plain path is the one tried.
    Ref<Sprite> sprite = texts ? Load(texts->Language() + "/" + path) : nullptr;
    return sprite ? sprite : Load(path);
}
Ref<Sprite> LoadOr(const std::string& folder, int id, int substitute) {
    Ref<Sprite> sprite = Load(folder, id);
    // The substitute can be missing too, and then the result is empty.
    return sprite ? sprite : Load(folder, substitute);
}

void FreeUnused() { TheEngine().Resources.FreeUnused(); }

// Five years have more large pictures than a phone has room for. Beyond this those go that nobody shows.
void MakeRoom(auto& people, auto& others) {
    constexpr float mostPixels = 10e6f;
    // Both caches share the one limit. Pictures of 1000 by 2000 have 2 million pixels each, so
    // five just fit and the sixth starts the clearing. Entries without a picture count as 0.
    float pixels = 0;
    const auto count = [&pixels](const auto& kept) {
        for (const auto& [id, sprite] : kept) pixels += sprite ? sprite->Size().x * sprite->Size().y : 0;
    };
    count(people), count(others);
    if (pixels <= mostPixels) return;
    // One handle is the cache's own, so a count of 1 means that nobody else holds the picture. The
    // one just loaded is still held by the callback that called MakeRoom and stays. What others
    // hold stays as well, so the total may remain above the limit.
    const auto isLeft = [](const auto& kept) { return kept.second && kept.second->HandleCount() == 1; };
    std::erase_if(people, isLeft);
    std::erase_if(others, isLeft);
    FreeUnused();
}

}  // namespace

void SpriteMaster::OnCreated() {
    // The first one stays; a second does not take its place.
    if (!Instance) Instance = this;
}

// ---- small pictures ----

Ref<Sprite> SpriteMaster::Find(Kept SpriteMaster::*kept, int id, Ref<Sprite> (*load)(int)) {
    // `kept` says which of the dictionaries to use. Without an Instance nothing is kept, and each
    // call loads anew.
    if (!Instance) return load(id);
    Kept& sprites = (*Instance).*kept;
    if (const auto known = sprites.find(id); known != sprites.end()) return known->second;
    // An empty result is kept like a picture, so a missing file is sought, and logged by its
    // loader, once for each id.
    return sprites[id] = load(id);
}

Ref<Sprite> SpriteMaster::GetGeneralSprite(GeneralSprite iconType) {
    if (iconType == GeneralSprite::None) return nullptr;
    // Find takes a plain function pointer, so the loader cannot capture iconType and gets the
    // value back from the id. The member's name is the file name; renaming a member needs the file
    // renamed too.
    return Find(&SpriteMaster::GeneralSpriteDict, static_cast<int>(iconType), [](int id) {
        const std::string name = Name(GeneralSprite{id});
        Ref<Sprite> sprite = Load("UISprites/" + name);
        if (!sprite) LogInfo("Status Effect Icon [" + name + "] not found in UISprites/");
        return sprite;
    });
}

Ref<Sprite> SpriteMaster::GetItemIconSprite(int spriteID) {
    // The substitute is kept under the id that was asked for, so the missing file is not sought
    // again.
    return Find(&SpriteMaster::ItemSpriteDict, spriteID, [](int id) { return LoadOr("ItemIcons/", id, 405); });
}

Ref<Sprite> SpriteMaster::GetBattleStatusIcon(int spriteID) {
    constexpr int substitute = 10;
    const Ref<Sprite> sprite = Find(&SpriteMaster::StatusEffectIconDict, spriteID, [](int id) { return Load("BattleStatusIcons/", id); });
    // Here the empty result stays in the dictionary and the substitute is fetched under its own
    // id, so the error is logged at each request. The test for the substitute itself ends the
    // recursion when that picture is missing too.
    if (sprite || spriteID == substitute) return sprite;
    LogError("Status Effect Icon [" + ToText(spriteID) + "] not found in BattleStatusIcons/");
    return GetBattleStatusIcon(substitute);
}

Ref<Sprite> SpriteMaster::GetTalentIconSprite(int spriteID) { return Load("TalentIcons/", spriteID); }
// Reads the same folder as GetBattleStatusIcon, but keeps nothing and has no substitute: a missing
// icon gives an empty result.
Ref<Sprite> SpriteMaster::GetCharStatusIcon(int spriteID) { return Load("BattleStatusIcons/", spriteID); }
Ref<Sprite> SpriteMaster::GetRegionIcon(RegionType regionType) { return Load("RegionIcons/", static_cast<int>(regionType)); }
Ref<Sprite> SpriteMaster::GetWorkActionIconSprite(int spriteID) { return Load("ActionIcon/", spriteID); }
Ref<Sprite> SpriteMaster::GetGeneralActionIconSprite(ActionType, int spriteID) { return LoadOr("ActionIcon/", spriteID, 1111); }
Ref<Sprite> SpriteMaster::GetCombatSkillBanner(int skillID) { return LoadWritten("SkillName/" + ToText(skillID)); }
Ref<Sprite> SpriteMaster::GetBattleUIImage(BattleUIImage spriteID) { return LoadWritten("BattleUI/" + Name(spriteID)); }
Ref<Sprite> SpriteMaster::GetEventTypeIcon(GameEventType type) {
    switch (type) {
        case GameEventType::Office: return Load("Icons/Briefcase");
        case GameEventType::Exploration: return Load("Icons/Map");
        case GameEventType::GuildChallenge: return Load("Icons/Sword");
        case GameEventType::MainCampaign: return Load("Icons/Crown");
        case GameEventType::Romance: return Load("Icons/Heart");
        case GameEventType::DayEvent: return Load("Icons/Calendar");
        case GameEventType::Fixed: return Load("Icons/Clock");
        default: return Load("Icons/Help");
    }
}
Ref<Sprite> SpriteMaster::GetTournamentIcon(int tournamentID) { return LoadOr("Tournaments/", tournamentID, 1); }
Ref<Sprite> SpriteMaster::GetBookSprite(int spriteID) { return LoadOr("PlaceHolder/TempResources/Test", spriteID, 4); }
Ref<Sprite> SpriteMaster::GetHomeItemSprite(int spriteID) { return LoadOr("PlaceHolder/TempResources/Test", spriteID, 3); }
Ref<Sprite> SpriteMaster::GetTutorialImages(int imageID) { return Load("Placeholder/TutorialImages/", imageID); }
Ref<Sprite> SpriteMaster::GetGameStoreItemSprite(int spriteID) { return Load("GameStoreIcons/", spriteID); }
Ref<Sprite> SpriteMaster::GetGuildDepartmentIcon(int id) { return Load("GuildMode/Departments/", id); }
// The five looks repeat: 4 gives Guide4, 5 gives Guide0 and 7 gives Guide2.
Ref<Sprite> SpriteMaster::GetGuideSprite(int look) { return Load("Tutorial/Guide", look % 5); }
Ref<Sprite> SpriteMaster::GetStrikeSprite(int charSpriteID, bool isToTheRight) {
    return Load(isToTheRight ? "Strikes/Right/" : "Strikes/Left/", charSpriteID);
}
// For character 12 and animation 3 the first moment is "Busy/3/12" and the later one
// "Busy/3/Then/12".
Ref<Sprite> SpriteMaster::GetBusySprite(int charSpriteID, int animationID, bool isLater) {
    return Load("Busy/" + ToText(animationID) + (isLater ? "/Then/" : "/"), charSpriteID);
}

Ref<Sprite> SpriteMaster::GetGachaSprite(int spriteID) {
    const Ref<Sprite> sprite = Load("GachaIcons/", spriteID);
    LogInfo((sprite ? "Gacha Sprite found " : "Gacha Sprite not found ") + ToText(spriteID));
    return sprite ? sprite : Load("GachaIcons/", 100000);
}

Ref<Sprite> SpriteMaster::GetIndexIcon(IndexType type, int level) {
    // The order has to follow the values of IndexType from 0 to 4. Mood is 2, so with level 7,
    // which counts as 5, it gives "IndexIcons/mark_mood5".
    static const char* const prefixes[] = {"IndexIcons/mark_performance", "IndexIcons/mark_encounter", "IndexIcons/mark_mood",
                                           "IndexIcons/mark_spirit", "IndexIcons/mark_health"};
    const auto index = static_cast<size_t>(type);
    return Load(index < std::size(prefixes) ? prefixes[index] : "", std::clamp(level, 1, 5));
}

// ---- characters ----

void SpriteMaster::GetCharacterSprite(Image& image, int charSpriteID, CharSpriteType type, Done callback) {
    if (!Instance) return Run(std::move(callback));
    // The image's instance id is the caller, so images do not void each other's requests. An image
    // that is gone by the time the picture comes gets nothing, and its callback does not run.
    GetCharacterSprite(image.Object().InstanceId(), charSpriteID, type,
                       [image = Ref<Image>(image), callback = std::move(callback)](Ref<Sprite> sprite) {
                           if (!image) return;
                           image->SetSprite(sprite);
                           Run(callback);
                       });
}

void SpriteMaster::GetCharacterSprite(int64_t callerID, int charSpriteID, CharSpriteType type, Then<Ref<Sprite>> callback) {
    if (!Instance) return Run(std::move(callback), nullptr);
    const std::string key = ToText(charSpriteID) + Name(type);
    // Noted before the cache is searched, so that a kept picture also voids an older load. If a
    // caller asks for "12Full", which has to load, and then for "7Thumbnail", which is kept, the
    // late "12Full" no longer matches and cannot replace it.
    Instance->AssetRequestOrder[callerID] = key;
    const auto known = Instance->CharSpriteCache.find({charSpriteID, type});
    if (known != Instance->CharSpriteCache.end()) return Run(std::move(callback), known->second);
    AssetLoader_SV2::LoadCharSprite(charSpriteID, type, [=, callback = std::move(callback)](Ref<Sprite> sprite) {
        // The load can outlast the Instance; then the callback is dropped. Otherwise the picture
        // is kept even if its caller has moved on, since the loading is already done.
        if (!Instance) return;
        Instance->CharSpriteCache[{charSpriteID, type}] = sprite;
        MakeRoom(Instance->CharSpriteCache, Instance->BundleSpriteCache);
        if (Instance->IsLatest(callerID, key, "")) Run(callback, sprite);
    });
}

bool SpriteMaster::IsLatest(int64_t target, const std::string& key, const std::string& kind) const {
    // A note stays after its picture has come, so two equal requests are both answered. After
    // CancelOrder there is no note, and whatever arrives for that target is obsolete.
    const auto latest = AssetRequestOrder.find(target);
    if (latest != AssetRequestOrder.end() && latest->second == key) return true;
    LogInfo(kind + "Obsolete Request. Instance<" + ToText(target) +
            "> Current:" + (latest == AssetRequestOrder.end() ? "" : latest->second) + " Requested:" + key);
    return false;
}

// ---- large pictures ----

void SpriteMaster::GetBundleSprite(AssetBundleType type, Image& image, int id, Done callBack, bool setColor) {
    const int64_t target = image.Object().InstanceId();
    const std::string key = ToText(id);
    AssetRequestOrder[target] = key;
    // With setColor a kept picture is shown at once and ends the call without callBack. Without it
    // the cache is not searched, and the loader is asked each time.
    if (setColor) {
        const auto known = BundleSpriteCache.find({type, id});
        // Clear hides the former picture while the new one loads. Both colours are white, so a
        // tint that the image had is lost.
        image.SetColor(known == BundleSpriteCache.end() ? kClear : kOpaque);
        if (known != BundleSpriteCache.end()) return image.SetSprite(known->second);
    }
    AssetLoader_SV2::LoadBundleSprite(type, id, [=, image = Ref<Image>(image), callBack = std::move(callBack)](Ref<Sprite> sprite) {
        if (!Instance) return;
        Instance->BundleSpriteCache[{type, id}] = sprite;
        MakeRoom(Instance->CharSpriteCache, Instance->BundleSpriteCache);
        if (!sprite) LogError("Unable to load combat skill icon: " + key);
        // Tested after the picture is kept, so an obsolete one is still there for the next
        // request. Its callBack does not run.
        if (!Instance->IsLatest(target, key, "[" + Name(type) + "]")) return;
        // Unlike with characters, callBack also runs when the image is gone, as long as the
        // request is the latest.
        if (image) {
            image->SetSprite(sprite);
            if (setColor) image->SetColor(kOpaque);
        } else {
            LogInfo("[" + Name(type) + "]Request Object no longer valid. Instance<" + ToText(target) + "> Current:" + key +
                    " Requested:" + key);
        }
        Run(callBack);
    });
}

void SpriteMaster::GetCombatSkillIcon(Image& image, int spriteID) { Show(AssetBundleType::CombatSkillIcon, image, spriteID); }
// Home levels begin at an offset of 10 among the ids: level 3 is picture 13.
void SpriteMaster::GetBGHomeSprite(Image& image, int homeLevel) { Show(AssetBundleType::BGImage_Home, image, homeLevel + 10); }
void SpriteMaster::GetBGOfficeSprite(Image& image, int spriteID) { Show(AssetBundleType::BGImage_Office, image, spriteID); }
void SpriteMaster::GetBGBattleGroundSprite(Image& image, int spriteID) { Show(AssetBundleType::BGImage_Battle, image, spriteID); }
void SpriteMaster::GetEventImage(Image& image, int id) { Show(AssetBundleType::EventImages, image, id); }
void SpriteMaster::GetShoreItemIcon(Image& image, int spriteID) { Show(AssetBundleType::GameStoreIcons, image, spriteID); }
// The false leaves colour and cache aside, so the loader is asked even for an image that was
// preloaded.
void SpriteMaster::GetEndingImage(Image& image, int id) { Show(AssetBundleType::EndingImages, image, id, {}, false); }
void SpriteMaster::GetComicSlide(Image& image, int id, Done callback) {
    Show(AssetBundleType::ComiceSlides, image, id, std::move(callback));
}

void SpriteMaster::Show(AssetBundleType type, Image& image, int id, Done callBack, bool setColor) {
    if (Instance)
        Instance->GetBundleSprite(type, image, id, std::move(callBack), setColor);
    else
        Run(std::move(callBack));
}

void SpriteMaster::GetTexture2DSprite(AssetBundleType type, RawImage& image, int id, Done callback) {
    if (!Instance) return Run(std::move(callback));
    const int64_t target = image.Object().InstanceId();
    const std::string key = ToText(id);
    Instance->AssetRequestOrder[target] = key;
    const auto known = Instance->BundleSpriteCache.find({type, id});
    // A kept picture bridges the time, but the loader is asked all the same, so the callback runs
    // for kept pictures too if the request is still the latest. MakeRoom is not called here; the
    // picture counts at the next load that calls it.
    if (known != Instance->BundleSpriteCache.end()) image.SetTexture(known->second);
    AssetLoader_SV2::LoadBundleSprite(type, id, [=, image = Ref<RawImage>(image), callback = std::move(callback)](Ref<Sprite> sprite) {
        if (!Instance) return;
        Instance->BundleSpriteCache[{type, id}] = sprite;
        if (!Instance->IsLatest(target, key, "[" + Name(type) + "]")) return;
        if (image) image->SetTexture(sprite);
        Run(callback);
    });
}

void SpriteMaster::PreloadEndingImages(std::vector<int> ids, Done action) {
    if (Instance)
        Instance->StartTask(Instance->PreloadTask(std::move(ids), std::move(action)));
    else
        Run(std::move(action));
}

// The parameters are taken by value because the coroutine goes on after its caller has returned,
// when references could point to nothing. The images load one after another, and an empty list
// runs `action` without a wait.
Task SpriteMaster::PreloadTask(std::vector<int> ids, Done action) {
    for (const int id : ids) {
        const Signal loaded;
        AssetLoader_SV2::LoadBundleSprite(AssetBundleType::EndingImages, id, [id, set = loaded.Set()](Ref<Sprite> sprite) {
            // The signal is set even when there is no Instance or no picture, so one failed image
            // does not hold up the rest.
            if (Instance) Instance->BundleSpriteCache[{AssetBundleType::EndingImages, id}] = sprite;
            set();
        });
        // The loader may call back before it returns, and then there is nothing left to wait for.
        if (!loaded.IsGiven()) co_await loaded.Given();
    }
    Run(action);
}

void SpriteMaster::CancelOrder(int64_t instanceID) {
    if (Instance) Instance->AssetRequestOrder.erase(instanceID);
}

// ---- memory ----

void SpriteMaster::ClearCache(AssetBundleType type) {
    // Drops this type's entries and leaves the others. They must go before FreeUnused, since a
    // handle in the cache keeps a picture in use.
    if (Instance) std::erase_if(Instance->BundleSpriteCache, [type](const auto& kept) { return kept.first.first == type; });
    FreeUnused();
}

void SpriteMaster::ClearComicSlideCache() { ClearCache(AssetBundleType::ComiceSlides); }
void SpriteMaster::ClearEndingImageCache() { ClearCache(AssetBundleType::EndingImages); }
void SpriteMaster::ClearEventImageCache() { ClearCache(AssetBundleType::EventImages); }
void SpriteMaster::ClearShoreItemCache() { ClearCache(AssetBundleType::GameStoreIcons); }

void SpriteMaster::ClearCharacterSpriteCache(const std::vector<int>& exceptionID) {
    if (Instance)
        std::erase_if(Instance->CharSpriteCache, [&](const auto& kept) {
            // The ids are those of characters, so {7} keeps each kind of picture of character 7.
            // With an empty list nothing is found, and the whole cache goes.
            return std::find(exceptionID.begin(), exceptionID.end(), kept.first.first) == exceptionID.end();
        });
    FreeUnused();
}

void SpriteMaster::CheckBundleSprite(AssetBundleType assetBundleType, std::vector<ValuePair> ids) {
    // The list moves into the callback, because the bundle may arrive after this method has
    // returned. A bundle that does not load ends the check without a line for its images.
    TheEngine().Resources.LoadBundle(AssetLoader_SV2::GetAssetID(assetBundleType), [ids = std::move(ids)](Ref<AssetBundle> bundle) {
        if (!bundle) return;
        for (const ValuePair& image : ids)
            if (!bundle->LoadSprite(ToText(image.Value)))
                LogError("[Event ID: " + ToText(image.SubjectID) + "] Invalid Image ID: " + ToText(image.Value));
        bundle->Unload(false);
    });
}

}  // namespace sorvane
