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

// Lets the monsters on a client walk, cast and die as the server says. The spawn manager starts it.
class VornMonsterManager : public framework::ZarnSingleton<VornMonsterManager> {
 public:
  void Init() override;

  // Keeps the record until its monster has been built.
  void SetCurrentDetail(engine::Shared<net::MonsterDetail> detail);
  // Places a monster that has been built, by the record that was kept for it.
  void InitializeMonster(VornActorMonster& monster);
  // Direction and target may be none; a health of -1 leaves the monster's own.
  void InitializeMonster(int32_t uid, const net::Position& position, const net::Position* direction,
                         const net::Position* targetPosition, int32_t health,
                         VornActorMonster& monster);
  // The body stays while its animation plays, unless it merely went out of view.
  void RemoveMonseter(int32_t uid, bool isByAnimationTime = true);
  engine::Ref<VornActorMonster> GetMonster(int32_t uid) const;

  // When the match is left.
  void Clear();
  // Hides all monsters, for the result.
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
