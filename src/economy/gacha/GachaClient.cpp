/*
 * Prices come back through a callback that is set once in the constructor, while each roll brings
 * its own handlers. m_Guard tracks both: a price request is opened with BeginQuietly and closed by
 * End, and a roll goes through Spend. The answer to a roll leads to OnRolled, or to OnRollFailed
 * followed by OnError.
 */
#include "economy/gacha/GachaClient.h"

#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"

namespace economy {

using online::ManagerOf;
using online::VornGameAnalytics;
using Ids = net::Gacha::MessageId;

GachaClient::GachaClient() {
  ManagerOf<net::Gacha::Manager>()->SetCallBack(Ids::UserGetGachaResponse, this,
                                                &GachaClient::OnGachaPoolResponse);
}

void GachaClient::GetGacha(int32_t machineId) {
  net::UserGachaRequest request;
  request.GachaId = machineId;
  ManagerOf<net::Gacha::Manager>()->SendData(Ids::UserGetGachaRequest, request, net::LobbyChannel);
  m_Guard.BeginQuietly(Ids::UserGetGachaRequest);
}

bool GachaClient::Roll(int32_t machineId, const Ticket& ticket) {
  net::GachaRollRequest request;
  request.PoolId = machineId;  // the lobby expects the machine's id in this member
  request.TicketId = ticket->TicketId;
  // The handler holds the ticket itself, so OnRolled gets the one that paid, even if the page has
  // chosen another since.
  const bool isSent = m_Guard.Spend<net::Gacha::Manager, net::GachaRollResponse>(
      Ids::GachaRollRequest, request,
      [this, machineId, ticket](const auto& response) {
        if (response->Success) return OnRolled(*response, ticket);
        const std::string error = online::ErrorTextOf(*response);
        VornGameAnalytics::GachaponFail(machineId, ticket->TicketId, error);
        OnRollFailed();
        OnError(error);
      },
      [this] { OnRollFailed(); });
  if (isSent) VornGameAnalytics::GachaponStart(machineId, ticket->TicketId, 1);
  return isSent;
}

void GachaClient::OnGachaPoolResponse(const engine::Shared<net::UserGetGachaResponse>& response) {
  // Closed before the result is checked, or a refusal would leave the request open in the guard.
  m_Guard.End(Ids::UserGetGachaRequest);
  if (!response->Success) return OnError(online::ErrorTextOf(*response));
  if (response->GachaData) OnOffered(response->GachaData);
}

}  // namespace economy
