/*
 * Gives spawned objects their picture, animation, sound and particles. Attach listens to the spawn
 * manager and calls Show on each object's view, which picks one of three starts: already opened,
 * falling airdrop, or idle. An airdrop becomes idle once its fall is over. Opening plays the
 * one-time effects and removes the particles a little later. The particles come from a shared
 * pool, so m_Particles records what has to be returned.
 */
#include "presentation/spawns/SpawnViews.h"

#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/sound/SoundManager.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace presentation {

using battle::VornSpawnerSystem;
using battle::client::VornSpawnObject;
using data::ZarnPlayback;
using engine::Ref;
using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

namespace {

constexpr engine::Vector3 EffectPosition(0, 0.05F, 0);
constexpr float AirDropFallTime = 0.12F;  // seconds
constexpr float OpeningTime = 1;
constexpr float PictureSize = 0.62F;  // metres

// Equipment and items take their rarity from their own table entry, so their ID must exist there;
// everything else uses the rarity in the spawn data.
net::ItemRarity RarityOf(const net::SpawnData& data) {
  if (data.ObjectType == ObjectType::Equipment)
    return VornSpawnerSystem::LoadEquipment(data.ID)->Rarity;
  if (data.ObjectType == ObjectType::Item) return VornSpawnerSystem::LoadItem(data.ID)->Rarity;
  return data.ItemRarity;
}

}  // namespace

void SpawnViews::Attach(battle::client::VornSpawnManager& manager) {
  // Attach is static and has no object of its own, so the manager itself serves as the owner of
  // the handler.
  manager.OnObjectSpawned.Add(&manager, [](VornSpawnObject& object) {
    // A pooled object that already has a view keeps it instead of getting a second one.
    object.GetObject().GetOrAddComponent<SpawnView>()->Show(object);
  });
}

void SpawnView::Show(VornSpawnObject& object) {
  m_Spawned = &object;
  object.OnOpenRewardBox.Add(this, &SpawnView::OnOpened);
  object.OnDisposed.Add(this, &SpawnView::ClearParticle);
  if (object.DropItemType() == net::ZarnDropItemType::Item) ShowPicture();

  // A box opened earlier goes straight to its final look, with no glow, no sound and no collider.
  if (object.IsOpened()) {
    ActiveAnimation("IsOpened");
    ActiveCollider(false);
  } else if (object.ObjectType() == ObjectType::AlertDrop) {
    ActiveAnimation("IsDropAirDrop");
    // The collider stays off during the fall; BoxIdle switches it on after landing.
    ActiveCollider(false);
    StartRoutine(DoWaitForAirDropDrop());
  } else {
    BoxIdle();
  }
}

void SpawnView::ShowPicture() {
  const data::VornActorItemObject& asset = *m_Spawned->ItemObject();
  const auto picture = GetObject().Child(0)->GetComponentInChildren<engine::SpriteRenderer>();
  if (picture && asset.ItemSprite) {
    picture->Sprite = asset.ItemSprite;
    // Scales every picture to the same width, whatever its resolution. At 200 pixels wide and 100
    // pixels per unit it measures 2 units, and 0.62 * 100 / 200 = 0.31 brings it to 0.62.
    picture->GetObject().SetLocalScale(
        engine::Vector3::One *
        (PictureSize * asset.ItemSprite->PixelsPerUnit / asset.ItemSprite->Width()));
  }
  const Ref<engine::Object> ring = GetObject().Find("Rarity");
  if (ring && asset.RarityObject) {
    ring->GetComponent<engine::SpriteRenderer>()->Color =
        asset.RarityObject->GetRaritySprite(RarityOf(*m_Spawned->Data())).Color;
  }
}

void SpawnView::BoxIdle() {
  ActiveAnimation("IsIdle");
  ActiveCollider(true);
  AddParticle(
      m_Spawned->ItemObject()->GetParticle(ZarnPlayback::Loop, m_Spawned->Data()->ItemRarity));
}

void SpawnView::OnOpened(int32_t, net::ZarnDropItemType) {
  const data::VornActorItemObject& asset = *m_Spawned->ItemObject();
  // Ends a pending airdrop wait, which would otherwise call BoxIdle and switch the collider on
  // again after the opening.
  StopAllRoutines();
  ActiveAnimation("IsOpen");
  ActiveCollider(false);
  if (asset.ItemSound)
    framework::SoundManager::PlayOneShot(asset.ItemSound, GetObject().Position());
  AddParticle(asset.GetParticle(ZarnPlayback::Once));
  // Until then the idle glow and the opening effect are visible together, as both are in
  // m_Particles and are returned by the same call.
  CallAfter(OpeningTime, [self = Ref(this)] { self->ClearParticle(); });
}

engine::Routine SpawnView::DoWaitForAirDropDrop() {
  co_await engine::Seconds(AirDropFallTime);
  // The landing goes on even if no effect is available.
  if (const auto effect =
          ParticleEffectManager::GetParticleEffect(ParticleEffectType::Effect, "P_WarpIn")) {
    effect->Attach(&GetObject());
  }
  DropCallback();
}

void SpawnView::DropCallback() {
  ClearParticle();
  BoxIdle();
}

void SpawnView::ActiveCollider(bool isActive) {
  if (const auto collider = GetObject().GetComponent<engine::BoxCollider>())
    collider->SetEnabled(isActive);
}

void SpawnView::ActiveAnimation(std::string_view trigger) {
  if (const auto animator = GetObject().GetComponent<engine::Animator>())
    animator->SetTrigger(trigger);
}

void SpawnView::AddParticle(Ref<engine::Object> original) {
  // An asset without a particle for this case simply shows none.
  if (!original) return;
  // The pool finds originals by name, so the first one registered under a name is used for all
  // later requests with that name.
  if (!Pools::Contain(ObjectType::Particle, original->Name()))
    Pools::Add(ObjectType::Particle, original);
  const Ref<engine::Object> particle =
      Pools::Get(ObjectType::Particle, original->Name(), &GetObject());
  // Set on every use, because a pooled particle may come back with another position.
  particle->SetLocalPosition(EffectPosition);
  m_Particles.push_back(particle);
}

void SpawnView::ClearParticle() {
  // Empties the list before returning anything, so a second call, such as the timer after the
  // object was disposed, cannot return a particle twice.
  for (const Ref<engine::Object>& particle : std::exchange(m_Particles, {})) {
    if (particle) Pools::Return(ObjectType::Particle, particle);
  }
}

}  // namespace presentation
