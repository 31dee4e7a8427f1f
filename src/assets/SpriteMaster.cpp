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
Ref<Sprite> Load(const std::string& folder, int id) { return Load(folder + ToText(id)); }
// A picture with words on it: the one for the player's language, where there is one.
Ref<Sprite> LoadWritten(const std::string& path) {
    Localization* texts = Localization::Current();
    Ref<Sprite> sprite = texts ? Load(texts->Language() + "/" + path) : nullptr;
    return sprite ? sprite : Load(path);
}
Ref<Sprite> LoadOr(const std::string& folder, int id, int substitute) {
    Ref<Sprite> sprite = Load(folder, id);
    return sprite ? sprite : Load(folder, substitute);
}

void FreeUnused() { TheEngine().Resources.FreeUnused(); }

// Five years have more large pictures than a phone has room for. Beyond this those go that nobody shows.
void MakeRoom(auto& people, auto& others) {
    constexpr float mostPixels = 10e6f;
    float pixels = 0;
    const auto count = [&pixels](const auto& kept) {
        for (const auto& [id, sprite] : kept) pixels += sprite ? sprite->Size().x * sprite->Size().y : 0;
    };
    count(people), count(others);
    if (pixels <= mostPixels) return;
    const auto isLeft = [](const auto& kept) { return kept.second && kept.second->HandleCount() == 1; };
    std::erase_if(people, isLeft);
    std::erase_if(others, isLeft);
    FreeUnused();
}

}  // namespace

void SpriteMaster::OnCreated() {
    if (!Instance) Instance = this;
}

// ---- small pictures ----

Ref<Sprite> SpriteMaster::Find(Kept SpriteMaster::*kept, int id, Ref<Sprite> (*load)(int)) {
    if (!Instance) return load(id);
    Kept& sprites = (*Instance).*kept;
    if (const auto known = sprites.find(id); known != sprites.end()) return known->second;
    return sprites[id] = load(id);
}

Ref<Sprite> SpriteMaster::GetGeneralSprite(GeneralSprite IconType) {
    if (IconType == GeneralSprite::None) return nullptr;
    return Find(&SpriteMaster::GeneralSpriteDict, static_cast<int>(IconType), [](int id) {
        const std::string name = Name(GeneralSprite{id});
        Ref<Sprite> sprite = Load("UISprites/" + name);
        if (!sprite) LogInfo("Status Effect Icon [" + name + "] not found in UISprites/");
        return sprite;
    });
}

Ref<Sprite> SpriteMaster::GetItemIconSprite(int SpriteID) {
    return Find(&SpriteMaster::ItemSpriteDict, SpriteID, [](int id) { return LoadOr("ItemIcons/", id, 405); });
}

Ref<Sprite> SpriteMaster::GetBattleStatusIcon(int SpriteID) {
    constexpr int substitute = 10;
    const Ref<Sprite> sprite = Find(&SpriteMaster::StatusEffectIconDict, SpriteID, [](int id) { return Load("BattleStatusIcons/", id); });
    if (sprite || SpriteID == substitute) return sprite;
    LogError("Status Effect Icon [" + ToText(SpriteID) + "] not found in BattleStatusIcons/");
    return GetBattleStatusIcon(substitute);
}

Ref<Sprite> SpriteMaster::GetTalentIconSprite(int SpriteID) { return Load("TalentIcons/", SpriteID); }
Ref<Sprite> SpriteMaster::GetCharStatusIcon(int SpriteID) { return Load("BattleStatusIcons/", SpriteID); }
Ref<Sprite> SpriteMaster::GetRegionIcon(RegionType RegionType) { return Load("RegionIcons/", static_cast<int>(RegionType)); }
Ref<Sprite> SpriteMaster::GetWorkActionIconSprite(int SpriteID) { return Load("ActionIcon/", SpriteID); }
Ref<Sprite> SpriteMaster::GetGeneralActionIconSprite(ActionType, int SpriteID) { return LoadOr("ActionIcon/", SpriteID, 1111); }
Ref<Sprite> SpriteMaster::GetCombatSkillBanner(int SkillID) { return LoadWritten("SkillName/" + ToText(SkillID)); }
Ref<Sprite> SpriteMaster::GetBattleUIImage(BattleUIImage SpriteID) { return LoadWritten("BattleUI/" + Name(SpriteID)); }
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
Ref<Sprite> SpriteMaster::GetBookSprite(int SpriteID) { return LoadOr("PlaceHolder/TempResources/Test", SpriteID, 4); }
Ref<Sprite> SpriteMaster::GetHomeItemSprite(int SpriteID) { return LoadOr("PlaceHolder/TempResources/Test", SpriteID, 3); }
Ref<Sprite> SpriteMaster::GetTutorialImages(int ImageID) { return Load("Placeholder/TutorialImages/", ImageID); }
Ref<Sprite> SpriteMaster::GetGameStoreItemSprite(int SpriteID) { return Load("GameStoreIcons/", SpriteID); }
Ref<Sprite> SpriteMaster::GetGuildDepartmentIcon(int ID) { return Load("GuildMode/Departments/", ID); }
Ref<Sprite> SpriteMaster::GetGuideSprite(int look) { return Load("Tutorial/Guide", look % 5); }
Ref<Sprite> SpriteMaster::GetBusySprite(int CharSpriteID, int animationID) {
    return Load("Busy/" + ToText(animationID) + "/", CharSpriteID);
}

Ref<Sprite> SpriteMaster::GetGachaSprite(int SpriteID) {
    const Ref<Sprite> sprite = Load("GachaIcons/", SpriteID);
    LogInfo((sprite ? "Gacha Sprite found " : "Gacha Sprite not found ") + ToText(SpriteID));
    return sprite ? sprite : Load("GachaIcons/", 100000);
}

Ref<Sprite> SpriteMaster::GetIndexIcon(IndexType type, int level) {
    static const char* const prefixes[] = {"IndexIcons/mark_performance", "IndexIcons/mark_encounter", "IndexIcons/mark_mood",
                                           "IndexIcons/mark_spirit", "IndexIcons/mark_health"};
    const auto index = static_cast<size_t>(type);
    return Load(index < std::size(prefixes) ? prefixes[index] : "", std::clamp(level, 1, 5));
}

// ---- characters ----

void SpriteMaster::GetCharacterSprite(Image& image, int CharSpriteID, CharSpriteType type, Done Callback) {
    if (!Instance) return Run(std::move(Callback));
    GetCharacterSprite(image.Object().InstanceId(), CharSpriteID, type,
                       [image = Ref<Image>(image), Callback = std::move(Callback)](Ref<Sprite> sprite) {
                           if (!image) return;
                           image->SetSprite(sprite);
                           Run(Callback);
                       });
}

void SpriteMaster::GetCharacterSprite(int64_t CallerID, int CharSpriteID, CharSpriteType type, Then<Ref<Sprite>> Callback) {
    if (!Instance) return Run(std::move(Callback), nullptr);
    const std::string key = ToText(CharSpriteID) + Name(type);
    Instance->AssetRequestOrder[CallerID] = key;
    const auto known = Instance->CharSpriteCache.find({CharSpriteID, type});
    if (known != Instance->CharSpriteCache.end()) return Run(std::move(Callback), known->second);
    AssetLoader_SV2::LoadCharSprite(CharSpriteID, type, [=, Callback = std::move(Callback)](Ref<Sprite> sprite) {
        if (!Instance) return;
        Instance->CharSpriteCache[{CharSpriteID, type}] = sprite;
        MakeRoom(Instance->CharSpriteCache, Instance->BundleSpriteCache);
        if (Instance->IsLatest(CallerID, key, "")) Run(Callback, sprite);
    });
}

bool SpriteMaster::IsLatest(int64_t target, const std::string& key, const std::string& kind) const {
    const auto latest = AssetRequestOrder.find(target);
    if (latest != AssetRequestOrder.end() && latest->second == key) return true;
    LogInfo(kind + "Obsolete Request. Instance<" + ToText(target) +
            "> Current:" + (latest == AssetRequestOrder.end() ? "" : latest->second) + " Requested:" + key);
    return false;
}

// ---- large pictures ----

void SpriteMaster::GetBundleSprite(AssetBundleType type, Image& image, int ID, Done callBack, bool setColor) {
    const int64_t target = image.Object().InstanceId();
    const std::string key = ToText(ID);
    AssetRequestOrder[target] = key;
    if (setColor) {
        const auto known = BundleSpriteCache.find({type, ID});
        image.SetColor(known == BundleSpriteCache.end() ? kClear : kOpaque);
        if (known != BundleSpriteCache.end()) return image.SetSprite(known->second);
    }
    AssetLoader_SV2::LoadBundleSprite(type, ID, [=, image = Ref<Image>(image), callBack = std::move(callBack)](Ref<Sprite> sprite) {
        if (!Instance) return;
        Instance->BundleSpriteCache[{type, ID}] = sprite;
        MakeRoom(Instance->CharSpriteCache, Instance->BundleSpriteCache);
        if (!sprite) LogError("Unable to load combat skill icon: " + key);
        if (!Instance->IsLatest(target, key, "[" + Name(type) + "]")) return;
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

void SpriteMaster::GetCombatSkillIcon(Image& image, int SpriteID) { Show(AssetBundleType::CombatSkillIcon, image, SpriteID); }
void SpriteMaster::GetBGHomeSprite(Image& image, int HomeLevel) { Show(AssetBundleType::BGImage_Home, image, HomeLevel + 10); }
void SpriteMaster::GetBGOfficeSprite(Image& image, int SpriteID) { Show(AssetBundleType::BGImage_Office, image, SpriteID); }
void SpriteMaster::GetBGBattleGroundSprite(Image& image, int SpriteID) { Show(AssetBundleType::BGImage_Battle, image, SpriteID); }
void SpriteMaster::GetEventImage(Image& image, int ID) { Show(AssetBundleType::EventImages, image, ID); }
void SpriteMaster::GetShoreItemIcon(Image& image, int SpriteID) { Show(AssetBundleType::GameStoreIcons, image, SpriteID); }
void SpriteMaster::GetEndingImage(Image& image, int ID) { Show(AssetBundleType::EndingImages, image, ID, {}, false); }
void SpriteMaster::GetComicSlide(Image& image, int ID, Done callback) {
    Show(AssetBundleType::ComiceSlides, image, ID, std::move(callback));
}

void SpriteMaster::Show(AssetBundleType type, Image& image, int ID, Done callBack, bool setColor) {
    if (Instance)
        Instance->GetBundleSprite(type, image, ID, std::move(callBack), setColor);
    else
        Run(std::move(callBack));
}

void SpriteMaster::GetTexture2DSprite(AssetBundleType type, RawImage& image, int ID, Done callback) {
    if (!Instance) return Run(std::move(callback));
    const int64_t target = image.Object().InstanceId();
    const std::string key = ToText(ID);
    Instance->AssetRequestOrder[target] = key;
    const auto known = Instance->BundleSpriteCache.find({type, ID});
    if (known != Instance->BundleSpriteCache.end()) image.SetTexture(known->second);
    AssetLoader_SV2::LoadBundleSprite(type, ID, [=, image = Ref<RawImage>(image), callback = std::move(callback)](Ref<Sprite> sprite) {
        if (!Instance) return;
        Instance->BundleSpriteCache[{type, ID}] = sprite;
        if (!Instance->IsLatest(target, key, "[" + Name(type) + "]")) return;
        if (image) image->SetTexture(sprite);
        Run(callback);
    });
}

void SpriteMaster::PreloadEndingImages(std::vector<int> IDs, Done action) {
    if (Instance)
        Instance->StartTask(Instance->PreloadTask(std::move(IDs), std::move(action)));
    else
        Run(std::move(action));
}

Task SpriteMaster::PreloadTask(std::vector<int> IDs, Done action) {
    for (const int id : IDs) {
        const Signal loaded;
        AssetLoader_SV2::LoadBundleSprite(AssetBundleType::EndingImages, id, [id, set = loaded.Set()](Ref<Sprite> sprite) {
            if (Instance) Instance->BundleSpriteCache[{AssetBundleType::EndingImages, id}] = sprite;
            set();
        });
        if (!loaded.IsGiven()) co_await loaded.Given();
    }
    Run(action);
}

void SpriteMaster::CancelOrder(int64_t InstanceID) {
    if (Instance) Instance->AssetRequestOrder.erase(InstanceID);
}

// ---- memory ----

void SpriteMaster::ClearCache(AssetBundleType type) {
    if (Instance) std::erase_if(Instance->BundleSpriteCache, [type](const auto& kept) { return kept.first.first == type; });
    FreeUnused();
}

void SpriteMaster::ClearComicSlideCache() { ClearCache(AssetBundleType::ComiceSlides); }
void SpriteMaster::ClearEndingImageCache() { ClearCache(AssetBundleType::EndingImages); }
void SpriteMaster::ClearEventImageCache() { ClearCache(AssetBundleType::EventImages); }
void SpriteMaster::ClearShoreItemCache() { ClearCache(AssetBundleType::GameStoreIcons); }

void SpriteMaster::ClearCharacterSpriteCache(const std::vector<int>& ExceptionID) {
    if (Instance)
        std::erase_if(Instance->CharSpriteCache, [&](const auto& kept) {
            return std::find(ExceptionID.begin(), ExceptionID.end(), kept.first.first) == ExceptionID.end();
        });
    FreeUnused();
}

void SpriteMaster::CheckBundleSprite(AssetBundleType assetBundleType, std::vector<ValuePair> IDs) {
    TheEngine().Resources.LoadBundle(AssetLoader_SV2::GetAssetID(assetBundleType), [IDs = std::move(IDs)](Ref<AssetBundle> bundle) {
        if (!bundle) return;
        for (const ValuePair& image : IDs)
            if (!bundle->LoadSprite(ToText(image.Value)))
                LogError("[Event ID: " + ToText(image.SubjectID) + "] Invalid Image ID: " + ToText(image.Value));
        bundle->Unload(false);
    });
}

}  // namespace sorvane
