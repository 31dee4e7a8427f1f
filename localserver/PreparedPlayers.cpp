/*
 * Turns a known code into a newly enrolled player whose characters have already lived up to a
 * certain situation. PreparePlayer looks the code up in a table, fixes the chance, enrols the
 * player and hands over to the maker of that entry. The makers drive one or more lives by the
 * rules, move the dates back to match the days lived, and add what the rules alone wouldn't have
 * brought.
 */
#include "localserver/PreparedPlayers.h"

#include "localserver/Accounts.h"
#include "localserver/Life.h"
#include "localserver/Residents.h"
#include "localserver/Rewards.h"
#include "model/GameValues.h"
#include "model/TutorialStepManager.h"

namespace sorvane::localserver {

namespace {

// One seed serves both the request's chance and the choices of each life, so a code leads to the
// same course each time.
constexpr int kSeed = 20, kMonthPass = 1000;

void MakeHundredDays(Request& request) {
    Life life(request, 1001, 1, "梁一拳", kSeed);
    life.LiveUntilDay(98);
    // Takes one quest a day until two are going on or none is offered. From day 98, two quests
    // lead to day 100, and the call after the loop then has nothing left to do.
    while (life.Saved().OngoingQuests.size() < 2 && !life.Saved().QuestSelection.empty()) {
        life.Choose(DailyLife::Main(life.Saved(), ActionType::GetQuest, life.Saved().QuestSelection.front()));
        life.LiveUntilDay(life.Saved().DayElapsed + 1);
    }
    life.LiveUntilDay(100);
    // Updates are added to the present value, so a target is given as a difference: a veterancy of
    // 22 gets 38 and ends at 60. Cash and experience are plain additions.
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
    // Befriends the first four residents, or fewer if there are fewer.
    for (const auto& [id, resident] : request.Residents())
        if (friends-- > 0) Befriend(request, id);
}

void MakeLastDays(Request& request) {
    constexpr int twoDaysBefore = GameValues::MaxGameDays - 3;
    Life failed(request, 1005, 1, "沈氣清", kSeed);
    failed.LeaveBillsUnpaid();
    failed.LiveUntil([](const CharDataRaw& c) { return c.CurrentGameDayPhase == GameDayPhase::DebtCrisis; });
    failed.Character().PCR_Status = PCRStatusEnum::FailEnd;
    failed.SetBack();

    Life life(request, 1001, 1, "梁一拳", kSeed);
    life.LiveUntil([](const CharDataRaw& c) {  // a Saturday: some are at the office, some at home
        const bool isFree = c.CurrentGameDayPhase == GameDayPhase::OfficeStart || c.CurrentGameDayPhase == GameDayPhase::HomeStart;
        return c.DayElapsed >= twoDaysBefore && isFree;
    });
    life.SetBack();
    // A copy by value, taken after the dates were set back. The original then lives on to the end
    // of the game, so the player has both the finished character and the one shortly before it.
    dbPlayerCharacter almostThere = life.Character();
    life.LiveUntil([](const CharDataRaw& c) { return c.CurrentGameDayPhase == GameDayPhase::GameEndReached; });
    // The copy needs an id of its own, because characters are found by id.
    almostThere.PCR_ID = ++request.Own().LastCharacterID;
    almostThere.PCR_CharacterName = "梁二拳";
    request.Own().Characters.push_back(almostThere);
}

void MakeDebtCrisis(Request& request) {
    Life life(request, 1001, 1, "梁一拳", kSeed);
    life.LeaveBillsUnpaid();
    life.LiveUntil([](const CharDataRaw& c) { return c.CurrentGameDayPhase == GameDayPhase::DebtCrisis; });
    life.SetBack();
    const DateTime yesterday = request.Now - TimeSpan::FromDays(1);
    // Written directly so that its dates can lie in the past: active from 31 days ago, ended
    // yesterday.
    request.Own().MonthCard = dbPlayerMonthCard{
        .PLY_ID = request.Own().ID(), .MHC_ID = kMonthPass, .MHC_ActiveDate = yesterday - TimeSpan::FromDays(30), .MHC_EndDate = yesterday};
}

void MakeInBattle(Request& request) {
    Life life(request, 1001, 1, "梁一拳", kSeed);
    life.LiveUntilDay(20);
    // LiveUntil stops before the battle is fought, which leaves it open.
    life.LiveUntil([](const CharDataRaw& c) { return c.OngoingBattle != BattleType::None; });
    life.SetBack();
}

void MakeStoreLesson(Request& request) {
    constexpr int ninthDay = 9;
    Life life(request, 1001, 1, "梁一拳", kSeed, true);
    life.LiveUntilDay(ninthDay);
    // Replaces the finished step that PreparePlayer set before calling this.
    request.Own().Info.PLY_TUTO_STEP = 4;
    Grant(request, request.Own(), {{NetworkItemEnum::Item, TutorialStepManager::TutorialGachaItemID, 1}});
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
        // Must come before the maker runs, as each Life takes the request's chance when it is
        // constructed. An unknown code changes nothing.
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
