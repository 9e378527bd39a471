#pragma once

#include <vector>

#include "battle/client/spawns/VornSpawnManager.h"
#include "engine/core/Object.h"

namespace engine {
class Animator;
class Collider;
}  // namespace engine

namespace presentation {

// The look and sound of a box, shop or item on the map: its picture, its glow, the fall of an
// airdrop, and the opening of a box.
class SpawnView : public engine::Component {
 public:
  // Call it for each use of the pooled object.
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
  // Call it once a match. Every object that the manager spawns gets a view.
  static void Attach(battle::client::VornSpawnManager& manager);
};

}  // namespace presentation
