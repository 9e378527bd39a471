#pragma once

#include <optional>

#include "battle/client/aiming/Aim.h"
#include "engine/graphics/MeshRenderer.h"
#include "presentation/indicators/CombatConfig.h"

namespace battle::client {
class SkillAiming;
}

namespace presentation {

// Draws on the floor how far the aimed skill reaches and what it will hit. A mesh is only created
// again when its shape changes.
class SkillIndicatorSystem : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void OnLateUpdate() override;

 private:
  engine::Ref<engine::MeshRenderer> MakeRenderer(const std::string& name, int sortingOrder);
  void DrawSkillAreaRange(float distance);
  void DrawSkillAreaOfEffect(const battle::client::SkillIndicatorData& area);
  void DrawCancelSkillAreaOfEffect(bool isCancelling);

  engine::Ref<battle::client::SkillAiming> m_Aiming;
  engine::Shared<CombatConfig> m_CombatConfig;
  engine::Ref<engine::MeshRenderer> m_SkillRangeRenderer;
  engine::Ref<engine::MeshRenderer> m_SkillAoELineRenderer;
  // The values that the meshes and materials show now.
  float m_CurrentDistance = 0;
  std::optional<battle::client::SkillIndicatorData> m_CurrentSkillIndicatorData;
  std::optional<bool> m_IsOnSkilCancelling;
};

}  // namespace presentation
