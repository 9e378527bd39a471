#pragma once

#include <algorithm>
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

// A word that rises above an actor, such as the name of a status.
struct StatusText {
  data::EffectGroup Group = data::EffectGroup::None;
  std::string Text;
  engine::Color Color;
  bool IsIncrease = true;
  bool IsShowArrow = false;
};

// The running statuses of one actor: combines them, cancels them and updates them. StatusEntry has
// decided before whether a status is applied at all.
class VornActorStatusEffect : public Immunities, public DamageReceivers {
 public:
  // All cancel operations return the same list, which the next one overwrites.
  using Ids = std::vector<StatusId>;

  explicit VornActorStatusEffect(VornActorBase& self);
  VornActorStatusEffect(const VornActorStatusEffect&) = delete;

  // Starts a status, refreshes a running one or ignores it, according to the stacking rule of the
  // effect.
  void ApplyStatus(const StatusApplication& application);
  // Uses the first effect in the table that has these properties.
  void ApplyStatus(const StatusApplication& application, data::EffectGroup group,
                   data::EffectKey key, data::EffectStackType stackType, data::EffectType type);
  // Takes over a status with the server's times, for an actor that comes into view.
  void UpdateStatus(const StatusApplication& application);

  // Cancels the statuses whose origin is in the mask. They end with the next update, together with
  // their child statuses.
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

  // Each call draws a random number, and shows a text if the actor resists.
  bool CheckImmunity(EffectImmunityType type);
  bool CheckImmunity(int32_t effectId);
  bool CheckImmunity(std::span<const engine::Shared<data::SkillEffect>> skillEffects);

  // In the order in which they were applied. Cancelled statuses stay in the list until the next
  // update.
  const std::vector<engine::Shared<EffectTinker>>& Tinkers() const { return m_Tinkers; }
  // Whether a status that matches is running.
  template <class Test>
  bool HasStatus(Test matches) const {
    return std::ranges::any_of(m_Tinkers, [&](const engine::Shared<EffectTinker>& tinker) {
      return tinker->IsRunning() && matches(*tinker);
    });
  }
  bool HasStatus(data::EffectGroup group) const {
    return HasStatus([=](const EffectTinker& tinker) { return tinker.RefEffect->Group == group; });
  }
  std::vector<engine::Shared<EffectTinker>> GetEffectTinker(data::EffectGroup group) const;
  // How many seconds the oldest status of the group has been running; -1 if there is none.
  float GetEffectTinkerLastTimer(data::EffectGroup group) const;
  // The running statuses in the form that clients receive when the actor comes into view.
  engine::List<engine::Shared<net::EffectStatusData>> Snapshot() const;

  // A state such as stunned lasts as long as any status with its key counts.
  void AddEffectStack(data::EffectKey key, int32_t tinkerId);
  void RemoveEffectStack(data::EffectKey key, int32_t tinkerId);
  int32_t GetEffectStackCount(data::EffectKey key) const;

  void Tick(float elapsed);
  void ResetAllCallback();

  // These two are raised only on clients, when a status becomes visible and when it disappears.
  engine::Event<const engine::Shared<data::Effect>&, float>
      OnEffectStart;  // The effect and its duration.
  engine::Event<data::EffectGroup, data::EffectKey> OnEffectStop;
  // A word over the character, such as a resistance.
  engine::Event<const StatusText&> OnShowTextStatus;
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
  void CancelChildrenStatus();
  bool IsImmune(const Resistance& resistance);
  // Returns whether any status was removed.
  bool DropCompleted();
  void StopShowing(const EffectTinker& ended, bool isForced);

  VornActorBase& m_Self;
  std::vector<engine::Shared<EffectTinker>> m_Tinkers;

  std::vector<engine::Shared<EffectTinker>> m_EffectPool;
  std::vector<std::pair<data::EffectKey, int32_t>> m_EffectStacks;
  Ids m_CancelledIds;
  int32_t m_EffectTinkerUniqueId = 0;
  bool m_IsAtRest = false;         // no status needs an update until one is started or cancelled
  bool m_AllowCancelMove = false;  // avoids a search in every step of a walk
};

}  // namespace battle
