/*
 * Gives the rest of the program a single place to call for combat, and passes nearly all the work
 * on to specialised parts that it owns. Those parts hold references to this system and to each
 * other, so the order in which they are made matters. The methods here mostly add guards, such as
 * turning away a missing actor before a part receives it by reference. Skill use, interruption and
 * the reset between matches have steps of their own.
 */
#include "battle/actors/combat/CombatSystem.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/DepartmentBonuses.h"
#include "battle/actors/combat/Experience.h"
#include "battle/actors/combat/HitResolver.h"
#include "battle/actors/combat/KillCredit.h"
#include "battle/actors/combat/PushReports.h"
#include "battle/actors/combat/SkillStarter.h"
#include "battle/actors/combat/StatusRules.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle {

using net::EffectOriginType;

REGISTER_CLASS(CombatSystem, "Zarn.Vorn.Combat.CombatSystem");

// Members are made in the order of their declaration in the class, whatever the order of this
// list. Each part may use only those declared above it: KillCredit needs m_Experience, and
// HitResolver needs the statuses, the experience and the kills. Moving a declaration up could
// dereference a pointer that is still empty. Destruction runs the other way, so a part goes before
// those it refers to.
CombatSystem::CombatSystem()
    : m_Statuses(std::make_unique<StatusRules>(*this)),
      m_Departments(std::make_unique<DepartmentBonuses>(*m_Statuses)),
      m_Experience(std::make_unique<Experience>(*this)),
      m_Kills(std::make_unique<KillCredit>(*this, *m_Experience)),
      m_Hits(std::make_unique<HitResolver>(*this, *m_Statuses, *m_Experience, *m_Kills)),
      m_Pushes(std::make_unique<PushReports>(*this)),
      m_Skills(std::make_unique<SkillStarter>(*this)) {
  m_SystemName = "CombatSystem";
}

// Defined here because the header only declares the part classes, and unique_ptr needs the
// complete types to delete them.
CombatSystem::~CombatSystem() = default;

CombatSystem& CombatSystem::I() {
  return *framework::ZarnFramework::GetSystem<CombatSystem>();
}

void CombatSystem::ApplySkill(const data::Skill& skillData, const data::SkillLevel& skillLevelData,
                              const VornSkillObject* skillObj, ActorRef caster,
                              std::span<const ActorRef> targetList, Vector3 targetPosition) {
  m_Hits->ApplySkill({skillData, skillLevelData, skillObj, caster, targetPosition}, targetList);
}

void CombatSystem::PerformApplyDamage(ActorRef target, const Hit& hit) {
  m_Hits->PerformApplyDamage(target, hit);
}

void CombatSystem::PerformSkillMissed(ActorRef caster, int32_t skillId) {
  m_Hits->PerformSkillMissed(caster, skillId);
}

void CombatSystem::PerformApplyExperience(ActorRef target, float exp,
                                          data::RefAttribute versusType) {
  m_Experience->PerformApplyExperience(target, exp, versusType);
}

void CombatSystem::CheckLevelUp(ActorRef actor, int32_t exp) {
  // Experience takes the actor by reference, so a missing one has to be stopped here.
  if (actor) m_Experience->CheckLevelUp(*actor, exp);
}

void CombatSystem::PerformLevelUp(ActorRef target, uint8_t level) {
  // Monsters are ignored, as only characters can be raised to a level this way.
  if (target && target->IsCharacter()) m_Experience->PerformLevelUp(*target, level);
}

void CombatSystem::DistributeExperience(ActorRef self, int32_t exp) {
  if (!self || !framework::IsServer()) return;
  // The participants are worked out from the actor at the moment of the call, so a later change of
  // the party does not alter who gets this share.
  m_Experience->Share(*self, Experience::Participants(*self), exp, data::RefAttribute::None);
}

void CombatSystem::DistributeKillAndExperience(ActorRef self, ActorRef killer) {
  m_Kills->DistributeKillAndExperience(self, killer);
}

void CombatSystem::PerformDead(ActorRef victim, ActorRef killer,
                               net::ZarnExtendedDeadByEnvironment deadBy) {
  m_Kills->PerformDead(victim, killer, deadBy);
}

void CombatSystem::PerformBeatdown(ActorRef victim, ActorRef killer,
                                   net::ZarnExtendedDeadByEnvironment deadBy) {
  m_Kills->PerformBeatdown(victim, killer, deadBy);
}

void CombatSystem::PerformApplyStatus(const StatusApplication& application,
                                      SkillEffects skillEffects) {
  m_Statuses->PerformApplyStatus(application, skillEffects);
}

void CombatSystem::TellCancelled(VornActorBase& actor, std::span<const StatusId> ids) {
  // Cancels nothing itself; the caller names statuses whose cancellation it has already dealt
  // with.
  m_Statuses->TellCancelled(actor, ids);
}

void CombatSystem::PerformCancelStatus(ActorRef target, EffectOriginType originType,
                                       SkillEffects skillEffectList) {
  m_Statuses->PerformCancelStatus(target, originType, skillEffectList);
}

void CombatSystem::PerformCancelStatus(ActorRef target, EffectOriginType originType,
                                       data::EffectType effectType) {
  m_Statuses->PerformCancelStatus(target, originType, effectType);
}

void CombatSystem::PerformCancelStatus(ActorRef target, EffectOriginType originType,
                                       data::EffectGroup effectGroup) {
  m_Statuses->PerformCancelStatus(target, originType, effectGroup);
}

void CombatSystem::PerformCancelAllStatus(ActorRef target, EffectOriginType originType) {
  m_Statuses->PerformCancelAllStatus(target, originType);
}

void CombatSystem::ApplyItem(int32_t itemId, ActorRef caster, Vector3 targetPosition,
                             int32_t targetId) {
  m_Statuses->ApplyItem(itemId, caster, targetPosition, targetId);
}

void CombatSystem::ApplyAllPartyDepartmentStatus(CharacterRef actor, bool isIncludeSelf) {
  if (actor) m_Departments->ApplyAllPartyDepartmentStatus(*actor, isIncludeSelf);
}

void CombatSystem::PerformDepartmentStatus(CharacterRef actor, bool isCancel) {
  // A DepartmentId of 0 means that there is no bonus to give or take away. To cancel a bonus, call
  // this while the actor still has its old id, because with 0 the call does nothing.
  if (actor && actor->DepartmentId != 0) m_Departments->PerformDepartmentStatus(*actor, isCancel);
}

void CombatSystem::PerformPush(ActorRef actor, const Push& push) {
  m_Pushes->PerformPush(actor, push);
}

void CombatSystem::PerformStopPush(ActorRef actor, Vector3 targetPosition,
                                   bool isReachDestination) {
  m_Pushes->PerformStopPush(actor, targetPosition, isReachDestination);
}

void CombatSystem::PerformUseSkill(ActorRef caster, ActorRef target,
                                   net::EquipmentSubType equipmentSubType, const SkillRows& skill,
                                   Vector3 direction) {
  if (!caster || !framework::AppliesRules()) return;
  net::SkillCommandBroadcast command;
  command.EquipmentSubTypeId = uint8_t(equipmentSubType);
  // The record has narrower fields than the table: the id must fit 16 bits and the level and both
  // sequences 8 bits. A level of 3 arrives as 3, but 256 would arrive as 0.
  command.SkillId = uint16_t(skill.Skill->Id);
  command.SkillLevel = uint8_t(skill.Level->Level);
  command.Sequence = uint8_t(skill.Skill->Sequence);
  command.ComboSequence = uint8_t(skill.Skill->ComboSequence);
  m_Skills->UseWithSharedSeed(*caster, target, direction, std::move(command));
}

void CombatSystem::PerformUseSkill(ActorRef caster, ActorRef target,
                                   net::EquipmentSubType equipmentSubType, int32_t sequence,
                                   Vector3 direction) {
  if (!caster || !framework::AppliesRules()) return;
  // Only the number of the button is known here, unlike in the overload above, where the caller
  // has already chosen the skill and its level.
  m_Skills->PressButton(*caster, target, equipmentSubType, sequence, direction);
}

void CombatSystem::SetCallbackSkillCommand(SkillCommandCallback callback) {
  // There is room for one callback, so a second call replaces the first.
  m_Skills->CallbackSkillCommand = std::move(callback);
}

void CombatSystem::OnSkillInterrupt(int32_t uId, int32_t actorType) {
  const ActorRef actor = FindActor(uId, actorType);
  if (!actor) return;
  // Aiming belongs to the player at this client, so an interruption of any other actor must leave
  // the aim alone.
  if (IsLocalCharacter(*actor)) InterruptAim();
  VornActorSkill& skills = actor->ActorSkill();
  // Clients only know the charge of another character by its particles.
  if (skills.ChargingSkillId() != 0 || !skills.ChargeParticleEffectList.empty())
    skills.CancelChargingSkill();
  // Runs even if nothing was being charged, since a cast can be under way without a charge.
  skills.StopCasting();
}

void CombatSystem::Reset() {
  // Cleared first, so that code that runs during the rest of the reset already sees the match as
  // over. IsZeroCooldown and IsLoggingHits keep their values.
  IsOnBattle = false;
  ProjectileRegistry::Current().RemoveAllProjectileSpawner();
  // Raised last, when the projectile spawners are gone, so listeners clean up after the match and
  // not in the middle of it.
  OnReset();
}

}  // namespace battle
