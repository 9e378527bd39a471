#pragma once

#include <cstdint>

#include "battle/actors/ActorEvents.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace net {
class ZarnUdpRakNetBaseServer;
}
namespace battle {
struct InstanceData;
class VornMapSystem;
struct MonsterSkillUse;
}  // namespace battle

namespace battle::server {

// Starts the behaviour of spawned monsters, and sends their decisions to the players who see them.
class VornMonsterManager : public framework::ZarnSingleton<VornMonsterManager> {
 public:
  void Init() override;

  // The instance must have its actor already.
  MonsterRef InitializeMonster(const InstanceData& instance);
  // Informs every player that the monster is gone.
  void MonsterDefeat(int32_t uid);

 private:
  void MonsterMoveCallback(const MonsterMove& move);
  void MonsterUseSkillCallback(const MonsterSkillUse& use);

  Ref<net::ZarnUdpRakNetBaseServer> m_Manager;
  Ref<VornMapSystem> m_Map;
  net::MonsterDetail m_MonsterDetail;  // reused for every move
};

}  // namespace battle::server
