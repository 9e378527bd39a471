/*
 * Holds the conditions and actions behind a bot's decisions. Each RunProcessing tests its
 * condition and returns false if it does not hold, so that the caller can try another behaviour.
 * Otherwise it gives the Bot a walk, or a wait and a skill, whose end leads to the next decision.
 * The two attacking behaviours share one procedure and differ in the search for a target. A bot's
 * ready skills and hiding area are kept in the Bot, because these objects are shared.
 */
#include "battle/server/bots/Behaviours.h"

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/server/bots/Bot.h"
#include "engine/navigation/Navigation.h"

namespace battle::server {
namespace {

constexpr float FindingRadius = 10;  // metres
constexpr float BossFindingRadius = 5;
constexpr float MovingRadius = 10;
constexpr float PauseInFight = 0.2F;  // seconds
constexpr float Pause = 1;
constexpr float NoTimeLimit = 0;
// During an approach, the share of an attack's reach within which the bot stops to use it.
constexpr float ApproachShare = 0.5F;
constexpr float WeakShare = 0.25F;  // share of the maximum hit points

constexpr auto Opponents = Combine(data::TargetType::Enemy, data::TargetType::Enemies);

ActorRef ClosestOpponent(VornActorCharacter& self, float radius, net::eActorType kind) {
  return ObjectManager::GetClosestObjectRange(&self, self.Position(), radius,
                                              {.Type = Opponents, .ActorType = kind});
}

// False if the bot cannot move.
bool Wander(Bot& bot, const Vector3& center, float radius, float stopTime, float standbyTime) {
  if (!bot.Actor().IsMoveable()) return false;
  Vector3 point = center + engine::Local<engine::Random>().NextInSphere() * radius;
  point.y = center.y;
  const uint32_t walkable = engine::NavAreaMask(engine::NavArea::Walkable);
  // The search for walkable ground is limited to the radius or 10 m, whichever is less. If it
  // finds none, the bot heads for the centre.
  bot.Move(engine::Navigation::NearestPoint(point, std::min(radius, MovingRadius), walkable)
               .value_or(center),
           stopTime, standbyTime);
  return true;
}

}  // namespace

ActorRef Attacking::FindTargetOfReadyAttack(Bot& bot) const {
  VornActorCharacter& self = bot.Actor();
  if (!self.IsReady() || self.GetIsIncapacitated()) return nullptr;
  const ActorRef target = FindTarget(self);
  return target && bot.GetReadySkills(Opponents) > 0 ? target : nullptr;
}

bool Attacking::IsWellInReach(Bot& bot) const {
  const ActorRef target = FindTargetOfReadyAttack(bot);
  // Half the reach leaves room for the target to step back: a skill of 8 m ends the approach below
  // 4 m, though it can be used from just under 8 m.
  return target && bot.GetRandomAttackSkillInTargetRange(target->Position(), ApproachShare);
}

bool Attacking::RunProcessing(Bot& bot) {
  const ActorRef target = FindTargetOfReadyAttack(bot);
  if (!target) return false;
  if (const SkillRows skill = bot.GetRandomAttackSkillInTargetRange(target->Position())) {
    // Standby overwrites the wake-up time, so it comes first and whatever the skill's callbacks
    // set stays in force.
    bot.Standby(PauseInFight);
    bot.UseSkill(*target, skill);
  } else {
    bot.Move(target->Position(), NoTimeLimit, PauseInFight,
             [this, &bot] { return IsWellInReach(bot); });
  }
  return true;
}

ActorRef AttackingPlayer::FindTarget(VornActorCharacter& self) const {
  return ClosestOpponent(self, FindingRadius, net::eActorType::Character);
}

ActorRef AttackingBoss::FindTarget(VornActorCharacter& self) const {
  const ActorRef closest = ClosestOpponent(self, BossFindingRadius, net::eActorType::Monster);
  // An ordinary monster that is closer than the boss leaves the bot without a target, while a
  // closer player plays no part here.
  const MonsterRef monster = closest ? closest->AsMonster() : nullptr;
  return monster && monster->MonsterType == data::CharacterMonsterType::Boss ? closest : nullptr;
}

bool Survive::RunProcessing(Bot& bot) {
  VornActorCharacter& self = bot.Actor();
  if (self.GetIsIncapacitated() || self.ActorStatistics().HitPointRatio() > WeakShare) return false;
  // While hidden, the bot keeps its area and does not look for another.
  if (!self.Dynamic().IsHiding)
    bot.HidingArea = ObjectManager::GetClosestHidingArea(self.Position(), FindingRadius);
  if (bot.HidingArea) {
    bot.Move(bot.HidingArea->Position(), NoTimeLimit, Pause);
    return true;
  }
  // The count must be above 0 here, because UseSkill dereferences the drawn skill.
  if (!self.IsReady() || bot.GetReadySkills(data::TargetType::Self) == 0) return false;
  bot.Standby(PauseInFight);
  bot.UseSkill(self, bot.GetRandomSupportSkill());
  return true;
}

// The edge counts as inside, and height counts in the distance. At most one of the two zone
// behaviours can therefore apply.
bool TargetingZone::IsInside(const Bot& bot) const {
  return (bot.Actor().Position() - m_Zone.Pivot).LengthSquared() <= m_Zone.Radius * m_Zone.Radius;
}

bool TargetingZone::RunProcessing(Bot& bot) {
  return m_Zone.Radius != 0 && !IsInside(bot) && Wander(bot, m_Zone.Pivot, m_Zone.Radius, 3, 0);
}

bool KeepingZone::RunProcessing(Bot& bot) {
  return m_Zone.Radius != 0 && IsInside(bot) && Wander(bot, m_Zone.Pivot, m_Zone.Radius, 2, 0.5F);
}

bool MovingRandom::RunProcessing(Bot& bot) {
  return Wander(bot, bot.Actor().Position(), MovingRadius, NoTimeLimit, Pause);
}

}  // namespace battle::server
