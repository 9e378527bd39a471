/*
 * Turns hits, misses and status changes into floating objects on the overlay. Combat events arrive
 * as a Damage record, which becomes a rising heal, a single thrown number, or a queued series of
 * parts with a running sum. The update shows the queued parts when they are due. The objects come
 * from two growing lists in which an inactive object counts as free, so an object returns itself
 * by switching off. Without a camera and an overlay, requests are dropped.
 */
#include "presentation/overhead/numbers/DamageUISystem.h"

#include <cmath>

#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "presentation/overhead/numbers/DamageUIObject.h"
#include "presentation/overhead/numbers/NumberColors.h"
#include "presentation/overhead/numbers/StatusEffectFeedbackUIObject.h"

namespace presentation {

using battle::ActorRef;
using engine::Ref;
using engine::Vector3;

REGISTER_CLASS(DamageUISystem, "Zarn.Vorn.Actor.DamageUISystem");

namespace {

constexpr Vector3 NumberOffset{0, 1, 0};
constexpr Vector3 TotalOffset{0, 1.1f, -0.1f};
constexpr float CriticalVfxSeconds = 1;

bool IsTeam(const battle::VornActorBase& actor) {
  return actor.CharacterType != framework::ZarnCharacterType::Enemy;
}

// A target and a positive skill id are both needed, so damage without a skill shows just its
// number.
void ShowHitEffect(const DamageUISystem::Damage& damage) {
  if (!damage.Target || damage.SkillId <= 0) return;
  if (const auto skill = battle::VornSkillManager::GetSkillObject(damage.SkillId)) {
    battle::CoreSkill::GetHitEffect(*damage.Target, damage.Caster.Get(), *skill);
  }
}

}  // namespace

void DamageUISystem::OnStart() {
  const auto combat = framework::ZarnFramework::GetSystem<battle::CombatSystem>();
  if (!combat) return;
  combat->OnShowHitAndDamage.Add(this, &DamageUISystem::OnShowHitAndDamage);
  combat->OnShowMiss.Add(this, &DamageUISystem::OnShowMiss);
  combat->OnReset.Add(this, &DamageUISystem::Clear);
}

void DamageUISystem::OnShowHitAndDamage(ActorRef target, const battle::Hit& hit) {
  // Position and angle are copied at the moment of the hit. The later parts of a divided hit
  // therefore appear where the target stood, even if it has moved since.
  ShowDamage({.Amount = hit.Net,
              .Position = target->Position(),
              .Angle = target->Combat().GetObject().EulerAngles().y,
              .IsCrit = hit.IsCritical,
              .IsTeam = IsTeam(*target),
              .IsHeal = hit.IsHeal,
              .HitCount = hit.HitCount,
              .Target = target,
              .Caster = hit.Caster,
              .SkillId = hit.SkillId});
}

void DamageUISystem::OnShowMiss(ActorRef actor) {
  // The word "miss" would reveal where a hidden enemy stands.
  if (actor->Dynamic().IsVisible) ShowMiss(actor->Position(), IsTeam(*actor));
}

// Reuses the first inactive object and copies the template if all are busy, so the list grows to
// the largest number shown at once. The caller must fill in the object straight away, because it
// is already active and still has the content of its last use.
template <class T>
T& DamageUISystem::Take(std::vector<Ref<T>>& copies, const Ref<engine::Object>& original) {
  auto idle =
      std::ranges::find_if(copies, [](auto& copy) { return !copy->GetObject().IsActive(); });
  if (idle == copies.end()) {
    const auto copy = engine::Object::Copy(original, &m_OverlayRect->GetObject());
    idle = copies.insert(idle, copy->template GetComponent<T>());
  }
  T& taken = **idle;
  taken.Initialise(m_MainCamera, m_OverlayRect);
  taken.GetObject().SetAsLastSibling();
  taken.GetObject().SetActive(true);
  return taken;
}

DamageUIObject& DamageUISystem::TakeNumber(const Vector3& start) {
  DamageUIObject& number = Take(m_DamageObjects, DamageObjectTemplate);
  number.SetActorWorldSpaceTargetPosition(start);
  return number;
}

// A number that starts too far outside the screen never becomes visible.
bool DamageUISystem::CanNumberBeSeen(const Vector3& position) const {
  // Accepts viewport coordinates from -0.25 to 1.25 in front of the camera. An x of 1.2 is 0.7
  // from the centre and passes, while 1.3 is 0.8 away and fails.
  constexpr float margin = 0.25f;
  const Vector3 seen = m_MainCamera->WorldToViewport(position);
  return seen.z >= 0 && std::max(std::abs(seen.x - 0.5f), std::abs(seen.y - 0.5f)) <= 0.5f + margin;
}

void DamageUISystem::ShowDamage(const Damage& damage) {
  if (!IsShowing()) return;
  if (damage.IsHeal) {
    // Leaves the whole method, so a critical heal outside the view has no burst either.
    if (!CanNumberBeSeen(damage.Position)) return;
    DamageUIObject& number = TakeNumber(damage.Position + NumberOffset);
    number.SetValue(damage.Amount, GreenFont, NumberGreen, damage.IsCrit, false);
    number.SetAnimationUp();
  } else if (damage.HitCount >= 2) {
    // The hit is queued even outside the view, because each part still plays its hit effect. Only
    // the sum is left out then.
    m_MultiHits.push_back({damage});
    if (CanNumberBeSeen(damage.Position))
      m_MultiHits.back().Total = &TakeNumber(damage.Position + TotalOffset);
    // The first part appears at once, and the update shows the others.
    ShowNextPart(m_MultiHits.back());
  } else {
    DoShowDamage(damage, damage.Amount);
  }
  if (!damage.IsCrit) return;
  const auto burst =
      ParticleEffectManager::GetParticleEffect(ParticleEffectType::Effect, CriticalVfxName, true);
  if (!burst) return;
  burst->SetPosition(damage.Position);
  burst->Return(CriticalVfxSeconds);
}

void DamageUISystem::DoShowDamage(const Damage& damage, int32_t amount) {
  // A hit outside the screen can still be heard.
  ShowHitEffect(damage);
  if (!CanNumberBeSeen(damage.Position)) return;
  DamageUIObject& number = TakeNumber(damage.Position + NumberOffset);
  // A critical hit is yellow for either side, so this test comes before the one for the team.
  if (damage.IsCrit) {
    number.SetValue(amount, YellowFont, NumberYellow, true, false);
  } else if (damage.IsTeam) {
    number.SetValue(amount, RedFont, NumberRed, false, false);
  } else {
    number.SetValue(amount, WhiteFont, NumberWhite, false, false);
  }
  // The factor converts degrees to radians. An angle of 270 has a sine of -1 and sends the number
  // right, 90 sends it left, and exactly 0 also goes left.
  const bool isRight = std::sin(damage.Angle * 0.017453292f) < 0;
  isRight ? number.SetAnimationRight() : number.SetAnimationLeft();
}

// For 100 in 3 hits, the parts are 33, 33 and 34 and the sum reads 33, 66 and 100. The count is at
// least 2 here, so the division is never by zero.
void DamageUISystem::ShowNextPart(MultiHit& hit) {
  const Damage& whole = hit.Whole;
  const int32_t part = whole.Amount / whole.HitCount;
  const int32_t before = part * hit.Shown;
  // The last part includes the remainder of the division.
  const int32_t total = ++hit.Shown == whole.HitCount ? whole.Amount : before + part;
  // Counted from now and not from the previous due time, so a long frame delays the remaining
  // parts instead of showing several together.
  hit.DueAt = engine::Time::Now() + MultiHitInteval;
  if (hit.Total) {
    hit.Total->SetValue(total, YellowFont, NumberYellow, false, false);
    hit.Total->GetObject().SetActive(true);
    // Restarting the rise puts the sum back at its start with full alpha, so it goes on for a full
    // flight after the last part.
    hit.Total->SetAnimationUp();
  }
  DoShowDamage(whole, total - before);
}

void DamageUISystem::OnUpdate() {
  for (MultiHit& hit : m_MultiHits) {
    if (engine::Time::Now() >= hit.DueAt) ShowNextPart(hit);
  }
  // Erasing after the loop keeps its iteration valid. It also happens in the same update as the
  // last part, so no part beyond the count is shown.
  std::erase_if(m_MultiHits, [](const MultiHit& hit) { return hit.Shown >= hit.Whole.HitCount; });
}

void DamageUISystem::ShowMiss(const Vector3& position, bool isTeam) {
  if (!IsShowing()) return;
  DamageUIObject& number = TakeNumber(position + NumberOffset);
  // The 0 is never seen, as the miss flag replaces the number with a word.
  number.SetValue(0, isTeam ? RedFont : WhiteFont, isTeam ? NumberRed : NumberWhite, false, true);
  number.SetAnimationUp();
}

bool DamageUISystem::ShowStatusEffect(Ref<engine::Object> target,
                                      const battle::StatusText& status) {
  if (!IsShowing()) return false;
  auto& feedback = Take(m_StatusEffectObjects, StatusEffectObjectTemplate);
  // Must come before SetValue, which places the text at once. A reused object would otherwise
  // appear at its previous target.
  feedback.SetTarget(target);
  feedback.SetValue(status);
  return true;
}

void DamageUISystem::Clear() {
  // Dropping the queue stops the remaining parts from appearing after the screen is cleared. The
  // objects are only switched off, and stay in their lists for reuse.
  m_MultiHits.clear();
  const auto switchOff = [](const auto& copy) {
    if (copy) copy->GetObject().SetActive(false);
  };
  std::ranges::for_each(m_DamageObjects, switchOff);
  std::ranges::for_each(m_StatusEffectObjects, switchOff);
}

}  // namespace presentation
