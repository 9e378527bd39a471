#include "LobbyFeature.h"
#include "engine/text/Utf8.h"
#include "net/protocol/social/LeaderboardRecords.h"

namespace peer {
namespace {

constexpr std::size_t MaxCommentLength = 200;
constexpr int MaxOfReporter = 10;

// Stores complaints in the profile of the reported player, one for each reporter and match, and the
// latest ten of each reporter. They have no further effect.
class Reports : public LobbyFeature {
 public:
  explicit Reports(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::ReportSystem) {
    Serve(net::Report::MessageId::ReportPlayerRequest, &Reports::File);
  }

 private:
  net::ReportPlayerResponse File(Player& player, const net::ReportPlayerRequest& request) {
    const int32_t targetId = request.ReportedPlayerId;
    if (targetId == player.UserId || !m_Lobby.Profiles().contains(targetId)) {
      throw Refusal{Refusal::NoSuchPlayer};
    }
    std::vector<Profile::Report>& reports = m_Lobby.ProfileOf(targetId).Reports;
    std::erase_if(reports, [&](const Profile::Report& earlier) {
      return earlier.ReporterId == player.UserId && earlier.MatchId == request.MatchId;
    });
    reports.push_back(
        {player.UserId, request.MatchId, request.ReportReason,
         engine::RepairUtf8(engine::CutToUtf16Length(request.ReportComment, MaxCommentLength))});
    const auto isOwn = [&](const Profile::Report& each) {
      return each.ReporterId == player.UserId;
    };
    if (std::ranges::count_if(reports, isOwn) > MaxOfReporter)
      reports.erase(std::ranges::find_if(reports, isOwn));
    net::ReportPlayerResponse response;
    response.UserId = targetId;
    return response;
  }
};

LOBBY_FEATURE(Reports);

}  // namespace
}  // namespace peer
