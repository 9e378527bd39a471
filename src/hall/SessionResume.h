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

// Takes a player whose game ended in the middle of a match back into it, if it still runs.
class SessionResume : public engine::Tracked {
 public:
  // Shows the screen and changes to the battle client, or else calls back, possibly at once.
  void CheckResumeSession(engine::Ref<engine::Object> screen, engine::Callback<> onNoMatch);

 private:
  void Ask();
  void OnCheckResumeSessionResponse(
      const engine::Shared<net::CheckResumeSessionResponse>& response);
  void GiveUp();

  engine::Ref<engine::Object> m_ResumeSessionScreen;
  engine::Callback<> m_OnNoMatch;
  // The loading screen covers all of this, so nobody listens to these.
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
};

}  // namespace hall
