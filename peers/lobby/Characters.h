#pragma once

#include <set>

#include "LobbyFeature.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {

// Lets new players choose a name and a look.
class Characters : public LobbyFeature {
 public:
  // If false, new accounts keep the default character and go straight to the hall.
  bool AsksNewcomers = false;

  explicit Characters(LobbyPeer& lobby);

  void Start() override;

 private:
  net::CreateCharacterResponse Create(Player& player, const net::CreateCharacterRequest& request);

  // Players who have just chosen. If the answer is lost, they may choose again until they are in
  // the hall.
  std::set<int32_t> m_Choosing;
};

}  // namespace peer
