/*
 * Links the leaderboard and the ranked rewards to their data sources and to the buttons that open
 * them. The board asks m_Client for its entries and gets the answer through OnLeaderboard. The
 * reward screen gets its data from the game-mode feature's rank data, and its claims go to the
 * inventory manager. A claim comes back through OnClaimed, which books the goods, updates the
 * screen and requests the rank data again.
 */
#include <optional>

#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/GameModeFeature.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "social/ranking/LeaderboardClient.h"
#include "ui/social/ranking/VornLayerLeaderboard.h"
#include "ui/social/ranking/VornLayerRankedDetail.h"

namespace hall {
namespace {

using economy::VornInventoryManager;
using social::LeaderboardClient;
using Board = ui::VornLayerLeaderboard;
using Rewards = ui::VornLayerRankedDetail;

// The leaderboard and the ranked season's rewards. Both also open over the game-mode screen.
class RankingFeature : public HallFeature {
 public:
  void Start() override {
    // The client must exist before Connect, which stores pointers to it in callbacks. It stays at
    // the same address inside the optional as long as it is not replaced.
    m_Client.emplace();
    GetHall().Watch(*m_Client);
  }

  void AddScreens(framework::ScreenSet& screens) override {
    using enum framework::ScreenOption;
    screens.Add("CommunityHall/VornLayerLeaderboard", Hidden | Blocking, m_LayerLeaderboard);
    screens.Add("CommunityHall/VornLayerRankedDetail", Hidden | Covering, m_LayerRankedDetail);
  }

  void Connect() override {
    ConnectBoard();
    ConnectRewards();
  }

 private:
  GameModeFeature& Modes() const { return GetHall().Get<GameModeFeature>(); }

  void ConnectBoard() {
    Board& board = *m_LayerLeaderboard;
    board.OnOpenLeaderboard = {&*m_Client, &LeaderboardClient::OnLeaderboardRequest};
    // The board always asks for fresh rank data, unlike the reward button of the game-mode screen,
    // which goes through OpenRewards.
    board.OnOpenRankGameMode = {this, &RankingFeature::OpenFreshRewards};
    m_Client->OnLeaderboard.Add(&board, &Board::OnLeaderboardResponse);
    // Lets the hall's busy state follow the board's own.
    GetHall().Busy.Watch(board.OnBusy);
    Modes().Screen().OnRankingButton = {&board, &Board::DialogShow};
    // The menu and the game-mode screen open the same board, so there is only one to keep up to
    // date.
    GetHall().Get<SideMenuFeature>().Menu().Claim(ui::MenuButton::Ranking,
                                                  {&board, &Board::DialogShow});
  }

  void ConnectRewards() {
    Rewards& rewards = *m_LayerRankedDetail;
    rewards.Init();
    rewards.OnGuideButton =
        GetHall().Get<GuideFeature>().Opener(ui::GuideSubCategory::RankBattleRating);
    rewards.OnClaim = {&VornInventoryManager::I(), &VornInventoryManager::OnClaimRequest};
    // Answers to all rank data requests arrive here, including those that the game-mode feature
    // makes itself.
    Modes().RankData().OnRankData.Add(&rewards, &Rewards::SetGameModeRankData);
    Modes().Screen().OnRankingRewardButton = {this, &RankingFeature::OpenRewards};
    VornInventoryManager::I().OnRankedClaimed.Add(this, &RankingFeature::OnClaimed);
  }

  void OpenRewards() {
    // Data that is already there is shown without a request. Only the first opening without data
    // has to fetch it.
    m_LayerRankedDetail->HasRankData() ? m_LayerRankedDetail->DialogShow() : OpenFreshRewards();
  }

  void OpenFreshRewards() {
    Modes().RankData().RequestRankData();
    // The screen opens without waiting for the answer, which fills it later through OnRankData.
    m_LayerRankedDetail->DialogShow();
  }

  void OnClaimed(const net::RankedRewardClaimResponse& response) {
    // The response is booked as gains, with a toast for each item, before the screen is told of
    // the claim.
    GetHall().Goods.Receive({.Inventory = response.UserInventory,
                             .Balances = response.CurrencyList,
                             .How = economy::Filing::Gains,
                             .Announce = economy::Toasts::EachItem});
    m_LayerRankedDetail->OnClaimCallBack(response);
    // The rank data held so far dates from before the claim. Since OpenRewards would show it again
    // without asking, it is replaced now.
    Modes().RankData().RequestRankData();
  }

  std::optional<LeaderboardClient> m_Client;
  engine::Ref<Board> m_LayerLeaderboard;
  engine::Ref<Rewards> m_LayerRankedDetail;
};

REGISTER_CLASS(RankingFeature, "Zarn.Vorn.Hall.RankingFeature");

}  // namespace
}  // namespace hall
