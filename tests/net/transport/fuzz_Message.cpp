#include <cstdlib>

#include "engine/reflect/Class.h"
#include "net/transport/Message.h"

using net::ZarnIUdpRakNetMessage;

namespace {

std::vector<uint8_t> Write(const ZarnIUdpRakNetMessage& message) {
  net::BitStream stream;
  message.WriteToBitStream(stream);
  return {stream.Bytes().begin(), stream.Bytes().end()};
}

}  // namespace

// The first two bytes choose a message, the others are what arrives for it. Whatever could be read
// must come through a second journey unchanged.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static const auto classes = engine::Class::Below(typeid(ZarnIUdpRakNetMessage));
  if (size < 2) return 0;
  const engine::Class& chosen = *classes[(data[0] << 8 | data[1]) % classes.size()];
  const auto create = [&] {
    return std::static_pointer_cast<ZarnIUdpRakNetMessage>(chosen.CreateRecord());
  };
  const auto message = create();
  if (!message) return 0;
  try {
    net::BitStream stream({data + 2, size - 2});
    message->ReadBitStream(stream);
  } catch (const net::MalformedMessage&) {
    return 0;
  }
  const std::vector<uint8_t> sent = Write(*message);
  const auto received = create();
  net::BitStream stream(sent);
  received->ReadBitStream(stream);
  if (Write(*received) != sent) std::abort();
  return 0;
}
