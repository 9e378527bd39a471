#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Tracked.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct UserData;
struct UserFullDetail;
}  // namespace net

namespace tutorial {

// Makes the characters and monsters of a match without a server.
class LocalActors : public engine::Tracked {
 public:
  static constexpr int32_t OwnParty = 1;

  struct Entrance {
    int32_t WeaponId = 0;
    engine::Vector3 Position;
    float Angle = 0;  // degrees
    int32_t PartyId = OwnParty;
    uint8_t Level = 1;
    bool UseUserAppearance = true;  // Without it the character has the plain look.
    bool UseUserSkill = false;      // Skills have the account's levels, not the first.
  };

  // A character knows the skills of these weapons, at their first level.
  std::vector<int32_t> WeaponIds;

  // The user of this device comes first. Each body follows within a few frames.
  void SpawnCharacter(const net::UserData& user, const Entrance& entrance);
  // The callback may be none.
  void SpawnMonster(int32_t uid, int32_t monsterId, engine::Vector3 position, float angle,
                    std::function<void(battle::VornActorMonster&)> onSpawned = nullptr);
  // From now on a hit that would leave less than 2 hit points is shown, but costs none.
  void PreventActorFromDeath(battle::VornActorCharacter& actor);
  // The user ids of the own party, in their order.
  const std::vector<int32_t>& Party() const { return m_Party; }

 private:
  void TeachSkills(net::UserFullDetail& detail) const;
  void SetupMonster(battle::VornActorMonster& monster);
  void MonsterUseSkill(int32_t skillId, int32_t skillLevel, int32_t monsterUid, int32_t targetId,
                       net::eActorType targetType);

  std::vector<int32_t> m_Party;
};

// The animation and the dust of a character that has just dropped in.
void ShowActorLanding(battle::VornActorCharacter& actor);

}  // namespace tutorial
