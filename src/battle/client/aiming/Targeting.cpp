/*
 * Keeps three kinds of targets and reports their changes through events. A touch is traced to an
 * actor, which becomes the selection. SetAutoTarget holds one actor for a limited time and range,
 * and while it lasts, UpdateTargetting gives it to the aim instead of searching. Otherwise
 * FindAimed collects the actors in the skill's area and Mark compares them with those marked
 * before. CanKeep decides for both the selection and the automatic target whether they remain.
 */
#include "battle/client/aiming/Targeting.h"

#include <algorithm>
#include <tuple>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/aiming/TargetSearch.h"
#include "data/config/GameConfigModel.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Pointers.h"

namespace battle::client {
namespace {

using data::AreaType;

constexpr float TouchReach = 100;         // metres from the camera
constexpr float AutoTargetSlack = 0.35f;  // metres that it may be out of range

bool IsHidden(const VornActorBase& actor) {
  return actor.Dynamic().IsHiding || actor.Dynamic().IsInvisibility;
}

bool IsFallen(const VornActorBase& actor) {
  return actor.GetIsDead() || actor.GetIsIncapacitated();
}

// Prefers characters to monsters, strangers to friends, and near targets to distant ones.
ActorRef BestSingleTarget(const ActorList& aimed, const VornActorBase& character) {
  return *std::ranges::min_element(aimed, {}, [&](ActorRef actor) {
    return std::tuple(actor->ActorType(), -int(actor->CharacterType),
                      (actor->Position() - character.Position()).LengthSquared());
  });
}

}  // namespace

Scratch<ActorRef> FindAimed(VornActorBase& character, const Aim& aim) {
  Scratch<ActorRef> aimed;
  const bool isSingle = aim.Is(AreaType::Single);
  const data::SkillLevel& level = aim.Level();
  const Vector3 position = character.Position();
  const TargetFilter filter{.Type = aim.Skill().TargetType,
                            .Status = data::TargetStatusDetectionType::Incapacitated,
                            .IncludeWard = aim.Skill().CanAttackWard,
                            .IncludeBehindObstacle = !isSingle,
                            .IncludeActorRadius = true};
  // An automatic aim at one target takes that target without a search. It still has to pass the
  // status checks at the end.
  if (isSingle && aim.IsAutoAim && aim.TargetActor.Get()) {
    aimed.push_back(aim.TargetActor.Get());
  } else if (aim.IsOnSelf()) {
    aimed.push_back(&character);
  } else if (aim.Is(AreaType::Circle)) {
    ObjectManager::FindColliderObjects(aimed, &character, level, AreaType::Circle,
                                       level.AreaWidth != 0 ? level.AreaWidth : level.AreaRadius,
                                       position, position + aim.AreaOffset, filter);
  } else {
    ObjectManager::FindColliderObjects(aimed, &character, level,
                                       isSingle ? AreaType::Cone : aim.Skill().AreaType,
                                       level.AreaDistance, position, aim.Direction, filter);
  }
  std::erase_if(aimed, [&](ActorRef actor) {
    return IsUntargetable(*actor, character) ||
           (aim.SkillObj->IsIgnoreIncapacitated && actor->GetIsIncapacitated());
  });
  return aimed;
}

bool CanKeep(VornActorBase& target, VornActorBase& character, float range) {
  if (!ObjectManager::IsObjectActive(&target) || IsUntargetable(target, character)) return false;
  // A fallen character keeps no targets, however near they are.
  if (IsFallen(character) || Distance(target.Position(), character.Position()) > range)
    return false;
  // Hiding ends the targeting, except between members of a party.
  return !IsHidden(target) || ObjectManager::IsSameParty(&character, &target);
}

void Targeting::SelectTouched() {
  if (!Camera) return;
  for (const engine::Touch& touch : engine::Input::Current().Touches()) {
    if (touch.Phase == engine::TouchPhase::Began && !touch.IsTaken) RaycastToActor(touch.Position);
  }
}

void Targeting::RaycastToActor(engine::Vector2 screenPosition) {
  // A touch on the screen's own elements must not select an actor behind them.
  if (engine::Pointers::Current().FindScreenHit(screenPosition)) return;
  const auto hit =
      engine::Physics::CastRay(Camera->ScreenToRay(screenPosition), TouchReach,
                               engine::LayerMask({"Actor", "VornObject", "Chest", "UI"}));
  if (!hit || hit->Body->GetObject().Tag() != "Actor") return;
  const ActorRef actor = hit->Body->GetObject().GetComponent<VornActorBase>();
  if (actor && actor->IsTargetable && !actor->GetIsDead()) OnSelectActor(*actor);
}

void Targeting::OnSelectActor(VornActorBase& actor) {
  const CharacterRef character = LocalCharacter();
  if (!character || IsFallen(*character)) return;
  // Tested before the conditions below, so that the selection can be ended even if its actor has
  // since become hidden.
  if (SelectedActor() == &actor) return ResetSelectedTarget();
  if (actor.GetIsDead() || IsUntargetable(actor, *character) || IsHidden(actor)) return;
  ResetSelectedTarget();
  ClearCachedTargetting();
  ResetAutoTarget();
  m_SelectedActor = &actor;
  OnSelectionChanged(&actor);
  actor.OnActorSelected(true);
}

void Targeting::ResetSelectedTarget() {
  // The member is emptied before the actor is told, so handlers find no selection. The event below
  // is sent even if nothing was selected.
  if (VornActorBase* actor = std::exchange(m_SelectedActor, {}).Get())
    actor->OnActorSelected(false);
  OnSelectionChanged(nullptr);
}

void Targeting::CheckValidSelectedTarget(VornActorBase& character) {
  VornActorBase* selected = SelectedActor();
  if (selected && !CanKeep(*selected, character, data::GameConfigModel::I().FieldOfView)) {
    ResetSelectedTarget();
  }
}

void Targeting::SetAutoTarget(VornActorBase* actor, float range) {
  if (!actor) return;
  // Setting the same actor again only renews its time and range, without removing its marker.
  if (actor != AutoTargetActor()) ResetAutoTarget();
  // Its marker must stay when those of the aim are removed.
  std::erase(m_CachedTargettingObjects, actor);
  OnTarget(actor);
  m_AutoTargetActor = actor;
  m_AutoTargetTime = data::GameConfigModel::I().AutoTargetTime;
  // A range of 6 keeps the target up to 6.35 metres, so that a small step at the edge doesn't lose
  // it.
  m_AutoTargetRange = range + AutoTargetSlack;
}

void Targeting::ResetAutoTarget() {
  if (VornActorBase* actor = std::exchange(m_AutoTargetActor, {}).Get()) OnUntarget(actor);
}

void Targeting::KeepAutoTarget(VornActorBase& character) {
  // While the automatic target is also the selected actor, its time stands still and
  // CheckValidSelectedTarget decides about it.
  if (AutoTargetActor() == SelectedActor()) return;
  // The time is tested before it is reduced: with 0.01 seconds left and a frame of 0.02, the
  // target lasts until the next frame.
  if (m_AutoTargetTime < 0 || character.Dynamic().IsStun ||
      !CanKeep(*AutoTargetActor(), character, m_AutoTargetRange)) {
    ResetAutoTarget();
  }
  m_AutoTargetTime -= engine::Time::Delta();
}

void Targeting::UpdateTargetting(VornActorBase& character, Aim& aim) {
  if (AutoTargetActor()) {
    KeepAutoTarget(character);
    // If KeepAutoTarget has just dropped the actor, this empties the aim's target, and the search
    // resumes in the next frame.
    aim.TargetActor = m_AutoTargetActor;
    return;
  }
  const bool isAiming = aim.IsAimSkill && aim.HasSkill();
  Scratch<ActorRef> aimed = isAiming ? FindAimed(character, aim) : Scratch<ActorRef>();
  if (!aimed.empty() && aim.Is(AreaType::Single)) {
    aimed.assign(1, BestSingleTarget(aimed, character));
    aim.TargetActor = aimed.front().Get();
  } else if (!aim.IsAutoAim) {
    aim.TargetActor = {};
  }
  Mark(aimed);
}

// With A and B marked and B and C given, A loses its marker, then B and C are reported. B gets no
// OnUntarget, so its marker doesn't flicker.
void Targeting::Mark(std::span<const ActorRef> actors) {
  for (const ActorRef& marked : m_CachedTargettingObjects) {
    // Actors that no longer exist are skipped.
    if (marked && std::ranges::count(actors, marked) == 0) OnUntarget(marked);
  }
  for (const ActorRef& actor : actors) OnTarget(actor);
  m_CachedTargettingObjects.assign(actors.begin(), actors.end());
}

void Targeting::ClearCachedTargetting() {
  Mark({});
}

void Targeting::CheckUnTargetOnTargetWarp(ActorRef actor) {
  // A warp of the local character itself leaves its targets alone.
  if (!actor || IsLocalCharacter(*actor)) return;
  if (actor == SelectedActor()) ResetSelectedTarget();
  if (actor == AutoTargetActor()) ResetAutoTarget();
}

void Targeting::Reset() {
  ResetSelectedTarget();
  ResetAutoTarget();
  ClearCachedTargetting();
}

}  // namespace battle::client
