/*
 * Signs in two mutual friends, puts one of them into a match and checks that the other, who stays
 * in the hall, gets him as a playing friend, still online and not repeated among the ordinary
 * friends.
 */
#include "BattleTest.h"
#include "hall/features/FriendFeature.h"
#include "net/protocol/social/FriendRecords.h"

namespace battleground {
namespace {

using PlayingFriendTest = BattleTest;

TEST_F(PlayingFriendTest, IsListedApartAndStillOnline) {
  Lobby().ProfileOf(1).Friends = {2};
  Lobby().ProfileOf(2).Friends = {1};
  Phone& ann = Enter();
  Phone& bob = Enter();
  OpenMatch({.Parties = {{&bob}}, .Bots = 1, .Configure = EmptyMap});

  social::FriendManager& friends = ann.GetHall().Get<hall::FriendFeature>().Manager();
  social::FriendBook book;
  friends.OnFriendListResponseCallback = [&](const auto& response, auto) { book.Fill(response); };
  friends.FriendListRequest(social::FriendListState::JoinLobby);
  // The answer arrives through the callback above, so the book stays empty until the phone has
  // run.
  ann.Wait(1);
  ASSERT_EQ(book.PlayingFriends().size(), 1U);
  EXPECT_TRUE(book.PlayingFriends().front()->IsOnline);
  EXPECT_THAT(book.UserFriends(), testing::IsEmpty());
}

}  // namespace
}  // namespace battleground
