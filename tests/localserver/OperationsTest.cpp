/*
 * Sends the client's requests to a running server and checks that both sides end up with the same
 * data. Two clients, own and other, share one server and one clock; after a group of requests, the
 * state that own built from the replies is compared with the state a fresh log-in brings.
 * AskForAll walks through a table whose order matters, as later steps use the characters,
 * friendship and guild that earlier ones made. The same walk runs again with replies lost, and its
 * recorded states must match those of an undisturbed one. Smaller tests set up a single case by
 * changing the stored player directly.
 */
#include <gtest/gtest.h>

#include <functional>
#include <set>

#include "../server/client/Operations.h"
#include "Game.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/Files.h"
#include "foundation/StringExtension.h"
#include "localserver/month/DailyLife.h"
#include "localserver/month/Fight.h"
#include "localserver/month/HeadlessClient.h"
#include "model/CharGameSession.h"
#include "model/GameData.h"
#include "model/GuildCharData.h"
#include "model/SpecialStrikeData.h"
#include "simulation/GameSessionSimulation.h"

// Every request of the client, answered by the server.

namespace sorvane {

// On a bad line both answers to each request are lost. Where the client doesn't try again by itself, the player does.
struct Caller : HeadlessClient {
    using HeadlessClient::HeadlessClient;

    // Hides the Ask of HeadlessClient for calls made through a Caller. A template can't be
    // virtual, so requests that HeadlessClient sends by itself don't come through here. After a
    // failure the call is made a second time outside the try, so a real refusal still reaches the
    // test as an exception.
    template <class Call>
    void Ask(Call call) {
        if (IsLineBad) {
            LoseNext(Loss::Reply, 2);
            try {
                return HeadlessClient::Ask(call);
            } catch (const std::runtime_error&) {
            }
        }
        HeadlessClient::Ask(call);
    }
    void HaveBadLine() {
        IsLineBad = true;
        // The handler keeps a pointer to this object, so a Caller must stay where it is once its
        // line is bad.
        Manager().OnDoubt = [this] { Manager().TryAgain(); };
    }

    bool IsLineBad = false;
};

// GoogleTest builds a new fixture for each test, so a test starts with its own server and two new
// accounts. The helpers read ids and counts from the client's cache at the moment of the call, so
// steps can use them although they are written down long before they run.
class Operations : public testing::Test {
protected:
    using M = NetworkManager;
    static constexpr int kLogic = 10000, kItem = 111, kTicket = 8'011'002, kBigTicket = 8'031'003;

    // Leaves both clients registered and logged in. One name lies outside ASCII and the other
    // within it, so both kinds of text pass through the protocol.
    Operations() {
        for (Caller* client : {&own, &other}) {
            client->Start();
            client->Register(client == &own ? "林" : "AB");
            client->LogIn();
        }
    }

    M& m() { return own.Manager(); }
    ServerData& Data() { return own.Data(); }
    int ID(Caller& client) { return client.Data().PLY_ID(); }
    // Throws std::out_of_range while the client knows of no character, so one has to be created
    // before PCR, Actions, Session or Fight is used.
    dbPlayerCharacter& Character(Caller& client) { return client.Data().PlayerCharacters.at(0); }
    int PCR() { return Character(own).PCR_ID; }
    // The count as the client has it cached. Uploads carry it, so it is read anew for each request
    // and not kept across two of them.
    int Actions() { return Character(own).PCR_ActionCount; }

    // Asks for something and hands the reply to a function before the call returns.
    template <class Reply>
    void AskFor(Caller& client, std::function<void(M&, Listener<Reply>)> call, std::function<void(const Reply&)> take) {
        // The wrapper shows a successful reply to take first and then passes it on, successful or
        // not, because the listener is how Ask learns of a refusal. It copies take and the
        // listener, so it doesn't depend on this stack frame. On a bad line the outer lambda may
        // run twice and makes a new wrapper each time.
        client.Ask([&](auto listener) {
            call(client.Manager(), [=](const Reply& reply) {
                if (reply.Result == ResultEnum::Success) take(reply);
                listener(reply);
            });
        });
    }

    // Packs one action on the first character for an upload. The action waits in AwaitSyncActions,
    // while ActionCompleted stays at the count from before it. Without an argument a default
    // action is sent, as the refresh requests in AskForAll do.
    std::string Session(GameAction action = {}) {
        return ToJson(CharGameSession{.CharID = PCR(), .AwaitSyncActions = {action}, .ActionCompleted = Actions()});
    }
    // A battle, from its start to its report.
    void Fight(bool isOldLogic) {
        // The flag picks the pair of requests: false stands for 1201 and 1218 in the table of
        // AskForAll, true for 1202 and 1219.
        GameAction start;
        start.Type = GameActionType::MidTurnActions;
        start.MidTurnActionType = MidTurnActionType::InitTournamentBattle;
        start.Value1 = 1;
        own.Ask([&](auto l) { m().UpdateCharacterAction(l, PCR(), Session(start), kLogic, isOldLogic); });
        // Whoever is cut off here is held to the battle at the next log-in.
        own.LogIn();
        EXPECT_EQ(Data().playerInfo.PLY_BattleFlag, dbPlayerInfo::BattleFlag::Breed);
        EXPECT_EQ(Data().playerInfo.PLY_BattlePCR_ID, PCR());
        // Read after the log-in, so the fight starts from the character as the server stored it
        // with the battle begun. The outcome is worked out here and then reported.
        const CharDataRaw saved = GameSessionSimulation::GetCharDataRaw(Character(own).PCR_CharacterData);
        const BattleResult result = FightBattle(own.Tables(), Character(own), saved).Result;
        own.Ask([&](auto l) { m().UpdateCharacterBattleEnd_Breed(l, PCR(), ToJson(result), Actions(), kLogic, isOldLogic); });
        own.LogIn();
        EXPECT_EQ(Data().playerInfo.PLY_BattleFlag, dbPlayerInfo::BattleFlag::Empty);
    }
    // Leaves the session of the purchase in purchaseSession, where the redeeming request picks it
    // up. A refusal makes Ask throw and leaves the former session in place.
    void OpenPurchase(Caller& client, int entry) {
        AskFor<RequestInAppProductPurchaseReplyObj>(
            client, [&](M& c, auto l) { c.RequestInAppProductPurchase(l, entry); },
            [&](const auto& reply) { purchaseSession = reply.Session; });
    }
    // The three requests depend on each other: opening yields the session that redeeming needs,
    // and redeeming yields the id whose status is asked for last.
    void Buy(int entry, const std::string& product, const std::string& order) {
        OpenPurchase(own, entry);
        AskFor<RedeemInAppProductReplyObj>(
            own,
            [&](M& c, auto l) {
                c.RedeemInAppProduct_Google(l, {.SHP_ID = entry}, PurchaseProductReceipt{product, order, "e30=", "sandbox"}, "",
                                            purchaseSession);
            },
            [&](const auto& reply) { purchase = reply.buy_id; });
        own.Ask([&](auto l) { m().GetInAppProductBuyStatus_X(l, purchase); });
    }
    // States a victory without a fight, for the battles against friends and for the guild, where
    // the tests need just a report to send.
    std::string WonBattle() { return ToJson(BattleResult{.Resolution = BattleResolution::Win}); }
    // The player's character as some days would have made it.
    void ChangeCharacter(PCRStatusEnum status) {
        // Changes the stored character on the server. The client's copy keeps the old status until
        // a reply or a log-in brings the new one.
        game.ChangePlayer(ID(own), [&](localserver::Player& player) { player.Characters.at(0).PCR_Status = status; });
    }

    // What the client made of all replies so far is what the server has stored.
    void CompareWithFreshLogIn(const std::string& after) {
        // The copy has to be taken before the log-in, which replaces what the client had worked
        // out from the replies.
        const std::vector<std::string> before = Cache();
        own.LogIn();
        // The guild has a request of its own, so it is fetched again as well, provided that the
        // player has one.
        if (Data().Sect) own.Ask([&](auto l) { m().GenericNetworkConnection_GetSectData(l); });
        EXPECT_EQ(Differences(Cache(), before), std::vector<std::string>{}) << after;
    }
    static std::vector<std::string> Differences(const std::vector<std::string>& one, const std::vector<std::string>& other) {
        std::vector<std::string> differences;
        // Both lists must be sorted, which Cache sees to. What remains are the lines found in just
        // one of them: if coins went from 5 to 7, these are "coins 5" and "coins 7", and equal
        // states give an empty list.
        std::ranges::set_symmetric_difference(one, other, std::back_inserter(differences));
        return differences;
    }
    // Writes the client's state as lines of text that can be compared and, when a test fails,
    // read. Whatever is missing here goes unnoticed by both CompareWithFreshLogIn and the
    // comparison of the two walks, so new player data needs a line of its own. The other player's
    // id is included so that a registration that led to a different account shows up.
    std::vector<std::string> Cache() {
        ServerData& data = Data();
        const dbPlayerInfo& player = data.playerInfo;
        std::vector<std::string> lines = {player.PLY_Name,
                                          "the other player " + ToText(ID(other)),
                                          "coins " + ToText(player.PLY_Coin),
                                          "gold " + ToText(player.PLY_Gold) + "+" + ToText(player.PLY_FreeGold),
                                          "slots " + ToText(player.PLY_CharacterSlotLimit),
                                          "grades " + ToText(player.PLY_UnlockCharacterTotalGrade),
                                          "talent points " + ToText(player.PLY_TalentExchangePoint),
                                          "stamina " + ToText(data.GetStamina(data.Now())) + "+" + ToText(player.PLY_StaminaValueAddon),
                                          "represented by " + ToText(player.PLY_RepresentativeID) + " " + player.PLY_RepresentativeSkill,
                                          ToJson(data.loginPlatformInfos),
                                          ToJson(data.PlayerMonthCardLastActive),
                                          ToJson(data.UnlockedCharacters),
                                          ToJson(data.MartialArts),
                                          ToJson(data.UnlockedNPC),
                                          ToJson(data.UnlockedEvents),
                                          ToJson(data.UnlockedEndings),
                                          ToJson(data.Sect)};
        for (const dbSectPlayerDepartment& department : data.SectDepartment)
            lines.push_back("department " + Name(department.SPD_ID) + ": " + ToText(department.SPD_Level));
        for (const dbSectPlayerCharacterPlus& training : data.SectCharacterPlus) lines.push_back("training " + training.SPC_Detail);
        for (const dbPlayerUnlockTalent& talent : data.UnlockedTalents) lines.push_back("talent " + ToText(talent.PUT_TalentID));
        // An item that was used up may stay in the list with an amount of 0, which counts the same
        // as not having it.
        for (const dbPlayerItem& item : data.PlayerItems)
            if (item.ITM_ItemAmount > 0) lines.push_back("item " + ToText(item.ITM_ItemID) + ": " + ToText(item.ITM_ItemAmount));
        for (const auto& [id, watched] : data.AdsPlayer)
            lines.push_back("advert " + ToText(id) + ": " + ToText(watched.GetDailyCount_AllType()));
        for (const auto& [friendship, player] : data.Friendships)
            lines.push_back("friend " + ToText(friendship.FSI_FRDPLY_ID) + ": " + Name(friendship.FSI_STATUS) + " " +
                            ToText(friendship.FSI_DailyRewardCount) + " " + ToText(friendship.FSI_DailyRewardSendCount));
        // The digest stands for the long character data: a change anywhere in it changes the line,
        // without filling the output with the data itself.
        for (const dbPlayerCharacter& c : data.PlayerCharacters)
            lines.push_back(c.PCR_CharacterName + " " + c.PCR_CharacterSkill + " " + ToText(c.PCR_CurrentGrade) + " " + Name(c.PCR_Status) +
                            " " + ToText(c.PCR_ActionCount) + " " + StringExtension::MD5(c.PCR_CharacterData + c.PCR_CharacterBattleData));
        // Makes the order in which the lists arrived irrelevant, and gives Differences the sorted
        // input it needs.
        std::ranges::sort(lines);
        return lines;
    }

    // Each request of the client once, and some more often.
    void AskForAll();

    // Declared before the clients, which take their device, port and clock from it. Members are
    // built in this order and destroyed in reverse, so the server outlives both clients.
    RunningServer game;
    Caller own{kContent, game.Device("own"), game.Port(), game.clock}, other{kContent, game.Device("other"), game.Port(), game.clock};
    // Belongs to the purchase opened last, whichever of the two clients opened it.
    std::string purchaseSession;
    // The buy_id from the last redeemed purchase, for asking after its status.
    int purchase = 0;
    std::vector<std::pair<int, std::vector<std::string>>> states;  // what the player had after each request
};

// Runs the steps of the table in turn, notes in states what was there after each, and ends with
// the transfer of the account, which costs own its access and therefore comes last. Finally the
// collected codes are held against the operations of the server and of the client, so one that is
// added to either without a step makes the test fail.
void Operations::AskForAll() {
    const dbShopData coins{.SHP_ID = 103};
    // The two receipts differ in nothing but the order number, which makes the second one a
    // purchase of its own.
    const PurchaseProductReceipt receipt{"sorvane.coins.980", "order-1", "e30=", "sandbox"},
        second{"sorvane.coins.980", "order-2", "e30=", "sandbox"};
    auto openPurchase = [&] { OpenPurchase(own, 103); };
    // Collects the ids from the cache when a step calls it, so it sees the mails that the steps
    // before have loaded.
    auto letters = [&] {
        std::vector<int> ids;
        for (const dbplayermail& mail : Data().playermails) ids.push_back(mail.PMA_PLYMAIL_ID);
        return ids;
    };
    // One line per mail, such as "12 read important", leaving out those marked as deleted. Cache
    // has no mails in it, so they are compared through this text.
    auto mailbox = [&] {
        std::string mails;
        for (const dbplayermail& mail : Data().playermails)
            if (mail.PMA_MailStatus != MailStatus::Delete)
                mails += ToText(mail.PMA_PLYMAIL_ID) + (mail.PMA_MailStatus == MailStatus::None ? " new" : " read") +
                         (mail.Important() ? " important\n" : "\n");
        return mails;
    };
    std::string code;
    // The lambdas capture by reference and don't run until the loop below, so what they read from
    // the cache is the state that the step before left. A step without codes sends nothing new; it
    // compares or prepares.
    const struct {
        std::vector<int> codes;
        std::function<void()> ask;
    } steps[] = {
        {{700},
         [&] {
             // Registers the second client once more. Were this done twice on the bad line, the id
             // after the log-in could differ from that of the good walk, and Cache would show it.
             other.Ask([&](auto l) { other.Manager().RegisterActionMono(l, "AB", other.Manager().GetLanguage()); });
             other.LogIn();
         }},
        {{501}, [&] { own.Ask([&](auto l) { m().GetServerBusyNotice(l); }); }},
        {{713}, [&] { own.Ask([&](auto l) { m().ChangeName(l, "林#$"); }); }},
        {{716}, [&] { own.Ask([&](auto l) { m().Complete_Tutorial_Step(l, 2); }); }},
        {{714}, [&] { own.Ask([&](auto l) { m().GetLoginGiftDictionary(l, 1); }); }},
        {{708}, [&] { own.Ask([&](auto l) { m().SetUserPassword(l, "secret"); }); }},
        {{704}, [&] { own.Ask([&](auto l) { m().BindSocialPlatform(l, SocialPlatformEnum::GOOGLEPLAY, "id9"); }); }},
        {{702},
         [&] { other.Ask([&](auto l) { other.Manager().GetLoginFromSocialPlatform(l, SocialPlatformEnum::GOOGLEPLAY, "id9", true); }); }},
        {{705}, [&] { own.Ask([&](auto l) { m().UnBindSocialPlatform(l, SocialPlatformEnum::GOOGLEPLAY); }); }},
        {{}, [&] { CompareWithFreshLogIn("accounts"); }},

        {{1500}, [&] { own.Ask([&](auto l) { m().GetShopItemList(l); }); }},
        {{10000}, [&] { own.Ask([&](auto l) { m().GetIAPList(l); }); }},
        {{10002}, openPurchase},
        {{10005},
         [&] {
             // The id from this reply is what the next step asks about.
             AskFor<RedeemInAppProductReplyObj>(
                 own, [&](M& c, auto l) { c.RedeemInAppProduct_Google(l, coins, receipt, "", purchaseSession); },
                 [&](const auto& reply) { purchase = reply.buy_id; });
         }},
        {{10004}, [&] { own.Ask([&](auto l) { m().GetInAppProductBuyStatus_X(l, purchase); }); }},
        {{10003}, [&] { openPurchase(), own.Ask([&](auto l) { m().RedeemInAppProduct_Apple(l, coins, second, "", purchaseSession); }); }},
        {{10006}, [&] { own.Ask([&](auto l) { m().ReclaimInAppProduct(l, "order-1", 103, "sorvane.coins.980"); }); }},
        {{10001}, [&] { own.Ask([&](auto l) { m().GetIAPRecords(l); }); }},
        {{701}, [&] { own.LogIn(); }},  // brings the coins of the second purchase too
        {{1501}, [&] { own.Ask([&](auto l) { m().BuyShopItem(l, 2001); }); }},
        {{1503}, [&] { own.Ask([&](auto l) { m().BuyShopRandomItem(l, Data().ShopRandomItem_Player, 1); }); }},
        {{1103}, [&] { own.Ask([&](auto l) { m().BuyItem_ItemBox(l, 19997, 2); }); }},
        {{1900}, [&] { own.Ask([&](auto l) { m().RedeemPromoCode(l, "OLDFRIEND"); }); }},
        {{1502}, [&] { own.Ask([&](auto l) { m().RedeemShopEventPointReward(l, 1, 1); }); }},
        {{}, [&] { CompareWithFreshLogIn("purchases"); }},

        {{903},
         [&] {
             own.Ask([&](auto l) { m().GetMailText(l, 0); });
             EXPECT_EQ(Data().mailtexts.size(), 4u);  // one of them has a "#" in it
         }},
        {{906}, [&] { own.Ask([&](auto l) { m().GetAvailableMail_All(l); }); }},
        {{905}, [&] { own.Ask([&](auto l) { m().GetAvailableMail_New(l); }); }},
        {{907}, [&] { own.Ask([&](auto l) { m().SetMailImportant(l, Data().playermails.at(1).PMA_PLYMAIL_ID, true); }); }},
        {{900}, [&] { own.Ask([&](auto l) { m().SetMailsRead(l, letters()); }); }},
        {{902}, [&] { own.Ask([&](auto l) { m().RedeemMailsAttachment(l, letters()); }); }},
        {{901}, [&] { own.Ask([&](auto l) { m().SetMailsDelete(l, {Data().playermails.at(0).PMA_PLYMAIL_ID}); }); }},
        {{},
         [&] {
             // The client has marked mails as read, redeemed and deleted on the strength of the
             // replies. Loading the whole list again must yield the same text, and in the same
             // order, as mailbox doesn't sort.
             const std::string before = mailbox();
             own.Ask([&](auto l) { m().GetAvailableMail_All(l); });
             EXPECT_EQ(mailbox(), before);
             CompareWithFreshLogIn("mails");
         }},

        {{1600}, [&] { own.Ask([&](auto l) { m().GetGaChaSchedule(l); }); }},
        {{1601}, [&] { own.Ask([&](auto l) { m().GaCha(l, 100000, true); }); }},
        {{1602}, [&] { own.Ask([&](auto l) { m().GaCha_Ads(l, 100000, false, true); }); }},
        {{1801}, [&] { own.Ask([&](auto l) { m().RandomAds_RandomItem(l, 0, false); }); }},
        {{1101}, [&] { own.Ask([&](auto l) { m().RecoverStamina_byItem(l, 19997, 1); }); }},
        {{1102},
         [&] {
             // Both kinds of gold are added up, so it doesn't matter from which of them the server
             // takes the price.
             const auto gold = [&] { return Data().playerInfo.PLY_Gold + Data().playerInfo.PLY_FreeGold; };
             const int before = gold();
             own.Ask([&](auto l) { m().RecoverStamina_byGold(l, 5); });
             // Five points were bought: at 2 gold per point, for example, the sum must have gone
             // down by 10.
             EXPECT_EQ(gold(), before - 5 * Data().configGame.GoldPerStamina);
         }},
        {{1104}, [&] { own.Ask([&](auto l) { m().RecoverStamina_Ads(l, false); }); }},
        {{}, [&] { CompareWithFreshLogIn("the gacha and stamina"); }},

        {{1200}, [&] { own.Ask([&](auto l) { m().CreateNewCharacter(l, 1001, "Tom", "[101]", 20103, false); }); }},
        {{1703}, [&] { own.Ask([&](auto l) { m().UseItemCharacterUnlock(l, kTicket, "Tam", "[]", "20402~1", true); }); }},
        {{1704}, [&] { own.Ask([&](auto l) { m().UseItemCharacterUnlockExchangeChip(l, kBigTicket, 1); }); }},
        {{1209}, [&] { own.Ask([&](auto l) { m().UpgradeCharacter(l, 1001); }); }},
        {{1205}, [&] { own.Ask([&](auto l) { m().SetRepresentativeCharacter(l, Data().PlayerCharacters.at(1).PCR_ID, "20402~1"); }); }},
        {{1206}, [&] { own.Ask([&](auto l) { m().SetCharacterSkill(l, PCR(), "20103~1"); }); }},
        {{1217}, [&] { own.Ask([&](auto l) { m().ChangePlayerCharacterName_ByItem(l, PCR(), "湯姆"); }); }},
        {{1213},
         [&] {
             // The slot is paid for with an item, so one is bought first.
             own.Ask([&](auto l) { m().BuyItem_ItemBox(l, 19999, 1); });
             own.Ask([&](auto l) { m().ExpandPlayerCharacterSlot_ByItem(l); });
         }},
        {{1410}, [&] { own.Ask([&](auto l) {
                           m().GetCSVRaw_Check_Character(l, 1, {{DATAPART_CSV::Character_Event, 1001, 1, ""}});
                       }); }},
        {{1411}, [&] { own.Ask([&](auto l) { m().GetCSVRaw_Character(l, 1001, {DATAPART_CSV::Character_Event}); }); }},
        {{}, [&] { CompareWithFreshLogIn("characters"); }},

        {{1201, 1218}, [&] { Fight(false); }},
        {{1202, 1219}, [&] { Fight(true); }},
        {{1220}, [&] { own.Ask([&](auto l) { m().UpdateCharacterAction_Breed_RefreshEvent(l, PCR(), Session(), true, kLogic, false); }); }},
        {{1221}, [&] { own.Ask([&](auto l) { m().UpdateCharacterAction_Breed_RefreshEvent(l, PCR(), Session(), false, kLogic, true); }); }},
        {{1222},
         [&] {
             own.Ask([&](auto l) { m().UpdateCharacterAction_Breed_RefreshEventSelection(l, PCR(), Session(), true, kLogic, false); });
         }},
        {{1223},
         [&] {
             own.Ask([&](auto l) { m().UpdateCharacterAction_Breed_RefreshEventSelection(l, PCR(), Session(), false, kLogic, true); });
         }},
        {{1224}, [&] { own.Ask([&](auto l) { m().UpdateCharacterAction_Breed_RestartBattle(l, PCR(), "", false, kLogic, false); }); }},
        {{1225}, [&] { own.Ask([&](auto l) { m().UpdateCharacterAction_Breed_RestartBattle(l, PCR(), "", true, kLogic, true); }); }},
        {{1700}, [&] { own.Ask([&](auto l) { m().UseItem_Breed(l, kItem, 1, PCR(), Actions(), kLogic, false); }); }},
        {{1701}, [&] { own.Ask([&](auto l) { m().UseItem_Breed(l, kItem, 1, PCR(), Actions(), kLogic, true); }); }},
        {{}, [&] { CompareWithFreshLogIn("days"); }},

        {{1301}, [&] { own.Ask([&](auto l) { m().RedeemFieldGuideReward(l, 101); }); }},
        {{1302}, [&] { own.Ask([&](auto l) { m().GetUnlockedMartialArts(l); }); }},
        {{1303}, [&] { own.Ask([&](auto l) { m().GetUnlockedNPC(l); }); }},
        {{1304}, [&] { own.Ask([&](auto l) { m().GetUnlockedEventRecord(l); }); }},
        {{1305}, [&] { own.Ask([&](auto l) { m().GetUnlockedEndingRecord(l); }); }},
        {{2080}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_GetCurrentRankingSchedule(l); }); }},
        {{2081}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_GetRankingSchedule("Power", 1, l); }); }},
        {{2082}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_GetRankingDetail(1, 0, l); }); }},
        {{}, [&] { CompareWithFreshLogIn("the field guide"); }},

        {{1011}, [&] { own.Ask([&](auto l) { m().GetFriendshipInfoList_Random(l); }); }},
        {{1008}, [&] { own.Ask([&](auto l) { m().FindPlayer(l, ID(other)); }); }},
        {{1001}, [&] { own.Ask([&](auto l) { m().InviteFriendship(l, ID(other)); }); }},
        {{1002},
         [&] {
             // The later steps that fight or visit this friend need a character here. The list is
             // loaded before the answer, so that the invitation is known to this client too.
             other.Ask([&](auto l) { other.Manager().CreateNewCharacter(l, 1005, "Ann", "[]", 20702, false); });
             other.Ask([&](auto l) { other.Manager().GetFriendshipInfoList(l); });
             other.Ask([&](auto l) { other.Manager().AcceptFriendship(l, ID(own)); });
         }},
        {{1006},
         [&] {
             // The first call must succeed and the second must be refused. On the bad line the
             // first one is repeated as well, and those repetitions must not count as a second
             // gift.
             const auto send = [&] { other.Ask([&](auto l) { other.Manager().SendFriendshipReward(l, ID(own)); }); };
             send();
             EXPECT_THROW(send(), std::runtime_error) << "one a day";
         }},
        {{1007}, [&] { own.Ask([&](auto l) { m().SendFriendshipReward_All(l, {ID(other)}); }); }},
        {{1005},
         [&] {
             // The list has to be fetched first, because the gift was sent by the other client and
             // own has heard nothing of it yet. One side then redeems a single gift and the other
             // side uses the request for several.
             own.Ask([&](auto l) { m().GetFriendshipInfoList(l); });
             own.Ask([&](auto l) { m().RedeemFriendshipDailyReward(l, ID(other)); });
             other.Ask([&](auto l) { other.Manager().RedeemFriendshipDailyReward_All(l, {ID(own)}); });
         }},
        {{1204}, [&] { own.Ask([&](auto l) { m().GetOtherPlayerCharacter(l, ID(other), Character(other).PCR_ID); }); }},
        {{1009}, [&] { own.Ask([&](auto l) { m().FriendShipCombat(l, ID(other), Character(other).PCR_ID, PCR()); }); }},
        {{1010}, [&] { own.Ask([&](auto l) { m().FriendShipCombatReport(l, ID(other), Character(other).PCR_ID, true, WonBattle()); }); }},
        {{}, [&] { CompareWithFreshLogIn("friends"); }},

        {{2000}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_GetSectData(l); }); }},
        {{2001}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_InitSectName(StringExtension::UTF8Encode("茶水派"), l); }); }},
        {{}, [&] { CompareWithFreshLogIn("the guild's name"); }},
        {{2002, 2003},
         [&] {
             // HQ comes twice, with Retail in between, so one department is raised a second time
             // after another has been built.
             for (const GuildDepartmentID id : {GuildDepartmentID::HQ, GuildDepartmentID::Retail, GuildDepartmentID::HQ}) {
                 own.Ask([&](auto l) { m().GenericNetworkConnection_UpgradeSectDepartment(id, 1, l); });
                 // Moves the game's clock by five minutes between start and finish, without any
                 // real waiting.
                 game.clock.Advance(300);
                 own.Ask([&](auto l) { m().GenericNetworkConnection_UpgradeSectDepartment_Finish(l); });
             }
             // Here no time passes between the two requests, and both must still be answered with
             // success.
             own.Ask([&](auto l) { m().GenericNetworkConnection_UpgradeSectDepartment(GuildDepartmentID::BattleStage, 1, l); });
             own.Ask([&](auto l) { m().GenericNetworkConnection_UpgradeSectDepartment_Finish(l); });
         }},
        {{},
         [&] {  // newcomers do nothing for the guild
             for (Caller* client : {&own, &other})
                 game.ChangePlayer(ID(*client), [](localserver::Player& player) {
                     // Done for both players, since the friend's character fights for the guild as
                     // well. The date isn't part of Cache, so this change doesn't turn up as a
                     // difference in the next comparison.
                     for (dbPlayerCharacter& character : player.Characters) character.PCR_CreateDate = DateTime::FromCivil(2020, 1, 1);
                 });
         }},
        {{2020}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_GetSectEvent(1, l); }); }},
        {{2021}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_SectEventStartBattle(1, 0, PCR(), l); }); }},
        {{2022}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_SectEventBattleFinish(1, 0, PCR(), WonBattle(), l); }); }},
        {{2041}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_RequestSectFriendAessistance(1, 1, ID(other), l); }); }},
        {{2040}, [&] { other.Ask([&](auto l) { other.Manager().GenericNetworkConnection_GetSectFriendRequestList(l); }); }},
        {{2042},
         [&] {
             // Answers the call for help that own sent in step 2041. The battle has to be started
             // here before the next step can report its end.
             other.Ask([&](auto l) { other.Manager().GenericNetworkConnection_AttackSectFriendBoss(ID(own), Character(other).PCR_ID, l); });
         }},
        {{2043},
         [&] {
             other.Ask([&](auto l) {
                 other.Manager().GenericNetworkConnection_AttackSectFriendBossFinish(ID(own), Character(other).PCR_ID, WonBattle(), l);
             });
         }},
        {{2060}, [&] { own.Ask([&](auto l) { m().GenericNetworkConnection_GetSectExChangeList(1, 0, 0, l); }); }},
        {{2061},
         [&] {
             // Puts the points into the stored guild directly, so the exchange doesn't depend on
             // what the earlier battles brought in.
             game.ChangePlayer(ID(own), [](localserver::Player& player) { player.Sect->SEC_PowerPoint = 100; });
             own.Ask([&](auto l) { m().GenericNetworkConnection_ExchangeSectExchangeItem(1, 2, l); });
         }},
        {{1003}, [&] { own.Ask([&](auto l) { m().DeleteFriendship(l, ID(other)); }); }},
        {{}, [&] { CompareWithFreshLogIn("the guild"); }},

        {{1214},
         [&] {
             // The status has to be set first: continuing is meant for a character that has
             // failed, and none of the steps before brings one to that point. The item is bought
             // next, ahead of the request.
             ChangeCharacter(PCRStatusEnum::Fail);
             own.Ask([&](auto l) { m().BuyItem_ItemBox(l, 231, 1); });
             own.Ask([&](auto l) { m().CharacterBreedFail_Continue(l, PCR(), kLogic, false); });
         }},
        {{1215}, [&] { ChangeCharacter(PCRStatusEnum::FinishEnding), own.Ask([&](auto l) { m().CharacterBreedEnd(l, PCR()); }); }},
        {{1216}, [&] { own.Ask([&](auto l) { m().CharacterBreedFail(l, Data().PlayerCharacters.at(1).PCR_ID); }); }},
        {{}, [&] { CompareWithFreshLogIn("giving up"); }},
        {{1207}, [&] { own.Ask([&](auto l) { m().DeleteCharacter(l, Data().PlayerCharacters.at(1).PCR_ID); }); }},
        {{715}, [&] { own.Ask([&](auto l) { m().LogoutOtherDevices(l); }); }},
        {{}, [&] { CompareWithFreshLogIn("endings"); }},

        {{2004},
         [&] {
             // A day goes by on the game's clock, so that the departments have something to yield,
             // and the log-in brings the client to the new day before it asks.
             game.clock.Advance(86'400), own.LogIn();
             own.Ask([&](auto l) { m().GenericNetworkConnection_RedeemSectDepartment(l); });
             CompareWithFreshLogIn("the guild's yield");
         }},
        {{2005},
         [&] {
             // Stored directly as well, so that the training doesn't hang on what the guild has
             // earned by now.
             game.ChangePlayer(ID(own), [](localserver::Player& player) { player.Sect->SEC_Soul = 100; });
             own.Ask(
                 [&](auto l) { m().GenericNetworkConnection_SetSectDepartment_Skill(GuildDepartmentID::BattleStage, PCR(), 20101, l); });
         }},
        {{2006},
         [&] {
             // Compared before the clock moves, so that a difference found here comes from the
             // training and not from the new day.
             CompareWithFreshLogIn("training");
             game.clock.Advance(86'400), own.LogIn();  // who trains does nothing else for the guild that day
             own.Ask([&](auto l) { m().GenericNetworkConnection_SetSectDepartmentAction_Star(GuildDepartmentID::HQ, {PCR()}, l); });
             CompareWithFreshLogIn("a guild at work");
         }},
    };
    std::set<int> asked = {500, 600, 601, 904, 1000, 1203, 1208, 1210, 1300, 1400, 1401, 1705, 1800};  // at the start
    int request = 0;
    for (const auto& step : steps) {
        // A step without codes keeps the former number, so a failure in the comparison "accounts"
        // is reported under 705. Where a step has two codes, the first one is shown.
        if (!step.codes.empty()) request = step.codes[0];
        // One failed step is reported and the walk goes on, so a single run shows the other
        // failures too. Steps that build on the failed one may then fail in its wake.
        try {
            step.ask();
        } catch (const std::exception& error) {
            ADD_FAILURE() << request << ": " << error.what();
        }
        // Noted even after a failure, so two walks have the same number of entries and can be
        // compared place by place.
        states.emplace_back(request, Cache());
        // Counted as asked even when the step failed. The checks below are about steps that don't
        // exist; failures have been reported already.
        asked.insert(step.codes.begin(), step.codes.end());
    }

    // Asking twice must show the same code, as a player may have noted it down. A new one comes
    // from the separate request further below.
    const auto shownCode = [&] {
        AskFor<GetTransferCodeReplyObj>(
            own, [](M& c, auto l) { c.GetTransferCode(l); }, [&](const auto& reply) { code = reply.transfercode.TransferCode; });
        return code;
    };
    const std::string noted = shownCode();
    EXPECT_EQ(shownCode(), noted);
    AskFor<GetTransferCodeReplyObj>(
        own, [](M& c, auto l) { c.NewTransferCode(l); }, [&](const auto& reply) { code = reply.transfercode.TransferCode; });
    // Kept before the transfer, to be compared with the id that the other client has afterwards.
    const std::string player = m().user_id();
    for (char& letter : code) letter = static_cast<char>(std::tolower(letter));  // as somebody types it
    // The code arrives in lower case and with a space in front, and the server must accept it all
    // the same.
    other.Ask([&](auto l) { other.Manager().UseTransferCodeGetLogin(l, " " + code); });
    other.LogIn();
    EXPECT_EQ(other.Manager().user_id(), player);
    // The account has moved to the other client, so the one that had it before must now be
    // refused.
    EXPECT_THROW(own.Ask([&](auto l) { m().GetCharacterList(l); }), std::runtime_error);
    // The transfer requests were made outside the table, so their codes are added by hand.
    asked.insert({709, 710, 711});

    // This list is the server's and the unqualified one below is the client's. The two exceptions
    // are added between the loops, so if the server should come to know them, this loop would
    // demand a step for them.
    for (const auto& [func, operation] : localserver::AllOperations())
        EXPECT_TRUE(asked.contains(static_cast<int>(func))) << Name(func) << " is asked by no step above";
    asked.insert({400, 1211});  // a sample, and a sale of talents: the server knows neither
    for (const Operation& operation : AllOperations()) EXPECT_TRUE(asked.contains(operation.Code)) << operation.Code;
}

TEST_F(Operations, AreAllAnswered) { AskForAll(); }

// Compares two complete walks on two separate servers, one undisturbed and one with lost replies.
// The comparison holds if both servers hand out the same ids and draws and if a repeated request
// takes effect a single time.
TEST_F(Operations, AreDoneOnceWhenTheirAnswersAreLost) {
    struct GoodLine : Operations {
        GoodLine() { AskForAll(); }
        // TestBody is pure virtual in testing::Test, so it needs a body before the fixture can be
        // built by hand. Nobody calls it; the constructor does the work.
        void TestBody() override {}
        using Operations::states;
    } good;
    // Comes after the fixture has registered and logged in, so both walks begin from the same
    // state.
    for (Caller* client : {&own, &other}) client->HaveBadLine();
    AskForAll();
    // Finds the first place where the walks part. Later differences may merely follow from it, so
    // they aren't reported. If, for example, an item was taken twice, the output names the request
    // and shows the lines "item 19997: 3" and "item 19997: 4".
    const auto [twice, once] = std::ranges::mismatch(states, good.states);
    if (twice == states.end()) return;
    ADD_FAILURE() << twice->first << " is done twice: " << testing::PrintToString(Differences(twice->second, once->second));
}

// Bought while stamina is below its maximum, which the card raises.
TEST_F(Operations, AMonthCardRaisesStaminaOnBothSides) {
    own.Ask([&](auto l) { m().CreateNewCharacter(l, 1001, "Tom", "[]", 20103, false); });
    // Stamina is stored as the time at which it will be full. One day ahead means that some is
    // still lacking, and the log-in afterwards tells the client.
    game.ChangePlayer(ID(own), [&](localserver::Player& player) {
        player.Info.PLY_FullStaminaTime = DateTimeWithZoneHK::Now(game.clock) + TimeSpan::FromDays(1);
    });
    own.LogIn();
    own.Ask([&](auto l) { m().GetShopItemList(l); });
    const int before = Data().GetStamina(Data().Now());
    Buy(1002, "sorvane.pass.month", "order-1");
    // The client must show the gain right after the purchase; the comparison below then confirms
    // that the server arrived at the same number.
    EXPECT_GT(Data().GetStamina(Data().Now()), before);
    CompareWithFreshLogIn("a month card");
}

// An action may be older than its upload, and never newer.
TEST_F(Operations, StaminaOfTheFutureBuysNothing) {
    own.Ask([&](auto l) { m().CreateNewCharacter(l, 1001, "Tom", "[]", 20103, false); });
    // Chooses actions that suit the character's present state, so a refusal further below is due
    // to the stamina and not to an action out of turn.
    DailyLife life(*own.Tables(), 1);
    auto next = [&] { return life.Next(GameSessionSimulation::GetCharDataRaw(Character(own).PCR_CharacterData)); };
    auto upload = [&](const GameAction& action) {
        own.Ask([&](auto l) { m().UpdateCharacterAction(l, PCR(), Session(action), kLogic, false); });
    };
    // Shows that such an upload is accepted while there is stamina, which gives the refusals below
    // their meaning.
    upload(next());
    // Full in two days at the earliest and with no extra points, so there isn't enough left for
    // another action.
    game.ChangePlayer(ID(own), [&](localserver::Player& player) {
        player.Info.PLY_FullStaminaTime = DateTimeWithZoneHK::Now(game.clock) + TimeSpan::FromDays(2);
        player.Info.PLY_StaminaValueAddon = 0;
    });
    own.LogIn();
    GameAction action = next();
    // The action stays the same but for its time, and each variant must be refused: no shift at
    // all, about 32 years ahead, a number too large for a 64-bit integer, and about 32 years back.
    for (float seconds : {0.f, 1e9f, 1e30f, -1e9f}) {
        action.GameActionTime = seconds;
        EXPECT_THROW(upload(action), std::runtime_error) << seconds;
    }
}

// As the page offers it: one more level of what a character knows, while there is one.
TEST_F(Operations, TheGuildTrainsWhatIsKnownToItsHighestLevel) {
    constexpr int known = 20103, unknown = 20011;
    own.Ask([&](auto l) { m().CreateNewCharacter(l, 1001, "Tom", "[]", known, false); });
    own.Ask([&](auto l) { m().GenericNetworkConnection_GetSectData(l); });
    // Taken from the tables, so the cases stay at the limit when the content changes.
    const int highest = own.Tables()->GetSpecialStrike(known)->MaxLevel;
    // The learned level counts along with the trained ones. With a highest level of 5, 3 trained
    // levels make 4 and leave room for one more, while 4 trained levels make 5 and the request
    // must be refused. The last case is a strike that the character hasn't learned.
    const struct {
        int strike, trained;  // levels, beside the one that was learned
        bool canTrain;
    } cases[] = {{known, 0, true}, {known, highest - 2, true}, {known, highest - 1, false}, {unknown, 0, false}};
    for (const auto& c : cases) {
        // Sets up the guild anew for each case, so that a training which succeeded before neither
        // adds a level nor keeps the character busy.
        game.ChangePlayer(ID(own), [&](localserver::Player& player) {
            GuildCharData training;
            // With no trained levels the entry is left out altogether, instead of being stored as
            // 0.
            if (c.trained > 0) training.SSLevels[c.strike] = c.trained;
            player.Sect->SEC_Soul = 1000;
            player.Characters.at(0).PCR_CreateDate = DateTime::FromCivil(2020, 1, 1);
            player.SectDepartments = {{.SPD_ID = GuildDepartmentID::BattleStage, .SPD_Level = 1}};
            player.SectTraining = {{.PCR_CharacterID = PCR(), .SPC_Detail = ToJson(training)}};
            player.SectChallenges.clear();
        });
        const auto train = [&] {
            own.Ask(
                [&](auto l) { m().GenericNetworkConnection_SetSectDepartment_Skill(GuildDepartmentID::BattleStage, PCR(), c.strike, l); });
        };
        // Adds the strike and its trained levels to a failure message, for example "20103 0", as
        // the cases share the same lines.
        SCOPED_TRACE(ToText(c.strike) + " " + ToText(c.trained));
        if (c.canTrain)
            EXPECT_NO_THROW(train());
        else
            EXPECT_THROW(train(), std::runtime_error);
    }
}

// A purchase that was paid and then cut off, and meanwhile its offer is over. Its receipt serves once on the whole server.
TEST_F(Operations, APaidPurchaseIsReclaimed) {
    const PurchaseProductReceipt receipt{"sorvane.coins.60", "order-1", "e30=", "sandbox"};
    // Same order number but another product, to show that the order alone decides whether a
    // receipt has been used.
    const PurchaseProductReceipt again{"sorvane.coins.300", "order-1", "e30=", "sandbox"};
    const std::filesystem::path shop = game.OwnContent() / "Shop.json";
    // Has to happen while the offer still runs, because this start is what the server finds again
    // later.
    OpenPurchase(own, 101);
    std::string entries = ReadFile(shop).value();
    // Replaces the year alone and turns 2099-12-31 into 2021-12-31. If the date weren't in the
    // file, replace would throw std::out_of_range and end the test here.
    entries.replace(entries.find("2099-12-31"), 4, "2021");  // of the first, which is 101
    WriteFile(shop, entries);
    // Makes the server read the changed offers. The start of the purchase must survive this, as
    // the answer to the reclaim below shows.
    game.Restart();
    EXPECT_THROW(OpenPurchase(own, 101), std::runtime_error);
    std::string session;
    // The reclaim hands out a session for the purchase that was begun, although the offer itself
    // can no longer be opened.
    AskFor<IAPRECLAIMSTATUSReplyObj>(
        own, [](M& c, auto l) { c.ReclaimInAppProduct(l, "order-1", 101, "sorvane.coins.60"); },
        [&](const auto& reply) {
            EXPECT_EQ(reply.value, IAPRECLAIMSTATUS::NoBuyRecordFoundButFoundBuyStart);
            session = reply.SeverSession;
        });
    // Differs from the good receipt in its signature alone, so the refusal can't have another
    // cause.
    PurchaseProductReceipt forged = receipt;
    forged.signature = "signature";
    EXPECT_THROW(own.Ask([&](auto l) { m().RedeemInAppProduct_Google(l, {.SHP_ID = 101}, forged, "", session); }), std::runtime_error);
    // Here the receipt is the good one and just the text beside it is far too long. Neither
    // refusal may use up the session or the order, because the next request succeeds with both.
    const std::string endless(100'000, 'x');
    EXPECT_THROW(own.Ask([&](auto l) { m().RedeemInAppProduct_Google(l, {.SHP_ID = 101}, receipt, endless, session); }),
                 std::runtime_error);
    own.Ask([&](auto l) { m().RedeemInAppProduct_Google(l, {.SHP_ID = 101}, receipt, "", session); });
    AskFor<IAPRECLAIMSTATUSReplyObj>(
        other, [](M& c, auto l) { c.ReclaimInAppProduct(l, "order-1", 101, "sorvane.coins.60"); },
        [](const auto& reply) { EXPECT_EQ(reply.value, IAPRECLAIMSTATUS::Redeemed) << "the phone that it was paid on may forget it"; });
    // Gives the other client a valid session for an offer that still runs, so what is left to
    // refuse is the order number that own has redeemed.
    OpenPurchase(other, 102);
    EXPECT_THROW(other.Ask([&](auto l) { other.Manager().RedeemInAppProduct_Google(l, {.SHP_ID = 102}, again, "", purchaseSession); }),
                 std::runtime_error);
}

}  // namespace sorvane
