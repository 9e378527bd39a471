#include "battle/actors/ActorRegistry.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "data/cache/VornUserCache.h"

namespace battle {

ActorRef FindActor(int32_t uid, net::eActorType type) {
  const auto cache = data::UserCache();
  if (!cache) return nullptr;
  // A static cast is safe, because a match has no other kind of actor. It also saves time, because
  // every hit and query comes through here.
  return static_cast<VornActorBase*>(cache->GetActorFromCache(uid, int32_t(type)).Get());
}

CharacterRef FindCharacter(int32_t userId) {
  const ActorRef actor = FindActor(userId, net::eActorType::Character);
  return actor ? actor->AsCharacter() : nullptr;
}

MonsterRef FindMonster(int32_t uid) {
  const ActorRef actor = FindActor(uid, net::eActorType::Monster);
  return actor ? actor->AsMonster() : nullptr;
}

CharacterRef LocalCharacter() {
  const auto cache = data::UserCache();
  return cache ? cache->CurrentCharacter.As<VornActorCharacter>() : nullptr;
}

bool IsLocalCharacter(const VornActorBase& actor) {
  const auto cache = data::UserCache();
  return cache && cache->CurrentCharacter.Get() == &actor;
}

bool IsObserving() {
  const auto cache = data::UserCache();
  return cache && cache->PlayerState == net::EnterMode::Observer;
}

}  // namespace battle
