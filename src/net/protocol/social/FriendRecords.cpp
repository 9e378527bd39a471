/*
 * Registers the records for the friend list, the search for players, friend requests and their
 * answers, the removal of friends, and the profile of a user, with the reflection layer.
 */
#include "net/protocol/social/FriendRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(FriendListRequest);
REGISTER_RECORD(FriendListResponse);
REGISTER_RECORD(FriendSearchRequest);
REGISTER_RECORD(FriendSearchResponse);
REGISTER_RECORD(SendFriendRequest);
REGISTER_RECORD(SendFriendResponse);
REGISTER_RECORD(AcceptFriendRequest);
REGISTER_RECORD(AcceptFriendResponse);
REGISTER_RECORD(FriendAcceptBroadcast);
REGISTER_RECORD(DeleteFriendRequest);
REGISTER_RECORD(DeleteFriendResponse);
REGISTER_RECORD(UserProfile);
REGISTER_RECORD(GetUserProfileResponse);

}  // namespace net
