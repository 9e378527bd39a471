/*
 * Drives the school pass screen through buying, claiming, opening, quick tapping, the time between
 * seasons and a lobby that fails. Most tests first prepare the account of user 1 in the lobby,
 * then sign in with Enter(), which takes over that account, and open the screen with OpenPass().
 * They compare what the phone shows with what the lobby has booked, so a reward or price that is
 * counted twice is noticed on either side. Lobby() must run before the tables are read, because it
 * makes the servers' application current.
 */
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Tables.h"
#include "HallTest.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/ui/Button.h"
#include "ui/progression/pass/VornLayerSchoolPass.h"

namespace hall {
namespace {

using net::ZarnCurrency;
using testing::ElementsAre;

class SchoolPassTest : public HallTest {
 protected:
  static void OpenPass(Phone& phone) {
    // The menu is opened only if the pass button can't be tapped yet, so the helper also works
    // when the button is already within reach.
    if (!phone.CanTap("SchoolPassButton")) phone.Tap("SubMenuButton");
    phone.Tap("SchoolPassButton");
    phone.Reach("VornLayerSchoolPass/CloseButton");
    phone.Wait(0.5);
  }
  static std::string Level(Phone& phone) {
    return phone.TextOf("VornLayerSchoolPass/LevelText") + ": " + phone.TextOf("XpText");
  }
  // Returns the price of the first pass or boost that is offered.
  template <class Row>
  int32_t FirstPrice() {
    // Called for its effect alone: RowsOf then reads the tables of the servers.
    Lobby();
    return peer::RowsOf<Row>().front()->Price;
  }
};

TEST_F(SchoolPassTest, PremiumPassAndBoostAreBoughtAndEachRewardIsPaidOnce) {
  const int32_t price = FirstPrice<data::SchoolPassPackage>() + FirstPrice<data::SchoolPassBoost>();
  // The 10 crystals on top must be left at the end, which shows that both prices were charged
  // exactly once.
  peer::Give(Lobby().ProfileOf(1), ZarnCurrency::Crystal, price + 10);
  peer::Give(Lobby().ProfileOf(1), "SchoolPassEXP", 0, 400);
  Phone& ann = Enter();
  OpenPass(ann);
  Picture("pass");
  // Of the 400 points the first level takes 350, which leaves 50 towards the third.
  EXPECT_EQ(Level(ann), "2: 50 / 700");

  ann.Tap("UpgradeButton");
  ann.Reach("Offer/BuyButton");
  Picture("pass-premium");
  ann.Tap("Offer/BuyButton");
  ASSERT_TRUE(Reads(ann, "BUY_COMPLETED")) << ann.Log;
  EXPECT_FALSE(ann.Shows("UpgradeWindow"));
  EXPECT_FALSE(ann.Shows("UpgradeButton")) << "it is bought";
  ann.Tap("BoostButton");
  ann.Tap("BoostWindow/BuyButton");
  ann.Wait(1);
  Picture("pass-boost");
  ann.Tap("BoostWindow/CloseButton");
  EXPECT_EQ(Level(ann), "4: 300 / 1,400");
  EXPECT_EQ(Lobby().Read(1).Crystals, 10);

  // Taps both rewards of the first level twice. The second tap only shows what the reward was.
  for (const char* reward : {"StandardReward", "PremiumReward"}) {
    for (int tap = 0; tap < 2; ++tap) {
      ann.Tap("PassLevel/" + std::string(reward));
      ann.Wait(1);
      // A reward that opens the item screen covers the pass, so that screen has to be closed
      // before the next tap.
      if (!ann.Shows("VornLayerGetItem")) continue;
      Picture("pass-worn");
      ann.Tap("VornLayerGetItem/OKButton");
    }
    EXPECT_TRUE(ann.Shows("ItemNameOnlyPanel"));
  }
  Picture("pass-claimed");
  ann.TapAt({100, 300});
  EXPECT_FALSE(ann.Shows("ItemNameOnlyPanel"));
  EXPECT_EQ(ann.GetHall().Money.AmountOf(ZarnCurrency::Coin), 50);
  ann.Tap("VornLayerSchoolPass/CloseButton");
  ann.Wait(0.5);
  // After the restart the lobby only has what it saved, so the claims below are the stored ones,
  // each listed once in spite of two taps.
  StartServers();
  EXPECT_THAT(Lobby().Read(1).Pass.FreeClaims, ElementsAre(1));
  EXPECT_THAT(Lobby().Read(1).Pass.PremiumClaims, ElementsAre(1));
}

TEST_F(SchoolPassTest, TheRewardOfAPackageComesOnceByMail) {
  // The comma operator runs Lobby() first, so that the servers' tables are the ones being read.
  const auto package = (Lobby(), peer::RowsOf<data::SchoolPassPackage>().back());
  peer::Give(Lobby().ProfileOf(1), ZarnCurrency::Crystal, package->Price);
  Phone& ann = Enter();
  OpenPass(ann);
  // The second tap finds the button of the last package by its price, which serves as its label.
  for (const std::string& each : {std::string("UpgradeButton"), std::to_string(package->Price)}) {
    ann.Tap(each);
  }
  ASSERT_TRUE(Reads(ann, "BUY_COMPLETED")) << ann.Log;
  for (const char* each : {"VornLayerSchoolPass/CloseButton", "SubMenuButton", "MailboxButton"})
    ann.Tap(each);
  ann.Reach("CollectButton");
  Picture("pass-letter");
  // The purchase itself pays no coins. They come when the letter is collected, and the empty
  // mailbox afterwards shows that there was just one.
  EXPECT_EQ(ann.GetHall().Money.AmountOf(ZarnCurrency::Coin), 0);
  ann.Tap("CollectButton");
  ann.Reach("NoMsg");
  EXPECT_EQ(ann.GetHall().Money.AmountOf(ZarnCurrency::Coin), 200);
}

TEST_F(SchoolPassTest, OpensAtTheFirstRewardThatWaitsOrElseAtTheOwnLevelAndStaysThere) {
  peer::Profile& profile = Lobby().ProfileOf(1);
  // Index 11 is the twelfth row, so the player stands at level 12, while rewards 9 to 12 still
  // wait.
  profile.PassExp = peer::RowsOf<data::SchoolPassDetail>().at(11)->Xp;
  profile.Pass.FreeClaims = {1, 2, 3, 4, 5, 6, 7, 8};
  Phone& ann = Enter();
  // Each visit claims the reward at which the pass opened, so the next visit opens one further. On
  // the last visit nothing waits, and the pass falls back to the own level, 12. That extra tap
  // must not add a claim: 8 + 4 = 12.
  for (const char* level : {"9", "10", "11", "12", "12"}) {
    OpenPass(ann);
    Picture(std::string("pass-at-") + level);
    const std::string number = "Rewards/" + std::string(level);
    const engine::Vector2 place = ann.Reach(number);
    ann.TapAt(place + engine::Vector2(0, -80));
    ann.Wait(1);
    // The number must still be in the same place, so claiming has not scrolled the list.
    EXPECT_EQ(ann.Reach(number), place);
    ann.Tap("VornLayerSchoolPass/CloseButton");
  }
  EXPECT_EQ(Lobby().Read(1).Pass.FreeClaims.size(), 12U);
}

TEST_F(SchoolPassTest, SteadyTapsBuyOneBoostEachAndQuickOnesOneTogether) {
  const int32_t price = FirstPrice<data::SchoolPassBoost>();
  peer::Give(Lobby().ProfileOf(1), ZarnCurrency::Crystal, 100 * price);
  Phone& ann = Enter();
  OpenPass(ann);
  ann.Tap("BoostButton");
  const engine::Vector2 button = ann.Reach("BoostWindow/BuyButton");
  // The usual frame of 0.04 s is too coarse for taps that are 0.05 s apart.
  m_Frame = 0.01;
  for (const double delay : {0.0, 0.1, 0.3}) {
    for (const double interval : {0.05, 0.1, 0.2, 0.3, 0.4, 0.8}) {
      SCOPED_TRACE(engine::Format("a tap every {0} s, {1} s to the lobby", interval, delay));
      const int64_t before = Lobby().Read(1).Crystals;
      Lobby().Make({.Delay = delay});
      for (int tap = 0; tap < 3; ++tap) {
        ann.TapAt(button);
        // Two frames are taken off for the tap itself, so that the interval runs from one tap to
        // the next.
        ann.Wait(interval - 2 * m_Frame);
      }
      // Longer than the slowest answer of 0.3 s, so that every purchase is booked before the
      // crystals are compared.
      ann.Wait(1);
      // Intervals up to 0.3 s merge the three taps into one purchase, and from 0.4 s each tap
      // buys. This makes 4 x 1 + 2 x 3 = 10 boosts per delay and 30 in all, well within the 100
      // that the crystals pay for.
      EXPECT_EQ((before - Lobby().Read(1).Crystals) / price, interval < 0.35 ? 1 : 3);
    }
  }
}

TEST_F(SchoolPassTest, BetweenSeasonsNothingIsSoldAndAPassWithoutLevelsShowsThemLocked) {
  Phone& ann = Enter();
  OpenPass(ann);
  economy::SchoolPass pass;
  pass.SeasonId = 1;
  pass.Level = 99;
  pass.IsOffSeason = true;
  pass.NextSeasonId = 2;
  // The pass is handed straight to the screen, without the lobby. It has a level of 99 but no list
  // of levels, and the progress must then read 0 / 1.
  engine::FindFirst<ui::VornLayerSchoolPass>()->SetSchoolPass(pass);
  Picture("pass-over");
  EXPECT_EQ(Level(ann), "99: 0 / 1");
  EXPECT_EQ(ann.TextOf("SeasonText"), "Season 1 has ended -");
  EXPECT_TRUE(ann.TextOf("DateText").starts_with("The next season starts on 01 "));
  for (const char* button : {"UpgradeButton", "BoostButton"}) {
    EXPECT_FALSE(ann.Find(button)->GetComponent<engine::Button>()->IsInteractable);
  }
  EXPECT_FALSE(ann.Shows("PassLevel/StandardReward/Checkmark"));
}

TEST_F(SchoolPassTest, ALobbyThatRefusesOrIsSilentLeavesNoScreenBusyAndPaysNothingTwice) {
  peer::Give(Lobby().ProfileOf(1), "SchoolPassEXP", 0, 150);
  Phone& ann = Enter();
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  // OpenPass() is no use here, since it waits for a screen that the refusal keeps from opening.
  ann.Tap("SubMenuButton");
  ann.Tap("SchoolPassButton");
  EXPECT_TRUE(Reads(ann, "UNABLE_SCHOOLPASS"));
  Lobby().Make({});
  OpenPass(ann);
  ann.Tap("UpgradeButton");
  ann.Tap("Offer/BuyButton");
  // The player has no crystals, so the lobby's own refusal must appear as a message, and the
  // window must still close afterwards.
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::NotEnough)); }, 5));
  ann.Tap("UpgradeWindow/CloseButton");

  // The reward is paid, but the answer is lost.
  Lobby().Make({.IsSilent = true});
  ann.Tap("PassLevel/StandardReward");
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 11));
  Lobby().Make({});
  // The phone does not know that the first claim succeeded. The repeated tap must bring the
  // claimed mark, while the balance stays at 50 and does not become 100.
  ann.Tap("PassLevel/StandardReward");
  ann.Wait(1);
  EXPECT_TRUE(ann.Shows("PassLevel/StandardReward/Claimed"));
  EXPECT_EQ(Lobby().Read(1).Coins, 50);
}

}  // namespace
}  // namespace hall
