#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "net/transport/ManagerTable.h"
#include "net/transport/Reliability.h"
#include "net/transport/RequestBudget.h"
#include "net/transport/ZarnBaseNetModule.h"
#include "net/transport/ZarnUdpRakNetBaseServer.h"

namespace net {

class Peer;
enum class Notice : uint8_t;

// The battle server's listening end: players come, send and leave. Everything happens in the
// frame's update, in the order in which it arrived.
class ZarnUdpRakNetServerModule : public ZarnBaseNetModule {
 public:
  engine::Event<const SystemAddress&> OnClientConnect;
  // The player has left, or the server has removed it: once for each player.
  engine::Event<const SystemAddress&> OnClientDisconnect;
  engine::Event<const SystemAddress&> OnClientConnectionLost;
  // Whether a player gets broadcasts; without it, all do.
  std::function<bool(const SystemAddress&)> HearsBroadcasts;

  ZarnUdpRakNetServerModule();
  ~ZarnUdpRakNetServerModule() override;

  // Listens on the port of the channel's endpoint, as the command line may change it: -serverport,
  // -password, -max (players). One of the callbacks runs before this returns.
  void Connect(int milliseconds, int channel, engine::Callback<> success,
               engine::Callback<> failure = nullptr);
  bool IsConnected(int /*channel*/) override { return m_IsReady; }
  // Ends the whole peer, whatever the channel.
  void Disconnect(int channel) override;
  // Removes one player.
  void CloseConnection(const SystemAddress& address);

  // To the address alone, or as a broadcast to every player but the one at the address.
  void Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
            const SystemAddress& address, bool isBroadcast, Reliability reliability);
  // To each of the addresses, written only once.
  void Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
            std::span<const SystemAddress> addresses, Reliability reliability);
  engine::Ref<ZarnUdpRakNetBaseServer> GetManager(ZarnUdpRakNetSystemId systemId) const {
    return m_Managers.Find(systemId);
  }
  template <class T>
  engine::Ref<T> GetManager() const {
    return m_Managers.Find<T>();
  }

  void Init(const Shared<ZarnNetworkConfig>& config) override;
  void Shutdown() override;
  void UpdateModule() override;

 private:
  // Why not; empty once the peer runs.
  std::string Listen(int channel);
  void Process(const SystemAddress& sender);
  void ProcessNotice(const SystemAddress& sender, Notice notice);
  void HandOver(const SystemAddress& sender);

  ManagerTable<ZarnUdpRakNetBaseServer> m_Managers;
  Shared<ZarnNetworkConfig> m_Config;
  std::unique_ptr<Peer> m_RakNetServer;
  struct Client {
    SystemAddress Address;
    RequestBudget Budget;
  };

  std::vector<Client>::iterator FindClient(const SystemAddress& address);
  bool RemoveClient(const SystemAddress& address);

  // Who has come in with the right password and is still here. The transport also hands on what
  // others send while it turns them away, and would broadcast to them.
  std::vector<Client> m_Clients;
  bool m_IsReady = false;
};

}  // namespace net
