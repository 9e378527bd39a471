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

// Accepts the players' connections on the battle server, and sends and receives their messages.
// Events and handlers are called in the frame's update, in the order of arrival.
class ZarnUdpRakNetServerModule : public ZarnBaseNetModule {
 public:
  engine::Event<const SystemAddress&> OnClientConnect;
  // A player has left or was removed. Raised once for each player.
  engine::Event<const SystemAddress&> OnClientDisconnect;
  engine::Event<const SystemAddress&> OnClientConnectionLost;
  // Whether a player receives broadcasts. If it is not set, all players do.
  std::function<bool(const SystemAddress&)> HearsBroadcasts;

  ZarnUdpRakNetServerModule();
  ~ZarnUdpRakNetServerModule() override;

  // Listens on the channel's port. The command line can change the settings: -serverport,
  // -password, -max (players). One of the callbacks is called before this returns.
  void Connect(int milliseconds, int channel, engine::Callback<> success,
               engine::Callback<> failure = nullptr);
  bool IsConnected(int /*channel*/) override { return m_IsReady; }
  // Closes all connections and stops listening, whatever the channel is.
  void Disconnect(int channel) override;
  // Removes one player.
  void CloseConnection(const SystemAddress& address);

  // Sends only to this address or, as a broadcast, to every player except this one.
  void Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
            const SystemAddress& address, bool isBroadcast, Reliability reliability);
  // Sends to several addresses, but encodes the record only once.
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
  // Returns the error, or an empty text.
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

  // The clients that have connected with the right password and are still here. The transport also
  // reports and broadcasts to others while it is rejecting them, so this list is needed.
  std::vector<Client> m_Clients;
  bool m_IsReady = false;
};

}  // namespace net
