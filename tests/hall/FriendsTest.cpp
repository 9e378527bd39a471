/*
 * Plays the friend screens on simulated phones and compares what they show with what the lobby has
 * stored. Friends are made in two ways, by tapping through the screens or by writing straight into
 * the profiles before a phone enters. The first phone to enter is user 1, the second user 2, and
 * the tests rely on these ids. The fixture finds rows by their place on the screen, because a long
 * list has far fewer rows than friends. Some tests leave the lobby out and feed hand-made records
 * to the screen, the friend book or the managers.
 */
#include "HallTest.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/ErrorMessageSystem.h"
#include "engine/text/RichText.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"
#include "hall/features/FriendFeature.h"
#include "net/protocol/social/FriendRecords.h"
#include "ui/social/friends/VornLayerFriendList.h"

namespace hall {
namespace {

using data::LocalizeSystem;
using testing::ElementsAre;
using testing::IsEmpty;

// Put before a button's name to pick the one on this screen, since names like InviteBtn and
// CloseButton occur on others too.
const std::string List = "VornLayerCommunityHallFriendList";

class FriendsTest : public HallTest {
 protected:
  peer::Profile& Stored(int32_t userId) { return Lobby().ProfileOf(userId); }
  // Adds a friend who is offline.
  void AddFriendOfAnn(int32_t userId, const std::string& name) {
    // A friendship stands in both profiles, so both are written. The friend stays offline until
    // AddExtra brings the same id into the lobby.
    Stored(userId).Name = name;
    Stored(userId).Friends.push_back(1);
    Stored(1).Friends.push_back(userId);
  }
  static void Open(Phone& phone) {
    phone.Tap("FriendsButton");
    // Waits until the screen can be used, so that callers may tap at once.
    phone.Reach(List + "/CloseButton");
  }
  static void Search(Phone& phone, const std::string& text) {
    phone.Type(List + "/SearchField", text);
    phone.Tap(List + "/SearchButton");
    // Gives the answer time to arrive. Tests that delay or silence the lobby have to wait longer
    // themselves.
    phone.Wait(0.5);
  }
  // Returns the visible rows from top to bottom.
  static std::vector<engine::Ref<engine::Object>> Rows(Phone& phone) {
    std::vector<engine::Ref<engine::Object>> rows;
    for (const auto& row : phone.Find(List)->GetComponentsInChildren<ui::FriendsDetailUI>()) {
      rows.push_back(&row->GetObject());
    }
    // The order of the children need not be the order on the screen, so the rows are sorted by
    // height. A greater y is further up.
    std::ranges::sort(rows, std::greater(), [](const auto& row) { return row->Position().y; });
    return rows;
  }
  // Reads one label from each visible row, top to bottom. Friends that are scrolled out of view
  // are missing from the result.
  static std::vector<std::string> Column(Phone& phone, const char* label = "PlayerNameText") {
    std::vector<std::string> texts;
    for (const auto& row : Rows(phone)) {
      texts.push_back(row->Find(label)->GetComponent<engine::Label>()->Text);
    }
    return texts;
  }
  // Each row has buttons of the same names, so a path would not tell them apart. The tap goes to
  // the middle between two opposite corners: (10, 20) and (50, 40) give (30, 30). Rows count from
  // 0, and at() throws when there are fewer of them.
  static void TapInRow(Phone& phone, std::size_t row, const std::string& button) {
    const auto corners =
        engine::RectOf(*Rows(phone).at(row)->Find("Buttons/" + button)).WorldCorners();
    phone.TapAt({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
  }
  // Looks once and does not wait, so a change that needs an answer has to be polled by the caller.
  static bool IsUsable(Phone& phone, const std::string& button) {
    return phone.Find(button)->GetComponent<engine::Button>()->IsInteractable;
  }
  static bool ReadsError(Phone& phone, int32_t status) {
    return phone.WaitFor([&] { return phone.Shows(data::ErrorMessageSystem::I().Get(status)); }, 2);
  }
};

TEST_F(FriendsTest, TwoPlayersFindEachOtherPlayTogetherAndPart) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  // The stored name is changed after Bob has entered, and the searches below have to find the new
  // one.
  Stored(2).Name = "Bobby";
  Open(ann);
  EXPECT_TRUE(Reads(ann, "FRIENDS_NONE"));
  Picture("friends-empty");
  // Two letters are too few for a search. Three are enough, and case does not matter: BOB finds
  // Bobby.
  Search(ann, "ob");
  EXPECT_TRUE(Reads(ann, "FILL_MORE_THAN_3_CHARACTERS"));
  Search(ann, "nobody");
  EXPECT_TRUE(Reads(ann, "NOT_FOUND_PLAYER_PLEASE_TRY_AGAIN"));
  Search(ann, "BOB");
  EXPECT_THAT(Column(ann), ElementsAre("Bobby"));
  ann.Tap("SendRequestBtn");
  EXPECT_TRUE(Reads(ann, "SEND_FRIEND_REQUEST"));
  Picture("friends-found");

  EXPECT_TRUE(bob.Shows("FriendsButton/Badge"));
  Open(bob);
  bob.Tap("RequestsTab");
  bob.Tap("AcceptBtn");
  EXPECT_TRUE(Reads(bob, "ACCEPTED_FRIEND"));
  // Ann is told without doing anything, though it was Bob who accepted.
  EXPECT_TRUE(Reads(ann, "ACCEPTED_FRIEND"));
  EXPECT_THAT(Column(bob), IsEmpty());
  EXPECT_EQ(bob.TextOf("FriendCountText"), LocalizeSystem::Get("FRIENDS") + " 1/50");
  bob.Tap(List + "/CloseButton");
  EXPECT_FALSE(bob.Shows("FriendsButton/Badge"));

  ann.Tap("FriendsTab");
  ann.Wait(0.5);
  EXPECT_EQ(ann.TextOf("FriendCountText"), LocalizeSystem::Get("FRIENDS") + " 1/50");
  EXPECT_THAT(Column(ann, "StatusText"),
              ElementsAre(LocalizeSystem::Get("ONLINE") + " " + LocalizeSystem::Get("CH") + "001"));

  ann.Tap(List + "/ViewProfiletBtn");
  ann.Reach("VornLayerPlayerProfile/CloseButton");
  EXPECT_EQ(ann.TextOf("VornLayerPlayerProfile/NameText"), "Bobby");
  ann.Tap("VornLayerPlayerProfile/CloseButton");
  EXPECT_FALSE(ann.Shows("ModeButton")) << "the friend screen is still open";

  ann.Tap(List + "/InviteBtn");
  // The button is locked after an invitation and comes free again by itself, within 16 seconds.
  EXPECT_FALSE(IsUsable(ann, List + "/InviteBtn"));
  bob.Tap("VornLayerInviteCard/AcceptButton");
  EXPECT_TRUE(bob.WaitFor([&] { return bob.Shows("Member1/RootConnected"); }, 2));
  EXPECT_TRUE(ann.WaitFor([&] { return IsUsable(ann, List + "/InviteBtn"); }, 16));
  // Bob is in the party by now, so the lobby refuses. The lock may only follow an invitation that
  // was really sent, which is why the button stays usable.
  ann.Tap(List + "/InviteBtn");
  EXPECT_TRUE(ReadsError(ann, peer::Refusal::PlayerIsBusy));
  EXPECT_TRUE(IsUsable(ann, List + "/InviteBtn")) << "no invitation was sent";

  ann.Tap("DeleteBtn");
  Picture("friends-remove");
  ann.Tap("KeepButton");
  ann.Wait(0.5);
  // Checks the lobby and not the screen, as keeping the friend must not have sent anything.
  EXPECT_THAT(Stored(2).Friends, ElementsAre(1));
  ann.Tap("DeleteBtn");
  ann.Tap("AgreeButton");
  EXPECT_TRUE(Reads(ann, "DELETED_FRIEND"));
  EXPECT_THAT(Column(ann), IsEmpty());
  // The friendship has to end on the phone and in the other player's profile, not only in the
  // visible list.
  EXPECT_FALSE(social::IsFriend(2));
  EXPECT_THAT(Stored(2).Friends, IsEmpty());
  ann.Tap(List + "/CloseButton");
  EXPECT_TRUE(ann.CanTap("ModeButton"));
}

TEST_F(FriendsTest, ThePartysScreensLeadToFriendsAndProfiles) {
  AddFriendOfAnn(101, "Mali");
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(ann, bob);
  Open(bob);
  bob.Tap("RequestsTab");
  ann.Tap("Member1/RootConnected");
  ann.Tap("Member1/AddFriendBtn");
  EXPECT_TRUE(Reads(ann, "SEND_FRIEND_REQUEST"));
  EXPECT_THAT(Stored(2).FriendRequests, ElementsAre(1));
  // Bob's list was opened before the request was made, so the row has to appear without opening it
  // again.
  bob.Reach(List + "/AcceptBtn");
  bob.Tap(List + "/CloseButton");
  bob.Tap("Member1/RootConnected");
  // Ann's request is already waiting, so adding her back accepts it instead of sending a second
  // one.
  bob.Tap("Member1/AddFriendBtn");
  EXPECT_TRUE(Reads(bob, "ACCEPTED_FRIEND"));
  for (Phone* phone : {&ann, &bob}) {
    // The member's menu may still be open from the steps above, and a further tap could close it.
    if (!phone->Shows("Member1/ViewProfileBtn")) phone->Tap("Member1/RootConnected");
    phone->Reach("Member1/ViewProfileBtn");
    EXPECT_FALSE(phone->Shows("Member1/AddFriendBtn"));
  }
  ann.Tap("Member1/RootConnected");
  bob.Tap("Member1/ViewProfileBtn");
  bob.Reach("VornLayerPlayerProfile/CloseButton");
  EXPECT_EQ(bob.TextOf("VornLayerPlayerProfile/NameText"), "Student 1");

  // Mali has been a friend from the start but comes online only here, and the invite board has to
  // list her by name.
  AddExtra(101);
  ann.Tap("InviteBtn");
  ann.Tap("FriendTabToggle");
  ann.Wait(0.5);
  EXPECT_TRUE(ann.Shows("VornLayerInviteBoard/Mali"));
  ann.Tap("VornLayerInviteBoard/CloseButton");

  ann.Tap("OpenBtn");
  ann.Tap("Slots/Third/InviteBtn");
  ann.Tap(List + "/CloseButton");
  ann.Tap("StartBtn");
  // The search that Ann starts has to close the profile that Bob is still looking at.
  EXPECT_TRUE(bob.WaitFor([&] { return !bob.Shows("VornLayerPlayerProfile"); }, 1));
}

TEST_F(FriendsTest, FriendsAndRequestsSurviveARestartOfTheLobby) {
  for (const int32_t userId : {101, 102}) AddExtra(userId);
  Stored(1).FriendRequests = {101};
  Phone& ann = Enter();
  Open(ann);
  ann.Tap("RequestsTab");
  ann.Tap("AcceptBtn");
  ann.Wait(0.5);
  // Players can also be found by number: 100102 reaches user 102, whose profile holds the request
  // afterwards.
  Search(ann, "100102");
  ann.Tap("SendRequestBtn");
  ann.Wait(0.5);

  StartServers();
  // Read from the restarted lobby, so these entries must have been saved without a call to Save.
  EXPECT_THAT(Stored(1).Friends, ElementsAre(101));
  EXPECT_THAT(Stored(101).Friends, ElementsAre(1));
  EXPECT_THAT(Stored(102).FriendRequests, ElementsAre(1));

  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
  ann.Tap("FriendsTab");
  ann.Wait(1);
  EXPECT_THAT(Column(ann), ElementsAre("Student 101"));
}

TEST_F(FriendsTest, TheNextAccountOnAPhoneInheritsNoFriendsAndNoParty) {
  AddFriendOfAnn(101, "Mali");
  Stored(1).FriendRequests = {102};
  Phone& phone = Enter();
  // The second phone takes id 2, which is why the new account below becomes user 3.
  FormParty(phone, Enter());
  ASSERT_TRUE(phone.WaitFor([] { return social::IsFriend(101); }));
  phone.Tap("SettingButton");
  phone.Tap("VornLayerGameSetting/LogoutButton");

  phone.SignInAs("sister");
  phone.AwaitHall();
  ASSERT_EQ(data::UserCache()->UserId(), 3);
  // User 1 had a friend, a waiting request and a party. What the phone remembered of each must be
  // gone after the change of account.
  EXPECT_FALSE(social::IsFriend(101));
  EXPECT_FALSE(phone.Shows("FriendsButton/Badge"));
  EXPECT_FALSE(phone.Shows("Member1/RootConnected"));
  EXPECT_EQ(phone.TextOf("ProfileButton/NameText"), "Student 3");
  Open(phone);
  EXPECT_THAT(Column(phone), IsEmpty());
}

TEST_F(FriendsTest, ASlowAnswerRemovesTheRowThatItMeansWhateverIsTappedMeanwhile) {
  AddFriendOfAnn(101, "Friend");
  Stored(1).FriendRequests = {102, 103};
  Phone& ann = Enter();
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("FriendsButton/Badge"); }, 1));
  EXPECT_FALSE(ann.Shows(List));
  Open(ann);
  ann.Tap("RequestsTab");
  Picture("friends-requests");

  Lobby().Make({.Delay = 2});
  // The request of 102 is rejected, and the answer comes two seconds later, when the other tab is
  // open. Removing the first row by its place would then hit the friend instead.
  TapInRow(ann, 0, "RejectBtn");
  TapInRow(ann, 1, "AcceptBtn");  // ignored, because the previous request has not been answered
  ann.Tap("FriendsTab");
  EXPECT_TRUE(Reads(ann, "REJECT_FRIEND"));
  EXPECT_THAT(Column(ann), ElementsAre("Friend"));
  ann.Tap("RequestsTab");
  EXPECT_THAT(Column(ann), ElementsAre("Student 103"));
  // 103 is still waiting in the lobby too, so the second tap was dropped and not merely delayed.
  EXPECT_THAT(Stored(1).FriendRequests, ElementsAre(103));
}

TEST_F(FriendsTest, EveryRequestEndsInAnAnswerAnErrorOrTheTimeOut) {
  Stored(1).FriendRequests = {102};
  // Fills the list of 102 up to the limit of 50. The ids may repeat, as only their number matters
  // here, and accepting 102 is therefore refused.
  Stored(102).Friends.assign(50, 103);
  Phone& ann = Enter();
  ann.Wait(1);
  for (const bool isSilent : {true, false}) {
    Lobby().Make({.IsSilent = isSilent, .Status = 503});
    ann.Tap("FriendsButton");
    // The screen does not open without its list, so both failures have to leave the hall usable.
    // Only the silent case needs the 11 seconds.
    EXPECT_TRUE(Reads(ann, isSilent ? "TIME_OUT" : "PLEASE_TRY_AGAIN", 11));
    EXPECT_TRUE(ann.CanTap("ModeButton"));
  }
  Lobby().Make({});
  Open(ann);
  for (const bool isSilent : {true, false}) {
    Lobby().Make({.IsSilent = isSilent, .Status = 503});
    Search(ann, "Student");
    EXPECT_TRUE(isSilent ? Reads(ann, "TIME_OUT", 11) : ReadsError(ann, 503));
  }
  Lobby().Make({});
  ann.Tap("RequestsTab");
  ann.Tap("AcceptBtn");
  EXPECT_TRUE(ReadsError(ann, peer::Refusal::TooManyFriends));
  // A refused acceptance keeps the request, so that it can be answered later.
  EXPECT_THAT(Column(ann), ElementsAre("Student 102"));
}

TEST_F(FriendsTest, ALongListHasFewRowsAndANameIsOnlyText) {
  // The first four names hold markup, ten thousand letters, a line break with a byte that is not
  // valid UTF-8, and Thai. Together with the pupils 105 to 600 that makes 500 friends, which is
  // possible because the profiles are written directly and not through the limit of 50.
  AddFriendOfAnn(101, "<size=200><color=red>x");
  AddFriendOfAnn(102, std::string(10'000, 'W'));
  AddFriendOfAnn(103, "two\nlines\xFF");
  AddFriendOfAnn(104, "นักเรียนชื่อยาวที่สุดในโรงเรียน");
  for (int32_t id = 105; id <= 600; ++id) AddFriendOfAnn(id, "Pupil " + std::to_string(id));
  AddExtra(105);
  Phone& ann = Enter();
  Open(ann);
  Picture("friends-full");
  const std::vector<std::string> names = Column(ann);
  // Only rows that fit on the screen may exist, however many friends there are.
  ASSERT_LT(names.size(), 10U);
  EXPECT_EQ(names[0], "Pupil 105") << "who is online comes first";
  EXPECT_EQ(names[1], engine::EscapeMarkup("<size=200><color=red>x"));
  EXPECT_LT(names[2].size(), 30U);
  // The line break turns into a space, and the invalid byte into the replacement character.
  EXPECT_EQ(names[3], "two lines\uFFFD");

  const engine::Vector2 middle = ann.Reach(List + "/List");
  // The distance from one row to the next, so that the drag can be measured in rows.
  const float pitch = Rows(ann)[0]->Position().y - Rows(ann)[1]->Position().y;
  using enum engine::TouchPhase;
  // The finger goes down, moves up by half a row and then to four rows, and is lifted there. There
  // is no wait after lifting, so the list is read before it can glide on. The fourth name is then
  // the first visible one.
  for (const auto& [phase, rows] : {std::pair(Began, 0.F), {Moved, 0.5F}, {Moved, 4}, {Ended, 4}}) {
    engine::Input::Current().FeedTouch(0, phase, middle + engine::Vector2(0, rows * pitch));
    ann.Wait(phase == Ended ? 0 : 1);
  }
  EXPECT_EQ(Column(ann).front(), "two lines\uFFFD");
  // Zero is the lower end of the list. A moment later the rows have been filled with the last
  // friends.
  ann.Find(List + "/List")->GetComponent<engine::ScrollRect>()->SetVerticalPosition(0);
  ann.Wait(0.2);
  ASSERT_EQ(Column(ann).back(), "Pupil 600");
  TapInRow(ann, Rows(ann).size() - 1, "DeleteBtn");
  ann.Tap("AgreeButton");
  EXPECT_TRUE(Reads(ann, "DELETED_FRIEND"));
  // With 600 removed, 599 moves into the last place. A list that jumped back to the top would end
  // in a much lower number.
  EXPECT_EQ(Column(ann).back(), "Pupil 599") << "the list stays where it was";
}

TEST_F(FriendsTest, AFriendsChannelIsOneTapAway) {
  AddFriendOfAnn(101, "Elsewhere");
  AddExtra(101).Channel = 3;
  Phone& ann = Enter();
  Open(ann);
  ann.Tap(List + "/ChannelButton");
  // Seeing the friend's character proves that the phone has arrived in the new channel, and the
  // lobby's own record is checked next.
  EXPECT_TRUE(ann.WaitFor([] { return data::UserCache()->ActorDict.Find(101) != nullptr; }));
  EXPECT_EQ(Lobby().Find(1)->Channel, 3);
}

TEST_F(FriendsTest, AFriendWhoIsPlayingCanBeInvitedLikeAnyOther) {
  Phone& ann = Enter();
  Open(ann);
  // User 5 exists only in this record. It stands in FriendsOnLine, the list whose friends
  // FriendBook returns as playing, and that must not lock the invite button.
  const auto player = engine::New<net::UserFriend>();
  player->UserId = 5;
  player->IsFriend = player->IsOnline = true;
  net::FriendListResponse response;
  response.Success = true;
  response.FriendsOnLine = {player};
  Lobby().Tell(1, {peer::Systems::FriendSystem, net::FriendSystem::MessageId::FriendListResponse},
               response);
  ann.Wait(0.5);
  EXPECT_TRUE(IsUsable(ann, List + "/InviteBtn"));
}

TEST_F(FriendsTest, TheGiftModeFiltersByNameAndHandsOverTheChosenFriend) {
  AddFriendOfAnn(101, "Mali");
  AddFriendOfAnn(102, "Somchai");
  Phone& ann = Enter();
  ann.Wait(1);
  auto& screen = ann.GetHall().Get<FriendFeature>().Screen();
  int32_t recipient = 0;
  // The id is taken only when the screen reports the shop, so a recipient of 102 also proves that
  // the mode was passed on.
  screen.OnOpenSendMail = [&](const net::UserFriend& chosen, bool isShop) {
    if (isShop) recipient = chosen.UserId;
  };
  screen.OpenFriends(social::FriendListState::ShopMail);
  Search(ann, "Stranger");
  EXPECT_TRUE(Reads(ann, "FRIENDS_FOR_GIFT"));
  Picture("friends-gift-none");
  Search(ann, "CHA");
  EXPECT_THAT(Column(ann), ElementsAre("Somchai"));
  // The count follows the filter: one of the two friends matches, so it reads 1 and not 2.
  EXPECT_THAT(ann.TextOf("FriendCountText"), testing::EndsWith(" 1/50"));
  Picture("friends-gift");
  ann.Tap("ShopMailSelectFriendBtn");
  EXPECT_EQ(recipient, 102);
  // Choosing a friend also clears the filter.
  EXPECT_THAT(Column(ann), ElementsAre("Mali", "Somchai"));

  ann.Tap(List + "/CloseButton");
  Open(ann);
  // The gift mode ends with the screen and must not carry over to the next ordinary opening.
  EXPECT_FALSE(ann.Shows("ShopMailSelectFriendBtn"));
}

TEST_F(FriendsTest, WhoStandsInBothListsCountsOnceAndARequestIsNoFriend) {
  Enter();
  const auto entry = [](int32_t userId, bool isFriend) {
    const auto made = engine::New<net::UserFriend>();
    made->UserId = userId;
    made->IsFriend = isFriend;
    return made;
  };
  net::FriendListResponse response;
  // User 5 stands in both lists and must come out only as playing. That leaves 6 as the other
  // friend, and the empty entry is skipped. Entries that are not friends become requests, those
  // from FriendsOnLine first: 8, then 7.
  response.Friends = {entry(5, true), entry(6, true), nullptr, entry(7, false)};
  response.FriendsOnLine = {entry(5, true), entry(8, false)};
  social::FriendBook book;
  book.Fill(response);
  EXPECT_THAT(book.UserFriends(), ElementsAre(response.Friends[1]));
  EXPECT_THAT(book.PlayingFriends(), ElementsAre(response.FriendsOnLine[0]));
  EXPECT_THAT(book.Requests(), ElementsAre(response.FriendsOnLine[1], response.Friends[3]));
  // Filling a book also decides what IsFriend answers, though the book is a local one here.
  EXPECT_TRUE(social::IsFriend(5));
  EXPECT_FALSE(social::IsFriend(7));
}

TEST_F(FriendsTest, AnOlderManagerThatShutsDownLeavesTheNewerOneItsAnswers) {
  Phone& ann = Enter();
  ann.Wait(1);
  social::FriendManager older(true);
  social::FriendManager newer(true);
  int answers = 0;
  newer.OnFriendSearchResponseCallback = [&](const auto&) { ++answers; };
  // Shutting down the older manager must not take away the newer one's handler, so the answer to
  // the first search still counts. The second search is cut off by the newer one's own shutdown
  // before its answer arrives. That leaves exactly one.
  older.Shutdown();
  newer.OnSearchFriendRequest("one");
  ann.Wait(1);
  newer.OnSearchFriendRequest("two");
  newer.Shutdown();
  ann.Wait(1);
  EXPECT_EQ(answers, 1);
}

TEST_F(FriendsTest, TheSmallListInvitesWhomItWasGiven) {
  Phone& ann = Enter();
  engine::Ref<ui::VornLayerFriendList> list;
  ann.GetHall().Screens.Add("CommunityHall/VornLayerFriendList", framework::Shown, list);
  // The screen is filled into the reference later, so it must not be used before this wait has
  // ended.
  ASSERT_TRUE(ann.WaitFor([&] { return bool(list); }));
  const auto user = engine::New<net::UserLiteData>();
  user->UserId = 7;
  user->UserName = "Mali";
  user->Gender = 2;
  user->Level = 12;
  int32_t invited = 0;
  std::string message;
  list->OnMessage = [&](const std::string& text) { message = text; };
  list->Init({user}, [&](int32_t userId) { invited = userId; });
  Picture("friends-small-list");
  ann.Tap("VornLayerFriendList/Btn");
  EXPECT_EQ(invited, 7);
  EXPECT_THAT(message, testing::HasSubstr(" Mali "));

  ann.Tap("VornLayerFriendList/CloseButton");
  // Shown again without Init, the list must not bring back the players from last time.
  list->DialogShow();
  EXPECT_FALSE(ann.Shows("Mali"));
}

}  // namespace
}  // namespace hall
