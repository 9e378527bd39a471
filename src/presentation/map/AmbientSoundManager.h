#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class AudioClip;
class AudioSource;
class Collider;
}  // namespace engine

namespace presentation {

class AmbientSoundManager;

// A trigger volume with a sound, on a child of the manager's object.
class SoundArea : public engine::Component {
 public:
  engine::Shared<engine::AudioClip> AudioFile;
  bool loop = false;
  bool isEntering = false;  // whether the local character is inside

  void OnTriggerEnter(engine::Collider& other) override { Report(other, true); }
  void OnTriggerExit(engine::Collider& other) override { Report(other, false); }

  FIELDS(AudioFile, loop)

 private:
  void Report(engine::Collider& other, bool isInside);
};

// Plays the sound of the first listed area that contains the local character, and fades over when
// that changes. Outside of all areas, the last sound continues.
class AmbientSoundManager : public engine::Component {
 public:
  bool isBGM = false;  // equally loud everywhere and always repeated
  std::vector<engine::Ref<SoundArea>> SoundAreaList;
  float Volume = 1;

  // Chooses the sound again after an area was entered or left.
  void SetAudioClip();
  // The audio source of a listed clip; none before the start.
  engine::Ref<engine::AudioSource> SourceOf(const engine::Shared<engine::AudioClip>& clip) const;

  void OnStart() override;

  FIELDS(isBGM, SoundAreaList, Volume)

 private:
  void DoTransitionAudio(const engine::Shared<engine::AudioClip>& from,
                         const engine::Shared<engine::AudioClip>& to);

  std::vector<engine::Ref<engine::AudioSource>> m_Sources;  // one for each clip
  engine::Shared<engine::AudioClip> m_CurrentClip;
};

}  // namespace presentation
