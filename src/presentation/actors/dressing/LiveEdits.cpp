/*
 * Swaps single parts of an actor that is already dressed. Each edit turns an id into an item
 * asset, picks the model for the gender and attaches it in place of the old one. UpdateShape and
 * ModiflyActorShapeIfNeeds stop there, so the merged mesh shows their change only after a call of
 * BakeTexture. The edits of hair style, uniform and body make that call themselves, and weapons
 * need none because they are not merged.
 */
#include "presentation/actors/dressing/LiveEdits.h"

#include <optional>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/core/Guard.h"
#include "presentation/actors/ActorView.h"
#include "presentation/actors/baking/BodyBaker.h"
#include "presentation/actors/dressing/LookCatalogue.h"

namespace presentation {

using battle::InventoryHelper;
using battle::VornActorBase;
using net::EquipmentSubType;
using enum eAttachDummy;

namespace {

ActorView& ViewOf(VornActorBase& actor) {
  return *actor.GetActorScript<ActorView>();
}

int32_t GenderOf(VornActorBase& actor) {
  return ViewOf(actor).GenderId;
}

// The default hair belongs to the item of the default weapon, whose character model for the
// actor's gender names it.
void AttachDefaultHair(VornActorBase& actor) {
  const ItemAsset character = LookCatalogue::LoadItem(InventoryHelper::DEFAULT_WEAPON_ID);
  AttachShape(actor, C_Head_Skt, GenderModel(*character, GenderOf(actor)).ModelHair);
}

// Without an item, the actor gets its default body.
void AttachBodyOf(VornActorBase& actor, const ItemAsset& item, int32_t genderId) {
  // Outfit::PutOn stores the default path in the view when it dresses the actor.
  AttachBase(actor,
             item ? ModelOf(*item, C_Root_Jnt, genderId) : ViewOf(actor).DefaultBodyPartPath);
}

std::optional<eAttachDummy> AttachPartOf(EquipmentSubType subType) {
  switch (subType) {
    case EquipmentSubType::UpperHead:
      return C_Head_Skt;
    case EquipmentSubType::MiddleHead:
      return C_Eye_Skt;
    case EquipmentSubType::LowerHead:
      return C_Mouth_Skt;
    case EquipmentSubType::Back:
      return C_Backpack_Skt;
    case EquipmentSubType::Tail:
      return C_Spine01_Jnt;
    // Other kinds, such as weapons and body clothes, are not accessories, and
    // ModiflyActorShapeIfNeeds then changes nothing.
    default:
      return std::nullopt;
  }
}

void ChangeAccessory(VornActorBase& actor, eAttachDummy attachPart, int32_t itemId,
                     int32_t genderId) {
  const bool isTail = attachPart == C_Spine01_Jnt;
  // The old item leaves its socket even if no new one follows. A tail is a shape and not
  // equipment, so it is handled separately below.
  if (!isTail) ReturnObject(actor, attachPart);
  ActorView& view = ViewOf(actor);
  // The flags belong to the old hat. Without this reset, hair that it hid would stay hidden after
  // the hat is taken off with item 0.
  if (attachPart == C_Head_Skt) view.IsDisableUpperHair = view.IsDisableLowerHair = false;
  if (itemId < 1) {
    if (isTail) ReturnShape(actor, attachPart);
    return;
  }
  const ItemAsset item = LookCatalogue::LoadItem(itemId);
  if (isTail) return AttachShape(actor, attachPart, ModelOf(*item, attachPart, genderId));
  // The merged mesh can include skinned equipment, so back items with a skin need no special case.
  AttachEquipment(actor, attachPart, ModelOf(*item, attachPart, genderId));
  if (attachPart != C_Head_Skt) return;
  view.IsDisableUpperHair = item->DisableUpperHairMesh;
  view.IsDisableLowerHair = item->DisableLowerHairMesh;
}

}  // namespace

void LiveEdits::UpdateShape(VornActorBase& actor, EquipmentSubType subType, int32_t itemId,
                            int32_t genderId, int32_t colorId) {
  engine::Guard([&] {
    // UpperHead means the hair here, but the hat in ModiflyActorShapeIfNeeds. Kinds other than
    // these two are ignored.
    if (subType == EquipmentSubType::UpperHead) UpdateHair(actor, itemId, colorId);
    if (subType == EquipmentSubType::UpperBody) UpdateBody(actor, itemId, genderId, colorId);
  });
}

void LiveEdits::UpdateHair(VornActorBase& actor, int32_t itemId, int32_t colorId) {
  if (itemId < 1) return AttachDefaultHair(actor);
  // If the item does not come in this colour, the actor keeps its present hair.
  if (const auto row = m_Catalogue.FindColor(itemId, colorId)) {
    AttachShape(actor, C_Head_Skt, LookCatalogue::LoadVariant(*row)->ObjectName);
  }
}

void LiveEdits::UpdateBody(VornActorBase& actor, int32_t itemId, int32_t genderId,
                           int32_t colorId) {
  if (itemId < 1) return AttachBodyOf(actor, nullptr, genderId);
  ItemAsset item;
  // Without a colour, the item's own asset is used. With one, the asset comes from the row for
  // that item and colour.
  if (colorId < 1) {
    item = LookCatalogue::LoadItem(itemId);
  } else if (const auto row = m_Catalogue.FindColor(itemId, colorId)) {
    item = LookCatalogue::LoadVariant(*row);
  }
  // Nothing found means that the present body stays. This differs from an item id below 1, which
  // asks for the default body.
  if (item) AttachBodyOf(actor, item, genderId);
}

void LiveEdits::ModiflyActorShapeIfNeeds(VornActorBase& actor, EquipmentSubType subType,
                                         int32_t itemId, int32_t genderId) {
  if (const auto attachPart = AttachPartOf(subType)) {
    engine::Guard([&] { ChangeAccessory(actor, *attachPart, itemId, genderId); });
  }
}

void LiveEdits::BakeTexture(VornActorBase& actor) {
  // A body whose parts are still loading is merged when they are there.
  if (actor.Shape().GetShapeObject(uint32_t(C_Root_Jnt))) m_Baker.BakeTexture(actor);
}

void LiveEdits::SetHairStyle(VornActorBase& actor, int32_t hairId) {
  // 0 stands for the default hair and -1 for no hair. Other values are ids of colour rows, so
  // unlike in UpdateHair a single number gives both style and colour.
  if (hairId == 0) {
    AttachDefaultHair(actor);
  } else if (hairId == -1) {
    ReturnShape(actor, C_Head_Skt);
  } else {
    const ItemAsset hair = LookCatalogue::LoadVariant(*InventoryHelper::GetObjectColor(hairId));
    AttachShape(actor, C_Head_Skt, hair->ObjectName);
  }
  BakeTexture(actor);
}

void LiveEdits::SetUniform(VornActorBase& actor, int32_t uniformId) {
  const ItemAsset uniform = LookCatalogue::LoadVariant(*InventoryHelper::GetObjectColor(uniformId));
  // A row without an asset path gives no uniform, and the actor then gets its default body.
  AttachBodyOf(actor, uniform, GenderOf(actor));
  BakeTexture(actor);
}

void LiveEdits::SetBody(VornActorBase& actor, int32_t bodyId) {
  AttachBodyOf(actor, LookCatalogue::LoadItem(bodyId), GenderOf(actor));
  BakeTexture(actor);
}

void LiveEdits::SetWeapon(VornActorBase& actor, int32_t classId) {
  const ItemAsset weapon = LookCatalogue::LoadItem(m_Catalogue.FindByClass(classId)->EquipmentId);
  // An item without a model for either hand leaves the present weapons as they are.
  if (weapon->ModelHandR.empty() && weapon->ModelHandL.empty()) return;
  // Both hands are emptied, because the new weapon may have a model for only one of them.
  ReturnObject(actor, R_Weapon_Skt);
  ReturnObject(actor, L_Weapon_Skt);
  AttachEquipment(actor, R_Weapon_Skt, weapon->ModelHandR);
  AttachEquipment(actor, L_Weapon_Skt, weapon->ModelHandL);
}

int32_t LiveEdits::GetClassID(battle::VornActorCharacter& actor) {
  const auto weapon = actor.CurrentEquipmentDict.find(EquipmentSubType::Weapon);
  // -1 stands for two cases: the actor has no weapon, or no class has this weapon in the table.
  if (weapon == actor.CurrentEquipmentDict.end()) return -1;
  const auto row = m_Catalogue.FindByWeapon(weapon->second);
  return row ? row->CharacterClassId : -1;
}

}  // namespace presentation
