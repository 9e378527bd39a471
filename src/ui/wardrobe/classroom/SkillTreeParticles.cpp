/*
 * Shows effects on the skills of a tree and remembers each one, so that a new effect replaces the
 * old one in the same role. There is one for the selection, one for each pair of linked skills and
 * one for each learned skill. A line effect is moved by a routine, which starts the effect of a
 * learned skill on arrival. ReturnAll must run before the buttons are given back.
 */
#include "ui/wardrobe/classroom/SkillTreeParticles.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "presentation/effects/HeldEffect.h"
#include "ui/wardrobe/classroom/SkillTreeButton.h"

namespace ui {

using engine::Vector3;
using presentation::EndShowing;
using presentation::StillShown;

namespace {
constexpr float ArrivalDistance = 0.5F;
constexpr float SecondsAtEnd = 1;
}  // namespace

REGISTER_CLASS(SkillTreeParticles, "Zarn.Vorn.Layer.Classroom.SkillTreeParticles");

void SkillTreeParticles::SetSelectedParticle(const SkillTreeButton& node) {
  const bool isActive = node.SkillType() == data::SkillType::Active;
  EndShowing(m_SelectedParticle);
  m_SelectedParticle = Show(isActive ? m_CircleSelectedParticleName : m_HexagonSelectedParticleName,
                            node.ParticleParent(), true);
}

void SkillTreeParticles::SetLineParticle(const SkillTreeButton& start, SkillTreeButton& end) {
  Traveller& traveller = m_LineParticleDict[{start.SkillId(), end.SkillId()}];
  // The same pair may still have an effect under way. Its routine is stopped first, so that it
  // can't start the effect at the end as well.
  traveller.Way.Stop();
  EndShowing(traveller.Effect);
  traveller.Effect = Show(m_LineParticleName, m_LineParent, true);
  // Without an effect there is no routine, and so no effect at the end either.
  if (StillShown(traveller.Effect) == nullptr) return;
  traveller.Way =
      StartRoutine(MoveLineParticle(traveller.Effect, start.GetObject().LocalPosition(), &end));
}

void SkillTreeParticles::SetConfirmParticle(const SkillTreeButton& node) {
  if (!node.IsAvailable()) return;
  battle::ShownEffect& shown = m_ConfirmParticleDict[node.SkillId()];
  EndShowing(shown);
  shown = Show(m_ConfirmParticleName, node.ParticleParent(), false);
}

void SkillTreeParticles::ReturnAll() {
  // Routines stop before the maps are emptied, as one that arrived later would enter a new effect
  // through SetConfirmParticle.
  StopAllRoutines();
  EndShowing(std::exchange(m_SelectedParticle, {}));
  for (const auto& [skills, traveller] : std::exchange(m_LineParticleDict, {}))
    EndShowing(traveller.Effect);
  for (const auto& [skillId, shown] : std::exchange(m_ConfirmParticleDict, {})) EndShowing(shown);
}

battle::ShownEffect SkillTreeParticles::Show(const std::string& name,
                                             const engine::Ref<engine::Object>& parent,
                                             bool isLoop) {
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, name, isLoop);
  if (!effect) return {};
  engine::Object& object = effect->GetObject();
  object.SetParent(parent, false);
  object.SetLayer(parent->Layer(), true);
  object.SetLocalPosition({});
  effect->On(isLoop);
  return presentation::Hold(effect);
}

// The arguments are taken by value because the routine outlives the call that starts it. Places
// are local to the buttons but applied under m_LineParent, so both need the same local
// coordinates.
engine::Routine SkillTreeParticles::MoveLineParticle(battle::ShownEffect shown, Vector3 place,
                                                     engine::Ref<SkillTreeButton> end) {
  const Vector3 goal = end->GetObject().LocalPosition();
  while ((goal - place).LengthSquared() > ArrivalDistance * ArrivalDistance) {
    auto* const effect = StillShown(shown);
    // The effect may have ended between two frames. The routine then stops without an effect at
    // the goal.
    if (effect == nullptr) co_return;
    effect->GetObject().SetLocalPosition(place);
    co_await engine::NextFrame();
    // Each frame covers a share of what is left. At speed 6 and 1/60 second the share is 0.1: of
    // 200 it covers 20, then 18 of 180. The steps keep shrinking, hence the arrival distance. The
    // clamp keeps a long frame from overshooting the goal.
    const float step = engine::Clamp01(m_LineParticleMoveSpeed * engine::Time::Delta());
    place = place + (goal - place) * step;
  }
  // Availability is checked again here, so a skill that was locked in the meantime gets no effect.
  SetConfirmParticle(*end);
  co_await engine::Seconds(SecondsAtEnd);
  EndShowing(shown);
}

}  // namespace ui
