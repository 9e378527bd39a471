#pragma once

#include "engine/core/Event.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// Asks the lobby for what a roll of a capsule machine costs, and rolls. A roll is ignored while
// another one waits.
//
// A roll that was never answered may have been paid all the same. No other is paid before the lobby
// has told what the player owns.
class GachaClient : public engine::Tracked {
 public:
  using Ticket = engine::Shared<net::UserGachaTicket>;

  engine::Event<const engine::Shared<net::UserGacha>&> OnOffered;
  // With what has paid for the roll; none where the lobby has told since then what is left of it.
  engine::Event<const net::GachaRollResponse&, const Ticket&> OnRolled;
  engine::Event<> OnRollFailed;  // Refused, not answered in time or forgotten. OnError tells why.
  // The player wants to roll again after a roll without an answer. Ask the lobby what he owns, and
  // call Reset when it has told.
  engine::Event<> OnDoubt;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  GachaClient();

  void GetGacha(int32_t machineId);
  // False where the roll is ignored.
  bool Roll(int32_t machineId, const Ticket& ticket);
  // Forgets what was asked.
  void Reset();

 private:
  void OnGachaPoolResponse(const engine::Shared<net::UserGetGachaResponse>& response);
  void OnGachaRollResponse(const engine::Shared<net::GachaRollResponse>& response);

  online::RequestGuard m_Guard{OnBusy, OnError};
  int32_t m_MachineId = 0;
  Ticket m_Ticket;           // of the roll that has not been answered
  bool m_IsInDoubt = false;  // It has not been answered in time.
};

}  // namespace economy
