/*
 * Plays through what a player sees in the hall after gaining something: rank and level screens,
 * toasts, the mail dot and a preview of worn goods. A test gets its phone from Enter(), lets the
 * simulated lobby credit, tell or post something, or calls the client's own classes directly, and
 * then reads labels and objects on the phone. Lobby and phone share one process with one current
 * application, and Lobby() switches it to the servers, so client singletons need the phone to be
 * current again. The clock is simulated, so the waits decide which stage of an animation or queue
 * is checked.
 */
#include <regex>

#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Progress.h"
#include "HallTest.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "hall/features/ItemToastFeature.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "ui/common/OpenLayer.h"
#include "ui/hall/toasts/PopUpMessage.h"
#include "ui/wardrobe/VornLayerGetItem.h"

namespace hall {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using UserIds = net::User::MessageId;

constexpr int32_t Chalk = 1101;

class HallRewardsTest : public HallTest {
 protected:
  // Returns the texts of the toasts without colour marks, from bottom to top.
  static std::vector<std::string> Toasts(Phone& phone) {
    phone.Use();
    // The map sorts by height, which gives the order from bottom to top. Two toasts at the same
    // height would be joined into one line.
    std::map<float, std::string> byHeight;
    for (const auto& toast : engine::FindAll<ui::PopUpMessage>()) {
      std::string& line = byHeight[toast->PopUpRect->AnchoredPosition().y];
      for (const auto& label : toast->GetObject().GetComponentsInChildren<engine::Label>()) {
        line +=
            (line.empty() ? "" : " ") + std::regex_replace(label->Text, std::regex("<[^>]*>"), "");
      }
    }
    std::vector<std::string> lines;
    for (const auto& [height, line] : byHeight) lines.push_back(line);
    return lines;
  }
  static net::UserData& Account(Phone& phone) {
    phone.Use();
    return *data::UserCache()->CurrentCharacterFullData()->Data;
  }
  // Returns to the hall after a ranked match of user 1.
  void ComeBackWith(Phone& phone, int32_t exp, int32_t mmr) {
    net::UserEndMatchData result;
    result.UserId = 1;
    result.EarnedExp = exp;
    result.Mmr = mmr;
    // The old controller serves as a sign of life: once it tests as null, the previous hall is
    // gone. Only then is the result credited, so it can't be shown by the hall that is closing. A
    // failed ASSERT here leaves this helper but not the calling test.
    const auto before = phone.Controller();
    ui::OpenLayer(ui::HallLayer);
    ASSERT_TRUE(phone.WaitFor([&] { return !before; }));
    Lobby().Get<peer::Progress>().Credit(result, true);
    phone.AwaitHall();
  }
};

TEST_F(HallRewardsTest, ANewTierComesFirstAndThenTheNewLevelWithWhatItHasBrought) {
  Phone& ann = Enter();
  ann.Wait(1);
  peer::Profile& profile = Lobby().ProfileOf(1);
  // With the placement matches done and tier 4 as the last one announced, 650 points count as a
  // rise and the later 590 as a fall.
  profile.RankMatchCount = peer::Progress::PlacementMatches();
  profile.AnnouncedTier = 4;
  const auto bar = [&] { return engine::RectOf(*ann.Find("RankUpSliderRect")).Width(); };

  ComeBackWith(ann, 550, 650);
  ann.Reach("VornLayerRankedUp/OKButton");
  EXPECT_TRUE(ann.Shows("RiseHeader"));
  EXPECT_EQ(ann.TextOf("VornLayerRankedUp/RankNameText"), "Pen III");
  // Right after a rise the bar is still nearly empty, and it takes some seconds to grow to its
  // final width. After a fall, further down, it starts nearly full instead.
  EXPECT_LT(bar(), 50);
  ann.Wait(5.2);
  // The full bar is 500 wide and the tier spans 199 points, of which 50 are reached, so the width
  // settles at about 125.6.
  EXPECT_NEAR(bar(), 500.0 * 50 / 199, 0.1);
  EXPECT_FALSE(ann.Shows("VornLayerLevelUp"));
  Picture("rewards-rank-up");

  ann.Tap("VornLayerRankedUp/OKButton");
  ann.Reach("CollectBtn");
  ann.Wait(1);
  Picture("rewards-level-up");
  EXPECT_EQ(ann.TextOf("VornLayerLevelUp/LevelText"), "5");
  EXPECT_TRUE(ann.Shows("VornLayerLevelUp/200") && ann.Shows("VornLayerLevelUp/Marbles"));
  // The navigation bar stays hidden until the reward is collected, which keeps the player on the
  // level screen.
  EXPECT_FALSE(ann.Shows("VornLayerNavigationControl"));
  ann.Tap("CollectBtn");
  EXPECT_TRUE(ann.Shows("VornLayerNavigationControl"));
  EXPECT_EQ(ann.TextOf("CoinText"), "200");

  // No experience is earned this time, so closing the rank screen must lead straight back to the
  // hall without a level screen.
  ComeBackWith(ann, 0, 590);
  ann.Reach("VornLayerRankedUp/OKButton");
  EXPECT_TRUE(ann.Shows("FallHeader"));
  EXPECT_GT(bar(), 495);
  Picture("rewards-rank-down");
  ann.Tap("VornLayerRankedUp/OKButton");
  EXPECT_FALSE(ann.Shows("VornLayerLevelUp"));
  EXPECT_TRUE(ann.Shows("VornLayerNavigationControl"));
}

TEST_F(HallRewardsTest, ANewLevelIsKeptForTheHallFromWhichNoMatchCallsAway) {
  Phone& ann = Enter();
  const auto tellOfMatch = [&](bool isFound) {
    net::MatchFoundBroadcast news;
    news.success = isFound;
    Lobby().Tell(1, {peer::Systems::RoomSystem, net::Room::MessageId::FindMatchBroadcast}, news);
    ann.Wait(1);
  };
  // The match is announced before the player returns, so the level screen is held back although
  // the level has already risen. The second call reports that the match failed, and that releases
  // the screen.
  tellOfMatch(true);
  ComeBackWith(ann, 550, 650);
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("VornLayerLevelUp"));
  tellOfMatch(false);
  EXPECT_TRUE(ann.Shows("VornLayerLevelUp"));
}

TEST_F(HallRewardsTest, ALateResultIsThereAtOnceAndTheFirstLunchboxOnlyOnce) {
  constexpr int32_t FirstLunchbox = 3106;
  Phone& ann = Enter();
  // A newcomer who has left a match for another one gets two results.
  net::UserEndMatchData result;
  result.UserId = 1;
  result.EarnedExp = 120;
  result.UserItemList = {peer::DescribeGoods(peer::Goods("Reward", FirstLunchbox)),
                         peer::DescribeGoods(peer::Goods(net::ZarnCurrency::Coin, 40))};
  // Both results carry the same box and 40 coins. The coins add up to 80, but the box must be
  // filed once, with a quantity of 1. One tap on the collect button has to be enough for both
  // results.
  for (int match = 0; match < 2; ++match) Lobby().Get<peer::Progress>().Credit(result, false);
  ann.Tap("VornLayerLevelUp/CollectBtn");
  const auto& boxes = economy::VornInventoryManager::I().BackpackLootBoxList;
  ASSERT_EQ(boxes.Count(), 1);
  EXPECT_EQ(boxes[0]->Quantity, 1);
  EXPECT_EQ(ann.TextOf("CoinText"), std::to_string(Lobby().Read(1).Coins));
  EXPECT_GT(Lobby().Read(1).Coins, 80) << "the new level has brought some";
}

TEST_F(HallRewardsTest, AnOwnLevelBroadcastFilesItsItemsAndShowsOnlyARise) {
  Phone& ann = Enter();
  net::LevelUpAPBroadcast news;
  news.UserId = 1;
  news.UserInventory = engine::New<net::UserInventory>();
  news.UserInventory->BackpackItemList = {
      peer::DescribeGoods(peer::Goods("Item", Chalk, 3)),
      peer::DescribeGoods(peer::Goods(net::ZarnCurrency::Coin, 500))};
  const auto hear = [&](int32_t level, int32_t exp) {
    news.Level = level;
    news.Exp = exp;
    Lobby().Tell(1, {peer::Systems::UserSystem, UserIds::LevelUpBroadcast}, news);
    ann.Wait(1.5);
    EXPECT_EQ(Account(ann).Exp, exp);
  };

  // Starts from a copy of the account's own slots, so that the card slot is the only difference
  // the broadcast brings.
  news.UnlockedSlot = engine::New<net::AccountUnlocked>(*Account(ann).UnlockedSlot);
  news.UnlockedSlot->CardSlot = 3;
  // Level 1 is no rise for a newcomer, so no level screen appears, yet the experience, the slots
  // and the items must still be taken over.
  hear(1, 40);
  EXPECT_FALSE(ann.Shows("VornLayerLevelUp"));
  EXPECT_EQ(Account(ann).UnlockedSlot->CardSlot, 3) << "The level may be known already.";
  EXPECT_THAT(Toasts(ann), ElementsAre("You got Merit Points 500", "You got Chalk Stub x3"));
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList.Count(), 1);
  // The coins in the broadcast are announced by a toast but do not change the balance, since the
  // lobby's account was never credited.
  EXPECT_EQ(ann.TextOf("CoinText"), "0");

  // The screen for level 2 is not closed before level 3 arrives. The count of 2 shows that the
  // cells of the earlier level are replaced and do not pile up.
  for (const int32_t level : {2, 3}) {
    hear(level, 100 * level);
    EXPECT_EQ(ann.TextOf("VornLayerLevelUp/LevelText"), std::to_string(level));
    EXPECT_EQ(ann.Find("VornLayerLevelUp/Content")->ChildCount(), 2);
  }

  // Four more kinds join the chalk and the coins, which makes the six cells counted below.
  for (int32_t id = Chalk + 1; id < Chalk + 5; ++id) {
    news.UserInventory->BackpackItemList.Add(peer::DescribeGoods(peer::Goods("Item", id)));
  }
  hear(4, 400);
  Picture("rewards-level-up-many");
  // Corner 0 gives the left edge and corner 2 the right edge, so the check covers the width only.
  const auto card = engine::RectOf(*ann.Find("VornLayerLevelUp/Card")).WorldCorners();
  ASSERT_EQ(ann.Find("VornLayerLevelUp/Content")->ChildCount(), 6);
  for (engine::Object* cell : ann.Find("VornLayerLevelUp/Content")->Children()) {
    const auto corners = engine::RectOf(*cell).WorldCorners();
    EXPECT_TRUE(corners[0].x > card[0].x && corners[2].x < card[2].x) << "six rewards fit the card";
  }
}

TEST_F(HallRewardsTest, ToastsComeOneByOneAndOnlyTheNewestThreeStay) {
  Phone& ann = Enter();
  net::BridgeItem hat;
  hat.Name = "Hat";
  hat.AssetPath = "ScriptableObject/VirtualCurrency/Ticket";
  // The rarity travels in BattlePoint, and the toast takes the colour of the item's name from it.
  hat.BattlePoint = int32_t(net::ItemRarity::Rare);
  ItemToastFeature& toasts = ann.GetHall().Get<ItemToastFeature>();
  for (const int32_t amount : {1, 2, 3}) toasts.OnShowPopUpMessage(hat, amount, 0);
  // The last argument is a number of days, which the text shows in place of the amount. In the
  // next call, the true flag turns the message into one about expiry.
  toasts.OnShowPopUpMessage(hat, 1, 0, false, 7);
  toasts.OnShowPopUpMessage(hat, 1, 0, true);

  ann.Wait(0.1);
  EXPECT_THAT(Toasts(ann), ElementsAre("You got Hat x1"));
  EXPECT_EQ(ann.TextOf("ItemToast/DescriptionText"), "<color=#2D6FB5>Hat x1</color>");
  ann.Wait(3.4);
  // Five toasts were queued, and by now the first two have made way. The newest is at the bottom,
  // so the list reads backwards in time.
  EXPECT_THAT(Toasts(ann), ElementsAre("Hat has expired", "You got Hat 7 d", "You got Hat x3"));
  Picture("rewards-toasts");
  EXPECT_TRUE(ann.WaitFor([&] { return !ann.Shows("VornLayerPopupMessage"); }, 3));
  EXPECT_THAT(Toasts(ann), IsEmpty());
}

TEST_F(HallRewardsTest, MailLightsTheDotUntilItIsCollectedAndOutlivesTheLobby) {
  const peer::Profile::Letter gift{
      .Gifts = {peer::Goods("Item", Chalk, 2), peer::Goods(net::ZarnCurrency::Coin, 30)}};
  peer::Post(Lobby().ProfileOf(1), gift);
  // Saving and restarting drops whatever was only in memory, so a lit dot proves that the letter
  // was stored.
  Lobby().GetBooks().Save();
  StartServers();
  Phone& ann = Enter();
  const auto dotIs = [&](bool isLit) {
    return ann.WaitFor([&] { return ann.Shows("MoreBadge") == isLit; }, 2);
  };
  EXPECT_TRUE(dotIs(true));

  auto& mail = economy::VornMailboxManager::I();
  int openings = 0;
  mail.OnOpenMailbox.Add(&mail, [&] { ++openings; });
  peer::Post(Lobby().ProfileOf(1), gift);
  // Posting the letter made the servers' application current, so the phone must be selected again
  // before the client's mailbox is called.
  ann.Use();
  // Collects the letter from before the restart together with the new one. The toasts add up equal
  // goods: 2 x 30 coins and 2 x 2 chalk.
  mail.OnReadRequest({1, 2});
  ann.Wait(1.5);
  EXPECT_THAT(Toasts(ann), ElementsAre("You got Merit Points 60", "You got Chalk Stub x4"));
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList[0]->Quantity, 4);
  EXPECT_EQ(ann.TextOf("CoinText"), "60");

  // Of these two requests only one may open the mailbox, which the counter confirms after the
  // answers have come.
  mail.OnGetRequest(false);
  mail.OnGetRequest(true);
  EXPECT_TRUE(ann.Shows("VornLayerLoadingInGame"));
  EXPECT_TRUE(dotIs(false));
  ann.Wait(1);
  EXPECT_EQ(openings, 1);
  EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame"));
  ann.Tap("VornLayerMailbox/CloseButton");

  peer::Post(Lobby().ProfileOf(1), gift);
  EXPECT_TRUE(dotIs(true));
}

TEST_F(HallRewardsTest, ANewPieceOfFashionIsShownOnOneBodyThatGoesWithTheScreen) {
  Phone& ann = Enter();
  engine::Ref<ui::VornLayerGetItem> screen;
  ann.GetHall().Screens.Add("CommunityHall/VornLayerGetItem",
                            framework::Hidden | framework::Blocking, screen);
  // The reference stays empty until the screen has been loaded, so nothing may be called on it
  // earlier.
  ASSERT_TRUE(ann.WaitFor([&] { return bool(screen); }));
  ann.GetHall().Portrait.ShowWith(*screen);
  const auto bodies = [] { return engine::FindAll<battle::VornActorCharacter>().size(); };
  // Counted before the first display, so that bodies already standing in the hall do not matter.
  // Two displays in a row may add just one.
  const auto before = bodies();

  constexpr int32_t Bob = 2304;
  screen->SetDisplay(Bob, 3);
  EXPECT_EQ(screen->Preview()->UserDetail->UserAppearance->HairStyleId(), Bob);
  EXPECT_EQ(screen->Preview()->UserDetail->UserAppearance->HairColorId(), 3);
  constexpr int32_t Hat = 2201;
  screen->SetDisplay(Hat, 3);
  EXPECT_EQ(screen->Preview()->UserDetail->UserAppearance->HeadTopId(), Hat);
  ann.Wait(1);
  Picture("rewards-get-item");
  EXPECT_EQ(bodies(), before + 1);
  ann.Tap("VornLayerGetItem/OKButton");
  EXPECT_EQ(bodies(), before);
}

}  // namespace
}  // namespace hall
