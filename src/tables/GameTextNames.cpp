/*
 * Turns enum values and record ids into text for the player. Enum values become localization keys,
 * mostly a prefix plus the member's name, or pick an entry from a short table by their number; ids
 * of records are looked up through NameIn in the GameData registry and answer with the name stored
 * in the row. Unknown input ends in a general text, often with the number attached, or in an empty
 * string. Nothing is cached: GameData::Instance and, for expenses, SinglePlayerData::Instance are
 * read at each call, so the same id can give a fallback before they are set and a name afterwards.
 */
#include <algorithm>
#include <ranges>

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/BookData.h"
#include "model/CharStatus.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/Faction.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GuideTypeEnum.h"
#include "model/IndexLock.h"
#include "model/InnerStrengthData.h"
#include "model/JobRankData.h"
#include "model/MailTag.h"
#include "model/PCRStatusEnum.h"
#include "model/RegionType.h"
#include "model/ShopLimitPeriod.h"
#include "model/SinglePlayerData.h"
#include "model/SpecialStrikeData.h"
#include "model/Talent.h"
#include "model/WorkHardAction.h"
#include "tables/GameText.h"
#include "tables/Localization.h"

namespace sorvane::GameText {

namespace {

// The text of a prefix and the member's name, or of another key for None and for undefined values.
template <class E>
std::string NameOf(E value, const char* prefix, const char* otherwise, E none = E{}) {
    // A defined member equal to none, by default the zero value, also takes the other key. That
    // key is used whole, without the prefix, so a caller can point to a shared one such as
    // Unknown_Type.
    return Localization::Get(IsDefined(value) && value != none ? prefix + Name(value) : otherwise);
}

// The name in a row of the registry, found by the given look-up; none without a registry or a row.
template <class Row, class... More, class... Arguments>
std::optional<std::string> NameIn(std::string Row::*name, const Row* (GameData::*find)(int, More...) const, int id,
                                  Arguments... arguments) {
    // A pointer to a member function carries no default arguments, so callers must pass each
    // parameter after the id themselves, as GetNPCName does with false. A missing registry and a
    // missing row both end as a null row.
    const Row* row = GameData::Instance() ? (GameData::Instance().get()->*find)(id, arguments...) : nullptr;
    return row ? std::optional(row->*name) : std::nullopt;
}

// Id 7 gives the key's text followed by [ID 7]. Callers hand the result to value_or, whose
// argument is evaluated first, so this look-up runs even when the name was found.
std::string WithID(const char* key, int id) { return Localization::Get(key) + "[ID " + ToText(id) + "]"; }

// The built-in names of the regions, from KowloonCity on.
constexpr const char* kRegions[] = {"九龍城", "中環",   "葵涌", "旺角",   "沙田",   "深水埔", "觀唐",   "元朗",
                                    "西營盤", "大嶼山", "赤柱", "油麻地", "深水灣", "屯門",   "銅鑼灣", "粉嶺"};

}  // namespace

std::string GetMailTag(MailTag type) { return IsDefined(type) ? Localization::Get("MailTag_" + Name(type)) : std::string(); }

// The keys end in Day or Week where the members are DAILY and WEEKLY, so they are spelled out
// instead of being built with Name. Other values give an empty string.
std::string GetShopLimitPeriod(ShopLimitPeriod type) {
    switch (type) {
        case ShopLimitPeriod::DAILY: return Localization::Get("ShopLimitPeriod_Day");
        case ShopLimitPeriod::WEEKLY: return Localization::Get("ShopLimitPeriod_Week");
        case ShopLimitPeriod::MONTHLY: return Localization::Get("ShopLimitPeriod_Month");
        case ShopLimitPeriod::YEARLY: return Localization::Get("ShopLimitPeriod_Year");
        default: return {};
    }
}

std::string ItemUsageType(ItemUsagePoint type) {
    // The check compares numbers, so it depends on the order of the enum: a member placed behind
    // System would get the Default text until this bound is moved.
    bool hasName = type >= ItemUsagePoint::CharRaising && type <= ItemUsagePoint::System;
    return Localization::Get("ItemUsagePoint_" + (hasName ? Name(type) : "Default"));
}

std::string GetWorkActionType(WorkActionType workActionTypeID) { return NameOf(workActionTypeID, "WorkActionType_", "Unknown_Type"); }
std::string GetBookTypeName(BookType bookType) { return NameOf(bookType, "BookType_", "BookType_Default"); }
std::string GetIndustryType(IndustryType type) { return NameOf(type, "IndustryType_", "IndustryType_Default"); }

// Unlike the callers of NameOf, this and the next function do not single out the zero value: if it
// is a defined member, it gets a key of its own.
std::string GetCompanyScale(CompanyScaleType type) {
    return Localization::Get(IsDefined(type) ? "CompanyScaleType_" + Name(type) : "Unknown_Type");
}

std::string GetCompanyCompetitiveness(CompetitionType type) {
    return Localization::Get(IsDefined(type) ? "CompanyCompetition_" + Name(type) : "Unknown_Type");
}

// Two of the keys belong to other families, Splitter_CombatSkill and GameStat_Event, so a change
// to those texts shows up here too.
std::string GetFieldGuideType(GuideTypeEnum type) {
    switch (type) {
        case GuideTypeEnum::NPC: return Localization::Get("FieldGuide_NPC");
        case GuideTypeEnum::MartialArts: return Localization::Get("Splitter_CombatSkill");
        case GuideTypeEnum::Events: return Localization::Get("GameStat_Event");
        case GuideTypeEnum::Endings: return Localization::Get("FieldGuide_Ending");
        case GuideTypeEnum::Region: return Localization::Get("FieldGuide_Region");
        default: return {};
    }
}

std::string GetFactionName(int factionID) {
    Faction faction{factionID};
    // This key is not the prefix plus the member's name, so it cannot come from the general rule
    // below.
    if (faction == Faction::EventCharacter) return Localization::Get("Faction_EventCharacte");
    return IsDefined(faction) ? Localization::Get("Faction_" + Name(faction)) : "不明門派" + ToText(factionID);
}

std::string GetTalentType2(TalentType2 type, bool localize) {
    constexpr const char* kNames[] = {"特質", "經驗", "學歷", "專長", "興趣"};
    bool hasName = type >= TalentType2::Property && type <= TalentType2::Hobby;
    if (localize) return Localization::Get(hasName ? "TalentType2_" + Name(type) : "WorkActionType_Default");
    // The table starts at value 1, hence the minus one: Property must be 1 and Hobby 5 to match
    // the five entries. A new member needs a new entry in the same place before the upper bound
    // moves.
    return hasName ? kNames[static_cast<int>(type) - 1] : "不明類型";
}

std::string GetGameEventType(GameEventType type, bool localize) {
    constexpr const char* kNames[] = {"公司事件", "江湖事件", "門派挑戰", "主線事件", "廣結良緣", "日子事件", "固定事件"};
    bool hasName = type >= GameEventType::Office && type <= GameEventType::Fixed;
    // The localized path depends on the member's name, the other one on its number, so renaming a
    // member affects only the first and reordering the enum affects the second.
    if (localize) return Localization::Get("GameEventType_" + (hasName ? Name(type) : "Default"));
    return hasName ? kNames[static_cast<int>(type) - 1] : "不明事件";
}

std::string GetRegionType(RegionType type, bool localize) {
    bool hasName = type >= RegionType::KowloonCity && type <= RegionType::Fanling;
    // Only the localized fallback carries the number of the unknown region; the built-in one below
    // is the same for all of them.
    if (localize)
        return hasName ? Localization::Get("RegionType_" + Name(type))
                       : Localization::Get("RegionType_Default") + ToText(static_cast<int>(type));
    // kRegions holds sixteen names for the values 1 to 16, so its order must follow the enum from
    // KowloonCity to Fanling.
    return hasName ? kRegions[static_cast<int>(type) - 1] : "不明地區";
}

std::string ItemType(ItemData::ItemType type) {
    constexpr const char* kNames[] = {"靈丹", "食物", "法寶", "秘笈", "藥品", "角色卷"};
    bool hasName = type >= ItemData::ItemType::MagicPill && type <= ItemData::ItemType::CharTicket;
    // Here the Chinese names are themselves the localization keys, so editing an entry of the
    // table also changes which translation is found.
    return hasName ? Localization::Get(kNames[static_cast<int>(type) - 1]) : "";
}

std::string GetIndexLock(IndexLock type) {
    switch (type) {
        case IndexLock::None: return "正常";
        case IndexLock::Max: return "高";
        case IndexLock::Middle: return "中";
        case IndexLock::Min: return "低";
        default: return "不明";
    }
}

std::string GetHolidays(const std::vector<int>& holidays) {
    constexpr const char* kWeekdays[] = {"一", "二", "三", "四", "五", "六", "日"};
    std::string text;
    // Days count from 1, Monday, to 7, Sunday; others are skipped. The separator depends on the
    // text so far and not on the position, so 9, 6, 7 gives 六，日 with nothing in front. Order and
    // duplicates stay as given.
    for (int day : holidays)
        if (day >= 1 && day <= 7) text += Localization::Get(text.empty() ? "" : "，") + Localization::Get(kWeekdays[day - 1]);
    return text;
}

std::string PCRStatus(PCRStatusEnum status) {
    switch (status) {
        case PCRStatusEnum::None: return "<color=white>" + Localization::Get("PCRStatusEnum_None") + "</color>";
        case PCRStatusEnum::Fail: return "<color=red>" + Localization::Get("DebtCrisis_Title") + "</color>";  // it can still be paid
        case PCRStatusEnum::FailEnd: return "<color=red>" + Localization::Get("PCRStatusEnum_FailEnd") + "</color>";
        case PCRStatusEnum::FinishEnding:
        case PCRStatusEnum::FinishEndAndRedeemed: return "<color=red>" + Localization::Get("PCRStatusEnum_FinishEnding") + "</color>";
        // An undefined status stays without colour and shows its number, for example 不明 [42].
        default: return "不明 [" + ToText(static_cast<int>(status)) + "]";
    }
}

std::string GetJobTitle(IndustryType industry, int jobRank, bool showRankNambe) {
    const JobRankData* rank = GameData::Instance() ? GameData::Instance()->GetJobRankdData(jobRank) : nullptr;
    if (!rank) {
        // The log tells a missing registry from a missing row. The caller still gets a usable
        // text, made of the industry's member name and the rank.
        LogError(GameData::Instance() ? "JobRank Data not found: " + ToText(jobRank) : "Null GameData Instance");
        return Name(industry) + " Lv." + ToText(jobRank);
    }
    bool hasTitles = industry >= IndustryType::Construction && industry <= IndustryType::Finance;
    // JobTitles is indexed by the number of the industry, and entry 0 serves industries outside
    // the range. Each row therefore needs entries up to the number of Finance.
    const std::string& title = rank->JobTitles[hasTitles ? static_cast<int>(industry) : 0];
    return showRankNambe ? Apart(title) + "(" + ToText(jobRank) + ")" : title;
}

std::string GetExpenseName(int valueID, int monthBackTrack) {
    ExpenseType type{valueID};
    // Defined types are named by their key alone. AnnualTax is left out here and also skips the
    // registry below, so it ends in the default text with its number.
    if (IsDefined(type) && type != ExpenseType::AnnualTax) return Localization::Get("ExpenseType_" + Name(type));
    const ExpenseData* expense = GameData::Instance() && !IsDefined(type) ? GameData::Instance()->GetExpenseData(valueID) : nullptr;
    if (!expense) return Localization::Get("ExpenseType_Default") + "[" + ToText(valueID) + "]";
    const SinglePlayerData* player = SinglePlayerData::Instance;
    if (!player || !player->CharData) return expense->ExpenseName;
    const CharData& character = *player->CharData;
    auto payable = std::ranges::find(character.Payables, valueID, &ValuePair::SubjectID);
    if (payable == character.Payables.end()) return expense->ExpenseName;
    // Without a positive PayCount there is no last instalment to count towards, and a negative
    // Value marks the same case, so the bill is labelled as monthly. Leaving here also keeps the
    // remainder below from dividing by zero.
    if (expense->PayCount <= 0 || payable->Value < 0) return expense->ExpenseName + Localization::Get("[每月]");
    // The character keeps how many are still due after the newest bill. A second credit of the kind follows the first.
    int due = payable->Value;
    // ExpenseRecords is read from the front, newest bill first. Each matching entry in the
    // monthBackTrack newer bills was still unpaid at the older bill, so it is added back. The
    // lower bound of 0 is needed because take must not get a negative count.
    for (const auto& newer : character.ExpenseRecords | std::views::take(std::max(0, monthBackTrack)))
        due += static_cast<int>(std::ranges::count(newer, valueID, &ValuePair::SubjectID));
    // With PayCount 12, 3 still due and two newer bills holding one entry each, due is 5 and the
    // text ends in [7/12]. The remainder handles stacked credits: 13 due gives 12 - 1, the
    // eleventh payment of the earlier credit. A due of 0 or 12 gives [12/12], a last payment.
    return expense->ExpenseName + "[" + ToText(expense->PayCount - due % expense->PayCount) + "/" + ToText(expense->PayCount) + "]";
}

std::string GetCharacterName(int charTemplateID) {
    return NameIn(&CharTemplate::CharName, &GameData::GetCharTemplate, charTemplateID).value_or(WithID("UnKnownCharacter", charTemplateID));
}

std::string GetNPCName(int npcID) {
    return NameIn(&CombatCharData::DisplayName, &GameData::GetNPCCombatant, npcID, false).value_or(WithID("UnKnownCharacter", npcID));
}

std::string GetItemName(int itemID) {
    return NameIn(&ItemData::ItemName, &GameData::GetAccountItem, itemID).value_or(WithID("UnknownItem", itemID));
}

std::string GetTalentName(int talentID) {
    // This fallback and those of the skills and statuses below are fixed text that does not pass
    // through Localization, unlike the ones built by WithID.
    return NameIn(&Talent::TalentName, &GameData::GetTalent, talentID).value_or("不明[ID " + ToText(talentID) + "]");
}

std::string GetInnerStrengthName(int skillID) {
    return NameIn(&InnerStrengthData::InnerStrengthName, &GameData::GetInnerStrength, skillID, true).value_or("不明內功" + ToText(skillID));
}

std::string GetSpecialStrikeName(int skillID) {
    return NameIn(&SpecialStrikeData::SpecialStrikeName, &GameData::GetSpecialStrike, skillID, true).value_or("不明外功" + ToText(skillID));
}

std::string GetFoundationTechName(int skillID) {
    return NameIn(&FoundationTechData::TechniqueName, &GameData::GetFoundationTech, skillID).value_or("不明武藝" + ToText(skillID));
}

std::string GetCharStatusName(int charStatusID) {
    return NameIn(&CharStatus::StatusName, &GameData::GetCharStatus, charStatusID).value_or("不明狀態" + ToText(charStatusID));
}

}  // namespace sorvane::GameText
