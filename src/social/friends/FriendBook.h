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

// The lobby's last list, sorted into friends and requests. It keeps the user cache's FriendDict in
// step, where the rest of the game looks friends up.
class FriendBook {
 public:
  // Somebody who stands in both of the answer's lists counts once, as playing.
  void Fill(const net::FriendListResponse& response);
  // Ends a request, if there was one.
  void Befriend(const Friend& newFriend);
  void Remove(int32_t userId);
  bool HasRequestFrom(int32_t userId) const;

  const std::vector<Friend>& UserFriends() const { return m_UserFriend; }
  // The friends whom the lobby lists apart, because they are in a match.
  const std::vector<Friend>& PlayingFriends() const { return m_UserFriendOnLine; }
  const std::vector<Friend>& Requests() const { return m_UserFriendRequest; }
  int FriendCount() const { return int(m_UserFriend.size() + m_UserFriendOnLine.size()); }

 private:
  std::vector<Friend> m_UserFriend;
  std::vector<Friend> m_UserFriendRequest;
  std::vector<Friend> m_UserFriendOnLine;
};

// False for a request that is still open.
bool IsFriend(int32_t userId);

}  // namespace social
