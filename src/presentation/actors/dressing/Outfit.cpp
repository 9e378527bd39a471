/*
 * Works out which model each part of a body uses, and puts the models on the actor. The
 * constructor takes the names from the asset and the order, Personalise replaces them with those
 * of the user's appearance, Models lists what has to be loaded, and PutOn attaches everything in
 * one go. Personalise writes into the shared outfit as the assets arrive, so the other two must
 * wait until it has ended.
 */
#include "presentation/actors/dressing/Outfit.h"

#include <optional>

#include "battle/actors/BodyDresser.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "presentation/actors/ActorView.h"
#include "presentation/actors/FollowAI.h"
#include "presentation/actors/dressing/LookCatalogue.h"

namespace presentation {

using data::CatalogAssetManager;
using data::VornActorItemObject;
using engine::Routine;
using engine::Shared;
using net::EquipmentSubType;
using enum eAttachDummy;

namespace {

// An equipment slot and the items of the appearance that fit into it.
struct Slot {
  // Pointers to members let the one loop in Personalise serve all the slots.
  std::string Outfit::*Model;
  eAttachDummy AttachPart;
  int32_t (net::UserAppearance::*ItemId)() const;
  std::optional<EquipmentSubType> SubType;  // Without one, any item fits.
};
// Hands and cart have no slot, so an appearance leaves them as the asset and the order set them.
constexpr Slot Slots[] = {
    {&Outfit::Body, C_Root_Jnt, &net::UserAppearance::BodyId, EquipmentSubType::UpperBody},
    {&Outfit::Tail, C_Spine01_Jnt, &net::UserAppearance::LowerBackId, EquipmentSubType::Tail},
    {&Outfit::HeadTop, C_Head_Skt, &net::UserAppearance::HeadTopId, std::nullopt},
    {&Outfit::HeadMid, C_Eye_Skt, &net::UserAppearance::HeadMidId, EquipmentSubType::MiddleHead},
    {&Outfit::HeadBot, C_Mouth_Skt, &net::UserAppearance::HeadLowId, EquipmentSubType::LowerHead},
    {&Outfit::Back, C_Backpack_Skt, &net::UserAppearance::UpperBackId, EquipmentSubType::Back},
};

// An empty name means that there is no model, and the earlier choice is then kept.
void Replace(std::string& model, const std::string& other) {
  if (!other.empty()) model = other;
}

Routine TakeItem(Shared<Outfit> outfit, Slot slot, int32_t itemId, int32_t genderId) {
  // The tail of the asset goes even if the item turns out to be unknown or of another kind. The
  // top of the head is cleared only for an item that is accepted, and the other slots keep their
  // model until a new name is there.
  if (slot.Model == &Outfit::Tail) outfit->Tail.clear();
  const Shared<data::Equipment> row = battle::InventoryHelper::GetEquipment(itemId);
  if (!row || (slot.SubType && row->SubType != slot.SubType)) co_return;
  if (slot.Model == &Outfit::HeadTop) outfit->HeadTop.clear();
  // The callback holds its own reference to the outfit and its own copy of the slot, so both are
  // still valid when the asset arrives.
  co_await CatalogAssetManager::GetAsync<data::Equipment, VornActorItemObject>(
      itemId, [=](ItemAsset item) {
        if (!item) return;
        Replace((*outfit).*slot.Model, ModelOf(*item, slot.AttachPart, genderId));
        if (slot.Model != &Outfit::HeadTop) return;
        // The flags are taken over even if the item names no model for this gender.
        outfit->IsDisableUpperHair = item->DisableUpperHairMesh;
        outfit->IsDisableLowerHair = item->DisableLowerHairMesh;
      });
}

// Does nothing without a row, so callers can pass the result of FindColor unchecked.
Routine TakeVariant(Shared<data::ObjectColor> row, std::function<void(VornActorItemObject&)> take) {
  if (!row) co_return;
  co_await CatalogAssetManager::LoadAsync<VornActorItemObject>(row, [take](ItemAsset variant) {
    if (variant) take(*variant);
  });
}

}  // namespace

Outfit::Outfit(const data::VornActorBaseObject& asset, const battle::ActorLoad& order)
    : Tail(asset.ModelTail),
      HeadTop(asset.ModelHeadTop),
      HeadMid(asset.ModelHeadMid),
      HeadBot(asset.ModelHeadBot),
      Back(asset.ModelBack),
      HandR(order.IsHideWeapon ? "" : asset.ModelHandR),
      HandL(order.IsHideWeapon ? "" : asset.ModelHandL),
      Cart(order.IsHideCart ? "" : asset.ModelCart) {
  const net::CharacterModel& model = GenderModel(asset, order.GenderId);
  // Body may be replaced later. DefaultBody keeps the model of the asset, which PutOn falls back
  // to.
  Body = DefaultBody = model.ModelBody;
  Face = model.ModelFace;
  Hair = model.ModelHair;
  Controller = model.AnimationState;
}

std::vector<std::string> Outfit::Models() const {
  std::vector models{Body, Face, Hair, Tail, HeadTop, HeadMid, HeadBot, Back, HandR, HandL, Cart};
  // Parts that this body does not have are empty and must not be requested from the pool. Names
  // that occur twice stay in the list.
  std::erase(models, "");
  return models;
}

void Outfit::PutOn(battle::VornActorBase& actor) const {
  ActorView& view = *actor.GetActorScript<ActorView>();
  view.DefaultBodyPartPath = DefaultBody;
  view.DefaultRuntimeAnimatorController = Controller;
  // BodyBaker reads these flags when it chooses the hair, so they must be set before the body is
  // merged.
  view.IsDisableUpperHair = IsDisableUpperHair;
  view.IsDisableLowerHair = IsDisableLowerHair;
  AttachBase(actor, Body);
  // If the model of a suit is missing, its wearer gets the default body instead of being invisible.
  if (!actor.Shape().GetShapeObject(uint32_t(C_Root_Jnt)) && Body != DefaultBody) {
    AttachBase(actor, DefaultBody);
  }
  AttachShape(actor, C_Head01_Jnt, Face);
  AttachShape(actor, C_Head_Skt, Hair);
  AttachShape(actor, C_Spine01_Jnt, Tail);
  AttachEquipment(actor, R_Weapon_Skt, HandR);
  AttachEquipment(actor, L_Weapon_Skt, HandL);
  AttachEquipment(actor, C_Head_Skt, HeadTop);
  AttachEquipment(actor, C_Eye_Skt, HeadMid);
  AttachEquipment(actor, C_Mouth_Skt, HeadBot);
  AttachEquipment(actor, C_Backpack_Skt, Back);
  AttachEquipment(actor, eAttachDummy::Cart, Cart);
  if (const auto cart = actor.Equip().GetEquipItem(SocketName(eAttachDummy::Cart))) {
    cart->SetRotation(actor.GetObject().Rotation());
    // The cart may come from the pool with a FollowAI from earlier use, so one is added only if
    // there is none.
    cart->GetOrAddComponent<FollowAI>()->SetTarget(&actor.GetObject(), actor.Position());
  }
}

Routine Personalise(Shared<Outfit> outfit, Shared<net::UserAppearance> appearance, int32_t genderId,
                    LookCatalogue* catalogue) {
  // The uniform counts only if no body item is chosen; a body item is handled by its slot below.
  if (appearance->BodyId() < 1) {
    co_await TakeVariant(
        catalogue->FindColor(appearance->UniformId(), appearance->UniformColorId()),
        [=](VornActorItemObject& uniform) {
          Replace(outfit->Body, ModelOf(uniform, C_Root_Jnt, genderId));
        });
  }
  // An asset without hair stays without it, whatever style the appearance names.
  if (!outfit->Hair.empty()) {
    co_await TakeVariant(
        catalogue->FindColor(appearance->HairStyleId(), appearance->HairColorId()),
        [=](VornActorItemObject& hair) { Replace(outfit->Hair, hair.ObjectName); });
  }
  for (const Slot& slot : Slots) {
    const int32_t itemId = ((*appearance).*slot.ItemId)();
    // An id below 1 keeps the model of the asset: with a HeadTopId of 0, for example, ModelHeadTop
    // stays. The items are taken one after another, each waiting for the one before.
    if (itemId > 0) co_await TakeItem(outfit, slot, itemId, genderId);
  }
}

}  // namespace presentation
