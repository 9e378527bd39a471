/*
 * Plays the lobby's part by hand to check what the client makes of each answer about equipment,
 * skins, classes, rentals and expiry. A test sends a request through Requests, builds the response
 * and passes it to Hear, then compares the owned lists, the loadout of a class and the character
 * on display. Because the lobby is silent, a request stays open until the test answers it, which
 * lets several be open at once.
 */
#include "../../peers/lobby/Belongings.h"
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "economy/inventory/VornInventoryManager.h"
#include "hall/features/LoadoutFeature.h"

namespace hall {
namespace {

using economy::VornInventoryManager;
using testing::ElementsAre;
using testing::IsEmpty;
using Ids = net::User::MessageId;

constexpr int32_t StrawHat = 2201;
constexpr int32_t OtherHat = 2202;
constexpr int32_t Head = int32_t(net::EquipmentPart::UpperHead);
constexpr int32_t ShownClass = int32_t(net::ClassType::Freshman);
constexpr int32_t OtherClass = 1;

// The lobby does not answer. The test creates the answers itself. The unique id of an item is the
// id of its row.
class HallLoadoutTest : public HallTest {
 protected:
  HallLoadoutTest() {
    for (const int32_t hat : {StrawHat, OtherHat}) Owned().AddItem(Item(hat));
    Lobby().Make({.IsSilent = true});
  }

  VornInventoryManager& Owned() {
    // The manager belongs to the phone in use, so the phone has to be chosen before I() is called.
    m_Ann.Use();
    return VornInventoryManager::I();
  }
  economy::LoadoutRequests& Requests() { return m_Ann.GetHall().Get<LoadoutFeature>().Requests(); }
  static engine::Shared<net::UserItem> Item(int32_t hat) {
    const auto item = peer::DescribeGoods(peer::Goods("Equipment", hat));
    item->Id = hat;
    // Suits the hats. An item for another place needs its SlotId changed afterwards.
    item->SlotId = Head;
    return item;
  }
  static net::SlotData Slot(int32_t hat) {
    net::SlotData slot;
    slot.UID = slot.ItemId = hat;
    return slot;
  }
  // Starts from the lobby's own description of the player, so only the hat differs. An id of 0
  // stands for no hat.
  engine::Shared<net::UserAppearance> LookWith(int32_t hat) {
    const auto look = Lobby().Describe(1)->Appearance;
    look->Set(&net::ClassAppearance::HeadTopId, hat);
    return look;
  }
  // Lifts the silence for a single message and restores it at once, so that the lobby does not
  // answer what the client sends next. The wait gives the client time to take the message in.
  void Hear(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) {
    Lobby().Make({});
    Lobby().Tell(1, {peer::Systems::UserSystem, id}, record);
    Lobby().Make({.IsSilent = true});
    m_Ann.Wait(0.3);
  }
  // `hat` is the item that the answer is about, and `wornAfter` is what the look shows then. They
  // are the same for putting on, while taking off passes 0.
  template <class Response>
  void Grant(net::ZarnUdpRakNetMessageId id, int32_t hat, int32_t wornAfter) {
    Response response;
    response.Success = true;
    response.UserItem = Item(hat);
    response.UserAppearance = LookWith(wornAfter);
    Hear(id, response);
  }
  void Equip(int32_t hat, int32_t classId) {
    Requests().EquipItemRequest(Slot(hat), Head, classId);
    Grant<net::HallEquipItemResponse>(Ids::EquipResponse, hat, hat);
  }
  static std::vector<int32_t> Uids(const economy::Slots& slots) {
    std::vector<int32_t> uids;
    for (const auto& slot : slots) uids.push_back(slot->UID);
    return uids;
  }
  // Reads the character on display and not the inventory, so it shows whether an answer has
  // reached the looks.
  static int32_t HatOf(int32_t userId) {
    return battle::FindCharacter(userId)->UserDetail->UserAppearance->HeadTopId();
  }

  // Members are initialized before the constructor's body runs, so the phone enters while the
  // lobby still answers.
  Phone& m_Ann = Enter();
};

TEST_F(HallLoadoutTest, AHatTakesThePlaceOfAnotherWhichGoesBackToTheBackpack) {
  Equip(StrawHat, ShownClass);
  EXPECT_EQ(HatOf(1), StrawHat);
  EXPECT_THAT(Uids(Owned().MailInventoryList), ElementsAre(OtherHat));
  Equip(OtherHat, ShownClass);
  Picture("hall-hat");
  EXPECT_EQ(HatOf(1), OtherHat);
  EXPECT_THAT(Uids(Owned().BackpackFashionList), ElementsAre(StrawHat));
  EXPECT_THAT(Uids(Owned().MailInventoryList), ElementsAre(StrawHat));
  EXPECT_THAT(Owned().LoadoutOf(ShownClass).FashionUids.Items(), ElementsAre(OtherHat));
  EXPECT_FALSE(m_Ann.Shows("VornLayerLoadingInGame"));

  // The class wears this hat already, so a toast is expected this time instead of a change.
  Equip(OtherHat, ShownClass);
  EXPECT_TRUE(Reads(m_Ann, "CAN_NOT_CHANGE_APPEARANCE"));
}

TEST_F(HallLoadoutTest, EachAnswerIsForTheClassOfItsOwnRequest) {
  Equip(StrawHat, ShownClass);
  Requests().EquipItemRequest(Slot(OtherHat), Head, OtherClass);
  Requests().EquipItemRequest(Slot(OtherHat), Head, ShownClass);  // is ignored
  Requests().UnEquipItemRequest(Slot(StrawHat), ShownClass);
  // Answers the request for OtherClass, the only one to equip that is open. The look in it has
  // OtherHat, but the character shows ShownClass and so has to keep StrawHat.
  Grant<net::HallEquipItemResponse>(Ids::EquipResponse, OtherHat, OtherHat);
  EXPECT_EQ(HatOf(1), StrawHat);
  EXPECT_THAT(Owned().LoadoutOf(OtherClass).FashionUids.Items(), ElementsAre(OtherHat));

  // This answer belongs to the request for the class on display, so here the character does lose
  // its hat.
  Grant<net::HallUnequipItemResponse>(Ids::UnequipResponse, StrawHat, 0);
  EXPECT_EQ(HatOf(1), 0);
  EXPECT_THAT(Uids(Owned().BackpackFashionList), ElementsAre(StrawHat));
  EXPECT_NE(Owned().BackpackFashionList[0], Owned().MailInventoryList[0]) << "each list has a copy";
}

TEST_F(HallLoadoutTest, ACardGoesToItsPlaceAndBackAndItsPageHearsOfBoth) {
  constexpr int32_t OwlCard = 2101, Place = int32_t(net::EquipmentPart::Head_1);
  const auto card = Item(OwlCard);
  // Item puts everything on the head, so the card needs its own place before it is added.
  card->SlotId = Place;
  Owned().AddItem(card);
  // Collects the events in their order. Putting on gives "grid ", and taking off gives the index 2
  // and then "grid ". "fashion " must not turn up, as a card does not change the clothes.
  std::string heard;
  Requests().OnCardUnequipItem.Add(this,
                                   [&](int32_t index, int32_t) { heard += std::to_string(index); });
  Requests().OnCardUpdateGrid.Add(this, [&] { heard += "grid "; });
  Requests().OnAppearanceUpdateGrid.Add(this, [&] { heard += "fashion "; });
  const auto worn = [&] {
    return Owned().WornBy(Owned().EquipmentCardDict, net::EquipmentPart::Head_1, OtherClass);
  };

  Requests().EquipItemRequest(*Owned().BackpackCardList[0], Place, OtherClass);
  // Grant would build a new item with the slot of a hat, so this answer is made by hand from the
  // card itself.
  net::HallEquipItemResponse putOn;
  putOn.Success = true;
  putOn.UserItem = card;
  Hear(Ids::EquipResponse, putOn);
  EXPECT_EQ(worn()->UID, OwlCard);
  EXPECT_THAT(Owned().LoadoutOf(OtherClass).CardUids.Items(), ElementsAre(OwlCard));
  EXPECT_THAT(Uids(Owned().BackpackCardList), IsEmpty());

  Requests().UnEquipItemRequest(*worn(), OtherClass);
  Grant<net::HallUnequipItemResponse>(Ids::UnequipResponse, OwlCard, 0);
  // A place that was emptied still has an entry, marked by a SlotId of -1.
  EXPECT_EQ(worn()->SlotId, -1);
  EXPECT_THAT(Owned().LoadoutOf(OtherClass).CardUids.Items(), IsEmpty());
  // Has to be an ASSERT, because the next line reads the first element.
  ASSERT_THAT(Uids(Owned().BackpackCardList), ElementsAre(OwlCard));
  EXPECT_EQ(Owned().BackpackCardList[0]->ItemType, net::ItemGroupType::Card);
  EXPECT_EQ(heard, "grid 2grid ");
}

TEST_F(HallLoadoutTest, AnotherClassShowsItsHairStyleOnceItIsChosen) {
  constexpr int32_t Bob = 2304, Color = 2;
  net::UserInventory skins;
  skins.InventoryType = "Appearance";
  skins.BackpackItemList = {Item(Bob)};
  skins.BackpackItemList[0]->ColorId = Color;
  Owned().UpdateInventory(skins, false);
  const auto look = engine::New<net::UserAppearance>();
  // Turns the first loadout into that of the other class and also names this class as the chosen
  // one.
  look->UserLoadouts[0]->ClassId = look->LoadoutClassId = OtherClass;
  look->UserLoadouts[0]->HairStyleId = Bob;
  look->UserLoadouts[0]->HairColorId = Color;
  const auto shown = [] { return battle::FindCharacter(1)->UserDetail->UserAppearance; };

  Requests().OnEquipSkinRequest(Bob, OtherClass);
  net::EquipSkinResponse skin;
  skin.Success = true;
  skin.UserAppearance = look;
  skin.UserLoadout = engine::New<net::UserLoadout>();
  skin.UserLoadout->ClassId = OtherClass;
  skin.UserLoadout->SkinUids = {Bob};
  Hear(Ids::EquipSkinResponse, skin);
  // The new hair shows in the preview of its class, while the character in the hall still wears
  // the look of ShownClass.
  const auto preview = m_Ann.GetHall().Get<LoadoutFeature>().Looks().GetClassAppearance(OtherClass);
  EXPECT_EQ(std::pair(preview->HairStyleId(), preview->HairColorId()), std::pair(Bob, Color));
  EXPECT_NE(shown()->HairStyleId(), Bob);

  net::UserSelectLoadoutResponse choice;
  choice.UserAppearance = look;
  // Both answers carry the same look, so only Success decides. The refusal comes first, while
  // ShownClass is still on display.
  for (const bool isGranted : {false, true}) {
    Requests().OnUserSelectLoadoutRequest(OtherClass);
    choice.Success = isGranted;
    Hear(Ids::UserSelectLoadoutResponse, choice);
    EXPECT_EQ(shown()->LoadoutClassId, isGranted ? OtherClass : ShownClass);
    EXPECT_EQ(shown()->HairStyleId() == Bob, isGranted);
    EXPECT_FALSE(m_Ann.Shows("VornLayerLoadingInGame"));
  }
}

TEST_F(HallLoadoutTest, ARentalIsHandedOnOnlyWhenItsConversionIsGranted) {
  int handedOn = 0;
  Requests().OnConvertRentalItemAfterResponse.Add(this, [&](const auto&) { ++handedOn; });
  net::UserConvertRentalItemResponse answer;
  answer.Inventory = engine::New<net::UserInventory>();
  answer.Inventory->BackpackItemList = {Item(StrawHat)};
  // The refusal has to come first: the count is then 0 after the first round and 1 after the
  // second, which is what int(isGranted) gives.
  for (const bool isGranted : {false, true}) {
    Requests().ConvertRentalRequest(Slot(StrawHat), net::InventoryType::Fashion);
    EXPECT_TRUE(m_Ann.Shows("VornLayerLoadingInGame"));
    answer.Success = isGranted;
    Hear(Ids::ConvertRentalResponse, answer);
    EXPECT_TRUE(Reads(m_Ann, isGranted ? "CONVERT_RENTAL_DONE" : "CONVERT_RENTAL_FAILED"));
    EXPECT_FALSE(m_Ann.Shows("VornLayerLoadingInGame"));
    EXPECT_EQ(handedOn, int(isGranted));
  }
}

TEST_F(HallLoadoutTest, AnExpiredHatGoesFromEverywhereAndOthersChangeTheirLooks) {
  Equip(StrawHat, ShownClass);
  // Comes without any request, so the client has to clear the loadout, the lists and the look on
  // its own.
  net::ItemExpireBroadcast expiry;
  expiry.UID = StrawHat;
  expiry.ItemType = "Equipment";
  expiry.Appearance = LookWith(0);
  Hear(Ids::ItemExpireBroadcast, expiry);
  EXPECT_EQ(HatOf(1), 0);
  EXPECT_THAT(Owned().LoadoutOf(ShownClass).FashionUids.Items(), IsEmpty());
  EXPECT_THAT(Uids(Owned().MailInventoryList), ElementsAre(OtherHat));
  EXPECT_THAT(m_Ann.TextOf("ItemToast/DescriptionText"), testing::EndsWith("has expired"));
  EXPECT_TRUE(std::ranges::any_of(engine::FindAll<engine::Label>(), [](const auto& label) {
    return label->Text.find("Straw Hat has expired.") != std::string::npos;
  })) << "the chat tells of it too";

  // Another player can only be brought in while the lobby answers. The next Hear silences it
  // again.
  Lobby().Make({});
  AddExtra(100);
  m_Ann.Wait(1);
  net::HallEquipItemBroadcast change;
  change.UserAppearance = LookWith(OtherHat);
  // Nobody with the id 404 was added. A change for an absent player has to pass without an error
  // in the log, which TearDown would report.
  for (const int32_t userId : {100, 404}) {
    change.UserId = userId;
    Hear(Ids::EquipBroadcast, change);
  }
  EXPECT_EQ(HatOf(100), OtherHat);
}

}  // namespace
}  // namespace hall
