/*
 * Checks the profile screen, the button and the card that lead to it, and the cell that marks a
 * choice. Some tests put a state into the lobby, operate the phone and read the visible texts,
 * while others hand a profile directly to the screen or change the data that the phone has cached.
 * The global accessors work on the current application, so Use precedes them where two phones are
 * in play. PreviewBodies tells the body on the screen from the avatars in the hall, and the tests
 * use it to see that none is left over.
 */
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/content/Assets.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "hall/features/ProfileFeature.h"
#include "net/protocol/social/FriendRecords.h"
#include "ui/common/OpenLayer.h"
#include "ui/social/profile/ProfileUI.h"
#include "ui/social/profile/VornLayerPlayerProfile.h"
#include "ui/widgets/CharacterPreview.h"

namespace hall {
namespace {

using testing::ElementsAre;

// Find takes Outer/Inner, so this prefix keeps names such as CloseButton, which the card has too,
// apart.
const std::string Screen = "VornLayerPlayerProfile/";

class ProfileTest : public HallTest {
 protected:
  static void TapAvatar(Phone& phone, int32_t userId) {
    phone.Use();
    const auto chest = engine::Camera::Main()->WorldToScreen(
        battle::FindCharacter(userId)->Position() + engine::Vector3(0, 0.8F, 0));
    phone.TapAt({chest.x, chest.y});
  }
  static std::vector<engine::Ref<battle::VornActorCharacter>> PreviewBodies() {
    auto bodies = engine::FindAll<battle::VornActorCharacter>();
    std::erase_if(bodies, [](const auto& body) {
      return body->UID() != ui::CharacterPreview::CHARACTER_MODEL_ID;
    });
    return bodies;
  }
  // The bar has to be visible, because Find returns null for a hidden one.
  static float Filled(Phone& phone, const std::string& bar) {
    return phone.Find(bar + "/Fill")->GetComponent<engine::Image>()->FillAmount();
  }
};

TEST_F(ProfileTest, TheOwnButtonLeadsToWhatTheLobbyKnowsAndToABodyThatTurns) {
  peer::Profile& stored = Lobby().ProfileOf(1);
  stored.Level = stored.AnnouncedLevel = 5;
  stored.Exp = 630;  // level 5 begins at 550, level 6 at 750
  stored.MatchCount = 8;
  stored.Results = {.Matches = 8, .Wins = 2, .Kills = 6, .Assists = 1, .Deaths = 3, .Mvps = 3};
  stored.Results.ClassCounts = {0, 4, 3, 1};
  Phone& ann = Enter();
  EXPECT_EQ(ann.TextOf("ProfileButton/LvText"), data::LocalizeSystem::Get("LEVEL") + "5");
  // Level 5 spans 200 points from 550 to 750, and 630 is 80 of them in, thus 0.4.
  EXPECT_FLOAT_EQ(Filled(ann, "ProfileButton"), 0.4F);

  ann.Tap("ProfileButton");
  ann.Reach(Screen + "CloseButton");
  ann.Wait(1);
  Picture("profile-own");
  std::vector<std::string> texts;
  for (const char* each : {"ExpText", "Matches", "WinRate", "Kda", "Mvp", "BehaviorText"}) {
    texts.push_back(ann.TextOf(Screen + each));
  }
  // 2 wins in 8 matches give 25, and 6 kills and 1 assist over 3 deaths give 2.33.
  EXPECT_THAT(texts, ElementsAre("630/750", "8", "25", "2.33", "3", "100%"));
  EXPECT_FALSE(ann.Shows("ProfileButton"));

  ann.Tap("BehaviorRatingButton");
  ann.Tap("VornLayerBehaviorRating/CloseButton");
  EXPECT_FALSE(ann.Shows("ProfileButton")) << "it leads back to the profile";

  ASSERT_EQ(PreviewBodies().size(), 1U);
  const auto body = PreviewBodies().front();
  const engine::Vector3 facing = body->GetObject().Forward();
  ann.Drag(Screen + "Character", {120, 0}, 0.2);
  // Both vectors have length 1, so a distance of 0.5 means a turn of about 29 degrees.
  EXPECT_GT((body->GetObject().Forward() - facing).Length(), 0.5);

  ann.Tap(Screen + "CloseButton");
  EXPECT_THAT(PreviewBodies(), testing::IsEmpty());
  // The body still exists after the screen has closed, so it must be handed on in its normal size.
  EXPECT_EQ(body->GetObject().LocalScale(), engine::Vector3::One) << "for whoever gets it next";
  EXPECT_TRUE(ann.CanTap("ProfileButton"));
}

TEST_F(ProfileTest, TheScreenFollowsItsRulesAndKeepsNothingOfTheLastProfile) {
  Phone& ann = Enter();
  ann.Tap("ProfileButton");
  ann.Reach(Screen + "CloseButton");
  auto& screen = *engine::FindFirst<ui::VornLayerPlayerProfile>();
  // An x stands for a visible class slot and a dot for a hidden one, so x.xx means that only
  // Class2 is missing.
  const auto favourites = [&] {
    std::string shown;
    for (const char* each : {"Class1", "Class2", "Class3", "Class4"}) {
      shown += ann.Shows(Screen + each) ? 'x' : '.';
    }
    return shown;
  };
  net::UserProfile profile;
  profile.UserName = std::string(10'000, 'W');
  profile.Gender = 2;
  profile.Level = 99;
  profile.BehaviorRating = 50;
  profile.Appearance = data::UserCache()->CurrentCharacterFullData()->Data->Appearance;
  profile.Score = engine::New<net::UserScore>("<b>", "", "", "", "", 7, 1450);
  profile.Score->RankMatchCount = 5;
  // The first two weapons belong to the same class, and there are more than fit.
  profile.Score->FavouriteWeapon = {102, 103, 105, 108, 101};
  screen.SetPlayerProfile(profile);
  ann.Wait(1);
  Picture("profile-longest");
  EXPECT_TRUE(Reads(ann, "MAX_EXP"));
  EXPECT_EQ(Filled(ann, Screen + "Experience"), 1);
  EXPECT_EQ(ann.TextOf(Screen + "RankTierText"), ui::FindRankTier(7)->Name);
  EXPECT_EQ(ann.TextOf(Screen + "BattleRatingText"), "1,450");
  EXPECT_NE(ann.TextOf(Screen + "WinRate"), "<b>");
  EXPECT_EQ(favourites(), "x.xx");
  EXPECT_EQ(PreviewBodies().size(), 1U);

  // With 5 ranked matches the tier of the score was shown. With one fewer it is tier 0, although
  // the score still says 7.
  profile.Score->RankMatchCount = 4;
  screen.SetPlayerProfile(profile);
  EXPECT_EQ(ann.TextOf(Screen + "RankTierText"), ui::FindRankTier(0)->Name);

  screen.SetPlayerProfile({});
  Picture("profile-empty");
  EXPECT_EQ(ann.TextOf(Screen + "BattleRatingText"), "-");
  EXPECT_EQ(favourites(), "x...");
  EXPECT_THAT(PreviewBodies(), testing::IsEmpty());
}

TEST_F(ProfileTest, AHallThatEndsUnderAnOpenProfileLeavesNoBodyBehind) {
  Phone& ann = Enter();
  ann.Tap("ProfileButton");
  ann.Reach(Screen + "CloseButton");
  const auto first = ann.Controller();
  ui::OpenLayer(ui::HallLayer);
  // The reference turns null once the old hall is gone. Without this wait, AwaitHall could return
  // at once because the old hall is still entered.
  ASSERT_TRUE(ann.WaitFor([&] { return !first; }));
  ann.AwaitHall();
  EXPECT_THAT(PreviewBodies(), testing::IsEmpty());
  EXPECT_TRUE(ann.CanTap("ProfileButton"));
}

TEST_F(ProfileTest, AnswersGoWhereTheirRequestsCameFromAndNoProfileOpensNothing) {
  AddExtra(101);
  Phone& ann = Enter();
  social::VornLobbyManager& manager = ann.GetHall().Get<ProfileFeature>().Manager();
  manager.GetUserProfile(999);
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::NoSuchPlayer)); },
      1));
  // The lobby now keeps quiet, so only the time-out can end the request, and no profile may open.
  Lobby().Make({.IsSilent = true});
  ann.Tap("ProfileButton");
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 11));
  EXPECT_TRUE(ann.CanTap("ProfileButton"));

  Lobby().Make({});
  ann.Use();
  manager.OpenGameSetting(1);
  // The profile request stands between two of another kind at the same manager, so its answer has
  // to be told apart from theirs.
  manager.GetUserProfile(101);
  manager.OpenGameSetting(1);
  ann.Reach(Screen + "CloseButton");
  EXPECT_EQ(ann.TextOf(Screen + "NameText"), "Student 101");
}

TEST_F(ProfileTest, AnAnswerAfterItsTimeOutDoesNotStandInForTheNextOne) {
  for (const int32_t userId : {101, 102}) AddExtra(userId);
  Phone& ann = Enter();
  ann.Wait(1);
  Lobby().Make({.Delay = 12});
  ann.GetHall().Get<ProfileFeature>().Open(101);
  ASSERT_TRUE(Reads(ann, "TIME_OUT", 11));
  // If the time-out came after 10 seconds, for example, the late answer for 101 would arrive at 12
  // and the one for 102 at 13, both before the wait ends at 14.
  Lobby().Make({.Delay = 3});
  ann.GetHall().Get<ProfileFeature>().Open(102);
  ann.Wait(4);
  EXPECT_EQ(ann.TextOf(Screen + "NameText"), "Student 102");
}

TEST_F(ProfileTest, TheCellShowsItsMarkWhileChosen) {
  Phone& ann = Enter();
  engine::Object& hud = *ann.Find("VornLayerPlayerProfileButton");
  const auto cell =
      engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Ui/Social/ProfileCell"),
                           &hud)
          ->GetComponent<ui::ProfileUI>();
  EXPECT_FALSE(ann.Shows("ProfileCell/SelectedUI"));
  cell->ChangeImage(true);
  Picture("profile-cell");
  EXPECT_TRUE(ann.Shows("ProfileCell/SelectedUI"));
  cell->ChangeImage(false);
  EXPECT_FALSE(ann.Shows("ProfileCell/SelectedUI"));
}

TEST_F(ProfileTest, TheCardOfATappedAvatarOffersWhatFitsFriendshipAndParty) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Lobby().ProfileOf(3).Name = std::string(24, 'W');
  AddExtra(3);
  ann.Wait(1);
  // This affects ann, whose Wait made her current. The switch for bob is set further down.
  data::GameConfigModel::I().CanInviteCommunityHall = false;
  const auto offers = [](Phone& phone) {
    phone.Wait(0.5);
    return std::string(phone.Shows("AddFriendButton") ? "add " : "") +
           (phone.Shows("InviteToPartyButton") ? "invite" : "");
  };
  const auto canInvite = [&] {
    return ann.Find("InviteToPartyButton")->GetComponent<engine::Button>()->IsInteractable;
  };
  TapAvatar(ann, 2);
  EXPECT_EQ(offers(ann), "add ");
  ann.Tap("AddFriendButton");
  TapAvatar(bob, 1);
  bob.Tap("AddFriendButton");
  EXPECT_EQ(offers(ann), "invite") << "two who ask each other are friends";

  ann.Tap("InviteToPartyButton");
  EXPECT_FALSE(canInvite());
  // With the switch on, a stranger can be invited too, whereas before only the friend could.
  data::GameConfigModel::I().CanInviteCommunityHall = true;
  TapAvatar(ann, 3);
  EXPECT_EQ(offers(ann), "add invite");
  EXPECT_TRUE(canInvite());
  Picture("profile-card");

  bob.Tap("VornLayerInviteCard/AcceptButton");
  ann.Tap("PlayerCard/CloseButton");
  TapAvatar(ann, 2);
  EXPECT_EQ(offers(ann), "");
  bob.Use();
  // With his switch on, only the party can be the reason why bob may not invite.
  data::GameConfigModel::I().CanInviteCommunityHall = true;
  TapAvatar(bob, 3);
  EXPECT_EQ(offers(bob), "add ") << "only the party's owner invites";
  Lobby().Get<peer::Presence>().Leave(*Lobby().Find(3));
  EXPECT_TRUE(bob.WaitFor([&] { return !bob.Shows("PlayerCard"); }, 1));

  ann.Tap("ViewProfileButton");
  ann.Reach(Screen + "CloseButton");
  EXPECT_EQ(ann.TextOf(Screen + "NameText"), "Student 2");
  ann.Tap(Screen + "CloseButton");
  // The card of 2 must go when ann taps herself, and none may open for her.
  TapAvatar(ann, 2);
  TapAvatar(ann, 1);
  EXPECT_FALSE(ann.Shows("PlayerCard"));

  for (const bool isStickFree : {false, true}) {
    framework::Settings()->Data.LockDpadPosition = !isStickFree;
    // Puts the avatar of 2 at a fixed offset from ann, so that both passes tap under the same
    // conditions.
    battle::FindCharacter(2)->WarpTo(battle::FindCharacter(1)->Position() -
                                     engine::Vector3(2, 0, 0));
    ann.Wait(0.5);
    TapAvatar(ann, 2);
    ann.Wait(0.5);
    EXPECT_EQ(ann.Shows("PlayerCard"), !isStickFree) << "The free stick takes the thumb.";
    // A card left open would make the second pass see one although its tap opened none.
    if (!isStickFree) ann.Tap("PlayerCard/CloseButton");
  }
}

TEST_F(ProfileTest, TheOwnButtonShowsRunningBoostersAndOneBubbleAtATime) {
  Phone& ann = Enter();
  const auto give = [&](std::vector<std::array<int32_t, 3>> boosters) {
    auto& list = data::UserCache()->CurrentCharacterFullData()->Data->UserBoosterList;
    // A new list drops the boosters of the previous call.
    list = list.New();
    for (const auto& [type, duration, remaining] : boosters) {
      const auto booster = engine::New<net::BoosterData>();
      booster->BoosterType = uint8_t(type);
      booster->DurationType = uint8_t(duration);
      booster->RemainingTime = remaining;
      list.Add(booster);
    }
    ann.GetHall().Get<ProfileFeature>().ShowOwnProfile();
  };
  // With duration type 1 the last number is a point in time in Unix seconds, here two hours ahead.
  // With type 2 it is a plain number, and the bubble shows this 3.
  give({{1, 1, int32_t(engine::Time::UnixMilliseconds() / 1000) + 7200}, {2, 2, 3}});
  ann.Tap("ExpBoosterItem/BoosterBtn");
  EXPECT_TRUE(ann.Shows("ExpBoosterItem/MessageObj"));
  ann.Tap("DropRateBoosterItem/BoosterBtn");
  Picture("profile-boosters");
  EXPECT_FALSE(ann.Shows("ExpBoosterItem/MessageObj"));
  EXPECT_THAT(ann.TextOf("DropRateBoosterItem/MessageObj"), testing::HasSubstr("3"));

  // A booster of type 3 belongs to neither button, and one of type 1 with 0 remaining is used up.
  give({{3, 2, 5}, {1, 2, 0}});
  EXPECT_FALSE(ann.Shows("ExpBoosterItem"));
  EXPECT_FALSE(ann.Shows("DropRateBoosterItem"));
}

}  // namespace
}  // namespace hall
