/*
 * Creates and checks secrets by salted key derivation, and describes the stored types field by
 * field. A proof keeps only the salt and the derived hash, so a secret is checked by deriving
 * again and comparing. Each RecordOf overload is chosen by the type of its pointer alone; the
 * pointer is unnamed and never read. The description is built on the first call and shared from
 * then on, and the language makes that first call safe among threads.
 */
#include "localserver/Player.h"

#include "foundation/Base64.h"
#include "foundation/Crypto.h"

namespace sorvane::localserver {

namespace {

// Neither this count nor the hash length is stored with a proof, so changing one makes every proof
// already kept stop fitting.
constexpr int kIterations = 20'000;
// The salt's length may change freely, since each proof carries its own salt.
constexpr size_t kSaltLength = 16, kHashLength = 20;

// Takes the salt as raw bytes, not as Base64. Both Of and Fits go through here, which keeps the
// two derivations alike.
std::string HashOf(std::string_view secret, std::string_view salt) { return ToBase64(DeriveKey(secret, salt, kIterations, kHashLength)); }

}  // namespace

std::string NewSecret() {
    // Base64 turns three bytes into four characters, so 18 bytes give exactly 24 and need no
    // padding.
    constexpr size_t length = 18;  // no "=" at the end
    return ToBase64(RandomBytes(length));
}

SecretProof SecretProof::Of(std::string_view secret) {
    // A fresh salt each time, so two proofs of one secret differ. Comparing proofs with ==
    // therefore doesn't tell whether their secrets are equal; Fits does.
    const std::string salt = RandomBytes(kSaltLength);
    return {ToBase64(salt), HashOf(secret, salt)};
}

// Salt is decoded first, because Of derived from the raw bytes. Each call costs a full derivation,
// which adds up when a secret is tried against several proofs, such as one for each device.
bool SecretProof::Fits(std::string_view secret) const { return HashOf(secret, FromBase64(Salt).value_or("")) == Hash; }

const RecordInfo& RecordOf(const SecretProof*) {
    using R = SecretProof;
    // The quoted names are independent of the members: renaming a member leaves the name in the
    // record as it was, and changing a quoted name changes the record.
    static const RecordInfo info = Record<R>("SecretProof", {{"Salt", &R::Salt}, {"Hash", &R::Hash}});
    return info;
}

const RecordInfo& RecordOf(const SocialBinding*) {
    using R = SocialBinding;
    static const RecordInfo info = Record<R>("SocialBinding", {{"Platform", &R::Platform}, {"SocialID", &R::SocialID}});
    return info;
}

const RecordInfo& RecordOf(const PurchaseCount*) {
    using R = PurchaseCount;
    // Only the entry's id is held, not the entry itself, so its price or contents have to be
    // looked up elsewhere.
    static const RecordInfo info = Record<R>("PurchaseCount", {{"SHP_ID", &R::SHP_ID}, {"Count", &R::Count}, {"Last", &R::Last}});
    return info;
}

const RecordInfo& RecordOf(const Purchase*) {
    using R = Purchase;
    // Buy is a whole record of its own, nested here beside the session's text.
    static const RecordInfo info = Record<R>("Purchase", {{"Buy", &R::Buy}, {"Session", &R::Session}});
    return info;
}

const RecordInfo& RecordOf(const GuildBattle*) {
    using R = GuildBattle;
    // The stage is referred to by its owner and its numbers, with no copy of it. IsOfToday has to
    // be kept too, because the same numbers can mean a stage of today or one of yesterday.
    static const RecordInfo info =
        Record<R>("GuildBattle",
                  {{"Owner", &R::Owner}, {"STE_ID", &R::STE_ID}, {"STE_StageIndex", &R::STE_StageIndex}, {"IsOfToday", &R::IsOfToday}});
    return info;
}

const RecordInfo& RecordOf(const Player*) {
    using R = Player;
    // Lists every data member of Player. A new member must be added here as well: the compiler
    // doesn't notice if it is left out, and the record would then know nothing of it. The counters
    // LastCharacterID and LastID belong here as much as the lists do, since new ids are counted on
    // from them and would repeat if they began at 0 again.
    static const RecordInfo info = Record<R>("Player", {
                                                           {"Resident", &R::Resident},
                                                           {"Info", &R::Info},
                                                           {"Login", &R::Login},
                                                           {"Passwords", &R::Passwords},
                                                           {"LastPassword", &R::LastPassword},
                                                           {"UserPassword", &R::UserPassword},
                                                           {"Session", &R::Session},
                                                           {"Socials", &R::Socials},
                                                           {"TransferCode", &R::TransferCode},
                                                           {"Today", &R::Today},
                                                           {"LastClockSync", &R::LastClockSync},
                                                           {"LastCharacterID", &R::LastCharacterID},
                                                           {"LastID", &R::LastID},
                                                           {"Characters", &R::Characters},
                                                           {"UnlockedCharacters", &R::UnlockedCharacters},
                                                           {"UnlockedTalents", &R::UnlockedTalents},
                                                           {"Items", &R::Items},
                                                           {"Mails", &R::Mails},
                                                           {"Friendships", &R::Friendships},
                                                           {"CompletedGuides", &R::CompletedGuides},
                                                           {"NPCs", &R::NPCs},
                                                           {"MartialArts", &R::MartialArts},
                                                           {"Events", &R::Events},
                                                           {"Endings", &R::Endings},
                                                           {"LoginGifts", &R::LoginGifts},
                                                           {"RandomShop", &R::RandomShop},
                                                           {"PurchaseCounts", &R::PurchaseCounts},
                                                           {"ShopEvents", &R::ShopEvents},
                                                           {"Purchases", &R::Purchases},
                                                           {"PromoCodes", &R::PromoCodes},
                                                           {"Adverts", &R::Adverts},
                                                           {"MonthCard", &R::MonthCard},
                                                           {"Sect", &R::Sect},
                                                           {"SectDepartments", &R::SectDepartments},
                                                           {"SectChallenges", &R::SectChallenges},
                                                           {"SectTraining", &R::SectTraining},
                                                           {"SectEvents", &R::SectEvents},
                                                           {"SectStages", &R::SectStages},
                                                           {"SectStagesOfYesterday", &R::SectStagesOfYesterday},
                                                           {"SectBattle", &R::SectBattle},
                                                           {"SectRequest", &R::SectRequest},
                                                           {"SectRequestsSent", &R::SectRequestsSent},
                                                           {"SectRequestsReceived", &R::SectRequestsReceived},
                                                           {"SectExchanges", &R::SectExchanges},
                                                       });
    return info;
}

}  // namespace sorvane::localserver
