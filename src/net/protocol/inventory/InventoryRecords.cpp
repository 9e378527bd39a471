/*
 * Implements slots and the inventory that holds them, including the way both are copied, reset and
 * read from the network. An inventory keeps worn items in dictionaries but sends them as flat
 * lists through InventoryOnWire. On reading, equipment is restored by position, fashion by
 * matching item UIDs with the loadouts already held, and cards by matching slots with the received
 * appearance. InventoryRules supplies the starting capacities and the item lookup, so it should be
 * set up before inventories are created or read.
 */
#include "net/protocol/inventory/InventoryRecords.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(SlotData);
REGISTER_RECORD(PickupItemRequest);

namespace {

// The part of an inventory that travels, in its order.
struct InventoryOnWire : ZarnIUdpRakNetMessage {
  int32_t Currency = 0;
  int32_t BackpackUnlockCapacity = 0;
  InventoryData::SlotList Backpack;
  InventoryData::SlotList Materials;
  InventoryData::SlotList Cart;
  InventoryData::SlotList Equipment;
  InventoryData::SlotList Fashion;
  Shared<UserAppearance> Appearance;
  InventoryData::SlotList Cards;
  FIELDS(Currency, BackpackUnlockCapacity, Backpack, Materials, Cart, Equipment, Fashion,
         Appearance, Cards)
};
REGISTER_RECORD(InventoryOnWire);

// Returns a new list even if nothing is worn, so the wire record gets an empty list and not a null
// one.
InventoryData::SlotList AllSlots(const Dict<EquipmentPart, InventoryData::ClassSlots>& parts) {
  auto all = InventoryData::SlotList::New();
  for (const auto& [part, slots] : parts) {
    for (const auto& [classId, slot] : slots) all.Add(slot);
  }
  return all;
}

}  // namespace

// Returns a reference, so the loader of the tables changes the same object that the constructor
// and FileFashion read.
InventoryRules& InventoryRules::Current() {
  return engine::Local<InventoryRules>();
}

// A copy-constructed slot takes over the contents but not the identity of the original: a copy of
// a slot with UID 42 has UID 0.
SlotData::SlotData(const SlotData& other) : ZarnIUdpRakNetMessage() {
  *this = other;
  // Has to follow the assignment, which would otherwise bring the original's UID back.
  UID = 0;
}

// The last parameter has no name and no effect. Members that are not listed, such as UID, keep
// their default values.
SlotData::SlotData(InventorySource source, int32_t slotId, int32_t itemId, ItemGroupType itemType,
                   int32_t quantity, float cooldown, bool)
    : Source(source),
      SlotId(slotId),
      ItemId(itemId),
      ItemType(itemType),
      Quantity(quantity),
      ParentUID(-1),
      Cooldown(cooldown) {}

// Assigns to a fresh slot instead of using the copy constructor, which would set UID to 0.
Shared<SlotData> SlotData::Clone() const {
  auto copy = Shared<SlotData>::New();
  *copy = *this;
  return copy;
}

// Marks the slot as empty. The item id of -1 fails the "greater than 0" tests in HasRelic and
// GetEquipmentsById, so a reset equipment slot counts as not worn.
void SlotData::Reset() {
  Quantity = 0;
  Cooldown = 0;
  UID = -1;
  Source = InventorySource::Backpack;
  SlotId = -1;
  ItemId = -1;
  ItemType = ItemGroupType::Equipment;
  PackID = -1;
}

const std::vector<EquipmentSubType> InventoryData::EquipmentDictType = {
    EquipmentSubType::Weapon,    EquipmentSubType::Accessory, EquipmentSubType::Special,
    EquipmentSubType::UpperBody, EquipmentSubType::LowerBody, EquipmentSubType::Leg};
// The parts start at UpperHead = 1 and follow this order, so GetEquipPartFashionIndex gives the
// position in this vector, for example 4 for Back (5).
const std::vector<EquipmentPart> InventoryData::EquipmentFashionDictType = {
    EquipmentPart::UpperHead, EquipmentPart::MiddleHead, EquipmentPart::LowerHead,
    EquipmentPart::UpperBody, EquipmentPart::Back,       EquipmentPart::Tail};
const std::vector<EquipmentPart> InventoryData::EquipmentCardDictType = {
    EquipmentPart::ArmL_1, EquipmentPart::ArmR_1, EquipmentPart::Head_1, EquipmentPart::LegL_1,
    EquipmentPart::LegR_1, EquipmentPart::Waist,  EquipmentPart::ArmL_2, EquipmentPart::ArmR_2,
    EquipmentPart::Head_2, EquipmentPart::LegL_2, EquipmentPart::LegR_2, EquipmentPart::Chest};
const std::vector<EquipmentPart> InventoryData::EquipmentLootBoxDictType = {EquipmentPart::LootBox};

InventoryData::InventoryData()
    : EquipmentFashionDict(Dict<EquipmentPart, ClassSlots>::New()),
      EquipmentCardDict(Dict<EquipmentPart, ClassSlots>::New()),
      EquipmentDict(Dict<EquipmentSubType, Shared<SlotData>>::New()) {
  const InventoryRules& rules = InventoryRules::Current();
  BackpackUnlockCapacity = rules.BackpackUnlockCapacity;
  BackpackUnlockFashionCapacity = rules.BackpackUnlockFashionCapacity;
  BackpackUnlockCardCapacity = rules.BackpackUnlockCardCapacity;
  BackpackUnlockLootBoxCapacity = rules.BackpackUnlockLootBoxCapacity;
  BackpackUnlockMaterialCapacity = rules.BackpackUnlockMaterialCapacity;
  BackpackUnlockUtilityCapacity = rules.BackpackUnlockUtilityCapacity;
  // These six slots exist from the start, so code that looks at worn equipment tests the item id
  // and not the pointer.
  for (EquipmentSubType type : EquipmentDictType) EquipmentDict.Add(type, Shared<SlotData>::New());
  for (EquipmentPart part : EquipmentFashionDictType) {
    EquipmentFashionDict.Add(part, ClassSlots::New());
  }
  for (EquipmentPart part : EquipmentCardDictType) EquipmentCardDict.Add(part, ClassSlots::New());
}

// Sends only what InventoryOnWire names. UserLoadoutList, the fashion and card backpacks and the
// other capacities stay behind, so the receiver keeps its own.
BitStream& InventoryData::WriteToBitStream(BitStream& stream) const {
  InventoryOnWire wire;
  wire.Currency = Currency;
  wire.BackpackUnlockCapacity = BackpackUnlockCapacity;
  wire.Backpack = BackpackList;
  wire.Materials = BackpackMaterialList;
  wire.Cart = CartList;
  wire.Equipment = SlotList::New();
  // Goes through the vector and not the dictionary, because the receiver knows a slot's sub type
  // only by its position: the third one is Special.
  for (EquipmentSubType type : EquipmentDictType) wire.Equipment.Add(EquipmentDict[type]);
  wire.Fashion = AllSlots(EquipmentFashionDict);
  wire.Appearance = UserAppearance;
  wire.Cards = AllSlots(EquipmentCardDict);
  return wire.WriteToBitStream(stream);
}

void InventoryData::ReadBitStream(BitStream& stream) {
  InventoryOnWire wire;
  wire.ReadBitStream(stream);
  Currency = wire.Currency;
  BackpackUnlockCapacity = wire.BackpackUnlockCapacity;
  BackpackList = wire.Backpack;
  BackpackMaterialList = wire.Materials;
  CartList = wire.Cart;
  if (wire.Equipment) {
    // Fewer than six slots would let the loop below index past the end of the list. More are
    // accepted, and the surplus is ignored.
    if (wire.Equipment.Count() < int(EquipmentDictType.size())) {
      throw MalformedMessage("an inventory lacks equipment slots");
    }
    for (std::size_t i = 0; i < EquipmentDictType.size(); ++i) {
      EquipmentDict.Set(EquipmentDictType[i], wire.Equipment[int(i)]);
    }
  }
  if (wire.Fashion) FileFashion(wire.Fashion);
  // The order matters: FileCards takes the classes and their cards from this member, not from the
  // wire record.
  UserAppearance = wire.Appearance;
  if (wire.Cards) FileCards(wire.Cards);
}

void InventoryData::FileFashion(const SlotList& slots) {
  const auto& findEquipment = InventoryRules::Current().FindEquipment;
  for (const Shared<SlotData>& slot : slots) {
    // Without a lookup function each item is treated as unknown, since calling an empty
    // std::function would throw.
    const auto kind = findEquipment ? findEquipment(slot->ItemId) : std::nullopt;
    if (!kind) {
      // An item newer than our tables must not cost the whole message.
      engine::LogWarning("fashion item " + std::to_string(slot->ItemId) + " is not in the tables");
      continue;
    }
    // Cards and loot boxes are not fashion, so they leave before their sub type is looked up as a
    // fashion part.
    if (kind->Type == EquipmentType::Card || kind->Type == EquipmentType::LootBox) continue;
    const EquipmentPart part = GetEquipmentPartFashion(kind->SubType);
    for (const Shared<UserLoadout>& loadout : UserLoadoutList) {
      // The loadouts decide the class, because the slot itself does not name it here. An item in
      // two loadouts is filed twice, as the same shared slot.
      if (!loadout->FashionUids.IsNoneOrEmpty() && loadout->FashionUids.Contains(slot->UID)) {
        EquipmentFashionDict[part].Set(loadout->ClassId, slot);
      }
    }
  }
}

void InventoryData::FileCards(const SlotList& slots) {
  for (const Shared<SlotData>& slot : slots) {
    for (const Shared<ClassAppearance>& look : UserAppearance->UserLoadouts) {
      if (look->CardIds.IsNoneOrEmpty() || !look->CardIds.Contains(slot->ItemId)) continue;
      // Keeps only the place, so slot ids 5 and 105 both give the key 5. That is not the key of
      // Waist (105), which the constructor created.
      const EquipmentPart place = EquipmentPart(slot->SlotId % 100);
      EquipmentCardDict.Add(place, ClassSlots::New());
      EquipmentCardDict[place].Set(look->ClassId, slot);
    }
  }
}

// Counts list entries, whatever they contain: with a capacity of 10 the tenth entry makes the
// backpack full. A null list counts as not full.
bool InventoryData::IsBackpackFull() const {
  return BackpackList && BackpackList.Count() >= BackpackUnlockCapacity;
}

bool InventoryData::HasRelic() const {
  return EquipmentDict[EquipmentSubType::Special]->ItemId > 0;
}

// Empty slots leave no gap, so positions in the result do not match EquipmentDictType. With no
// weapon and accessory 7, the first id is 7.
List<int32_t> InventoryData::GetEquipmentsById() const {
  auto ids = List<int32_t>::New();
  for (EquipmentSubType type : EquipmentDictType) {
    if (EquipmentDict[type]->ItemId > 0) ids.Add(EquipmentDict[type]->ItemId);
  }
  return ids;
}

// Both the class and the UID have to match. ArmL_1 is also the answer when nothing is found.
EquipmentPart InventoryData::GetEquipCardPartByUID(int32_t uid, int32_t classId) const {
  for (const auto& [part, slots] : EquipmentCardDict) {
    const Shared<SlotData>* slot = slots.Find(classId);
    if (slot && (*slot)->UID == uid) return part;
  }
  return EquipmentPart::ArmL_1;
}

// Afterwards both inventories refer to the same collections, so a slot added to the backpack of
// one shows up in the other. The numbers are independent.
void InventoryData::Copy(const InventoryData& target) {
  BackpackUnlockCapacity = target.BackpackUnlockCapacity;
  Currency = target.Currency;
  BackpackList = target.BackpackList;
  CartList = target.CartList;
  EquipmentDict = target.EquipmentDict;
  EquipmentFashionDict = target.EquipmentFashionDict;
  UserLoadoutList = target.UserLoadoutList;
  BackpackFashionList = target.BackpackFashionList;
  EquipmentCardDict = target.EquipmentCardDict;
  BackpackCardList = target.BackpackCardList;
}

// Goes by name because the two enums are numbered separately. A number without a name is cast as
// it is, and a name that is no part throws.
EquipmentPart InventoryData::GetEquipmentPartFashion(EquipmentSubType subType) {
  const std::string* name = EnumTableOf(subType).NameOf(int64_t(subType));
  if (name == nullptr) return EquipmentPart(subType);
  const auto part = engine::ParseEnum<EquipmentPart>(*name);
  if (!part) throw std::invalid_argument(*name + " is no fashion part");
  return *part;
}

// Slot id 107 gives entry 7, ArmR_2. Remainders from 12 to 99 make at() throw std::out_of_range,
// and so do negative ones, which become huge when cast to std::size_t.
EquipmentPart InventoryData::GetEquipmentPartCard(int32_t slotId) {
  return EquipmentCardDictType.at(std::size_t(slotId % 100));
}

// Returns 0 for an unknown sub type, which is also the index of Weapon.
int32_t InventoryData::GetEquipIndex(EquipmentSubType subType) {
  const auto found = std::find(EquipmentDictType.begin(), EquipmentDictType.end(), subType);
  return found == EquipmentDictType.end() ? 0 : int32_t(found - EquipmentDictType.begin());
}

}  // namespace net
