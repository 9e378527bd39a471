#pragma once

#include <memory>

#include "battle/actors/combat/CombatEvents.h"
#include "battle/actors/combat/PlayerCombat.h"
#include "framework/core/ZarnBaseSystem.h"

namespace battle {

class DepartmentBonuses;
class Experience;
class HitResolver;
class KillCredit;
class PushReports;
class SkillStarter;
class StatusRules;
class VornSkillObject;
struct Push;

// The front of the combat rules. What decides an outcome does nothing on an online client; the
// server sends what CombatEvents tells, and the client replays that.
class CombatSystem : public framework::ZarnBaseSystem, public CombatEvents, public PlayerCombat {
 public:
  bool IsOnBattle = false;      // a match runs on this client
  bool IsZeroCooldown = false;  // Skills have no cooldown in practice.
  bool IsLoggingHits = false;   // the debug console wants a line for each hit

  CombatSystem();
  ~CombatSystem() override;
  // Throws where the program has no such service.
  static CombatSystem& I();

  // Hits. The skill object may be none for a skill that is no projectile.
  void ApplySkill(const data::Skill& skillData, const data::SkillLevel& skillLevelData,
                  const VornSkillObject* skillObj, ActorRef caster,
                  std::span<const ActorRef> targetList, Vector3 targetPosition);
  void PerformApplyDamage(ActorRef target, const Hit& hit);
  void PerformSkillMissed(ActorRef caster, int32_t skillId);

  // Experience and death.
  void PerformApplyExperience(ActorRef target, float exp,
                              data::RefAttribute versusType = data::RefAttribute::None);
  void CheckLevelUp(ActorRef actor, int32_t exp);
  // Gives a character a level that it has not earned, and announces it.
  void PerformLevelUp(ActorRef target, uint8_t level);
  // Shares what a character has picked up with its party.
  void DistributeExperience(ActorRef self, int32_t exp);
  // A handler for an actor's OnDead.
  void DistributeKillAndExperience(ActorRef self, ActorRef killer);
  void PerformDead(ActorRef victim, ActorRef killer,
                   net::ZarnExtendedDeadByEnvironment deadBy = {});
  void PerformBeatdown(ActorRef victim, ActorRef killer, net::ZarnExtendedDeadByEnvironment deadBy);

  // Statuses. With isApplySelf the effects meant for the caster go to it, else the others to the
  // target.
  void PerformApplyStatus(ActorRef target, ActorRef caster, int32_t damageCaused,
                          Vector3 targetPosition, SkillEffects skillEffects,
                          net::EffectOriginType originType, bool isPassive, bool isApplySelf,
                          bool isForce);
  // Announces these skill effects as cancelled; with doCancel it cancels them first.
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           std::span<const int32_t> cancelSkillEffectIdList, bool doCancel);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           SkillEffects skillEffectList);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           data::EffectType effectType);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           data::EffectGroup effectGroup);
  void PerformCancelAllStatus(ActorRef target, net::EffectOriginType originType);
  // The target's id counts only for an item that revives.
  void ApplyItem(int32_t itemId, ActorRef caster, Vector3 targetPosition, int32_t targetId);
  // Gives the actor the bonuses of its party's departments.
  void ApplyAllPartyDepartmentStatus(CharacterRef actor, bool isIncludeSelf);
  // Gives the bonus of the actor's department to its party, or takes it away.
  void PerformDepartmentStatus(CharacterRef actor, bool isCancel);

  // These announce a push; the actor moves itself.
  void PerformPush(ActorRef actor, const Push& push);
  void PerformStopPush(ActorRef actor, Vector3 targetPosition, bool isReachDestination);

  // A skill that the rules start themselves, with a seed that clients repeat.
  void PerformUseSkill(ActorRef caster, ActorRef target, net::EquipmentSubType equipmentSubType,
                       const data::Skill& skillData, const data::SkillLevel& skillLevelData,
                       int32_t sequence, int32_t comboSequence, int32_t nextComboSequence,
                       Vector3 direction, Shared<net::ChargeRatio> chargeRatio = nullptr);
  // Presses a skill button for an actor, as when it is provoked.
  void PerformUseSkill(ActorRef caster, ActorRef target, net::EquipmentSubType equipmentSubType,
                       int32_t sequence, Vector3 direction);
  // The server takes such a press as it takes a player's request.
  void SetCallbackSkillCommand(SkillCommandCallback callback);
  // A handler for the OnSkillInterrupt of an actor's skills: ends its aim and its cast.
  void OnSkillInterrupt(int32_t uId, int32_t actorType);

  // Between matches: ends aims, targets, projectiles and floating numbers.
  void Reset();
  // Every active actor has this among the handlers of its OnDead.
  void TellDeath(ActorRef victim, ActorRef killer) { OnActorDead(victim, killer); }

 private:
  std::unique_ptr<StatusRules> m_Statuses;
  std::unique_ptr<DepartmentBonuses> m_Departments;
  std::unique_ptr<Experience> m_Experience;
  std::unique_ptr<KillCredit> m_Kills;
  std::unique_ptr<HitResolver> m_Hits;
  std::unique_ptr<PushReports> m_Pushes;
  std::unique_ptr<SkillStarter> m_Skills;
};

}  // namespace battle
