#pragma once

#include <map>
#include <utility>

#include "battle/actors/BattleTypes.h"
#include "framework/core/ZarnBaseSystem.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle::client {

// Applies the server's hits, statuses, experience and pushes to the actors on this client. Records
// about actors that are not on this client are ignored.
class CombatReplay : public framework::ZarnBaseSystem {
 public:
  void Init(Shared<framework::ZarnBaseConfig> config) override;

  void OnHitBroadcast(const net::HitBroadcast& record);
  void OnApplyStatusBroadcast(const net::ApplyStatusBroadcast& record);
  void OnCancelStatusBroadcast(const net::CancelStatusBroadcast& record);
  void OnReceiveExpBroadcast(const net::ReceiveExpBroadcast& record);
  void OnLevelUpBroadcast(const net::LevelUpBroadcast& record);
  void OnPushBroadcast(const net::PushBroadcast& record);
  void OnStopPushBroadcast(const net::StopPushBroadcast& record);

 private:
  // Hits are not ordered. One that ends where the last one has unexpectedly begun is the older one.
  bool IsOlderThanLast(const VornActorBase& target, const net::HitBroadcast& record);

  // By type and id: the hit points with which the last hit has begun, if they were a surprise.
  std::map<std::pair<int32_t, int32_t>, int32_t> m_Surprises;
};

}  // namespace battle::client
