/*
 * Describes the configuration records for JSON, checks version gates and picks the port for a
 * request. For ports the order of calls matters: PortString has to be filled before Init turns it
 * into ranges, and GetPortByFunc needs those ranges. PortFail then counts a failure for the
 * request's class, and the next GetPortByFunc for that class reads the count and moves on. The
 * numbers of PortClass tie these steps together, as they are both the keys of PortFailCount and
 * the places in the list of ranges.
 */
#include "server/records/ConfigRecords.h"

#include <charconv>
#include <vector>

#include "foundation/Log.h"
#include "foundation/StringExtension.h"
#include "model/APIRequestFunc.h"

namespace sorvane {

// The short names are the whole link between the JSON form and the members, so a changed or
// swapped one fills the wrong setting without an error. Take care around the stamina limits: "x"
// is MaxNaturalStaminaValue, "w" is its limit, and "y" isn't used.
const RecordInfo& RecordOf(const dbConfigGame*) {
    using R = dbConfigGame;
    static const RecordInfo info = Record<R>(  //
        "dbConfigGame",                        //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"a", &R::MinIOSVersion},
         {"b", &R::MinAndroidVersion},
         {"c", &R::DataVersion},
         {"d", &R::LogicVersion},
         {"e", &R::MaxPlayerLevel},
         {"f", &R::MaxCardLevel},
         {"g", &R::MaxGoldValue},
         {"h", &R::MaxCoinValue},
         {"i", &R::AccTransferOnOff},
         {"j", &R::AndroidPromoCodeEnable},
         {"k", &R::IosPromoCodeEnable},
         Member("ServerBusyFlag", &R::ServerBusyFlag).NotInJson(),
         {"l", &R::PlayerCharacterSlotLimit_Init},
         {"m", &R::PlayerCharacterSlotLimit_Max},
         {"n", &R::PlayerCharacterSaveSlotLimit_Init},
         {"o", &R::PlayerCharacterSaveSlotLimit_Max},
         {"p", &R::ConnectionTimeOut},
         {"q", &R::MaxDailyAdsCount},
         {"r", &R::MaxReceiveFSI_DailyRewardStamina},
         {"s", &R::FSI_DailyRewardStamina},
         {"sb", &R::FSI_DailyRewardStamina_Battle},
         {"t", &R::PlayerMaxDailyBattleHelperCount},
         {"u", &R::FriendShipDailyBattleHelperCount},
         {"v", &R::MaxBattleHelperCountInSameGame},
         {"x", &R::MaxNaturalStaminaValue},
         {"w", &R::MaxNaturalStaminaValueLimit},
         {"z", &R::MaxStaminaValue},
         {"1", &R::StaminaRecoverPeriod},
         {"2", &R::StaminaPerUnlockCharacterGrade},
         {"3", &R::GoldPerCharacterChip},
         {"4", &R::ExpandPlayerCharacterSlotItemId},
         {"5", &R::HomePageDisplayRandomList},
         {"6", &R::ActionEventRefershStamina},
         {"7", &R::GoldPerStamina},
         {"8", &R::DailyAdsTotalCountLimit},
         {"9", &R::VideoReward_Gold},
         {"A1", &R::ExpandPlayerCharacterSlotCount},
         {"A2", &R::GameValues_ElapseDayBlocker},
         {"A3", &R::FriendShipList_InitCount}});
    return info;
}

const RecordInfo& RecordOf(const dbConfigServer*) {
    using R = dbConfigServer;
    // Port and PortFailCount are not described, since they are worked out on this side: Init fills
    // the first from PortString and PortFail the second.
    static const RecordInfo info =
        Record<R>("dbConfigServer",
                  {Member("AutoID", &R::AutoID).NotInJson(), {"ServerRedirect", &R::ServerRedirect}, {"PortString", &R::PortString}});
    return info;
}

const RecordInfo& RecordOf(const dbServerBusyNotice*) {
    using R = dbServerBusyNotice;
    static const RecordInfo info =
        Record<R>("dbServerBusyNotice",
                  {{"AutoId", &R::AutoId}, {"Title", &R::Title}, {"Body", &R::Body}, Member("DateTime", &R::DateTime).NotInJson()});
    return info;
}

// Turns a gate into the text that versions are compared with. 10203 gives "1.0203"; trailing zeros
// drop out, so 11000 gives "1.1" and 10000 gives "1".
std::string dbConfigGame::GateText(int gate) {
    // At most seven digits: what a single-precision number holds for certain.
    char text[32];
    // to_chars writes no terminating zero, so the string is built from the start of the buffer and
    // the end pointer that it returns.
    return {text, std::to_chars(text, text + sizeof text, gate * 0.0001f, std::chars_format::general, 7).ptr};
}

// The gate itself still counts as enabled, and both sides compare as texts. Beyond the gate only
// an internal test build gets through, and the log line appears just when that flag changes the
// answer.
bool dbConfigGame::IsPromoCodeEnable(std::string_view applicationVersion, bool isInternalTest) const {
    std::string gate = GateText(AndroidPromoCodeEnable);
    if (applicationVersion <= gate) return true;
    if (isInternalTest)
        LogInfo("[Promo code] internal test override enabling [exclude " + gate + " / current " + std::string(applicationVersion) + "] ");
    return isInternalTest;
}

namespace {

// The classes of requests, by the number under which their failures are counted.
enum PortClass { Nomal, IAP, CSV, Breed, OldVersion };

// A request that isn't listed is a normal one, so a new request of another class has to be added
// here to use that class's ports and failure count.
PortClass ClassOf(APIRequestFunc func) {
    switch (func) {
        case APIRequestFunc::RedeemInAppProduct_Apple:
        case APIRequestFunc::GetInAppProductBuyStatus:
        case APIRequestFunc::RedeemInAppProduct_Google:
        case APIRequestFunc::ReClaimInAppProduct: return IAP;
        case APIRequestFunc::GetCSVRaw_LoginCheckVersion:
        case APIRequestFunc::GetCSVRaw_General:
        case APIRequestFunc::GetCSVRaw_CheckVersion_Character:
        case APIRequestFunc::GetCSVRaw_Character: return CSV;
        case APIRequestFunc::UpdateCharacterAction_Breed:
        case APIRequestFunc::CharacterBreedFail_Continue:
        case APIRequestFunc::CharacterBreedEnd:
        case APIRequestFunc::CharacterBreedFail:
        case APIRequestFunc::UpdateCharacterBattleEnd_Breed:
        case APIRequestFunc::UpdateCharacterAction_Breed_RefreshEvent:
        case APIRequestFunc::UpdateCharacterAction_Breed_RefreshEventSelection:
        case APIRequestFunc::UpdateCharacterAction_Breed_RestartBattle:
        case APIRequestFunc::UseItem_Breed: return Breed;
        case APIRequestFunc::UpdateCharacterAction_Breed_OldLogic:
        case APIRequestFunc::UpdateCharacterBattleEnd_Breed_OldLogic:
        case APIRequestFunc::UpdateCharacterAction_Breed_RefreshEvent_OldLogic:
        case APIRequestFunc::UpdateCharacterAction_Breed_RefreshEventSelection_OldLogic:
        case APIRequestFunc::UpdateCharacterAction_Breed_RestartBattle_OldLogic:
        case APIRequestFunc::UseItem_Breed_OldLogic: return OldVersion;
        default: return Nomal;
    }
}

}  // namespace

// Port is assigned only after the whole text has been read, so a false result leaves the former
// ranges in place.
bool dbConfigServer::Init(int sort) {
    std::vector<Range> ranges;
    for (std::string_view entry : StringExtension::SplitAt(PortString, ';')) {
        Range& range = ranges.emplace_back();
        // An empty entry keeps its place as the range 0-0, so that the entries after it still meet
        // their own class. Having no ports, it makes GetPortByFunc send the purchase, table and
        // raising classes to the normal range.
        if (entry.empty()) continue;
        const std::vector<std::string_view> ends = StringExtension::SplitAt(entry, '-');
        if (ends.size() < 2) return false;
        range = {ParseInt(ends[0]).value_or(0), ParseInt(ends[1]).value_or(0)};
    }
    // With "5100-5105;5200-5202" the places 0 and 1 have ranges of their own, and 2 to 4 take
    // 5100-5105.
    auto at = [&](size_t i) { return ranges[i < ranges.size() ? i : 0]; };
    Port = {at(0), at(1), at(2), at(3), at(4), sort};
    return true;
}

// Starts at this client's place in the range and moves one port on with each failure, wrapping at
// the end. For 5100-5105, ServerSort 3 and 4 failures, the span is 5 and (4 + 3) % 5 is 2, which
// gives port 5102.
int dbConfigServer::GetPortByFunc(APIRequestFunc func) const {
    // Has to stay in the order of PortClass, whose values index it.
    const Range ranges[] = {Port.NomalPort, Port.IAPPort, Port.CSVPort, Port.BreedPort, Port.OldVersionPort};
    auto failsOf = [&](int portClass) -> int64_t {
        const int* count = Find(PortFailCount, portClass);
        return count ? *count : 0;
    };
    // Widened before the subtraction, so that the difference can't overflow an int.
    auto spanOf = [&](int portClass) { return int64_t{ranges[portClass].high} - ranges[portClass].low; };
    PortClass used = ClassOf(func);
    // Once every port of a class has failed, its requests go to the normal ones.
    if (used != OldVersion && failsOf(used) >= spanOf(used)) used = Nomal;
    // Taken again because the class may just have become the normal one, whose own span and
    // failures then decide. Old logic never changes over; like the normal class it goes round its
    // own range. A span of zero would make the remainder undefined, hence the check below.
    int64_t span = spanOf(used);
    return ranges[used].low + (span == 0 ? 0 : static_cast<int>((failsOf(used) + Port.ServerSort) % span));
}

void dbConfigServer::PortFail(APIRequestFunc func) { ++PortFailCount[ClassOf(func)]; }

}  // namespace sorvane
