#pragma once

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
};

}  // namespace battle::client
