/*
 * Sends leaderboard requests to the lobby and passes on either the lobby's answer or, after a
 * time-out, a response made here. The guard covers the wait in between.
 */
#include "social/ranking/LeaderboardClient.h"

#include "online/requests/Requests.h"

namespace social {

using Ids = net::User::MessageId;

LeaderboardClient::LeaderboardClient() {
  online::ManagerOf<net::User::Manager>()->SetCallBack(Ids::LeaderboardResponse, this,
                                                       &LeaderboardClient::OnLeaderboardResponse);
}

void LeaderboardClient::OnLeaderboardRequest(net::ScoreType type) {
  net::LeaderboardViewRequest request;
  request.SortType = type;
  online::ManagerOf<net::User::Manager>()->SendData(Ids::LeaderboardRequest, request,
                                                    net::LobbyChannel);
  m_Guard.Begin(Ids::LeaderboardRequest, [self = engine::Ref(this)] {
    // Success is false in this new response, so listeners can handle a time-out like a refusal.
    self->OnLeaderboard(engine::New<net::LeaderboardViewResponse>());
  });
}

void LeaderboardClient::OnLeaderboardResponse(
    const engine::Shared<net::LeaderboardViewResponse>& response) {
  // The records go out first, while the request still counts as pending.
  OnLeaderboard(response);
  m_Guard.End(Ids::LeaderboardRequest);
  if (!response->Success) OnError(online::ErrorTextOf(*response));
}

}  // namespace social
