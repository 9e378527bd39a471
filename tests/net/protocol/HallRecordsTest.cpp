/*
 * Pins down the byte layout of the hall records, so that programs on both ends keep understanding
 * each other. The main test fills records and hands them to Expect, which checks the written bytes
 * and then reads them back. The others read short or unusual input and try the small functions
 * that records offer: sorting, load levels, copying and ticket kinds.
 */
#include "../WireBytes.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/gacha/MarketplaceRecords.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "net/protocol/lobby/CustomRoomRecords.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "net/protocol/progression/MailRecords.h"
#include "net/protocol/progression/SchoolPassRecords.h"
#include "net/protocol/shop/CraftRecords.h"
#include "net/protocol/social/ChatRecords.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "net/protocol/social/VoiceRecords.h"
#include "net/protocol/user/LevelUpRecords.h"
#include "net/protocol/user/UserRecords.h"

namespace net {
namespace {

TEST(HallRecords, AreSentWithTheExpectedBytes) {
  // In the expected texts, numbers have their high byte first, and a string follows its 16-bit
  // length, as in 0003 'Ann'. An object starts with 01, or is 00 alone if it is null. A list has
  // the same flag and then a 16-bit count.
  const WireCase cases[] = {
      // The data that a login adds comes before the device.
      {Filled<PasswordLoginRequest>([](auto& login) {
         // Six texts follow the login's own data here and in the next record: the device id, empty
         // in this case, then the device name, then four more that are empty.
         login.Id = "ann";
         login.Password = "secret";
         login.DeviceName = "phone";
       }),
       "0003 'ann' 0006 'secret' 0000 0005 'phone' 0000 0000 0000 0000"},
      {Filled<FacebookLoginRequest>([](auto& login) {
         login.Token = "t";
         login.DeviceId = "d";
       }),
       "0001 't' 0001 'd' 0000 0000 0000 0000 0000"},
      {Filled<GoogleLoginResponse>([](auto& response) {
         response.Success = true;
         response.Ip = "10.0.0.1";
         // 9C40 is 40000 in 16 bits. The port has to be unsigned, since a signed number of that
         // width ends at 32767.
         response.Port = 40000;
         response.Token = "t";
         response.Timestamp = 1;
       }),
       "01 00 0008 '10.0.0.1' 9C40 0001 't' 00000001"},
      {Filled<QueueingResponse>([](auto& queue) {
         queue.QueuePosition = 1;
         queue.EstimateTime = 2;
       }),
       "00000001 00000002"},

      {Filled<CreateCharacterRequest>([](auto& request) {
         request.HairStyleId = 1;
         request.HairColorId = 2;
         request.GenderId = 3;
         request.Name = "Ann";
       }),
       "00000001 00000002 00000003 0003 'Ann'"},
      {Filled<ClaimDailyRewardRequest>([](auto& request) {
         request.DailyId = 1;
         // The 00 before this 01 in the bytes is a member left at its default.
         request.IsRetro = true;
         request.ClaimId = 2;
       }),
       "00000001 00 01 00000002"},
      {Filled<NotificationBroadcast>([](auto& badges) {
         // The entries take one byte each and keep their order: 12 is 0C and 9 is 09.
         badges.NotificationList = {12, 9};
       }),
       "01 0002 0C 09"},
      {std::make_shared<ChangeUserStateBroadcast>(1, int16_t(-2), uint8_t(3)), "00000001 FFFE 03"},
      {Filled<LevelUpApResponse>([](auto& response) {
         response.Level = 1;
         // A signed byte, so -1 becomes FF.
         response.RankUpOrDown = -1;
       }),
       "00000001 FF 00"},

      {Filled<JoinLobbyResponse>([](auto& response) {
         response.Success = true;
         response.UserAchievements = {New<UserAchievement>()};
         response.UserAchievements[0]->AchievementId = 1;
         // This status travels as its name, 0007 'Claimed', and not as a number like most other
         // enums here.
         response.UserAchievements[0]->Status = UserAchievementStatus::Claimed;
         // The slot is not sent. No 9 appears in the expected bytes.
         response.UserAchievements[0]->slot = 9;
         // The time is sent as Unix seconds in 32 bits: 1000000000 is 3B9ACA00.
         response.DailyAchievementResetTime = engine::DateTime::FromUnixSeconds(1000000000);
         response.ChangeQuestAmount = 2;
         response.ChannelInfo = New<ChannelInfo>();
         // Floats go out in their IEEE form: 0.5 is 3F000000.
         response.ChannelInfo->Percent = 0.5f;
       }),
       "01 00 00 00 01 0001 01 00000000 00000001 0007 'Claimed' 00000000 00 3B9ACA00 00000002 "
       "01 00000000 3F000000"},
      {Filled<UserInviteBroadcast>([](auto& invitation) {
         invitation.Mode = New<GameMode>(1, 2, 3, 4, 5);
         // One byte is enough for the party size, while the five numbers of the mode take four
         // bytes each.
         invitation.NumberPartyMember = 6;
       }),
       "00 01 00000001 00000002 00000003 00000004 00000005 06"},
      // The result is sent twice.
      {Filled<CancelFindMatchResponse>([](auto& response) { response.Success = true; }),
       "01 00 01"},
      {Filled<InviteBoardPlayer>([](auto& player) {
         player.InviteBoardPlayerType = InviteBoardPlayerType::UserInviteData_Battle;
         // The cooldown is a float, so 1 is written as 3F800000 and not as 00000001.
         player.CooldownInviteLeft = 1;
       }),
       "00 03 3F800000"},
      {std::make_shared<StartGameBroadcast>("host", uint16_t(7777), uint16_t(40000)),
       "0004 'host' 1E61 9C40"},
      {Filled<CreateCustomRoomBroadcast>([](auto& room) {
         room.RoomId = 1;
         room.HostId = 2;
         room.PlayerState = EnterMode::Observer;
         room.PartyInfo = New<PartyGameData>();
         room.PartyInfo->HostId = 3;
         room.PartyInfo->IsReady = 1;
         room.PartyInfo->UserGameDataList = {New<UserGameData>()};
         room.PartyInfo->UserGameDataList[0]->Mmr = 4;
         // The rank stays behind: the bytes have no 09 after the member list.
         room.PartyInfo->Rank = 9;
       }),
       "00000001 00000002 01 00 01 00000000 00000003 01 01 0001 01 00 00 00000004 00000000 00"},

      {Filled<HallEquipItemRequest>([](auto& request) {
         // The widths differ between members: ClassId takes one byte, UID four and SlotId two.
         request.ClassId = 1;
         request.UID = 2;
         request.InvetoryType = InventoryType::Card;
         request.SlotId = 3;
       }),
       "01 00000002 0004 'Card' 0003"},
      {Filled<SellItemResponse>([](auto& response) { response.UserItem = New<UserItem>(); }),
       "00 00 00 00"},
      {Filled<BuyMaterialRequest>([](auto& request) {
         request.BuyList = {New<CraftMaterial>()};
         request.BuyList[0]->ItemId = 1;
         // An enum sent as the single byte 04, whereas the inventory type in the request above is
         // sent as the text 'Card'.
         request.BuyList[0]->ItemType = MetadataType::Package;
         request.BuyList[0]->Amount = 2;
       }),
       "01 0001 01 00000001 04 00000002"},
      {Filled<DovelShopData>([](auto& item) {
         item.ItemId = 1;
         // The type of the item is a plain string in this record, so it has a length. The currency
         // of the price is an enum and takes one byte.
         item.ItemType = "Item";
         item.Prices = {New<ItemPrice>()};
         item.Prices[0]->PriceId = 2;
         item.Prices[0]->Price = 3;
         item.Prices[0]->Duration = 4;
         item.Prices[0]->CurrencyId = ZarnCurrency::Ticket;
         item.Prices[0]->DiscountPrice = 5;
         item.Prices[0]->DiscountPercent = 6;
       }),
       "00000001 0004 'Item' 01 0001 01 00000002 00000003 00000004 04 00000005 00000006 00"},

      {Filled<UserGachaTicket>([](auto& ticket) {
         ticket.TicketId = 1;
         ticket.Currency = ZarnCurrency::Coin;
         ticket.CurrencyType = "Item";
         ticket.Amount = 2;
         ticket.RollAmount = 3;
         ticket.FreeAmount = 4;
       }),
       "00000001 02 0004 'Item' 00000002 00000003 00000004"},
      // Only the low 16 bits of pages and limits are sent.
      {Filled<MarketplaceSearchPostRequest>([](auto& search) {
         // 70000 is 0x11170, so 1170 is sent and the other side reads page 4464.
         search.Page = 70000;
         search.SearchParameterList = {New<SearchParameter>()};
         search.SearchParameterList[0]->SearchType = SearchType::Rarity;
         // The inner list has a flag and a count of its own, and its values take four bytes each.
         search.SearchParameterList[0]->SearchValueList = {5};
       }),
       "1170 01 0001 01 03 01 0001 00000005"},
      {Filled<MarketplaceCreatePostResponse>([](auto& response) {
         response.NewPostData = New<UserPostData>();
         response.NewPostData->SoldOutQuantity = 1;
         response.NewPostData->ExpireDate = 2;
         response.NewPostData->MyPostType = PostType::Premium;
         // Both quotas are cut to 16 bits, while the quantity and the expiry date of the post take
         // 32.
         response.PostQuota = 3;
         response.PremiumQuota = 4;
       }),
       "00 00 00 01 0000 00000000 00 00000000 00000000 00000001 00 00000002 02 0003 0004 00"},

      {Filled<ChatBroadcast>([](auto& line) {
         line.Message = "hello";
         line.Category = ZarnChatCategory::Party;
         line.User = New<ChatUserBroadcast>();
         line.User->UserName = "Ann";
         line.User->Gender = 2;
         // Neither the date text nor IsSelf is sent. The empty text 0000 after the name belongs to
         // another member.
         line.User->DateTime = "today";
         line.User->IsSelf = true;
       }),
       "0005 'hello' 05 01 00000000 0003 'Ann' 0000 02"},
      {Filled<LeaderboardViewRequest>(
           [](auto& request) { request.SortType = ScoreType::win_rate; }),
       "0008 'win_rate'"},
      {Filled<UserLeaderboardDetail>([](auto& row) {
         // Different values in neighbouring members make it visible if two of them are swapped.
         row.PlayerId = 1;
         row.PlayerName = "Ann";
         row.GuildName = "g";
         row.WinRate = "a";
         row.Survival = "b";
         row.Combat = "c";
         row.Exploration = "d";
         row.Overall = "e";
         row.MMR = 2;
         row.Tier = 3;
         row.Gender = 4;
         row.Rank = "r";
         row.RankMatchCount = 5;
       }),
       "00000001 0003 'Ann' 0001 'g' 0001 'a' 0001 'b' 0001 'c' 0001 'd' 0001 'e' 00000002 "
       "00000003 04 0001 'r' 00000005"},
      {Filled<SendVoiceRequest>([](auto& request) { request.VoiceData = List<float>::New(); }),
       "01 0000"},

      {std::make_shared<MailGetRequest>(), "00 00"},
      {Filled<SendMailRequest>([](auto& mail) {
         mail.UserId = 1;
         mail.Message = "hi";
         mail.IsShop = true;
         mail.InventoryType = "Card";
         mail.ItemUID = 2;
         mail.Quantity = 3;
       }),
       "00000001 0002 'hi' 01 0004 'Card' 00000002 00000003"},
      {Filled<GetSchoolPassResponse>([](auto& response) {
         response.Success = true;
         response.SeasonId = 1;
         response.IsOffSeason = true;
         response.SchoolPassLevel = 2;
         response.SchoolPassExp = 3;
         response.NextSeasonId = 4;
         response.UserSchoolPassList = {New<UserSchoolPass>()};
         // The third of the four flags at the end of the entry.
         response.UserSchoolPassList[0]->PremiumRewardIsUnlock = true;
       }),
       "01 00 00000001 01 00000002 00000003 00000004 01 0001 01 00000000 00 00 01 00"},
  };
  // Expect compares bytes again after reading and not members, so members that are set above but
  // not sent cause no failure.
  for (const WireCase& wanted : cases) Expect(wanted);
}

TEST(HallRecords, CanBeReadFromOtherPrograms) {
  // The first copy of the result says 01 and the second 00. The second one decides.
  EXPECT_FALSE(Read<CancelFindMatchResponse>("01 00 00").Success);
  // A refusal may end after the error data.
  const auto refused = Read<LoginResponse>("00 01 000003E9 0000");
  // 000003E9 is 1001, and the text after it is empty. The bytes end there, so the port keeps its
  // default of 0 and reading does not fail.
  EXPECT_EQ(refused.Status(), 1001);
  EXPECT_EQ(refused.Port, 0);
  // Names of the status are matched with their case. An unknown one such as 'claimed' gives
  // Inprogress and no error.
  EXPECT_EQ(Read<UserAchievement>("00000000 00000000 0007 'claimed'").Status,
            UserAchievementStatus::Inprogress);
}

TEST(UserAchievement, SortsForDisplay) {
  const auto make = [](int32_t id, UserAchievementStatus status) {
    auto achievement = New<UserAchievement>();
    achievement->AchievementId = id;
    achievement->Status = status;
    return achievement;
  };
  // In ascending order: null, then claimed, finished and in progress. The id decides just within
  // one status, which is why the claimed 3 comes before the finished 1.
  const Shared<UserAchievement> sorted[] = {
      nullptr, make(3, UserAchievementStatus::Claimed), make(1, UserAchievementStatus::Finished),
      make(2, UserAchievementStatus::Finished), make(1, UserAchievementStatus::Inprogress)};
  for (int i = 1; i < 5; ++i) {
    EXPECT_GT(sorted[i]->CompareTo(sorted[i - 1]), 0) << i;
    // The first element is null, so it can be an argument but CompareTo cannot be called on it.
    if (i > 1) EXPECT_LT(sorted[i - 1]->CompareTo(sorted[i]), 0) << i;
  }
  EXPECT_EQ(sorted[1]->CompareTo(sorted[1]), 0);
}

TEST(ChannelInfo, HasALoadLevel) {
  using Bands = List<List<float>>;
  const Bands all = {{0, 30}, {30, 60}, {60, 90}, {90, 101}};
  // 25 lies in the first band and gives High, 70 lies in the third and gives Medium. Low is the
  // result for the last band, for a value below all bands, and for band lists that are too short
  // or have a band without two ends, even if the value would fit the first band.
  const std::tuple<float, Bands, ChannelStatus> cases[] = {
      {25, all, ChannelStatus::High}, {70, all, ChannelStatus::Medium},
      {-5, all, ChannelStatus::Low},  {5, {all[0], all[1]}, ChannelStatus::Low},
      {100, all, ChannelStatus::Low}, {25, {all[0], {30}, all[2]}, ChannelStatus::Low},
  };
  for (const auto& [percent, bands, status] : cases) {
    ChannelInfo channel;
    channel.Percent = percent;
    EXPECT_EQ(channel.Status(bands), status) << percent;
  }
}

TEST(PartyGameData, IsCopiedWithAMemberListOfItsOwn) {
  const auto party = New<PartyGameData>();
  party->UserGameDataList = {New<UserGameData>()};
  const Shared<PartyGameData> copy = party.Clone();
  // Changes the original after the copy was made. The copy must still count one member, and that
  // member equals the one in the original.
  party->UserGameDataList.Add(nullptr);
  EXPECT_EQ(copy->UserGameDataList.Count(), 1);
  EXPECT_EQ(copy->UserGameDataList[0], party->UserGameDataList[0]);
}

TEST(UserGachaTicket, KnowsItsKind) {
  UserGachaTicket ticket;
  ticket.CurrencyType = "VirtualCurrency";
  EXPECT_EQ(ticket.TicketType(), TicketType::VirtualCurrency);
  ticket.CurrencyType = "virtualcurrency";
  // The name must match in its case too. Unlike the achievement status, an unknown kind is an
  // error here and has no fallback.
  EXPECT_THROW(ticket.TicketType(), std::invalid_argument);
}

}  // namespace
}  // namespace net
