/*
 * Turns a Resident into a player with a character that has lived for some days, and ties residents
 * to other players as friends. InviteNewcomer and Befriend write both sides of a friendship.
 * BeFriendly then adds what befriended residents do each day; Befriend calls it at once, and
 * Request::Find after every change of day.
 */
#include "localserver/Residents.h"

#include "foundation/Log.h"
#include "localserver/Characters.h"
#include "localserver/Life.h"
#include "model/CombatStats.h"
#include "server/records/RecordLists.h"

namespace sorvane::localserver {

namespace {

// A friend's boss of the guild event, on whom the player may help out.
void AskForHelp(const Request& request, Player& player, int resident) {
    for (const dbSectEvent& event : request.Content.SectEvents) {
        // An event runs from its start up to, but not including, its end. The first running one
        // with stages is used and ends the search, so overlapping events bring one request at
        // most.
        if (request.Now < event.STE_StartTime || request.Now >= event.STE_EndTime || event.STE_StageDetailObj.empty()) continue;
        const dbSectPlayerFriendRequestRecord record{.PLY_ID = resident,
                                                     .PLY_ID_Friend = player.ID(),
                                                     .STE_ID = event.STE_ID,
                                                     .STE_StageIndex = event.STE_StageDetailObj.front().StageIndex,
                                                     .PSR_DateTime = request.Now};
        // Keeps a second call on the same day from adding the resident's request again.
        if (!FindBy(player.SectRequestsReceived, &dbSectPlayerFriendRequestRecord::PLY_ID, resident))
            player.SectRequestsReceived.push_back(record);
        return;
    }
}

}  // namespace

void MoveIn(Request& request, const Resident& resident) {
    Player& player = request.NewPlayer();
    player.Resident = resident.ID;
    player.Info.PLY_Name = player.Login.PLY_Name = resident.Name;
    // With Today set to now, Find doesn't begin a new day for this player before the date changes.
    player.Info.PLY_FullStaminaTime = player.Login.PLY_RegisterDate = player.Today = request.Now;
    player.UnlockedCharacters = {{.PLY_ID = player.ID(), .PUC_CharacterID = resident.Character, .PUC_CharacterGrade = resident.Grade}};
    // The total has to match the list above, which holds a single character.
    player.Info.PLY_UnlockCharacterTotalGrade = resident.Grade;
    Life life(request, resident.Character, resident.Grade, resident.CharacterName, resident.ID);
    life.LiveUntilDay(resident.Days);
    life.SetBack();
}

// Gives the resident's strike to all characters of the player. An error is logged and goes no
// further, so the caller carries on; characters handled before it keep the strike.
void LearnStrike(const ServerContent& content, Player& player, const Resident& resident) try {
    const auto [id, level] = GetRepresentiveSkillString(resident.Strike);
    for (dbPlayerCharacter& character : player.Characters) {
        CharDataRaw saved = GameSessionSimulation::GetCharDataRaw(character.PCR_CharacterData);
        saved.UltimateStrikeID = id;
        // The level is kept in two places, which have to agree.
        saved.SpecialStrikes[id] = saved.USLevel = level;
        character.PCR_CharacterData = ToJson(saved);
        // Battle data is derived from the character data, so it is built after the new data is in
        // place.
        character.PCR_CharacterBattleData =
            GameSystem::GetCharCombatantJson(*content.Tables, character.PCR_CurrentGrade, character.PCR_CharacterData);
    }
    WriteStrikes(player);
} catch (const std::exception& error) {
    LogError(resident.Name + " lends what he had: " + error.what());
}

void InviteNewcomer(Request& request) {
    Player& player = request.Own();
    for (const auto& [id, resident] : request.Residents()) {
        if (!resident->InvitesNewcomers) continue;
        // Each side holds its own view: Invited for the player, WaitAgree for the resident. Links
        // are added without looking for existing ones, so this suits only a player who has none
        // with these residents.
        player.Friendships.push_back({.PLY_ID = player.ID(), .FSI_FRDPLY_ID = id, .FSI_STATUS = FriendshipInfoStatusEnum::Invited});
        request.Other(id).Friendships.push_back(
            {.PLY_ID = id, .FSI_FRDPLY_ID = player.ID(), .FSI_STATUS = FriendshipInfoStatusEnum::WaitAgree});
    }
}

void Befriend(Request& request, int resident) {
    Player &player = request.Own(), &other = request.Other(resident);
    const auto agree = FriendshipInfoStatusEnum::Agree;
    Put(player.Friendships, {.PLY_ID = player.ID(), .FSI_FRDPLY_ID = resident, .FSI_STATUS = agree}, &dbFriendshipInfo::FSI_FRDPLY_ID);
    Put(other.Friendships, {.PLY_ID = resident, .FSI_FRDPLY_ID = player.ID(), .FSI_STATUS = agree}, &dbFriendshipInfo::FSI_FRDPLY_ID);
    // Find does this only when the day changes, so without this call the new friend would do
    // nothing until tomorrow.
    BeFriendly(request, player);
}

void BeFriendly(const Request& request, Player& player) {
    for (dbFriendshipInfo& link : player.Friendships) {
        const auto resident = request.Residents().find(link.FSI_FRDPLY_ID);
        if (resident == request.Residents().end() || link.FSI_STATUS != FriendshipInfoStatusEnum::Agree) continue;
        // Set, not added, so a second call on the same day still leaves one.
        link.FSI_DailyRewardReceiveCount = 1;
        if (resident->second->AsksForHelp) AskForHelp(request, player, link.FSI_FRDPLY_ID);
    }
}

dbPlayerInfo Introduce(const Request& request, const Player& player) {
    constexpr int hours = 9;
    dbPlayerInfo info = player.Info;
    // Residents appear to have been online lately, each with a fixed delay. Resident 13 gives 13 %
    // 9 = 4, so 4 hours and 2 minutes ago; the longest is 8 hours and 2 minutes. Only the returned
    // copy changes, and a Resident of 0 keeps the stored time.
    if (player.Resident != 0) info.PLY_LastConnectionDateTime = request.Now - TimeSpan::FromSeconds(player.Resident % hours * 3600 + 120);
    return info;
}

}  // namespace sorvane::localserver
