#pragma once

#include "engine/core/Event.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// Asks the lobby for the prices of a capsule machine, and rolls it. A roll is ignored while another
// one is waiting.
// If a roll gets no answer, it may still have been paid for. No further roll is then possible until
// the lobby has sent what the player owns.
class GachaClient : public engine::Tracked {
 public:
  using Ticket = engine::Shared<net::UserGachaTicket>;

  engine::Event<const engine::Shared<net::UserGacha>&> OnOffered;
  // Gets the ticket that has paid for the roll, or none if the inventory is up to date already.
  engine::Event<const net::GachaRollResponse&, const Ticket&> OnRolled;
  // Refused, not answered in time, or forgotten; OnError has the reason.
  engine::Event<> OnRollFailed;
  // The player wants to roll after a roll without an answer. Ask the lobby what the player owns,
  // and call Reset when the answer has arrived.
  engine::Event<> OnDoubt;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  GachaClient();

  void GetGacha(int32_t machineId);
  // False if the roll is ignored.
  bool Roll(int32_t machineId, const Ticket& ticket);
  // Drops the pending request.
  void Reset();

 private:
  void OnGachaPoolResponse(const engine::Shared<net::UserGetGachaResponse>& response);
  void OnGachaRollResponse(const engine::Shared<net::GachaRollResponse>& response);

  online::RequestGuard m_Guard{OnBusy, OnError};
  int32_t m_MachineId = 0;
  Ticket m_Ticket;           // of the pending roll
  bool m_IsInDoubt = false;  // a roll was not answered in time
};

}  // namespace economy
