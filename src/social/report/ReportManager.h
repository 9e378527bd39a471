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

// Sends reports about players to the lobby. Reports about bots are answered here with the same
// text, so that players cannot find out who is a bot.
class ReportManager : public framework::ZarnSingleton<ReportManager> {
 public:
  // Called after every report, with the message for the player and the id of the reported player.
  // The id is 0 after a refusal or a time-out; the player may then try again.
  engine::Callback<const std::string&, int32_t> OnAnswered;

  void Init() override;
  // Ignored while a report about the same player is pending.
  void OnSendReportRequest(const ReportTarget& target, uint8_t category,
                           const std::string& comment);

 private:
  void OnSendReportResponse(const engine::Shared<net::ReportPlayerResponse>& response);
  void OnTimeOut(const std::string& text);
  void Thank(int32_t reportedId) const;

  engine::Event<bool> m_OnBusy;  // never raised, because reports show no busy screen
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
  int32_t m_ReportedId = 0;  // player in the pending report; 0 if there is none
  int m_Unanswered = 0;
};

}  // namespace social
