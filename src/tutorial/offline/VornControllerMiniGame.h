#pragma once

#include "tutorial/offline/VornControllerOfflineBattle.h"

namespace ui {
class VornLayerDownload;
class VornLayerMiniGame;
}  // namespace ui

namespace tutorial {

// The mini-game for the time of a download. The player fights waves of monsters, and each one
// defeated scores a point. The score is sent to the lobby when the player returns to the patch
// screen.
class VornControllerMiniGame : public VornControllerOfflineBattle {
 public:
  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;

  FIELDS(BASE(VornControllerOfflineBattle), m_IsRandomSpawnPoint, m_SpawnPointCenter, m_RadiusSpawn,
         m_RespawnTime)

 private:
  void AddScreens();
  engine::Routine StartFight();
  void SpawnWave();
  void OnMonsterDead();
  engine::Routine DoDownloadPatch();
  void SendingScore() const;
  void GoToControllerPatcher();

  bool m_IsRandomSpawnPoint = false;  // monsters appear anywhere in the circle
  engine::Vector3 m_SpawnPointCenter;
  float m_RadiusSpawn = 0;
  float m_RespawnTime = 0;  // seconds between two waves

  int32_t m_Score = 0;
  int32_t m_MonsterCount = 0;  // remaining monsters of the present wave
  bool m_IsLeaving = false;
  engine::Ref<ui::VornLayerMiniGame> m_LayerMiniGame;
  engine::Ref<ui::VornLayerDownload> m_LayerPatchDownload;
};

}  // namespace tutorial
