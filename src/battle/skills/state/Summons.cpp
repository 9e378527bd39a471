/*
 * Lists the living summons under the effect that created them. An effect loses its entry together
 * with its last summon, so the dictionary holds no empty lists, and RemoveAllSummon relies on this
 * to finish.
 */
#include "battle/skills/state/Summons.h"

#include "battle/skills/casting/SummonHost.h"

namespace battle {

void Summons::AddSummon(int32_t skillEffectId, int32_t uid) {
  SummonDict.Add(skillEffectId, {.SkillEffectId = skillEffectId});
  SummonDict.At(skillEffectId).SummonUids.push_back(uid);
}

int32_t Summons::GetCurrentSummonCount(int32_t skillEffectId) const {
  const SummonData* summons = SummonDict.Find(skillEffectId);
  return summons ? int32_t(summons->SummonUids.size()) : 0;
}

void Summons::RemoveSummon(int32_t skillEffectId, int32_t index) {
  const SummonData* summons = SummonDict.Find(skillEffectId);
  if (summons == nullptr) return;
  // A copy is needed because RemoveSummonBySummonId shrinks the list and may remove its entry. It
  // also keeps the indices stable.
  const std::vector<int32_t> uids = summons->SummonUids;
  for (int32_t i = 0; i < int32_t(uids.size()); ++i) {
    if (index != -1 && index != i) continue;
    // The summon is forgotten first, so a report of its departure during Dismiss finds nothing
    // left to remove.
    RemoveSummonBySummonId(uids[i]);
    SummonHost::Current().Dismiss(uids[i]);
  }
}

void Summons::RemoveAllSummon() {
  while (SummonDict.Count() > 0) RemoveSummon(SummonDict.begin()->first);
}

void Summons::RemoveSummonBySummonId(int32_t uid) {
  for (auto& [skillEffectId, summons] : SummonDict) {
    if (std::erase(summons.SummonUids, uid) == 0) continue;
    // The key is copied because it lies in the entry being removed. The loop must not continue
    // after that, hence the return.
    if (summons.SummonUids.empty()) SummonDict.Remove(int32_t(skillEffectId));
    return;
  }
}

}  // namespace battle
