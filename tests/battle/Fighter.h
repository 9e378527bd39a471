#pragma once

#include "StagedMatch.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "data/cache/VornUserCache.h"
#include "engine/navigation/Navigation.h"

namespace battle {

// Makes one decision for a scripted player: it walks to the nearest enemy in sight, or else to the
// centre of the zone, and presses its buttons in turn. It reads the positions from the server, but
// acts only by sending requests.
inline void Fight(StagedMatch& match, int32_t userId, float sight = 1000) {
  VornActorCharacter& self = match.Actor(userId);
  ScriptedClient& client = match.Client(userId);
  if (self.GetIsDead() || !client.IsConnected()) return;

  const Vector3 here = self.Position();
  CharacterRef enemy;
  for (const auto& entry : data::UserCache()->ActorDict) {
    const CharacterRef other = FindCharacter(entry.first);
    const float distance = (other->Position() - here).Length();
    if (other->GetIsDead() || other->PartyId() == self.PartyId() || distance >= sight) continue;
    enemy = other;
    sight = distance;
  }
  const Vector3 goal =
      enemy ? enemy->Position() : match.Server().Zone->GetZonePosition().ToVector3();
  if (enemy && sight < 1.5F) {
    client.Move(0, 0);
  } else {
    std::vector<Vector3> way;
    engine::Navigation::FindPath(here, goal, engine::NavAreaMask(engine::NavArea::Walkable), way);
    const Vector3 step = ((way.size() > 1 ? way[1] : goal) - here).Normalized();
    client.Move(step.x, step.z);
  }
  if (enemy && sight < 4) {
    const auto button = uint8_t(1 + (engine::Time::Frame() / 25 + userId) % 4);
    client.Attack(enemy->UID(), button, net::Position((goal - here).Normalized()));
    client.Attack(enemy->UID(), 1, net::Position((goal - here).Normalized()));
  }
}

}  // namespace battle
