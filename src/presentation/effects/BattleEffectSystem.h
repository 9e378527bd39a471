#pragma once

#include "framework/core/ZarnBaseSystem.h"

namespace presentation {

// The service that shows skills, statuses and map areas on a client. It does nothing on the server.
class BattleEffectSystem : public framework::ZarnBaseSystem {
 public:
  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
};

}  // namespace presentation
