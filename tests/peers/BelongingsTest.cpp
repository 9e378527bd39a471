/*
 * Checks what an account owns after goods are given to it and taken from it. Give returns one gain
 * for each thing that changed, and the tests compare these gains with the profile and with the
 * inventories that the client would be shown. Take and TakeThing refuse by throwing, which
 * StatusOf turns into a number. The goods are rows of the game's tables, so the tests depend on
 * the contents of those tables.
 */
#include "../../peers/lobby/Belongings.h"

#include <gmock/gmock.h>

#include "../../peers/GameServers.h"
#include "../../peers/lobby/Describe.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Tables.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Time.h"

namespace peer {
namespace {

using net::InventoryType;
using net::ZarnCurrency;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr int32_t Chalk = 1101;  // a material
constexpr int32_t PackTicket = 202;
constexpr int32_t Card = 2101;
constexpr int32_t StrawHat = 2201;
constexpr int32_t CardPack = 3105;
constexpr int32_t WelcomePack = 3104;  // opens automatically
constexpr int32_t ThreeTickets = 3532;

class BelongingsTest : public testing::Test {
 protected:
  // Returns the items of one inventory as pairs of row and amount.
  std::vector<std::pair<int32_t, int32_t>> Shown(InventoryType type) {
    std::vector<std::pair<int32_t, int32_t>> things;
    const auto inventory = DescribeInventory(m_Ann, type);
    for (const auto& thing : inventory->BackpackItemList) {
      things.emplace_back(thing->ItemId, thing->Amount);
    }
    return things;
  }
  // The member pointer selects the field to collect, so one helper serves ids, total amounts and
  // received amounts.
  static std::vector<int32_t> Amounts(const Gains& gains, int32_t net::UserItem::*amount) {
    std::vector<int32_t> amounts;
    for (const auto& gain : gains) amounts.push_back((*gain).*amount);
    return amounts;
  }
  // Gives each row of a table to a new account that accepts it.
  template <class Row>
  static void ExpectToShowWhatItAccepts(const std::string& kind) {
    for (const auto& row : RowsOf<Row>()) {
      if (!HasGoods(kind, row->Id)) continue;
      // Each row gets a fresh account, so neither a full inventory nor something already owned can
      // change the result.
      Profile bob = NewProfile(3);
      for (const auto& gain : Give(bob, kind, row->Id)) {
        const Profile::Item* thing = FindThing(bob, gain->Id);
        // Currency is a balance and not a thing in the profile, so it is exempt from the search.
        EXPECT_TRUE(gain->ObjectType == "Currency" || (thing && InventoryOf(bob, *thing)))
            << kind << " " << row->Id << " brings " << gain->ObjectType << " " << gain->ItemId;
      }
    }
  }
  // Returns 0 if the call is not refused. Exceptions other than Refusal pass through and fail the
  // test.
  template <class Call>
  static int32_t StatusOf(Call call) {
    try {
      call();
    } catch (const Refusal& refusal) {
      return refusal.Status;
    }
    return 0;
  }

  GameServers m_Servers;
  engine::Application::Scope m_Scope{m_Servers.Application()};
  Profile m_Ann = NewProfile(2);
};

TEST_F(BelongingsTest, StacksGrowWhileEachCardAndHatStandsForItself) {
  Give(m_Ann, "Item", Chalk, 5);
  const Gains chalk = Give(m_Ann, "Item", Chalk, 3);
  // For a stack, Amount is the new total, 5 + 3 = 8, and ReceivedAmount is what was added.
  EXPECT_THAT(Amounts(chalk, &net::UserItem::Amount), ElementsAre(8));
  EXPECT_THAT(Amounts(chalk, &net::UserItem::ReceivedAmount), ElementsAre(3));
  Profile bob = NewProfile(3);
  EXPECT_NE(Give(bob, "Item", Chalk)[0]->Id, chalk[0]->Id) << "both may play on one phone";
  Give(m_Ann, ZarnCurrency::Coin, 40);
  // For currency, Amount is only what was added, 2, and not the balance of 42.
  EXPECT_THAT(Amounts(Give(m_Ann, ZarnCurrency::Coin, 2), &net::UserItem::Amount), ElementsAre(2));
  EXPECT_EQ(m_Ann.Coins, 42);

  const Gains cards = Give(m_Ann, "Equipment", Card, 2);
  ASSERT_EQ(cards.Count(), 2);
  EXPECT_NE(cards[0]->Id, cards[1]->Id);
  const int32_t last = cards[1]->Id;
  // The newest thing is removed before the next one is given, so an id derived from the highest
  // one still present would be used again here.
  TakeThing(m_Ann, last);
  EXPECT_GT(Give(m_Ann, "Equipment", StrawHat)[0]->Id, last) << "an id is never used twice";
  Give(m_Ann, "Item", PackTicket);
  Give(m_Ann, "Reward", CardPack);

  EXPECT_THAT(Shown(InventoryType::Material), ElementsAre(std::pair(Chalk, 8)));
  EXPECT_THAT(Shown(InventoryType::Card), ElementsAre(std::pair(Card, 1)));
  EXPECT_THAT(Shown(InventoryType::Fashion), ElementsAre(std::pair(StrawHat, 1)));
  EXPECT_THAT(Shown(InventoryType::LootBox),
              ElementsAre(std::pair(PackTicket, 1), std::pair(CardPack, 1)));
}

TEST_F(BelongingsTest, WhatOpensByItselfBringsAllOfItsContents) {
  const Gains pack = Give(m_Ann, "Reward", WelcomePack);
  // Three tickets given twice arrive as a single gain of 6, not as two gains of 3.
  EXPECT_THAT(Amounts(pack, &net::UserItem::ItemId), ElementsAre(2, 2217, PackTicket));
  EXPECT_THAT(Amounts(Give(m_Ann, "Reward", ThreeTickets, 2), &net::UserItem::Amount),
              ElementsAre(6));
  EXPECT_EQ(m_Ann.Coins, 500);
  EXPECT_EQ(m_Ann.Tickets, 6);
}

TEST_F(BelongingsTest, NothingIsAcceptedThatNoInventoryShows) {
  ExpectToShowWhatItAccepts<data::Equipment>("Equipment");
  ExpectToShowWhatItAccepts<data::Item>("Item");
  ExpectToShowWhatItAccepts<data::Reward>("Reward");
  ExpectToShowWhatItAccepts<data::ObjectColor>("ObjectColor");
  ExpectToShowWhatItAccepts<data::Package>("Package");
}

TEST_F(BelongingsTest, ALookIsASkinInItsColourThatNobodyOwnsTwice) {
  constexpr int32_t GreenFreshman = 24;  // a row of ObjectColor
  // The size is compared with the one before, because a new account may already have looks of its
  // own.
  const auto before = Shown(InventoryType::Appearance).size();
  const int32_t uid = Give(m_Ann, "ObjectColor", GreenFreshman)[0]->Id;
  EXPECT_EQ(FindThing(m_Ann, uid)->ColorId, 8);
  EXPECT_EQ(Give(m_Ann, "ObjectColor", GreenFreshman)[0]->Id, uid);
  EXPECT_THAT(Shown(InventoryType::Appearance), SizeIs(before + 1));
}

TEST_F(BelongingsTest, RentingAgainProlongsTheRental) {
  constexpr int32_t Day = 24 * 3600;
  const auto now = int32_t(engine::Time::UnixSeconds());
  Profile::Item hat = Goods("Equipment", StrawHat);
  hat.ExpireDate = now + Day;
  const int32_t uid = Give(m_Ann, hat)[0]->Id;
  const auto longer = Give(m_Ann, hat)[0];
  EXPECT_EQ(longer->Id, uid);
  // The second rental adds its remaining day to the first: now + 1 day becomes now + 2 days, under
  // the same id.
  EXPECT_EQ(longer->ExpireDate, now + 2 * Day);
  hat.ExpireDate = now - Day;
  // A rental that is already over adds nothing, and it does not shorten the running one either.
  EXPECT_EQ(Give(m_Ann, hat)[0]->ExpireDate, now + 2 * Day) << "it has ended in the mailbox";
  // The rented hat is there, but it cannot be used as payment.
  EXPECT_EQ(StatusOf([&] { Take(m_Ann, "Equipment", StrawHat); }), Refusal::NotEnough);
}

TEST_F(BelongingsTest, NothingIsTakenThatIsNotThereOrIsWorn) {
  Give(m_Ann, ZarnCurrency::Crystal, 10);
  Give(m_Ann, "Item", Chalk, 3);
  const int32_t worn = Give(m_Ann, "Equipment", Card, 2)[0]->Id;
  // Of the two cards one is now worn, so only the other can be taken: asking for both is refused,
  // and so is asking for the worn one by its id.
  m_Ann.Loadouts[0].CardUids = {worn};
  EXPECT_EQ(StatusOf([&] { Take(m_Ann, ZarnCurrency::Crystal, 11); }), Refusal::NotEnough);
  EXPECT_EQ(StatusOf([&] { Take(m_Ann, ZarnCurrency::Crystal, -5); }), Refusal::BadAmount);
  EXPECT_EQ(StatusOf([&] { Take(m_Ann, "Item", Chalk, 4); }), Refusal::NotEnough);
  EXPECT_EQ(StatusOf([&] { Take(m_Ann, "Equipment", Card, 2); }), Refusal::NotEnough);
  EXPECT_EQ(StatusOf([&] { TakeThing(m_Ann, worn); }), Refusal::NotEnough);

  // Taking the full amounts succeeds, which shows that the refused calls above took nothing, not
  // even a part.
  Take(m_Ann, ZarnCurrency::Crystal, 10);
  Take(m_Ann, "Item", Chalk, 3);
  Take(m_Ann, "Equipment", Card);
  EXPECT_EQ(m_Ann.Crystals, 0);
  EXPECT_THAT(Shown(InventoryType::Material), IsEmpty());
  EXPECT_THAT(Shown(InventoryType::Card), IsEmpty());
  // The worn card is listed under Equipment instead of Card.
  EXPECT_THAT(Shown(InventoryType::Equipment), ElementsAre(std::pair(Card, 1)));
}

TEST_F(BelongingsTest, WhatDoesNotFitIntoTheInventoryGoesIntoOneLetter) {
  const Gains hats = Give(m_Ann, "Equipment", StrawHat, InventoryCapacity + 3);
  EXPECT_THAT(Shown(InventoryType::Fashion), SizeIs(InventoryCapacity));
  // The last gain stands for the 3 hats beyond the capacity: none of them is in the inventory, so
  // Amount is 0, and they share one gift in one letter.
  EXPECT_EQ(hats[hats.Count() - 1]->Amount, 0);
  EXPECT_EQ(hats[hats.Count() - 1]->ReceivedAmount, 3);
  ASSERT_THAT(m_Ann.Letters, SizeIs(1));
  EXPECT_EQ(m_Ann.Letters[0].Gifts.at(0).Amount, 3);
}

}  // namespace
}  // namespace peer
