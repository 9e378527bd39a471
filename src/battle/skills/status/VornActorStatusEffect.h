#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "battle/skills/status/DamageReceivers.h"
#include "battle/skills/status/EffectTinker.h"
#include "battle/skills/status/Immunities.h"
#include "engine/core/Event.h"
#include "engine/math/Color.h"

namespace battle {

// The statuses that run on one actor: stacks new ones, cancels and ticks them. Whether a status is
// applied at all has been decided before.
class VornActorStatusEffect : public Immunities, public DamageReceivers {
 public:
  // Skill-effect ids. Each cancel operation overwrites the one list that they all return.
  using Ids = std::vector<int32_t>;

  explicit VornActorStatusEffect(VornActorBase& self);
  VornActorStatusEffect(const VornActorStatusEffect&) = delete;

  // Starts a status, refreshes a running one or is dropped, by the effect's rule of stacking.
  void ApplyStatus(const StatusApplication& application);
  // With the first effect of the table that has these properties.
  void ApplyStatus(const StatusApplication& application, data::EffectGroup group,
                   data::EffectKey key, data::EffectStackType stackType, data::EffectType type);
  // Takes over a status with the server's timers, for an actor that comes into view.
  void UpdateStatus(const StatusApplication& application);

  // A cancelled status ends in the next tick, and its children with it. Only those whose origin is
  // in the mask are cancelled.
  const Ids& CancelStatus(net::EffectOriginType mask, data::EffectCancelType cancelType,
                          int32_t cancelTypeId = 0);
  const Ids& CancelStatus(net::EffectOriginType mask, data::EffectGroup group);
  const Ids& CancelStatus(net::EffectOriginType mask, data::EffectType type);
  const Ids& CancelStatus(net::EffectOriginType mask, data::EffectKey key);
  const Ids& CancelStatus(net::EffectOriginType mask,
                          std::span<const engine::Shared<data::SkillEffect>> skillEffects);
  const Ids& CancelStatusByEffectId(net::EffectOriginType mask, int32_t effectId);
  const Ids& CancelStatusBySkillEffectId(net::EffectOriginType mask, int32_t skillEffectId);
  const Ids& CancelAllStatus(net::EffectOriginType mask);
  // Ends all at once.
  void RemoveAllStatus();

  // Each draws a random number, and shows a text when the actor resists.
  bool CheckImmunity(EffectImmunityType type);
  bool CheckImmunity(int32_t effectId);
  bool CheckImmunity(std::span<const engine::Shared<data::SkillEffect>> skillEffects);

  // In order of application; cancelled ones stay until the next tick.
  const std::vector<engine::Shared<EffectTinker>>& Tinkers() const { return m_Tinkers; }
  std::vector<engine::Shared<EffectTinker>> GetEffectTinker(data::EffectGroup group) const;
  // Seconds that the oldest status of the group has run; -1 without one.
  float GetEffectTinkerLastTimer(data::EffectGroup group) const;
  // The running statuses as they travel with an actor that comes into view.
  engine::List<engine::Shared<net::EffectStatusData>> Snapshot() const;

  // A flag such as stunned stays on while any status of its key counts.
  void AddEffectStack(data::EffectKey key, int32_t tinkerId);
  void RemoveEffectStack(data::EffectKey key, int32_t tinkerId);
  int32_t GetEffectStackCount(data::EffectKey key) const;

  void Tick(float elapsed);
  void ResetAllCallback();

  // These two are raised on clients only, when the status begins and ends to be shown.
  engine::Event<const engine::Shared<data::Effect>&, float>
      OnEffectStart;  // The effect and its duration.
  engine::Event<data::EffectGroup, data::EffectKey> OnEffectStop;
  // Group, text, colour, shown as an increase, with an arrow.
  engine::Event<data::EffectGroup, const std::string&, engine::Color, bool, bool> OnShowTextStatus;
  engine::Event<> OnClearTextStatus;

 private:
  void ApplyStatusInternal(const StatusApplication& application,
                           const engine::Shared<data::Effect>& effect);
  void Replace(EffectTinker& running, const StatusApplication& application,
               const engine::Shared<data::Effect>& effect);
  EffectTinker& AddTinker();
  void Start(EffectTinker& tinker, const StatusApplication& application,
             const engine::Shared<data::Effect>& effect);
  template <class Test>
  const Ids& CancelWhere(net::EffectOriginType mask, Test matches);
  void Cancel(EffectTinker& tinker);
  void CancelFirst(net::EffectOriginType mask, int32_t skillEffectId);
  void CancelChildrenStatus(net::EffectOriginType mask);
  bool IsImmune(const Resistance& resistance);
  // Returns whether there were any.
  bool DropCompleted();
  void StopShowing(const EffectTinker& ended, bool isForced);

  VornActorBase& m_Self;
  std::vector<engine::Shared<EffectTinker>> m_Tinkers;

  std::vector<engine::Shared<EffectTinker>> m_EffectPool;
  std::vector<std::pair<data::EffectKey, int32_t>> m_EffectStacks;
  Ids m_CancelSkillEffectIdList;
  int32_t m_EffectTinkerUniqueId = 0;
  bool m_IsAtRest = false;         // No status needs a tick until one starts or is cancelled.
  bool m_AllowCancelMove = false;  // spares every step of a walk the search
};

}  // namespace battle
