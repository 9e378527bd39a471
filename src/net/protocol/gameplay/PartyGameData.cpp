/*
 * Registers the records of a party and its members, and copies a party so that its member list can
 * change independently.
 */
#include "net/protocol/gameplay/PartyGameData.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserGameData);
REGISTER_RECORD(PartyGameData);

Shared<PartyGameData> PartyGameData::Clone() const {
  auto copy = Shared<PartyGameData>::New(*this);
  // The copy above still refers to the original's list. Without this step, adding a member to one
  // would add it to both.
  copy->UserGameDataList = UserGameDataList.Clone();
  return copy;
}

}  // namespace net
