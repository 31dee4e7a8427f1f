/*
 * Answers the client's requests to create, list, upgrade, rename and delete characters, and holds
 * the helpers that make a character and keep its strike text. CharacterOperations hands out a
 * table of handlers; a handler takes its arguments from the Request, refuses through Require,
 * changes the Player in place and writes a reply. Both ways of creating end in MakeCharacter,
 * which appends the new record to player.Characters. Player.Info repeats the representative's
 * name, grade and strike, so a change to one of these on a character must reach that copy too.
 * BringUpToDate has to run on an older stored player before MakeCharacter draws an id for it.
 */
#include "localserver/Characters.h"

#include <algorithm>

#include "foundation/RuleError.h"
#include "foundation/StringExtension.h"
#include "localserver/Collection.h"
#include "localserver/Rewards.h"
#include "model/CharDataRaw.h"
#include "model/CharTemplate.h"
#include "model/CombatCharData.h"
#include "model/Talent.h"
#include "server/client/CharacterReplies.h"
#include "server/client/CollectionReplies.h"
#include "server/records/RecordLists.h"
#include "simulation/NewCharacter.h"

// Characters outside their days: from creation to their deletion.

namespace sorvane::localserver {

using namespace StringExtension;
using F = APIRequestFunc;

namespace {

// The floor for a grade read from an unlock record: a stored 0 still makes a character of grade 1.
constexpr int kFirstGrade = 1;

// Copies the character's details instead of pointing to it. Upgrade, Rename and ChangeSkill
// therefore repeat their change in player.Info when the character is the representative. The icon
// takes the template's id, not the character's own.
void SetRepresentative(Player& player, const dbPlayerCharacter& character) {
    dbPlayerInfo& info = player.Info;
    info.PLY_RepresentativeID = character.PCR_ID;
    info.PLY_RepresentativeSkill = character.PCR_CharacterSkill;
    info.PLY_Icon = info.PLY_RepresentativeCharacterID = character.PCR_CharacterID;
    info.PLY_RepresentativeCharacterName = character.PCR_CharacterName;
    info.PLY_RepresentativeCharacterCurrentGrade = character.PCR_CurrentGrade;
}

// Id "~" level.
std::string StrikeOf(const dbPlayerCharacter& character) try {
    // Strike 1203 at level 4 becomes "1203~4".
    const auto text = [](int id, int level) { return ToText(id) + "~" + ToText(level); };
    // The two kinds of character keep their strike in different records: these have it with its
    // level in the battle data, the others only name it in the saved data and list the level among
    // their special strikes.
    if (character.JiangHuCharacter()) {
        const auto fighter = FromJson<CombatCharData>(character.PCR_CharacterBattleData).value();
        return text(fighter.UltimateStrikeID, fighter.UltimateStrikeLevel);
    }
    const auto saved = FromJson<CharDataRaw>(character.PCR_CharacterData).value();
    // A strike that is missing from the list has no level, and the character then lends an empty
    // text.
    const int* level = Find(saved.SpecialStrikes, saved.UltimateStrikeID);
    return level ? text(saved.UltimateStrikeID, *level) : "";
} catch (const std::exception&) {
    return "";  // of a record that can't be read
}

// Others load this text with their friends, so a client can only confirm what the server wrote.
void RequireOwnStrike(const dbPlayerCharacter& character, std::string_view told) {
    // The comparison is exact, so a client that sends another level of the same strike is refused
    // as well.
    Require(told == character.PCR_CharacterSkill, APIError::IncorrectData);
}

// ---- the operations ----

Reply CreateCharacter(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<CreateNewCharacterRequest>();
    // The search covers only what this player has unlocked, so a template id from the client can't
    // go beyond that.
    const dbPlayerUnlockCharacter* unlock = FindBy(player.UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID, asked.CharacterID);
    Require(unlock, APIError::CharacterNotUnlockYet);
    // The grade comes from the unlock record and not from the client. It isn't fixed, so a later
    // Upgrade of the same template raises this character too.
    const std::vector<int> martialArts = MakeCharacter(request, unlock->PUC_CharacterID, std::max(unlock->PUC_CharacterGrade, kFirstGrade),
                                                       false, CheckName(asked.Name), asked.Setting, asked.ShowGuide);
    // MakeCharacter appends, so the last entry is the new character.
    return CreateNewCharacterReplyobj::Write(
        {.PLY_RepresentativeID = player.Info.PLY_RepresentativeID, .CharacterData = player.Characters.back(), .MartialArts = martialArts});
}

// A ticket makes one character of its grade, whatever is unlocked.
Reply CreateByTicket(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<UseItemCharacterUnlockRequest>();
    const int ticket = asked.Item_ID;
    int character = 0, grade = 0;
    // Fills in character and grade from the ticket's id; both mean nothing unless this call
    // succeeds.
    Require(NetworkItemFactory::GetCharacterUnlockItemDetail(ticket, character, grade), APIError::WrongItem);
    Charge(player, {NetworkItemEnum::Item, ticket, 1});
    // The grade is passed as fixed, which makes Upgrade pass this character over for good.
    const std::vector<int> martialArts =
        MakeCharacter(request, character, grade, true, CheckName(asked.Name), asked.Setting, asked.ShowGuide);
    return UseItemCharacterUnlockReplyObj::Write({.Item_ID = ticket,
                                                  .Item_RemainAmount = ItemAmount(player, ticket),
                                                  .RepresentativeID = player.Info.PLY_RepresentativeID,
                                                  .characterrecord = player.Characters.back(),
                                                  .MartialArts = martialArts});
}

// Turns tickets into chips of the character they would have made, at a rate that depends on the
// ticket's grade.
Reply ExchangeTicket(Request& request) {
    Player& player = request.Own();
    const int ticket = request.Int(0), amount = request.Int(1);
    int character = 0, grade = 0;
    // An amount of zero or less is refused here, before it can reach the charge or the
    // multiplication below.
    Require(amount > 0 && NetworkItemFactory::GetCharacterUnlockItemDetail(ticket, character, grade), APIError::WrongItem);
    Charge(player, {NetworkItemEnum::Item, ticket, amount});
    const int chip = NetworkItemFactory::GetCharacterChipID(character);
    // ItemAmount gives access to the stored amount, so this adds to it directly. With 3 tickets at
    // 10 chips each, the player gains 30.
    ItemAmount(player, chip) += amount * NetworkItemFactory::GetCharacterUnlockItemExchangeToChipCount(grade);
    // The chip's row is looked up only after the chips were added, so the reply shows the new
    // total.
    return UseItemCharacterUnlockExchangeChipReplyObj::Write({.Item_ID = ticket,
                                                              .Item_RemainAmount = ItemAmount(player, ticket),
                                                              .Clip = *FindBy(player.Items, &dbPlayerItem::ITM_ItemID, chip)});
}

// A higher grade costs chips; gold makes up for those that are missing.
Reply Upgrade(Request& request) {
    Player& player = request.Own();
    const int id = request.Int(0);
    dbPlayerUnlockCharacter* unlock = FindBy(player.UnlockedCharacters, &dbPlayerUnlockCharacter::PUC_CharacterID, id);
    const CharTemplate* charTemplate = request.Content.Tables->GetCharTemplate(id);
    Require(unlock && charTemplate, APIError::CharacterNotUnlockYet);
    const int grade = unlock->PUC_CharacterGrade;
    // LevelDatas has one entry for each grade, the first at index 0. With 5 entries, grade 4 can
    // still rise and grade 5 is refused.
    Require(grade < std::ssize(charTemplate->LevelDatas), APIError::CharacterGradeAlreadyMax);
    // Grades count from 1 and indexes from 0, so the current grade is the index of the next one:
    // at grade 2, LevelDatas[2] holds the cost of grade 3.
    const int cost = charTemplate->LevelDatas[grade].Cost, chip = NetworkItemFactory::GetCharacterChipID(id);
    // Takes as many chips as the player has, up to the cost. For a cost of 50 with 30 chips in
    // hand and 100 gold per chip, that is 30 chips and 20 * 100 = 2000 gold. With 50 chips or
    // more, the gold is 0.
    const int chips = std::min(cost, ItemAmount(player, chip));
    const int gold = (cost - chips) * request.Content.Configuration.GoldPerCharacterChip;
    // Gold is checked before the chips are charged, so a player who is short of it loses neither.
    Require(player.Info.CheckGold_WithFree(gold), APIError::CharacterUpdateNotEnoughChipAndGold);
    Charge(player, {NetworkItemEnum::Item, chip, chips});
    Charge(player, {NetworkItemEnum::FreeGold, 0, gold});
    ++unlock->PUC_CharacterGrade;
    ++player.Info.PLY_UnlockCharacterTotalGrade;
    // The new grade also reaches characters made earlier from this template, except those with a
    // fixed grade and those that the two end checks rule out.
    for (dbPlayerCharacter& character : player.Characters) {
        if (character.PCR_CharacterID != id || character.PCR_FixGrade || character.FinishEndAndRedeemed() || character.FailEnd()) continue;
        character.PCR_CurrentGrade = grade + 1;
        if (character.PCR_ID == player.Info.PLY_RepresentativeID) player.Info.PLY_RepresentativeCharacterCurrentGrade = grade + 1;
    }
    // chipRequire is the full cost in chips, while goldRequire is only the gold that stood in for
    // missing ones: 50 and 2000 in the example above.
    return UpgradeCharacterReplyObj::Write({.CharacterID = id,
                                            .Grade = grade + 1,
                                            .chipRequire = cost,
                                            .goldRequire = gold,
                                            .chipAfter = {NetworkItemEnum::Item, chip, ItemAmount(player, chip)},
                                            .goldAfter = player.Info.PLY_Gold,
                                            .freegoldAfter = player.Info.PLY_FreeGold});
}

Reply GetOthersCharacter(Request& request) {
    Player& other = request.Other(request.Int(0));
    // The id is looked up within the named player's list, so both arguments have to belong
    // together.
    const dbPlayerCharacter* character = FindBy(other.Characters, &dbPlayerCharacter::PCR_ID, request.Int(1));
    Require(character, APIError::OtherPlayerCharacterNotExist);
    return Field(*character);
}

Reply ChooseRepresentative(Request& request) {
    const dbPlayerCharacter& character = OwnCharacter(request, request.Int(0));
    // Checked before anything is written, so a wrong strike text leaves the former representative
    // in place.
    RequireOwnStrike(character, request.Text(1));
    SetRepresentative(request.Own(), character);
    return Field(character.PCR_ID);
}

// Changes nothing: it checks that the character is the player's own and that the text matches the
// stored one, then sends an empty reply.
Reply SetSkill(Request& request) {
    RequireOwnStrike(OwnCharacter(request, request.Int(0)), request.Text(1));
    return {};
}

Reply Delete(Request& request) {
    Player& player = request.Own();
    // Keeps the id by value, because the reference from OwnCharacter no longer holds once the list
    // is erased from.
    const int id = OwnCharacter(request, request.Int(0)).PCR_ID;
    std::erase_if(player.Characters, [&](const dbPlayerCharacter& character) { return character.PCR_ID == id; });
    if (player.Info.PLY_RepresentativeID == id) {
        // An id of 0 stands for no representative. MakeCharacter tests for it and gives the place
        // to the next character made.
        player.Info.PLY_RepresentativeID = player.Info.PLY_Icon = 0;
        player.Info.PLY_RepresentativeSkill.clear();
    }
    // A battle that belonged to the deleted character is dropped with it; one of another character
    // stays.
    if (player.Info.PLY_BattlePCR_ID == id) player.Info.PLY_BattleFlag = dbPlayerInfo::BattleFlag::Empty;
    return {};
}

Reply ExpandSlots(Request& request) {
    const dbConfigGame& configuration = request.Content.Configuration;
    Player& player = request.Own();
    // A reference, so the assignment further down changes the stored limit itself.
    int& limit = player.Info.PLY_CharacterSlotLimit;
    Require(limit < configuration.PlayerCharacterSlotLimit_Max, APIError::CharacterSlotRereachLimit);
    const int item = configuration.ExpandPlayerCharacterSlotItemId;
    Charge(player, {NetworkItemEnum::Item, item, 1});
    ++FindBy(player.Items, &dbPlayerItem::ITM_ItemID, item)->ITM_ItemUsedAmount;
    // The last step may be a short one: from 28 with a step of 5 and a maximum of 30, the limit
    // becomes 30.
    limit = std::min(limit + configuration.ExpandPlayerCharacterSlotCount, configuration.PlayerCharacterSlotLimit_Max);
    return ExpandPlayerCharacterSlot_ByItemReplyObj::Write(
        {.costAfter = *FindBy(player.Items, &dbPlayerItem::ITM_ItemID, item), .NewCompleteCharacterSlotAmount = limit});
}

Reply Rename(Request& request) {
    dbPlayerCharacter& character = OwnCharacter(request, request.Int(0));
    character.PCR_CharacterName = request.Name(1);
    dbPlayerInfo& info = request.Own().Info;
    // Keeps the copy of the name in step when the representative is the one renamed.
    if (info.PLY_RepresentativeID == character.PCR_ID) info.PLY_RepresentativeCharacterName = character.PCR_CharacterName;
    return ChangePlayerCharacterName_ByItemReplyobj::Write({.PCR_ID = character.PCR_ID, .new_Name = character.PCR_CharacterName});
}

// Ties each request to its scope and handler. Handlers that write to the player stand under
// ChangesOwn, and the one that looks into another player's list under ReadsAll. Requests that only
// return a stored list need no more than a lambda.
constexpr Operation kOperations[] = {
    {F::CreateNewCharacter, Scope::ChangesOwn, CreateCharacter},
    {F::GetCharacterList, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().Characters); }},
    {F::GetOtherPlayerCharacter, Scope::ReadsAll, GetOthersCharacter},
    {F::SetRepresentativeCharacter, Scope::ChangesOwn, ChooseRepresentative},
    {F::SetCharacterSkill, Scope::ChangesOwn, SetSkill},
    {F::DeleteCharacter, Scope::ChangesOwn, Delete},
    {F::GetUnlockedCharacters, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().UnlockedCharacters); }},
    {F::UpgradeCharacter, Scope::ChangesOwn, Upgrade},
    {F::GetUnlockedTalents, Scope::ReadsOwn, [](Request& r) { return Field(r.Own().UnlockedTalents); }},
    {F::ExpandPlayerCharacterSlot_ByItem, Scope::ChangesOwn, ExpandSlots},
    {F::ChangePlayerCharacterName_ByItem, Scope::ChangesOwn, Rename},
    {F::UseItemCharacterUnlock, Scope::ChangesOwn, CreateByTicket},
    {F::UseItemCharacterUnlockExchangeChip, Scope::ChangesOwn, ExchangeTicket},
};

}  // namespace

// Searches only the asking player's list, so the id of someone else's character counts as not
// existing. The result refers into that list: don't keep it across a creation or deletion.
dbPlayerCharacter& OwnCharacter(Request& request, int id) {
    dbPlayerCharacter* character = FindBy(request.Own().Characters, &dbPlayerCharacter::PCR_ID, id);
    Require(character, APIError::CharacterNotExist);
    return *character;
}

// Takes talents by value because the list grows here as a working copy; the caller's own list
// stays as it was.
void RequireTalents(Request& request, int templateID, int grade, std::vector<int> talents, const std::vector<int>& added) {
    // With nothing to add, the talents already held aren't measured against the grade again.
    if (added.empty()) return;
    for (const int id : added) {
        const bool isUnlocked = FindBy(request.Own().UnlockedTalents, &dbPlayerUnlockTalent::PUT_TalentID, id);
        Require(isUnlocked && !std::ranges::count(talents, id), APIError::IncorrectData);
        // Each accepted id joins the list at once, so a repeated one is caught: for {7, 7}, the
        // second 7 is found and refused.
        talents.push_back(id);
    }
    const GameData& tables = *request.Content.Tables;
    int usage = 0;
    // Sums the cost of old and new talents together. An id that the tables don't know adds
    // nothing.
    for (const int id : talents)
        if (const Talent* talent = tables.GetTalent(id)) usage += talent->TalentCost;
    // Grade 1 reads index 0. Talents costing 3 and 4 fit a TalentMax of 7 but not one of 6.
    Require(usage <= tables.GetCharTemplate(templateID)->LevelDatas.at(grade - 1).TalentMax, APIError::IncorrectData);
}

std::vector<int> MakeCharacter(Request& request, int templateID, int grade, bool isGradeFixed, std::string name, std::string_view talents,
                               bool hasGuide) {
    Player& player = request.Own();
    // Those of the guild need no slot.
    const auto inSlots = std::ranges::count_if(player.Characters, [](const dbPlayerCharacter& c) { return !c.JiangHuCharacter(); });
    // The limit is the number of characters allowed, so a player with 3 in slots and a limit of 3
    // is refused.
    Require(inSlots < player.Info.PLY_CharacterSlotLimit, APIError::CharacterSlotRereachLimit);
    auto seed = [&] { return request.Random().Next(1, INT32_MAX); };
    // Declared one after another so that the draws happen in this order. Swapping them would give
    // each seed a different number from the same random state.
    const int result = seed(), selection = seed(), events = seed(), battle = seed();
    std::vector<int> martialArts;
    // Also fills martialArts, which is needed below for the field guide and for the caller's
    // reply.
    const auto texts = GameSystem::GetNewCharacterJson(*request.Content.Tables, templateID, grade, talents,
                                                       {result, selection, events, battle}, martialArts, hasGuide);
    Require(texts.has_value(), APIError::CharacterNotExist);
    // A new character holds no talents yet, hence the empty list. This is the last check before
    // the player is changed, so a refusal here stores no character.
    RequireTalents(request, templateID, grade, {}, Request::Json<std::vector<int>>(talents));
    const int version = request.Content.DataVersion.DataVersion;
    // The counter rises before it is used, so a first id is 1 and 0 stays free to mean no
    // representative. Deleting doesn't lower it, so a deleted character's id isn't given out
    // again.
    player.Characters.push_back({.PLY_ID = player.ID(),
                                 .PCR_ID = ++player.LastCharacterID,
                                 .PCR_CharacterID = templateID,
                                 .PCR_CharacterName = std::move(name),
                                 .PCR_CharacterSkill = texts->RepresentativeSkill,
                                 .PCR_CharacterData = texts->SavedCharacter,
                                 .PCR_CharacterBattleData = texts->CombatForm,
                                 .PCR_CreateDate = request.Now,
                                 .PCR_LastUpdate = request.Now,
                                 .PCR_CurrentGrade = grade,
                                 .PCR_FixGrade = isGradeFixed,
                                 .PCR_CreateDataver = version,
                                 .PCR_LastUpdateDataver = version});
    // Must follow the push, as it copies from the stored record with its new id.
    if (player.Info.PLY_RepresentativeID == 0) SetRepresentative(player, player.Characters.back());
    CollectMartialArts(player, martialArts);
    return martialArts;
}

// The way to change a strike text, since it also updates the copy in player.Info when the
// character is the representative.
void ChangeSkill(Player& player, dbPlayerCharacter& character, const std::string& skill) {
    character.PCR_CharacterSkill = skill;
    if (player.Info.PLY_RepresentativeID == character.PCR_ID) player.Info.PLY_RepresentativeSkill = skill;
}

void BringUpToDate(Player& player) {
    // Characters once shared their count with mails and purchases.
    const bool hadCharacters = !player.Characters.empty() || !player.MartialArts.empty();
    // Martial arts count as a sign of earlier characters because MakeCharacter collects them and
    // Delete leaves them. Starting from LastID keeps new ids clear of old ones: if it is 57, the
    // next character gets 58. Once the counter is above 0, it is left alone.
    if (player.LastCharacterID == 0 && hadCharacters) player.LastCharacterID = player.LastID;
    WriteStrikes(player);
}

void WriteStrikes(Player& player) {
    // Cleared first, so that no old text remains when no character matches the representative's
    // id. Otherwise ChangeSkill fills it again in the loop.
    player.Info.PLY_RepresentativeSkill.clear();
    for (dbPlayerCharacter& character : player.Characters) ChangeSkill(player, character, StrikeOf(character));
}

std::span<const Operation> CharacterOperations() { return kOperations; }

}  // namespace sorvane::localserver
