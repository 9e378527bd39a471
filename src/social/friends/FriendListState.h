#pragma once

namespace social {

// What the answer to a request for the list of friends is wanted for.
enum class FriendListState {
  FriendList = 0,  // to open the friend screen
  ShopMail = 1,    // to open it for picking who gets a gift
  JoinLobby = 2,   // only to know the friends and light the badges
};

}  // namespace social
