#pragma once

#include <map>

#include "data/tables/SkillTables.h"
#include "engine/graphics/SpriteAtlas.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace battle {
class VornActorBase;
}

namespace ui {

class StatusEffectUI;

// Icons that count down the local character's buffs, the newest first. Potions and food have one
// icon for each kind. All other buffs have one icon for each group.
class VornLayerBuffStatusEffect : public framework::ZarnBaseDialog {
 public:
  void Init(battle::VornActorBase& actor);
  // Stops listening and removes all icons.
  void Clear();

  void OnUpdate() override;

  FIELDS(BASE(ZarnBaseDialog), m_EffectStatusAtlas, m_StatusEffectObject, m_CasualBuffContainer,
         m_DepartmentBuffContainer)

 private:
  using StatusEffectGroup = std::pair<data::EffectGroup, data::EffectKey>;

  static StatusEffectGroup KeyOf(data::EffectGroup group, data::EffectKey key);
  void OnEffectStart(const engine::Shared<data::Effect>& effect, float duration);
  void OnEffectStop(data::EffectGroup, data::EffectKey) { m_HasEffectStopped = true; }

  engine::Shared<engine::SpriteAtlas> m_EffectStatusAtlas;
  engine::Ref<engine::Object> m_StatusEffectObject;  // template of an icon
  engine::Ref<engine::Object> m_CasualBuffContainer;
  engine::Ref<engine::Object> m_DepartmentBuffContainer;
  // The icons of expired buffs are kept here, hidden, for later use.
  std::map<StatusEffectGroup, engine::Ref<StatusEffectUI>> m_StatusEffectObjectDict;
  engine::Ref<battle::VornActorBase> m_Actor;
  bool m_HasEffectStopped = false;
};

}  // namespace ui
