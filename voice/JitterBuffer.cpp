/*
 * Keeps frames in a ring, each in the slot given by its sequence number, while m_Next is the
 * number that Take returns next. Put starts a talker, and Take ends it after too many lost frames
 * in a row.
 */
#include "JitterBuffer.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace voice {

void JitterBuffer::Put(uint16_t sequence, std::span<const uint8_t> frame) {
  // The cast keeps the distance right when the numbers wrap around: 2 - 65534 gives 4.
  const int ahead = int16_t(sequence - m_Next);
  if (!m_IsTalking || std::abs(ahead) >= SlotCount) {
    StartAt(sequence);
  } else if (ahead < 0) {
    return;
  } else if (ahead >= DelayFrames) {
    // A frame this far ahead shows that enough are waiting, so the delay ends early.
    m_FramesToWait = 0;
  }
  Slot& slot = m_Slots[sequence % SlotCount];
  std::copy(frame.begin(), frame.end(), slot.Bytes.begin());
  slot.Size = frame.size();
}

std::optional<std::span<const uint8_t>> JitterBuffer::Take() {
  if (!m_IsTalking) return {};
  if (m_FramesToWait > 0) {
    --m_FramesToWait;
    return {};
  }
  // Many frames wait after a stall of the line. To catch up, one in each round is left out.
  const bool isLate = m_Slots[(m_Next + 2 * DelayFrames) % SlotCount].Size > 0;
  // Leaves out one frame in 16, and only while the slot six places ahead is filled.
  if (isLate && m_Next % SlotCount == 0) m_Slots[m_Next++ % SlotCount].Size = 0;
  Slot& slot = m_Slots[m_Next++ % SlotCount];
  // Size 0 marks the slot as free; otherwise the old frame would be played again 16 numbers later.
  const std::size_t size = std::exchange(slot.Size, 0);
  m_LostFrames = size == 0 ? m_LostFrames + 1 : 0;
  m_IsTalking = m_LostFrames < MaxLostFrames;
  return std::span(slot.Bytes).first(size);
}

void JitterBuffer::StartAt(uint16_t sequence) {
  for (Slot& slot : m_Slots) slot.Size = 0;
  m_Next = sequence;
  m_FramesToWait = DelayFrames;
  m_LostFrames = 0;
  m_IsTalking = true;
}

}  // namespace voice
