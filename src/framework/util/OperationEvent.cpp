#include "framework/util/OperationEvent.h"

#include <stdexcept>

namespace framework {

void OperationEvent::Clear() {
  *m_WaitCount = 0;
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
  *m_WaitCount = int(m_Operations.size());
  // The callback and the list are copied, because an operation may finish at once and change them.
  const Done done = [waitCount = m_WaitCount, post = m_PostOperation] {
    if (--*waitCount == 0) post();
    if (*waitCount < 0) throw std::logic_error("Some operation call OnDone multiple time!");
  };
  for (const DoOperation& operation : std::list(m_Operations)) operation(done);
}

}  // namespace framework
