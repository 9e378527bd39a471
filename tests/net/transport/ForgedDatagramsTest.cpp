#include <gtest/gtest.h>

#include <functional>
#include <random>
#include <utility>

#include "Datagrams.h"

namespace net {
namespace {

using std::string;

string Big(uint32_t value, int bytes) {
  string text;
  while (bytes-- > 0) text += char(value >> bytes * 8);
  return text;
}
string Little24(uint32_t value) {
  return {char(value), char(value >> 8), char(value >> 16)};
}
string Data(uint32_t number, const string& message) {
  return "\x84" + Little24(number) + message;
}
string Fragment(uint32_t count, uint32_t id, uint32_t index, uint32_t bits = 8) {
  return "\x10" + Big(bits, 2) + Big(count, 4) + Big(id, 2) + Big(index, 4) +
         string((bits + 7) / 8, 'x');
}
string Range(char kind, uint32_t first, uint32_t last) {
  return kind + Big(1, 2) + '\0' + Little24(first) + Little24(last);
}

TEST(ForgedDatagrams, CostTheirSendersConnection) {
  const struct {
    const char* Name;
    uint32_t Count;
    std::function<string(uint32_t)> Datagram;
  } attacks[] = {
      {"four billion fragments", 1, [](uint32_t) { return Data(0, Fragment(0xFFFFFFFF, 1, 0)); }},
      {"25 million fragments", 1, [](uint32_t) { return Data(0, Fragment(25'000'000, 1, 0)); }},
      {"a count that changes", 2,
       [](uint32_t i) { return Data(i, Fragment(i ? 400 : 2, 1, i * 2)); }},
      {"messages that never end", 300, [](uint32_t i) { return Data(i, Fragment(2000, i, 0)); }},
      {"fragments that end within a byte", 2,
       [](uint32_t i) { return Data(i, Fragment(2, 1, i, 1)); }},
      {"a huge acknowledgement", 1, [](uint32_t) { return Range('\xc0', 0, 0xFFFFFE); }},
      {"a loss report without end", 1, [](uint32_t) { return Range('\xa0', 0, 0xFFFFFF); }},
      {"a huge gap in message numbers", 1,
       [](uint32_t) { return Data(0, "\x40" + Big(8, 2) + Little24(999'999) + "x"); }},
      {"ordered messages whose first never comes", 4000, [](uint32_t i) {
         return Data(
             i, "\x60" + Big(9600, 2) + Little24(i) + Little24(i + 1) + '\0' + string(1200, 'x'));
       }}};
  for (const auto& attack : attacks) {
    Endpoint victim;
    for (uint32_t i = 0; i < attack.Count; ++i) victim.Take(attack.Datagram(i));
    EXPECT_TRUE(victim.IsDead()) << attack.Name;
    EXPECT_TRUE(victim.Received.empty()) << attack.Name;
  }
}

TEST(ForgedDatagrams, AFragmentThatComesTwiceCountsOnce) {
  Endpoint victim;
  for (const uint32_t i : {0, 1, 2}) victim.Take(Data(i, Fragment(2, 7, i / 2)));
  EXPECT_EQ(victim.Received, std::vector<string>{"xx"});
  EXPECT_FALSE(victim.IsDead());
}

// Together they are more than one connection may hold at a time.
TEST(ForgedDatagrams, HonestLargeMessagesArriveUnderLoss) {
  Endpoint sender, receiver;
  std::vector<string> messages;
  for (char letter = 'a'; letter < 'g'; ++letter) {
    messages.emplace_back(1'000'000, letter);
    messages.emplace_back(10, letter);
  }
  for (const string& message : messages) sender.SendMessage(message);
  std::minstd_rand random(1);
  for (int step = 0; step < 200'000 && receiver.Received.size() < messages.size(); ++step) {
    for (const auto& [from, to] : {std::pair(&sender, &receiver), {&receiver, &sender}}) {
      from->Step();
      for (const string& datagram : std::exchange(from->Sent, {})) {
        if (random() % 10 != 0) to->Take(datagram);
      }
    }
  }
  EXPECT_FALSE(sender.IsDead() || receiver.IsDead());
  EXPECT_TRUE(receiver.Received == messages);
}

}  // namespace
}  // namespace net
