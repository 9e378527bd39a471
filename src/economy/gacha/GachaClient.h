#pragma once

#include "economy/AccountGuard.h"
#include "engine/core/Event.h"
#include "net/protocol/gacha/GachaRecords.h"

namespace economy {

// Asks the lobby for the prices of a capsule machine, and rolls it. A roll is ignored while the
// result of a payment is open.
class GachaClient : public engine::Tracked {
 public:
  using Ticket = engine::Shared<net::UserGachaTicket>;

  engine::Event<const engine::Shared<net::UserGacha>&> OnOffered;
  // Gets the ticket that has paid for the roll.
  engine::Event<const net::GachaRollResponse&, const Ticket&> OnRolled;
  // Refused, or not answered in time. OnError has the reason.
  engine::Event<> OnRollFailed;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  GachaClient();

  void GetGacha(int32_t machineId);
  // False if the roll is ignored.
  bool Roll(int32_t machineId, const Ticket& ticket);

 private:
  void OnGachaPoolResponse(const engine::Shared<net::UserGetGachaResponse>& response);

  AccountGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
