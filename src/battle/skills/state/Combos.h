#pragma once

#include <cstdint>
#include <vector>

#include "data/tables/SkillTables.h"
#include "engine/reflect/OrderedMap.h"

namespace battle {

// One step of a button; all zeros stand for none.
struct SkillSequence {
  int32_t Sequence = 0;       // the button, from 1
  int32_t ComboSequence = 0;  // the step, from 1
  int32_t SkillId = 0;
  float Duration = 0;  // seconds of the step's window; 0 never ends
  bool IsNormalAttack = false;
  data::ButtonActivationType ActivationType = {};

  bool IsEmpty() const { return SkillId == 0; }
};

// One button of a weapon; one without steps stands for none.
struct SkillCombo {
  int32_t ComboIndex = 0;  // the current step
  double ActiveTime = 0;   // game time at which the window opened
  data::ButtonActivationType ActivationType = {};
  std::vector<SkillSequence> SkillSequenceList;

  bool IsEmpty() const { return SkillSequenceList.empty(); }
};

// Which skill each button of the weapon stands at. A repeat button walks through its steps with
// each use, a charge button while it is held. Operations on a button without a combo do nothing.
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
  // Before a use: a window that has run out restarts a repeat button and advances a charge button.
  void CheckComboActiveTime(int32_t sequence);
  // After a use.
  void CheckNextComboSequence(int32_t sequence);

 private:
  engine::OrderedMap<int32_t, SkillCombo> m_SkillComboDict;
};

}  // namespace battle
