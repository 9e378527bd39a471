#pragma once

#include <vector>

#include "battle/client/spawns/VornSpawnManager.h"
#include "engine/core/Object.h"

namespace engine {
class Animator;
class Collider;
}  // namespace engine

namespace presentation {

// How one box, shop or item on the map looks and sounds: its picture, its glow, the fall of an
// airdrop and the opening of a box.
class SpawnView : public engine::Component {
 public:
  // For each use of the pooled object.
  void Show(battle::client::VornSpawnObject& object);

 private:
  void ShowPicture();
  void BoxIdle();
  void OnOpened(int32_t uid, net::ZarnDropItemType type);
  engine::Routine DoWaitForAirDropDrop();
  void DropCallback();
  void ActiveCollider(bool isActive);
  void ActiveAnimation(std::string_view trigger);
  void AddParticle(engine::Ref<engine::Object> original);
  void ClearParticle();

  engine::Ref<battle::client::VornSpawnObject> m_Spawned;
  std::vector<engine::Ref<engine::Object>> m_Particles;
};

struct SpawnViews {
  // Once a match: gives a view to every object that the manager spawns.
  static void Attach(battle::client::VornSpawnManager& manager);
};

}  // namespace presentation
