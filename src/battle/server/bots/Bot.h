#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/data/SkillRows.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Random.h"

namespace battle::server {

enum class EBehaviourState { Standard, FightBoss };

// Carries out the decisions for the character on the same object, one at a time: a walk, a skill or
// a wait. After each one it asks for the next.
class Bot : public engine::Component {
 public:
  engine::Callback<Bot&> OnIdle;
  engine::Callback<int32_t, engine::Vector2> OnMove;  // user id, direction; zero stops
  engine::Callback<Bot&, VornActorBase&, const data::Skill&, const data::SkillLevel&> OnUseSkill;
  engine::Callback<Bot&, ActorRef> OnTriggerTakeDamage;  // The second argument is the attacker.
  EBehaviourState BehaviourState = EBehaviourState::Standard;
  Ref<engine::Object> HidingArea;  // the last one that it found; may be none

  void Init(VornActorCharacter& actor, EBehaviourState state);
  VornActorCharacter& Actor() const;
  bool IsOn() const { return m_IsOn; }
  void StartAI();
  void StopAI();
  void CloseAI();

  // Each of these is followed by the next decision. A stop time of 0 does not limit the walk. All
  // times are in seconds. During the walk, the bot keeps asking whether to decide anew at once.
  void Standby(float timeStandby);
  void Move(const Vector3& position, float stopTime, float standbyTime,
            std::function<bool()> isOver = nullptr);
  void StopMove();
  void UseSkill(VornActorBase& target, const SkillRows& skill) {
    OnUseSkill(*this, target, *skill.Skill, *skill.Level);
  }

  // Collects the ready skills that suit this kind of target, and returns how many there are.
  int32_t GetReadySkills(data::TargetType targetType);
  // These choose among the collected skills, and return none if no skill fits.
  SkillRows GetRandomAttackSkillInTargetRange(const Vector3& targetPosition,
                                              float shareOfReach = 1);
  SkillRows GetRandomSupportSkill();

  void OnFixedStep() override;
  void OnUpdate() override;

 private:
  struct Walk {
    float StopTime = 0;
    float StandbyTime = 0;
    std::function<bool()> IsOver;
    float AsksAt = 0;
    float Time = 0;
    bool HasPath = false;
    float CheckedAt = 0;  // time and place of the last check whether it makes progress
    Vector3 CheckedPlace;
  };

  bool IsOver();
  bool IsStuck(const Vector3& position);
  void EndMove(float standbyTime);
  void OnTakeDamage(const Hit& hit);

  CharacterRef m_Actor;
  bool m_IsOn = false;
  std::optional<double> m_WakeUp;  // game time
  std::optional<Walk> m_Walk;
  engine::Vector2 m_Direction;  // last direction sent
  std::vector<SkillRows> m_ReadySkillDict;
  engine::Random m_Random;
};

}  // namespace battle::server
