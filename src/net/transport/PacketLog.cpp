/*
 * Allows the first 20 calls in a window of at least one second and counts the rest, whose number
 * is logged by the first call after the window has ended.
 */
#include "net/transport/PacketLog.h"

#include <string>

#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace net {
namespace {

constexpr int MostLines = 20;

}  // namespace

bool PacketLog::Allows() {
  const double now = engine::Time::UnscaledNow();
  if (m_SecondStart < 0 || now >= m_SecondStart + 1) {
    if (m_Lines > MostLines) {
      engine::LogWarning(std::to_string(m_Lines - MostLines) +
                         " more reports about packets were left out");
    }
    m_SecondStart = now;
    m_Lines = 0;
  }
  return ++m_Lines <= MostLines;
}

}  // namespace net
