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
// still have accepted it. The hall then asks the lobby what the player owns.
class AccountGuard : public online::RequestGuard {
 public:
  using RequestGuard::RequestGuard;

  // Call it before a request that takes money or items. False while such a request is waiting, or
  // while its result is unknown. The player must try again later.
  bool MaySpend() const;
  // Like Begin and BeginQuietly.
  void BeginChange(Request request, engine::Callback<> onTimeOut = nullptr);
  void BeginChangeQuietly(Request request, engine::Callback<> onTimeOut = nullptr);
  // Ends the request. False if the inventory is up to date already, because the lobby has sent
  // everything that the player owns since the request.
  bool EndChange(Request request);

 private:
  engine::Callback<> Remember(Request request, engine::Callback<> onTimeOut);

  Request m_Change = 0;      // the last request
  int m_Edition = -1;        // of the inventory when it was sent
  bool m_IsUnclear = false;  // it was not answered in time
};

}  // namespace economy
