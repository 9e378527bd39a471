#pragma once

#include "Profile.h"
#include "engine/reflect/OrderedMap.h"

namespace peer {

// What the capsule machines remember of an account.
struct CapsuleLuck {
  static constexpr const char* KeptAs = "CapsuleLuck";

  engine::OrderedMap<int32_t, int32_t> Unlucky;  // see UnluckyCapsules
  // A newcomer's first capsule: what lies in it now, and the thing that has been kept.
  Profile::Item FirstPrize;
  int32_t KeptUid = 0;
  FIELDS(Unlucky, FirstPrize, KeptUid)
};

// How many capsules of a machine have been opened since the last great prize.
int32_t UnluckyCapsules(const CapsuleLuck& luck, int32_t machineId);
// Whether the next capsule of a machine is sure to hold a great prize.
bool IsGuaranteed(const CapsuleLuck& luck, int32_t machineId);
// What is in the next capsule, by the chances of the tables.
Profile::Item OpenCapsule(CapsuleLuck& luck, int32_t machineId);

}  // namespace peer
