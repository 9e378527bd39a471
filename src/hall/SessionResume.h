#pragma once

#include "engine/core/Event.h"
#include "engine/reflect/Shared.h"
#include "online/requests/RequestGuard.h"

namespace engine {
class Object;
}
namespace net {
struct CheckResumeSessionResponse;
}

namespace hall {

// Brings a player whose game has ended during a match back into it, if it is still running.
class SessionResume : public engine::Tracked {
 public:
  // Shows the screen and changes to the battle client. If there is no match, it calls back,
  // possibly at once.
  void CheckResumeSession(engine::Ref<engine::Object> screen, engine::Callback<> onNoMatch);

 private:
  void Ask();
  void OnCheckResumeSessionResponse(
      const engine::Shared<net::CheckResumeSessionResponse>& response);
  void GiveUp();

  engine::Ref<engine::Object> m_ResumeSessionScreen;
  engine::Callback<> m_OnNoMatch;
  // Without handlers, because the loading screen covers everything.
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut, online::RequestGuard::Seconds,
                               net::BattleChannel};
};

}  // namespace hall
