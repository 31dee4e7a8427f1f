/*
 * Maps the guild mode's records to named fields and does the arithmetic on a guild's balances and
 * a department's work times. Each RecordOf overload is chosen by its pointer's type alone; the
 * pointer has no name and is not read, so a null one serves. The overload hands back a table
 * pairing a name in the record with a member of the struct. Balances go through the Add and
 * Consume methods, which keep the amount held apart from the amounts ever earned. The work of
 * characters is kept as one text, which AppendData extends and GuildStarActionData reads back.
 */
#include "server/records/SectRecords.h"

#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "foundation/Json.h"
#include "foundation/Rounding.h"
#include "foundation/StringExtension.h"
#include "server/records/TextForms.h"

namespace sorvane {

namespace {

// The stages of an event stand in its record as a JSON text.
const TextForm& StagesForm() {
    using Stages = std::vector<StageDetail>;
    // Writer first, then reader. Both get the member as a bare void pointer and cast it without a
    // check, so this form may be attached only to a member of type std::vector<StageDetail>.
    static const TextForm form{
        [](const void* stages) { return ToJson(*static_cast<const Stages*>(stages)); },
        [](std::optional<std::string_view> text, void* stages) {
            *static_cast<Stages*>(stages) = FromJson<Stages>(text.value_or("")).value_or(Stages{});
            // The reader reports success for a missing or unreadable text too. The list is then
            // empty, and whatever stages it held before are gone.
            return true;
        },
    };
    return form;
}

}  // namespace

// The name alone passes through NameForm; the other members use the default form for their type.
const RecordInfo& RecordOf(const dbSectPlayer*) {
    using R = dbSectPlayer;
    // Built on the first call and kept until the program ends, so callers may hold on to the
    // reference. The strings are the names used in the record: a member can be renamed by changing
    // its pointer here, but changing a string changes the record itself.
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayer",                        //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         Member("SEC_Name", &R::SEC_Name).As<NameForm>(),
         {"SEC_Coin", &R::SEC_Coin},
         {"SEC_CoinLimit", &R::SEC_CoinLimit},
         {"SEC_Soul", &R::SEC_Soul},
         {"SEC_PowerPoint", &R::SEC_PowerPoint},
         {"SEC_RankingPowerPoint", &R::SEC_RankingPowerPoint},
         {"SEC_LastRankingPointUpdateTime", &R::SEC_LastRankingPointUpdateTime},
         {"SEC_Status", &R::SEC_Status},
         {"SEC_BuildSlotCount", &R::SEC_BuildSlotCount},
         {"SEC_TotalCoin", &R::SEC_TotalCoin},
         {"SEC_TotalSoul", &R::SEC_TotalSoul},
         {"SEC_TotalPowerPoint", &R::SEC_TotalPowerPoint}});
    return info;
}

// These keys are mostly single letters, so they must be matched to members by this table. AutoId
// stays out of the JSON. IS_BuildingFree is a method, not a field: its value is worked out from
// SPD_BuildingFreeTime, and there is no member of its own to read it into.
const RecordInfo& RecordOf(const dbSectPlayerDepartment*) {
    using R = dbSectPlayerDepartment;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerDepartment",              //
        {Member("AutoId", &R::AutoId).NotInJson(),
         {"P", &R::PLY_ID},
         {"I", &R::SPD_ID},
         {"T", &R::SPD_Type},
         {"L", &R::SPD_Level},
         {"B", &R::SPD_BuildingFreeTime},
         {"A", &R::SPD_LastActionTime},
         {"C", &R::SPD_ActionCustomData},
         {"IS_BuildingFree", &R::IS_BuildingFree}});
    return info;
}

// Stages sit in two lists: in dbSectEvent, where StagesForm turns the list into a text, and in
// dbSectEventStages, where the list has the default form. A change to these names touches both.
const RecordInfo& RecordOf(const StageDetail*) {
    using R = StageDetail;
    static const RecordInfo info = Record<R>(  //
        "StageDetail",                         //
        {{"ID", &R::ID},
         {"StageIndex", &R::StageIndex},
         {"EnemyID", &R::EnemyID},
         {"bg", &R::bg},
         {"rewards", &R::rewards},
         {"stagesetting", &R::stagesetting},
         {"Point", &R::Point}});
    return info;
}

// The stages' key is STE_StageDetail while the member is STE_StageDetailObj. Without StagesForm
// the list would be written as a plain nested value instead of a text.
const RecordInfo& RecordOf(const dbSectEvent*) {
    using R = dbSectEvent;
    static const RecordInfo info = Record<R>(  //
        "dbSectEvent",                         //
        {{"AutoId", &R::AutoId},
         {"STE_ID", &R::STE_ID},
         {"STE_Type", &R::STE_Type},
         Member("STE_StageDetail", &R::STE_StageDetailObj).As<StagesForm>(),
         {"STE_isDailyResetCharacterCoolDown", &R::STE_isDailyResetCharacterCoolDown},
         {"STE_CharacterCoolDown", &R::STE_CharacterCoolDown},
         {"STE_NewBreedCharacterCoolDown", &R::STE_NewBreedCharacterCoolDown},
         {"STE_FriendAssistanceDailyCount", &R::STE_FriendAssistanceDailyCount},
         {"STE_Title", &R::STE_Title},
         {"STE_Descrpition", &R::STE_Descrpition},
         {"STE_CompleteReward", &R::STE_CompleteReward},
         {"STE_StartTime", &R::STE_StartTime},
         {"STE_EndTime", &R::STE_EndTime}});
    return info;
}

const RecordInfo& RecordOf(const dbSectEventStages*) {
    using R = dbSectEventStages;
    static const RecordInfo info = Record<R>(
        "dbSectEventStages", {{"ID", &R::ID}, {"Title", &R::Title}, {"Description", &R::Description}, {"StageDetails", &R::StageDetails}});
    return info;
}

const RecordInfo& RecordOf(const dbSectPlayerEvent*) {
    using R = dbSectPlayerEvent;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerEvent",                   //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"STE_ID", &R::STE_ID},
         {"STE_Point", &R::STE_Point},
         {"STE_StageIndex", &R::STE_StageIndex},
         {"STE_CrrentBattle", &R::STE_CrrentBattle}});
    return info;
}

// STE_TotalDamage and STE_RemainHP are strings to this table. The JSON list inside the latter is
// neither parsed nor checked here; that is left to whoever uses it.
const RecordInfo& RecordOf(const dbSectPlayerStage*) {
    using R = dbSectPlayerStage;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerStage",                   //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"STE_ID", &R::STE_ID},
         {"STE_StageIndex", &R::STE_StageIndex},
         {"STE_TotalDamage", &R::STE_TotalDamage},
         {"STE_RemainHP", &R::STE_RemainHP},
         {"STE_Finished", &R::STE_Finished},
         {"STE_LastUpdate", &R::STE_LastUpdate},
         {"STE_PLYChallengeCount", &R::STE_PLYChallengeCount},
         {"STE_OthersChallengeCount", &R::STE_OthersChallengeCount}});
    return info;
}

// Two players appear here, PLY_ID and PLY_ID_BossOwner. The damage is a real list of numbers,
// unlike the string STE_TotalDamage in dbSectPlayerStage.
const RecordInfo& RecordOf(const dbSectPlayerAssistance*) {
    using R = dbSectPlayerAssistance;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerAssistance",              //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"PLY_ID_BossOwner", &R::PLY_ID_BossOwner},
         {"STE_ID", &R::STE_ID},
         {"STE_StageIndex", &R::STE_StageIndex},
         {"PSA_Damage", &R::PSA_Damage},
         {"PSA_Day", &R::PSA_Day},
         {"PSA_DateTime", &R::PSA_DateTime}});
    return info;
}

const RecordInfo& RecordOf(const dbSectPlayerFriendRequest*) {
    using R = dbSectPlayerFriendRequest;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerFriendRequest",           //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"PSR_Count", &R::PSR_Count},
         {"PSR_TotalCount", &R::PSR_TotalCount},
         {"PSR_LastUpdate", &R::PSR_LastUpdate}});
    return info;
}

// PSR_ResponeDateTime is optional, so a request without a response time can be told from one that
// holds a default DateTime.
const RecordInfo& RecordOf(const dbSectPlayerFriendRequestRecord*) {
    using R = dbSectPlayerFriendRequestRecord;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerFriendRequestRecord",     //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"PLY_ID_Friend", &R::PLY_ID_Friend},
         {"PSR_Day", &R::PSR_Day},
         {"STE_ID", &R::STE_ID},
         {"STE_StageIndex", &R::STE_StageIndex},
         {"PSR_DateTime", &R::PSR_DateTime},
         {"PSR_ResponeDateTime", &R::PSR_ResponeDateTime}});
    return info;
}

const RecordInfo& RecordOf(const dbSectPlayerCharacterChallenge*) {
    using R = dbSectPlayerCharacterChallenge;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerCharacterChallenge",      //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"PCR_CharacterID", &R::PCR_CharacterID},
         {"PCC_ChallengeCount", &R::PCC_ChallengeCount},
         {"PCC_TotalChallengeCount", &R::PCC_TotalChallengeCount},
         {"PCC_LastUpdateTime", &R::PCC_LastUpdateTime}});
    return info;
}

const RecordInfo& RecordOf(const dbSectPlayerCharacterPlus*) {
    using R = dbSectPlayerCharacterPlus;
    static const RecordInfo info = Record<R>(  //
        "dbSectPlayerCharacterPlus",           //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"SPC_Type", &R::SPC_Type},
         {"PCR_CharacterID", &R::PCR_CharacterID},
         {"SPC_Detail", &R::SPC_Detail},
         {"SPC_TotalPowerPoint", &R::SPC_TotalPowerPoint},
         {"SPC_PowerUpCount", &R::SPC_PowerUpCount},
         {"SPC_LastUpdateTime", &R::SPC_LastUpdateTime}});
    return info;
}

// The price is a single item, while the attachment is a list that may hold several or none.
const RecordInfo& RecordOf(const dbSectExchangeData*) {
    using R = dbSectExchangeData;
    static const RecordInfo info = Record<R>(  //
        "dbSectExchangeData",                  //
        {{"AutoId", &R::AutoId},
         {"SED_ID", &R::SED_ID},
         {"SED_NAME", &R::SED_NAME},
         {"SED_DESC", &R::SED_DESC},
         {"SED_TAG", &R::SED_TAG},
         {"SED_Attachment", &R::SED_Attachment},
         {"SED_Price", &R::SED_Price},
         {"LIMIT_PERIOD", &R::LIMIT_PERIOD},
         {"LIMIT_VAL", &R::LIMIT_VAL},
         {"SED_StartTime", &R::SED_StartTime},
         {"SED_ENDTime", &R::SED_ENDTime},
         {"SED_Image", &R::SED_Image}});
    return info;
}

// SED_ID ties a player's counts to the entry of dbSectExchangeData with the same id.
const RecordInfo& RecordOf(const dbSectExchangePlayerData*) {
    using R = dbSectExchangePlayerData;
    static const RecordInfo info = Record<R>(  //
        "dbSectExchangePlayerData",            //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"SED_ID", &R::SED_ID},
         {"SED_Count", &R::SED_Count},
         {"SED_TotalCount", &R::SED_TotalCount},
         {"SED_LastUpdateTime", &R::SED_LastUpdateTime}});
    return info;
}

namespace {

// Tests before it subtracts, so a refusal leaves the balance untouched: from 10, taking 4 leaves
// 6, and taking 12 returns false and leaves 10. Taking exactly what is held is allowed and leaves
// 0. The amount is meant to be zero or more.
bool Consume(int& held, int n) {
    if (held < n) return false;
    held -= n;
    return true;
}

}  // namespace

// Spending does not lower the total, which is why it is raised here separately. SEC_CoinLimit is
// not applied: with 90 held and a limit of 100, adding 20 gives 110. A caller that cares asks
// IsCoinOver first.
void dbSectPlayer::AddCoin(int n) { SEC_Coin += n, SEC_TotalCoin += n; }
void dbSectPlayer::AddSoul(int n) { SEC_Soul += n, SEC_TotalSoul += n; }
// Three counters rise together, but ConsumePowerPoint lowers only SEC_PowerPoint, so spending
// points costs no ranking. SEC_LastRankingPointUpdateTime is left to the caller.
void dbSectPlayer::AddPowerPoint(int n) { SEC_PowerPoint += n, SEC_RankingPowerPoint += n, SEC_TotalPowerPoint += n; }
bool dbSectPlayer::ConsumeCoin(int n) { return Consume(SEC_Coin, n); }
bool dbSectPlayer::ConsumeSoul(int n) { return Consume(SEC_Soul, n); }
bool dbSectPlayer::ConsumePowerPoint(int n) { return Consume(SEC_PowerPoint, n); }

int dbSectPlayerDepartment::GetActionDifferentSecond(DateTime now) const {
    // Rounds down, then cuts off at zero: 90.7 seconds give 90, and a last action that lies ahead
    // gives 0. GetActionDifferentMinute divides this result, so 90 becomes 1 minute.
    return std::max(FloorToInt((now - SPD_LastActionTime).TotalSeconds()), 0);
}

// Reads "12x3600/15x7200" as character 12 with time stamp 3600 and character 15 with 7200. The
// order of the text is kept, and an id that occurs twice yields two stars.
dbSectPlayerDepartment::GuildStarActionData::GuildStarActionData(std::string_view text) {
    for (std::string_view star : StringExtension::SplitAt(text, '/')) {
        const std::vector<std::string_view> pair = StringExtension::SplitAt(star, 'x');
        // A piece without an "x" is passed over, so an empty text yields no stars. Parts after a
        // second "x" are ignored.
        if (pair.size() < 2) continue;
        const std::optional<int> id = ParseInt(pair[0]), timestamp = ParseInt(pair[1]);
        // Asks whether both numbers could be read, not whether they differ from zero, so an id of
        // 0 still counts. If either fails, that star is dropped and the rest go on.
        if (id && timestamp) Stars.push_back({*id, DateTimeExtension::FromTimeStamp(*timestamp)});
    }
}

// Adds one star to the end: "12x3600" with 15 and 7200 becomes "12x3600/15x7200". An earlier entry
// of the same character is not replaced.
std::string dbSectPlayerDepartment::GuildStarActionData::AppendData(std::string original, int pcrID, int timestamp) {
    // A text of nothing but white space counts as empty; otherwise it would stay in front of the
    // first star, followed by a slash.
    if (original.find_first_not_of(" \t\r\n") == std::string::npos) original.clear();
    if (!original.empty()) original += '/';
    // The separators must match those on which the constructor splits.
    return original + ToText(pcrID) + "x" + ToText(timestamp);
}

}  // namespace sorvane
