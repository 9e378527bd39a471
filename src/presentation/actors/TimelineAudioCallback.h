#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Passes its sound to a screen when a timeline activates its object.
class TimelineAudioCallback : public engine::Component {
 public:
  engine::Callback<engine::Shared<engine::AudioClip>> Callback;

  void OnEnable() override { Callback(m_Clip); }

  engine::Shared<engine::AudioClip> m_Clip;
  FIELDS(m_Clip)
};

}  // namespace presentation
