/*
 * Colours the latency icon each time the frame rate text reports an update, so it needs no timer
 * of its own.
 */
#include "ui/hud/notices/VornLayerSystemStatus.h"

#include <array>

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "ui/hud/notices/DeviceStatusUI.h"

namespace ui {

REGISTER_CLASS(VornLayerSystemStatus, "Zarn.Vorn.Layer.Common.VornLayerSystemStatus");

void VornLayerSystemStatus::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_FpsText->OnUpdated.Add(this, &VornLayerSystemStatus::UpdateLatency);
}

void VornLayerSystemStatus::UpdateLatency() {
  if (!m_PingFunction) return;
  // The order must match the numeric values of RateLatency's result, which serves as the index.
  const std::array colors{m_BadConnectivityColor, m_OkConnectivityColor, m_GoodConnectivityColor};
  m_LatencyIcon->Color = colors[std::size_t(RateLatency(m_PingFunction()))];
}

}  // namespace ui
