/*
 * Copies a camera's forward direction to the label in each fixed step; the base class looks for a
 * camera only while it has none.
 */
#include "presentation/overhead/WorldSpaceBillboardUI.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(WorldSpaceBillboardUI, "Zarn.Vorn.Layer.Common.WorldSpaceBillboardUI");
REGISTER_CLASS(UICharacterStatus, "Zarn.Vorn.Actor.UICharacterStatus");

void WorldSpaceBillboardUI::OnFixedStep() {
  if (!m_Camera) m_Camera = engine::Camera::Main();
  if (m_Camera) GetObject().SetForward(m_Camera->GetObject().Forward());
}

void UICharacterStatus::OnFixedStep() {
  // Forgetting the camera makes the base look up the main one again.
  m_Camera = nullptr;
  WorldSpaceBillboardUI::OnFixedStep();
}

}  // namespace presentation
