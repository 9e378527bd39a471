#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace ui {

// A countdown that reports its end. It pauses while its object is inactive.
class InteractiveCountDownButton : public engine::Component {
 public:
  bool m_IgnoreConfig = false;  // uses m_CooldownConfig instead of the game's setting
  float m_CooldownConfig = 0;   // seconds
  engine::Callback<> CountdownsCallback;

  // Starts from the beginning.
  void Count();

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(m_IgnoreConfig, m_CooldownConfig)

 private:
  bool m_UseCountdown = false;
  float m_CountdownTime = 0;  // seconds since Count
};

}  // namespace ui
