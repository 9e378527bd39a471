#pragma once

#include "framework/core/ZarnSingleton.h"
#include "framework/sound/VornSoundObject.h"

namespace framework {

// Gives alarm by a sound and by shaking the phone, as far as the player wants it.
class AlertManager : public ZarnSingleton<AlertManager> {
 public:
  // None only vibrates.
  void PlayAlertEffect(UniversalSoundName voiceName, bool isVibrate);
  void Init() override;

 private:
  engine::Shared<VornSoundObject> m_AlertSound;
};

}  // namespace framework
