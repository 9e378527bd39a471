#pragma once

#include <map>
#include <vector>

#include "battle/skills/data/SkillRows.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace battle {

class VornActorBase;

// What the conditions of skills compare: from 0 to 100, and exact for whole percentages.
float HitPointPercent(const VornActorBase& actor);

// The skills of an actor that start by themselves, either when their conditions hold, which is
// checked in each frame, or on an event of the fight. It is empty on the side that does not apply
// the rules.
class VornActorSkillAutoCast {
 public:
  explicit VornActorSkillAutoCast(VornActorBase& self) : m_Self(self) {}

  void AddSkillAutoCast(const SkillRows& rows,
                        net::EquipmentSubType source = net::EquipmentSubType::None);
  // Ends the skill if it is active, and removes it.
  void RemoveSkillAutoCast(int32_t skillId);
  void RemoveAllSkillAutoCast();
  void TriggerSkill(data::SkillConditionType event, VornActorBase* target = nullptr);
  void Tick();
  // Removes all skills without ending those that are active.
  void Clear() {
    m_Skills.clear();
    m_LastUses.clear();
  }

 private:
  struct SkillAutoCastData {
    SkillRows Rows;
    net::EquipmentSubType EquipmentSubType = {};
    double StartTime = 0;    // game time since which the owner has stood still
    double ReleaseTime = 0;  // game time of the last cast
    bool IsUse = false;
    bool IsManualTrigger = false;  // started by events only
  };

  bool CheckSkillAutoCastCondition(SkillAutoCastData& skill) const;
  void SwitchOn(SkillAutoCastData& skill, VornActorBase* target);
  void SwitchOff(SkillAutoCastData& skill);

  VornActorBase& m_Self;
  std::vector<engine::Shared<SkillAutoCastData>> m_Skills;
  // Game times by skill, so that active skills are not ready sooner when they are added again.
  std::map<int32_t, double> m_LastUses;
};

// Start and stop a skill without a button, on the side that applies the rules.
void UseWithoutButton(VornActorBase& owner, VornActorBase* target, const SkillRows& rows,
                      net::EquipmentSubType source);
void ApplyPassive(VornActorBase& owner, const data::SkillLevel& level, bool isForce);
void CancelPassive(VornActorBase& owner, const data::SkillLevel& level);

}  // namespace battle
