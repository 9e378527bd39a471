#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/combat/CombatEvents.h"
#include "battle/skills/status/EffectTinker.h"

namespace data {
struct Item;
}

namespace battle {

// Applies and removes the statuses of skills and items, and announces both. CombatSystem explains
// the operations.
class StatusRules {
 public:
  explicit StatusRules(CombatEvents& events);

  void PerformApplyStatus(const StatusApplication& application, SkillEffects skillEffects);
  void ApplyItem(int32_t itemId, ActorRef caster, Vector3 targetPosition, int32_t targetId);

  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           SkillEffects skillEffectList);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           data::EffectType effectType);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           data::EffectGroup effectGroup);
  void PerformCancelAllStatus(ActorRef target, net::EffectOriginType originType);
  // Cancels the statuses of skills and items that end on this occasion.
  void CancelBy(VornActorBase& target, data::EffectCancelType occasion, int32_t id = 0);
  void TellCancelled(VornActorBase& actor, std::span<const StatusId> ids);

 private:
  void ApplyItemEffects(VornActorBase& target, VornActorBase& caster, Vector3 targetPosition,
                        const data::Item& item);
  void TellApplied(VornActorBase& receiver, const StatusApplication& application,
                   std::span<const int32_t> ids);

  CombatEvents& m_Events;
  // Filled and sent without a call in between, so nested hits can share it.
  net::ApplyStatusBroadcast m_CachedApplyStatusBroadcast;
  net::CancelStatusBroadcast m_CancelStatusBroadcast;
};

// The team mate with this id, if it is knocked down.
CharacterRef FindNearestActorOnIncapacitated(const VornActorBase& caster, int32_t targetId);

}  // namespace battle
