/*
 * Holds the state and rules shared by the fighting actors and ties their parts together. OnCreate
 * has to run before anything that uses the combat system or the agent. ApplyDamage changes health
 * but does not kill; a derived class or the combat rules decide on death and call ApplyDead, which
 * raises the events that summons listen to. Pushes, provocation and hiding are passed on to their
 * own parts. Retire brings a used actor back to a blank state for its pool.
 */
#include "battle/actors/VornActorBase.h"

#include <algorithm>

#include "battle/actors/Concealment.h"
#include "battle/actors/StatusEntry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/movement/ForcedMovement.h"
#include "battle/actors/movement/Provocation.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

REGISTER_CLASS(VornActorBase, "Zarn.Vorn.Actor.VornActorBase");

namespace {

// Very small, because agents do not avoid each other, and the mesh already keeps a distance from
// walls.
constexpr float AgentRadius = 0.01f;

// Gives an empty name for no actor, and the object's name for actors without a player record. A
// player's name goes through SafeName before it enters the tagged text of LogHit.
std::string NameOf(ActorRef actor) {
  if (!actor) return {};
  const CharacterRef character = actor->AsCharacter();
  if (!character || !character->UserDetail) return actor->GetObject().Name();
  return engine::SafeName(character->UserDetail->Data->UserName);
}

}  // namespace

// The parts are bound to this actor for its whole life, also across reuse from the pool, so Retire
// resets them instead of creating new ones. Members are destroyed in reverse order of declaration,
// which lets the statistics outlive the parts that work on them.
VornActorBase::VornActorBase()
    : AC(std::make_unique<VornActorControl>()),
      m_ActorStatistics(*this),
      m_ActorSkill(std::make_unique<VornActorSkill>(*this)),
      m_ActorStatusEffect(std::make_unique<VornActorStatusEffect>(*this)),
      m_ForcedMovement(std::make_unique<ForcedMovement>(*this)),
      m_Provocation(std::make_unique<Provocation>(*this)),
      m_Concealment(std::make_unique<Concealment>(*this)) {}

// Defined here because the header only forward-declares the part types, and unique_ptr needs the
// complete types to delete them.
VornActorBase::~VornActorBase() = default;

void VornActorBase::OnCreate() {
  m_IsServer = framework::IsServer();
  m_CombatSystem = &CombatSystem::I();
  m_ActorStatistics.Clear();
  m_ActorCollider = GetObject().GetComponent<engine::CapsuleCollider>();
  m_ActorCacheBone = GetObject().GetComponent<framework::ZarnActorCacheBone>();
  m_ActorEquip = std::make_unique<framework::ZarnActorEquip>();
  m_Agent = GetObject().GetOrAddComponent<engine::NavAgent>();
  m_Agent->Radius = AgentRadius;
  // The agent must not turn the body, since the facing is set separately through SetDirection.
  m_Agent->TurnsObject = false;
  m_Agent->AreaMask = NavAreaMask(engine::NavArea::Walkable);
}

VornActorSkill& VornActorBase::ActorSkill() const {
  return *m_ActorSkill;
}

VornActorStatusEffect& VornActorBase::ActorStatusEffect() const {
  return *m_ActorStatusEffect;
}

CombatSystem& VornActorBase::Combat() const {
  return *m_CombatSystem;
}

float VornActorBase::ActorRadius() const {
  return m_ActorCollider ? m_ActorCollider->Radius() : 0;
}

// Removes the handlers from the previous summoner before adding new ones, so setting the same
// actor twice does not make them run twice. Passing nullptr just cuts the tie, as Retire does.
void VornActorBase::SetAssistActor(ActorRef actor) {
  if (const ActorRef previous = AssistActor()) {
    previous->OnDead.Remove(this, &VornActorBase::OnAssistActorDead);
    previous->OnMove.Remove(this, &VornActorBase::OnAssistActorMove);
  }
  m_AssistActor = actor.Get();
  if (!actor) return;
  actor->OnDead.Add(this, &VornActorBase::OnAssistActorDead);
  actor->OnMove.Add(this, &VornActorBase::OnAssistActorMove);
}

// Passes no killer on to ApplyDead. The check for death keeps a summon that has already died from
// dying a second time.
void VornActorBase::OnAssistActorDead(ActorRef self, ActorRef) {
  // An earlier handler of the same death may have returned one of the two to its pool.
  if (m_AssistActor.IsOrWas(self.Get()) && !GetIsDead()) ApplyDead(nullptr);
}

// Casting does not stop movement, whereas IsReady refuses a new skill during a cast.
bool VornActorBase::IsMoveable() const {
  const DynamicStatistics& state = Dynamic();
  return !state.IsDead && !state.IsStun && !state.IsWarping && m_ForcedMovement->IsMoveable() &&
         !m_ActorSkill->IsUsingSkill();
}

bool VornActorBase::IsReady() const {
  return !m_ActorSkill->IsUsingSkill() && !m_ActorSkill->IsCasting() && !Dynamic().IsStun &&
         m_ActorSkill->AbleToUseSkill && IsActiveAndEnabled();
}

void VornActorBase::TickParts(float deltaTime) {
  m_ActorStatistics.Tick(deltaTime);
  m_ActorSkill->Tick(deltaTime);
  m_ActorStatusEffect->Tick(deltaTime);
}

// Shows the hit and raises OnTakeDamage before health changes, and does so in sparring too, where
// health then stays as it is. Reaching 0 has no further consequence here; VornActorCharacter, for
// example, reacts after this call returns.
void VornActorBase::ApplyDamage(const Hit& hit) {
  DynamicStatistics& state = Dynamic();
  if (state.HitPoint < 0 || state.IsDead) return;
  if (state.IsVisible && IsShowDamageReceive) Combat().OnShowHitAndDamage(this, hit);
  OnTakeDamage(hit);
  if (m_ActorStatistics.IsSpar || Static().HitPoint <= 0) return;
  // Widened to 64 bits before the sign changes and the sum is formed, so large values cannot
  // overflow. With 30 of 100 health, healing 90 gives 120 and is cut to 100, while 50 damage gives
  // -20 and is raised to 0.
  const int64_t change = hit.IsHeal ? hit.Net : -int64_t(hit.Net);
  state.HitPoint = int32_t(std::clamp<int64_t>(state.HitPoint + change, 0, Static().HitPoint));
  if (!m_IsServer && Combat().IsLoggingHits && !OnLogCallback.IsEmpty()) LogHit(hit);
}

// Both lines take the same arguments in the same order: caster, amount, skill id, receiver. For a
// hit without a caster, such as regeneration, the first brackets stay empty.
void VornActorBase::LogHit(const Hit& hit) {
  const char* line =
      hit.IsHeal ? "<color=#fea900>[{0}]</color> applies <color=#00FF33>({1})</color> healing with "
                   "<color=#ffc53f>[{2}]</color> to <color=#adfffa>[{3}]</color>"
                 : "<color=#fea900>[{0}]</color> deals <color=#c62828>({1})</color> DMG with "
                   "<color=#ffc53f>[{2}]</color> to <color=#adfffa>({3})</color>";
  OnLogCallback(engine::Format(line, NameOf(hit.Caster), hit.Net, hit.SkillId, NameOf(this)));
}

void VornActorBase::ApplyLevelUp(uint8_t level) {
  OnLevelUp(level);
}

void VornActorBase::ApplySkillMissed() {
  Combat().OnShowMiss(this);
  m_ActorSkill->OnSkillMissed();
}

// IsDead is set first, so that handlers called further down already see a dead actor and do not
// start another death. OnDead comes last and takes the summons along through OnAssistActorDead.
// The method itself does not test for an earlier death, so callers have to.
void VornActorBase::ApplyDead(ActorRef caster) {
  Dynamic().IsDead = true;
  m_ActorStatusEffect->OnClearTextStatus();
  // Summons that have not appeared yet would not notice this death.
  m_ActorSkill->RemoveAllSummon();
  Combat().OnActorDead(this, caster);
  OnDead(this, caster);
}

void VornActorBase::ApplyIncapacitated(bool isIncapacitated) {
  OnIncapacitated(this, isIncapacitated);
  // Listeners are told on each call, but the recalculation runs just when the flag really changes.
  // ApplyRescue relies on this: it clears the flag beforehand and recalculates on its own, so this
  // line returns early.
  if (std::exchange(Dynamic().IsIncapacitated, isIncapacitated) == isIncapacitated) return;
  m_ActorStatistics.CalculateStatistics();
  m_ActorStatusEffect->OnClearTextStatus();
}

void VornActorBase::ResetTarget() {
  TargetUID = -1;
  TargetActorType = net::eActorType::None;
}

// Unlike the overload for a single effect, this one accepts an actor that is knocked down.
// Statistics are recalculated once after the whole list and not per effect.
Scratch<int32_t> VornActorBase::ApplyStatus(const StatusApplication& application,
                                            SkillEffects skillEffects) {
  Scratch<int32_t> applied;
  if (Dynamic().HitPoint < 0 || GetIsDead()) return applied;
  StatusEntry(*this, application).ApplyAll(skillEffects, applied);
  if (!applied.empty()) m_ActorStatistics.CalculateStatistics();
  return applied;
}

bool VornActorBase::ApplyStatus(const StatusApplication& application) {
  if (GetIsDead() || GetIsIncapacitated()) return false;
  if (!StatusEntry(*this, application).ApplyOne()) return false;
  m_ActorStatistics.CalculateStatistics();
  return true;
}

// The movement, provocation and hiding calls from here on are forwarded in this file because their
// classes are incomplete in the header.
void VornActorBase::PushTo(Vector3 direction, float speed, float duration, bool ignoreLowObstacle) {
  m_ForcedMovement->PushTo(direction, speed, duration, ignoreLowObstacle);
}

void VornActorBase::PushToTarget(ActorRef target, float targetRadius, float speed,
                                 float limitRadius, bool ignoreLowObstacle) {
  m_ForcedMovement->PushToTarget(target, targetRadius, speed, limitRadius, ignoreLowObstacle);
}

void VornActorBase::PushToTarget(Vector3 targetPosition, float speed, bool ignoreLowObstacle) {
  m_ForcedMovement->PushToTarget(targetPosition, speed, ignoreLowObstacle);
}

void VornActorBase::DragToTarget(ActorRef target, float speed, float duration, bool hideActor,
                                 bool ignoreLowObstacle) {
  m_ForcedMovement->DragToTarget(target, speed, duration, hideActor, ignoreLowObstacle);
}

void VornActorBase::StopPush(bool isSuccess, Vector3 position) {
  m_ForcedMovement->StopPush(isSuccess, position);
}

bool VornActorBase::IsPushing() const {
  return m_ForcedMovement->IsPushing();
}

void VornActorBase::WarpTo(Vector3 target, const WarpOptions& options) {
  m_ForcedMovement->WarpTo(target, options);
}

void VornActorBase::PlaceAt(Vector3 position) {
  m_ForcedMovement->PlaceAt(position);
}

Vector3 VornActorBase::GetReachablePosition(Vector3 origin, Vector3 target,
                                            const ReachOptions& options) const {
  return m_ForcedMovement->GetReachablePosition(origin, target, options);
}

void VornActorBase::SetMoveable(bool isMoveable, bool setUseSkill) {
  m_ForcedMovement->SetMoveable(isMoveable, setUseSkill);
}

bool VornActorBase::StopMoveAgent(bool isResetPath) {
  return m_ForcedMovement->StopMoveAgent(isResetPath);
}

void VornActorBase::UpdatePosition() {
  m_ForcedMovement->UpdatePosition();
}

void VornActorBase::OnProvoke(ActorRef target, bool isProvoke) {
  m_Provocation->OnProvoke(target, isProvoke);
}

int32_t VornActorBase::HidingColliderCount() const {
  return m_Concealment->HidingColliderCount();
}

void VornActorBase::SetHidingInHidingArea(bool isHiding) {
  m_Concealment->SetHidingInHidingArea(isHiding);
}

void VornActorBase::SetHiding(bool isHiding) {
  m_Concealment->SetHiding(isHiding);
}

void VornActorBase::SetInvisibility(bool isInvisibility) {
  m_Concealment->SetInvisibility(isInvisibility);
}

void VornActorBase::SetActiveHiding(bool isHiding) {
  m_Concealment->SetActiveHiding(isHiding);
}

// A zero vector has no direction to look in, so the actor keeps its present facing.
void VornActorBase::SetDirection(Vector3 direction) {
  if (direction != Vector3::Zero)
    GetObject().SetRotation(engine::Quaternion::LookRotation(direction));
}

void VornActorBase::SetMoveAnimation(bool isMove) {
  if (AC->GetBoolean(data::AnimationType::Run) != isMove) {
    AC->SetBoolean(data::AnimationType::Run, isMove);
  }
}

// Switches off the animator's whole object, with everything attached below it, and not just a
// renderer. Either body part may be absent.
void VornActorBase::SetMesh(bool value) {
  if (BakedSkinnedMesh) BakedSkinnedMesh->SetEnabled(value);
  if (AC->Anim()) AC->Anim()->GetObject().SetActive(value);
}

void VornActorBase::SetHolders(std::unique_ptr<framework::ZarnActorShape> shape,
                               std::unique_ptr<framework::ZarnActorEquip> equip) {
  m_ActorShape = std::move(shape);
  m_ActorEquip = std::move(equip);
}

// Clears the named events and leaves others, such as OnMove and OnLogCallback, in place. Retire
// goes further and replaces the whole ActorEvents part.
void VornActorBase::ResetAllCallback() {
  const auto clear = [](auto&... events) { (events.Clear(), ...); };
  clear(OnHitPoint, OnActorSelected, OnTakeDamage, OnReceiveExperience, OnLevelUp,
        OnStatisticsCalculated, OnIncapacitated, OnInvisible, OnInvalidTarget, OnDead,
        OnHitPointRegeneration, OnExperience, OnShowActorBulletBar, OnUpdateActorBulletBar,
        OnSilence, OnBlind);
  m_ActorSkill->ResetAllCallback();
  m_ActorStatusEffect->ResetAllCallback();
}

// Leaves statuses, statistics and listeners alone, so a character can also call it when it is
// merely disabled.
void VornActorBase::ResetActivity() {
  StopAllRoutines();
  m_ActorSkill->ClearUseSkillDict();
  m_ForcedMovement->Reset();
  m_Provocation->Reset();
  m_Concealment->Reset();
}

// Skills, statuses and hiding end first, while the listeners and statistics they may touch still
// exist. The tie to the summoner must be cut as well, or its events would keep reaching a pooled
// actor. Statistics are cleared after that, which wipes whatever the earlier steps left in them.
void VornActorBase::Retire() {
  m_ActorSkill->Reset();
  m_ActorStatusEffect->RemoveAllStatus();
  SetInvisibility(false);
  ResetActivity();
  ResetTarget();
  SetAssistActor(nullptr);
  ResetAllCallback();
  static_cast<ActorEvents&>(*this) = {};
  m_ActorStatistics.Clear();

  // These fields are reset by hand. A new field that describes one life of the actor needs its
  // line here, or its value carries over into the next use.
  BeatDownActor = {};
  ForceUseSkillLevel = NavPathIndex = 0;
  NavPathCorners.clear();
  IsUseAssistActorStatistic = IsLanded = IsNotUpdateCell = IsHideUI = m_AlwaysActive = false;
  IsTargetable = IsShowDamageReceive = IsShowActor = true;
  // A fresh control lets go of the old body's animator and stays idle until the next body is set
  // up.
  AC = std::make_unique<VornActorControl>();
  m_Agent->SetEnabled(false);
}

}  // namespace battle
