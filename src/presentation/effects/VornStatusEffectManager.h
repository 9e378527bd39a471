/*
 * Declares a singleton that implements the battle code's StatusVisuals interface and hands itself
 * over to Plug in Init. Its state is split in two: effects whose delay still runs belong in
 * m_Waiting, while those on display belong in m_Shown with their look and particle. Entries of
 * both lists refer to their actor and keep a routine handle, one for the delay and one for the
 * timed removal.
 */
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "battle/skills/casting/SkillVisuals.h"
#include "battle/skills/status/StatusVisuals.h"
#include "framework/core/ZarnSingleton.h"
#include "presentation/effects/VornStatusEffectObject.h"

namespace presentation {

// Shows the statuses of actors with particles on the body, a tint and a sound.
class VornStatusEffectManager : public framework::ZarnSingleton<VornStatusEffectManager>,
                                public battle::StatusVisuals {
 public:
  using Actor = battle::VornActorBase;

  // The asset whose name is "Status" followed by this name; none if there is none.
  engine::Shared<VornStatusEffectObject> GetStatusEffectObject(const std::string& name);
  engine::Shared<VornStatusEffectObject> GetStatusEffectObject(const data::Effect& effect);

  void AddStatusEffect(int32_t tinkerUID, Actor& actor, const engine::Shared<data::Effect>& effect,
                       float duration, float delay) override;
  void RemoveStatusEffect(Actor& actor, data::EffectGroup group, data::EffectKey key,
                          bool isForceRemove) override;
  void RemoveWaitingStatusEffect(int32_t tinkerUID, Actor& actor) override;
  void RemoveAllWaitingStatusEffect(Actor& actor) override;
  void SetReturnWhenParentIsInactive(Actor& actor, bool flag) override;
  void ReAttachStatusParticle(Actor& actor, bool flag) override;
  void Clear() override;

  void Init() override { Plug(this); }

 private:
  // Owner, Group and Key correspond to the three values by which Hide is told what to remove.
  struct StatusEffectData {
    engine::Ref<Actor> Owner;
    data::EffectGroup Group = {};
    data::EffectKey Key = {};
    engine::Shared<VornStatusEffectObject> Look;
    battle::ShownEffect Particle;
    engine::RoutineHandle TimedRemoval;
  };
  // Holds no group or key, so a waiting effect can be told apart only by its actor and TinkerUID,
  // the two values that RemoveWaitingStatusEffect takes.
  struct Waiting {
    engine::Ref<Actor> Owner;
    int32_t TinkerUID = 0;
    engine::RoutineHandle Delay;
  };

  void Show(Actor& actor, const engine::Shared<data::Effect>& effect, float duration);
  void Hide(Actor& actor, data::EffectGroup group, data::EffectKey key, bool isForced);
  void UpdateActorStatusColor(Actor& actor) const;
  // Takes the test as a template parameter, so that a lambda can be passed without wrapping it.
  template <class Test>
  void StopWaiting(Test matches);

  std::vector<StatusEffectData> m_Shown;  // the oldest first
  std::vector<Waiting> m_Waiting;
  std::unordered_map<std::string, engine::Shared<VornStatusEffectObject>> m_Looks;
};

}  // namespace presentation
