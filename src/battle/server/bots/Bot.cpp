/*
 * Drives one bot in a loop of decision, action and pause. OnUpdate waits for the wake-up time and
 * raises OnIdle, whose handler answers with Move or Standby. A walk replaces the wake-up time
 * until EndMove sets it again. During the walk, OnFixedStep asks the navigation agent for the next
 * corner and passes changes of direction to OnMove. For skills, GetReadySkills fills a list, and
 * the two drawing methods then pick from it, so it has to be called first.
 */
#include "battle/server/bots/Bot.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"

namespace battle::server {
namespace {

constexpr int32_t TotalSkillSequence = 6;
constexpr float DefaultStandbyTime = 1;
constexpr float AskingPeriod = 0.2F;  // seconds
// A bot counts as stuck if it covers less than a certain share of the possible distance within this
// many seconds.
constexpr float ProgressPeriod = 1;
constexpr float LeastProgress = 0.1F;

// In half of the cases, a button that can be charged is used with its fully charged skill.
int32_t ChooseStep(const SkillCombo& combo) {
  const bool isCharged = combo.ActivationType == data::ButtonActivationType::Charge &&
                         engine::Local<engine::Random>().NextInt(0, 2) == 1;
  return isCharged ? combo.SkillSequenceList.back().ComboSequence : -1;
}

}  // namespace

void Bot::Init(VornActorCharacter& actor, EBehaviourState state) {
  m_Actor = &actor;
  BehaviourState = state;
  m_Walk.reset();
  m_Random.Seed(engine::Local<engine::Random>().NextInt(0, INT32_MAX));
  actor.OnTakeDamage.RemoveAll(this);
  actor.OnTakeDamage.Add(this, &Bot::OnTakeDamage);
}

VornActorCharacter& Bot::Actor() const {
  return *m_Actor;
}

void Bot::StartAI() {
  m_IsOn = true;
  OnIdle(*this);
}

void Bot::StopAI() {
  m_IsOn = false;
  m_WakeUp.reset();
  // OnFixedStep looks at the walk and not at m_IsOn, so the walk has to end here too.
  StopMove();
}

void Bot::CloseAI() {
  StopAI();
  m_Actor->OnTakeDamage.RemoveAll(this);
}

void Bot::OnTakeDamage(const Hit& hit) {
  if (m_IsOn && hit.Caster && !hit.IsHeal) OnTriggerTakeDamage(*this, hit.Caster);
}

void Bot::Standby(float timeStandby) {
  m_WakeUp = engine::Time::Now() + timeStandby;
}

void Bot::OnUpdate() {
  if (!m_IsOn || !m_WakeUp || *m_WakeUp > engine::Time::Now()) return;
  // If a decision fails, the bot must still make another one later.
  Standby(DefaultStandbyTime);
  OnIdle(*this);
}

void Bot::Move(const Vector3& position, float stopTime, float standbyTime,
               std::function<bool()> isOver) {
  StopMove();
  const Ref<engine::NavAgent> agent = m_Actor->Agent();
  if (!agent || !agent->SetDestination(position)) return Standby(DefaultStandbyTime);
  agent->Speed = 0;
  // OnUpdate has set a wake-up in one second before asking for a decision. If it stayed, it would
  // cut the walk short.
  m_WakeUp.reset();
  m_Walk = Walk{.StopTime = stopTime,
                .StandbyTime = standbyTime,
                .IsOver = std::move(isOver),
                .CheckedPlace = m_Actor->Position()};
}

void Bot::OnFixedStep() {
  if (!m_Walk) return;
  if (!m_Actor->IsMoveable()) return EndMove(DefaultStandbyTime);
  engine::NavAgent& agent = *m_Actor->Agent();
  if (agent.IsPathPending()) return;
  // A path that was there and is gone counts as an arrival. If there never was one, the default
  // second keeps a walk without a pause from being retried at once.
  if (!agent.HasPath()) return EndMove(m_Walk->HasPath ? m_Walk->StandbyTime : DefaultStandbyTime);
  m_Walk->HasPath = true;

  const Vector3 position = m_Actor->Position();
  const engine::Vector2 direction = (agent.SteeringTarget() - position).XZ().Normalized();
  // A push ends the character's walk, but the bot's direction stays the same.
  if (!engine::ApproximatelyEqual(direction, m_Direction) || !m_Actor->IsMoving) {
    m_Direction = direction;
    OnMove(m_Actor->UID(), direction);
    // The handler can end the walk, which is used again below.
    if (!m_Walk) return;
  }

  // The distance of one step is the tolerance: 0.1 m at 5 m/s and 0.02 s. With a smaller one the
  // bot could overshoot and turn back.
  const float step = engine::Time::FixedDelta() * m_Actor->Static().MovementSpeed;
  m_Walk->Time += engine::Time::FixedDelta();
  const bool isThere = (agent.Destination() - position).XZ().LengthSquared() <= step * step;
  if (isThere || (m_Walk->StopTime > 0 && m_Walk->Time >= m_Walk->StopTime))
    return EndMove(m_Walk->StandbyTime);
  if (IsOver() || IsStuck(position)) EndMove(0);
}

bool Bot::IsOver() {
  if (!m_Walk->IsOver || m_Walk->Time < m_Walk->AsksAt) return false;
  m_Walk->AsksAt = m_Walk->Time + AskingPeriod;
  // The condition must not start or stop a walk, since that would destroy the function while it
  // runs.
  return m_Walk->IsOver();
}

// If a path runs along the edge between two polygons, its next corner can be behind the bot again
// after each step. A new path does not have that corner.
bool Bot::IsStuck(const Vector3& position) {
  if (m_Walk->Time < m_Walk->CheckedAt + ProgressPeriod) return false;
  m_Walk->CheckedAt = m_Walk->Time;
  const float least = LeastProgress * ProgressPeriod * m_Actor->Static().MovementSpeed;
  return Distance(std::exchange(m_Walk->CheckedPlace, position), position) < least;
}

void Bot::EndMove(float standbyTime) {
  StopMove();
  Standby(standbyTime);
}

void Bot::StopMove() {
  // The walk is gone before the callbacks run, so a nested call returns at once and the stop is
  // sent once.
  if (!std::exchange(m_Walk, std::nullopt)) return;
  // Zero also makes the next walk send its first direction, even if it is the same as the last.
  m_Direction = {};
  m_Actor->StopMoveAgent(true);
  OnMove(m_Actor->UID(), m_Direction);
}

int32_t Bot::GetReadySkills(data::TargetType targetType) {
  m_ReadySkillDict.clear();
  VornActorSkill& skills = m_Actor->ActorSkill();
  for (int32_t sequence = 1; sequence <= TotalSkillSequence; ++sequence) {
    const SkillCombo& combo = skills.GetSkillCombo(sequence);
    if (combo.IsEmpty()) continue;
    SkillRows rows = skills.GetSkillDataFullEnhanceBySequence(sequence, ChooseStep(combo));
    if (!rows || !HasAny(rows.Skill->TargetType, targetType)) continue;
    if (skills.CheckReadyUseSkill(rows.Skill->Id, *rows.Level, rows.Skill->IsNormalAttack)) {
      m_ReadySkillDict.push_back(std::move(rows));
    }
  }
  return int32_t(m_ReadySkillDict.size());
}

SkillRows Bot::GetRandomAttackSkillInTargetRange(const Vector3& targetPosition,
                                                 float shareOfReach) {
  const float squaredDistance = (targetPosition - m_Actor->Position()).LengthSquared();
  // This shortens the list until GetReadySkills fills it again. The limit itself is out of reach:
  // with a reach of 8 m and a share of 0.5, a target at 4 m gives 16 <= 16 and removes the skill.
  std::erase_if(m_ReadySkillDict, [&](const SkillRows& rows) {
    const float reach = rows.Level->AreaDistance * shareOfReach;
    return reach * reach <= squaredDistance;
  });
  return GetRandomSupportSkill();
}

SkillRows Bot::GetRandomSupportSkill() {
  if (m_ReadySkillDict.empty()) return {};
  return m_ReadySkillDict[std::size_t(m_Random.NextInt(0, int32_t(m_ReadySkillDict.size())))];
}

}  // namespace battle::server
