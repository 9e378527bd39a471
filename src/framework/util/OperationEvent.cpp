#include "framework/util/OperationEvent.h"

#include <stdexcept>

namespace framework {

void OperationEvent::Clear() {
  m_WaitCount = nullptr;
  m_Operations.clear();
}

void OperationEvent::Invoke() {
  if (m_PreOperation) {
    m_PreOperation([this] { Start(); });
  } else {
    Start();
  }
}

void OperationEvent::Start() {
  if (m_Operations.empty()) {
    m_PostOperation();
    return;
  }
  const auto waitCount = m_WaitCount = std::make_shared<int>(int(m_Operations.size()));
  // Copies: an operation may end at once and change everything.
  const Done post = m_PostOperation;
  const Done done = [waitCount, post] {
    if (--*waitCount == 0) post();
    if (*waitCount < 0) throw std::logic_error("Some operation call OnDone multiple time!");
  };
  for (const DoOperation& operation : std::list(m_Operations)) operation(done);
}

}  // namespace framework
