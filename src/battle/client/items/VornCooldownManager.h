#pragma once

#include <cstdint>
#include <map>
#include <unordered_map>
#include <utility>

#include "framework/core/ZarnSingleton.h"

namespace battle::client {

// The cooldowns of the own character's items and skill levels. They count down in whole seconds of
// game time, so 2.5 s reads 2.5, 1.5, 0.5 and is over after 3 s. They outlast a change of scene.
class VornCooldownManager : public framework::ZarnSingleton<VornCooldownManager> {
 public:
  // Seconds; 0 for an unknown item.
  float GetDefaultItemCooldownById(int32_t itemId) const;
  float GetCurrentItemCooldownById(int32_t itemId) const;
  // A running cooldown is never restarted.
  void StartItemCooldown(int32_t itemId);

  // Seconds; 1 for an unknown skill or level, which therefore never starts.
  float GetDefaultSkillCooldown(int32_t skillId, int32_t level) const;
  float GetCurrentSkillCooldown(int32_t skillId, int32_t level) const;
  void StartSkillCooldown(int32_t skillId, int32_t level);

  void Init() override;

 private:
  struct Countdown {
    float Seconds = 0;
    double StartedAt = 0;
    float SecondsLeft() const;
  };

  std::unordered_map<int32_t, Countdown> m_Items;
  std::map<std::pair<int32_t, int32_t>, Countdown> m_Skills;  // The key is skill and level.
};

}  // namespace battle::client
