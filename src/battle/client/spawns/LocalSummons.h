#pragma once

#include <unordered_set>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/casting/SummonHost.h"
#include "engine/core/Component.h"

namespace battle::client {

// Creates the summons in an offline game, which has no server to do it.
class LocalSummons : public engine::Component, public SummonHost {
 public:
  std::vector<int32_t> Summon(const SummonOrder& order) override;
  void Dismiss(int32_t uid) override;

  void OnCreate() override { Plug(this); }

 private:
  void SetUp(VornActorMonster& monster, int32_t uid, const SummonOrder& order);
  void OnSummonDead(ActorRef summon, ActorRef killer);

  std::unordered_set<int32_t> m_Expected;  // The summons that are ordered and not built yet.
};

}  // namespace battle::client
