#include "Codec.h"

#include <opus.h>

#include <algorithm>
#include <new>

namespace voice {
namespace {

constexpr int BitsPerSecond = 24000;

}  // namespace

Encoder::Encoder()
    : m_State(opus_encoder_create(SampleRate, 1, OPUS_APPLICATION_VOIP, nullptr),
              &opus_encoder_destroy) {
  if (!m_State) throw std::bad_alloc();
  opus_encoder_ctl(m_State.get(), OPUS_SET_BITRATE(BitsPerSecond));
}

std::span<const uint8_t> Encoder::Encode(const Samples& samples) {
  const int size =
      opus_encode(m_State.get(), samples.data(), FrameSamples, m_Frame.data(), int(m_Frame.size()));
  return std::span(m_Frame).first(std::size_t(std::max(size, 0)));
}

Decoder::Decoder() : m_State(opus_decoder_create(SampleRate, 1, nullptr), &opus_decoder_destroy) {
  if (!m_State) throw std::bad_alloc();
}

bool Decoder::Decode(std::span<const uint8_t> frame, Samples& samples) {
  const uint8_t* bytes = frame.empty() ? nullptr : frame.data();
  return opus_decode(m_State.get(), bytes, int(frame.size()), samples.data(), FrameSamples, 0) ==
         FrameSamples;
}

void Decoder::Reset() {
  opus_decoder_ctl(m_State.get(), OPUS_RESET_STATE);
}

}  // namespace voice
