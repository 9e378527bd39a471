#pragma once

#include "LobbyFeature.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {

// Lets new players choose a name and a look.
class Characters : public LobbyFeature {
 public:
  // If false, new accounts keep the default character and go straight to the hall.
  bool AsksNewcomers = false;

  explicit Characters(LobbyPeer& lobby);

 private:
  net::CreateCharacterResponse Create(Player& player, const net::CreateCharacterRequest& request);
};

}  // namespace peer
