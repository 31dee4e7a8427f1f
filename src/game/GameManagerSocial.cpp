/*
 * Asks the server about friends, mail and the field guide, and hands the caller the parts of each
 * reply it needs. A request goes out through Network() with a callback built by Ask from the
 * request's tag, a label and the two actions, which are captured by value because they may run
 * after the method has returned. Two methods only count or pick from lists already held, and the
 * gift to all friends picks from such a list before it sends. Fetched mails pass through a check
 * for missing texts, so one fetch can take two requests before its success action runs.
 */
#include <algorithm>

#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/BattleResult.h"
#include "server/client/CharacterReplies.h"
#include "server/client/CollectionReplies.h"
#include "server/client/FriendReplies.h"
#include "server/client/MailReplies.h"
#include "tables/GameText.h"

namespace sorvane {

namespace {

NetworkManager& Network() { return *NetworkManager::Instance; }

// A mail whose text isn't here yet costs one request, which brings all new texts.
void CheckMissingMailText(const std::vector<dbplayermail>& mails, Done OnSuccess, Fail OnFail) {
    // The mails are looked through before this function returns, so the reference to them need not
    // outlive the call. Only the two actions travel on.
    const auto& texts = Network().serverData.mailtexts;
    // An MT_ID of zero or less counts as needing no text and causes no request. The search stops
    // at the first text that is missing, as one gap is enough to ask.
    const bool isMissing =
        std::ranges::any_of(mails, [&](const dbplayermail& mail) { return mail.MT_ID > 0 && !texts.contains(mail.MT_ID); });
    // With nothing missing, success runs at once, before this call returns.
    if (!isMissing) return Run(std::move(OnSuccess));
    // The map is ordered by ID, so its last key is the highest text held, and -1 stands for none.
    // With texts 3 and 7 here and a mail that needs 9, the request carries 7.
    const int latest = texts.empty() ? -1 : texts.rbegin()->first;
    GameManager::Instance->GetMailText(latest, std::move(OnSuccess), std::move(OnFail));
}

}  // namespace

// ---- friends ----

void GameManager::GetFriendList(Then<const std::vector<dbFriendshipInfo>&> SuccessAction, Fail FailAction) {
    Network().GetFriendshipInfoList(Ask<FriendshipInfoListReplyobj>(
        F::GetFriendshipInfoList, "好友資料",
        [=](const auto& reply) {
            // The flag is cleared before the action runs, so an action that sets it again is not
            // overwritten.
            FriendDataViewed = false;
            Run(SuccessAction, reply.FriendshipInfos);
        },
        FailAction));
}

void GameManager::GetRandomFriendList(Then<const std::vector<dbPlayerInfo>&> OnSuccess, Fail OnFail) {
    Network().GetFriendshipInfoList_Random(Ask<GetFriendshipInfoList_RandomReplyobj>(
        F::GetFriendshipInfoList_Random, "好友推薦", [=](const auto& reply) { Run(OnSuccess, reply.randomPlayerInfos); }, OnFail));
}

void GameManager::GetOtherPlayerInfo(int ply_id, Then<const dbPlayerInfo&> OnSuccess, Fail OnFail) {
    Network().FindPlayer(Ask<OtherPlayerInfoReplyobj>(
                             F::FindPlayer, "好友資料", [=](const auto& reply) { Run(OnSuccess, reply.targetPlayerInfo); }, OnFail),
                         ply_id);
}

// The action gets the player ID and the status from the reply, not the ID that was passed in, so
// the caller sees the state the server settled on.
void GameManager::InviteFriend(int OtherPlayerID, Then<int, FriendshipInfoStatusEnum> OnSuccess, Fail OnFail) {
    Network().InviteFriendship(
        Ask<InviteFriendshipReplyobj>(
            F::InviteFriendship, "發出好友邀請",
            [=](const auto& reply) { Run(OnSuccess, reply.playerInfo.PLY_ID, reply.friendshipInfo.FSI_STATUS); }, OnFail),
        OtherPlayerID);
}

// Nothing of the reply is passed on: the action only learns that the request succeeded.
// DeleteFriend works the same way.
void GameManager::AcceptFriendInvite(int OtherPlayerID, Done OnSuccess, Fail OnFail) {
    Network().AcceptFriendship(Ask<FriendshipUpdateReplyobj>(
                                   F::AcceptFriendship, "接受好友邀請", [=](const auto&) { Run(OnSuccess); }, OnFail),
                               OtherPlayerID);
}

void GameManager::DeleteFriend(int DeletePlayerID, Done OnSuccess, Fail OnFail) {
    Network().DeleteFriendship(Ask<FriendshipUpdateReplyobj>(
                                   F::DeleteFriendship, "好友刪除", [=](const auto&) { Run(OnSuccess); }, OnFail),
                               DeletePlayerID);
}

// The IDs are sent as the caller gives them, and GetRedeemableFriendIDs yields a fitting list
// without repeats. The action gets the reply's two ID lists separately, followed by the stamina
// figure.
void GameManager::RedeemAllFriendshipDailyReward(const std::vector<int>& RedeemableIDs,
                                                 Then<const std::vector<int>&, const std::vector<int>&, int> OnSuccess, Fail OnFail) {
    Network().RedeemFriendshipDailyReward_All(
        Ask<RedeemFriendshipAllReplyobj>(
            F::RedeemFriendshipDailyReward_All, "領取好友獎勵",
            [=](const auto& reply) { Run(OnSuccess, reply.frdply_ids_reward, reply.frdply_ids_battle, reply.additiveStamina); }, OnFail),
        RedeemableIDs);
}

void GameManager::RedeemFriendshipDailyReward(int FriendPlayerID, Then<int> OnSuccess, Fail OnFail) {
    Network().RedeemFriendshipDailyReward(
        Ask<RedeemFriendshipReplyobj>(
            F::RedeemFriendshipDailyReward, "領取好友獎勵", [=](const auto& reply) { Run(OnSuccess, reply.additiveStamina); }, OnFail),
        FriendPlayerID);
}

void GameManager::SendFriendGift(int FriendPlayerID, Done OnSuccess, Fail OnFail) {
    Network().SendFriendshipReward(Ask<SendFriendshipRewardReplyobj>(
                                       F::SendFriendshipReward, "好友贈送", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                   FriendPlayerID);
}

void GameManager::SendAllFriendsGift(Then<const std::vector<int>&> OnSuccess, Fail OnFail) {
    std::vector<int> friends;
    // Takes the friends whose status is Agree and whose send count for the day is still 0. One
    // with a count of 1 is left out, and so is an invitation that nobody has accepted yet.
    for (const FriendshipInfoCollection& entry : Network().serverData.Friendships)
        if (entry.friendshipInfo.FSI_STATUS == FriendshipInfoStatusEnum::Agree && entry.friendshipInfo.FSI_DailyRewardSendCount == 0)
            friends.push_back(entry.FRD_PLY_ID());
    // With nobody left to give to, the caller gets success and an empty list, and no request is
    // sent.
    if (friends.empty()) return Run(OnSuccess, friends);
    // The action receives the IDs that the reply names as successes, which need not match the list
    // that was asked for.
    Network().SendFriendshipReward_All(
        Ask<SendFriendshipReward_AllReplyobj>(
            F::SendFriendshipReward_All, "冚世界好友贈送", [=](const auto& reply) { Run(OnSuccess, reply.successids); }, OnFail),
        friends);
}

void GameManager::GetOtherPlayerCharacter(int PlayerID, int CharacterID, Then<const dbPlayerCharacter&> OnSuccess, Fail OnFail) {
    Network().GetOtherPlayerCharacter(Ask<GetOtherPlayerCharacterReplyobj>(
                                          F::GetOtherPlayerCharacter, "他人角色資料",
                                          [=](const auto& reply) { Run(OnSuccess, reply.OtherPlayer_CharacterData); }, OnFail),
                                      PlayerID, CharacterID);
}

// Only the start of the fight is asked for here. Its outcome goes up separately, through
// BattleReport_FriendPVP.
void GameManager::StartFriendBattle(int OpponentPlayerID, int OpponentCharID, int PlayerCharID, Done OnSuccess, Fail OnFail) {
    Network().FriendShipCombat(Ask<BaseReplyObj>(
                                   F::FriendShipCombat, "好友切磋", [=](const auto&) { Run(OnSuccess); },
                                   [=](APIRequestFunc func, APIError error) {
                                       // The failure is logged first and then handed on with the
                                       // same tag and error, so the caller's own action still
                                       // runs.
                                       LogInfo("Start Friend Battle Fail: " + GameText::APIFuncError(func, error));
                                       Run(OnFail, func, error);
                                   }),
                               OpponentPlayerID, OpponentCharID, PlayerCharID);
}

// The win goes up as a flag of its own beside the whole result as JSON, and a resolution other
// than Win is sent as false. The failure action takes no arguments, so the tag and the error end
// here.
void GameManager::BattleReport_FriendPVP(int OpponentPlayerID, int OpponentCharID, const BattleResult& battleResult, Done OnSuccess,
                                         Done OnFail) {
    Network().FriendShipCombatReport(
        Ask<StringsReplyObj>(
            F::FriendShipCombatReport, "戰鬥結果", [=](const auto&) { Run(OnSuccess); }, [=](APIRequestFunc, APIError) { Run(OnFail); }),
        OpponentPlayerID, OpponentCharID, battleResult.Resolution == BattleResolution::Win, ToJson(battleResult));
}

// Counts the entries of the given list that stand at WaitAgree, without asking the server.
// WaitAgree, Agree, WaitAgree gives 2, and an empty list gives 0.
int GameManager::CheckFriendInviteCount(const std::vector<dbFriendshipInfo>& FriendList) {
    return static_cast<int>(std::ranges::count(FriendList, FriendshipInfoStatusEnum::WaitAgree, &dbFriendshipInfo::FSI_STATUS));
}

std::vector<int> GameManager::GetRedeemableFriendIDs() const {
    std::vector<int> friends;
    for (const FriendshipInfoCollection& entry : Network().serverData.Friendships) {
        const dbFriendshipInfo& info = entry.friendshipInfo;
        // Both kinds of gift keep a count received and a count redeemed, and a gap between the two
        // is a gift still to fetch. One received and none redeemed qualifies. One and one does
        // not, unless the battle helper counts show a gap, such as two received and one redeemed.
        const bool hasGift = info.FSI_DailyRewardCount < info.FSI_DailyRewardReceiveCount ||
                             info.FSI_DailyBattleHelperRedeemCount < info.FSI_DailyBattleHelperReceiveCount;
        // The search through the IDs already taken keeps a friend from entering twice, so the
        // result follows the order of first appearance.
        if (info.FSI_STATUS == FriendshipInfoStatusEnum::Agree && hasGift &&
            std::ranges::find(friends, info.FSI_FRDPLY_ID) == friends.end())
            friends.push_back(info.FSI_FRDPLY_ID);
    }
    return friends;
}

// ---- mail ----

void GameManager::GetUnreadMailCount(Then<int> OnSuccess, Fail OnFail) {
    Network().GetUnreadMailCountTag(Ask<CurrentUnreadMailCountReplyObj>(
        F::GetUnreadMailCountTag, "撿閱新信件",
        [=, this](const auto& reply) {
            // The change is announced before the caller gets the number. Show belongs to this
            // object, so the manager has to live until the answer comes.
            Show(GameChange::Mails);
            Run(OnSuccess, reply.CurrentUnreadMailCount);
        },
        OnFail));
}

void GameManager::GetAllMail(Done OnSuccess, Fail OnFail) {
    Network().GetAvailableMail_All(Ask<PlayerMailReplyObj>(
        F::GetAvailableMail_All, "信箱資料",
        [=](const auto& reply) {
            const Done next = [OnSuccess] {
                // This is set only when the mails and any missing texts have arrived. If the
                // request for texts fails, OnFail runs and the flag keeps its old value.
                HasGetAllMail = true;
                Run(OnSuccess);
            };
            CheckMissingMailText(reply.dbplayermails, next, OnFail);
        },
        OnFail));
}

void GameManager::GetNewMail(Then<const std::vector<dbplayermail>&> OnSuccess, Fail OnFail) {
    Network().GetAvailableMail_New(Ask<PlayerMailReplyObj>(
        F::GetAvailableMail_New, "搜查新郵件",
        [=](const auto& reply) {
            // The mails are copied into the action because the reply is only a reference, and a
            // request for texts may have to be answered before OnSuccess runs. GetAllMail needs no
            // copy, as its action takes no mails.
            CheckMissingMailText(
                reply.dbplayermails, [OnSuccess, mails = reply.dbplayermails] { Run(OnSuccess, mails); }, OnFail);
        },
        OnFail));
}

// LatestMailTextID is the highest text ID already held, or -1 for none, as CheckMissingMailText
// works it out.
void GameManager::GetMailText(int LatestMailTextID, Done OnSuccess, Fail OnFail) {
    Network().GetMailText(Ask<MailTextReplyObj>(
                              F::GetMailText, "信件內文", [=](const auto&) { Run(OnSuccess); }, OnFail),
                          LatestMailTextID);
}

void GameManager::GetMailAttachments(const std::vector<int>& PlayerMailIDs,
                                     Then<int, const std::vector<dbplayermail>&, const std::vector<RedeemRewardResult>&> OnSuccess,
                                     Fail OnFail) {
    Network().RedeemMailsAttachment(Ask<RedeemMailItemReplyObj>(
                                        F::RedeemMailsAttachment, "Mail Attachments",
                                        [=, this](const auto& reply) {
                                            // Attachments can change both amounts, so both are
                                            // announced before the caller's action runs.
                                            Show(GameChange::Diamonds);
                                            Show(GameChange::Stamina);
                                            std::vector<dbplayermail> failed;
                                            // A failed entry may hold no mail, and a default one
                                            // then takes its place, so the list keeps its length.
                                            // With three successes and two failures the action
                                            // gets 3 and a list of two, even if one of those two
                                            // was empty.
                                            for (const auto& mail : reply.failedmail) failed.push_back(mail.value_or(dbplayermail{}));
                                            Run(OnSuccess, static_cast<int>(reply.successmail.size()), failed, reply.RedeemedItems);
                                        },
                                        OnFail),
                                    PlayerMailIDs);
}

void GameManager::SetMailImportant(int PlayMailID, bool IsImportant, Then<const dbplayermail&> OnSuccess, Fail OnFail) {
    Network().SetMailImportant(Ask<SetMailImportantReplyObj>(
                                   F::SetMailImportant, "Set Important",
                                   [=](const auto& reply) {
                                       // The mail in the reply is optional, so it is dereferenced
                                       // only after this check.
                                       if (reply.UpdatedMail) Run(OnSuccess, *reply.UpdatedMail);
                                   },
                                   OnFail),
                               PlayMailID, IsImportant);
}

// The list goes up as it is in one request. An empty one is not caught here and is sent too, and
// the same holds for SetMailRead.
void GameManager::SetMailDelete(const std::vector<int>& PlayMailID, Done OnSuccess, Fail OnFail) {
    Network().SetMailsDelete(Ask<BaseReplyObj>(
                                 F::SetMailsDelete, "Delete Mail", [=](const auto&) { Run(OnSuccess); }, OnFail),
                             PlayMailID);
}

void GameManager::SetMailRead(const std::vector<int>& PlayMailID, Done OnSuccess, Fail OnFail) {
    Network().SetMailsRead(Ask<BaseReplyObj>(
                               F::SetMailsRead, "Read Mail", [=](const auto&) { Run(OnSuccess); }, OnFail),
                           PlayMailID);
}

// ---- field guide ----

void GameManager::GetFieldGuideCollection(Done OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetFieldGuideRewardList(Ask<GetFieldGuideRewardListReplyObj>(
                                                          F::GetFieldGuideList, "圖鑑資料", [=](const auto&) { Run(OnSuccess); }, OnFail),
                                                      true, true, true, true);
}

void GameManager::RedeemFieldGuideReward(int FieldGuideRewardID, Then<int, const RedeemRewardResult&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->RedeemFieldGuideReward(Ask<RedeemFieldGuideReplyObj>(
                                                         F::RedeemFieldGuideReward, "領取圖鑑獎勵",
                                                         [=, this](const auto& reply) {
                                                             // Claiming a reward changes what is left to claim,
                                                             // so this is called before the caller's action.
                                                             GetFieldGuideClaimable();
                                                             Run(OnSuccess, reply.FGR_id, reply.Reward_);
                                                         },
                                                         OnFail),
                                                     FieldGuideRewardID);
}

}  // namespace sorvane
