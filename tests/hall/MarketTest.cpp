/*
 * Plays trades between up to three simulated phones and a lobby run by the test, from the creation
 * of an offer to the collection of its proceeds by mail. Helpers lead a phone to the step before a
 * payment, where the test changes the lobby's behaviour and then confirms. Everything adds up the
 * coins and chalk in the lobby's books, so a test can prove that just fees and taxes disappear.
 * Further tests feed the view directly with invalid offers or record its search requests instead
 * of sending them.
 */
#include "../../peers/Clock.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Marketplace.h"
#include "HallTest.h"
#include "data/localize/ErrorMessageSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/market/VornMarketplaceManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "ui/shop/market/TradeItemUI.h"
#include "ui/shop/market/VornMarketplaceTradePost.h"

namespace hall {
namespace {

using data::ErrorMessageSystem;
using engine::Format;
using net::ZarnCurrency;

// Chalk is the usual merchandise here, and Everything counts it besides coins.
constexpr int32_t Chalk = 1101;
constexpr int32_t Pin = 1203;
constexpr int32_t BeltCard = 2123;
// The two numbers below are refusals of the lobby. Says turns them into the message that a player
// sees.
constexpr int32_t SomebodyWasFaster = 4030001;
constexpr int32_t TooManyOffers = 4030007;

class MarketTest : public HallTest {
 protected:
  // A sum of coins and chalk that can be compared as a whole. The output operator makes a failed
  // comparison readable. Offers multiply price and amount, hence 64 bits.
  struct Riches {
    int64_t Coins = 0;
    int64_t Chalk = 0;
    bool operator==(const Riches&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const Riches& riches) {
      return out << riches.Coins << " coins, " << riches.Chalk << " pieces of chalk";
    }
  };

  // Coins are set to the given value, while chalk is added to what the profile has. An amount of 0
  // gives nothing, so no empty entry arises.
  void Own(int32_t userId, int32_t coins, int32_t chalk) {
    peer::Profile& profile = Lobby().ProfileOf(userId);
    profile.Coins = coins;
    if (chalk > 0) peer::Give(profile, "Item", hall::Chalk, chalk);
  }
  // Returns the total of everything in all accounts, letters and offers.
  Riches Everything() {
    Riches all;
    const auto add = [&all](const peer::Profile::Item& goods) {
      if (goods.ObjectType == "Currency") all.Coins += goods.Amount;
      if (goods.ItemId == hall::Chalk) all.Chalk += goods.Amount;
    };
    // Gifts in letters count too, since purchases and proceeds travel by mail and belong to an
    // account before they are collected.
    const auto addAccount = [&](const peer::Profile& profile) {
      all.Coins += profile.Coins;
      std::ranges::for_each(profile.Items, add);
      for (const auto& letter : profile.Letters) std::ranges::for_each(letter.Gifts, add);
    };
    for (const auto& [userId, profile] : Lobby().Profiles()) addAccount(profile);
    for (const auto& [number, market] : Lobby().GetBooks().All<peer::Market>()) {
      // The school trades with an account of its own. Without it, dealing with the school would
      // look like a loss or a gain.
      addAccount(market.School);
      for (const auto& offer : market.Offers) {
        // Goods holds what is still unsold. The price of sold pieces stays with the offer until
        // the seller claims it: one piece sold for 2 moves 2 coins from the buyer to this sum, and
        // the total remains the same.
        add(offer.Goods);
        all.Coins += offer.Price * offer.Sold;
      }
    }
    return all;
  }

  static void OpenMarket(Phone& phone) {
    if (!phone.CanTap("MarketPlaceButton")) phone.Tap("SubMenuButton");
    phone.Tap("MarketPlaceButton");
    phone.Reach("VornLayerMarketplace/CloseButton");
  }
  static void OpenOwnOffers(Phone& phone) {
    OpenMarket(phone);
    phone.Tap("MyPostToggle");
    phone.Reach("CreateButton");
  }
  // Fills in a new offer, up to the summary.
  static void PrepareOffer(Phone& phone, int amount, bool isPremium = false) {
    phone.Tap("CreateButton");
    phone.Tap("CreateTrade/Material");
    phone.Tap("NextButton");
    // The amount is preset to 1, so the loop starts there: 3 pieces take two taps. The price is
    // left at its preset, which is 2 coins for chalk.
    for (int i = 1; i < amount; ++i) phone.Tap("CreateTrade/PlusButton");
    phone.Tap("NextButton");
    // The third step asks for the kind of offer. The method stops at the summary, before anything
    // is paid, so that a test can still change what the lobby does.
    if (isPremium) phone.Tap("PremiumToggle");
    phone.Tap("NextButton");
    phone.Reach("CreateTrade/ConfirmButton");
  }
  static void OfferChalk(Phone& phone, int amount) {
    OpenOwnOffers(phone);
    PrepareOffer(phone, amount);
    phone.Tap("CreateTrade/ConfirmButton");
    phone.Reach("OwnOffer");
  }
  // Chooses an offer and an amount, up to the confirmation.
  static void PrepareToBuy(Phone& phone, int amount) {
    OpenMarket(phone);
    phone.Tap("TradePost/Material");
    // Takes the first offer in the list, so the order of offers matters when there are several.
    phone.Tap("Offer");
    for (int i = 1; i < amount; ++i) phone.Tap("BuyDetail/PlusButton");
    phone.Tap("BuyButton");
    phone.Reach("BuyDetail/ConfirmButton");
  }
  // Returns the newest message.
  static std::string CollectMail(Phone& phone) {
    // Expects an open market and leaves both screens closed. The message is read before
    // collecting, because the letter is gone afterwards.
    phone.Tap("VornLayerMarketplace/CloseButton");
    if (!phone.CanTap("MailboxButton")) phone.Tap("SubMenuButton");
    phone.Tap("MailboxButton");
    phone.Reach("CollectAllButton");
    const std::string message = phone.TextOf("ItemDetail");
    phone.Tap("CollectAllButton");
    phone.Reach("NoMsg");
    phone.Tap("VornLayerMailbox/CloseButton");
    return message;
  }
  static int32_t Coins(Phone& phone) { return phone.GetHall().Money.AmountOf(ZarnCurrency::Coin); }
  // Chalk may be spread over several slots, so their amounts are added. The inventory is that of
  // the phone in use, hence the call of Use first.
  static int32_t ChalkOf(Phone& phone) {
    phone.Use();
    int32_t amount = 0;
    for (const auto& slot : economy::VornInventoryManager::I().BackpackMaterialList) {
      if (slot->ItemId == hall::Chalk) amount += slot->Quantity;
    }
    return amount;
  }
  static bool Says(Phone& phone, int32_t status, double seconds = 5) {
    return phone.WaitFor([&] { return phone.Shows(ErrorMessageSystem::I().Get(status)); }, seconds);
  }
};

TEST_F(MarketTest, OneOffersAnotherBuysAPartAndTheRestComesBackWithTheMoney) {
  Own(1, 100, 10);
  Own(2, 50, 0);
  Phone& ann = Enter();
  Phone& bob = Enter();
  // The name contains a tag that is never closed. In the letter to the buyer it must appear as
  // plain text.
  Lobby().ProfileOf(1).Name = "<b>Ann";
  OpenOwnOffers(ann);
  Picture("market-own-empty");
  ann.Tap("CreateButton");
  Picture("market-create-empty");
  ann.Tap("CreateTrade/Material");
  Picture("market-create-1");
  ann.Tap("NextButton");
  ann.Tap("CreateTrade/MaxButton");
  // Typing appends to the preset price: "2" becomes "20", and ten pieces cost 200. The total must
  // follow before the field is left.
  ann.Type("SetPriceText", "0");
  EXPECT_EQ(ann.TextOf("AmountPriceTotalPriceText"), "200") << "while the price is typed";
  ann.Tap("AmountPriceTotalPriceText");
  Picture("market-create-2");
  ann.Tap("NextButton");
  Picture("market-create-3");
  EXPECT_EQ(ann.TextOf("PostTypeTotalPriceText"), "200");
  ann.Tap("NextButton");
  Picture("market-create-4");
  // The tax is 5 percent, 1 coin for a piece at 20. Ten pieces would therefore bring 200 - 10 =
  // 190.
  EXPECT_EQ(ann.TextOf("SummaryTaxText"), "1");
  EXPECT_EQ(ann.TextOf("SummaryTotalPriceText"), "190");
  ann.Tap("CreateTrade/ConfirmButton");
  ann.Reach("OwnOffer");
  Picture("market-own");
  EXPECT_EQ(Coins(ann), 80) << "the fee is 20";
  EXPECT_EQ(ChalkOf(ann), 0);

  PrepareToBuy(bob, 2);
  EXPECT_EQ(bob.TextOf("TotalPriceText"), "40");
  bob.Tap("BuyDetail/ConfirmButton");
  ASSERT_TRUE(Reads(bob, "MARKETPLACE_SENT_BY_MAIL")) << bob.Log;
  EXPECT_TRUE(bob.WaitFor([&] { return bob.TextOf("Offer/ItemAmountText") == "x8"; }, 2));
  // Two pieces at 20 coins take 40 of the 50.
  EXPECT_EQ(Coins(bob), 10);
  EXPECT_EQ(CollectMail(bob), engine::SafeLine("You bought this from <b>Ann."));
  EXPECT_EQ(ChalkOf(bob), 2);

  ann.Tap("TradeToggle");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("NoPosts"); }, 2)) << "nobody buys from himself";
  ann.Tap("MyPostToggle");
  ann.Tap("OwnOffer");
  ann.Reach("RevokeButton");
  // Two sold pieces bring 40 coins less 2 for the tax. The fee of 20 was paid when the offer was
  // made and is not taken off again.
  EXPECT_EQ(ann.TextOf("TotalReceivesText"), "38");
  Picture("market-own-detail");
  ann.Tap("RevokeButton");
  Picture("market-own-revoke");
  EXPECT_EQ(ann.TextOf("CurrentReceiveText"), "38");
  ann.Tap("ConfirmRevokeButton");
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("MyPost/NoPosts"); }, 2)) << ann.Log;
  EXPECT_EQ(CollectMail(ann), "Your offer has ended. Sold: 2. Left: 8.");
  // The balance was 80 after the fee, and the letter adds 38. The 8 unsold pieces come back with
  // it.
  EXPECT_EQ(Coins(ann), 118);
  EXPECT_EQ(ChalkOf(ann), 8);
  // Of 150 coins, the fee of 20 and the tax of 2 leave the game for good. The remaining 128 are
  // Ann's 118 and Bob's 10.
  EXPECT_EQ(Everything(), (Riches{.Coins = 150 - 20 - 2, .Chalk = 10}));
}

TEST_F(MarketTest, OfTwoWhoWantTheLastPieceOnePaysAndTheLobbysEndLosesNothing) {
  Own(1, 20, 1);
  Own(2, 50, 0);
  Own(3, 50, 0);
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cid = Enter();
  OfferChalk(ann, 1);
  // Taken after the offer, so the fee of 20 is already gone from the 120 coins. The tax falls due
  // with the claim, so a mere purchase must not change this sum.
  const Riches before = Everything();
  EXPECT_EQ(before, (Riches{.Coins = 100, .Chalk = 1}));
  // Both phones reach the confirmation while the piece is still for sale, so neither is stopped by
  // an updated list.
  PrepareToBuy(bob, 1);
  PrepareToBuy(cid, 1);
  // The delay lets Cid confirm before the answer to Bob can arrive.
  Lobby().Make({.Delay = 0.5});
  bob.Tap("BuyDetail/ConfirmButton");
  cid.Tap("BuyDetail/ConfirmButton");
  EXPECT_TRUE(Says(cid, SomebodyWasFaster));
  EXPECT_TRUE(cid.WaitFor([&] { return cid.Shows("TradePost/NoPosts"); }, 3));
  EXPECT_EQ(Coins(bob), 48);
  EXPECT_EQ(Coins(cid), 50);
  EXPECT_EQ(Everything(), before);

  ann.Tap("OwnOffer");
  ann.Reach("ClaimButton");
  Lobby().Make({.IsGone = true});
  ann.Tap("ClaimButton");
  StartServers();
  // This holds whether or not the claim got through, because proceeds count in an offer as well as
  // in a letter.
  EXPECT_EQ(Everything(), before);
  // The layer has to be seen before its disappearance is awaited. Otherwise the second wait could
  // succeed before the phone had noticed the loss.
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.Shows("VornLayerReconnect"); }));
  ann.Tap("ClaimButton");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("MyPost/NoPosts"); }, 3));
  EXPECT_EQ(Lobby().Read(1).Letters[0].Gifts[0].Amount, 2) << "a tax of 0.1 is none";
}

TEST_F(MarketTest, AnOfferThatDidNotOpenInTimeStaysClosed) {
  Own(1, 100, 5);
  Phone& ann = Enter();
  OfferChalk(ann, 1);
  Lobby().Make({.IsSilent = true});
  ann.Tap("OwnOffer");
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 15));
  Lobby().Make({});
  // Leaves the list and returns to it. The offer tapped before the time-out must not open by
  // itself now that the lobby answers again.
  for (const char* each : {"TradeToggle", "MyPostToggle"}) ann.Tap(each);
  ann.Reach("OwnOffer");
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("RevokeButton"));
}

TEST_F(MarketTest, WhateverTheLobbyAnswersOrDoesNotNobodyPaysTwice) {
  Own(1, 100, 5);
  Own(2, 50, 0);
  Phone& ann = Enter();
  Phone& bob = Enter();
  OfferChalk(ann, 5);
  PrepareToBuy(bob, 1);
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  bob.Tap("BuyDetail/ConfirmButton");
  EXPECT_TRUE(Says(bob, peer::Refusal::Maintenance));
  // A refused purchase costs nothing, neither on the phone nor later when the next one brings the
  // balance to 48.
  EXPECT_EQ(Coins(bob), 50);

  // The second tap hits the list behind the question. It must not count as another purchase.
  Lobby().Make({.Delay = 1});
  bob.Tap("Offer");
  bob.Tap("BuyButton");
  // The place is kept for two taps in a row, since the button may be gone by the second.
  const engine::Vector2 confirm = bob.Reach("BuyDetail/ConfirmButton");
  bob.TapAt(confirm);
  bob.TapAt(confirm);
  EXPECT_TRUE(bob.WaitFor([&] { return Coins(bob) == 48; }, 3));
  // Three seconds exceed the delay of one, so an unwanted second purchase would have reached the
  // lobby by now and lowered the balance to 46.
  bob.Wait(3);
  EXPECT_EQ(Lobby().Read(2).Coins, 48);

  // The purchase has worked, but the answer is lost. Before the next payment, the game asks the
  // lobby what the player owns.
  Lobby().Make({.IsSilent = true});
  const auto buy = [&] {
    bob.Tap("Offer");
    bob.Tap("BuyButton");
    bob.Tap("BuyDetail/ConfirmButton");
  };
  buy();
  EXPECT_TRUE(Reads(bob, "TIME_OUT", 15));
  EXPECT_FALSE(bob.Shows("VornLayerLoadingInGame"));
  Lobby().Make({});
  // This attempt buys nothing. The phone still believes in 48 coins and first has to learn of the
  // 46 in the lobby.
  buy();
  EXPECT_TRUE(Reads(bob, "ITEMS_CHECKING"));
  EXPECT_TRUE(bob.WaitFor([&] { return Coins(bob) == 46; }, 10));
  bob.Tap("BuyDetail/CancelButton");  // the question is still open, as nothing was sent
  // Two of the five pieces are sold, one of them without the phone's knowledge at first.
  EXPECT_TRUE(bob.WaitFor([&] { return bob.TextOf("Offer/ItemAmountText") == "x3"; }, 10));
  EXPECT_EQ(Lobby().Read(2).Coins, 46);

  // A late answer still counts.
  Lobby().Make({.Delay = online::RequestGuard::Seconds + 1});
  buy();
  EXPECT_TRUE(Reads(bob, "TIME_OUT", 11));
  EXPECT_TRUE(bob.WaitFor([&] { return Coins(bob) == 44; }, 2));
  // Ann's 80 coins, Bob's 44 and the 6 waiting in the offer make 130. The fee of 20 is the sole
  // loss, as nothing has been claimed and taxed yet.
  EXPECT_EQ(Everything(), (Riches{.Coins = 130, .Chalk = 5}));
}

TEST_F(MarketTest, ThePlayerFiltersOffersAndLooksThingsUp) {
  Phone& ann = Enter();
  std::string asked;
  OpenMarket(ann);
  ann.Wait(0.5);
  const auto view = engine::FindFirst<ui::VornMarketplaceTradePost>();
  // Replaces the sending of a search by a record of it, such as "0 ItemType=1 Sort=2;" for page 0
  // with two criteria. Of each criterion the first value is noted.
  view->OnCustomSearchItem = [&](int page, const ui::VornMarketplaceTradePost::Parameters& all) {
    asked += std::to_string(page);
    for (const auto& each : all) {
      asked += Format(" {0}={1}", engine::EnumText(each->SearchType), each->SearchValueList[0]);
    }
    asked += ";";
  };
  // Taps and hands over what was asked since the last time, leaving the record empty. A tap that
  // searched twice would show up as two parts with a semicolon each.
  const auto asks = [&](const char* button) {
    ann.Tap(button);
    return std::exchange(asked, "");
  };
  EXPECT_EQ(asks("TradePost/Fashion/Tab"), "0 ItemType=1 Sort=2 SubType=0;");
  EXPECT_EQ(asks("Tail"), "0 ItemType=1 Sort=2 SubType=11;");
  EXPECT_EQ(asks("PriceToggle"), "0 ItemType=1 Sort=1 SubType=11;");
  ann.Tap("RarityButton");
  Picture("market-rarities");
  EXPECT_EQ(asks("Epic"), "0 ItemType=1 Sort=1 SubType=11 Rarity=4;");
  // Another category drops the subtype of the former one but keeps the order and the rarity.
  EXPECT_EQ(asks("TradePost/Material"), "0 ItemType=3 Sort=1 Rarity=4;");

  ann.Type("SearchInputField", "si");
  ann.Tap("TradePost/Material");
  EXPECT_FALSE(ann.Shows("SearchPanel"));
  // Continues the text typed before, so the field now contains "single c".
  ann.Type("SearchInputField", "ngle c");
  // The toggle extends the search from the chosen category, material, to all of them. The card is
  // found that way but not within material, as the next tap shows.
  ann.Tap("SearchAllToggle");
  EXPECT_TRUE(ann.Shows("Single Card"));
  Picture("market-search");
  ann.Tap("SearchAllToggle");
  EXPECT_TRUE(ann.Shows("NothingFound"));
  ann.Tap("SearchAllToggle");
  // Discards what the taps above have asked, so that the choice of the card is judged alone.
  asked.clear();
  // A particular thing replaces the category, while order and rarity stay. The rarity is removed
  // with the next choice.
  EXPECT_EQ(asks("Single Card"), "0 Sort=1 Rarity=4 Id=3105;");
  ann.Tap("RarityButton");
  EXPECT_EQ(asks("RarityPanel/All"), "0 Sort=1 Id=3105;");
  ann.Find("SearchInputField")->GetComponent<engine::InputField>()->Clear();
  ann.Tap("SearchInputField");
  // Without a text there is nothing to look up, so the search returns to the last category instead
  // of opening the panel.
  EXPECT_EQ(asks("SearchAllToggle"), "0 Sort=1 ItemType=3;") << "The field is empty.";
  EXPECT_FALSE(ann.Shows("SearchPanel"));
  EXPECT_EQ(asks("TradePost/Card"), "0 Sort=1 ItemType=2 SubType=0;");

  ann.Type("SearchInputField", "xyz");
  // The first tap searches all categories and the second just the chosen one, so the messages must
  // differ in this order.
  for (const char* text : {"MARKETPLACE_SEARCH_NONE", "MARKETPLACE_SEARCH_NONE_HERE"}) {
    ann.Tap("SearchAllToggle");
    EXPECT_EQ(ann.TextOf("NothingFound"), data::LocalizeSystem::Get(text));
  }
  Picture("market-nothing-here");
}

TEST_F(MarketTest, AnInvalidOfferIsIgnored) {
  Phone& ann = Enter();
  OpenMarket(ann);
  ann.Wait(0.5);
  // Builds an offer as the lobby would send it, with any values, so that the view can be given
  // what no real offer contains.
  const auto post = [](int32_t itemId, int32_t price, int32_t quantity, int32_t type = 1) {
    const auto record = net::New<net::PostData>();
    record->ItemId = itemId;
    record->ItemType = net::PostItemType(type);
    record->Price = price;
    record->Quantity = quantity;
    return record;
  };
  const auto view = engine::FindFirst<ui::VornMarketplaceTradePost>();
  // Two of the seven are valid, the first and the last. The others have an unknown item, a
  // negative price, no pieces, an unknown kind or are null.
  view->SetItem({post(Chalk, 5, 1), post(999'999, 5, 1), post(Chalk, -5, 1), post(Chalk, 5, 0),
                 post(Chalk, 5, 1, 77), nullptr, post(Chalk, 2'000'000'000, 2'000'000'000)});
  ann.Wait(0.1);
  std::vector<std::string> prices;
  for (const auto& cell : engine::FindAll<ui::TradeItemUI>()) {
    prices.push_back(cell->GetObject().Find("ItemPriceText")->GetComponent<engine::Label>()->Text);
  }
  EXPECT_THAT(prices, testing::UnorderedElementsAre("5", "2,000,000,000"));
  ann.Tap("2,000,000,000");
  ann.Tap("BuyDetail/MaxButton");
  // The product of 2 billion and 2 billion, 4 times 10 to the 18th, exceeds 32 bits but fits into
  // 64 bits with a sign.
  EXPECT_EQ(ann.TextOf("TotalPriceText"), "4,000,000,000,000,000,000");
  ann.Tap("BuyButton");
  // The player was given no coins, so the confirmation must stay locked.
  EXPECT_FALSE(ann.Find("BuyDetail/ConfirmButton")->GetComponent<engine::Button>()->IsInteractable);
  // The unknown item is expected to leave a message. Just the lines with its number are removed,
  // so other errors stay on record.
  std::erase_if(ann.Errors,
                [](const std::string& line) { return line.find("999999") != std::string::npos; });
}

TEST_F(MarketTest, APremiumOfferTakesAPinAndComesFirstAndALateOneExpires) {
  Own(1, 200, 9);
  peer::Give(Lobby().ProfileOf(1), "Item", Pin, 1);
  Phone& ann = Enter();
  OpenOwnOffers(ann);
  PrepareOffer(ann, 1, true);
  ann.Tap("CreateTrade/ConfirmButton");
  ann.Reach("OwnOffer");
  EXPECT_TRUE(ann.Shows("ItemFavouriteImage"));
  // The pin was the sole thing in this list and is used up by the premium offer.
  EXPECT_TRUE(economy::VornInventoryManager::I().BackpackUtilityList.IsEmpty());
  // Four ordinary offers join the premium one and make five, the most a player may have. Coins and
  // chalk would suffice for the sixth, so its refusal comes from the limit.
  for (int i = 0; i < 4; ++i) {
    PrepareOffer(ann, 1);
    ann.Tap("CreateTrade/ConfirmButton");
    ann.Wait(1);
  }
  Picture("market-own-full");
  PrepareOffer(ann, 1);
  ann.Tap("CreateTrade/ConfirmButton");
  EXPECT_TRUE(Says(ann, TooManyOffers));

  Own(2, 50, 0);
  Phone& bob = Enter();
  PrepareToBuy(bob, 1);
  bob.Tap("BuyDetail/ConfirmButton");
  bob.Wait(1);
  // The premium offer was made first and thus has index 0. That Bob's purchase hit it shows that
  // it leads the list he saw.
  EXPECT_EQ(Lobby().GetBooks().All<peer::Market>().at(0).Offers[0].Sold, 1);
  Lobby();
  peer::Clock::MoveOn(1);
  ann.Tap("TradeToggle");
  ann.Tap("MyPostToggle");
  ann.Tap("MyPost/Expired");
  ann.Wait(0.2);
  Picture("market-own-expired");
  ann.Tap("OwnOffer");
  ann.Tap("ClaimButton");
  EXPECT_TRUE(ann.WaitFor([&] { return !ann.Shows("ItemDetail"); }, 2));
  // The letter returns the one unsold piece. Proceeds would have shown as 2, the price of a piece.
  EXPECT_EQ(Lobby().Read(1).Letters[0].Gifts[0].Amount, 1);
}

TEST_F(MarketTest, WithoutTheFeeAnOfferStopsAtThePopupForMissingMoney) {
  // One coin less than the fee of 20, which the popup must state as the missing amount.
  Own(1, 19, 0);
  peer::Give(Lobby().ProfileOf(1), "Equipment", BeltCard, 2);
  Phone& ann = Enter();
  OpenOwnOffers(ann);
  ann.Tap("CreateButton");
  ann.Tap("CreateTrade/Card");
  EXPECT_TRUE(ann.Shows("NoItems"));
  // Nothing can be chosen in this category, so there is no way on. The goods given above are
  // listed under another one.
  EXPECT_FALSE(ann.Find("NextButton")->GetComponent<engine::Button>()->IsInteractable);
  ann.Tap("CreateTrade/LowerBody");
  ann.Tap("NextButton");
  ann.Tap("CreateTrade/MaxButton");
  EXPECT_EQ(ann.Find("QuantityField")->GetComponent<engine::InputField>()->Text(), "2");
  ann.Tap("NextButton");
  ann.Tap("NextButton");
  // The popup takes the place of the summary. After closing it, the player can still go back to
  // the price, so the draft is not lost.
  ann.Reach("VornLayerInsufficientMoneyPopup/CloseButton");
  Picture("market-no-fee");
  EXPECT_EQ(ann.TextOf("InsuffAmount"), "1");
  ann.Tap("VornLayerInsufficientMoneyPopup/CloseButton");
  ann.Tap("PreviousButton");
  ann.Reach("SetPriceText");
}

TEST_F(MarketTest, ALonePlayerTradesWithTheSchool) {
  Own(1, 5000, 10);
  Phone& ann = Enter();
  OfferChalk(ann, 3);
  // Switched on after the offer is made, so the school finds the chalk when it starts trading. The
  // wait below gives it time to buy and to put out goods of its own.
  Lobby().Get<peer::Marketplace>().HasSchoolStall = true;
  ann.Wait(70);
  ann.Tap("TradeToggle");
  ann.Tap("TradePost/Card");
  ann.Reach("Offer");
  Picture("market-offers");
  // Taken once the school's offers are out. From here on coins and goods just change hands, and
  // the school's account is part of the sum.
  const Riches before = Everything();
  ann.Tap("Offer");
  Picture("market-buy");
  ann.Tap("BuyButton");
  Picture("market-buy-confirm");
  ann.Tap("BuyDetail/ConfirmButton");
  EXPECT_TRUE(Reads(ann, "MARKETPLACE_SENT_BY_MAIL"));
  EXPECT_EQ(Everything(), before);
  ann.Tap("MyPostToggle");
  EXPECT_TRUE(Reads(ann, "MARKETPLACE_MY_POST_DETAIL_HEADER_SOLD_OUT"));
  ann.Tap("OwnOffer");
  ann.Reach("ClaimButton");
  EXPECT_EQ(ann.TextOf("UnitSoldText"), "3");

  // Without search criteria, offers of all kinds are returned.
  economy::VornMarketplaceManager client;
  std::set<net::PostItemType> kinds;
  // The set gathers kinds over several answers, so it does not matter whether the three kinds
  // arrive together.
  client.OnPosts.Add(this, [&](const auto& posts) {
    for (const auto& post : posts) kinds.insert(post->ItemType);
  });
  client.MarketplacePostListRequest();
  EXPECT_TRUE(ann.WaitFor([&] { return kinds.size() == 3; }, 2));
}

}  // namespace
}  // namespace hall
