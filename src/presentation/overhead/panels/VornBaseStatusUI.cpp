#include "presentation/overhead/panels/VornBaseStatusUI.h"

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
  const engine::Vector2 position = OverlayPosition(camera, head, *m_TargetCanvas);
  if (position != m_StatusRect->AnchoredPosition()) m_StatusRect->SetAnchoredPosition(position);
}

void VornBaseStatusUI::Clear() {
  m_Actor = nullptr;
  m_TargetCanvas = nullptr;
}

}  // namespace presentation
