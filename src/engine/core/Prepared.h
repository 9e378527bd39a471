#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>

#include "engine/core/Worker.h"

namespace engine {

// A value that a worker thread makes while the game goes on. Whoever needs it earlier waits for it,
// or makes it if no worker has begun. It is therefore never missing, and a busy worker delays
// nobody. Copies share the value.
template <class T>
class Prepared {
 public:
  explicit Prepared(std::function<T()> make) : m_Work(std::make_shared<Work>(std::move(make))) {
    RunOnWorker([known = std::weak_ptr(m_Work)] {
      if (const auto work = known.lock()) work->Begin();  // otherwise nobody wants it any more
    });
  }
  // Throws what the function has thrown.
  T& Get() const { return m_Work->Get(); }
  // Gives the value away. It is made again if somebody else needs it.
  T Take() { return m_Work->Take(); }
  bool IsReady() const { return m_Work->IsDone; }

 private:
  struct Work {
    explicit Work(std::function<T()> make) : Make(std::move(make)) {}
    // Does nothing if somebody has needed the value earlier.
    void Begin() {
      std::lock_guard lock(Lock);
      if (!WasMade) Fill();
    }
    T& Get() {
      if (IsDone) return *Value;
      std::lock_guard lock(Lock);
      if (!IsDone) Fill();
      return *Value;
    }
    T Take() {
      T value = std::move(Get());
      IsDone = false;
      return value;
    }
    void Fill() {
      Value.emplace(Make());
      WasMade = IsDone = true;
    }

    std::mutex Lock;
    std::function<T()> Make;
    std::optional<T> Value;
    std::atomic<bool> IsDone = false;
    bool WasMade = false;  // stays true when the value is taken
  };

  std::shared_ptr<Work> m_Work;
};

}  // namespace engine
