/*
 * Converts an inventory between its working form, dictionaries keyed by part and class, and the
 * flat lists that travel. Writing fills an InventoryOnWire and lets that record write itself;
 * reading checks such a record, takes over its members and files fashion and card slots under part
 * and class again. The lists carry neither key, so filing depends on the lookup in InventoryRules,
 * the loadouts in UserLoadoutList and the received appearance. UserLoadoutList does not travel and
 * has to be filled before ReadBitStream if worn fashion is to be filed.
 */
#include "net/protocol/inventory/InventoryData.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/inventory/InventoryRules.h"

namespace net {

REGISTER_RECORD(InventoryData);

namespace {

// The members of an inventory that are sent, in the order of the protocol.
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

// Drops both keys, part and class. The reader works them out again from the slots: FileFashion
// through the item id and UID, FileCards through SlotId and the appearance.
InventoryData::SlotList AllSlots(const Dict<EquipmentPart, InventoryData::ClassSlots>& parts) {
  auto all = InventoryData::SlotList::New();
  for (const auto& [part, slots] : parts) {
    for (const auto& [classId, slot] : slots) all.Add(slot);
  }
  return all;
}

// Returns the fashion part with the same name as the sub type. A number without a name is passed on
// unchanged.
std::optional<EquipmentPart> FindFashionPart(EquipmentSubType subType) {
  // UpperBody, for example, gives the part UpperBody (4), while Weapon names no part and gives an
  // empty result.
  const std::string* name = EnumTableOf(subType).NameOf(int64_t(subType));
  return name ? engine::ParseEnum<EquipmentPart>(*name) : EquipmentPart(subType);
}

}  // namespace

// A position here is also the position in the sent equipment list and the result of GetEquipIndex,
// so reordering the entries changes the protocol.
const std::vector<EquipmentSubType> InventoryData::EquipmentDictType = {
    EquipmentSubType::Weapon,    EquipmentSubType::Accessory, EquipmentSubType::Special,
    EquipmentSubType::UpperBody, EquipmentSubType::LowerBody, EquipmentSubType::Leg};

const std::vector<EquipmentPart> InventoryData::EquipmentFashionDictType = {
    EquipmentPart::UpperHead, EquipmentPart::MiddleHead, EquipmentPart::LowerHead,
    EquipmentPart::UpperBody, EquipmentPart::Back,       EquipmentPart::Tail};

// Indexed by slot id modulo 100. The parts run without a gap from ArmL_1 = 100 to Chest = 111, so
// entry 3 is LegL_1 = 103.
const std::vector<EquipmentPart> InventoryData::EquipmentCardDictType = {
    EquipmentPart::ArmL_1, EquipmentPart::ArmR_1, EquipmentPart::Head_1, EquipmentPart::LegL_1,
    EquipmentPart::LegR_1, EquipmentPart::Waist,  EquipmentPart::ArmL_2, EquipmentPart::ArmR_2,
    EquipmentPart::Head_2, EquipmentPart::LegL_2, EquipmentPart::LegR_2, EquipmentPart::Chest};

const std::vector<EquipmentPart> InventoryData::EquipmentLootBoxDictType = {EquipmentPart::LootBox};

InventoryData::InventoryData()
    : EquipmentFashionDict(Dict<EquipmentPart, ClassSlots>::New()),
      EquipmentCardDict(Dict<EquipmentPart, ClassSlots>::New()),
      EquipmentDict(Dict<EquipmentSubType, Shared<SlotData>>::New()) {
  // The capacities are copied once, so a later change of the rules does not reach an existing
  // inventory.
  const InventoryRules& rules = InventoryRules::Current();
  BackpackUnlockCapacity = rules.BackpackUnlockCapacity;
  BackpackUnlockFashionCapacity = rules.BackpackUnlockFashionCapacity;
  BackpackUnlockCardCapacity = rules.BackpackUnlockCardCapacity;
  BackpackUnlockLootBoxCapacity = rules.BackpackUnlockLootBoxCapacity;
  BackpackUnlockMaterialCapacity = rules.BackpackUnlockMaterialCapacity;
  BackpackUnlockUtilityCapacity = rules.BackpackUnlockUtilityCapacity;
  // Each sub type gets a slot object at once, because HasRelic and GetEquipmentsById dereference
  // the entries directly.
  for (EquipmentSubType type : EquipmentDictType) EquipmentDict.Add(type, Shared<SlotData>::New());
  for (EquipmentPart part : EquipmentFashionDictType) {
    EquipmentFashionDict.Add(part, ClassSlots::New());
  }
  for (EquipmentPart part : EquipmentCardDictType) EquipmentCardDict.Add(part, ClassSlots::New());
}

BitStream& InventoryData::WriteToBitStream(BitStream& stream) const {
  InventoryOnWire wire;
  wire.Currency = Currency;
  wire.BackpackUnlockCapacity = BackpackUnlockCapacity;
  wire.Backpack = BackpackList;
  wire.Materials = BackpackMaterialList;
  wire.Cart = CartList;
  wire.Equipment = SlotList::New();
  for (EquipmentSubType type : EquipmentDictType) wire.Equipment.Add(EquipmentDict[type]);
  wire.Fashion = AllSlots(EquipmentFashionDict);
  wire.Appearance = UserAppearance;
  wire.Cards = AllSlots(EquipmentCardDict);
  return wire.WriteToBitStream(stream);
}

// The checks for null slots and for a missing appearance run before the first member is assigned,
// so a message that fails them leaves this inventory as it was.
void InventoryData::ReadBitStream(BitStream& stream) {
  InventoryOnWire wire;
  wire.ReadBitStream(stream);
  for (const SlotList& slots : {wire.Equipment, wire.Fashion, wire.Cards}) {
    if (slots && slots.Contains(nullptr)) throw MalformedMessage("an inventory lacks a slot");
  }
  // FileCards walks the loadouts of the appearance, so cards cannot be filed without one.
  if (wire.Cards && !wire.Appearance) throw MalformedMessage("nobody wears an inventory's cards");
  Currency = wire.Currency;
  BackpackUnlockCapacity = wire.BackpackUnlockCapacity;
  BackpackList = wire.Backpack;
  BackpackMaterialList = wire.Materials;
  CartList = wire.Cart;
  if (wire.Equipment) {
    if (wire.Equipment.Count() < int(EquipmentDictType.size())) {
      throw MalformedMessage("an inventory has too few equipment slots");
    }
    for (std::size_t i = 0; i < EquipmentDictType.size(); ++i) {
      EquipmentDict.Set(EquipmentDictType[i], wire.Equipment[int(i)]);
    }
  }
  if (wire.Fashion) FileFashion(wire.Fashion);
  // Has to precede FileCards, which reads the new appearance through this member.
  UserAppearance = wire.Appearance;
  if (wire.Cards) FileCards(wire.Cards);
}

void InventoryData::FileFashion(const SlotList& slots) {
  // Calling an empty std::function throws std::bad_function_call, so the test comes before the
  // loop. The fashion of such a message is not filed.
  const auto& findEquipment = InventoryRules::Current().FindEquipment;
  if (!findEquipment) return;  // the tables are not loaded yet
  for (const Shared<SlotData>& slot : slots) {
    const auto kind = findEquipment(slot->ItemId);
    if (kind && (kind->Type == EquipmentType::Card || kind->Type == EquipmentType::LootBox)) {
      continue;
    }
    const auto part = kind ? FindFashionPart(kind->SubType) : std::nullopt;
    if (!part) {
      // An item that is missing from this program's tables must not make the whole message fail.
      engine::LogWarning("the tables know no fashion item " + std::to_string(slot->ItemId));
      continue;
    }
    // A slot is filed for each class whose loadout names its UID, so one item can appear under
    // several classes. A slot that no loadout names is not filed at all.
    for (const Shared<UserLoadout>& loadout : UserLoadoutList) {
      if (!loadout->FashionUids.IsNoneOrEmpty() && loadout->FashionUids.Contains(slot->UID)) {
        EquipmentFashionDict[*part].Set(loadout->ClassId, slot);
      }
    }
  }
}

void InventoryData::FileCards(const SlotList& slots) {
  for (const Shared<SlotData>& slot : slots) {
    for (const Shared<ClassAppearance>& look : UserAppearance->UserLoadouts) {
      if (look->CardIds.IsNoneOrEmpty() || !look->CardIds.Contains(slot->ParentUID)) continue;
      const EquipmentPart place = EquipmentPart(slot->SlotId % 100);
      // Slot id 103 gives the key 3, but the constructor made entries for 100 to 111 only, so the
      // place is added before it is indexed.
      EquipmentCardDict.Add(place, ClassSlots::New());
      EquipmentCardDict[place].Set(look->ClassId, slot);
    }
  }
}

bool InventoryData::IsBackpackFull() const {
  return BackpackList && BackpackList.Count() >= BackpackUnlockCapacity;
}

bool InventoryData::HasRelic() const {
  return EquipmentDict[EquipmentSubType::Special]->ItemId > 0;
}

List<int32_t> InventoryData::GetEquipmentsById() const {
  auto ids = List<int32_t>::New();
  for (EquipmentSubType type : EquipmentDictType) {
    if (EquipmentDict[type]->ItemId > 0) ids.Add(EquipmentDict[type]->ItemId);
  }
  return ids;
}

// Returns the key under which the slot is filed, which for a received card is a number such as 3
// instead of LegL_1 (103). GetEquipPartCardIndex turns both into 3. Without a match the result is
// ArmL_1, which a caller cannot tell from a real find.
EquipmentPart InventoryData::GetEquipCardPartByUID(int32_t uid, int32_t classId) const {
  for (const auto& [part, slots] : EquipmentCardDict) {
    const Shared<SlotData>* slot = slots.Find(classId);
    if (slot && (*slot)->UID == uid) return part;
  }
  return EquipmentPart::ArmL_1;
}

// Members that are not assigned here, such as UserAppearance and the material list, keep their
// present values.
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

// Uses the same lookup as FileFashion, but throws where that method logs a warning and skips the
// slot.
EquipmentPart InventoryData::GetEquipmentPartFashion(EquipmentSubType subType) {
  const auto part = FindFashionPart(subType);
  if (!part) throw std::invalid_argument(engine::EnumText(subType) + " is no fashion part");
  return *part;
}

EquipmentPart InventoryData::GetEquipmentPartCard(int32_t slotId) {
  return EquipmentCardDictType.at(std::size_t(slotId % 100));
}

// LowerBody gives 4. A sub type that is not equipment gives 0, the same as Weapon, so callers have
// to rule it out beforehand.
int32_t InventoryData::GetEquipIndex(EquipmentSubType subType) {
  const auto found = std::find(EquipmentDictType.begin(), EquipmentDictType.end(), subType);
  return found == EquipmentDictType.end() ? 0 : int32_t(found - EquipmentDictType.begin());
}

}  // namespace net
