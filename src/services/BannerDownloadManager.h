#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "foundation/DateTime.h"
#include "foundation/Enumeration.h"

namespace sorvane {

class Sprite;
struct Picture;
struct WebAnswer;
enum class LanguageE : int32_t;

// Pictures of what is on: for the start menu's banners, the store's offers and draws. The web service lists the pictures of
// one kind; each file's name says what it is for and from when to when. They are kept on the device.
class BannerDownloadManager : public Behaviour {
public:
    SORVANE_NESTED_ENUM(BannerFolder, Unkown = -1, main = 0, shop = 1, draw = 2, pvp = 3, pack = 4)

    // What a file name says: "mainL12Lv3Ls5_20210901-040000_20210930-235959.jpg" is version 3 of banner 12, which leads to
    // s5. Both ends of its time are included.
    struct BannerInfo {
        BannerFolder Folder = BannerFolder::Unkown;
        std::string ID;
        int Version = 0;
        std::string ShortCutCode;
        DateTime StartTime, EndTime;
        std::string FileName;
    };
    struct BannerURLInfo {
        std::string URL;
        BannerInfo bannerInfo;
    };
    using Links = std::optional<std::vector<BannerURLInfo>>;  // none when the service does not answer
    enum class Status { Over = 0, Live = 1, NotYet = 2 };

    explicit BannerDownloadManager(const char* folder = "EventPicures") : _DefaultFolderPath(folder) {}

    // The one manager, made when it is first asked for; it outlives all scenes.
    static BannerDownloadManager& Share();

    // Asks for the pictures of one kind. The first action gets the list; the second each picture that is on now, as soon as
    // it is there. A later call takes their place, and what was under way is given up.
    void GetLink(BannerFolder usageType, LanguageE language, Then<const Links&> getLinkedCompeteAction,
                 Then<const BannerInfo&, Sprite&> addBannerAction, bool autoDownload);
    // The kind last asked for.
    BannerFolder Usage() const { return _Usage; }
    void mSetLink(Links links);
    void SetLinkAndDownload(Links links);

    void LoadPictures();
    void LoadDefaultPictures();
    void LoadEventPictures();
    int TextureCount() const { return static_cast<int>(_EventTextures.size()); }
    // The picture for loading while that of this place isn't there; the usual one past the end.
    Sprite* GetTexture(int index);
    Sprite* LoadingTexture() const { return _LoadingTexture.Get(); }
    void UnloadEventPictures();
    void UnloadAllPictures();
    void DeleteAllPicKeys();

    // Throws std::invalid_argument when a name doesn't say all.
    static BannerInfo GetBannerInfo(const std::string& bannerFileName);
    static BannerURLInfo GetBannerURLInfo(const std::string& url);
    static DateTime GetTimeFromString(std::string_view timeStr);
    static Status StatusMatchToCurTime(const BannerInfo& info);
    // False when the list has a later version of the same banner.
    static bool isLatestVersion(const BannerInfo& info, const Links& links);

private:
    void OnList(const WebAnswer& answer, LanguageE language, bool autoDownload);
    void Unpack(std::function<std::optional<std::string>()> read, Then<std::optional<Picture>> next);
    void RetrivePicture(int index);
    void DownloadPictureAsync(int index);
    void CachePicture(const BannerInfo& info, Sprite& picture);
    void HandOut(const BannerInfo& info, Sprite& picture);
    void HouseKeep();
    std::filesystem::path Folder() const;
    std::filesystem::path CacheFile(const BannerInfo& info) const;

    const char* _DefaultFolderPath;  // below the game's data
    BannerFolder _Usage = BannerFolder::Unkown;
    Links _Links;
    std::vector<Ref<Sprite>> _EventTextures;
    Ref<Sprite> _LoadingTexture, _DefaultTexture;
    Then<const Links&> GetLinkedCompeteAction;
    Then<const BannerInfo&, Sprite&> AddBannerAction;
    std::vector<int> requests_;
    int round_ = 0;  // of pictures asked for; what comes of an older one is too late
};

// ---- without a caller ----

// The same for other pictures, which have a folder of their own.
class ImageDownloadManager : public BannerDownloadManager {
public:
    ImageDownloadManager() : BannerDownloadManager("SV2Images") {}

    static ImageDownloadManager& Instance();
};

}  // namespace sorvane
