/*
 * Checks and stores received player records, and finds the class icon for a character's weapon.
 * Both sides of a match store newcomers through RememberNewcomer, so incomplete records stay out
 * of the user cache.
 */
#include "battleground/PlayerRecords.h"

#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/graphics/Texture.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battleground {

bool IsComplete(const engine::Shared<net::UserFullDetail>& detail) {
  return detail && detail->Data && detail->UserPosition && detail->Inventory;
}

bool RememberNewcomer(const net::RegisterBroadcast& record) {
  if (!IsComplete(record.UserFullDetail)) return false;
  // An entry under the same id is replaced, and the cache shares the record with the broadcast.
  data::UserCache()->UserDetailDict.Set(record.UserFullDetail->Data->UserId, record.UserFullDetail);
  return true;
}

engine::Shared<engine::Sprite> ClassIconOf(const battle::VornActorCharacter& actor) {
  const auto weapon = data::CatalogAssetManager::Get<data::Equipment, data::VornActorItemObject>(
      actor.UserDetail->WeaponId);
  return weapon ? weapon->ClassIcon : nullptr;
}

}  // namespace battleground
