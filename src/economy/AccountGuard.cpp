#include "economy/AccountGuard.h"

namespace economy {

bool AccountGuard::MaySpend() const {
  if (IsWaiting(m_Change)) return false;
  const Certainty& certainty = Certainty::Current();
  const bool isClear = !m_IsUnclear || m_Edition != certainty.Edition;
  if (isClear || certainty.OnUnclear.IsEmpty()) return true;
  certainty.OnUnclear(true);
  return false;
}

void AccountGuard::BeginChange(Request request, engine::Callback<> onTimeOut) {
  Begin(request, Remember(request, std::move(onTimeOut)));
}

void AccountGuard::BeginChangeQuietly(Request request, engine::Callback<> onTimeOut) {
  BeginQuietly(request, Remember(request, std::move(onTimeOut)));
}

void AccountGuard::EndChange(Request request) {
  End(request);
  if (request == m_Change) m_IsUnclear = false;
}

engine::Callback<> AccountGuard::Remember(Request request, engine::Callback<> onTimeOut) {
  m_Change = request;
  m_IsUnclear = false;
  return [this, onTimeOut = std::move(onTimeOut)] {
    m_IsUnclear = true;
    m_Edition = Certainty::Current().Edition;
    onTimeOut();
  };
}

}  // namespace economy
