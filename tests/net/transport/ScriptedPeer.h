/*
 * Replaces the transport by two lists: the module under test takes its packets from
 * Script::Arriving and leaves what it sends in Script::Sent. Nothing happens by itself, so notices
 * such as a new connection must be queued by the test like any other packet.
 */
#pragma once

#include <deque>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "net/transport/BitStream.h"
#include "net/transport/Peer.h"

namespace net {

// Receives what the test passes to it and records what is sent.
struct ScriptedPeer : Peer {
  struct Script {
    std::deque<std::pair<SystemAddress, std::vector<uint8_t>>> Arriving;
    std::vector<std::pair<SystemAddress, std::vector<uint8_t>>> Sent;
    // Has one entry for each in Sent, at the same index.
    std::vector<std::tuple<Priority, Reliability, uint8_t>> Ways;
    int Attempts = 0;
  };
  explicit ScriptedPeer(Script& script) : Its(script) {}

  std::string Start(const PeerOptions&) override { return ""; }
  uint16_t Port() const override { return 1; }
  Attempt Connect(const SystemAddress&, const std::string&, int, int,
                  const std::optional<tunnel::Key>&) override {
    // Only counts. No answer follows unless the test queues one.
    ++Its.Attempts;
    return Attempt::Started;
  }
  void Send(std::span<const uint8_t> packet, Priority priority, Reliability reliability,
            uint8_t orderingChannel, const SystemAddress& target) override {
    Its.Ways.emplace_back(priority, reliability, orderingChannel);
    Its.Sent.push_back({target, {packet.begin(), packet.end()}});
  }
  void Admit(const SystemAddress&) override {}
  bool Receive(BitStream& packet, SystemAddress& sender) override {
    if (Its.Arriving.empty()) return false;
    sender = Its.Arriving.front().first;
    // The bytes are loaded before the entry that owns them is removed.
    packet.Load(Its.Arriving.front().second);
    Its.Arriving.pop_front();
    return true;
  }
  void Close(const SystemAddress&) override {}
  bool IsConnected(const SystemAddress&) const override { return true; }
  int Ping(const SystemAddress&) const override { return 0; }
  void Shutdown(int) override {}

  // Belongs to the test and has to outlive the peer, which uses it in each call that records or
  // delivers.
  Script& Its;
};

}  // namespace net
