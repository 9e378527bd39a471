/*
 * Checks which parts of a character ClassLooks has rebuilt when a look is applied or previewed.
 * The fixture is itself the AppearanceEditor handed to ClassLooks, so each rebuild lands in
 * m_Rebuilt as text, in call order, and the tests compare that text. The inventory in m_Owned
 * supplies the loadouts for previews.
 */
#include <gtest/gtest.h>

#include "../battle/Arena.h"
#include "battle/actors/AppearanceEditor.h"
#include "economy/inventory/ClassLooks.h"
#include "economy/inventory/Filing.h"
#include "engine/text/Format.h"

namespace economy {
namespace {

using battle::VornActorBase;
using net::EquipmentSubType;
using Look = net::ClassAppearance;

// Records which parts of a body are rebuilt.
class ClassLooksTest : public testing::Test, public battle::AppearanceEditor {
 protected:
  ClassLooksTest() { m_Owned.Clear(); }

  // Writes entries such as "body(5,2) " for id 5 in colour 2. Parts other than UpperBody are
  // written as hair.
  void UpdateShape(VornActorBase&, EquipmentSubType part, int32_t id, int32_t,
                   int32_t color) override {
    m_Rebuilt += engine::Format("{0}({1},{2}) ",
                                part == EquipmentSubType::UpperBody ? "body" : "hair", id, color);
  }
  // Notes the id alone, so "7 " tells that a part was rebuilt but not which one.
  void ModiflyActorShapeIfNeeds(VornActorBase&, EquipmentSubType, int32_t id, int32_t) override {
    m_Rebuilt += std::to_string(id) + " ";
  }
  void BakeTexture(VornActorBase&) override {}
  void SetHairStyle(VornActorBase&, int32_t) override {}
  void SetUniform(VornActorBase&, int32_t) override {}
  void SetBody(VornActorBase&, int32_t) override {}
  void SetWeapon(VornActorBase&, int32_t) override {}
  int32_t GetClassID(battle::VornActorCharacter&) override { return -1; }

  // Sets just the ids that are named and leaves the others at their defaults, so Make({}) is a
  // bare look.
  static engine::Shared<net::UserAppearance> Make(
      std::initializer_list<std::pair<int32_t Look::*, int32_t>> ids) {
    const auto look = engine::New<net::UserAppearance>();
    for (const auto& [id, value] : ids) look->Set(id, value);
    return look;
  }

  battle::Arena m_Arena{{.Plays = battle::Role::Client}};
  HallInventory m_Owned;
  std::string m_Rebuilt;
};

TEST_F(ClassLooksTest, ANewBodyBringsAllPartsAlongAndOtherChangesOnlyThemselves) {
  battle::VornActorCharacter& actor = m_Arena.AddCharacter(1, 1, {5, 0, 5});
  const auto bare = Make({});
  const auto uniform = Make({{&Look::UniformId, 5}, {&Look::UniformColorId, 2}});
  // From is what the actor wears beforehand, To is what gets applied, and Rebuilt is the expected
  // log. A uniform counts only together with a colour: id 5 without one gives body(-1,-1). A
  // BodyId goes before a uniform, as in body(9,-1). Where a uniform is worn, even an unchanged
  // look rebuilds the body, the hair and five further parts.
  const struct {
    engine::Shared<net::UserAppearance> From, To;
    const char* Rebuilt;
  } cases[] = {
      {bare, bare, ""},
      {bare, Make({{&Look::HeadMidId, 7}}), "7 "},
      {bare, Make({{&Look::HairColorId, 3}}), "hair(0,3) "},
      {uniform, uniform, "body(5,2) hair(0,0) 0 0 0 0 0 "},
      {uniform, bare, "body(-1,-1) hair(0,0) 0 0 0 0 0 "},
      {bare, Make({{&Look::UniformId, 5}}), "body(-1,-1) hair(0,0) 0 0 0 0 0 "},
      {uniform, Make({{&Look::BodyId, 9}, {&Look::UniformId, 5}}),
       "body(9,-1) hair(0,0) 0 0 0 0 0 "},
  };
  for (const auto& each : cases) {
    actor.UserDetail->UserAppearance = Make({});
    // Copied into a fresh record because bare and uniform serve several rows, and the update
    // changes the actor's record.
    actor.UserDetail->UserAppearance->Copy(each.From);
    m_Rebuilt.clear();
    ClassLooks(m_Owned, *this).UpdateActorUserAppearance(actor, *each.To, true);
    EXPECT_EQ(m_Rebuilt, each.Rebuilt);
    EXPECT_EQ(*actor.UserDetail->UserAppearance, *each.To);
  }
}

TEST_F(ClassLooksTest, APreviewLeavesTheRecordAloneAndIsTakenOffAgain) {
  battle::VornActorCharacter& actor = m_Arena.AddCharacter(1, 1, {5, 0, 5});
  actor.UserDetail->UserAppearance = Make({});
  net::UserItem hat;
  hat.ItemId = 44;
  // The hat lies in the loadout of class 3, the class previewed below, and not in the actor's own
  // record.
  m_Owned.EquipmentLoadoutDict[net::EquipmentPart::UpperHead].Set(
      3, CreateSlotDataFromUserItem(hat, net::ItemGroupType::Equipment));
  ClassLooks looks(m_Owned, *this);

  looks.ReviewClassFashion(actor, 3);
  // The preview changes what is shown, while the record still says no hat.
  EXPECT_EQ(actor.UserDetail->UserAppearance->HeadTopId(), 0);
  looks.ReturnAll(1);
  // First the hat 44 is put on, then the recorded 0 is put back.
  EXPECT_EQ(m_Rebuilt, "44 0 ");
}

}  // namespace
}  // namespace economy
