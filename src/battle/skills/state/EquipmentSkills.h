#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "battle/skills/data/SkillRows.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace net {
enum class EquipmentPart : int32_t;
}

namespace battle {

class Combos;
class Cooldowns;
class LiveSkillObjects;
class VornActorBase;
class VornActorSkillAutoCast;

// Rows of the skill table, each with the actor's level; 0 means not learned yet.
using SkillLevels = std::vector<std::pair<engine::Shared<data::Skill>, int32_t>>;

struct EquipmentSkillEnhanced {
  net::EquipmentSubType EquipmentType = {};
  engine::Shared<data::Skill> SkillData;  // the actor's own copy
  int32_t Level = 0;

  bool IsEmpty() const { return !SkillData; }
  SkillRows Rows() const { return {SkillData, SkillData->GetSkillLevelData(Level)}; }
};

// The skills that an actor has from equipment and cards, enhanced by the passive ones among them.
class EquipmentSkills {
 public:
  EquipmentSkills(VornActorBase& self, Cooldowns& cooldowns, const Combos& combos,
                  LiveSkillObjects& objects, VornActorSkillAutoCast& autoCast);

  // Replaces the skills of this kind of equipment, and recalculates all skills.
  void AddEquipmentSkill(net::EquipmentSubType subType, SkillLevels skills);
  // Enhances the skills of the equipment anew, and restarts auras, passive skills and auto-casts.
  void EnhanceEquipmentSkills();
  // Stores the skills of a card and starts them.
  void AddCardSkill(net::EquipmentPart part, SkillLevels skills);

  // With isUpdateSkills, the cooldown records and the projectiles and particles of active skills
  // are kept.
  void RemoveEquipmentSkill(net::EquipmentSubType subType, bool isUpdateSkills = false);
  void RemoveAllEquipmentSkill();
  void RemoveCardSkill(net::EquipmentPart part);
  void RemoveAllCardSkill();

  EquipmentSkillEnhanced GetEquipmentSkill(net::EquipmentSubType subType, int32_t skillId) const;
  // The level is a new copy, as the actor would use it now. Level -1 means the actor's own level.
  SkillRows GetSkillDataFullEnhanceBySkillId(
      int32_t skillId, int32_t level = -1,
      net::EquipmentSubType subType = net::EquipmentSubType::Weapon,
      bool addOnSkillDoneCallback = false);
  SkillRows GetSkillDataFullEnhanceBySequence(int32_t sequence, int32_t comboSequence = -1,
                                              bool addOnSkillDoneCallback = false);

  // Changes the rows that are passed. Only weapon skills are enhanced.
  SkillRows DoPassiveEnhance(SkillRows rows,
                             net::EquipmentSubType subType = net::EquipmentSubType::Weapon) const;
  // Depends on the current steps of the other buttons. It changes the level that is passed, and
  // copies the skill.
  SkillRows DoActiveEnhance(SkillRows rows,
                            net::EquipmentSubType subType = net::EquipmentSubType::Weapon) const;

  engine::OrderedMap<net::EquipmentSubType, SkillLevels> EquipmentSkillDict;
  engine::OrderedMap<net::EquipmentSubType, std::vector<EquipmentSkillEnhanced>>
      EquipmentSkillEnhancedDict;
  engine::OrderedMap<net::EquipmentPart, SkillLevels> CardSkillDict;

 protected:
  // Removes all skills without stopping them.
  void ForgetSkills();

  // Skills have been removed that may have enhanced others, or that other equipment has too.
  bool m_IsOutdated = false;

 private:
  void CollectEnhancers();
  EquipmentSkillEnhanced Enhanced(net::EquipmentSubType subType, const data::Skill& skill,
                                  int32_t level) const;
  void Start(const SkillRows& rows, net::EquipmentSubType subType, bool isForce);
  void Stop(net::EquipmentSubType subType, bool isUpdateSkills);
  void StopAll(bool isUpdateSkills);
  void ClearSkillAutoAndPassive(const SkillRows& rows);
  void ClearSkillObject(const data::Skill& skill, bool isClearActiveSkillObject);

  VornActorBase& m_Holder;
  Cooldowns& m_Cooldowns;
  const Combos& m_Combos;
  LiveSkillObjects& m_Objects;
  VornActorSkillAutoCast& m_AutoCast;
  std::vector<EquipmentSkillEnhanced> m_PassiveSkillEnhancedList;
};

}  // namespace battle
