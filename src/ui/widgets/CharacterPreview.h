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

// Shows a character in the RawImage on the same object. The player can rotate it with the
// RotatableObject there. Body and camera are on a separate stage while the element is visible.
class CharacterPreview : public engine::Component {
 public:
  static constexpr int32_t CHARACTER_MODEL_ID = -505;  // not the id of any player

  // A new load with the same key cancels the previous one.
  int32_t LoadKey = CHARACTER_MODEL_ID;

  // Replaces the present body. Without an appearance, nothing is shown.
  void CreateCharacter(uint8_t gender, const engine::Shared<net::UserAppearance>& appearance);
  // How far a body that faces the player turns, in degrees, to show what it wears there.
  static float TurnFor(net::EquipmentSubType part);
  // Turns the character round if the part is worn on its back.
  void ShowPart(net::EquipmentSubType part);

  void OnDisable() override { Clear(); }

  FIELDS(LoadKey, m_StageTemplate)

 private:
  void BuildStage();
  void DisplayPreviewCharacter(engine::Ref<battle::VornActorBase> actor);
  void Clear();

  // It must contain a camera, and an object "Character" at the position of the body.
  engine::Ref<engine::Object> m_StageTemplate;
  engine::Ref<engine::Object> m_Stage;
  engine::Ref<battle::VornActorBase> m_Actor;
  engine::Vector3 m_CachedScale;
};

}  // namespace ui
