#pragma once

#include <deque>
#include <optional>
#include <utility>

namespace economy {

// Claims that wait for the lobby. Its answers do not say which claim they are for, but they come in
// the order of the claims.
template <class Claim>
class ClaimQueue {
 public:
  void Add(Claim claim) { m_Claims.push_back(std::move(claim)); }
  // No answer came in time. It may still come, or never.
  void OnTimeOut() { m_IsUnsure = true; }
  // The claim that an answer is for. None where nobody can tell any more, so that the owner has to
  // ask the lobby how things stand.
  std::optional<Claim> Take() {
    if (m_Claims.empty()) return std::nullopt;
    const bool isKnown = !m_IsUnsure || m_Claims.size() == 1;
    std::optional<Claim> claim = std::move(m_Claims.front());
    m_Claims.pop_front();
    if (m_Claims.empty()) m_IsUnsure = false;
    return isKnown ? std::move(claim) : std::nullopt;
  }
  bool IsEmpty() const { return m_Claims.empty(); }
  void Clear() {
    m_Claims.clear();
    m_IsUnsure = false;
  }

 private:
  std::deque<Claim> m_Claims;
  bool m_IsUnsure = false;
};

}  // namespace economy
