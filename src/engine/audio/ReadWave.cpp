/*
 * Decodes a WAV file in memory into 16-bit samples, with the channels interleaved as in the file.
 * ReadWave walks through the chunks to find the format and the data, checks the format, and then
 * converts each sample with SampleAt. A missing format chunk needs no check of its own, because
 * NumberAt then returns 0, which is not a known encoding.
 */
#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/audio/Samples.h"

namespace engine {
namespace {

enum Encoding { Whole = 1, Floats = 3, Extensible = 0xfffe };

// Reads a little-endian number. 0 beyond the end.
uint32_t NumberAt(std::string_view bytes, std::size_t place, std::size_t size) {
  uint32_t number = 0;
  for (std::size_t i = 0; i < size && place + i < bytes.size(); ++i) {
    // Where char is signed, a byte from 128 up would become negative without the cast to uint8_t,
    // and set all higher bits.
    number |= uint32_t(uint8_t(bytes[place + i])) << (8 * i);
  }
  return number;
}

int16_t SampleAt(std::string_view bytes, std::size_t place, std::size_t size, Encoding encoding) {
  const uint32_t number = NumberAt(bytes, place, size);
  if (encoding == Floats) {
    const float value = std::bit_cast<float>(number);
    return std::isnan(value) ? 0 : int16_t(std::clamp(value, -1.0f, 1.0f) * 32767);
  }
  // 0 becomes -32768, 128 becomes 0, and 255 becomes 32512.
  if (size == 1) return int16_t((int(number) - 128) * 256);  // only 8-bit samples are unsigned
  // Keeps the upper 16 bits: the 24-bit number 0x123456 is shifted by 8 and becomes 0x1234.
  return int16_t(number >> (8 * (size - 2)));
}

}  // namespace

std::optional<Samples> ReadWave(std::string_view bytes) {
  if (bytes.size() < 12 || !bytes.starts_with("RIFF") || bytes.substr(8, 4) != "WAVE") {
    return std::nullopt;
  }
  std::string_view format, data;
  for (std::size_t place = 12; place + 8 <= bytes.size();) {
    const std::string_view kind = bytes.substr(place, 4);
    const std::size_t size = NumberAt(bytes, place + 4, 4);
    if (kind == "fmt ") format = bytes.substr(place + 8, size);
    // If the size reaches beyond the end of the file, substr shortens the chunk to the bytes that
    // exist.
    if (kind == "data") data = bytes.substr(place + 8, size);
    // Chunks are padded to an even length: a size of 5 takes 8 + 5 + 1 = 14 bytes.
    place += 8 + size + size % 2;
  }

  int encoding = int(NumberAt(format, 0, 2));
  // The extensible format has its real encoding in the first two bytes of the sub-format at offset
  // 24.
  if (encoding == Extensible) encoding = int(NumberAt(format, 24, 2));
  Samples samples;
  samples.Channels = int(NumberAt(format, 2, 2));
  samples.Rate = int(NumberAt(format, 4, 4));
  const std::size_t size = NumberAt(format, 14, 2) / 8;
  const bool isKnown =
      (encoding == Whole && size >= 1 && size <= 4) || (encoding == Floats && size == 4);
  if (!isKnown || !IsPlayable(samples.Rate, samples.Channels)) return std::nullopt;

  // The divisions drop an incomplete last frame: 10 bytes of 16-bit stereo are 2 frames.
  const std::size_t frames = data.size() / size / std::size_t(samples.Channels);
  samples.Values.resize(frames * std::size_t(samples.Channels));
  for (std::size_t i = 0; i < samples.Values.size(); ++i) {
    samples.Values[i] = SampleAt(data, i * size, size, Encoding(encoding));
  }
  return samples;
}

}  // namespace engine
