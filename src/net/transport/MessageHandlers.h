#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/core/Callback.h"
#include "net/transport/Message.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// The record type and the handler for each message id of one system. On the server, handlers also
// get the sender. A new handler replaces the previous one.
template <class... Sender>
class MessageHandlers {
 public:
  template <class T>
  void Set(ZarnUdpRakNetMessageId messageId,
           engine::Callback<const Shared<T>&, Sender...> handler) {
    m_Bindings[messageId.ToByte()] = std::make_shared<BindingOf<T>>(std::move(handler));
  }
  void Unset(ZarnUdpRakNetMessageId messageId) { m_Bindings.erase(messageId.ToByte()); }

  // Reads the message and calls its handler. False if there is none. Exceptions from reading and
  // from the handler are passed on.
  bool Receive(uint8_t messageId, BitStream& stream, Sender... sender) const {
    const auto found = m_Bindings.find(messageId);
    if (found == m_Bindings.end()) return false;
    const auto binding = found->second;  // the handler may bind its own id anew
    binding->Receive(stream, sender...);
    return true;
  }

 private:
  struct Binding {
    virtual ~Binding() = default;
    virtual void Receive(BitStream& stream, Sender... sender) const = 0;
  };
  template <class T>
  struct BindingOf : Binding {
    explicit BindingOf(engine::Callback<const Shared<T>&, Sender...> handler)
        : Handler(std::move(handler)) {}
    void Receive(BitStream& stream, Sender... sender) const override {
      const Shared<T> record = Shared<T>::New();
      record->ReadBitStream(stream);
      Handler(record, sender...);
    }
    engine::Callback<const Shared<T>&, Sender...> Handler;
  };

  std::unordered_map<uint8_t, std::shared_ptr<const Binding>> m_Bindings;
};

}  // namespace net
