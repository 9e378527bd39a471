#pragma once

#include <set>
#include <utility>

#include "StagedMatch.h"
#include "battle/actors/ObjectManager.h"
#include "battle/server/bots/Bot.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"

namespace battle {

// Counts how often bots pass within a metre of an opponent with a ready attack and don't strike.
// Call Sample ten times a second.
class MissedChances {
 public:
  void Sample() {
    for (const auto& [userId, actor] : data::UserCache()->ActorDict) {
      if (actor->GetObject().GetComponent<server::Bot>()) Sample(*FindCharacter(userId));
    }
  }
  int Count() const { return m_Count; }

 private:
  static constexpr float Near = 1;  // metres
  // Seconds. Right after an attack none is ready, and bots step about for a moment.
  static constexpr double JustStruck = 3;

  void Sample(VornActorCharacter& bot) {
    const bool hasStruck = engine::Time::Now() - bot.ActorSkill().TimeLastUseSkill < JustStruck;
    if (hasStruck || bot.GetIsDead() || bot.GetIsIncapacitated()) {
      m_Chances.erase(bot.UID());
    } else if (!IsNearOpponent(bot)) {
      m_Count += int(m_Chances.erase(bot.UID()));
    } else if (HasReadyAttack(bot)) {
      m_Chances.insert(bot.UID());
    }
  }

  static bool IsNearOpponent(VornActorCharacter& bot) {
    return bool(ObjectManager::GetClosestObjectRange(
        &bot, bot.Position(), Near,
        {.Type = data::TargetType::Enemies, .ActorType = net::eActorType::Character}));
  }

  static bool HasReadyAttack(VornActorCharacter& bot) {
    if (!bot.IsReady()) return false;
    for (int32_t button = 1; button <= 6; ++button) {
      const SkillRows rows = bot.ActorSkill().GetSkillDataFullEnhanceBySequence(button, -1);
      if (rows && HasAny(rows.Skill->TargetType, data::TargetType::Enemy) &&
          bot.ActorSkill().CheckReadyUseSkill(rows.Skill->Id, *rows.Level,
                                              rows.Skill->IsNormalAttack))
        return true;
    }
    return false;
  }

  std::set<int32_t> m_Chances;  // bots that could strike somebody beside them
  int m_Count = 0;
};

}  // namespace battle
