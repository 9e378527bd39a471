/*
 * Tests the parts of voice chat without any phones: the buffer that puts frames back in order, the
 * codec, and three clients that talk through a relay in the same process. The players and the
 * relay share one clock, and in each step of 20 ms the players act before the relay does. A test
 * changes switches, calls Run and reads the loudest tone, which Run has set back to 0 at its
 * start.
 */
#include <gtest/gtest.h>

#include <string>

#include "../../peers/voice/VoiceRelay.h"
#include "../../voice/Client.h"
#include "TestHeadset.h"

namespace voice {
namespace {

TEST(JitterBufferTest, HandsFramesOutInOrder) {
  // Input: a letter is a frame that arrives, with the letter's number, and a dot takes the next
  // frame. Output: the letter of each frame that was taken, "?" for a lost one, and "_" for
  // silence.
  const std::pair<std::string, std::string> cases[] = {
      {"a.b.c.d...", "___abc"},
      {"a.c.b....", "___abc"},
      {"a..c.d....", "___a?cd"},
      {"abb.....a.", "___ab?"},
      {"a..........c....", "___a??_______c"},
      {"ab....z....", "___a___z"},
      {"a......cdefghijklmn......", "___a??defghi"},
  };
  for (const uint16_t first : {14, 65534}) {  // "c" begins a round of the slots
    for (const auto& [script, expected] : cases) {
      JitterBuffer buffer;
      std::string taken;
      for (const uint8_t step : script) {
        if (step != '.') {
          // The number wraps at 16 bits: with 65534 as the first, c would get 65536, which becomes
          // 0. With 14 it gets 16.
          buffer.Put(uint16_t(first + step - 'a'), {&step, 1});
        } else if (const auto frame = buffer.Take()) {
          taken += frame->empty() ? '?' : char(frame->front());
        } else {
          taken += '_';
        }
      }
      EXPECT_EQ(taken, expected) << script << " from " << first;
    }
  }
}

// Ann and Bob are a party, and Cid is in another one. On the loopback interface, a datagram has
// arrived as soon as it is sent.
class VoiceClientTest : public testing::Test {
 protected:
  // The ears are a base, so they exist before the headset that refers to them and are destroyed
  // after it.
  struct Player : Ears {
    Client Voice{std::make_unique<TestHeadset>(*this)};
  };

  VoiceClientTest() {
    int32_t userId = 0;
    for (Player* player : {&ann, &bob, &cid}) {
      player->Voice.Connect("localhost", m_Relay.Port(), ++userId);
      player->Voice.SetSpeaker(true);
    }
  }
  void Run(double seconds) {
    for (Player* player : {&ann, &bob, &cid}) player->LoudestTone = 0;
    for (const double end = m_Now + seconds; m_Now < end; m_Now += 0.02) {
      for (Player* player : {&ann, &bob, &cid}) {
        player->Tick();
        player->Voice.Update(m_Now);
      }
      m_Relay.Update(m_Now);
    }
  }

  peer::VoiceRelay m_Relay{[](int32_t userId) {
    return userId <= 2 ? std::vector{1, 2} : std::vector{3, 4};
  }};
  Player ann, bob, cid;
  double m_Now = 0;
};

TEST_F(VoiceClientTest, OnlyThePartyHearsAnOpenMicrophone) {
  Run(8);
  EXPECT_FALSE(ann.IsMicrophoneOpen);
  EXPECT_EQ(bob.LoudestTone, 0);

  ann.Voice.SetMute(false);
  Run(1);
  EXPECT_NEAR(bob.LoudestTone, 1, 0.3);
  EXPECT_EQ(ann.LoudestTone + cid.LoudestTone, 0);

  bob.Voice.SetVolume(0.25f);
  Run(1);
  EXPECT_NEAR(bob.LoudestTone, 0.25, 0.1);
  bob.Voice.SetSpeaker(false);
  Run(1);
  EXPECT_EQ(bob.LoudestTone, 0);

  bob.Voice.SetSpeaker(true);
  ann.Voice.SetMute(true);
  Run(0.3);
  Run(1);
  EXPECT_FALSE(ann.IsMicrophoneOpen);
  EXPECT_EQ(bob.LoudestTone, 0);
}

TEST(VoiceCodecTest, SilenceCostsNearlyNothingAndShorterPacketsAreUnderstood) {
  Encoder encoder;
  const auto packetsOf = [&](Samples samples) {
    int packets = 0;
    // Add is true once enough frames are gathered, and only then is a packet encoded. Three frames
    // make one packet, so 150 frames give at most 50. An empty packet is not counted.
    for (int i = 0; i < 150; ++i) packets += encoder.Add(samples) && !encoder.Encode().empty();
    return packets;
  };
  Samples noise;
  // The product is formed in 64 bits because it no longer fits into 32 from i = 521 on. The
  // samples lie between -4000 and 3999.
  for (int i = 0; i < FrameSamples; ++i) noise[i] = int16_t(int64_t(i) * i * 7919 % 8000 - 4000);
  EXPECT_EQ(packetsOf(noise), 50);
  EXPECT_LT(packetsOf({}), 15);
  EXPECT_EQ(packetsOf({}), 0) << "No hiss interrupts a long silence.";

  const uint8_t shortFrame[] = {1 << 3};  // 20 ms
  Decoder decoder;
  Samples samples;
  decoder.Decode(shortFrame);
  EXPECT_TRUE(decoder.Take(samples));
  EXPECT_FALSE(decoder.Take(samples));
}

TEST_F(VoiceClientTest, RecordsNothingWithoutARelay) {
  ann.Voice.Connect("", 0, 1);
  ann.Voice.SetMute(false);
  Run(1);
  EXPECT_FALSE(ann.IsMicrophoneOpen);
}

TEST_F(VoiceClientTest, AnUpdateReturnsThoughTheSpeakerNeverFillsUp) {
  // There is room for far more frames than one update may play, so the update has to stop by
  // itself, here before a thousand.
  ann.FramesToPlay = 100'000;
  ann.Voice.Update(0);
  EXPECT_GT(ann.FramesToPlay, 99'000);
}

TEST_F(VoiceClientTest, SurvivesInvalidPacketsFromAPartyMember) {
  const Socket forger;
  Run(0.1);
  for (const std::size_t size : {0, 3, 8, 100, 207, 208, 2000}) {
    std::vector<uint8_t> datagram = {'V', 0, 0, 0, 1, 0, uint8_t(size)};
    // Sizes below seven cut these first bytes short, and larger ones are filled up with 0xff.
    datagram.resize(size, 0xff);
    forger.Send(*Address::Find(peer::VoiceRelay::Ip, m_Relay.Port()), datagram);
    Run(0.3);
  }
  ann.Voice.SetMute(false);
  Run(1);
  EXPECT_NEAR(bob.LoudestTone, 1, 0.3);
}

}  // namespace
}  // namespace voice
