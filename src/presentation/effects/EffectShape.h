#pragma once

#include <vector>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Quaternion.h"

namespace presentation {

// A picture in an effect that does not turn towards the camera like particles: an area on the
// ground, a slash, an arrow. Sizes and colours change over its life from the first value in the
// list to the last, as with particles.
class EffectShape : public engine::SpriteRenderer {
 public:
  float Lifetime = 0.3f;  // seconds
  float StartDelay = 0;
  bool IsLooping = false;
  float Spin = 0;  // degrees per second, in its plane
  std::vector<float> Sizes;
  std::vector<engine::Color> Colors;
  FIELDS(BASE(SpriteRenderer), Lifetime, StartDelay, IsLooping, Spin, Sizes, Colors)

  engine::Color Tint = engine::Color::White;
  float Speed = 1;

  void Draw(engine::DrawList& list) const override;
  void OnCreate() override;
  // Restarts each time it is enabled.
  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Pose();

  engine::Vector3 m_Scale;
  engine::Quaternion m_Rotation;
  float m_Age = 0;
};

}  // namespace presentation
