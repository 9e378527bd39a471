/*
 * Takes over a provoked actor until the status ends. OnProvoke starts or stops the routine
 * DoProvoke, which decides in each physics step between walking to the provoker and attacking it.
 * Only characters are steered here, through the navigation system, and m_IsWalking records that
 * this steering has to be stopped again. Attacks go through the combat system.
 */
#include "battle/actors/movement/Provocation.h"

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/movement/NavigationSystem.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle {
namespace {

// Distance in metres to a target that the actor cannot see.
constexpr float BlindReach = 0.1f;

}  // namespace

void Provocation::OnProvoke(ActorRef target, bool isProvoke) {
  // A new provoker replaces the old one, so two routines never steer the same actor.
  m_ProvokeRoutine.Stop();
  if (isProvoke && target && m_Actor.IsActiveInScene()) {
    m_IsProvoked = true;
    // The exchange limits the stop to an actor that was provoked. Otherwise a second call would
    // halt a walk that has nothing to do with the provocation.
    m_ProvokeRoutine = m_Actor.StartRoutine(DoProvoke(target.Get()));
  } else if (std::exchange(m_IsProvoked, false)) {
    StopProvokeAutoMove();
  }
}

void Provocation::Reset() {
  m_ProvokeRoutine.Stop();
  m_IsProvoked = m_IsWalking = false;
}

engine::Routine Provocation::DoProvoke(ActorLife provoker) {
  Vector3 lastSeen = provoker.Get()->Position();
  do {
    VornActorBase* target = provoker.GetActive();
    if (!target || target->GetIsDead() || target->GetIsIncapacitated()) {
      // A provoker that is gone, dead or incapacitated ends the status itself, not just this
      // routine.
      EndStatus();
      co_return;
    }
    const SkillRows attack = m_Actor.ActorSkill().GetSkillDataFullEnhanceBySequence(1);
    if (!attack) co_return;
    const DynamicStatistics& state = target->Dynamic();
    // While the provoker is invisible, the position stays frozen, and the actor walks to where it
    // last saw it.
    if (!state.IsInvisibility) lastSeen = target->Position();
    // An unseen provoker has to be almost touched: with an attack range of 3, the actor still
    // walks on until it is within 0.1 m.
    const float reach =
        state.IsInvisibility || state.IsHiding ? BlindReach : attack.Level->AreaDistance;
    if ((lastSeen - m_Actor.Position()).LengthSquared() > reach * reach ||
        !ObjectManager::IsObjectVisible(m_Actor.Position(), lastSeen)) {
      WalkTowards(lastSeen);
    } else {
      if (m_IsWalking) StopProvokeAutoMove();
      // A provoker that hides without being invisible is still attacked at that short distance.
      if (!state.IsInvisibility) Attack(*target, attack);
    }
    co_await engine::FixedStep();
  } while (m_Actor.Dynamic().IsProvoked);
}

void Provocation::Attack(VornActorBase& target, const SkillRows& attack) {
  VornActorSkill& skills = m_Actor.ActorSkill();
  const data::Skill& skill = *attack.Skill;
  if (!m_Actor.IsReady()) return;
  if (!skills.CheckReadyUseSkill(skill.Id, *attack.Level, skill.IsNormalAttack)) return;
  skills.SetComboActiveTime(skill.Sequence, engine::Time::Now());
  m_Actor.Combat().PerformUseSkill(&m_Actor, &target, net::EquipmentSubType::Weapon, skill.Sequence,
                                   (target.Position() - m_Actor.Position()).Normalized());
}

void Provocation::WalkTowards(Vector3 position) {
  // Monsters walk by their own behaviour.
  if (!m_Actor.IsCharacter() || !m_Actor.IsMoveable()) return;
  engine::NavAgent& agent = *m_Actor.Agent();
  agent.Speed = 0;  // The agent only plans the way.
  agent.SetDestination(position);
  m_IsWalking = true;
  // Steers towards the next point of the planned way, not straight to the goal, so the actor goes
  // around obstacles.
  Steer((agent.SteeringTarget() - m_Actor.Position()).XZ().Normalized());
}

void Provocation::StopProvokeAutoMove() {
  m_IsWalking = false;
  if (!m_Actor.IsCharacter()) return;
  Steer({});
  m_Actor.StopMoveAgent(true);
}

void Provocation::Steer(engine::Vector2 direction) {
  const auto navigation = framework::ZarnFramework::GetSystem<NavigationSystem>();
  if (framework::IsServer()) {
    navigation->MoveActor(m_Actor.UID(), direction, true);
  } else if (framework::IsStandalone()) {
    // The actor is a character here, because both callers of Steer return early for others.
    navigation->OnMoveCommand(*m_Actor.AsCharacter(), direction);
  }
}

void Provocation::EndStatus() {
  m_Actor.Combat().TellCancelled(
      m_Actor, m_Actor.ActorStatusEffect().CancelStatus(SkillOrItem, data::EffectKey::Provoke));
}

}  // namespace battle
