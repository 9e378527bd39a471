#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/core/Callback.h"
#include "net/transport/Message.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// What arrives under each message id of one system: a type of record, and the one handler that gets
// it, with the sender where there are several. A later binding replaces the earlier.
template <class... Sender>
class MessageHandlers {
 public:
  template <class T>
  void Set(ZarnUdpRakNetMessageId messageId,
           engine::Callback<const Shared<T>&, Sender...> handler) {
    m_Bindings[messageId.ToByte()] = std::make_shared<BindingOf<T>>(std::move(handler));
  }
  void Unset(ZarnUdpRakNetMessageId messageId) { m_Bindings.erase(messageId.ToByte()); }

  // Reads the message's body and hands it over. False where nobody waits for such a message; throws
  // what reading or the handler throws.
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
