#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/status/EffectTinker.h"

namespace battle {

// Decides which effects of one application become statuses of an actor. That depends on the actor's
// immunities, on the effects' chances, and on whether the parent effect was applied. Each effect
// tried takes one random draw, even if it is forced.
class StatusEntry {
 public:
  StatusEntry(VornActorBase& receiver, const StatusApplication& application)
      : m_Receiver(receiver), m_Application(application) {}

  // Ignores the application's own effect. Appends the ids of the effects that were applied.
  void ApplyAll(SkillEffects skillEffects, std::vector<int32_t>& applied);
  // Applies the application's own effect.
  bool ApplyOne();

 private:
  void DoApplyStatus(SkillEffects skillEffects, bool isCheckParent, bool isForce);
  void ApplyWithChildren(const Shared<data::SkillEffect>& skillEffect);
  bool IsParentActivated(const data::SkillEffect& skillEffect) const;
  void Start(const Shared<data::SkillEffect>& skillEffect);

  VornActorBase& m_Receiver;
  StatusApplication m_Application;
  SkillEffects m_MainSkillEffects;
  std::vector<int32_t>* m_Applied = nullptr;
};

}  // namespace battle
