#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/List.h"
#include "framework/core/ZarnBaseSystem.h"

namespace net {

// One endpoint and the module that serves it.
struct ZarnNetworkInformation {
  std::string Name;  // the module's full class name
  std::string Description;
  bool AutoConnectServer = false;  // connects or listens by itself at start-up
  bool AutoConnectLocal = false;
  bool Crypto = false;     // encrypted, or not connected at all
  std::string PublicKey;   // the server's; a text asset, as royale_keys makes it
  std::string PrivateKey;  // its other half, on the server only
  std::string Ip;          // or a host name
  std::string AppSecret;
  uint16_t Port = 0;
  FIELDS(Name, Description, AutoConnectServer, AutoConnectLocal, Crypto, PublicKey, PrivateKey, Ip,
         AppSecret, Port)

  bool AutoConnect() const { return AutoConnectServer; }
};

// Which endpoints this program talks to. An entry's place in its list is its channel (Channels.h).
class ZarnNetworkConfig : public framework::ZarnBaseConfig {
 public:
  uint32_t ClientProtocol = 0;
  uint32_t ServerProtocol = 0;
  // Keeps strangers' programs out; says nothing about who somebody is.
  std::string ConnectionPassword;
  engine::List<ZarnNetworkInformation> NetworkListClient =
      engine::List<ZarnNetworkInformation>::New();
  engine::List<ZarnNetworkInformation> NetworkListServer =
      engine::List<ZarnNetworkInformation>::New();
  FIELDS(BASE(ZarnBaseConfig), ClientProtocol, ServerProtocol, ConnectionPassword,
         NetworkListClient, NetworkListServer)

  // The list of the role in which this program runs.
  const engine::List<ZarnNetworkInformation>& NetworkList() const;
};

}  // namespace net
