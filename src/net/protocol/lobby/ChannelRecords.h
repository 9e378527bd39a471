#pragma once

#include <string>
#include <vector>

#include "net/protocol/base/BaseRecords.h"

namespace net {

// A hall channel and how full it is, in percent.
struct ChannelInfo : ZarnIUdpRakNetMessage {
  int32_t LobbyNumber = 0;
  float Percent = 0;
  FIELDS(LobbyNumber, Percent)

  // The load level 0-3 by the configured bands of free room, each a lower and an upper bound.
  int32_t Status(const std::vector<std::vector<float>>& bands) const;
  static bool IsWithin(float value, float minimum, float maximum) {
    return minimum <= value && value < maximum;
  }
};

struct ChannelListResponse : EmptyResponse {
  List<Shared<ChannelInfo>> ChannelDataList;
  FIELDS(BASE(EmptyResponse), ChannelDataList)
};

struct ChannelMoveRequest : ZarnIUdpRakNetMessage {
  int32_t LobbyNumber = 0;
  FIELDS(LobbyNumber)
};

// The lobby server of the chosen channel.
struct ChannelMoveResponse : EmptyResponse {
  std::string Ip;
  uint16_t Port = 0;
  FIELDS(BASE(EmptyResponse), Ip, Port)
};

}  // namespace net
