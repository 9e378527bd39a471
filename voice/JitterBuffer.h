#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>

#include "Packet.h"

namespace voice {

// Puts one talker's frames back in order and hands them out at the speaker's pace, a little later
// than they came.
class JitterBuffer {
 public:
  static constexpr int DelayFrames = 3;    // A talker's first frame is held back for so long.
  static constexpr int MaxLostFrames = 5;  // After so many in a row the talker counts as silent.

  // Late frames and copies are dropped. One that is too far from the others starts over.
  void Put(uint16_t sequence, std::span<const uint8_t> frame);
  // The next frame, valid until the next Put: empty where it was lost, none during silence.
  std::optional<std::span<const uint8_t>> Take();
  bool IsSilent() const { return !m_IsTalking; }

 private:
  static constexpr int SlotCount = 16;  // divides the range of sequence numbers

  struct Slot {
    std::array<uint8_t, Packet::MaxFrameBytes> Bytes;
    std::size_t Size = 0;
  };

  void StartAt(uint16_t sequence);

  std::array<Slot, SlotCount> m_Slots;
  uint16_t m_Next = 0;
  int m_FramesToWait = 0;
  int m_LostFrames = 0;
  bool m_IsTalking = false;
};

}  // namespace voice
