/*
 * Gives each visible actor a panel on the overlay and reuses panels through one pool per actor
 * type. In each frame, panels whose actor is gone or hidden are returned first, then the remaining
 * actors are tracked and their panels placed. Derived systems change what is tracked, when a panel
 * is shown and what it contains by overriding the virtual steps. m_StatusUIDict holds the panels
 * in use, and m_Kinds the templates and idle panels.
 */
#include "presentation/overhead/WorldSpaceUISystem.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Guard.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/panels/VornBaseStatusUI.h"

namespace presentation {

using battle::VornActorBase;
using engine::Ref;
using net::eActorType;

REGISTER_RECORD(WorldSpaceUISystem::TargetStatusGroup);
REGISTER_CLASS(WorldSpaceUISystem, "Zarn.Vorn.Common.WorldSpaceUI.WorldSpaceUISystem");

void WorldSpaceUISystem::OnCreate() {
  Init();
  // Starts each type with its template and no idle panels. If a type is listed twice, the last
  // entry counts.
  for (const TargetStatusGroup& group : m_TargetGroupArray) m_Kinds[group.Type] = {group.Template};
}

void WorldSpaceUISystem::OnLateUpdate() {
  // The steps below use the camera without a check.
  if (!m_MainCamera) return;
  m_CopiesThisFrame = 0;
  // Comes before tracking, so that panels returned now can serve new actors in the same frame.
  ReturnStalePanels();
  UpdateTrackActor();
}

void WorldSpaceUISystem::OnDestroy() {
  // Clearing a panel returns the parts that it has taken from the pools.
  for (const Tracked& tracked : std::exchange(m_StatusUIDict, {})) {
    if (tracked.Panel) tracked.Panel->Clear();
  }
}

void WorldSpaceUISystem::ReturnStalePanels() {
  std::erase_if(m_StatusUIDict, [&](const Tracked& tracked) {
    // Another actor may have got the same uid since the last frame, even in the same object.
    VornActorBase* actor = GetTrackActor(tracked.Type, tracked.Uid);
    if (actor && actor == tracked.Actor.Get() && CheckActiveUI(*actor)) return false;
    ReturnStatusUI(tracked.Type, *tracked.Panel);
    return true;
  });
}

void WorldSpaceUISystem::UpdateTrackActor() {
  if (!HasActorTypeUI(eActorType::Character)) return;
  for (const auto& [uid, known] : data::UserCache()->ActorDict) {
    auto* actor = static_cast<VornActorBase*>(known.Get());
    if (!actor || !CheckActiveUI(*actor)) continue;
    // If many actors appear at once, their panels are created over several frames.
    if (m_CopiesThisFrame >= MostCopiesAFrame && !GetTrackStatusUI(eActorType::Character, uid))
      continue;
    engine::Guard([&] { SetCharacterUI(eActorType::Character, *actor); });
  }
}

VornActorBase* WorldSpaceUISystem::GetTrackActor(eActorType type, int32_t id) const {
  return type == eActorType::Character ? battle::FindCharacter(id).Get() : nullptr;
}

bool WorldSpaceUISystem::CheckActiveUI(VornActorBase& actor) const {
  return !actor.IsHideUI && actor.IsActiveInScene() && IsOnScreen(actor.Position());
}

bool WorldSpaceUISystem::IsOnScreen(const engine::Vector3& worldPosition) const {
  const engine::Vector3 point = m_MainCamera->WorldToViewport(worldPosition);
  // The picture spans 0 to 1 in both directions. The test of z leaves out points behind the
  // camera, which could otherwise fall into that range.
  return point.x >= 0 && point.x <= 1 && point.y >= 0 && point.y <= 1 && point.z >= 0;
}

VornBaseStatusUI& WorldSpaceUISystem::SetCharacterUI(eActorType type, VornActorBase& actor) {
  Ref<VornBaseStatusUI> panel = GetTrackStatusUI(type, actor.UID());
  if (!panel) {
    panel = GetStatusUI(type);
    // Recorded before Init, so that a panel whose Init throws is still tracked and goes back to
    // its pool later.
    m_StatusUIDict.push_back({type, actor.UID(), &actor, panel});
    panel->GetObject().SetActive(true);
    panel->Init(actor, &engine::RectOf(GetObject()));
  }
  // Runs for new and known panels alike, so calling this method in every frame is what keeps a
  // panel on its actor.
  panel->RepositionUI(*m_MainCamera);
  return *panel;
}

Ref<VornBaseStatusUI> WorldSpaceUISystem::GetTrackStatusUI(eActorType type, int32_t id) const {
  for (const Tracked& tracked : m_StatusUIDict) {
    if (tracked.Uid == id && tracked.Type == type) return tracked.Panel;
  }
  return nullptr;
}

std::vector<Ref<VornBaseStatusUI>> WorldSpaceUISystem::Panels() const {
  std::vector<Ref<VornBaseStatusUI>> panels;
  // The list is a copy, so callers may sort it without changing the tracked order.
  for (const Tracked& tracked : m_StatusUIDict) panels.push_back(tracked.Panel);
  return panels;
}

Ref<VornBaseStatusUI> WorldSpaceUISystem::GetStatusUI(eActorType type) {
  // Throws for a type without a template, so callers check HasActorTypeUI first.
  Kind& kind = m_Kinds.at(type);
  if (kind.Idle.empty()) {
    // Only real copies count towards the limit; taking an idle panel is free.
    ++m_CopiesThisFrame;
    return engine::Object::Copy(kind.Template, &GetObject())->GetComponent<VornBaseStatusUI>();
  }
  const Ref<VornBaseStatusUI> panel = kind.Idle.back();
  kind.Idle.pop_back();
  return panel;
}

void WorldSpaceUISystem::ReturnStatusUI(eActorType type, VornBaseStatusUI& status) {
  engine::Guard([&] { status.Clear(); });
  status.GetObject().SetActive(false);
  // The type must be the one the panel was taken for, or a later actor would get a panel made from
  // the wrong template.
  m_Kinds.at(type).Idle.push_back(&status);
}

}  // namespace presentation
