#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Tracked.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct UserData;
struct UserFullDetail;
}  // namespace net
namespace battle {
struct MonsterSkillUse;
}

namespace tutorial {

// Creates the characters and monsters of a match without a server.
class LocalActors : public engine::Tracked {
 public:
  static constexpr int32_t OwnParty = 1;

  struct Entrance {
    int32_t WeaponId = 0;
    engine::Vector3 Position;
    float Angle = 0;  // degrees
    int32_t PartyId = OwnParty;
    uint8_t Level = 1;
    bool UseUserAppearance = true;  // false: the default look
    bool UseUserSkill = false;  // false: all skills have level 1, instead of the account's levels
  };

  // The weapons among which the player may choose.
  std::vector<int32_t> WeaponIds;
  // Worn by the user of this device.
  decltype(net::InventoryData::EquipmentCardDict) Cards;

  // Call it for the user of this device first. Each body appears within a few frames.
  void SpawnCharacter(const net::UserData& user, const Entrance& entrance);
  // The callback may be none.
  void SpawnMonster(int32_t uid, int32_t monsterId, engine::Vector3 position, float angle,
                    std::function<void(battle::VornActorMonster&)> onSpawned = nullptr);
  // From now on, hits on this actor are shown but never reduce its hit points below 2.
  void PreventActorFromDeath(battle::VornActorCharacter& actor);
  // The user ids of the player's party, in their order.
  const std::vector<int32_t>& Party() const { return m_Party; }

 private:
  void TeachSkills(net::UserFullDetail& detail) const;
  void SetupMonster(battle::VornActorMonster& monster);
  void MonsterUseSkill(const battle::MonsterSkillUse& use);

  std::vector<int32_t> m_Party;
};

// Plays the animation and the dust of a character that has just landed.
void ShowActorLanding(battle::VornActorCharacter& actor);

}  // namespace tutorial
