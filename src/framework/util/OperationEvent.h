#pragma once

#include <functional>
#include <list>
#include <memory>

namespace framework {

// Starts asynchronous operations and runs a final one when all have finished. Each operation must
// call its Done callback exactly once.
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
  // Removes all operations. One that is still running throws when it finishes.
  void Clear();
  // Runs the pre-operation, then starts all operations at once.
  void Invoke();

 private:
  void Start();

  Done m_PostOperation;
  DoOperation m_PreOperation;
  std::list<DoOperation> m_Operations;
  // Counts the running operations. It is shared because they may outlive the event.
  std::shared_ptr<int> m_WaitCount = std::make_shared<int>(0);
};

}  // namespace framework
