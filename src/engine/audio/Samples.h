#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// Sound as numbers, the channels one after the other in each frame.
struct Samples {
  int Rate = 44100;  // frames a second
  int Channels = 1;  // 1 or 2
  std::vector<int16_t> Values;
};

inline bool IsPlayable(int rate, int channels) {
  return rate >= 1000 && rate <= 192'000 && (channels == 1 || channels == 2);
}

// A WAV file of whole numbers or floats; none where it is broken or of another kind.
std::optional<Samples> ReadWave(std::string_view bytes);

// Hands out a sound piece by piece.
class SampleReader {
 public:
  virtual ~SampleReader() = default;
  virtual void Seek(int64_t frame) = 0;
  // How many frames were read: fewer than asked for only at the end.
  virtual int Read(int16_t* values, int frames) = 0;
};

}  // namespace engine
