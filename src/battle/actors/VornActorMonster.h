#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>

#include "battle/actors/VornActorBase.h"
#include "data/tables/CharacterTables.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace battle {

class AIState;
class MonsterBehaviour;

// The actions that a monster repeats only at intervals.
ENUM(CooldownType, int32_t, Random_Move, LookForTarget, Roaming, Max);

struct MonsterSkillUse {
  int32_t MonsterId = 0;
  int32_t SkillId = 0;
  int32_t SkillLevel = 0;
  int32_t TargetId = 0;
  net::eActorType TargetType = net::eActorType::None;
};

// A monster, boss, ward or summon. It holds the state that its shared behaviour asset works on.
// After its death it returns to its pool.
class VornActorMonster : public VornActorBase {
 public:
  using UseSkillCallback = engine::Callback<const MonsterSkillUse&>;

  Shared<net::MonsterDetail> MonsterDetail = Shared<net::MonsterDetail>::New();
  data::CharacterMonsterType MonsterType = {};
  data::CharacterMonsterElement MonsterElement = {};
  int32_t AssistExp = 0;
  data::TargetStatusDetectionType TargetStatusDetectionType =
      data::TargetStatusDetectionType::Normal;
  std::map<data::CharacterMonsterState, engine::List<Shared<data::MonsterSkill>>> StateSkills;
  std::map<int32_t, Shared<data::SkillCondition>> MonsterSkillDicts;
  Shared<data::MonsterSkill> SelectedSkill;
  bool IsTargetting = false;
  float StateTimeElapsed = 0;
  float RandomMoveCooldown = 0;

  VornActorMonster();
  ~VornActorMonster() override;

  MonsterRef AsMonster() override { return this; }
  int32_t PartyId() const override { return MonsterDetail ? MonsterDetail->MonsterPartyId : -1; }
  int32_t Level() const { return m_Level; }
  const std::string& MonsterName() const { return m_MonsterName; }

  // Takes statistics, skills and behaviour from a table row. Call ResetState afterwards to start
  // the behaviour.
  void InitialiseMonster(const Shared<data::CharacterMonster>& row);
  void AddAgent();
  // The monster dies after this many seconds; 0 or less sets no limit.
  void SetDuration(float duration);
  // Returns it to the pool: one second after its current animation, after the given time, or at
  // once.
  void Return(bool isByAnimationTime, float time);

  void SetMonsterBehavior(Shared<MonsterBehaviour> behavior);
  void ResetState();
  // Ignores the state that means "stay in the current one".
  void TransitionToState(const Shared<AIState>& nextState);
  void OnExitState() { StateTimeElapsed = 0; }
  bool CheckIfStateTimeElapsed(float duration) const { return StateTimeElapsed >= duration; }

  bool CheckIfCooldownElapsed(CooldownType type) const;
  void ResetCoolDown(CooldownType type, float duration);
  bool CheckIfSkillCooldownElapsed(int32_t id) const;
  void ResetSkillCoolDown(int32_t id, float duration);

  // A locked target is dropped when the time of the lock has passed.
  void SetTarget(int32_t targetId, net::eActorType targetActorType, bool isLockTarget);
  // Sets the target of those summons that have none yet.
  void SetSummonTarget(int32_t targetId, net::eActorType targetActorType, bool isLockTarget);
  void ResetTarget() override;
  ActorRef GetTargetActor() const;
  bool IsLockTarget() const { return m_IsLockTarget; }
  float LockTargetDistance() const { return m_LockTargetDistance; }

  // The place that the monster stays near; for a summon, where its summoner stands.
  Vector3 AnchoredPosition() const;
  void SetAnchoredPosition(Vector3 position) { m_AnchoredPosition = position; }
  bool IsAIMoving() const;
  void OnMoveCallback(Vector3 position, bool warp);
  void SetUseSkillCallback(UseSkillCallback update) { m_UseSkillCallback = std::move(update); }
  void OnUseSkillCallback(const MonsterSkillUse& use);

  void ApplyDamage(const Hit& hit) override;
  void ApplyDead(ActorRef caster) override;
  void Retire() override;
  void SetUpActorControl(Shared<engine::AnimatorController> animRuntime) override;

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 protected:
  void OnAssistActorMove(const MonsterMove& move) override;

 private:
  using Cooldowns = std::array<double, std::size_t(CooldownType::Max)>;

  void TakeSkills(const data::CharacterMonster& row);
  void LoadMonsterBehaviour(const data::CharacterMonster& row);
  void UpdateState(float deltaTime);
  void Fall(ActorRef caster);
  void TurnOnAttacker(ActorRef attacker);
  void ResetCharacter();

  int32_t m_Level = 0;
  std::string m_MonsterName;
  std::optional<float> m_ApplyDeadDuration;  // seconds left to live
  float m_LockTargetDistance = 1;
  float m_LockTargetTime = 0;
  float m_CurrentLockTargetTime = 0;
  bool m_IsLockTarget = false;
  UseSkillCallback m_UseSkillCallback;
  Shared<MonsterBehaviour> m_DefaultBehaviour;
  Shared<AIState> m_currentState;
  Shared<AIState> m_remainState;
  Vector3 m_AnchoredPosition;
  // Game times at which each skill and action is ready again. Empty while the monster is in its
  // pool.
  std::unordered_map<int32_t, double> m_SkillCooldownDic;
  std::optional<Cooldowns> m_CooldownKeys;
};

}  // namespace battle
