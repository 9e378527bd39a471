/*
 * Plays sending, reading, collecting and deleting letters on simulated phones that talk to a lobby
 * run by the test. Tests prepare profiles and letters directly in the lobby's records, tap through
 * the screens, and then compare the screen, the phone's managers and the lobby's data. The
 * managers are singletons that stand for the phone in use, so that phone must be chosen before its
 * bag or mailbox is read. Lobby().Make sets how the lobby answers until the next call, which is
 * how answers get refused, delayed or lost. The last test needs no phone and checks how links are
 * found in a text.
 */
#include "../../peers/Clock.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Mailbox.h"
#include "HallTest.h"
#include "battle/actors/inventory/ItemPictures.h"
#include "data/localize/ErrorMessageSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "ui/progression/mail/MailUI.h"

namespace hall {
namespace {

using Letter = peer::Profile::Letter;
using peer::Goods;
using testing::ElementsAre;
using testing::IsEmpty;

// Lands in BackpackMaterialList. Tests that read entry 0 of that list rely on chalk being the sole
// material in the bag.
constexpr int32_t Chalk = 1101;

// Post and Befriend write to the lobby's records, while Titles and Coins read what a phone shows
// or believes. Keeping the two sides apart lets a test notice when they disagree.
class MailTest : public HallTest {
 protected:
  void Post(int32_t userId, const Letter& letter) { peer::Post(Lobby().ProfileOf(userId), letter); }
  static void OpenMailbox(Phone& phone) {
    // The button may be tucked away in the sub menu. That menu is opened just when needed, since a
    // tap on its button while the mailbox can already be reached might hide it again.
    if (!phone.CanTap("MailboxButton")) phone.Tap("SubMenuButton");
    phone.Tap("MailboxButton");
    phone.Reach("VornLayerMailbox/CloseButton");
  }
  // Returns the visible titles from top to bottom.
  static std::vector<std::string> Titles(Phone& phone) {
    phone.Use();
    // The map sorts by ascending key, so heights are negated: rows at y = -10 and y = -110 get the
    // keys 10 and 110, and the upper one comes first. Two rows at the same height would overwrite
    // each other.
    std::map<float, std::string> titles;
    for (const auto& row : engine::FindAll<ui::MailUI>()) {
      const std::string title =
          row->GetObject().Find("ItemName")->GetComponent<engine::Label>()->Text;
      titles[-row->GetObject().LocalPosition().y] = title;
    }
    std::vector<std::string> texts;
    for (const auto& [height, title] : titles) texts.push_back(title);
    return texts;
  }
  // This is the balance as the phone knows it. After a lost answer it can differ from the balance
  // in the lobby.
  static int32_t Coins(Phone& phone) {
    return phone.GetHall().Money.AmountOf(net::ZarnCurrency::Coin);
  }
  // Both profiles are changed because each keeps its own list of friends.
  void Befriend(int32_t one, int32_t other) {
    Lobby().ProfileOf(one).Friends.push_back(other);
    Lobby().ProfileOf(other).Friends.push_back(one);
  }
};

TEST_F(MailTest, AGiftWithAMessageReachesAFriendAndIsCollectedOnce) {
  Befriend(1, 2);
  peer::Give(Lobby().ProfileOf(1), "Item", Chalk, 12);
  peer::Give(Lobby().ProfileOf(1), net::ZarnCurrency::Coin, 100);
  // Accounts follow the order of entering: Ann becomes user 1 and Bob user 2, matching the
  // profiles prepared above. Goods are given before that, so the phones find them on entering.
  Phone& ann = Enter();
  Phone& bob = Enter();

  ann.Tap("FriendsButton");
  ann.Tap("SendMailBtn");
  ann.Reach("SelectGiftButton");
  Picture("send-empty");
  ann.Type("MessageInputField", "<b>For you</b>, with love");
  ann.Press(engine::Key::Escape);  // leaves the field
  // With the field left, this second Escape closes the draft and raises the question whether to
  // keep it. The text that Bob reads later proves that the draft outlives both this and the
  // closing of all screens.
  ann.Press(engine::Key::Escape);
  ann.Tap("DraftQuestion/KeepButton");
  ann.GetHall().Hud.CloseScreens();  // as a search for a match does
  ann.Tap("FriendsButton");
  ann.Tap("SendMailBtn");
  ann.Tap("SelectGiftButton");
  // The amount starts at 1, so three taps make 4. At 2 coins a piece the fee is 8, which leaves
  // 100 - 8 = 92 coins and 12 - 4 = 8 pieces of chalk.
  for (int i = 0; i < 3; ++i) ann.Tap("PlusButton");
  Picture("send-gifts");
  ann.Tap("ConfirmBtn");
  Picture("send-ready");
  EXPECT_EQ(ann.TextOf("VornLayerSendMail/SendingFeeText"), "8");
  ann.Tap("SendMailBtn/Caption");
  ASSERT_TRUE(Reads(ann, "SEND_MAIL_SUCCESS")) << ann.Log;
  EXPECT_EQ(Coins(ann), 92);
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList[0]->Quantity, 8);
  // A sent gift must leave the form, or the next letter would offer it again.
  EXPECT_TRUE(ann.Shows("GiftNotSelected"));

  ASSERT_TRUE(bob.WaitFor([&] { return bob.Shows("MoreBadge"); }, 5));
  OpenMailbox(bob);
  EXPECT_THAT(Titles(bob), ElementsAre("Student 1"));
  // A player typed the tags, so they must appear as text instead of making it bold. The expected
  // value therefore goes through SafeLine as well.
  EXPECT_EQ(bob.TextOf("ItemDetail"), engine::SafeLine("<b>For you</b>, with love"));
  bob.Tap("CollectButton");
  ASSERT_TRUE(bob.WaitFor([&] { return bob.Shows("NoMsg"); }, 5));
  EXPECT_FALSE(bob.Shows("CollectAllButton"));
  // The same expression gave Ann's 8 pieces above. Now Bob's phone is in use, and his bag holds
  // the 4 he was sent.
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList[0]->Quantity, 4);
  // Reading after a new start of the servers shows that the collected letter does not come back
  // from stored data.
  StartServers();
  EXPECT_THAT(Lobby().Read(2).Letters, IsEmpty());
}

TEST_F(MailTest, OneLetterIsCollectedAndThenAllOthersButNoneThatIsTooOld) {
  Phone& ann = Enter();
  OpenMailbox(ann);
  Picture("mail-empty");
  ann.Tap("VornLayerMailbox/CloseButton");
  Post(1, {.Title = "A", .Gifts = {Goods(net::ZarnCurrency::Coin, 30), Goods("Item", Chalk, 2)}});
  Post(1, {.Title = "B", .Gifts = {Goods(net::ZarnCurrency::Coin, 5), Goods("Item", Chalk, 1)}});
  peer::Clock::MoveOn(40);
  // The end of C has passed, so it must not be listed. A and B were posted before the clock moved
  // on and have no end given, yet they stay. The end of D, 1,900,000,000 seconds after 1970, is
  // the 17 March 2030 expected below.
  Post(1, {.Title = "C", .ExpireDate = 1'700'000'000});
  Post(1, {.Title = "D", .Message = std::string(250, 'W'), .ExpireDate = 1'900'000'000});
  OpenMailbox(ann);
  Picture("mail-full");
  EXPECT_THAT(Titles(ann), ElementsAre("D", "B", "A"));
  EXPECT_TRUE(ann.Shows("Kept until 17 March 30"));

  // D brings no gifts, so the button that is hit belongs to B, the next one down. Its 5 coins are
  // the proof.
  ann.Tap("CollectButton");
  ann.Wait(1);
  EXPECT_THAT(Titles(ann), ElementsAre("D", "A"));
  EXPECT_EQ(Coins(ann), 5);
  // This takes the 30 coins and 2 pieces of A, which makes 35 coins and 3 pieces with those of B.
  // D has nothing to collect and an unread message, so it must survive.
  ann.Tap("CollectAllButton");
  ann.Wait(1);
  EXPECT_THAT(Titles(ann), ElementsAre("D")) << "nobody has read it";
  Picture("mail-unread");
  ann.Tap("DeleteAllButton");
  ann.Reach("AgreeButton");
  Picture("mail-delete");
  // Back answers the question with no, so D is still there.
  ann.Press(engine::Key::Back);
  EXPECT_THAT(Titles(ann), ElementsAre("D"));
  ann.Tap("DeleteAllButton");
  Post(1, {.Title = "E"});
  ann.Use();
  // Fetches the letters at once instead of waiting for the next regular request. The list then
  // contains E, which the player had not seen when the question came up, so the question has to
  // go.
  economy::VornMailboxManager::I().OnGetRequest(true);
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("AgreeButton")) << "it was not about the new letter";
  ann.Tap("DeleteAllButton");
  ann.Tap("AgreeButton");
  ann.Wait(1);
  EXPECT_TRUE(ann.Shows("NoMsg"));
  EXPECT_EQ(Coins(ann), 35);
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList[0]->Quantity, 3);
  EXPECT_FALSE(ann.Shows("MoreBadge"));
}

TEST_F(MailTest, WhoeverDeletesALetterSparesTheNewOneThatTakesItsPlace) {
  Post(1, {.Title = "A"});
  Phone& ann = Enter();
  OpenMailbox(ann);
  const engine::Vector2 place = ann.Reach("DeleteButton");
  // The finger goes down on the button of A and stays there while B arrives on top and shifts the
  // rows. When it is lifted at the same place, neither letter may be deleted.
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, place);
  ann.Wait(0.1);
  Post(1, {.Title = "B"});
  ann.Use();
  economy::VornMailboxManager::I().OnGetRequest(true);
  ann.Wait(0.5);
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Ended, place);
  ann.Wait(1);
  EXPECT_THAT(Titles(ann), ElementsAre("B", "A"));
}

TEST_F(MailTest, WhatFindsNoRoomStaysInTheMailboxAndIsNotAnnounced) {
  constexpr int32_t StrawHat = 2201;
  // Fills the bag for equipment to its last place. Chalk still fits, as the check of what is
  // announced shows, so one letter holds a gift that finds room and one that does not.
  peer::Give(Lobby().ProfileOf(1), "Equipment", StrawHat, peer::InventoryCapacity);
  Post(1, {.Title = "A", .Gifts = {Goods("Equipment", StrawHat), Goods("Item", Chalk, 2)}});
  Phone& ann = Enter();
  OpenMailbox(ann);
  // Amounts are added up per item. Chalk announced twice would give 4 instead of 2, and a hat
  // announced by mistake would add a second entry.
  std::map<int32_t, int32_t> announced;
  ann.GetHall().Goods.OnToast.Add(
      this, [&](const auto& item, int32_t amount) { announced[item.ItemId] += amount; });
  ann.Tap("CollectAllButton");
  EXPECT_TRUE(Reads(ann, "SEND_ITEM_TO_MAILBOX"));
  EXPECT_THAT(announced, ElementsAre(std::pair(Chalk, 2)));
  ann.Wait(1);
  Picture("mail-full-bag");
  EXPECT_THAT(Titles(ann), ElementsAre("A"));
}

TEST_F(MailTest, WhoeverGetsMoreTimeForARentalIsToldOfIt) {
  // The same record serves as property and as gift. The player already has the rental with one day
  // left, so collecting brings more time instead of another item, and that must be told too.
  peer::Profile::Item rental = Goods("Equipment", 2201);
  rental.ExpireDate = int32_t(peer::Clock::Now()) + 24 * 3600;
  peer::Give(Lobby().ProfileOf(1), rental);
  Post(1, {.Title = "A", .Gifts = {rental}});
  Phone& ann = Enter();
  OpenMailbox(ann);
  ann.Tap("CollectButton");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("You got"); }, 3));
}

TEST_F(MailTest, GoodsWaitAlsoInLettersThatOnceHadAnEnd) {
  Post(1, {.Title = "A", .Gifts = {Goods("Item", Chalk, 1)}});
  // The end is set on the letter after posting, and the servers then start with it. Second 1 of
  // 1970 is long past, but unlike the expired letter C in the test above, this one carries a gift
  // and must remain visible.
  Lobby().Do([&] { Lobby().ProfileOf(1).Letters[0].ExpireDate = 1; });
  StartServers();
  Phone& ann = Enter();
  OpenMailbox(ann);
  EXPECT_THAT(Titles(ann), ElementsAre("A"));
}

TEST_F(MailTest, ADoubleTapThatCollectsDeletesNoLetterThatMovesUp) {
  for (const char* title : {"A", "B"}) Post(1, {.Title = title});
  Post(1, {.Title = "C", .Gifts = {Goods(net::ZarnCurrency::Coin, 5)}});
  Phone& ann = Enter();
  OpenMailbox(ann);
  // The place is remembered because C disappears after the first tap and B moves up, with a button
  // for deleting instead of collecting. The second tap, 0.2 seconds later, must not trigger that
  // one.
  const engine::Vector2 place = ann.Reach("CollectButton");
  for (int tap = 0; tap < 2; ++tap) {
    ann.TapAt(place);
    ann.Wait(0.2);
  }
  EXPECT_THAT(Titles(ann), ElementsAre("B", "A"));
  // A deliberate tap after the pause still deletes, so the protection against double taps does not
  // last.
  ann.Tap("DeleteButton");
  ann.Wait(1);
  EXPECT_THAT(Titles(ann), ElementsAre("A"));
}

TEST_F(MailTest, AFriendsLetterStaysUntilThereIsRoomForItsGift) {
  constexpr int32_t Fluff = 1103, Stack = 99;
  // Full stacks of 99 occupy the whole space for materials, so fluff, being another item, finds no
  // place.
  peer::Give(Lobby().ProfileOf(1), "Item", Chalk, Stack * peer::InventoryCapacity);
  Post(1, {.SenderId = 2,
           .Title = "Bob",
           .Message = "For you",
           .Gifts = {Goods("Item", Fluff, 2), Goods(net::ZarnCurrency::Coin, 5)}});
  Phone& ann = Enter();
  OpenMailbox(ann);
  ann.Tap("CollectAllButton");
  ann.Wait(1);
  EXPECT_THAT(Titles(ann), ElementsAre("Bob"));
  EXPECT_EQ(ann.TextOf("ItemDetail"), "For you");
  // The coins need no room and are paid at the first attempt. The second attempt must bring the
  // fluff alone, so the balance stays at 5 instead of rising to 10.
  EXPECT_EQ(Coins(ann), 5);
  Lobby().ProfileOf(1).Items.clear();
  ann.Tap("CollectButton");
  ann.Wait(1);
  EXPECT_TRUE(ann.Shows("NoMsg"));
  EXPECT_EQ(Coins(ann), 5);
  EXPECT_EQ(peer::CountOf(Lobby().Read(1), Goods("Item", Fluff)), 2);
}

TEST_F(MailTest, ALongLetterIsReadToItsEndAndEveryGiftHasItsPicture) {
  constexpr int32_t OwlCard = 2101, StrawHat = 2201, CardPack = 3105, GreenFreshman = 24,
                    BirthdaySet = 4021;
  std::string message = "Dear students,\n";
  for (int day = 1; day <= 60; ++day) message += "Lessons begin at eight. ";
  message += "\nThe timetable is at https://school.example/timetable.";
  // The gifts cover a currency, an item, two pieces of equipment, a reward, a colour and a
  // package, so pictures of different kinds of goods are looked up.
  Post(1, {.Title = "News",
           .Message = message,
           .Gifts = {Goods(net::ZarnCurrency::Crystal, 5), Goods("Item", Chalk, 12),
                     Goods("Equipment", OwlCard), Goods("Equipment", StrawHat),
                     Goods("Reward", CardPack), Goods("ObjectColor", GreenFreshman),
                     Goods("Package", BirthdaySet)}});
  Phone& ann = AddPhone(true);  // Pictures are only loaded for a display.
  ann.SignIn();
  ann.AwaitHall();
  OpenMailbox(ann);
  Picture("mail-news");
  const auto error = battle::ItemPictures::ErrorSprite();
  const auto gifts = ann.Find("RewardList")->Children();
  ASSERT_EQ(gifts.size(), 7U);
  for (int number = 0; engine::Object * gift : gifts) {
    const auto icon = gift->Find("Picture/ItemImage")->GetComponent<engine::Image>()->Sprite;
    // An icon counts as missing both when there is no sprite and when the sprite for errors took
    // its place.
    EXPECT_TRUE(icon && icon != error) << "gift " << ++number;
  }
  ann.Tap("ItemDetail");
  ann.Reach("Letter/CloseButton");
  Picture("mail-letter");
  // Position 0 is the end of the text.
  ann.Find("LetterPage")->GetComponent<engine::ScrollRect>()->SetVerticalPosition(0);
  Picture("mail-letter-end");
  const auto cornersOf = [&](const char* what) {
    return engine::RectOf(*ann.Find(what)).WorldCorners();
  };
  // Scrolled to the end, text and page must meet at this corner to within 1 unit. Otherwise the
  // last lines would be cut off or followed by a gap.
  EXPECT_NEAR(cornersOf("LetterText")[0].y, cornersOf("LetterPage")[0].y, 1);
  // The tags close before the full stop, so it does not become part of the address.
  EXPECT_THAT(ann.TextOf("LetterText"), testing::EndsWith("timetable</color></link>."));
}

TEST_F(MailTest, WhateverTheLobbyAnswersOrDoesNotNoLetterIsPaidTwiceOrLost) {
  Phone& ann = Enter();
  const auto coinsOfLobby = [&] { return Lobby().Read(1).Coins; };
  for (const char* title : {"A", "B", "C", "D"}) {
    Post(1, {.Title = title, .Gifts = {Goods(net::ZarnCurrency::Coin, 10)}});
  }
  OpenMailbox(ann);
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  ann.Tap("CollectButton");
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.Shows(data::ErrorMessageSystem::I().Get(peer::Refusal::Maintenance)); }, 5));
  EXPECT_THAT(Titles(ann), ElementsAre("D", "C", "B", "A"));

  // The answer to the first request is lost. The answer to the second one counts for both.
  Lobby().Make({.IsSilent = true});
  ann.Tap("CollectButton");
  // The lobby has paid out D although the phone reports a time-out.
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 15));
  Lobby().Make({});
  ann.Use();
  // Number 2 is B. Its 10 coins and the 10 of D, paid unnoticed before, make 20, and both letters
  // leave the list.
  economy::VornMailboxManager::I().OnReadRequest({2});
  ann.Wait(1);
  EXPECT_THAT(Titles(ann), ElementsAre("C", "A"));
  EXPECT_EQ(Coins(ann), 20);

  Lobby().Make({.Delay = 1});
  // Two taps and a direct request for A follow without waiting for answers, so a letter may be
  // asked for twice. C and A add 10 coins each to the 20, and any other sum than 40 would mean a
  // double or missing payment.
  ann.Tap("CollectButton");
  ann.Tap("CollectButton");
  economy::VornMailboxManager::I().OnReadRequest({1});
  ann.Wait(3);
  EXPECT_TRUE(ann.Shows("NoMsg"));
  EXPECT_EQ(Coins(ann), 40);
  EXPECT_EQ(coinsOfLobby(), 40);

  Lobby().Make({.IsSilent = true});
  ann.Tap("VornLayerMailbox/CloseButton");
  ann.Tap("SubMenuButton");
  ann.Tap("MailboxButton");
  EXPECT_TRUE(ann.Shows("VornLayerLoadingInGame"));
  // A mailbox that cannot be loaded must give the screen back to the player instead of loading
  // forever.
  EXPECT_TRUE(ann.WaitFor([&] { return !ann.Shows("VornLayerLoadingInGame"); }, 11));
  EXPECT_FALSE(ann.Shows("VornLayerMailbox"));
}

TEST_F(MailTest, AGiftWhoseAnswerIsLostDisappearsOnceTheLobbyCanBeAsked) {
  Befriend(1, 2);
  peer::Give(Lobby().ProfileOf(1), "Item", Chalk, 3);
  peer::Give(Lobby().ProfileOf(1), net::ZarnCurrency::Coin, 5);
  Phone& ann = Enter();
  ann.Tap("FriendsButton");
  ann.Tap("SendMailBtn");
  ann.Tap("SelectGiftButton");
  ann.Tap("ConfirmBtn");
  Lobby().Make({.IsSilent = true});
  ann.Tap("SendMailBtn/Caption");
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 11));
  Lobby().Make({});
  // Nothing is tapped here. The phone learns by itself that the gift of one piece for a fee of 2
  // went through: 5 - 2 = 3 coins and 3 - 1 = 2 pieces. Exactly one letter at the friend shows
  // that it was not sent again.
  EXPECT_TRUE(ann.WaitFor([&] { return Coins(ann) == 3; }, 11));
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList[0]->Quantity, 2);
  EXPECT_TRUE(ann.Shows("GiftNotSelected"));
  EXPECT_EQ(Lobby().Read(2).Letters.size(), 1U);
}

TEST_F(MailTest, ARefusedGiftStaysWithItsOwner) {
  Befriend(1, 2);
  peer::Give(Lobby().ProfileOf(1), "Item", Chalk, 3);
  peer::Give(Lobby().ProfileOf(1), net::ZarnCurrency::Coin, 5);
  Phone& ann = Enter();
  ann.Tap("FriendsButton");
  ann.Tap("SendMailBtn");
  ann.Tap("SelectGiftButton");
  // The friendship ends in the lobby while the form is open, so the phone still lets the gift go
  // out and the lobby refuses it.
  Lobby().ProfileOf(1).Friends.clear();
  ann.Type("QuantityField", "99");
  // Tapping elsewhere leaves the field, and 99 is cut to the 3 pieces owned. Their fee of 6
  // exceeds the 5 coins, whereas the single piece chosen next costs 2.
  ann.Tap("MailInventory/SendingFeeText");
  EXPECT_EQ(ann.Find("QuantityField")->GetComponent<engine::InputField>()->Text(), "3");
  EXPECT_FALSE(ann.Find("ConfirmBtn")->GetComponent<engine::Button>()->IsInteractable)
      << "three of them cost 6";
  ann.Tap("MinButton");
  ann.Tap("ConfirmBtn");
  ann.Tap("SendMailBtn/Caption");
  EXPECT_TRUE(ann.WaitFor(
      [&] {
        // The popup has to begin with this text, and more may follow it.
        return ann.Shows("VornLayerPopup") &&
               ann.TextOf("VornLayerPopup").find(data::LocalizeSystem::Get("SEND_MAIL_FAILED")) ==
                   0;
      },
      5));
  EXPECT_TRUE(ann.Shows("GiftSelected"));
  EXPECT_EQ(Coins(ann), 5);
  EXPECT_EQ(economy::VornInventoryManager::I().BackpackMaterialList[0]->Quantity, 3);
}

TEST(MailLinks, OnlySecurePagesAreFoundAndWithoutWhatFollows) {
  // Pairs of a text and the link expected in it, empty if there is none. Query and fragment belong
  // to a link, but a closing comma, bracket or full stop does not. The search goes on after an
  // unsuitable address, here one without encryption and one whose host has no dot. Hosts with an
  // empty part, as in "a..b", do not count.
  const std::pair<const char*, const char*> cases[] = {
      {"See https://a-b.example/x?y=1#z, or ask.", "https://a-b.example/x?y=1#z"},
      {"(https://school.example).", "https://school.example"},
      {"http://school.example https://one https://two.example", "https://two.example"},
      {"https://.example https://a..b", ""},
      {"ftp://school.example", ""},
      {"", ""}};
  for (const auto& [text, link] : cases) EXPECT_EQ(ui::MailUI::FindLink(text), link) << text;
}

}  // namespace
}  // namespace hall
