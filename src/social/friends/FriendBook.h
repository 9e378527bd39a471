#pragma once

#include <cstdint>
#include <vector>

#include "engine/reflect/Shared.h"

namespace net {
struct FriendListResponse;
struct UserFriend;
}  // namespace net

namespace social {

using Friend = engine::Shared<net::UserFriend>;

// The lobby's last list, separated into friends and friend requests. It also updates FriendDict in
// the user cache, which the rest of the game uses.
class FriendBook {
 public:
  // A friend who is in both lists of the answer counts as playing.
  void Fill(const net::FriendListResponse& response);
  // Adds a friend and removes the friend request, if there was one.
  void Befriend(const Friend& newFriend);
  void Remove(int32_t userId);
  bool HasRequestFrom(int32_t userId) const;

  const std::vector<Friend>& UserFriends() const { return m_UserFriend; }
  // The friends who are in a match. The lobby lists them separately.
  const std::vector<Friend>& PlayingFriends() const { return m_UserFriendOnLine; }
  const std::vector<Friend>& Requests() const { return m_UserFriendRequest; }

 private:
  std::vector<Friend> m_UserFriend;
  std::vector<Friend> m_UserFriendRequest;
  std::vector<Friend> m_UserFriendOnLine;
};

// False if there is only a friend request.
bool IsFriend(int32_t userId);

}  // namespace social
