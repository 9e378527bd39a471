/*
 * Feeds three small status displays. Battery and ping are read when their update methods are
 * called, while the frame rate arrives through an event that is subscribed to only between
 * OnEnable and OnDisable. Sprites are picked by the number of an enum value, so the enum order
 * must match the sprite order.
 */
#include "ui/hud/notices/DeviceStatusUI.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/debug/FPS.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(BatteryUI, "Zarn.Vorn.Widget.BatteryUI");
REGISTER_CLASS(ConnectionUI, "Zarn.Vorn.Widget.ConnectionUI");
REGISTER_CLASS(FrameRateUI, "Zarn.Vorn.Widget.FrameRateUI");

namespace {

constexpr float GOOD_PING = 30;
constexpr float POOR_PING = 50;

}  // namespace

// Both limits belong to the worse side: 29.9 is Good, 30 is Poor and 50 is Bad.
ConnectionStatus RateLatency(float milliseconds) {
  if (milliseconds < GOOD_PING) return ConnectionStatus::Good;
  return milliseconds < POOR_PING ? ConnectionStatus::Poor : ConnectionStatus::Bad;
}

void BatteryUI::UpdateBattery() {
  const float level = engine::Device::BatteryLevel();
  // A desktop computer without a battery shows no battery symbol.
  SetActiveUI(level >= 0 || engine::Device::Form() == engine::FormFactor::Handheld);
  Show(level, engine::Device::IsCharging());
}

void BatteryUI::Show(float level, bool isCharging) {
  using enum BatteryLevel;
  // Charging wins over any level. Otherwise 0.10 is Low, 0.20 is Medium and 0.21 is High.
  SetCurrentType(uint8_t(isCharging      ? Charge
                         : level < 0.11f ? Low
                         : level < 0.21f ? Medium
                                         : High));
  // The bar moves in coarse steps at the bottom: 0.10 is drawn as 0.15, and 0.20 as 0.3. An
  // unknown level leaves the bar as it was.
  if (level >= 0) SetCurrent(level < 0.15f ? 0.15f : std::max(level, 0.3f));
}

void ConnectionUI::UpdateLatency() {
  if (PingFunction) SetSprite(uint8_t(RateLatency(PingFunction())));
}

void FrameRateUI::OnEnable() {
  framework::FPS::I().OnFpsUpdate.Add(this, &FrameRateUI::UpdateFps);
}

void FrameRateUI::OnDisable() {
  const auto counter = framework::FPS::Existing();
  if (counter) counter->OnFpsUpdate.Remove(this, &FrameRateUI::UpdateFps);
}

void FrameRateUI::UpdateFps(int32_t fps) {
  // With a target of 60, 29 takes the second colour and 30 the first. The list needs both entries,
  // or at() throws.
  SetColor(m_ColorStatus.at(fps < engine::Application::Current().TargetFrameRate() / 2 ? 1 : 0));
  SetText(Format("FPS {0}", fps));
  OnUpdated();
}

}  // namespace ui
