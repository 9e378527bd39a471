#include <algorithm>
#include <vector>

#include "Belongings.h"
#include "LobbyFeature.h"
#include "Progress.h"
#include "Tables.h"
#include "data/tables/MapTables.h"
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
    if (m_Lobby.GetAccounts().FindToken(report.Token) != player.UserId) return;
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const int32_t coins = profile.Coins;
    const std::vector<int32_t> scores = Setting("MINIGAME_REWARD_SCORE");
    const std::vector<int32_t> amounts = Setting("MINIGAME_REWARD_AMOUNT");
    for (std::size_t i = 0; i < std::min(scores.size(), amounts.size()); ++i) {
      if (profile.MiniGameScore < scores[i] && scores[i] <= report.Score)
        Give(profile, net::ZarnCurrency::Coin, amounts[i]);
    }
    profile.MiniGameScore = std::max(profile.MiniGameScore, report.Score);
    if (profile.Coins != coins) m_Lobby.Get<Progress>().TellOfChange(player.UserId);
  }
};

LOBBY_FEATURE(MiniGame);

}  // namespace
}  // namespace peer
