/*
 * Compares a reported mini-game score with the best one in the profile, gives coins for the
 * thresholds between them, and then raises the stored score.
 */
#include <algorithm>

#include "Belongings.h"
#include "LobbyFeature.h"
#include "Progress.h"
#include "data/config/GameConfigModel.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {
namespace {

// Pays rewards for the score of the mini-game, once for each threshold.
class MiniGame : public LobbyFeature {
 public:
  explicit MiniGame(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::LobbySystem) {
    Hear(net::Lobby::MessageId::MiniGameReportRequest, &MiniGame::Report);
  }

 private:
  void Report(Player& player, const net::MiniGameReportRequest& report) {
    // The token must belong to the player who sent the report, otherwise the report is ignored.
    if (m_Lobby.GetAccounts().FindToken(report.Token) != player.UserId) return;
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const int32_t coins = profile.Coins;
    const auto& scores = data::GameConfigModel::I().MiniGameRewardScore;
    const auto& amounts = data::GameConfigModel::I().MiniGameRewardAmount;
    for (int i = 0; i < std::min(scores.Count(), amounts.Count()); ++i) {
      // With a best score of 50 and a report of 120, a threshold of 100 pays, while 50 and 150 do
      // not.
      if (profile.MiniGameScore < scores[i] && scores[i] <= report.Score)
        Give(profile, net::ZarnCurrency::Coin, amounts[i]);
    }
    // Must follow the loop, which needs the old best score. A lower report leaves it unchanged.
    profile.MiniGameScore = std::max(profile.MiniGameScore, report.Score);
    if (profile.Coins != coins) m_Lobby.Get<Progress>().TellOfChange(player.UserId);
  }
};

LOBBY_FEATURE(MiniGame);

}  // namespace
}  // namespace peer
