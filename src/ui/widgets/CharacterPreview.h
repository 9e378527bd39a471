#pragma once

#include <cstdint>

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace battle {
class VornActorBase;
}
namespace net {
struct UserAppearance;
}

namespace ui {

// Shows a student in the RawImage beside it, and lets a finger turn the body through the
// RotatableObject there. Body and camera stand on a stage far from the room, for as long as the
// element is shown.
class CharacterPreview : public engine::Component {
 public:
  static constexpr int32_t CHARACTER_MODEL_ID = -505;  // no player's id

  // A newer load under the same key ends one that is still under way.
  int32_t LoadKey = CHARACTER_MODEL_ID;

  // Replaces the body that is shown. Without an appearance the stage is empty.
  void CreateCharacter(uint8_t gender, const engine::Shared<net::UserAppearance>& appearance);
  // How far a body that faces the player turns, in degrees, to show what it wears there.
  static float TurnFor(net::EquipmentSubType part);
  // Turns the body round if this part is worn behind it.
  void ShowPart(net::EquipmentSubType part);

  void OnDisable() override { Clear(); }

  FIELDS(LoadKey, m_StageTemplate)

 private:
  void BuildStage();
  void DisplayPreviewCharacter(engine::Ref<battle::VornActorBase> actor);
  void Clear();

  // With a camera, and an object "Character" where the body stands.
  engine::Ref<engine::Object> m_StageTemplate;
  engine::Ref<engine::Object> m_Stage;
  engine::Ref<battle::VornActorBase> m_Actor;
  engine::Vector3 m_CachedScale;
};

}  // namespace ui
