/*
 * Declares the records for finding, adding, accepting and removing friends, and for viewing a
 * profile. Requests name the other player by user id, except the search, which takes a name.
 * Answers derive from EmptyResponse and add their own data to it, and FriendAcceptBroadcast
 * carries a UserFriend outside that scheme.
 */
#pragma once

#include <string>

#include "net/protocol/appearance/UserAppearance.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/UserData.h"

namespace net {

struct FriendListRequest : ZarnIUdpRakNetMessage {
  // The request has no data, but the empty list still describes the record.
  FIELDS()
};

struct FriendListResponse : EmptyResponse {
  List<Shared<UserFriend>> Friends;
  List<Shared<UserFriend>> FriendsOnLine;
  FIELDS(BASE(EmptyResponse), Friends, FriendsOnLine)
};

struct FriendSearchRequest : ZarnIUdpRakNetMessage {
  std::string SearchName;
  FIELDS(SearchName)
};

struct FriendSearchResponse : EmptyResponse {
  List<Shared<UserFriend>> SearchResultList;
  FIELDS(BASE(EmptyResponse), SearchResultList)
};

// Sends a friend request.
struct SendFriendRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

struct SendFriendResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// Accepts or declines another player's friend request.
struct AcceptFriendRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  // Starts as false, so a request whose sender does not set it declines.
  bool IsAccept = false;
  FIELDS(UserId, IsAccept)
};

struct AcceptFriendResponse : EmptyResponse {
  // The net:: is needed, because the member has the same name as its type and hides it inside this
  // struct.
  Shared<net::UserFriend> UserFriend;
  FIELDS(BASE(EmptyResponse), UserFriend)
};

// Another player has accepted a friend request of this one.
struct FriendAcceptBroadcast : ZarnIUdpRakNetMessage {
  Shared<UserFriend> FriendData;
  FIELDS(FriendData)
};

struct DeleteFriendRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

struct DeleteFriendResponse : EmptyResponse {
  int32_t DeleteID = 0;
  FIELDS(BASE(EmptyResponse), DeleteID)
};

struct UserProfile : ZarnIUdpRakNetMessage {
  std::string UserName;
  std::string AvatarUrl;
  uint8_t Gender = 0;
  int32_t Level = 0;
  int32_t Exp = 0;
  uint8_t BehaviorRating = 0;
  Shared<UserAppearance> Appearance;
  Shared<UserScore> Score;
  FIELDS(UserName, AvatarUrl, Gender, Level, Exp, BehaviorRating, Appearance, Score)
};

struct GetUserProfileResponse : EmptyResponse {
  // The profile is nested, so UserProfile itself stays free of the result fields in EmptyResponse.
  Shared<UserProfile> Profile;
  FIELDS(BASE(EmptyResponse), Profile)
};

}  // namespace net
