#pragma once

#include <set>

#include "../../tests/battle/StagedMatch.h"
#include "battle/world/spawns/InstanceData.h"

namespace battle {

// Somebody's first match, alone: a random class and the skills of a new account. It heals when it
// is hurt, keeps to the safe zone and away from bosses, fights who is near and takes what lies
// about. It looks into the server for what a screen would show, and acts through requests alone.
class Newcomer {
 public:
  static constexpr double Pause = 0.1;  // seconds between two decisions

  // Before the class is chosen, so during the countdown.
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
  Vector3 m_CircleCenter;  // The next one, as the map shows it.
  float m_CircleRadius = 0;
  bool m_IsWalking = false;
  Vector3 m_Here;  // Where it was when it last got on, and since when.
  double m_HereSince = 0;
  double m_AsideUntil = 0;
  Vector3 m_Goal;  // of exploring
  double m_GoalUntil = 0;
  int32_t m_ThingUid = 0;  // What it is on its way to, and since when.
  double m_ThingSince = 0;
  std::set<int32_t> m_GivenUp;  // out of reach
};

}  // namespace battle
