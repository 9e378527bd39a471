#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Worker.h"
#include "engine/reflect/Enum.h"
#include "net/transport/ManagerTable.h"
#include "net/transport/Reliability.h"
#include "net/transport/ZarnBaseNetModule.h"
#include "net/transport/ZarnUdpRakNetBaseClient.h"
#include "net/transport/ZarnUdpRakNetConstant.h"

namespace net {

class Peer;
enum class Notice : uint8_t;

ENUM(ZarnNetworkConnectionState, int32_t, DISCONNECT, CONNECTING, CONNECTED, LOGGING_IN, LOGGED_IN);
ENUM(ZarnNetworkRespondStatus, int32_t, Success, NotLoggedIn = 97, NotConnected = 98);

// The connections to servers, one for each channel. Events, callbacks and handlers are called in
// the frame's update, in the order of arrival, and never inside a call of the functions below.
class ZarnUdpRakNetClientModule : public ZarnBaseNetModule {
 public:
  // All of these events get the channel.
  engine::Event<int> OnConnectSuccess;
  engine::Event<int> OnConnectFailed;
  // Raised instead of the failure callback if Connect was called without one.
  engine::Event<int> OnUnattendedConnectFailed;
  engine::Event<int> OnConnectionLost;
  // The server has closed the connection, or has confirmed that this program did.
  engine::Event<int> OnDisconnectNotification;
  engine::Event<int> OnRemoteDisconnectNotification;

  ZarnUdpRakNetClientModule();
  ~ZarnUdpRakNetClientModule() override;

  // Connects the channel to its server in the configuration. One of the callbacks is called once.
  // Without new callbacks, those of an earlier pending call are kept.
  void Connect(int channel, engine::Callback<> success = nullptr,
               engine::Callback<> failure = nullptr);
  void Connect(int channel, int attempts, int millisecondsBetween, engine::Callback<> success,
               engine::Callback<> failure);
  // Gives a pending call of Connect this many attempts from now on.
  void Prolong(int channel, int attempts);
  void Disconnect(int channel) override;
  // Connects the channel to another server, and uses that one for later connections too.
  void Redirect(int channel, const std::string& ip, uint16_t port, engine::Callback<> success,
                engine::Callback<> failure);
  void Redirect(int channel, const std::string& ip, uint16_t port, int attempts,
                int millisecondsBetween, engine::Callback<> success,
                engine::Callback<> failure) override;

  bool IsConnected(int channel) override;
  int GetPing(int channel) const;  // milliseconds
  // The address of the server, from Connect until Disconnect; otherwise empty.
  SystemAddress GetAddress(int channel) const;
  ZarnNetworkConnectionState GetState(int channel) const;
  void ChangeModuleState(int channel, ZarnNetworkConnectionState state);
  // For example "127.0.0.1|7777-CONNECTED", for each channel with an address.
  std::vector<std::string> ConnectionList() const;

  void Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record, int channel,
            Reliability reliability);
  // The manager of this feature; none if there is none.
  engine::Ref<ZarnUdpRakNetBaseClient> GetManager(ZarnUdpRakNetSystemId systemId) const {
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
  struct Link {
    SystemAddress Address;
    SystemAddress Former;  // address of the last closed connection
    ZarnNetworkConnectionState State = ZarnNetworkConnectionState::DISCONNECT;
    engine::Callback<> Success;
    engine::Callback<> Failure;
    bool IsTrying = false;
    double TryAt = 0;  // infinite while an attempt is pending
    double GiveUpAt = 0;
    double BusyUntil = 0;  // the server has closed the connection and is left alone for a moment
    int MillisecondsBetween = 0;
    engine::Task<std::string> HostLookup;
  };

  void Try(int channel, Link& link);
  bool FindServer(int channel, Link& link, SystemAddress& server);
  bool StartPeer();
  void TryAgain(int channel, double seconds, const std::string& reason);
  void Accept(int channel);
  void Fail(int channel, const std::string& reason);
  void Process(const SystemAddress& sender);
  void ProcessNotice(int channel, Notice notice);
  void HandOver(const SystemAddress& sender);

  std::map<int, Link> m_Links;
  ManagerTable<ZarnUdpRakNetBaseClient> m_Managers;
  Shared<ZarnNetworkConfig> m_Config;
  std::unique_ptr<Peer> m_RakNetClient;
};

}  // namespace net
