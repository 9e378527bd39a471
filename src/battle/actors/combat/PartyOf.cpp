/*
 * Collects a player's party by looking up each user id that the map system lists; ids for which no
 * character is found are skipped, so the result can be shorter than the party.
 */
#include "battle/actors/combat/PartyOf.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/world/grid/VornMapSystem.h"
#include "framework/core/ZarnFramework.h"

namespace battle {

std::vector<CharacterRef> PartyOf(const VornActorBase& player) {
  std::vector<CharacterRef> members;
  const auto map = framework::ZarnFramework::GetSystem<VornMapSystem>();
  for (const int32_t userId : map->GetPartyMember(player.UID())) {
    if (const CharacterRef member = FindCharacter(userId)) members.push_back(member);
  }
  return members;
}

}  // namespace battle
