/*
 * Gets a list of banners of one kind from a web service and a picture for each, from the device's
 * folder or else from the web. GetLink starts it, OnList reads the answer and hands the list on,
 * and RetrivePicture walks through the list, one index at a time. Reading and decoding are done in
 * the background, and the results land in _EventTextures at the index that the banner has in
 * _Links. Because they come late, they carry the value of round_ from when they were asked for,
 * and are dropped once it has moved on. HandOut decides at the end whether a picture goes to the
 * caller.
 */
#include "services/BannerDownloadManager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/WebRequests.h"
#include "foundation/DataPathManager.h"
#include "foundation/Files.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"
#include "model/LanguageE.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

namespace {

constexpr size_t kMostBanners = 200;  // of one list; the service has a dozen

template <class T>
struct BannerCount {
    T count{};
};
template <class T>
const RecordInfo& RecordOf(const BannerCount<T>*) {
    static const RecordInfo info = Record<BannerCount<T>>("BannerCount", {{"count", &BannerCount<T>::count}});
    return info;
}

// Path is optional so that OnList can tell an answer without the field from one with an empty
// list.
struct BannerPaths {
    std::optional<std::vector<std::string>> Path;
};
const RecordInfo& RecordOf(const BannerPaths*) {
    static const RecordInfo info = Record<BannerPaths>("BannerPaths", {{"Path", &BannerPaths::Path}});
    return info;
}

// Text that is no valid JSON gives a default T, so callers see a count of 0 or a missing Path and
// need not catch anything.
template <class T>
T Read(const std::string& json) {
    try {
        return FromJson<T>(json).value_or(T());
    } catch (const JsonError&) {
        return {};
    }
}

// Some web services write numbers as texts.
int CountIn(const std::string& json) {
    const int count = Read<BannerCount<int>>(json).count;
    // A count that reads as 0 is tried again as a text, so both 12 and "12" give 12, and a text
    // that is no number gives 0.
    return count != 0 ? count : ParseInt(Read<BannerCount<std::string>>(json).count).value_or(0);
}

std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

// Searches from the start again after each removal, so a part that only forms through a removal
// goes too: ".jp.jpgg" without ".jpg" is empty. The part itself must not be empty, or the loop
// would not end.
std::string Without(std::string text, std::string_view part) {
    for (size_t at; (at = text.find(part)) != text.npos;) text.erase(at, part.size());
    return text;
}

bool IsWebAddress(const std::string& address) { return address.starts_with("http://") || address.starts_with("https://"); }

}  // namespace

BannerDownloadManager& BannerDownloadManager::Share() {
    static Ref<BannerDownloadManager> mShare;
    if (!mShare) mShare = SceneObject::Create("BannerDownloadManager", TheEngine().Page()).Add<BannerDownloadManager>();
    return *mShare;
}

ImageDownloadManager& ImageDownloadManager::Instance() {
    static Ref<ImageDownloadManager> instance;
    if (!instance) instance = SceneObject::Create("ImageDownloadManager", TheEngine().Page()).Add<ImageDownloadManager>();
    return *instance;
}

// ---- the list ----

void BannerDownloadManager::GetLink(BannerFolder usageType, LanguageE language, Then<const Links&> getLinkedCompeteAction,
                                    Then<const BannerInfo&, Sprite&> addBannerAction, bool autoDownload) {
    // Stopping the requests ends what is still on its way; raising round_ silences what has
    // arrived and is being unpacked.
    for (const int request : requests_) TheEngine().Web.Stop(request);
    requests_.clear();
    ++round_;
    _Usage = std::max(usageType, BannerFolder::Unkown);
    this->GetLinkedCompeteAction = std::move(getLinkedCompeteAction);
    this->AddBannerAction = std::move(addBannerAction);
    // The kind goes in as its number, so shop becomes Type=1.
    const std::string address = TheEngine().Settings.GetString("WebAddress") + "/?Region=" + Lower(Name(language)) +
                                "&mod=NVPGenBanner&Type=" + ToText(static_cast<int>(_Usage));
    requests_.push_back(
        TheEngine().Web.Get(address, WhileHere([=, this](const WebAnswer& answer) { OnList(answer, language, autoDownload); })));
}

void BannerDownloadManager::OnList(const WebAnswer& answer, LanguageE language, bool autoDownload) {
    Links links;
    // After an error links stays none. An answer that counts 0 banners is asked for again in ZH,
    // and as that call has ZH as its language, it can't go round a third time.
    if (answer.Error.empty()) {
        // A host may have its banners in one language alone.
        if (CountIn(answer.Body) == 0 && language != LanguageE::ZH)
            return GetLink(_Usage, LanguageE::ZH, std::move(GetLinkedCompeteAction), std::move(AddBannerAction), autoDownload);
        // From here on the list exists, even if it stays empty, which tells "no banners" from "no
        // answer".
        links.emplace();
        if (CountIn(answer.Body) != 0) {
            BannerPaths list = Read<BannerPaths>(answer.Body);
            if (!list.Path) return LogWarning("Banner list without banners dropped");
            list.Path->resize(std::min(list.Path->size(), kMostBanners));
            try {
                // One name that can't be read throws and drops the whole list. As links is local,
                // _Links is not left half filled.
                for (const std::string& url : *list.Path) links->push_back(GetBannerURLInfo(url));
            } catch (const std::invalid_argument& error) {
                return LogWarning(std::string("Banner list dropped: ") + error.what());
            }
        }
    }
    // The list is handed on before any picture is loaded, so the receiver knows the banners by the
    // time their pictures come.
    mSetLink(std::move(links));
    // Without autoDownload only the two stand-by pictures are loaded; those of the banners wait
    // for a call of LoadPictures or LoadEventPictures.
    autoDownload ? LoadPictures() : LoadDefaultPictures();
}

void BannerDownloadManager::mSetLink(Links links) {
    _Links = std::move(links);
    Run(GetLinkedCompeteAction, _Links);
}

// Unlike mSetLink, this doesn't run the action for the list.
void BannerDownloadManager::SetLinkAndDownload(Links links) {
    _Links = std::move(links);
    LoadPictures();
}

// ---- the pictures ----

void BannerDownloadManager::LoadPictures() {
    // These come first because GetTexture falls back on them while the others are missing.
    LoadDefaultPictures();
    LoadEventPictures();
}

void BannerDownloadManager::LoadDefaultPictures() {
    if (!_LoadingTexture) _LoadingTexture = TheEngine().Resources.LoadSprite("PNG/Event/loading_banner");
    if (!_DefaultTexture) _DefaultTexture = TheEngine().Resources.LoadSprite("PNG/Event/Evt_Default");
}

void BannerDownloadManager::LoadEventPictures() {
    HouseKeep();
    // This raises round_ before the places are counted anew, so a late result for the old list
    // can't write to an index of the new one.
    UnloadEventPictures();
    // One place for each link: RetrivePicture uses the same index for both lists.
    _EventTextures.resize(_Links ? _Links->size() : 0);
    RetrivePicture(0);
}

Sprite* BannerDownloadManager::GetTexture(int index) {
    if (index < 0 || index >= TextureCount()) return _DefaultTexture.Get();
    return _EventTextures[index] ? _EventTextures[index].Get() : _LoadingTexture.Get();
}

void BannerDownloadManager::UnloadEventPictures() {
    // Without this, pictures still being read or downloaded would fill the places that are cleared
    // here.
    ++round_;
    // The places themselves stay, so TextureCount doesn't change and GetTexture gives the loading
    // picture for them.
    std::ranges::fill(_EventTextures, nullptr);
}

void BannerDownloadManager::UnloadAllPictures() {
    _LoadingTexture = _DefaultTexture = nullptr;
    UnloadEventPictures();
}

void BannerDownloadManager::HandOut(const BannerInfo& info, Sprite& picture) {
    // A picture that is out of its time, or of another kind than the one last asked for, keeps its
    // place but is not handed out.
    if (StatusMatchToCurTime(info) == Status::Live && info.Folder == _Usage) Run(AddBannerAction, info, picture);
}

// Unpacking takes longer than a frame. The answer is silent once other pictures have been asked for.
void BannerDownloadManager::Unpack(std::function<std::optional<std::string>()> read, Then<std::optional<Picture>> next) {
    auto answer = WhileHere([this, round = round_, next = std::move(next)](std::optional<Picture> picture) {
        if (round == round_) next(std::move(picture));
    });
    // The read function runs in the background task, so callers give it copies, a path or the
    // bytes, and not the manager's fields.
    TheEngine().InBackground([read = std::move(read), answer]() -> std::function<void()> {
        std::optional<Picture> picture;
        // A failure leaves the picture empty, and next still runs with it; that is how
        // RetrivePicture learns that it must turn to the web.
        try {
            if (const std::optional<std::string> bytes = read()) picture = DecodePicture(*bytes);
        } catch (const std::exception& error) {
            LogWarning(error.what());
        }
        return [answer, picture = std::move(picture)]() mutable { answer(std::move(picture)); };
    });
}

// This one and those behind it, in their order: from the device, or else from the web.
void BannerDownloadManager::RetrivePicture(int index) {
    while (index < TextureCount() && !isLatestVersion((*_Links)[index].bannerInfo, _Links)) ++index;
    // Outdated versions have been passed over by now: with versions 2 and 3 of banner 12 in the
    // list, only 3 is loaded and the place of 2 stays empty.
    if (index >= TextureCount()) return;
    const BannerInfo info = (*_Links)[index].bannerInfo;
    // An empty path counts as a picture that isn't on the device, and leads to the download.
    Unpack([file = CacheFile(info)] { return file.empty() ? std::nullopt : ReadFile(file); },
           [this, index, info](std::optional<Picture> picture) {
               if (picture) {
                   _EventTextures[index] = TheEngine().Resources.Add(info.FileName, std::move(*picture));
                   HandOut(info, *_EventTextures[index]);
               } else {
                   DownloadPictureAsync(index);
               }
               // The next one waits until this one has been looked for on the device, but not for
               // its download, so downloaded pictures may come in another order than the list's.
               RetrivePicture(index + 1);
           });
}

void BannerDownloadManager::DownloadPictureAsync(int index) {
    const BannerURLInfo link = (*_Links)[index];
    if (!IsWebAddress(link.URL)) return;
    const auto onAnswer = [this, index, info = link.bannerInfo, round = round_](const WebAnswer& answer) {
        // Unpack notes the round at its own start. Without this check, an answer that comes after
        // a change would pass as part of the new round, and its picture would get into the wrong
        // list.
        if (!answer.Error.empty() || round != round_) return;
        Unpack([bytes = answer.Body] { return std::optional(bytes); },
               [this, index, info](std::optional<Picture> picture) {
                   if (!picture) return;
                   _EventTextures[index] = TheEngine().Resources.Add(info.FileName, std::move(*picture));
                   CachePicture(info, *_EventTextures[index]);
               });
    };
    // Kept so that GetLink can stop it.
    requests_.push_back(TheEngine().Web.Get(link.URL, WhileHere(onAnswer)));
}

// Packing a picture takes longer than a frame.
void BannerDownloadManager::CachePicture(const BannerInfo& info, Sprite& picture) {
    const std::filesystem::path file = CacheFile(info);
    // Without a usable path the picture isn't written, but it is still handed out below, and that
    // doesn't wait for the writing either.
    if (!file.empty())
        TheEngine().InBackground([file, pixels = picture.Picture()]() -> std::function<void()> {
            try {
                WriteFile(file, EncodePng(pixels));
            } catch (const std::exception& error) {
                LogWarning(error.what());  // it is shown all the same
            }
            return {};
        });
    if (isLatestVersion(info, _Links)) HandOut(info, picture);
}

void BannerDownloadManager::HouseKeep() {
    // Without a list nothing is deleted, as it isn't known what is still wanted. An empty list is
    // different: it matches no file, so all files directly in the folder go.
    if (!_Links || Folder().empty()) return;
    std::error_code error;
    std::filesystem::create_directories(Folder(), error);
    // Collected first and deleted afterwards, so that the folder doesn't change while it is being
    // walked through.
    std::vector<std::filesystem::path> old;
    for (const auto& file : std::filesystem::directory_iterator(Folder(), error)) {
        const auto isListed = [&](const BannerURLInfo& link) { return link.bannerInfo.FileName == file.path().filename(); };
        if (file.is_regular_file() && std::ranges::none_of(*_Links, isListed)) old.push_back(file.path());
    }
    for (const auto& file : old) std::filesystem::remove(file, error);
}

void BannerDownloadManager::DeleteAllPicKeys() {
    if (!_Links) return;
    for (const BannerURLInfo& link : *_Links) {
        const std::filesystem::path file = CacheFile(link.bannerInfo);
        if (file.empty()) continue;
        std::error_code error;
        // When remove finds no file it returns false without an error; then the file is looked for
        // directly in the folder, outside that of its kind. A real error ends the whole run.
        if (!std::filesystem::remove(file, error) && !error) std::filesystem::remove(Folder() / link.bannerInfo.FileName, error);
        if (error) return;
    }
}

std::filesystem::path BannerDownloadManager::Folder() const {
    const NetworkManager* network = NetworkManager::Instance;
    // Without a NetworkManager the path is empty, which callers take to mean that nothing can be
    // kept on the device.
    const std::filesystem::path data = network ? network->Paths().persistentDataPath() : "";
    return data.empty() ? data : data / _DefaultFolderPath;
}

// None for a name from the web that is more than a name.
std::filesystem::path BannerDownloadManager::CacheFile(const BannerInfo& info) const {
    if (Folder().empty() || !IsBareFileName(info.FileName)) return {};
    // A shop banner lies in the subfolder "shop"; one of kind Unkown lies directly in the folder.
    return IsDefined(info.Folder) && info.Folder != BannerFolder::Unkown ? Folder() / Name(info.Folder) / info.FileName
                                                                         : Folder() / info.FileName;
}

// ---- what a name says ----

BannerDownloadManager::BannerInfo BannerDownloadManager::GetBannerInfo(const std::string& bannerFileName) {
    // For "mainL12Lv3Ls5_20210901-040000_20210930-235959.jpg" the parts are "main", "12", "v3" and
    // the rest from "s5" on. That last part, split at '_', gives "s5" and the two times, the
    // second still with its ".jpg".
    const std::vector<std::string_view> parts = StringExtension::SplitAt(bannerFileName, 'L');
    const std::vector<std::string_view> times = StringExtension::SplitAt(parts.back(), '_');
    const std::optional<BannerFolder> folder = Parse<BannerFolder>(parts[0]);
    // Digits in the kind are refused, so that "1" can't stand for shop. Fewer than three pieces
    // means that a time is missing.
    if (!folder || parts[0].find_first_of("0123456789") != parts[0].npos || times.size() < 3)
        throw std::invalid_argument("no banner: " + bannerFileName);
    BannerInfo info;
    info.Folder = *folder;
    if (parts.size() > 1) info.ID = parts[1];
    // Both "v3" and "V3" give 3; what is no number gives 0, which any numbered version above it
    // replaces.
    if (parts.size() > 2) info.Version = ParseInt(Without(Lower(std::string(parts[2])), "v")).value_or(0);
    if (parts.size() > 3) info.ShortCutCode = parts[3].substr(0, parts[3].find('_'));
    // A time that can't be read becomes the earliest moment: as a start it has long passed, as an
    // end it makes the banner Over.
    info.StartTime = GetTimeFromString(times[1]);
    info.EndTime = GetTimeFromString(times[2]);
    info.FileName = bannerFileName;
    return info;
}

BannerDownloadManager::BannerURLInfo BannerDownloadManager::GetBannerURLInfo(const std::string& url) {
    // An address without a slash is taken whole, since rfind gives npos and npos + 1 is 0.
    return {url, GetBannerInfo(url.substr(url.rfind('/') + 1))};
}

// "20210901-040000"; the earliest moment for anything else.
DateTime BannerDownloadManager::GetTimeFromString(std::string_view timeStr) {
    const std::string text = Without(Without(std::string(timeStr), ".jpg"), ".png");
    // Eight digits of the date, one separator and six digits of the time make 15.
    if (text.size() != 15) return {};
    int numbers[6];
    constexpr int begins[] = {0, 4, 6, 9, 11, 13, 15};
    for (int i = 0; i < 6; ++i) {
        // "20210901-040000" gives 2021, 9, 1, 4, 0 and 0. The character at index 8 is skipped and
        // not looked at.
        const std::string digits = text.substr(begins[i], i == 0 ? 4 : 2);
        // Signs and blanks are refused here, before ParseInt sees them.
        if (digits.find_first_not_of("0123456789") != digits.npos) return {};
        numbers[i] = ParseInt(digits).value_or(0);
    }
    const auto [year, month, day, hour, minute, second] = numbers;
    // The month is checked before DaysInMonth is asked, which so gets only 1 to 12. February 30
    // fails here.
    if (year < 1 || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month) || hour > 23 || minute > 59 || second > 59)
        return {};
    return DateTime::FromCivil(year, month, day, hour, minute, second);
}

BannerDownloadManager::Status BannerDownloadManager::StatusMatchToCurTime(const BannerInfo& info) {
    // The server's time counts, not the device's, so a NetworkManager must exist by now.
    const DateTime now = NetworkManager::Instance->GetServerTimeAction();
    return info.StartTime > now ? Status::NotYet : info.EndTime < now ? Status::Over : Status::Live;
}

bool BannerDownloadManager::isLatestVersion(const BannerInfo& info, const Links& links) {
    // Only a higher version of the same kind and ID outdates a banner. Two with the same version
    // both count as the latest, and without a list each one does.
    return !links || std::ranges::none_of(*links, [&](const BannerURLInfo& link) {
        return link.bannerInfo.Folder == info.Folder && link.bannerInfo.ID == info.ID && link.bannerInfo.Version > info.Version;
    });
}

}  // namespace sorvane
