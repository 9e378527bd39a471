#pragma once

#include <functional>
#include <optional>
#include <set>
#include <vector>

#include "../../tests/battle/StagedMatch.h"
#include "battle/skills/data/SkillRows.h"
#include "battle/world/spawns/InstanceData.h"

namespace battle {

// Simulates a player who is alone in a match, with the skills of a new account. It reads from the
// server what a player would see on the screen, but acts only by sending requests, and as slowly as
// a person.
class LonePlayer {
 public:
  static constexpr double Pause = 0.1;  // seconds between two updates

  struct Hands {
    double DecisionTime = 0;  // seconds between two decisions
    double ReactionTime = 0;  // seconds from a decision to its first effect
    // What it aims itself misses opponents who move further than this meanwhile, in metres.
    float Accuracy = 0;
    // Rests when it is hurt, fights one opponent at a time, steps back between two shots, and also
    // uses the skills that help itself.
    bool IsExperienced = false;
  };
  // A way to play. With each decision, the player takes the first step that is possible.
  struct Plan {
    const char* Name;
    Hands Skill;
    std::vector<bool (LonePlayer::*)()> Steps;
  };
  // The first two fight, the others avoid people.
  static const std::vector<Plan> Plans;
  static const Plan Flight;  // runs from everybody, as slowly as a newcomer

  // Create it during the countdown, because it chooses its class.
  LonePlayer(StagedMatch& match, int32_t userId, const Plan& plan);

  // Chooses a box on the map to land beside. Without this, the place is random.
  void ChooseLanding();
  void Update();

 private:
  // What it does until its next decision: it walks somewhere or stands, and presses a button.
  struct Decision {
    std::optional<Vector3> Goal;
    std::function<void()> Press;
  };
  struct Circle {
    Vector3 Center;
    float Radius = 0;  // 0 before the first one
  };
  // A box, item or piece of equipment on the ground.
  struct Thing {
    engine::Shared<InstanceData> Instance;
    float Distance = 0;
  };

  // The steps return whether they are possible.
  bool Heal();
  bool FollowZone();
  bool AvoidBoss();
  bool FightPlayers();
  bool FightWeak();  // attacks only who is hurt
  bool FightLast();  // waits until few are left
  bool FightMonsters();
  bool Shoot();  // attacks who is in reach, without approaching anybody
  bool FinishWork();
  bool Loot();
  bool Explore();
  bool RunAway();
  bool RunInside();  // runs away without leaving the circle
  bool KeepToEdge();
  bool KeepOutside();
  bool Hide();

  VornActorCharacter& Self() const { return m_Match.Actor(m_UserId); }
  ScriptedClient& Client() const { return m_Match.Client(m_UserId); }
  void ReadMessages();
  bool IsZonePressing() const;
  Circle SafeCircle() const;
  Vector3 Inside(const Vector3& place) const;
  ActorRef NearestOpponent(net::eActorType kind, float sight) const;
  bool Run(bool isInside);
  bool Fight(const ActorRef& target);
  bool IsStronger(VornActorBase& opponent) const;
  bool Attack(VornActorBase& target, float& reach);
  void Aim(const VornActorBase& target, const SkillRows& rows, uint8_t button);
  bool IsWanted(const InstanceData& thing) const;
  Thing FindThing() const;
  void WalkTo(const Vector3& goal) { m_Decision.Goal = goal; }
  void Stand() { m_Decision.Goal.reset(); }
  template <class Record>
  void Press(const Record& request) {
    m_Decision.Press = [this, request] { Client().Send(request); };
  }
  void Walk();

  StagedMatch& m_Match;
  int32_t m_UserId;
  const Plan& m_Plan;
  Circle m_NextCircle;  // as the map shows it
  Decision m_Decision;  // the last one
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
