#pragma once

#include <functional>
#include <utility>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
}  // namespace engine

namespace ui {

class FrameRateUI;

// The frame rate in the hall, and a dot whose colour shows the latency.
class VornLayerSystemStatus : public framework::ZarnBaseDialog {
 public:
  // In milliseconds.
  void SetLatencyFunction(std::function<float()> function) { m_PingFunction = std::move(function); }

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_LatencyIcon, m_FpsText, m_GoodConnectivityColor,
         m_OkConnectivityColor, m_BadConnectivityColor)

 private:
  void UpdateLatency();

  engine::Ref<engine::Image> m_LatencyIcon;
  engine::Ref<FrameRateUI> m_FpsText;
  engine::Color m_GoodConnectivityColor = engine::Color::Green;
  engine::Color m_OkConnectivityColor = engine::Color::Yellow;
  engine::Color m_BadConnectivityColor = engine::Color::Red;
  std::function<float()> m_PingFunction;
};

}  // namespace ui
