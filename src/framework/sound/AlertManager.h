#pragma once

#include "framework/core/ZarnSingleton.h"
#include "framework/sound/VornSoundObject.h"

namespace framework {

// Alerts the player with a sound and a vibration, as far as the settings allow.
class AlertManager : public ZarnSingleton<AlertManager> {
 public:
  // With the sound name None, it only vibrates.
  void PlayAlertEffect(UniversalSoundName voiceName, bool isVibrate);
  void Init() override;

 private:
  engine::Shared<VornSoundObject> m_AlertSound;
};

}  // namespace framework
