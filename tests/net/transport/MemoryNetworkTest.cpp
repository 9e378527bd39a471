/*
 * Checks that the network in memory keeps the promises of each Reliability when packets are
 * delayed, lost or doubled. The fixture connects a client to a server in good weather. A test then
 * changes the weather, sends numbered packets from the client, and judges the list of numbers that
 * Exchange returns.
 */
#include "net/transport/MemoryNetwork.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>
#include <set>

#include "engine/core/Application.h"
#include "net/transport/BitStream.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"

namespace net {
namespace {

// Two connected peers of the same application.
class MemoryNetworkTest : public testing::Test {
 protected:
  MemoryNetworkTest() {
    // Join comes before NewPeer, because it makes the peers belong to this network instead of
    // using real sockets.
    m_Network.Join();
    m_Server = NewPeer();
    m_Client = NewPeer();
    m_Server->Start({.Port = 1, .MaxIncoming = 1});
    m_Client->Start({});
    m_Client->Connect(m_ServerAddress, "", 6, 1000);
    // Connect only starts the attempt; these steps complete it and admit the client.
    Exchange();
  }

  // Runs the network for ten seconds. Returns the second byte of each packet that the server
  // receives.
  std::vector<int> Exchange() {
    std::vector<int> arrived;
    BitStream packet;
    SystemAddress sender;
    for (int i = 0; i < 1000; ++i) {
      m_Application.Step(0.01);
      while (m_Client->Receive(packet, sender)) {
      }
      while (m_Server->Receive(packet, sender)) {
        m_Server->Admit(sender);
        // Notices about connections arrive through the same call and are skipped, as they do not
        // start with FirstMessageByte.
        if (packet.Bytes()[0] == FirstMessageByte) arrived.push_back(packet.Bytes()[1]);
      }
    }
    return arrived;
  }
  void Send(int number, Reliability reliability, uint8_t channel = 0) {
    // The number travels in one byte, so a test can use 0 to 255.
    const uint8_t bytes[] = {FirstMessageByte, uint8_t(number)};
    m_Client->Send(bytes, Priority::High, reliability, channel, m_ServerAddress);
  }

  MemoryNetwork m_Network;
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
  std::unique_ptr<Peer> m_Server;
  std::unique_ptr<Peer> m_Client;
  const SystemAddress m_ServerAddress{0x7F000001, 1};
};

TEST_F(MemoryNetworkTest, KeepsOrderAndReliabilityDespiteDelayAndLoss) {
  m_Network.Weather = {.Delay = 0.05, .Jitter = 0.2, .Loss = 0.3, .Duplication = 0.5};
  std::vector<int> all(200);
  std::iota(all.begin(), all.end(), 0);

  // All 200 packets are sent before time moves on, so they are under way together and can overtake
  // each other.
  for (int number : all) Send(number, Reliability::ReliableOrdered);
  EXPECT_EQ(Exchange(), all);

  for (int number : all) Send(number, Reliability::Reliable);
  std::vector<int> arrived = Exchange();
  EXPECT_FALSE(std::is_sorted(arrived.begin(), arrived.end()));
  std::sort(arrived.begin(), arrived.end());
  EXPECT_EQ(arrived, all);

  for (int number : all) Send(number, Reliability::UnreliableSequenced);
  arrived = Exchange();
  EXPECT_TRUE(std::is_sorted(arrived.begin(), arrived.end()));
  // In a sorted list equal neighbours would be duplicates. Sequenced packets may be missing but
  // must neither repeat nor go back.
  EXPECT_EQ(std::adjacent_find(arrived.begin(), arrived.end()), arrived.end());
  EXPECT_LT(arrived.size(), all.size());
  EXPECT_FALSE(arrived.empty());

  for (int number : all) Send(number, Reliability::Unreliable);
  arrived = Exchange();
  std::sort(arrived.begin(), arrived.end());
  EXPECT_NE(std::adjacent_find(arrived.begin(), arrived.end()), arrived.end());
  // The set counts distinct numbers. Fewer than 200 means that some were lost for good, although
  // others came twice.
  EXPECT_LT(std::set(arrived.begin(), arrived.end()).size(), all.size());
}

TEST_F(MemoryNetworkTest, SequencedPacketsStayBetweenOrderedOnes) {
  m_Network.Weather.Jitter = 1;
  // Round 2 sends 6 as ordered, then 7 and 8 as sequenced. The 7 may be dropped if 8 overtakes it,
  // but it must not come before 6 or after 9. With nothing lost or repeated, the ten multiples of
  // 3 all arrive.
  for (int round = 0; round < 10; ++round) {
    Send(3 * round, Reliability::ReliableOrdered);
    Send(3 * round + 1, Reliability::UnreliableSequenced);
    Send(3 * round + 2, Reliability::UnreliableSequenced);
  }
  const std::vector<int> arrived = Exchange();
  EXPECT_TRUE(std::is_sorted(arrived.begin(), arrived.end()));
  EXPECT_EQ(std::count_if(arrived.begin(), arrived.end(), [](int n) { return n % 3 == 0; }), 10);
}

}  // namespace
}  // namespace net
