/*
 * Checks that a player who goes on tapping in one place causes only what the first button was
 * meant for, although the screen changes under the finger and answers may come late. Each test
 * gives Hurry a way to its starting state and a check of the outcome, and Hurry runs both for each
 * pairing of delay and interval. The phones and the lobby live through all rounds of a test, so
 * the preparation has to restore the start from whatever the round before has left.
 */
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Matchmaking.h"
#include "../../peers/lobby/Parties.h"
#include "HallTest.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"

namespace hall {
namespace {

using social::CustomModeManager;

class HurryTest : public HallTest {
 protected:
  // Goes on tapping in the same place for some seconds, at several paces and over several lines.
  // Before each of them, `prepare` leads to the button.
  void Hurry(Phone& phone, const std::string& button, const std::function<void()>& prepare,
             const std::function<void()>& check) {
    for (const double delay : {0.0, 0.1, 0.3}) {
      for (const double interval : m_Intervals) {
        SCOPED_TRACE(
            engine::Format("{0} every {1} s, {2} s to the lobby", button, interval, delay));
        prepare();
        // The place is looked up once, so the taps go on hitting the same point even when another
        // button has appeared there.
        const engine::Vector2 place = phone.Reach(button);
        Lobby().Make({.Delay = delay});
        // The shortest wait below is 0.1 - 0.03 = 0.07 s, which is less than two frames of 0.04 s,
        // so the tapping needs finer ones.
        m_Frame = 0.01;
        // At an interval of 0.22 s this makes 12 taps, the last of them at 2.42 s.
        for (double time = 0; time < 2.5; time += interval) {
          phone.TapAt(place);
          phone.Wait(interval - 0.03);
        }
        m_Frame = 0.04;
        Lobby().Make({});
        // Leaves time for answers that are still on their way, so that the check sees the final
        // state.
        phone.Wait(1);
        check();
      }
    }
  }

  std::vector<double> m_Intervals{0.1, 0.22, 0.33};
};

TEST_F(HurryTest, NobodyElseIsAcceptedOrRemovedThanWhoWasMeant) {
  Phone& ann = Enter();
  for (const char* answer : {"AcceptBtn", "RejectBtn"}) {
    const auto ask = [&] {
      // The round before has used up request 102 and may have made a friend, so both lists are set
      // anew.
      Lobby().ProfileOf(1).Friends.clear();
      Lobby().ProfileOf(1).FriendRequests = {102, 103, 104};
      ann.Tap("FriendsButton");
      ann.Tap("RequestsTab");
    };
    Hurry(ann, answer, ask, [&] {
      EXPECT_THAT(Lobby().Read(1).FriendRequests, testing::ElementsAre(103, 104));
      ann.Tap("VornLayerCommunityHallFriendList/CloseButton");
    });
  }

  for (const int32_t userId : {101, 102, 103}) AddExtra(userId);
  ann.Tap("OpenBtn");
  // Only those who were removed in the round before join again. That makes four with Ann, so three
  // afterwards mean that exactly one was removed.
  const auto gather = [&] {
    peer::Parties& parties = Lobby().Get<peer::Parties>();
    for (const int32_t userId : {101, 102, 103}) {
      if (!parties.Find(userId)) parties.Join(userId, 1, {});
    }
    ann.Wait(0.2);
  };
  Hurry(ann, "Second/KickBtn", gather,
        [&] { EXPECT_EQ(Lobby().Get<peer::Parties>().MembersWith(1).size(), 3U); });
}

TEST_F(HurryTest, NoLetterIsDeletedWhereAnotherWasCollected) {
  Phone& ann = Enter();
  // Only C carries a gift. Of the three letters two have to remain, so further taps must not
  // delete A or B once C is dealt with.
  const auto open = [&] {
    peer::Profile& profile = Lobby().ProfileOf(1);
    profile.Letters.clear();
    for (const char* news : {"A", "B"}) peer::Post(profile, {.Title = news});
    peer::Post(profile, {.Title = "C", .Gifts = {peer::Goods(net::ZarnCurrency::Coin, 5)}});
    ann.Tap("SubMenuButton");
    ann.Tap("MailboxButton");
  };
  const auto check = [&] {
    EXPECT_EQ(Lobby().Read(1).Letters.size(), 2U);
    ann.Tap("VornLayerMailbox/CloseButton");
  };
  Hurry(ann, "CollectButton", open, check);
  // The slower pace is for the second button only and gives it 3 * 4 = 12 rounds instead of 9.
  m_Intervals.push_back(0.6);
  Hurry(ann, "CollectAllButton", open, check);
}

TEST_F(HurryTest, NothingIsTakenBack) {
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 1000;
  m_Intervals.push_back(0.6);
  Phone& ann = Enter();
  ann.Tap("OpenBtn");
  for (const bool isStart : {true, false}) {
    const char* button = isStart ? "StartBtn" : "CancelBtn";
    // A successful round swaps the button for its counterpart, which has to be tapped first to get
    // the button back.
    const auto prepare = [&] {
      if (!ann.Shows(button)) ann.Tap(isStart ? "CancelBtn" : "StartBtn");
    };
    Hurry(ann, button, prepare, [&] {
      ann.Use();
      EXPECT_EQ(social::PartySetupManager::I().IsFindingMatch(), isStart);
    });
  }
  const auto goBack = [&] {
    if (ann.Shows("CancelBtn")) ann.Tap("CancelBtn");
    ann.Tap("BackButton");
  };
  // Further taps in this place may start the search in the lobby, but must not cancel it again.
  Hurry(ann, "OpenBtn", goBack, [&] { EXPECT_TRUE(ann.Shows("CancelBtn")) << "only going on"; });
}

TEST_F(HurryTest, InARoomNothingIsTakenBackAndOnePartyIsRemoved) {
  Phone& ann = Enter();
  Phone* guests[] = {&Enter(), &Enter()};
  const auto isInside = [](Phone* guest) {
    guest->Use();
    return CustomModeManager::I().IsInCustomRoom();
  };
  const auto enter = [&](net::EnterMode role) {
    for (Phone* guest : guests) {
      // The call to isInside has just made this guest's phone the current one, so it is this guest
      // who joins.
      if (!isInside(guest)) CustomModeManager::I().JoinCustomRoom(1001, "chalk", role);
      guest->Wait(0.5);
    }
  };
  ann.Use();
  CustomModeManager::I().CreateCustomRoom("chalk", false, net::GameMode(3, 1, 1, 1, 3));
  ann.Reach("VornLayerCustomMode/StartButton");
  enter(net::EnterMode::Player);
  m_Intervals.push_back(0.6);
  Phone& bob = *guests[0];
  for (const bool isReady : {true, false}) {
    const char* button = isReady ? "ReadyButton" : "UnreadyButton";
    const auto prepare = [&] {
      if (!bob.Shows(button)) bob.Tap(isReady ? "UnreadyButton" : "ReadyButton");
    };
    Hurry(bob, button, prepare, [&] { EXPECT_EQ(ann.Shows("PartyCell2/ReadyIcon"), isReady); });
  }
  m_Intervals.pop_back();

  const auto oneIsLeft = [&] { EXPECT_EQ(std::ranges::count_if(guests, isInside), 1); };
  Hurry(
      ann, "PartyCell2/KickButton", [&] { enter(net::EnterMode::Player); }, oneIsLeft);
  // The guest who was not removed is still in the room as a player and has to leave before both
  // can come back as observers.
  for (Phone* guest : guests) {
    if (isInside(guest)) CustomModeManager::I().ExitCustomRoom();
  }
  ann.Tap("ObserverHandle");
  Hurry(
      ann, "ObserverCell1/KickButton", [&] { enter(net::EnterMode::Observer); }, oneIsLeft);
}

}  // namespace
}  // namespace hall
