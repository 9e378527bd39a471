/*
 * Keeps a connection to the supervisor, passes its broadcasts on to the match and sends it reports
 * and results. A lost or failed connection is retried after a second, and OnConnected then repeats
 * what may not have arrived. Each request for the match doubles as a question whose answer
 * confirms the results sent before it, so the count of open questions decides when stored results
 * may be forgotten.
 */
#include "battle/server/match/SupervisorLink.h"

#include "battle/server/match/ExitCode.h"
#include "battle/server/match/MatchData.h"
#include "engine/core/Component.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "net/transport/ZarnUdpRakNetConstant.h"

namespace battle::server {
namespace {

using Message = net::GameSupervisor::MessageId;
using engine::Shared;

const net::ZarnNetworkInformation& Endpoint(int channel) {
  return net::ZarnUdpRakNetConstant::NetworkAddress()[channel];
}

std::string Supervisor() {
  const auto& endpoint = Endpoint(net::SupervisorChannel);
  return engine::Format("the supervisor at {0}:{1}", endpoint.Ip, int(endpoint.Port));
}

}  // namespace

SupervisorLink::SupervisorLink(engine::Component& owner, const MatchData& match)
    : m_Owner(owner),
      m_Match(match),
      m_Module(framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>()
                   ->GetModule<net::ZarnUdpRakNetClientModule>()),
      m_GameSupervisorServerManager(
          m_Module->GetManager(net::VornUdpRakNetSystemId::GameSupervisorSystem)),
      m_MatchMakingServerManager(
          m_Module->GetManager(net::VornUdpRakNetSystemId::MatchMakingSystem)),
      m_GameId(Endpoint(net::PlayersChannel).Port) {}

void SupervisorLink::Connect() {
  const auto self = engine::Ref(this);
  m_GameSupervisorServerManager->SetCallBack<net::MatchInformationBroadcast>(
      Message::MatchInformationBroadcast, [self](const auto& information) {
        self->m_HasParties = true;
        self->OnMatchInformationBroadcast(*information);
      });
  // This broadcast, not the match information, counts as the answer to AskForMatch.
  m_GameSupervisorServerManager->SetCallBack<net::GameModeHeadlessBroadcast>(
      Message::GameModeHeadlessBroadcast, [self](const auto& mode) {
        self->OnAnswer();
        self->OnGameModeHeadlessBroadcast(*mode);
      });
  m_GameSupervisorServerManager->SetCallBack<net::MatchStartBroadcast>(
      Message::MatchStartBroadcast,
      [self](const auto& start) { self->OnMatchStartBroadcast(*start); });

  // One loss may be reported by more than one of these events; OnGone acts on the first and
  // ignores the rest.
  m_Module->OnConnectionLost.Add(this, &SupervisorLink::OnGone);
  m_Module->OnDisconnectNotification.Add(this, &SupervisorLink::OnGone);
  m_Module->OnRemoteDisconnectNotification.Add(this, &SupervisorLink::OnGone);
  m_Owner.CallAfter(SecondsUntilMatch, [this] {
    // Checked once, counted from the call of Connect. Parties alone are not enough, since the
    // match also needs a loaded map.
    if (m_HasParties && m_Match.m_WorldMap) return;
    GiveUp(ExitCode::NoSupervisor,
           engine::Format("{0} has named no match in {1} s", Supervisor(), SecondsUntilMatch));
  });
  Join();
}

// A supervisor that does not know this server closes the connection at once.
void SupervisorLink::Join() {
  // A failed attempt leads to JoinSoon and from there back here, without a limit on the number of
  // attempts.
  m_Module->Connect(net::SupervisorChannel, {this, &SupervisorLink::OnConnected},
                    {this, &SupervisorLink::JoinSoon});
}

void SupervisorLink::JoinSoon() {
  m_Owner.CallAfter(1, [this] { Join(); });
}

// The request also identifies this server.
void SupervisorLink::AskForMatch() {
  if (!m_IsConnected) return;
  // Counted only when the request is really sent, because a question without a connection would
  // never be answered.
  ++m_OpenQuestions;
  net::MatchInformationRequest request;
  request.RoomId = m_GameId;
  Send(m_GameSupervisorServerManager, Message::MatchInformationRequest, request);
}

void SupervisorLink::OnAnswer() {
  if (std::exchange(m_IsMissing, false)) engine::LogMessage(Supervisor() + " is back");
  // The supervisor may also tell the mode unasked.
  if (m_OpenQuestions > 0 && --m_OpenQuestions == 0) m_Results.clear();
}

void SupervisorLink::OnGone(int channel) {
  if (channel != net::SupervisorChannel || !std::exchange(m_IsConnected, false)) return;
  // Only an answer resets m_IsMissing, so a supervisor that accepts and closes connections
  // repeatedly is logged once.
  if (!std::exchange(m_IsMissing, true)) {
    engine::LogError(Supervisor() + " is gone and gets no results until it is back");
  }
  JoinSoon();
}

void SupervisorLink::OnConnected() {
  m_IsConnected = true;
  // Questions from the old connection get no answer any more. If they still counted, the number
  // would not return to 0 and the results would be kept for good.
  m_OpenQuestions = 0;
  // Comes first, because the request tells the supervisor which server is speaking.
  AskForMatch();
  // The exchange empties the member before the loop, since the calls append to it again. Each
  // entry is thus stored once and ready for another reconnection.
  for (const int32_t userId : std::exchange(m_CompletedUsers, {})) TellMatchCompleted(userId);
  for (const auto& results : std::exchange(m_Results, {})) SendResults(results);
}

void SupervisorLink::StartReports() {
  m_HeadlessTracker.Initialize([this](const auto& rates) { Report(rates); });
}

void SupervisorLink::TellReady() {
  // A report without any rates serves as the sign of readiness.
  Report({});
}

void SupervisorLink::Report(const framework::FpsTracker::Rates& rates) {
  net::HeadlessFpsRequest request;
  request.GameId = m_GameId;
  request.Fps = engine::List<int32_t>(std::vector(rates.begin(), rates.end()));
  Send(m_GameSupervisorServerManager, Message::HeadlessFpsRequest, request);
}

void SupervisorLink::TellMatchCompleted(int32_t userId) {
  // Nothing confirms these messages, so each user is kept and reported again after every
  // reconnection.
  m_CompletedUsers.push_back(userId);
  Send(m_MatchMakingServerManager, net::MatchMaking::MessageId::UpdateMatchCompletedRequest,
       net::UpdateMatchCompletedRequest(userId));
}

void SupervisorLink::SendResults(const net::UserEndMatchRequest& results) {
  // Stored before sending, because Send drops the record while there is no connection.
  m_Results.push_back(results);
  Send(m_MatchMakingServerManager, net::MatchMaking::MessageId::UserEndMatchRequest, results);
  // The question follows the results, so its answer serves as their receipt.
  AskForMatch();
}

std::vector<int32_t> SupervisorLink::UsersWithoutResults() const {
  std::vector<int32_t> userIds;
  for (const auto& results : m_Results) {
    for (const auto& result : results.UserEndMatchDataList) userIds.push_back(result->UserId);
  }
  return userIds;
}

void SupervisorLink::Send(Manager manager, net::ZarnUdpRakNetMessageId id,
                          const net::ZarnIUdpRakNetMessage& record) const {
  // Without a connection the record is silently lost; callers that need it to arrive must keep a
  // copy.
  if (m_IsConnected) manager->SendData(id, record, net::SupervisorChannel);
}

}  // namespace battle::server
