#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/DateTime.h"
#include "foundation/OrderedMap.h"
#include "model/ItemData.h"
#include "tables/GameStat.h"

namespace sorvane {

enum class APIError : int32_t;
enum class APIRequestFunc : int32_t;
enum class ArenaEffectRequirementType : int32_t;
enum class BookType : int32_t;
enum class CharValueRT : int32_t;
enum class CharValues : int32_t;
enum class CombatStat : int32_t;
enum class CombatStyle : int32_t;
enum class CompanyScaleType : int32_t;
enum class CompetitionType : int32_t;
enum class DamageType : int32_t;
enum class GameEventType : int32_t;
enum class GuideTypeEnum : int32_t;
enum class ISType1 : int32_t;
enum class IndexLock : int32_t;
enum class IndustryType : int32_t;
enum class MailTag : int32_t;
enum class MatrixEffect : int32_t;
enum class NetworkItemEnum : int32_t;
enum class PCRStatusEnum : int32_t;
enum class RegionType : int32_t;
enum class RequirementType : int32_t;
enum class ShopLimitPeriod : int32_t;
enum class TalentType2 : int32_t;
enum class TournamentPrerequisiteType : int32_t;
enum class WorkActionType : int32_t;
struct ArenaEffectData;
struct BattleParam;
struct CharReward;
struct CombatCharData;
struct FTValues;
struct GameAction;
struct NetworkItem;
struct ReferenceValues;
struct SStrikeValues;
struct ValuePair;

// Turns the values of the game into text for the player, in the language of the current Localization.
// Names of records come from the client's table registry; a record it lacks shows its number. Where an
// operation takes Localize, false gives the name in traditional Chinese that is built in.
namespace GameText {

// Error texts are for developers then. The running client sets it.
inline std::function<bool()> IsInternalTest = [] { return false; };

// ---- Templates and markup: GameTextTemplates.cpp ----

// "$1$", "$2$" ... replaced by the values, one after the other; "$1:day|days$" by the form for the first.
std::string InsertValues(std::string text, const std::vector<std::string>& values);
// The marks of popup texts, such as "::YellowText::", turned into the tags that labels understand.
std::string InsertFontColorSizeProperties(std::string text);
std::string InsertLineBreak(std::string text);
// Takes out all letters, and the signs between "Z" and "a"; what stays of a price is its number.
std::string RemoveLetters(std::string text);

// A skill's effect template filled with its values. With reference values, each number is followed by what
// it has gained or lost against them.
std::string InsertBattleSkillValues(std::string text, const BattleParam& values, const ReferenceValues* refValues = nullptr);
std::string InsertBattleSkillValues(std::string text, const SStrikeValues& values, const ReferenceValues* refValues = nullptr);
std::string InsertFTSkillValue(std::string text, const FTValues& display, const FTValues* owned = nullptr);
// The effect of a skill at a level, compared with the level that the current character has.
std::string GetInnerStrengthEffectString(int skillID, int displayLevel, bool hideLevelDiff);
std::string GetSStrikeEffectString(int skillID, int displayLevel);

std::string SkillRefValue(float value, bool isBrightGreen);
std::string GetManaDiffInBracket(int displayValue, bool hasOrignalValue, int originalValue);
std::string GetValueDiffInBracket(int displayValue, int originalValue, bool isPercentage, bool isLightGreen);
// Nothing for an original level of -1: a skill that was never learned.
std::string GetLevelDiffInBracket(int displayLevel, int origialLevel);
std::string GetTargetValueDiff(int displayValue, int targetValue, bool isPercentage);
std::string GetColoredInt(float value);
// Red below 25, yellow below 60, else green.
std::string GetSuccessRateText(int rate, std::string_view text);
// What is called so, before its figure: a Latin word stands apart.
std::string Apart(std::string name);
// The number with its sign; 0 is "+0" as a whole number and nothing as a fraction.
std::string ValuePlus(int value);
std::string ValuePlus(float value);
std::string ValuePlusSign(float value);
// A skill's value, or, where that is 0, the one of the battle status that the skill inflicts.
float StatusSubstitute(float value, char parameter, int se1, int se2);

// Lists for the log.
std::string StringList(const std::vector<std::string>& input);
std::string IntList(const std::vector<int>& input);
std::string IntDict(const OrderedMap<int, int>& dict, std::string_view subject);
std::string LogGameActions(const std::vector<GameAction>& gameActions);
std::string LogFieldGuildUpdates(const std::vector<ValuePair>& valuePairs);

// ---- Names of values: GameTextValues.cpp ----

std::string GetGameStat(GameStat gameStat, bool localize = true);
std::string GetCharValue(CharValues charValue, bool localize = true);
std::string GetCharValueRT(CharValueRT charValue);
std::string GetCombatStat(CombatStat type);
std::string GetRequirementType(RequirementType type);
std::string GetCombatStyle(CombatStyle style);
std::string GetCombatStyles(const std::vector<CombatStyle>& combatStyles);
std::string GetInnerStrengthType1(ISType1 type);
std::string GetDamageType(DamageType damageType);
std::string GetMatrixEffect(MatrixEffect me);
std::string BattleTarget(int type);
// A word for a chance in percent.
std::string GetEncounterRateText(int rate);
std::string GetAdventureTitle(int adventureRank);
// A fighter's own title, or that of its veterancy, as every raised character has it.
std::string GetFighterTitle(const CombatCharData& fighter);
std::string TournamentPrereqType(TournamentPrerequisiteType type);
std::string TournamentPrereq(TournamentPrerequisiteType type, int lowerLimit, int highLimit);
std::string GetBattleGroundEffect(int battleGroundID, const ArenaEffectData& effectData);
std::string GetBattlegoundEffectRequiement(ArenaEffectRequirementType reqEnum, int reqValue, bool isAllCombatStyle);

// ---- Rewards, items of the server and its errors: GameTextRewards.cpp ----

std::string GetRewardDescription(const std::vector<CharReward>& rewards, int multiplyier = 1, bool localize = true);
std::string GetRewardDescription(const CharReward& reward, int multiplyier = 1, bool localize = true);
std::string GetNetworkItemType(NetworkItemEnum itemEnum, bool localize = true);
std::string GetNetworkItemNameAmount(const NetworkItem& networkItem);
std::string GetNetworkItemNameOnly(const NetworkItem& networkItem);
// One line for each item.
std::string ListNetworkItems(const std::vector<NetworkItem>& networkItems);
std::string GetNetworkItemNames(const std::vector<NetworkItem>& networkItems);
std::string GetGameStorePriceString(const NetworkItem& price);
// Prices in real money are shown by the purchase service only; this logs an error and gives "###".
std::string GetRMTCurrencyLabel();

std::string GetAPIError(APIError error);
std::string APIRequestFunc(sorvane::APIRequestFunc request);
// The message of a failed request.
std::string APIFuncError(sorvane::APIRequestFunc request, APIError error);

// ---- Time: GameTextTime.cpp ----

// Seconds as "01:02:05", or as whole days.
std::string SecondsToTimeString2(int input);
std::string SecondsToTimeString(double input);
// Seconds by their two largest units: "1h02m", "02m05s", "5s", or whole days.
std::string SecondsToTimeString(int input);
// Seconds by their largest unit alone.
std::string SecondsToTimeStringShort(int input);
// Gives expiredText, and says so, when no time remains.
std::string GetTimeRemain(TimeSpan remainTime, bool& hasExpired, std::string_view expiredText = {});
std::array<std::string, 3> GameDate(DateTime dateTime);
// The calendar of a raising run: its year from 1, month and day.
std::array<int, 3> DayElapseToYearMonthDayValue(int dayElapse);
std::string DayElaseToYYMMDD(int dayElapsed);

// ---- Names of categories and records: GameTextNames.cpp ----

std::string GetMailTag(MailTag type);
std::string GetShopLimitPeriod(ShopLimitPeriod type);
std::string ItemUsageType(ItemUsagePoint type);
std::string GetWorkActionType(WorkActionType workActionTypeID);
std::string GetBookTypeName(BookType bookType);
std::string GetIndustryType(IndustryType type);
std::string GetCompanyScale(CompanyScaleType type);
std::string GetCompanyCompetitiveness(CompetitionType type);
std::string GetFieldGuideType(GuideTypeEnum type);
std::string GetFactionName(int factionID);
// Departments go without names so far.
inline std::string GetGuildDepartmentName(int) { return {}; }
std::string GetTalentType2(TalentType2 type, bool localize = true);
std::string GetGameEventType(GameEventType type, bool localize = true);
std::string GetRegionType(RegionType type, bool localize = true);
std::string ItemType(ItemData::ItemType type);
std::string GetIndexLock(IndexLock type);
// Weekdays from 1, Monday, to 7, Sunday.
std::string GetHolidays(const std::vector<int>& holidays);
std::string PCRStatus(PCRStatusEnum status);

std::string GetJobTitle(IndustryType industry, int jobRank, bool showRankNambe);
// An expense by its type or its row. An instalment also shows how many there were to pay, that many months ago.
std::string GetExpenseName(int valueID, int monthBackTrack = 0);
std::string GetCharacterName(int charTemplateID);
std::string GetNPCName(int npcID);
std::string GetItemName(int itemID);
std::string GetTalentName(int talentID);
std::string GetInnerStrengthName(int skillID);
std::string GetSpecialStrikeName(int skillID);
std::string GetFoundationTechName(int skillID);
std::string GetCharStatusName(int charStatusID);

}  // namespace GameText

}  // namespace sorvane
