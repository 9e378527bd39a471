#include "engine/core/Application.h"
#include "engine/reflect/Class.h"
#include "net/transport/Message.h"

using net::ZarnIUdpRakNetMessage;

// The first two bytes choose a message, and the rest is its content. If it can be read, it must
// also be possible to log it and to send it again.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static engine::Application application;
  const engine::Application::Scope scope(application);
  static const auto classes = engine::Class::Below(typeid(ZarnIUdpRakNetMessage));
  if (size < 2) return 0;
  const engine::Class& chosen = *classes[(data[0] << 8 | data[1]) % classes.size()];
  const auto create = [&] {
    return std::static_pointer_cast<ZarnIUdpRakNetMessage>(chosen.CreateRecord());
  };
  const auto message = create();
  net::BitStream stream({data + 2, size - 2});
  try {
    message->ReadBitStream(stream);
  } catch (const net::MalformedMessage&) {
    return 0;
  }
  message->ToText();
  stream.Reset();
  message->WriteToBitStream(stream);
  create()->ReadBitStream(stream);
  return 0;
}
