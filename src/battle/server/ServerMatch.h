/*
 * Holds the parts of a match as plain members, so that their order here is also the order in which
 * they are built, and the reverse of the order in which they are destroyed. Data and Users come
 * early, because nearly everything after them works on these two. Requests change the players,
 * Ranking decides when the match is over, and Upload sends off the results. A new part has to
 * stand below each part that its initializer names.
 */
#pragma once

#include "battle/server/broadcasts/CombatBroadcaster.h"
#include "battle/server/match/Landing.h"
#include "battle/server/match/LootHost.h"
#include "battle/server/match/MatchClock.h"
#include "battle/server/match/MatchMap.h"
#include "battle/server/match/MatchParties.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/match/SupervisorLink.h"
#include "battle/server/players/Connections.h"
#include "battle/server/players/Interactions.h"
#include "battle/server/players/Registration.h"
#include "battle/server/players/Resumption.h"
#include "battle/server/players/Roster.h"
#include "battle/server/players/SimulatedPlayers.h"
#include "battle/server/players/Spectators.h"
#include "battle/server/players/VornBehaviorManager.h"
#include "battle/server/requests/ClassChange.h"
#include "battle/server/requests/InventoryRequests.h"
#include "battle/server/requests/MoveRequests.h"
#include "battle/server/requests/PlayerItems.h"
#include "battle/server/requests/SkillRequests.h"
#include "battle/server/requests/VornChatMessageManager.h"
#include "battle/server/results/Elimination.h"
#include "battle/server/results/PlayerScore.h"
#include "battle/server/results/ResultUpload.h"
#include "battle/server/shop/VornShopManager.h"

namespace battle::server {

// The match of a battle server. It creates the parts of the match, each after those that it needs,
// and connects their events. Each part binds the messages that it answers.
class ServerMatch : public engine::Tracked {
  // Declared ahead of the public members, because Supervisor, Map and Clock receive it in their
  // initializers.
  engine::Component& m_Owner;  // The match's routines run on it.

 public:
  // The owner has to outlive the match, which keeps a reference to it. Its routines use the match,
  // so they must be stopped before the match is destroyed.
  ServerMatch(engine::Component& owner, engine::Ref<VornPlayzoneSystemServer> zone);

  void Update(float seconds);

  engine::Ref<VornPlayzoneSystemServer> Zone;
  MatchData Data;
  Roster Users;
  PlayableWeapons Weapons;
  SupervisorLink Supervisor{m_Owner, Data};
  MatchParties Parties{Data, Users};
  MatchMap Map{m_Owner, Data};
  MatchClock Clock{m_Owner, Data, Users};

  VornBehaviorManager Behavior;
  Registration Admission{Data, Users, Parties, Map, Weapons};
  SimulatedPlayers Bots{Data, Users, Parties, Admission, Weapons};
  Connections Links{Data, Users, Supervisor, Behavior};
  Spectators Watchers{Data, Users, Parties};
  // Receives Zone itself, so the constructor's value for Zone must be set by then; its place above
  // guarantees that.
  Resumption Returns{Data, Users, Parties, Admission, Zone};

  Interactions Actions{Users};
  MoveRequests Walks{Users};
  SkillRequests Skills{Users};
  ClassChange Classes{Users, Weapons};
  PlayerItems Items{Users, Parties, Classes};
  InventoryRequests Inventories{Users, Items, Actions};
  VornShopManager Shops{Users, Items};
  VornChatMessageManager Chat{Users};
  CombatBroadcaster Fights{Users};
  LootHost Loot{Data, Users, Items, Actions, Shops};
  Landing Drop{Data, Users, Weapons, Classes, Items};

  Scoring Scores{Data, Users, Parties};
  Elimination Ranking{Data, Users, Parties, Scores, Supervisor, Behavior};
  ResultUpload Upload{Data, Parties, Scores, Behavior};

 private:
  void BindSupervisor();
  void BindStates();
  void BindPlayers();
  void BindRules();

  void OnMatchInformationBroadcast(const net::MatchInformationBroadcast& information);
  void OnGameModeHeadlessBroadcast(const net::GameModeHeadlessBroadcast& mode);
  engine::Routine FillUp();
  void RemoveAbsent();
  void StartPlay();
  engine::Routine HandInResults();
  void SetupActorCallback(const Player& player);

  // Set with the first match information, so that later ones do not ask for the port a second
  // time.
  bool m_Requested = false;  // the port for the players is open
};

}  // namespace battle::server
