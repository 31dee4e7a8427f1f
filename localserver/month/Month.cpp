/*
 * Plays one account's first month against a listening server and checks on the way that client and
 * server agree. Live sends the set-up requests in order, then runs one LiveDay after another, and
 * ends with a second log-in that has to bring back the same character. The state comes from the
 * client's ServerData: Character finds the record, Saved and Myself turn it into game values, and
 * Upload and Fight send one choice back. CreateCharacter has to run before the days, since it sets
 * characterID_, tables_, life_ and diary_.
 */
#include "localserver/month/Month.h"

#include <algorithm>
#include <cstdio>

#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "localserver/month/Fight.h"
#include "model/CharGameSession.h"
#include "model/CharTemplate.h"
#include "model/CharacterSave.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/ItemData.h"
#include "server/client/AccountReplies.h"
#include "server/client/CharacterReplies.h"
#include "server/client/MailReplies.h"
#include "server/client/StoreReplies.h"
#include "server/records/RecordLists.h"
#include "simulation/GameSessionSimulation.h"

namespace sorvane {

namespace {

constexpr int kTemplate = 1001;                          // one that every new player has
// VisitStore passes the ticket draw to GaCha and the free one to GaCha_Ads.
constexpr int kFreeDraw = 100000, kTicketDraw = 100001;  // draws of the gacha
constexpr int kTea = 111;                                // an item that gives experience

// Who is told of: tries what there is to do, and fights as soon as there is somebody to fight.
constexpr Habit kNewcomer{.Name = "newcomer",
                          .Money = 1,
                          .Work = 1,
                          .Comfort = 1,
                          .Learning = 1,
                          .Fame = 2,
                          .RestsBelow = 40,
                          .Savings = 1500,
                          .Training = 1,
                          .Roaming = 1,
                          .Guilds = 6,
                          .Tournaments = 1,
                          .Trying = 80,
                          .Courage = 25};

void Require(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(what);
}

// The steps that a device would play back.
std::vector<ClientAction> StepsOf(const Reply_CharacterBreedData& answer) {
    const auto texts = FromJson<std::vector<std::string>>(answer.clientActionsJson).value();
    std::vector<ClientAction> steps;
    // A text that ParseDataString cannot read is left out, so there may be fewer steps than texts.
    for (const std::string& text : texts)
        if (std::optional<ClientAction> step = ClientAction::ParseDataString(text)) steps.push_back(std::move(*step));
    return steps;
}

}  // namespace

Month::Month(std::filesystem::path contentFolder, const std::filesystem::path& deviceFolder, int port, std::string playerName, int seed,
             Teller tell)
    : client_(contentFolder, deviceFolder, port), playerName_(std::move(playerName)), seed_(seed), tell_(std::move(tell)) {}

void Month::Live(int days) {
    client_.Start();
    client_.Register(playerName_);
    // The log-in fetches the tables that CreateCharacter needs, so it has to come first.
    client_.LogIn();
    client_.Ask([&](auto listener) { client_.Manager().Complete_Tutorial_Step(listener, 5); });
    ReadMail();
    CreateCharacter();
    VisitStore();
    // With 32 days, counted from 0, a reply is lost on day 10, the tea is drunk on day 16 and a
    // request is lost on day 21. With very few days these fall together.
    for (int day = 0; day < days; ++day) {
        // The line goes dead in the middle of an upload, once on the way there and once on the way back.
        if (day == days / 3) client_.LoseNext(HeadlessClient::Loss::Reply);
        if (day == days * 2 / 3) client_.LoseNext(HeadlessClient::Loss::Request);
        if (day == days / 2) UseItem();
        LiveDay();
    }
    LogInAgain();
    SumUp();
}

// Looks the record up on each call, because the replies change what the client holds. Before
// CreateCharacter has set characterID_ there is nothing to find.
const dbPlayerCharacter& Month::Character() {
    const dbPlayerCharacter* character = client_.Data().FindCharacter(characterID_);
    Require(character, "the character is gone");
    return *character;
}

// Parses the saved text into a copy of its own. A copy taken before an upload still shows the old
// state, so callers ask again afterwards.
CharDataRaw Month::Saved() { return GameSessionSimulation::GetCharDataRaw(Character().PCR_CharacterData); }

void Month::CreateCharacter() {
    // Holding the tables here keeps the object that life_ and diary_ are built from alive, even if
    // a later log-in gives the client others.
    tables_ = client_.Tables();
    const CharTemplate* charTemplate = tables_->GetCharTemplate(kTemplate);
    Require(charTemplate, "the tables lack the first character");
    client_.Ask([&](auto listener) {
        client_.Manager().CreateNewCharacter(
            [&, listener](const CreateNewCharacterReplyobj& reply) {
                // Ask waits until its own listener was called, so a listener wrapped around it has
                // to pass the reply on, or the wait would not end.
                characterID_ = reply.CharacterData.PCR_ID;
                listener(reply);
            },
            kTemplate, charTemplate->CharName, "[101,201]", charTemplate->UltimatePreset.SubjectID, false);
    });
    life_ = std::make_unique<HabitualLife>(*tables_, kNewcomer, seed_);
    diary_ = std::make_unique<Diary>(*tables_);
    Say(Diary::Wrap(charTemplate->CharName + " comes to town. " + charTemplate->Description + " For the next month he is you.") + "\n");
}

// Makes one choice after another until the saved day changes. The record is read again after each
// choice, so the next one starts from what the server answered.
void Month::LiveDay() {
    CharDataRaw c = Saved();
    const int day = c.DayElapsed;
    // The counter is raised before the test, so 49 choices pass and a 50th throws. This stops a
    // day that no choice brings to an end.
    constexpr int mostChoices = 50;
    for (int choices = 0; c.DayElapsed == day; c = Saved()) {
        Require(++choices < mostChoices, "a day has no end");
        if (c.OngoingBattle != BattleType::None)
            Fight();
        else
            Upload(life_->Next(c, Myself()));
    }
    static constexpr const char *weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"}, *months[] = {"Jan", "Feb"};
    const DateTime date = GameSystem::FindGameDate(day);
    // By now c holds the state after the day's end, while day and date still belong to the day
    // that is told.
    if (date.Weekday() == 0) diary_->Add("The week ends: " + Standing(c) + ".");
    char heading[16];
    // A heading such as "Sun  1 Jan  " has 12 characters and the closing zero, which fits into 16.
    std::snprintf(heading, sizeof heading, "%s %2d %s  ", weekdays[date.Weekday()], date.Day(), months[(date.Month() - 1) % 2]);
    Say(diary_->TakeDay(heading));
}

CharData Month::Myself() {
    const dbPlayerCharacter& character = Character();
    return *GameSystem::AssembleCharDataFromRecord(character.PCR_CharacterData, character.PCR_CurrentGrade, character.PCR_ID,
                                                   character.PCR_CharacterName, character.PCR_LastUpdate, *tables_);
}

// Sends a session with a single action, so the answer's steps belong to that action alone and the
// diary can tell them together.
void Month::Upload(const GameAction& action) {
    CharGameSession session;
    session.CharID = characterID_;
    session.VersionID = ToText(client_.Data().configGame.DataVersion) + "-1.0";
    session.AwaitSyncActions = {action};
    // Kept from before the request, to be compared with the count after it.
    session.ActionCompleted = Character().PCR_ActionCount;
    std::vector<ClientAction> steps;
    client_.Ask([&](auto listener) {
        client_.Manager().UpdateCharacterAction(
            [&, listener](const UpdateCharacter_Breed_ActionReplyobj& reply) {
                steps = StepsOf(reply.breedData);
                listener(reply);
            },
            characterID_, ToJson(session), NetworkManager::GetClientLogicVersion(), false);
    });
    ++Uploads;
    // This is what the lost requests and replies put to the test. From a count of 57 it has to
    // become 58: 59 would mean that a repeated request counted twice, 57 that it did not count.
    Require(Character().PCR_ActionCount == session.ActionCompleted + 1, "an action counted more or less than once");
    // The comparison adds 1 for a paid bill and 0 for anything else.
    Bills += action.MidTurnActionType == MidTurnActionType::PayBill;
    diary_->Add(action, steps, Saved());
}

void Month::Fight() {
    // The type needs its namespace because the method of the same name hides it. The battle is
    // fought to its end here, and the server gets the result.
    const sorvane::Fight fight = FightBattle(tables_, Myself(), Saved());
    std::vector<ClientAction> steps;
    client_.Ask([&](auto listener) {
        client_.Manager().UpdateCharacterBattleEnd_Breed(
            [&, listener](const UpdateCharacterBattleEnd_BreedActionReply& reply) {
                steps = StepsOf(reply.breedData);
                listener(reply);
            },
            characterID_, ToJson(fight.Result), Character().PCR_ActionCount, NetworkManager::GetClientLogicVersion(), false);
    });
    ++Battles;
    BattlesWon += fight.Result.Resolution == BattleResolution::Win;
    diary_->AddFight(fight.Note, steps, Saved());
}

void Month::VisitStore() {
    NetworkManager& m = client_.Manager();
    client_.Ask([&](auto listener) { m.GetShopItemList(listener); });
    client_.Ask([&](auto listener) { m.GetGaChaSchedule(listener); });
    std::vector<NetworkItem> drawn;
    // Both draws add to the same list, so the check at the end fails only if neither gave an item.
    const auto take = [&](const std::vector<NetworkItem>& items) { drawn.insert(drawn.end(), items.begin(), items.end()); };
    client_.Ask([&](auto listener) {
        m.GaCha(
            [&, listener](const GaChaReplyObj& reply) {
                take(reply.GachaResult.OriginalRedeemItems);
                listener(reply);
            },
            kTicketDraw, false);
    });
    client_.Ask([&](auto listener) {
        m.GaCha_Ads(
            [&, listener](const GaChaAdsReplyObj& reply) {
                take(reply.GachaResult.OriginalRedeemItems);
                listener(reply);
            },
            kFreeDraw, false, false);
    });
    Require(!drawn.empty(), "the capsule machine gives nothing");
}

void Month::ReadMail() {
    NetworkManager& m = client_.Manager();
    ServerData& data = client_.Data();
    client_.Ask([&](auto listener) { m.GetMailText(listener, 0); });
    client_.Ask([&](auto listener) { m.GetAvailableMail_All(listener); });
    // All mails are marked as read, but only those with an attachment are redeemed.
    std::vector<int> ids, gifts;
    for (const dbplayermail& mail : data.playermails) {
        ids.push_back(mail.PMA_PLYMAIL_ID);
        if (!mail.PMA_MailAttachment.empty()) gifts.push_back(mail.PMA_PLYMAIL_ID);
    }
    client_.Ask([&](auto listener) { m.SetMailsRead(listener, ids); });
    client_.Ask([&](auto listener) { m.RedeemMailsAttachment(listener, gifts); });
}

// Runs before LiveDay in the same round, so its note goes into the diary before that day's page is
// taken.
void Month::UseItem() {
    const int before = Saved().Exp;
    client_.Ask([&](auto listener) {
        client_.Manager().UseItem_Breed(listener, kTea, 1, characterID_, Character().PCR_ActionCount,
                                        NetworkManager::GetClientLogicVersion(), false);
    });
    Require(Saved().Exp > before, "the tea had no effect");
    diary_->Add("A cup of " + client_.Data().ItemDatas.at(kTea).ItemName + ". " + client_.Data().ItemDatas.at(kTea).ItemDescription);
}

void Month::LogInAgain() {
    // Copies, not references, because the log-in may replace the client's data. The character is
    // compared as text, so a difference in any saved value shows.
    const std::string saved = Character().PCR_CharacterData;
    const int actions = Character().PCR_ActionCount, gold = client_.Data().playerInfo.PLY_FreeGold;
    client_.LogIn();
    Require(Character().PCR_CharacterData == saved && Character().PCR_ActionCount == actions, "another character came back");
    Require(client_.Data().playerInfo.PLY_FreeGold == gold, "the gold has changed overnight");
}

// Cash and rank come from the given state, the fights from this object's own counters.
std::string Month::Standing(const CharDataRaw& c) const {
    return "$" + ToText(c.Cash) + " in your pocket, rank " + ToText(c.JobRank) + " at work, " + ToText(BattlesWon) + " of " +
           ToText(Battles) + " fights won";
}

void Month::SumUp() { Say("\n" + Diary::Wrap("The first month is over: " + Standing(Saved()) + ". Fifty-nine more are to come.")); }

}  // namespace sorvane
