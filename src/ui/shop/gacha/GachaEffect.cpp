/*
 * Switches the parts of the capsule animation on and off: capsule, sky, numbered lights and
 * sounds. It keeps no order or timing of its own; the caller runs the steps and can read their
 * durations from AnimationTime. ResetEffect returns the visible parts to their start but leaves
 * the sound alone, which StopSFX ends.
 */
#include "ui/shop/gacha/GachaEffect.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Describe.h"
#include "ui/shop/gacha/GachaCameraManager.h"

namespace ui {

using engine::Object;
using engine::Ref;

REGISTER_CLASS(GachaEffect, "Zarn.Vorn.Gacha.GachaEffect");

namespace {

// A list of three accepts 0 to 2. The signed size keeps the comparison with an int free of
// conversions.
bool IsIn(const auto& list, int index) {
  return index >= 0 && index < std::ssize(list);
}

}  // namespace

void GachaEffect::SetPosition(Ref<Object> parent) {
  Object& effect = GetObject();
  // The parent comes first, because the local values after it are relative to the new parent.
  effect.SetParent(parent);
  effect.SetLocalPosition({});
  effect.SetLocalScale(engine::Vector3::One);
  effect.SetLocalRotation(engine::Quaternion::Identity);
  effect.SetActive(true);
}

void GachaEffect::ShowGachaBall(bool isOpen) {
  m_GachaBall->SetActive(true);
  m_GachaBall->GetComponent<engine::Animator>()->SetBool("IsOpen", isOpen);
}

void GachaEffect::HideGachaBall() {
  m_GachaBall->SetActive(false);
}
void GachaEffect::ShowGalaxyLoop() {
  ShowSky(true);
}
void GachaEffect::HideGalaxyLoop() {
  ShowSky(false);
}

// Each sky fills the screen, so only one of them is drawn.
void GachaEffect::ShowSky(bool isNight) {
  m_GalaxyLoop->SetActive(isNight);
  m_Evening->SetActive(!isNight);
}

void GachaEffect::PlayVFX(int index) {
  if (IsIn(m_VFXList, index)) m_VFXList[index]->SetActive(true);
}

void GachaEffect::StopVFX(int index) {
  if (IsIn(m_VFXList, index)) m_VFXList[index]->SetActive(false);
}

void GachaEffect::StopVFXAll() {
  for (const Ref<Object>& effect : m_VFXList) effect->SetActive(false);
}

void GachaEffect::ResetEffect() {
  m_GachaCameraManager->Stop();
  StopVFXAll();
  HideGachaBall();
  // This also brings the evening sky back, since one of the two skies is shown at a time.
  HideGalaxyLoop();
}

void GachaEffect::PlaySFX(int index) {
  if (IsIn(m_SFXList, index)) m_AudioSource->PlayOneShot(m_SFXList[index]);
}

void GachaEffect::PlaySFXLoop(int index) {
  if (!IsIn(m_SFXList, index)) return;
  // Clip and loop flag are set before Play, so that the sound starts with both.
  m_AudioSource->SetClip(m_SFXList[index]);
  m_AudioSource->Loop = true;
  m_AudioSource->Play();
}

void GachaEffect::StopSFX() {
  m_AudioSource->Stop();
  // Clears what PlaySFXLoop set, so that the looping doesn't carry over to later use of the
  // source.
  m_AudioSource->Loop = false;
}

}  // namespace ui
