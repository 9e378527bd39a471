#pragma once

#include "net/transport/Message.h"

namespace net {

// The uids of the items that one class wears.
struct UserLoadout : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  List<int32_t> SkinUids;
  List<int32_t> FashionUids;
  List<int32_t> CardUids;
  FIELDS(ClassId, AS(Wire::NeverNone, SkinUids), AS(Wire::NeverNone, FashionUids),
         AS(Wire::NeverNone, CardUids))

  // The lists are shared and not copied.
  void Copy(const UserLoadout& target);
};

}  // namespace net
