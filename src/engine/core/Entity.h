#pragma once

#include "engine/core/Tracked.h"

namespace engine {

// An object or component. Its memory outlives its destruction while something still runs inside
// it: a destroyed entity reads as none at once and is freed when the last pin is gone.
class Entity : public Tracked {
 public:
  void Pin() { ++m_Pins; }
  void Unpin();

 protected:
  // Ends the entity: none for everybody, and freed as soon as nothing runs inside it.
  void Discard();

 private:
  int m_Pins = 0;
  bool m_Discarded = false;
};

}  // namespace engine
