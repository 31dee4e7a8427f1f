/*
 * Keeps a friendship as two mirrored links, one in each player's list, and answers the requests
 * that make, change, list and use them. An invitation puts WaitAgree in the sender's list and
 * Invited in the other's; an acceptance or a crossing invitation turns both to Agree, and parting
 * erases both. Gifts travel over the same pair: sending marks the friend's link, and taking reads
 * the taker's own link and turns it into stamina. Code that changes one half has to keep the other
 * in step. The table at the end ties each request to its handler and its scope.
 */
#include <algorithm>

#include "localserver/Residents.h"
#include "localserver/Rewards.h"
#include "model/BattleResult.h"
#include "server/client/FriendReplies.h"
#include "server/records/RecordLists.h"

// Friends: links between two players, and what they send each other.

namespace sorvane::localserver {

using F = APIRequestFunc;

namespace {

using Status = FriendshipInfoStatusEnum;

// The pointer leads into the player's Friendships, so it doesn't outlive an insertion or erasure
// there. Null means no link of any status.
dbFriendshipInfo* LinkTo(Player& player, int other) { return FindBy(player.Friendships, &dbFriendshipInfo::FSI_FRDPLY_ID, other); }

// For work that needs an agreed friendship; LinkTo alone also finds open invitations. The two
// refusals tell a missing link from one that isn't agreed.
dbFriendshipInfo& FriendOf(Player& player, int other) {
    dbFriendshipInfo* link = LinkTo(player, other);
    Require(link, APIError::FriendShipNotExist);
    Require(link->FSI_STATUS == Status::Agree, APIError::FriendShipNotAgree);
    return *link;
}

// Who waits for an answer takes no friend's place. Of those that wait, the oldest gives way to a new one. Residents have room for all.
bool HasRoom(const Request& request, const Player& player) {
    // Only Agree counts: with a limit of 30, 29 friends and 12 open invitations still leave room
    // for one more.
    return player.Resident != 0 || std::ranges::count(player.Friendships, Status::Agree, &dbFriendshipInfo::FSI_STATUS) <
                                       request.Content.Configuration.FriendShipList_InitCount;
}

// Erases both halves, whatever their status. If the other player can't be found, the own half
// still goes.
void Part(Request& request, Player& player, int other) {
    std::erase_if(player.Friendships, [&](const auto& link) { return link.FSI_FRDPLY_ID == other; });
    if (Player* back = request.Find(other))
        std::erase_if(back->Friendships, [&](const auto& link) { return link.FSI_FRDPLY_ID == player.ID(); });
}

void AddInvitation(Request& request, Player& player, int other, Status status) {
    const auto most = request.Content.Configuration.FriendShipList_InitCount;
    // The limit holds for each status by itself, so sent and received invitations don't push each
    // other out. New links go to the back, which makes the first of a status the oldest. With a
    // limit of 30, the 31st makes it give way, and Part takes it from the other player's list too.
    if (std::ranges::count(player.Friendships, status, &dbFriendshipInfo::FSI_STATUS) >= most)
        Part(request, player, FindBy(player.Friendships, &dbFriendshipInfo::FSI_STATUS, status)->FSI_FRDPLY_ID);
    player.Friendships.push_back({.PLY_ID = player.ID(), .FSI_FRDPLY_ID = other, .FSI_STATUS = status});
}

// Of the players in an argument those who are friends. One who has left since doesn't spoil what is done with all others.
std::vector<int> FriendsIn(Request& request, size_t argument) {
    std::vector<int> ids = request.Json<std::vector<int>>(argument);
    // Only the asker's half of the link is looked at. Order and repeats in the argument are kept.
    std::erase_if(ids, [&](int id) {
        const dbFriendshipInfo* link = LinkTo(request.Own(), id);
        return !link || link->FSI_STATUS != Status::Agree;
    });
    return ids;
}

Reply ListFriends(Request& request) {
    std::vector<dbPlayerInfo> players;
    std::vector<dbFriendshipInfo> links;
    // A link whose player isn't found is left out of both lists, so that links and players stay
    // paired by position.
    for (const dbFriendshipInfo& link : request.Own().Friendships)
        if (const auto other = request.Everybody().find(link.FSI_FRDPLY_ID); other != request.Everybody().end()) {
            links.push_back(link);
            players.push_back(Introduce(request, other->second.Player));
        }
    return FriendshipInfoListReplyobj::Write(
        {.FriendshipInfos = links, .playerInfos = players, .dailyRedeemStamina = request.Own().Info.PLY_DailyFSIRedeemStamina});
}

Reply Invite(Request& request) {
    const int id = request.Int(0);
    Player &own = request.Own(), &other = request.Other(id);
    Require(id != own.ID(), APIError::IncorrectData);
    // Both sides need room before anything changes. An open invitation reserves no place, which is
    // why Accept checks again.
    Require(HasRoom(request, own) && HasRoom(request, other), APIError::FriendRedeemLimit);
    // Two invitations that cross are an agreement.
    dbFriendshipInfo *link = LinkTo(own, id), *back = LinkTo(other, own.ID());
    if (link && back) {
        // With WaitAgree the invitation was already sent, with Agree they are friends already;
        // both cases change nothing and just answer with the link.
        if (link->FSI_STATUS == Status::Invited) link->FSI_STATUS = back->FSI_STATUS = Status::Agree;
    } else {
        // A half link left on either side would become a double, so it goes first. This erases
        // from the lists: link and back must not be used from here on.
        Part(request, own, id);
        AddInvitation(request, own, id, Status::WaitAgree);
        AddInvitation(request, other, own.ID(), Status::Invited);
    }
    if (other.Resident != 0) Befriend(request, id);
    // Looked up afresh, because the lists may have changed since the first look.
    return InviteFriendshipReplyobj::Write({.friendshipInfo = *LinkTo(own, id), .playerInfo = Introduce(request, other)});
}

Reply Accept(Request& request) {
    const int id = request.Int(0);
    Player &own = request.Own(), &other = request.Other(id);
    dbFriendshipInfo *link = LinkTo(own, id), *back = LinkTo(other, own.ID());
    // WaitAgree marks the side that sent the invitation, and that side can't accept it for the
    // other.
    Require(link && back && link->FSI_STATUS != Status::WaitAgree, APIError::FriendShipNotExist);
    // A friendship that already stands skips the check of room, so accepting twice succeeds even
    // with a full list.
    Require(link->FSI_STATUS == Status::Agree || (HasRoom(request, own) && HasRoom(request, other)), APIError::FriendRedeemLimit);
    link->FSI_STATUS = back->FSI_STATUS = Status::Agree;
    BeFriendly(request, own);
    return FriendshipUpdateReplyobj::Write({id, Status::Agree});
}

// Ends a friendship, turns down an invitation or withdraws one, since a link of any status will
// do.
Reply Remove(Request& request) {
    const int id = request.Int(0);
    Player& own = request.Own();
    Require(LinkTo(own, id), APIError::FriendShipNotExist);
    Part(request, own, id);
    return FriendshipUpdateReplyobj::Write({id, Status::Delete});
}

// ---- gifts: one a day to each friend; taking them gives stamina, up to a limit a day ----

bool SendGift(Request& request, int id) {
    Player &own = request.Own(), &other = request.Other(id);
    // Both halves must be agreed before either is written.
    dbFriendshipInfo &link = FriendOf(own, id), &back = FriendOf(other, own.ID());
    // SendOneGift turns this false into a refusal, whereas SendGifts just passes over the friend.
    if (link.FSI_DailyRewardSendCount > 0) return false;
    ++link.FSI_DailyRewardSendCount;
    link.FSI_LastSendDateTime = request.Now;
    // This makes one gift ready on the friend's side; TakeGifts compares its own count of taken
    // gifts with it.
    back.FSI_DailyRewardReceiveCount = 1;
    return true;
}

Reply SendOneGift(Request& request) {
    const int id = request.Int(0);
    Require(SendGift(request, id), APIError::FriendShipSendCoolDown);
    return SendFriendshipRewardReplyobj::Write({.frdid = id, .sendcount = FriendOf(request.Own(), id).FSI_DailyRewardSendCount});
}

Reply SendGifts(Request& request) {
    std::vector<int> sent, counts;
    for (int id : FriendsIn(request, 0))
        if (SendGift(request, id)) sent.push_back(id), counts.push_back(1);
    return SendFriendshipReward_AllReplyobj::Write({.successids = sent, .sendcounts = counts});
}

Reply TakeGifts(Request& request) {
    const dbConfigGame& configuration = request.Content.Configuration;
    Player& player = request.Own();
    // An argument that reads as a number means one friend, anything else is read as a list. The
    // choice also decides the form of the reply and whether help in battle is paid.
    const bool isOne = ParseInt(request.Text(0)).has_value();
    // A single id isn't filtered, so that FriendOf below can refuse it with the exact reason.
    const std::vector<int> ids = isOne ? std::vector{request.Int(0)} : FriendsIn(request, 0);
    Require(!ids.empty(), APIError::FriendShipNotExist);
    std::vector<int> gifts, helps;
    int& today = player.Info.PLY_DailyFSIRedeemStamina;
    int added = 0;
    auto take = [&](int& taken, int received, int stamina) {
        // A gift is taken whole or not at all: with a limit of 100, 96 taken today and 5 a gift,
        // 101 is too much and the gift stays untaken. An id given twice finds taken equal to
        // received the second time.
        if (taken >= received || today + stamina > configuration.MaxReceiveFSI_DailyRewardStamina) return false;
        ++taken;
        today += stamina;
        added += stamina;
        return true;
    };
    for (int id : ids) {
        dbFriendshipInfo& link = FriendOf(player, id);
        if (take(link.FSI_DailyRewardCount, link.FSI_DailyRewardReceiveCount, configuration.FSI_DailyRewardStamina)) gifts.push_back(id);
        if (!isOne && take(link.FSI_DailyBattleHelperRedeemCount, link.FSI_DailyBattleHelperReceiveCount,
                           configuration.FSI_DailyRewardStamina_Battle))
            helps.push_back(id);
    }
    // If nothing was added, the limit is named when one more gift wouldn't fit under it; otherwise
    // there was nothing left to take.
    Require(added > 0, today + configuration.FSI_DailyRewardStamina > configuration.MaxReceiveFSI_DailyRewardStamina
                           ? APIError::FriendDailyRedeemLimit
                           : APIError::FriendRedeemed);
    // Comes before the reply, which reports the stamina time and addon as they stand afterwards.
    ChangeStamina(request.Content, player, added, request.Now);
    const RedeemedStamina stamina{.dailyRedeemStamina_new = today,
                                  .additiveStamina = added,
                                  .staminaTime = player.Info.PLY_FullStaminaTime,
                                  .staminaAddon = player.Info.PLY_StaminaValueAddon};
    return isOne ? RedeemFriendshipReplyobj::Write({ids[0]}, stamina)
                 : RedeemFriendshipAllReplyobj::Write({.frdply_ids_reward = gifts, .frdply_ids_battle = helps}, stamina);
}

// ---- others ----

Reply ListStrangers(Request& request) {
    constexpr size_t most = 10;
    Player& own = request.Own();
    std::vector<dbPlayerInfo> strangers;
    // A link of any status rules a player out, so somebody already invited isn't offered again.
    for (const auto& [id, seat] : request.Everybody())
        if (id != own.ID() && !LinkTo(own, id)) strangers.push_back(Introduce(request, seat.Player));
    // Shuffles only the places that are kept: each takes a pick from those at or behind it, so
    // nobody is chosen twice. With 25 strangers that makes 10 swaps, with 4 it makes 4.
    for (size_t i = 0; i < std::min(most, strangers.size()); ++i)
        std::swap(strangers[i], strangers[request.Random().Next(static_cast<int>(i), static_cast<int>(strangers.size()))]);
    strangers.resize(std::min(most, strangers.size()));
    return Field(strangers);
}

// A friendly bout changes nothing; both characters must exist.
void RequireOpponent(Request& request, int player, int character) {
    Require(FindBy(request.Other(player).Characters, &dbPlayerCharacter::PCR_ID, character), APIError::OtherPlayerCharacterNotExist);
}

Reply BeginBout(Request& request) {
    const auto asked = request.As<FriendShipCombatRequest>();
    RequireOpponent(request, asked.PLY_ID, asked.PCR_ID);
    Require(FindBy(request.Own().Characters, &dbPlayerCharacter::PCR_ID, asked.OwnPCR_ID), APIError::CharacterNotExist);
    return {};
}

Reply ReportBout(Request& request) {
    const auto asked = request.As<FriendShipCombatReportRequest>();
    RequireOpponent(request, asked.PLY_ID, asked.PCR_ID);
    // The report is read as a BattleResult and then dropped; nothing of it is kept or rewarded.
    Request::Json<BattleResult>(asked.Battle);
    return {};
}

// The scope follows what a handler touches: sending a gift also writes the friend's link, taking
// one writes only the own player. A handler that begins to write to other players needs a wider
// scope here.
constexpr Operation kOperations[] = {
    {F::GetFriendshipInfoList, Scope::ReadsAll, ListFriends},
    {F::InviteFriendship, Scope::ChangesAll, Invite},
    {F::AcceptFriendship, Scope::ChangesAll, Accept},
    {F::DeleteFriendship, Scope::ChangesAll, Remove},
    {F::RedeemFriendshipDailyReward_All, Scope::ChangesOwn, TakeGifts},
    {F::SendFriendshipReward, Scope::ChangesAll, SendOneGift},
    {F::SendFriendshipReward_All, Scope::ChangesAll, SendGifts},
    {F::FindPlayer, Scope::ReadsAll, [](Request& r) { return Field(Introduce(r, r.Other(r.Int(0)))); }},
    {F::FriendShipCombat, Scope::ReadsAll, BeginBout},
    {F::FriendShipCombatReport, Scope::ReadsAll, ReportBout},
    {F::GetFriendshipInfoList_Random, Scope::ReadsAll, ListStrangers},
};

}  // namespace

std::span<const Operation> FriendOperations() { return kOperations; }

}  // namespace sorvane::localserver
