#include "localserver/month/Month.h"

#include <algorithm>
#include <cstdio>

#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "localserver/month/Fight.h"
#include "model/CharGameSession.h"
#include "model/CharTemplate.h"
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
constexpr int kFreeDraw = 100000, kTicketDraw = 100001;  // draws of the gacha
constexpr int kTea = 111;                                // an item that gives experience

void Require(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(what);
}

std::string Join(const std::vector<std::string>& notes) {
    std::string text;
    for (const std::string& note : notes) text += (text.empty() ? "" : ", ") + note;
    return text;
}

std::string NamesOf(ServerData& data, const std::vector<NetworkItem>& items) {
    std::vector<std::string> names;
    for (const NetworkItem& item : items) {
        const ItemData* row = item.Type == NetworkItemEnum::Item ? Find(data.ItemDatas, item.ID) : nullptr;
        std::string name = row ? row->ItemName : Name(item.Type);
        if (item.Amount > 1) name += " x" + ToText(item.Amount);
        names.push_back(std::move(name));
    }
    return Join(names);
}

}  // namespace

Month::Month(std::filesystem::path contentFolder, const std::filesystem::path& deviceFolder, int port, std::string playerName, int seed,
             Teller tell)
    : client_(contentFolder, deviceFolder, port), playerName_(std::move(playerName)), seed_(seed), tell_(std::move(tell)) {}

void Month::Live(int days) {
    client_.Start();
    client_.Register(playerName_);
    client_.LogIn();
    const dbPlayerInfo& player = client_.Data().playerInfo;
    Say(player.PLY_Name + ", player " + ToText(player.PLY_ID) + ", has logged in.");
    client_.Ask([&](auto listener) { client_.Manager().Complete_Tutorial_Step(listener, 5); });
    ReadMail();
    VisitStore();
    CreateCharacter();
    for (int day = 0; day < days; ++day) {
        // The line goes dead in the middle of an upload, once on the way there and once on the way back.
        if (day == days / 3) CutLine(HeadlessClient::Loss::Reply);
        if (day == days * 2 / 3) CutLine(HeadlessClient::Loss::Request);
        if (day == days / 2) UseItem();
        LiveDay();
    }
    LogInAgain();
}

const dbPlayerCharacter& Month::Character() {
    const dbPlayerCharacter* character = client_.Data().FindCharacter(characterID_);
    Require(character, "the character is gone");
    return *character;
}

CharDataRaw Month::Saved() { return GameSessionSimulation::GetCharDataRaw(Character().PCR_CharacterData); }

void Month::CreateCharacter() {
    const CharTemplate* charTemplate = client_.Tables()->GetCharTemplate(kTemplate);
    Require(charTemplate, "the tables lack the first character");
    client_.Ask([&](auto listener) {
        client_.Manager().CreateNewCharacter(
            [&, listener](const CreateNewCharacterReplyobj& reply) {
                characterID_ = reply.CharacterData.PCR_ID;
                listener(reply);
            },
            kTemplate, charTemplate->CharName, "[101,201]", charTemplate->UltimatePreset.SubjectID, false);
    });
    tables_ = client_.Tables();
    life_ = std::make_unique<DailyLife>(*tables_, seed_);
    Say(charTemplate->CharName + " comes to town.\n");
}

void Month::LiveDay() {
    CharDataRaw c = Saved();
    const int day = c.DayElapsed;
    constexpr int mostChoices = 50;
    for (int choices = 0; c.DayElapsed == day; c = Saved()) {
        Require(++choices < mostChoices, "a day has no end");
        if (c.OngoingBattle != BattleType::None) {
            Fight();
            continue;
        }
        const DailyLife::Choice choice = life_->Next(c);
        Upload(choice.Action);
        if (!choice.Note.empty()) notes_.push_back(choice.Note);
        if (choice.Action.MidTurnActionType == MidTurnActionType::PayBill) ++Bills;
    }
    static constexpr const char *weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"}, *months[] = {"Jan", "Feb"};
    const DateTime date = GameSystem::FindGameDate(day);
    char head[64];
    std::snprintf(head, sizeof head, "%s %2d %s  $%-5d  mood %2d  ", weekdays[date.Weekday()], date.Day(), months[(date.Month() - 1) % 2],
                  c.Cash, c.MoodIndex);
    Say(head + Join(std::exchange(notes_, {})));
}

void Month::CutLine(HeadlessClient::Loss loss) {
    client_.LoseNext(loss);
    notes_.push_back("(the line went dead, the upload went on)");
}

void Month::Upload(const GameAction& action) {
    CharGameSession session;
    session.CharID = characterID_;
    session.VersionID = ToText(client_.Data().configGame.DataVersion) + "-1.0";
    session.AwaitSyncActions = {action};
    session.ActionCompleted = Character().PCR_ActionCount;
    client_.Ask([&](auto listener) {
        client_.Manager().UpdateCharacterAction(listener, characterID_, ToJson(session), NetworkManager::GetClientLogicVersion(), false);
    });
    ++Uploads;
    Require(Character().PCR_ActionCount == session.ActionCompleted + 1, "an action counted more or less than once");
}

void Month::Fight() {
    const sorvane::Fight fight = FightBattle(tables_, Character(), Saved());
    client_.Ask([&](auto listener) {
        client_.Manager().UpdateCharacterBattleEnd_Breed(listener, characterID_, ToJson(fight.Result), Character().PCR_ActionCount,
                                                         NetworkManager::GetClientLogicVersion(), false);
    });
    ++Battles;
    BattlesWon += fight.Result.Resolution == BattleResolution::Win;
    notes_.push_back(fight.Note);
}

void Month::VisitStore() {
    NetworkManager& m = client_.Manager();
    client_.Ask([&](auto listener) { m.GetShopItemList(listener); });
    client_.Ask([&](auto listener) { m.GetGaChaSchedule(listener); });
    std::string drawn;
    client_.Ask([&](auto listener) {
        m.GaCha(
            [&, listener](const GaChaReplyObj& reply) {
                drawn = NamesOf(client_.Data(), reply.GachaResult.OriginalRedeemItems);
                listener(reply);
            },
            kTicketDraw, false);
    });
    client_.Ask([&](auto listener) {
        m.GaCha_Ads(
            [&, listener](const GaChaAdsReplyObj& reply) {
                drawn += ", " + NamesOf(client_.Data(), reply.GachaResult.OriginalRedeemItems);
                listener(reply);
            },
            kFreeDraw, false, false);
    });
    Say("The capsule machine gives: " + drawn + ".");
}

void Month::ReadMail() {
    NetworkManager& m = client_.Manager();
    ServerData& data = client_.Data();
    client_.Ask([&](auto listener) { m.GetMailText(listener, 0); });
    client_.Ask([&](auto listener) { m.GetAvailableMail_All(listener); });
    std::vector<int> ids, gifts;
    for (const dbplayermail& mail : data.playermails) {
        Say("A letter: " + data.GetMailTitle(mail, LanguageE::EN) + ".");
        ids.push_back(mail.PMA_PLYMAIL_ID);
        if (!mail.PMA_MailAttachment.empty()) gifts.push_back(mail.PMA_PLYMAIL_ID);
    }
    client_.Ask([&](auto listener) { m.SetMailsRead(listener, ids); });
    client_.Ask([&](auto listener) { m.RedeemMailsAttachment(listener, gifts); });
}

void Month::UseItem() {
    const int before = Saved().Exp;
    client_.Ask([&](auto listener) {
        client_.Manager().UseItem_Breed(listener, kTea, 1, characterID_, Character().PCR_ActionCount,
                                        NetworkManager::GetClientLogicVersion(), false);
    });
    Require(Saved().Exp > before, "the tea had no effect");
    notes_.push_back("a cup of " + client_.Data().ItemDatas.at(kTea).ItemName + " for " + ToText(Saved().Exp - before) + " experience");
}

void Month::LogInAgain() {
    const std::string saved = Character().PCR_CharacterData;
    const int actions = Character().PCR_ActionCount, gold = client_.Data().playerInfo.PLY_FreeGold;
    client_.LogIn();
    Require(Character().PCR_CharacterData == saved && Character().PCR_ActionCount == actions, "another character came back");
    Require(client_.Data().playerInfo.PLY_FreeGold == gold, "the gold has changed overnight");
    Say("\nLogged in again: " + Character().PCR_CharacterName + " is still there after " + ToText(actions) + " actions, " +
        ToText(BattlesWon) + " of " + ToText(Battles) + " battles won.");
}

}  // namespace sorvane
