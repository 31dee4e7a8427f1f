#include "localserver/PreparedPlayers.h"

#include <functional>
#include <stdexcept>

#include "foundation/Json.h"
#include "localserver/Accounts.h"
#include "localserver/Characters.h"
#include "localserver/Collection.h"
#include "localserver/Residents.h"
#include "localserver/Rewards.h"
#include "localserver/month/DailyLife.h"
#include "localserver/month/Fight.h"
#include "model/CharGameSession.h"
#include "model/GameValues.h"
#include "server/records/RecordLists.h"
#include "simulation/FieldGuideProgress.h"
#include "simulation/GameSessionSimulation.h"

namespace sorvane::localserver {

namespace {

constexpr int kSeed = 20, kMonthPass = 1000;

// The days of one character, lived by the rules and without a client.
class Life {
public:
    Life(Request& request, int templateID, const std::string& name, bool hasGuide = false)
        : request_(request), rules_(*request.Content.Tables, &request.Random()), life_(*request.Content.Tables, kSeed) {
        MakeCharacter(request, templateID, 1, false, name, "[]", hasGuide);
        id_ = request.Own().Characters.back().PCR_ID;
        saved_ = GameSessionSimulation::GetCharDataRaw(Character().PCR_CharacterData);
    }

    const CharDataRaw& Saved() const { return saved_; }
    dbPlayerCharacter& Character() { return *FindBy(request_.Own().Characters, &dbPlayerCharacter::PCR_ID, id_); }
    void LeaveBillsUnpaid() { life_.PaysBills = false; }

    void LiveUntil(const std::function<bool(const CharDataRaw&)>& isThere) {
        constexpr int most = 50'000;  // choices in the longest life
        for (int choices = 0; !isThere(saved_); ++choices) {
            if (choices == most) throw std::runtime_error("a life stands still on day " + ToText(saved_.DayElapsed));
            if (saved_.OngoingBattle == BattleType::None)
                Choose(life_.Next(saved_).Action);
            else
                Fight();
        }
    }
    // At the office's door, with nothing going on.
    void LiveUntilDay(int day) {
        LiveUntil([=](const CharDataRaw& c) { return c.DayElapsed >= day && c.CurrentGameDayPhase == GameDayPhase::OfficeStart; });
    }

    void Choose(const GameAction& action) {
        const int count = Character().PCR_ActionCount;
        const CharGameSession session{.AwaitSyncActions = {action}, .ActionCompleted = count};
        Keep(rules_.ExecuteGameSession(Character().PCR_CurrentGrade, saved_, session, count, [](int, float) { return true; }));
    }

    // What would take longer than the days that were lived.
    void Change(const std::vector<ValueUpdate>& updates) {
        FieldGuideProgress::TestCharDataRawValueUpdate(updates, saved_);
        Character().PCR_CharacterData = ToJson(saved_);
    }

    // The character came to town when its first day was.
    void SetBack() {
        const TimeSpan lived = TimeSpan::FromDays(saved_.DayElapsed + 1);
        Character().PCR_CreateDate = request_.Now - lived;
        DateTime& registered = request_.Own().Login.PLY_RegisterDate;
        registered = std::min(registered, Character().PCR_CreateDate);
    }

private:
    void Fight() {
        const BattleResult result = FightBattle(request_.Content.Tables, Character(), saved_).Result;
        std::string record;
        const SimulateSession session =
            rules_.BattleResolution(saved_, Character().PCR_CurrentGrade, ToJson(result), Character().PCR_ActionCount, record);
        CollectOpponents(request_.Own(), session.KillRecords, result.Resolution == BattleResolution::Win);
        Keep(session);
    }
    void Keep(const SimulateSession& session) {
        if (session.ActionProcessed == 0) throw std::runtime_error(session.ErrorLog.value_or("a choice was not taken"));
        saved_ = session.ResultCharDataRaw;
        StoreDays(request_, Character(), session);
    }

    Request& request_;
    GameSessionSimulation rules_;
    DailyLife life_;
    CharDataRaw saved_;
    int id_ = 0;
};

void MakeHundredDays(Request& request) {
    Life life(request, 1001, "梁一拳");
    life.LiveUntilDay(98);
    while (life.Saved().OngoingQuests.size() < 2 && !life.Saved().QuestSelection.empty()) {
        life.Choose(DailyLife::Main(life.Saved(), ActionType::GetQuest, life.Saved().QuestSelection.front()));
        life.LiveUntilDay(life.Saved().DayElapsed + 1);
    }
    life.LiveUntilDay(100);
    life.Change({{CharValues::Veterancy, 60 - life.Saved().Veterancy},
                 {CharValues::JobRank, 5 - life.Saved().JobRank},
                 {CharValues::Cash, 60'000},
                 {CharValues::Exp, 8'000}});
    life.SetBack();
    Player& player = request.Own();
    for (int character = 1001; character <= 1006; ++character)
        Grant(request, player, {{NetworkItemEnum::Item, NetworkItemFactory::GetCharacterChipID(character), 60}});
    Grant(request, player, {{NetworkItemEnum::MonthCard, kMonthPass, 1}});
    int friends = 4;
    for (const auto& [id, resident] : request.Residents())
        if (friends-- > 0) Befriend(request, id);
}

void MakeLastDays(Request& request) {
    constexpr int twoDaysBefore = GameValues::MaxGameDays - 3;
    Life failed(request, 1005, "沈氣清");
    failed.LeaveBillsUnpaid();
    failed.LiveUntil([](const CharDataRaw& c) { return c.CurrentGameDayPhase == GameDayPhase::DebtCrisis; });
    failed.Character().PCR_Status = PCRStatusEnum::FailEnd;
    failed.SetBack();

    Life life(request, 1001, "梁一拳");
    life.LiveUntilDay(twoDaysBefore);
    life.SetBack();
    dbPlayerCharacter almostThere = life.Character();
    life.LiveUntil([](const CharDataRaw& c) { return c.CurrentGameDayPhase == GameDayPhase::GameEndReached; });
    almostThere.PCR_ID = ++request.Own().LastID;
    almostThere.PCR_CharacterName = "梁二拳";
    request.Own().Characters.push_back(almostThere);
}

void MakeDebtCrisis(Request& request) {
    Life life(request, 1001, "梁一拳");
    life.LeaveBillsUnpaid();
    life.LiveUntil([](const CharDataRaw& c) { return c.CurrentGameDayPhase == GameDayPhase::DebtCrisis; });
    life.SetBack();
    const DateTime yesterday = request.Now - TimeSpan::FromDays(1);
    request.Own().MonthCard = dbPlayerMonthCard{
        .PLY_ID = request.Own().ID(), .MHC_ID = kMonthPass, .MHC_ActiveDate = yesterday - TimeSpan::FromDays(30), .MHC_EndDate = yesterday};
}

void MakeInBattle(Request& request) {
    Life life(request, 1001, "梁一拳");
    life.LiveUntilDay(20);
    life.LiveUntil([](const CharDataRaw& c) { return c.OngoingBattle != BattleType::None; });
    life.SetBack();
}

void MakeStoreLesson(Request& request) {
    constexpr int ninthDay = 9;
    Life life(request, 1001, "梁一拳", true);
    life.LiveUntilDay(ninthDay);
    request.Own().Info.PLY_TUTO_STEP = 4;
    Grant(request, request.Own(), {{NetworkItemEnum::Item, 19998, 1}});
}

constexpr struct {
    std::string_view Code, Name;
    void (*Make)(Request&);
} kPrepared[] = {
    {"HUNDREDDAYS", "百日築基", MakeHundredDays},   {"LASTDAYS", "尚餘兩日", MakeLastDays},
    {"DEBTCRISIS", "月頭見真章", MakeDebtCrisis},   {"INBATTLE", "打到一半", MakeInBattle},
    {"STORELESSON", "第九日新丁", MakeStoreLesson},
};

}  // namespace

bool PreparePlayer(Request& request, std::string_view code) {
    for (const auto& [known, name, make] : kPrepared) {
        if (known != code) continue;
        request.SetChance(kSeed);
        Enrol(request, std::string(name));
        constexpr int tutorialDone = 5;
        request.Own().Info.PLY_TUTO_STEP = tutorialDone;
        make(request);
        return true;
    }
    return false;
}

}  // namespace sorvane::localserver
