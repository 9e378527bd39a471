/*
 * Presents one item on a character made just for this dialog. SetDisplay opens the dialog, sets
 * the item on a new appearance by means of the Places table, and lets OnShowCharacter load an
 * actor with it. That actor comes from the actor system and is handed back through ReturnPreview
 * before the next one is loaded or when the dialog is released. The stage is copied once in
 * OnEnable and then reused.
 */
#include "ui/wardrobe/VornLayerGetItem.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "framework/behaviours/RotatableObject.h"
#include "framework/core/ZarnFramework.h"
#include "ui/widgets/CharacterPreview.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using battle::CharacterRef;
using Look = net::ClassAppearance;
using Part = net::EquipmentSubType;
using Type = net::EquipmentType;

constexpr int32_t PreviewGroup = -8;

// The members of an appearance that hold an item of this kind and its colour.
struct Place {
  Type Kind;
  Part On;
  int32_t Look::*Item;
  // Null if the appearance has no colour member for this place, as with the fashion entries below.
  int32_t Look::*Color = nullptr;
};
// A pair of kind and part occurs only once here, so an item matches one entry at most. The part
// alone is not enough: UpperHead stands for a hair style as a skin, but for HeadTopId as fashion.
constexpr Place Places[] = {{Type::Skin, Part::UpperHead, &Look::HairStyleId, &Look::HairColorId},
                            {Type::Skin, Part::UpperBody, &Look::UniformId, &Look::UniformColorId},
                            {Type::Fashion, Part::UpperHead, &Look::HeadTopId},
                            {Type::Fashion, Part::MiddleHead, &Look::HeadMidId},
                            {Type::Fashion, Part::LowerHead, &Look::HeadLowId},
                            {Type::Fashion, Part::UpperBody, &Look::BodyId},
                            {Type::Fashion, Part::Back, &Look::UpperBackId},
                            {Type::Fashion, Part::Tail, &Look::LowerBackId}};

battle::VornActorSystem& ActorSystem() {
  return *framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

}  // namespace

REGISTER_CLASS(VornLayerGetItem, "Zarn.Vorn.Layer.VornLayerGetItem");

void VornLayerGetItem::SetDisplay(int32_t itemId, int32_t colorId) {
  DialogShow();
  const auto row = battle::InventoryHelper::GetEquipment(itemId);
  TitleText->Text = row ? row->Name : "";
  // Switching the title off and on again restarts its animation.
  for (const bool isActive : {false, true}) TitleText->GetObject().Parent()->SetActive(isActive);

  // The appearance starts out new and is not copied from what the player wears, so the item is all
  // that gets set on it.
  const auto appearance = engine::New<net::UserAppearance>();
  for (const Place& place : Places) {
    // A fashion row for Back passes only at the entry with UpperBackId. It sets that member to
    // itemId and ignores colorId. A skin row for UpperHead sets both HairStyleId and HairColorId.
    if (!row || row->Type != place.Kind || row->SubType != place.On) continue;
    appearance->Set(place.Item, itemId);
    if (place.Color != nullptr) appearance->Set(place.Color, colorId);
  }
  OnShowCharacter(appearance);
  // The actor is null if loading failed, and without a row there is no part to turn to.
  if (!row || !m_VornActor) return;
  m_VornActor->GetObject().Turn({0, CharacterPreview::TurnFor(row->SubType), 0});
}

void VornLayerGetItem::OnShowCharacter(const engine::Shared<net::UserAppearance>& appearance) {
  // This must come before m_VornActor is overwritten, or the former actor would never get back to
  // the pool.
  ReturnPreview();
  const auto detail = engine::New<net::UserFullDetail>();
  detail->Data = engine::New<net::UserDetail>();
  detail->Data->GenderId = data::UserCache()->CurrentCharacterFullData()->Data->Gender;
  detail->UserAppearance = appearance;
  detail->IsHall = true;
  m_VornActor = ActorSystem().LoadActorFromAsset(
      detail, framework::ZarnCharacterType::None, nullptr,
      {.Group = PreviewGroup, .Appearance = appearance, .IsHideWeapon = true});
  if (!m_VornActor) return;
  m_VornActor->Dynamic().IsHiding = false;
  m_VornActor->IsShowActor = true;
  m_VornActor->Agent()->SetEnabled(false);
  // The stage is made in OnEnable, so the dialog must have been enabled before a character is
  // shown. SetDisplay sees to that by opening it first.
  m_VornActor->GetObject().SetPlacement(m_Stage->Position(), {});
  // Each call loads another actor, so the turntable has to be pointed at the new one.
  m_Turntable->RotateObject = &m_VornActor->GetObject();
}

void VornLayerGetItem::OnEnable() {
  if (!m_Stage) m_Stage = engine::Object::Copy(m_StageTemplate);
  m_Stage->SetActive(true);
}

void VornLayerGetItem::OnDisable() {
  // Both are only hidden here. The stage is used again, and the actor is kept until ReturnPreview.
  SetShown(m_Stage, false);
  SetShown(m_VornActor, false);
}

engine::Routine VornLayerGetItem::Release() {
  ReturnPreview();
  if (m_Stage) m_Stage->Destroy();
  return ZarnBaseDialog::Release();
}

void VornLayerGetItem::ReturnPreview() {
  // The exchange empties the member as the actor is handed over, so a second call does nothing.
  if (m_VornActor) ActorSystem().ReturnShapeToPool(std::exchange(m_VornActor, nullptr));
}

}  // namespace ui
