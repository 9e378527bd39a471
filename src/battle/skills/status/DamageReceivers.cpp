/*
 * Splits the damage meant for a protected actor among others that take a part of it. Receivers are
 * served in the order in which they were added, each from what the earlier ones left.
 */
#include "battle/skills/status/DamageReceivers.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorBase.h"

namespace battle {

using net::EffectValueType;

namespace {

int32_t ShareOf(const DamageReceiverData& receiver, int32_t damage) {
  // A value in meters is no amount of damage, so such a receiver gets nothing and is skipped
  // later.
  if (receiver.ValueType == EffectValueType::Meter) return 0;
  const bool isPercent = receiver.ValueType == EffectValueType::Percent;
  return std::min(int32_t(isPercent ? receiver.Value * float(damage) / 100 : receiver.Value),
                  damage);
}

}  // namespace

void DamageReceivers::AddDamageReceiver(int32_t uid, int32_t type, EffectValueType valueType,
                                        float value) {
  const DamageReceiverData receiver{uid, type, valueType, value};
  for (DamageReceiverData& known : m_Receivers) {
    if (known.ActorUID != uid || known.ActorType != type) continue;
    // Overwriting keeps the receiver's place in the order, which decides how much damage is left
    // for it.
    known = receiver;
    return;
  }
  m_Receivers.push_back(receiver);
}

void DamageReceivers::RemoveDamageReceiver(int32_t uid, int32_t type) {
  std::erase_if(m_Receivers, [=](const DamageReceiverData& known) {
    return known.ActorUID == uid && known.ActorType == type;
  });
}

// For 100 damage in 4 hits, a receiver of 50 percent with 30 hit points has a share of 50, or 12
// per hit. It can take 30 / 12 = 2 hits, so 24 damage, which leaves 76 in 2 hits for the protected
// actor.
std::vector<DamageReceiverData> DamageReceivers::CheckDamageReceiver(int32_t totalDamage,
                                                                     int32_t totalHit) const {
  std::vector<DamageReceiverData> shares;
  int32_t damage = totalDamage;
  int32_t hits = totalHit;
  for (const DamageReceiverData& receiver : m_Receivers) {
    const ActorRef actor = FindActor(receiver.ActorUID, receiver.ActorType);
    int32_t share = ShareOf(receiver, damage);
    if (!actor || actor->GetIsDead() || share <= 0) continue;

    // It takes complete hits, as many as its hit points allow. A ward loses one point for each.
    const bool isWard = ObjectManager::IsWard(actor);
    const int32_t perHit = totalHit == 0 ? 0 : share / totalHit;
    const int32_t cost = isWard ? 1 : perHit;
    // Without a cost per hit, hit points set no limit, so all remaining hits are taken.
    const int32_t taken =
        cost == 0 ? hits : std::clamp(actor->Dynamic().HitPoint / cost, 0, std::max(hits, 0));
    if (taken != hits) share = taken * perHit;
    hits -= taken;
    damage -= share;
    shares.push_back({receiver.ActorUID, receiver.ActorType, EffectValueType::Percent,
                      float(isWard ? 1 : share), taken});
  }
  // The protected actor comes last, and only if someone shares. An empty result thus means that
  // nothing was redirected. Remaining damage needs at least one hit to carry it.
  if (damage >= 1 && !shares.empty()) {
    shares.push_back({m_Protected.UID(), m_Protected.ActorType(), EffectValueType::Percent,
                      float(damage), std::max(hits, 1)});
  }
  return shares;
}

}  // namespace battle
