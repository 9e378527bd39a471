#pragma once

#include <string>

#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/lobby/GameMode.h"
#include "net/protocol/player/UserData.h"

namespace data {

// The local player's party or custom room.
class VornPartySetupCache : public framework::ZarnCacheMemory {
 public:
  engine::Shared<net::UserData> SelfData;  // none while the player is in no party
  engine::List<engine::Shared<net::UserData>> TeamDataList =
      engine::List<engine::Shared<net::UserData>>::New();
  int32_t OwnerId = 0;
  engine::Shared<net::GameMode> GameMode;
  int32_t PartyId = 0;
  int32_t RoomId = 0;
  std::string Password;

  bool IsInParty() const { return bool(SelfData); }
  // True without a party, too.
  bool IsOwner() const { return !SelfData || SelfData->UserId == OwnerId; }
  void Reset();
};

// The progress of the guided tour of the hall.
class VornOnboardingCache : public framework::ZarnCacheMemory {
 public:
  int32_t StateIndex = 0;
  int32_t StepIndex = 0;
  int32_t OnboardingIndex = 0;

  // Whether the tour is not finished yet.
  bool IsTouring() const;
};

}  // namespace data
