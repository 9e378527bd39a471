#pragma once

namespace social {
class FriendManager;
}

namespace ui {

class VornLayerCommunityHallFriendList;

// Connects the screen to the friend manager and the party manager. Messages for the player,
// including time-outs, are raised as the screen's OnMessage.
void ConnectFriendScreen(VornLayerCommunityHallFriendList& screen, social::FriendManager& manager);

}  // namespace ui
