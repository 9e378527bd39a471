#pragma once

#include "engine/core/Application.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// How certain the game is of what the player owns.
struct Certainty {
  // A request may have changed what the player owns, but was not answered. Ask the lobby what the
  // player owns, and call SetupPlayerInventory. The argument is true if the player waits for that.
  engine::Event<bool> OnUnclear;
  int Edition = 0;  // how often the lobby has sent everything that the player owns

  static Certainty& Current() { return engine::Local<Certainty>(); }
};

// Watches requests that change what the player owns. If one gets no answer in time, the lobby may
// still have accepted it. The lobby is then asked what the player owns before anything else is
// spent.
class AccountGuard : public online::RequestGuard {
 public:
  using RequestGuard::RequestGuard;

  // Call it before a request that takes money or items. False while such a request is waiting, or
  // while its result is unknown. The player must try again later.
  bool MaySpend() const;
  // Like Begin and BeginQuietly.
  void BeginChange(Request request, engine::Callback<> onTimeOut = nullptr);
  void BeginChangeQuietly(Request request, engine::Callback<> onTimeOut = nullptr);
  void EndChange(Request request);

 private:
  engine::Callback<> Remember(Request request, engine::Callback<> onTimeOut);

  Request m_Change = 0;      // the last request
  bool m_IsUnclear = false;  // it was not answered in time
  int m_Edition = 0;         // of the inventory at that time
};

}  // namespace economy
