#pragma once

#include "engine/core/Ref.h"
#include "net/transport/MessageHandlers.h"
#include "net/transport/Reliability.h"

namespace net {

class ZarnUdpRakNetClientModule;

// Sends and receives the messages of one feature. Requests have no numbers, so answers are
// recognised only by their message id.
class ZarnUdpRakNetBaseClient : public engine::Tracked {
 public:
  ZarnUdpRakNetSystemId SystemId = ZarnUdpRakNetSystemId::Common;

  virtual void Init(engine::Ref<ZarnUdpRakNetClientModule> module);
  void Init(engine::Ref<ZarnUdpRakNetClientModule> module, ZarnUdpRakNetSystemId systemId);

  // Channels: 0 lobby, 1 battle, 2 supervisor, 3 login.
  void SendData(ZarnUdpRakNetMessageId messageId, const ZarnIUdpRakNetMessage& record, int channel,
                Reliability reliability = Reliability::ReliableOrdered);

  // For example SetCallBack(Lobby::MessageId::JoinLobbyResponse, this, &Hall::OnJoinLobbyResponse).
  // The handler takes a const Shared<JoinLobbyResponse>&. It replaces the previous handler.
  template <class T, class Owner, class Base>
  void SetCallBack(ZarnUdpRakNetMessageId messageId, Owner* owner,
                   void (Base::*handler)(const Shared<T>&)) {
    m_Handlers.Set<T>(messageId, {owner, handler});
  }
  template <class T>
  void SetCallBack(ZarnUdpRakNetMessageId messageId, engine::Callback<const Shared<T>&> handler) {
    m_Handlers.Set<T>(messageId, std::move(handler));
  }
  void UnsetCallback(ZarnUdpRakNetMessageId messageId) { m_Handlers.Unset(messageId); }

  // For the module. False if there is no handler. Throws if reading or handling fails.
  bool OnReceive(uint8_t messageId, BitStream& stream) {
    return m_Handlers.Receive(messageId, stream);
  }
  // Called for a message that could not be sent.
  virtual void OnError(uint8_t /*messageId*/, int /*result*/) {}

 private:
  MessageHandlers<> m_Handlers;
  engine::Ref<ZarnUdpRakNetClientModule> m_Module;
};

}  // namespace net
