#pragma once

#include "Profile.h"
#include "engine/reflect/OrderedMap.h"

namespace peer {

// What the capsule machines store about an account.
struct CapsuleLuck {
  static constexpr const char* KeptAs = "CapsuleLuck";

  engine::OrderedMap<int32_t, int32_t> Unlucky;  // see UnluckyCapsules
  // The contents of a new player's first capsule, and the item that the player has kept. The item
  // is SentByMail if the bag was full.
  static constexpr int32_t SentByMail = -1;
  Profile::Item FirstPrize;
  int32_t KeptUid = 0;
  FIELDS(Unlucky, FirstPrize, KeptUid)
};

// Returns how many capsules of a machine were opened since the last big prize.
int32_t UnluckyCapsules(const CapsuleLuck& luck, int32_t machineId);
// Returns whether the next capsule of a machine is guaranteed to contain a big prize.
bool IsGuaranteed(const CapsuleLuck& luck, int32_t machineId);
// Whether this row is a capsule machine. The same table also contains packs.
bool IsCapsuleMachine(int32_t containerId);
// Draws the contents of the next capsule, with the probabilities of the tables.
Profile::Item OpenCapsule(CapsuleLuck& luck, int32_t machineId);

}  // namespace peer
