#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/math/Vector2.h"

namespace battle {

// The kinds of things on the grid. Ids are unique only within one kind.
enum class GridKind : uint8_t {
  User,
  Monster,
  Item,
  Equipment,
  Reward,
  Shop,
  VirtualCurrency,
  SpawnPoint,
};
inline constexpr std::size_t GridKindCount = 8;

// One square of the map with the ids of everything in it, in order of arrival.
struct VornMapCell {
  int32_t UID = 0;
  int32_t Column = 0;  // along the world's x
  int32_t Row = 0;     // along the world's z
  engine::Vector2 CenterPosition;
  std::vector<int32_t> RelevanceUsers;  // users for whom this cell is active

  std::vector<int32_t>& Ids(GridKind kind) { return m_Ids[std::size_t(kind)]; }
  const std::vector<int32_t>& Ids(GridKind kind) const { return m_Ids[std::size_t(kind)]; }

 private:
  std::array<std::vector<int32_t>, GridKindCount> m_Ids;
};

}  // namespace battle
