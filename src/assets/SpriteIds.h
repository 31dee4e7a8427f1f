#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Which picture of a character. `CharTab` and `Profile` have none.
SORVANE_ENUM(CharSpriteType, Full = 0, CharTab = 1, Profile = 2, Thumbnail = 3, MainCharThumbnail = 4)

// Small pictures that all screens share; each member is also the name of its file.
SORVANE_ENUM(GeneralSprite, None = 0, Star = 1, NoStar = 2, QuestionMark = 5, HalfStar = 6, Dot_Idle = 8, Dot_Active = 9, Icon_Danger = 10,
             Icon_DangerNull = 11, Icon_DayCurrent = 12, Icon_DayFuture = 13, Icon_DayOff = 14, Icon_DayPast = 15, TabBlock = 17,
             TabBlockGlow = 18, StarBig = 20, NoStarBig = 21, Note_yellow = 22, Note_green = 23, Note_red = 24, Icon_Important = 25,
             Icon_Important_Selected = 26, Item_GameCash = 10001, Item_Stamina = 10002, Item_CharacterSlot = 10004, UFX_IndexGreen = 10005,
             UFX_IndexRed = 10006, Button_Diamond_On = 10007, Button_Diamond_Lock = 10008, RewardDiamond_Claimed = 10009,
             RewardDiamond_NotReach = 10010, RewardDiamond_Ready = 10011)

SORVANE_ENUM(BattleUIImage, BattleLose_BG = 0, BattleLose_Text = 1, BattleWin_BG = 2, BattleWin_Text = 3)

// The five indices of a character.
SORVANE_ENUM(IndexType, Evaluation = 0, Encounter = 1, Mood = 2, Spirit = 3, Health = 4, None = 99)

}  // namespace sorvane
