/*
 * Holds one aim, m_Aim, from the press of a skill button until the skill is used or cancelled.
 * OnSkillStart looks up the skill and points the aim. OnUpdate then keeps it on a target until
 * OnSkillDrag takes over with the pulled direction, and OnSkillUse hands a copy to m_Requests.
 * m_Targeting marks actors and writes the aim's TargetActor, while m_Shapes holds what is drawn. A
 * drag or use without a matching start goes to OnSkillCancel, which does nothing unless that
 * button holds the aim.
 */
#include "battle/client/aiming/SkillAiming.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/aiming/AimStart.h"
#include "battle/client/aiming/CombatControls.h"
#include "battle/client/aiming/SkillButtons.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/NormalAttack.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/movement/NavigationSystem.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle::client {

using data::AreaType;
using data::ButtonActivationType;
using engine::Vector2;

REGISTER_CLASS(SkillAiming, "Zarn.Vorn.Combat.SkillAiming");

namespace {

NavigationSystem& Navigation() {
  return *framework::ZarnFramework::GetSystem<NavigationSystem>();
}

CombatControls& Buttons() {
  return CombatControls::Current();
}

void HideChargeGauge() {
  ChargeGauge::Current().UpdateChargeGauge(false, 0);
}

}  // namespace

void SkillAiming::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "SkillAiming";
  // On a server this returns before any handler is connected, so CombatSystem never calls into
  // this object.
  if (framework::IsServer()) return SetEnabled(false);
  m_Requests.LocalCommands.OnUnsuccessful = {this, &SkillAiming::OnUseInterrupted};

  CombatSystem& combat = CombatSystem::I();
  combat.OnSkillStart = {this, &SkillAiming::OnSkillStart};
  combat.OnSkillDrag = {this, &SkillAiming::OnSkillDrag};
  combat.OnSkillUse = {this, &SkillAiming::OnSkillUse};
  combat.OnSkillCancel = {this, &SkillAiming::OnSkillCancel};
  combat.OnSkillEnterCancel = {this, &SkillAiming::OnSkillEnterCancel};
  combat.InterruptAim = {this, &SkillAiming::InterruptAim};
  combat.OnCancelCurrentAimSkill = {this, &SkillAiming::OnCancelCurrentAimSkill};
  combat.ResetAimSkill = {this, &SkillAiming::ResetAimSkill};
  combat.SetActiveCombatSystemUI = {this, &SkillAiming::SetActiveCombatSystemUI};
  combat.ClearCachedTargetting = {&m_Targeting, &Targeting::ClearCachedTargetting};
  combat.CheckUnTargetOnTargetWarp = {&m_Targeting, &Targeting::CheckUnTargetOnTargetWarp};
  combat.UpdateCombatControllerAfterUseSkill = {this,
                                                &SkillAiming::UpdateCombatControllerAfterUseSkill};
  combat.OnReset.Add(this, &SkillAiming::Reset);
  ConnectSkillButtons(combat);
}

void SkillAiming::OnUpdate() {
  const CharacterRef character = CombatSystem::I().IsOnBattle ? LocalCharacter() : nullptr;
  if (!character) return;
  m_Targeting.SelectTouched();
  // An invalid selection is dropped before FollowTarget can choose it.
  m_Targeting.CheckValidSelectedTarget(*character);
  if (m_Growth) GrowCharge();
  if (m_Aim.IsAutoAim) FollowTarget(*character);
  // Comes last, so that actors are searched for with the direction and length set in this frame.
  m_Targeting.UpdateTargetting(*character, m_Aim);
}

// With isAutoChanged the buttons aren't reset, the cancelling state is kept, no combo request is
// sent, and the aim takes its direction from targetPosition instead of following a target.
void SkillAiming::OnSkillStart(int index, int comboSequence, bool isAutoChanged,
                               Vector2 targetPosition) {
  const CharacterRef character = LocalCharacter();
  if (!character || character->Dynamic().IsProvoked) return OnSkillCancel(index);
  if (!isAutoChanged) {
    Buttons().ResetAllSkillComboButton(ButtonActivationType::Charge);
    // A newly pressed charge button starts at combo step 1, whatever step was passed in.
    if (Buttons().GetButtonActivationType(index) == ButtonActivationType::Charge) comboSequence = 1;
  }
  // Otherwise the other button would still be held, and a charge would never end.
  if (m_Aim.IsAimSkill && m_Aim.Skill().Sequence != index + 1) InterruptAim();
  if (!TakeSkill(*character, index + 1, comboSequence)) return;
  // Set after TakeSkill, which replaces the whole aim. A charged skill doesn't follow a target, so
  // it starts in the direction of the character or of the pull.
  m_Aim.IsAutoAim = !m_Aim.IsCharge && !isAutoChanged;
  m_Targeting.ClearCachedTargetting();
  if (Navigation().IsOnAutoNavigate()) Navigation().StopAutoNavigation();
  PointAtStart(*character, targetPosition);

  // The shapes are replaced as a whole below, so this flag has to be carried over by hand.
  const bool isCancelling = isAutoChanged && m_Shapes.IsCancelling;
  m_Shapes = ShapesOf(m_Aim);
  m_Shapes.IsCancelling = isCancelling;
  const data::SkillLevel& level = m_Aim.Level();
  // GrowCharge divides by the duration, so a duration of 0 must not start any growth.
  if (m_Aim.IsCharge && m_Aim.Is(AreaType::Linear) &&
      level.AreaHeight < level.AreaDistanceMaxCharge && level.AreaDistanceChargeDuration > 0) {
    m_Growth = Growth{.From = level.AreaHeight};
  }
  if (!isAutoChanged) m_Requests.OnSkillStartComboRequest(index + 1);
  if (m_Aim.IsCharge) {
    CoreSkill::ShowCharge(*character, *m_Aim.SkillObj, m_Aim.Direction);
    m_Requests.StartCharge(m_Aim);
  }
  // Set last, because IsAimed and AimAt accept the aim only from here on.
  m_Aim.IsSkillStart = true;
}

bool SkillAiming::TakeSkill(VornActorCharacter& character, int sequence, int comboSequence) {
  const SkillRows rows =
      character.ActorSkill().GetSkillDataFullEnhanceBySequence(sequence, comboSequence);
  const auto skillObj = rows ? VornSkillManager::GetSkillObject(rows.Skill->Id) : nullptr;
  if (!skillObj || IsSilencedFor(character, rows.Skill->Sequence)) {
    ResetAimSkill();
    return false;
  }
  // Members not named here return to their defaults, so no target or offset of the previous aim
  // survives. On failure above, the aim is emptied instead.
  m_Aim = {.Rows = rows,
           .SkillObj = skillObj,
           .IsCharge = VornSkillManager::IsCharge(rows.Level),
           .IsAimSkill = true};
  m_Growth.reset();
  return true;
}

// An automatic aim ignores the pull. Otherwise the aim starts in the facing direction, and a zero
// pull leaves it there.
void SkillAiming::PointAtStart(VornActorCharacter& character, Vector2 pull) {
  if (m_Aim.IsAutoAim) return FollowTarget(character);
  if (!m_Aim.IsAtOneTarget()) m_Targeting.ResetAutoTarget();
  PointAt(m_Aim, character, nullptr);
  if (pull == Vector2()) return;
  // The pull's y becomes z on the ground. A pull of (0.5, 0) gives the direction (1, 0, 0), and
  // with an AreaDistance of 8 a placed circle lies at (4, 0, 0), so the strength of the pull sets
  // only the distance.
  const Vector3 held(engine::Clamp(pull.x, -1.0f, 1.0f), 0, engine::Clamp(pull.y, -1.0f, 1.0f));
  m_Aim.Direction = held.Normalized();
  if (m_Aim.IsPlacedCircle()) m_Aim.AreaOffset = held * m_Aim.Level().AreaDistance;
}

void SkillAiming::FollowTarget(VornActorCharacter& character) {
  // Another target is chosen only when the present one can't be kept, so the aim doesn't jump
  // between targets in every frame.
  VornActorBase* target =
      KeepsTarget(m_Aim, character)
          ? m_Aim.TargetActor.Get()
          : ChooseTarget(m_Aim, character, m_Targeting, Buttons().GetAutoTargetPriority());
  PointAt(m_Aim, character, target);
  if (m_Aim.IsAtOneTarget()) {
    // Repeating this in each frame restarts the target's time. Without a target the call does
    // nothing, and an earlier automatic target simply runs out.
    m_Targeting.SetAutoTarget(target, SearchRange(m_Aim, character));
  } else {
    m_Targeting.ResetAutoTarget();
  }
}

void SkillAiming::AimAt(ActorRef target) {
  const CharacterRef character = LocalCharacter();
  if (character && target && m_Aim.IsSkillStart) PointAt(m_Aim, *character, target.Get());
}

// Growing from 4 to 10 over 2 seconds, the length is 5.5 after 0.5 seconds, when progress is 0.25.
void SkillAiming::GrowCharge() {
  data::SkillLevel& level = *m_Aim.Rows.Level;
  m_Growth->Elapsed += engine::Time::Delta();
  const float progress = m_Growth->Elapsed / level.AreaDistanceChargeDuration;
  const float length = engine::Lerp(m_Growth->From, level.AreaDistanceMaxCharge, progress);
  // The level is changed along with the shapes, so that FindAimed searches as far as the arrow is
  // drawn.
  level.AreaDistance = level.AreaHeight = m_Shapes.Area.Height = m_Shapes.RangeDistance = length;
  if (progress >= 1) m_Growth.reset();
}

bool SkillAiming::IsAimed(int index) const {
  return m_Aim.IsSkillStart && m_Aim.HasSkill() && m_Aim.Skill().Sequence == index + 1;
}

void SkillAiming::OnSkillDrag(int index, int, Vector2 targetPosition) {
  const CharacterRef character = LocalCharacter();
  if (!character || !IsAimed(index)) return OnSkillCancel(index);
  // Only the first drag drops the automatically chosen target. Later drags keep the one that
  // UpdateTargetting has found in the pulled direction.
  if (std::exchange(m_Aim.IsAutoAim, false)) m_Aim.TargetActor = {};
  m_Targeting.ResetAutoTarget();
  if (targetPosition == Vector2()) return;

  const data::SkillLevel& level = m_Aim.Level();
  // A dragged single-target skill shows a cone, because FindAimed searches for its target in one.
  if (m_Aim.Is(AreaType::Single) && !m_Aim.IsOnSelf()) {
    m_Shapes.IsAreaShown = true;
    m_Shapes.Area = {AreaType::Cone, level.AreaDistance, level.AreaAngle, level.AreaWidth,
                     level.AreaHeight};
  }
  const Vector3 pull(targetPosition.x, 0, targetPosition.y);
  const bool isPlaced =
      !m_Aim.IsAtCaster() && (m_Aim.Is(AreaType::Linear) || m_Aim.Is(AreaType::Circle));
  // A pull of (0, 0.5) with an AreaDistance of 6 places the area 3 ahead on z. Other areas start
  // at the caster.
  m_Aim.AreaOffset = isPlaced ? pull * level.AreaDistance : Vector3::Zero;
  const Vector3 last = std::exchange(m_Aim.Direction, pull.Normalized());
  // A rooted aim also turns the character and sends the direction, but only when it has changed,
  // so a still finger causes no requests.
  if (!m_Aim.IsRooted() || ApproximatelyEqual(last, m_Aim.Direction)) return;
  character->SetDirection(m_Aim.Direction);
  m_Requests.ChangeChargeDirection(m_Aim);
}

void SkillAiming::OnSkillUse(int index, int, CharacterRef caster) {
  if (!caster) caster = LocalCharacter();
  if (!caster) return;
  HideChargeGauge();
  // IsAimed is tested first because it ensures that the aim has a skill, whose Sequence is read at
  // the end.
  if (!IsAimed(index) || !caster->IsReady() || caster->Dynamic().IsProvoked ||
      IsSilencedFor(*caster, m_Aim.Skill().Sequence)) {
    return OnSkillCancel(index);
  }
  if (m_Aim.IsCharge) {
    caster->SetMoveable(true);
    caster->ActorSkill().ClearChargeParticleEffect();
  }
  // Removes the shapes and stops following, but keeps the rows and the target, which the request
  // and the later broadcast still need.
  EndAim();
  if (m_Aim.Is(AreaType::Single)) {
    m_Targeting.SetAutoTarget(m_Aim.TargetActor.Get(), SearchRange(m_Aim, *caster));
  }
  // SetAutoTarget has already taken its actor off the list of marked ones, so this removes only
  // the other markers.
  m_Targeting.ClearCachedTargetting();
  // A second release of the button now fails IsAimed, and its cancel has no effect.
  m_Aim.IsSkillStart = false;
  // A copy, because using a skill offline ends the aim in this call.
  m_Requests.Use(*caster, Aim(m_Aim));
}

void SkillAiming::OnSkillCancel(int index) {
  const CharacterRef character = LocalCharacter();
  // A cancel from another button, or one after the skill was used, leaves the aim alone.
  if (!character || !m_Aim.IsAimSkill || m_Aim.Skill().Sequence != index + 1) return;
  // A copy, because the screen may cancel the aim in this call.
  const Aim aim = m_Aim;
  ResetAimSkill();
  HideChargeGauge();
  m_Targeting.ClearCachedTargetting();
  Buttons().OnCancelCharge(index);
  if (aim.IsCharge) {
    character->ActorSkill().ReleaseHold();
    character->ActorSkill().ClearChargeParticleEffect();
    if (aim.SkillObj->Charge.AnimationType != data::AnimationType::None) {
      character->AC->SetTrigger(data::AnimationType::LoopEnd);
    }
    m_Requests.CancelCharge(aim);
  }
  m_Requests.OnSkillCancelComboRequest(index + 1);
}

void SkillAiming::OnUseInterrupted(int index) {
  // OnSkillUse has cleared this flag but kept the skill. Setting it again lets OnSkillCancel get
  // past its first check.
  m_Aim.IsAimSkill = m_Aim.HasSkill();
  OnSkillCancel(index);
}

void SkillAiming::OnCancelCurrentAimSkill() {
  if (m_Aim.HasSkill()) Buttons().OnCancelButtonActivity(m_Aim.Skill().Sequence - 1);
}

void SkillAiming::InterruptAim() {
  if (!m_Aim.IsAimSkill) return;
  // Read now, because OnSkillCancel empties the aim.
  const int index = m_Aim.Skill().Sequence - 1;
  OnSkillCancel(index);
  Buttons().OnCancelButtonActivity(index);  // so that the player sees it
}

// Leaves the skill and IsSkillStart in place. ResetAimSkill clears these too.
void SkillAiming::EndAim() {
  m_Aim.IsAimSkill = m_Aim.IsAutoAim = false;
  m_Shapes = {};
  m_Growth.reset();
}

void SkillAiming::ResetAimSkill() {
  EndAim();
  m_Aim = {};
}

void SkillAiming::UpdateCombatControllerAfterUseSkill(const net::SkillCommandBroadcast& use) {
  CombatControls& buttons = Buttons();
  buttons.OnCancelButtonActivity(use.Sequence - 1);
  buttons.ActiveUseSkillParticle(use.Sequence - 1);
  buttons.CheckSkillCombo(use.Sequence, use.ComboSequence, use.IntervalCooldown);
  // The player may already aim the next skill.
  if (!m_Aim.HasSkill() || m_Aim.Skill().Id != use.SkillId) return;
  EndAim();
  HideChargeGauge();
  // The level can still be read because EndAim keeps the rows. A duration of 0 leaves the buttons
  // enabled.
  if (m_Aim.SkillObj->HideCombatButtonAfterUse && m_Aim.Level().Duration > 0) {
    buttons.SetAllButtonsDisable(true, m_Aim.Level().Duration);
  }
}

void SkillAiming::SetActiveCombatSystemUI(bool isActived, bool isUnTarget) {
  if (isUnTarget) m_Targeting.ClearCachedTargetting();
  // The area comes back only while a button still holds an aim.
  m_Shapes.IsAreaShown = isActived && m_Aim.IsAimSkill;
}

void SkillAiming::Reset() {
  ResetAimSkill();
  m_Targeting.Reset();
}

}  // namespace battle::client
