#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/math/Color.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/bars/SpriteBarUI.h"
#include "ui/widgets/bars/SpriteUI.h"
#include "ui/widgets/bars/TextUI.h"

namespace ui {

ENUM(BatteryLevel, int32_t, Low, Medium, High, Charge);
ENUM(ConnectionStatus, int32_t, Bad, Poor, Good);

ConnectionStatus RateLatency(float milliseconds);

// The battery; its sprites are in the order of the levels.
class BatteryUI : public SpriteBarUI {
 public:
  void UpdateBattery();
  // The level is from 0 to 1, or -1 if it is unknown.
  void Show(float level, bool isCharging);

  FIELDS(BASE(SpriteBarUI))
};

// The quality of the connection. Its sprites are in the order of the statuses.
class ConnectionUI : public SpriteUI {
 public:
  std::function<float()> PingFunction;  // in milliseconds

  void UpdateLatency();

  FIELDS(BASE(SpriteUI))
};

// The frame rate, in a warning colour below half of the target. It is only measured while it is
// visible.
class FrameRateUI : public TextUI {
 public:
  engine::Event<> OnUpdated;

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(BASE(TextUI), m_ColorStatus)

 private:
  void UpdateFps(int32_t fps);

  std::vector<engine::Color> m_ColorStatus{engine::Color::White,
                                           engine::Color::Red};  // normal, low
};

}  // namespace ui
