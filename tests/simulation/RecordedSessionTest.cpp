#include "../Project.h"
#include "ReplayRules.h"
#include "foundation/Files.h"
#include "foundation/NumberText.h"
#include "model/CompanyData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"

namespace sorvane {

class RecordedSession : public ReplayRules {};

// Everything that a replay answers, as one text. A change of it breaks the agreement with clients and servers in use.
std::string ReportOf(const SimulateSession& session) {
    std::string report = session.ResultCharData + "\n" + session.ResultBattleData + "\n";
    for (const ClientAction& action : session.ClientActions) report += action.ToDataString() + "\n";
    for (const ValuePair& entry : session.FieldGuideEntries) report += ToText(entry.SubjectID) + ":" + ToText(entry.Value) + " ";
    return report + "\n";
}

TEST_F(RecordedSession, GivesTheStoredResult) {
    // Something to draw of every kind, so that the stored result also holds the order of the draws.
    for (int place : {1, 2}) {
        RegionData region;
        region.RegionID = place;
        region.GuildChallengePoolID = 10 + place;
        region.ExplorationEventPoolID = {20 + place};
        Add(Tables.Region, &RegionData::RegionID, region);
        for (int id : {1, 2, 3}) {
            for (auto [type, first, pool] : {std::tuple(GameEventType::GuildChallenge, 300, region.GuildChallengePoolID),
                                             {GameEventType::Exploration, 200, region.ExplorationEventPoolID[0]},
                                             {GameEventType::Romance, 500, 30}}) {
                GameEventData event = MakeEvent(first + 10 * place + id, type);
                event.PoolID = pool;
                AddEvent(event);
            }
            CompanyData company;
            company.CompanyID = 10 * place + id;
            company.EntryJobRankMax = company.MaxJobRank = 20;
            company.StartJobRank = 1;
            Add(Tables.Company, &CompanyData::CompanyID, company);
        }
    }
    RomanceTargetData target;
    target.CharID = 6;
    target.EventIDPool = {30};
    Add(Tables.RomanceTarget, &RomanceTargetData::CharID, target);
    AddEvent(MakeEvent(101, GameEventType::Office));
    AddEvent(MakeEvent(102, GameEventType::Office));
    AddEvent(MakeEvent(200001, GameEventType::Exploration));
    saved.DayElapsed = 27;  // a month begins on the way
    saved.EncounterIndex = 90;
    const std::vector<GameAction> actions = {
        MidTurn(Within::RefreshActionSelection, 1, 0, Main::WorkHard),
        Turn(Main::GetQuest, 1),
        MidTurn(Within::SetNewTalents, 201),
        Turn(Main::WorkHard, 3),
        MidTurn(Within::RefreshOfficeEvent),
        Turn(Main::OfficeEvent, 101, 1),
        MidTurn(Within::InitEvent, 200001, 1, Main::ExplorationEvent),
        Turn(Main::ExplorationEvent, 200001, 1, 1),
        Turn(Main::BookPurchase, 2),
        Turn(Main::SpecialStrikeSkillUp, 20101),
        MidTurn(Within::PayBill),
        Turn(Main::Socialize, 31),
    };
    const SimulateSession whole = Replay(actions);
    ASSERT_EQ(whole.ErrorLog, std::nullopt);
    const std::string record = InProject("tests/simulation/RecordedSession.txt");
    if (std::getenv("SORVANE_RECORD")) WriteFile(record, ReportOf(whole));  // anew, when characters keep something more
    EXPECT_EQ(ReportOf(whole), ReadFile(record));
    // One upload for each action ends at the same character and the same places of its streams.
    for (const GameAction& action : actions) saved = Replay({action}).ResultCharDataRaw;
    EXPECT_EQ(ToJson(saved), whole.ResultCharData);
}

}  // namespace sorvane
