#pragma once

#include <span>
#include <unordered_map>

#include "engine/core/Ref.h"
#include "net/transport/MessageHandlers.h"
#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"

namespace net {

class ZarnUdpRakNetServerModule;

// Sends and receives the messages of one feature on the battle server. Handlers also get the
// sender's address, and messages go to one address, several or all.
class ZarnUdpRakNetBaseServer : public engine::Tracked {
 public:
  ZarnUdpRakNetSystemId SystemId = ZarnUdpRakNetSystemId::Common;

  virtual void Init(engine::Ref<ZarnUdpRakNetServerModule> module);
  void Init(engine::Ref<ZarnUdpRakNetServerModule> module, ZarnUdpRakNetSystemId systemId);

  void SendData(ZarnUdpRakNetMessageId messageId, const SystemAddress& address,
                const ZarnIUdpRakNetMessage& record,
                Reliability reliability = Reliability::ReliableOrdered);
  // Sends to several addresses, but encodes the record only once.
  void SendData(ZarnUdpRakNetMessageId messageId, std::span<const SystemAddress> addresses,
                const ZarnIUdpRakNetMessage& record,
                Reliability reliability = Reliability::ReliableOrdered);
  // Sends to all players except the one with this address. With SystemAddress(), it sends to all.
  void BroadcastData(ZarnUdpRakNetMessageId messageId, const SystemAddress& withoutAddress,
                     const ZarnIUdpRakNetMessage& record,
                     Reliability reliability = Reliability::ReliableOrdered);

  // The handler takes a const Shared<MoveCommandRequest>& and a const SystemAddress&.
  template <class T, class Owner, class Base>
  void SetCallBack(ZarnUdpRakNetMessageId messageId, Owner* owner,
                   void (Base::*handler)(const Shared<T>&, const SystemAddress&)) {
    m_Handlers.Set<T>(messageId, {owner, handler});
  }
  template <class T>
  void SetCallBack(ZarnUdpRakNetMessageId messageId,
                   engine::Callback<const Shared<T>&, const SystemAddress&> handler) {
    m_Handlers.Set<T>(messageId, std::move(handler));
  }
  void UnsetCallback(ZarnUdpRakNetMessageId messageId) { m_Handlers.Unset(messageId); }

  bool OnReceive(uint8_t messageId, BitStream& stream, const SystemAddress& sender) {
    return m_Handlers.Receive(messageId, stream, sender);
  }
  virtual void OnError(uint8_t /*messageId*/, int /*result*/) {}

  void UpdateUserAddress(int userId, const SystemAddress& address) {
    m_UserAddress[userId] = address;
  }
  SystemAddress GetAddressById(int userId) const;  // an empty address for an unknown user

 private:
  MessageHandlers<const SystemAddress&> m_Handlers;
  std::unordered_map<int, SystemAddress> m_UserAddress;
  engine::Ref<ZarnUdpRakNetServerModule> m_ServerModule;
};

}  // namespace net
