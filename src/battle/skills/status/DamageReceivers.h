#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/map/AreaEffectRecords.h"

namespace battle {

class VornActorBase;

struct DamageReceiverData {
  int32_t ActorUID = 0;
  int32_t ActorType = 0;
  net::EffectValueType ValueType = {};
  float Value = 0;
  int32_t Hit = 0;
};

// The actors that take a part of the damage to this actor.
class DamageReceivers {
 public:
  explicit DamageReceivers(const VornActorBase& self) : m_Protected(self) {}

  void AddDamageReceiver(int32_t uid, int32_t type, net::EffectValueType valueType, float value);
  void RemoveDamageReceiver(int32_t uid, int32_t type);
  void ClearDamageReceiver() { m_Receivers.clear(); }
  // Who takes how much damage in how many hits. The owner's own part comes last. Empty if the owner
  // takes all damage.
  std::vector<DamageReceiverData> CheckDamageReceiver(int32_t totalDamage, int32_t totalHit) const;

 private:
  const VornActorBase& m_Protected;
  std::vector<DamageReceiverData> m_Receivers;
};

}  // namespace battle
