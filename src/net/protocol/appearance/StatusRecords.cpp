/*
 * Registers the two status records and defines how an effect is copied.
 */
#include "net/protocol/appearance/StatusRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(EffectStatusData);
REGISTER_RECORD(CurrentDataUseSkill);

EffectStatusData::EffectStatusData(const EffectStatusData& other) : ZarnIUdpRakNetMessage() {
  *this = other;
  // The assignment above shares the position, so the clone must come after it.
  TargetPosition = other.TargetPosition.Clone();
}

}  // namespace net
