#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The request codes of the game server.
SORVANE_ENUM(APIRequestFunc, Unknown = 400, Get_Config = 500, GetServerBusyNotice = 501, Get_Config_Server = 600, SyncClock = 601,
             CreatePlayer = 700, Login = 701, GetLoginFromPlatform = 702, CheckPlatform = 703, BindPlatform = 704, UnBindPlatform = 705,
             Recover = 706, ReGenPassword = 707, SetUserPassword = 708, GetTransferCode = 709, NewTransferCode = 710,
             UseTransferCodeGetLogin = 711, UseUserPasswordGetLogin = 712, ChangeName = 713, GetLoginGiftDictionary = 714,
             LogoutOtherDevices = 715, Complete_Tutorial_Step = 716, SetMailsRead = 900, SetMailsDelete = 901, RedeemMailsAttachment = 902,
             GetMailText = 903, GetUnreadMailCountTag = 904, GetAvailableMail_New = 905, GetAvailableMail_All = 906, SetMailImportant = 907,
             GetFriendshipInfoList = 1000, InviteFriendship = 1001, AcceptFriendship = 1002, DeleteFriendship = 1003,
             RedeemFriendshipDailyReward = 1004, RedeemFriendshipDailyReward_All = 1005, SendFriendshipReward = 1006,
             SendFriendshipReward_All = 1007, FindPlayer = 1008, FriendShipCombat = 1009, FriendShipCombatReport = 1010,
             GetFriendshipInfoList_Random = 1011, GetOtherPlayersLimitedInfo = 1100, RecoverStamina_byItem = 1101,
             RecoverStamina_byGold = 1102, BuyItem_ItemBox = 1103, RecoverStamina_Ads = 1104, CreateNewCharacter = 1200,
             UpdateCharacterAction_Breed = 1201, UpdateCharacterAction_Breed_OldLogic = 1202, GetCharacterList = 1203,
             GetOtherPlayerCharacter = 1204, SetRepresentativeCharacter = 1205, SetCharacterSkill = 1206, DeleteCharacter = 1207,
             GetUnlockedCharacters = 1208, UpgradeCharacter = 1209, GetUnlockedTalents = 1210, BuyTalent = 1211,
             ExpandPlayerCharacterSlot_ByGold = 1212, ExpandPlayerCharacterSlot_ByItem = 1213, CharacterBreedFail_Continue = 1214,
             CharacterBreedEnd = 1215, CharacterBreedFail = 1216, ChangePlayerCharacterName_ByItem = 1217,
             UpdateCharacterBattleEnd_Breed = 1218, UpdateCharacterBattleEnd_Breed_OldLogic = 1219,
             UpdateCharacterAction_Breed_RefreshEvent = 1220, UpdateCharacterAction_Breed_RefreshEvent_OldLogic = 1221,
             UpdateCharacterAction_Breed_RefreshEventSelection = 1222, UpdateCharacterAction_Breed_RefreshEventSelection_OldLogic = 1223,
             UpdateCharacterAction_Breed_RestartBattle = 1224, UpdateCharacterAction_Breed_RestartBattle_OldLogic = 1225,
             GetFieldGuideList = 1300, RedeemFieldGuideReward = 1301, GetUnlockedMartialArtList = 1302, GetUnlockedNPCList = 1303,
             GetUnlockedEventList = 1304, GetUnlockedEndingList = 1305, GetCSVRaw_LoginCheckVersion = 1400, GetCSVRaw_General = 1401,
             GetCSVRaw_CheckVersion_Character = 1410, GetCSVRaw_Character = 1411, GetShopItemList = 1500, BuyShopItem = 1501,
             RedeemShopEventPointReward = 1502, BuyShopRandomItem = 1503, GetGaChaSchedule = 1600, GaCha = 1601, GaCha_Ads = 1602,
             UseItem_Breed = 1700, UseItem_Breed_OldLogic = 1701, SellItem = 1702, UseItemCharacterUnlock = 1703,
             UseItemCharacterUnlockExchangeChip = 1704, GetPlayerItemList = 1705, BreakDownCharacter = 1706, GetOtherData_Daily = 1800,
             RandomAds_RandomItem = 1801, RedeemPromoCode = 1900, GetSectData = 2000, InitSectName = 2001, UpgradeSectDepartment = 2002,
             UpgradeSectDepartment_Finish = 2003, RedeemSectDepartment_Daily = 2004, SetSectDepartment_Skill = 2005,
             SetSectDepartmentAction_Star = 2006, RedeemSectDepartment_C = 2007, GetSectEvent = 2020, SectEventStartBattle = 2021,
             SectEventBattleFinish = 2022, GetSectFriendRequestList = 2040, RequestSectFriendAessistance = 2041,
             AttackSectFriendBoss = 2042, AttackSectFriendBossFinish = 2043, RedeemSectEventReward = 2044, GetSectExChangeList = 2060,
             ExchangeSectExchangeItem = 2061, GetCurrentRankingSchedule = 2080, GetRankingSchedule = 2081, GetRankingDetail = 2082,
             GetIAPList = 10000, GetIAPRecords = 10001, RequestInAppProductPurchase = 10002, RedeemInAppProduct_Apple = 10003,
             GetInAppProductBuyStatus = 10004, RedeemInAppProduct_Google = 10005, ReClaimInAppProduct = 10006)

}  // namespace sorvane
