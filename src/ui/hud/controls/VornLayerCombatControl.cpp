/*
 * Owns the skill slots of the battle screen and passes calls from the battle code on to them.
 * OnCreate builds one slot for each skill button, and SetSkillButtons then gives them an actor
 * through the shared m_Context. After that OnUpdate refreshes the slots in each frame and ends
 * timed disabling. Methods that take an index count from 0, while those that take a sequence count
 * from 1; a number outside the range is ignored.
 */
#include "ui/hud/controls/VornLayerCombatControl.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/reflect/Describe.h"
#include "ui/hud/controls/VornLayerCombatChargeGauge.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/CancelWidget.h"
#include "ui/widgets/buttons/InteractiveButton.h"
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"

namespace ui {

using engine::Callback;
using engine::Object;
using engine::Ref;
using engine::Time;

REGISTER_CLASS(VornLayerCombatControl, "Zarn.Vorn.Layer.BattleGround.VornLayerCombatControl");

namespace {

// The effects are children of the button with these names.
void PlayParticle(InteractiveButton& button, const std::string& name) {
  const framework::VornSettingLocalCache* settings = framework::Settings();
  // Without settings the effects are played.
  if (name.empty() || (settings != nullptr && settings->Data.HideEffect)) return;
  const Ref<Object> effect = button.GetObject().Find(name);
  if (effect && effect->IsActiveInScene()) effect->GetComponent<engine::ParticleSystem>()->Play();
}

}  // namespace

void VornLayerCombatControl::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // Replaces the default pressed scale of the context. The slots hold a reference to it, so they
  // read this value at each press.
  m_Context.PressedScale = data::GameConfigModel::I().UIScale;
  // Buttons start hidden. A skill button appears when its slot shows a step, the other two through
  // ShowPvpPveButtons.
  const auto prepare = [this](const Ref<InteractiveSkillComboButton>& button) {
    if (button)
      button->SetAutoTargetPriorityAction = {this, &VornLayerCombatControl::SetAutoTargetPriority};
    SetShown(button, false);
  };
  for (const auto& button : m_SkillButtons) {
    prepare(button);
    button->CancellingWidget = m_CancelWidget;
    button->ParticleCallback = &PlayParticle;
    button->ConfirmParticleName = "UseEffect";
    // The list is empty only for the first button, which therefore gets no effect for the end of
    // its cooldown. PlayParticle ignores an empty name.
    button->CooldownParticleName = m_Slots.empty() ? "" : "ReadyEffect";
    m_Slots.push_back(std::make_unique<SkillSlot>(GetButtonCount(), button, m_Context));
  }
  // Runs parallel to m_Slots, and both are read with the same index, so it is sized after the
  // slots were added.
  m_DisabledUntil.resize(m_Slots.size());
  prepare(m_PVPButton);
  prepare(m_PVEButton);
  SetShown(m_CancelWidget, false);
  SetShown(m_InvalidTarget, false);
}

void VornLayerCombatControl::OnDisable() {
  // The routine that hides the message stops with the screen, so without this the message would
  // still be there when the screen returns.
  SetShown(m_InvalidTarget, false);
}

void VornLayerCombatControl::SetOnSkillEnterCancelCallback(Callback<bool> callback) {
  m_CancelWidget->SetEventEnterCancelCallback(std::move(callback));
}

void VornLayerCombatControl::SetSkillButtons(battle::ActorRef actor) {
  if (!actor) return;
  // Must happen before the actor is replaced, or the former one could still disable the buttons.
  // If the same actor is set again, this also prevents a second subscription.
  if (m_Context.Actor) m_Context.Actor->ActorSkill().OnSetAllButtonDisable.RemoveAll(this);
  m_Context.Actor = actor;
  actor->ActorSkill().OnSetAllButtonDisable.Add(this, &VornLayerCombatControl::SetAllButtonDisable);
  for (const auto& slot : m_Slots) {
    // ShowStep leaves the button alone when it fails, so the icon of the former actor's skill
    // would stay without this.
    if (!slot->ShowStep(1)) slot->SetType(ActivationType::None);
  }
}

void VornLayerCombatControl::SetButtonType(int index, ActivationType type) {
  if (SkillSlot* slot = FindSlot(index)) slot->SetType(type);
}

void VornLayerCombatControl::ShowPvpPveButtons(bool isShowed) {
  SetShown(m_PVPButton, isShowed);
  SetShown(m_PVEButton, isShowed);
}

void VornLayerCombatControl::OnInvalidTarget() {
  if (!GetObject().IsActiveInScene()) return;
  // Ends the timer of an earlier message. With a show time of 2 seconds, a second message after
  // 1.5 is hidden at 3.5 and not at 2.
  m_Routine.Stop();
  SetShown(m_InvalidTarget, true);
  m_Routine = CallAfter(m_InvalidTargetShowTime, [this] { SetShown(m_InvalidTarget, false); });
}

// Null for a missing button, and also for an inactive one unless includeInactive is set.
Ref<InteractiveSkillComboButton> VornLayerCombatControl::GetButton(int index,
                                                                   bool includeInactive) const {
  const auto button = ElementAt(m_SkillButtons, index);
  return button && (includeInactive || button->IsActiveAndEnabled()) ? button : nullptr;
}

SkillSlot* VornLayerCombatControl::FindSlot(int index) const {
  return index >= 0 && index < GetButtonCount() ? m_Slots[std::size_t(index)].get() : nullptr;
}

void VornLayerCombatControl::SetButtonDisable(int index, bool isDisable, float duration) {
  const SkillSlot* slot = FindSlot(index);
  if (slot == nullptr) return;
  slot->Button().SetDisable(isDisable);
  // Each call replaces the former end time. A duration of 2 at time 10 ends at 12, while 0 leaves
  // the state until the next call.
  m_DisabledUntil[std::size_t(index)] =
      duration > 0 ? std::optional(Time::Now() + duration) : std::nullopt;
}

// Not a routine, because hiding the screen would stop that and leave the button disabled.
void VornLayerCombatControl::OnUpdate() {
  for (std::size_t i = 0; i < m_Slots.size(); ++i) {
    if (m_DisabledUntil[i] && Time::Now() >= *m_DisabledUntil[i]) {
      // Cleared so that the button is enabled once and not again in each later frame, which would
      // undo a newer disabling without an end.
      m_DisabledUntil[i].reset();
      m_Slots[i]->Button().SetDisable(false);
    }
    m_Slots[i]->Update();
  }
}

void VornLayerCombatControl::SetAllButtonsDisable(bool isDisable, float duration) {
  for (int index = 0; index < GetButtonCount(); ++index)
    SetButtonDisable(index, isDisable, duration);
}

void VornLayerCombatControl::SetActiveUI(const std::vector<bool>& flags) {
  for (std::size_t i = 0; i < flags.size(); ++i) SetShown(GetButton(int(i)), flags[i]);
}

void VornLayerCombatControl::OnSilence(bool isSilence) {
  // Starts at 1, so silence leaves the first button alone. The duration of 0 makes it last until
  // the call with false, and removes an end time that was set before.
  for (int index = 1; index < GetButtonCount(); ++index) SetButtonDisable(index, isSilence, 0);
}

data::ButtonActivationType VornLayerCombatControl::GetButtonActivationType(int index) const {
  const auto button = GetButton(index);
  return button ? button->ActivationType() : ActivationType::None;
}

void VornLayerCombatControl::ResetAllSkillComboButton(ActivationType type) {
  for (const auto& slot : m_Slots) {
    InteractiveSkillComboButton& button = slot->Button();
    // None stands for buttons of every type here.
    if (type != ActivationType::None && type != button.ActivationType()) continue;
    // A charge button is not sent back to its first step directly. If it is charged, its charge is
    // cancelled, otherwise it is left as it is.
    if (button.ActivationType() != ActivationType::Charge) {
      slot->ShowStep(1);
    } else if (button.IsCharged()) {
      button.OnCancelCharge();
    }
  }
}

void VornLayerCombatControl::SetSkillButton(int sequence, int comboSequence) {
  // Sequence 3 belongs to the slot with index 2.
  if (SkillSlot* slot = FindSlot(sequence - 1)) slot->ShowStep(comboSequence);
}

void VornLayerCombatControl::CheckSkillCombo(int sequence, int comboSequence,
                                             float intervalCooldown) {
  if (SkillSlot* slot = FindSlot(sequence - 1)) slot->AfterUse(comboSequence, intervalCooldown);
}

void VornLayerCombatControl::SetButtonFreeze(int index, bool isFreeze) {
  if (const auto button = GetButton(index)) button->IsFreeze = isFreeze;
}

void VornLayerCombatControl::OnCancelCharge(int index) {
  // A missing button has the type None, so the second lookup happens only for a button that
  // exists.
  if (GetButtonActivationType(index) == ActivationType::Charge) GetButton(index)->OnCancelCharge();
}

void VornLayerCombatControl::OnCancelButtonActivity(int index) {
  if (const auto button = GetButton(index)) button->OnCancelButtonActivity();
}

void VornLayerCombatControl::ActiveUseSkillParticle(int index) {
  // An inactive button plays no effect.
  if (const auto button = GetButton(index, false))
    PlayParticle(*button, button->ConfirmParticleName);
}

void VornLayerCombatControl::OnUpdateButtonComboDuration(int index, float value) {
  if (const auto button = GetButton(index)) button->UpdateComboDuration(value);
}

}  // namespace ui
