/*
 * Turns requests for a kind of animation into animator parameters and plays the sounds that belong
 * to them. Two tables pair kinds with parameter names. Each subclass constructor hands its table
 * to the base constructor, which hashes the names once into an array indexed by the kind.
 * Animation calls first check for an animator with a controller, then look up the hash and pass it
 * on. CurrentAnimation records the request even when the table has no parameter for it.
 */
#include "battle/actors/VornActorControl.h"

#include "engine/core/Object.h"
#include "framework/sound/SoundManager.h"

namespace battle {
namespace {

using data::AnimationType;
using enum data::AnimationType;
using Names = std::pair<AnimationType, std::string_view>;

// The names must match the parameters of the character's animator controller, since just their
// hashes are kept. IdleNormal and IdleCombat share one parameter, so setting either changes what
// GetBoolean returns for both.
constexpr Names CharacterParameters[] = {{IdleNormal, "idle"},
                                         {IdleCombat, "idle"},
                                         {Attack1, "attacking"},
                                         {Run, "running"},
                                         {Skill1, "skill1"},
                                         {Skill2, "skill2"},
                                         {Skill3, "skill3"},
                                         {Skill4, "skill4"},
                                         {Skill5, "skill5"},
                                         {Skill6, "skill6"},
                                         {Skill7, "skill7"},
                                         {Skill8, "skill8"},
                                         {SkillLoop1, "skillloop1"},
                                         {SkillLoop2, "skillloop2"},
                                         {SkillContinue1, "skillcontinue1"},
                                         {SkillContinue2, "skillcontinue2"},
                                         {LoopEnd, "loopend"},
                                         {Hit, "flinch"},
                                         {Die, "dead"},
                                         {Dive, "dive"},
                                         {Resurrection, "resurrection"},
                                         {UseItemDrink, "drink"},
                                         {UseItemEat, "eat"},
                                         {UseItem, "useitem"},
                                         {Collect, "collect"},
                                         {Interact, "search"},
                                         {Down, "down"},
                                         {CastStart, "castingstart"},
                                         {Landing, "landing"},
                                         {Emote1, "emote1"},
                                         {Emote2, "emote2"},
                                         {Emote3, "emote3"},
                                         {Emote4, "emote4"},
                                         {Emote5, "emote5"},
                                         {Emote6, "emote6"},
                                         {Emote7, "emote7"},
                                         {OnBattle, "onbattle"},
                                         {IsWalkToFront, "IsWalkToFront"}};

// Several kinds fall on one parameter here: Skill4 and CastStart act as an attack, and CastEnd
// acts as idle. Only CurrentAnimation still tells them apart.
constexpr Names MonsterParameters[] = {
    {IdleNormal, "idle"},     {Attack1, "attacking"}, {Run, "running"},
    {Skill1, "skill1"},       {Skill2, "skill2"},     {Skill3, "skill3"},
    {Skill4, "attacking"},    {Hit, "flinch"},        {Die, "dead"},
    {CastStart, "attacking"}, {CastEnd, "idle"},      {IsWalkToFront, "IsWalkToFront"}};

// The routines take a reference, because a body that is dressed again gets a new control.
engine::Routine TriggerLater(Ref<VornActorControl> control, AnimationType type, float seconds) {
  // Without an animator the routine ends at once instead of waiting for a trigger that could do
  // nothing.
  if (!control->Anim()) co_return;
  co_await engine::Seconds(seconds);
  // The control may be gone after the wait, so the reference is tested again before it is used.
  if (control) control->SetTrigger(type);
}

// The trigger goes first and the speed follows a tenth of a second later, so the start of the
// animation still runs at the old speed.
engine::Routine TriggerThenSetSpeed(Ref<VornActorControl> control, AnimationType type,
                                    float speed) {
  if (!control->Anim()) co_return;
  control->SetTrigger(type);
  co_await engine::Seconds(0.1);
  if (control) control->SetAnimationSpeed(speed);
}

}  // namespace

VornActorControl::VornActorControl(Ref<engine::Animator> anim, Ref<engine::AudioSource> audioSource,
                                   std::span<const Parameter> parameters)
    : m_Anim(anim), m_AudioSource(audioSource) {
  // The index is not checked here, so a table may not list a kind above IsWalkToFront, the last
  // slot of the array. Kinds that a table leaves out keep an empty slot.
  for (const auto& [type, name] : parameters) {
    m_AnimationKeyDict[std::size_t(type)] = engine::AnimatorKey(name).Hash;
  }
  // An actor may have no audio source. With one, its sounds go through the mixer group for sound
  // effects.
  if (audioSource) {
    audioSource->Output =
        framework::SoundManager::GetAudioMixerGroup(framework::SoundType::SoundEffect);
  }
}

VornActorCharacterControl::VornActorCharacterControl(Ref<engine::Animator> anim,
                                                     Ref<engine::AudioSource> audioSource)
    : VornActorControl(anim, audioSource, CharacterParameters) {}

VornActorMonsterControl::VornActorMonsterControl(Ref<engine::Animator> anim,
                                                 Ref<engine::AudioSource> audioSource)
    : VornActorControl(anim, audioSource, MonsterParameters) {}

std::optional<int32_t> VornActorControl::KeyOf(AnimationType animationType) const {
  // A kind beyond the last slot gives no key instead of reading past the array. A negative value
  // would become a huge index and fail the same test.
  const auto index = std::size_t(animationType);
  return index < m_AnimationKeyDict.size() ? m_AnimationKeyDict[index] : std::nullopt;
}

void VornActorControl::SetTrigger(AnimationType animationType) {
  if (!IsAnimated()) return;
  if (const auto key = KeyOf(animationType)) m_Anim->SetTrigger(*key);
  // Runs without a key too: a monster asked for Dive sets no parameter, yet Dive becomes its
  // current animation.
  CurrentAnimation = animationType;
}

void VornActorControl::ResetTrigger(AnimationType animationType) {
  if (!IsAnimated()) return;
  if (const auto key = KeyOf(animationType)) m_Anim->ResetTrigger(*key);
  // A reset also counts as a request, so a caller that resets one trigger and sets another must
  // set last to leave the right kind recorded.
  CurrentAnimation = animationType;
}

void VornActorControl::ResetAllTriggers() {
  if (!IsAnimated()) return;
  // Only triggers are reset. Flags such as running or lying down stay.
  for (const engine::AnimatorParameter& parameter : m_Anim->Parameters()) {
    if (parameter.Kind == engine::AnimatorParameterKind::Trigger)
      m_Anim->ResetTrigger(parameter.Hash);
  }
  CurrentAnimation = IdleNormal;
}

void VornActorControl::SetBoolean(AnimationType animationType, bool value) {
  if (!IsAnimated()) return;
  if (const auto key = KeyOf(animationType)) m_Anim->SetBool(*key, value);
  // Clearing a flag records idle: Run set to true gives Run, and Run set to false gives
  // IdleNormal, whatever other flags are still on.
  CurrentAnimation = value ? animationType : IdleNormal;
}

bool VornActorControl::GetBoolean(AnimationType animationType) const {
  // A kind without a parameter reads as false, just as a missing animator does.
  const auto key = KeyOf(animationType);
  return IsAnimated() && key && m_Anim->GetBool(*key);
}

void VornActorControl::SetFloat(engine::AnimatorKey key, float value) {
  if (IsAnimated()) m_Anim->SetFloat(key, value);
}

float VornActorControl::GetFloat(engine::AnimatorKey key) const {
  if (!IsAnimated()) return 0;
  return m_Anim->HasParameter(key) ? m_Anim->GetFloat(key) : 1;
}

void VornActorControl::SetAnimationSpeed(float speed) {
  if (IsAnimated()) m_Anim->Speed = speed;
}

void VornActorControl::Play(std::string_view animationName) {
  if (IsAnimated()) m_Anim->Play(animationName);
}

// VornActorMonster::Return takes the 0 as a sign that there is no clip to wait for.
float VornActorControl::GetCurrentAnimationLength() const {
  return IsAnimated() ? m_Anim->CurrentLength() : 0;
}

engine::Routine VornActorControl::DoSetTrigger(AnimationType animationType, float duration) {
  return TriggerLater(this, animationType, duration);
}

// The helper takes the kind before the speed, the reverse of the order here.
engine::Routine VornActorControl::DoSetAnimationSpeed(float speed, AnimationType key) {
  return TriggerThenSetSpeed(this, key, speed);
}

// Sounds need the animator too, because its object tells whether the body is active in the scene.
// Unlike IsAnimated, this does not ask for a controller.
bool VornActorControl::IsAudible() const {
  return m_AudioSource && m_Anim && m_Anim->GetObject().IsActiveInScene();
}

// Gives null without a sound object, without an entry for the kind, or when the entry has no clip,
// so callers can use the clip without another test.
const data::AnimationSound* VornActorControl::SoundOf(AnimationType animationType) const {
  const data::AnimationSound* sound =
      ActorSoundObject ? ActorSoundObject->GetAnimationSound(animationType) : nullptr;
  return sound && sound->AudioClip ? sound : nullptr;
}

void VornActorControl::PlayOneShot(const Shared<engine::AudioClip>& audioClip) {
  if (audioClip && IsAudible()) m_AudioSource->PlayOneShot(audioClip);
}

void VornActorControl::PlayOneShot(AnimationType animationType) {
  if (const data::AnimationSound* sound = SoundOf(animationType)) PlayOneShot(sound->AudioClip);
}

void VornActorControl::PlayAudio(const Shared<engine::AudioClip>& audioClip, bool isLoop) {
  if (!audioClip || !IsAudible()) return;
  // The clip is set only when it differs, but Play runs either way.
  if (m_AudioSource->Clip() != audioClip) m_AudioSource->SetClip(audioClip);
  m_AudioSource->Loop = isLoop;
  m_AudioSource->Play();
}

void VornActorControl::PlayAudio(AnimationType animationType) {
  const data::AnimationSound* sound = SoundOf(animationType);
  if (!sound) return;
  // A looping sound becomes the clip of the source, where StopAudio can end it. Others are played
  // as one-shots and do not replace that clip.
  sound->IsLoop ? PlayAudio(sound->AudioClip, true) : PlayOneShot(sound->AudioClip);
}

// Does not ask IsAudible, so a loop can still be stopped once the body is inactive.
void VornActorControl::StopAudio() {
  if (!m_AudioSource) return;
  m_AudioSource->Stop();
  m_AudioSource->SetClip(nullptr);
}

}  // namespace battle
