#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/List.h"
#include "framework/core/ZarnBaseSystem.h"

namespace net {

// A server address and the module that connects to it or listens on it.
struct ZarnNetworkInformation {
  std::string Name;  // full class name of the module
  std::string Description;
  bool AutoConnectServer = false;  // connects or listens automatically at the start
  bool AutoConnectLocal = false;
  bool Crypto = false;     // refuses unencrypted connections
  std::string PublicKey;   // of the server; a text asset created by royale_keys
  std::string PrivateKey;  // the matching private key, only on the server
  std::string Ip;          // or host name
  std::string AppSecret;
  uint16_t Port = 0;
  FIELDS(Name, Description, AutoConnectServer, AutoConnectLocal, Crypto, PublicKey, PrivateKey, Ip,
         AppSecret, Port)

  bool AutoConnect() const { return AutoConnectServer; }
};

// The connections of this program. The index in the list is the channel (Channels.h).
class ZarnNetworkConfig : public framework::ZarnBaseConfig {
 public:
  uint32_t ClientProtocol = 0;
  uint32_t ServerProtocol = 0;
  // Keeps other programs out. It does not identify users.
  std::string ConnectionPassword;
  engine::List<ZarnNetworkInformation> NetworkListClient =
      engine::List<ZarnNetworkInformation>::New();
  engine::List<ZarnNetworkInformation> NetworkListServer =
      engine::List<ZarnNetworkInformation>::New();
  FIELDS(BASE(ZarnBaseConfig), ClientProtocol, ServerProtocol, ConnectionPassword,
         NetworkListClient, NetworkListServer)

  // The list for the role of this program.
  const engine::List<ZarnNetworkInformation>& NetworkList() const;
};

}  // namespace net
