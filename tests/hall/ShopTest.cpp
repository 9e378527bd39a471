/*
 * Plays purchases through the shop's screens and compares three things: what the phone shows, what
 * it holds in its wallet and bag, and what the lobby has in its books. Tests prepare a player's
 * profile before the phone signs in, buy by tapping, and then read both sides. Lobby and phones
 * have separate design tables and state, and the code works on whichever was chosen last, by
 * Lobby() or by Use(), so that choice has to come before a lookup. Besides plain purchases the
 * tests cover rentals, gifts, packs, crafting, missing money, full bags, limited offers, and
 * answers that are late, lost or refused.
 */
#include "../../peers/Clock.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Catalogue.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Tables.h"
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/ServerTime.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "economy/shop/PackOdds.h"
#include "economy/shop/ShopCatalogue.h"
#include "engine/device/Window.h"
#include "engine/text/Strings.h"
#include "hall/features/BackpackFeature.h"
#include "hall/features/ShopFeature.h"
#include "ui/shop/DovelShopItemUI.h"

namespace hall {
namespace {

using net::ZarnCurrency;
using testing::ElementsAre;
using testing::IsEmpty;
using Balances = std::vector<int32_t>;  // coins, crystals, tickets

const std::string Shop = "VornLayerDovelShop";
const std::string Confirm = Shop + "/ConfirmButton";
const std::string Missing = "VornLayerInsufficientMoneyPopup";

// Its price in the item table is the number of tickets that a pack of cards costs. A pack that is
// kept lies in the bag under this id too.
constexpr int32_t CardPackTicket = 202;

// Offers the tests their starting balances, fixed prices and ways to read both sides. The bare
// calls of Lobby() in here are not idle: they make the lobby's tables current for the peer
// functions that follow, as Use() does for a phone.
class ShopTest : public HallTest {
 protected:
  // Signs in a new player with these balances.
  Phone& EnterWith(int32_t coins, int32_t crystals, int32_t tickets) {
    // The next phone gets the number of phones plus one as its user id, so the first belongs to
    // user 1. The profile has to be filled before Enter, which loads it at the sign-in.
    peer::Profile& profile = Lobby().ProfileOf(int32_t(m_Phones.size()) + 1);
    profile.Coins = coins;
    profile.Crystals = crystals;
    profile.Tickets = tickets;
    return Enter();
  }
  // Fixes the price of an item or a package, whatever the design tables say.
  template <class Row>
  void SetPrice(int32_t id, int32_t price) {
    // Changes the price in the lobby and on the phones that exist by now, since a phone with
    // another price would show or send the wrong one. Call it after EnterWith; a phone that is
    // added later is not reached. The id must exist in the table, as the row is not checked.
    Lobby();
    peer::FindRow<Row>(id)->Price = price;
    for (Phone& phone : m_Phones) {
      phone.Use();
      data::FindRow<Row>(id)->Price = price;
    }
  }
  static void Open(Phone& phone, const std::string& tab) {
    // Works from the hall as well as from the open shop, where it just changes the tab. The pause
    // gives the new page time to settle before the next tap.
    if (!phone.Shows(Shop)) {
      if (!phone.CanTap("ShopButton")) phone.Tap("SubMenuButton");
      phone.Tap("ShopButton");
    }
    phone.Tap(Shop + "/Toggles/" + tab);
    phone.Wait(0.6);
  }
  static void Close(Phone& phone) { phone.Tap(Shop + "/CloseButton"); }

  // Returns the balances that the phone shows, after comparing them with the lobby's.
  Balances MoneyOf(Phone& phone, int32_t userId) {
    const peer::Profile& profile = Lobby().Read(userId);
    const Balances kept{profile.Coins, profile.Crystals, profile.Tickets};
    phone.Use();
    for (const auto currency : {ZarnCurrency::Coin, ZarnCurrency::Crystal, ZarnCurrency::Ticket}) {
      // Turns a currency into its place in Balances. Coin, Crystal and Ticket have to be 2, 3 and
      // 4 for this, which gives the places 0, 1 and 2.
      EXPECT_EQ(phone.GetHall().Money.AmountOf(currency), kept[std::size_t(currency) - 2]);
    }
    return kept;
  }
  // Finds a piece by the name that the phone shows. The first match counts, and an unknown name
  // gives 0. Afterwards the lobby is current, so a caller that needs the phone's state has to
  // choose the phone again.
  int32_t IdOf(const std::string& name) {
    Lobby();
    for (const auto& row : peer::RowsOf<data::Equipment>()) {
      if (row->Name == name) return row->Id;
    }
    return 0;
  }
  // Returns this week's price.
  int32_t PriceOf(int32_t equipmentId) {
    // Needs a piece that is sold for good: the pointer is dereferenced unchecked, and it is null
    // for one without such a price.
    Lobby();
    return peer::PriceToPay(*peer::FindLastingPrice(equipmentId));
  }
  // Cards have their rows in the equipment table, other contents of a pack in the item table.
  // Looking in the wrong one would find no row or a different thing.
  static net::ItemRarity RarityOf(const peer::Profile::Item& thing) {
    return thing.ObjectType == "Card" ? peer::FindRow<data::Equipment>(thing.ItemId)->Rarity
                                      : peer::FindRow<data::Item>(thing.ItemId)->Rarity;
  }
  // Returns whether the visible list of fashion shows a price for this piece.
  static bool IsOffered(Phone& phone, int32_t itemId) {
    phone.Use();
    const auto cells = engine::FindAll<ui::DovelShopItemUI>();
    const auto cell = std::ranges::find_if(
        cells, [itemId](const auto& each) { return each->Product()->ItemId == itemId; });
    // Throws instead of returning false, because a piece that is missing from the list would
    // otherwise pass for one that is listed without a price.
    if (cell == cells.end()) throw std::logic_error("the list has no such piece");
    return (*cell)->GetObject().Find("PricePanel")->IsActive();
  }
  // Reads what the character wears according to its appearance. IsHatDrawn asks the model instead,
  // and the two differ while a hat is merely tried on.
  static int32_t HatOf(Phone& phone) {
    phone.Use();
    return battle::LocalCharacter()->UserDetail->UserAppearance->HeadTopId();
  }
  static bool IsHatDrawn(Phone& phone) {
    phone.Use();
    return bool(battle::LocalCharacter()->Equip().GetEquipItem("C_Head_Skt"));
  }
  // Lists the bag only. A piece that is worn or waits in the mailbox is not in it.
  static std::vector<int32_t> Fashion(Phone& phone) {
    phone.Use();
    std::vector<int32_t> ids;
    for (const auto& slot : economy::VornInventoryManager::I().BackpackFashionList) {
      ids.push_back(slot->ItemId);
    }
    return ids;
  }
};

TEST_F(ShopTest, FashionIsTriedOnAndBoughtForGoodAtThePriceThatIsShown) {
  Phone& ann = EnterWith(9000, 100, 0);
  Open(ann, "Fashion");
  ann.Tap("FashionPage/Piece");
  ann.Wait(0.5);
  Picture("shop-hat");
  EXPECT_TRUE(IsHatDrawn(ann));
  const int32_t hat = IdOf(ann.TextOf("FashionPage/InfoName"));
  EXPECT_EQ(ann.TextOf("FashionPage/InfoPrice"), engine::Format("{0:n0}", PriceOf(hat)));
  ann.Tap("FashionPage/BuyButton");
  ann.Wait(0.5);
  Picture("shop-confirm");
  // The place is remembered, so that the second tap lands there even if the button has gone after
  // the first. The balance below allows for one price, so a double tap must not buy twice.
  const auto yes = ann.Reach(Confirm);
  for (int tap = 0; tap < 2; ++tap) ann.TapAt(yes);
  ASSERT_TRUE(Reads(ann, "PURCHASED_SUCCESS")) << ann.Log;
  Picture("shop-bought");
  EXPECT_TRUE(Reads(ann, "GOT_IT", 0));
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(9000 - PriceOf(hat), 100, 0));
  EXPECT_THAT(Fashion(ann), ElementsAre(hat));

  ann.Tap("VornLayerFashionPreview/CloseButton");
  EXPECT_FALSE(IsHatDrawn(ann)) << "nothing is selected";
  ann.Tap("FashionPage/Piece");
  ann.Reach("FashionPage/SendShopMailButton");
  Picture("shop-owned");
  EXPECT_FALSE(ann.Shows("FashionPage/BuyButton")) << "it could only be a gift";
  Close(ann);
  ann.Wait(1);
  // The model and the appearance are separate: leaving the shop must not turn the trial into a
  // worn hat, even though the player now owns it.
  EXPECT_EQ(HatOf(ann), 0) << "trying on is not wearing";
  EXPECT_THAT(Fashion(ann), ElementsAre(hat));
}

TEST_F(ShopTest, WhoHasTheReducedPriceBuysAndRentsAndIsToldOfAFullBag) {
  // Fills the bag to its capacity before the sign-in, so that whatever is bought has to go to the
  // mailbox.
  peer::Give(Lobby().ProfileOf(1), "Equipment", IdOf("Cat Ears"), peer::InventoryCapacity);
  Phone& ann = Enter();
  // Gives the player an exact sum on both sides. The lobby decides on the purchase, but the phone
  // checks its own wallet too and would otherwise refuse or show an old balance.
  const auto own = [&](int32_t coins) {
    Lobby().ProfileOf(1).Coins = coins;
    ann.Use();
    net::Currency money;
    money.CurrencyId = ZarnCurrency::Coin;
    money.Amount = coins;
    ann.GetHall().Money.UpdateMoney(money);
  };
  Lobby();
  // Not every piece has a lasting price, so the pointer is tested before the discount is read.
  const auto isOnSale = [](const auto& row) {
    const auto price = peer::FindLastingPrice(row->Id);
    return price && price->DiscountPercent > 0;
  };
  // Needs at least one reduced piece in the tables, since the result of the search is dereferenced
  // at once.
  const auto onSale = *std::ranges::find_if(peer::RowsOf<data::Equipment>(), isOnSale);
  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/" + engine::EnumText(onSale->SubType));
  ann.Tap("FashionPage/Piece");
  const int32_t piece = IdOf(ann.TextOf("FashionPage/InfoName"));
  // The search above only led to a category. The piece that was tapped is the first one there, so
  // its own discount has to be confirmed.
  ASSERT_GT(peer::FindLastingPrice(piece)->DiscountPercent, 0);
  // The player has precisely the reduced price. If the phone or the lobby asked for the full one,
  // the purchase would fail, and a balance of 0 afterwards proves what was charged.
  own(PriceOf(piece));
  ann.Tap("FashionPage/BuyButton");
  ann.Tap(Confirm);
  const std::string told = data::LocalizeSystem::Get("PURCHASED_SUCCESS") + "\n" +
                           data::LocalizeSystem::Get("SEND_ITEM_TO_MAILBOX");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows(told); }, 5)) << ann.Log;
  Picture("shop-full-bag");
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(0, 0, 0));
  ann.Tap("VornLayerFashionPreview/CloseButton");
  Picture("shop-mailed");
  EXPECT_FALSE(IsOffered(ann, piece)) << "it waits in the mailbox";
  ann.Tap("FashionPage/Piece");
  ann.Reach("FashionPage/SendShopMailButton");
  EXPECT_FALSE(ann.Shows("FashionPage/BuyButton"));

  Open(ann, "Rental");
  ann.Tap("RentalPage/RentalPiece");
  ann.Tap("RentalBtn");
  ann.Tap("7");
  // The total is shown with separators, which std::stoi would stop at: "1,200" would become 1.
  // Without the commas it reads 1200.
  own(std::stoi(engine::Replace(ann.TextOf("RTotalCostText"), ",", "")));
  ann.Tap("RentalPopup/RentButton");
  const economy::Wallet& money = ann.GetHall().Money;
  EXPECT_TRUE(ann.WaitFor([&] { return money.AmountOf(ZarnCurrency::Coin) == 0; }, 5)) << ann.Log;
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(0, 0, 0));
}

TEST_F(ShopTest, TheWelcomeMoneyIsEnoughForTheCheapestProductOnEveryPage) {
  Lobby().Get<peer::Mailbox>().WelcomesNewcomers = true;
  Phone& ann = Enter();
  std::map<ZarnCurrency, int32_t> money;
  // The gifts of the first letter are currencies here, so the id of an item is read as the kind of
  // money.
  for (const auto& gift : Lobby().Read(1).Letters.at(0).Gifts) {
    money[ZarnCurrency(gift.ItemId)] = gift.Amount;
  }
  const auto offers = peer::ListOffers({});
  // The offers are made with the lobby's tables and sorted into pages with the phone's, hence the
  // change in between.
  ann.Use();
  for (const auto& [tab, products] : economy::ListProducts(offers)) {
    // Pieces for rent are compared by their first rental price, others by their price for good. A
    // product without a price counts as the most expensive, so that it is not picked as the
    // cheapest.
    const auto price = [](const auto& product) {
      const auto& rentals = product->RentalPriceList;
      const auto& each = rentals.empty() ? product->ItemPrice : rentals.front();
      return each ? each->Price : std::numeric_limits<int32_t>::max();
    };
    const auto cheapest = std::ranges::min(products, {}, price);
    const auto& rentals = cheapest->RentalPriceList;
    const auto& cost = rentals.empty() ? cheapest->ItemPrice : rentals.front();
    // The price is taken off the remaining money, so pages that share a currency draw on the same
    // sum. The welcome gift must cover all the cheapest products together, not merely each one
    // alone.
    EXPECT_GE(money[cost->CurrencyId] -= cost->Price, 0) << engine::EnumText(tab);
  }
}

TEST_F(ShopTest, EachPriceIsAProductAndAllRentalsOfAPieceAreOne) {
  constexpr int32_t StrawHat = 2201, KiteTail = 2208, Recipe = 3, Coins = 4001,
                    NewStudentSet = 4011;
  using data::ZarnTabShop;
  using net::MetadataType;
  // Builds one entry of the lobby's answer with a price per duration, where 0 hours means for
  // good. The prices are numbered 1, 2, 3 by position, so a product reveals which of them it was
  // made from.
  const auto entry = [](MetadataType type, int32_t itemId, std::initializer_list<int32_t> hours) {
    const auto record = engine::New<net::DovelShopData>();
    record->ItemId = itemId;
    record->ItemType = engine::EnumText(type);
    record->Prices = record->Prices.New();
    for (const int32_t duration : hours) {
      const auto price = engine::New<net::ItemPrice>();
      price->Price = record->Prices.Count() + 1;
      price->Duration = duration;
      record->Prices.Add(price);
    }
    return record;
  };
  Enter();
  // The list holds an empty entry and an id that no table knows; neither may stop the others from
  // being listed. The straw hat has two prices for good and two rentals.
  const economy::ShopEntries entries = {entry(MetadataType::Equipment, StrawHat, {0, 0, 72, 24}),
                                        nullptr,
                                        entry(MetadataType::Equipment, KiteTail, {0}),
                                        entry(MetadataType::Equipment, 9999, {0}),
                                        entry(MetadataType::Package, NewStudentSet, {0, 0}),
                                        entry(MetadataType::Package, Coins, {0, 0})};
  // Sorts the entries anew at each call, so a change of the configuration between two calls takes
  // effect. A product without a price for good is listed with 0.
  const auto list = [&](ZarnTabShop tab) {
    std::vector<std::pair<int32_t, int32_t>> offers;  // items with their prices
    const economy::Products products = economy::ListProducts(entries)[tab];
    for (const auto& product : products) {
      offers.emplace_back(product->ItemId, product->ItemPrice ? product->ItemPrice->Price : 0);
    }
    return offers;
  };
  using testing::Pair;
  const auto fashion = list(ZarnTabShop::Fashion);
  // Makes sure that three elements can be compared. Further products follow the sold ones, as
  // pieces that can be crafted are listed as well.
  ASSERT_GT(fashion.size(), 3U);
  EXPECT_THAT(std::vector(fashion.begin(), fashion.begin() + 3),
              ElementsAre(Pair(StrawHat, 1), Pair(StrawHat, 2), Pair(KiteTail, 1)));
  // The kite tail can be bought and crafted. It must be one product that carries its recipe, not a
  // second one at price 0.
  EXPECT_EQ(std::ranges::count(fashion, std::pair(KiteTail, 0)), 0) << "a recipe of what is sold";
  EXPECT_EQ(economy::ListProducts(entries)[ZarnTabShop::Fashion][2]->AlchemyMain->Id, Recipe);
  // The rentals of 72 and 24 hours share one product. It has no price for good, hence the 0.
  EXPECT_THAT(list(ZarnTabShop::Rental), ElementsAre(Pair(StrawHat, 0)));
  EXPECT_THAT(list(ZarnTabShop::Promotion),
              ElementsAre(Pair(NewStudentSet, 1), Pair(NewStudentSet, 1)));
  EXPECT_THAT(list(ZarnTabShop::Currency), ElementsAre(Pair(Coins, 1), Pair(Coins, 2)));
  data::GameConfigModel::I().IsCurrencyShopEnabled = false;
  EXPECT_THAT(list(ZarnTabShop::Currency), IsEmpty());
}

TEST_F(ShopTest, AnOfferThatIsLimitedToOneDisappearsAfterThePurchase) {
  constexpr int32_t NewStudentSet = 4011, VipWeek = 4013;
  // The crystals cover precisely the two packages: 40 + 50 = 90. The 500 coins at the end come out
  // of the packages, as the player starts with none.
  Phone& ann = EnterWith(0, 90, 0);
  SetPrice<data::Package>(NewStudentSet, 40);
  SetPrice<data::Package>(VipWeek, 50);
  Open(ann, "Promotion");
  for (const char* offer : {"New Student Set", "VIP Week"}) {
    ann.Tap(offer);
    ann.Tap(Confirm);
    ASSERT_TRUE(ann.WaitFor([&] { return !ann.Shows(Confirm); }, 5));
  }
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(500, 0, 0));
  EXPECT_EQ(Fashion(ann).size(), 1U);
  EXPECT_TRUE(ann.GetHall().Lobby.Response()->FullData->Data->IsVip);
  // Both were bought, but the limit of one applies to the student set; the VIP week stays on
  // offer.
  EXPECT_FALSE(ann.Shows("New Student Set"));
  EXPECT_TRUE(ann.Shows("VIP Week"));
}

TEST_F(ShopTest, APackageOfClothesIsOwnedWhenAllItsContentsAre) {
  constexpr int32_t PartyHat = 2202, BubbleGum = 2204, BirthdaySet = 4021;
  peer::Give(Lobby().ProfileOf(1), "Equipment", PartyHat);
  Phone& ann = EnterWith(1000, 0, 0);
  SetPrice<data::Package>(BirthdaySet, 700);
  Open(ann, "Fashion");
  // Selects a hat, looks at the set and cancels, then returns to the hats. The buttons for the
  // selection must have gone, or they would still act on the set.
  for (const char* each : {"HeaderToggles/UpperHead", "FashionPage/Piece", "HeaderToggles/Costume",
                           "Birthday Set", "CancelButton", "HeaderToggles/UpperHead"}) {
    ann.Tap(each);
  }
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("FashionPage/GroupSelect")) << "its buttons would mean the set";
  ann.Tap("HeaderToggles/Costume");
  Picture("shop-costumes");
  ann.Tap("Birthday Set");
  ann.Tap(Confirm);
  ASSERT_TRUE(Reads(ann, "PURCHASED_SUCCESS")) << ann.Log;
  ann.Wait(0.5);
  Picture("shop-costume-bought");
  EXPECT_THAT(Fashion(ann), testing::IsSupersetOf({PartyHat, BubbleGum}));
  ann.Tap("VornLayerFashionPreview/CloseButton");
  EXPECT_TRUE(Reads(ann, "GOT_IT", 0));
  Picture("shop-costume-owned");
  ann.Tap("Birthday Set");
  EXPECT_FALSE(ann.Shows(Confirm));
  ann.Tap("VornLayerFashionPreview/CloseButton");

  Lobby();
  const auto offers = peer::ListOffers({});
  ann.Use();
  // The page is copied out of the temporary map, which keeps the iterator below valid until the
  // end of the test.
  const auto fashion = economy::ListProducts(offers).at(data::ZarnTabShop::Fashion);
  const auto set = std::ranges::find(fashion, BirthdaySet, &economy::BaseShopItem::ItemId);
  // Goes past the screen, which no longer offers the set, to see that the lobby refuses it as
  // well. The 300 coins left from 1000 - 700 stay untouched.
  ann.GetHall().Get<ShopFeature>().Client().PurchaseItem(**set, economy::ZarnShopPage::DovelShop);
  const std::string& refusal = data::ErrorMessageSystem::I().Get(peer::Refusal::OwnedAlready);
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows(refusal); }, 5));
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(300, 0, 0));

  // Nobody has the money in a set for good.
  const auto money = engine::New<data::PackageDetail>();
  money->PackageObject = data::PackageObject::VirtualCurrency;
  money->PackageKeyValue = int32_t(ZarnCurrency::Crystal);
  money->Amount = 5;
  // Extends the set on the phone, and further down on the lobby too: the first decides whether the
  // phone counts it as owned, the second whether the lobby sells it. With both changed, 700 coins
  // buy the clothes again together with 5 crystals.
  data::FindRow<data::Package>(BirthdaySet)->PackageDetails.Add(money);
  EXPECT_FALSE(economy::IsOwned(**set));
  Lobby().ProfileOf(1).Coins = 700;
  peer::FindRow<data::Package>(BirthdaySet)->PackageDetails.Add(money);
  ann.Use();
  ann.GetHall().Get<ShopFeature>().Client().PurchaseItem(**set, economy::ZarnShopPage::DovelShop);
  ann.Wait(1);
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(0, 5, 0));
}

TEST_F(ShopTest, EveryTabHasSomething) {
  Phone& ann = EnterWith(5000, 200, 30);
  // The configured tab is empty, so the shop has to open on the promotions instead of an empty
  // page.
  data::GameConfigModel::I().DefaultShopTab = data::ZarnTabShop::Snacks;  // it has no products
  ann.Tap("ShopButton");
  ann.Reach("PromotionPage/List");
  for (const char* tab : {"Promotion", "Fashion", "Cards", "Materials", "Currency", "Rental"}) {
    Open(ann, tab);
    Picture(std::string("shop-") + tab);
    EXPECT_FALSE(ann.Shows(Shop + "/EmptyHint")) << tab;
    EXPECT_FALSE(ann.Shows(Shop + "/Toggles/" + tab + "/Lock"));
  }
}

TEST_F(ShopTest, AnAdStandsBelowTheOffers) {
  // Two sources without any fields come before the one for the shop. The phone has to pass over
  // them and find its own by the place.
  Write("web/ads.json", R"({"AdsServerPath": ")" + m_Web.Address() +
                            R"(", "ads_sources": [{}, {}, {"Place": "shop",
                               "ads_source_names": ["Ad.png"]}]})");
  std::filesystem::create_directories(m_Folder + "/web/shop");
  std::filesystem::copy_file("content/Picture/Guide/Page.png", m_Folder + "/web/shop/Ad.png");
  Phone& ann = AddPhone();
  ann.SignIn();
  ann.Use();
  // The configuration is set after the sign-in and before the hall is awaited, so that the hall
  // finds the ads enabled.
  data::GameConfigModel::I().IsEnableAds = true;
  data::GameConfigModel::I().AdspaceJsonPath = m_Web.Address() + "/ads.json";
  ann.AwaitHall();
  const auto comes = [&] {
    return ann.WaitFor([&] { return ann.Shows("AdsImage") && !ann.Shows("LoadingAnim"); });
  };
  ann.Tap("ShopButton");
  ASSERT_TRUE(comes());
  Picture("shop-ad");
  const auto cornersOf = [&](const char* what) {
    return engine::RectOf(*ann.Find(what)).WorldCorners();
  };
  // The ad has to follow its placeholder when the shape of the window changes. Two opposite
  // corners are compared, and together they may be off by less than 1.
  for (const auto& [width, height] : {std::pair(2400, 1080), {1280, 720}}) {
    engine::Window::Current().SetSize(width, height);
    ann.Wait(0.1);
    const auto ad = cornersOf("AdsRect"), place = cornersOf("ShopBannerAdsMockup");
    EXPECT_LT((ad[0] - place[0]).Length() + (ad[2] - place[2]).Length(), 1);
  }
  // The upper edge of the ad lies below the lower edge of the list, so it covers no offer.
  EXPECT_LT(cornersOf("AdsRect")[1].y, cornersOf("PromotionPage/List")[0].y);
  ann.Tap("VIP Week");
  ann.Reach(Confirm);
  Picture("shop-ad-question");
  EXPECT_FALSE(ann.Shows("AdsImage")) << "it would lie over the question";
  ann.Tap(Shop + "/CancelButton");
  EXPECT_TRUE(ann.Shows("AdsImage"));
  ann.Tap("Toggles/Fashion");
  EXPECT_FALSE(ann.Shows("AdsImage"));

  ann.Tap("Toggles/Promotion");
  ASSERT_TRUE(comes());
  // Leaves the shop by way of an error and not by its close button. The ad must not remain over
  // the title screen.
  ann.GetHall().Messages.ShowFatalError("The school is closed.");
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.AwaitTitle();
  EXPECT_FALSE(ann.Shows("AdsImage"));
}

TEST_F(ShopTest, ARentalIsProlongedAlsoWhileItIsWorn) {
  Phone& ann = EnterWith(9000, 0, 0);
  const auto rent = [&](const char* time) {
    Open(ann, "Rental");
    ann.Tap("RentalPage/RentalPiece");
    ann.Tap("RentalBtn");
    ann.Wait(0.5);
    ann.Tap(time);
    ann.Wait(0.3);
    Picture("shop-rent");
    ann.Tap("RentalPopup/RentButton");
    EXPECT_TRUE(Reads(ann, "PURCHASED_SUCCESS")) << ann.Log;
    ann.Reach("VornLayerFashionPreview/CloseButton");
    Picture("shop-rented");
    const std::string title = ann.TextOf("VornLayerFashionPreview/Title");
    ann.Tap("VornLayerFashionPreview/CloseButton");
    Close(ann);
    return title;
  };
  // Counts full days, with an hour added for the time that the test itself takes. Ten seconds
  // after renting for a day, 86390 / 86400 would give 0; with 3600 more it gives 1.
  const auto daysLeft = [&](const auto& slot) {
    return (slot->ExpireDate - peer::Clock::Now() + 3600) / peer::Clock::SecondsPerDay;
  };
  rent("1");
  ann.Use();
  const auto& owned = economy::VornInventoryManager::I();
  ASSERT_EQ(owned.BackpackFashionList.Count(), 1);
  EXPECT_EQ(daysLeft(owned.BackpackFashionList[0]), 1);

  // Puts the rented piece on and leaves the fitting room, so that the second rental meets a piece
  // that is worn.
  ann.Tap("FittingRoomButton");
  ann.Tap("AppearanceToggle");
  ann.Tap("ButtonActionUseItem");
  ann.Wait(1);
  ann.Tap("VornLayerCharacterCustomize/CloseButton");
  const std::string title = rent("7");
  ann.Use();
  // A worn piece is not in the bag, and the prolonging must not put a second one there. The date
  // is therefore read from the lobby's books.
  EXPECT_EQ(owned.BackpackFashionList.Count(), 0);
  const auto& items = Lobby().Read(1).Items;
  const auto rental =
      std::ranges::find_if(items, [](const auto& each) { return each.ExpireDate != 0; });
  ASSERT_NE(rental, items.end());
  // The seven days are added to the day that was left and do not start from now.
  EXPECT_EQ(daysLeft(&*rental), 8);
  const auto end = data::LocalTime(rental->ExpireDate);
  EXPECT_THAT(title, testing::EndsWith(" until " + end.ToText("dd/MM/yyyy HH:mm")));
}

TEST_F(ShopTest, AFriendGetsAGiftByMail) {
  // Friendship is entered in both profiles, and before the phones sign in.
  for (const auto& [one, other] : {std::pair(1, 2), std::pair(2, 1)}) {
    Lobby().ProfileOf(one).Friends.push_back(other);
  }
  Phone& ann = EnterWith(9000, 0, 0);
  Phone& bob = Enter();
  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/Tail");
  ann.Tap("FashionPage/Piece");
  const int32_t tail = IdOf(ann.TextOf("FashionPage/InfoName"));
  ann.Tap("SendShopMailButton");
  ann.Wait(0.5);
  Picture("shop-friends");
  ann.Tap("ShopMailSelectFriendBtn");
  ann.Wait(0.5);
  Picture("shop-gift");
  ann.Tap("SendMailBtn/Caption");
  ASSERT_TRUE(Reads(ann, "SEND_MAIL_SUCCESS")) << ann.Log;
  // The sender pays the price of the piece and 5 coins more for sending it.
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(9000 - PriceOf(tail) - 5, 0, 0));
  ann.Reach(Shop + "/CloseButton");
  EXPECT_THAT(Fashion(ann), IsEmpty());

  bob.Tap("SubMenuButton");
  bob.Tap("MailboxButton");
  bob.Tap("CollectButton");
  bob.Wait(1);
  EXPECT_THAT(Fashion(bob), ElementsAre(tail));

  // Bob needs no second one. Then the prices change while the letter is open.
  const Balances money = MoneyOf(ann, 1);
  ann.Tap("SendShopMailButton");
  ann.Tap("ShopMailSelectFriendBtn");
  constexpr int32_t OwnedByFriend = 2120005;
  // First the lobby refuses because Bob owns the tail. After the pass the clock moves on by a
  // week, so the price in the open letter is out of date; Bob still owns the tail, but now the
  // changed offer is the reason expected. Neither attempt may cost anything.
  for (const int32_t reason : {OwnedByFriend, peer::Refusal::OfferIsOver}) {
    ann.Tap("SendMailBtn/Caption");
    const std::string refusal = data::LocalizeSystem::Get("SEND_MAIL_FAILED") + ": " +
                                data::ErrorMessageSystem::I().Get(reason);
    EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows(refusal); }, 5)) << ann.Log;
    EXPECT_EQ(MoneyOf(ann, 1), money);
    Lobby();
    peer::Clock::MoveOn(7);
  }
  // Bob has collected the first letter, so one left here could only stem from a refused gift.
  EXPECT_THAT(Lobby().Read(2).Letters, IsEmpty());
}

TEST_F(ShopTest, WhoLacksMoneyPaysNothingAndIsOfferedWhatHelps) {
  constexpr int32_t StripOfTickets = 4004, RollOfTickets = 4005;
  // The prices are chosen so that one kind of help is affordable and the other is not. The 400
  // coins pay for the strip at 300, which brings 5 tickets, one short of the 6 needed. The roll
  // costs 50 crystals, and there are none.
  Phone& ann = EnterWith(400, 0, 0);
  SetPrice<data::Item>(CardPackTicket, 6);
  SetPrice<data::Package>(StripOfTickets, 300);
  SetPrice<data::Package>(RollOfTickets, 50);
  Open(ann, "Cards");
  ann.Tap("CardsPage/Pack");
  ann.Tap(Confirm);
  ASSERT_TRUE(Reads(ann, "NOT_ENOUGH_TICKET"));
  ann.Reach(Missing + "/CloseButton");
  Picture("missing-tickets");
  EXPECT_EQ(ann.TextOf("InsuffAmount"), "6");
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(400, 0, 0));

  ann.Tap(Missing + "/Strip of Raffle Tickets");
  ann.Tap(Missing + "/ConfirmButton");
  ASSERT_TRUE(Reads(ann, "PURCHASED_SUCCESS"));
  // The popup stays open and counts again: 6 - 5 = 1.
  EXPECT_EQ(ann.TextOf("InsuffAmount"), "1");
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(100, 0, 5));

  ann.Tap(Missing + "/Roll of Raffle Tickets");
  ann.Tap(Missing + "/ConfirmButton");
  ASSERT_TRUE(Reads(ann, "NOT_ENOUGH_CRYSTAL"));
  // The same popup turns from tickets to crystals, which may take a moment. The result of the wait
  // is ignored, because the comparison below reports the actual text if it fails.
  ann.WaitFor([&] { return ann.TextOf("InsuffAmount") == "50"; }, 5);
  Picture("missing-marbles");
  EXPECT_EQ(ann.TextOf("InsuffAmount"), "50");
  ann.Tap("ButtonGoToShop");
  // The way to the shop must lead to the currency that is missing, and close the popup.
  ann.Reach("CurrencyPage/HeaderToggles/Crystal");
  EXPECT_FALSE(ann.Shows(Missing));
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(100, 0, 5));

  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/UpperHead");
  ann.Tap("FashionPage/Piece");
  ann.Tap("FashionPage/BuyButton");
  ann.Tap(Confirm);
  ASSERT_TRUE(Reads(ann, "NOT_ENOUGH_COIN"));
  ann.Tap(Missing + "/CloseButton");
  EXPECT_TRUE(IsHatDrawn(ann)) << "it is still chosen";
}

TEST_F(ShopTest, APackTellsItsOddsAndIsOpenedOrKept) {
  Phone& ann = EnterWith(0, 0, 20);
  SetPrice<data::Item>(CardPackTicket, 6);
  Open(ann, "Cards");
  ann.Tap("CheckRateButton");
  ann.Wait(0.5);
  Picture("odds-cards");
  EXPECT_TRUE(ann.Shows(" 38.44%")) << "two commons: 0.62 * 0.62";
  ann.Tap("CardsPage/RateThing");
  ann.Wait(0.5);
  Picture("odds-card");
  Open(ann, "Materials");
  ann.Tap("MaterialsPage/CheckRateButton");
  ann.Wait(0.5);
  Picture("odds-materials");

  const auto buy = [&](const std::string& page) {
    Open(ann, page);
    ann.Tap(page + "Page/Pack");
    ann.Tap(Confirm);
    EXPECT_TRUE(Reads(ann, "PURCHASED_SUCCESS")) << ann.Log;
  };
  const auto& owned = economy::VornInventoryManager::I();
  // Adds up quantities instead of slots, since equal cards can share one: three cards may lie in
  // two slots.
  const auto cards = [&] {
    ann.Use();
    int32_t count = 0;
    for (const auto& slot : owned.BackpackCardList) count += slot->Quantity;
    return count;
  };
  buy("Cards");
  ann.Tap("OpenAllButton");
  ann.Reach("DrawAgainButton");
  Picture("pack-opened");
  EXPECT_EQ(cards(), 3);
  ann.Tap("DrawAgainButton");
  ann.Tap("OpenAllButton");
  EXPECT_EQ(cards(), 6);
  // Two packs at 6 tickets leave 20 - 12 = 8. Drawing again costs as much as the first purchase.
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(0, 0, 8));
  ann.Reach("DrawAgainButton");
  ann.Tap("VornLayerOpenPack/CloseButton");

  // With the toggle set, the pack goes into the bag unopened. The number of cards therefore stays
  // at 6.
  ann.Tap("CardsPage/KeepToggle");
  buy("Cards");
  ASSERT_EQ(owned.BackpackLootBoxList.Count(), 1);
  EXPECT_EQ(owned.BackpackLootBoxList[0]->ItemId, 202);
  EXPECT_EQ(cards(), 6);
  ann.Tap("CardsPage/KeepToggle");
  // The books change without a word to the phone, and the lost connection makes it fetch its state
  // again. One pack leaves 9 - 6 = 3 tickets, so 3 are missing for the next.
  Lobby().ProfileOf(1).Tickets = 9;
  ann.LoseConnection();
  buy("Cards");
  ann.Tap("OpenAllButton");
  ann.Tap("DrawAgainButton");
  EXPECT_TRUE(Reads(ann, "NOT_ENOUGH_TICKET"));
  ann.Reach(Missing + "/CloseButton");
  Picture("pack-too-dear");
  EXPECT_EQ(ann.TextOf("InsuffAmount"), "3");
  ann.Tap(Missing + "/CloseButton");
  // Closing the popup must lead back to the opened pack, not out of it.
  ann.Reach("DrawAgainButton");
}

TEST_F(ShopTest, CardsThatASearchForAMatchHidesAreNamed) {
  Phone& ann = EnterWith(0, 0, 100);
  Open(ann, "Cards");
  ann.Tap("CardsPage/Pack");
  ann.Tap(Confirm);
  ann.Reach("OpenAllButton");
  // Closes the screens as a search does, while the pack is still unopened. The cards are paid for,
  // so the player has to learn of them in another way.
  ann.GetHall().Hud.CloseScreens();
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("ItemToast"); }, 1));
}

TEST_F(ShopTest, AFingerThatGoesOnTappingDrawsNoOtherPack) {
  Phone& ann = EnterWith(0, 0, 100);
  Open(ann, "Cards");
  ann.Tap("CardsPage/Pack");
  ann.Tap(Confirm);
  ann.Tap("OpenAllButton");
  // Both draws put the button in the same place, so the finger can go on tapping there before the
  // button has returned.
  const engine::Vector2 place = ann.Reach("DrawAgainButton");
  ann.Tap("DrawAgainButton");
  ann.Tap("OpenAllButton");
  // Taken after the second draw has been paid for, so any further loss is due to the blind taps.
  const Balances money = MoneyOf(ann, 1);
  // Taps at every poll, and so also at the moment in which the button appears. One more tap
  // follows right after that. None of them may count as a wish for another pack.
  const auto isOffered = [&] {
    ann.TapAt(place);
    return ann.CanTap("DrawAgainButton");
  };
  ASSERT_TRUE(ann.WaitFor(isOffered, 20));
  ann.TapAt(place);
  ann.Reach("DrawAgainButton", 1);
  EXPECT_EQ(MoneyOf(ann, 1), money);
}

TEST_F(ShopTest, PacksHoldWhatTheirOddsSay) {
  // Enough packs for the tolerance below: the standard error of a share of 50% is about 0.16
  // percentage points, so 0.7 is more than four times that.
  constexpr int Packs = 100'000;
  Phone& ann = Enter();
  for (const int32_t packId : {2, 3}) {
    // Number of packs by how many items of a rarity they contained.
    std::map<net::ItemRarity, std::map<int32_t, int>> found;
    Lobby();
    for (int i = 0; i < Packs; ++i) {
      std::map<net::ItemRarity, int32_t> counts;
      // Counts the rarities within one pack first. A pack with two commons then adds one to
      // found[common][2] and nothing to found[common][1].
      for (const auto& thing : peer::RollPack(packId)) ++counts[RarityOf(thing)];
      for (const auto& [rarity, count] : counts) ++found[rarity][count];
    }
    ann.Use();
    // Packs are listed even without any entries from the lobby, so null is enough here.
    const auto products = economy::ListProducts(nullptr);
    const auto tab = packId == 2 ? data::ZarnTabShop::Cards : data::ZarnTabShop::Materials;
    const auto odds = economy::SplitContainerPoolRarity(*products.at(tab).front());
    // Compared before the loop below, because operator[] would add rarities that were never drawn
    // and so hide a difference.
    EXPECT_EQ(odds.size(), found.size());
    for (const auto& [rarity, pool] : odds) {
      int32_t count = 0;
      for (const double percent : pool.GetPercent()) {
        // The first percentage is the chance of exactly one item of the rarity, the second of two,
        // and so on, hence the count that rises before it is used.
        EXPECT_NEAR(100.0 * found[rarity][++count] / Packs, percent, 0.7)
            << engine::EnumText(rarity) << " x" << count;
      }
    }
  }
}

TEST_F(ShopTest, WhatWasBoughtOfAPackageOutlivesTheLobby) {
  constexpr int32_t Package = 4001;
  // Writes the purchases into the lobby's books directly and on the lobby's side, since only their
  // storage is tested.
  Lobby().Do([&] { Lobby().GetBooks().Edit<peer::Purchases>(1).Packages.Add(Package, 3); });
  StartServers();
  // Lobby() is called again because the servers have been started anew; the books must come from
  // what was stored.
  const auto& purchases = Lobby().GetBooks().All<peer::Purchases>();
  EXPECT_EQ(*purchases.at(1).Packages.Find(Package), 3);
}

TEST_F(ShopTest, AnOfferEndsOnItsDateOrWithItsPrice) {
  Lobby();
  const int offers = peer::ListOffers({}).Count();
  // A date in the future keeps the offer, one in the past ends it, and text that is no date ends
  // it too.
  for (const auto& [date, ended] : {std::pair("2999-12-31", 0), {"2020-12-31", 1}, {"soon", 1}}) {
    peer::RowsOf<data::Package>().front()->ExpiredDate = date;
    EXPECT_EQ(peer::ListOffers({}).Count(), offers - ended) << date;
  }
  peer::RowsOf<data::Package>().back()->Price = 0;
  // Two are gone: the first package still has its unreadable date, and the last has lost its
  // price.
  EXPECT_EQ(peer::ListOffers({}).Count(), offers - 2) << "Without a price, nothing is sold.";
}

TEST_F(ShopTest, MissingMaterialsAreBoughtAndThePieceIsCrafted) {
  constexpr int32_t PaperWings = 2207, OwlWings = 2227, OwlFeather = 1107, GoldStar = 1108,
                    PocketOfPoints = 4001;
  peer::Give(Lobby().ProfileOf(1), "Equipment", PaperWings);
  peer::Give(Lobby().ProfileOf(1), "Item", OwlFeather, 4);
  // The money is traced through the whole craft. Materials cost 2800 of 4000, which leaves 1200.
  // The craft itself needs 1500, so 300 are missing; the pocket adds 500 for the 25 crystals, and
  // 1200 + 500 - 1500 = 200.
  Phone& ann = EnterWith(4000, 25, 0);
  SetPrice<data::Item>(OwlFeather, 400);
  SetPrice<data::Item>(GoldStar, 1000);
  SetPrice<data::Package>(PocketOfPoints, 25);
  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/Back");
  ann.Tap(data::LocalizeSystem::Get("DOVEL_SHOP_CRAFT_ONLY"));
  ann.Wait(0.5);
  Picture("craft-only");
  EXPECT_FALSE(ann.Shows("FashionPage/BuyButton"));
  // The paper wings are not for sale while the player has them. After the craft has used them up,
  // they are offered again.
  EXPECT_FALSE(IsOffered(ann, PaperWings));
  ann.Tap("CraftButton");
  ann.Tap("VornLayerPopupCraft/Material");
  ann.Wait(0.5);
  Picture("craft-missing");
  ann.Tap("SubmitButton");
  ann.Wait(0.5);
  Picture("craft-buy");
  EXPECT_EQ(ann.TextOf("TotalCosts"), "2,800");
  // Taking one material out of the selection must lower the total.
  ann.Tap("MissingMaterial/Select");
  const std::string rest = ann.TextOf("TotalCosts");
  EXPECT_NE(rest, "2,800");
  ann.Use();
  net::Currency coins;
  coins.CurrencyId = ZarnCurrency::Coin;
  coins.Amount = 4000;
  // The amount is the same as before. What matters is the notice, which makes the window refresh
  // itself and must not select the material again.
  ann.GetHall().Money.UpdateMoney(coins);
  EXPECT_EQ(ann.TextOf("TotalCosts"), rest) << "new money selects nothing";
  ann.Tap("MissingMaterial/Select");
  ann.Tap("BuyMissingMaterialsUI/BuyButton");
  ASSERT_TRUE(Reads(ann, "BUY_COMPLETED")) << ann.Log;
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(1200, 25, 0));
  ann.Wait(0.5);
  Picture("craft-ready");

  ann.Tap("SubmitButton");
  ann.Reach(Missing + "/CloseButton");
  EXPECT_EQ(ann.TextOf("InsuffAmount"), "300");
  ann.Tap(Missing + "/Pocket of Merit Points");
  ann.Tap(Missing + "/ConfirmButton");
  // The popup closes by itself as soon as the pocket has covered the gap. The craft does not start
  // on its own and needs another tap.
  EXPECT_TRUE(ann.WaitFor([&] { return !ann.Shows(Missing); }, 5)) << "nothing is missing";
  ann.Tap("SubmitButton");
  ASSERT_TRUE(Reads(ann, "CRAFTED_SUCCESS")) << ann.Log;
  ann.Wait(0.5);
  Picture("crafted");
  EXPECT_TRUE(IsOffered(ann, PaperWings)) << "they became other wings";
  EXPECT_THAT(Fashion(ann), ElementsAre(OwlWings));
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(200, 0, 0));
}

TEST_F(ShopTest, TheWorkshopSaysWhereAPieceIsThatItCannotUse) {
  constexpr int32_t PaperWings = 2207, OwlFeather = 1107;
  peer::Profile& wearer = Lobby().ProfileOf(1);
  peer::Post(wearer, {.Gifts = {peer::Goods("Item", OwlFeather)}});  // but she needs several
  peer::Give(wearer, "Equipment", PaperWings);
  // Clothes are worn by the number of the single piece, not by the kind of item. The wings are the
  // last item because they have just been given, so nothing may come between these two lines.
  wearer.Loadouts.at(0).FashionUids = {wearer.Items.back().Id};
  peer::Post(Lobby().ProfileOf(2), {.Gifts = {peer::Goods("Equipment", PaperWings)}});
  // The order of the places is that of the players: the first to enter wears her wings, the second
  // has them in the mailbox. In both cases the total leaves the wings out, since the player
  // already has a pair.
  for (const char* place : {"CRAFT_WORN", "CRAFT_IN_MAILBOX"}) {
    Phone& phone = Enter();
    Open(phone, "Fashion");
    for (const char* each : {"HeaderToggles/Back", "Craft only", "CraftButton", "SubmitButton"}) {
      phone.Tap(each);
    }
    phone.Reach("BuyMissingMaterialsUI/BuyButton");
    EXPECT_TRUE(phone.Shows(data::LocalizeSystem::Get(place)));
    EXPECT_EQ(phone.TextOf("TotalCosts"), "4,400") << "nobody needs the wings twice";
  }
  Picture("craft-worn");
}

TEST_F(ShopTest, MaterialsThatDoNotFitIntoTheBagAreNotSoldAgain) {
  constexpr int32_t PaperWings = 2207, Chalk = 1101, Stack = 99;
  peer::Give(Lobby().ProfileOf(1), "Equipment", PaperWings);
  // As many full stacks as the bag has slots, so nothing that is bought can fit in.
  peer::Give(Lobby().ProfileOf(1), "Item", Chalk, Stack * peer::InventoryCapacity);
  Phone& ann = EnterWith(9000, 0, 0);
  Open(ann, "Fashion");
  for (const char* each : {"HeaderToggles/Back", "Craft only", "CraftButton", "SubmitButton",
                           "BuyMissingMaterialsUI/BuyButton"}) {
    ann.Tap(each);
  }
  ann.Tap("SubmitButton");
  const Balances money = MoneyOf(ann, 1);
  // Proves that the first purchase was paid for. Without this, the comparison at the end would
  // also hold if nothing had ever been bought.
  EXPECT_LT(money[0], 9000);
  ann.Reach("BuyMissingMaterialsUI/BuyButton");
  Picture("craft-mailed");
  EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("CRAFT_IN_MAILBOX")));
  // The materials wait in the mailbox, and the window says so. The button can still be tapped but
  // must not charge for them a second time.
  ann.Tap("BuyMissingMaterialsUI/BuyButton");
  ann.Wait(1);
  EXPECT_EQ(MoneyOf(ann, 1), money);
}

// Follows one hat from the mailbox to the bag and then to its sale. The shop stays open all the
// while, so its list has to change without being opened again.
TEST_F(ShopTest, APieceIsOfferedAsSoonAsThePlayerHasNone) {
  constexpr int32_t StrawHat = 2201;
  peer::Post(Lobby().ProfileOf(1), {.Gifts = {peer::Goods("Equipment", StrawHat)}});
  Phone& ann = Enter();
  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/UpperHead");
  ann.Reach("FashionPage/Piece");
  EXPECT_FALSE(IsOffered(ann, StrawHat)) << "it is in the mailbox";
  // Collects the letter directly instead of through the mailbox screen, which would cover the
  // shop.
  economy::VornMailboxManager::I().OnReadRequest({1});
  ann.Wait(1);
  ASSERT_THAT(Fashion(ann), ElementsAre(StrawHat));
  EXPECT_FALSE(IsOffered(ann, StrawHat));
  const auto hat = economy::VornInventoryManager::I().BackpackFashionList[0];
  ann.GetHall().Get<BackpackFeature>().Requests().SellItemRequest(hat, 1,
                                                                  net::InventoryType::Fashion);
  ann.Wait(1);
  EXPECT_TRUE(IsOffered(ann, StrawHat));
}

TEST_F(ShopTest, AUniformIsCraftedInTheFittingRoomAndPutOn) {
  Phone& ann = EnterWith(9000, 0, 0);
  const auto uniform = [&] {
    ann.Use();
    return battle::LocalCharacter()->UserDetail->UserAppearance->UniformColorId();
  };
  const int32_t before = uniform();
  ann.Tap("FittingRoomButton");
  ann.Tap("UniformToggle");
  ann.Wait(0.5);
  // The uniform is found by its position in the list. The middle between two opposite corners is
  // the place to tap: corners at (100, 200) and (180, 260) give (140, 230).
  const auto corners = engine::RectOf(*ann.Find("Uniforms")->Children()[1]).WorldCorners();
  ann.TapAt({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
  ann.Tap("Uniform/Submit");
  ann.Reach("VornLayerPopupCraft/SubmitButton");
  Picture("craft-uniform");
  ann.Tap("VornLayerPopupCraft/SubmitButton");
  ann.Tap("BuyMissingMaterialsUI/BuyButton");
  // The purchase has to finish before the craft is submitted again. If the window does not close,
  // the missing success message below ends the test.
  ann.WaitFor([&] { return !ann.Shows("BuyMissingMaterialsUI"); }, 5);
  ann.Tap("VornLayerPopupCraft/SubmitButton");
  ASSERT_TRUE(Reads(ann, "CRAFTED_SUCCESS")) << ann.Log;
  ann.Wait(1);
  Picture("crafted-uniform");
  EXPECT_TRUE(ann.Shows("VornLayerFashionPreview"));
  // Crafting in the fitting room also puts the uniform on, without a further tap.
  EXPECT_NE(uniform(), before);
}

TEST_F(ShopTest, WhatHasExpiredInTheMailboxIsSoldAgain) {
  Phone& ann = EnterWith(9000, 0, 0);
  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/Tail");
  ann.Tap("FashionPage/Piece");
  const int32_t piece = IdOf(ann.TextOf("FashionPage/InfoName"));
  // The letter is replaced while the piece is already selected on the phone. Its date of 1 is long
  // past, so the lobby must not count the piece in it as owned.
  Lobby().ProfileOf(1).Letters = {{.Gifts = {peer::Goods("Equipment", piece)}, .ExpireDate = 1}};
  ann.Tap("FashionPage/BuyButton");
  ann.Tap(Confirm);
  EXPECT_TRUE(Reads(ann, "PURCHASED_SUCCESS")) << ann.Log;
}

TEST_F(ShopTest, APurchaseThatIsNotInTheAnswerIsInTheMailbox) {
  Phone& ann = EnterWith(50, 0, 0);
  // An answer made by hand, with an empty entry in the bag and no item. The phone has to cope with
  // the empty entry and conclude that the purchase went to the mailbox.
  const auto answer = engine::New<net::PurchaseCashShopItemResponse>();
  answer->UserInventory = engine::New<net::UserInventory>();
  answer->UserInventory->BackpackItemList = {nullptr};
  // The amount is left at its default of 0. The wallet must take it over from the answer, which
  // the last check shows by its fall from 50.
  answer->UserCurrencies = {engine::New<net::Currency>()};
  answer->UserCurrencies[0]->CurrencyId = ZarnCurrency::Coin;
  ann.GetHall().Get<ShopFeature>().Client().OnPurchased({}, answer);
  const std::string told = data::LocalizeSystem::Get("PURCHASED_SUCCESS") + "\n" +
                           data::LocalizeSystem::Get("SEND_ITEM_TO_MAILBOX");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows(told); }, 5)) << ann.Log;
  EXPECT_EQ(ann.GetHall().Money.AmountOf(ZarnCurrency::Coin), 0);
}

TEST_F(ShopTest, NobodyPaysTwiceWhateverTheLobbyAnswers) {
  Phone& ann = EnterWith(9000, 0, 0);
  Open(ann, "Fashion");
  ann.Tap("HeaderToggles/LowerHead");
  // A piece that is still selected keeps its buy button. It is tapped only when that button is
  // absent, so a repeated purchase is for the same piece.
  const auto buy = [&] {
    if (!ann.Shows("FashionPage/BuyButton")) ann.Tap("FashionPage/Piece");
    ann.Tap("FashionPage/BuyButton");
    ann.Tap(Confirm);
  };
  // The lobby refuses at once, so nothing is booked and the player may try again.
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  buy();
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::Maintenance)); }, 5));
  EXPECT_THAT(MoneyOf(ann, 1), ElementsAre(9000, 0, 0));

  // The purchase has worked, but the answer is lost. Before the next purchase, the game asks what
  // the player owns.
  Lobby().Make({.IsSilent = true});
  buy();
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 15));
  // The lobby answers normally again, so the second attempt would succeed and be charged if the
  // phone simply repeated it. One piece in the bag shows that it asked first.
  Lobby().Make({});
  buy();
  EXPECT_TRUE(Reads(ann, "ITEMS_CHECKING"));
  ann.Wait(5);
  Picture("shop-checked");
  EXPECT_EQ(Fashion(ann).size(), 1U);
  const Balances money = MoneyOf(ann, 1);
  EXPECT_LT(money[0], 9000);

  // A late answer still counts.
  ann.Tap("HeaderToggles/Tail");
  // The answer takes longer than the phone waits. The message about the time comes first, and the
  // purchase must still be entered when the answer arrives.
  Lobby().Make({.Delay = 11});
  buy();
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 15));
  EXPECT_TRUE(Reads(ann, "PURCHASED_SUCCESS"));
  EXPECT_EQ(Fashion(ann).size(), 2U);
  const Balances less = MoneyOf(ann, 1);
  EXPECT_LT(less[0], money[0]);

  ann.Tap("VornLayerFashionPreview/CloseButton");

  // The phone still shows last week's prices.
  ann.Tap("HeaderToggles/UpperBody");
  Lobby().Make({});
  peer::Clock::MoveOn(7);
  buy();
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::OfferIsOver)); }, 5));
  // The lobby compares the price the phone sends with its own and refuses, so the player never
  // pays a price that was not shown.
  EXPECT_EQ(MoneyOf(ann, 1), less);
}

}  // namespace
}  // namespace hall
