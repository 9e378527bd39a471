#pragma once

#include "presentation/overhead/panels/AttackPips.h"
#include "presentation/overhead/panels/ExperienceUI.h"
#include "presentation/overhead/panels/VornActorStatusUI.h"
#include "ui/widgets/bars/TimeBarUI.h"

namespace presentation {

// The panel of a player. It adds the level, the attack dots, the cast time, and how long the player
// cannot control the character.
class VornActorCharacterStatusUI : public VornActorStatusUI {
 public:
  void ActiveInvisIcon(bool isActive) { InvisibleIcon->SetActive(isActive); }

  engine::Ref<ExperienceUI> m_ExperienceUI;
  engine::Ref<AttackPips> m_Pips;
  engine::Ref<ui::TimeBarUI> m_SpellUI;
  engine::Ref<ui::TimeBarUI> m_CrowdControlUI;
  engine::Ref<engine::Object> InvisibleIcon;
  FIELDS(BASE(VornActorStatusUI), m_ExperienceUI, m_Pips, m_SpellUI, m_CrowdControlUI,
         InvisibleIcon)

 protected:
  void SetupStatusUI() override;
  void SetUI() override;
  void AddEvent() override;
  void RemoveEvent() override;
  void ResetUI() override;
  bool IsHighlighted(std::size_t index) const override;
  void OnEffectStart(const engine::Shared<data::Effect>& effect, float duration) override;
  void OnEffectStop(data::EffectGroup group, data::EffectKey key) override;

 private:
  void SetCurrentTypeHp(bool isIncapacitated);
  void SetHidden(bool isHidden);
  void CheckCrowdControl(bool isInit);
  void OnWeaponChanged(int32_t weaponId);
};

}  // namespace presentation
