#include "net/protocol/lobby/ChannelRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ChannelInfo);
REGISTER_RECORD(ChannelListResponse);
REGISTER_RECORD(ChannelMoveRequest);
REGISTER_RECORD(ChannelMoveResponse);

int32_t ChannelInfo::Status(const std::vector<std::vector<float>>& bands) const {
  for (std::size_t level = 0; level < bands.size() && level < 4; ++level) {
    if (bands[level].size() < 2) return 0;
    if (IsWithin(100 - Percent, bands[level][0], bands[level][1])) return int32_t(level);
  }
  return 0;
}

}  // namespace net
