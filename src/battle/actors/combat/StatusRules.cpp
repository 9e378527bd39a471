/*
 * Applies and cancels statuses through the actors' own components and reports what really changed.
 * Applying a skill keeps the effects that become statuses and suit this receiver, passes them on,
 * and announces the ids that come back; items skip this filter. Cancelling likewise announces the
 * ids that were removed. The Perform functions act where AppliesRules() holds, whereas
 * announcements also need IsServer(). Both broadcast records are members that are refilled for
 * each announcement.
 */
#include "battle/actors/combat/StatusRules.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/Naming.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Log.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

using data::EffectKey;
using data::EffectType;
using net::EffectOriginType;

// Other effects start, charge or enhance skills.
bool BecomesStatus(const data::SkillEffect& skillEffect) {
  const Shared<data::Effect> effect = VornSkillManager::EffectOf(skillEffect);
  if (!effect) return false;
  return effect->Key != EffectKey::Skill && effect->Type != EffectType::Charge &&
         effect->Type != EffectType::Enhance &&
         skillEffect.RefAttribute != data::RefAttribute::SkillEnhance;
}

// Separates the effects on the caster from those on others. With IsApplySelf, only effects whose
// target includes Self pass. Without it, a caster that is its own target gets nothing, so its self
// effects are not applied a second time.
bool IsMeantFor(const data::SkillEffect& skillEffect, const StatusApplication& application) {
  const bool includesCaster = HasAny(skillEffect.Target, data::TargetType::Self);
  if (application.IsApplySelf) return includesCaster;
  if (application.Caster == application.Target) return false;
  using enum data::TargetStatusDetectionType;
  return ObjectManager::IsTargetObjectActive(application.Caster, application.Target,
                                             skillEffect.Target, Combine(Hiding, Invisibility));
}

EffectKey KeyOf(const Shared<data::ItemEffect>& itemEffect) {
  return VornSkillManager::GetEffectData(itemEffect->EffectId)->Key;
}

// The height is part of the vector before it is normalized, so it tilts the direction, and the
// drawn distance is measured in space. With x 0.6, height 0.8, z 0 and a distance of 5, the offset
// is (3, 4, 0).
Vector3 RandomPlaceAround(Vector3 center, float height, float radius) {
  // Drawn in separate statements because C++ leaves the order of evaluating function arguments
  // open, and a swapped order would give another place from the same dice.
  const float x = RuleDice().NextFloat(-1, 1);
  const float z = RuleDice().NextFloat(-1, 1);
  return center + Vector3(x, height, z).Normalized() * RuleDice().NextFloat(0, radius);
}

}  // namespace

// Looks up one id and measures no distance. An unknown id, a dead character or one of another
// party gives none.
CharacterRef FindNearestActorOnIncapacitated(const VornActorBase& caster, int32_t targetId) {
  const CharacterRef mate = FindCharacter(targetId);
  const bool isDown = mate && mate->GetIsIncapacitated() && !mate->GetIsDead();
  return isDown && mate->PartyId() == caster.PartyId() ? mate : nullptr;
}

StatusRules::StatusRules(CombatEvents& events) : m_Events(events) {
  // TellApplied and TellCancelled write through these shared objects without creating them.
  m_CachedApplyStatusBroadcast.Target = Shared<net::Position>::New();
  m_CachedApplyStatusBroadcast.SkillEffectIdList = engine::List<uint16_t>::New();
  m_CancelStatusBroadcast.SkillEffectIdList = engine::List<uint16_t>::New();
}

void StatusRules::PerformApplyStatus(const StatusApplication& application,
                                     SkillEffects skillEffects) {
  // With IsApplySelf the caster receives the status, so Target may then be none.
  VornActorBase* receiver = application.IsApplySelf ? application.Caster : application.Target;
  if (!framework::AppliesRules() || !receiver) return;
  Scratch<Shared<data::SkillEffect>> kept;
  for (const Shared<data::SkillEffect>& skillEffect : skillEffects) {
    if (BecomesStatus(*skillEffect) && IsMeantFor(*skillEffect, application)) {
      kept.push_back(skillEffect);
    }
  }
  // When no effect passes the filter, the receiver is not touched at all.
  if (kept.empty()) return;
  TellApplied(*receiver, application, receiver->ApplyStatus(application, kept));
}

void StatusRules::ApplyItem(int32_t itemId, ActorRef caster, Vector3 targetPosition,
                            int32_t targetId) {
  const auto item = data::FindRow<data::Item>(itemId);
  if (!caster || !item || item->Type != net::ItemType::Usable) return;
  // Comes before the item's own effects, so that this use cannot cancel the statuses it is about
  // to apply. It happens even if no valid mate is found afterwards.
  CancelBy(*caster, data::EffectCancelType::Item, itemId);
  // An exception from reading or applying the effects ends here as a warning. What was cancelled
  // above stays cancelled.
  try {
    // Only an item with a Resurrection effect uses targetId, and then all its effects go to the
    // mate. The effects of other items go to the caster.
    if (std::ranges::count(item->Effects, EffectKey::Resurrection, KeyOf) == 0) {
      ApplyItemEffects(*caster, *caster, targetPosition, *item);
    } else if (const CharacterRef mate = FindNearestActorOnIncapacitated(*caster, targetId)) {
      ApplyItemEffects(*mate, *caster, targetPosition, *item);
    } else {
      caster->OnInvalidTarget();
    }
  } catch (const std::exception& failure) {
    engine::LogWarning(std::string("WARNING ") + failure.what() +
                       ", No found metadata Item Effect with Item ID " + std::to_string(itemId));
  }
}

void StatusRules::ApplyItemEffects(VornActorBase& target, VornActorBase& caster,
                                   Vector3 targetPosition, const data::Item& item) {
  // The place must be settled before the application below copies it. An EffectValue of 4 puts it
  // between 0 and 5 away from the target, and the height passed in only affects the direction.
  // With several such effects, the last one decides.
  for (const Shared<data::ItemEffect>& itemEffect : item.Effects) {
    if (KeyOf(itemEffect) != EffectKey::RandomDistance) continue;
    targetPosition =
        RandomPlaceAround(target.Position(), targetPosition.y, itemEffect->EffectValue + 1);
  }
  const StatusApplication application{.Caster = &caster,
                                      .Target = &target,
                                      .TargetPosition = targetPosition,
                                      .OriginType = EffectOriginType::Item,
                                      .IsForce = true};
  TellApplied(target, application, target.ApplyStatus(application, AsSkillEffects(item.Effects)));
}

void StatusRules::TellApplied(VornActorBase& receiver, const StatusApplication& application,
                              std::span<const int32_t> ids) {
  if (!framework::IsServer() || ids.empty()) return;
  net::ApplyStatusBroadcast& record = m_CachedApplyStatusBroadcast;
  // The record names the application's target, which is not the receiver when IsApplySelf is set;
  // that flag and the caster's id tell who got the status.
  record.ActorId = IdOrNobody(application.Target);
  record.ActorType = TypeOrNobody(application.Target);
  record.CasterId = IdOrNobody(application.Caster);
  record.CasterType = TypeOrNobody(application.Caster);
  record.DamageCause = application.DamageCaused;
  *record.Target = net::Position(application.TargetPosition);
  // The list holds 16-bit ids, so each id must fit into 0 to 65535 to arrive unchanged.
  record.SkillEffectIdList.Items().assign(ids.begin(), ids.end());
  record.OriginType = application.OriginType;
  record.IsApplySelf = application.IsApplySelf;
  record.IsPassive = application.IsPassive;
  m_Events.OnApplyStatus(&receiver, record);
}

// The cancel operations differ only in how they select statuses. Each removes first and announces
// the removed ids afterwards, so a request that matches nothing sends nothing.
void StatusRules::PerformCancelStatus(ActorRef target, EffectOriginType originType,
                                      SkillEffects skillEffectList) {
  if (!framework::AppliesRules() || !target) return;
  TellCancelled(*target, target->ActorStatusEffect().CancelStatus(originType, skillEffectList));
}

void StatusRules::PerformCancelStatus(ActorRef target, EffectOriginType originType,
                                      EffectType effectType) {
  if (!framework::AppliesRules() || !target) return;
  TellCancelled(*target, target->ActorStatusEffect().CancelStatus(originType, effectType));
}

void StatusRules::PerformCancelStatus(ActorRef target, EffectOriginType originType,
                                      data::EffectGroup effectGroup) {
  if (!framework::AppliesRules() || !target) return;
  TellCancelled(*target, target->ActorStatusEffect().CancelStatus(originType, effectGroup));
}

void StatusRules::PerformCancelAllStatus(ActorRef target, EffectOriginType originType) {
  if (!framework::AppliesRules() || !target) return;
  TellCancelled(*target, target->ActorStatusEffect().CancelAllStatus(originType));
}

void StatusRules::CancelBy(VornActorBase& target, data::EffectCancelType occasion, int32_t id) {
  TellCancelled(target, target.ActorStatusEffect().CancelStatus(SkillOrItem, occasion, id));
}

void StatusRules::TellCancelled(VornActorBase& actor, std::span<const StatusId> ids) {
  if (!framework::IsServer() || ids.empty()) return;
  // A record has room for one origin only, so the ids are grouped first. Two ids from items and
  // one from a skill make two broadcasts.
  std::map<EffectOriginType, std::vector<uint16_t>> byOrigin;
  for (const StatusId& id : ids) byOrigin[id.Origin].push_back(uint16_t(id.SkillEffect));
  net::CancelStatusBroadcast& record = m_CancelStatusBroadcast;
  record.ActorId = actor.UID();
  record.ActorType = uint8_t(actor.ActorType());
  for (auto& [origin, skillEffects] : byOrigin) {
    record.EffectOriginType = origin;
    record.SkillEffectIdList.Items() = std::move(skillEffects);
    m_Events.OnCancelStatus(&actor, record);
  }
}

}  // namespace battle
