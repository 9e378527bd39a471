/*
 * Puts two id bytes in front of a record, reads them back on arrival, and logs failed messages as
 * far as the packet log allows.
 */
#include "net/transport/ZarnBaseNetModule.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/Notice.h"

namespace net {

const BitStream& ZarnBaseNetModule::Encode(const ZarnUdpRakNetId& id,
                                           const ZarnIUdpRakNetMessage& record) {
  m_CachedOutBitStream.Reset();
  // ReadHead subtracts FirstMessageByte again, so the sum must fit in one byte.
  m_CachedOutBitStream.WriteByte(uint8_t(id.SystemId.ToInt() + FirstMessageByte));
  m_CachedOutBitStream.WriteByte(id.MessageId.ToByte());
  return record.WriteToBitStream(m_CachedOutBitStream);
}

ZarnUdpRakNetId ZarnBaseNetModule::ReadHead() {
  const int systemId = m_CachedInBitStream.ReadByte() - FirstMessageByte;
  return {systemId, m_CachedInBitStream.ReadByte()};
}

void ZarnBaseNetModule::ReportFailure(const ZarnUdpRakNetId& id, const SystemAddress& sender) {
  // Asked once for both entries, so a failure is logged completely or not at all.
  if (!m_PacketLog.Allows()) return;
  engine::LogError(MessageName(id.SystemId, id.MessageId) + " from " + sender.ToString() +
                   " failed:");
  engine::LogCurrentException();
}

}  // namespace net
