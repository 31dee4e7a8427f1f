/*
 * Answers the requests that carry a character's life forward: uploaded actions, battle reports,
 * items used, debts waived, and the ways a life ends. Handlers that need the rules share one path:
 * find the character, check the request against it, let GameSessionSimulation work on the stored
 * data, and hand the outcome to StoreDays. StoreDays raises PCR_ActionCount, and uploads and item
 * uses must name the current count, so they have to arrive in order. Changes go to the request's
 * copies of the players, so a refusal at any step drops the earlier ones too. The table near the
 * end ties each handler to its requests.
 */
#include <algorithm>

#include "foundation/Log.h"
#include "foundation/RuleError.h"
#include "localserver/Characters.h"
#include "localserver/Collection.h"
#include "localserver/Rewards.h"
#include "model/CharGameSession.h"
#include "server/client/CharacterReplies.h"
#include "server/records/RecordLists.h"
#include "simulation/GameSessionSimulation.h"

// The days of a character. What they bring is worked out by the rules that the client has too.

namespace sorvane::localserver {

using F = APIRequestFunc;

namespace {

// A call of the rules. What doesn't fit the character is refused.
template <class Call>
SimulateSession Replay(Call call) {
    // Only a RuleError counts as a fault of the request and becomes a DataError; any other
    // exception passes through unchanged.
    try {
        return call();
    } catch (const RuleError& error) {
        LogWarning(std::string("A session does not fit its character: ") + error.what());
        Refuse(APIError::DataError);
    }
}

// A character of the player, while its story goes on. A debt may still be paid.
dbPlayerCharacter& LivingCharacter(Request& request, int id) {
    dbPlayerCharacter& character = OwnCharacter(request, id);
    // Every status but these two is refused, so a character that GiveUp has set to FailEnd takes
    // no more uploads, battle reports or items.
    Require(character.PCR_Status == PCRStatusEnum::None || character.PCR_Status == PCRStatusEnum::Fail, APIError::DataError);
    return character;
}

// From a battle's start to its report the player is held to it, also after another log-in.
void NoteBattle(Player& player, int character, bool isInBattle) {
    dbPlayerInfo& info = player.Info;
    // Without a battle, the note is cleared only if it names this character. If character 7 is in
    // battle and days of character 9 are stored, the note for 7 must stay, or the player would no
    // longer be held to that battle.
    if (!isInBattle && info.PLY_BattlePCR_ID != character) return;
    info.PLY_BattleFlag = isInBattle ? dbPlayerInfo::BattleFlag::Breed : dbPlayerInfo::BattleFlag::Empty;
    info.PLY_BattlePCR_ID = character;
}

// Whoever chose by other tables was shown what no longer holds. The version stands before the application's: "7-1.0".
void RequireCurrentTables(const Request& request, const CharGameSession& session) {
    // For "7-1.0" this reads 7. Without a dash, find returns npos and substr takes the whole text.
    const std::optional<int> version = ParseInt(std::string_view(session.VersionID).substr(0, session.VersionID.find('-')));
    // A version that is no number passes; only a number that differs from the server's is refused.
    Require(!version || *version == request.Content.DataVersion.DataVersion, APIError::WrongDataVersion);
}

// The actions that the client has recorded since its last upload.
SyncedSession Upload(Request& request, int id, const JsonText& actions) {
    // Checks an upload, replays it on the stored character and stores what passed. The checks of
    // status, tables and count come before the rules run, because the rules work on the saved data
    // and would otherwise replay actions that belong to another state.
    dbPlayerCharacter& character = LivingCharacter(request, id);
    const auto session = Request::Json<CharGameSession>(actions);
    RequireCurrentTables(request, session);
    // After 12 stored actions the next upload has to say 12. One that comes twice or skips some
    // has another count and is refused, so no action is applied a second time.
    Require(session.ActionCompleted == character.PCR_ActionCount, APIError::CharacterActionCountNotSync);
    Player& player = request.Own();
    // A client tells how long after its last clock sync it acted. That was not before the sync and is not later than now.
    const double longest = (request.Now - player.LastClockSync).TotalSeconds();
    // The rules get this as a callback for stamina. It changes the player at the moment of the
    // action, not at the moment of the upload, and works on the request's copy.
    const SimStamina stamina = [&](int change, float seconds) {
        // Keeps the moment between the last sync and now. With a sync 60 seconds ago, a claim of
        // 90 counts as 60 and a claim of -5 as 0. If the sync lies ahead of the clock, longest is
        // negative and the outer max still gives 0.
        const double elapsed = std::max(0.0, std::min<double>(seconds, longest));
        return ChangeStamina(request.Content, player, change, player.LastClockSync + TimeSpan::FromSeconds(elapsed));
    };
    const CharDataRaw saved = GameSessionSimulation::GetCharDataRaw(character.PCR_CharacterData);
    // Talent choices are gathered from the whole upload and checked together against the talents
    // saved before it, so a choice that isn't allowed refuses the upload before any rule has run.
    std::vector<int> newTalents;
    for (const GameAction& action : session.AwaitSyncActions)
        if (action.MidTurnActionType == MidTurnActionType::SetNewTalents) newTalents.push_back(action.Value1);
    RequireTalents(request, character.PCR_CharacterID, character.PCR_CurrentGrade, saved.Talents, newTalents);
    const GameSessionSimulation rules(*request.Content.Tables, &request.Random());
    const SimulateSession result =
        Replay([&] { return rules.ExecuteGameSession(character.PCR_CurrentGrade, saved, session, character.PCR_ActionCount, stamina); });
    // A failed action alone doesn't refuse the upload. What ActionProcessed counts is stored, and
    // the client learns that number from success_actioncount; only an upload in which nothing
    // passed is refused.
    if (result.ErrorLog) LogWarning("An action of a session failed: " + *result.ErrorLog);
    Require(result.ActionProcessed > 0, APIError::CharacterNoActionPass);
    return {.PCR_ID = id, .breedData = StoreDays(request, character, result)};
}

Reply UploadSession(Request& request) {
    const auto asked = request.As<UpdateCharacterActionRequest>();
    return UpdateCharacter_Breed_ActionReplyobj::Write(Upload(request, asked.PCR_ID, asked.Session));
}

// The upload goes first, so an advert is accounted for only after some actions have passed. If
// UseAdvert refuses, the uploaded days are dropped as well.
template <AdsUsage usage>
Reply UploadRefresh(Request& request) {
    const auto asked = request.As<RetryRequest>();
    const SyncedSession synced = Upload(request, asked.PCR_ID, asked.Session);
    return UpdateCharacterAction_Breed_RefreshEvent_Replyobj::Write(synced, {UseAdvert(request, usage, asked.UseGold)});
}

// Lets the rules resolve the reported battle on the stored character, stores the outcome, and then
// counts the opponents and the friend who helped.
Reply ReportBattle(Request& request) {
    const auto asked = request.As<UpdateCharacterBattleEndRequest>();
    dbPlayerCharacter& character = LivingCharacter(request, asked.PCR_ID);
    // A battle given up at log-in has no count.
    constexpr int noCount = -1;
    Require(asked.CurrentActionCount == character.PCR_ActionCount || asked.CurrentActionCount == noCount,
            APIError::CharacterActionCountNotSync);
    std::string record;
    const GameSessionSimulation rules(*request.Content.Tables, &request.Random());
    const SimulateSession result = Replay([&] {
        return rules.BattleResolution(GameSessionSimulation::GetCharDataRaw(character.PCR_CharacterData), character.PCR_CurrentGrade,
                                      asked.Battle, character.PCR_ActionCount, record);
    });
    // This has to come before the opponents are collected, as their kill records are taken from
    // this reply.
    const Reply_CharacterBreedData reply = StoreDays(request, character, result);
    // A result without a BattleResult counts as not won.
    const bool isWon = result.BattleResult && result.BattleResult->Resolution == BattleResolution::Win;
    Player& player = request.Own();
    CollectOpponents(player, reply.EnemyKillRecords, isWon);
    // Without a friend of the helper's number nothing is counted. Otherwise the help is noted on
    // the player's link, in the player's daily total and on the friend's link back to the player.
    if (dbFriendshipInfo* helper = FindBy(player.Friendships, &dbFriendshipInfo::FSI_FRDPLY_ID, result.BattleHelperID)) {
        ++helper->FSI_DailyBattleHelperCount;
        ++player.Info.PLY_DailyBattleHelperCount;
        // Find may add a copy to the request's std::map, which leaves its other elements in place,
        // so player and helper stay valid. When it returns null, only the player's own counters
        // have moved.
        if (Player* friendly = request.Find(helper->FSI_FRDPLY_ID))
            if (dbFriendshipInfo* back = FindBy(friendly->Friendships, &dbFriendshipInfo::FSI_FRDPLY_ID, player.ID()))
                ++back->FSI_DailyBattleHelperReceiveCount;
    }
    return UpdateCharacterBattleEnd_BreedActionReply::Write(
        {.PCR_ID = reply.PCR_ID, .breedData = reply, .win = isWon, .battleHelperFrdID = result.BattleHelperID});
}

// Leaves the character's data and action count as they are, so the battle starts again from the
// same stored state. Braced initialisers are evaluated in order, so the character is checked
// before the advert is used.
Reply RestartBattle(Request& request) {
    const auto asked = request.As<RetryRequest>();
    return UpdateCharacterAction_Breed_RestartBattle_Replyobj::Write(
        {.PCR_ID = OwnCharacter(request, asked.PCR_ID).PCR_ID, .adsReplyobj = UseAdvert(request, AdsUsage::RestartBattle, asked.UseGold)});
}

Reply UseItem(Request& request) {
    Player& player = request.Own();
    const auto asked = request.As<UseItemRequest>();
    const int id = asked.Item_ID;
    dbPlayerCharacter& character = LivingCharacter(request, asked.PCR_ID);
    Require(asked.Amount == 1, APIError::IncorrectData);  // one use is one action
    // Using an item is an action too, so it needs the same count as an upload and raises it in
    // StoreDays.
    Require(asked.CurrentActionCount == character.PCR_ActionCount, APIError::CharacterActionCountNotSync);
    const ItemData* item = request.Content.Tables->GetAccountItem(id);
    Require(item, APIError::ItemNotExist);
    Require(item->Usage == ItemUsagePoint::CharRaising || item->Usage == ItemUsagePoint::Combat, APIError::ItemCantUse);
    const CharDataRaw saved = GameSessionSimulation::GetCharDataRaw(character.PCR_CharacterData);
    const int* used = Find(saved.ItemUsed, id);
    // A limit of 0 or less means none. With a limit of 3, two earlier uses pass and three refuse;
    // an item not used so far has no entry in ItemUsed.
    Require(item->MaxUsePerChar <= 0 || !used || *used < item->MaxUsePerChar, APIError::ItemUsedAmountLimit);
    // The charge comes before the rules run. If they refuse the item, the charge is dropped with
    // the request's copies.
    Charge(player, {NetworkItemEnum::Item, id, 1});
    // Relies on the item's row still being in the list after Charge, also when the last one was
    // spent.
    ++FindBy(player.Items, &dbPlayerItem::ITM_ItemID, id)->ITM_ItemUsedAmount;
    std::string record;
    const GameSessionSimulation rules(*request.Content.Tables, &request.Random());
    const SimulateSession result =
        Replay([&] { return rules.UseItem(saved, character.PCR_CurrentGrade, item, 1, character.PCR_ActionCount, record); });
    return UseItem_RreedReplyObj::Write({.Item_ID = id,
                                         .Item_RemainAmount = ItemAmount(player, id),
                                         .PCR_ID = character.PCR_ID,
                                         .breedData = StoreDays(request, character, result)});
}

// ---- how a life ends ----

Reply WaiveDebt(Request& request) {
    dbPlayerCharacter& character = OwnCharacter(request, request.Int(0));
    // A character without a debt is refused here, and so is one that has been given up: FailEnd
    // can't be bought back.
    Require(character.PCR_Status == PCRStatusEnum::Fail, APIError::CharacterNotFail);
    Player& player = request.Own();
    const NetworkItem& price = request.Content.Rules.ContinuePrice;
    Charge(player, price);
    std::string record;
    const GameSessionSimulation rules(*request.Content.Tables, &request.Random());
    // Nothing here sets the status directly. The character leaves Fail through the status that the
    // bail-out returns and StoreDays adopts.
    const SimulateSession result = Replay([&] {
        return rules.PaymentOverdueBailOut(GameSessionSimulation::GetCharDataRaw(character.PCR_CharacterData), character.PCR_CurrentGrade,
                                           character.PCR_ActionCount, record);
    });
    ++character.PCR_FailCount;
    // The reply knows two kinds of cost, so a price in anything but an item is reported as Gold.
    const auto kind = price.Type == NetworkItemEnum::Item ? PCRContinueCost::Item : PCRContinueCost::Gold;
    // Read after the charge, so the client is shown what remains.
    const std::vector<NetworkItem> left = Balances(player, price);
    return CharacterBreedFail_ContinueReplyobj::Write({.PCR_ID = character.PCR_ID, .costtype = kind, .CurrentCurrencyRemain = left},
                                                      {StoreDays(request, character, result)});
}

// Ends the life for good. LivingCharacter lets None through as well as Fail, so a character
// without debts can be given up too. An open battle of this character is released, or the player
// would be held to it after the next log-in.
Reply GiveUp(Request& request) {
    dbPlayerCharacter& character = LivingCharacter(request, request.Int(0));
    character.PCR_Status = PCRStatusEnum::FailEnd;
    NoteBattle(request.Own(), character.PCR_ID, false);
    return Field(character.PCR_ID);
}

// Whoever has lived a life is promised a rare entry for the next résumé, or a manual of martial arts.
std::vector<NetworkItem> EndingReward(Request& request) {
    constexpr int endingDraw = 3000001;
    const Player& player = request.Own();
    // A lot is out if it holds a talent that the player has unlocked. Lots without a talent always
    // count as new, so the draw isn't left empty by a player who owns every talent in it.
    const auto isNew = [&](const DrawLot& lot) {
        return std::ranges::none_of(lot.Items, [&](const NetworkItem& item) {
            return item.Type == NetworkItemEnum::Talent &&
                   std::ranges::find(player.UnlockedTalents, item.ID, &dbPlayerUnlockTalent::PUT_TalentID) != player.UnlockedTalents.end();
        });
    };
    // A copy, so that adding the drawn items leaves the server's shared rules unchanged.
    std::vector<NetworkItem> items = request.Content.Rules.EndingReward;
    const std::vector<NetworkItem>& drawn = DrawOne(request, endingDraw, isNew).Items;
    items.insert(items.end(), drawn.begin(), drawn.end());
    return items;
}

Reply TakeEndingReward(Request& request) {
    dbPlayerCharacter& character = OwnCharacter(request, request.Int(0));
    // Asked first, so that a repeated request gets its own error instead of being told that the
    // story hasn't ended.
    Require(!character.FinishEndAndRedeemed(), APIError::CharacterEndingRewardrAlreadyRedeemed);
    Require(character.FinishEnding() && !character.FailEnd(), APIError::CharacterNotEnding);
    // Marks the reward as taken, so the first check refuses the next request. If granting fails
    // with a refusal, the mark is dropped too and the reward can be asked for again.
    character.PCR_Status = PCRStatusEnum::FinishEndAndRedeemed;
    return CharacterBreedEndReplyobj::Write({.PCR_ID = character.PCR_ID,
                                             .PCRStatusEnum = character.PCR_Status,
                                             .Reward = Grant(request, request.Own(), EndingReward(request))});
}

// The OldLogic requests share the handlers of their namesakes. Memory::OfActions stands with the
// handlers that compare the action count; restarting a battle and the requests about debt, giving
// up and the ending don't compare one, so they keep the default. A handler that starts to look at
// other players needs a wider scope here as well.
constexpr Operation kOperations[] = {
    {F::UpdateCharacterAction_Breed, Scope::ChangesOwn, UploadSession, Access::Session, Memory::OfActions},
    {F::UpdateCharacterAction_Breed_OldLogic, Scope::ChangesOwn, UploadSession, Access::Session, Memory::OfActions},
    {F::UpdateCharacterBattleEnd_Breed, Scope::ChangesAll, ReportBattle, Access::Session,
     Memory::OfActions},  // rewards a friend who helped
    {F::UpdateCharacterBattleEnd_Breed_OldLogic, Scope::ChangesAll, ReportBattle, Access::Session, Memory::OfActions},
    {F::UpdateCharacterAction_Breed_RefreshEvent, Scope::ChangesOwn, UploadRefresh<AdsUsage::RefreshEvent>, Access::Session,
     Memory::OfActions},
    {F::UpdateCharacterAction_Breed_RefreshEvent_OldLogic, Scope::ChangesOwn, UploadRefresh<AdsUsage::RefreshEvent>, Access::Session,
     Memory::OfActions},
    {F::UpdateCharacterAction_Breed_RefreshEventSelection, Scope::ChangesOwn, UploadRefresh<AdsUsage::RefreshEventSelection>,
     Access::Session, Memory::OfActions},
    {F::UpdateCharacterAction_Breed_RefreshEventSelection_OldLogic, Scope::ChangesOwn, UploadRefresh<AdsUsage::RefreshEventSelection>,
     Access::Session, Memory::OfActions},
    {F::UpdateCharacterAction_Breed_RestartBattle, Scope::ChangesOwn, RestartBattle},
    {F::UpdateCharacterAction_Breed_RestartBattle_OldLogic, Scope::ChangesOwn, RestartBattle},
    {F::UseItem_Breed, Scope::ChangesOwn, UseItem, Access::Session, Memory::OfActions},
    {F::UseItem_Breed_OldLogic, Scope::ChangesOwn, UseItem, Access::Session, Memory::OfActions},
    {F::CharacterBreedFail_Continue, Scope::ChangesOwn, WaiveDebt},
    {F::CharacterBreedFail, Scope::ChangesOwn, GiveUp},
    {F::CharacterBreedEnd, Scope::ChangesOwn, TakeEndingReward},
};

}  // namespace

// Adopts what the rules returned and builds the reply from the same result. Call it once for each
// replay, as it adds to the action count: at 12 with 3 processed, the next upload must start from
// 15.
Reply_CharacterBreedData StoreDays(Request& request, dbPlayerCharacter& character, const SimulateSession& session) {
    Player& player = request.Own();
    character.PCR_CharacterData = session.ResultCharData;
    character.PCR_CharacterBattleData = session.ResultBattleData;
    character.PCR_ActionCount += session.ActionProcessed;
    character.PCR_LastUpdate = request.Now;
    character.PCR_LastUpdateDataver = request.Content.DataVersion.DataVersion;
    // NotExist means that the rules leave the status alone. The reply then carries the old one,
    // which still holds.
    if (session.ResultPCRStatus != PCRStatusEnum::NotExist) character.PCR_Status = session.ResultPCRStatus;
    if (session.RepresentativeSkill) ChangeSkill(player, character, *session.RepresentativeSkill);
    if (session.GameEndString) character.PCR_Ending = *session.GameEndString;
    // One call serves both ends of a battle: a result with an ongoing battle sets the note, and
    // one without it clears the note.
    NoteBattle(player, character.PCR_ID, session.ResultCharDataRaw.OngoingBattle != BattleType::None);

    // Stamina is read after the replay, so it includes what the callback in Upload has changed.
    Reply_CharacterBreedData reply{.PCR_ID = character.PCR_ID,
                                   .PCR_CharacterData = session.ResultCharData,
                                   .PCR_CharacterBattleData = session.ResultBattleData,
                                   .success_actioncount = session.ActionProcessed,
                                   .StatusEnum = character.PCR_Status,
                                   .PCR_Skill = session.RepresentativeSkill,
                                   .clientActionsJson = session.GetClienActionJson(),
                                   .Stamina_ticks = player.Info.PLY_FullStaminaTime.Ticks,
                                   .Stamina_addon = player.Info.PLY_StaminaValueAddon,
                                   .EnemyKillRecords = session.KillRecords};
    // The client counts every entry, and the rules name some twice.
    for (const ValuePair& entry : session.FieldGuideEntries)
        if (std::ranges::find(reply.UpdatedFieldGuide, entry) == reply.UpdatedFieldGuide.end()) reply.UpdatedFieldGuide.push_back(entry);
    // Uses the list without doubles, so the player's collection gets the same entries that the
    // client counts. Of three entries, two of them equal, two arrive here.
    Collect(player, reply.UpdatedFieldGuide);
    return reply;
}

std::span<const Operation> RaisingOperations() { return kOperations; }

}  // namespace sorvane::localserver
