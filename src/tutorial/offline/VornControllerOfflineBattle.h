#pragma once

#include <memory>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/math/Vector3.h"
#include "framework/layers/VornBaseController.h"

namespace battle {
class MonsterBehaviour;
}

namespace battleground {
class MatchView;
}

namespace engine {
class AudioClip;
}

namespace tutorial {

class OfflineSession;

struct OfflineMonsterSpawnData {
  int32_t MonsterUid = 0;  // 0 draws a fresh one
  int32_t MonsterId = 0;
  engine::Shared<battle::MonsterBehaviour> MonsterBehaviour;  // None keeps the row's own.
  engine::Vector3 SpawnPoint;
  float Angle = 0;  // degrees
  bool IsInvincible = false;
  FIELDS(MonsterUid, MonsterId, MonsterBehaviour, SpawnPoint, Angle, IsInvincible)
};

// The base of the modes in which the player fights monsters alone and cannot be hurt. Without its
// map or its tables a mode says so, and the game goes back to the start.
class VornControllerOfflineBattle : public framework::VornBaseController {
 public:
  VornControllerOfflineBattle();
  ~VornControllerOfflineBattle() override;

  // None before the start and after the end.
  OfflineSession* Session() const { return m_Session.get(); }
  void SetZeroCooldown(bool isZeroCooldown);

  engine::Routine Shutdown() override;
  void OnUpdate() override;

  FIELDS(BASE(VornBaseController), m_View, m_MapAsset, m_MapSize, m_CharacterSpawnPoint,
         m_MonsterOfflineSpawnDataList, m_IsZeroCooldown, m_TitleSound)

 protected:
  // A mode starts with these three, in this order. It adds its own screens after the first.
  void Begin();
  // Where OfflineSession::IsLoaded is false afterwards, the player has been told.
  engine::Routine Load(std::vector<int32_t> weaponIds);
  // As the user, or with the plain look and every skill at its first level.
  engine::Routine SpawnCharacter(int32_t weaponId, bool isAsUser);

  // The callback runs when the monster stands there; never for one that cannot be built.
  void SpawnMonster(const OfflineMonsterSpawnData& entry, engine::Vector3 position,
                    std::function<void(battle::VornActorMonster&)> onSpawned = nullptr);
  // To the weapon at a position of the mode's list; any other index is ignored.
  void OnChangeClassCallback(int index);

  engine::Ref<battleground::MatchView> m_View;
  std::string m_MapAsset;
  int32_t m_MapSize = 0;  // metres along each side
  engine::Vector3 m_CharacterSpawnPoint;
  std::vector<OfflineMonsterSpawnData> m_MonsterOfflineSpawnDataList;
  bool m_IsZeroCooldown = false;
  engine::Shared<engine::AudioClip> m_TitleSound;
  std::unique_ptr<OfflineSession> m_Session;
};

}  // namespace tutorial
