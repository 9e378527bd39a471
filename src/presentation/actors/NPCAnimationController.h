#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Animator;
}

namespace presentation {

ENUM(NPCAnimationType, int32_t, Idle, SecondaryIdle1, SecondaryIdle2, SecondaryIdle3, Interact1,
     Interact2, Interact3);

// Animates a figure in the scene: it stands idle and, if wanted, plays a random animation at
// intervals.
class NPCAnimationController : public engine::Component {
 public:
  // Every trigger delays the next random animation.
  void SetTrigger(NPCAnimationType npcAnimationType);
  void SetTrigger(const std::string& trigger);
  void DelayRandomAnimation();
  void RandomSecondaryIdle();
  // A pause that has already begun continues.
  void ResetRandomAnimationRoutine() { m_RandomAnimationRoutine.Stop(); }

  void OnStart() override;
  void OnUpdate() override;

  bool m_IsRandomSecondaryIdle = false;
  // Seconds between the end of an animation and the next random one.
  float m_MinRandomTime = 0;
  float m_MaxRandomTime = 0;
  FIELDS(m_IsRandomSecondaryIdle, m_MinRandomTime, m_MaxRandomTime)

 private:
  engine::Routine WaitForAnimationEnd();

  float m_Time = 0;  // seconds until the next random animation; 0 if there is none
  engine::RoutineHandle m_RandomAnimationRoutine;
  std::vector<engine::Ref<engine::Animator>> m_AnimatorList;
};

}  // namespace presentation
