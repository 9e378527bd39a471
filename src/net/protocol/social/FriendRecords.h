#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/transport/Message.h"

namespace net {

// Ask for the friend list.
struct FriendListRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

// All friends, and those online.
struct FriendListResponse : EmptyResponse {
  List<Shared<UserFriend>> Friends;
  List<Shared<UserFriend>> FriendsOnLine;
  FIELDS(BASE(EmptyResponse), Friends, FriendsOnLine)
};

// Search players by name.
struct FriendSearchRequest : ZarnIUdpRakNetMessage {
  std::string SearchName;
  FIELDS(SearchName)
};

// The players found.
struct FriendSearchResponse : EmptyResponse {
  List<Shared<UserFriend>> SearchResultList;
  FIELDS(BASE(EmptyResponse), SearchResultList)
};

// Ask a player to be friends.
struct SendFriendRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

struct SendFriendResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// Answer a friend request: true accepts, false rejects.
struct AcceptFriendRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  bool IsAccept = false;
  FIELDS(UserId, IsAccept)
};

// The new friend.
struct AcceptFriendResponse : EmptyResponse {
  Shared<net::UserFriend> UserFriend;
  FIELDS(BASE(EmptyResponse), UserFriend)
};

// A player accepted this player's request.
struct FriendAcceptBroadcast : ZarnIUdpRakNetMessage {
  Shared<UserFriend> FriendData;
  FIELDS(FriendData)
};

// Remove a friend.
struct DeleteFriendRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

// The id of the friend removed.
struct DeleteFriendResponse : EmptyResponse {
  int32_t DeleteID = 0;
  FIELDS(BASE(EmptyResponse), DeleteID)
};

// A player's profile.
struct GetUserProfileResponse : EmptyResponse {
  Shared<UserProfile> Profile;
  FIELDS(BASE(EmptyResponse), Profile)
};

}  // namespace net
