/*
 * Handles everything around an account: registration, log-in, moving to another device, bound
 * platforms, tutorial steps and promo codes. The table kOperations ties each request to its
 * handler, with the data it may touch and the access it asks for. A device registers or takes over
 * an account to get a password, then logs in with it to get a session. LogIn runs BeginVisit,
 * which brings the day's gifts, shop and mails. Of passwords and sessions only proofs or hashes
 * are kept with the player, so the plain secret exists just in the answer.
 */
#include "localserver/Accounts.h"

#include <algorithm>

#include "foundation/Crypto.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/StringExtension.h"
#include "foundation/Utf8.h"
#include "localserver/PreparedPlayers.h"
#include "localserver/Residents.h"
#include "localserver/Rewards.h"
#include "model/TutorialStepManager.h"
#include "server/client/AccountReplies.h"
#include "server/records/RecordLists.h"

// Start-up, accounts and log-in.

namespace sorvane::localserver {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

constexpr int kMostDevices = 5;

std::string NewPassword(Player& player) {
    std::string password = NewSecret();
    player.Passwords.push_back(SecretProof::Of(password));
    // The oldest password goes first: when a sixth is issued, the device holding the first has to
    // get a new one.
    if (player.Passwords.size() > kMostDevices) player.Passwords.erase(player.Passwords.begin());
    return password;
}

std::string NewSession(Player& player) {
    std::string session = NewSecret();
    // There is one session for each player, so a new log-in ends the one before.
    player.Session = ToBase64(Sha256(session));
    return session;
}

// The player's log-in record with the secrets that this device is to keep.
dbLoginInfo LoginFor(const Player& player, std::string password, std::string session = "") {
    dbLoginInfo login = player.Login;
    // ChangeName writes only to Info, so the name is taken from there and not from the log-in
    // record.
    login.PLY_Name = player.Info.PLY_Name;
    login.PLY_Password = std::move(password);
    login.PLY_Session = std::move(session);
    return login;
}

void NoteDevice(Player& player, const DeviceDetails& device) {
    player.Login.PLY_OS_Detail = CheckLength(device.OS_Detail);
    player.Login.PLY_DeviceModel = CheckLength(device.Model);
    player.Login.PLY_DeviceID = CheckLength(device.ID);
}

// ---- what every day brings ----

const TimeSpan kFirstWeek = TimeSpan::FromDays(7);

bool HasGiftOfToday(const dbLoginGift_Player& progress, DateTime now) {
    return dbLoginGift_Player::ISToday(ServerDay(progress.LGP_LastUpdate), ServerDay(now));
}

// The calendars that this player follows: some begin after the first week, and one that is through is put away.
LoginGifts GiftSchedules(const Request& request, const Player& player) {
    // At exactly seven days the player is no longer a newcomer, and the calendars held back open
    // up.
    const bool isNewcomer = request.Now < player.Login.PLY_RegisterDate + kFirstWeek;
    LoginGifts schedules;
    for (const dbLoginGift& gift : request.Content.LoginGifts)
        if (gift.LGF_StartTime <= request.Now && request.Now < gift.LGF_EndTime &&
            !(isNewcomer && std::ranges::count(request.Content.Rules.GiftsAfterAWeek, gift.LGF_Group)))
            schedules[gift.LGF_Group][gift.LGF_Day] = gift;
    // A calendar is put away only if it doesn't loop, has no next day and gave nothing today. With
    // seven days and progress at 7, it still shows on the day of the last gift and is gone the day
    // after.
    for (const dbLoginGift_Player& progress : player.LoginGifts)
        if (const auto* days = Find(schedules, progress.LGF_Group);
            days && !days->begin()->second.Loop() && !Find(*days, progress.LGP_Day + 1) && !HasGiftOfToday(progress, request.Now))
            schedules.erase(progress.LGF_Group);
    return schedules;
}

// The calendars that had a gift for this visit: each shows itself once a day.
LoginGifts GiveLoginGifts(Request& request, Player& player) {
    LoginGifts given;
    for (const auto& [group, days] : GiftSchedules(request, player)) {
        dbLoginGift_Player* progress = FindBy(player.LoginGifts, &dbLoginGift_Player::LGF_Group, group);
        if (!progress) progress = &player.LoginGifts.emplace_back(dbLoginGift_Player{.PLY_ID = player.ID(), .LGF_Group = group});
        // Keeps a second log-in on the same day from giving the gift again.
        if (HasGiftOfToday(*progress, request.Now)) continue;
        // Progress at 7 in a looping calendar of seven days finds no day 8 and takes the first
        // entry. One that doesn't loop gives nothing.
        const dbLoginGift* gift = Find(days, progress->LGP_Day + 1);
        if (!gift && days.begin()->second.Loop()) gift = &days.begin()->second;
        if (!gift) continue;
        // Stores the gift's own day instead of adding one, so a calendar that starts over also
        // starts its count over.
        progress->LGP_Day = gift->LGF_Day;
        progress->LGP_LastUpdate = request.Now;
        const dbMonthCard* card = ActiveMonthCard(request.Content, player, request.Now);
        // The scale never falls below 1, so a card can't shrink a gift. With a scale of 2, an item
        // of 50 becomes 100.
        const int scale = gift->MonthCardScale() && card ? std::max(card->MHC_LoginBonusScale, 1) : 1;
        // A copy, because the calendar is shared content and must keep its plain amounts for the
        // next player.
        std::vector<NetworkItem> items = gift->LGF_Attactment;
        for (NetworkItem& item : items) item.Amount *= scale;
        Grant(request, player, items);
        given[group] = days;
    }
    return given;
}

// Three offers of each group, new every day.
void DrawRandomShop(Request& request, Player& player) {
    constexpr int offersOfAGroup = 3;
    dbShopRandomItem_Player& shop = player.RandomShop;
    // An id above 0 means a shop has been drawn before; it stays as it is for the rest of the
    // server's day.
    if (shop.PLY_SRY_ID > 0 && ServerDay(shop.SRY_DateTime).Date() == ServerDay(request.Now).Date()) return;
    // Replaces the whole shop, so the offers of the day before disappear along with the old date.
    shop = {.PLY_SRY_ID = ++player.LastID, .PLY_ID = player.ID(), .SRS_ID_Array = {1, 2}, .SRY_DateTime = request.Now};
    for (int group : shop.SRS_ID_Array) {
        std::vector<dbShopRandomItemProportion> offers;
        for (const dbShopRandomItemProportion& offer : request.Content.RandomShop)
            if (offer.SRP_GroupID == group) offers.push_back(offer);
        // A drawn offer leaves the list, so none appears twice. A group with only two offers gives
        // two.
        for (int i = 0; i < offersOfAGroup && !offers.empty(); ++i) {
            const auto drawn = offers.begin() + request.Random().Next(0, static_cast<int>(offers.size()));
            shop.ShopItemList.push_back(*drawn);
            offers.erase(drawn);
        }
    }
}

void DeliverMails(Request& request, Player& player, DateTime lastVisit) {
    const DateTime aWeekHere = player.Login.PLY_RegisterDate + kFirstWeek;
    for (const dbMasterMail& mail : request.Content.Mails) {
        if (std::ranges::count(request.Content.Rules.LettersAfterAWeek, mail.MMA_MAIL_ID)) {
            // True only for the visit that crosses the seventh day. Last seen on day 5 and back on
            // day 8, the player gets the letter; on the following visit lastVisit is already past
            // the mark.
            if (lastVisit < aWeekHere && aWeekHere <= request.Now)
                AddMail(player, dbplayermail::FromMasterMail(player.ID(), mail, request.Now));
            continue;
        }
        // The highest id delivered so far marks what the player has. The list therefore has to
        // rise by id: a lower id after a higher one would be passed over.
        if (mail.MMA_MAIL_ID <= player.Info.PLY_LastFetchMasterMailId) continue;
        if (request.Now < mail.MMA_MailStartDate || request.Now >= mail.MMA_MailExpireDate) continue;
        AddMail(player, dbplayermail::FromMasterMail(player.ID(), mail, request.Now));
        player.Info.PLY_LastFetchMasterMailId = mail.MMA_MAIL_ID;
    }
    std::erase_if(player.Mails, [&](const dbplayermail& mail) { return mail.PMA_MailExpireDate < request.Now; });
}

LoginGifts BeginVisit(Request& request, Player& player) {
    dbLoginInfo& login = player.Login;
    // Copied before the log-in date is overwritten below, since DeliverMails needs the time of the
    // visit before this one.
    const DateTime lastVisit = login.PLY_LastLoginDate;
    // Counts changes of the server's date and not spans of 24 hours: from 23:50 to 00:10 is one
    // day.
    const int64_t days = ServerDay(request.Now).Ticks / TimeSpan::kTicksPerDay - ServerDay(lastVisit).Ticks / TimeSpan::kTicksPerDay;
    if (days != 0) {
        ++login.PLY_TotalLoginDay;
        login.PLY_TodayLoginCount = 0;
        // Exactly one day later the streak grows; after a longer gap it starts again at 1. A
        // second visit on the same day leaves it alone.
        login.PLY_ConsecutiveLogin = days == 1 ? login.PLY_ConsecutiveLogin + 1 : 1;
        if (const dbMonthCard* card = ActiveMonthCard(request.Content, player, request.Now)) Grant(request, player, card->MHC_DailyGifts);
    }
    ++login.PLY_TodayLoginCount;
    login.PLY_LastLoginDate = request.Now;
    player.LastClockSync = request.Now;
    LimitRefill(request.Content, player, request.Now);
    LoginGifts given = GiveLoginGifts(request, player);
    DrawRandomShop(request, player);
    DeliverMails(request, player, lastVisit);
    return given;
}

// ---- the operations ----

Reply Register(Request& request) {
    // A name that looks like its own form on the wire comes encoded twice.
    const auto asked = request.As<CreatePlayerRequest>();
    Player& player = Enrol(request, CheckName(TryUTF8Decode(asked.Name, asked.Name)));
    NoteDevice(player, asked.Device);
    // The answer holds no session; the device gets one when it logs in with this password.
    return RegisterReplyObj::Write({LoginFor(player, NewPassword(player))}, {player.Info});
}

std::vector<dbLoginPlatformInfo> PlatformsOf(const Player& player) {
    std::vector<dbLoginPlatformInfo> platforms;
    for (const SocialBinding& binding : player.Socials) platforms.push_back(binding.Platform);
    return platforms;
}

Reply LogIn(Request& request) {
    Player& player = request.Own();
    NoteDevice(player, request.As<DeviceDetails>());
    // Comes before the answer is built, which copies the day counts, gift progress and shop as
    // this visit leaves them.
    const LoginGifts gifts = BeginVisit(request, player);
    return LoginActionReplyObj::Write(
        {.logininfo = LoginFor(player, request.Message.PLY_Password, NewSession(player)),
         .platforms = PlatformsOf(player),
         .playerInfo = player.Info},
        {.LoginGiftSchedule = gifts, .player_currentlogingift = MapBy(player.LoginGifts, &dbLoginGift_Player::LGF_Group)},
        {.ShopRandomItem = player.RandomShop});
}

Reply SyncClock(Request& request) {
    request.Own().LastClockSync = request.Now;
    // Whole seconds since the start of 2021: one day after it the answer is 86400.
    return Field((request.Now - DateTime::FromCivil(2021, 1, 1)).Ticks / TimeSpan::kTicksPerSecond);
}

// Only a platform's account that was bound here leads to a player.
Player* FindSocial(Request& request, SocialPlatformEnum platform, std::string_view socialID) {
    // Looks through every player until the platform and the id both match; null means that nobody
    // has bound the account.
    for (const auto& [id, seat] : request.Everybody())
        for (const SocialBinding& binding : seat.Player.Socials)
            if (binding.Platform.PLY_SocialPlatform == platform && binding.SocialID == socialID) return &request.Other(id);
    return nullptr;
}

Reply LogInFromPlatform(Request& request) {
    const auto asked = request.As<GetLoginFromPlatformRequest>();
    Player* found = FindSocial(request, asked.Platform, asked.SocialID);
    Require(found, APIError::SocialIdNotExist);
    Player& player = request.BecomeOwn(found->ID());
    // A device that only asks whose account this is gets the record with an empty password, and no
    // older password is pushed out.
    if (!asked.LogsIn) return Field(LoginFor(player, ""));
    NoteDevice(player, asked.Device);
    return Field(LoginFor(player, NewPassword(player)));
}

Reply BindPlatform(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<BindPlatformRequest>();
    Require(!asked.SocialID.empty(), APIError::IncorrectData);
    // Looks at all players, the asking one included, so binding the same account twice fails as
    // well.
    Require(!FindSocial(request, asked.Platform, asked.SocialID), APIError::SocialIdAlreadyBind);
    // Each player has at most one account per platform. All checks stand before the first change,
    // so a refused request leaves nothing behind.
    for (const SocialBinding& binding : player.Socials)
        Require(binding.Platform.PLY_SocialPlatform != asked.Platform, APIError::SocialAlreadyBindOtherID);
    player.Socials.push_back({{.PLY_ID = player.ID(), .PLY_SocialPlatform = asked.Platform}, CheckLength(asked.SocialID)});
    return Field(player.Socials.back().Platform);
}

Reply UnbindPlatform(Request& request) {
    const int platform = request.Int(0);
    // Nothing bound to that platform is no error, so a repeated request succeeds too.
    std::erase_if(request.Own().Socials,
                  [&](const SocialBinding& binding) { return static_cast<int>(binding.Platform.PLY_SocialPlatform) == platform; });
    return {};
}

Reply SetUserPassword(Request& request) {
    Require(!request.Text(0).empty(), APIError::IncorrectUserPassword);
    request.Own().UserPassword = SecretProof::Of(request.Text(0));
    return {};
}

// Easy to type: no letter or digit that looks like another.
std::string NewCode() {
    constexpr std::string_view characters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    constexpr size_t length = 12;
    std::string code;
    // The set has 32 characters, which divides 256, so each is equally likely: byte 200 gives 200
    // % 32 = 8, the letter J. The cast is needed because a plain char may be negative.
    for (char byte : RandomBytes(length)) code += characters[static_cast<unsigned char>(byte) % characters.size()];
    return code;
}

// A code is typed by hand: small letters and blanks around it are no mistake.
std::string TypedCode(std::string_view text) {
    std::string code(Trim(text));
    // Changes only a to z, whatever the locale: " ab3k " becomes "AB3K".
    for (char& letter : code)
        if (letter >= 'a' && letter <= 'z') letter = static_cast<char>(letter - 'a' + 'A');
    return code;
}

Reply NewTransferCode(Request& request) {
    constexpr int daysValid = 30;
    Player& player = request.Own();
    // Overwrites the code before it, which stops working at once, as a player holds just one.
    player.TransferCode =
        dbTransferCode{.TransferCode = NewCode(), .PLY_ID = player.ID(), .ExpireDate = request.Now + TimeSpan::FromDays(daysValid)};
    return Field(*player.TransferCode);
}

Reply GetTransferCode(Request& request) {
    const std::optional<dbTransferCode>& code = request.Own().TransferCode;
    // Asking again returns the same code as long as it is unused and still valid; otherwise a new
    // one is made.
    return code && code->Used == 0 && code->ExpireDate > request.Now ? Field(*code) : NewTransferCode(request);
}

// The account moves: the devices that had it lose it. Until somebody has logged in with what the code gave, it can be used again,
// as its answer may have been lost. Some codes are for prepared players.
Reply UseTransferCode(Request& request) {
    const auto asked = request.As<UseTransferCodeRequest>();
    const std::string typed = TypedCode(asked.Code);
    for (const auto& [id, seat] : request.Everybody()) {
        const std::optional<dbTransferCode>& code = seat.Player.TransferCode;
        if (!code || code->TransferCode != typed || code->ExpireDate <= request.Now) continue;
        // A used code is spent once a session exists. The session was cleared when the code was
        // used, so an empty one means that nobody has logged in since.
        if (code->Used != 0 && !seat.Player.Session.empty()) continue;
        Player& player = request.BecomeOwn(id);
        player.TransferCode->Used = 1;
        player.TransferCode->UseTime = request.Now;
        // All three ways in are cleared before the new password is made. Left in place,
        // LastPassword or the session would still admit an old device.
        player.Passwords.clear();
        player.LastPassword.reset();
        player.Session.clear();
        NoteDevice(player, asked.Device);
        return Field(LoginFor(player, NewPassword(player)));
    }
    // Reached when no player's code fits. PreparePlayer must then have given the request its own
    // player, which the next lines use.
    Require(PreparePlayer(request, typed), APIError::TransferCodeNotExist);
    NoteDevice(request.Own(), asked.Device);
    return Field(LoginFor(request.Own(), NewPassword(request.Own())));
}

Reply ChangeName(Request& request) {
    const std::string name = request.Name(0);
    request.Own().Info.PLY_Name = name;
    return Field(UTF8Encode(name));
}

// The password that the device has stays good until it shows the new one: it may never hear the answer. A code that somebody has
// noted would let him in again.
Reply LogOutOtherDevices(Request& request) {
    Player& player = request.Own();
    // Kept apart from the list, so clearing the list shuts out the other devices but not this one.
    player.LastPassword = SecretProof::Of(request.Message.PLY_Password);
    player.Passwords.clear();
    player.TransferCode.reset();
    return Field(NewPassword(player));
}

// The single-play step stands in the last three digits, the guild's above them; a step only ever rises.
Reply CompleteTutorialStep(Request& request) {
    constexpr int singlePlay = 1000;
    const struct {
        int step;
        TutorialAction action;
        NetworkItem item;
    } gifts[] = {
        {2, TutorialAction::AddTutorialItem, {NetworkItemEnum::Item, TutorialStepManager::TutorialFreeItemID, 1}},
        {4, TutorialAction::TutorialGacha, {NetworkItemEnum::Item, TutorialStepManager::TutorialGachaItemID, 1}},
    };
    Player& player = request.Own();
    int& value = player.Info.PLY_TUTO_STEP;
    const int step = request.Int(0), current = value % singlePlay;
    // A step already passed, or one too large for the three digits, changes nothing and answers
    // with the present value. A repeated request therefore brings no second gift.
    if (step >= singlePlay || step <= current) return Complete_Tutorial_Step_ReplyObj::Write({value});
    // Adding the difference leaves the guild's digits alone: 3002 with step 4 becomes 3004.
    value += step - current;
    for (const auto& gift : gifts) {
        // Only the step reached counts: going from 1 straight to 4 brings the gift of 4 and not
        // that of 2.
        if (gift.step != step) continue;
        Grant(request, player, {gift.item});
        return Complete_Tutorial_Step_ReplyObj::Write({value, gift.action, gift.item});
    }
    return Complete_Tutorial_Step_ReplyObj::Write({value});
}

Reply GetDailyData(Request& request) {
    const ServerContent& content = request.Content;
    const Player& player = request.Own();
    return GetOtherData_DailyReplyObj::Write({.itemDatas = content.In(request.Message.Language).Items,
                                              .AdsSetting = content.Adverts,
                                              .PlayerAdsDaily = player.Adverts,
                                              .MonthCard = content.MonthCards,
                                              .LastActivePlayerMonthCard = player.MonthCard});
}

Reply RedeemPromoCode(Request& request) {
    Player& player = request.Own();
    // Text that isn't valid Base64 becomes an empty code and goes through the same search as any
    // other.
    const std::string code = TypedCode(FromBase64(request.Text(0)).value_or(""));
    const auto found = std::ranges::find(request.Content.PromoCodes, code, &PromoCode::Code);
    Require(found != request.Content.PromoCodes.end(), APIError::PromoCodeCampaignNotExistORExpiry);
    Require(std::ranges::find(player.PromoCodes, code) == player.PromoCodes.end(), APIError::PromoCodeSameGroupUsed);
    // Noted before the gift goes out, so each player can redeem a code once.
    player.PromoCodes.push_back(code);
    AddGiftMail(player, GiftText::Gift, found->Items, request.Now);
    // Answers with the last mail in the list, which relies on AddGiftMail adding at the end.
    return Field(player.Mails.back());
}

// The scope has to cover what a handler touches. Those that create a player, search all players or
// switch to another one are marked ChangesAll. A handler that begins to look at other players
// needs its row changed too.
constexpr Operation kOperations[] = {
    {F::Get_Config, Scope::ReadsOwn, [](Request& r) { return Field(r.Content.Configuration); }, Access::Anyone},
    {F::GetServerBusyNotice, Scope::ReadsOwn, [](Request& r) { return Field(r.Content.ReadNotice().Words); }, Access::Anyone},
    {F::SyncClock, Scope::ChangesOwn, SyncClock, Access::Session, Memory::None},
    {F::CreatePlayer, Scope::ChangesAll, Register, Access::Anyone},
    {F::Login, Scope::ChangesOwn, LogIn, Access::Password},
    {F::GetLoginFromPlatform, Scope::ChangesAll, LogInFromPlatform, Access::Anyone},
    {F::BindPlatform, Scope::ChangesAll, BindPlatform},
    {F::UnBindPlatform, Scope::ChangesOwn, UnbindPlatform},
    {F::SetUserPassword, Scope::ChangesOwn, SetUserPassword},
    {F::GetTransferCode, Scope::ChangesOwn, GetTransferCode},
    {F::NewTransferCode, Scope::ChangesOwn, NewTransferCode},
    {F::UseTransferCodeGetLogin, Scope::ChangesAll, UseTransferCode, Access::Anyone},
    {F::ChangeName, Scope::ChangesOwn, ChangeName},
    {F::GetLoginGiftDictionary, Scope::ReadsOwn,
     [](Request& r) -> Reply {
         // Shows the same calendars as a log-in but gives nothing, which fits a scope that only
         // reads.
         return GetLoginGiftDictionary_ReplyObj::Write(
             {GiftSchedules(r, r.Own()), MapBy(r.Own().LoginGifts, &dbLoginGift_Player::LGF_Group)});
     }},
    {F::LogoutOtherDevices, Scope::ChangesOwn, LogOutOtherDevices},
    {F::Complete_Tutorial_Step, Scope::ChangesOwn, CompleteTutorialStep},
    {F::GetOtherData_Daily, Scope::ReadsOwn, GetDailyData},
    {F::RedeemPromoCode, Scope::ChangesOwn, RedeemPromoCode},
};

}  // namespace

// Expects a name that has been checked already, as Register does with CheckName, and stores it
// unchanged.
Player& Enrol(Request& request, std::string name) {
    Player& player = request.NewPlayer();
    player.Info.PLY_Name = std::move(name);
    // One moment serves for all three dates. The first week of gifts and letters is counted from
    // the registration date.
    player.Info.PLY_FullStaminaTime = player.Login.PLY_RegisterDate = player.Today = request.Now;
    Grant(request, player, request.Content.Rules.NewPlayerItems);
    InviteNewcomer(request);
    return player;
}

// The table has static storage, so the span stays valid for the whole run.
std::span<const Operation> AccountOperations() { return kOperations; }

}  // namespace sorvane::localserver
