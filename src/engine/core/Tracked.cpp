#include "engine/core/Tracked.h"

#include <memory>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/Demangle.h"
#include "engine/core/NoneError.h"

namespace engine {
namespace {

// The slots of the whole process. They are only memory, and contain no state of an application.
class SlotPool {
 public:
  RefSlot* Take() {
    std::lock_guard lock(m_Lock);
    if (m_Free.empty()) {
      m_Blocks.push_back(std::make_unique<RefSlot[]>(BlockSize));
      for (std::size_t i = 0; i < BlockSize; ++i) {
        m_Free.push_back(&m_Blocks.back()[BlockSize - 1 - i]);
      }
    }
    RefSlot* slot = m_Free.back();
    m_Free.pop_back();
    return slot;
  }
  void Return(RefSlot* slot) {
    std::lock_guard lock(m_Lock);
    m_Free.push_back(slot);
  }

 private:
  static constexpr std::size_t BlockSize = 4096;
  std::mutex m_Lock;
  std::vector<std::unique_ptr<RefSlot[]>> m_Blocks;
  std::vector<RefSlot*> m_Free;
};

// The slot of all destroyed objects, so that a reference which is created too late reads as none.
RefSlot s_Vanished;

SlotPool& Slots() {
  static SlotPool* pool = new SlotPool();  // never deleted: references may outlive main
  return *pool;
}

}  // namespace

Tracked::Tracked() : m_Slot(Slots().Take()) {
  m_Slot->Target = this;
}

void Tracked::Vanish() {
  if (m_Slot->Target != this) return;
  m_Slot->Target = nullptr;
  ++m_Slot->Generation;
  Slots().Return(std::exchange(m_Slot, &s_Vanished));
}

void ThrowNone(const std::type_info& wanted) {
  throw NoneError("used a " + Demangle(wanted) + " that is none");
}

}  // namespace engine
