#pragma once

#include "presentation/overhead/panels/DebuffUI.h"
#include "presentation/overhead/panels/StatusTextQueue.h"
#include "presentation/overhead/panels/VornBaseStatusUI.h"
#include "ui/widgets/bars/FillBarUI.h"

namespace presentation {

// The panel of everybody who fights: hit points, status texts, debuffs instead of the name, and a
// mark while the actor is the local player's target.
class VornActorStatusUI : public VornBaseStatusUI {
 public:
  void Clear() override;
  void SetCurrentHp(float ratio) { m_HpUI->SetCurrent(ratio); }
  void AddTextStatus(const battle::StatusText& status);
  void ClearTextStatus() { m_TextStatusQueue.Clear(); }

  void OnUpdate() override;

  engine::Ref<ui::FillBarUI> m_HpUI;
  engine::Ref<DebuffUI> m_DebuffUI;
  engine::Ref<engine::Object> m_HighlightRect;
  // The highlights behind single bars.
  std::vector<engine::Ref<engine::Object>> m_HighlightObjectArray;
  FIELDS(BASE(VornBaseStatusUI), m_HpUI, m_DebuffUI, m_HighlightRect, m_HighlightObjectArray)

 protected:
  void SetupStatusUI() override;
  virtual void SetUI();
  virtual void AddEvent();
  virtual void RemoveEvent();
  virtual void ResetUI();
  // Whether this highlight is shown when the actor is selected.
  virtual bool IsHighlighted(std::size_t /*index*/) const { return true; }
  virtual void OnEffectStart(const engine::Shared<data::Effect>& effect, float duration);
  virtual void OnEffectStop(data::EffectGroup group, data::EffectKey key);

  static bool IsShownDebuff(const data::Effect& effect);
  // 0 if the actor's maximum is 0.
  float HitPointRatio() const;

 private:
  void SetStatusEffect();
  void AddTextStatus(const data::Effect& effect);
  void OnSelected(bool isSelected);
  void CheckName() { SetIsActiveName(m_DebuffUI->DebuffList.empty()); }

  StatusTextQueue m_TextStatusQueue;
};

}  // namespace presentation
