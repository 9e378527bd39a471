#pragma once

#include <vector>

#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/appearance/UserAppearance.h"
#include "net/protocol/appearance/UserLoadout.h"
#include "net/protocol/inventory/SlotData.h"

namespace net {

ENUM(EquipmentPart, int32_t, UpperHead = 1, MiddleHead, LowerHead, UpperBody, Back, Tail,
     ArmL_1 = 100, ArmR_1, Head_1, LegL_1, LegR_1, Waist, ArmL_2, ArmR_2, Head_2, LegL_2, LegR_2,
     Chest, LootBox);

// Everything that a player carries. The record is both a network message and the data that the game
// works with.
struct InventoryData : ZarnIUdpRakNetMessage {
  using SlotList = List<Shared<SlotData>>;
  using ClassSlots = Dict<int32_t, Shared<SlotData>>;  // by class id

  int32_t Currency = 0;
  int32_t BackpackUnlockCapacity;
  int32_t BackpackUnlockFashionCapacity;
  int32_t BackpackUnlockCardCapacity;
  int32_t BackpackUnlockLootBoxCapacity;
  int32_t BackpackUnlockMaterialCapacity;
  int32_t BackpackUnlockUtilityCapacity;
  Dict<EquipmentPart, ClassSlots> EquipmentFashionDict;
  List<Shared<UserLoadout>> UserLoadoutList = List<Shared<UserLoadout>>::New();
  SlotList BackpackFashionList = SlotList::New();
  // Card slots that were received have the keys 0 to 11 instead of their part, so search all
  // entries.
  Dict<EquipmentPart, ClassSlots> EquipmentCardDict;
  SlotList BackpackCardList = SlotList::New();
  SlotList BackpackLootBoxList = SlotList::New();
  SlotList BackpackMaterialList = SlotList::New();
  SlotList BackpackUtilityList = SlotList::New();
  SlotList MailInventoryList = SlotList::New();
  Dict<EquipmentSubType, Shared<SlotData>> EquipmentDict;
  Shared<SlotData> TmpNewPickupItems;  // until it is equipped
  SlotList BackpackList = SlotList::New();
  SlotList CartList = SlotList::New();
  Shared<net::UserAppearance> UserAppearance;

  static const std::vector<EquipmentSubType> EquipmentDictType;
  static const std::vector<EquipmentPart> EquipmentFashionDictType;
  static const std::vector<EquipmentPart> EquipmentCardDictType;
  static const std::vector<EquipmentPart> EquipmentLootBoxDictType;

  InventoryData();
  BitStream& WriteToBitStream(BitStream& stream) const override;
  void ReadBitStream(BitStream& stream) override;

  bool IsBackpackFull() const;
  bool HasRelic() const;
  List<int32_t> GetEquipmentsById() const;
  EquipmentPart GetEquipCardPartByUID(int32_t uid, int32_t classId) const;
  // The collections are shared and not copied.
  void Copy(const InventoryData& target);

  // Throws std::invalid_argument for a sub type that is not fashion.
  static EquipmentPart GetEquipmentPartFashion(EquipmentSubType subType);
  static EquipmentPart GetEquipmentPartCard(int32_t slotId);
  static int32_t GetRealEquipmentPartCard(int32_t slotId) { return slotId % 100; }
  static int32_t GetEquipPartFashionIndex(EquipmentPart part) { return int32_t(part) - 1; }
  static int32_t GetEquipPartCardIndex(EquipmentPart part) { return int32_t(part) % 100; }
  static int32_t GetEquipIndex(EquipmentSubType subType);

 private:
  void FileFashion(const SlotList& slots);
  void FileCards(const SlotList& slots);
};

}  // namespace net
