#pragma once

#include "engine/core/Tracked.h"

namespace engine {

// An object or component. When it is destroyed, references read as none at once. Its memory is
// freed later, when no function is running inside it any more.
class Entity : public Tracked {
 public:
  void Pin() { ++m_Pins; }
  void Unpin();

 protected:
  // Destroys the entity. Its memory is freed as soon as nothing runs inside it.
  void Discard();

 private:
  int m_Pins = 0;
  bool m_Discarded = false;
};

}  // namespace engine
