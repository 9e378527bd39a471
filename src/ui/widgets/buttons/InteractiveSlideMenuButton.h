#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Object;
}  // namespace engine

namespace ui {

// Moves a menu between two positions.
class InteractiveSlideMenuButton : public engine::Component {
 public:
  // Starts at the other position. Without isAnimate, the movement is ten times as fast.
  void SlideRight(bool isAnimate, engine::Callback<> done = {});
  void SlideLeft(bool isAnimate, engine::Callback<> done = {});

  void OnUpdate() override;

  FIELDS(m_MenuObject, m_RightPosition, m_LeftPosition, m_WaitForEnd, m_SpeedConfig,
         m_TargetPosition)

 private:
  void Slide(engine::Vector2 from, engine::Vector2 to, bool isAnimate, engine::Callback<> done);

  engine::Ref<engine::Object> m_MenuObject;
  engine::Vector2 m_RightPosition;
  engine::Vector2 m_LeftPosition;
  float m_WaitForEnd = 1;  // seconds until a movement counts as complete
  float m_SpeedConfig = 1;
  float m_Speed = 1;
  engine::Vector2 m_TargetPosition;
};

}  // namespace ui
