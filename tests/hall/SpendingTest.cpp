#include "../../peers/Clock.h"
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Catalogue.h"
#include "../../peers/lobby/Mailbox.h"
#include "HallTest.h"
#include "data/tables/ProgressionTables.h"
#include "economy/mail/VornMailboxManager.h"
#include "economy/shop/ShopCatalogue.h"
#include "engine/reflect/Describe.h"
#include "hall/features/AchievementFeature.h"
#include "hall/features/BackpackFeature.h"
#include "hall/features/ShopFeature.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "social/chat/VornChatMessageManager.h"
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
       auto& chat = social::VornChatMessageManager::I();
       chat.ChangeCategory(net::ZarnChatCategory::World);
       chat.Send("Hello");
     }},
};

class SpendingTest : public HallTest {
 protected:
  Phone& EnterRich() {
    peer::Profile& profile = Lobby().ProfileOf(1);
    profile.Coins = profile.Crystals = profile.Tickets = 5000;
    profile.Friends = {2};
    Lobby().ProfileOf(2).Friends = {1};
    for (const int32_t item : {Chalk, Fluff, Booster, Megaphone, Eraser, PackTicket}) {
      peer::Give(profile, "Item", item, 90);
    }
    peer::Give(profile, "Reward", Lunchbox, 20);
    peer::Give(profile, "Equipment", OwlCard, 9);
    for (int i = 0; i < int(std::size(Payments)); ++i) {
      peer::Post(profile, {.Title = "Free", .Gifts = {peer::Goods(net::ZarnCurrency::Coin, 1)}});
    }
    Phone& phone = Enter();
    Payments[std::size(Payments) - 2].Pay(phone.GetHall());  // the first exchange of a day is free
    phone.GetHall().Get<ShopFeature>().Client().OpenShopRequest(economy::ZarnShopPage::DovelShop);
    phone.Wait(1);
    phone.GetHall().Screens.HideCovering();
    return phone;
  }
  // Everything that somebody can pay with.
  std::string Riches() {
    const peer::Profile& own = Lobby().Read(1);
    std::string text = engine::Format("{0} {1} {2}", own.Coins, own.Crystals, own.Tickets);
    for (const auto& item : own.Items) text += engine::Format(" {0}:{1}", item.Id, item.Amount);
    for (const auto& skill : own.Skills)
      text += engine::Format(" {0}", skill.Id * 10 + skill.Level);
    return text;
  }
  static void PayEverything(Phone& phone) {
    phone.Use();
    for (const auto& [name, pay] : Payments) pay(phone.GetHall());
  }
  void Settle(Phone& phone) {
    Lobby().Make({});
    phone.Wait(1.5);
    phone.GetHall().Screens.HideCovering();
    ExpectInStep(phone);
  }
};

TEST_F(SpendingTest, WhileAResultIsOpenNothingElseIsPaidAndNothingCountsTwice) {
  Phone& ann = EnterRich();
  for (int32_t letter = 1; const auto& [name, pay] : Payments) {
    SCOPED_TRACE(name);
    // The answer is lost. A free reward does not end the doubt.
    const std::string before = Riches();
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
    Lobby().Make({.Delay = 2.5});
    ann.Use();
    pay(ann.GetHall());
    ann.Wait(0.2);
    Lobby().Make({});
    ann.Wait(3);
    Settle(ann);
  }
}

}  // namespace
}  // namespace hall
