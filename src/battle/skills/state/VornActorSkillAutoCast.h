#pragma once

#include <vector>

#include "battle/skills/data/SkillRows.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace battle {

class VornActorBase;

// The skills of an actor that fire by themselves: when their conditions hold, tested each frame, or
// on an event of the fight. Only the side that applies the rules registers any.
class VornActorSkillAutoCast {
 public:
  explicit VornActorSkillAutoCast(VornActorBase& self) : m_Self(self) {}

  void AddSkillAutoCast(const SkillRows& rows,
                        net::EquipmentSubType source = net::EquipmentSubType::None);
  // Switches the skill off.
  void RemoveSkillAutoCast(int32_t skillId);
  void RemoveAllSkillAutoCast();
  void TriggerSkill(data::SkillConditionType event, VornActorBase* target = nullptr);
  void Tick();
  // Forgets all skills without switching them off.
  void Clear() { m_Skills.clear(); }

 private:
  struct SkillAutoCastData {
    SkillRows Rows;
    net::EquipmentSubType EquipmentSubType = {};
    double StartTime = 0;    // The game time since which the owner stands still.
    double ReleaseTime = 0;  // The game time of the last firing.
    bool IsUse = false;
    bool IsManualTrigger = false;  // fired by events
  };

  bool CheckSkillAutoCastCondition(SkillAutoCastData& skill) const;
  void SwitchOn(SkillAutoCastData& skill, VornActorBase* target);
  void SwitchOff(SkillAutoCastData& skill);

  VornActorBase& m_Self;
  std::vector<engine::Shared<SkillAutoCastData>> m_Skills;
};

// These start and stop a skill without a button press, where the rules apply.
void UseWithoutButton(VornActorBase& owner, VornActorBase* target, const SkillRows& rows,
                      net::EquipmentSubType source);
void ApplyPassive(VornActorBase& owner, const data::SkillLevel& level, bool isForce);
void CancelPassive(VornActorBase& owner, const data::SkillLevel& level);

}  // namespace battle
