#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"

namespace presentation {

// The icon that shows what a player in the hall is doing. The game's settings can turn it off.
class VornActorState : public engine::Component {
 public:
  // 0 means none.
  void SetState(uint8_t state);
  void Clear();

  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Animator> m_Animator;  // its parameter "UserState" selects the picture
  FIELDS(m_Icon, m_Animator)

 private:
  uint8_t m_State = 0;
};

}  // namespace presentation
