#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "assets/SpriteIds.h"
#include "engine/Behaviour.h"
#include "engine/Sprite.h"
#include "foundation/Callback.h"

namespace sorvane {

class Image;
class RawImage;
enum class ActionType : int32_t;
enum class AssetBundleType : int32_t;
enum class GameEventType : int32_t;
enum class RegionType : int32_t;
struct ValuePair;

// Every picture by its id. Small ones come with the game and are there at once. Large ones come out of bundles and are
// put into the image that asked, which always ends up with the one it asked for last.
//
// Without an Instance, as in the test of one screen, small pictures are served all the same, and images that ask for
// a large one stay as they are.
class SpriteMaster : public Behaviour {
public:
    static inline Ref<SpriteMaster> Instance;

    // --- small pictures; none when there is neither this one nor one in its place ---
    static Ref<Sprite> GetGeneralSprite(GeneralSprite iconType);
    static Ref<Sprite> GetItemIconSprite(int spriteID);
    static Ref<Sprite> GetTalentIconSprite(int spriteID);
    static Ref<Sprite> GetBattleStatusIcon(int spriteID);
    static Ref<Sprite> GetCharStatusIcon(int spriteID);
    static Ref<Sprite> GetRegionIcon(RegionType regionType);
    // The level is 1 to 5; others count as the nearest of these.
    static Ref<Sprite> GetIndexIcon(IndexType type, int level);
    static Ref<Sprite> GetWorkActionIconSprite(int spriteID);
    static Ref<Sprite> GetGeneralActionIconSprite(ActionType actionType, int spriteID);
    static Ref<Sprite> GetCombatSkillBanner(int skillID);
    static Ref<Sprite> GetBattleUIImage(BattleUIImage spriteID);
    // A question mark for a kind that nobody knows.
    static Ref<Sprite> GetEventTypeIcon(GameEventType type);
    static Ref<Sprite> GetTournamentIcon(int tournamentID);
    static Ref<Sprite> GetBookSprite(int spriteID);
    static Ref<Sprite> GetHomeItemSprite(int spriteID);
    static Ref<Sprite> GetTutorialImages(int imageID);
    static Ref<Sprite> GetGameStoreItemSprite(int spriteID);
    static Ref<Sprite> GetGachaSprite(int spriteID);
    static Ref<Sprite> GetGuildDepartmentIcon(int id);
    // A fighter in the middle of a strike.
    static Ref<Sprite> GetStrikeSprite(int charSpriteID, bool isToTheRight);
    // A raised character who is busy with an action, by the number of its animation, at one of two moments.
    static Ref<Sprite> GetBusySprite(int charSpriteID, int animationID, bool isLater = false);
    // The guide of the first days, in one look after the other.
    static Ref<Sprite> GetGuideSprite(int look);

    // --- characters. The callback runs once the image shows the picture ---
    static void GetCharacterSprite(Image& image, int charSpriteID, CharSpriteType type, Done callback = {});
    // For whoever shows it otherwise: the last request of a caller counts.
    static void GetCharacterSprite(int64_t callerID, int charSpriteID, CharSpriteType type, Then<Ref<Sprite>> callback);

    // --- large pictures. The image is clear until its picture is there ---
    static void GetCombatSkillIcon(Image& image, int spriteID);
    static void GetBGHomeSprite(Image& image, int homeLevel);
    static void GetBGOfficeSprite(Image& image, int spriteID);
    static void GetBGBattleGroundSprite(Image& image, int spriteID);
    // The callback runs when the slide had to be loaded, not when it was kept from before.
    static void GetComicSlide(Image& image, int id, Done callback = {});
    static void GetEventImage(Image& image, int id);
    static void GetShoreItemIcon(Image& image, int spriteID);
    // Leaves the image's colour alone.
    static void GetEndingImage(Image& image, int id);
    static void GetTexture2DSprite(AssetBundleType type, RawImage& image, int id, Done callback = {});
    static void PreloadEndingImages(std::vector<int> ids, Done action);

    // The image's open request is void.
    static void CancelOrder(int64_t instanceID);

    // --- memory: what was kept is dropped, unless something shows it ---
    static void ClearComicSlideCache();
    static void ClearEndingImageCache();
    static void ClearEventImageCache();
    static void ClearShoreItemCache();
    static void ClearCharacterSpriteCache(const std::vector<int>& exceptionID = {});
    static void TestClearCharSprites() { ClearCharacterSpriteCache(); }
    // Logs every image id (`Value`) of these events (`SubjectID`) that the bundle lacks.
    static void CheckBundleSprite(AssetBundleType assetBundleType, std::vector<ValuePair> ids);

    void OnCreated() override;

private:
    using Kept = std::unordered_map<int, Ref<Sprite>>;

    static Ref<Sprite> Find(Kept SpriteMaster::*kept, int id, Ref<Sprite> (*load)(int id));
    static void Show(AssetBundleType type, Image& image, int id, Done callBack = {}, bool setColor = true);
    void GetBundleSprite(AssetBundleType type, Image& image, int id, Done callBack, bool setColor);
    // Whether the target still waits for this picture; if not, a log line says so.
    bool IsLatest(int64_t target, const std::string& key, const std::string& kind) const;
    Task PreloadTask(std::vector<int> ids, Done action);
    static void ClearCache(AssetBundleType type);

    Kept StatusEffectIconDict, GeneralSpriteDict, ItemSpriteDict;
    std::map<std::pair<int, CharSpriteType>, Ref<Sprite>> CharSpriteCache;
    // Home, office and battle have backgrounds of the same ids.
    std::map<std::pair<AssetBundleType, int>, Ref<Sprite>> BundleSpriteCache;
    std::unordered_map<int64_t, std::string> AssetRequestOrder;  // by target, the picture it asked for last
};

}  // namespace sorvane
