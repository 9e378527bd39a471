#pragma once

#include <cstdint>

namespace engine {

class Tracked;

// The place where references look up one tracked object. Slots are reused but never freed, so a
// reference can outlive everything. The generation tells whether the slot still belongs to the same
// object.
struct RefSlot {
  Tracked* Target = nullptr;
  uint32_t Generation = 0;
};

// Base of everything that a Ref can refer to. References read as none as soon as the object is
// destroyed.
class Tracked {
 public:
  Tracked();
  Tracked(const Tracked&) : Tracked() {}
  Tracked& operator=(const Tracked&) { return *this; }
  virtual ~Tracked() { Vanish(); }

  const RefSlot* Slot() const { return m_Slot; }

 protected:
  // All references read as none from now on.
  void Vanish();

 private:
  RefSlot* m_Slot;
};

}  // namespace engine
