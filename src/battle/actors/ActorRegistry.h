#pragma once

#include "battle/actors/BattleTypes.h"

// The actors of the match as their own classes. They are kept in ActorDict, MonsterDict and
// CurrentCharacter of VornUserCache, by whoever makes them. Each function gives none for a
// stranger.
namespace battle {

CharacterRef FindCharacter(int32_t userId);
MonsterRef FindMonster(int32_t uid);
// A monster and a player may have the same number, so an actor is named by both.
ActorRef FindActor(int32_t uid, net::eActorType type);
inline ActorRef FindActor(int32_t uid, int32_t type) {
  return FindActor(uid, net::eActorType(type));
}
// The local player's character, or the one that an observer watches.
CharacterRef LocalCharacter();
bool IsLocalCharacter(const VornActorBase& actor);
bool IsObserving();

}  // namespace battle
