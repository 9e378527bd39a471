/*
 * Takes phones through invitations, the party lobby, the search for a match and the stage with the
 * members' bodies, and checks what they show against what the lobby has said. Members come about
 * in two ways: FormParty joins two real phones, while Tell hands the first phone a ready-made
 * record, so that users without a phone can seem to join, leave or invite. PartySetupManager::I(),
 * FindCharacter and ActiveBodies act on the phone that was used last, be it by Use, Tap or Wait,
 * so the order of those calls decides whose state a check reads.
 */
#include "../../peers/lobby/Matchmaking.h"
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/graphics/Camera.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "hall/features/SideMenuFeature.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "online/requests/Requests.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "social/party/PartySetupManager.h"
#include "ui/common/OpenLayer.h"
#include "ui/social/invites/VornLayerInviteCard.h"
#include "ui/widgets/PlayerSlotData.h"

namespace hall {
namespace {

using battle::FindCharacter;
using social::FindMatchState;
using social::PartySetupManager;
using Ids = net::Room::MessageId;

class PartyTest : public HallTest {
 protected:
  // The record goes to user 1 alone, so the first phone added must be the one under test; the wait
  // lets it arrive.
  void Tell(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) {
    Lobby().Tell(1, {peer::Systems::RoomSystem, id}, record);
    m_Phones.front().Wait(0.2);
  }
  void TellJoin(int32_t userId) {
    Tell(Ids::JoinRoomBroadcast, net::JoinRoomBroadcast(Lobby().Describe(userId), 7));
  }
  void TellInvitation(int32_t inviterId, const std::string& name) {
    net::UserInviteBroadcast invitation(0, engine::New<net::UserLiteData>());
    invitation.Data->UserId = inviterId;
    invitation.Data->UserName = name;
    invitation.Data->Gender = 2;
    // This mode has room for four: with the two members below, the card reads "2/4".
    invitation.Mode = engine::New<net::GameMode>(1, 3, 0, 1, 0);
    invitation.NumberPartyMember = 2;
    Tell(Ids::UserInviteBroadcast, invitation);
  }
  static std::size_t ActiveBodies() { return engine::FindAll<battle::VornActorCharacter>().size(); }
};

TEST_F(PartyTest, TheOwnerLeadsTheSearchAndTheLastMemberEndsTheParty) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  AddExtra(103);
  ann.Tap("InviteBtn");
  Picture("hall-invite-board");
  ann.Tap("VornLayerInviteBoard/CloseButton");
  FormParty(ann, bob);
  EXPECT_EQ(ann.TextOf("PartyCountText"), "Party ( 2 / 4 )");
  EXPECT_FALSE(bob.Shows("InviteBtn"));
  ann.Tap("Member1/RootConnected");
  Picture("hall-party");

  bob.Tap("PartySettingButton");
  bob.Tap("StartBtn");
  EXPECT_TRUE(Reads(bob, "ONLY_LEADER_STARTS"));
  // Waiting on Bob's phone also makes it current, so the invitation below goes out from his party
  // manager and not from Ann's.
  bob.Wait(0.1);
  PartySetupManager::I().InviteParty(103);
  EXPECT_TRUE(
      bob.WaitFor([&] { return bob.Shows(data::ErrorMessageSystem::I().Get(2020008)); }, 2));
  bob.Tap("BackButton");
  // Bob has left the party lobby for the practice room when the search begins, so its button has
  // to reach him there.
  bob.Tap("PracticeRoomButton");

  ann.Tap("OpenBtn");
  Picture("hall-party-lobby");
  ann.Tap("StartBtn");
  EXPECT_TRUE(bob.WaitFor([&] { return bob.CanTap("CancelFindMatch"); }, 1));
  Picture("hall-searching");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.TextOf("TimeText") == "Elapsed time 00 : 02"; }, 3));
  EXPECT_FALSE(ann.Shows("LeaveRoomButton"));
  ann.Tap("CancelBtn");
  EXPECT_TRUE(bob.WaitFor([&] { return bob.CanTap("LeaveRoomButton"); }, 1));

  ann.Tap("Second/KickBtn");
  EXPECT_TRUE(Reads(bob, "REMOVED_FROM_PARTY"));
  // Both are alone again and back in the hall, where each phone shows the same three: Ann, Bob and
  // the extra user.
  for (Phone* phone : {&ann, &bob}) {
    EXPECT_TRUE(phone->WaitFor([&] { return phone->CanTap("Member1/InviteBtn"); }, 1));
    EXPECT_EQ(ActiveBodies(), 3U);
    EXPECT_LT(FindCharacter(1)->Position().Length(), 0.1) << "back from the stage";
  }
}

TEST_F(PartyTest, WhoeverReturnsLaterSeesTheNewLevelsOfTheOthers) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(ann, bob);
  Lobby().ProfileOf(2).Level = 7;
  // The handle turns empty when the old hall is gone. Waiting for that first keeps AwaitHall from
  // being satisfied by the hall that is about to close.
  const auto before = ann.Controller();
  ui::OpenLayer(ui::HallLayer);
  ASSERT_TRUE(ann.WaitFor([&] { return !before; }));
  ann.AwaitHall();
  EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("LEVEL") + "7"));
}

TEST_F(PartyTest, ThePartyLobbyHasWaysToWhatIsNeededBeforeAMatch) {
  Phone& ann = Enter();
  ann.Tap("OpenBtn");
  auto& menu = ann.GetHall().Get<SideMenuFeature>().Menu();
  menu.SetActiveMailBadge(true);
  EXPECT_TRUE(ann.Shows("VornLayerMailboxButton/Badge"));
  for (const std::string screen : {"VornLayerCharacterCustomize", "VornLayerHallInventory",
                                   "VornLayerClassroom", "VornLayerMailbox", "VornLayerCard"}) {
    SCOPED_TRACE(screen);
    ann.Tap(screen + "Button/OpenBtn");
    ann.Reach(screen + "/CloseButton");
    Picture("lobby-" + screen);
    EXPECT_FALSE(ann.Shows("StartBtn"));
    ann.Tap(screen + "/CloseButton");
    ann.Reach("StartBtn");
    EXPECT_TRUE(ann.GetHall().Scene.LobbyCamera->IsActiveAndEnabled());
  }
  EXPECT_FALSE(ann.Shows("VornLayerMailboxButton/Badge"));

  // Leaves Play and Inventory unlocked. The bar belongs to the party lobby, so in the hall even an
  // unlocked button stays hidden, while in the lobby only the locked ones do.
  menu.UnlockFeature({int32_t(ui::FeatureType::Play), int32_t(ui::FeatureType::Inventory)});
  ann.Tap("BackButton");
  EXPECT_FALSE(ann.Shows("VornLayerHallInventoryButton"));
  ann.Tap("OpenBtn");
  EXPECT_TRUE(ann.Shows("VornLayerHallInventoryButton"));
  EXPECT_FALSE(ann.Shows("VornLayerClassroomButton") || ann.Shows("VornLayerCardButton"));
}

TEST_F(PartyTest, AnOpenFittingRoomOutlastsTheParty) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(ann, bob);
  ann.Tap("OpenBtn");
  ann.Tap("VornLayerCharacterCustomizeButton/OpenBtn");
  ann.Reach("VornLayerCharacterCustomize/CloseButton");
  bob.Use();
  PartySetupManager::I().LeaveParty();
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.GetHall().Stage.IsOpen(); }, 5));
  Picture("party-over");
  // With the party over, the hall's camera is active again, but the fitting room is still open:
  // the camera must keep its focus until that screen closes.
  const auto camera = ann.GetHall().Scene.CameraFollow;
  EXPECT_TRUE(camera->IsFocus && camera->IsActiveAndEnabled());
  ann.Tap("VornLayerCharacterCustomize/CloseButton");
  ann.Reach("SubMenuButton");
  ann.Wait(1);
  EXPECT_FALSE(camera->IsFocus);
}

TEST_F(PartyTest, ASearchClosesWhatAMemberHasOpenOverThePartyLobby) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(ann, bob);
  bob.Tap("PartySettingButton");
  bob.Tap("Third/InviteBtn");
  bob.Reach("VornLayerCommunityHallFriendList/CloseButton");
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  ASSERT_TRUE(Reads(bob, "MATCH_FOUND"));
  EXPECT_FALSE(bob.Shows("VornLayerCommunityHallFriendList"));
}

TEST_F(PartyTest, ARepeatedRequestTakesNobodyOutOfTheMatchThatWasFound) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(ann, bob);
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  ASSERT_TRUE(Reads(bob, "MATCH_FOUND"));
  ann.Use();
  std::vector<std::string> told;
  PartySetupManager& party = PartySetupManager::I();
  // The listeners are added after the match was found, so an entry can come only from the repeated
  // request.
  party.OnError.Add(this, [&](const std::string& text) { told.push_back(text); });
  party.FindMatchConfirmResponseCallback.Add(this, [&] { told.push_back("a new search"); });
  party.OnMatchFound.Add(this, [&](int32_t) { told.push_back("another match"); });
  net::FindMatchRequest request;
  request.GameMode = party.PartyCache().GameMode;
  // Sends the request past PartySetupManager, so the servers have to cope with the repetition
  // themselves.
  online::ManagerOf<net::Room::Manager>()->SendData(Ids::FindMatchRequest, request,
                                                    net::LobbyChannel);
  ann.Wait(0.5);
  EXPECT_THAT(told, testing::IsEmpty());
  for (const int32_t userId : {1, 2})
    EXPECT_TRUE(Lobby().Get<peer::Matches>().IsPlaying(userId)) << userId;
}

TEST_F(PartyTest, WhoGoesToTheTutorialLeavesTheSearchAndTheParty) {
  // With 3 seconds here, a search that still ran would have found its match within the 4 seconds
  // waited below, and user 2 would be playing.
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 3;
  Phone& ann = Enter();
  Phone& bob = Enter();
  FormParty(ann, bob);
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  bob.Reach("CancelFindMatch");
  for (const char* each : {"BackButton", "PracticeRoomButton", "TutorialChoice"}) bob.Tap(each);
  ann.Wait(4);
  EXPECT_FALSE(PartySetupManager::I().PartyCache().IsInParty());
  EXPECT_FALSE(Lobby().Get<peer::Matches>().IsPlaying(2));
}

TEST_F(PartyTest, EverybodyComesBackFromTheStageAsTheLobbyLastSaid) {
  // An angle of 90 faces along +x, hence the forward x of 1 at the end; Bob's drag to the left
  // gives -1.
  AddExtra(101).Angle = 90;
  Phone& ann = Enter();
  Phone& bob = Enter();
  ann.Tap("OpenBtn");
  TellJoin(101);
  bob.Drag("ControllerBackground", {-80, 0}, 1);
  bob.Wait(0.5);
  // Read on Bob's phone, whose Wait came last. After Ann's tap the same call reads her phone,
  // which must have followed his walk while she was on the stage.
  const engine::Vector3 walked = FindCharacter(2)->Position();
  ann.Tap("BackButton");
  EXPECT_LT((FindCharacter(2)->Position() - walked).Length(), 0.15);
  EXPECT_NEAR(FindCharacter(2)->Forward().x, -1, 0.01);
  EXPECT_NEAR(FindCharacter(101)->Forward().x, 1, 0.01);
}

TEST_F(PartyTest, AMemberWhoIsElsewhereHasOneBodyOnTheStage) {
  AddExtra(101);
  AddExtra(109);
  Phone& ann = Enter();
  const auto uidAt = [&](int place) {
    const auto body = ann.GetHall().Scene.PlayerSlotList[place]->ActorObject;
    return body ? body->UID() : 0;
  };
  TellJoin(101);
  ann.Tap("OpenBtn");
  TellJoin(102);
  TellJoin(103);
  // User 101 is in the hall and appears with its own body; 102 and 103 are not, so each gets one
  // with the negative id. The extra parentheses keep the commas in braces from splitting the
  // macro's arguments.
  EXPECT_THAT((std::array{uidAt(0), uidAt(1), uidAt(2), uidAt(3)}),
              testing::ElementsAre(1, 101, -102, -103));
  EXPECT_EQ(ActiveBodies(), 4U);
  Picture("hall-full-party");

  // 101 leaves the hall but stays in the party, so a body with the negative id takes its place.
  // Then 102 leaves the party, and 103 moves up from place 3 to place 2.
  Lobby().Get<peer::Presence>().Leave(*Lobby().Find(101));
  Tell(Ids::LeaveRoomBroadcast, net::LeaveRoomBroadcast(1, 102, false));
  EXPECT_THAT((std::array{uidAt(0), uidAt(1), uidAt(2), uidAt(3)}),
              testing::ElementsAre(1, -101, -103, 0));
  EXPECT_EQ(ActiveBodies(), 3U);

  ann.Tap("BackButton");
  EXPECT_EQ(ActiveBodies(), 2U) << "the player and the stranger";
}

TEST_F(PartyTest, NobodyJoinsAPartyTwice) {
  Phone& ann = Enter();
  for (const int32_t userId : {1, 101, 1, 101}) TellJoin(userId);
  EXPECT_EQ(ann.TextOf("PartyCountText"), "Party ( 2 / 4 )");
  // If 101 had been entered twice, one entry would outlast this departure and the party would go
  // on.
  Tell(Ids::LeaveRoomBroadcast, net::LeaveRoomBroadcast(1, 101, false));
  EXPECT_FALSE(PartySetupManager::I().PartyCache().IsInParty());
}

TEST_F(PartyTest, ALeaderWhomTheLobbyDoesNotNameLeadsAllTheSame) {
  Phone& ann = Enter();
  net::JoinRoomResponse joined;
  joined.Success = true;
  joined.UserDetailData = Lobby().Describe(1);
  joined.UserLobbyDetailList = {Lobby().Describe(101), Lobby().Describe(102)};
  // -1 names no user. With 102 gone, Ann and 101 remain, and Ann must count as the leader to be
  // able to start a search.
  joined.OwnerId = -1;
  joined.Mode = engine::New<net::GameMode>(1, 3, 0, 1, 0);
  Tell(Ids::JoinRoomResponse, joined);
  Tell(Ids::LeaveRoomBroadcast, net::LeaveRoomBroadcast(-1, 102, false));
  EXPECT_EQ(ann.TextOf("PartyCountText"), "Party ( 2 / 4 )");
  EXPECT_TRUE(ann.Shows("HostIcon"));
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  EXPECT_TRUE(ann.WaitFor([] { return PartySetupManager::I().IsFindingMatch(); }, 1));
}

TEST_F(PartyTest, EachInviterHasACardThatWaitsBehindAScreenWithTheTimeItHasLeft) {
  Phone& ann = Enter();
  const auto cards = [&] {
    const auto parent = ann.Find("InviteCardParent");
    return parent ? parent->ChildCount() : 0;
  };
  TellInvitation(101, "<b>Eve</b>");
  // A second invitation from the same inviter must not add a second card.
  TellInvitation(101, "<b>Eve</b>");
  EXPECT_EQ(cards(), 1U);
  EXPECT_EQ(ann.TextOf("PartySize"), "2/4");
  EXPECT_FALSE(ann.Shows("<b>Eve</b>")) << "a name is never markup";
  Picture("hall-invitation");
  TellInvitation(102, "Dan");
  TellInvitation(103, "Fay");
  EXPECT_EQ(cards(), 3U);
  ann.Wait(0.6);
  Picture("hall-invitations");
  for (const char* button : {"OpenBtn", "FittingRoomButton", "ShopButton"})
    EXPECT_TRUE(ann.CanTap(button)) << button;
  std::vector<int32_t> refused;
  ann.Find("VornLayerInviteCard")->GetComponent<ui::VornLayerInviteCard>()->RefusePartyCallback =
      [&](int32_t inviterId) { refused.push_back(inviterId); };
  // The button of the newest card is reached first, hence the order 103, 102, 101.
  for (std::size_t left : {2, 1, 0}) {
    ann.Tap("RefuseButton");
    EXPECT_TRUE(ann.WaitFor([&] { return cards() == left; }, 1));
  }
  EXPECT_THAT(refused, testing::ElementsAre(103, 102, 101));

  // An invitation lasts 15 seconds and is shown for 8 at most, so a card that was held back is
  // shown for min(8, 15 - held): 8 after 5 seconds, 1.5 after 13.5, and not at all after 15.2,
  // when a message says that it is over.
  for (const auto& [held, shownFor] : {std::pair(5.0, 8.0), {13.5, 1.5}, {15.2, 0.0}}) {
    SCOPED_TRACE(held);
    ann.Tap("PracticeRoomButton");
    TellInvitation(101, "Eve");
    ann.Wait(1);
    EXPECT_TRUE(ann.Shows(engine::Format(data::LocalizeSystem::Get("INVITE_WAITS"), "Eve")));
    // Tell has taken 0.2 seconds and the wait 1; the other 0.5 allows for the taps around them.
    ann.Wait(held - 1.7);
    EXPECT_EQ(cards(), 0U);
    ann.Tap("CloseButton");
    EXPECT_EQ(ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::InvitationIsOver)),
              shownFor == 0);
    const double start = engine::Time::Now();
    ann.WaitFor([&] { return cards() == 0; });
    // A shown card takes another half second to slide out, which one that never appeared does not.
    const double slide = shownFor > 0 ? 0.5 : 0;
    EXPECT_NEAR(engine::Time::Now() - start, shownFor + slide, 0.3);
  }
}

TEST_F(PartyTest, AcceptingRemovesAllCardsAndLeavesTheBoardClosed) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  ann.Tap("InviteBtn");
  ann.Tap("VornLayerInviteBoard/FriendTabToggle");
  TellInvitation(101, "Eve");
  // Bob's invitation must come last, because the newest card is the one that gets the tap. Eve's
  // was only told to Ann's phone and has no party behind it.
  bob.Use();
  PartySetupManager::I().InviteParty(1);
  bob.Wait(0.5);
  ann.Tap("VornLayerInviteCard/AcceptButton");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("Member1/RootConnected"); }, 3));
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("VornLayerInviteCard") || ann.Shows("VornLayerInviteBoard"));
}

TEST_F(PartyTest, TwoFriendsWhoInviteEachOtherInThePartyLobbyNeedOneAnswer) {
  Lobby().ProfileOf(1).Friends = {2};
  Lobby().ProfileOf(2).Friends = {1};
  Phone& ann = Enter();
  Phone& bob = Enter();
  for (const char* button :
       {"OpenBtn", "Second/InviteBtn", "VornLayerCommunityHallFriendList/InviteBtn"}) {
    for (Phone* phone : {&ann, &bob}) phone->Tap(button);
  }
  ann.Reach("VornLayerInviteCard/AcceptButton");
  Picture("lobby-invitation");
  bob.Tap("VornLayerInviteCard/AcceptButton");
  ann.Tap("VornLayerCommunityHallFriendList/CloseButton");
  // Ann has the button for removing Bob, so it is her party that he joined, and his own invitation
  // to her must be gone.
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("Second/KickBtn"); }, 3));
  EXPECT_FALSE(ann.Shows("VornLayerInviteCard"));
}

TEST_F(PartyTest, AnInvitationIsShownOverScreensThatDoNotHoldItBackAndASearchClosesThemAll) {
  Phone& ann = Enter();
  HallHud& hud = ann.GetHall().Hud;
  // True means that the screen holds an invitation back until it closes.
  const std::pair<const char*, bool> screens[] = {
      {"DovelShop", true},
      {"HallInventory", true},
      {"CharacterCustomize", true},
      {"SendMail", false},
      {"InsufficientMoneyPopup", false},
      {"DailyLogin", false},
      {"Sell", false},
      {"OpenPack", false},
      {"SchoolPass", false},
      {"Salvage", false},
      {"RankedUp", false},
      {"LevelUp", false},
  };
  for (const auto& [name, holdsBack] : screens) {
    SCOPED_TRACE(name);
    const auto screen =
        framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->FindTypeFirst(
            std::string("Prefab/Layer/CommunityHall/VornLayer") + name);
    screen->DialogShow();
    ann.Wait(0.1);
    EXPECT_FALSE(ann.Shows("SubMenuButton"));
    TellInvitation(101, "Eve");
    EXPECT_EQ(ann.CanTap("VornLayerInviteCard/AcceptButton"), !holdsBack);
    // Switching to the lobby must close the screen. Switching back lets a held card appear, which
    // is then refused so that the next round starts without one.
    hud.SwitchUiToLobby();
    EXPECT_FALSE(screen->IsVisible());
    hud.SwitchUiToCommunityHall();
    ann.Tap("VornLayerInviteCard/RefuseButton");
    ann.Wait(1);
  }
}

TEST_F(PartyTest, AnInvitationThatAScreenHoldsBackEndsWithAFoundMatch) {
  Phone& ann = Enter();
  ann.Tap("PracticeRoomButton");
  ann.Reach("VornLayerTrainingMode/CloseButton");
  TellInvitation(101, "Eve");
  net::MatchFoundBroadcast found;
  found.success = true;
  // The found match closes the screen, but that must not let the held card appear: the invitation
  // ends as well.
  Tell(Ids::FindMatchBroadcast, found);
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("VornLayerTrainingMode") || ann.Shows("VornLayerInviteCard"));
}

TEST_F(PartyTest, APartyThatIsTooLargeForItsModeCannotSearch) {
  Phone& ann = Enter();
  TellJoin(101);
  TellJoin(102);
  net::UpdatePartyGameModeBroadcast duo;
  // This mode holds two, but the party has three: Ann, 101 and 102. Once 102 has left, the same
  // mode fits.
  duo.GameMode = engine::New<net::GameMode>(1, 2, 0, 1, 0);
  Tell(Ids::UpdatePartyGameModeBroadcast, duo);
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  EXPECT_TRUE(Reads(ann, "TOO_MANY_MEMBER"));

  Tell(Ids::LeaveRoomBroadcast, net::LeaveRoomBroadcast(1, 102, false));
  ann.Tap("StartBtn");
  EXPECT_TRUE(ann.WaitFor([] { return PartySetupManager::I().IsFindingMatch(); }, 1));
}

TEST_F(PartyTest, AnInvitationNamesTheModeOfThePartyWhoeverHasChosenIt) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  TellJoin(101);
  net::UpdatePartyGameModeBroadcast duo;
  duo.GameMode = engine::New<net::GameMode>(1, 2, 0, 1, 0);
  Tell(Ids::UpdatePartyGameModeBroadcast, duo);
  ann.Use();
  PartySetupManager::I().InviteParty(2);
  // The card says one member, not two, as only Ann's phone was told of 101; the 2 is the size of
  // the mode from the broadcast.
  EXPECT_TRUE(bob.WaitFor([&] { return bob.TextOf("PartySize") == "1/2"; }, 2));
}

TEST_F(PartyTest, AModeThatIsClosedByNowIsNoLongerTheChoice) {
  Phone& ann = Enter();
  EXPECT_EQ(ann.TextOf("MatchTypeText"), "Casual");
  data::Tables().GetMasterData<data::ModeMap>(1)->IsActive = 0;
  const auto before = ann.Controller();
  ui::OpenLayer(ui::HallLayer);
  ASSERT_TRUE(ann.WaitFor([&] { return !before; }));
  ann.AwaitHall();
  EXPECT_EQ(ann.TextOf("MatchTypeText"), "Ranked");
}

TEST_F(PartyTest, WhoReturnsOnTheWayToAMatchLoadsTheHallOnlyIfThatFallsThrough) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  // The second record keeps its defaults: without success it means that the match has fallen
  // through.
  net::MatchFoundBroadcast found, fellThrough;
  found.success = true;
  Tell(Ids::FindMatchBroadcast, found);
  // Ann's phone can know 101 only by loading the hall, so this body tells whether it has done so.
  Lobby().Admit(101).IsInHall = true;
  ann.Use();
  ann.GetHall().Lobby.JoinLobbyRequest(JoinReason::Reconnect);
  ann.Wait(2);
  EXPECT_FALSE(FindCharacter(101));
  Enter();
  bob.Drag("ControllerBackground", {90, 0}, 1);
  bob.Wait(0.5);
  // Where Bob's own phone has him; Ann's must show him there, not where he stood before the match
  // was found.
  const float place = FindCharacter(2)->Position().x;
  Tell(Ids::FindMatchBroadcast, fellThrough);
  EXPECT_TRUE(ann.WaitFor([] { return FindCharacter(101) && FindCharacter(3); }, 2));
  ann.Tap("BackButton");
  EXPECT_NEAR(FindCharacter(2)->Position().x, place, 0.3) << "He has walked on meanwhile.";
}

TEST_F(PartyTest, TheSearchFollowsTheLobbysMessages) {
  Enter();
  PartySetupManager& party = PartySetupManager::I();
  party.Shutdown();
  std::string raised;
  party.OnMatchFound.Add(this, [&](int32_t ready) { raised += "found" + std::to_string(ready); });
  party.OnMatchStarted.Add(this, [&](const auto&...) { raised += "started"; });
  party.OnFindMatchCanceled.Add(this, [&] { raised += "canceled"; });

  net::MatchFoundBroadcast found, fellThrough;
  found.success = true;
  found.ReadyTime = 12;
  const net::StartGameBroadcast start("127.0.0.1", 40000, 0);
  const net::CancelFindMatchBroadcast noCancel;
  using enum FindMatchState;
  const struct {
    FindMatchState From;
    net::ZarnUdpRakNetMessageId Id;
    const net::ZarnIUdpRakNetMessage& Record;
    FindMatchState To;
    const char* Raised;
  } cases[] = {
      {FindMatch, Ids::FindMatchBroadcast, found, MatchFound, "found12"},
      {MatchFound, Ids::FindMatchBroadcast, found, MatchFound, ""},
      {MatchStarted, Ids::FindMatchBroadcast, fellThrough, Idle, "canceled"},
      {FindMatch, Ids::StartGameBroadcast, start, MatchStarted, "found0started"},
      {Idle, Ids::StartGameBroadcast, start, MatchStarted, "started"},
      {MatchStarted, Ids::StartGameBroadcast, start, MatchStarted, ""},
      {FindMatch, Ids::CancelFindMatchBroadcast, noCancel, FindMatch, ""},
  };
  // Each case starts from a state set by hand. A start that arrives during the search must make up
  // for the missed find, so "found0" comes before "started"; a repeated message raises nothing.
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    raised.clear();
    party.SetFindMatchState(each.From);
    Tell(each.Id, each.Record);
    EXPECT_EQ(party.GetFindMatchState(), each.To);
    EXPECT_EQ(raised, each.Raised);
  }
}

}  // namespace
}  // namespace hall
