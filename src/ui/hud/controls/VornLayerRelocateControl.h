#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class EventTrigger;
class RectTransform;
struct PointerEvent;
}  // namespace engine

namespace ui {

// Lets the player move the movement stick within a circle. Positions are in units from the lower
// left corner of the screen.
class VornLayerRelocateControl : public framework::ZarnBaseDialog {
 public:
  engine::Callback<engine::Vector2> OnSetJoystickPosition;
  engine::Callback<> OnCancelSetJoystick;  // also called if nothing was moved

  // Call it whenever the screen is opened, with the place of the stick.
  void Init(engine::Vector2 position);
  bool IsClickableArea(engine::Vector2 position) const;

  void Confirm();
  void Cancel();

  void OnStart() override;

  FIELDS(BASE(ZarnBaseDialog), m_JoystickTransform, m_ClickableStickEventTrigger,
         m_ClickableAreaRect)
  OPERATIONS(&VornLayerRelocateControl::Confirm, &VornLayerRelocateControl::Cancel)

 private:
  void Place(engine::PointerEvent& event);

  engine::Ref<engine::RectTransform> m_JoystickTransform;
  engine::Ref<engine::EventTrigger> m_ClickableStickEventTrigger;
  engine::Ref<engine::RectTransform> m_ClickableAreaRect;
  engine::Vector2 m_SavePosition;
};

}  // namespace ui
