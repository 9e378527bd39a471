#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>

#include "Packet.h"

namespace voice {

// Sorts the frames of one talker and returns them at the pace of the speaker. A short delay
// compensates for frames that arrive late.
class JitterBuffer {
 public:
  // Take holds back a talker's first frame this often, or until as many others wait.
  static constexpr int DelayFrames = 3;
  static constexpr int MaxLostFrames = 2;  // after this many in a row, the talker counts as silent

  // Drops late frames and duplicates. If a frame's number is far from the others, the buffer starts
  // anew.
  void Put(uint16_t sequence, std::span<const uint8_t> frame);
  // Returns the next frame, which is valid until the next Put. It is empty if it was lost. None
  // during silence.
  std::optional<std::span<const uint8_t>> Take();
  bool IsSilent() const { return !m_IsTalking; }

 private:
  static constexpr int SlotCount = 16;  // must divide the range of the sequence numbers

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
