#pragma once

#include <vector>

#include "engine/graphics/FlatVertex.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Random.h"

namespace engine {

// Where particles start and which way they fly.
ENUM(ParticleShape, uint8_t,
     Cone,    // from a disc forwards, Angle degrees apart at its edge
     Sphere,  // from within a ball outwards
     Circle,  // from a ring that lies flat outwards
     Box);    // from within a cube forwards

ENUM(ParticleStop, uint8_t,
     Clear,       // at once, with all particles
     LetFinish);  // no new ones, but those that live go on

// Many small pictures that come, fly and go: sparks, smoke, magic. Plays by itself when its object
// is switched on. Pairs give the least and the most of what each particle gets; one number stands
// for both. Colours and sizes change evenly from the first in the list at a particle's start to the
// last at its end.
//
//   <ParticleSystem Duration="1" IsLooping="false" Burst="20" Lifetime="0.3,0.6" Speed="2,4"
//                   Size="0.2" Sizes="1,0" Colors="#ffd640,#ff6a0000" IsAdditive="true"/>
class ParticleSystem : public Renderer {
 public:
  float Duration = 5;  // seconds of one run
  bool IsLooping = true;
  bool StartsByItself = true;
  float StartDelay = 0;
  float SimulationSpeed = 1;

  float Rate = 10;  // particles a second
  int Burst = 0;    // particles at once, at each of the times within a run
  std::vector<float> BurstTimes{0};
  int MaxParticles = 500;

  Vector2 Lifetime{1, 1};
  Vector2 Speed{1, 1};
  Vector2 Size{0.2f, 0.2f};
  Vector2 Rotation;  // degrees
  Vector2 Spin;      // degrees a second
  ParticleShape Shape = ParticleShape::Cone;
  float Radius = 0.2f;
  float Angle = 25;
  float Gravity = 0;  // parts of the earth's; negative: rises
  float Drag = 0;     // part of the speed that is lost in a second

  std::vector<Color> Colors;
  std::vector<float> Sizes;
  Shared<Texture> Picture;  // none: a soft spot
  bool IsAdditive = false;  // brightens what lies behind
  bool MovesWithObject = true;

  // The operations below reach the systems below this one too, unless told otherwise.
  void Play(bool withChildren = true);
  void Stop(ParticleStop how = ParticleStop::Clear, bool withChildren = true);
  void Clear(bool withChildren = true);
  bool IsAlive(bool withChildren = true) const;  // particles live, or more are to come
  bool IsPlaying() const { return m_IsPlaying; }
  std::size_t Count() const { return m_Particles.size(); }
  float LongestLifetime() const { return Lifetime.y; }

  // For canvases, which show the systems below them: no camera does so in this frame.
  void KeepFromCameras();
  // Adds four corners for each particle, in the canvas's units. A metre has 100 of the object's.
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
    Vector3 Position;  // in the object's space, or in the world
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
  // Follows the object's movement back, for particles that stay where they are.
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
  float m_Time = 0;  // Seconds since the run began.
  float m_Due = 0;   // particles, up to 1
  bool m_IsPlaying = false;
};

}  // namespace engine
