/*
 * Pairs calls of NetworkManager with the code and '#'-joined arguments they have to send and a
 * reply payload the client can read. A test plays the server with these rows: it sets the payload
 * as the answer, makes the call and compares what arrived. JSON texts that several rows need are
 * held once and joined into payloads with '#' between the parts. The rows run from top to bottom
 * on one client that keeps its state, so their order belongs to the data.
 */
#include "Operations.h"

namespace sorvane {

// Builds the table on the first call and returns the same object from then on, so callers may keep
// the reference. The locals have to be static for another reason too: the lambdas become plain
// function pointers and so can't capture anything. They can name kOffers and kReceipt only because
// these have static storage.
const std::vector<Operation>& AllOperations() {
    using M = NetworkManager;
    // Here PI is 7, the character id that the calls pass, while in kCharacter the same key holds
    // the player's 42. ST needs a 64-bit integer, and PCD and cAJ carry JSON as quoted text, not
    // as nested objects. The two raw strings are joined into one without a gap.
    static const std::string kBreed = R"({"PI":7,"PCD":"{}","AC":2,"SE":0,"PSK":"5~1","PartUpdate":{"3":2},"UFG":[{"I":3,"V":9}],)"
                                      R"("cAJ":"[]","ST":638000000000000000,"SA":4})";
    // RW packs two entries into one text, parted by '|', and the second has a further part after
    // '~'. None of these marks is '#', so the object can stand as one field of a larger payload.
    static const std::string kReward = R"({"RW":"gld5|itm104~2","AT":false})";
    // Most of the advert rows take this object whole. The row for 1222 instead spells the same
    // values out as separate fields, {"A":3,"DC":1}#1#5#90#8, so the client has to understand both
    // forms.
    static const std::string kAdverts = R"({"playerAdsDaily":{"A":3,"DC":1},"ConsumeGold":5,"AfterCostGold":90,"AfterCostFreeGold":8})";
    // RI is the character's own id, read into PCR_ID, and the 7 that later calls pass. CN is the
    // name as the hex of its UTF-8 bytes joined by '-': "Tom" travels as 54-6F-6D, which keeps any
    // '#' in a name off the wire.
    static const std::string kCharacter = R"({"PI":42,"RI":7,"CI":12,"CN":"54-6F-6D","CS":"5~1","CD":"{}","CG":2})";
    // Serves as the player's own data after registering and logging in, and also as the player
    // found in 1008. That call asks for 44 and gets 42, which does no harm because the test
    // compares the request and the result, not the ids in the reply.
    static const std::string kPlayer = R"({"I":42,"N":"54-6F-6D","G":100,"FG":50,"FST":"2026-01-05T08:00:00"})";
    // Stands alone as the payload of 702 and 711, but is only the first part in 700 and 701, where
    // the other parts follow after '#'.
    static const std::string kLogin = R"({"PLY_ID":42,"PLY_Name":"54-6F-6D","PLY_Password":"pw","PLY_Session":"key"})";
    // Ties the player 42 to the friend 43, the id used by most of the friend rows. The payload
    // wraps it in brackets, since the list is an array even with one entry.
    static const std::string kFriend = R"({"PLY_ID":42,"FSI_FRDPLY_ID":43,"FSI_STATUS":3})";
    // Five parts: four arrays and a null where a fifth value could stand. 715 and 1800 share it,
    // so both have to read the same five parts and accept the null.
    static const std::string kDaily = R"([{"ItemName":"pill","ItemID":104}]#[{"ID":3,"UG":8}]#[{"A":3}]#[{"MHC_ID":1,"MHC_Days":30}]#null)";
    // The fields go out in another order than they stand here: first, third, second, fourth. With
    // product 5 in front this gives 5#pack.1#ZGF0YQ==#order-1#c2ln, so swapping two fields here
    // breaks the expected arguments of 10003 and 10005.
    static const PurchaseProductReceipt kReceipt{"pack.1", "order-1", "ZGF0YQ==", "c2ln"};
    // In the expected 120#3#12#0 of row 1503, the 3 is the SRP_ID of the chosen entry, the 12 is
    // the last of the two ids in SRS_ID_Array, and the 0 is the index given in the call.
    static const dbShopRandomItem_Player kOffers{.SRS_ID_Array = {11, 12},
                                                 .ShopItemList = {{.SRP_ID = 3, .Item = {NetworkItemEnum::Item, 104, 1}}}};
    // Key and iv are made afresh in each run, so the payloads of 1401 and 1411 can't be written as
    // literals. They have to take key, iv and cipher from this one object, because the cipher text
    // can be read only with the pair it was made with.
    static const EncipheredPart kPart("101,101,1,2,one,2,,,1,1,800,,\n");
    // Each lambda takes its listener as auto because the constructor turns it into two function
    // pointers, one for a real listener and one for ReplyProbe. A flag in a call may choose the
    // code, as with 1201 and 1202, or be sent. A false that is sent has two forms: 907 ends in
    // "9#0", but 1200 ends in "5#" with nothing after the mark. Some arguments are not sent at
    // all: 2020 and 2060 expect empty texts though their calls pass numbers.
    static const std::vector<Operation> operations = {
        {[](M& m, auto l) { m.GetConfig(l); }, 500, "", R"({"a":"1.0","c":7,"d":10000,"x":100,"w":200,"z":300,"1":300})"},
        {[](M& m, auto l) { m.GetServerBusyNotice(l); }, 501, "", R"({"Title":{"0":["busy"]}})"},
        {[](M& m, auto l) { m.SyncClockAction(l); }, 601, "", "157766400"},

        {[](M& m, auto l) { m.RegisterActionMono(l, "Tom", LanguageE::EN); }, 700, "54-6F-6D#system#model#device#2",
         kLogin + "#" + kPlayer},
        {[](M& m, auto l) { m.RegisterActionMono(l, "AB", LanguageE::ZH); }, 700, "34-31-2D-34-32#system#model#device#0",
         kLogin + "#" + kPlayer},
        {[](M& m, auto l) { m.LoginAction(l); }, 701, "system#model#device",
         kLogin + R"(#[{"PLY_ID":42,"PLY_SocialPlatform":2}]#)" + kPlayer +
             R"(#{"1":{"2":{"LGF_Group":1,"LGF_Day":2}}}#{"1":{"LGF_Group":1}}##{"SI":1,"IA":[11]})"},
        {[](M& m, auto l) { m.GetLoginFromSocialPlatform(l, SocialPlatformEnum::GOOGLEPLAY, "id9", true); }, 702,
         "2#id9#system#model#device#1#[]", kLogin},
        {[](M& m, auto l) {
             m.BindSocialPlatform(l, SocialPlatformEnum::APPLEID, "id9", {"a#b", "c"});
         },
         704, R"(3#id9#["a\u0023b","c"])", R"({"PLY_ID":42,"PLY_SocialPlatform":3})"},
        {[](M& m, auto l) { m.BindSocialPlatform(l, SocialPlatformEnum::FACEBOOK, "id9"); }, 704, "1#id9#[]",
         R"({"PLY_SocialPlatform":1})"},
        {[](M& m, auto l) { m.UnBindSocialPlatform(l, SocialPlatformEnum::FACEBOOK); }, 705, "1", ""},
        {[](M& m, auto l) { m.SetUserPassword(l, "secret"); }, 708, "secret", ""},
        {[](M& m, auto l) { m.GetTransferCode(l); }, 709, "", R"({"TransferCode":"T1"})"},
        {[](M& m, auto l) { m.NewTransferCode(l); }, 710, "", R"({"TransferCode":"T2"})"},
        {[](M& m, auto l) { m.UseTransferCodeGetLogin(l, "T1"); }, 711, "T1#system#model#device", kLogin},
        {[](M& m, auto l) { m.ChangeName(l, "林"); }, 713, "E6-9E-97", "E6-9E-97"},
        {[](M& m, auto l) { m.GetLoginGiftDictionary(l, 3); }, 714, "3", R"({"1":{"2":{"LGF_Group":1}}}#{"1":{"LGF_Group":1}})"},
        {[](M& m, auto l) { m.LogoutOtherDevices(l); }, 715, "", kDaily},
        {[](M& m, auto l) { m.Complete_Tutorial_Step(l, 2); }, 716, "2", "2#1#itm104~1"},
        {[](M& m, auto l) { m.GetOtherData_Daily(l); }, 1800, "", kDaily},
        {[](M& m, auto l) { m.RedeemPromoCode(l, "SPRING"); }, 1900, "U1BSSU5H", R"({"PMI":5,"MA":"gld5"})"},

        {[](M& m, auto l) {
             // The parts are given as Event 2, Book 1, Event 1 and have to go out grouped by type
             // and ordered by part: "1" with Book, then "3" with Event 1 and 2. An empty CheckSum
             // is still written. The reply names its types both ways, by number as "3" and by name
             // as "Talent", and both must be read.
             m.GetCSVRaw_Login(l, 7, {{DATAPART_CSV::Event, 2, 7, "b"}, {DATAPART_CSV::Book, 1, 7, ""}, {DATAPART_CSV::Event, 1, 7, "a"}});
         },
         1400,
         R"(7#{"1":[{"Type":1,"Part":1,"DataVersion":7,"CheckSum":""}],"3":[{"Type":3,"Part":1,"DataVersion":7,"CheckSum":"a"},)"
         R"({"Type":3,"Part":2,"DataVersion":7,"CheckSum":"b"}]})",
         R"({"DataVersion":7,"Book":2}#{"3":[1,2],"Talent":[1]})"},
        {[](M& m, auto l) { m.GetCSVRaw_Login(l, 7, {}); }, 1400, "7#{}", R"({"DataVersion":7}#{})"},
        {[](M& m, auto l) { m.GetCSVRaw_General(l, DATAPART_CSV::Talent, 1, "AB-CD"); }, 1401, "13#1#AB-CD",
         "7#1#Talent#" + kPart.key + "#" + kPart.iv + "#" + kPart.cipher},
        {[](M& m, auto l) {
             // The reply holds two arrays that belong together by position: the first says which
             // table it is and with which key, the second has the cipher text. Two tables are
             // asked for and only 102 comes back, which still counts as success.
             m.GetCSVRaw_Character(l, 12, {DATAPART_CSV::Character_Event, DATAPART_CSV::Character_End});
         },
         1411, "12#[102,103]",
         R"(12#[{"r":102,"v":7,"k":{"k":")" + kPart.key + R"(","i":")" + kPart.iv + R"("}}]#[")" + kPart.cipher + R"("])"},
        {[](M& m, auto l) {
             // Grouped by part, unlike the request of 1400: the key is "12", the character, while
             // the type 102 appears only inside the entry. The empty object at the end of the
             // reply lists no parts.
             m.GetCSVRaw_Check_Character(l, 7, {{DATAPART_CSV::Character_Event, 12, 7, "a"}});
         },
         1410, R"(7#{"12":[{"Type":102,"Part":12,"DataVersion":7,"CheckSum":"a"}]})", R"({"DataVersion":7}#{})"},

        {[](M& m, auto l) { m.CreateNewCharacter(l, 12, "Tom", "[1,2]", 5, true); }, 1200, "12#54-6F-6D#[1,2]#5#1",
         "7#" + kCharacter + "#[301]"},
        {[](M& m, auto l) { m.CreateNewCharacter(l, 12, "Tom", "[]", 5, false); }, 1200, "12#54-6F-6D#[]#5#", "7#" + kCharacter + "#[301]"},
        {[](M& m, auto l) { m.GetCharacterList(l); }, 1203, "", "[" + kCharacter + "]"},
        {[](M& m, auto l) { m.UpdateCharacterAction(l, 7, R"({"s":"#$"})", 10000, false); }, 1201, R"(7#{"s":"\u0023\u0024"}#10000)",
         "7#" + kBreed},
        {[](M& m, auto l) { m.UpdateCharacterAction(l, 7, "{}", 10000, true); }, 1202, "7#{}#10000", "7#" + kBreed},
        {[](M& m, auto l) { m.UpdateCharacterBattleEnd_Breed(l, 7, "{}", 3, 10000, false); }, 1218, "7#{}#3#10000",
         "7#" + kBreed + "#1#-1"},
        {[](M& m, auto l) { m.UpdateCharacterBattleEnd_Breed(l, 7, "{}", 3, 10000, true); }, 1219, "7#{}#3#10000", "7#" + kBreed + "#1#-1"},
        {[](M& m, auto l) { m.CharacterBreedFail(l, 7); }, 1216, "7", "7"},
        {[](M& m, auto l) { m.CharacterBreedFail_Continue(l, 7, 10000, true); }, 1214, "7#10000", "7#0#gld90|fgd8#" + kBreed},
        {[](M& m, auto l) { m.CharacterBreedEnd(l, 7); }, 1215, "7", "7#8#" + kReward},
        {[](M& m, auto l) { m.UpdateCharacterAction_Breed_RefreshEvent(l, 7, "{}", true, 10000, false); }, 1220, "7#{}#10000#1",
         "7#" + kBreed + "#" + kAdverts},
        {[](M& m, auto l) { m.UpdateCharacterAction_Breed_RefreshEvent(l, 7, "{}", false, 10000, true); }, 1221, "7#{}#10000#0",
         "7#" + kBreed + "#" + kAdverts},
        {[](M& m, auto l) { m.UpdateCharacterAction_Breed_RefreshEventSelection(l, 7, "{}", true, 10000, false); }, 1222, "7#{}#10000#1",
         "7#" + kBreed + R"(##{"A":3,"DC":1}#1#5#90#8)"},
        {[](M& m, auto l) { m.UpdateCharacterAction_Breed_RefreshEventSelection(l, 7, "{}", false, 10000, true); }, 1223, "7#{}#10000#0",
         "7#" + kBreed + "#" + kAdverts},
        {[](M& m, auto l) { m.UpdateCharacterAction_Breed_RestartBattle(l, 7, "", true, 10000, false); }, 1224, "7##10000#1",
         "7#" + kAdverts},
        {[](M& m, auto l) { m.UpdateCharacterAction_Breed_RestartBattle(l, 7, "", false, 10000, true); }, 1225, "7##10000#0",
         "7#" + kAdverts},
        {[](M& m, auto l) { m.UseItem_Breed(l, 104, 1, 7, 3, 10000, false); }, 1700, "104#1#7#3#10000", "104#4#7#" + kBreed},
        {[](M& m, auto l) { m.UseItem_Breed(l, 104, 1, 7, 3, 10000, true); }, 1701, "104#1#7#3#10000", "104#4#7#" + kBreed},

        {[](M& m, auto l) { m.GetOtherPlayerCharacter(l, 43, 8); }, 1204, "43#8", kCharacter},
        {[](M& m, auto l) { m.SetRepresentativeCharacter(l, 7, "5~1"); }, 1205, "7#5~1", "7"},
        {[](M& m, auto l) { m.SetCharacterSkill(l, 7, "6~2"); }, 1206, "7#6~2", ""},
        {[](M& m, auto l) { m.GetUnlockedCharacters(l); }, 1208, "", R"([{"CI":12,"CG":2}])"},
        {[](M& m, auto l) { m.UpgradeCharacter(l, 12); }, 1209, "12", "12#3#10#5#itm20012~4#95#50"},
        {[](M& m, auto l) { m.GetUnlockedTalents(l); }, 1210, "", R"([{"I":9}])"},
        {[](M& m, auto l) { m.BuyTalents(l, 9); }, 1211, "9", R"({"I":9})"},
        {[](M& m, auto l) { m.ExpandPlayerCharacterSlot_ByItem(l); }, 1213, "", R"({"II":501,"IA":2}#6)"},
        {[](M& m, auto l) { m.ChangePlayerCharacterName_ByItem(l, 7, "林黛"); }, 1217, "7#E6-9E-97-E9-BB-9B", "7#E6-9E-97"},
        {[](M& m, auto l) { m.DeleteCharacter(l, 7); }, 1207, "7", ""},

        {[](M& m, auto l) { m.GetFriendshipInfoList(l); }, 1000, "", "[" + kFriend + R"(]#[{"I":43,"N":"42"}])"},
        {[](M& m, auto l) { m.InviteFriendship(l, 44); }, 1001, "44", R"({"FSI_FRDPLY_ID":44,"FSI_STATUS":2}#{"I":44})"},
        {[](M& m, auto l) { m.AcceptFriendship(l, 43); }, 1002, "43", "43#3"},
        {[](M& m, auto l) { m.RedeemFriendshipDailyReward(l, 42); }, 1005, "42", "42#5#5#2026/1/5 08:30:00#0"},
        {[](M& m, auto l) {
             // Shares code 1005 with the call for a single friend, and only the form of the
             // argument differs: [42,43] against 42. The reply splits the ids into two lists, and
             // its time is written 2026-01-05T08:30:00 where the single one has 2026/1/5 08:30:00,
             // so both forms must be readable.
             m.RedeemFriendshipDailyReward_All(l, {42, 43});
         },
         1005, "[42,43]", "[42]#[43]#5#5#2026-01-05T08:30:00#0"},
        {[](M& m, auto l) { m.SendFriendshipReward(l, 43); }, 1006, "43", "43#1"},
        {[](M& m, auto l) {
             // Has its own code, 1007, where the single call uses 1006. The reply's lists go
             // together by position: 43 with the first 1, 44 with the second.
             m.SendFriendshipReward_All(l, {43, 44});
         },
         1007, "[43,44]", "[43,44]#[1,1]"},
        {[](M& m, auto l) { m.FindPlayer(l, 44); }, 1008, "44", kPlayer},
        {[](M& m, auto l) { m.FriendShipCombat(l, 43, 8, 7); }, 1009, "43#8#7", ""},
        {[](M& m, auto l) { m.FriendShipCombatReport(l, 43, 8, false, "{}"); }, 1010, "43#8#0#{}", "any#thing"},
        {[](M& m, auto l) { m.GetFriendshipInfoList_Random(l); }, 1011, "", "[" + kPlayer + "]"},
        {[](M& m, auto l) { m.DeleteFriendship(l, 43); }, 1003, "43", "43#100"},

        {[](M& m, auto l) { m.GetUnreadMailCountTag(l); }, 904, "", "3"},
        {[](M& m, auto l) { m.GetAvailableMail_All(l); }, 906, "", R"([{"PMI":9,"MS":1},{"PMI":7,"MS":4}])"},
        {[](M& m, auto l) { m.GetAvailableMail_New(l); }, 905, "9#99", R"([{"PMI":11}])"},
        {[](M& m, auto l) { m.SetMailsRead(l, {11}); }, 900, "[11]", ""},
        {[](M& m, auto l) { m.SetMailsDelete(l, {}); }, 901, "[]", ""},
        {[](M& m, auto l) {
             // Of the two mails asked for, the reply names 9 in its first list and 99 in its last,
             // with a single reward between them. A reply that covers only some of the mails is
             // still a success.
             m.RedeemMailsAttachment(l, {9, 99});
         },
         902, "[9,99]", "[9]#[" + kReward + "]#[99]"},
        {[](M& m, auto l) { m.GetMailText(l, 2); }, 903, "2",
         R"([{"Key":3,"Value":"{\"0\":3,\"1\":{\"0\":[\"\u0023A \u0024Gift\"]}}"}]#3)"},
        {[](M& m, auto l) { m.SetMailImportant(l, 9, false); }, 907, "9#0", R"(9#0#"2026-02-01T00:00:00")"},

        {[](M& m, auto l) { m.GetShopItemList(l); }, 1500, "",
         R"([{"SHP_ID":5,"ATTACHMENT":["gld10"],"SHP_EventPoint":2}]#[{"SHP_ID":5,"SHC_Count":1}]#[{"0":3,"1":1}]#[{"SPE_GROUPID":3}])"},
        {[](M& m, auto l) { m.BuyShopItem(l, 5); }, 1501, "5", "5#" + kReward + "#2#gld90|fgd8"},
        {[](M& m, auto l) { m.RedeemShopEventPointReward(l, 3, 1); }, 1502, "3#1", R"({"SPE_GROUPID":3}#)" + kReward},
        {[](M& m, auto l) { m.BuyShopRandomItem(l, kOffers, 0); }, 1503, "120#3#12#0", kReward + "#90#8#0"},
        {[](M& m, auto l) { m.GetGaChaSchedule(l); }, 1600, "", R"([{"DDS_ID":1,"PRICE":"gld5"}])"},
        {[](M& m, auto l) { m.GaCha(l, 1, true); }, 1601, "1#1", "gld85|fgd8#" + kReward},
        {[](M& m, auto l) { m.GaCha_Ads(l, 1, false, true); }, 1602, "1#0#1", kReward + "#" + kAdverts},
        {[](M& m, auto l) { m.RecoverStamina_byItem(l, 104, 1); }, 1101, "104#1", "104#3#639000000000000000#5"},
        {[](M& m, auto l) { m.RecoverStamina_byGold(l, 10); }, 1102, "10", "80#8#639000000000000000#5"},
        {[](M& m, auto l) { m.BuyItem_ItemBox(l, 104, 2); }, 1103, "104#2", "104#5#8#75"},
        {[](M& m, auto l) { m.RecoverStamina_Ads(l, false); }, 1104, "0", "639000000000000000#5#" + kAdverts},
        {[](M& m, auto l) { m.RandomAds_RandomItem(l, 0, true); }, 1801, "0#1", kReward + "#" + kAdverts},
        {[](M& m, auto l) { m.GetIAPList(l); }, 10000, "", R"([{"PackageID":"pack#1","Enabled":1}])"},
        {[](M& m, auto l) { m.GetIAPRecords(l); }, 10001, "", R"([{"AutoID":1,"Order_id":"a#b"}])"},
        {[](M& m, auto l) { m.RequestInAppProductPurchase(l, 5); }, 10002, "5#2", "session-1"},
        {[](M& m, auto l) { m.RedeemInAppProduct_Google(l, {.SHP_ID = 5}, kReceipt, "", "session-1"); }, 10005,
         "5#pack.1#ZGF0YQ==#order-1#c2ln##session-1", "17"},
        {[](M& m, auto l) { m.RedeemInAppProduct_Apple(l, {.SHP_ID = 5}, kReceipt, "x", "session-1"); }, 10003,
         "5#pack.1#ZGF0YQ==#order-1#c2ln#x#session-1", "17"},
        {[](M& m, auto l) { m.RedeemInAppProduct_Apple(l, {.SHP_ID = 5}, "x", kReceipt); }, 10003, "5#x#pack.1#ZGF0YQ==#order-1#c2ln",
         "17"},
        {[](M& m, auto l) { m.GetInAppProductBuyStatus_X(l, 17); }, 10004, "17", "REDEEMED#5#"},
        {[](M& m, auto l) { m.ReclaimInAppProduct(l, "order-1", 5, "pack.1"); }, 10006, "5#pack.1#order-1", "1#17#session-1"},

        {[](M& m, auto l) { m.GetPlayerItemList(l); }, 1705, "", R"([{"II":104,"IA":3}])"},
        {[](M& m, auto l) { m.UseItemCharacterUnlock(l, 8020012, "Tom", "[1]", "5~1", false); }, 1703, "8020012#Tom#[1]#5~1#",
         "8020012#0#7#" + kCharacter + "#[301]"},
        {[](M& m, auto l) { m.UseItemCharacterUnlockExchangeChip(l, 8020012, 1); }, 1704, "8020012#1", R"(8020012#0#{"II":20012,"IA":6})"},
        {[](M& m, auto l) { m.GetFieldGuideRewardList(l, true, false, true, true); }, 1300, "1##1#1",
         R"([{"FGR_ID":1,"FGR_Type":3,"FGR_Condition_Type":1,"IDList":[9],"FGR_Reward":{"raw":"gld5"}}]#[{"FGR_ID":2}]#[{"CI":8}]##[{"PEN_ID":9}]#)"},
        {[](M& m, auto l) { m.RedeemFieldGuideReward(l, 1); }, 1301, "1",
         "1#" + kReward + R"(#{"FGR_ID":4,"FGR_Type":3,"FGR_Condition_Type":1})"},
        {[](M& m, auto l) { m.GetUnlockedMartialArts(l); }, 1302, "", R"([{"PMA_MAT_ID":301}])"},
        {[](M& m, auto l) { m.GetUnlockedNPC(l); }, 1303, "", R"([{"CI":8,"W":1}])"},
        {[](M& m, auto l) { m.GetUnlockedEventRecord(l); }, 1304, "", R"([{"PEN_ID":9}])"},
        {[](M& m, auto l) { m.GetUnlockedEndingRecord(l); }, 1305, "", R"([{"PED_ID":2}])"},
        {[](M& m, auto l) { m.GenericNetworkConnection_GetCurrentRankingSchedule(l); }, 2080, "", R"([{"RKS_ID":1}])"},
        {[](M& m, auto l) { m.GenericNetworkConnection_GetRankingSchedule("power", 3, l); }, 2081, "power#3", R"({"RKS_ID":2})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_GetRankingDetail(1, 0, l); }, 2082, "1#0", "1#0#[]"},

        {[](M& m, auto l) { m.GenericNetworkConnection_GetSectData(l); }, 2000, "",
         R"({"SEC_Name":"54-6F-6D","SEC_Coin":5}#[{"I":101,"L":1}]#[{"PCR_CharacterID":12}]#[{"STE_ID":1}]#[{"STE_ID":1}]#[])"},
        {[](M& m, auto l) { m.GenericNetworkConnection_InitSectName("E6-9E-97", l); }, 2001, "E6-9E-97", "E6-9E-97"},
        {[](M& m, auto l) { m.GenericNetworkConnection_UpgradeSectDepartment(GuildDepartmentID::HQ, 1, l); }, 2002, "101#1",
         R"({"I":101,"L":2}#{"SEC_Coin":3})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_UpgradeSectDepartment_Finish(l); }, 2003, "", R"({"I":101,"L":3})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_RedeemSectDepartment(l); }, 2004, "", R"(101#"2026-01-05T08:00:00"#)" + kReward},
        {[](M& m, auto l) { m.GenericNetworkConnection_SetSectDepartment_Skill(GuildDepartmentID::BattleStage, 12, 20101, l); }, 2005,
         "634#12#20101", R"({"SEC_Soul":3}#{"PCR_CharacterID":12}#{"PCR_CharacterID":12})"},
        {[](M& m, auto l) {
             // HQ goes out as 101, as in 2002, and the characters as one JSON array, so that their
             // number doesn't change the count of arguments. The calls of this family take the
             // listener last, not first.
             m.GenericNetworkConnection_SetSectDepartmentAction_Star(GuildDepartmentID::HQ, {12, 13}, l);
         },
         2006, "101#[12,13]", R"({"SEC_Coin":300}#[{"PCR_CharacterID":12}])"},
        {[](M& m, auto l) { m.GenericNetworkConnection_GetSectEvent(1, l); }, 2020, "", R"({"STE_ID":1})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_SectEventStartBattle(1, 2, 12, l); }, 2021, "1#2#12",
         R"({"STE_ID":1,"STE_StageIndex":2}#{"PCR_CharacterID":12})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_SectEventBattleFinish(1, 2, 12, "{}", l); }, 2022, "1#2#12#{}",
         R"({"STE_ID":1,"STE_StageIndex":2}#{"STE_ID":1}#)" + kReward},
        {[](M& m, auto l) { m.GenericNetworkConnection_GetSectFriendRequestList(l); }, 2040, "", R"({"PSR_Count":1}#[{"PLY_ID":42}]#[])"},
        {[](M& m, auto l) { m.GenericNetworkConnection_RequestSectFriendAessistance(1, 2, 43, l); }, 2041, "1#2#43",
         R"(1#{"PSR_Count":2}#{"PLY_ID":42,"PLY_ID_Friend":43})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_AttackSectFriendBoss(43, 12, l); }, 2042, "43#12",
         R"(0#{"PLY_ID":43,"PLY_ID_Friend":42}#{"PCR_CharacterID":12}#{"STE_ID":1})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_AttackSectFriendBossFinish(43, 12, "{}", l); }, 2043, "43#12#{}",
         R"({"PLY_ID":43,"PLY_ID_Friend":42}#{"STE_ID":1})"},
        {[](M& m, auto l) { m.GenericNetworkConnection_GetSectExChangeList(1, 2, 3, l); }, 2060, "", R"([{"SED_ID":1}]#[{"SED_ID":1}])"},
        {[](M& m, auto l) { m.GenericNetworkConnection_ExchangeSectExchangeItem(1, 2, l); }, 2061, "1#2",
         "scn4#" + kReward + R"(#{"SED_ID":1,"SED_Count":2})"},

        {[](M& m, auto l) { m.Temp(l); }, 400, "", ""},
        {[](M& m, auto l) { m.GenericNetworkConnection_Sample(l); }, 400, "", "a##b"},
        // Leads all later requests elsewhere.
        {[](M& m, auto l) { m.GetConfigServerAction(l); }, 600, "", R"({"ServerRedirect":"127.0.0.1","PortString":""}#0)"},
    };
    // Callers should keep to this order. Row 905 passes no id yet expects the 9 that the mail list
    // of 906 delivered just before, and after the last row requests go to another address.
    return operations;
}

}  // namespace sorvane
