#include <cstddef>

#include "engine/core/Application.h"
#include "engine/reflect/Class.h"
#include "net/transport/Message.h"

// Any bytes may arrive as any message. The first two choose the record, the rest is its body.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static engine::Application application;
  const engine::Application::Scope scope(application);
  static const auto records = engine::Class::Below(typeid(net::ZarnIUdpRakNetMessage));
  if (size < 2) return 0;
  const engine::Class& type = *records[std::size_t(data[0] << 8 | data[1]) % records.size()];
  const auto record = std::static_pointer_cast<net::ZarnIUdpRakNetMessage>(type.CreateRecord());
  if (!record) return 0;
  net::BitStream stream({data + 2, size - 2});
  try {
    record->ReadBitStream(stream);
  } catch (const net::MalformedMessage&) {
    return 0;
  }
  record->ToText();
  stream.Reset();
  record->WriteToBitStream(stream);
  return 0;
}
