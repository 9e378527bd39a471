/*
 * Loads the two figures and the mascot, and moves them as the player switches gender or drags.
 * Select makes one figure the current one, sends it to the front and puts the mascot beside the
 * boy or, after a delay, on the girl's arm. OnUpdate then sets the current figure's angle in each
 * frame from the drag and the sway. ReturnBodies has to be called at the end to give the figures
 * back.
 */
#include "boot/creation/CreationStage.h"

#include <cmath>

#include "battle/actors/VornActorMonster.h"
#include "battle/actors/VornActorSystem.h"
#include "engine/core/Time.h"
#include "engine/device/Window.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "framework/core/ZarnFramework.h"
#include "presentation/actors/ActorView.h"
#include "presentation/actors/VornActorAnimation.h"

namespace boot {

using battle::ActorRef;
using data::AnimationType;
using engine::Vector3;
using net::CharacterGender;

REGISTER_CLASS(CreationStage, "Zarn.Vorn.Controller.CreationStage");

namespace {

constexpr float PreviewScale = 1.2f;
constexpr float FacingCamera = 180;
constexpr float HandDelay = 3;
// A drag of 10 millimetres turns the figure by 23 degrees.
constexpr float DegreesPerMillimetre = 2.3f;
constexpr float SwayDegrees = 24;

battle::VornActorSystem& Actors() {
  return *framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

void Present(ActorRef actor) {
  engine::Object& object = actor->GetObject();
  object.SetLocalScale(Vector3::One * PreviewScale);
  object.SetPosition({});
  object.SetEulerAngles({0, FacingCamera, 0});
  actor->SetActive(true);
}

// The shadow is hidden, because these animations move the figure away from it.
void Animate(ActorRef actor, engine::Shared<engine::AnimatorController> controller) {
  actor->GetActorScript<presentation::ActorView>()->Animate(std::move(controller));
  const auto body = actor->GetObject().GetComponentInChildren<presentation::VornActorAnimation>();
  if (body) body->CastShadows(false);
}

// A figure that could not be loaded is null and is passed over.
void SetInFront(const ActorRef& actor, bool isInFront) {
  if (actor) actor->AC->SetBoolean(AnimationType::IsWalkToFront, isInFront);
}

}  // namespace

ActorRef& CreationStage::ActorOf(CharacterGender gender) {
  return gender == CharacterGender::Male ? m_MaleActor : m_FemaleActor;
}

// The controller is captured by value, so the OnBaked callback does not need this stage. The loop
// at the end asks the actor system as a whole whether it is still loading.
engine::Routine CreationStage::BuildCharacter(CharacterGender gender) {
  const auto controller =
      gender == CharacterGender::Male ? m_DefaultMaleAnimator : m_DefaultFemaleAnimator;
  ActorOf(gender) = Actors().LoadActorFromAsset(
      m_DefaultCharacter,
      {.Group = int32_t(gender),
       .GenderId = uint8_t(gender),
       .IsHideWeapon = true,
       .OnLoaded = Present,
       .OnBaked = [controller](ActorRef actor) { Animate(actor, controller); }});
  while (Actors().IsLoading()) co_await engine::NextFrame();
}

void CreationStage::BuildTumbet() {
  m_Tumbet = Actors().LoadActorFromAsset(m_DefaultTumbet, {.OnLoaded = Present});
  if (!m_Tumbet) return;
  Animate(m_Tumbet, m_DefaultTumbetAnimator);
  // Remembered before the mascot first moves to the hand, so that PutTumbetDown can restore it.
  m_TumbetParent = m_Tumbet->GetObject().Parent();
}

void CreationStage::Select(CharacterGender gender) {
  // OnUpdate turns just the selected figure, so the previous one would otherwise stay at its last
  // angle.
  if (m_SelectedActor) m_SelectedActor->GetObject().SetEulerAngles({0, FacingCamera, 0});
  m_SelectedActor = ActorOf(gender);
  m_DraggedDegrees = m_SelectedFor = 0;
  const bool isMale = gender == CharacterGender::Male;
  SetInFront(m_MaleActor, isMale);
  SetInFront(m_FemaleActor, !isMale);
  SetInFront(m_Tumbet, isMale);
  // Also stops the routine of an earlier choice. It has to run before the next line, or it would
  // cancel the routine started there.
  PutTumbetDown();
  if (!isMale) m_HandRoutine = CallAfter(HandDelay, [this] { PutTumbetOnHand(); });
}

void CreationStage::PutTumbetOnHand() {
  const auto hand =
      m_FemaleActor ? m_FemaleActor->GetCacheAttachTransform("L_Weapon_Skt") : nullptr;
  if (!hand || !m_Tumbet) return;
  engine::Object& tumbet = m_Tumbet->GetObject();
  // The offsets below are local to this parent, so the parent has to be set first.
  tumbet.SetParent(hand->Parent());
  tumbet.SetLocalPosition(m_OnHandPosition);
  tumbet.SetLocalEulerAngles(m_OnHandRotation);
}

void CreationStage::PutTumbetDown() {
  m_HandRoutine.Stop();
  if (!m_Tumbet) return;
  engine::Object& tumbet = m_Tumbet->GetObject();
  tumbet.SetParent(m_TumbetParent);
  tumbet.SetPosition(m_OffHandPosition);
  tumbet.SetEulerAngles(m_OffHandRotation);
}

void CreationStage::SetHairStyle(CharacterGender gender, int32_t hairId) {
  if (const ActorRef& actor = ActorOf(gender)) Actors().Editor().SetHairStyle(*actor, hairId);
}

void CreationStage::ReturnBodies() {
  // Takes the mascot off the girl's arm before either is returned, and stops a routine that might
  // still put it there.
  PutTumbetDown();
  m_SelectedActor = nullptr;
  if (const ActorRef tumbet = std::exchange(m_Tumbet, nullptr))
    tumbet->AsMonster()->Return(false, 0);
  for (ActorRef* actor : {&m_MaleActor, &m_FemaleActor}) {
    // The exchange empties the member first, so a second call finds nothing to return.
    if (*actor) Actors().ReturnShapeToPool(std::exchange(*actor, nullptr));
  }
}

void CreationStage::OnDrag(engine::PointerEvent& event) {
  // Working in millimetres makes the same finger movement turn the figure equally on screens of
  // different density. At 10 pixels per millimetre, 100 pixels to the right give 10 millimetres
  // and so -23 degrees.
  m_DraggedDegrees -=
      event.Delta.x / engine::Window::Current().PixelsPerMillimetre() * DegreesPerMillimetre;
}

void CreationStage::OnUpdate() {
  if (!m_SelectedActor) return;
  constexpr float walkingSeconds = 1;
  m_SelectedFor += engine::Time::Delta();
  // The sine stays at 0 for the first second, while the figure walks. The sway then starts
  // smoothly and first reaches 24 degrees after about 2.6 seconds.
  const float sway = SwayDegrees * std::sin(std::max(0.0f, m_SelectedFor - walkingSeconds));
  m_SelectedActor->GetObject().SetEulerAngles({0, FacingCamera + m_DraggedDegrees + sway, 0});
}

}  // namespace boot
