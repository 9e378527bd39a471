#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Fields.h"

namespace engine {
class RectTransform;
}

namespace ui {

// Moves a panel between the positions of two marker rectangles.
class PanelTweener : public engine::Component {
 public:
  engine::Ref<engine::RectTransform> MainPanel;
  engine::Ref<engine::RectTransform> StartPoint;
  engine::Ref<engine::RectTransform> EndPoint;
  float TweenTime = 0.5F;
  engine::BoundEvent<> OnTweenEvent;  // raised after every step of a movement
  FIELDS(MainPanel, StartPoint, EndPoint, TweenTime, OnTweenEvent)

  // Also moves the panel to the start point.
  void SetMainPanel(engine::Ref<engine::RectTransform> panel);
  // A movement always starts at the other marker. If the panel is inactive, it is moved at once.
  void ToStartPoint(engine::Callback<> startCallback = nullptr,
                    engine::Callback<> endCallback = nullptr);
  void ToEndPoint(engine::Callback<> startCallback = nullptr,
                  engine::Callback<> endCallback = nullptr);
  void ForceToStartPoint(engine::Callback<> endCallback = nullptr) { Arrive(0, endCallback); }
  void ForceToEndPoint(engine::Callback<> endCallback = nullptr) { Arrive(1, endCallback); }

  // Continues a movement that was interrupted when the object became inactive.
  void OnEnable() override;

 private:
  // 0 is the start point and 1 the end point.
  void SlideTo(float place, engine::Callback<> endCallback);
  engine::Routine Slide(float place, engine::Callback<> endCallback);
  void Arrive(float place, engine::Callback<> endCallback);
  void PutAt(float place);

  engine::Callback<> m_PendingSlide;
};

}  // namespace ui
