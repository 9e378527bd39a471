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

// Keeps a figure of the scene idle and, if asked, lets it fidget now and then.
class NPCAnimationController : public engine::Component {
 public:
  // Any trigger postpones the next fidget.
  void SetTrigger(NPCAnimationType npcAnimationType);
  void SetTrigger(const std::string& trigger);
  void DelayRandomAnimation();
  void RandomSecondaryIdle();
  // A pause that is already being counted down goes on.
  void ResetRandomAnimationRoutine() { m_RandomAnimationRoutine.Stop(); }

  void OnStart() override;
  void OnUpdate() override;

  bool m_IsRandomSecondaryIdle = false;
  // Seconds from the end of one animation to the next fidget.
  float m_MinRandomTime = 0;
  float m_MaxRandomTime = 0;
  FIELDS(m_IsRandomSecondaryIdle, m_MinRandomTime, m_MaxRandomTime)

 private:
  engine::Routine WaitForAnimationEnd();

  float m_Time = 0;  // Seconds until the next fidget; 0 if none is due.
  engine::RoutineHandle m_RandomAnimationRoutine;
  std::vector<engine::Ref<engine::Animator>> m_AnimatorList;
};

}  // namespace presentation
