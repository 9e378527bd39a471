#pragma once

#include "battle/actors/BattleTypes.h"

// Finds the actors of the match and returns them as their own classes. Whoever creates an actor
// adds it to ActorDict, MonsterDict or CurrentCharacter of VornUserCache. All functions return none
// for an unknown actor.
namespace battle {

CharacterRef FindCharacter(int32_t userId);
MonsterRef FindMonster(int32_t uid);
// A monster and a player may have the same id, so both id and type are needed.
ActorRef FindActor(int32_t uid, net::eActorType type);
inline ActorRef FindActor(int32_t uid, int32_t type) {
  return FindActor(uid, net::eActorType(type));
}
// The local player's character or, for an observer, the character being watched.
CharacterRef LocalCharacter();
bool IsLocalCharacter(const VornActorBase& actor);
bool IsObserving();

}  // namespace battle
