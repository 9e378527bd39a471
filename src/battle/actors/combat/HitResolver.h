#pragma once

#include <optional>

#include "battle/actors/BattleTypes.h"
#include "battle/actors/combat/CombatEvents.h"
#include "battle/actors/combat/SupportCredit.h"

namespace battle {

class KillCredit;
class StatusRules;
class VornSkillObject;

// Resolves what a skill does to each of its targets, and applies damage and healing. A hit may
// trigger a skill that hits in turn, so members must not hold the data of a single hit.
class HitResolver {
 public:
  struct SkillUse {
    const data::Skill& Skill;
    const data::SkillLevel& Level;
    const VornSkillObject* SkillObj;
    ActorRef Caster;
    Vector3 TargetPosition;
  };

  HitResolver(CombatEvents& events, StatusRules& statuses, Experience& experience,
              KillCredit& kills)
      : m_Events(events), m_Statuses(statuses), m_Support(experience), m_Kills(kills) {}

  void ApplySkill(const SkillUse& use, std::span<const ActorRef> targetList);
  void PerformApplyDamage(ActorRef target, Hit hit);
  void PerformSkillMissed(ActorRef caster, int32_t skillId);

 private:
  // Both return the amount if the target itself was hit, and none otherwise.
  std::optional<int32_t> Harm(const SkillUse& use, VornActorBase& target);
  std::optional<int32_t> Heal(const SkillUse& use, VornActorBase& target);
  // Shares damage out among those who take it for the target. Returns whether the target itself
  // took a part.
  bool ShareOut(VornActorBase& target, const Hit& hit);
  void Strike(VornActorBase& receiver, const Hit& hit);
  void StealLife(const SkillUse& use, int32_t damage);
  void ApplyStatuses(const SkillUse& use, VornActorBase& target, std::optional<int32_t> landed);
  void TellHit(VornActorBase& target, const Hit& hit, bool isImmune);

  CombatEvents& m_Events;
  StatusRules& m_Statuses;
  SupportCredit m_Support;
  KillCredit& m_Kills;
};

}  // namespace battle
