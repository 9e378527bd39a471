/*
 * Turns raw experience into points and levels, and splits a reward over a party. Share picks a row
 * by party size and sends each portion through PerformApplyExperience, which adds the member's own
 * rate and bonus before CheckLevelUp spends the points on levels. Points and level live in the
 * actor's dynamic statistics, and the server then broadcasts the outcome.
 */
#include "battle/actors/combat/Experience.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/Formulas.h"
#include "battle/actors/combat/PartyOf.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

// The row for this many participants, or for the largest party in the table. Without a row, the
// earner gets everything.
data::ShareGamePoint SharesFor(std::size_t participants) {
  data::ShareGamePoint best;
  best.Player1 = 100;
  data::Tables().ForEachRow<data::ShareGamePoint>([&](const Shared<data::ShareGamePoint>& row) {
    // The largest Participant that does not exceed the party wins: with rows for 2 and 4, three
    // participants use the row for 2.
    if (row->Participant <= int32_t(participants) && row->Participant >= best.Participant)
      best = *row;
  });
  return best;
}

// Null at level 255, where level + 1 would no longer fit the type of the level, and where the
// table has no further row.
Shared<data::LevelUp> NextLevel(uint8_t level) {
  return level < UINT8_MAX ? data::FindRow<data::LevelUp>(level + 1) : nullptr;
}

}  // namespace

void Experience::PerformApplyExperience(ActorRef target, float exp, data::RefAttribute versusType) {
  if (!target || !target->IsCharacter() || target->GetIsDead() || target->GetIsIncapacitated()) {
    return;
  }
  const float bonus =
      target->ActorStatistics().CheckBonusStatistic(data::EffectKey::EXP, versusType, exp);
  const int32_t amount = FinalExperience(exp, target->Static().ExperienceRate, bonus);
  if (framework::IsServer()) m_Events.OnReceiveExp(target, {target->UID(), amount});
  CheckLevelUp(*target, amount);
  target->ApplyExperience(amount);
  // Sent after every gain, because clients use it to keep their level up to date.
  TellLevel(*target);
}

void Experience::PerformLevelUp(VornActorBase& character, uint8_t level) {
  character.Dynamic().Level = level;
  if (const auto row = data::FindRow<data::LevelUp>(level)) character.Exp = row->KillRewardExp;
  character.ApplyLevelUp(level);
  // Points kept from before may already pay for further levels. Passing 0 adds none, but still
  // refreshes ExperienceNext and the reported progress.
  CheckLevelUp(character, 0);
  TellLevel(character);
}

void Experience::TellLevel(VornActorBase& character) {
  if (!framework::IsServer()) return;
  net::LevelUpBroadcast record;
  record.UserId = character.UID();
  record.Level = character.Dynamic().Level;
  m_Events.OnLevelUp(&character, record);
}

void Experience::CheckLevelUp(VornActorBase& actor, int32_t exp) {
  DynamicStatistics& state = actor.Dynamic();
  state.ExperiencePoint =
      int32_t(std::clamp<int64_t>(int64_t(state.ExperiencePoint) + exp, 0, INT32_MAX));
  Shared<data::LevelUp> next = NextLevel(state.Level);
  // ExpDif is the price of one level, so it is taken from the points and the rest carries over.
  // With 280 points and prices of 100, 150 and 200, two levels are gained and 30 points remain.
  for (; next && state.ExperiencePoint >= next->ExpDif; next = NextLevel(state.Level)) {
    state.ExperiencePoint -= next->ExpDif;
    actor.Exp = next->KillRewardExp;
    actor.ApplyLevelUp(++state.Level);
  }
  if (next) state.ExperienceNext = next->ExpDif;
  // Progress is a fraction of the next price. Without a next level there is nothing to divide by,
  // so it counts as full.
  actor.OnExperience(next ? float(state.ExperiencePoint) / float(next->ExpDif) : 1);
}

std::vector<CharacterRef> Experience::Participants(const VornActorBase& earner) {
  std::vector<CharacterRef> members = PartyOf(earner);
  std::erase_if(members, [](CharacterRef member) {
    return member->GetIsDead() && member->GetIsIncapacitated();
  });
  return members;
}

void Experience::Share(VornActorBase& earner, std::span<const CharacterRef> members, int32_t exp,
                       data::RefAttribute versusType) {
  const data::ShareGamePoint shares = SharesFor(members.size());
  int32_t slot = 0;
  const auto give = [&](ActorRef member) {
    // The slot advances even if PerformApplyExperience then turns the member away, so that portion
    // is not passed on. Of 200 points, a share of 60 gives 120. The product is 64-bit because it
    // can exceed int32_t.
    PerformApplyExperience(member, float(int64_t(exp) * shares.GetShare(slot++)) / 100, versusType);
  };
  give(&earner);
  for (const CharacterRef& member : members) {
    if (member.Get() != &earner) give(member);
  }
}

}  // namespace battle
