#pragma once

#include <functional>

#include "LobbyFeature.h"
#include "Profile.h"
#include "net/protocol/progression/MailRecords.h"

namespace peer {

// Delivers letters between friends, with gifts. Each gift costs postage.
class Gifts : public LobbyFeature {
 public:
  // Set by the shop: charges the buyer for a product and returns it.
  std::function<Profile::Item(Profile& buyer, const net::SendMailRequest& request)> OnBuy;

  explicit Gifts(LobbyPeer& lobby);

 private:
  net::SendMailResponse Send(Player& player, const net::SendMailRequest& request);
  Profile::Item TakeGift(Profile& sender, const net::SendMailRequest& request) const;
};

}  // namespace peer
