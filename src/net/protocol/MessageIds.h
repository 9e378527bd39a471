/*
 * Numbers the messages of each feature. The macro uses each list twice, as typed constants for the
 * code and as plain text from which MessageIds.cpp builds its name tables, so the two cannot drift
 * apart. Every entry needs its own "= number", since these are constants and do not count up like
 * an enum. A number is unique at most within its feature: MoveCommandRequest is 7 in User, 4 in
 * Gameplay and 1 in Navigation. Both ends of a connection must agree on the numbers, so changing
 * one breaks the exchange with a program that still has the old one.
 */
#pragma once

#include <string>

#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// The message ids of every feature. Together with the system id of the feature, an id tells which
// record a packet contains. Some numbers have two names; the first one is used.
#define MESSAGE_IDS(...)                                 \
  struct MessageId {                                     \
    static constexpr ZarnUdpRakNetMessageId __VA_ARGS__; \
    static constexpr const char* Names = #__VA_ARGS__;   \
  }

// The name for log lines, such as "Lobby.JoinLobbyRequest". Unknown ids are shown as numbers.
std::string MessageName(ZarnUdpRakNetSystemId systemId, ZarnUdpRakNetMessageId messageId);

namespace Lobby {
// Joining and leaving use three numbers in a row for request, response and broadcast.
// DisconnectRequest has no response, and the unused 8 and 9 would be logged as "Lobby.8" and
// "Lobby.9".
MESSAGE_IDS(JoinLobbyRequest = 1, JoinLobbyResponse = 2, JoinLobbyBroadcast = 3,
            LeaveLobbyRequest = 4, LeaveLobbyResponse = 5, LeaveLobbyBroadcast = 6,
            DisconnectRequest = 7, GetUserProfileRequest = 10, GetUserProfileResponse = 11,
            GetUserProfileBroadcast = 12, MiniGameReportRequest = 33, MiniGameReportResponse = 34);
}

namespace Room {
// An answer's number cannot be worked out from its request. FindMatch runs request 19, response
// 20, broadcast 21, but for cancelling the broadcast is 38 and the response 39. Kick, ready,
// unready and destroy have no response, so their broadcast is two above the request, as with 34
// and 36.
MESSAGE_IDS(CreateRoomRequest = 6, CreateRoomResponse = 7, JoinRoomRequest = 8,
            JoinRoomResponse = 9, JoinRoomBroadcast = 10, LeaveRoomRequest = 11,
            LeaveRoomResponse = 12, LeaveRoomBroadcast = 13, UserListRequest = 14,
            UserListResponse = 15, UserInviteRequest = 16, UserInviteResponse = 17,
            UserInviteBroadcast = 18, FindMatchRequest = 19, FindMatchResponse = 20,
            FindMatchBroadcast = 21, StartGameBroadcast = 22, FindMatchConfirmResponse = 27,
            KickRequest = 34, KickBroadcast = 36, CancelRequest = 37, CancelFindMatchBroadcast = 38,
            CancelFindMatchResponse = 39, UpdatePartyGameModeRequest = 40,
            UpdatePartyGameModeBroadcast = 42, CreateCustomRoomRequest = 50,
            CreateCustomRoomResponse = 51, CreateCustomRoomBroadcast = 52,
            JoinCustomRoomRequest = 53, JoinCustomRoomResponse = 54, JoinCustomRoomBroadcast = 55,
            ExitCustomRoomRequest = 56, ExitCustomRoomResponse = 57, ExitCustomRoomBroadcast = 58,
            ReadyCustomRoomRequest = 59, ReadyCustomRoomBroadcast = 61,
            UnreadyCustomRoomRequest = 62, UnreadyCustomRoomBroadcast = 64,
            KickCustomRoomRequest = 65, KickCustomRoomBroadcast = 67, FindCustomRoomRequest = 68,
            FindCustomRoomResponse = 69, FindCustomRoomBroadcast = 70,
            StartCustomRoomBroadcast = 73, DestroyCustomRoomRequest = 74,
            DestroyCustomRoomBroadcast = 76, UpdateCustomRoomBroadcast = 79);
}

namespace Authentication {
// Each way to log in has a request, a response and a queue broadcast, such as 7, 8 and 9 for
// Google. The token and the binding of accounts have no broadcast, and 10 to 12 are unused.
MESSAGE_IDS(LoginRequest = 1, LoginResponse = 2, LoginQueueBroadcast = 3, FacebookLoginRequest = 4,
            FacebookLoginResponse = 5, FacebookLoginQueueBroadcast = 6, GoogleLoginRequest = 7,
            GoogleLoginResponse = 8, GoogleLoginQueueBroadcast = 9, GuestLoginRequest = 13,
            GuestLoginResponse = 14, GuestLoginQueueBroadcast = 15, LoginTokenRequest = 28,
            LoginTokenResponse = 29, BindSocialAccountRequest = 30, BindSocialAccountResponse = 31,
            UnbindSocialAccountRequest = 33, UnbindSocialAccountResponse = 34);
}

namespace User {
// Several names occur in other features with other numbers: LevelUpBroadcast is 25 here and 33 in
// Gameplay. The constant has to be taken from the namespace whose system id goes with the packet.
MESSAGE_IDS(CreateCharacterRequest = 1, CreateCharacterResponse = 2, EquipSkinRequest = 4,
            EquipSkinResponse = 5, EquipSkinBroadcast = 6, MoveCommandRequest = 7,
            MoveCommandResponse = 8, MoveCommandBroadcast = 9, EquipRequest = 11,
            EquipResponse = 12, EquipBroadcast = 13, UnequipRequest = 14, UnequipResponse = 15,
            UnequipBroadcast = 16, UserLearnSkillRequest = 17, UserLearnSkillResponse = 18,
            DovelShopCraftRequest = 20, DovelShopCraftResponse = 21, LevelUpRequest = 23,
            LevelUpResponse = 24, LevelUpBroadcast = 25, UserResetSkillRequest = 26,
            UserResetSkillResponse = 27, ClaimDailyRewardRequest = 29,
            ClaimDailyRewardResponse = 30, SellRequest = 32, SellResponse = 33,
            BuyMaterialRequest = 35, BuyMaterialResponse = 36, ItemExpireBroadcast = 40,
            UserSelectLoadoutRequest = 41, UserSelectLoadoutResponse = 42,
            UserSelectLoadoutBroadcast = 43, RankedClaimRequest = 44, RankedClaimResponse = 45,
            NotificationBroadcast = 49, UseBoosterRequest = 50, UseBoosterResponse = 51,
            LeaderboardRequest = 59, LeaderboardResponse = 60, RankDataRequest = 62,
            RankDataResponse = 63, UserSalvageRequest = 65, UserSalvageResponse = 66,
            ConvertRentalRequest = 74, ConvertRentalResponse = 75, GameStateUpdateBroadcast = 79,
            UserGetDailyLoginRequest = 80, UserGetDailyLoginResponse = 81);
}

namespace DovelShop {
// Only requests and responses are listed; the numbers 5 to 8 between the two kinds of purchase are
// unused.
MESSAGE_IDS(DovelShopRequest = 1, DovelShopResponse = 2, DovelShopPurchaseRequest = 3,
            DovelShopPurchaseResponse = 4, DovelShopPurchasePackRequest = 9,
            DovelShopPurchasePackResponse = 10);
}

namespace Gameplay {
// Number 1 stands for two requests, which code cannot tell apart by id; a log line shows either as
// "Gameplay.UpdateMatchCompletedRequest". Related messages can lie far apart, such as
// UserLeaveRequest at 19 and UserLeaveBroadcast at 61. For a player's purchase the broadcast, 54,
// comes before the response, 55, while for a skill command the response, 8, comes before the
// broadcast, 9.
MESSAGE_IDS(UpdateMatchCompletedRequest = 1, TestLoginRequest = 1, TestLoginResponse = 2,
            TestLoginBroadcast = 3, MoveCommandRequest = 4, MoveCommandResponse = 5,
            MoveCommandBroadcast = 6, SkillCommandRequest = 7, SkillCommandResponse = 8,
            SkillCommandBroadcast = 9, ChangeClassRequest = 10, ChangeClassResponse = 11,
            ChangeClassBroadcast = 12, SpectatorRequest = 13, SpectatorResponse = 14,
            RegisterRequest = 16, RegisterResponse = 17, RegisterBroadcast = 18,
            UserLeaveRequest = 19, UpdateGameStateRequest = 20, UpdateGameStateResponse = 21,
            SendActiveCellsRequest = 24, HitBroadcast = 25, ApplyStatusBroadcast = 26,
            CancelStatusBroadcast = 27, CheckResumeSessionRequest = 28,
            CheckResumeSessionResponse = 29, ReceiveExpBroadcast = 32, LevelUpBroadcast = 33,
            KillResponse = 38, KillBroadcast = 39, StartRescueRequest = 40,
            StartRescueBroadcast = 41, FinishRescueBroadcast = 42, CancelInteractBroadcast = 43,
            MatchTimeBroadcast = 45, ShopOpenRequest = 51, ShopOpenResponse = 52,
            PlayerPurchaseRequest = 53, PlayerPurchaseBroadcast = 54, PlayerPurchaseResponse = 55,
            PlayerSellRequest = 56, PlayerSellResponse = 57, PlayerPurchaseConditionRequest = 59,
            PlayerPurchaseConditionResponse = 60, UserLeaveBroadcast = 61, PushBroadcast = 62,
            StopPushBroadcast = 63, SkillChargeRequest = 64, SkillCancelChargeRequest = 65,
            SkillChargeBroadcast = 66, SkillCancleChargeBroadcast = 67,
            SkillChangeDirectionRequest = 68, SkillChangeDirectionBroadcast = 69,
            SkillStartComboRequest = 70, SkillCancelComboRequest = 71, PartyInfoBroadcast = 74,
            ForceQuitBroadcast = 75, ConfirmReadyStateRequest = 76, SendPartyInfoBroadcast = 81,
            SendTotalPlayerBroadcast = 82);
}

namespace Chat {
// Changing the channel has no broadcast, unlike chat and expressions.
MESSAGE_IDS(ChatRequest = 1, ChatResponse = 2, ChatBroadcast = 3, ExpressionRequest = 4,
            ExpressionResponse = 5, ExpressionBroadcast = 6, ChangeChannelRequest = 7,
            ChangeChannelResponse = 8);
}

namespace FriendSystem {
// The answer to FriendSystemRequest is named differently, FriendListResponse. Accepting is the
// only action here with a broadcast, 9; the third number of the others, such as 6 for sending, is
// unused.
MESSAGE_IDS(FriendSystemRequest = 1, FriendListResponse = 2, SendFriendRequest = 4,
            SendFriendResponse = 5, AcceptFriendRequest = 7, AcceptFriendResponse = 8,
            AcceptFriendBroadcast = 9, DeleteFriendRequest = 10, DeleteFriendResponse = 11,
            FriendSearchRequest = 13, FriendSearchResponse = 14);
}

namespace Achievement {
// The broadcast at 6 belongs to no request in the list; the other messages come in pairs of
// request and response.
MESSAGE_IDS(UpdateAchievementBroadcast = 6, CollectAchievementRewardRequest = 10,
            CollectAchievementRewardResponse = 11, GetDailyQuestRequest = 13,
            GetDailyQuestResponse = 14, QuestChangeRequest = 19, QuestChangeResponse = 20);
}

namespace Gacha {
// Each pair starts three after the one before, at 1, 4, 7 and so on up to 16, and the number after
// each response is unused.
MESSAGE_IDS(GachaRollRequest = 1, GachaRollResponse = 2, OpenLootBoxRequest = 4,
            OpenLootBoxResponse = 5, UserGetGachaRequest = 7, UserGetGachaResponse = 8,
            UserOpenPackRequest = 10, UserOpenPackResponse = 11, UserOpenRerollGachaRequest = 13,
            UserOpenRerollGachaResponse = 14, UserConfirmRerollGachaRequest = 16,
            UserConfirmRerollGachaResponse = 17);
}

namespace MailBox {
// MailNotificationBroadcast has no request of its own. Its number 12 is not next to the pairs,
// which end at 8.
MESSAGE_IDS(MailGetRequest = 1, MailGetResponse = 2, MailReadRequest = 4, MailReadResponse = 5,
            SendMailRequest = 7, SendMailResponse = 8, MailNotificationBroadcast = 12);
}

namespace VoiceChat {
// A voice request has a broadcast but no response, and 2 is unused.
MESSAGE_IDS(SendVoiceRequest = 1, SendVoiceBroadcast = 3);
}

namespace SchoolPass {
// The pairs start at 1, 4, 7 and 10. Claiming a reward, buying the pass and buying a booster are
// separate requests.
MESSAGE_IDS(GetSchoolPassRequest = 1, GetSchoolPassResponse = 2, SchoolPassClaimRewardRequest = 4,
            SchoolPassClaimRewardResponse = 5, SchoolPassBuyRequest = 7, SchoolPassBuyResponse = 8,
            SchoolPassBuyBoosterRequest = 10, SchoolPassBuyBoosterResponse = 11);
}

namespace Report {
// The same numbers 1 and 2 serve Ads and Onboarding too; only the system id tells these packets
// apart.
MESSAGE_IDS(ReportPlayerRequest = 1, ReportPlayerResponse = 2);
}

namespace Ads {
MESSAGE_IDS(RegisterAdsRequest = 1, RegisterAdsResponse = 2);
}

namespace Onboarding {
MESSAGE_IDS(OnboardingStepRequest = 1, OnboardingStepResponse = 2);
}

namespace Channel {
// Listing the channels and moving to one are separate pairs, with 3 unused between them.
MESSAGE_IDS(ChannelListRequest = 1, ChannelListResponse = 2, ChannelMoveRequest = 4,
            ChannelMoveResponse = 5);
}

namespace Marketplace {
// Six pairs start at 1, 4, 7, 10, 13 and 16, none of them with a broadcast.
MESSAGE_IDS(GetMarketplacePostListRequest = 1, GetMarketplacePostListResponse = 2,
            MarketplaceGetUserPostRequest = 4, MarketplaceGetUserPostResponse = 5,
            MarketplaceBuyRequest = 7, MarketplaceBuyResponse = 8, MarketplaceClaimPostRequest = 10,
            MarketplaceClaimPostResponse = 11, MarketplaceCreatePostRequest = 13,
            MarketplaceCreatePostResponse = 14, MarketplaceSearchPostRequest = 16,
            MarketplaceSearchPostResponse = 17);
}

namespace Inventory {
// Number 16 is both HallEquipItemResponse and HallEquipItemBroadcast, and a log line shows the
// response. Unequipping in the hall has separate numbers, 18 and 19. Sorting is reversed, with the
// request at 22 above its response at 21. Using an item has no response, only the broadcasts 2 for
// the start and 23 for the finish.
MESSAGE_IDS(UseItemRequest = 1, StartUseItemBroadcast = 2, MoveItemRequest = 3,
            MoveItemResponse = 4, DropItemRequest = 5, DropItemResponse = 6, EquipItemRequest = 7,
            EquipItemResponse = 8, UnequipItemRequest = 9, UnequipItemResponse = 10,
            PickupItemRequest = 11, PickupItemResponse = 12, PickupCurrencyResponse = 13,
            EquipItemBroadcast = 14, HallEquipItemRequest = 15, HallEquipItemResponse = 16,
            HallEquipItemBroadcast = 16, HallUnequipItemRequest = 17, HallUnequipItemResponse = 18,
            HallUnequipItemBroadcast = 19, SortItemRequest = 22, SortItemResponse = 21,
            FinishUseItemBroadcast = 23);
}

namespace Dropout {
// Two full groups of request, response and broadcast follow each other without a gap.
MESSAGE_IDS(DropoutRequest = 1, DropoutResponse = 2, DropoutBroadcast = 3, DropoutInformRequest = 4,
            DropoutInformResponse = 5, DropoutInformBroadcast = 6);
}

namespace Monster {
// All three are broadcasts, so the list has no request that a client could send.
MESSAGE_IDS(MonsterMoveBroadcast = 1, MonsterDefeatBroadcast = 6, MonsterSkillCommandBroadcast = 7);
}

namespace Playzone {
// There are no requests here either. Number 4 is the only response, among four broadcasts.
MESSAGE_IDS(CountdownBroadcast = 1, SpawnNextCircleBroadcast = 2, ShrinkBroadcast = 3,
            ActorOutsidePlayzoneResponse = 4, UpdateCurrentTimePlayzoneBroadcast = 5);
}

namespace Result {
// The result itself is a broadcast without a request; only leaving has a request and a response.
MESSAGE_IDS(ResultBroadcast = 1, ResultLeaveRequest = 2, ResultLeaveResponse = 3);
}

namespace Navigation {
// These three names also exist in User and Gameplay, so an unqualified use depends on the
// enclosing namespace.
MESSAGE_IDS(MoveCommandRequest = 1, MoveCommandResponse = 2, MoveCommandBroadcast = 3);
}

namespace Map {
// The request at 1 and its response at 3 are split by LeaveAreaBroadcast. Gameplay has a
// SendActiveCellsRequest as well, with number 24.
MESSAGE_IDS(SendActiveCellsRequest = 1, LeaveAreaBroadcast = 2, SendActiveCellsResponse = 3,
            EnterAreaBroadcast = 4, SpawnObjectBroadcast = 5, SpawnMonsterBroadcast = 6,
            DespawnBroadcast = 7);
}

namespace Spawn {
// Opening a box has no response of the same name: between the start broadcast, 4, and the finish
// broadcast, 6, stands PlayerOpenBagResponse. TrapStepResponse has no request, and 7 is unused.
MESSAGE_IDS(PlayerSearchItemRequest = 1, PlayerSearchItemResponse = 2, PlayerOpenBoxRequest = 3,
            PlayerStartOpenBoxBroadcast = 4, PlayerOpenBagResponse = 5,
            PlayerFinishOpenBoxBroadcast = 6, PlayerLootItemRequest = 8, PlayerLootItemResponse = 9,
            PlayerLootItemBroadcast = 10, NotificationAirdropBroadcast = 11,
            NotificationMonsterBroadcast = 12, TrapStepResponse = 13);
}

namespace Ping {
MESSAGE_IDS(PingRequest = 1, PingResponse = 2, PingBroadcast = 3);
}

namespace AreaEffect {
// The text of the list is also what the log shows, so number 4 appears exactly as
// "AreaEffect.ExitAreResponse".
MESSAGE_IDS(EnterAreaRequest = 1, EnterAreaResponse = 2, ExitAreaRequest = 3, ExitAreResponse = 4);
}

namespace DebugingTool {
// InstantKnockdown does not say in its name whether it is a request, a response or a broadcast.
MESSAGE_IDS(DebugingToolRequest = 1, DebugingToolResponse = 2, DebugingToolBroadcast = 3,
            InstantKnockdown = 4);
}

namespace GameSupervisor {
// The numbers start at 101 and leave wide gaps; one inside a gap, such as 102, is logged as
// "GameSupervisor.102".
MESSAGE_IDS(MatchInformationRequest = 101, MatchInformationBroadcast = 103,
            MatchStartBroadcast = 106, GameModeHeadlessBroadcast = 112,
            UserLeaveMatchBroadcast = 115, HeadlessFpsRequest = 119);
}

namespace MatchMaking {
// UpdateMatchCompletedRequest is 31 here but 1 in Gameplay. Both entries are requests, and no
// response is listed for either.
MESSAGE_IDS(UpdateMatchCompletedRequest = 31, UserEndMatchRequest = 46);
}

}  // namespace net
