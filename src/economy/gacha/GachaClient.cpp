#include "economy/gacha/GachaClient.h"

#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"

namespace economy {

using online::ManagerOf;
using online::VornGameAnalytics;
using Ids = net::Gacha::MessageId;

GachaClient::GachaClient() {
  const auto gacha = ManagerOf<net::Gacha::Manager>();
  gacha->SetCallBack(Ids::UserGetGachaResponse, this, &GachaClient::OnGachaPoolResponse);
  gacha->SetCallBack(Ids::GachaRollResponse, this, &GachaClient::OnGachaRollResponse);
}

void GachaClient::GetGacha(int32_t machineId) {
  net::UserGachaRequest request;
  request.GachaId = machineId;
  ManagerOf<net::Gacha::Manager>()->SendData(Ids::UserGetGachaRequest, request, net::LobbyChannel);
  m_Guard.BeginQuietly(Ids::UserGetGachaRequest);
}

bool GachaClient::Roll(int32_t machineId, const Ticket& ticket) {
  if (!m_Guard.MaySpend()) return false;
  m_MachineId = machineId;
  m_Ticket = ticket;
  net::GachaRollRequest request;
  request.PoolId = machineId;  // the lobby expects the machine's id in this member
  request.TicketId = ticket->TicketId;
  ManagerOf<net::Gacha::Manager>()->SendData(Ids::GachaRollRequest, request, net::LobbyChannel);
  m_Guard.BeginChange(Ids::GachaRollRequest, [this] { OnRollFailed(); });
  VornGameAnalytics::GachaponStart(machineId, ticket->TicketId, 1);
  return true;
}

void GachaClient::OnGachaPoolResponse(const engine::Shared<net::UserGetGachaResponse>& response) {
  m_Guard.End(Ids::UserGetGachaRequest);
  if (!response->Success) return OnError(online::ErrorTextOf(*response));
  if (response->GachaData) OnOffered(response->GachaData);
}

void GachaClient::OnGachaRollResponse(const engine::Shared<net::GachaRollResponse>& response) {
  m_Guard.EndChange(Ids::GachaRollRequest);
  const Ticket ticket = std::exchange(m_Ticket, nullptr);
  if (response->Success) return OnRolled(*response, ticket);
  const std::string error = online::ErrorTextOf(*response);
  if (ticket) VornGameAnalytics::GachaponFail(m_MachineId, ticket->TicketId, error);
  OnRollFailed();
  OnError(error);
}

}  // namespace economy
