/*
 * Converts between the 20 ms frames of the headset and Opus packets. The encoder collects three
 * frames for a packet, and the decoder hands out a packet's sound frame by frame. Both keep the
 * state of the stream between calls, so packets must pass through in order.
 */
#include "Codec.h"

#include <opus.h>

#include <algorithm>
#include <new>

namespace voice {
namespace {

// A packet of 60 ms thus has about 720 bits, or 90 bytes.
constexpr int BitsPerSecond = 12000;

}  // namespace

Encoder::Encoder()
    : m_State(opus_encoder_create(SampleRate, 1, OPUS_APPLICATION_VOIP, nullptr),
              &opus_encoder_destroy) {
  if (!m_State) throw std::bad_alloc();
  opus_encoder_ctl(m_State.get(), OPUS_SET_BITRATE(BitsPerSecond));
  opus_encoder_ctl(m_State.get(), OPUS_SET_DTX(1));
}

// The count runs 0, 960, 1920 and back to 0, which means full. Encode must follow before the next
// Add, which overwrites the start.
bool Encoder::Add(const Samples& samples) {
  std::copy(samples.begin(), samples.end(), m_Recorded.begin() + m_Count);
  m_Count = (m_Count + FrameSamples) % PacketSamples;
  return m_Count == 0;
}

std::span<const uint8_t> Encoder::Encode() {
  const int size = opus_encode(m_State.get(), m_Recorded.data(), PacketSamples, m_Frame.data(),
                               int(m_Frame.size()));
  // During silence, the encoder still describes the room now and then, which would be heard as a
  // short hiss.
  int isSilent = 0;
  opus_encoder_ctl(m_State.get(), OPUS_GET_IN_DTX(&isSilent));
  return std::span(m_Frame).first(isSilent != 0 ? 0 : std::size_t(std::max(size, 0)));
}

Decoder::Decoder() : m_State(opus_decoder_create(SampleRate, 1, nullptr), &opus_decoder_destroy) {
  if (!m_State) throw std::bad_alloc();
}

void Decoder::Decode(std::span<const uint8_t> frame) {
  int samples = PacketSamples;
  // To hide a gap, Opus must be told its length; the last packet's is assumed.
  if (frame.empty()) opus_decoder_ctl(m_State.get(), OPUS_GET_LAST_PACKET_DURATION(&samples));
  const int count = opus_decode(m_State.get(), frame.empty() ? nullptr : frame.data(),
                                int(frame.size()), m_Sound.data(), samples, 0);
  // Errors are negative and become 0. Rounding down to whole frames lets m_Taken reach m_Count
  // exactly, as IsEmpty requires.
  m_Count = std::max(count, 0) / FrameSamples * FrameSamples;
  m_Taken = 0;
}

bool Decoder::Take(Samples& samples) {
  if (IsEmpty()) return false;
  std::copy_n(m_Sound.begin() + m_Taken, FrameSamples, samples.begin());
  m_Taken += FrameSamples;
  return true;
}

void Decoder::Reset() {
  opus_decoder_ctl(m_State.get(), OPUS_RESET_STATE);
  m_Count = m_Taken = 0;
}

}  // namespace voice
