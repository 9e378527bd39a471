#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Fields.h"

namespace engine {
class RectTransform;
}

namespace ui {

// Slides a panel between the placements of two marker rectangles.
class PanelTweener : public engine::Component {
 public:
  engine::Ref<engine::RectTransform> MainPanel;
  engine::Ref<engine::RectTransform> StartPoint;
  engine::Ref<engine::RectTransform> EndPoint;
  float TweenTime = 0.5F;
  engine::BoundEvent<> OnTweenEvent;  // Raised after every step of a slide.
  FIELDS(MainPanel, StartPoint, EndPoint, TweenTime, OnTweenEvent)

  // Also puts it at the start point.
  void SetMainPanel(engine::Ref<engine::RectTransform> panel);
  // A slide always sets out from the other marker. An inactive panel jumps and ends at once.
  void ToStartPoint(engine::Callback<> startCallback = nullptr,
                    engine::Callback<> endCallback = nullptr);
  void ToEndPoint(engine::Callback<> startCallback = nullptr,
                  engine::Callback<> endCallback = nullptr);
  void ForceToStartPoint(engine::Callback<> endCallback = nullptr) { Arrive(0, endCallback); }
  void ForceToEndPoint(engine::Callback<> endCallback = nullptr) { Arrive(1, endCallback); }

  // Takes up the slide that was under way when the object was switched off.
  void OnEnable() override;

 private:
  // Places run from 0 at the start point to 1 at the end point.
  void SlideTo(float place, engine::Callback<> endCallback);
  engine::Routine Slide(float place, engine::Callback<> endCallback);
  void Arrive(float place, engine::Callback<> endCallback);
  void PutAt(float place);

  engine::Callback<> m_PendingSlide;
};

}  // namespace ui
