#pragma once

#include <deque>
#include <optional>
#include <utility>

#include "online/requests/RequestGuard.h"

namespace economy {

// Claims that wait for the lobby's answer. The answers do not name their claim, but they arrive in
// the order of the claims.
template <class Claim>
class ClaimQueue {
 public:
  void Add(Claim claim) { m_Claims.push_back(std::move(claim)); }
  // An answer is late. It may still arrive, or never. After a lost connection, none arrives.
  void OnTimeOut() { online::IsConnected(net::LobbyChannel) ? void(m_IsUnsure = true) : Clear(); }
  // The claim that the present answer belongs to. None if that is uncertain after a late answer.
  // The caller must then ask the lobby for the present state.
  std::optional<Claim> Take() {
    if (m_Claims.empty()) return std::nullopt;
    const bool isKnown = !m_IsUnsure || m_Claims.size() == 1;
    std::optional<Claim> claim = std::move(m_Claims.front());
    m_Claims.pop_front();
    if (m_Claims.empty()) m_IsUnsure = false;
    return isKnown ? std::move(claim) : std::nullopt;
  }
  void Clear() {
    m_Claims.clear();
    m_IsUnsure = false;
  }

 private:
  std::deque<Claim> m_Claims;
  bool m_IsUnsure = false;
};

}  // namespace economy
