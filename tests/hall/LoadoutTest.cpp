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

// The lobby's answers are made by hand. An item's unique id is that of its row.
class HallLoadoutTest : public HallTest {
 protected:
  HallLoadoutTest() {
    for (const int32_t hat : {StrawHat, OtherHat}) Owned().AddItem(Item(hat));
  }

  VornInventoryManager& Owned() {
    m_Ann.Use();
    return VornInventoryManager::I();
  }
  economy::LoadoutRequests& Requests() { return m_Ann.GetHall().Get<LoadoutFeature>().Requests(); }
  static engine::Shared<net::UserItem> Item(int32_t hat) {
    const auto item = peer::DescribeGain("Equipment", hat, 1);
    item->Id = hat;
    item->SlotId = Head;
    return item;
  }
  static net::SlotData Slot(int32_t hat) {
    net::SlotData slot;
    slot.UID = slot.ItemId = hat;
    return slot;
  }
  engine::Shared<net::UserAppearance> LookWith(int32_t hat) {
    const auto look = Lobby().Describe(1)->Appearance;
    look->Set(&net::ClassAppearance::HeadTopId, hat);
    return look;
  }
  void Hear(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) {
    Lobby().Tell(1, {peer::Systems::UserSystem, id}, record);
    m_Ann.Wait(0.3);
  }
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
  static int32_t HatOf(int32_t userId) {
    return battle::FindCharacter(userId)->UserDetail->UserAppearance->HeadTopId();
  }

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

  Equip(OtherHat, ShownClass);
  EXPECT_TRUE(Reads(m_Ann, "CAN_NOT_CHANGE_APPEARANCE"));
}

TEST_F(HallLoadoutTest, EachAnswerIsForTheClassOfItsOwnRequest) {
  Equip(StrawHat, ShownClass);
  Requests().EquipItemRequest(Slot(OtherHat), Head, OtherClass);
  Requests().EquipItemRequest(Slot(OtherHat), Head, ShownClass);  // is ignored
  Requests().UnEquipItemRequest(Slot(StrawHat), ShownClass);
  Grant<net::HallEquipItemResponse>(Ids::EquipResponse, OtherHat, OtherHat);
  EXPECT_EQ(HatOf(1), StrawHat);
  EXPECT_THAT(Owned().LoadoutOf(OtherClass).FashionUids.Items(), ElementsAre(OtherHat));

  Grant<net::HallUnequipItemResponse>(Ids::UnequipResponse, StrawHat, 0);
  EXPECT_EQ(HatOf(1), 0);
  EXPECT_THAT(Uids(Owned().BackpackFashionList), ElementsAre(StrawHat));
  EXPECT_NE(Owned().BackpackFashionList[0], Owned().MailInventoryList[0]) << "each list has a copy";
}

TEST_F(HallLoadoutTest, AnExpiredHatGoesFromEverywhereAndOthersChangeTheirLooks) {
  Equip(StrawHat, ShownClass);
  net::ItemExpireBroadcast expiry;
  expiry.UID = StrawHat;
  expiry.ItemType = "Equipment";
  expiry.Appearance = LookWith(0);
  Hear(Ids::ItemExpireBroadcast, expiry);
  EXPECT_EQ(HatOf(1), 0);
  EXPECT_THAT(Owned().LoadoutOf(ShownClass).FashionUids.Items(), IsEmpty());
  EXPECT_THAT(Uids(Owned().MailInventoryList), ElementsAre(OtherHat));
  EXPECT_THAT(m_Ann.TextOf("ItemToast/DescriptionText"), testing::EndsWith("is Expired"));

  AddExtra(100);
  m_Ann.Wait(1);
  net::HallEquipItemBroadcast change;
  change.UserAppearance = LookWith(OtherHat);
  for (const int32_t userId : {100, 404}) {
    change.UserId = userId;
    Hear(Ids::EquipBroadcast, change);
  }
  EXPECT_EQ(HatOf(100), OtherHat);
}

}  // namespace
}  // namespace hall
