#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace battle {
class VornActorBase;
}

namespace ui::book {

// Shows a monster in the RawImage on the same object. The player can rotate it with the
// RotatableObject there. The monster is on a separate stage while the element is visible.
class MonsterPreview : public engine::Component {
 public:
  // Takes effect in the next frame. 0 shows nothing.
  void ShowMonster(int32_t monsterId) { m_MonsterId = monsterId; }

  void OnUpdate() override;
  void OnDisable() override { Clear(); }

  FIELDS(m_StageTemplate)

 private:
  void BuildStage();
  void SpawnDummyMonster();
  void Clear();

  // It must contain a camera, and an object "Monster" at the monster's position.
  engine::Ref<engine::Object> m_StageTemplate;
  engine::Ref<engine::Object> m_Stage;
  engine::Ref<battle::VornActorBase> m_ActorMonster;
  int32_t m_MonsterId = 0;
  int32_t m_ShownId = 0;
};

}  // namespace ui::book
