#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "presentation/overhead/numbers/FloatingObject.h"

namespace battle {
struct StatusText;
}

namespace presentation {

// A short text with an arrow that moves up or down above an actor and fades out.
class StatusEffectFeedbackUIObject : public FloatingObject {
 public:
  static constexpr float RisingSeconds = 0.5f;  // after this time the next text may start
  static constexpr float LeavingSeconds = 0.25f;

  // If the target is destroyed, the text keeps its position.
  void SetTarget(engine::Ref<engine::Object> target) { m_Target = target; }
  // Starts the movement. A colour of all zeros means white.
  void SetValue(const battle::StatusText& status);

  void OnUpdate() override;
  void OnLateUpdate() override;

  engine::Ref<engine::Label> StatusText;
  engine::Ref<engine::Image> ArrowImage;
  engine::Ref<engine::RectTransform> Content;
  FIELDS(StatusText, ArrowImage, Content)

 private:
  void Show();

  engine::Ref<engine::Object> m_Target;
  bool m_IsIncrease = true;
  float m_Timer = 0;
};

}  // namespace presentation
