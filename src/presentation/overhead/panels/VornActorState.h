#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"

namespace presentation {

// The icon that tells what a player in the hall is busy with, if the game's settings allow it.
class VornActorState : public engine::Component {
 public:
  // 0 is none.
  void SetState(uint8_t state);
  void Clear();

  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Animator> m_Animator;  // its "UserState" chooses the picture
  FIELDS(m_Icon, m_Animator)

 private:
  uint8_t m_State = 0;
};

}  // namespace presentation
