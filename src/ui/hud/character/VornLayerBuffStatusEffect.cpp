/*
 * Shows an icon for each kind of running buff on one actor. Init subscribes to the actor's effect
 * events and replays the effects that already run, and Clear ends the subscription. A start event
 * creates, shows or extends an icon at once, while a stop event only sets a flag that OnUpdate
 * handles later. KeyOf decides in both paths which effects share an icon, so the two must keep
 * using it.
 */
#include "ui/hud/character/VornLayerBuffStatusEffect.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/status/EffectTinker.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/reflect/Describe.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/bars/StatusEffectUI.h"

namespace ui {

using data::EffectGroup;

REGISTER_CLASS(VornLayerBuffStatusEffect, "Zarn.Vorn.Layer.BattleGround.VornLayerBuffStatusEffect");

VornLayerBuffStatusEffect::StatusEffectGroup VornLayerBuffStatusEffect::KeyOf(EffectGroup group,
                                                                              data::EffectKey key) {
  // Two foods with different keys get two icons. Two effects of another group both become {group,
  // None} and share one.
  return {group,
          group == EffectGroup::Potion || group == EffectGroup::Food ? key : data::EffectKey::None};
}

void VornLayerBuffStatusEffect::Init(battle::VornActorBase& actor) {
  // Leaves the previous actor first, so that a repeated Init neither listens twice nor keeps old
  // icons.
  Clear();
  m_Actor = &actor;
  actor.ActorStatusEffect().OnEffectStart.Add(this, &VornLayerBuffStatusEffect::OnEffectStart);
  actor.ActorStatusEffect().OnEffectStop.Add(this, &VornLayerBuffStatusEffect::OnEffectStop);
  for (const auto& status : actor.ActorStatusEffect().Tinkers()) {
    // Effects that began before the subscription sent no event here. One with a duration of 10 and
    // a timer at 4 is shown with the remaining 6.
    if (status->IsRunning()) OnEffectStart(status->RefEffect, status->Duration - status->Timer);
  }
}

void VornLayerBuffStatusEffect::Clear() {
  if (const auto actor = std::exchange(m_Actor, nullptr)) {
    actor->ActorStatusEffect().OnEffectStart.RemoveAll(this);
    actor->ActorStatusEffect().OnEffectStop.RemoveAll(this);
  }
  for (const auto& [key, icon] : m_StatusEffectObjectDict) SetShown(icon, false);
}

void VornLayerBuffStatusEffect::OnEffectStart(const engine::Shared<data::Effect>& effect,
                                              float duration) {
  const EffectGroup group = effect->Group;
  const bool isBuff =
      effect->Type == data::EffectType::Buff || effect->Type == data::EffectType::DepartmentBuff;
  if (!isBuff || group == EffectGroup::None || group == EffectGroup::Passive) return;
  const StatusEffectGroup key = KeyOf(group, effect->Key);
  const auto sprite = m_EffectStatusAtlas->GetSprite(
      key.second == data::EffectKey::None ? engine::EnumText(group) : engine::EnumText(key.second));
  // Returns before the map is touched, so a buff without a sprite leaves no empty entry for
  // OnUpdate to visit.
  if (!sprite) return;
  engine::Ref<StatusEffectUI>& icon = m_StatusEffectObjectDict[key];
  if (!icon) {
    // This range test relies on the department groups standing next to each other in EffectGroup.
    const bool isDepartment =
        group >= EffectGroup::DeptNovice && group <= EffectGroup::DeptCommerce;
    icon =
        engine::Object::CopyInactive(
            m_StatusEffectObject, isDepartment ? m_DepartmentBuffContainer : m_CasualBuffContainer)
            ->GetComponent<StatusEffectUI>();
  }
  if (!icon->GetObject().IsActive()) {
    SetShown(icon, true);
    icon->GetObject().SetAsFirstSibling();
    // An icon that is already visible keeps its place and only ever gains time: with a cooldown of
    // 10 of which 4 have passed, a new duration of 8 replaces the remaining 6, but 5 is ignored.
    icon->Initialize(sprite, duration);
  } else if (duration > icon->Cooldown() - icon->CurrentCooldown()) {
    icon->SetCooldown(duration);
  }
}

// Several effects can share an icon. It disappears when the last of them has ended.
void VornLayerBuffStatusEffect::OnUpdate() {
  // Reading the flag also resets it, so several stops before one update cost a single pass over
  // the icons.
  if (!std::exchange(m_HasEffectStopped, false) || !m_Actor) return;
  for (const auto& shown : m_StatusEffectObjectDict) {
    const bool isRunning =
        m_Actor->ActorStatusEffect().HasStatus([&](const battle::EffectTinker& status) {
          return KeyOf(status.RefEffect->Group, status.RefEffect->Key) == shown.first;
        });
    if (!isRunning) SetShown(shown.second, false);
  }
}

}  // namespace ui
