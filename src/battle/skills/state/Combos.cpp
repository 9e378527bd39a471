/*
 * Tracks which step of each button is current. AddComboStep builds the list of steps, and lookups
 * then go by button and step number. Around a use, CheckComboActiveTime first corrects the step by
 * the time since ActiveTime, and CheckNextComboSequence then prepares the following one. The start
 * of that time has to be supplied through SetComboActiveTime.
 */
#include "battle/skills/state/Combos.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace battle {

using data::ButtonActivationType;

const SkillCombo& Combos::GetSkillCombo(int32_t sequence) const {
  static const SkillCombo none;
  const SkillCombo* combo = m_SkillComboDict.Find(sequence);
  return combo ? *combo : none;
}

// A step that does not exist gives an empty SkillSequence. The two Check methods rely on this to
// notice the end of a combo.
SkillSequence Combos::GetSkillSequence(int32_t sequence, int32_t comboSequence) const {
  const SkillCombo& combo = GetSkillCombo(sequence);
  const auto found = std::ranges::find(combo.SkillSequenceList,
                                       comboSequence == -1 ? combo.ComboIndex : comboSequence,
                                       &SkillSequence::ComboSequence);
  return found == combo.SkillSequenceList.end() ? SkillSequence() : *found;
}

void Combos::AddComboStep(const data::Skill& skill) {
  m_SkillComboDict.Add(skill.Sequence, {.ComboIndex = 1});
  SkillCombo& combo = m_SkillComboDict.At(skill.Sequence);
  combo.ActivationType = skill.ActivateType;
  // A ComboSequence of 0 counts as step 1. Steps must be numbered without gaps, because the
  // successor of step n is looked up as n + 1.
  combo.SkillSequenceList.push_back({skill.Sequence, std::max(skill.ComboSequence, 1), skill.Id,
                                     skill.DurationTime, skill.IsNormalAttack, skill.ActivateType});
}

void Combos::SetComboIndex(int32_t sequence, int32_t comboIndex) {
  if (SkillCombo* combo = m_SkillComboDict.Find(sequence)) combo->ComboIndex = comboIndex;
}

void Combos::SetComboActiveTime(int32_t sequence, double time) {
  if (SkillCombo* combo = m_SkillComboDict.Find(sequence)) combo->ActiveTime = time;
}

void Combos::ResetComboIndex() {
  for (auto& [sequence, combo] : m_SkillComboDict) {
    combo.ComboIndex = 1;
    combo.ActiveTime = 0;
  }
}

void Combos::CheckComboActiveTime(int32_t sequence) {
  SkillCombo* combo = m_SkillComboDict.Find(sequence);
  if (combo == nullptr || combo->SkillSequenceList.size() < 2) return;
  if (combo->ActiveTime == 0) return;  // no window has been opened
  const auto isOver = [&] {
    const float window = GetSkillSequence(sequence).Duration;
    return window > 0 && engine::Time::Now() - combo->ActiveTime > window;
  };
  if (combo->ActivationType == ButtonActivationType::Repeat && isOver()) combo->ComboIndex = 1;
  // ActiveTime stays the same in this loop, so each duration counts from the opening of the
  // window. With durations 1 and 2.5 and 1.5 seconds gone, step 1 is over but step 2 is not, and
  // the loop stops at 2. The last step stays current.
  while (combo->ActivationType == ButtonActivationType::Charge && isOver() &&
         !GetSkillSequence(sequence, combo->ComboIndex + 1).IsEmpty()) {
    ++combo->ComboIndex;
  }
}

void Combos::CheckNextComboSequence(int32_t sequence) {
  SkillCombo* combo = m_SkillComboDict.Find(sequence);
  if (combo == nullptr || combo->SkillSequenceList.size() < 2) return;
  if (combo->ActivationType == ButtonActivationType::Charge) {
    combo->ComboIndex = 1;
    combo->ActiveTime = 0;
  } else if (combo->ActivationType == ButtonActivationType::Repeat) {
    // After the last step the lookup gives ComboSequence 0, which is raised to 1, so the combo
    // starts again.
    combo->ComboIndex =
        std::max(GetSkillSequence(sequence, combo->ComboIndex + 1).ComboSequence, 1);
  }
}

}  // namespace battle
