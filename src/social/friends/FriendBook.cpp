#include "social/friends/FriendBook.h"

#include <algorithm>

#include "data/cache/VornUserCache.h"
#include "net/protocol/social/FriendRecords.h"

namespace social {
namespace {

auto HasId(int32_t userId) {
  return [userId](const Friend& each) { return each->UserId == userId; };
}

}  // namespace

void FriendBook::Fill(const net::FriendListResponse& response) {
  *this = {};
  auto& known = data::UserCache()->FriendDict;
  known.Clear();
  const auto sort = [&](const engine::List<Friend>& entries, std::vector<Friend>& friends) {
    if (!entries) return;
    for (const Friend& entry : entries) {
      if (!entry || known.Find(entry->UserId) != nullptr) continue;
      known.Set(entry->UserId, entry);
      (entry->IsFriend ? friends : m_UserFriendRequest).push_back(entry);
    }
  };
  sort(response.FriendsOnLine, m_UserFriendOnLine);
  sort(response.Friends, m_UserFriend);
}

void FriendBook::Befriend(const Friend& newFriend) {
  if (!newFriend) return;
  std::erase_if(m_UserFriendRequest, HasId(newFriend->UserId));
  newFriend->IsFriend = true;
  for (auto* list : {&m_UserFriend, &m_UserFriendOnLine}) {
    std::erase_if(*list, HasId(newFriend->UserId));
  }
  m_UserFriend.push_back(newFriend);
  data::UserCache()->FriendDict.Set(newFriend->UserId, newFriend);
}

void FriendBook::Remove(int32_t userId) {
  data::UserCache()->FriendDict.Remove(userId);
  for (auto* list : {&m_UserFriend, &m_UserFriendOnLine, &m_UserFriendRequest}) {
    std::erase_if(*list, HasId(userId));
  }
}

bool FriendBook::HasRequestFrom(int32_t userId) const {
  return std::ranges::any_of(m_UserFriendRequest, HasId(userId));
}

bool IsFriend(int32_t userId) {
  const Friend* entry = data::UserCache()->FriendDict.Find(userId);
  return entry != nullptr && (*entry)->IsFriend;
}

}  // namespace social
