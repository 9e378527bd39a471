/*
 * Takes whole packets as hex text and checks that they are named, read, printed and written as
 * expected. Each table entry holds the bytes, the message name and the text of the record. The
 * test looks the name up from the first two bytes, creates the record class named at the start of
 * the text, fills it from the remaining bytes and compares its text. Then it writes the record
 * again and wants the same bytes back. Texts and bytes that many packets share are constants above
 * the table, and each constant in bytes has a partner in text that must change with it.
 */
#include "../WireBytes.h"
#include "engine/core/Application.h"
#include "net/protocol/MessageIds.h"

namespace net {
namespace {

// A whole packet (system id plus 134, message id, members), and what it says. Login server, lobby
// and supervisor are programs of others, so a changed byte here breaks the trade with them.
struct Packet {
  // Hex digits with spaces for the reader, and strings in single quotes after their 16-bit length,
  // as in 0004 'Card'. The length has to be kept in step with the text by hand. The first two
  // bytes are the ids, and everything after them is the body that the record reads.
  std::string Bytes;
  // The feature and the message, joined by a dot. MessageName must return exactly this for the two
  // ids, so the field checks the table of message ids and has no part in finding the record.
  std::string Name;
  // What ToText returns for the filled record. The part before the first brace is also the name of
  // the class to create, so it must be spelled as the class is registered, including odd spellings
  // of members further on. An absent record or list is printed as none, and a record without
  // members as a name with empty braces.
  std::string Record;
};

// Parts of many packets, with their texts.
const std::string Yes = "01 00 ", YesText = "Success = true, ErrorData = none";
// A list with one currency. 01 says that the list is there, 0001 is its count and the next 01 says
// that the element is there. Then come 02 for Coin and the amount, where 64 in hex is 100.
const std::string Money = "01 0001 01 02 00000064 ";
const std::string MoneyText = "[Currency{CurrencyId = Coin, Amount = 100}]";
// One item with the values 11 to 18 in the order of its members, so that a swapped pair shows at
// once. The values are hex in the bytes: 11 is 0B and 18 is 12. SlotId takes two bytes and Status
// one, while the other numbers take four. There is no presence byte in front, so every use adds
// it: "01 " for a single item, "01 0001 01 " for a list of one.
const std::string Card =
    "0000000B 0000000C 0004 'Card' 000D 0000000E 0000000F 10 00000011 00000012 ";
// ToText prints bytes as decimal numbers, so Status, sent as 10 in hex, reads 16 here. Quotes mark
// a string member, as with ObjectType.
const std::string CardText =
    "UserItem{Id = 11, ItemId = 12, ObjectType = \"Card\", SlotId = 13, Amount = 14, ColorId = 15, "
    "Status = 16, ExpireDate = 17, ReceivedAmount = 18}";
// Unlike Card, this begins with its own presence byte, so packets add it as it is. The capacity of
// 50 is 0032 in two bytes, and the bag holds one Card. Card must be defined above this line:
// constants in a file are initialized from top to bottom, and a string further down would still be
// empty here.
const std::string Bag = "01 0004 'Card' 0032 01 0001 01 " + Card;
const std::string BagText =
    "UserInventory{InventoryType = \"Card\", Capacity = 50, BackpackItemList = [" + CardText + "]}";
// One level of the pass without a presence byte: the number 5 and four flags. The flags alternate
// between true and false, so neighbours that change places are noticed.
const std::string Level = "00000005 01 00 01 00 ";
const std::string LevelText =
    "UserSchoolPass{Level = 5, FreeRewardIsUnlock = true, FreeRewardIsClaimed = false, "
    "PremiumRewardIsUnlock = true, PremiumRewardIsClaimed = false}";
// Status travels as text with its length, 0008 'Finished', and not as a number. Other enums, such
// as the currency in Money, are a single byte. Which form a member uses is part of the protocol,
// so changing a member from one form to the other changes the packet. There is no presence byte
// here either.
const std::string Quest = "00000001 00000002 0008 'Finished' 00000003 01 ";
// Finished has no quotes although it is sent as text, because the member is an enum. That is how
// the expected texts tell an enum from a string: compare InventoryType = "Card" in the bag with
// InvetoryType = Fashion in the request to sell.
const std::string QuestText =
    "UserAchievement{Id = 1, AchievementId = 2, Status = Finished, Progress = 3, IsVip = true}";
// A post as every buyer sees it. PostId is a string, 0001 'p', and the item type is one byte,
// where 02 is Equipment.
const std::string Post = "0001 'p' 00000001 02 00000003 00000004 ";
const std::string PostText =
    "PostData{PostId = \"p\", ItemId = 1, ItemType = Equipment, Price = 3, Quantity = 4}";
// The first five members are the same as in Post. The seller's own view goes on with the number
// sold, whether the post is active, its end and its type. If the shared part changes, both
// constants and both texts have to change.
const std::string OwnPost = "0001 'p' 00000001 02 00000003 00000004 00000005 01 00000006 02 ";
// In the bytes 02 appears twice with different meanings: it is Equipment for ItemType and Premium
// for MyPostType. The text shows that each was read with its own enum.
const std::string OwnPostText =
    "UserPostData{PostId = \"p\", ItemId = 1, ItemType = Equipment, Price = 3, Quantity = 4, "
    "SoldOutQuantity = 5, IsActive = true, ExpireDate = 6, MyPostType = Premium}";

// The first byte is the system id plus 134, so 8C, which is 140, stands for system 6, and 91
// stands for 11. The record's name often differs from the message's: DovelShopPurchaseRequest
// carries a PurchaseCashShopItemRequest, and one record can serve two messages, as
// MarketplaceBuyResponse does for buying and claiming. Requests without members consist of the two
// ids alone. Floats are printed as short as possible: 42480000 reads 50 and 41200000 reads 10. The
// table is built from the constants above, so it has to stay below them.
const Packet Packets[] = {
    // The shop.
    {"8C 01 03", "DovelShop.DovelShopRequest", "DovelShopRequest{StoreType = 3}"},
    {"8C 02 " + Yes +
         "00000007 01 0001 01 00000001 0004 'Item' 01 0001 01 "
         "00000002 00000003 00000004 04 00000005 00000006 01 00",
     "DovelShop.DovelShopResponse",
     "DovelShopResponse{" + YesText +
         ", RestockTime = 7, ItemList = [DovelShopData{ItemId = 1, ItemType = \"Item\", Prices = "
         "[ItemPrice{PriceId = 2, Price = 3, Duration = 4, CurrencyId = Ticket, DiscountPrice = 5, "
         "DiscountPercent = 6, IsHot = true}]}], IAPItemList = none}"},
    {"8C 03 00000001 04 00000002 00000003", "DovelShop.DovelShopPurchaseRequest",
     "PurchaseCashShopItemRequest{ItemId = 1, ItemType = Package, Amount = 2, PriceId = 3}"},
    {"8C 04 " + Yes + Bag + Money, "DovelShop.DovelShopPurchaseResponse",
     "PurchaseCashShopItemResponse{" + YesText + ", UserInventory = " + BagText +
         ", UserCurrencies = " + MoneyText + "}"},
    {"8C 09 00000001 01 00000002", "DovelShop.DovelShopPurchasePackRequest",
     "PurchasePackRequest{PackId = 1, IsKeepInInventory = true, TicketId = 2}"},
    {"8C 0A " + Yes + Bag + Money, "DovelShop.DovelShopPurchasePackResponse",
     "PurchasePackResponse{" + YesText + ", UserInventory = " + BagText +
         ", UserCurrencies = " + MoneyText + "}"},

    // Capsules, boxes and packs.
    {"91 01 00000001 00000002", "Gacha.GachaRollRequest",
     "GachaRollRequest{PoolId = 1, TicketId = 2}"},
    {"91 02 " + Yes + Bag + Money + "01 0001 01 " + Card, "Gacha.GachaRollResponse",
     "GachaRollResponse{" + YesText + ", Inventory = " + BagText + ", CurrencyList = " + MoneyText +
         ", NewItemList = [" + CardText + "]}"},
    {"91 04 00000001 00000002", "Gacha.OpenLootBoxRequest",
     "OpenLootBoxRequest{BoxId = 1, Quantity = 2}"},
    {"91 05 " + Yes + Bag + Money + "01 0001 01 " + Card, "Gacha.OpenLootBoxResponse",
     "OpenLootBoxResponse{" + YesText + ", Inventory = " + BagText +
         ", CurrencyList = " + MoneyText + ", NewItemList = [" + CardText + "]}"},
    {"91 07 00000001", "Gacha.UserGetGachaRequest", "UserGachaRequest{GachaId = 1}"},
    {"91 08 " + Yes + "01 00000001 0001 'w' 42480000 01 0001 01 " + Card +
         "01 0001 01 00000002 02 000F 'VirtualCurrency' 00000003 00000004 00000005",
     "Gacha.UserGetGachaResponse",
     "UserGetGachaResponse{" + YesText +
         ", GachaData = UserGacha{ContainerId = 1, ContainerName = \"w\", GuaranteePercent = 50, "
         "ItemList = [" +
         CardText +
         "], TicketList = [UserGachaTicket{TicketId = 2, Currency = Coin, CurrencyType = "
         "\"VirtualCurrency\", Amount = 3, RollAmount = 4, FreeAmount = 5}]}}"},
    {"91 0A 00000001 00000002 00000003", "Gacha.UserOpenPackRequest",
     "UserOpenPackRequest{ItemUid = 1, PackId = 2, TicketId = 3}"},
    {"91 0B " + Yes + Bag + Money, "Gacha.UserOpenPackResponse",
     "UserOpenPackResponse{" + YesText + ", Inventory = " + BagText +
         ", CurrencyList = " + MoneyText + "}"},
    {"91 0D 00000001 00000002", "Gacha.UserOpenRerollGachaRequest",
     "UserOpenRerollGachaRequest{GachaId = 1, RollType = 2}"},
    {"91 0E " + Yes + "01 " + Card, "Gacha.UserOpenRerollGachaResponse",
     "UserOpenRerollGachaResponse{" + YesText + ", ItemData = " + CardText + "}"},
    {"91 10", "Gacha.UserConfirmRerollGachaRequest", "UserConfirmRerollGachaRequest{}"},
    {"91 11 " + Yes + "01 " + Card, "Gacha.UserConfirmRerollGachaResponse",
     "UserConfirmRerollGachaResponse{" + YesText + ", ItemData = " + CardText + "}"},

    // The market.
    {"99 01", "Marketplace.GetMarketplacePostListRequest", "EmptyRequest{}"},
    {"99 02 " + Yes + "01 0001 01 " + Post, "Marketplace.GetMarketplacePostListResponse",
     "MarketplacePostListResponse{" + YesText + ", ItemList = [" + PostText + "]}"},
    {"99 04", "Marketplace.MarketplaceGetUserPostRequest", "EmptyRequest{}"},
    {"99 05 " + Yes + "01 0001 01 " + OwnPost + "0007 0008",
     "Marketplace.MarketplaceGetUserPostResponse",
     "MarketplaceGetUserPostResponse{" + YesText + ", PostDataList = [" + OwnPostText +
         "], PostQuota = 7, PremiumQuota = 8}"},
    {"99 07 0001 'p' 00000002", "Marketplace.MarketplaceBuyRequest",
     "MarketplaceBuyRequest{PostId = \"p\", Amount = 2}"},
    {"99 08 " + Yes + Money, "Marketplace.MarketplaceBuyResponse",
     "MarketplaceBuyResponse{" + YesText + ", CurrencyList = " + MoneyText + "}"},
    {"99 0A 0001 'p'", "Marketplace.MarketplaceClaimPostRequest",
     "MarketplaceClaimPostRequest{PostId = \"p\"}"},
    {"99 0B " + Yes + Money, "Marketplace.MarketplaceClaimPostResponse",
     "MarketplaceBuyResponse{" + YesText + ", CurrencyList = " + MoneyText + "}"},
    {"99 0D 00000001 03 00000002 00000004 01", "Marketplace.MarketplaceCreatePostRequest",
     "MarketplaceCreatePostRequest{ItemId = 1, ItemType = Reward, Price = 2, Quantity = 4, "
     "IsPremium = true}"},
    {"99 0E " + Yes + Bag + "01 " + OwnPost + "0007 0008 " + Money,
     "Marketplace.MarketplaceCreatePostResponse",
     "MarketplaceCreatePostResponse{" + YesText + ", Inventory = " + BagText + ", NewPostData = " +
         OwnPostText + ", PostQuota = 7, PremiumQuota = 8, CurrencyList = " + MoneyText + "}"},
    {"99 10 0001 01 0001 01 04 01 0002 00000005 00000006",
     "Marketplace.MarketplaceSearchPostRequest",
     "MarketplaceSearchPostRequest{Page = 1, SearchParameterList = [SearchParameter{SearchType = "
     "SubType, SearchValueList = [5, 6]}]}"},
    {"99 11 " + Yes + "01 0001 01 " + Post, "Marketplace.MarketplaceSearchPostResponse",
     "MarketplaceSearchPostResponse{" + YesText + ", PostList = [" + PostText + "]}"},

    // Mail with attachments.
    {"92 01 00 00", "MailBox.MailGetRequest", "MailGetRequest{Success = false, ErrorData = none}"},
    {"92 02 " + Yes + "01 0001 01 00000001 0001 't' 0001 'm' 00000002 00000003 01 0001 01 " + Card +
         "00",
     "MailBox.MailGetResponse",
     "MailGetResponse{" + YesText +
         ", MailList = [Mail{MailId = 1, Title = \"t\", Message = \"m\", ReceivedDate = 2, "
         "ExpiryDate = 3, RewardList = [" +
         CardText + "], Sender = none}]}"},
    {"92 04 01 0002 00000001 00000002", "MailBox.MailReadRequest",
     "MailReadRequest{ReadList = [1, 2]}"},
    {"92 05 " + Yes + Bag + Money, "MailBox.MailReadResponse",
     "MailReadResponse{" + YesText + ", ReceivedUserInventory = " + BagText +
         ", Currencies = " + MoneyText + "}"},
    {"92 07 00000001 0001 'm' 01 0008 'Material' 00000002 00000003", "MailBox.SendMailRequest",
     "SendMailRequest{UserId = 1, Message = \"m\", IsShop = true, InventoryType = \"Material\", "
     "ItemUID = 2, Quantity = 3}"},
    {"92 08 " + Yes + "00000001 " + Money, "MailBox.SendMailResponse",
     "SendMailResponse{" + YesText + ", SentLimit = 1, Currencies = " + MoneyText + "}"},

    // The season pass.
    {"94 01", "SchoolPass.GetSchoolPassRequest", "GetSchoolPassRequest{}"},
    {"94 02 " + Yes + "00000001 01 00000002 00000003 00000004 01 0001 01 " + Level,
     "SchoolPass.GetSchoolPassResponse",
     "GetSchoolPassResponse{" + YesText +
         ", SeasonId = 1, IsOffSeason = true, SchoolPassLevel = 2, SchoolPassExp = 3, "
         "NextSeasonId = 4, UserSchoolPassList = [" +
         LevelText + "]}"},
    {"94 04 00000001 01", "SchoolPass.SchoolPassClaimRewardRequest",
     "SchoolPassClaimRewardRequest{RewardLevel = 1, IsVIP = true}"},
    {"94 05 " + Yes + "01 " + Level + Bag + Money, "SchoolPass.SchoolPassClaimRewardResponse",
     "SchoolPassClaimRewardResponse{" + YesText + ", SchoolPass = " + LevelText +
         ", Inventory = " + BagText + ", CurrencyList = " + MoneyText + "}"},
    {"94 07 02", "SchoolPass.SchoolPassBuyRequest", "SchoolPassBuyRequest{BuyType = 2}"},
    {"94 08 " + Yes + "00000001 00000002 01 0001 01 " + Level + Money,
     "SchoolPass.SchoolPassBuyResponse",
     "SchoolPassBuyResponse{" + YesText + ", Level = 1, Exp = 2, UserSchoolPassList = [" +
         LevelText + "], CurrencyList = " + MoneyText + "}"},
    {"94 0A 02", "SchoolPass.SchoolPassBuyBoosterRequest",
     "SchoolPassBuyBoosterRequest{BoosterId = 2}"},
    {"94 0B " + Yes + "00000001 00000002 01 0001 01 " + Level + Money,
     "SchoolPass.SchoolPassBuyBoosterResponse",
     "SchoolPassBuyBoosterResponse{" + YesText + ", Level = 1, Exp = 2, UserSchoolPassList = [" +
         LevelText + "], CurrencyList = " + MoneyText + "}"},

    // Crafting, selling and using what a player owns.
    {"8B 14 00000001", "User.DovelShopCraftRequest", "CraftItemRequest{AlchemyId = 1}"},
    {"8B 15 " + Yes + "01 0001 " + Bag + Money, "User.DovelShopCraftResponse",
     "CraftItemResponse{" + YesText + ", UserInventorys = [" + BagText +
         "], Currencys = " + MoneyText + "}"},
    {"8B 20 00000001 0007 'Fashion' 00000002", "User.SellRequest",
     "SellItemRequest{UID = 1, InvetoryType = Fashion, Amount = 2}"},
    {"8B 21 " + Yes + Bag + Money, "User.SellResponse",
     "SellItemResponse{" + YesText + ", UserInventory = " + BagText +
         ", CurrencyList = " + MoneyText + "}"},
    {"8B 23 01 0001 01 00000001 02 00000003", "User.BuyMaterialRequest",
     "BuyMaterialRequest{BuyList = [CraftMaterial{ItemId = 1, ItemType = Equipment, Amount = 3}]}"},
    {"8B 24 " + Yes + Bag + Money, "User.BuyMaterialResponse",
     "BuyMaterialResponse{" + YesText + ", AddInventory = " + BagText +
         ", Currencys = " + MoneyText + "}"},
    {"8B 32 00000001 00000002", "User.UseBoosterRequest", "UseBoosterRequest{Id = 1, Amount = 2}"},
    {"8B 33 " + Yes + "01 03 02 00000004 00000005", "User.UseBoosterResponse",
     "UseBoosterResponse{" + YesText +
         ", Data = BoosterData{BoosterType = 3, DurationType = 2, BonusValue = 4, "
         "RemainingTime = 5}}"},
    {"8B 41 01 0001 01 " + Card + "0004 'Card'", "User.UserSalvageRequest",
     "UserSalvageRequest{ListItem = [" + CardText + "], InventoryType = \"Card\"}"},
    {"8B 42 " + Yes + Bag, "User.UserSalvageResponse",
     "UserSalvageResponse{" + YesText + ", Inventory = " + BagText + "}"},
    {"8B 4A 00000001 000A 'Appearance'", "User.ConvertRentalRequest",
     "UserConvertRentalItemRequest{ItemUId = 1, InventoryType = Appearance}"},
    {"8B 4B " + Yes + Bag, "User.ConvertRentalResponse",
     "UserConvertRentalItemResponse{" + YesText + ", Inventory = " + BagText + "}"},
    {"8B 1A 01 00000002", "User.UserResetSkillRequest",
     "UserResetSkillRequest{DepartmentId = 1, UserItemId = 2}"},
    {"8B 1B " + Yes + "00 " + Bag, "User.UserResetSkillResponse",
     "UserResetSkillResponse{" + YesText + ", UserSkill = none, UserInventory = " + BagText + "}"},

    // Rewards.
    {"8B 1D 00000001 01 00 00000002", "User.ClaimDailyRewardRequest",
     "ClaimDailyRewardRequest{DailyId = 1, IsBonus = true, IsRetro = false, ClaimId = 2}"},
    {"8B 1E " + Yes + Bag + Money, "User.ClaimDailyRewardResponse",
     "ClaimDailyRewardResponse{" + YesText + ", UserInventory = " + BagText +
         ", Currencys = " + MoneyText + "}"},
    {"8B 2C 00000001 01", "User.RankedClaimRequest",
     "RankedRewardClaimRequest{TierId = 1, IsRankReward = true}"},
    {"8B 2D " + Yes + "00000001 " + Bag + Money, "User.RankedClaimResponse",
     "RankedRewardClaimResponse{" + YesText + ", TierId = 1, UserInventory = " + BagText +
         ", CurrencyList = " + MoneyText + "}"},
    {"90 0A 01 0002 00000001 00000002", "Achievement.CollectAchievementRewardRequest",
     "CollectAchievementRewardRequest{Ids = [1, 2]}"},
    {"90 0B " + Yes + Bag + Money + "01 0001 01 01 " + Quest + "00",
     "Achievement.CollectAchievementRewardResponse",
     "CollectAchievementRewardResponse{" + YesText + ", UserInventory = " + BagText +
         ", Currencies = " + MoneyText +
         ", UserAchievementPairs = [UserAchievementPair{OldUserAchievement = " + QuestText +
         ", NewUserAchievement = none}]}"},
    {"90 13 00000001", "Achievement.QuestChangeRequest", "QuestChangeRequest{QuestId = 1}"},
    {"90 14 " + Yes + "00000001 01 " + Quest + Money, "Achievement.QuestChangeResponse",
     "QuestChangeResponse{" + YesText + ", ChangeAmount = 1, NewQuest = " + QuestText +
         ", Currencies = " + MoneyText + "}"},

    // The battle server and its supervisor.
    {"F3 65 00001C20", "GameSupervisor.MatchInformationRequest",
     "MatchInformationRequest{RoomId = 7200}"},
    {"F3 67 01 0001 01 00000001 00000002 01 01 0001 01 00 " + Bag + "00000003 00000004 01",
     "GameSupervisor.MatchInformationBroadcast",
     "MatchInformationBroadcast{PartyGameDataList = [PartyGameData{RoomId = 1, HostId = 2, "
     "IsReady = 1, UserGameDataList = [UserGameData{Data = none, Inventory = " +
         BagText + ", Mmr = 3, OnboardingStep = 4}], PlayerState = Observer}]}"},
    {"F3 6A 41200000 00000001 00000002", "GameSupervisor.MatchStartBroadcast",
     "MatchStartBroadcast{CountdownTime = 10, MatchId = 1, ExpectedPlayer = 2}"},
    {"F3 70 00000002 00000003", "GameSupervisor.GameModeHeadlessBroadcast",
     "GameModeHeadlessBroadcast{MatchType = Ranked, MapId = 3}"},
    {"F3 77 00000001 01 0002 00000032 00000031", "GameSupervisor.HeadlessFpsRequest",
     "HeadlessFpsRequest{GameId = 1, Fps = [50, 49]}"},
    {"F4 1F 00000001", "MatchMaking.UpdateMatchCompletedRequest",
     "UpdateMatchCompletedRequest{UserId = 1}"},
    {"F4 2E 01 0001 01 00000001 01 0001 01 " + Card +
         "00000002 01 0001 01 0006 'Defeat' 00000003 01 0001 01 0006 'Player' 0005 'Class' "
         "01 0001 01 00000004 00000005 00000006 00000007",
     "MatchMaking.UserEndMatchRequest",
     "UserEndMatchRequest{UserEndMatchDataList = [UserEndMatchData{UserId = 1, UserItemList = [" +
         CardText +
         "], EarnedExp = 2, UserActionStats = [UserActionStat{ActionKey = Defeat, Value = 3, "
         "TargetStats = [UserTargetStat{TargetKey = Player, ObjectKey = Class, ObjectStats = "
         "[UserObjectStat{KeyValue = 4, Value = 5}]}]}], Mmr = 6, SchoolPassExp = 7}]}"},
};

// Each packet goes through every step: name, class, reading, text and writing. Comparing only the
// bytes would not be enough, because a record that mixes up two members of the same size in both
// directions would still write what it has read. The text shows which member received which value.
TEST(TradePackets, MeanToOtherServersWhatTheyMeanHere) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  for (const Packet& packet : Packets) {
    // All packets run through the same lines, so without this a failure would not say which packet
    // it belongs to.
    SCOPED_TRACE(packet.Name);
    const std::vector<uint8_t> bytes = Bytes(packet.Bytes);
    // The offset is taken off again before the lookup: for the first packet 140 - 134 gives system
    // 6, and the message id is 1. Both ids must be present, so an entry needs at least two bytes.
    EXPECT_EQ(MessageName(bytes[0] - 134, bytes[1]), packet.Name);

    // For "DovelShopRequest{StoreType = 3}" this gives DovelShopRequest. The members in the text
    // have braces too, but the first brace always follows the record's own name.
    const std::string name = packet.Record.substr(0, packet.Record.find('{'));
    const engine::Class* recordClass = engine::Class::Find(name);
    // ASSERT and not EXPECT, because the next statement uses the pointer. It ends the whole test,
    // so the packets after an unknown name are not checked until that name is corrected.
    ASSERT_TRUE(recordClass) << name;
    // The cast is not checked at run time. A name in the table must therefore belong to a message
    // record, since another registered class would be used as something it is not.
    const auto record =
        std::static_pointer_cast<ZarnIUdpRakNetMessage>(recordClass->CreateRecord());
    // Leaves out the two ids, which are not part of the record. The span only points into bytes,
    // so bytes has to live until the last comparison below.
    const std::span<const uint8_t> body = std::span(bytes).subspan(2);
    BitStream stream(body);
    record->ReadBitStream(stream);
    // Bytes left over would mean that the record reads fewer members than the sender wrote, which
    // the text alone might not reveal.
    EXPECT_TRUE(stream.HasEnded());
    EXPECT_EQ(record->ToText(), packet.Record);
    // Writing is checked against the body that was read, with both sides as hex, so that a
    // difference is readable in the log. An absent list must be written as absent again and not as
    // a list with the count 0, or the bytes would differ.
    EXPECT_EQ(Written(*record), Hex(body));
  }
}

}  // namespace
}  // namespace net
