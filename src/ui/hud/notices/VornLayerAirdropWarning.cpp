/*
 * Runs the airdrop countdown. m_EndTime is both the deadline and the sign that a countdown is
 * running: SetAirdropTime sets it, and OnUpdate rewrites the text until it clears it and fades
 * out.
 */
#include "ui/hud/notices/VornLayerAirdropWarning.h"

#include <algorithm>
#include <utility>

#include "data/localize/LocalizeSystem.h"
#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "framework/sound/VornSoundObject.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::Time;

REGISTER_CLASS(VornLayerAirdropWarning, "Zarn.Vorn.Layer.BattleGround.VornLayerAirdropWarning");

void VornLayerAirdropWarning::SetAirdropTime(float duration) {
  // Must be asked before m_EndTime is set, so that a replaced countdown does not fade in again.
  if (!IsShowing()) {
    SetShown(AirdropAnimator, true);
    AirdropAnimator->Play("FadeIn");
  }
  m_EndTime = Time::Now() + duration;
  OnUpdate();
  if (Time::Now() < m_AnnounceEndTime) return;
  VoiceAnnouncementManager& announcer = VoiceAnnouncementManager::I();
  announcer.Play(framework::UniversalSoundName::AirdropSpawn);
  // Without a clip the length is -1, so this time is already past and the next call tries again.
  m_AnnounceEndTime =
      Time::Now() + announcer.GetLengthOfSound(framework::UniversalSoundName::AirdropSpawn);
}

void VornLayerAirdropWarning::OnEnable() {
  SetShown(AirdropAnimator, IsShowing());
}

void VornLayerAirdropWarning::OnUpdate() {
  if (!IsShowing()) return;
  const double left = *m_EndTime - Time::Now();
  // Written this way so that NaN also ends the countdown.
  if (!(left > 0)) {
    m_EndTime.reset();
    return AirdropAnimator->Play("FadeOut");
  }
  // The cap keeps the conversion to int in range. 125.7 seconds become 125, shown as 2 minutes and
  // 5 seconds.
  const int seconds = int(std::min(left, 1e6));
  if (std::exchange(m_ShownSeconds, seconds) == seconds) return;
  AirdropText->Text = Format("{0} <color=\"#fef500\">{1:00} : {2:00}</color>",
                             data::LocalizeSystem::Get("AIRDROP_IN"), seconds / 60, seconds % 60);
}

}  // namespace ui
