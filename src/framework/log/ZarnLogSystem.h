#pragma once

#include "framework/core/ZarnBaseSystem.h"
#include "framework/log/ZarnLogger.h"

namespace framework {

// Starts the configured loggers.
class ZarnLogSystem : public ZarnBaseSystem {
 public:
  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;
};

}  // namespace framework
