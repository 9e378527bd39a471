#pragma once

#include <string>

#include "engine/reflect/Shared.h"
#include "framework/core/ZarnSingleton.h"
#include "online/requests/RequestGuard.h"
#include "social/report/ReportTarget.h"

namespace net {
struct ReportPlayerResponse;
}  // namespace net

namespace social {

// Sends reports about players to the lobby. It answers one about a bot itself and in the same
// words, so that nobody learns who the bots were.
class ReportManager : public framework::ZarnSingleton<ReportManager> {
 public:
  // After every outcome, also a good one: the text for the player, and who has been reported. That
  // is 0 after a refusal or a time-out, when the report may be tried again.
  engine::Callback<const std::string&, int32_t> OnError;

  void Init() override;
  // Does nothing while a report about the same player waits for its answer.
  void OnSendReportRequest(const ReportTarget& target, uint8_t category,
                           const std::string& comment);

 private:
  void OnSendReportResponse(const engine::Shared<net::ReportPlayerResponse>& response);
  void OnTimeOut(const std::string& text);
  void Thank(int32_t reportedId) const;

  engine::Event<bool> m_OnBusy;  // It is never raised: reports show no busy screen.
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
  int32_t m_ReportedId = 0;  // Whom the last report is about; 0 once it has ended.
  int m_Unanswered = 0;
};

}  // namespace social
