#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "LobbyFeature.h"

namespace engine {
class HttpRequest;
}

namespace peer {

struct Turn;

// Manages the behaviour ratings, and counts how often somebody was the best of a party. The battle
// servers judge the players and upload that to the web server together with the results. Of each
// match, the worst judgement counts. Custom matches change nothing. A rating recovers every day. It
// changes when the player is in the hall and can be told.
class Conduct : public LobbyFeature {
 public:
  static constexpr int32_t RatingTooLow = 2010007;  // the status of a refusal

  explicit Conduct(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::ChatSystem) {}

  // Reads the results that this web server receives from now on.
  void UseResultsOf(const std::string& web) { m_Address = web + "/v1/game/result"; }
  void Change(int32_t userId, int32_t points);
  // Refuses a ranked match if the rating of one of the players is too low for it.
  void CheckForRanked(const std::vector<int32_t>& userIds) const;

  void Start() override;
  void Update() override;

 private:
  void FetchResults();
  void ReadResults(const std::string& text);
  void Recover(Turn& turn);
  void Announce(Profile& profile);

  std::string m_Address;
  std::shared_ptr<engine::HttpRequest> m_Request;
  double m_NextFetch = 0;
  std::optional<std::size_t> m_ResultsRead;
};

}  // namespace peer
