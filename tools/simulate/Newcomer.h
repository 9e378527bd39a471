#pragma once

#include <functional>
#include <optional>
#include <set>

#include "../../tests/battle/StagedMatch.h"
#include "battle/skills/data/SkillRows.h"
#include "battle/world/spawns/InstanceData.h"

namespace battle {

// Simulates a new player who is alone in the first match, with a random class and the skills of a
// new account. It heals itself when hurt, stays in the safe zone and away from bosses, fights
// opponents nearby and picks up items. It reads from the server what a player would see on the
// screen, but acts only by sending requests, and as slowly as a person: it decides once a second,
// its hands follow half a second later, and what it aims itself misses opponents who have moved.
class Newcomer {
 public:
  static constexpr double Pause = 0.1;  // seconds between two updates

  // Create it during the countdown, because it chooses its class.
  Newcomer(StagedMatch& match, int32_t userId);

  // Chooses a box on the map to land beside. Without this, the place is random.
  void ChooseLanding();
  void Update();

  bool IsRunningAway = false;  // runs from everybody instead of playing

 private:
  // What it does until its next decision: it walks somewhere or stands, and presses a button.
  struct Plan {
    std::optional<Vector3> Goal;
    std::function<void()> Press;
  };
  // A box, item or piece of equipment on the ground.
  struct Thing {
    engine::Shared<InstanceData> Instance;
    float Distance = 0;
  };

  VornActorCharacter& Self() const { return m_Match.Actor(m_UserId); }
  ScriptedClient& Client() const { return m_Match.Client(m_UserId); }
  void ReadMessages();
  void Decide();
  void RunAway();
  bool Heal();
  bool FollowZone();
  bool AvoidBoss();
  bool Fight(net::eActorType kind, float sight);
  bool Loot();
  void Explore();

  bool IsWanted(const InstanceData& thing) const;
  Thing FindThing() const;
  void WalkTo(const Vector3& goal) { m_Plan.Goal = goal; }
  void Stand() { m_Plan.Goal.reset(); }
  template <class Record>
  void Press(const Record& request) {
    m_Plan.Press = [this, request] { Client().Send(request); };
  }
  void Aim(const VornActorBase& target, const SkillRows& rows, uint8_t button);
  void Walk();

  StagedMatch& m_Match;
  int32_t m_UserId;
  Vector3 m_CircleCenter;  // the next circle, as the map shows it
  float m_CircleRadius = 0;
  Plan m_Plan;  // the last decision
  double m_DecidesAt = 0;
  double m_ActsAt = 0;  // when its hands follow the decision
  std::optional<Vector3> m_WalksTo;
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
