#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Tells when its time is over. It stands still while its object is switched off.
class InteractiveCountDownButton : public engine::Component {
 public:
  bool m_IgnoreConfig = false;  // takes its own time in place of the game's setting
  float m_CooldownConfig = 0;   // seconds
  engine::Callback<> CountdownsCallback;

  // From the beginning.
  void Count();

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(m_IgnoreConfig, m_CooldownConfig)

 private:
  bool m_UseCountdown = false;
  float m_CountdownTime = 0;  // The seconds since Count.
};

}  // namespace ui
