/*
 * Runs a monster from its catalogue row to its return to the pool. InitialiseMonster fills in
 * statistics, skills and a default behaviour, but UpdateState does nothing until ResetState has
 * made that behaviour's first state current. Each frame then ticks the parts, runs the current
 * state and counts down the lock on the target. Hits can turn the monster on its attacker or,
 * below one hit point, lead through Fall to its death. Cooldowns exist only between OnEnable and
 * ResetCharacter, which also runs on disabling.
 */
#include "battle/actors/VornActorMonster.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/monsters/MonsterBehaviour.h"
#include "battle/actors/statistics/EquipmentStatistics.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle {

using data::AnimationType;
using data::CharacterMonsterType;
using engine::Time;

REGISTER_CLASS(VornActorMonster, "Zarn.Vorn.Actor.VornActorMonster");

namespace {

// Seconds that a dead monster stays after its animation.
constexpr float LingerTime = 1;

// The row's Hp fills both the current and the maximum hit points, so a row with 300 starts at 300
// of 300. The initialisers must keep the order in which StaticStatistics declares its fields.
StaticStatistics StatisticsOf(const data::CharacterMonster& row) {
  return {.HitPoint = row.Hp,
          .MaxHitPoint = row.Hp,
          .PhysicalAttack = float(row.PhysicalAttack),
          .PhysicalDefence = float(row.PhysicalDefence),
          .MagicAttack = float(row.MagicAttack),
          .MagicDefence = float(row.MagicDefence),
          .Dodge = row.Dodge,
          .CriticalRate = row.CriticalRate,
          .AttackSpeed = row.AttackSpeed,
          .MovementSpeed = row.MoveSpeed,
          .AttackRange = row.AttackRange,
          .SightRange = row.SightRange,
          .CooldownValue = row.CooldownTime,
          .Penetration = float(row.Penetration),
          .LifeSteal = row.LifeSteal,
          .HitPointRegeneration = float(row.HpRegenRate),
          .HitPointRegenerationDelay = row.HpRegenDelay,
          .HitPointRegenerationInterval = row.HpRegenInterval};
}

// The order of the tests matters: a boss gets its own behaviour only where the rules are applied,
// and elsewhere takes the one named after its aggressive type. A Static ward shares WardAggressive
// with an Aggressive one.
std::string BehaviourNameOf(const data::CharacterMonster& row, bool isServer) {
  using enum data::CharacterMonsterAggressiveType;
  if (row.Type == CharacterMonsterType::Boss && isServer) return "AggressiveBoss";
  if (row.Type != CharacterMonsterType::Ward) return engine::EnumText(row.AggressiveType);
  if (row.AggressiveType == Passive) return "WardPassive";
  return row.AggressiveType == Aggressive || row.AggressiveType == Static ? "WardAggressive" : "";
}

}  // namespace

VornActorMonster::VornActorMonster() {
  m_ActorType = int32_t(net::eActorType::Monster);
}

VornActorMonster::~VornActorMonster() = default;

void VornActorMonster::OnCreate() {
  VornActorBase::OnCreate();
  const data::GameConfigModel& config = data::GameConfigModel::I();
  // A negative time becomes 0. SetTarget then starts no countdown, so a lock does not run out by
  // itself.
  m_LockTargetTime = std::max(config.MonsterLockTargetTime, 0.0f);
  m_LockTargetDistance = std::max(config.MonsterLockTargetDistance, 1.0f);
}

void VornActorMonster::OnEnable() {
  // A monster from the pool may still be marked dead from its last life. The cooldowns are made
  // anew because ResetCharacter drops them, and without them CheckIfCooldownElapsed stays false.
  Dynamic().IsDead = false;
  m_CooldownKeys = Cooldowns{};
  // Its aura has ended while nobody was near.
  if (framework::AppliesRules()) ActorSkill().EnhanceEquipmentSkills();
}

void VornActorMonster::OnUpdate() {
  const float deltaTime = Time::Delta();
  UpdateState(deltaTime);
  // UpdateState may just have killed it, so death is tested again before the limited lifetime
  // counts down. With 0.05 seconds left, a frame of 0.1 gives -0.05 and it dies without a caster.
  if (!m_ApplyDeadDuration || GetIsDead()) return;
  if ((*m_ApplyDeadDuration -= deltaTime) <= 0) ApplyDead(nullptr);
}

void VornActorMonster::OnDisable() {
  ResetCharacter();
}

void VornActorMonster::UpdateState(float deltaTime) {
  if (!m_currentState || GetIsDead()) return;
  TickParts(deltaTime);
  // A status may have killed it just now.
  if (!m_currentState || GetIsDead()) return;
  StateTimeElapsed += deltaTime;
  // The state may call TransitionToState while it runs and so replace m_currentState. This copy
  // keeps the running state alive until it returns.
  const Shared<AIState> state = m_currentState;
  state->UpdateState(*this);
  // Counts only while positive, so 0 means no countdown. With 0.02 left, a frame of 0.05 drops the
  // target and returns to the default state.
  if (m_CurrentLockTargetTime > 0 && (m_CurrentLockTargetTime -= deltaTime) <= 0) ResetTarget();
}

void VornActorMonster::SetUpActorControl(Shared<engine::AnimatorController> animRuntime) {
  VornActorBase::SetUpActorControl(animRuntime);
  // A server leaves here, so the control with the monster's animation parameters is made only on
  // clients.
  if (m_IsServer) return;
  AC = std::make_unique<VornActorMonsterControl>(m_Animator, m_AudioSource);
  AC->ActorSoundObject = ActorSoundObject;
  AC->SetAnimationSpeed(1);
}

void VornActorMonster::InitialiseMonster(const Shared<data::CharacterMonster>& row) {
  m_MonsterName = row->Name;
  m_Level = row->Level;
  StaticStatistics numbers = StatisticsOf(*row);
  // Must come before SetBaseStatistics, which is given the corrected numbers. They go under the
  // Weapon slot, as the skills do in TakeSkills.
  DropNegativeDefence(numbers, "Monster", row->Id);
  ActorStatistics().SetBaseStatistics(net::EquipmentSubType::Weapon, numbers);
  Exp = row->Exp;
  AssistExp = row->AssistExp;
  TakeSkills(*row);
  LoadMonsterBehaviour(*row);
}

void VornActorMonster::TakeSkills(const data::CharacterMonster& row) {
  // Clearing comes before the early return, so a row without states leaves no skills from an
  // earlier row.
  ActorSkill().RemoveAllEquipmentSkill();
  StateSkills.clear();
  if (row.MonsterStates.IsNoneOrEmpty()) return;
  SkillLevels skills;
  for (const Shared<data::MonsterState>& state : row.MonsterStates) {
    StateSkills[state->StateType] = state->MonsterSkills;
    for (const Shared<data::MonsterSkill>& entry : state->MonsterSkills) {
      const auto level = VornSkillManager::GetSkillLevelData(entry->SkillLevelId);
      const auto skill = level ? VornSkillManager::GetSkillData(level->SkillId) : nullptr;
      // An entry whose level or skill is unknown teaches nothing, though it stays listed in
      // StateSkills.
      if (!skill) continue;
      // A skill named by several states is kept once, and the last entry wins, not the highest:
      // level 3 followed by level 1 leaves level 1.
      std::erase_if(skills, [&](const auto& known) { return known.first == skill; });
      skills.emplace_back(skill, level->Level);
    }
  }
  ActorSkill().AddEquipmentSkill(net::EquipmentSubType::Weapon, std::move(skills));
}

void VornActorMonster::LoadMonsterBehaviour(const data::CharacterMonster& row) {
  MonsterType = row.Type;
  MonsterElement = row.Element;
  if (MonsterType == CharacterMonsterType::Ward) IsTargetting = true;
  // Only stores the behaviour. ResetState makes its first state current.
  m_DefaultBehaviour = GetMonsterBehaviour(BehaviourNameOf(row, framework::AppliesRules()));
}

void VornActorMonster::AddAgent() {
  // The speed is copied, so the statistics must be set before this call.
  m_Agent->Speed = Static().MovementSpeed;
  m_Agent->SetEnabled(true);
}

void VornActorMonster::SetDuration(float duration) {
  // Zero or less changes nothing: a monster without a limit stays without one, and a running
  // countdown goes on.
  if (duration > 0) m_ApplyDeadDuration = duration;
}

void VornActorMonster::SetMonsterBehavior(Shared<MonsterBehaviour> behavior) {
  m_DefaultBehaviour = std::move(behavior);
  ResetState();
}

void VornActorMonster::ResetState() {
  m_currentState = m_DefaultBehaviour ? m_DefaultBehaviour->DefaultState : nullptr;
  m_remainState = m_DefaultBehaviour ? m_DefaultBehaviour->remainState : nullptr;
}

void VornActorMonster::TransitionToState(const Shared<AIState>& nextState) {
  // The remain state is a marker for staying put, so a decision can return it without leaving the
  // current state. Naming the current state itself is not filtered out and runs OnExitState again.
  if (!nextState || nextState == m_remainState) return;
  m_currentState = nextState;
  OnExitState();
}

bool VornActorMonster::CheckIfCooldownElapsed(CooldownType type) const {
  // Each key holds the time at which the cooldown ends. Started at 10 for 2.5 seconds it holds
  // 12.5, and it has elapsed from 12.5 on.
  return m_CooldownKeys && m_CooldownKeys->at(std::size_t(type)) <= Time::Now();
}

void VornActorMonster::ResetCoolDown(CooldownType type, float duration) {
  if (m_CooldownKeys) m_CooldownKeys->at(std::size_t(type)) = Time::Now() + duration;
}

bool VornActorMonster::CheckIfSkillCooldownElapsed(int32_t id) const {
  const auto readyAt = m_SkillCooldownDic.find(id);
  // A skill that has not been used since the last reset has no entry and is ready.
  return readyAt == m_SkillCooldownDic.end() || readyAt->second <= Time::Now();
}

void VornActorMonster::ResetSkillCoolDown(int32_t id, float duration) {
  m_SkillCooldownDic[id] = Time::Now() + duration;
}

void VornActorMonster::OnAssistActorMove(const MonsterMove&) {
  // When the actor it assists moves, its own random move is put off by a draw from the rule dice.
  ResetCoolDown(CooldownType::Random_Move, RuleDice().NextFloat());
}

void VornActorMonster::SetTarget(int32_t targetId, net::eActorType targetActorType,
                                 bool isLockTarget) {
  TargetUID = targetId;
  TargetActorType = targetActorType;
  // An id of -1 means no target and cancels the lock as well. Each call with a lock restarts the
  // full countdown.
  IsTargetting = targetId != -1;
  m_IsLockTarget = IsTargetting && isLockTarget;
  m_CurrentLockTargetTime = m_IsLockTarget ? m_LockTargetTime : 0;
}

void VornActorMonster::SetSummonTarget(int32_t targetId, net::eActorType targetActorType,
                                       bool isLockTarget) {
  for (const auto& [effectId, summons] : ActorSkill().SummonDict) {
    for (const int32_t uid : summons.SummonUids) {
      const MonsterRef summon = FindMonster(uid);
      // Summons that already have a target keep it.
      if (summon && summon->TargetUID < 0)
        summon->SetTarget(targetId, targetActorType, isLockTarget);
    }
  }
}

void VornActorMonster::ResetTarget() {
  SetTarget(-1, net::eActorType::None, false);
  // With its own position as destination, IsAIMoving is false and it stops where it stands.
  TargetPosition = PendingTargetPosition = Position();
  DirtyTargetDestination = true;
  ResetState();
}

ActorRef VornActorMonster::GetTargetActor() const {
  // The target is looked up by id and kind on each call, so no pointer to it is kept.
  return TargetUID == -1 ? nullptr : FindActor(TargetUID, TargetActorType);
}

Vector3 VornActorMonster::AnchoredPosition() const {
  // While it assists an actor the anchor moves along with that actor.
  return AssistActor() ? AssistActor()->Position() : m_AnchoredPosition;
}

bool VornActorMonster::IsAIMoving() const {
  return !ApproximatelyEqual(TargetPosition, Position());
}

void VornActorMonster::OnMoveCallback(Vector3 position, bool warp) {
  IsMoving = true;
  OnMove({ActorID(), UID(), position, warp, AlwaysActive(), IsTargetting});
}

void VornActorMonster::OnUseSkillCallback(const MonsterSkillUse& use) {
  m_UseSkillCallback(use);
}

void VornActorMonster::ApplyDamage(const Hit& hit) {
  if (GetIsDead()) return;
  VornActorBase::ApplyDamage(hit);
  if (!m_IsServer) OnHitPoint(ActorStatistics().HitPointRatio());
  if (Dynamic().HitPoint < 1) {
    Fall(hit.Caster);
  } else if (!hit.IsHeal) {
    // Healing neither draws it to the caster nor makes it flinch. A boss turns on its attacker but
    // does not flinch.
    TurnOnAttacker(Responsible(hit.Caster));
    if (MonsterType != CharacterMonsterType::Boss) AC->SetTrigger(AnimationType::Hit);
  }
}

void VornActorMonster::Fall(ActorRef caster) {
  Combat().PerformCancelAllStatus(this, SkillItemOrArea);
  ActorSkill().RemoveSkillObjectData(data::SkillType::Active, SkillObjectType::Projectile,
                                     ProjectileType::Attach);
  if (m_IsServer) {
    // From here on ApplyDamage ignores further hits.
    Dynamic().IsDead = true;  // the combat rules complete the death after announcing the hit
  } else {
    ApplyDead(caster);
  }
}

void VornActorMonster::TurnOnAttacker(ActorRef attacker) {
  if (!attacker) return;
  const bool isItsTarget = TargetUID == attacker->UID() && TargetActorType == attacker->Kind();
  // Target 7 stays the target when 9 attacks, but a new hit from 7 renews the lock. The kind is
  // compared along with the id, as FindActor needs both.
  if (TargetUID == -1 || isItsTarget) SetTarget(attacker->UID(), attacker->Kind(), true);
}

void VornActorMonster::ApplyDead(ActorRef caster) {
  // Stops the countdown in OnUpdate, whatever the cause of death.
  m_ApplyDeadDuration.reset();
  ResetTarget();
  ActorSkill().RemoveAllEquipmentSkill();
  ActorStatusEffect().RemoveAllStatus();
  VornActorBase::ApplyDead(caster);
  // A handler of the death may have returned it to the pool already.
  if (m_IsServer || !GetIsDead()) return;
  AC->SetAnimationSpeed(1);
  // A flinch still pending could otherwise play over the death. Die is set last so that it stays
  // the current animation.
  AC->ResetTrigger(AnimationType::Hit);
  AC->SetTrigger(AnimationType::Die);
  if (framework::IsStandalone()) Return(true, 0);
}

void VornActorMonster::Return(bool isByAnimationTime, float time) {
  if (isByAnimationTime) {
    const float clip = AC->GetCurrentAnimationLength();
    // A clip of 2.5 seconds gives a wait of 3.5. Without a clip it returns at once.
    time = clip > 0 ? clip + LingerTime : 0;
  }
  if (time > 0 && IsActiveInScene()) {
    // The delayed call passes a time of 0, so it takes the other branch and does not wait again.
    CallAfter(time, [self = Ref(this)] { self->Return(false, 0); });
  } else {
    framework::ZarnFramework::GetSystem<VornActorSystem>()->ReturnShapeToPool(this);
  }
}

// Reached from both OnDisable and Retire, so it must bear being run twice in a row.
void VornActorMonster::ResetCharacter() {
  ResetActivity();
  m_SkillCooldownDic.clear();
  m_ApplyDeadDuration.reset();
  m_CooldownKeys.reset();
  IsUseAssistActorStatistic = false;
  ForceUseSkillLevel = 0;
}

void VornActorMonster::Retire() {
  // Without a default behaviour ResetState installs no state, so a retired monster needs
  // InitialiseMonster or SetMonsterBehavior before it can act again.
  m_DefaultBehaviour = nullptr;
  m_UseSkillCallback = nullptr;
  VornActorBase::Retire();
  ResetCharacter();
  SelectedSkill = nullptr;
  MonsterSkillDicts.clear();
  StateTimeElapsed = RandomMoveCooldown = 0;
}

}  // namespace battle
