#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class AudioSource;
}

namespace ui {

class GachaCameraManager;

// The animation between a roll and its result: a capsule, the sky from which it falls, and numbered
// lights and sounds. Unknown numbers are ignored.
class GachaEffect : public engine::Component {
 public:
  // The durations of the animation's steps in seconds.
  const std::vector<float>& AnimationTime() const { return m_AnimationTime; }
  GachaCameraManager& Camera() const { return *m_GachaCameraManager; }

  void SetPosition(engine::Ref<engine::Object> parent);
  void ShowGachaBallOpen() { ShowGachaBall(true); }
  void ShowGachaBallClose() { ShowGachaBall(false); }
  void HideGachaBall();
  void ShowGalaxyLoop();
  void HideGalaxyLoop();
  void PlayVFX(int index);
  void StopVFX(int index);
  void StopVFXAll();
  void ResetEffect();

  void PlaySFX(int index);
  void PlaySFXLoop(int index);
  void StopSFX();

  FIELDS(m_GachaBall, m_Evening, m_GalaxyLoop, m_AnimationTime, m_VFXList, m_AudioSource, m_SFXList,
         m_GachaCameraManager)

 private:
  void ShowGachaBall(bool isOpen);
  void ShowSky(bool isNight);

  engine::Ref<engine::Object> m_GachaBall;
  engine::Ref<engine::Object> m_Evening;  // sky before the galaxy appears
  engine::Ref<engine::Object> m_GalaxyLoop;
  std::vector<float> m_AnimationTime;
  std::vector<engine::Ref<engine::Object>> m_VFXList;
  engine::Ref<engine::AudioSource> m_AudioSource;
  std::vector<engine::Shared<engine::AudioClip>> m_SFXList;
  engine::Ref<GachaCameraManager> m_GachaCameraManager;
};

}  // namespace ui
