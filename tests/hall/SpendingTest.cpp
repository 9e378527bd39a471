/*
 * Checks that nothing is paid for twice or unasked, however hurried the player and however late or
 * silent the lobby. Payments holds requests that are called directly, while Ways holds the taps
 * that lead to a payment through the screens. After every step the fixture writes down what the
 * lobby says the player owns and counts a payment when that text has changed. A test therefore
 * enters with EnterRich, sets the lobby's delay or silence with Make, pays, and compares the count
 * or the text. Settle puts the lobby back to normal before the next payment of a loop.
 */
#include <regex>

#include "../../peers/Clock.h"
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Calendars.h"
#include "../../peers/lobby/Catalogue.h"
#include "../../peers/lobby/Mailbox.h"
#include "../../peers/lobby/Marketplace.h"
#include "HallTest.h"
#include "data/tables/ProgressionTables.h"
#include "economy/mail/VornMailboxManager.h"
#include "economy/shop/ShopCatalogue.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/BackpackFeature.h"
#include "hall/features/ShopFeature.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "social/chat/VornChatMessageManager.h"
#include "ui/inventory/VornLayerSell.h"
#include "ui/progression/pass/VornLayerSchoolPass.h"
#include "ui/shop/gacha/VornLayerGacha.h"
#include "ui/shop/market/VornLayerMarketplace.h"
#include "ui/wardrobe/classroom/SkillUpgradePanel.h"

namespace hall {
namespace {

using economy::VornInventoryManager;
using economy::VornMailboxManager;

constexpr int32_t Chalk = 1101, Fluff = 1103, Booster = 1204, Megaphone = 1201, Eraser = 1202,
                  PackTicket = 202, Lunchbox = 3101, OwlCard = 2101, Freshmen = 7, BigSwing = 502;

template <class Screen>
Screen& Get() {
  return *engine::FindFirst<Screen>(true);
}

// Goes through the four lists in order and returns the first slot with this item. It throws a
// logic_error when there is none, which PayOnce would not catch, as that handles only
// runtime_error.
economy::SlotRef SlotOf(int32_t itemId) {
  const auto& owned = VornInventoryManager::I();
  for (const auto& backpack : {owned.BackpackCardList, owned.BackpackLootBoxList,
                               owned.BackpackMaterialList, owned.BackpackUtilityList}) {
    for (const auto& slot : backpack) {
      if (slot->ItemId == itemId) return slot;
    }
  }
  throw std::logic_error("the player does not own " + std::to_string(itemId));
}

economy::ProductRef ProductOf(data::ZarnTabShop tab) {
  return economy::ListProducts(peer::ListOffers({}))[tab].at(0);
}

// The recipient is the player whom EnterRich makes a friend. For a gift from the shop, id is the
// product and is passed twice, as with 2201; for a letter, id is the UID of an owned slot and the
// second argument is the item itself.
void SendGift(bool isShop, const char* type, int32_t id) {
  net::SendMailRequest request;
  request.UserId = 2;
  request.IsShop = isShop;
  request.InventoryType = type;
  request.ItemUID = id;
  request.Quantity = 1;
  VornMailboxManager::I().SendMailRequest(request, isShop ? id : Chalk);
}

economy::ItemRequests& Uses(Hall& hall) {
  return hall.Get<BackpackFeature>().Requests();
}

// Every request that can cost something.
constexpr struct {
  const char* Name;
  // Sends the request without going through the taps. The lambdas capture nothing, so they convert
  // to plain function pointers, and each looks up slots and screens anew when it is called.
  void (*Pay)(Hall& hall);
} Payments[] = {
    {"shop",
     [](Hall& hall) {
       hall.Get<ShopFeature>().Client().PurchaseItem(*ProductOf(data::ZarnTabShop::Currency),
                                                     economy::ZarnShopPage::DovelShop);
     }},
    {"pack",
     [](Hall& hall) {
       hall.Get<ShopFeature>().Client().PurchasePack(*ProductOf(data::ZarnTabShop::Cards),
                                                     economy::ZarnShopPage::DovelShop);
     }},
    {"workshop", [](Hall& hall) { hall.Get<ShopFeature>().Client().CraftItem(1); }},
    {"materials",
     [](Hall& hall) {
       net::CraftMaterial line;
       line.ItemType = net::MetadataType::Item;
       line.ItemId = Chalk;
       line.Amount = 2;
       hall.Get<ShopFeature>().Client().BuyMaterial({line});
     }},
    {"capsule",
     [](Hall&) {
       const auto offer = engine::New<net::UserGachaTicket>();
       offer->TicketId = 1;
       offer->CurrencyType = "VirtualCurrency";
       // No tap has chosen a container on this screen, so it is set by hand before the roll.
       Get<ui::VornLayerGacha>().SelectedContainerId = 1;
       Get<ui::VornLayerGacha>().OnGachaRollRequest(offer);
     }},
    {"sale",
     [](Hall& hall) {
       Uses(hall).SellItemRequest(SlotOf(Chalk), 1, net::InventoryType::Material);
     }},
    {"booster", [](Hall& hall) { Uses(hall).UseBoosterRequest(SlotOf(Booster)); }},
    {"box", [](Hall& hall) { Uses(hall).OpenLootBoxRequest(SlotOf(Lunchbox)); }},
    {"ticket", [](Hall& hall) { Uses(hall).OpenOpenPackRequest(SlotOf(PackTicket)); }},
    {"salvage",
     [](Hall& hall) {
       // A separate record with the slot's UID and an amount of 1, so that one card is salvaged
       // and not all nine that EnterRich gives.
       const auto card = engine::New<net::UserItem>();
       card->Id = SlotOf(OwlCard)->UID;
       card->ItemId = OwlCard;
       card->Amount = 1;
       Uses(hall).SalvageRequest({card}, net::InventoryType::Card);
     }},
    {"letter", [](Hall&) { SendGift(false, "Material", SlotOf(Chalk)->UID); }},
    {"gift", [](Hall&) { SendGift(true, "Equipment", 2201); }},
    {"offer",
     [](Hall&) {
       net::PostData post;
       post.ItemId = Chalk;
       post.ItemType = net::PostItemType::Item;
       post.Price = 2;
       post.Quantity = 1;
       Get<ui::VornLayerMarketplace>().OnCreatePost(post, false);
     }},
    {"pass points", [](Hall&) { Get<ui::VornLayerSchoolPass>().OnPurchaseBoost(1); }},
    {"premium pass", [](Hall&) { Get<ui::VornLayerSchoolPass>().OnPurchaseUpgrade(1); }},
    {"skill",
     [](Hall&) {
       // Describes the wanted state and not the present one: this skill at level 2. The list is
       // created first so that there is something to add to.
       const auto skills = engine::New<net::UserSkill>();
       skills->DepartmentId = Freshmen;
       skills->ClassSkillList = skills->ClassSkillList.New();
       skills->ClassSkillList.Add(engine::New<net::ClassSkill>());
       skills->ClassSkillList[0]->SkillId = BigSwing;
       skills->ClassSkillList[0]->Level = 2;
       Get<ui::SkillUpgradePanel>().OnLearnSkill(skills);
     }},
    {"eraser",
     [](Hall&) {
       Get<ui::SkillUpgradePanel>().OnResetSkill(data::CharacterClassDepartment(Freshmen),
                                                 SlotOf(Eraser)->UID);
     }},
    {"quest",
     [](Hall& hall) {
       // Exchanges the first quest of the Sub kind and returns at once, so the loop does not go on
       // over the list after the request. Without such a quest nothing is sent.
       const auto& quests = hall.Get<AchievementFeature>().Manager();
       for (const auto& quest : quests.UserQuests) {
         const bool isErrand = (*quests.QuestDict.Find(quest->AchievementId))->SubType ==
                               data::AchievementSubType::Sub;
         if (isErrand)
           return hall.Get<AchievementFeature>().Manager().ChangeQuest(quest->AchievementId);
       }
     }},
    {"megaphone",
     [](Hall&) {
       // The category is chosen before sending, because it is the message to the world that costs
       // a megaphone.
       auto& chat = social::VornChatMessageManager::I();
       chat.ChangeCategory(net::ZarnChatCategory::World);
       chat.Send("Hello");
     }},
};

// One manner of tapping. For example {3, 0.06, 0.2} taps three times with 0.06 s after each tap,
// while the lobby takes 0.2 s.
struct Finger {
  int Taps;
  double Interval;  // in seconds
  double Delay;     // of the lobby
};

class SpendingTest : public HallTest {
 protected:
  void Step() override {
    HallTest::Step();
    // exchange stores the new text and returns the old one. The right side is a reference that is
    // read only when the comparison runs, so old is compared with new. Several changes within one
    // step count as one.
    if (std::exchange(m_Riches, Riches()) != m_Riches) ++m_Payments;
  }
  Phone& EnterRich() {
    // The lobby's profile is filled before Enter, so that the player signs in with all of this
    // already owned.
    peer::Profile& profile = Lobby().ProfileOf(1);
    profile.Coins = profile.Crystals = profile.Tickets = 50000;
    // The friendship is entered on both sides, since letters and gifts go to player 2.
    profile.Friends = {2};
    Lobby().ProfileOf(2).Friends = {1};
    for (const int32_t item : {Chalk, Fluff, Booster, Megaphone, Eraser, PackTicket}) {
      peer::Give(profile, "Item", item, 90);
    }
    // The steps in Ways find the booster by the text 91 and the ticket by the text 90, so these
    // amounts and those steps have to change together.
    peer::Give(profile, "Item", Booster, 1);  // The backpack shows 91, unlike for the others.
    peer::Give(profile, "Reward", Lunchbox, 20);
    peer::Give(profile, "Equipment", OwlCard, 9);
    // One letter for each payment, because the first test reads another one in every round.
    for (int i = 0; i < int(std::size(Payments)); ++i) {
      peer::Post(profile, {.Title = "Free", .Gifts = {peer::Goods(net::ZarnCurrency::Coin, 1)}});
    }
    Phone& phone = Enter();
    // The first exchange of a day is free.
    for (const auto& [name, pay] : Payments) {
      // Compared as a string, since two const char pointers would compare their addresses.
      if (name == std::string("quest")) pay(phone.GetHall());
    }
    phone.GetHall().Get<ShopFeature>().Client().OpenShopRequest(economy::ZarnShopPage::DovelShop);
    phone.Wait(1);
    phone.GetHall().Screens.HideCovering();
    return phone;
  }
  // Everything that somebody can pay with.
  std::string Riches() {
    // Reads the lobby's record and not the game's copy, so a payment shows up even if its answer
    // never arrives.
    const peer::Profile& own = Lobby().Read(1);
    std::string text = engine::Format("{0} {1} {2}", own.Coins, own.Crystals, own.Tickets);
    for (const auto& item : own.Items) text += engine::Format(" {0}:{1}", item.Id, item.Amount);
    // Puts the skill and its level into one number: skill 502 at level 2 gives 5022. Learning and
    // resetting both change the text.
    for (const auto& skill : own.Skills)
      text += engine::Format(" {0}", skill.Id * 10 + skill.Level);
    return text;
  }
  // Opens what the stand-in lobby keeps closed for other tests.
  void OpenEverything(Phone& phone) {
    Lobby().Get<peer::Marketplace>().HasSchoolStall = true;
    Lobby().Get<peer::Calendars>().IsOpen = true;
    Lobby().ProfileOf(1).Calendars = {{.Id = 1, .Day = 2}, {.Id = 3, .Day = 9}};
    // Comes last, so that the check runs with all the changes above in place; the player had
    // already entered before them.
    phone.GetHall().Lobby.Check();
  }
  static void PayEverything(Phone& phone) {
    // Several payments reach their managers and screens through globals and not through the hall
    // they are given, so this phone is made the current one first.
    phone.Use();
    for (const auto& [name, pay] : Payments) pay(phone.GetHall());
  }
  // Taps several times. "A > B" drags once, and "A = text" types once.
  void TapQuickly(Phone& phone, const std::string& step, int taps, double interval) {
    // The separators are three characters long, hence the 3 added to find the second part.
    // Dragging and typing return early and ignore the taps and the interval.
    if (const std::size_t arrow = step.find(" > "); arrow != std::string::npos) {
      const engine::Vector2 to = phone.Reach(step.substr(arrow + 3));
      const engine::Vector2 from = phone.Reach(step.substr(0, arrow));
      return phone.Carry(from, to);
    }
    if (const std::size_t sign = step.find(" = "); sign != std::string::npos)
      return phone.Type(step.substr(0, sign), step.substr(sign + 3));
    const auto list =
        phone.Find(step) ? phone.Find(step)->GetComponentInParent<engine::ScrollRect>() : nullptr;
    // Something in a list may be out of sight, so the list is scrolled before the place is looked
    // up.
    if (list && !phone.CanTap(step)) list->SetVerticalPosition(0);
    // The place is determined once. Later taps land on the same point even if the first has
    // brought up another screen there, as those of a real finger would.
    const engine::Vector2 place = phone.Reach(step);
    // Shorter steps let small intervals take effect: 0.06 s is six steps here, but is no multiple
    // of the usual 0.04 s.
    m_Frame = 0.01;
    for (int i = 0; i < taps; ++i) {
      phone.TapAt(place);
      phone.Wait(interval);
    }
    m_Frame = 0.04;
    // Longer than any delay that PayOnce is given here, at most 0.3 s, so the answers are in
    // before the caller counts.
    phone.Wait(1.5);
  }
  // Taps through the steps of a payment, except the last two.
  static void PrepareToPay(Phone& phone, const std::vector<std::string>& steps) {
    // The menu is tapped only if the first step cannot be tapped yet.
    phone.Reach("SubMenuButton");
    if (!phone.CanTap(steps[0])) phone.Tap("SubMenuButton");
    // Adding 2 to i avoids subtracting from an unsigned size. Callers use the last two steps
    // themselves, so each way needs at least two, and a drag or typed text may stand only among
    // those, because Tap does not split them.
    for (std::size_t i = 0; i + 2 < steps.size(); ++i) phone.Tap(steps[i]);
    phone.Wait(1);
  }
  // The finger hurries only at the last two steps.
  void PayOnce(Phone& phone, const std::string& name, const std::vector<std::string>& steps,
               const Finger& finger) {
    SCOPED_TRACE(engine::Format("{0}: {1} taps, one every {2} s, {3} s to the lobby", name,
                                finger.Taps, finger.Interval, finger.Delay));
    // A step that cannot be reached becomes a failure of this way alone, and the remaining ways
    // still run.
    try {
      PrepareToPay(phone, steps);
      // The delay starts only after the preparation, and the count starts at zero after it, so
      // neither is affected by the way to the question.
      Lobby().Make({.Delay = finger.Delay});
      m_Payments = 0;
      TapQuickly(phone, steps[steps.size() - 2], finger.Taps, finger.Interval);
      EXPECT_EQ(m_Payments, 0) << "nobody has seen the question yet";
      TapQuickly(phone, steps.back(), finger.Taps, finger.Interval);
      // Exactly one: none would mean that the hurry lost the payment, and two that a repeated tap
      // paid again.
      EXPECT_EQ(m_Payments, 1);
      Picture("spent-" + name);
    } catch (const std::runtime_error& error) {
      ADD_FAILURE() << error.what();
    }
    Settle(phone);
  }
  // Ends the delay or silence first, then gives late answers time to arrive before the comparison.
  // PayOnce calls it after a failure as well, so the next way does not inherit the trouble.
  void Settle(Phone& phone) {
    Lobby().Make({});
    phone.Wait(1.5);
    phone.GetHall().Screens.HideCovering();
    ExpectInStep(phone);
  }

  std::string m_Riches;
  // The first step already counts as a change, from the empty text, so a test sets this to 0 right
  // before the part that it measures.
  int m_Payments = 0;  // how often the player's riches have changed
};

TEST_F(SpendingTest, WhileAResultIsOpenNothingElseIsPaidAndNothingCountsTwice) {
  Phone& ann = EnterRich();
  for (int32_t letter = 1; const auto& [name, pay] : Payments) {
    SCOPED_TRACE(name);
    // The answer is lost. A free reward does not end the doubt.
    const std::string before = Riches();
    // The lobby still carries out the request but does not answer, which is why the riches differ
    // below while the game knows nothing of it.
    Lobby().Make({.IsSilent = true});
    ann.Use();
    pay(ann.GetHall());
    ann.Wait(0.2);
    EXPECT_NE(Riches(), before);
    PayEverything(ann);
    ann.Wait(10.3);
    Lobby().Make({});
    ann.Use();
    VornMailboxManager::I().OnReadRequest({letter++});
    ann.Wait(0.3);
    // Taken only after the letter has been read, so that its free coin is not mistaken for a
    // payment.
    const std::string after = Riches();
    PayEverything(ann);
    ann.Wait(0.1);
    EXPECT_EQ(Riches(), after);
    Settle(ann);

    // The answer arrives after the inventory, and in front of that to the next request of its kind.
    Lobby().Make({.Delay = 12.5});
    ann.Use();
    pay(ann.GetHall());
    ann.Wait(10.3);
    Lobby().Make({});
    PayEverything(ann);
    ann.Wait(1);
    ExpectInStep(ann);
    // Counted from the first payment, its answer is due at 12.5 s. This second one goes out at
    // 11.3 s and is answered at 13.8 s, so the old answer arrives while the new request is
    // waiting.
    Lobby().Make({.Delay = 2.5});
    ann.Use();
    pay(ann.GetHall());
    ann.Wait(0.2);
    Lobby().Make({});
    ann.Wait(3);
    Settle(ann);
  }
}

TEST_F(SpendingTest, WhileAQuestionIsOpenNoPriceChanges) {
  Phone& ann = EnterRich();
  // Saved before the servers are replaced below, because the new ones load the player from the
  // folder.
  Lobby().GetBooks().Save();
  // The same change doubles every price, so it does not matter which one the player was asked for.
  const std::string tables = m_Folder + "/new/MasterData";
  std::filesystem::create_directories(tables);
  std::filesystem::copy("content/MasterData", tables, std::filesystem::copy_options::recursive);
  for (const char* table : {"AlchemyDetail", "Equipment", "GachaponContainerTicket", "Item",
                            "Package", "SchoolPassBoost", "SchoolPassPackage"}) {
    const std::string file = engine::Format("{0}/{1}.json", tables, table);
    // Puts the digit 2 in front of the number, so 150 becomes 2150 and even 0 becomes 20. Keys
    // that merely end in one of these words match too.
    static const std::regex price("(price|sending_fee|quantity|net_amount)\": ([0-9]+)");
    engine::ReplaceFile(file, std::regex_replace(*engine::ReadWholeFile(file), price, "$1\": 2$2"));
  }
  // The old servers must be gone before the new ones take the same ports on the same network.
  m_Current.reset();
  m_Servers.reset();
  m_Servers.emplace(peer::GameServersOptions{.Folder = m_Folder,
                                             .ContentFolders = {"content", m_Folder + "/new"},
                                             .LoginPort = 7300,
                                             .LobbyPort = 7100,
                                             .Network = &m_Network});
  const std::string before = Riches();
  // For ten seconds the game, which still has the old tables, tries every payment, and the lobby
  // must accept none.
  for (int moment = 0; moment < 20; ++moment) {
    PayEverything(ann);
    ann.Wait(0.5);
  }
  EXPECT_EQ(Riches(), before);
  Picture("new-prices");
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.Controller(); }));
  ann.SignIn();
  ann.AwaitHall();
  // The same request goes through after signing in again, which shows that the old prices were
  // what stopped it.
  ann.GetHall().Get<ShopFeature>().Client().CraftItem(1);
  ann.Wait(0.5);
  EXPECT_NE(Riches(), before);
}

TEST_F(SpendingTest, AQuestionStaysOpenIfItsRequestWasNotSent) {
  Phone& ann = EnterRich();
  ann.Reach("SubMenuButton");
  if (!ann.CanTap("HallInventoryButton")) ann.Tap("SubMenuButton");
  for (const char* each : {"HallInventoryButton", "MaterialToggle", "SellButton"}) ann.Tap(each);
  ann.Reach("VornLayerSell/ConfirmButton");
  Lobby().Make({.Delay = 1});
  Uses(ann.GetHall()).UseBoosterRequest(SlotOf(Booster));
  // The booster's request is still waiting for its answer, so the sale cannot be sent and its
  // question has to stay. The tap below sends it once the way is free.
  Get<ui::VornLayerSell>().ConfirmSell();
  EXPECT_TRUE(ann.Shows("VornLayerSell"));
  ann.Tap("VornLayerSell/ConfirmButton");
  EXPECT_FALSE(ann.Shows("VornLayerSell"));
  Settle(ann);
}

// The ways to everything that costs something. The last step of each pays. See TapQuickly.
const struct {
  const char* Name;
  // Paths, names or visible texts. The step before the last opens the question and must not cost
  // anything yet.
  std::vector<std::string> Steps;
} Ways[] = {
    {"money",
     {"ShopButton", "Toggles/Currency", "Pocket of Merit Points",
      "VornLayerDovelShop/ConfirmButton"}},
    {"hat",
     {"ShopButton", "Toggles/Fashion", "HeaderToggles/UpperHead", "FashionPage/Piece",
      "FashionPage/BuyButton", "VornLayerDovelShop/ConfirmButton"}},
    {"gift",
     {"ShopButton", "Toggles/Fashion", "HeaderToggles/Tail", "FashionPage/Piece",
      "SendShopMailButton", "ShopMailSelectFriendBtn", "SendMailBtn/Caption"}},
    {"rental",
     {"ShopButton", "Toggles/Rental", "RentalPage/RentalPiece", "RentalBtn",
      "RentalPopup/RentButton"}},
    {"pack", {"ShopButton", "Toggles/Cards", "CardsPage/Pack", "VornLayerDovelShop/ConfirmButton"}},
    {"another pack",
     {"ShopButton", "Toggles/Cards", "CardsPage/Pack", "VornLayerDovelShop/ConfirmButton",
      "OpenAllButton", "DrawAgainButton"}},
    {"materials",
     {"ShopButton", "Toggles/Fashion", "HeaderToggles/Back", "Craft only", "CraftButton",
      "SubmitButton", "BuyMissingMaterialsUI/BuyButton"}},
    {"workshop",
     {"ShopButton", "Toggles/Fashion", "HeaderToggles/Back", "Craft only", "CraftButton",
      "SubmitButton"}},
    {"capsule", {"GachaButton", "TicketUIArray/One", "ConfirmBuyUI/ConfirmButton"}},
    {"sale",
     {"HallInventoryButton", "MaterialToggle", "SellButton", "VornLayerSell/ConfirmButton"}},
    {"booster", {"HallInventoryButton", "UtilityToggle", "91"}},
    {"box", {"HallInventoryButton", "LootBoxToggle", "ButtonActionUseItem"}},
    {"box in the grid", {"HallInventoryButton", "LootBoxToggle", "LootBox/ItemCell"}},
    {"salvage", {"ForgeButton", "SalvageCell > DragAreaTargetDrop", "SalvageButton"}},
    {"letter",
     {"FriendsButton", "SendMailBtn", "SelectGiftButton", "ConfirmBtn", "SendMailBtn/Caption"}},
    {"offer",
     {"MarketPlaceButton", "MyPostToggle", "CreateButton", "CreateTrade/Material", "NextButton",
      "NextButton", "NextButton", "CreateTrade/ConfirmButton"}},
    {"market",
     {"MarketPlaceButton", "TradePost/Material", "Offer", "BuyButton", "BuyDetail/ConfirmButton"}},
    {"pass points", {"SchoolPassButton", "BoostButton", "BoostWindow/BuyButton"}},
    {"premium pass", {"SchoolPassButton", "UpgradeButton", "Offer/BuyButton"}},
    {"quest",
     {"AssignmentButton", "Sub Quest Group/ChangeButton", "ChangeQuestPopup/ChangeButton"}},
    {"skill",
     {"ClassRoomButton", "VornLayerClassroom/Novice", "UpgradeButton", "ConfirmUpgradeButton",
      "UpgradeConfirmButton"}},
    {"eraser",
     {"ClassRoomButton", "VornLayerClassroom/Novice", "ResetButton", "ResetConfirmButton"}},
    {"ticket", {"HallInventoryButton", "LootBoxToggle", "90"}},
    {"missed day",
     {"AttenedentButton", "MonthlyGoButton", "MonthlyPanel/Day", "PopUpPanel/ConfirmButton"}},
    {"megaphone",
     {"OpenChat", "ChatWindow/AllTab", "ChatWindow/MessageField = Hello", "ChatWindow/SendButton"}},
};

// Two and three taps, each with intervals of 0, 0.06 and 0.15 s and with both delays; 0.28 s is
// tried only with two taps.
constexpr Finger Fingers[] = {{2, 0, 0},    {3, 0.06, 0.2}, {2, 0.15, 0},   {3, 0, 0.2},
                              {2, 0.06, 0}, {2, 0.28, 0},   {3, 0.15, 0.2}, {2, 0, 0.2},
                              {3, 0.06, 0}, {2, 0.28, 0.2}, {3, 0.15, 0},   {2, 0.06, 0.2},
                              {3, 0, 0},    {2, 0.15, 0.2}};

TEST_F(SpendingTest, AQuickFingerPaysOnce) {
  Phone& ann = EnterRich();
  OpenEverything(ann);
  // The fingers are dealt out in turn, so the fifteenth way, the letter, gets the first one again.
  // Inserting a way shifts the fingers of those after it.
  for (std::size_t turn = 0; const auto& [name, steps] : Ways)
    PayOnce(ann, name, steps, Fingers[turn++ % std::size(Fingers)]);
}

TEST_F(SpendingTest, WhatIsPaidWithoutAReceiptIsNotPaidAgain) {
  Phone& ann = EnterRich();
  OpenEverything(ann);
  for (const auto& [name, steps] : Ways) {
    // The backpack uses up one thing with each tap.
    if (steps[0] == "HallInventoryButton") continue;
    SCOPED_TRACE(name);
    PrepareToPay(ann, steps);
    TapQuickly(ann, steps[steps.size() - 2], 1, 0);
    m_Payments = 0;
    Lobby().Make({.IsSilent = true});
    ann.Tap(steps.back());
    ann.Wait(0.5);
    // Losing the connection after the silent payment forces the game to reconnect without ever
    // having learnt the result.
    ann.SetPlugged(false);
    EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
    Lobby().Make({});
    ann.SetPlugged(true);
    EXPECT_TRUE(ann.WaitFor([&] { return !ann.Shows("VornLayerReconnect"); }));
    ann.Wait(1);
    // The question may still be open after reconnecting. Answering it again must not pay a second
    // time.
    if (ann.CanTap(steps.back())) ann.Tap(steps.back());
    ann.Wait(1);
    EXPECT_EQ(m_Payments, 1);
    Settle(ann);
  }
}

TEST_F(SpendingTest, TheBackKeyLeadsOutOfEveryPayment) {
  Phone& ann = EnterRich();
  OpenEverything(ann);
  for (const auto& [name, steps] : Ways) {
    SCOPED_TRACE(name);
    PrepareToPay(ann, steps);
    TapQuickly(ann, steps[steps.size() - 2], 1, 0);
    // The first press comes after half a second, while the answer is still on its way.
    Lobby().Make({.Delay = 1});
    ann.Tap(steps.back());
    const auto isOut = [&] {
      ann.Wait(0.5);
      // Looks before it presses, so no key is pressed once the hall is free.
      if (ann.CanTap("SubMenuButton")) return true;
      ann.Press(engine::Key::Back);
      return false;
    };
    EXPECT_TRUE(ann.WaitFor(isOut));
    Settle(ann);
  }
}

TEST_F(SpendingTest, TheBackKeyClosesNothingBehindAPackThatOpens) {
  Phone& ann = EnterRich();
  // Only the first four steps are tapped, which buys the pack and leaves it on the screen; the
  // last two just fill the places that PrepareToPay leaves out.
  PrepareToPay(ann, {"ShopButton", "Toggles/Cards", "CardsPage/Pack",
                     "VornLayerDovelShop/ConfirmButton", "OpenAllButton", "DrawAgainButton"});
  ann.Press(engine::Key::Back);
  for (const char* step : {"OpenAllButton", "DrawAgainButton", "OpenAllButton", "CloseButton"})
    ann.Tap("VornLayerOpenPack/" + std::string(step));
}

class QuickPaymentTest : public SpendingTest {};

TEST_F(QuickPaymentTest, AQuestionIsAnsweredOnceAtAnyPace) {
  Phone& ann = EnterRich();
  // The quick paces tap for about 2.5 s, which makes 50 taps at 0.05 s and 12 at 0.2 s. At 0.4 and
  // 0.8 s there are two.
  for (const double interval : {0.05, 0.2, 0.4, 0.8}) {
    // Whoever taps more slowly has seen what comes next.
    const int taps = interval < 0.35 ? int(2.5 / interval) : 2;
    for (const double delay : {0.0, 0.1, 0.3})
      PayOnce(ann, Ways[0].Name, Ways[0].Steps, {taps, interval, delay});
  }
}

}  // namespace
}  // namespace hall
