/*
 * Feeds a series of made-up packets to a server and a phone that live as long as the process.
 * StartAnew rebuilds the modules for each input, so that the connections of one input don't affect
 * the next. The loop then cuts the data into packets, queues each in the Script of both listeners
 * and now and then advances their time, so several packets can be waiting at one step.
 */
#include <algorithm>

#include "Machine.h"
#include "ScriptedPeer.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/base/BaseRecords.h"

namespace net {
namespace {

constexpr int Channels = 2;

// Answers every message.
struct Listener {
  explicit Listener(bool isServer) : Its(isServer) {
    auto& list = isServer ? Its.Config->NetworkListServer : Its.Config->NetworkListClient;
    for (int channel = 0; channel < Channels; ++channel) {
      list.Add(Endpoint(isServer ? "ZarnUdpRakNetServerModule" : "ZarnUdpRakNetClientModule", "",
                        "10.0.0.1", uint16_t(channel + 1)));
    }
    Its.Run([&] { UsePeers([&] { return std::make_unique<ScriptedPeer>(Script); }); });
    Its.Start();
  }

  void StartAnew() {
    Script = {};
    Its.Run([&] {
      Its.System->Shutdown();
      for (const auto& module : Its.System->GetObject().GetComponents<ZarnBaseNetModule>()) {
        module->Destroy();
      }
      Its.System->Init(Its.Config);
      // The module pointers must be fetched again, as the modules they referred to were destroyed
      // above.
      Its.Client = Its.System->GetModule<ZarnUdpRakNetClientModule>();
      Its.Server = Its.System->GetModule<ZarnUdpRakNetServerModule>();
      if (!Its.Server) return;
      Its.Server->Connect(0, 0, nullptr);
      const auto map = Its.Server->GetManager<Map::ServerManager>();
      for (int id = 0; id < 16; ++id) {
        map->SetCallBack<EmptyResponse>(
            id, [=, this](const Shared<EmptyResponse>& record, const SystemAddress& sender) {
              map->SendData(1, sender, *record);
              if (record->Status() == 1) Its.Server->CloseConnection(sender);
            });
      }
    });
  }

  Machine Its;
  ScriptedPeer::Script Script;
};

}  // namespace
}  // namespace net

// The input is a series of packets with their length and sender. They go to a server, and to a
// phone that reconnects from time to time.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  static net::Listener server(true);
  static net::Listener phone(false);
  server.StartAnew();
  phone.StartAnew();
  while (size >= 2) {
    // A length beyond the end is cut: 200 with 10 bytes left gives 8.
    const std::size_t length = std::min<std::size_t>(data[0], size - 2);
    const uint8_t who = data[1];
    // There are four senders at 10.0.0.1. The first two have ports 1 and 2, like the phone's own
    // endpoints, so packets can seem to come from its servers.
    const net::SystemAddress sender{0x0A000001, uint16_t(who % 4 + 1), uint16_t(who % 4)};
    for (net::Listener* listener : {&server, &phone}) {
      listener->Script.Arriving.push_back({sender, {data + 2, data + 2 + length}});
    }
    // Bit 0x10 lets time pass and 0x20 picks the channel. For example, 0xF0 disconnects channel 1
    // and connects it again in the same run.
    if (who & 0x10) {
      const int channel = who >> 5 & 1;
      phone.Its.Run([&] {
        if (who & 0x80) phone.Its.Client->Disconnect(channel);
        if (who & 0x40) phone.Its.Client->Connect(channel, 3, 500, nullptr, nullptr);
      });
      server.Its.Step(0.3);
      phone.Its.Step(0.3);
    }
    data += 2 + length;
    size -= 2 + length;
  }
  server.Its.Step(0.1);
  phone.Its.Step(0.1);
  return 0;
}
