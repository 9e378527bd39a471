#pragma once

#include "engine/core/Application.h"
#include "net/transport/ZarnNetworkConfig.h"

namespace net {

struct ZarnUdpRakNetConstant {
  static constexpr int RetryCount = 6;
  static constexpr int ConnectionTimeOut = 1000;  // milliseconds between two attempts

  // The endpoint of each channel, of the current application. Starts as the configured list; who
  // moves to another server writes its address here.
  static engine::List<ZarnNetworkInformation>& NetworkAddress() {
    return engine::Local<Table>().Channels;
  }

 private:
  struct Table {
    engine::List<ZarnNetworkInformation> Channels = engine::List<ZarnNetworkInformation>::New();
  };
};

}  // namespace net
