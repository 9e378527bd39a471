#pragma once

#include <map>

#include "Profile.h"

namespace peer {

// What the capsule machines remember of an account.
struct CapsuleLuck {
  static constexpr const char* KeptAs = "CapsuleLuck";

  std::map<int32_t, int32_t> Unlucky;  // capsules since the last great prize, by machine
  // A newcomer's first capsule: what lies in it now, and the thing that has been kept.
  Profile::Item FirstPrize;
  int32_t KeptUid = 0;
  FIELDS(Unlucky, FirstPrize, KeptUid)
};

// Whether the next capsule of a machine is sure to hold a great prize.
bool IsGuaranteed(const CapsuleLuck& luck, int32_t machineId);
// What is in the next capsule, by the chances of the tables.
Profile::Item OpenCapsule(CapsuleLuck& luck, int32_t machineId);

}  // namespace peer
