/*
 * Keeps the last health ratio and knock-down state, and applies both to animation and sound on
 * each change and when enabled.
 */
#include "ui/hud/notices/VornLayerBloodScreen.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerBloodScreen, "Zarn.Vorn.Layer.BattleGround.VornLayerBloodScreen");

void VornLayerBloodScreen::OnUpdateHp(float ratio) {
  m_CurrentHp = ratio;
  Show();
}

void VornLayerBloodScreen::OnUpdateIncapacitated(battle::ActorRef, bool isIncapacitated) {
  m_IsIncapacitated = isIncapacitated;
  Show();
}

void VornLayerBloodScreen::Show() {
  Animator->SetBool("isLowHP", IsLow());
  if (!IsLow()) {
    m_AudioSource->Stop();
  } else if (!m_AudioSource->IsPlaying()) {
    // Started only when silent, so that frequent health updates do not restart the sound.
    m_AudioSource->Play();
  }
}

}  // namespace ui
