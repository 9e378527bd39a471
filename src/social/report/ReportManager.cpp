/*
 * Passes reports about players to the lobby and hands the resulting text to OnAnswered.
 * m_ReportedId blocks a repeat about the player reported last, and m_Unanswered counts the reports
 * that share one guard. Both return to 0 on a time-out.
 */
#include "social/report/ReportManager.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "online/requests/Requests.h"

namespace social {

using Ids = net::Report::MessageId;

void ReportManager::Init() {
  GetObject().KeepAcrossScenes();
  m_OnTimeOut.Add(this, &ReportManager::OnTimeOut);
}

void ReportManager::OnSendReportRequest(const ReportTarget& target, uint8_t category,
                                        const std::string& comment) {
  // Returns before any pending state changes, so a report about a bot does not block a later one.
  if (target.IsBot) return Thank(target.UserId);
  const auto reports = online::ManagerOf<net::Report::Manager>();
  if (!reports || target.UserId == m_ReportedId) return;
  reports->SetCallBack(Ids::ReportPlayerResponse, this, &ReportManager::OnSendReportResponse);
  m_ReportedId = target.UserId;
  net::ReportPlayerRequest request;
  request.ReportedPlayerId = target.UserId;
  request.ReportReason = category;
  request.ReportComment = comment;
  request.MatchId = target.MatchId;
  ++m_Unanswered;
  m_Guard.BeginQuietly(Ids::ReportPlayerRequest);
  reports->SendData(Ids::ReportPlayerRequest, request, net::LobbyChannel);
}

void ReportManager::OnSendReportResponse(
    const engine::Shared<net::ReportPlayerResponse>& response) {
  // An answer that comes after a time-out finds 0 here, and the count must not become -1.
  m_Unanswered = std::max(m_Unanswered - 1, 0);
  // With two reports pending, the first answer lowers the count from 2 to 1 and the guard goes on
  // waiting.
  if (m_Unanswered == 0) m_Guard.End(Ids::ReportPlayerRequest);
  m_ReportedId = 0;
  response->Success ? Thank(response->UserId) : OnAnswered(online::ErrorTextOf(*response), 0);
}

void ReportManager::OnTimeOut(const std::string& text) {
  m_ReportedId = m_Unanswered = 0;
  OnAnswered(text, 0);
}

void ReportManager::Thank(int32_t reportedId) const {
  OnAnswered(data::LocalizeSystem::Get("THE_REPORT_WAS_SENT_SUCCESSFULLY"), reportedId);
}

}  // namespace social
