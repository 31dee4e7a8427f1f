/*
 * Answers requests for ranking schedules and for single pages of a ranking. For a page, the
 * schedule's type decides how PointsOf scores every stored player; the lines are then sorted,
 * numbered and cut to the page asked for. Nothing is kept between requests, so each page costs a
 * pass over all players and needs Scope::ReadsAll.
 */
#include <algorithm>

#include "localserver/Request.h"
#include "model/CombatCharData.h"
#include "server/client/CollectionReplies.h"

// Rankings of all players, worked out when somebody looks.

namespace sorvane::localserver {

using F = APIRequestFunc;

namespace {

constexpr int kLinesPerPage = 20;

int64_t PointsOf(const Player& player, RankingType type) {
    switch (type) {
        case RankingType::CharacterBattlePower: {
            // The strongest character counts, not the sum: 500 health and 40 attack make 900.
            // Characters that give no fighter and those for which JiangHuCharacter() holds are
            // passed over; with none left the result is 0.
            float best = 0;
            for (const dbPlayerCharacter& character : player.Characters)
                if (const auto fighter = FromJson<CombatCharData>(character.PCR_CharacterBattleData);
                    fighter && !character.JiangHuCharacter())
                    best = std::max(best, fighter->HealthMax + 10 * fighter->Attack);
            return static_cast<int64_t>(best);
        }
        case RankingType::CharacterEndingPoint: {
            int64_t points = 0;
            for (const dbPlayerEnding& ending : player.Endings) points += ending.PED_COUNT;
            return points;
        }
        case RankingType::SectEventPoint: {
            int64_t points = 0;
            for (const dbSectPlayerEvent& event : player.SectEvents) points += event.STE_Point;
            return points;
        }
        // Other types don't refuse the request; everybody then has 0 points.
        default: return 0;
    }
}

const dbRankingSchedule& ScheduleOf(const Request& request, auto matches) {
    const auto schedule = std::ranges::find_if(request.Content.Rankings, matches);
    Require(schedule != request.Content.Rankings.end(), APIError::IncorrectData);
    return *schedule;
}

Reply GetSchedule(Request& request) {
    return Field(ScheduleOf(request, [&](const dbRankingSchedule& each) { return each.RKS_TypeDetail == request.Text(0); }));
}

Reply GetPage(Request& request) {
    const int id = request.Int(0), page = request.Int(1);
    const dbRankingSchedule& schedule = ScheduleOf(request, [&](const dbRankingSchedule& each) { return each.RKS_ID == id; });
    std::vector<dbRanking> lines;
    for (const auto& [player, seat] : request.Everybody())
        lines.push_back(
            {.RKS_ID = id, .PLY_ID = player, .PLY_Name = seat.Player.Info.PLY_Name, .Point = PointsOf(seat.Player, schedule.RKS_Type)});
    // A stable sort keeps equal players in the order of their numbers. Points of 50, 80 and 50 for
    // players 1, 2 and 3 give the order 2, 1, 3 with ranks 1, 2, 3, so ties don't share a rank.
    std::ranges::stable_sort(lines, std::greater(), &dbRanking::Point);
    for (int rank = 1; dbRanking & line : lines) line.Rank = rank++;
    // Relies on the asking player having a seat, and so a line.
    const dbRanking own = *std::ranges::find(lines, request.Own().ID(), &dbRanking::PLY_ID);
    // Pages count from 0: of 45 lines, page 2 holds those from index 40 to 44. A page past the end
    // is empty and a negative one becomes the first. The product is taken in 64 bits, so a huge
    // page number can't overflow.
    const auto first = static_cast<size_t>(std::clamp<int64_t>(int64_t{page} * kLinesPerPage, 0, std::ssize(lines)));
    const size_t end = std::min(lines.size(), first + kLinesPerPage);
    return GetRankingDetailReplyObj::Write(
        {.RKS_ID = id, .PageIndex = page, .Rankings = {lines.begin() + first, lines.begin() + end}, .Own = own});
}

constexpr Operation kOperations[] = {
    {F::GetCurrentRankingSchedule, Scope::ReadsOwn, [](Request& r) { return Field(r.Content.Rankings); }},
    {F::GetRankingSchedule, Scope::ReadsOwn, GetSchedule},
    {F::GetRankingDetail, Scope::ReadsAll, GetPage},
};

}  // namespace

std::span<const Operation> RankingOperations() { return kOperations; }

}  // namespace sorvane::localserver
