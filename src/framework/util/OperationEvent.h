#pragma once

#include <functional>
#include <list>
#include <memory>

namespace framework {

// Runs operations that end at any time, and something else when all have ended. Each operation must
// call what it is given exactly once.
class OperationEvent {
 public:
  using Done = std::function<void()>;
  using DoOperation = std::function<void(Done)>;
  using Handle = std::list<DoOperation>::iterator;

  explicit OperationEvent(Done postOperation, DoOperation preOperation = nullptr)
      : m_PostOperation(std::move(postOperation)), m_PreOperation(std::move(preOperation)) {}

  Handle Add(DoOperation operation, bool first = false) {
    return m_Operations.insert(first ? m_Operations.begin() : m_Operations.end(),
                               std::move(operation));
  }
  void Remove(Handle operation) { m_Operations.erase(operation); }
  // What still runs fails when it ends.
  void Clear();
  // The pre-operation first, then all at once.
  void Invoke();

 private:
  void Start();

  Done m_PostOperation;
  DoOperation m_PreOperation;
  std::list<DoOperation> m_Operations;
  // How many still run; operations may end when the event is gone.
  std::shared_ptr<int> m_WaitCount = std::make_shared<int>(0);
};

}  // namespace framework
