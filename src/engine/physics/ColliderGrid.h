#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Bounds.h"

namespace engine {

class Collider;

// Finds colliders by their position. The world is divided into cells, seen from above, so a search
// only checks the colliders nearby. Several cells can share a list if their hashes are equal, which
// only costs some time.
class ColliderGrid {
 public:
  void Add(Collider& collider, const Bounds& bounds);
  void Move(Collider& collider, const Bounds& bounds);
  void Remove(Collider& collider);

  // Each collider whose bounds touch these, once. Valid until the next call.
  const std::vector<Collider*>& FindNear(const Bounds& bounds);

 private:
  struct Cells {
    int MinX, MinZ, MaxX, MaxZ;

    int64_t Count() const { return int64_t(MaxX - MinX + 1) * (MaxZ - MinZ + 1); }
    bool operator==(const Cells&) const = default;
  };
  struct Entry {
    Collider* Item;
    int Next;
  };
  static Cells CellsOf(const Bounds& bounds);
  int& ListOf(int x, int z);
  // Calls the function for the list of each cell, and for the list of very wide colliders.
  template <class Visit>
  void ForEachList(const Cells& cells, Visit visit);
  void Collect(int list, const Bounds& bounds);
  void Grow();

  // The index of the first entry of each list, or -1.
  std::vector<int> m_Lists = std::vector<int>(1024, -1);
  int m_Wide = -1;
  std::vector<Entry> m_Entries;
  int m_Free = -1;
  uint32_t m_Search = 0;
  std::vector<Collider*> m_Found;
};

}  // namespace engine
