/*
 * Turns the state of the actor's skill into what one button shows, and the button's gestures into
 * calls of the shared context. ShowStep makes a step of the combo current in the actor's skill,
 * then SetType reads that step back, builds the button's Step from it and shows the button. The
 * cached m_ComboSequence ties the rest together: Update reads the charges of that step, and the
 * gestures report it. AfterUse moves the combo on or back once a skill was used. The actor in the
 * context may be unset, so the methods that other classes call check it before they read skills.
 */
#include "ui/hud/controls/SkillSlot.h"

#include <algorithm>
#include <utility>

#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/Combos.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Shared.h"
#include "ui/hud/controls/VornLayerCombatChargeGauge.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;

using data::ButtonActivationType;

namespace {

constexpr float RepeatLockout = 0.3f;  // seconds until the next step of a repeating combo

// Null if the skill has no asset.
Shared<Sprite> IconOf(int32_t skillId) {
  const auto asset = battle::VornSkillManager::GetSkillObject(skillId);
  return asset ? asset->SkillIcon : nullptr;
}

}  // namespace

// The screen owns the slots as well as the buttons, so the buttons' callbacks may capture this.
SkillSlot::SkillSlot(int index, Ref<InteractiveSkillComboButton> button, SkillSlotContext& context)
    : m_Index(uint8_t(index)),
      m_Button(button),
      m_RestScale(button->GetObject().LocalScale()),
      m_Context(context) {
  // Bound once for the life of the slot. A change of step only gives the button a new Step through
  // Init.
  BindGestures();
}

// Needs an actor. Callers check m_Context.Actor first.
const battle::SkillCombo& SkillSlot::Combo() const {
  return m_Context.Actor->ActorSkill().GetSkillCombo(Sequence());
}

void SkillSlot::Update() {
  if (!m_Context.Actor) return;
  battle::VornActorSkill& skills = m_Context.Actor->ActorSkill();
  const int32_t skillId = skills.GetSkillSequence(Sequence(), m_ComboSequence).SkillId;
  const int charges = skills.CalculateSkillAmmo(skillId);
  const battle::DataUseSkill use = skills.GetDataUseSkill(skillId);
  // A skill without ammo has a maximum of 0, so it counts as full and is shown as 1 of 1.
  const int max = std::max(use.MaxSkillAmmo, 1);
  if (charges >= use.MaxSkillAmmo || m_Context.Actor->Combat().IsZeroCooldown) {
    m_Button->Show({.Current = max, .Max = max});
  } else {
    // The third value is the difference of the two times: a Cooldown of 8 with a CurrentCooldown
    // of 3 gives 5 of 8.
    m_Button->Show({charges, max, use.Cooldown - use.CurrentCooldown, use.Cooldown});
  }
}

bool SkillSlot::ShowStep(int comboSequence) {
  if (!m_Context.Actor) return false;
  battle::VornActorSkill& skills = m_Context.Actor->ActorSkill();
  const auto [skill, level] = skills.GetSkillDataFullEnhanceBySequence(Sequence(), comboSequence);
  if (!skill || !level || skill->ActivateType == ButtonActivationType::None) return false;
  // Must come before SetType, which takes the step to show from ComboIndex. A passive skill also
  // gets this index, although it then returns false and leaves the button as it was.
  skills.SetComboIndex(Sequence(), comboSequence);
  if (skill->Type == data::SkillType::Passive) return false;

  // A combo of one step has nothing to move on to, so it is shown as Normal, whatever its own type
  // is.
  const bool isSingle = Combo().SkillSequenceList.size() == 1;
  SetType(isSingle ? ButtonActivationType::Normal : skill->ActivateType);
  m_Button->SetIcon(IconOf(skill->Id));
  // Replaces the charges of the former step at once instead of in the next frame.
  Update();
  return true;
}

void SkillSlot::SetType(ButtonActivationType type) {
  if (type == ButtonActivationType::None || !m_Context.Actor || Combo().IsEmpty()) {
    return SetShown(m_Button, false);
  }
  // Other types leave the button and its present step unchanged.
  if (type != ButtonActivationType::Normal && type != ButtonActivationType::Repeat &&
      type != ButtonActivationType::Charge) {
    return;
  }
  m_ComboSequence = uint8_t(Combo().ComboIndex);
  const battle::SkillSequence current = m_Context.Actor->ActorSkill().GetSkillSequence(Sequence());
  // ActivationType comes from the skill and may differ from the type argument, for example when
  // ShowStep passes Normal for a single Charge skill. The gauge check below relies on that.
  Step step{.ActivationType = current.ActivationType,
            .IsNormalAttack = current.IsNormalAttack,
            .HasCombo = Combo().SkillSequenceList.size() > 1,
            .Duration = current.Duration};
  if (step.HasCombo && type != ButtonActivationType::Normal) AddComboActions(step, type);
  // A skill without a combo also shows a gauge if holding the button makes it stronger.
  if (!step.HasCombo && step.ActivationType == ButtonActivationType::Charge && step.Duration > 0) {
    step.IsEnableComboMechanic = true;
    AddGauge(step, 1);
  }
  m_Button->Init(std::move(step));
  SetShown(m_Button, true);
}

void SkillSlot::AddComboActions(Step& step, ButtonActivationType type) {
  step.UnSuccessAction = [this] { ShowStep(1); };
  if (type != ButtonActivationType::Charge) {
    // A repeating combo has the mechanic from its second step on. Step 1 is where it starts and
    // where UnSuccessAction returns to.
    step.IsEnableComboMechanic = m_ComboSequence != 1;
    return;
  }
  const uint8_t next = m_ComboSequence + 1;
  // At the last step there is nothing to charge up to, so the gauge gets the icon of the present
  // step and the mechanic is not enabled.
  const bool hasNext = !m_Context.Actor->ActorSkill().GetSkillSequence(Sequence(), next).IsEmpty();
  AddGauge(step, hasNext ? next : m_ComboSequence);
  if (!hasNext) return;
  step.IsEnableComboMechanic = true;
  step.SuccessAction = [=, this](Vector2 aim) {
    ShowStep(next);
    m_Context.OnStart(m_Index, next, true, aim);
  };
}

// The icons are looked up now, but the gauge only when an action runs, so it may be set or removed
// after the step was built. A chargedStep of 1 gives the same icon at both ends.
void SkillSlot::AddGauge(Step& step, int chargedStep) const {
  const battle::VornActorSkill& skills = m_Context.Actor->ActorSkill();
  step.SetChargeGaugeAction =
      [this, first = IconOf(skills.GetSkillSequence(Sequence(), 1).SkillId),
       charged = IconOf(skills.GetSkillSequence(Sequence(), chargedStep).SkillId)] {
        if (m_Context.Gauge) m_Context.Gauge->SetChargeGauge(first, charged);
      };
  step.UpdateChargeGaugeAction = [this](bool isShown, float fill) {
    if (m_Context.Gauge) m_Context.Gauge->UpdateChargeGauge(isShown, fill);
  };
}

void SkillSlot::AfterUse(int comboSequence, float intervalCooldown) {
  if (!m_Context.Actor || Combo().IsEmpty()) return;
  const auto hasStep = [&](int step) {
    return !m_Context.Actor->ActorSkill().GetSkillSequence(Sequence(), step).IsEmpty();
  };
  // With three repeating steps, use of step 1 shows 2, use of 2 shows 3, and use of 3 finds no
  // next step and goes back to 1.
  const bool isRepeat = Combo().SkillSequenceList.size() > 1 &&
                        Combo().ActivationType == ButtonActivationType::Repeat;
  if (isRepeat && hasStep(comboSequence + 1)) {
    ShowStep(comboSequence + 1);
    return m_Button->Pause(RepeatLockout);
  }
  if (comboSequence > 1) ShowStep(1);
  // With more than one charge the skill may be ready again at once, so the interval has to
  // separate the uses.
  if (m_Button->Charges().Max > 1) m_Button->Pause(intervalCooldown);
}

// The step is read when the gesture happens. If a charge has moved the slot to step 2 in the
// meantime, the confirm reports 2.
void SkillSlot::BindGestures() {
  m_Button->SetStartCallback([this](Vector2 aim) {
    m_Context.OnStart(m_Index, m_ComboSequence, false, aim);
    SetPressed(true);
  });
  m_Button->SetDragCallback(
      [this](Vector2 aim) { m_Context.OnDrag(m_Index, m_ComboSequence, aim); });
  m_Button->SetConfirmCallback([this](Vector2 aim) {
    m_Context.OnConfirm(m_Index, m_ComboSequence, aim);
    SetPressed(false);
  });
  m_Button->SetCancelCallback([this] {
    m_Context.OnCancel(m_Index);
    SetPressed(false);
  });
}

// Scales from the stored rest scale, not the present one, so repeated presses do not shrink the
// button further.
void SkillSlot::SetPressed(bool isPressed) {
  m_Button->GetObject().SetLocalScale(m_RestScale * (isPressed ? m_Context.PressedScale : 1));
}

}  // namespace ui
