/*
 * Draws an attack variant without replacement and hands its number to the animator.
 */
#include "presentation/actors/RandomAttackSequence.h"

#include "engine/animation/Animator.h"
#include "engine/reflect/Describe.h"
#include "presentation/actors/ShowRandom.h"

namespace presentation {

REGISTER_CLASS(RandomAttackSequence, "Zarn.Vorn.AI.RandomAttackSequence");

void RandomAttackSequence::OnEnter(engine::Animator& animator) {
  if (m_Left.empty()) {
    for (int32_t variant = 0; variant < MaxAttackSequence; ++variant) m_Left.push_back(variant);
  }
  // Still empty if MaxAttackSequence is 0 or less; there is nothing to draw then.
  if (m_Left.empty()) return;
  const auto chosen = m_Left.begin() + ShowRandom().NextInt(0, int32_t(m_Left.size()));
  animator.SetInt("attacksequence", *chosen);
  m_Left.erase(chosen);
}

}  // namespace presentation
