#pragma once

#include <cstdint>
#include <vector>

#include "data/tables/SkillTables.h"
#include "engine/reflect/OrderedMap.h"

namespace battle {

// One step of a button. All zeros mean none.
struct SkillSequence {
  int32_t Sequence = 0;       // the button, from 1
  int32_t ComboSequence = 0;  // the step, from 1
  int32_t SkillId = 0;
  float Duration = 0;  // seconds in which the step is available; 0: no limit
  bool IsNormalAttack = false;
  data::ButtonActivationType ActivationType = {};

  bool IsEmpty() const { return SkillId == 0; }
};

// The steps of one button of a weapon. Without steps, the button has no combo.
struct SkillCombo {
  int32_t ComboIndex = 0;  // the current step
  double ActiveTime = 0;   // game time at which the window opened
  data::ButtonActivationType ActivationType = {};
  std::vector<SkillSequence> SkillSequenceList;

  bool IsEmpty() const { return SkillSequenceList.empty(); }
};

// The current skill of each button of the weapon. A repeat button moves to its next step after each
// use, and a charge button while it is held. Operations on a button without a combo do nothing.
class Combos {
 public:
  const engine::OrderedMap<int32_t, SkillCombo>& SkillComboDict() const { return m_SkillComboDict; }
  const SkillCombo& GetSkillCombo(int32_t sequence) const;
  // Step -1 is the current one.
  SkillSequence GetSkillSequence(int32_t sequence, int32_t comboSequence = -1) const;

  void AddComboStep(const data::Skill& skill);
  void ClearCombos() { m_SkillComboDict.Clear(); }
  void SetComboIndex(int32_t sequence, int32_t comboIndex);
  void SetComboActiveTime(int32_t sequence, double time);
  void ResetComboIndex();
  // Call it before a use. If the time of the current step is over, a repeat button starts again and
  // a charge button moves on.
  void CheckComboActiveTime(int32_t sequence);
  // Call it after a use.
  void CheckNextComboSequence(int32_t sequence);

 private:
  engine::OrderedMap<int32_t, SkillCombo> m_SkillComboDict;
};

}  // namespace battle
