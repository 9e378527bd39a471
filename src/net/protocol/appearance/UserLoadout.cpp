/*
 * Registers the loadout record and fills one from another, after which a change inside a uid list
 * shows in both.
 */
#include "net/protocol/appearance/UserLoadout.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserLoadout);

void UserLoadout::Copy(const UserLoadout& target) {
  ClassId = target.ClassId;
  SkinUids = target.SkinUids;
  FashionUids = target.FashionUids;
  CardUids = target.CardUids;
}

}  // namespace net
