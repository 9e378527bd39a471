/*
 * Checks how an InventoryData turns into message bytes and back, which messages it refuses, and
 * what a copy shares with its source. On the wire come two numbers, three item lists, equipment,
 * fashion, appearance and cards. Fashion and cards travel as flat lists, and reading files them by
 * part and class again with the help of the loadouts. Tests that build an InventoryData enter an
 * engine::Application scope first.
 */
#include "net/protocol/inventory/InventoryData.h"

#include "../WireBytes.h"
#include "engine/core/Application.h"
#include "net/protocol/inventory/InventoryRules.h"

namespace net {
namespace {

// Makes a backpack card slot with quantity 1. ParentUID starts at -1, the FFFFFFFF that ends such
// slots in the bytes below.
Shared<SlotData> Slot(int32_t slotId, int32_t itemId, int32_t uid = 0) {
  auto slot =
      New<SlotData>(InventorySource::Backpack, slotId, itemId, ItemGroupType::Card, 1, 0.0f);
  slot->UID = uid;
  return slot;
}

TEST(InventoryData, TravelsWithItsCards) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  InventoryData sent;
  sent.Currency = 5;
  sent.BackpackMaterialList.Add(Slot(0, 3));
  sent.EquipmentDict[EquipmentSubType::Leg]->ItemId = 6;
  sent.EquipmentFashionDict[EquipmentPart::Back].Set(1, Slot(4, 8));
  sent.UserAppearance = New<UserAppearance>();
  sent.UserAppearance->UserLoadouts[0]->ClassId = 2;
  sent.UserAppearance->UserLoadouts[0]->CardIds = {9};
  // Two copies of a card, of which the class wears one.
  sent.EquipmentCardDict[EquipmentPart::ArmR_1].Set(2, Slot(101, 77));
  // Matches the 9 in the loadout's CardIds, so reading files this copy under class 2. The other
  // copy keeps ParentUID -1 and doesn't get into the dictionary.
  sent.EquipmentCardDict[EquipmentPart::ArmR_1][2]->ParentUID = 9;
  sent.EquipmentCardDict[EquipmentPart::Waist].Set(2, Slot(105, 77));

  // An unused equipment place still travels as a slot, with slot id -1 and item 0. EquipmentDict
  // therefore has six entries, with Leg last.
  const std::string empty = "01 00 FFFFFFFF 00000000 00 00000000 00 00000000";
  const std::string look = "00000000 00000000 00000000 00000000 00000000";
  const std::string bytes =
      "00000005 0000000A 00 "
      "01 0001 01 00 00000000 00000003 06 00000001 00 FFFFFFFF 00 "
      "01 0006" +
      empty + empty + empty + empty + empty +
      "01 00 FFFFFFFF 00000006 00 00000000 00 00000000 "
      "01 0001 01 00 00000004 00000008 06 00000001 00 FFFFFFFF "
      "01 00 01 0001 01 02" +
      look + look +
      "01 0001 00000009 "
      "01 0002 01 00 00000065 0000004D 06 00000001 00 00000009 "
      "01 00 00000069 0000004D 06 00000001 00 FFFFFFFF";
  EXPECT_EQ(Written(sent), Hex(Bytes(bytes)));

  // The fashion item is missing in all tables here. The rest of the message must still be readable.
  const auto received = Read<InventoryData>(bytes);
  EXPECT_FALSE(received.BackpackList);
  EXPECT_FALSE(received.IsBackpackFull());
  EXPECT_EQ(received.EquipmentDict[EquipmentSubType::Leg]->ItemId, 6);
  EXPECT_EQ(received.EquipmentCardDict[EquipmentPart(1)][2]->ItemId, 77);
  EXPECT_FALSE(received.EquipmentCardDict.Contains(EquipmentPart(5)));
}

TEST(InventoryData, FilesFashionByTheLoadoutsThatWearIt) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  InventoryRules::Current().FindEquipment = [](int32_t itemId) {
    using Kind = InventoryRules::EquipmentKind;
    // Weapon has no fashion part, so item 9 must be passed over without an exception.
    return itemId == 8 ? std::optional(Kind{EquipmentType::Fashion, EquipmentSubType::Tail})
                       : std::optional(Kind{EquipmentType::Fashion, EquipmentSubType::Weapon});
  };
  InventoryData inventory;
  inventory.UserLoadoutList = {New<UserLoadout>()};
  inventory.UserLoadoutList[0]->ClassId = 3;
  inventory.UserLoadoutList[0]->FashionUids = {0};
  // The appearance in these bytes is null, so the loadouts come from UserLoadoutList, which must
  // be filled before reading. ClassId 3 becomes the index under Tail.
  BitStream stream(
      Bytes("00000000 00000000 00 00 00 00 "
            "01 0002 01 00 00000000 00000008 03 00000001 00 FFFFFFFF "
            "01 00 00000000 00000009 03 00000001 00 FFFFFFFF 00 00"));
  inventory.ReadBitStream(stream);
  EXPECT_EQ(inventory.EquipmentFashionDict[EquipmentPart::Tail][3]->ItemId, 8);
}

TEST(InventoryData, RefusesWhatItCannotHold) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  const std::string slot = "01 00 00000000 00000001 06 00000001 00 FFFFFFFF";
  // The refused messages hold one equipment slot instead of six, a null fashion entry, and a card
  // after a null appearance.
  EXPECT_THROW(Read<InventoryData>("00000000 00000000 00 00 00 01 0001" + slot), MalformedMessage);
  EXPECT_THROW(Read<InventoryData>("00000000 00000000 00 00 00 00 01 0001 00"), MalformedMessage);
  EXPECT_THROW(Read<InventoryData>("00000000 00000000 00 00 00 00 00 00 01 0001" + slot),
               MalformedMessage);
}

TEST(InventoryData, SharesCollectionsWithItsCopy) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  InventoryRules::Current().BackpackUnlockCapacity = 1;
  InventoryData original, copy;
  copy.Copy(original);
  // Added after Copy, this slot still fills the copy's capacity of 1, so both hold the same
  // BackpackList. The loot box added next doesn't reach the copy.
  original.BackpackList.Add(Slot(0, 1));
  original.BackpackLootBoxList.Add(Slot(0, 2));
  EXPECT_TRUE(copy.IsBackpackFull());
  EXPECT_TRUE(copy.BackpackLootBoxList.IsEmpty());

  original.EquipmentDict[EquipmentSubType::Special]->ItemId = 5;
  original.EquipmentDict[EquipmentSubType::Weapon]->ItemId = 6;
  EXPECT_TRUE(copy.HasRelic());
  // Weapon comes before Special although it was set later, and places with item 0 are left out.
  const List<int32_t> worn = copy.GetEquipmentsById();
  EXPECT_EQ(std::vector(worn.begin(), worn.end()), (std::vector{6, 5}));

  original.EquipmentCardDict[EquipmentPart::Chest].Set(2, Slot(111, 3, 9));
  EXPECT_EQ(copy.GetEquipCardPartByUID(9, 2), EquipmentPart::Chest);
  // Class 1 wears no such card. A miss gives ArmL_1, not an error.
  EXPECT_EQ(copy.GetEquipCardPartByUID(9, 1), EquipmentPart::ArmL_1);
}

TEST(InventoryData, KnowsItsPlaces) {
  EXPECT_EQ(InventoryData::GetEquipmentPartFashion(EquipmentSubType::UpperBody),
            EquipmentPart::UpperBody);
  EXPECT_EQ(InventoryData::GetEquipmentPartFashion(EquipmentSubType::Tail), EquipmentPart::Tail);
  EXPECT_THROW(InventoryData::GetEquipmentPartFashion(EquipmentSubType::Weapon),
               std::invalid_argument);
  // The last two digits of a card's slot id give the part: 101 was read back as part 1 above, and
  // 211 gives Chest.
  EXPECT_EQ(InventoryData::GetEquipmentPartCard(211), EquipmentPart::Chest);
  EXPECT_THROW(InventoryData::GetEquipmentPartCard(12), std::out_of_range);
  EXPECT_THROW(InventoryData::GetEquipmentPartCard(-1), std::out_of_range);
  EXPECT_EQ(InventoryData::GetEquipIndex(EquipmentSubType::Leg), 5);
  EXPECT_EQ(InventoryData::GetEquipIndex(EquipmentSubType::Arm), 0);
}

TEST(SlotData, CopiesWithoutAndClonesWithItsUid) {
  const auto slot = Slot(3, 4, 5);
  // Copy construction drops the UID, while Clone keeps it.
  EXPECT_EQ(New<SlotData>(*slot)->UID, 0);
  EXPECT_EQ(slot.Clone()->UID, 5);
  slot->ParentUID = 6;
  slot->ExpireDate = 7;
  // Reset leaves ParentUID and ExpireDate as they were.
  slot->Reset();
  EXPECT_TRUE(slot->IsNull());
  EXPECT_EQ(slot->ParentUID, 6);
  EXPECT_EQ(slot->ExpireDate, 7);
}

}  // namespace
}  // namespace net
