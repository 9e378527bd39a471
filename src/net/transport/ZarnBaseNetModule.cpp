#include "net/transport/ZarnBaseNetModule.h"

namespace net {
namespace {

// Below it lie the transport's own identifiers.
constexpr int FirstUserIdentifier = 134;

}  // namespace

const BitStream& ZarnBaseNetModule::Encode(const ZarnUdpRakNetId& id,
                                           const ZarnIUdpRakNetMessage& record) {
  m_CachedOutBitStream.Reset();
  m_CachedOutBitStream.WriteByte(uint8_t(id.SystemId.ToInt() + FirstUserIdentifier));
  m_CachedOutBitStream.WriteByte(id.MessageId.ToByte());
  return record.WriteToBitStream(m_CachedOutBitStream);
}

}  // namespace net
