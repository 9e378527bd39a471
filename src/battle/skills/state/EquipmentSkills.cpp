/*
 * Turns the learned skills of equipment and cards into running effects, and ends them again.
 * EnhanceEquipmentSkills gathers the enhancing passive skills from both sources, stops what
 * equipment had started, and then copies, enhances and starts each equipment skill. The copies in
 * EquipmentSkillEnhancedDict serve both the lookups for a cast and the later stop, which needs the
 * same rows as the start. Cards are started directly from their table rows and have no entry
 * there. Combos decides which weapon skills enhance others at the moment of a cast.
 */
#include "battle/skills/state/EquipmentSkills.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/Enhancement.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/Combos.h"
#include "battle/skills/state/Cooldowns.h"
#include "battle/skills/state/LiveSkillObjects.h"
#include "battle/skills/state/VornActorSkillAutoCast.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

using data::SkillType;
using net::EquipmentSubType;

namespace {

bool HasConditions(const data::SkillLevel& level) {
  return !level.SkillConditionList.IsNoneOrEmpty();
}

bool IsEnhancer(const data::Skill& skill) {
  return !skill.SkillEnhances.IsNoneOrEmpty();
}

// Calls the function with the rows of each learned skill.
template <class Each>
void ForEachLearnt(const SkillLevels& skills, Each each) {
  // Level 0 is skipped silently, while a learned level without a row is reported and skipped, so
  // the remaining skills still work.
  for (const auto& [skill, level] : skills) {
    if (!skill || level == 0) continue;
    if (const auto row = skill->GetSkillLevelData(level)) {
      each(SkillRows{skill, row}, level);
    } else {
      VornSkillManager::ReportOnce("Skill " + std::to_string(skill->Id) + " has no level " +
                                   std::to_string(level));
    }
  }
}

// The result shares its SkillData with the list, so a change to that skill also changes the held
// one. A missing list or id gives an empty result.
EquipmentSkillEnhanced FindSkill(const std::vector<EquipmentSkillEnhanced>* skills, int32_t id) {
  if (skills == nullptr) return {};
  const auto found = std::ranges::find_if(
      *skills, [=](const EquipmentSkillEnhanced& held) { return held.SkillData->Id == id; });
  return found == skills->end() ? EquipmentSkillEnhanced() : *found;
}

}  // namespace

// The references are kept for the lifetime of this object, so everything passed here must outlive
// it.
EquipmentSkills::EquipmentSkills(VornActorBase& self, Cooldowns& cooldowns, const Combos& combos,
                                 LiveSkillObjects& objects, VornActorSkillAutoCast& autoCast)
    : m_Holder(self),
      m_Cooldowns(cooldowns),
      m_Combos(combos),
      m_Objects(objects),
      m_AutoCast(autoCast) {}

void EquipmentSkills::AddEquipmentSkill(EquipmentSubType subType, SkillLevels skills) {
  // An empty list is stored but does not trigger a recalculation.
  if (!EquipmentSkillDict.Set(subType, std::move(skills)).empty()) EnhanceEquipmentSkills();
}

void EquipmentSkills::EnhanceEquipmentSkills() {
  m_IsOutdated = false;
  CollectEnhancers();
  // Everything must stop before the loop below fills the lists again. Otherwise old and new copies
  // would stand side by side and passive effects would be applied twice. The started entries hold
  // their own references to the old copies, so the new list of enhancers does not disturb the
  // stop.
  StopAll(true);
  for (const auto& entry : EquipmentSkillDict) {
    const EquipmentSubType subType = entry.first;
    ForEachLearnt(entry.second, [&](const SkillRows& rows, int32_t level) {
      const EquipmentSkillEnhanced held = Enhanced(subType, *rows.Skill, level);
      EquipmentSkillEnhancedDict.Add(subType, {});
      EquipmentSkillEnhancedDict.At(subType).push_back(held);
      Start(held.Rows(), subType, false);
    });
  }
}

// Builds the list in two passes, because enhancers can also change each other and all must be
// present first.
void EquipmentSkills::CollectEnhancers() {
  m_PassiveSkillEnhancedList.clear();
  const auto collect = [&](EquipmentSubType source, const SkillLevels& skills) {
    ForEachLearnt(skills, [&](const SkillRows& rows, int32_t level) {
      if (rows.Skill->Type != SkillType::Passive || !IsEnhancer(*rows.Skill)) return;
      // Enhancing changes rows in place, so it must work on a copy and not on the shared table
      // row.
      m_PassiveSkillEnhancedList.push_back({source, rows.Skill->Copy(), level});
    });
  };
  for (const auto& [subType, skills] : EquipmentSkillDict) collect(subType, skills);
  for (const auto& [part, skills] : CardSkillDict) collect(EquipmentSubType::None, skills);

  // The order matters: an enhancer passes on its values as they are at its turn. With A before B,
  // A acts first, and B then acts with what A has already changed in it.
  for (const EquipmentSkillEnhanced& enhancer : m_PassiveSkillEnhancedList) {
    for (const EquipmentSkillEnhanced& other : m_PassiveSkillEnhancedList) {
      Enhancing(other.Rows(), enhancer.Rows(), false);
    }
  }
}

EquipmentSkillEnhanced EquipmentSkills::Enhanced(EquipmentSubType subType, const data::Skill& skill,
                                                 int32_t level) const {
  const EquipmentSkillEnhanced enhancer = FindSkill(&m_PassiveSkillEnhancedList, skill.Id);
  // An enhancer reuses its copy from the list, which CollectEnhancers has already enhanced. Any
  // other skill gets a fresh copy of the table row.
  const EquipmentSkillEnhanced held{subType, enhancer.IsEmpty() ? skill.Copy() : enhancer.SkillData,
                                    level};
  // Passive skills are left out, since enhancers would otherwise be enhanced a second time. The
  // kind keeps its default here, so the weapon test in DoPassiveEnhance does not exclude other
  // equipment.
  if (skill.Type != SkillType::Passive) DoPassiveEnhance(held.Rows());
  return held;
}

// The old card must be removed first, because its rows are needed to cancel its effects and Set
// replaces them. Enhancers on the new card reach equipment skills only with the next
// EnhanceEquipmentSkills.
void EquipmentSkills::AddCardSkill(net::EquipmentPart part, SkillLevels skills) {
  RemoveCardSkill(part);
  ForEachLearnt(CardSkillDict.Set(part, std::move(skills)),
                [&](const SkillRows& rows, int32_t) { Start(rows, EquipmentSubType::None, true); });
}

// Conditions take precedence over the type: such a skill waits for its auto-cast, which is
// registered only where the rules are applied. Active skills and enhancers without conditions
// start nothing here. ClearSkillAutoAndPassive and ClearSkillObject undo these branches, so change
// them together.
void EquipmentSkills::Start(const SkillRows& rows, EquipmentSubType subType, bool isForce) {
  const SkillType type = rows.Skill->Type;
  if (HasConditions(*rows.Level)) {
    if (framework::AppliesRules()) m_AutoCast.AddSkillAutoCast(rows, subType);
  } else if (type == SkillType::Aura || type == SkillType::PassiveAura) {
    // Everybody who sees the equipment starts it, and it does not count as the use of a skill.
    CoreSkill::I().UseSkill(m_Holder, &m_Holder, rows, m_Holder.Forward(), NoSeed);
  } else if (type == SkillType::Passive && !IsEnhancer(*rows.Skill)) {
    ApplyPassive(m_Holder, *rows.Level, isForce);
  }
}

void EquipmentSkills::RemoveEquipmentSkill(EquipmentSubType subType, bool isUpdateSkills) {
  // The mark stays set until EnhanceEquipmentSkills runs, even if a later removal finds nothing.
  m_IsOutdated |= EquipmentSkillDict.Remove(subType);
  Stop(subType, isUpdateSkills);
}

void EquipmentSkills::RemoveAllEquipmentSkill() {
  EquipmentSkillDict.Clear();
  StopAll(false);
}

// Each Stop removes the entry it is given, which ends the loop. Working from the back stops the
// kinds in reverse order of their entries.
void EquipmentSkills::StopAll(bool isUpdateSkills) {
  while (EquipmentSkillEnhancedDict.Count() > 0) {
    Stop((EquipmentSkillEnhancedDict.end() - 1)->first, isUpdateSkills);
  }
}

void EquipmentSkills::Stop(EquipmentSubType subType, bool isUpdateSkills) {
  auto* started = EquipmentSkillEnhancedDict.Find(subType);
  if (started == nullptr) return;
  // The list is moved out and its entry removed before any effect ends, so changes to the
  // dictionary during the cleanup cannot invalidate the loop.
  const std::vector<EquipmentSkillEnhanced> skills = std::move(*started);
  EquipmentSkillEnhancedDict.Remove(subType);
  for (const EquipmentSkillEnhanced& held : skills) {
    ClearSkillAutoAndPassive(held.Rows());
    ClearSkillObject(*held.SkillData, !isUpdateSkills);
    // On a real removal the cooldown record goes too, and Cooldowns remembers any remaining wait.
    // During a recalculation it stays, so charges are not lost.
    if (!isUpdateSkills) m_Cooldowns.RemoveUseSkillDict(held.SkillData->Id);
  }
}

void EquipmentSkills::RemoveCardSkill(net::EquipmentPart part) {
  const SkillLevels* skills = CardSkillDict.Find(part);
  if (skills == nullptr) return;
  ForEachLearnt(*skills, [&](const SkillRows& rows, int32_t) {
    ClearSkillAutoAndPassive(rows);
    ClearSkillObject(*rows.Skill, false);
  });
  // The entry goes last because skills points into it.
  CardSkillDict.Remove(part);
}

void EquipmentSkills::RemoveAllCardSkill() {
  while (CardSkillDict.Count() > 0) RemoveCardSkill((CardSkillDict.end() - 1)->first);
}

// The rows must be the ones that were started, since their conditions and effects decide what is
// cancelled. A passive aura has no branch here; ClearSkillObject ends it through its objects.
void EquipmentSkills::ClearSkillAutoAndPassive(const SkillRows& rows) {
  const data::Skill& skill = *rows.Skill;
  if (skill.IsAutoCast || HasConditions(*rows.Level)) {
    m_AutoCast.RemoveSkillAutoCast(skill.Id);
  } else if ((skill.Type == SkillType::Passive || skill.Type == SkillType::Aura) &&
             !IsEnhancer(skill)) {
    CancelPassive(m_Holder, *rows.Level);
  }
}

void EquipmentSkills::ClearSkillObject(const data::Skill& skill, bool isClearActiveSkillObject) {
  if (!isClearActiveSkillObject && skill.Type == SkillType::Active) return;
  if (!m_Objects.HasSkillObjectData(skill.Id)) return;
  const Shared<VornSkillObject> asset = VornSkillManager::GetSkillObject(skill.Id);
  if (!asset) return;
  const bool isAttached = asset->Type == SkillObjectType::Projectile &&
                          asset->Projectile.Type == ProjectileType::Attach;
  // Only these kinds are ended early. Objects of other skills stay in the list until they expire
  // or are removed in another way.
  if (isAttached || skill.Type == SkillType::PassiveAura || asset->ReturnExistSkill) {
    m_Objects.RemoveSkillObjectData(skill.Id);
  }
}

void EquipmentSkills::ForgetSkills() {
  EquipmentSkillDict.Clear();
  EquipmentSkillEnhancedDict.Clear();
  CardSkillDict.Clear();
  m_PassiveSkillEnhancedList.clear();
}

EquipmentSkillEnhanced EquipmentSkills::GetEquipmentSkill(EquipmentSubType subType,
                                                          int32_t skillId) const {
  return FindSkill(EquipmentSkillEnhancedDict.Find(subType), skillId);
}

SkillRows EquipmentSkills::GetSkillDataFullEnhanceBySkillId(int32_t skillId, int32_t level,
                                                            EquipmentSubType subType,
                                                            bool addOnSkillDoneCallback) {
  const EquipmentSkillEnhanced held = GetEquipmentSkill(subType, skillId);
  if (held.IsEmpty()) return {};
  const auto row = held.SkillData->GetSkillLevelData(level == -1 ? held.Level : level);
  if (!row) return {};
  // Only the level is new. The skill is still the held copy, so callers must not change it.
  return {held.SkillData, EnhanceEffectEnhance(*row, m_Holder, addOnSkillDoneCallback)};
}

// A button or step that does not exist leads to a lookup with skill id 0, which gives empty rows
// unless a held skill has that id.
SkillRows EquipmentSkills::GetSkillDataFullEnhanceBySequence(int32_t sequence,
                                                             int32_t comboSequence,
                                                             bool addOnSkillDoneCallback) {
  return GetSkillDataFullEnhanceBySkillId(
      m_Combos.GetSkillSequence(sequence, comboSequence).SkillId, -1, EquipmentSubType::Weapon,
      addOnSkillDoneCallback);
}

// The changes go through the shared pointers in the rows, so each call on the same rows runs all
// enhancers again.
SkillRows EquipmentSkills::DoPassiveEnhance(SkillRows rows, EquipmentSubType subType) const {
  if (subType != EquipmentSubType::Weapon) return rows;
  for (const EquipmentSkillEnhanced& passive : m_PassiveSkillEnhancedList) {
    Enhancing(rows, passive.Rows(), false);
  }
  return rows;
}

SkillRows EquipmentSkills::DoActiveEnhance(SkillRows rows, EquipmentSubType subType) const {
  const auto* weaponSkills = EquipmentSkillEnhancedDict.Find(EquipmentSubType::Weapon);
  if (subType != EquipmentSubType::Weapon || weaponSkills == nullptr) return rows;
  for (const EquipmentSkillEnhanced& held : *weaponSkills) {
    const data::Skill& other = *held.SkillData;
    const Shared<data::SkillEnhance> link = other.GetSkillEnhance(rows.Skill->Id);
    // A skill enhances others only while it is the current step of its own button. If a button has
    // skills 301 and 302 as steps 1 and 2, the link of 302 counts only while step 2 is current.
    if (!link || m_Combos.GetSkillSequence(other.Sequence).SkillId != other.Id) continue;
    // The passed skill may be the held copy. Without a new one, the asset path would remain
    // changed after this cast. Copying from the current rows keeps the path of an earlier match,
    // and a later match with its own path replaces it.
    rows.Skill = engine::New<data::Skill>(*rows.Skill);
    if (!link->AssetPath.empty() && link->AssetPath != "/") rows.Skill->AssetPath = link->AssetPath;
    Enhancing(rows, held.Rows(), true);
  }
  return rows;
}

}  // namespace battle
