#pragma once

#include "net/protocol/appearance/StatusRecords.h"
#include "net/protocol/appearance/UserAppearance.h"
#include "net/protocol/appearance/UserSkill.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/player/CharacterModel.h"
#include "net/protocol/player/Currency.h"
#include "net/protocol/player/UserDetail.h"
#include "net/protocol/position/Position.h"

namespace net {

ENUM(IdleState, int32_t, Active, IdleWarning, Idle, ForceQuit);

// What clients receive about a player who comes into view.
struct UserGameDetail : ZarnIUdpRakNetMessage {
  Shared<UserDetail> Data;
  int32_t RoomId = 0;
  int32_t WeaponId = 0;
  Shared<Position> UserPosition;
  float Angle = 0;
  float Hp = 0;  // share of the maximum, 0 to 1
  bool IsDead = false;
  bool IsIncapacitated = false;
  bool IsInvisibility = false;
  bool IsHiding = false;
  bool IsStun = false;
  bool IsSilence = false;
  uint8_t Level = 0;
  Shared<SlotData> RelicSlot;
  List<Shared<EffectStatusData>> EffectStatusDataList = List<Shared<EffectStatusData>>::New();
  FIELDS(Data, RoomId, WeaponId, UserPosition, Angle, Hp, AS(Wire::Flag, IsDead),
         AS(Wire::Flag, IsIncapacitated), AS(Wire::Flag, IsInvisibility), AS(Wire::Flag, IsHiding),
         AS(Wire::Flag, IsStun), AS(Wire::Flag, IsSilence), Level, RelicSlot, EffectStatusDataList)
};

// One player's character in a match or in the hall.
struct UserFullDetail : ZarnIUdpRakNetMessage {
  Shared<UserDetail> Data;
  int32_t RoomId = 0;  // of the party
  int32_t WeaponId = 0;
  Shared<Position> UserPosition = Shared<Position>::New();
  float Angle = 0;
  float HpRatio = 0;
  bool IsDead = false;
  bool IsIncapacitated = false;
  bool IsInvisibility = false;
  bool IsHiding = false;
  bool IsStun = false;
  bool IsSilence = false;
  uint8_t Level = 0;
  Shared<InventoryData> Inventory = Shared<InventoryData>::New();
  List<Shared<EffectStatusData>> EffectStatusDataList = List<Shared<EffectStatusData>>::New();
  List<Shared<CurrentDataUseSkill>> CurrentDataUseSkillList =
      List<Shared<CurrentDataUseSkill>>::New();
  List<Shared<UserSkill>> UserSkillList = List<Shared<UserSkill>>::New();
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(Data, RoomId, WeaponId, UserPosition, Angle, HpRatio, AS(Wire::Flag, IsDead),
         AS(Wire::Flag, IsIncapacitated), AS(Wire::Flag, IsInvisibility), AS(Wire::Flag, IsHiding),
         AS(Wire::Flag, IsStun), AS(Wire::Flag, IsSilence), Level, Inventory, EffectStatusDataList,
         CurrentDataUseSkillList, UserSkillList, UserAppearance)

  Shared<Position> UserDirection = Shared<Position>::New();
  List<Shared<Currency>> Currencies;
  bool IsHall = false;
  CharacterModel Model;  // from the asset of the class
  bool IsNetworkConnected = true;
  float ConnectTime = 0;
  float DisconnectTime = 0;
  bool WasAway = false;  // had no connection when the character last lived
  net::IdleState IdleState = net::IdleState::Active;
  float IdleTime = 0;

  // Copies the records and lists as well.
  void Copy(const UserFullDetail& target);
  // Identity, position and effects are shared and not copied.
  Shared<UserGameDetail> ToUserGameDetail() const;
  void Update(const UserGameDetail& detail);
  // None if the department has no skill tree, which is logged.
  Shared<UserSkill> GetUserSkillData(int32_t departmentId) const;
};

}  // namespace net
