#pragma once

#include "framework/core/ZarnBaseSystem.h"

namespace presentation {

// The service that lets a client show skills, statuses and map areas. It does nothing on the
// server.
class BattleEffectSystem : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
};

}  // namespace presentation
