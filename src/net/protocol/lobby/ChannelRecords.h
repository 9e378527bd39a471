#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"

namespace net {

// How full a hall channel is. All is used to list every channel.
ENUM(ChannelStatus, int32_t, Low, Medium, High, Full, All);

// A hall channel and how full it is, in percent.
struct ChannelInfo : ZarnIUdpRakNetMessage {
  int32_t LobbyNumber = 0;
  float Percent = 0;
  FIELDS(LobbyNumber, Percent)

  // Determined by the ranges of free capacity in the configuration, each with a lower and an upper
  // limit.
  ChannelStatus Status(const List<List<float>>& bands) const;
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
