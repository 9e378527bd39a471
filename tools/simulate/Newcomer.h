#pragma once

#include <set>

#include "../../tests/battle/StagedMatch.h"
#include "battle/world/spawns/InstanceData.h"

namespace battle {

// Simulates a new player who is alone in the first match, with a random class and the skills of a
// new account. It heals itself when hurt, stays in the safe zone and away from bosses, fights
// opponents nearby and picks up items. It reads from the server what a player would see on the
// screen, but acts only by sending requests.
class Newcomer {
 public:
  static constexpr double Pause = 0.1;  // seconds between two decisions

  // Create it during the countdown, because it chooses its class.
  Newcomer(StagedMatch& match, int32_t userId);

  void Decide();

 private:
  // A box, item or piece of equipment on the ground.
  struct Thing {
    engine::Shared<InstanceData> Instance;
    float Distance = 0;
  };

  VornActorCharacter& Self() const { return m_Match.Actor(m_UserId); }
  ScriptedClient& Client() const { return m_Match.Client(m_UserId); }
  void ReadMessages();
  bool Heal();
  bool FollowZone();
  bool AvoidBoss();
  bool Fight(net::eActorType kind, float sight);
  bool Loot();
  void Explore();

  bool IsWanted(const InstanceData& thing) const;
  Thing FindThing() const;
  void WalkTo(const Vector3& goal);
  void Stand();

  StagedMatch& m_Match;
  int32_t m_UserId;
  Vector3 m_CircleCenter;  // the next circle, as the map shows it
  float m_CircleRadius = 0;
  bool m_IsWalking = false;
  Vector3 m_Here;  // the last place where it made progress, and the time
  double m_HereSince = 0;
  double m_AsideUntil = 0;
  Vector3 m_Goal;  // the place to explore
  double m_GoalUntil = 0;
  int32_t m_ThingUid = 0;  // the item that it is walking to, and since when
  double m_ThingSince = 0;
  std::set<int32_t> m_GivenUp;  // items that it cannot reach
};

}  // namespace battle
