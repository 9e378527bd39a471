#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Object.h"

namespace battle {

// Whether an actor hides in a bush or is invisible, and how the local player then sees it: team
// mates and watchers see a faint body, everybody else sees nothing.
class Concealment {
 public:
  explicit Concealment(VornActorBase& actor) : m_Actor(actor) {}

  int32_t HidingColliderCount() const { return m_HidingColliderCount; }
  void SetHidingInHidingArea(bool isHiding);
  void SetHiding(bool isHiding);
  void SetInvisibility(bool isInvisibility);
  // Hides the actor from everybody, for example while it is carried off.
  void SetActiveHiding(bool isHiding);
  // Forgets all bushes and makes the actor visible again.
  void Reset();

 private:
  void Reevaluate();
  bool IsSeenWhenHidden() const;
  void ShowOrHideBody();
  void HideChildren(engine::Object& parent);

  VornActorBase& m_Actor;
  int32_t m_HidingColliderCount = 0;
  bool m_IsConcealed = false;  // The local player must not see it.
  bool m_IsCarried = false;
  // Each object that was switched off here, with its parent. Objects that others switched off stay
  // off.
  std::vector<std::pair<Ref<engine::Object>, Ref<engine::Object>>> m_Hidden;
};

}  // namespace battle
