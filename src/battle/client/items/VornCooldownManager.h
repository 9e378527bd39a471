#pragma once

#include <cstdint>
#include <map>
#include <unordered_map>
#include <utility>

#include "framework/core/ZarnSingleton.h"

namespace battle::client {

// The cooldowns of the local character's items and skills. They count down in steps of one second
// of game time: 2.5 s shows 2.5, 1.5 and 0.5, and is over after 3 s. They continue when the scene
// changes.
class VornCooldownManager : public framework::ZarnSingleton<VornCooldownManager> {
 public:
  // Seconds; 0 for an unknown item.
  float GetDefaultItemCooldownById(int32_t itemId) const;
  float GetCurrentItemCooldownById(int32_t itemId) const;
  // A running cooldown is never restarted.
  void StartItemCooldown(int32_t itemId);

  // Seconds. An unknown skill or level gives 1, and its cooldown never starts.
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
