#pragma once

#include "battle/actors/BattleTypes.h"

// The behaviours that a bot can choose. One object of each class serves all bots.
namespace battle::server {

class Bot;

class BaseBehaviour {
 public:
  virtual ~BaseBehaviour() = default;
  // If its condition holds, makes the bot walk or wait and returns true.
  virtual bool RunProcessing(Bot& bot) = 0;
};

// Uses a ready skill on the closest visible opponent, or walks up to it. On the way it decides anew
// as soon as it could strike.
class Attacking : public BaseBehaviour {
 public:
  bool RunProcessing(Bot& bot) override;

 protected:
  virtual ActorRef FindTarget(VornActorCharacter& self) const = 0;

 private:
  // Also collects the bot's ready attacks. Returns none if there are none.
  ActorRef FindTargetOfReadyAttack(Bot& bot) const;
  bool IsWellInReach(Bot& bot) const;
};

class AttackingPlayer : public Attacking {
  ActorRef FindTarget(VornActorCharacter& self) const override;
};

// Applies only while no other opponent is closer than the boss.
class AttackingBoss : public Attacking {
  ActorRef FindTarget(VornActorCharacter& self) const override;
};

// With a quarter of its hit points or less, the bot hides nearby or uses a skill on itself.
class Survive : public BaseBehaviour {
 public:
  bool RunProcessing(Bot& bot) override;
};

// The circle to which the safe zone is shrinking, or has last shrunk. The radius is 0 before that.
struct BotZone {
  Vector3 Pivot;
  float Radius = 0;
};

// Walks to a random place in the zone when the bot is outside.
class TargetingZone : public BaseBehaviour {
 public:
  explicit TargetingZone(const BotZone& zone) : m_Zone(zone) {}
  bool RunProcessing(Bot& bot) override;

 protected:
  bool IsInside(const Bot& bot) const;

  const BotZone& m_Zone;
};

// Wanders about within the zone.
class KeepingZone : public TargetingZone {
 public:
  using TargetingZone::TargetingZone;
  bool RunProcessing(Bot& bot) override;
};

class MovingRandom : public BaseBehaviour {
 public:
  bool RunProcessing(Bot& bot) override;
};

}  // namespace battle::server
