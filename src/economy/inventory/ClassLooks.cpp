/*
 * Redrawing depends on two looks: the one that is wanted, and the one last drawn on the avatar,
 * which DrawnOn keeps in m_Drawn. GetClassAppearance builds a wanted look from the loadouts, and
 * UpdateActorUserAppearance draws the difference and remembers the new look. The setters that draw
 * only hair or a body go straight to the editor, so they mark that part as Unknown to have it
 * drawn again by the next update.
 */
#include "economy/inventory/ClassLooks.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/AppearanceEditor.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "framework/core/ZarnFramework.h"

namespace economy {
namespace {

using battle::FindCharacter;
using battle::VornActorCharacter;
using engine::Shared;
using net::EquipmentPart;
using net::EquipmentSubType;
using net::UserAppearance;
using Look = net::ClassAppearance;

// Ties an id in the look to the part under which a loadout holds it and to the sub type under
// which the editor draws it.
struct Accessory {
  int32_t Look::*Id;
  EquipmentPart Part;
  EquipmentSubType SubType;
};

constexpr Accessory Accessories[] = {
    {&Look::HeadTopId, EquipmentPart::UpperHead, EquipmentSubType::UpperHead},
    {&Look::HeadMidId, EquipmentPart::MiddleHead, EquipmentSubType::MiddleHead},
    {&Look::HeadLowId, EquipmentPart::LowerHead, EquipmentSubType::LowerHead},
    {&Look::UpperBackId, EquipmentPart::Back, EquipmentSubType::Back},
    {&Look::LowerBackId, EquipmentPart::Tail, EquipmentSubType::Tail}};

// Used for a part that was changed separately. It differs from every look.
constexpr int32_t Unknown = -1;

// WornIn reads through this table and a stored look is written back through it, so a new id in the
// look needs an entry here.
constexpr std::pair<int32_t Look::*, int32_t (UserAppearance::*)() const> Values[] = {
    {&Look::HairStyleId, &UserAppearance::HairStyleId},
    {&Look::HairColorId, &UserAppearance::HairColorId},
    {&Look::UniformId, &UserAppearance::UniformId},
    {&Look::UniformColorId, &UserAppearance::UniformColorId},
    {&Look::BodyId, &UserAppearance::BodyId},
    {&Look::HeadTopId, &UserAppearance::HeadTopId},
    {&Look::HeadMidId, &UserAppearance::HeadMidId},
    {&Look::HeadLowId, &UserAppearance::HeadLowId},
    {&Look::UpperBackId, &UserAppearance::UpperBackId},
    {&Look::LowerBackId, &UserAppearance::LowerBackId}};

Look WornIn(const UserAppearance& appearance) {
  Look look;
  for (const auto& [id, read] : Values) look.*id = (appearance.*read)();
  return look;
}

// The body can only stay if it has neither a costume nor a uniform, before and after the change.
bool KeepsBody(const Look& drawn, const Look& wanted) {
  // With all ids 0 the body stays. A drawn costume 40 without a uniform compares 0 with 40 and
  // gives a new body, even if the same costume is wanted. Unknown as the drawn body has the same
  // effect.
  const auto ids = {drawn.UniformId, drawn.UniformColorId, wanted.BodyId, wanted.UniformId,
                    wanted.UniformColorId};
  return std::ranges::all_of(ids, [&](int32_t id) { return id == drawn.BodyId; });
}

}  // namespace

void ClassLooks::UpdateActorUserAppearance(VornActorCharacter& actor, const UserAppearance& look,
                                           bool isStore) {
  const Look wanted = WornIn(look);
  // DrawnOn must run before the avatar's record is stored below, because a first call takes the
  // drawn look from that record. With the new values in it, changed hair would seem unchanged.
  const Look drawn = std::exchange(DrawnOn(actor), wanted);
  const int32_t gender = actor.UserDetail->Data->GenderId;
  const bool isNewBody = !KeepsBody(drawn, wanted);
  const auto differs = [&](int32_t Look::*id) { return isNewBody || drawn.*id != wanted.*id; };

  // Comes first, because a new body needs its hair and accessories again. That is why differs is
  // then true for each part.
  if (isNewBody) RebuildBody(actor, wanted);
  if (differs(&Look::HairStyleId) || differs(&Look::HairColorId)) {
    m_Editor.UpdateShape(actor, EquipmentSubType::UpperHead, wanted.HairStyleId, gender,
                         wanted.HairColorId);
  }
  for (const Accessory& each : Accessories) {
    if (differs(each.Id))
      m_Editor.ModiflyActorShapeIfNeeds(actor, each.SubType, wanted.*each.Id, gender);
  }
  if (isStore) {
    for (const auto& [id, read] : Values) actor.UserDetail->UserAppearance->Set(id, wanted.*id);
  }
  m_Editor.BakeTexture(actor);
}

Shared<UserAppearance> ClassLooks::GetClassAppearance(int32_t classId) const {
  const auto look = engine::New<UserAppearance>();
  const auto wear = [&](int32_t Look::*id, EquipmentPart part) {
    const SlotRef slot = HallInventory::WornBy(m_Inventory.EquipmentLoadoutDict, part, classId);
    if (slot) look->Set(id, slot->ItemId);
  };
  // The loadout names only the owned skin, whose record has the item and its colour. A slot with
  // UID 900 leads to the skin with Id 900, and its ItemId and ColorId go into the look.
  const auto wearSkin = [&](const Items& skins, EquipmentPart part, int32_t Look::*id,
                            int32_t Look::*colorId) {
    const SlotRef slot = HallInventory::WornBy(m_Inventory.SkinLoadoutDict, part, classId);
    for (const auto& skin : skins) {
      if (!slot || skin->Id != slot->UID) continue;
      look->Set(id, skin->ItemId);
      look->Set(colorId, skin->ColorId);
    }
  };
  wearSkin(m_Inventory.HairstyleList, EquipmentPart::UpperHead, &Look::HairStyleId,
           &Look::HairColorId);
  wearSkin(m_Inventory.UniformList, EquipmentPart::UpperBody, &Look::UniformId,
           &Look::UniformColorId);
  wear(&Look::BodyId, EquipmentPart::UpperBody);
  for (const Accessory& each : Accessories) wear(each.Id, each.Part);
  return look;
}

void ClassLooks::ReviewClassFashion(VornActorCharacter& actor, int32_t classId) {
  UpdateActorUserAppearance(actor, *GetClassAppearance(classId), false);
}

void ClassLooks::ReturnAll(int32_t userId) {
  const auto actor = FindCharacter(userId);
  if (actor) ReviewClassFashion(*actor, actor->UserDetail->UserAppearance->LoadoutClassId);
}

void ClassLooks::SetUniform(int32_t userId, int32_t uniformId, int32_t colorId, int32_t classId) {
  const auto actor = FindCharacter(userId);
  if (!actor) return;
  const auto look = GetClassAppearance(classId);
  look->Set(&Look::UniformId, uniformId);
  look->Set(&Look::UniformColorId, colorId);
  UpdateActorUserAppearance(*actor, *look, false);
  OnUpdateActorUserAppearance(*actor);
}

void ClassLooks::SetHairStyle(int32_t userId, int32_t equipmentId, int32_t colorId) {
  int32_t hairId = 0;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::ObjectColor>(
      [&](const Shared<data::ObjectColor>& row) {
        // The first matching row counts. Without one, hairId stays 0 and is passed on like that.
        if (hairId == 0 && row->ObjectId == equipmentId && row->ColorId == colorId)
          hairId = row->Id;
      });
  SetHairStyle(userId, hairId);
}

void ClassLooks::SetHairStyle(int32_t userId, int32_t hairId) {
  const auto actor = FindCharacter(userId);
  if (!actor) return;
  // The next update will find the hair changed, even if it wants the style from before this
  // preview.
  DrawnOn(*actor).HairStyleId = Unknown;
  m_Editor.SetHairStyle(*actor, hairId);
  OnUpdateActorUserAppearance(*actor);
}

void ClassLooks::SetUniform(int32_t userId, int32_t uniformId) {
  const auto actor = FindCharacter(userId);
  if (!actor) return;
  // An Unknown body makes KeepsBody fail, so the next update draws the body, hair and accessories
  // again.
  DrawnOn(*actor).BodyId = Unknown;
  m_Editor.SetUniform(*actor, uniformId);
}

void ClassLooks::SetWeapon(int32_t userId, int32_t classId) {
  if (const auto actor = FindCharacter(userId)) m_Editor.SetWeapon(*actor, classId);
}

void ClassLooks::SetBody(int32_t userId, int32_t bodyId) {
  const auto actor = FindCharacter(userId);
  if (!actor) return;
  DrawnOn(*actor).BodyId = Unknown;
  m_Editor.SetBody(*actor, bodyId);
}

Look& ClassLooks::DrawnOn(VornActorCharacter& actor) {
  Drawn& drawn = m_Drawn[&actor];
  // A new entry has no wearer, so it is filled from the record, just like that of a body with
  // another user. The returned reference stays valid while other avatars are added to the map.
  if (drawn.Wearer != actor.UserDetail) {
    drawn = {actor.UserDetail, WornIn(*actor.UserDetail->UserAppearance)};
  }
  return drawn.Look;
}

// A costume replaces the uniform. Without both, the default body is used.
void ClassLooks::RebuildBody(VornActorCharacter& actor, const Look& look) {
  // Values below 1 mean none. Costume 40 with uniform 7 in colour 2 gives 40 and -1. Without the
  // costume it is 7 and 2, and if the colour is 0 too, -1 and -1.
  const bool hasUniform = look.UniformId >= 1 && look.UniformColorId >= 1;
  const auto [itemId, colorId] = look.BodyId >= 1 ? std::pair(look.BodyId, -1)
                                 : hasUniform     ? std::pair(look.UniformId, look.UniformColorId)
                                                  : std::pair(-1, -1);
  m_Editor.UpdateShape(actor, EquipmentSubType::UpperBody, itemId, actor.UserDetail->Data->GenderId,
                       colorId);
}

}  // namespace economy
