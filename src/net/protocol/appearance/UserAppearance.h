#pragma once

#include <string>

#include "net/protocol/appearance/EquipmentType.h"
#include "net/transport/Message.h"

namespace net {

// The look of one class.
struct ClassAppearance : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t HairStyleId = 0;
  int32_t HairColorId = 0;
  int32_t UniformId = 0;
  int32_t UniformColorId = 0;
  int32_t HeadTopId = 0;
  int32_t HeadMidId = 0;
  int32_t HeadLowId = 0;
  int32_t BodyId = 0;
  int32_t UpperBackId = 0;
  int32_t LowerBackId = 0;
  List<int32_t> CardIds;
  FIELDS(ClassId, HairStyleId, HairColorId, UniformId, UniformColorId, HeadTopId, HeadMidId,
         HeadLowId, BodyId, UpperBackId, LowerBackId, CardIds)

  // The list of card ids is shared and not copied.
  void Copy(const ClassAppearance& target);
  std::string ToString() const;
};

// How a player looks in each class, and the class that is worn. There is always at least one class.
struct UserAppearance : ZarnIUdpRakNetMessage {
  uint8_t LoadoutClassId = 0;
  List<Shared<ClassAppearance>> UserLoadouts;
  FIELDS(LoadoutClassId, UserLoadouts)
  // The same records by class id, in the order of the list.
  Dict<int32_t, Shared<ClassAppearance>> UserLoadoutDict;

  UserAppearance();
  void ReadBitStream(BitStream& stream) override;

  // The appearance of the worn class.
  int32_t HairStyleId() const { return Get(&ClassAppearance::HairStyleId); }
  int32_t HairColorId() const { return Get(&ClassAppearance::HairColorId); }
  int32_t UniformId() const { return Get(&ClassAppearance::UniformId); }
  int32_t UniformColorId() const { return Get(&ClassAppearance::UniformColorId); }
  int32_t HeadTopId() const { return Get(&ClassAppearance::HeadTopId); }
  int32_t HeadMidId() const { return Get(&ClassAppearance::HeadMidId); }
  int32_t HeadLowId() const { return Get(&ClassAppearance::HeadLowId); }
  int32_t BodyId() const { return Get(&ClassAppearance::BodyId); }
  int32_t UpperBackId() const { return Get(&ClassAppearance::UpperBackId); }
  int32_t LowerBackId() const { return Get(&ClassAppearance::LowerBackId); }
  // For example Set(&ClassAppearance::HairStyleId, 3).
  void Set(int32_t ClassAppearance::*id, int32_t value);

  // The id of the item on this part of the body; -1 for parts on which nothing shows.
  int32_t GetAppearanceId(EquipmentSubType subType) const;
  // Puts an item on. Types that are not visible change nothing.
  void ChangeByType(EquipmentType mainType, EquipmentSubType subType, int32_t itemId);
  void Copy(const Shared<UserAppearance>& target);
  // Compares the ten ids of the worn class.
  bool operator==(const UserAppearance& other) const;
  std::string ToString() const;

 private:
  int32_t Get(int32_t ClassAppearance::*id) const;
  ClassAppearance* Worn() const;
  void RebuildDict();
};

}  // namespace net
