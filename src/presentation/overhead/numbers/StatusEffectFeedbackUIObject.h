#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "presentation/overhead/numbers/FloatingObject.h"

namespace presentation {

// A short text with an arrow that rises or sinks over an actor and fades.
class StatusEffectFeedbackUIObject : public FloatingObject {
 public:
  static constexpr float RisingSeconds = 0.5f;  // Then the next text may start.
  static constexpr float LeavingSeconds = 0.25f;

  // Without the object it stays where it was.
  void SetTarget(engine::Ref<engine::Object> target) { m_Target = target; }
  // Starts it. A colour of all zeros means white.
  void SetValue(std::string_view status, const engine::Color& color, bool isIncrease,
                bool isShowArrow);

  void OnUpdate() override;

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
