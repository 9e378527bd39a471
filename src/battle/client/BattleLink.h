#pragma once

#include "engine/core/Ref.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/Managers.h"
#include "net/protocol/gameplay/PlaceKey.h"
#include "net/transport/Channels.h"
#include "net/transport/Message.h"
#include "net/transport/Reliability.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace battle::client {

using net::ClientModule;

float SecondsOfRoundTrip();  // to the battle server

// Chooses the battle server, and the key to the player's place in its match.
void SetServerAddress(const net::BattleAddress& address, uint16_t port);
net::PlaceKey KeyToPlace();

// Sends a message of the manager's system, in order and reliably unless told otherwise.
template <class Manager>
void Send(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record,
          int channel = net::BattleChannel,
          net::Reliability reliability = net::Reliability::ReliableOrdered) {
  if (const auto manager = ClientModule()->GetManager<Manager>()) {
    manager->SendData(id, record, channel, reliability);
  }
}

// Binds the one handler of a message, for as long as its owner lives. The handler takes the record
// by reference, or shared if it wants to keep it.
template <class Manager, class Owner, class Base, class Record>
void Listen(net::ZarnUdpRakNetMessageId id, Owner* owner,
            void (Base::*handler)(const engine::Shared<Record>&)) {
  if (const auto manager = ClientModule()->GetManager<Manager>()) {
    manager->SetCallBack(id, owner, handler);
  }
}

template <class Manager, class Owner, class Base,
          std::derived_from<net::ZarnIUdpRakNetMessage> Record>
void Listen(net::ZarnUdpRakNetMessageId id, Owner* owner, void (Base::*handler)(const Record&)) {
  const auto manager = ClientModule()->GetManager<Manager>();
  if (!manager) return;
  manager->template SetCallBack<Record>(
      id, [owner = engine::Ref(owner), handler](const engine::Shared<Record>& record) {
        if (owner) ((*owner).*handler)(*record);
      });
}

}  // namespace battle::client
