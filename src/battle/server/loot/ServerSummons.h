#pragma once

#include <memory>
#include <unordered_map>

#include "battle/skills/casting/SummonHost.h"
#include "engine/core/Component.h"

namespace battle {
struct InstanceData;
}

namespace battle::server {

// Puts summons on spawn points, where they appear like all other monsters.
class ServerSummons : public engine::Component, public SummonHost {
 public:
  std::vector<int32_t> Summon(const SummonOrder& order) override;
  void Dismiss(int32_t uid) override;

  void OnCreate() override { Plug(this); }

 private:
  // Summons that have not appeared yet, because the spawn manager does not know them until then.
  std::unordered_map<int32_t, std::weak_ptr<InstanceData>> m_Ordered;
};

}  // namespace battle::server
