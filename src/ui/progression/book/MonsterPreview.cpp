/*
 * Shows a live monster in a picture of the user interface. A copied stage holds a camera that
 * draws into the texture of the picture, and an actor from the actor system is placed on it.
 * OnUpdate compares the wanted id with the shown one and, when they differ, clears the old scene
 * before it builds the stage and then the monster, which needs the stage for its place.
 */
#include "ui/progression/book/MonsterPreview.h"

#include "battle/actors/VornActorMonster.h"
#include "battle/actors/VornActorSystem.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "framework/behaviours/RotatableObject.h"
#include "framework/core/ZarnFramework.h"

namespace ui::book {
namespace {

constexpr float PixelsPerUnit = 1.5F;  // keeps the picture sharp on a phone

engine::Ref<battle::VornActorSystem> ActorSystem() {
  return framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

}  // namespace

REGISTER_CLASS(MonsterPreview, "Zarn.Vorn.Layer.StudentBook.MonsterPreview");

void MonsterPreview::OnUpdate() {
  if (m_ShownId == m_MonsterId) return;
  Clear();
  // Must follow Clear, which sets the shown id to 0. It is stored even if no actor can be loaded,
  // so a failed attempt is not repeated in every frame.
  m_ShownId = m_MonsterId;
  BuildStage();
  SpawnDummyMonster();
}

// For a large monster, the camera moves back.
void MonsterPreview::BuildStage() {
  const auto picture = GetObject().GetComponent<engine::RawImage>();
  // The texture is created once and used again for later monsters. An area of 400 by 300 gives 600
  // by 450 pixels.
  if (!picture->Texture) {
    const engine::Vector2 size = engine::RectOf(GetObject()).Size() * PixelsPerUnit;
    picture->Texture = engine::New<engine::Texture>(int(size.x), int(size.y));
  }
  m_Stage = engine::Object::Copy(m_StageTemplate);
  const auto row = data::FindRow<data::CharacterMonster>(m_MonsterId);
  constexpr float Distances[] = {0.95F, 1, 1.7F};
  // Scaling the whole stage also scales the distance of the camera from its origin. The table is
  // indexed by the size in the row, so its order must match that enum; without a row the scale is
  // 1.
  m_Stage->SetLocalScale(engine::Vector3::One * (row ? Distances[std::size_t(row->Size)] : 1));
  m_Stage->GetComponentInChildren<engine::Camera>()->Target = picture->Texture;
}

void MonsterPreview::SpawnDummyMonster() {
  const auto asset =
      data::CatalogAssetManager::Get<data::CharacterMonster, data::VornActorMonsterObject>(
          m_MonsterId);
  const auto actor = asset ? ActorSystem()->LoadActorFromAsset(asset, {.Group = -1}) : nullptr;
  // Without an asset or an actor, the stage remains empty.
  if (!actor) return;
  // Stored so that Clear can give the actor back later.
  m_ActorMonster = actor;
  actor->IsHideUI = true;
  actor->Agent()->SetEnabled(false);
  const auto spot = m_Stage->Find("Monster");
  engine::Object& body = actor->GetObject();
  // The body is placed at the spot but not attached to the stage, so destroying the stage does not
  // destroy the actor.
  body.SetPlacement(spot->Position(), spot->Rotation());
  body.SetActive(true);
  GetObject().GetComponent<framework::RotatableObject>()->RotateObject = &body;
}

void MonsterPreview::Clear() {
  m_ShownId = 0;
  // Each member is emptied before its object is released, so a second call finds nothing to do.
  // The stage is a copy and is destroyed, while the actor goes back to the pool.
  if (const auto stage = std::exchange(m_Stage, nullptr)) stage->Destroy();
  const auto monster = std::exchange(m_ActorMonster, nullptr);
  if (monster && ActorSystem()) ActorSystem()->ReturnShapeToPool(monster);
}

}  // namespace ui::book
