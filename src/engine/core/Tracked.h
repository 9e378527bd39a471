#pragma once

#include <cstdint>

namespace engine {

class Tracked;

// Where references to one tracked thing look it up. Slots are reused, never freed, so a reference
// may outlive everything: the generation tells whether it still means the same thing.
struct RefSlot {
  Tracked* Target = nullptr;
  uint32_t Generation = 0;
};

// Something that a Ref can follow: references read as none from the moment it ends.
class Tracked {
 public:
  Tracked();
  Tracked(const Tracked&) : Tracked() {}
  Tracked& operator=(const Tracked&) { return *this; }
  virtual ~Tracked() { Vanish(); }

  const RefSlot* Slot() const { return m_Slot; }

 protected:
  // From here on every reference reads as none.
  void Vanish();

 private:
  RefSlot* m_Slot;
};

}  // namespace engine
