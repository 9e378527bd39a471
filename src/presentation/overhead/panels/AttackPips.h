#pragma once

#include "battle/actors/BattleTypes.h"
#include "presentation/overhead/panels/ActiveTimeBulletUI.h"

namespace presentation {

// The two rows of dots for a character's normal attack: the remaining shots, which return one by
// one, and the steps of the combo, which expire.
class AttackPips : public engine::Component {
 public:
  void Bind(battle::VornActorBase& actor);
  void Unbind();

  void OnUpdate() override;

  engine::Ref<ActiveTimeBulletUI> m_AmmoUI;
  engine::Ref<ActiveTimeBulletUI> m_ComboUI;
  FIELDS(m_AmmoUI, m_ComboUI)

 private:
  void SetAmmo();
  void SetCombo();
  void OnShowActorBulletBar(int32_t capacity) { m_AmmoUI->SetCapacity(uint8_t(capacity)); }
  void OnUpdateActorBulletBar(const battle::BulletBar& bar);
  void OnSetSkillStack(int32_t skillId, int32_t amount, bool isReloaded);
  void OnUpdateComboSequence(uint8_t state, int32_t sequence, int32_t comboSequence);
  bool IsReloading() const { return m_AmmoUI->Current < m_AmmoUI->GetCapacity(); }
  bool IsInCombo() const { return m_ComboUI->Current > 0 && !m_ComboUI->IsFullCapacity(); }

  battle::ActorRef m_Actor;
  float m_UntilComboReset = 0;  // in seconds; 0 if there is nothing to reset
};

}  // namespace presentation
