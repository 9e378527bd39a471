/*
 * Keeps one entry and one timer for each pending request id. Begin and BeginQuietly both go
 * through Watch, which starts a routine on the shared RequestClock. Either End removes the entry
 * in time, or the routine calls End itself and then reports the time-out. The busy event is raised
 * only when IsBusy changes.
 */
#include "online/requests/RequestGuard.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "framework/core/ZarnSingleton.h"
#include "online/requests/Requests.h"

namespace online {
namespace {

// Hosts the timers of all guards, so that they survive scene changes.
class RequestClock : public framework::ZarnSingleton<RequestClock> {
 public:
  void Init() override { GetObject().KeepAcrossScenes(); }
};

engine::Routine GiveUpLater(float seconds, int channel, std::function<void()> giveUp) {
  const double end = engine::Time::UnscaledNow() + seconds;
  // A request begun without a connection gets the full time, as there is no connection whose loss
  // could cut it short.
  const bool wasConnected = IsConnected(channel);
  co_await engine::Until([=] {
    return engine::Time::UnscaledNow() >= end || (wasConnected && !IsConnected(channel));
  });
  giveUp();
}

}  // namespace

bool IsConnected(int channel) {
  const auto module = ClientModule();
  return module && module->IsConnected(channel);
}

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
  // The entry has left the map, so IsBusy sees only the others. With two busy requests, the first
  // End raises nothing and the second raises false.
  if (wait.mapped().IsBusy && !IsBusy()) m_OnBusy(false);
  return true;
}

bool RequestGuard::IsBusy() const {
  return std::ranges::any_of(m_Waiting, [](const auto& wait) { return wait.second.IsBusy; });
}

void RequestGuard::Reset() {
  const bool wasBusy = IsBusy();
  StopTimers();
  m_Waiting.clear();
  if (wasBusy) m_OnBusy(false);
}

void RequestGuard::StopTimers() {
  for (auto& [request, wait] : m_Waiting) wait.Timer.Stop();
}

void RequestGuard::Watch(Request request, bool isBusy, engine::Callback<> onTimeOut) {
  Wait& wait = m_Waiting[request.ToInt()];
  wait.Timer.Stop();
  // A quiet repeat of a busy request leaves it busy, so its End still raises false.
  wait.IsBusy |= isBusy;
  wait.Timer = RequestClock::I().StartRoutine(
      GiveUpLater(m_Seconds, m_Channel, [self = engine::Ref(this), request, onTimeOut] {
        self->End(request);
        onTimeOut();
        // The callback may have destroyed the guard.
        if (self) self->m_OnError(data::LocalizeSystem::Get("TIME_OUT"));
      }));
}

}  // namespace online
