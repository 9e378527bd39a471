/*
 * Keeps the charges of skills and regains them from elapsed game time whenever a record is read
 * through CalculateSkillAmmo. That method turns the time since TimeActive into whole charges and
 * keeps the rest as progress in CurrentCooldown. The plain getters return the state of the last
 * update instead. When a skill without a charge is removed, its ready time goes to m_ReadyAt, from
 * which CreateUseSkillData restores the wait.
 */
#include "battle/skills/state/Cooldowns.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/math/Mathf.h"

namespace battle {

using engine::Time;

float ModifiedCooldown(float cooldown, float percentage, float value) {
  if (!(cooldown > 0)) return 0;
  // The percentage scales the cooldown, and the value is added unscaled. A cooldown of 10 with -20
  // percent and -0.5 gives 7.5 seconds.
  const float hundredths = (value + cooldown * (percentage / 100 + 1)) * 100;
  return std::max(float(engine::RoundHalfEven(hundredths)) * 0.01f, 0.0f);
}

void Cooldowns::CreateUseSkillData(int32_t skillId, int32_t ammo, int32_t maxAmmo,
                                   bool isNormalAttack, float cooldown) {
  const bool isNew = m_DicUseSkill.Add(
      skillId,
      {.TimeActive = Time::Now(), .CurrentSkillAmmo = ammo, .IsNormalAttack = isNormalAttack});
  DataUseSkill& use = m_DicUseSkill.At(skillId);
  use.Cooldown = cooldown;
  use.MaxSkillAmmo = std::max(maxAmmo, 1);
  const auto readyAt = m_ReadyAt.find(isNormalAttack ? AnyNormalAttack : skillId);
  if (!isNew || readyAt == m_ReadyAt.end() || readyAt->second <= Time::Now()) return;
  // The remaining wait is expressed as progress. With 4 seconds left, a cooldown of 10 gives
  // progress 6, and a cooldown of 3 gives -1, which still means 4 seconds of waiting.
  const float progress = cooldown - float(readyAt->second - Time::Now());
  // A skill that starts without charges gets no credit for progress, so it waits at least one full
  // cooldown.
  use.CurrentCooldown = ammo > 0 ? progress : std::min(progress, 0.0F);
  use.CurrentSkillAmmo = 0;
}

void Cooldowns::RemoveUseSkillDict(int32_t skillId) {
  if (const float wait = SecondsUntilReady(skillId); wait > 0) {
    const bool isNormalAttack = m_DicUseSkill.At(skillId).IsNormalAttack;
    double& readyAt = m_ReadyAt[isNormalAttack ? AnyNormalAttack : skillId];
    // Several normal attacks write to the same entry, so the later time must win.
    readyAt = std::max(readyAt, Time::Now() + wait);
  }
  m_DicUseSkill.Remove(skillId);
}

void Cooldowns::ClearUseSkillDict() {
  m_DicUseSkill.Clear();
  m_ReadyAt.clear();
}

int32_t Cooldowns::CalculateSkillAmmo(int32_t skillId) {
  DataUseSkill* use = m_DicUseSkill.Find(skillId);
  if (use == nullptr) return 0;
  const float progress = use->CurrentCooldown + float(Time::Now() - use->TimeActive);
  use->TimeActive = Time::Now();
  const auto missing = float(use->MaxSkillAmmo - use->CurrentSkillAmmo);
  // With a cooldown of 5, progress 12 and 3 charges missing, 2 charges are regained and 2 seconds
  // remain as progress. Negative progress regains nothing and is kept. Without a cooldown, all
  // missing charges return at once.
  const float regained =
      use->Cooldown > 0 ? std::floor(std::max(progress, 0.0f) / use->Cooldown) : missing;
  if (regained >= missing) {
    use->CurrentSkillAmmo = use->MaxSkillAmmo;
    use->CurrentCooldown = 0;
  } else {
    use->CurrentSkillAmmo += int32_t(regained);
    use->CurrentCooldown = progress - regained * use->Cooldown;
  }
  return use->CurrentSkillAmmo;
}

float Cooldowns::SecondsUntilReady(int32_t skillId) {
  // CalculateSkillAmmo also brings CurrentCooldown up to date, which the subtraction below needs.
  if (!HasUseSkillData(skillId) || CalculateSkillAmmo(skillId) > 0) return 0;
  const DataUseSkill& use = m_DicUseSkill.At(skillId);
  return use.Cooldown - use.CurrentCooldown;
}

DataUseSkill Cooldowns::GetDataUseSkill(int32_t skillId) const {
  const DataUseSkill* use = m_DicUseSkill.Find(skillId);
  return use ? *use : DataUseSkill();
}

uint8_t Cooldowns::GetLastCurrentAmmo(int32_t skillId) const {
  return uint8_t(GetDataUseSkill(skillId).CurrentSkillAmmo);
}

float Cooldowns::GetCurrentCooldown(int32_t skillId) const {
  return GetDataUseSkill(skillId).CurrentCooldown;
}

void Cooldowns::SetCooldown(int32_t skillId, float cooldown) {
  // Time that has already passed must be counted with the old cooldown before the new one is
  // stored.
  CalculateSkillAmmo(skillId);
  if (DataUseSkill* use = m_DicUseSkill.Find(skillId)) use->Cooldown = cooldown;
}

// Elapsed time is not counted here. Call CalculateSkillAmmo before spending a charge, or the time
// for which the record was full will count as progress.
void Cooldowns::AddAmmo(int32_t skillId, int32_t delta) {
  DataUseSkill* use = m_DicUseSkill.Find(skillId);
  if (use == nullptr || delta == 0) return;
  use->CurrentSkillAmmo = std::clamp(use->CurrentSkillAmmo + delta, 0, use->MaxSkillAmmo);
  if (use->CurrentSkillAmmo < use->MaxSkillAmmo) return;
  use->TimeActive = 0;
  use->CurrentCooldown = 0;
}

void Cooldowns::Refill(int32_t skillId) {
  DataUseSkill* use = m_DicUseSkill.Find(skillId);
  if (use == nullptr) return;
  // A cooldown of 0 makes CalculateSkillAmmo restore everything. It stays 0 until SetCooldown or
  // CreateUseSkillData stores another.
  use->Cooldown = 0;
  CalculateSkillAmmo(skillId);
}

void Cooldowns::UpdateCurrentSkillCooldown(int32_t skillId, float amount) {
  if (DataUseSkill* use = m_DicUseSkill.Find(skillId)) use->CurrentCooldown -= amount;
}

void Cooldowns::UpdateAllCurrentSkillCooldown(float amount) {
  for (auto& [skillId, use] : m_DicUseSkill) use.CurrentCooldown -= amount;
}

}  // namespace battle
