/*
 * Plays a client's numbered requests against a local server and checks the error codes and the
 * records in the answers. The fixture has one player join before a test begins, and further
 * messengers stand for other people. What happens between requests is kept by the server, so the
 * order of the calls within a test matters, and moving the clock is what turns one day into the
 * next. States that no request can bring about are written straight into the stored player with
 * ChangePlayer. Success is 800; the other codes tell which rule refused the request.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "ServerMessages.h"
#include "foundation/DateTimeExtension.h"
#include "model/BattleResult.h"
#include "model/CharDataRaw.h"
#include "model/CharGameSession.h"
#include "model/CombatCharData.h"
#include "server/records/CharacterRecords.h"
#include "server/records/FieldGuideRecords.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/SectRecords.h"
#include "server/records/ShopRecords.h"
#include "simulation/GameSessionSimulation.h"

// What a player who is alone on one machine can walk through, message by message.

namespace sorvane {

class Flows : public ServerMessages {
protected:
    // GoogleTest builds a new fixture for each test, so nobody inherits another test's player. The
    // member below is initialised before this body runs, which is why it can join here already.
    Flows() { player.Join(); }

    // A field that is missing, or text that doesn't parse as T, throws and so fails the test at
    // this spot, instead of letting it go on with an empty record.
    template <class T>
    T Read(const Messenger::Answer& answer, size_t field) {
        return FromJson<T>(answer.Fields.at(field)).value();
    }
    // Asks the server anew at each call, so it shows the bag after the latest request. An item
    // without a row counts as 0.
    int Held(int item) {
        const auto items = Read<std::vector<dbPlayerItem>>(player.Ask(1705), 0);
        const auto found = std::ranges::find(items, item, &dbPlayerItem::ITM_ItemID);
        return found == items.end() ? 0 : found->ITM_ItemAmount;
    }
    // A new log-in of the same player, for tests in which the clock has moved on since the last
    // one.
    void ComeAgain() { player.Take(player.Ask(701, "system#model#device")); }

    Messenger player = NewMessenger();
};

TEST_F(Flows, ANewPlayerFindsFriends) {
    const std::string fighter = ToText(Read<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID);
    EXPECT_EQ(ToText(player.id).size(), 9u);  // as long as the panel for invitations takes
    // Each call asks again, so the checks below see what the requests between them have changed.
    auto friends = [&] { return Read<std::vector<dbFriendshipInfo>>(player.Ask(1000), 0); };
    const auto invitations = friends();
    ASSERT_EQ(invitations.size(), 2u);
    for (const dbFriendshipInfo& link : invitations) {
        EXPECT_EQ(link.FSI_STATUS, FriendshipInfoStatusEnum::Invited);
        EXPECT_EQ(player.Ask(1002, ToText(link.FSI_FRDPLY_ID)).Error(), 800);
    }
    // Whoever 1011 suggests must be consistent in two places: the skill in the player's info and
    // the strike in the battle data of the representative character, which 1204 finds by
    // "player#character". Both are compared as a pair of strike and level.
    const auto strangers = Read<std::vector<dbPlayerInfo>>(player.Ask(1011), 0);
    EXPECT_EQ(strangers.size(), 10u);
    for (const dbPlayerInfo& stranger : strangers) {
        const std::string representative = ToText(stranger.PLY_ID) + "#" + ToText(stranger.PLY_RepresentativeID);
        const auto record = Read<dbPlayerCharacter>(player.Ask(1204, representative), 0);
        const auto fighter = FromJson<CombatCharData>(record.PCR_CharacterBattleData).value();
        EXPECT_EQ(GetRepresentiveSkillString(stranger.PLY_RepresentativeSkill),
                  std::pair(fighter.UltimateStrikeID, fighter.UltimateStrikeLevel))
            << stranger.PLY_Name << " lends what his character's page shows";
        EXPECT_GT(fighter.UltimateStrikeLevel, 1) << stranger.PLY_Name;
    }
    // A suggested stranger agrees within the same answer, without a second request from the other
    // side. That makes three links below: the two invitations accepted before and this one.
    const auto answer = player.Ask(1001, ToText(strangers[0].PLY_ID));
    EXPECT_EQ(Read<dbFriendshipInfo>(answer, 0).FSI_STATUS, FriendshipInfoStatusEnum::Agree);

    // On both days the first 1005 to the same friend succeeds and the second is refused. Moving
    // the clock by 86,400 seconds opens it again, and the receive count stands at 1 on the second
    // day too instead of adding up.
    for (int day = 0; day < 2; ++day) {
        EXPECT_EQ(friends().size(), 3u);
        for (const dbFriendshipInfo& link : friends()) EXPECT_EQ(link.FSI_DailyRewardReceiveCount, 1);
        EXPECT_EQ(player.Ask(1005, ToText(strangers[0].PLY_ID)).Error(), 800);
        EXPECT_NE(player.Ask(1005, ToText(strangers[0].PLY_ID)).Error(), 800);
        clock.Advance(86'400);
    }

    // One of them asks for help in the guild's event.
    const auto requests = Read<std::vector<dbSectPlayerFriendRequestRecord>>(player.Ask(2040), 2);
    // Stops the test here if the list has another size, because the next line reads its first
    // element.
    ASSERT_EQ(requests.size(), 1u);
    const std::string friendID = ToText(requests[0].PLY_ID), won = ToJson(BattleResult{.Resolution = BattleResolution::Win});
    // The helper's fight takes two requests: 2042 begins it with one of the player's own
    // characters, and 2043 brings the result for the same friend and fighter.
    EXPECT_EQ(player.Ask(2042, friendID + "#" + fighter).Error(), 800);
    EXPECT_EQ(player.Ask(2043, friendID + "#" + fighter + "#" + won).Error(), 800);
}

// Friends load it with each log-in: any other text, and one that no answer can carry, would lock them out.
TEST_F(Flows, WhatACharacterLendsIsWrittenByTheServer) {
    const auto character = Read<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#"), 1);
    const std::string id = ToText(character.PCR_ID), strike = character.PCR_CharacterSkill;
    const auto lent = [&] { return Read<dbPlayerInfo>(player.Ask(1008, ToText(player.id)), 0).PLY_RepresentativeSkill; };
    // Both requests take the character's own skill text and nothing else. Refused with 823 are a
    // text of 100,000 letters, an empty one, and "20103~9", which has the right form of strike and
    // level but a level that this new character hasn't reached.
    for (const int request : {1205, 1206}) {
        EXPECT_EQ(player.Ask(request, id + "#" + strike).Error(), 800);
        for (const std::string& forged : {std::string(100'000, 'x'), std::string("20103~9"), std::string()})
            EXPECT_EQ(player.Ask(request, id + "#" + forged).Error(), 823) << request;
    }
    EXPECT_EQ(lent(), strike);

    // Puts the overlong text into both stored places, the player's info and the character itself.
    // As the answer must still be the real strike, the server can't simply pass on either of the
    // two.
    ChangePlayer(player.id, [](localserver::Player& stored) {
        stored.Info.PLY_RepresentativeSkill = stored.Characters.at(0).PCR_CharacterSkill = std::string(100'000, 'x');
    });
    EXPECT_EQ(lent(), strike) << "stored before";
}

TEST_F(Flows, ARaisedStrikeIsLentAtOnce) {
    Messenger other = NewMessenger();
    other.Take(other.Ask(711, "HUNDREDDAYS#system#model#device"));
    other.Take(other.Ask(701, "system#model#device"));
    const auto character = Read<std::vector<dbPlayerCharacter>>(other.Ask(1203), 0).at(0);
    const auto [strike, level] = GetRepresentiveSkillString(character.PCR_CharacterSkill);
    // One action that raises the character's present strike by a level. The session also names how
    // many actions were completed before it, taken from the character's record, so that it
    // continues where the saved life stands.
    const GameAction raise{.Type = GameActionType::GameTurnActon, .ActionType = ActionType::SpecialStrikeSkillUp, .Value1 = strike};
    const CharGameSession session{.AwaitSyncActions = {raise}, .ActionCompleted = character.PCR_ActionCount};
    EXPECT_EQ(other.Ask(1201, ToText(character.PCR_ID) + "#" + ToJson(session) + "#10000").Error(), 800);

    // The text is strike, tilde, level: strike 20103 at level 1 would become "20103~2". Another
    // player must read it before the owner has sent any 1205, so the raise alone has to update
    // what is lent. The 1205 afterwards must accept the new text as well.
    const std::string raised = ToText(strike) + "~" + ToText(level + 1);
    EXPECT_EQ(Read<dbPlayerInfo>(player.Ask(1008, ToText(other.id)), 0).PLY_RepresentativeSkill, raised);
    EXPECT_EQ(other.Ask(1205, ToText(character.PCR_ID) + "#" + raised).Error(), 800);
}

// Whoever waits for an answer isn't a friend yet, and strangers can't fill anybody's list.
TEST_F(Flows, OnlyFriendsCountAsFriends) {
    const localserver::ServerContent content(kContent);
    const int most = content.Configuration.FriendShipList_InitCount;
    // Replaces the player's links by a full list, as long as the configuration allows, all with
    // the same status. The partners are simply the numbers from 1 upwards.
    const auto change = [&](int id, FriendshipInfoStatusEnum status) {
        ChangePlayer(id, [&](localserver::Player& stored) {
            stored.Friendships.clear();
            for (int i = 0; i < most; ++i) stored.Friendships.push_back({.PLY_ID = id, .FSI_FRDPLY_ID = i + 1, .FSI_STATUS = status});
        });
    };
    Messenger other = NewMessenger();
    other.time += 1000;
    other.Join();
    using Status = FriendshipInfoStatusEnum;
    // A list full of pending links hinders neither direction, while one full of agreed links
    // refuses both with 1402. "received" is the code when the other asks the player with the full
    // list, "sent" the code when that player asks.
    for (const auto& [links, sent, received] :
         {std::tuple{Status::WaitAgree, 800, 800}, {Status::Invited, 800, 800}, {Status::Agree, 1402, 1402}}) {
        change(player.id, links);
        EXPECT_EQ(other.Ask(1001, ToText(player.id)).Error(), received) << Name(links);
        // Takes the link back, or the request in the other direction would meet the one that was
        // just made and no longer test the full list.
        other.Ask(1003, ToText(player.id));
        EXPECT_EQ(player.Ask(1001, ToText(other.id)).Error(), sent) << Name(links);
        other.Ask(1003, ToText(player.id));
    }
    change(player.id, Status::Invited);
    other.Ask(1001, ToText(player.id));
    // Used for reading here: the stored player comes as const and stays as it is. The length must
    // be unchanged although an invitation was added, and the newcomer stands at the end of the
    // list.
    ChangePlayer(player.id, [&](const localserver::Player& stored) {
        EXPECT_EQ(std::ssize(stored.Friendships), most) << "the oldest invitation gave way";
        EXPECT_EQ(stored.Friendships.back().FSI_FRDPLY_ID, other.id);
    });

    // The same full list of agreed friends that earned 1402 above, but now it belongs to one of
    // those whom 1011 suggests. For them the limit doesn't hold.
    const int resident = Read<std::vector<dbPlayerInfo>>(other.Ask(1011), 0).at(0).PLY_ID;
    change(resident, Status::Agree);
    EXPECT_EQ(other.Ask(1001, ToText(resident)).Error(), 800) << "who lives on the server has room for everybody";
}

// The first one is number 1, by which the statistics know it. Those of an older server shared their count with letters.
TEST_F(Flows, CharactersHaveACountOfTheirOwn) {
    const auto create = [&] { return Read<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID; };
    EXPECT_EQ(create(), 1);
    int last = 0;
    // Imitates the older state: the character carries a number from the shared count, and the
    // count for characters is still 0. The next number must follow the highest one in use. If the
    // character had become number 7, the next has to be 8, whereas counting on from 0 would give
    // 1.
    ChangePlayer(player.id, [&](localserver::Player& stored) {
        last = stored.Characters.at(0).PCR_ID = stored.LastID;
        stored.LastCharacterID = 0;
    });
    EXPECT_EQ(create(), last + 1);
}

TEST_F(Flows, ARankingNamesEachPlayerOnce) {
    // The second number is the page, counted from 0, and the rows are in the third field. An empty
    // second page shows that a client which scrolls on doesn't get the same names again.
    const auto page = [&](int number) { return player.Ask(2082, "1#" + ToText(number)).Fields.at(2); };
    EXPECT_NE(page(0).find(ToText(player.id)), std::string::npos);
    EXPECT_EQ(page(1), "[]") << "all stand on the first";
}

TEST_F(Flows, AGuildEventBeginsAnewEachDay) {
    const std::string fighter = ToText(Read<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID);
    // From here on the player is a newcomer to the guild, whom 2021 and 2006 refuse with 4009 on
    // the same day. Without the step of the clock below, the loop would meet that code instead of
    // its own.
    player.Ask(2000);
    EXPECT_EQ(player.Ask(2021, "1#0#" + fighter).Error(), 4009) << "a newcomer";
    EXPECT_EQ(player.Ask(2006, "101#[" + fighter + "]").Error(), 4009) << "or who is deleted afterwards brings capital again and again";
    clock.Advance(86'400);
    // The second round repeats the first with the same codes. If yesterday's win still counted,
    // stage 1 would no longer be out of turn and stage 0 would no longer be open to this fighter.
    for (int day = 0; day < 2; ++day) {
        EXPECT_EQ(player.Ask(2021, "1#1#" + fighter).Error(), 4105) << "no stage can be left out";
        EXPECT_EQ(player.Ask(2021, "1#0#" + fighter).Error(), 800);
        EXPECT_EQ(player.Ask(2022, "1#0#" + fighter + "#" + ToJson(BattleResult{.Resolution = BattleResolution::Win})).Error(), 800);
        EXPECT_EQ(player.Ask(2021, "1#0#" + fighter).Error(), 4104);
        clock.Advance(86'400);
    }
}

// An attempt after the other, and one that ends on the next day.
TEST_F(Flows, TheArenaRemembersWoundsAndForgetsYesterday) {
    // Four characters, so that each attempt of the first day can be made by one who hasn't fought
    // yet.
    std::string fighters[4];
    for (std::string& fighter : fighters) fighter = ToText(Read<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID);
    // A newcomer to the guild can't fight on the first day, so a day has to pass before the
    // attempts.
    player.Ask(2000);
    clock.Advance(86'400);
    const auto begin = [&](int stage, const std::string& fighter) { return player.Ask(2021, "1#" + ToText(stage) + "#" + fighter); };
    const auto end = [&](int stage, const std::string& fighter, const BattleResult& result) {
        return player.Ask(2022, "1#" + ToText(stage) + "#" + fighter + "#" + ToJson(result));
    };
    const BattleResult won{.Resolution = BattleResolution::Win};
    // A defeat that reports how much health each opponent had left, in the order of the stage's
    // opponents.
    const auto lost = [](const std::vector<int>& health) {
        BattleResult result{.Resolution = BattleResolution::Lose};
        for (const int left : health) result.NPCStatistics.push_back({.EndHP = left});
        return result;
    };
    const localserver::ServerContent content(kContent);
    begin(0, fighters[0]);
    EXPECT_EQ(Read<RedeemRewardResult>(end(0, fighters[0], won), 2).OriginalRedeemItems,
              content.SectEvents.at(0).STE_StageDetailObj.at(0).rewards)
        << "the event's own reward comes with its last stage";
    begin(1, fighters[1]);
    // The first opponent is reported at -3 and is remembered as 0, the second keeps 70. The next
    // fighter gets these values when the stage begins again.
    end(1, fighters[1], lost({-3, 70}));
    EXPECT_EQ(Read<dbSectPlayerStage>(begin(1, fighters[2]), 0).STE_RemainHP, "[0,70]");
    // Each opponent keeps the lower of the remembered and the reported health: 0 and 9 give 0, 70
    // and 50 give 50. A report can't bring back somebody who was already beaten.
    EXPECT_EQ(Read<dbSectPlayerStage>(end(1, fighters[2], lost({9, 50})), 0).STE_RemainHP, "[0,50]") << "nobody heals between";
    begin(1, fighters[3]);
    // A defeat with nobody left standing contradicts itself, so its zeros aren't taken over and
    // the [0,50] from before remains.
    EXPECT_EQ(Read<dbSectPlayerStage>(end(1, fighters[3], lost({0, 0})), 0).STE_RemainHP, "[0,50]") << "somebody must be there to beat";

    clock.Advance(86'400);
    begin(0, fighters[0]);
    clock.Advance(86'400);
    // The fight began yesterday and is won today. The reward is still paid, but the event in the
    // answer is today's and stays at stage 0, so the late win doesn't use up the new day's first
    // stage.
    const auto late = end(0, fighters[0], won);
    EXPECT_FALSE(Read<RedeemRewardResult>(late, 2).OriginalRedeemItems.empty());
    EXPECT_EQ(Read<dbSectPlayerEvent>(late, 1).STE_StageIndex, 0);
    EXPECT_EQ(begin(0, fighters[0]).Error(), 800) << "the new day's stage is still there";
}

TEST_F(Flows, FriendsHelpWithAStageAndItsOwnerIsRewardedOnce) {
    const std::string won = ToJson(BattleResult{.Resolution = BattleResolution::Win});
    Messenger friends[] = {NewMessenger(), NewMessenger()};
    std::string fighters[2];
    for (int i : {0, 1}) {
        friends[i].time += i + 1;  // two of the same moment would be one
        friends[i].Join();
        fighters[i] = ToText(Read<dbPlayerCharacter>(friends[i].Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID);
        // The player invites and the friend accepts with 1002. Unlike the suggested strangers, a
        // real player has to answer.
        player.Ask(1001, ToText(friends[i].id));
        friends[i].Ask(1002, ToText(player.id));
    }
    // Another character of the first friend, kept for the second stage at the end of the test.
    const std::string second = ToText(Read<dbPlayerCharacter>(friends[0].Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID);
    const std::string own = ToText(Read<dbPlayerCharacter>(player.Ask(1200, "1001#54#[]#20103#"), 1).PCR_ID);
    // Reads the balance from the answer to a new log-in. The player takes up that answer before
    // going on, since the requests that follow belong to the same messenger.
    const auto diamonds = [&] {
        const auto answer = player.Ask(701, "system#model#device");
        player.Take(answer);
        return Read<dbPlayerInfo>(answer, 2).PLY_FreeGold;
    };
    // In the first round the fights begin on one day and end on the next, in the second they end
    // on the day they began. The sums must be the same either way.
    for (const int length : {86'400, 0}) {  // of the fights; the first ones end on the next day
        clock.Advance(86'400);
        for (Messenger& each : friends) EXPECT_EQ(player.Ask(2041, "2#0#" + ToText(each.id)).Error(), 800);
        EXPECT_EQ(player.Ask(2021, "2#0#" + own).Error(), 800);
        for (int i : {0, 1}) EXPECT_EQ(friends[i].Ask(2042, ToText(player.id) + "#" + fighters[i]).Error(), 800);
        clock.Advance(length);
        // Read after the clock has moved, so that nothing a new day might bring is mistaken for a
        // reward of the fights.
        const int before = diamonds();
        for (int i : {0, 1}) {
            const auto answer = friends[i].Ask(2043, ToText(player.id) + "#" + fighters[i] + "#" + won);
            EXPECT_GT(Read<dbSectPlayerEvent>(answer, 1).STE_Point, 0) << "points go to who fought";
            EXPECT_FALSE(Read<RedeemRewardResult>(answer, 2).OriginalRedeemItems.empty());
            // Stays at 200 above the start after the second friend's win too: the first win pays
            // the owner, the second adds nothing for him, though both helpers get their own points
            // and items.
            EXPECT_EQ(diamonds(), before + 200);
        }
        // The owner's own win adds 50 to the 200, so the balance ends 250 above the start. Had the
        // stage's help been paid again, it would be 450.
        EXPECT_EQ(player.Ask(2022, "2#0#" + own + "#" + won).Error(), 800);
        EXPECT_EQ(diamonds(), before + 200 + 50) << "for the stage alone";
    }

    // Another stage, the same friend.
    EXPECT_EQ(player.Ask(2041, "1#0#" + ToText(friends[0].id)).Error(), 800);
    EXPECT_EQ(friends[0].Ask(2042, ToText(player.id) + "#" + second).Fields.at(0), "0") << "that stage isn't finished";
    // The helper is rewarded once more because this is another event's stage, and although the
    // owner hasn't begun a fight there himself.
    EXPECT_FALSE(
        Read<RedeemRewardResult>(friends[0].Ask(2043, ToText(player.id) + "#" + second + "#" + won), 2).OriginalRedeemItems.empty());
}

TEST_F(Flows, GiftsReachTheOthersWhenAFriendHasLeft) {
    for (const dbFriendshipInfo& link : Read<std::vector<dbFriendshipInfo>>(player.Ask(1000), 0))
        player.Ask(1002, ToText(link.FSI_FRDPLY_ID));
    const auto friends = Read<std::vector<dbFriendshipInfo>>(player.Ask(1000), 0);
    // The one who left is put first in the lists below, so a server that gives up at the first
    // unknown number would miss the friend who stays. With 7 gone and 8 still a friend, "[7,8]"
    // must answer "[8]".
    const std::string stays = ToText(friends.at(0).FSI_FRDPLY_ID), left = ToText(friends.at(1).FSI_FRDPLY_ID);
    player.Ask(1003, left);
    EXPECT_EQ(player.Ask(1007, "[" + left + "," + stays + "]").Fields.at(0), "[" + stays + "]");
    EXPECT_EQ(player.Ask(1005, "[" + left + "," + stays + "]").Fields.at(0), "[" + stays + "]");
    // A single number instead of a list has nobody else to reach, so the refusal comes as an error
    // code.
    EXPECT_EQ(player.Ask(1006, left).Error(), 1400) << "one alone is told why";
}

TEST_F(Flows, EveryTabOfTheFieldGuideHasEntriesAndMilestones) {
    const auto entries = Read<std::vector<dbFieldGuideReward>>(player.Ask(1300), 0);
    using Type = GuideTypeEnum;
    for (Type type : {Type::NPC, Type::MartialArts, Type::Events, Type::Endings, Type::Region, Type::TalentExchangePoint}) {
        int rows = 0, milestones = 0;
        // The conditional chooses which of the two counters goes up. An entry counts either as a
        // milestone, when its condition is the total, or as an ordinary row.
        for (const dbFieldGuideReward& entry : entries)
            if (entry.FGR_Type == type) ++(entry.FGR_Condition_Type == GuideConditionTypeEnum::TotalGuide ? milestones : rows);
        EXPECT_GE(milestones, 3) << Name(type);
        // Five rows are asked of each tab but the exchange of talents, which may have fewer.
        EXPECT_TRUE(rows >= 5 || type == Type::TalentExchangePoint) << Name(type);
    }
    for (const dbFieldGuideReward& entry : entries)
        if (entry.FGR_Type == Type::Endings && entry.FGR_Condition_Type == GuideConditionTypeEnum::IDList) {
            EXPECT_EQ(entry.IDList.size(), 1u) << entry.FGR_ID;  // others can't be replayed
        }
    EXPECT_EQ(player.Ask(1301, "801").Error(), 2001);  // no talent points yet
}

TEST_F(Flows, TheTutorialHasItsOwnDrawOnce) {
    constexpr int ticket = 19998;
    // Looks for the pool's number in the raw text of the list, which is enough to tell whether the
    // client would show it.
    auto isOnShow = [&] { return player.Ask(1600).Fields[0].find("2000001") != std::string::npos; };
    EXPECT_FALSE(isOnShow());
    // Before the tutorial the draw is refused with 2011, as the pool isn't open yet. The four
    // steps then bring the ticket and open the pool together.
    EXPECT_EQ(player.Ask(1601, "2000001#0").Error(), 2011);
    for (int step = 1; step <= 4; ++step) player.Ask(716, ToText(step));
    EXPECT_EQ(Held(ticket), 1);
    EXPECT_TRUE(isOnShow());
    EXPECT_EQ(player.Ask(1601, "2000001#0").Error(), 800);
    // After the one draw the code is 1301, another one than before the tutorial, when the pool was
    // still closed.
    EXPECT_EQ(player.Ask(1601, "2000001#0").Error(), 1301);
}

TEST_F(Flows, ADrawBringsFightersForTheGuild) {
    player.Ask(1900, "SVJPTkZJU1Q=");
    for (int i = 0; i < 40; ++i) player.Ask(1103, "19994#1");
    player.Ask(902, player.Ask(906).Fields[0].empty() ? "[]" : "[1,2,3,4,5,6,7,8,9]");
    std::vector<dbPlayerCharacter> fighters;
    while (player.Ask(1601, "100001#0").Error() == 800) fighters = Read<std::vector<dbPlayerCharacter>>(player.Ask(1203), 0);
    ASSERT_FALSE(fighters.empty());
    EXPECT_TRUE(fighters[0].JiangHuCharacter());
    const auto fighter = FromJson<CombatCharData>(fighters[0].PCR_CharacterBattleData).value();
    // The skill text of a drawn fighter must agree with his battle data, just as with the
    // strangers whom a new player meets.
    EXPECT_EQ(GetRepresentiveSkillString(fighters[0].PCR_CharacterSkill), std::pair(fighter.UltimateStrikeID, fighter.UltimateStrikeLevel));
    EXPECT_NE(player.Ask(1303).Fields[0].find(ToText(fighters[0].PCR_CharacterID)), std::string::npos);

    // They take none of the places for those who are raised, and leave none.
    const auto raise = [&] { return player.Ask(1200, "1001#54#[]#20103#"); };
    const int places = localserver::ServerContent(kContent).Configuration.PlayerCharacterSlotLimit_Init;
    std::string raised;
    // Fills all places of the configuration while the drawn fighters are present. If they took
    // places, one of these requests would fail before the count is reached.
    for (int i = 0; i < places; ++i) raised = ToText(Read<dbPlayerCharacter>(raise(), 1).PCR_ID);
    EXPECT_EQ(raise().Error(), 1909);
    // Letting a drawn fighter go frees no place, so the next request is still refused. Letting one
    // of the raised characters go frees exactly the place that the last request takes.
    player.Ask(1207, ToText(fighters[0].PCR_ID));
    EXPECT_EQ(raise().Error(), 1909);
    player.Ask(1207, raised);
    EXPECT_EQ(raise().Error(), 800);
}

TEST_F(Flows, SomeOffersAlwaysEndSoonAndOthersBeginNextMonth) {
    // Looks at the shop on three dates a week apart. One offer must be running each time with at
    // most 7 days left, the other must still lie ahead, by at most 31 days, and can't be bought
    // yet. Fixed dates would fail one of the rounds.
    for (int week = 0; week < 3; ++week) {
        const auto entries = Read<std::vector<dbShopData>>(player.Ask(1500), 0);
        const DateTime now = DateTimeWithZoneHK::Now(clock);
        const dbShopData &ending = *std::ranges::find(entries, 2003, &dbShopData::SHP_ID),
                         &coming = *std::ranges::find(entries, 2004, &dbShopData::SHP_ID);
        EXPECT_TRUE(ending.START_DATE <= now && now < ending.END_DATE && ending.END_DATE <= now + TimeSpan::FromDays(7));
        EXPECT_TRUE(now < coming.START_DATE && coming.START_DATE <= now + TimeSpan::FromDays(31));
        EXPECT_EQ(player.Ask(1501, "2004").Error(), 1311);
        clock.Advance(7 * 86'400);
    }
    // Three weeks after the first look the running offer can still be bought.
    EXPECT_EQ(player.Ask(1501, "2003").Error(), 800);
}

// Once, however long the player then stays away.
TEST_F(Flows, ALetterComesAfterAWeek) {
    const auto letters = [&] {
        const auto mails = Read<std::vector<dbplayermail>>(player.Ask(906), 0);
        return std::ranges::count(mails, 10, &dbplayermail::MMA_MAIL_ID);
    };
    // The days add up: the log-ins come 0, 6, 9, 10 and 20 days after the start. The letter is
    // missing up to day 6, is there on day 9, and stays a single one on day 10 and after ten more
    // days away.
    for (const auto& [days, count] : {std::pair{0, 0}, {6, 0}, {3, 1}, {1, 1}, {10, 1}}) {
        clock.Advance(days * 86'400.);
        ComeAgain();
        EXPECT_EQ(letters(), count) << days;
    }
}

TEST_F(Flows, ANewcomerHasOneCalendarOfGiftsForAWeek) {
    for (int day = 1; day <= 9; ++day) {
        // The outer key is the group of a calendar, the inner map holds its days. Only the groups
        // matter here.
        const auto calendars = Read<OrderedMap<int, OrderedMap<int, dbLoginGift>>>(player.Ask(714), 0);
        std::vector<int> groups;
        for (const auto& [group, days] : calendars) groups.push_back(group);
        // Days 1 to 7 show group 2 alone, and from day 8 groups 1 and 3 take its place. Nine days
        // cover both sides of the change.
        EXPECT_EQ(groups, day <= 7 ? std::vector{2} : std::vector({1, 3})) << "day " << day;
        clock.Advance(86'400);
        ComeAgain();
    }
}

// Its notice says itself whether it holds.
TEST_F(Flows, AServerCanBeClosedWhileItRuns) {
    // The test overwrites the notice, so the server's files are copied into its own folder.
    // Deployment and tables are only read and can remain links to the project's.
    const std::filesystem::path content = folder.Path / "content";
    std::filesystem::create_directories(content / "server");
    for (const char* name : {"deployment", "tables"}) std::filesystem::create_directory_symlink(kContent / name, content / name);
    for (const auto& file : std::filesystem::directory_iterator(kContent / "server"))
        std::filesystem::copy(file.path(), content / "server" / file.path().filename());
    // The old server has to be gone before another one opens the same folder.
    server.reset();
    server.emplace(content, folder.Path, clock, RunningServer::seed);
    // Builds the message without sending it, so that the very same text can be sent twice, now and
    // after the server is closed.
    const std::string purchase = player.Say(1103, "201#1");
    EXPECT_EQ(player.Send(purchase)->Error(), 800);
    const std::string notice = ReadFile(content / "server/BusyNotice.json").value();
    // Inserts the new entry right after the first brace and keeps the rest of the notice. The
    // server isn't restarted: it has to notice the changed file by itself.
    WriteFile(content / "server/BusyNotice.json", "{\"Closed\": true," + notice.substr(notice.find('{') + 1));
    EXPECT_EQ(player.Ask(1203).Error(), 814);
    EXPECT_EQ(player.Ask(701, "system#model#device").Error(), 814);
    for (const int publicly : {500, 501, 600}) EXPECT_EQ(player.Ask(publicly).Error(), 800) << "who starts the game shall read why";
    WriteFile(content / "server/BusyNotice.json", R"({"Closed": true, "Title": {"0": ["x", "x", "Back at noon"]}})");
    EXPECT_NE(player.Ask(501).Fields.at(0).find("Back at noon"), std::string::npos);
    // The repeated text gets its earlier answer even from a closed server, so a client whose
    // connection broke still learns how its purchase went. A new purchase of the same goods is
    // refused.
    EXPECT_EQ(player.Send(purchase)->Error(), 800) << "this was done before";
    EXPECT_EQ(player.Ask(1103, "201#1").Error(), 814);
}

TEST_F(Flows, ABrowserSeesBannersAndNews) {
    // The links in the list of banners must carry the port that the server was told.
    server->SetPort(5051);
    // Hands the head of a request directly to the server, without a socket, so targets that a
    // browser would tidy up arrive as they are written.
    auto get = [&](const std::string& target) { return server->Browse("GET " + target + " HTTP/1.1\r\nHost: 127.0.0.1"); };
    const std::string list = get("/game/?Region=zh&mod=NVPGenBanner&Type=0");
    EXPECT_NE(list.find("\"count\":2"), std::string::npos) << list;
    EXPECT_NE(list.find("http://127.0.0.1:5051/Banners/mainL1ZHLv1Ls1002_20200101-000000_20991231-235959.png"), std::string::npos);
    EXPECT_NE(get("/game/?Region=en&mod=NVPGenBanner&Type=0").find("mainL1ENLv1"), std::string::npos);
    // A type without banners is still answered with a list, whose count is 0.
    EXPECT_NE(get("/game/?Region=zh&mod=NVPGenBanner&Type=9").find("\"count\":0"), std::string::npos);
    for (const char* page : {"/Sorvane2Web/News/index2.html", "/Sorvane2Web/News_cn/index2.html", "/Sorvane2Web/News_en/index2.html"})
        EXPECT_NE(get(page).find("openurl"), std::string::npos) << page;
    // Neither a path that climbs out of the folders, nor a bare folder, nor a target without its
    // leading slash, nor an empty one may bring anything but 404.
    for (const char* outside : {"/", "/../server/Rules.json", "/Banners/../../server/Rules.json", "/Sorvane2Web", "nothing", ""})
        EXPECT_TRUE(get(outside).starts_with("HTTP/1.1 404")) << outside;
    // Common file systems allow names of 255 bytes, so looking for this one can end in an error
    // instead of a plain "not there". That too must become a 404.
    EXPECT_TRUE(get("/" + std::string(300, 'a')).starts_with("HTTP/1.1 404")) << "no file can have such a name";
}

// The game has promised it to whoever sees an ending for the first time.
TEST_F(Flows, ALifeThatEndsBringsSomethingRareAndNew) {
    // What is won may differ from life to life, so twelve separate players are tried. Moving the
    // time on for both messengers keeps their log-ins apart.
    for (int life = 0; life < 12; ++life) {
        Messenger other = NewMessenger();
        other.time = player.time += 1000;
        const auto answer = other.Ask(711, "LASTDAYS#system#model#device");
        other.Take(answer);
        other.Take(other.Ask(701, "system#model#device"));
        // Must be read before the reward is claimed, or a talent that was just won would look like
        // one the player already had.
        const auto had = Read<std::vector<dbPlayerUnlockTalent>>(other.Ask(1210), 0);
        const auto lives = Read<std::vector<dbPlayerCharacter>>(other.Ask(1203), 0);
        const auto ended = std::ranges::find(lives, PCRStatusEnum::FinishEnding, &dbPlayerCharacter::PCR_Status);
        const auto reward = Read<RedeemRewardResult>(other.Ask(1215, ToText(ended->PCR_ID)), 2);
        // One thing in the reward is enough: an item numbered 500 to 599, as the division drops
        // the last two digits (512 / 100 is 5, 600 / 100 is 6), or a talent that wasn't unlocked
        // before.
        EXPECT_TRUE(std::ranges::any_of(reward.OriginalRedeemItems, [&](const NetworkItem& item) {
            return (item.Type == NetworkItemEnum::Item && item.ID / 100 == 5) ||
                   (item.Type == NetworkItemEnum::Talent &&
                    std::ranges::find(had, item.ID, &dbPlayerUnlockTalent::PUT_TalentID) == had.end());
        })) << ToJson(reward);
    }
}

// Each stands where its name says.
TEST_F(Flows, PreparedPlayersWaitBehindTheirCodes) {
    // The record as the server lists it, together with the character that is unpacked from its
    // saved text. Some of the conditions below need both.
    struct Saved {
        dbPlayerCharacter Record;
        CharDataRaw Character;
    };
    // Each condition gets all characters of the prepared player in the order of the server's list,
    // since LASTDAYS is about three of them: two lives that ended differently and one that is
    // still going on.
    const struct {
        const char* code;
        std::function<bool(const std::vector<Saved>&)> isThere;
    } cases[] = {
        {"HUNDREDDAYS",
         [](const auto& all) {
             const CharDataRaw& c = all.at(0).Character;
             return c.DayElapsed >= 100 && c.Veterancy == 60 && c.JobRank == 5 && c.OngoingQuests.size() == 2 && c.Cash > 50'000;
         }},
        {"DEBTCRISIS",
         [](const auto& all) {
             return all.at(0).Character.CurrentGameDayPhase == GameDayPhase::DebtCrisis && all[0].Record.PCR_Status == PCRStatusEnum::Fail;
         }},
        {"INBATTLE", [](const auto& all) { return all.at(0).Character.OngoingBattle != BattleType::None; }},
        {"STORELESSON", [](const auto& all) { return all.at(0).Character.DayElapsed == 9; }},
        {"LASTDAYS",
         [](const auto& all) {
             return all.size() == 3 && all[0].Record.PCR_Status == PCRStatusEnum::FailEnd &&
                    all[1].Record.PCR_Status == PCRStatusEnum::FinishEnding && all[2].Character.DayElapsed == 1823;
         }},
    };
    for (const auto& c : cases) {
        Messenger other = NewMessenger();
        other.time = player.time += 1000;  // or it would be the same message
        const auto answer = other.Ask(711, std::string(c.code) + "#system#model#device");
        // Without a player behind the code the requests below would have nobody to speak for, so
        // the test stops and names the code.
        ASSERT_EQ(answer.Error(), 800) << c.code;
        other.Take(answer);
        other.Take(other.Ask(701, "system#model#device"));
        std::vector<Saved> all;
        for (const dbPlayerCharacter& record : Read<std::vector<dbPlayerCharacter>>(other.Ask(1203), 0))
            all.push_back({record, GameSessionSimulation::GetCharDataRaw(record.PCR_CharacterData)});
        EXPECT_TRUE(c.isThere(all)) << c.code;
    }
}

}  // namespace sorvane
