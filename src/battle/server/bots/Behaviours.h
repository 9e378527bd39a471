#pragma once

#include "battle/actors/BattleTypes.h"

// The things that a bot can decide to do. One object of each class serves all bots.
namespace battle::server {

class Bot;

class BaseBehaviour {
 public:
  virtual ~BaseBehaviour() = default;
  // Where its condition holds, sets the bot walking or waiting and returns true.
  virtual bool RunProcessing(Bot& bot) = 0;
};

// Uses a ready skill on the closest opponent in sight, or walks up to it.
class Attacking : public BaseBehaviour {
 public:
  bool RunProcessing(Bot& bot) override;

 protected:
  virtual ActorRef FindTarget(VornActorCharacter& self) const = 0;
};

class AttackingPlayer : public Attacking {
  ActorRef FindTarget(VornActorCharacter& self) const override;
};

// Only while no other opponent is closer than the boss.
class AttackingBoss : public Attacking {
  ActorRef FindTarget(VornActorCharacter& self) const override;
};

// Defends itself against a monster that is after it.
class AttackingMonster : public Attacking {
  ActorRef FindTarget(VornActorCharacter& self) const override;
};

// With a quarter of its hit points or less, hides nearby or uses a skill on itself.
class Survive : public BaseBehaviour {
 public:
  bool RunProcessing(Bot& bot) override;
};

// The circle that the safe zone last began to shrink to; no radius before that.
struct BotZone {
  Vector3 Pivot;
  float Radius = 0;
};

// From outside, heads for any place in the zone.
class TargetingZone : public BaseBehaviour {
 public:
  explicit TargetingZone(const BotZone& zone) : m_Zone(zone) {}
  bool RunProcessing(Bot& bot) override;

 protected:
  bool IsInside(const Bot& bot) const;

  const BotZone& m_Zone;
};

// Wanders about inside the zone.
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
