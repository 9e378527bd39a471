#pragma once

namespace social {

// Why the list of friends was requested.
enum class FriendListState {
  FriendList = 0,  // to open the friend screen
  ShopMail = 1,    // to choose who receives a gift
  JoinLobby = 2,   // only to update the friends and the badges
};

}  // namespace social
