/*
 * Places a panel over an actor's head on the overlay canvas. Init binds the actor and measures its
 * height, RepositionUI projects the head through the camera, and SetLift adds the vertical offset
 * and moves the rectangle.
 */
#include "presentation/overhead/panels/VornBaseStatusUI.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/OverlayPosition.h"

namespace presentation {

REGISTER_CLASS(VornBaseStatusUI, "Zarn.Vorn.Actor.VornBaseStatusUI");

void VornBaseStatusUI::Init(battle::VornActorBase& actor,
                            engine::Ref<engine::RectTransform> targetCanvas) {
  m_Actor = &actor;
  m_TargetCanvas = targetCanvas;
  m_StatusRect = &engine::RectOf(GetObject());
  // Comes last because the overrides already use the actor.
  SetupStatusUI();
}

void VornBaseStatusUI::SetupStatusUI() {
  constexpr float heightWithoutBody = 0.7f;
  const auto capsule = m_Actor->GetActorScript<engine::CapsuleCollider>();
  m_ActorHeight = capsule ? capsule->Height() : heightWithoutBody;
}

void VornBaseStatusUI::RepositionUI(const engine::Camera& camera) {
  if (!m_Actor) return;
  const engine::Vector3 head = m_Actor->Position() + engine::Vector3::Up * m_ActorHeight;
  m_Place = OverlayPosition(camera, head, *m_TargetCanvas);
  // Applies the existing lift to the new place, so a moving actor's panel keeps its distance from
  // the one below.
  SetLift(m_Lift);
}

engine::Vector2 VornBaseStatusUI::Room() const {
  constexpr float nameHeight = 16;
  const engine::Vector2 bar = m_StatusRect->Size();
  // The wider of bar and name counts: a bar of 100 by 12 with a name 130 wide needs 130 by 28.
  return {std::max(bar.x, m_ActorName->PreferredWidth()), bar.y + nameHeight};
}

void VornBaseStatusUI::SetLift(float lift) {
  m_Lift = lift;
  const engine::Vector2 position = m_Place + engine::Vector2(0, lift);
  if (position != m_StatusRect->AnchoredPosition()) m_StatusRect->SetAnchoredPosition(position);
}

void VornBaseStatusUI::Clear() {
  m_Actor = nullptr;
  m_TargetCanvas = nullptr;
  // The next actor's panel must not start with this one's lift.
  m_Lift = 0;
}

}  // namespace presentation
