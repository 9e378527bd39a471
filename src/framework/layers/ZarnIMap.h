#pragma once

#include <vector>

#include "engine/audio/AudioMixer.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "framework/layers/ZarnRenderSettingConfig.h"

namespace framework {

// Marks a scene as a map. It must be on one of the scene's root objects.
class ZarnIMap : public engine::Component {
 public:
  ZarnRenderSettingConfig m_MapConfig;
  engine::Shared<engine::AudioMixer> m_AudioMixer;
  std::vector<engine::Ref<engine::Light>> m_Lights;

  virtual engine::Ref<engine::Camera> GetCamera() { return nullptr; }
  virtual void Initialize() {}
  virtual void Terminate() {}
  // Whether the map can be used.
  virtual bool ValidCheck() { return true; }

  FIELDS(m_MapConfig, m_AudioMixer, m_Lights)
};

}  // namespace framework
