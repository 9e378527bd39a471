#include "online/requests/RequestGuard.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "framework/core/ZarnSingleton.h"

namespace online {
namespace {

// Hosts the timers of all guards, so that they survive scene changes.
class RequestClock : public framework::ZarnSingleton<RequestClock> {
 public:
  void Init() override { GetObject().KeepAcrossScenes(); }
};

engine::Routine CallLate(float seconds, std::function<void()> call) {
  co_await engine::UnscaledSeconds(seconds);
  call();
}

}  // namespace

void RequestGuard::Begin(Request request, engine::Callback<> onTimeOut) {
  const bool wasBusy = IsBusy();
  Watch(request, true, std::move(onTimeOut));
  if (!wasBusy) m_OnBusy(true);
}

void RequestGuard::BeginQuietly(Request request, engine::Callback<> onTimeOut) {
  Watch(request, false, std::move(onTimeOut));
}

bool RequestGuard::End(Request request) {
  auto wait = m_Waiting.extract(request.ToInt());
  if (!wait) return false;
  wait.mapped().Timer.Stop();
  if (wait.mapped().IsBusy && !IsBusy()) m_OnBusy(false);
  return true;
}

bool RequestGuard::IsBusy() const {
  return std::ranges::any_of(m_Waiting, [](const auto& wait) { return wait.second.IsBusy; });
}

void RequestGuard::Reset() {
  for (auto& [request, wait] : m_Waiting) wait.Timer.Stop();
  m_Waiting.clear();
}

void RequestGuard::Watch(Request request, bool isBusy, engine::Callback<> onTimeOut) {
  Wait& wait = m_Waiting[request.ToInt()];
  wait.Timer.Stop();
  wait.IsBusy |= isBusy;
  wait.Timer = RequestClock::I().StartRoutine(
      CallLate(m_Seconds, [self = engine::Ref(this), request, onTimeOut] {
        self->End(request);
        onTimeOut();
        if (self) self->m_OnError(data::LocalizeSystem::Get("TIME_OUT"));
      }));
}

}  // namespace online
