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
  int32_t MonsterUid = 0;  // 0: a new uid is created
  int32_t MonsterId = 0;
  engine::Shared<battle::MonsterBehaviour> MonsterBehaviour;  // none: the one in the monster's row
  engine::Vector3 SpawnPoint;
  float Angle = 0;  // degrees
  bool IsInvincible = false;
  FIELDS(MonsterUid, MonsterId, MonsterBehaviour, SpawnPoint, Angle, IsInvincible)
};

// Base of the modes in which the player fights monsters alone and cannot be hurt. If the map or a
// table is missing, the player is informed and returns to the start.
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
  // Every mode starts with these three, in this order. It adds its own screens after Begin.
  void Begin();
  // If OfflineSession::IsLoaded is false afterwards, the player has been informed already.
  engine::Routine Load(std::vector<int32_t> weaponIds);
  // Creates the user's character or, without isAsUser, one with the default look and all skills at
  // level 1.
  engine::Routine SpawnCharacter(int32_t weaponId, bool isAsUser);

  // The callback runs when the monster has appeared. It is not called if the monster cannot be
  // created.
  void SpawnMonster(const OfflineMonsterSpawnData& entry, engine::Vector3 position,
                    std::function<void(battle::VornActorMonster&)> onSpawned = nullptr);
  // Changes to the weapon at this index of the mode's list. Other indexes are ignored.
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
