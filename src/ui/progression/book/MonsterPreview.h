#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace battle {
class VornActorBase;
}

namespace ui::book {

// Shows a monster in the RawImage beside it, and lets a finger turn it through the RotatableObject
// there. The monster stands on a stage of its own for as long as the element is shown.
class MonsterPreview : public engine::Component {
 public:
  // From the next frame on. 0 leaves the stage empty.
  void ShowMonster(int32_t monsterId) { m_MonsterId = monsterId; }

  void OnUpdate() override;
  void OnDisable() override { Clear(); }

  FIELDS(m_StageTemplate)

 private:
  void BuildStage();
  void SpawnDummyMonster();
  void Clear();

  // With a camera, and an object "Monster" where it stands.
  engine::Ref<engine::Object> m_StageTemplate;
  engine::Ref<engine::Object> m_Stage;
  engine::Ref<battle::VornActorBase> m_ActorMonster;
  int32_t m_MonsterId = 0;
  int32_t m_ShownId = 0;
};

}  // namespace ui::book
