/*
 * Checks who is seen in the hall, in which clothes and in which place, by comparing what the
 * phones show with what the lobby holds or announces. FindCharacter reads the current application,
 * so the phone used last decides whose view a check sees. Two tests let news arrive between the
 * moment when ann knows the user data and the moment when the avatars stand. The last test needs
 * no phone and checks the choice of shown avatars alone.
 */
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/InputField.h"
#include "hall/avatars/ShowingActor.h"

namespace hall {
namespace {

using battle::FindCharacter;
using PresenceTest = HallTest;

TEST_F(PresenceTest, TwoPlayersSeeEachOtherComeWalkAndGo) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  ASSERT_TRUE(ann.WaitFor([] { return bool(FindCharacter(2)); }));
  const engine::Vector3 start = FindCharacter(2)->Position();

  bob.Drag("ControllerBackground", {0, -80}, 1);
  bob.Wait(1);
  // bob is current after his Wait, so this is his own view. One second of walking lowers z by
  // about DefaultMoveSpeed.
  const engine::Vector3 walked = FindCharacter(2)->Position();
  EXPECT_NEAR(walked.z, start.z - Avatars::DefaultMoveSpeed, 0.5);
  ann.Use();
  EXPECT_LT((FindCharacter(2)->Position() - walked).Length(), 0.1);

  bob.Drag("ControllerBackground", {0, -80}, 8);
  EXPECT_GT(FindCharacter(2)->Position().z, -12) << "the wall is in the way";

  // The reference leads into the lobby's record of bob, so the check below reads the place that
  // the lobby holds.
  engine::Vector3& place = Lobby().Find(2)->Position;
  place = {-11.5F, 0, -2};
  bob.Drag("ControllerBackground", {0, 80}, 1);
  EXPECT_LT(place.z, -1) << "a table is in the way";

  bob.Close();
  EXPECT_TRUE(ann.WaitFor([] { return !FindCharacter(2); }, 1));
}

TEST_F(PresenceTest, WhoLeavesWhileTheHallLoadsIsNoGhost) {
  AddExtra(101);
  AddExtra(102);
  Phone& ann = AddPhone();
  ann.SignIn();
  ASSERT_TRUE(ann.WaitFor([] { return data::UserCache()->UserDataDict.Find(101) != nullptr; }));
  // The user data have arrived but no avatar stands yet. Thus 101 was among those whom ann was
  // told of first, while 103 comes later, and both leave before she waits for the hall.
  ASSERT_FALSE(FindCharacter(101));
  AddExtra(103);
  AddExtra(104);
  for (const int32_t userId : {101, 103})
    Lobby().Get<peer::Presence>().Leave(*Lobby().Find(userId));
  ann.AwaitHall();

  std::vector<int32_t> standing;
  for (const auto& [userId, avatar] : data::UserCache()->ActorDict) standing.push_back(userId);
  EXPECT_THAT(standing, testing::ElementsAre(1, 102, 104));
}

TEST_F(PresenceTest, NewsThatOvertakeTheAnswerToAJoinCountMore) {
  using Ids = net::Lobby::MessageId;
  AddExtra(101);
  Phone& ann = Enter();
  ann.GetHall().Lobby.Check();
  net::JoinLobbyBroadcast arrival;
  arrival.FullData = net::New<net::UserFullData>();
  arrival.FullData->Data = Lobby().Introduce(102);
  Lobby().Tell(1, {peer::Systems::LobbySystem, Ids::JoinLobbyBroadcast}, arrival);
  // Only this message says that 101 is gone, for he never leaves the lobby. An answer that counted
  // more would bring him back.
  Lobby().Tell(1, {peer::Systems::LobbySystem, Ids::LeaveLobbyBroadcast},
               net::LeaveLobbyBroadcast(101));
  ann.Wait(1);
  EXPECT_FALSE(FindCharacter(101));
  EXPECT_TRUE(FindCharacter(102));
}

TEST_F(PresenceTest, WhoChangesClothesWhileTheHallLoadsIsSeenInThem) {
  constexpr int32_t NoHat = 0, StrawHat = 2201;
  for (int32_t userId = 101; userId <= 110; ++userId) AddExtra(userId);
  const auto change = [this](int32_t userId, int32_t hat) {
    net::HallEquipItemBroadcast news;
    news.UserId = userId;
    news.UserAppearance = Lobby().Describe(userId)->Appearance;
    news.UserAppearance->Set(&net::ClassAppearance::HeadTopId, hat);
    Lobby().Tell(1, {peer::Systems::UserSystem, net::User::MessageId::EquipBroadcast}, news);
  };
  const auto isHatDrawn = [](int32_t userId) {
    return bool(FindCharacter(userId)->Equip().GetEquipItem("C_Head_Skt"));
  };
  Phone& ann = AddPhone();
  ann.SignIn();
  ASSERT_TRUE(ann.WaitFor([] { return data::UserCache()->UserDataDict.Find(101) != nullptr; }));
  ASSERT_FALSE(FindCharacter(101));
  // This news comes before the avatar of 101 exists. The next one for 110 comes after his does, so
  // 101 shows that early news is kept and 110 that the latest wins.
  for (const int32_t userId : {101, 110}) change(userId, StrawHat);
  ASSERT_TRUE(ann.WaitFor([] { return bool(FindCharacter(110)); }));
  change(110, NoHat);
  ann.AwaitHall();
  EXPECT_TRUE(isHatDrawn(101));
  EXPECT_FALSE(isHatDrawn(110));
}

TEST_F(PresenceTest, ATapMarksAnAvatarAndTheMarkerDoesNotGoToThePoolWithIt) {
  AddExtra(42);
  Phone& ann = Enter();
  const char* marker = "SelectIndicatorCommunityHall";
  const auto tap = [&](int32_t userId) {
    const auto chest = engine::Camera::Main()->WorldToScreen(FindCharacter(userId)->Position() +
                                                             engine::Vector3(0, 0.8F, 0));
    ann.TapAt({chest.x, chest.y});
    return ann.Shows(marker);
  };
  // A second tap on the same avatar takes the marker away, and so does a tap on ann's own.
  EXPECT_TRUE(tap(42));
  EXPECT_FALSE(tap(42));
  EXPECT_TRUE(tap(42));
  EXPECT_FALSE(tap(1));
  EXPECT_TRUE(tap(42));

  // The marker is on 42 when he leaves, and the avatar of 104, who comes next, must not bring it
  // along.
  Lobby().Get<peer::Presence>().Leave(*Lobby().Find(42));
  AddExtra(104);
  ASSERT_TRUE(ann.WaitFor([] { return bool(FindCharacter(104)); }));
  EXPECT_FALSE(ann.Shows(marker));
}

TEST_F(PresenceTest, AnotherChannelHasOtherPeopleAndAMoveHasACooldown) {
  AddExtra(101);
  peer::Player& elsewhere = Lobby().Admit(102);
  elsewhere.Channel = 2;
  Lobby().Get<peer::Presence>().Enter(elsewhere);
  Phone& ann = Enter();
  const auto choose = [&](const char* number) {
    ann.WaitFor([&] { return ann.CanTap("ChannelInputField"); });
    ann.Find("ChannelInputField")->GetComponent<engine::InputField>()->SetText(number);
    ann.Tap("TransferChannelButton");
  };
  const auto error = [&] {
    ann.WaitFor([&] { return !ann.TextOf("VornLayerErrorPanel/Message").empty(); }, 1);
    const std::string text = ann.TextOf("VornLayerErrorPanel/Message");
    // Closes the panel, so that the next call does not read the old text.
    ann.Tap("VornLayerErrorPanel/AcceptButton");
    return text;
  };

  ann.Tap("ChannelButton");
  choose("77");
  EXPECT_THAT(error(), testing::HasSubstr("no channel with this number"));
  choose("1");
  EXPECT_THAT(error(), testing::HasSubstr("already on this channel"));
  choose("2");
  ASSERT_TRUE(Reads(ann, "CHANNEL_MOVED")) << ann.Log;
  EXPECT_FALSE(FindCharacter(101));
  EXPECT_TRUE(FindCharacter(102));
  EXPECT_THAT(ann.TextOf("ChannelButton"), testing::HasSubstr("2"));

  ann.Wait(18);
  ann.Tap("ChannelButton");
  choose("3");
  EXPECT_THAT(error(), testing::ContainsRegex("in (39|40|41) s\\."));
}

TEST(ShownAvatars, AreTheForcedOnesAndThenTheFirstInRange) {
  const struct {
    const char* Actors;  // f: far away and forced to show, n: near, -: out of range
    const char* Shown;
  } cases[] = {{"fnnnn", "11100"}, {"f-n-nn", "101010"}, {"nnnfff", "000111"}, {"nffff", "01111"}};
  for (const auto& each : cases) {
    std::vector<ShowingActor> actors;
    for (const char kind : std::string(each.Actors)) {
      actors.push_back({.ForceShowing = kind == 'f', .DistanceSquared = kind == 'n' ? 41.F : 42.F});
    }
    // There are three places and a squared range of 41.5: n with 41 is inside, the others with 42
    // are not. In f-n-nn the forced one and the first two near ones fill the places, and the last
    // n is left out. In nffff all four forced ones are shown despite the limit, and the near one
    // is not.
    ChooseShown(actors, 3, 41.5F);
    std::string shown;
    for (const ShowingActor& actor : actors) shown += actor.IsShown ? '1' : '0';
    EXPECT_EQ(shown, each.Shown) << each.Actors;
  }
}

}  // namespace
}  // namespace hall
