#include "battleground/PlayerRecords.h"

#include <algorithm>
#include <tuple>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battleground {

bool IsComplete(const engine::Shared<net::UserFullDetail>& detail) {
  return detail && detail->Data && detail->UserPosition && detail->Inventory;
}

bool RememberNewcomer(const net::RegisterBroadcast& record) {
  if (!IsComplete(record.UserFullDetail)) return false;
  data::UserCache()->UserDetailDict.Set(record.UserFullDetail->Data->UserId, record.UserFullDetail);
  return true;
}

void CatchUpWithRecord(battle::VornActorCharacter& actor) {
  // A reference, because each of the following steps updates the record from the character.
  const net::UserFullDetail& detail = *actor.UserDetail;
  const auto [isDead, isDown, level, share] =
      std::tuple(detail.IsDead, detail.IsIncapacitated, detail.Level, detail.HpRatio);
  if (actor.GetIsDead()) return;
  if (level > actor.Dynamic().Level) actor.ApplyLevelUp(level);
  if (isDead) {
    battle::CombatSystem::I().PerformDead(&actor, nullptr);
    return;
  }
  if (isDown && !actor.GetIsIncapacitated()) actor.ApplyIncapacitated(true);
  if (!isDown && actor.GetIsIncapacitated()) actor.ApplyRescue(nullptr, 0);
  actor.Dynamic().HitPoint =
      int32_t(std::round(engine::Clamp01(share) * float(actor.Static().HitPoint)));
  actor.OnHitPoint(actor.ActorStatistics().HitPointRatio());
}

void CancelEndedStatuses(battle::VornActorCharacter& actor) {
  const auto listed = actor.UserDetail->EffectStatusDataList;
  for (const auto& held : actor.ActorStatusEffect().Snapshot()) {
    const auto isSame = [&](const auto& each) {
      return each && each->SkillEffectId == held->SkillEffectId &&
             each->OriginType == held->OriginType;
    };
    if (listed && std::ranges::any_of(listed, isSame)) continue;
    actor.ActorStatusEffect().CancelStatusBySkillEffectId(held->OriginType, held->SkillEffectId);
  }
}

engine::Shared<engine::Sprite> ClassIconOf(const battle::VornActorCharacter& actor) {
  const auto weapon = data::CatalogAssetManager::Get<data::Equipment, data::VornActorItemObject>(
      actor.UserDetail->WeaponId);
  return weapon ? weapon->ClassIcon : nullptr;
}

}  // namespace battleground
