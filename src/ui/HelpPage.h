#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// What SlideShow can explain, by its number in the table of slides.
SORVANE_ENUM(HelpPage, Gauges = 1, Bag = 10, Roster = 11, Team = 12, ChooseHero = 20, HeroDetails = 21, NameAndTalents = 22, LastCheck = 23,
             CharacterSheet = 30, StarUpgrade = 31, OpponentDetails = 32, EquipSkills = 33, Talents = 34, Office = 100, Work = 101,
             SlackOff = 102, Network = 103, Meditation = 104, Quests = 105, TakeLeave = 106, ChangeJob = 107, Home = 200, Tournament = 202,
             Training = 203, Books = 204, HomeImprovement = 205, Romance = 206, Leisure = 207, Adventure = 300, Campaign = 301,
             Region = 302, Rumours = 303, Battle = 400, BattleHelpers = 401, FieldGuide = 501, EventsAndEndings = 502, GuildMembers = 503,
             GuildMember = 504, Friends = 511, Store = 512, Mail = 513, Settings = 514, Ranking = 601, PointExchange = 602,
             GuildCharacter = 9999, Representative = 123456)

}  // namespace sorvane
