#pragma once

#include <array>
#include <initializer_list>
#include <optional>
#include <string_view>
#include <utility>

#include "battle/actors/BattleTypes.h"
#include "data/catalogue/AnimationType.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"

namespace battle {

// Sets the parameters of a body's animator for each kind of animation, and plays the actor's
// sounds. Without an animator, as on the server, every operation does nothing.
class VornActorControl : public engine::Tracked {
 public:
  Shared<data::VornActorSoundObject> ActorSoundObject;
  data::AnimationType CurrentAnimation = data::AnimationType::None;  // last one that was requested

  VornActorControl() = default;

  Ref<engine::Animator> Anim() const { return m_Anim; }
  void SetTrigger(data::AnimationType animationType);
  void ResetTrigger(data::AnimationType animationType);
  void ResetAllTriggers();
  void SetBoolean(data::AnimationType animationType, bool value);
  bool GetBoolean(data::AnimationType animationType) const;
  void SetFloat(engine::AnimatorKey key, float value);
  // Returns 0 without an animator, and 1 if the animator does not declare the parameter, because
  // callers multiply with it.
  float GetFloat(engine::AnimatorKey key) const;
  void SetAnimationSpeed(float speed);
  void Play(std::string_view animationName);
  float GetCurrentAnimationLength() const;
  // The caller starts these routines. The first sets a trigger after some seconds; the second
  // changes the speed just after a trigger.
  engine::Routine DoSetTrigger(data::AnimationType animationType, float duration);
  engine::Routine DoSetAnimationSpeed(float speed, data::AnimationType key);

  void PlayOneShot(const Shared<engine::AudioClip>& audioClip);
  void PlayOneShot(data::AnimationType animationType);
  void PlayAudio(const Shared<engine::AudioClip>& audioClip, bool isLoop = false);
  void PlayAudio(data::AnimationType animationType);
  void StopAudio();

 protected:
  using Parameter = std::pair<data::AnimationType, std::string_view>;
  VornActorControl(Ref<engine::Animator> anim, Ref<engine::AudioSource> audioSource,
                   std::span<const Parameter> parameters);

 private:
  bool IsAnimated() const { return m_Anim && m_Anim->HasController(); }
  bool IsAudible() const;
  std::optional<int32_t> KeyOf(data::AnimationType animationType) const;
  const data::AnimationSound* SoundOf(data::AnimationType animationType) const;

  Ref<engine::Animator> m_Anim;
  Ref<engine::AudioSource> m_AudioSource;
  std::array<std::optional<int32_t>, std::size_t(data::AnimationType::IsWalkToFront) + 1>
      m_AnimationKeyDict;
};

class VornActorCharacterControl : public VornActorControl {
 public:
  VornActorCharacterControl(Ref<engine::Animator> anim, Ref<engine::AudioSource> audioSource);
};

class VornActorMonsterControl : public VornActorControl {
 public:
  VornActorMonsterControl(Ref<engine::Animator> anim, Ref<engine::AudioSource> audioSource);
};

}  // namespace battle
