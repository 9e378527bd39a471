#pragma once

namespace economy {
class Wallet;
}

namespace ui {

class VornLayerCommunityHallFriendList;
class VornLayerSendMail;

// Connects the friend list, which opens the screen, and the mailbox manager, which sends the mail.
// The screen is kept up to date with the player's inventory and balances.
void ConnectSendMail(VornLayerSendMail& screen, VornLayerCommunityHallFriendList& friends,
                     economy::Wallet& money);

}  // namespace ui
