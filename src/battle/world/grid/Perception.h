#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "battle/world/grid/CellGrid.h"
#include "engine/core/Ref.h"

namespace data {
class VornUserCache;
}

namespace net {
struct SystemAddress;
}

namespace battle {

class Audience;
class Parties;
class ViewMessages;

// Which users see each thing on the server's map. Whenever something moves, it searches the cells
// around it and informs the clients of everything that has entered or left their field of view.
class Perception {
 public:
  Perception(CellGrid& grid, const Parties& parties, Audience& audience, ViewMessages& messages,
             engine::Ref<data::VornUserCache> cache)
      : m_Grid(grid),
        m_Parties(parties),
        m_Audience(audience),
        m_Messages(messages),
        m_UserCache(cache) {}

  void Register(GridKind kind, int32_t id);
  void Remove(GridKind kind, int32_t id);
  void UserMoved(int32_t userId, engine::Vector2 position);
  void ObjectMoved(GridKind kind, int32_t id, engine::Vector2 position);
  void EnterPartyPerceptionArea(int32_t userId);
  void SetAlwaysActive(GridKind kind, int32_t id, bool isActive);
  bool IsAlwaysActive(GridKind kind, int32_t id);
  // Informs one client of the monsters and objects that are visible from anywhere.
  void ShowAlwaysActive(const net::SystemAddress& to);
  // Sorted by id. Empty for a thing that is not registered.
  std::span<const int32_t> Perceivers(GridKind kind, int32_t id) const;
  // Whether the viewer's client shows the user's character: it is near, in the same party, or
  // visible from anywhere.
  bool IsUserSeenBy(int32_t userId, int32_t viewerId) const;

 private:
  struct Seen {
    std::vector<int32_t> Perceivers;          // sorted
    std::optional<engine::Vector2> Position;  // position at its last update
    bool IsAlwaysActive = false;
  };

  Seen* Find(GridKind kind, int32_t id);
  void LookAround(int32_t userId, Seen& user, const VornMapCell& cell, float squaredRadius);
  // Sets whether the user sees the thing, and informs the user's client of a change.
  void Enter(GridKind kind, int32_t id, Seen& seen, int32_t userId);
  void Leave(GridKind kind, int32_t id, Seen& seen, int32_t userId);
  // None for a user without a character.
  std::optional<engine::Vector2> PositionOfUser(int32_t userId) const;

  CellGrid& m_Grid;
  const Parties& m_Parties;
  Audience& m_Audience;
  ViewMessages& m_Messages;
  engine::Ref<data::VornUserCache> m_UserCache;
  std::array<std::unordered_map<int32_t, Seen>, GridKindCount> m_Tables;
  std::vector<const VornMapCell*> m_Cells;  // cells that the present update searches
};

}  // namespace battle
