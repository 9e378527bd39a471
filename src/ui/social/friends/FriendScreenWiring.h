#pragma once

namespace social {
class FriendManager;
}

namespace ui {

class VornLayerCommunityHallFriendList;

// Gives the screen's requests to the friend manager and to the party manager, and the answers back
// to the screen. All that the player is to read, time-outs too, comes as the screen's OnMessage.
void ConnectFriendScreen(VornLayerCommunityHallFriendList& screen, social::FriendManager& manager);

}  // namespace ui
