/*
 * Rebuilds a character's statistics and skills, slot by slot, from the equipment rows it is given.
 * A weapon first settles the department in ApplyStatistics, and ApplySkills then looks up the
 * learned skill levels under that department, so for a new weapon the statistics must come first.
 * Other equipment and cards bring skills at levels fixed in the skill rows. Callers that apply
 * several pieces can leave the final calculation of the statistics to the last one.
 */
#include "battle/actors/Loadout.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/statistics/EquipmentStatistics.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace battle {
namespace {

using net::EquipmentSubType;

// The level of a skill that is not given by a weapon; none if the skill has no such level.
Shared<data::SkillLevel> GivenLevel(const data::Skill& skill) {
  if (skill.SkillLevelList.IsNoneOrEmpty()) return nullptr;
  // A positive ForceLevel wins; otherwise the first row of the list is used, whatever level it
  // holds.
  return skill.ForceLevel > 0 ? skill.GetSkillLevelData(skill.ForceLevel) : skill.SkillLevelList[0];
}

// A skill that is still being cast counts for the weapon with which it was started. Its cooldown
// begins after the cast time as usual.
void CountUnfinishedUse(VornActorSkill& skills) {
  skills.OnSetCooldown.Take()();
  if (!skills.IsCasting()) return;
  // The rest of the cast is passed on: a cast of 1.5 seconds begun at 10.0 and interrupted at 10.5
  // leaves 1.0. The subtraction is done in double and only the small difference becomes a float.
  const double castUntil = skills.TimeLastUseSkill + skills.CastingTime;
  skills.UpdateCurrentSkillCooldown(skills.CurrentSkillData()->Id,
                                    float(castUntil - engine::Time::Now()));
}

}  // namespace

void Loadout::ApplyStatistics(const data::Equipment& equipment, bool isCalculatedStatistic) {
  if (equipment.EquipmentLevels.IsNoneOrEmpty()) return;
  const bool isWeapon = equipment.SubType == EquipmentSubType::Weapon;
  // This must precede the rest, because it may change the department and its statuses, and the
  // final calculation should see them.
  if (isWeapon) JoinClassOf(equipment);
  VornActorStatistics& statistics = m_Character.ActorStatistics();
  StaticStatistics& block = statistics.GetBaseStatistics(equipment.SubType);
  if (isWeapon) {
    block.SpareHitPoint = std::max(data::GameConfigModel::I().KnockDownHP, 1);
    block.DropMultiply = 1;
  }
  // The early return above guarantees at least one row, so the bounds are valid. With 10 rows,
  // level 0 reads the first row and level 12 the tenth.
  const int level =
      std::clamp<int>(m_Character.Dynamic().Level, 1, equipment.EquipmentLevels.Count());
  TakeEquipmentLevel(block, *equipment.EquipmentLevels[level - 1]);
  if (isWeapon) DropNegativeDefence(block, "Weapon", equipment.Id);
  if (isCalculatedStatistic) statistics.CalculateStatistics();
}

// A weapon without a class row gives department 0 and no OverDistance. The distance is refreshed
// even if the department stays the same, since two classes may share one.
void Loadout::JoinClassOf(const data::Equipment& weapon) {
  const auto characterClass = data::FindRow<data::CharacterClass>(weapon.CharacterClassId);
  m_Character.ActorStatistics().OverDistance = characterClass ? characterClass->OverDistance : 0;
  const int32_t department = characterClass ? characterClass->DepartmentId : 0;
  if (department == m_Character.DepartmentId) return;
  // The two calls enclose the change of DepartmentId: the first must still see the old department,
  // the second the new one.
  m_Character.Combat().PerformDepartmentStatus(&m_Character, true);
  m_Character.DepartmentId = department;
  m_Character.Combat().PerformDepartmentStatus(&m_Character, false);
}

void Loadout::ApplySkills(const data::Equipment& equipment, bool isUpdateSkills,
                          bool isCalculatedStatistic) {
  VornActorSkill& skills = m_Character.ActorSkill();
  if (equipment.SubType == EquipmentSubType::Weapon && !isUpdateSkills) {
    // This has to happen before the old skills are removed below, because it reads the skill that
    // is being cast.
    CountUnfinishedUse(skills);
    skills.CancelChargingSkill();
  }
  skills.RemoveEquipmentSkill(equipment.SubType, isUpdateSkills);
  // Equipment without skills still clears the slot's old skills and is recorded here.
  m_Character.CurrentEquipmentDict[equipment.SubType] = equipment.Id;
  if (equipment.Skills.IsNoneOrEmpty()) return;

  const SkillLevels levels = SkillsOf(equipment);
  skills.AddEquipmentSkill(equipment.SubType, levels);
  for (const auto& [skill, level] : levels) {
    if (skill->Type == data::SkillType::Active)
      CreateUseRecord(skill->Id, level, equipment.SubType);
  }
  if (equipment.SubType == EquipmentSubType::Weapon) {
    if (!isUpdateSkills) skills.AddSkillCombo(equipment.Id);
    m_Character.OnShowBulletBar();
  }
  if (isCalculatedStatistic) m_Character.ActorStatistics().CalculateStatistics();
}

SkillLevels Loadout::SkillsOf(const data::Equipment& equipment) const {
  SkillLevels levels;
  for (const Shared<data::Skill>& skill : equipment.Skills) {
    // A skill listed twice is taken once, with the level of its first usable entry.
    if (!skill || std::ranges::any_of(
                      levels, [&](const auto& known) { return known.first->Id == skill->Id; })) {
      continue;
    }
    // Cards take the fixed level even if their slot kind is Weapon.
    if (equipment.SubType != EquipmentSubType::Weapon ||
        equipment.Type == net::EquipmentType::Card) {
      if (const auto given = GivenLevel(*skill)) levels.emplace_back(skill, given->Level);
    } else if (const auto learned = LearnedLevel(m_Character.DepartmentId, skill->Id)) {
      // The character's level caps the learned one: a skill learned to 5 counts as 3 at character
      // level 3. UserDetail is known to exist here, because LearnedLevel returns none without it.
      const int32_t characterLevel = std::max<int32_t>(m_Character.UserDetail->Level, 1);
      levels.emplace_back(skill, std::min(characterLevel, *learned));
    }
  }
  return levels;
}

void Loadout::CreateUseRecord(int32_t skillId, int32_t level, EquipmentSubType subType) {
  VornActorSkill& skills = m_Character.ActorSkill();
  const SkillRows rows = skills.GetSkillDataFullEnhanceBySkillId(skillId, level, subType);
  if (!rows) return;
  const data::Skill& skill = *rows.Skill;
  // Normal attacks start with all charges. Another skill with 2 charges starts at 0 of 2 and must
  // cool down first, unless cooldowns are switched off for the match.
  const bool isLoaded = skill.IsNormalAttack || m_Character.Combat().IsZeroCooldown;
  const float cooldown =
      skill.ComboSequence == 1
          ? skills.CalculateSkillCooldown(rows.Level->CooldownTime, skill.IsNormalAttack)
          : 0;
  skills.CreateUseSkillData(skill.Id, isLoaded ? rows.Level->Charge : 0, rows.Level->Charge,
                            skill.IsNormalAttack, cooldown);
}

// Only the slot kind is used, so this empties the slot whichever item of that kind is passed.
void Loadout::Remove(const data::Equipment& equipment) {
  m_Character.ActorSkill().RemoveEquipmentSkill(equipment.SubType);
  m_Character.ActorStatistics().UnsetStatistics(equipment.SubType);
}

// Starts from nothing and adds the cards of the loadout class in the user's appearance. Without an
// appearance no card applies, but the statistics are still calculated, so that the old cards stop
// counting.
void Loadout::ApplyCards(const net::InventoryData& inventory) {
  VornActorStatistics& statistics = m_Character.ActorStatistics();
  m_Character.ActorSkill().RemoveAllCardSkill();
  statistics.CardDict.clear();
  const Shared<net::UserAppearance>& appearance = m_Character.UserDetail->UserAppearance;
  for (const auto& [place, slots] : inventory.EquipmentCardDict) {
    const Shared<net::SlotData>* slot =
        appearance && slots ? slots.Find(appearance->LoadoutClassId) : nullptr;
    const auto card = slot && *slot ? data::FindRow<data::Equipment>((*slot)->ItemId) : nullptr;
    if (!card || card->Type != net::EquipmentType::Card) continue;
    // The cast to an unsigned type turns a negative number into a huge one, so the single
    // comparison below rejects both ends.
    const auto index = std::size_t(net::InventoryData::GetRealEquipmentPartCard((*slot)->SlotId));
    if (index >= net::InventoryData::EquipmentCardDictType.size()) continue;
    const net::EquipmentPart part = net::InventoryData::EquipmentCardDictType[index];
    statistics.CardDict[part] = card;
    if (!card->Skills.IsNoneOrEmpty()) m_Character.ActorSkill().AddCardSkill(part, SkillsOf(*card));
  }
  statistics.CalculateStatistics();
}

void Loadout::SetModel(const data::Equipment& weapon) {
  net::UserFullDetail& detail = *m_Character.UserDetail;
  // Cleared first, so that a missing class, asset or gender leaves an empty model and not that of
  // the previous weapon.
  detail.Model = {};
  const auto characterClass = data::FindRow<data::CharacterClass>(weapon.CharacterClassId);
  if (!characterClass) return;
  const auto asset =
      framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()
          ->Loader()
          ->LoadAssetBundleAsset<data::VornActorCharacterObject>(characterClass->AssetPath, true);
  if (!asset) return;
  for (const net::CharacterModel& model : asset->CharacterModelList) {
    if (model.Gender == net::CharacterGender(detail.Data->GenderId)) detail.Model = model;
  }
}

// Looks in the department of the given class, which need not be the character's own. Both an
// unknown class and an unlearned skill give 0, but only the former is logged.
int32_t Loadout::GetSkillLevel(int32_t classId, int32_t skillId) const {
  if (const auto characterClass = data::FindRow<data::CharacterClass>(classId)) {
    return LearnedLevel(characterClass->DepartmentId, skillId).value_or(0);
  }
  engine::LogError("OnGetSkillLevel, Can't find characterClass data on classId: " +
                   std::to_string(classId));
  return 0;
}

std::optional<int32_t> Loadout::LearnedLevel(int32_t departmentId, int32_t skillId) const {
  const Shared<net::UserFullDetail>& detail = m_Character.UserDetail;
  if (!detail || !detail->UserSkillList) return std::nullopt;
  for (const Shared<net::UserSkill>& tree : detail->UserSkillList) {
    // The search goes on after a tree without the skill, so several trees of one department work
    // together.
    if (tree->DepartmentId != departmentId || !tree->ClassSkillList) continue;
    for (const Shared<net::ClassSkill>& skill : tree->ClassSkillList) {
      if (skill->SkillId == skillId) return skill->Level;
    }
  }
  return std::nullopt;
}

}  // namespace battle
