/*
 * Finds colliders near a box with a grid over x and z, whose cells are hashed to a limited number
 * of lists. The lists are chains of indices into m_Entries that end at -1, and unused entries form
 * a chain of their own from m_Free. Colliders that touch too many cells go to one extra list,
 * which each search reads. Removal computes the cells again from m_Bounds, so these bounds may
 * change only through the grid while a collider is in it.
 */
#include "engine/physics/ColliderGrid.h"

#include "engine/physics/Collider.h"

namespace engine {
namespace {

constexpr float CellSize = 8.0f;
constexpr int MaxCells = 256;  // a collider that touches more cells counts as wide

// Limits the position, so that the number of the cell fits in an int.
int CellAt(float position) {
  constexpr float limit = 1e9f;
  // Rounds down, so -1 lies in cell -1 and not in cell 0 with 1.
  const float cell = std::floor(position / CellSize);
  return int(cell > -limit ? std::min(cell, limit) : -limit);
}

}  // namespace

void ColliderGrid::Add(Collider& collider, const Bounds& bounds) {
  collider.m_Bounds = bounds;
  // Must come before the loop, which holds references into m_Lists that growing would invalidate.
  if (m_Entries.size() > m_Lists.size()) Grow();
  ForEachList(CellsOf(bounds), [&](int& list) {
    if (m_Free < 0) {
      m_Free = int(m_Entries.size());
      m_Entries.push_back({nullptr, -1});
    }
    const int entry = m_Free;
    m_Free = m_Entries[entry].Next;
    m_Entries[entry] = {&collider, list};
    list = entry;
  });
}

void ColliderGrid::Move(Collider& collider, const Bounds& bounds) {
  if (CellsOf(bounds) == CellsOf(collider.m_Bounds)) {
    collider.m_Bounds = bounds;
    return;
  }
  // Must come first, because Add overwrites the bounds that Remove needs to find the old lists.
  Remove(collider);
  Add(collider, bounds);
}

void ColliderGrid::Remove(Collider& collider) {
  ForEachList(CellsOf(collider.m_Bounds), [&](int& list) {
    // Two cells may share a list, which then holds the collider twice; each visit takes out one
    // entry. The collider must be in the grid, as the loop has no check for the end.
    int* link = &list;
    while (m_Entries[*link].Item != &collider) link = &m_Entries[*link].Next;
    const int entry = *link;
    *link = m_Entries[entry].Next;
    m_Entries[entry] = {nullptr, m_Free};
    m_Free = entry;
  });
}

const std::vector<Collider*>& ColliderGrid::FindNear(const Bounds& bounds) {
  m_Found.clear();
  ++m_Search;
  const Cells cells = CellsOf(bounds);
  // With more cells than lists, reading each list once is less work.
  if (cells.Count() > int64_t(m_Lists.size())) {
    for (const int list : m_Lists) Collect(list, bounds);
  } else {
    for (int z = cells.MinZ; z <= cells.MaxZ; ++z) {
      for (int x = cells.MinX; x <= cells.MaxX; ++x) Collect(ListOf(x, z), bounds);
    }
  }
  Collect(m_Wide, bounds);
  return m_Found;
}

ColliderGrid::Cells ColliderGrid::CellsOf(const Bounds& bounds) {
  const Vector3 min = bounds.Min(), max = bounds.Max();
  return {CellAt(min.x), CellAt(min.z), CellAt(max.x), CellAt(max.z)};
}

int& ColliderGrid::ListOf(int x, int z) {
  const uint32_t hash = uint32_t(x) * 73856093u ^ uint32_t(z) * 19349663u;
  // The mask needs a power of two as the number of lists, which growing by 4 preserves.
  return m_Lists[(hash >> 8) & (m_Lists.size() - 1)];
}

template <class Visit>
void ColliderGrid::ForEachList(const Cells& cells, Visit visit) {
  // 16 by 16 cells are still entered one by one, but 17 by 16 make 272 and count as wide.
  if (cells.Count() > MaxCells) {
    visit(m_Wide);
    return;
  }
  for (int z = cells.MinZ; z <= cells.MaxZ; ++z) {
    for (int x = cells.MinX; x <= cells.MaxX; ++x) visit(ListOf(x, z));
  }
}

void ColliderGrid::Collect(int list, const Bounds& bounds) {
  for (int entry = list; entry >= 0; entry = m_Entries[entry].Next) {
    Collider& collider = *m_Entries[entry].Item;
    // Skips a collider already met in another cell during this search.
    if (collider.m_Search == m_Search) continue;
    collider.m_Search = m_Search;
    if (collider.m_Bounds.Intersects(bounds)) m_Found.push_back(&collider);
  }
}

void ColliderGrid::Grow() {
  ++m_Search;
  std::vector<Collider*> all;
  for (const Entry& entry : m_Entries) {
    // The exchange stamps the collider and returns its old stamp, so only its first entry gets
    // past.
    if (entry.Item == nullptr || std::exchange(entry.Item->m_Search, m_Search) == m_Search)
      continue;
    all.push_back(entry.Item);
  }
  m_Lists.assign(m_Lists.size() * 4, -1);
  m_Wide = m_Free = -1;
  m_Entries.clear();
  for (Collider* collider : all) Add(*collider, collider->m_Bounds);
}

}  // namespace engine
