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
struct SkillRows;
struct StatusApplication;
struct StatusId;

// The entry point to the combat rules. On an online client, operations that decide an outcome do
// nothing: the server decides, sends what CombatEvents raises, and the client replays it.
class CombatSystem : public framework::ZarnBaseSystem, public CombatEvents, public PlayerCombat {
 public:
  bool IsOnBattle = false;      // a match is running on this client
  bool IsZeroCooldown = false;  // skills have no cooldown, as in practice mode
  bool IsLoggingHits = false;   // the debug console wants a line for each hit

  CombatSystem();
  ~CombatSystem() override;
  // Throws if the program has no such service.
  static CombatSystem& I();

  // Hits. The skill object may be none if the skill has no projectile.
  void ApplySkill(const data::Skill& skillData, const data::SkillLevel& skillLevelData,
                  const VornSkillObject* skillObj, ActorRef caster,
                  std::span<const ActorRef> targetList, Vector3 targetPosition);
  void PerformApplyDamage(ActorRef target, const Hit& hit);
  void PerformSkillMissed(ActorRef caster, int32_t skillId);

  // Experience and death.
  void PerformApplyExperience(ActorRef target, float exp,
                              data::RefAttribute versusType = data::RefAttribute::None);
  void CheckLevelUp(ActorRef actor, int32_t exp);
  // Raises a character to a level without experience, and announces it.
  void PerformLevelUp(ActorRef target, uint8_t level);
  // Gives the party its share of the experience that a character has collected.
  void DistributeExperience(ActorRef self, int32_t exp);
  // Handler for an actor's OnDead.
  void DistributeKillAndExperience(ActorRef self, ActorRef killer);
  void PerformDead(ActorRef victim, ActorRef killer,
                   net::ZarnExtendedDeadByEnvironment deadBy = {});
  void PerformBeatdown(ActorRef victim, ActorRef killer, net::ZarnExtendedDeadByEnvironment deadBy);

  // Statuses.
  void PerformApplyStatus(const StatusApplication& application, SkillEffects skillEffects);
  // Announces that these statuses of the actor have been cancelled.
  void TellCancelled(VornActorBase& actor, std::span<const StatusId> ids);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           SkillEffects skillEffectList);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           data::EffectType effectType);
  void PerformCancelStatus(ActorRef target, net::EffectOriginType originType,
                           data::EffectGroup effectGroup);
  void PerformCancelAllStatus(ActorRef target, net::EffectOriginType originType);
  // The target's id is used only by items that revive.
  void ApplyItem(int32_t itemId, ActorRef caster, Vector3 targetPosition, int32_t targetId);
  // Gives the actor the department bonuses of its party.
  void ApplyAllPartyDepartmentStatus(CharacterRef actor, bool isIncludeSelf);
  // Gives the bonus of the actor's department to its party, or takes it away.
  void PerformDepartmentStatus(CharacterRef actor, bool isCancel);

  // These only announce a push. The actor moves itself.
  void PerformPush(ActorRef actor, const Push& push);
  void PerformStopPush(ActorRef actor, Vector3 targetPosition, bool isReachDestination);

  // Uses a skill that the rules start themselves. Clients repeat it with the same random seed.
  void PerformUseSkill(ActorRef caster, ActorRef target, net::EquipmentSubType equipmentSubType,
                       const SkillRows& skill, Vector3 direction);
  // Presses a skill button on behalf of an actor, for example when it is provoked.
  void PerformUseSkill(ActorRef caster, ActorRef target, net::EquipmentSubType equipmentSubType,
                       int32_t sequence, Vector3 direction);
  // The server handles such a press like the request of a player.
  void SetCallbackSkillCommand(SkillCommandCallback callback);
  // Handler for the OnSkillInterrupt event of an actor's skills. Ends its aim and its cast.
  void OnSkillInterrupt(int32_t uId, int32_t actorType);

  // Between matches: ends aims, targets, projectiles and floating numbers.
  void Reset();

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
