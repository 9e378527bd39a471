#pragma once

#include <vector>

#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Quaternion.h"

namespace presentation {

// A picture within an effect that keeps its place in the world's axes, unlike particles, which face
// the camera: an area on the ground, a slash, an arrow. Sizes and colours run through their lists
// during its life, as those of particles do.
class EffectShape : public engine::SpriteRenderer {
 public:
  float Lifetime = 0.3f;  // seconds
  float StartDelay = 0;
  bool IsLooping = false;
  float Spin = 0;  // degrees a second, within its plane
  std::vector<float> Sizes;
  std::vector<engine::Color> Colors;
  FIELDS(BASE(SpriteRenderer), Lifetime, StartDelay, IsLooping, Spin, Sizes, Colors)

  engine::Color Tint = engine::Color::White;
  float Speed = 1;

  void Draw(engine::DrawList& list) const override;
  void OnCreate() override;
  // It begins anew each time that it is enabled.
  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Pose();

  engine::Vector3 m_Scale;
  engine::Quaternion m_Rotation;
  float m_Age = 0;
};

}  // namespace presentation
