#pragma once

#include "engine/core/Application.h"
#include "net/transport/ZarnNetworkConfig.h"

namespace net {

struct ZarnUdpRakNetConstant {
  static constexpr int RetryCount = 6;
  static constexpr int ConnectionTimeOut = 1000;  // milliseconds between two attempts

  // The server address of each channel, for the current application. It starts with the configured
  // list. Write a new address here when changing to another server.
  static engine::List<ZarnNetworkInformation>& NetworkAddress() {
    return engine::Local<Table>().Channels;
  }

 private:
  struct Table {
    engine::List<ZarnNetworkInformation> Channels = engine::List<ZarnNetworkInformation>::New();
  };
};

}  // namespace net
