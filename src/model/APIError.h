#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The result codes of the game server; NoError means success.
SORVANE_ENUM(APIError, NoError = 800, E_801 = 801, E_802 = 802, UnknownFuction = 803, DataError = 804, WrongApplicationVersion = 805,
             WrongDataVersion = 806, WrongGredLogicVersion = 807, WrongPlayerId = 808, PlayerIdIsBan = 809, WrongPassword = 810,
             WrongSessionKey = 811, ServerReplyNotMatch = 812, ServerReplyCantRead = 813, ServerBusy = 814, FuncNotExist = 815,
             FuncNotReady = 816, FuncNotComplete = 817, WrongFunc = 818, c819 = 819, c820 = 820, ClientServerDataNotMatch = 821,
             MultiCallAtNearTime = 822, IncorrectData = 823, ProcessItemFail = 824, UserNameAlreadyExists = 1000, InvalidUserName = 1001,
             NameAlreadyInit = 1002, LoginInfoNotExist = 1100, SocialIdAlreadyBind = 1101, SocialIdNotExist = 1102,
             SocialAlreadyBindOtherID = 1103, IncorrectUserPassword = 1104, TransferCodeNotExist = 1105, LoginInfo_OS_NotExist = 1106,
             TutorialStepOutDate = 1200, TutorialStepUpdateFail = 1201, CantProcessAttachment = 1300, NotEnoughItem = 1301,
             PlayerDoNotHaveItem = 1302, ItemNotExist = 1303, ShopNotExist = 1304, CurrencyNotEnough = 1305, ShopLimit = 1306,
             UpdateItemError = 1307, ReachItemLimit = 1308, WillReachItemLimit = 1309, ItemCantUse = 1310, ItemNotOpenToBuy = 1311,
             WrongItem = 1312, ItemWillReachLimit = 1313, ShopEventPointRewardRedeemed = 1314, ShopEventNotExist = 1315,
             ItemUsedAmountLimit = 1316, ShopEventPointNotEnough = 1317, ShopEventPointSkippingGroupSubIndex = 1318,
             ShopWillOverLimit = 1319, FriendShipNotExist = 1400, FriendDailyRedeemLimit = 1401, FriendRedeemLimit = 1402,
             DailyRedeemFriendLimit = 1403, FriendShipNotAgree = 1404, FriendShipSendCoolDown = 1405,
             PlayerDailyBattleHelperCountReachMax = 1406, BattleHelperCountReachMax = 1407, FriendShipBattleHelperCountReachMax = 1408,
             FriendRedeemed = 1409, StaminaIsFull = 1500, NotEnoughCardItem = 1600, NotEnoughCardPiece = 1601, NoSuchCardPack = 1602,
             NoSuchCard = 1603, InventoryCheckFail = 1604, OverBuyLimit = 1605, NotVerify = 1700, VerifySuccess = 1701, VerifyFailed = 1702,
             UnknownOrderId = 1703, NoRecordFound = 1704, NoQuestData = 1800, NotEnoughResource = 1801, PlayerDataError = 1802,
             ReachPlayLimit = 1803, NotEnoughStamina = 1804, CharacterCountReachLimit = 1900, CharacterAlreadyDelete = 1901,
             CharacterNotComplete = 1902, CharacterNotExist = 1903, OtherPlayerCharacterNotExist = 1904, CharacterNotRepresentative = 1905,
             CharacterNotUnlockYet = 1906, CharacterAlreadyUnlock = 1907, TalentAlreadyUnlock = 1908, CharacterSlotRereachLimit = 1909,
             CharacterSaveSlotRereachLimit = 1910, CharacterEndingRewardrAlreadyRedeemed = 1911, CharacterNotEnding = 1912,
             CharacterNotRedeemEndingReward = 1913, CharacterActionCountNotSync = 1914, CharacterNoActionPass = 1915,
             CharacterUpdateNotEnoughChipAndGold = 1916, CharacterGradeAlreadyMax = 1917, CharacterNotFail = 1918,
             CharacterSaveRereachLimit = 1919, RepresentativeCharacterCantBeEmpty = 1920, FieldGuideRewardRedeemed = 2000,
             FieldGuideConditionNotMatch = 2001, DrawScheduleNotExist = 2010, DrawScheduleTimeOut = 2011,
             DrawSchedule_DrawNumberZero = 2012, AdsSettingScheduleTimeOut = 2020, AdsSettingNotExist = 2021,
             AdsSettingReachDailyLimit = 2022, AdsSettingCoolDownPeriod = 2023, CSV_WrongPlayerPart = 2024, CSV_DataNotExist = 2025,
             CSV_DataIsSame = 2026, MailTextFormatERROR = 3000, PromoCodeUsed = 3001, PromoCodeSameGroupUsed = 3002,
             PromoCodeCampaignNotExistORExpiry = 3003, PromoCodeUsedByUser = 3004, SectDepartmentIsUpgrading = 4000,
             SectDepartmentUpgradeWaitFinish = 4001, SectDepartmentStillBuilding = 4002, SectDepartmentCantAction = 4003,
             SectDepartmentActionTimeNotEnough = 4004, SectDepartmentCapactiyRearch = 4005, SectDepartmentMaxLevelRearch = 4006,
             SectDepartmentTotalLevelLimitRearch = 4007, SectDepartmentNoActionData = 4008, SectDepartmentNotMeetActionReqestment = 4009,
             SectDepartmentBuilderLimit = 4010, SectPowerPointNoEnough = 4011, SectDepartmentLevelCantUnlockYet = 4012,
             SectEventNotExist = 4100, SectFriendRequestNotExistOROutDate = 4101, SectFriendRequestAlreadyExist = 4102,
             SectStageNoExist = 4103, SectStageIndexIsFinish = 4104, SectStageIndexCantSkip = 4105,
             SectFriendAsisstanceDailyRequestLimit = 4200, SectCharacterDailyChallangeLimit = 4201, ForceRelogin = 10000)

}  // namespace sorvane
