/*
 * Checks that a request whose answer never comes leaves the player free to go on. Every entry of a
 * table is asked twice: first of a silent lobby, whose connection is then given up by a move to
 * another channel, and then again right after the phone has joined there. The loading layer is the
 * measure: it has to appear for both requests and be gone once the second is answered. A new
 * request that makes the player wait is covered by adding an entry to the table.
 */
#include "HallTest.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/BackpackFeature.h"
#include "hall/features/ChannelFeature.h"
#include "hall/features/FriendFeature.h"
#include "hall/features/GameModeFeature.h"
#include "hall/features/LoadoutFeature.h"
#include "hall/features/ProfileFeature.h"
#include "hall/features/ShopFeature.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/progression/daily/VornLayerDailyLogin.h"
#include "ui/progression/pass/VornLayerSchoolPass.h"
#include "ui/shop/gacha/VornLayerGacha.h"
#include "ui/shop/market/VornLayerMarketplace.h"
#include "ui/social/ranking/VornLayerLeaderboard.h"
#include "ui/wardrobe/classroom/SkillUpgradePanel.h"

namespace hall {
namespace {

using economy::VornInventoryManager;
using economy::VornMailboxManager;

// Finds a screen of the phone in use, so Use() must come first. The result is dereferenced at
// once, which means that the screen has to exist in the hall even if it is not open.
template <class Screen>
Screen& Get() {
  return *engine::FindFirst<Screen>(true);
}

// One request of each manager for which the player has to wait. The lobby refuses most of them, and
// that is an answer too.
constexpr struct {
  // Appears in the trace of a failure and is the only hint at which entry was being asked.
  const char* Name;
  // A plain function pointer keeps the table constexpr, so the lambdas cannot capture anything and
  // get the hall as their argument.
  void (*Ask)(Hall& hall);
} Requests[] = {
    {"mailbox", [](Hall&) { VornMailboxManager::I().OnGetRequest(false); }},
    {"gift", [](Hall&) { VornMailboxManager::I().SendMailRequest({}, 0); }},
    {"shop",
     [](Hall& hall) {
       hall.Get<ShopFeature>().Client().OpenShopRequest(economy::ZarnShopPage::InsufficientMoney);
     }},
    {"workshop", [](Hall& hall) { hall.Get<ShopFeature>().Client().CraftItem(1); }},
    {"market", [](Hall&) { Get<ui::VornLayerMarketplace>().OnBuy("1", 1); }},
    {"capsules",
     [](Hall&) {
       Get<ui::VornLayerGacha>().OnGachaRollRequest(engine::New<net::UserGachaTicket>());
     }},
    {"pass", [](Hall&) { Get<ui::VornLayerSchoolPass>().OnPurchaseBoost(1); }},
    {"classroom",
     [](Hall&) { Get<ui::SkillUpgradePanel>().OnLearnSkill(engine::New<net::UserSkill>()); }},
    {"backpack",
     [](Hall& hall) {
       hall.Get<BackpackFeature>().Requests().SellItemRequest(engine::New<net::SlotData>(), 1,
                                                              net::InventoryType::Material);
     }},
    {"fitting room",
     [](Hall& hall) { hall.Get<LoadoutFeature>().Requests().OnUserSelectLoadoutRequest(1); }},
    {"ranked rewards", [](Hall&) { VornInventoryManager::I().OnClaimRequest(1); }},
    {"ranked season", [](Hall& hall) { hall.Get<GameModeFeature>().RankData().RequestRankData(); }},
    {"leaderboard",
     [](Hall&) { Get<ui::VornLayerLeaderboard>().OnOpenLeaderboard(net::ScoreType::overall); }},
    {"quests", [](Hall& hall) { hall.Get<AchievementFeature>().Manager().CollectReward(101); }},
    {"calendar", [](Hall&) { Get<ui::VornLayerDailyLogin>().OnClaim({.DailyId = 1}); }},
    {"friends",
     [](Hall& hall) {
       hall.Get<FriendFeature>().Manager().FriendListRequest(social::FriendListState::JoinLobby);
     }},
    {"profile", [](Hall& hall) { hall.Get<ProfileFeature>().Manager().GetUserProfile(999); }},
    {"channels", [](Hall& hall) { hall.Get<ChannelFeature>().Manager().ChannelListRequest(); }},
    {"invitations", [](Hall&) { social::PartySetupManager::I().OpenInviteBoard(); }},
    {"custom room",
     [](Hall&) {
       social::CustomModeManager::I().JoinCustomRoom(999, "x", net::EnterMode::Player);
     }},
};

class RequestsTest : public HallTest {
 protected:
  static bool IsBusy(Phone& phone) { return phone.Shows("VornLayerLoadingInGame"); }
};

TEST_F(RequestsTest, OneThatIsLostWithItsConnectionNeitherBlocksThePlayerNorTheNextOne) {
  Phone& ann = Enter();
  // The test changes channels once for every entry in quick succession, which a cooldown would
  // forbid.
  data::GameConfigModel::I().ChannelSelectionCooldown = 0;
  int joins = 0;
  ann.GetHall().Lobby.OnJoined.Add(this, [&](JoinReason) { ++joins; });
  int32_t channel = 1;
  for (const auto& [name, ask] : Requests) {
    SCOPED_TRACE(name);
    // The first request stays open for good, as nothing answers it.
    Lobby().Make({.IsSilent = true});
    ann.Use();
    ask(ann.GetHall());
    EXPECT_TRUE(IsBusy(ann));
    ann.Wait(0.2);

    // The lobby answers again, but late enough for the loading layer of the second request to be
    // seen.
    Lobby().Make({.Delay = 0.2});
    ann.Use();
    // Alternates between the two channels, starting with 2, because a move has to lead away from
    // the current one for the phone to join anew.
    channel = channel == 1 ? 2 : 1;
    ann.GetHall().Get<ChannelFeature>().Manager().ChannelMoveRequest(channel);
    // Reset after the move has been requested and before any time passes, so only the join in the
    // new channel is counted.
    joins = 0;
    ASSERT_TRUE(ann.WaitFor([&] { return joins > 0; }, 5));
    // The other players are not visible yet, but the display can be used already.
    ask(ann.GetHall());
    EXPECT_TRUE(IsBusy(ann));
    // Far longer than the delay of 0.2 s, so a layer that is still up was left behind by one of
    // the two requests.
    ann.Wait(1.5);
    EXPECT_FALSE(IsBusy(ann));
    // Closes whatever the request has opened, so that the next entry starts from a bare hall.
    ann.GetHall().Screens.HideCovering();
  }
}

}  // namespace
}  // namespace hall
