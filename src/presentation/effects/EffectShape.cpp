/*
 * Animates a sprite by its age. OnUpdate advances m_Age, and Pose turns it into colour, size and
 * spin. Outside of its life the shape gets a clear colour, which makes Draw skip it.
 */
#include "presentation/effects/EffectShape.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(EffectShape, "Zarn.Vorn.Effect.EffectShape");

namespace {

template <class T>
T Sample(const std::vector<T>& values, float part, T none) {
  using engine::Lerp;
  if (values.empty()) return none;
  // The values are spread evenly over the life. With three values, part 0.75 gives place 1.5,
  // halfway between the second and the third.
  const float place = engine::Clamp01(part) * float(values.size() - 1);
  const auto before = std::size_t(place);
  return Lerp(values[before], values[std::min(before + 1, values.size() - 1)],
              place - float(before));
}

}  // namespace

void EffectShape::OnCreate() {
  m_Scale = GetObject().LocalScale();
  m_Rotation = GetObject().LocalRotation();
}

void EffectShape::OnEnable() {
  SpriteRenderer::OnEnable();
  // A negative age is the remaining delay.
  m_Age = -StartDelay;
  Pose();
}

void EffectShape::OnUpdate() {
  m_Age += engine::Time::Delta() * Speed;
  Pose();
}

void EffectShape::Pose() {
  // Only a positive age is repeated. Otherwise the delay would wrap round into the visible life.
  const float part = (IsLooping && m_Age > 0 ? engine::Repeat(m_Age, Lifetime) : m_Age) / Lifetime;
  // Written as a negation so that NaN, from an age and a lifetime of 0, also hides the shape.
  if (!(part >= 0 && part <= 1)) {
    Color = engine::Color::Clear;
    return;
  }
  Color = Sample(Colors, part, engine::Color::White) * Tint;
  GetObject().SetLocalScale(m_Scale * Sample(Sizes, part, 1.0f));
  if (Spin != 0)
    GetObject().SetLocalRotation(m_Rotation * engine::Quaternion::Euler(0, 0, Spin * m_Age));
}

void EffectShape::Draw(engine::DrawList& list) const {
  if (Color.a > 0) SpriteRenderer::Draw(list);
}

}  // namespace presentation
