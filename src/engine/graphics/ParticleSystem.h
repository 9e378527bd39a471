#pragma once

#include <vector>

#include "engine/graphics/FlatVertex.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Random.h"

namespace engine {

// Where particles start, and in which direction they fly.
ENUM(ParticleShape, uint8_t,
     Cone,    // forwards from a disc; the directions at its edge deviate by Angle degrees
     Sphere,  // from inside a sphere outwards
     Circle,  // from a horizontal ring outwards
     Box);    // forwards from inside a cube

ENUM(ParticleStop, uint8_t,
     Clear,       // removes all particles at once
     LetFinish);  // creates no new particles, but keeps the existing ones

// Shows many small, short-lived pictures: sparks, smoke, magic. It starts by itself when its object
// becomes active. Pairs are the minimum and maximum for each particle; a single number means both.
// Colours and sizes change steadily over the life of a particle, from the first value to the last.
//   <ParticleSystem Duration="1" IsLooping="false" Burst="20" Lifetime="0.3,0.6" Speed="2,4"
//                   Size="0.2" Sizes="1,0" Colors="#ffd640,#ff6a0000" IsAdditive="true"/>
class ParticleSystem : public Renderer {
 public:
  float Duration = 5;  // seconds
  bool IsLooping = true;
  bool StartsByItself = true;
  float StartDelay = 0;
  float SimulationSpeed = 1;

  float Rate = 10;  // particles per second
  int Burst = 0;    // number of particles created at once, at each of BurstTimes
  std::vector<float> BurstTimes{0};
  int MaxParticles = 500;

  Vector2 Lifetime{1, 1};
  Vector2 Speed{1, 1};
  Vector2 Size{0.2f, 0.2f};
  Vector2 Rotation;  // degrees
  Vector2 Spin;      // degrees per second
  ParticleShape Shape = ParticleShape::Cone;
  float Radius = 0.2f;
  float Angle = 25;
  float Gravity = 0;  // 1 is the earth's gravity; negative values rise
  float Drag = 0;     // share of the speed that is lost per second

  std::vector<Color> Colors;
  std::vector<float> Sizes;
  Shared<Texture> Picture;  // none: a soft dot
  bool IsAdditive = false;  // added to what is behind
  bool MovesWithObject = true;

  // By default, these functions also affect the particle systems of child objects.
  void Play(bool withChildren = true);
  void Stop(ParticleStop how = ParticleStop::Clear, bool withChildren = true);
  void Clear(bool withChildren = true);
  bool IsAlive(bool withChildren = true) const;  // there are particles, or more will come
  bool IsPlaying() const { return m_IsPlaying; }
  std::size_t Count() const { return m_Particles.size(); }
  float LongestLifetime() const { return Lifetime.y; }

  // For canvases that draw the particles themselves: hides them from cameras in this frame.
  void KeepFromCameras();
  // Adds four corners for each particle, in canvas units. One metre is 100 units of the object.
  void DrawInCanvas(const Matrix4& toCanvas, std::vector<FlatVertex>& corners) const;
  Shared<Texture> ShownPicture() const;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;
  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

  FIELDS(BASE(Renderer), Duration, IsLooping, StartsByItself, StartDelay, SimulationSpeed, Rate,
         Burst, BurstTimes, MaxParticles, Lifetime, Speed, Size, Rotation, Spin, Shape, Radius,
         Angle, Gravity, Drag, Colors, Sizes, Picture, IsAdditive, MovesWithObject)

 private:
  struct Particle {
    Vector3 Position;  // metres, relative to the object
    Vector3 Velocity;
    float Age = 0;
    float Lifetime = 1;
    float Size = 1;
    float Rotation = 0;
    float Spin = 0;
  };

  void Emit(float seconds);
  void EmitOne();
  void Move(float seconds);
  // Compensates the movement of the object, for particles that keep their position in the world.
  void StayInWorld();
  template <class Add>
  void ForEach(const Matrix4& toView, float unitsPerMetre, const Vector3& right, const Vector3& up,
               Add add) const;
  template <class Call>
  void ForChildren(bool withChildren, Call call) const;

  std::vector<Particle> m_Particles;  // in the object's space, metres
  Bounds m_Box;
  Random m_Random;
  Matrix4 m_LastPlacement;
  int64_t m_CanvasFrame = -1;
  float m_Time = 0;  // seconds since the start
  float m_Due = 0;   // fraction of the next particle
  bool m_IsPlaying = false;
};

}  // namespace engine
