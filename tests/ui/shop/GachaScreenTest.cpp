/*
 * Checks the gacha screen from the pools and their chances to the prices, the roll and the display
 * of what was won. The screen talks to the outside through callbacks, which the fixture turns into
 * short notes, so a test can compare what was asked for and in which order. Answers are handed
 * back by calling the screen's methods directly. The account, its tickets and the spending guard
 * belong to the fixture.
 */
#include <gmock/gmock.h>

#include "../hud/HudScene.h"
#include "economy/AccountGuard.h"
#include "economy/Wallet.h"
#include "economy/gacha/MachinePrizes.h"
#include "engine/text/Format.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/player/UserFullData.h"
#include "ui/shop/gacha/GachaSelected.h"
#include "ui/shop/gacha/VornLayerGacha.h"

namespace ui {
namespace {

using engine::New;
using net::ItemRarity;
using net::ZarnCurrency;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int32_t Wardrobe = 1, Other = 90;
// Only the last one is epic.
constexpr int32_t StrawHat = 2201, Glasses = 2203, Suit = 2205, Propeller = 2214;

class GachaScreenTest : public testing::Test, public HudScene {
 protected:
  GachaScreenTest() {
    Load<data::GachaponContainerPool, data::GachaponPoolData>("en");
    const auto account = New<net::UserFullData>();
    account->Data = New<net::UserData>();
    m_Tickets->CurrencyId = ZarnCurrency::Ticket;
    // The account shares this object with the fixture, so a test sets the balance simply by
    // changing m_Tickets.
    account->Data->Currencies = {m_Tickets};
    data::UserCache()->SetCurrentCharacterFullData(account);
  }
  ~GachaScreenTest() override { EXPECT_THAT(Problems, IsEmpty()); }

  void AddPool(int32_t id, int32_t slot, float percent, const std::vector<int32_t>& prizes) {
    data::GachaponContainerPool pool;
    pool.ContainerId = Other;
    pool.SlotNumber = slot;
    pool.PoolId = id;
    pool.PoolPercent = percent;
    Put(id, pool);
    for (const int32_t prize : prizes) {
      data::GachaponPoolData row;
      row.PoolId = id;
      row.ObjectType = net::ItemGroupType::Equipment;
      row.ObjectId = prize;
      // The counter never restarts, so prizes in different pools get different keys. The first
      // prize of 901 gets 9010 + 90000 = 99010 and its second 99011.
      Put(id * 10 + m_Rows++, row);
    }
  }
  VornLayerGacha& OpenScreen() {
    auto& screen = Open<VornLayerGacha>("CommunityHall/VornLayerGachapon");
    // The callbacks are set before Init and DialogShow, because opening the screen already asks
    // for the first machine's prices.
    screen.OnGachaPoolRequest = [this](int32_t id) { Note("prices of {0}", id); };
    screen.OnGachaRollRequest = [this](const auto& offer) {
      constexpr auto Id = net::Gacha::MessageId::GachaRollRequest;
      if (m_Guard.BeginSpending(Id)) Note("roll {0}", offer->TicketId);
      // The guard is answered at once, so that a later roll is not refused as still pending.
      m_Guard.Answer(Id, [] {});
    };
    screen.OnInsufficientMoney = [this](const auto& offer) { Note("lacks {0}", offer->Amount); };
    screen.Init(m_Money, {{.Id = Wardrobe, .ContainerName = "Wardrobe"},
                          {.Id = Other, .ContainerName = "Other"}});
    screen.DialogShow();
    Play(0.2);
    return screen;
  }
  template <class... Args>
  void Note(const char* what, Args... args) {
    m_Notes.push_back(engine::Format(what, args...));
  }
  // Hands over the notes and leaves the list empty. Each check thus sees what is new since the
  // last one, and a bare call discards what came before.
  std::vector<std::string> Notes() { return std::exchange(m_Notes, {}); }

  static net::UserGacha Offers(int32_t machineId, float guarantee, std::vector<int32_t> prices) {
    net::UserGacha gacha;
    gacha.ContainerId = machineId;
    gacha.GuaranteePercent = guarantee;
    gacha.TicketList = gacha.TicketList.New();
    for (const int32_t price : prices) {
      const auto offer = New<net::UserGachaTicket>();
      // The ticket's id is derived from its price, so an offer of 5 appears in the notes as "roll
      // 105".
      offer->TicketId = 100 + price;
      offer->Currency = ZarnCurrency::Ticket;
      offer->CurrencyType = "VirtualCurrency";
      offer->Amount = price;
      offer->RollAmount = 1;
      gacha.TicketList.Add(offer);
    }
    return gacha;
  }

  engine::Shared<net::Currency> m_Tickets = New<net::Currency>();
  economy::Wallet m_Money;
  std::vector<std::string> m_Notes;
  int32_t m_Rows = 90'000;
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnError;
  // Declared after the two events because members are initialised in the order of their
  // declaration, and the guard is given both.
  economy::AccountGuard m_Guard{m_OnBusy, m_OnError};
};

TEST_F(GachaScreenTest, PoolsThatAreShownTogetherAddUp) {
  AddPool(901, 1, 12.5F, {Suit, StrawHat});
  AddPool(902, 1, 7.5F, {Propeller, Suit});
  AddPool(903, 1, 80, {Glasses, StrawHat});
  AddPool(904, 2, 100, {Propeller});  // ignored, because a capsule has only one slot
  std::vector<std::string> groups;
  for (const auto& [rarity, group] : economy::PrizesOf(Other)) {
    groups.push_back(engine::Format("{0} {1}%:", engine::EnumText(rarity), group.Percent));
    for (const auto& prize : group.Prizes) groups.back() += " " + std::to_string(prize->Id);
  }
  // Pools 901 and 902 are shown as one epic group of 12.5 + 7.5 = 20 percent, with the suit listed
  // once. Pool 903 keeps its 80 percent as common. The straw hat already stands under Epic and is
  // not repeated there.
  EXPECT_THAT(groups, ElementsAre("Common 80%: 2203", "Epic 20%: 2205 2201 2214"));

  auto& screen = OpenScreen();
  // The second entry of the menu is the machine to which AddPool adds its pools.
  Tap(*Find(screen, "Menu").Child(1));
  EXPECT_EQ(TextOf(screen, "GachaPoolUIs/Epic/Head/Rate"), "Chance 20%");
  EXPECT_FALSE(Find(screen, "GachaPoolUIs/Legendary").IsActive());
  EXPECT_EQ(TextOf(screen, "InfoNameText"), "Mascot Suit");
}

TEST_F(GachaScreenTest, EachMachineIsAskedForItsPricesOnce) {
  AddPool(901, 1, 100, {Suit});
  auto& screen = OpenScreen();
  EXPECT_THAT(Notes(), ElementsAre("prices of 1"));
  // The first tap is on the machine already shown and the last repeats the one before, so just one
  // new request may follow.
  for (const int entry : {0, 1, 1}) Tap(*Find(screen, "Menu").Child(std::size_t(entry)));
  EXPECT_THAT(Notes(), ElementsAre("prices of 90"));
  // A late answer for a machine that is no longer shown must not put its tickets on the screen.
  screen.OnGetPoolResponse(Offers(Wardrobe, 50, {5}));
  EXPECT_FALSE(Find(screen, "TicketUIArray/One").IsActive()) << "that machine is gone";
  screen.OnGetPoolResponse(Offers(Other, 50, {5, 10, 15}));
  EXPECT_TRUE(Find(screen, "TicketUIArray/Third").IsActive());
  EXPECT_FALSE(Find(screen, "TicketUIArray/Fourth").IsActive());

  // 99.999 is rounded to 100.00% in the text, but the bar may count as complete only at a real
  // 100. The decision thus has to rest on the number and not on the text.
  for (const auto& [percent, text, isComplete] : {std::tuple(99.999F, "100.00%", false),
                                                  {100.F, "100.00%", true},
                                                  {3.333F, "3.33%", false}}) {
    screen.OnGetPoolResponse(Offers(Other, percent, {}));
    EXPECT_EQ(TextOf(screen, "PercentageText"), text);
    EXPECT_EQ(Find(screen, "CompleteBar").IsActive(), isComplete) << percent;
  }
}

TEST_F(GachaScreenTest, WhoeverHasTheWholePriceOrAFreeRollRolls) {
  auto& screen = OpenScreen();
  Notes();
  // The balances lie at the price, just below it, and at zero with a free roll. The first and last
  // may roll, and the middle one is told what it lacks.
  for (const auto& [balance, freeRolls] : {std::pair(5, 0), {4, 0}, {0, 1}}) {
    const net::UserGacha gacha = Offers(Wardrobe, 0, {5});
    gacha.TicketList[0]->FreeAmount = freeRolls;
    screen.OnGetPoolResponse(gacha);
    EXPECT_EQ(TextOf(screen, "TicketUIArray/One/Lines/PricePanel/PriceText"),
              freeRolls > 0 ? "0" : "5");
    m_Tickets->Amount = balance;
    for (const char* button : {"CancelButton", "ConfirmButton"}) {
      Play(0.1);
      Tap(Find(screen, "TicketUIArray/One"));
      Play(0.4);
      // Each button is tapped twice. Cancelling must leave no note and confirming exactly one, so
      // the six rounds produce three notes.
      for (int tap = 0; tap < 2; ++tap) Tap(Find(screen, "Buttons/" + std::string(button)));
    }
  }
  EXPECT_THAT(Notes(), ElementsAre("roll 105", "lacks 5", "roll 105"));
}

TEST_F(GachaScreenTest, TheRarestPrizeComesLast) {
  constexpr int32_t CapCard = 2102, OwlCard = 2101, Headmaster = 2114, Trophy = 2118, Marbles = 3;
  // Builds a prize as the server would report it. The type decides in which table the id is looked
  // up, so the 3 here means a currency.
  const auto won = [](const char* type, int32_t id, int32_t amount) {
    const auto item = New<net::UserItem>();
    item->ObjectType = type;
    item->ItemId = id;
    item->ReceivedAmount = amount;
    return item;
  };
  auto& screen = OpenScreen();
  screen.OnShowResult = [this](const auto& prize, int32_t amount) {
    Note("{0} x {1}", amount, prize.Name);
  };
  screen.OnFinishShowingResult = [this] { Note("done"); };
  Notes();
  screen.PreviewItem({won("VirtualCurrency", Marbles, 20)}, true);
  // A single prize is shown at once, without any time being played.
  EXPECT_THAT(Notes(), ElementsAre("20 x Marbles", "done"));
  EXPECT_TRUE(Find(screen, "RollAgainTicketUI").IsActive());

  screen.PreviewItem({won("Equipment", Headmaster, 1), won("Equipment", CapCard, 1),
                      won("Equipment", Trophy, 1), won("Equipment", OwlCard, 1)},
                     false);
  Play(0.7);
  // After 0.7 seconds one prize has appeared. By 2.4 seconds the other three and the final note
  // have followed.
  EXPECT_THAT(Notes(), ElementsAre("1 x Headmaster Card")) << "one every half a second";
  Play(1.7);
  // The trophy was third in the answer and moves to the end as the rarest. The others keep the
  // order in which they came.
  EXPECT_THAT(Notes(), ElementsAre("1 x Cap Card", "1 x Owl Card", "1 x Trophy Card", "done"));
  EXPECT_FALSE(Find(screen, "RollAgain10TicketUI").IsActive());
}

}  // namespace
}  // namespace ui
