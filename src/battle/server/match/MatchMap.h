#pragma once

#include <vector>

#include "battle/server/match/MatchData.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"

namespace engine {
class Component;
class Object;
}  // namespace engine

namespace battle::server {

struct DataMemberParty;

// The map of the match, as far as the server needs it: navigation mesh, area effects and bushes.
class MatchMap {
 public:
  MatchMap(engine::Component& owner, MatchData& match) : m_Owner(owner), m_Match(match) {}

  // Replaces the loaded map, unless it is the same one. False if there is no such map.
  bool Load(int32_t mapId);
  // The place where a player waits for the match, two steps beside the other members of the party.
  // Returns the origin if there is no walkable place.
  engine::Vector3 FindPositionForSpawnActor(const DataMemberParty& member) const;

 private:
  engine::Component& m_Owner;
  MatchData& m_Match;
  std::vector<engine::Ref<engine::Object>> m_MapServerObjectsList;
};

}  // namespace battle::server
