/*
 * Keeps one look for each class of a player, in a list that is sent and in a dictionary by class
 * id that is built from it. Both hold the same records, so a changed item id shows in both, but a
 * changed list or class id needs RebuildDict. Single ids are read and written through Worn, which
 * picks the look, and ShownOn turns a part of the body into the member to use.
 */
#include "net/protocol/appearance/UserAppearance.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace net {

REGISTER_RECORD(ClassAppearance);
REGISTER_RECORD(UserAppearance);

namespace {

using Id = int32_t ClassAppearance::*;

// Copy and operator== both go through this list, so an id that is missing here is neither copied
// nor compared. ToString names its ids separately.
constexpr Id AllIds[] = {&ClassAppearance::HairStyleId, &ClassAppearance::HairColorId,
                         &ClassAppearance::UniformId,   &ClassAppearance::UniformColorId,
                         &ClassAppearance::HeadTopId,   &ClassAppearance::HeadMidId,
                         &ClassAppearance::HeadLowId,   &ClassAppearance::BodyId,
                         &ClassAppearance::UpperBackId, &ClassAppearance::LowerBackId};

// Returns the member whose item is visible on a part of the body. None for parts that show nothing.
Id ShownOn(EquipmentSubType subType) {
  switch (subType) {
    case EquipmentSubType::UpperHead:
      return &ClassAppearance::HeadTopId;
    case EquipmentSubType::MiddleHead:
      return &ClassAppearance::HeadMidId;
    case EquipmentSubType::LowerHead:
      return &ClassAppearance::HeadLowId;
    case EquipmentSubType::UpperBody:
      return &ClassAppearance::BodyId;
    case EquipmentSubType::Back:
      return &ClassAppearance::UpperBackId;
    case EquipmentSubType::Tail:
      return &ClassAppearance::LowerBackId;
    // Arm, Leg, Weapon and Costume, for example, end here. Callers must test for null before they
    // use the member pointer.
    default:
      return nullptr;
  }
}

}  // namespace

void ClassAppearance::Copy(const ClassAppearance& target) {
  ClassId = target.ClassId;
  for (Id id : AllIds) this->*id = target.*id;
  CardIds = target.CardIds;
}

std::string ClassAppearance::ToString() const {
  std::string cards;
  // The list may be none, as it is in a new record. Cards 3 and 7 give "3,7".
  if (CardIds) {
    for (int32_t card : CardIds) cards += (cards.empty() ? "" : ",") + std::to_string(card);
  }
  return engine::Format(
      "ClassId = {0}, HairStyleId = {1}, HairColorId = {2}, UniformId = {3}, UniformColorId = {4}, "
      "HeadTopId = {5}, HeadMidId = {6}, HeadLowId = {7}, BodyId = {8}, UpperBackId = {9}, "
      "LowerBackId = {10}, CardIds = {11}",
      ClassId, HairStyleId, HairColorId, UniformId, UniformColorId, HeadTopId, HeadMidId, HeadLowId,
      BodyId, UpperBackId, LowerBackId, cards);
}

// Starts with one blank look of class 0, so that Worn finds a record before anything has been
// read.
UserAppearance::UserAppearance() : UserLoadouts{Shared<ClassAppearance>::New()} {
  RebuildDict();
}

void UserAppearance::ReadBitStream(BitStream& stream) {
  ReadFields(stream);
  // A none or empty list is replaced by one blank look. This must happen before RebuildDict, which
  // takes its entries from the list.
  if (!UserLoadouts) UserLoadouts = List<Shared<ClassAppearance>>::New();
  if (UserLoadouts.IsEmpty()) UserLoadouts.Add(Shared<ClassAppearance>::New());
  RebuildDict();
}

void UserAppearance::RebuildDict() {
  UserLoadoutDict = Dict<int32_t, Shared<ClassAppearance>>::New();
  for (const Shared<ClassAppearance>& look : UserLoadouts) {
    // Rejects a none entry and a repeated class. With two looks of class 2, the second Add fails
    // and the message counts as malformed.
    if (!look || !UserLoadoutDict.Add(look->ClassId, look)) {
      throw MalformedMessage("an appearance needs one look for each of its classes");
    }
  }
}

ClassAppearance* UserAppearance::Worn() const {
  // A single look is worn whatever LoadoutClassId says. With looks for classes 1 and 2, a
  // LoadoutClassId of 2 picks the second, and 9 falls back to the first in the list.
  if (UserLoadoutDict.Count() >= 2) {
    if (const auto* worn = UserLoadoutDict.Find(LoadoutClassId)) return worn->Get();
  }
  return UserLoadouts.IsNoneOrEmpty() ? nullptr : UserLoadouts[0].Get();
}

int32_t UserAppearance::Get(Id id) const {
  const ClassAppearance* worn = Worn();
  return worn ? worn->*id : 0;
}

void UserAppearance::Set(Id id, int32_t value) {
  if (ClassAppearance* worn = Worn()) worn->*id = value;
}

int32_t UserAppearance::GetAppearanceId(EquipmentSubType subType) const {
  const Id id = ShownOn(subType);
  return id ? Get(id) : -1;
}

void UserAppearance::ChangeByType(EquipmentType mainType, EquipmentSubType subType,
                                  int32_t itemId) {
  // Skins show only on the upper body and the upper head. A Skin for Back therefore changes
  // nothing, while a Fashion item for Back sets UpperBackId.
  const bool isShownSkin =
      mainType == EquipmentType::Skin &&
      (subType == EquipmentSubType::UpperBody || subType == EquipmentSubType::UpperHead);
  if (mainType != EquipmentType::Fashion && !isShownSkin) return;
  if (const Id id = ShownOn(subType)) Set(id, itemId);
}

void UserAppearance::Copy(const Shared<UserAppearance>& target) {
  if (!target) return;
  LoadoutClassId = target->LoadoutClassId;
  // The new list is filled before the old one is replaced, so copying an appearance onto itself
  // works too. Each look gets its own record, but the card lists stay shared.
  auto looks = List<Shared<ClassAppearance>>::New();
  for (const Shared<ClassAppearance>& look : target->UserLoadouts) {
    looks.Add(Shared<ClassAppearance>::New());
    looks[looks.Count() - 1]->Copy(*look);
  }
  UserLoadouts = looks;
  // The dictionary still points to the old looks until this call.
  RebuildDict();
}

bool UserAppearance::operator==(const UserAppearance& other) const {
  // The class id, the cards and the looks that are not worn do not count, so two different classes
  // with the same ids are equal.
  for (Id id : AllIds) {
    if (Get(id) != other.Get(id)) return false;
  }
  return true;
}

std::string UserAppearance::ToString() const {
  std::string text = engine::Format("LoadoutClass : {0}, ", LoadoutClassId);
  for (const Shared<ClassAppearance>& look : UserLoadouts) {
    text += engine::Format(" Loadout {0} : {1}", look->ClassId, look->ToString());
  }
  return text;
}

}  // namespace net
