#pragma once

namespace economy {
class Wallet;
}

namespace ui {

class VornLayerCommunityHallFriendList;
class VornLayerSendMail;

// Lets the friend list open the screen, and the mailbox manager send what is written there. The
// screen follows the player's inventory and balances.
void ConnectSendMail(VornLayerSendMail& screen, VornLayerCommunityHallFriendList& friends,
                     economy::Wallet& money);

}  // namespace ui
