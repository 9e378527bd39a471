#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/reflect/OrderedMap.h"

namespace battle {

// How far one skill has been used.
struct DataUseSkill {
  float Cooldown = 0;         // seconds to regain one charge
  double TimeActive = 0;      // game time of the last recomputation
  float CurrentCooldown = 0;  // seconds that have passed towards the next charge
  int32_t MaxSkillAmmo = 0;
  int32_t CurrentSkillAmmo = 0;
  bool IsNormalAttack = false;
};

struct SkillLevelCooldown {
  int32_t SkillId = 0;
  int32_t SkillLevel = 0;
  float CooldownTime = 0;
};

// A cooldown under the statistics that change it, in whole hundredths of a second.
float ModifiedCooldown(float cooldown, float percentage, float value);

// The charges of an actor's skills. They are worked out from the game time when somebody asks,
// never per frame. A skill without a record reads as zeros, and changing it does nothing.
class Cooldowns {
 public:
  // A record that exists keeps its charges and its progress. A new one waits as long as the skill
  // had to when it was removed; all normal attacks wait for each other. So changing the weapon
  // makes nothing ready sooner.
  void CreateUseSkillData(int32_t skillId, int32_t ammo, int32_t maxAmmo, bool isNormalAttack,
                          float cooldown);
  bool HasUseSkillData(int32_t skillId) const { return m_DicUseSkill.Find(skillId) != nullptr; }
  // Brings the record up to date and returns its charges.
  int32_t CalculateSkillAmmo(int32_t skillId);
  // 0 for a skill that has a charge.
  float SecondsUntilReady(int32_t skillId);
  DataUseSkill GetDataUseSkill(int32_t skillId) const;
  uint8_t GetLastCurrentAmmo(int32_t skillId) const;
  float GetCurrentCooldown(int32_t skillId) const;

  void SetCooldown(int32_t skillId, float cooldown);
  void AddAmmo(int32_t skillId, int32_t delta);
  // All charges, and no cooldown: the practice mode.
  void Refill(int32_t skillId);
  // A positive amount lengthens the wait for the next charge.
  void UpdateCurrentSkillCooldown(int32_t skillId, float amount);
  void UpdateAllCurrentSkillCooldown(float amount);

  void RemoveUseSkillDict(int32_t skillId);
  void ClearUseSkillDict();

 protected:
  engine::OrderedMap<int32_t, DataUseSkill> m_DicUseSkill;

 private:
  static constexpr int32_t AnyNormalAttack = 0;

  std::map<int32_t, double> m_ReadyAt;  // the game time, of removed skills that had no charge
};

}  // namespace battle
