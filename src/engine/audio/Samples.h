#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// Sound samples. The values of all channels are stored together for each frame.
struct Samples {
  int Rate = 44100;  // frames per second
  int Channels = 1;  // 1 or 2
  std::vector<int16_t> Values;
};

inline bool IsPlayable(int rate, int channels) {
  return rate >= 1000 && rate <= 192'000 && (channels == 1 || channels == 2);
}

// Reads a WAV file with integer or float samples. None if the file is invalid or has another
// format.
std::optional<Samples> ReadWave(std::string_view bytes);

// Reads a sound piece by piece.
class SampleReader {
 public:
  virtual ~SampleReader() = default;
  virtual void Seek(int64_t frame) = 0;
  // Returns the number of frames, which is lower than requested only at the end.
  virtual int Read(int16_t* values, int frames) = 0;
};

}  // namespace engine
