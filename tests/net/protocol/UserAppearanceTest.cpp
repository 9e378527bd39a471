/*
 * Checks which look a UserAppearance shows, where it puts an item and when two of them count as
 * equal. LoadoutClassId selects one of the looks in UserLoadouts, and the getters and Set work on
 * that look. TwoLooks builds the usual object with a look for each of two classes, and the tests
 * change it or read others from bytes.
 */
#include "net/protocol/appearance/UserAppearance.h"

#include "../WireBytes.h"

namespace net {
namespace {

// Returns the looks of the classes 1 and 2. Their bodies are 10 and 20.
Shared<UserAppearance> TwoLooks(uint8_t worn) {
  auto appearance = New<UserAppearance>();
  appearance->UserLoadouts = {New<ClassAppearance>(), New<ClassAppearance>()};
  for (int i = 0; i < 2; ++i) {
    appearance->UserLoadouts[i]->ClassId = uint8_t(i + 1);
    appearance->UserLoadouts[i]->BodyId = 10 * (i + 1);
  }
  appearance->LoadoutClassId = worn;
  auto copy = New<UserAppearance>();
  // The tests get the result of Copy, so they also depend on it filling UserLoadoutDict and
  // keeping the worn class.
  copy->Copy(appearance);
  return copy;
}

TEST(UserAppearance, ShowsTheWornClassOrElseTheFirst) {
  EXPECT_EQ(TwoLooks(2)->BodyId(), 20);
  // No look belongs to class 5, so the first one is shown.
  EXPECT_EQ(TwoLooks(5)->BodyId(), 10);

  const auto appearance = TwoLooks(2);
  appearance->Set(&ClassAppearance::BodyId, 7);
  EXPECT_EQ(appearance->BodyId(), 7);
  EXPECT_EQ(appearance->UserLoadouts[0]->BodyId, 10);
  // List and dictionary hold the same object, so a change through one is seen through the other.
  EXPECT_EQ(appearance->UserLoadoutDict[2], appearance->UserLoadouts[1]);

  const std::string ids =
      "00000005 00000000 00000000 00000000 00000000 00000000 00000000 00000000 "
      "00000000 00000000 00";
  EXPECT_EQ(Read<UserAppearance>("03 01 0001 01 01" + ids).HairStyleId(), 5);
  // Without a list there is still one look, so there is always something to show.
  EXPECT_EQ(Read<UserAppearance>("03 00").UserLoadouts.Count(), 1);
  // Refused because both looks claim class 1. The next message is refused because its only look is
  // absent.
  EXPECT_THROW(Read<UserAppearance>("01 01 0002 01 01" + ids + "01 01" + ids), MalformedMessage);
  EXPECT_THROW(Read<UserAppearance>("01 01 0001 00"), MalformedMessage);
}

TEST(UserAppearance, PutsItemsWhereTheyShow) {
  // A null member means that this pair must change nothing.
  const std::tuple<EquipmentType, EquipmentSubType, int32_t ClassAppearance::*> cases[] = {
      {EquipmentType::Skin, EquipmentSubType::UpperBody, &ClassAppearance::BodyId},
      {EquipmentType::Skin, EquipmentSubType::UpperHead, &ClassAppearance::HeadTopId},
      {EquipmentType::Skin, EquipmentSubType::MiddleHead, nullptr},
      {EquipmentType::Fashion, EquipmentSubType::UpperHead, &ClassAppearance::HeadTopId},
      {EquipmentType::Fashion, EquipmentSubType::MiddleHead, &ClassAppearance::HeadMidId},
      {EquipmentType::Fashion, EquipmentSubType::LowerHead, &ClassAppearance::HeadLowId},
      {EquipmentType::Fashion, EquipmentSubType::UpperBody, &ClassAppearance::BodyId},
      {EquipmentType::Fashion, EquipmentSubType::Back, &ClassAppearance::UpperBackId},
      {EquipmentType::Fashion, EquipmentSubType::Tail, &ClassAppearance::LowerBackId},
      {EquipmentType::Fashion, EquipmentSubType::Weapon, nullptr},
      {EquipmentType::Equipment, EquipmentSubType::UpperBody, nullptr},
  };
  for (const auto& [type, subType, id] : cases) {
    UserAppearance changed, expected;
    changed.ChangeByType(type, subType, 7);
    if (id) {
      (*expected.UserLoadouts[0]).*id = 7;
      EXPECT_EQ(changed.GetAppearanceId(subType), 7);
    }
    EXPECT_EQ(Written(changed), Written(expected)) << engine::EnumText(subType);
  }
  // No member belongs to a weapon, which gives -1.
  EXPECT_EQ(UserAppearance().GetAppearanceId(EquipmentSubType::Weapon), -1);
}

TEST(UserAppearance, IsEqualWhereItLooksEqual) {
  const auto one = TwoLooks(2), other = TwoLooks(2);
  other->UserLoadouts[0]->BodyId = 9;
  // Neither a look that is not worn nor the cards count in the comparison.
  other->UserLoadouts[1]->CardIds = {4};
  EXPECT_TRUE(*one == *other);
  other->LoadoutClassId = 1;
  EXPECT_FALSE(*one == *other);
}

}  // namespace
}  // namespace net
