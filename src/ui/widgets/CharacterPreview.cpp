/*
 * Renders a pooled character on a stage of its own into the texture of a RawImage. CreateCharacter
 * clears the old stage and body, builds a new stage, loads an actor and places it there. Clear
 * undoes this: it destroys the stage and gives the actor back to the pool. The texture is kept and
 * used again for the next body.
 */
#include "ui/widgets/CharacterPreview.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "engine/graphics/Camera.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "framework/behaviours/RotatableObject.h"
#include "framework/core/ZarnFramework.h"

namespace ui {
namespace {

constexpr float BodyScale = 0.9F;
constexpr float PixelsPerUnit = 1.5F;  // keeps the picture sharp on a phone

engine::Ref<battle::VornActorSystem> ActorSystem() {
  return framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

}  // namespace

REGISTER_CLASS(CharacterPreview, "Zarn.Vorn.Widget.CharacterPreview");

void CharacterPreview::CreateCharacter(uint8_t gender,
                                       const engine::Shared<net::UserAppearance>& appearance) {
  Clear();
  // The texture outlives the body, so the image is switched off when there is nothing to show.
  GetObject().GetComponent<engine::RawImage>()->SetEnabled(bool(appearance));
  if (!appearance) return;
  // The stage must be there before the actor is displayed, because the body is placed at a spot on
  // it.
  BuildStage();
  // The actor gets its own record, so that later changes to the caller's don't reach it.
  const auto copy = engine::New<net::UserAppearance>();
  copy->Copy(appearance);
  DisplayPreviewCharacter(ActorSystem()->LoadActorFromAsset(
      nullptr, {.Group = LoadKey, .GenderId = gender, .Appearance = copy, .IsHideWeapon = true}));
}

float CharacterPreview::TurnFor(net::EquipmentSubType part) {
  const bool isBehind = part == net::EquipmentSubType::Back || part == net::EquipmentSubType::Tail;
  return isBehind ? 150 : 0;
}

void CharacterPreview::ShowPart(net::EquipmentSubType part) {
  if (m_Actor) m_Actor->GetObject().Turn({0, TurnFor(part), 0});
}

void CharacterPreview::BuildStage() {
  const auto picture = GetObject().GetComponent<engine::RawImage>();
  if (!picture->Texture) {
    // An element of 200 by 300 gets a texture of 300 by 450.
    const engine::Vector2 size = engine::RectOf(GetObject()).Size() * PixelsPerUnit;
    picture->Texture = engine::New<engine::Texture>(int(size.x), int(size.y));
  }
  m_Stage = engine::Object::Copy(m_StageTemplate);
  m_Stage->GetComponentInChildren<engine::Camera>()->Target = picture->Texture;
}

void CharacterPreview::DisplayPreviewCharacter(engine::Ref<battle::VornActorBase> actor) {
  const auto character = actor.As<battle::VornActorCharacter>();
  if (!character) return;
  m_Actor = actor;
  engine::Object& body = character->GetObject();
  const auto spot = m_Stage->Find("Character");
  // Read before the scale is changed below, since Clear must return the body to the pool with the
  // scale it came with.
  m_CachedScale = body.LocalScale();
  character->Agent()->SetEnabled(false);
  character->IsShowActor = true;
  body.SetPlacement(spot->Position(), spot->Rotation());
  body.SetLocalScale(engine::Vector3::One * BodyScale);
  body.SetActive(true);
  GetObject().GetComponent<framework::RotatableObject>()->RotateObject = &body;
}

void CharacterPreview::Clear() {
  // The members are emptied as they are read, so a second call, for example from OnDisable, finds
  // nothing left to destroy or return.
  if (const auto stage = std::exchange(m_Stage, nullptr)) stage->Destroy();
  const auto actor = std::exchange(m_Actor, nullptr);
  if (!actor || !ActorSystem()) return;
  actor->GetObject().SetLocalScale(m_CachedScale);
  ActorSystem()->ReturnShapeToPool(actor);
}

}  // namespace ui
