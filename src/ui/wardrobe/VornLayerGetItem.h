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

// Shows a new piece of fashion, hair style or uniform on the player's character, which a finger can
// turn. The character stands on a stage with a camera of its own, away from the hall.
class VornLayerGetItem : public framework::ZarnBaseDialog {
 public:
  engine::Ref<engine::Label> TitleText;

  // What cannot be worn is named over the plain character.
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
  engine::Ref<engine::Object> m_Stage;  // the character stands at its origin
  engine::Ref<framework::RotatableObject> m_Turntable;
  battle::CharacterRef m_VornActor;
};

}  // namespace ui
