#pragma once

#include <cstdint>
#include <unordered_map>

#include "framework/core/ZarnSingleton.h"
#include "net/protocol/monster/MonsterRecords.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace data {
class VornUserCache;
}
namespace battle {
class VornActorMonster;
class VornMapSystem;
}  // namespace battle

namespace battle::client {

// Makes the monsters on a client walk, cast and die as the server reports. The spawn manager starts
// it.
class VornMonsterManager : public framework::ZarnSingleton<VornMonsterManager> {
 public:
  void Init() override;

  // Keeps the record until the monster has been created.
  void SetCurrentDetail(engine::Shared<net::MonsterDetail> detail);
  // Places a new monster with the record that was kept for it.
  void InitializeMonster(VornActorMonster& monster);
  // Direction and target may be none. A health of -1 leaves the monster's health unchanged.
  void InitializeMonster(int32_t uid, const net::Position& position, const net::Position* direction,
                         const net::Position* targetPosition, int32_t health,
                         VornActorMonster& monster);
  // The body stays until its death animation has ended. A monster that only left the view
  // disappears at once.
  void RemoveMonseter(int32_t uid, bool isByAnimationTime = true);
  engine::Ref<VornActorMonster> GetMonster(int32_t uid) const;

  // Call it when the player leaves the match.
  void Clear();
  // Hides all monsters while the result is shown.
  void Disable();

 private:
  void OnMonsterMoveBroadcast(const engine::Shared<net::MonsterDetail>& detail);
  void OnMonsterSkillCommandBroadcast(
      const engine::Shared<net::MonsterSkillCommandBroadcast>& command);
  void OnMonsterDefeatBroadcast(const engine::Shared<net::MonsterDefeatBroadcast>& broadcast);

  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<VornMapSystem> m_Map;
  std::unordered_map<int32_t, engine::Shared<net::MonsterDetail>> m_CurrentDetailDict;
};

}  // namespace battle::client
