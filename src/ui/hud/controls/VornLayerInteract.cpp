/*
 * Offers the rescue button while a rescue is possible and times the interactions of the local
 * character. A tap lets RescueNearest choose a target and report it through OnStartRescue.
 * StartInteract then plays an animation and, for the local character, starts the routine
 * CountDown. When the time is up, the routine reports the stored target, but the display stays
 * until Interrupt or the disabling of the screen reaches EndCountDown.
 */
#include "ui/hud/controls/VornLayerInteract.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using engine::NextFrame;
using engine::Routine;
using engine::Time;
using engine::ToText;
using engine::Vector3;

REGISTER_CLASS(VornLayerInteract, "Zarn.Vorn.Layer.BattleGround.VornLayerInteract");

void VornLayerInteract::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_Cache = data::UserCache();
  m_InteractivePureBtn->SetOnPointerUp({this, &VornLayerInteract::RescueNearest});
}

bool VornLayerInteract::RescueCondition() const {
  if (!m_Cache || m_Cache->ActorOnIncapacitatedList.empty()) return false;
  const battle::CharacterRef own = battle::LocalCharacter();
  return own && own->IsReady();
}

bool VornLayerInteract::DownCondition() const {
  const battle::CharacterRef own = battle::LocalCharacter();
  return own && own->GetIsIncapacitated();
}

bool VornLayerInteract::HasJustEnded() const {
  return m_EndedIn == Time::Frame();
}

void VornLayerInteract::OnUpdate() {
  SetShown(m_InteractivePureBtn, RescueCondition() && !DownCondition());
}

void VornLayerInteract::RescueNearest() {
  auto& fallen = m_Cache->ActorOnIncapacitatedList;
  // References that have become empty must go first. RescueCondition then sees whether a live
  // actor is left, which matters because the minimum of an empty range is undefined.
  std::erase_if(fallen, [](const auto& actor) { return !actor; });
  if (!RescueCondition()) return;
  const Vector3 own = battle::LocalCharacter()->Position();
  const auto nearest = std::ranges::min(fallen, {}, [&](const auto& actor) {
    return (actor->GetObject().Position() - own).LengthSquared();
  });
  m_TargetActor = nearest.As<battle::VornActorCharacter>();
  OnStartRescue(m_TargetActor);
}

void VornLayerInteract::StartInteract(battle::ActorRef actor, float time,
                                      data::AnimationType animationType) {
  if (!actor) return;
  m_AnimationType = animationType;
  actor->AC->SetTrigger(animationType);
  if (!battle::IsLocalCharacter(*actor) || !GetObject().IsActiveInScene()) return;
  // A countdown still running would go on writing the same time, text and image as the new one.
  m_Task.Stop();
  m_Task = StartRoutine(CountDown(time));
}

void VornLayerInteract::Interrupt(battle::ActorRef actor, bool isOwn) {
  if (actor) {
    actor->AC->ResetTrigger(m_AnimationType);
    actor->AC->SetTrigger(data::AnimationType::LoopEnd);
  }
  m_AnimationType = data::AnimationType::None;
  if (isOwn) EndCountDown();
}

Routine VornLayerInteract::CountDown(float time) {
  m_CountDownRoot->SetActive(true);
  m_InteractivePureBtn->SetInteractable(false);
  // The text and the image are written before the test, so the last state shown is 0.0s. A time of
  // zero finishes without waiting for a frame.
  for (m_SecondsLeft = time;; m_SecondsLeft = std::max(m_SecondsLeft - Time::Delta(), 0.0f)) {
    m_Time->Text = ToText(m_SecondsLeft, "n1") + "s";
    // The share of the time that is left: 3 of 4 seconds fill 0.75 of the image.
    m_CountDownImage->SetFillAmount(engine::InverseLerp(0, time, m_SecondsLeft));
    if (!(m_SecondsLeft > 0)) break;
    co_await NextFrame();
  }
  OnFinishRescue(m_TargetActor);
}

void VornLayerInteract::EndCountDown() {
  // IsCounting reads the active state of the root, so this must come before the root is hidden.
  // OnEnd is called even if nothing was counted.
  if (IsCounting()) m_EndedIn = Time::Frame();
  m_Task.Stop();
  m_CountDownRoot->SetActive(false);
  m_InteractivePureBtn->SetInteractable(true);
  OnEnd();
}

}  // namespace ui
