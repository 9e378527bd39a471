#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/reflect/OrderedMap.h"

namespace battle {

// The charges and the cooldown of one skill.
struct DataUseSkill {
  float Cooldown = 0;         // seconds to regain one charge
  double TimeActive = 0;      // game time of the last update
  float CurrentCooldown = 0;  // seconds that have passed since the last charge was regained
  int32_t MaxSkillAmmo = 0;
  int32_t CurrentSkillAmmo = 0;
  bool IsNormalAttack = false;
};

struct SkillLevelCooldown {
  int32_t SkillId = 0;
  int32_t SkillLevel = 0;
  float CooldownTime = 0;
};

// The cooldown changed by the actor's statistics, rounded to hundredths of a second.
float ModifiedCooldown(float cooldown, float percentage, float value);

// The charges of an actor's skills. They are calculated from the game time on demand and not in
// every frame. A skill without a record has only zeros, and changing it does nothing.
class Cooldowns {
 public:
  // An existing record keeps its charges and its progress. A new record starts with the wait that
  // remained when the skill was removed, and normal attacks share that wait. Players therefore
  // cannot shorten a cooldown by changing the weapon.
  void CreateUseSkillData(int32_t skillId, int32_t ammo, int32_t maxAmmo, bool isNormalAttack,
                          float cooldown);
  bool HasUseSkillData(int32_t skillId) const { return m_DicUseSkill.Find(skillId) != nullptr; }
  // Updates the record and returns its charges.
  int32_t CalculateSkillAmmo(int32_t skillId);
  // 0 for a skill that has a charge.
  float SecondsUntilReady(int32_t skillId);
  DataUseSkill GetDataUseSkill(int32_t skillId) const;
  uint8_t GetLastCurrentAmmo(int32_t skillId) const;
  float GetCurrentCooldown(int32_t skillId) const;

  void SetCooldown(int32_t skillId, float cooldown);
  void AddAmmo(int32_t skillId, int32_t delta);
  // Restores all charges and ends the cooldown, for practice mode.
  void Refill(int32_t skillId);
  // A positive amount makes the wait for the next charge longer.
  void UpdateCurrentSkillCooldown(int32_t skillId, float amount);
  void UpdateAllCurrentSkillCooldown(float amount);

  void RemoveUseSkillDict(int32_t skillId);
  void ClearUseSkillDict();

 protected:
  engine::OrderedMap<int32_t, DataUseSkill> m_DicUseSkill;

 private:
  static constexpr int32_t AnyNormalAttack = 0;

  std::map<int32_t, double> m_ReadyAt;  // game times of removed skills that had no charge
};

}  // namespace battle
