#include "Describe.h"
#include "LobbyFeature.h"
#include "Tables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/text/DateTime.h"
#include "net/protocol/social/LeaderboardRecords.h"

namespace peer {
namespace {

// Tells players where they stand in the running season.
class RankedSeason : public LobbyFeature {
 public:
  explicit RankedSeason(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Serve(net::User::MessageId::RankDataRequest, &RankedSeason::Summarize);
  }

 private:
  net::GameModeRankDataResponse Summarize(Player& player, const net::EmptyRequest&) {
    const Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto ahead = std::ranges::count_if(m_Lobby.GetProfiles().All(), [&](const auto& other) {
      return other.second.Mmr > profile.Mmr;
    });
    net::GameModeRankDataResponse response;
    response.RankData = DescribeSeason();
    response.RankData->Rank = int32_t(ahead) + 1;
    const auto own = response.UserLeaderboardData = net::New<net::UserLeaderboardDetail>();
    own->PlayerId = profile.UserId;
    own->PlayerName = profile.Name;
    own->Gender = uint8_t(profile.Gender);
    own->WinRate = "0";  // results do not tell the lobby who has won
    own->MMR = profile.Mmr;
    own->Tier = TierOf(profile);
    own->Rank = std::to_string(response.RankData->Rank);
    own->RankMatchCount = profile.RankMatchCount;
    return response;
  }

  static net::Shared<net::RankSeasonData> DescribeSeason() {
    const auto season = net::New<net::RankSeasonData>();
    for (const auto& row : RowsOf<data::GameSeason>()) {
      if (!row->IsActive) continue;
      season->RankSeason = row->Id;
      const auto end = engine::DateTime::TryParse(row->EndDate);
      if (end) season->RankSeasonEnd = int32_t(end->ToUnixSeconds());
    }
    return season;
  }
};

LOBBY_FEATURE(RankedSeason);

}  // namespace
}  // namespace peer
