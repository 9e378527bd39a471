/*
 * Asks the lobby for the player's ranked data and turns the answer into either OnRankData or
 * OnError. The constructor registers the handler, so it is in place before the first request.
 */
#include "social/ranking/RankDataClient.h"

#include "online/requests/Requests.h"

namespace social {

using Ids = net::User::MessageId;

RankDataClient::RankDataClient() {
  online::ManagerOf<net::User::Manager>()->SetCallBack(Ids::RankDataResponse, this,
                                                       &RankDataClient::OnRankDataResponse);
}

void RankDataClient::RequestRankData() {
  online::ManagerOf<net::User::Manager>()->SendData(Ids::RankDataRequest, net::EmptyRequest(),
                                                    net::LobbyChannel);
  m_Guard.Begin(Ids::RankDataRequest);
}

void RankDataClient::OnRankDataResponse(
    const engine::Shared<net::GameModeRankDataResponse>& response) {
  m_Guard.End(Ids::RankDataRequest);
  // A refusal raises only OnError, so listeners of OnRankData need not check Success.
  response->Success ? OnRankData(response) : OnError(online::ErrorTextOf(*response));
}

}  // namespace social
