/*
 * Tests the offline practice room: fighting and changing weapons in it, and what still reaches the
 * player from the lobby meanwhile, such as invitations, removal from a party, a sign-in elsewhere
 * or a found match. Most tests go from the hall into the room, act through the buttons of m_Phone,
 * and may change server data through Lobby() or bring in a second phone. The phones share one
 * process, so globals such as UserCache() refer to the phone in use, and Use() has to come first
 * when another phone has acted.
 */
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Matchmaking.h"
#include "../../peers/lobby/Onboarding.h"
#include "../battleground/Battle.h"
#include "OfflineTest.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/localize/ErrorMessageSystem.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/hud/controls/VornLayerWeaponPreview.h"

namespace tutorial {
namespace {

using hall::Phone;

constexpr int32_t Foil = 102, Ladle = 132, ChilliSauce = 1006;
constexpr int32_t GrumpyPot = 6, SnackMachine = 8;

class PracticeRoomTest : public OfflineTest {
 protected:
  // The phone that enters here plays account 1, and a second one that a test lets in plays account
  // 2. These are the ids passed to Lobby() and InviteParty().
  void SetUp() override { m_Phone = &Enter(); }

  void OpenRoom() {
    m_Phone->Tap("PracticeRoomButton");
    m_Phone->Tap("PracticeRoomChoice");
    m_Phone->Reach("SkillButtons/Attack");
    m_Phone->Wait(0.5);
  }
  // Scrolls to the tile at this position and taps it.
  void Choose(std::size_t place) {
    const auto tile = m_Phone->Find("VornLayerWeaponPreview/Content")->Children().at(place);
    const engine::RectTransform& list =
        engine::RectOf(*m_Phone->Find("VornLayerWeaponPreview/List"));
    // The tile gets a name of its own for a moment, so that Tap, which looks elements up by name,
    // finds this one and not another weapon.
    tile->SetName("Wanted");
    // Each swipe of 200 upwards moves the list until the middle of the tile is no longer below the
    // lower edge. The limit of 40 keeps a tile that cannot be reached from hanging the test.
    for (int swipes = 0; swipes < 40 && MiddleOf(*tile).y < list.WorldCorners()[0].y; ++swipes) {
      Swipe("VornLayerWeaponPreview/List", {0, 200});
    }
    m_Phone->Tap("Wanted");
    tile->SetName("Weapon");
    m_Phone->Wait(1);
  }
  bool IsInParty() {
    m_Phone->Use();
    return social::PartySetupManager::I().PartyCache().IsInParty();
  }
  void ExpectInMatch() {
    const auto isLoggedIn = [&] {
      const auto* session = battleground::Battle::Session(*m_Phone);
      return session != nullptr && session->State.m_IsLoggedIn;
    };
    ASSERT_TRUE(AwaitWeb(isLoggedIn)) << m_Phone->Log;
    // Both are settings of the practice room that must not survive into a real match.
    EXPECT_FALSE(framework::IsStandalone());
    EXPECT_FALSE(battle::CombatSystem::I().IsZeroCooldown);
  }
};

TEST_F(PracticeRoomTest, TargetsTakeEveryBlowAndNothingHurtsThePlayer) {
  OpenRoom();
  Picture("practice");
  EXPECT_EQ(Self().UserDetail->WeaponId, Foil);
  EXPECT_EQ(Self().Dynamic().Level, 10);
  ASSERT_EQ(Monsters().size(), 7U);
  const battle::MonsterRef target = Monsters()[1];
  int blows = 0;
  // Blows are counted through the event because the target's hit points, compared below, stay full
  // and would not show them.
  target->OnTakeDamage.Add(target.Get(), [&](auto&&...) { ++blows; });
  while (!StepTo(target->Position(), 1.5f)) {
  }
  for (int i = 0; i < 20; ++i) m_Phone->Drag("SkillButtons/Attack", {}, 0.5);
  EXPECT_GT(blows, 5);
  EXPECT_EQ(target->Dynamic().HitPoint, target->Static().HitPoint);

  int wounds = 0;
  Self().OnTakeDamage.Add(target.Get(), [&](auto&&...) { ++wounds; });
  const battle::MonsterRef pot = Monsters(GrumpyPot).at(0);
  // Unlike the target, the pot can die and it hits back. It is fought for at most 400 rounds, and
  // the check below fails if it is still alive then.
  for (int i = 0; i < 400 && !pot->GetIsDead(); ++i) {
    if (StepTo(pot->Position(), 2)) m_Phone->Drag("SkillButtons/Attack", {}, 0.5);
  }
  EXPECT_THAT(Monsters(GrumpyPot), testing::IsEmpty());
  // Wounds above zero prove that the player was really hit, which gives the full hit points on the
  // next line their meaning.
  EXPECT_GT(wounds, 0);
  EXPECT_EQ(Self().Dynamic().HitPoint, Self().Static().HitPoint);
  target->OnTakeDamage.RemoveAll(target.Get());
}

TEST_F(PracticeRoomTest, AnotherWeaponEndsBuffsAndItsSummonsWorkOnEveryVisit) {
  for (int visit = 0; visit < 2; ++visit) {
    SCOPED_TRACE(visit);
    OpenRoom();
    const auto buffs = [&] {
      return std::ranges::count_if(Self().ActorStatusEffect().Tinkers(), [](const auto& status) {
        return status->OriginType == net::EffectOriginType::Item;
      });
    };
    battle::CombatSystem::I().ApplyItem(ChilliSauce, &Self(), {}, 0);
    m_Phone->Wait(0.2);
    ASSERT_GT(buffs(), 0);
    Choose(11);
    EXPECT_EQ(Self().UserDetail->WeaponId, Ladle);
    EXPECT_EQ(buffs(), 0);

    // Lowered so that the machine has something to heal.
    Self().Dynamic().HitPoint = 100;
    m_Phone->Tap("SkillButtons/Skill3");
    ASSERT_TRUE(m_Phone->WaitFor([&] { return Monsters(SnackMachine).size() == 1; }, 3));
    bool isFed = false;
    const battle::MonsterRef machine = Monsters(SnackMachine)[0];
    // The handler refers to isFed and machine, which last for one visit. It is therefore added
    // under an owner that is declared after them and is destroyed before them.
    const auto watcher = std::make_unique<engine::Tracked>();
    Self().OnTakeDamage.Add(watcher.get(), [&](const battle::Hit& hit) {
      isFed |= hit.IsHeal && hit.Caster == machine;
    });
    Picture("practice-summon");
    EXPECT_TRUE(m_Phone->WaitFor([&] { return Monsters(SnackMachine).empty(); }, 15));
    EXPECT_TRUE(isFed);

    m_Phone->Tap("SkillInfoButton");
    Picture("practice-sheet");
    EXPECT_TRUE(m_Phone->Shows("VornLayerCharacterInfo"));
    m_Phone->Tap("VornLayerCharacterInfo/CloseButton");
    m_Phone->Tap("CommunityHallButton");
    m_Phone->AwaitHall();
  }
}

TEST_F(PracticeRoomTest, ThePlayerInvitesOthersButIsAwayForTheirInvitations) {
  Phone& bob = Enter();
  const auto invite = [&](const std::string& answer) {
    bob.Use();
    social::PartySetupManager::I().InviteParty(1);
    EXPECT_TRUE(bob.WaitFor([&] { return bob.Shows(answer); }, 3)) << answer;
  };
  OpenRoom();
  invite(data::ErrorMessageSystem::I().Get(peer::Refusal::PlayerIsBusy));
  m_Phone->Tap("VornLayerPracticeBar/InviteButton");
  m_Phone->Tap("VornLayerInviteBoard/InviteButton");
  Picture("practice-invite");
  bob.Tap("VornLayerInviteCard/AcceptButton");
  EXPECT_TRUE(m_Phone->WaitFor([&] { return IsInParty(); }, 3));
  m_Phone->Tap("VornLayerInviteBoard/CloseButton");
  m_Phone->Tap("MenuButton");
  m_Phone->Tap("QuitGameButton");
  m_Phone->AwaitHall();
  EXPECT_TRUE(m_Phone->Shows("Member1/RootConnected"));

  // Bob leaves the party first, so that his second invitation starts from outside it and tests
  // only whether the player is available again.
  bob.Use();
  social::PartySetupManager::I().LeaveParty();
  bob.Wait(1);
  invite(data::LocalizeSystem::Get("INVITE_SUCCESS"));
  m_Phone->Reach("VornLayerInviteCard/AcceptButton");
}

TEST_F(PracticeRoomTest, WhoeverIsRemovedFromThePartyOnTheWayThereIsTold) {
  Phone& leader = Enter();
  FormParty(leader, *m_Phone);
  leader.Tap("Member1/RootConnected");
  // The place of the button is looked up early, because the tap has to fall into the short time in
  // which the room loads and must not wait for anything.
  const engine::Vector2 kick = leader.Reach("Member1/KickBtn");
  m_Phone->Tap("PracticeRoomButton");
  m_Phone->Tap("PracticeRoomChoice");
  // There is no controller between two scenes, so this catches the phone on its way from the hall
  // to the room.
  m_Phone->WaitFor([&] { return !m_Phone->Controller(); });
  leader.TapAt(kick);
  leader.Wait(0.1);
  // Makes sure that the removal came before the room was ready. Otherwise the test would not show
  // that the message outlasts the loading.
  EXPECT_FALSE(IsInParty() || m_Phone->Shows("SkillButtons/Attack"));
  m_Phone->Reach("SkillButtons/Attack");
  EXPECT_TRUE(Reads(*m_Phone, "REMOVED_FROM_PARTY", 1));
}

TEST_F(PracticeRoomTest, ASignInElsewhereWhileTheRoomLoadsLeadsToTheTitle) {
  m_Phone->Tap("PracticeRoomButton");
  m_Phone->Tap("PracticeRoomChoice");
  m_Phone->WaitFor([&] { return !m_Phone->Controller(); });
  Lobby().Tell(1,
               {net::VornUdpRakNetSystemId::LobbySystem, net::Lobby::MessageId::DisconnectRequest},
               net::DisconnectRequest());
  m_Phone->Tap("VornLayerErrorPanel/AcceptButton");
  EXPECT_FALSE(m_Phone->Shows("SkillButtons/Attack"));
  m_Phone->AwaitTitle();
}

TEST_F(PracticeRoomTest, ThoseWhoComeWalkAndGoInTheHallStayOutOfSight) {
  OpenRoom();
  Phone& bob = Enter();
  bob.Drag("ControllerBackground", {90, 0}, 1);
  m_Phone->Wait(1);
  // The data of bob, who is account 2, still arrives. Only his figure is left out, so the one
  // character found is the player's own.
  EXPECT_TRUE(data::UserCache()->UserDataDict.Find(2));
  EXPECT_EQ(engine::FindAll<battle::VornActorCharacter>().size(), 1U);
  bob.Close();
  m_Phone->Wait(1);
  m_Phone->Tap("CommunityHallButton");
  m_Phone->AwaitHall();
  m_Phone->Wait(1);
  EXPECT_EQ(engine::FindAll<battle::VornActorCharacter>().size(), 1U);
}

TEST_F(PracticeRoomTest, CardsThatAreWornInTheHallCount) {
  OpenRoom();
  const float before = Self().Static().PhysicalAttack;
  m_Phone->Tap("CommunityHallButton");
  m_Phone->AwaitHall();

  constexpr int32_t Armband = 2103;
  peer::Profile& own = Lobby().ProfileOf(1);
  peer::Give(own, "Equipment", Armband);
  // The card just given is the last item, hence back(). It goes into all loadouts, so it does not
  // matter which of them is in use.
  own.Items.back().SlotId = int32_t(net::EquipmentPart::ArmL_1);
  for (peer::Profile::Loadout& loadout : own.Loadouts) loadout.CardUids = {own.Items.back().Id};
  m_Phone->LoseConnection();  // the game gets the new data when it joins again
  m_Phone->Wait(1);
  m_Phone->AwaitHall();
  OpenRoom();
  EXPECT_GT(Self().Static().PhysicalAttack, before);

  // The next account on this phone does not inherit them.
  Lobby().Get<peer::Onboarding>().TeachesNewcomers = true;
  for (const char* each :
       {"CommunityHallButton", "SettingButton", "VornLayerGameSetting/LogoutButton"}) {
    m_Phone->Tap(each, 120);
  }
  m_Phone->SignInAs("sister");
  m_Phone->Reach("NPCFullDialogBox/ButtonArea", 120);
  EXPECT_THAT(Self().ActorStatistics().CardDict, testing::IsEmpty());
}

TEST_F(PracticeRoomTest, GiftsGoToFriendsByMail) {
  constexpr int32_t Chalk = 1101;
  peer::Profile& own = Lobby().ProfileOf(1);
  own.Friends = {2};
  own.Coins = 100;
  peer::Give(own, "Item", Chalk, 5);
  m_Phone->LoseConnection();  // the game gets the new data when it joins again
  m_Phone->Wait(1);
  OpenRoom();
  m_Phone->Tap("VornLayerPracticeBar/FriendsButton");
  m_Phone->Tap("SendMailBtn");
  m_Phone->Type("MessageInputField", "From the gym");
  m_Phone->Tap("SelectGiftButton");
  m_Phone->Tap("MaxButton");
  m_Phone->Tap("ConfirmBtn");
  Picture("practice-mail");
  m_Phone->Tap("SendMailBtn/Caption");
  EXPECT_TRUE(Reads(*m_Phone, "SEND_MAIL_SUCCESS")) << m_Phone->Log;
  EXPECT_EQ(m_Phone->TextOf("CurrentCoinText"), "90");
  ASSERT_EQ(Lobby().Read(2).Letters.size(), 1U);
  EXPECT_EQ(Lobby().Read(2).Letters[0].Gifts.at(0).Amount, 5);

  const auto write = [&] {
    m_Phone->Type("MessageInputField", "From the gym again");
    m_Phone->Tap("SendMailBtn/Caption");
  };
  Lobby().Make({.IsSilent = true});
  write();
  EXPECT_TRUE(Reads(*m_Phone, "TIME_OUT", 12));
  m_Phone->Wait(1);  // now the game asks in vain what it owns
  Lobby().Make({});
  // The phone last showed 90 coins, so a text of 70 proves that a fresh answer from the lobby has
  // arrived.
  Lobby().ProfileOf(1).Coins = 70;
  write();
  // The letter is not sent while the belongings are being checked, which is why the button is
  // tapped once more afterwards.
  EXPECT_TRUE(Reads(*m_Phone, "ITEMS_CHECKING"));
  EXPECT_TRUE(m_Phone->WaitFor([&] { return m_Phone->TextOf("CurrentCoinText") == "70"; }, 3));
  m_Phone->Tap("SendMailBtn/Caption");
  EXPECT_TRUE(Reads(*m_Phone, "SEND_MAIL_SUCCESS")) << m_Phone->Log;
  // The three are the first letter, the one whose answer was withheld, and the last. The attempt
  // during the check adds none.
  EXPECT_EQ(Lobby().Read(2).Letters.size(), 3U);
  m_Phone->Tap("VornLayerSendMail/CloseButton");
  m_Phone->Tap("VornLayerCommunityHallFriendList/CloseButton");
}

TEST_F(PracticeRoomTest, FriendsAreInvitedFromTheirListAndTheOwnProfileOpens) {
  Phone& bob = Enter();
  Lobby().ProfileOf(1).Friends = {2};
  Lobby().ProfileOf(2).Friends = {1};
  OpenRoom();
  m_Phone->Tap("VornLayerPracticeBar/FriendsButton");
  Picture("practice-friends");
  m_Phone->Tap("VornLayerCommunityHallFriendList/InviteBtn");
  bob.Tap("VornLayerInviteCard/AcceptButton");
  EXPECT_TRUE(m_Phone->WaitFor([&] { return IsInParty(); }, 3));
  m_Phone->Tap("VornLayerCommunityHallFriendList/CloseButton");

  m_Phone->Tap("PlayerOfflineRoot/RootConnected");
  m_Phone->Reach("VornLayerPlayerProfile/CloseButton");
  Picture("practice-profile");
  m_Phone->Tap("VornLayerPlayerProfile/BehaviorRatingButton");
  m_Phone->Tap("VornLayerBehaviorRating/CloseButton");
  m_Phone->Tap("VornLayerPlayerProfile/CloseButton");
}

TEST_F(PracticeRoomTest, ALonePlayersSearchGoesOnAndIsStillShownInTheHall) {
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 60;
  for (const char* each : {"OpenBtn", "StartBtn", "BackButton"}) m_Phone->Tap(each);
  OpenRoom();
  m_Phone->Tap("CommunityHallButton");
  m_Phone->AwaitHall();
  m_Phone->Tap("CancelFindMatch");
  m_Phone->Reach("StartBtn");
  // Lasts as long as SecondsAlone, so a search that was not really cancelled would have had time
  // to take the player out of the hall.
  m_Phone->Wait(60);
  EXPECT_TRUE(m_Phone->IsInHall());
}

// The parameter is the moment of the member's visit at which the leader starts the search.
class FoundMatchTest : public PracticeRoomTest, public testing::WithParamInterface<const char*> {};

TEST_P(FoundMatchTest, IsNotMissed) {
  Phone& leader = Enter();
  FormParty(leader, *m_Phone);
  leader.Tap("OpenBtn");
  m_Phone->Tap("PracticeRoomButton");
  m_Phone->Tap("PracticeRoomChoice");
  const std::string moment = GetParam();
  // With "Entering" the leader starts at once, while the room may still be loading. The other two
  // moments wait until it can be played.
  if (moment != "Entering") m_Phone->Reach("SkillButtons/Attack");
  leader.Tap("StartBtn");
  // Comes after the start, so that the found match and the departure overlap.
  if (moment == "Leaving") m_Phone->Tap("CommunityHallButton");
  ExpectInMatch();
}

TEST_P(FoundMatchTest, OfACustomRoomIsNotMissedByAnObserver) {
  using social::CustomModeManager;
  Phone& host = Enter();
  CustomModeManager::I().CreateCustomRoom("chalk", false, net::GameMode(3, 1, 1, 1, 3));
  host.Reach("VornLayerCustomMode/StartButton");
  // The host entered last, so CreateCustomRoom acted for that phone. Use() turns the managers to
  // m_Phone before it joins.
  m_Phone->Use();
  CustomModeManager::I().JoinCustomRoom(1001, "chalk", net::EnterMode::Observer);
  for (const char* each :
       {"VornLayerCustomMode/CloseButton", "PracticeRoomButton", "PracticeRoomChoice"}) {
    m_Phone->Tap(each);
  }
  const std::string moment = GetParam();
  if (moment != "Entering") m_Phone->Reach("SkillButtons/Attack");
  // The button is located before the host starts, so that the tap can follow at once. For the
  // other moments the value is not used.
  const engine::Vector2 exit =
      moment == "Leaving" ? m_Phone->Reach("CommunityHallButton") : engine::Vector2();
  host.Tap("VornLayerCustomMode/StartButton");
  if (moment == "Leaving") m_Phone->TapAt(exit);
  ExpectInMatch();
  EXPECT_EQ(data::UserCache()->PlayerState, net::EnterMode::Observer);
}

// Each parameter becomes the end of a test name, for which GoogleTest accepts only letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(, FoundMatchTest, testing::Values("Entering", "Practising", "Leaving"),
                         [](const auto& each) { return std::string(each.param); });

using BrokenPracticeRoomTest = OfflineTest;

TEST_F(BrokenPracticeRoomTest, ShowsAnErrorIfItsMapIsMissing) {
  const std::string file = "content/Scene/Controller/OfflineBattle/VornControllerPracticeRoom.xml";
  std::string scene = *engine::ReadWholeFile(file);
  // Turns the name of the map into "NoPracticeCourt", which cannot be loaded. The file is changed
  // before the phone enters, so this test cannot use the SetUp of PracticeRoomTest, which enters
  // first.
  Write(file, scene.insert(scene.find("PracticeCourt"), "No"));
  m_Phone = &Enter();
  m_Phone->Tap("PracticeRoomButton");
  m_Phone->Tap("PracticeRoomChoice");
  EXPECT_TRUE(Reads(*m_Phone, "LOADING_FAILED_MESSAGE", 30));
  m_Phone->Tap("VornLayerErrorPanel/AcceptButton");
  EXPECT_TRUE(m_Phone->WaitFor([] { return !framework::IsStandalone(); }));
  // The exchange empties the list, so the expected error is not left on the phone.
  EXPECT_THAT(std::exchange(m_Phone->Errors, {}),
              testing::Contains(testing::HasSubstr("cannot be loaded")));
}

}  // namespace
}  // namespace tutorial
