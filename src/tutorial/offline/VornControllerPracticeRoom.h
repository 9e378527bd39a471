#pragma once

#include <optional>

#include "tutorial/offline/PracticeCompany.h"
#include "tutorial/offline/VornControllerOfflineBattle.h"

namespace data {
class VornActorItemObject;
}

namespace ui {
class VornLayerWeaponPreview;
}

namespace tutorial {

// Lets the player try all weapons on monsters. For the lobby, the player is still in the hall. When
// a match of the party or the custom room is found, the player returns there.
class VornControllerPracticeRoom : public VornControllerOfflineBattle {
 public:
  void MoveToCommunityHall() { MoveToCommunityHallLayer(false, -1); }
  // Returns to the hall for a match that starts in this many seconds.
  void MoveToLobby(int32_t delayTime) { MoveToCommunityHallLayer(true, delayTime); }

  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;

  FIELDS(BASE(VornControllerOfflineBattle), m_WeaponObjectList, m_CurrentWeapon)

 private:
  void BindWeaponList(ui::VornLayerWeaponPreview& list);
  void SpawnMonsters();
  engine::Vector3 RandomPosition() const;
  void FollowSearch();
  void MoveToCommunityHallLayer(bool isLobby, int32_t delayTime);

  // If the scene names none, these are all weapons of the table.
  std::vector<engine::Shared<data::VornActorItemObject>> m_WeaponObjectList;
  int32_t m_CurrentWeapon = 0;  // index of the first weapon in that list
  std::optional<PracticeCompany> m_Company;
  bool m_IsLeaving = false;
};

}  // namespace tutorial
