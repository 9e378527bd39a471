/*
 * Registers the channel records and turns a channel's fill percentage into a status by finding the
 * configured band that holds its free capacity.
 */
#include "net/protocol/lobby/ChannelRecords.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ChannelInfo);
REGISTER_RECORD(ChannelListResponse);
REGISTER_RECORD(ChannelMoveRequest);
REGISTER_RECORD(ChannelMoveResponse);

ChannelStatus ChannelInfo::Status(const List<List<float>>& bands) const {
  if (!bands) return ChannelStatus::Low;
  // The index of the band is the status, and the cap of 4 keeps All out of reach.
  for (int level = 0; level < std::min(bands.Count(), 4); ++level) {
    const List<float>& band = bands[level];
    // A band without two limits ends the search, so later bands are not tried and the status is
    // Low.
    if (!band || band.Count() < 2) break;
    // With Percent 80, 20 is free; if bands[0] does not match and bands[1] is 10 to 30, the status
    // is Medium.
    if (IsWithin(100 - Percent, band[0], band[1])) return ChannelStatus(level);
  }
  return ChannelStatus::Low;
}

}  // namespace net
