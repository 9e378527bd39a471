#pragma once

#include "battle/actors/BattleTypes.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
}
namespace framework {
class RotatableObject;
}
namespace net {
struct UserAppearance;
}

namespace ui {

// Shows a new piece of fashion, hair style or uniform on the player's character, which can be
// rotated. The character is on a separate stage with its own camera.
class VornLayerGetItem : public framework::ZarnBaseDialog {
 public:
  engine::Ref<engine::Label> TitleText;

  // For items that cannot be worn, the name is shown with the unchanged character.
  void SetDisplay(int32_t itemId, int32_t colorId);
  void OnShowCharacter(const engine::Shared<net::UserAppearance>& appearance);
  battle::CharacterRef Preview() const { return m_VornActor; }

  void OnEnable() override;
  void OnDisable() override;
  engine::Routine Release() override;

  FIELDS(BASE(ZarnBaseDialog), TitleText, m_StageTemplate, m_Turntable)
  OPERATIONS(&VornLayerGetItem::DialogHide)

 private:
  void ReturnPreview();

  engine::Ref<engine::Object> m_StageTemplate;
  engine::Ref<engine::Object> m_Stage;  // the character is at its origin
  engine::Ref<framework::RotatableObject> m_Turntable;
  battle::CharacterRef m_VornActor;
};

}  // namespace ui
