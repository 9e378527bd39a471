/*
 * Keeps a start time and a length for each item or skill level that was started, and works out the
 * time left only when asked, so nothing has to tick. The start methods first ask for the time left
 * and do nothing while it is above zero. Otherwise they take the length from the master data and
 * store it with the current time. Finished entries stay in the maps, read as 0 and are overwritten
 * by the next start.
 */
#include "battle/client/items/VornCooldownManager.h"

#include <algorithm>
#include <cmath>

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SkillTables.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/Shared.h"

namespace battle::client {
namespace {

constexpr float UnknownSkillCooldown = 1;

engine::Shared<data::SkillLevel> FindLevel(int32_t skillId, int32_t level) {
  const auto skill = data::FindRow<data::Skill>(skillId);
  if (!skill) return nullptr;
  for (const auto& row : skill->SkillLevelList) {
    if (row->Level == level) return row;
  }
  return nullptr;
}

}  // namespace

REGISTER_CLASS(VornCooldownManager, "Zarn.Vorn.Controller.Cooldown.VornCooldownManager");

void VornCooldownManager::Init() {
  GetObject().KeepAcrossScenes();
}

float VornCooldownManager::Countdown::SecondsLeft() const {
  // Only whole elapsed seconds are subtracted: 1.9 s after the start, a cooldown of 2.5 s still
  // reads 1.5. At 3 s the difference is -0.5, which the maximum turns into 0.
  return std::max(0.0f, Seconds - float(std::floor(engine::Time::Now() - StartedAt)));
}

float VornCooldownManager::GetDefaultItemCooldownById(int32_t itemId) const {
  const auto item = data::FindRow<data::Item>(itemId);
  return item ? item->CooldownTime : 0;
}

float VornCooldownManager::GetCurrentItemCooldownById(int32_t itemId) const {
  const auto found = m_Items.find(itemId);
  return found == m_Items.end() ? 0 : found->second.SecondsLeft();
}

void VornCooldownManager::StartItemCooldown(int32_t itemId) {
  if (GetCurrentItemCooldownById(itemId) > 0) return;
  const float seconds = GetDefaultItemCooldownById(itemId);
  if (seconds > 0) m_Items[itemId] = {seconds, engine::Time::Now()};
}

float VornCooldownManager::GetDefaultSkillCooldown(int32_t skillId, int32_t level) const {
  const auto row = FindLevel(skillId, level);
  return row ? row->CooldownTime : UnknownSkillCooldown;
}

float VornCooldownManager::GetCurrentSkillCooldown(int32_t skillId, int32_t level) const {
  const auto found = m_Skills.find({skillId, level});
  if (found != m_Skills.end()) return found->second.SecondsLeft();
  return FindLevel(skillId, level) ? 0 : UnknownSkillCooldown;
}

void VornCooldownManager::StartSkillCooldown(int32_t skillId, int32_t level) {
  // An unknown skill or level reads as 1 here, so the method ends and no entry is stored for it.
  if (GetCurrentSkillCooldown(skillId, level) > 0) return;
  m_Skills[{skillId, level}] = {GetDefaultSkillCooldown(skillId, level), engine::Time::Now()};
}

}  // namespace battle::client
