#pragma once

#include <optional>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/data/SkillRows.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Random.h"

namespace battle::server {

enum class EBehaviourState { Standard, FightBoss };

// Carries out one decision at a time for the character beside it: a walk, a skill or a wait. When
// that has run out, it asks for the next.
class Bot : public engine::Component {
 public:
  engine::Callback<Bot&> OnIdle;
  engine::Callback<int32_t, engine::Vector2> OnMove;  // user id, direction; zero stops
  engine::Callback<Bot&, VornActorBase&, const data::Skill&, const data::SkillLevel&> OnUseSkill;
  engine::Callback<Bot&, ActorRef> OnTriggerTakeDamage;  // The second argument is the attacker.
  EBehaviourState BehaviourState = EBehaviourState::Standard;
  Ref<engine::Object> HidingArea;  // The one that it found last; may be none.

  void Init(VornActorCharacter& actor, EBehaviourState state);
  VornActorCharacter& Actor() const;
  bool IsOn() const { return m_IsOn; }
  void StartAI();
  void StopAI();
  void CloseAI();

  // Each ends in the next decision. A stop time of 0 sets the walk no limit. All times are seconds.
  void Standby(float timeStandby);
  void Move(const Vector3& position, float stopTime, float standbyTime);
  void StopMove();
  void UseSkill(VornActorBase& target, const SkillRows& skill) {
    OnUseSkill(*this, target, *skill.Skill, *skill.Level);
  }

  // Collects the skills of its buttons that are ready and meant for such targets; returns how many.
  int32_t GetReadySkills(data::TargetType targetType);
  // These pick among the collected skills; none where none fits.
  SkillRows GetRandomAttackSkillInTargetRange(const Vector3& targetPosition);
  SkillRows GetRandomSupportSkill();

  void OnFixedStep() override;
  void OnUpdate() override;

 private:
  struct Walk {
    float StopTime = 0;
    float StandbyTime = 0;
    float Time = 0;
    bool HasPath = false;
    float CheckedAt = 0;  // When and where its progress was last checked.
    Vector3 CheckedPlace;
  };

  bool IsStuck(const Vector3& position);
  void EndMove(float standbyTime);
  void OnTakeDamage(ActorRef caster, int32_t net, bool isCritical, bool isHeal, int32_t hitCount);

  CharacterRef m_Actor;
  bool m_IsOn = false;
  std::optional<double> m_WakeUp;  // game time
  std::optional<Walk> m_Walk;
  engine::Vector2 m_Direction;  // The direction that was sent last.
  std::vector<SkillRows> m_ReadySkillDict;
  engine::Random m_Random;
};

}  // namespace battle::server
