#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Object.h"

namespace battle {

// Whether an actor hides in a bush or is invisible, and what the local player sees of it then: team
// mates and watchers a faint body, everybody else nothing.
class Concealment {
 public:
  explicit Concealment(VornActorBase& actor) : m_Actor(actor) {}

  int32_t HidingColliderCount() const { return m_HidingColliderCount; }
  void SetHidingInHidingArea(bool isHiding);
  void SetHiding(bool isHiding);
  void SetInvisibility(bool isInvisibility);
  // Out of everybody's sight, as while it is carried off.
  void SetActiveHiding(bool isHiding);
  // It has left every bush and is no longer carried.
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
  // What was switched off here, with its parent. What others switched off stays off.
  std::vector<std::pair<Ref<engine::Object>, Ref<engine::Object>>> m_Hidden;
};

}  // namespace battle
