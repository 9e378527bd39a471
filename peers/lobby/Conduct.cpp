/*
 * Keeps behaviour ratings up to date from two sources: match results polled from a web server, and
 * a recovery for each day that has passed. Both only add to the profile's UntoldConduct. Update
 * starts the polling and, once a player is listening, lets Announce move the untold points into
 * BehaviorRating and send the news. The count in m_ResultsRead decides which results the next
 * request asks for.
 */
#include "Conduct.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

#include "Periods.h"
#include "Tables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/http/HttpRequest.h"
#include "engine/text/Format.h"
#include "net/protocol/social/ChatRecords.h"

namespace peer {
namespace {

using engine::Time;

constexpr double SecondsBetweenFetches = 3;
constexpr int32_t BestRating = 100;

// None if the table has no band for this rating.
engine::Shared<data::BehaviorRank> BandOf(int32_t rating) {
  engine::Shared<data::BehaviorRank> band;
  for (const auto& row : RowsOf<data::BehaviorRank>()) {
    const bool isHigher = !band || row->RatingFrom > band->RatingFrom;
    if (row->RatingFrom <= rating && isHigher) band = row;
  }
  return band;
}

}  // namespace

LOBBY_FEATURE(Conduct);

void Conduct::Start() {
  m_Lobby.Get<Periods>().OnDay.Add(this, &Conduct::Recover);
}

void Conduct::Change(int32_t userId, int32_t points) {
  m_Lobby.ProfileOf(userId).UntoldConduct += points;
}

// Only the announced rating counts here, not untold points. A rating without a band is let
// through.
void Conduct::CheckForRanked(const std::vector<int32_t>& userIds) const {
  for (const int32_t userId : userIds) {
    const auto band = BandOf(m_Lobby.Read(userId).BehaviorRating);
    if (band && !band->IsPlayRankMode) throw Refusal{RatingTooLow};
  }
}

void Conduct::Recover(Turn& turn) {
  if (turn.Before == 0) return;  // this is the first visit
  // This sum can lie outside 0 to 100, because Change adds points without a limit.
  const int32_t known = turn.Account.BehaviorRating + turn.Account.UntoldConduct;
  int32_t rating = std::clamp(known, 0, BestRating);
  // Goes day by day because the rate depends on the band, which can change on the way. From 95
  // with a rate of 3, three days give 98, then 100, and the loop ends early.
  for (int32_t day = turn.Before; day < turn.Today && rating < BestRating; ++day) {
    const auto band = BandOf(rating);
    rating = std::min(rating + (band ? band->DailyRecoveryRate : 0), BestRating);
  }
  // Stores the difference, which also makes up for the clamping. With a rating of 10, -30 untold
  // and one day at 5, the sum -20 becomes 0, then 5. UntoldConduct ends at -5, and Announce
  // arrives at 5.
  turn.Account.UntoldConduct += rating - known;
}

void Conduct::Update() {
  FetchResults();
  for (const auto& [userId, player] : m_Lobby.Players()) {
    const bool isNews = m_Lobby.Read(userId).UntoldConduct != 0;
    if (player.IsListening && isNews) Announce(m_Lobby.ProfileOf(userId));
  }
}

void Conduct::FetchResults() {
  if (m_Request && m_Request->IsDone()) {
    // Emptying m_Request first means that an answer is handled once, whatever happens while it is
    // read. A failed one falls through to the wait for the next fetch.
    const auto answer = std::exchange(m_Request, nullptr);
    if (!answer->HasFailed()) {
      // A damaged result must not keep back all later ones.
      engine::Guard([&] { ReadResults(answer->Text()); });
      return;  // the next request has to wait until these results are saved
    }
  }
  if (m_Request || m_Address.empty() || Time::Now() < m_NextFetch) return;
  m_NextFetch = Time::Now() + SecondsBetweenFetches;
  // Before the first answer no count is known, so the request names the largest 32-bit number. The
  // count in that answer then becomes the starting point.
  const std::size_t first = m_ResultsRead.value_or(std::numeric_limits<uint32_t>::max());
  m_Request = engine::HttpRequest::Send(
      {.Address = engine::Format("{0}?after={1}", m_Address, first), .TimeoutSeconds = 10});
}

void Conduct::ReadResults(const std::string& text) {
  // Malformed text gives a discarded value here instead of an exception, but a missing key in the
  // calls of at() below still throws.
  const nlohmann::json answer = nlohmann::json::parse(text, nullptr, false);
  if (!answer.is_object()) return;
  const std::size_t count = answer.at("count");
  // With fewer results than before, the web server has been restarted.
  const std::size_t read = count < m_ResultsRead.value_or(0) ? 0 : count;
  // If they cannot be saved, the next request asks for them again.
  m_Lobby.Later(0, [this, read] { m_ResultsRead = read; });
  for (const nlohmann::json& result : answer.at("results")) {
    for (const nlohmann::json& player : result.at("players")) {
      const int32_t userId = player.value("id", 0);
      const bool isCustom = player.value("match_type", 0) == int32_t(net::ZarnMatchType::Custom);
      if (isCustom || !m_Lobby.Profiles().contains(userId)) continue;
      // Stays empty if there are no judgements, which differs from a worst of 0. Points of 1, -5
      // and -2 give -5, and only that is applied.
      std::optional<int32_t> worst;
      for (const nlohmann::json& deed : player.value("behaviors", nlohmann::json::array())) {
        worst = std::min(worst.value_or(BestRating), deed.value("point", 0));
      }
      if (worst) Change(userId, *worst);
      if (player.value("is_mvp", false)) ++m_Lobby.ProfileOf(userId).Results.Mvps;
    }
  }
}

void Conduct::Announce(Profile& profile) {
  // The untold points are cleared even if the clamped rating stays the same: 5 points at a rating
  // of 100 vanish without a message.
  const int32_t before = profile.BehaviorRating;
  profile.BehaviorRating =
      std::clamp(before + std::exchange(profile.UntoldConduct, 0), 0, BestRating);
  if (profile.BehaviorRating == before) return;
  net::WarningResponse warning;
  warning.Success = true;
  warning.BehaviorRating = uint8_t(profile.BehaviorRating);
  warning.SystemMessage =
      profile.BehaviorRating > before ? "BEHAVIOR_RATING_UP" : "BEHAVIOR_RATING_DOWN";
  Tell(profile.UserId, net::Chat::MessageId::ChatResponse, warning);
}

}  // namespace peer
