/*
 * Simulates many small pictures on the processor and hands each of them over as a quad. Play, Stop
 * and Clear change the state and can pass the call on to the systems of child objects.
 * OnLateUpdate then advances the particles: it makes up for movement of the object, moves
 * particles and removes old ones, creates new ones and finally measures their box. ForEach turns
 * the result into corners, which go to a camera through Draw or to a canvas through DrawInCanvas.
 * Positions are stored in metres in the object's space, so both ways convert them only while
 * drawing.
 */
#include "engine/graphics/ParticleSystem.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/DrawList.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::ParticleSystem, "Engine.ParticleSystem");

namespace engine {
namespace {

constexpr float UnitsPerMetreInCanvas = 100;
constexpr float EarthGravity = 9.81f;
// ForEach divides the age by the lifetime, so a lifetime of 0 would give 0 / 0 for a new particle.
constexpr float ShortestLife = 0.001f;

// A white dot that becomes transparent towards its edge.
struct SoftSpot {
  SoftSpot() {
    constexpr int size = 64;
    Picture = New<Texture>(size, size);
    for (int i = 0; i < size * size; ++i) {
      const Vector2 place{(float(i % size) + 0.5f) / size * 2 - 1,
                          (float(i / size) + 0.5f) / size * 2 - 1};
      const float light = Clamp01(1 - place.Length());
      uint8_t* pixel = &Picture->Pixels()[std::size_t(i) * 4];
      std::fill(pixel, pixel + 3, uint8_t(255));
      // Flattens the slope at both ends. For example, light 0.5 gives 0.25 * 2 = 0.5, so an alpha
      // of 127.
      pixel[3] = uint8_t(light * light * (3 - 2 * light) * 255);
    }
    Picture->HasMipmaps = true;
  }
  Shared<Texture> Picture;
};

// Interpolates in a list of values that are evenly spread over 0..1.
template <class T>
T Sample(const std::vector<T>& values, float part, const T& none) {
  if (values.empty()) return none;
  const float place = Clamp01(part) * float(values.size() - 1);
  // With three values and part 0.25, place is 0.5, which is halfway between the first and the
  // second value. At part 1, before is already the last index, so the next one must be limited.
  const std::size_t before = std::size_t(place);
  return Lerp(values[before], values[std::min(before + 1, values.size() - 1)],
              place - float(before));
}

// Different for each system, but the same in each run of the program.
int32_t NextSeed() {
  struct Seeds {
    int32_t Last = 0;
  };
  return ++Local<Seeds>().Last;
}

}  // namespace

void ParticleSystem::OnCreate() {
  m_Random.Seed(NextSeed());
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  m_LastPlacement = GetObject().LocalToWorld();
  // Child systems are left alone, because each of them has its own StartsByItself.
  if (StartsByItself) Play(false);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  Stop(ParticleStop::Clear, false);
}

template <class Call>
void ParticleSystem::ForChildren(bool withChildren, Call call) const {
  // Visits the whole tree below the object, but not the object itself. Callers pass false on to
  // each system found; with true, deeper systems would be called again for each system above them.
  if (!withChildren) return;
  const auto visit = [&](const auto& self, const Object& object) -> void {
    for (Object* child : object.Children()) {
      for (Component* component : child->Components()) {
        if (auto* system = dynamic_cast<ParticleSystem*>(component)) call(*system);
      }
      self(self, *child);
    }
  };
  visit(visit, GetObject());
}

void ParticleSystem::Play(bool withChildren) {
  // A system that is already playing goes on without a restart. A negative time means that the
  // delay is still running.
  if (!m_IsPlaying) {
    m_IsPlaying = true;
    m_Time = -StartDelay;
    m_Due = 0;
  }
  ForChildren(withChildren, [](ParticleSystem& child) { child.Play(false); });
}

void ParticleSystem::Stop(ParticleStop how, bool withChildren) {
  m_IsPlaying = false;
  if (how == ParticleStop::Clear) Clear(false);
  ForChildren(withChildren, [how](ParticleSystem& child) { child.Stop(how, false); });
}

void ParticleSystem::Clear(bool withChildren) {
  m_Particles.clear();
  ForChildren(withChildren, [](ParticleSystem& child) { child.Clear(false); });
}

bool ParticleSystem::IsAlive(bool withChildren) const {
  bool isAlive = m_IsPlaying || !m_Particles.empty();
  ForChildren(withChildren,
              [&](const ParticleSystem& child) { isAlive = isAlive || child.IsAlive(false); });
  return isAlive;
}

void ParticleSystem::OnLateUpdate() {
  const float seconds = Time::Delta() * SimulationSpeed;
  // The order matters: old particles are corrected before they move, and new ones are created
  // last, so that they are first shown at their start with age 0.
  if (!MovesWithObject) StayInWorld();
  Move(seconds);
  if (m_IsPlaying) Emit(seconds);
  m_Box = {};
  for (const Particle& particle : m_Particles) {
    m_Box.Encapsulate({particle.Position, Vector3::One * particle.Size});
  }
}

void ParticleSystem::StayInWorld() {
  const Matrix4& placement = GetObject().LocalToWorld();
  if (placement == m_LastPlacement) return;
  // Leads from the old object space through the world into the new object space. If the object
  // moves 1 metre to the right, a particle at x = 0 gets x = -1 and so stays where it was.
  const Matrix4 back = placement.Inverse() * m_LastPlacement;
  m_LastPlacement = placement;
  // The mark of the previous frame counts too, as this frame's may not have been set yet.
  const bool isInCanvas = m_CanvasFrame >= Time::Frame() - 1;
  const float units = isInCanvas ? UnitsPerMetreInCanvas : 1;
  for (Particle& particle : m_Particles) {
    particle.Position = back.MultiplyPoint(particle.Position * units) / units;
    particle.Velocity = back.MultiplyVector(particle.Velocity);
  }
}

void ParticleSystem::Move(float seconds) {
  // Gravity points down in the world, but velocities are relative to the object, so the direction
  // is turned back by its rotation.
  const Vector3 fall =
      GetObject().Rotation().Inverse() * Vector3::Down * (Gravity * EarthGravity * seconds);
  // Drag 2 keeps 0.8 of the speed in a step of 0.1 seconds. Without the limit, a long step would
  // reverse the movement.
  const float kept = std::max(1 - Drag * seconds, 0.0f);
  std::erase_if(m_Particles, [&](Particle& particle) {
    particle.Age += seconds;
    particle.Velocity = (particle.Velocity + fall) * kept;
    particle.Position += particle.Velocity * seconds;
    particle.Rotation += particle.Spin * seconds;
    return particle.Age >= particle.Lifetime;
  });
}

void ParticleSystem::Emit(float seconds) {
  const float start = m_Time;
  m_Time += seconds;
  if (m_Time < 0) return;
  // In the frame in which the delay ends, only the time after it counts: if m_Time goes from -0.03
  // to 0.02, that is 0.02 seconds.
  m_Due += Rate * std::min(seconds, m_Time);
  for (const float time : BurstTimes) {
    // The start of the step is included and its end is not, so a burst on the border between two
    // frames happens once.
    if (time < m_Time && (time >= start || start < 0)) m_Due += float(Burst);
  }
  // Particles that find no room are dropped instead of being saved up. The fraction below 1
  // remains for the next frame.
  for (m_Due = std::min(m_Due, float(MaxParticles)); m_Due >= 1; --m_Due) {
    if (int(m_Particles.size()) < MaxParticles) EmitOne();
  }
  if (m_Time < Duration) return;
  // A Duration of 0 emits in a single step, even if IsLooping is set.
  m_IsPlaying = IsLooping && Duration > 0;
  m_Time = 0;
}

void ParticleSystem::EmitOne() {
  const auto pick = [this](const Vector2& range) { return m_Random.NextFloat(range.x, range.y); };
  Vector3 start, way = Vector3::Forward;
  switch (Shape) {
    case ParticleShape::Cone: {
      const Vector2 place = m_Random.NextInDisc();
      // The tilt grows with the distance from the middle: with Angle 25, a particle halfway to the
      // edge deviates by 12.5 degrees.
      const float tilt = place.Length() * Angle * Deg2Rad;
      start = Vector3(place * Radius);
      way = Vector3(place.Normalized() * Sin(tilt), Cos(tilt));
      break;
    }
    case ParticleShape::Sphere:
      start = m_Random.NextInSphere();
      // Taken before the scaling, so that there is a direction even if Radius is 0.
      way = start.Normalized();
      start *= Radius;
      break;
    case ParticleShape::Circle: {
      const float turn = m_Random.NextFloat(0, 2 * Pi);
      way = {Sin(turn), 0, Cos(turn)};
      start = way * Radius;
      break;
    }
    case ParticleShape::Box:
      start = {pick({-Radius, Radius}), pick({-Radius, Radius}), pick({-Radius, Radius})};
      break;
  }
  m_Particles.push_back({.Position = start,
                         .Velocity = way * pick(Speed),
                         .Lifetime = std::max(pick(Lifetime), ShortestLife),
                         .Size = pick(Size),
                         .Rotation = pick(Rotation),
                         .Spin = pick(Spin)});
}

template <class Add>
void ParticleSystem::ForEach(const Matrix4& toView, float unitsPerMetre, const Vector3& right,
                             const Vector3& up, Add add) const {
  // The size follows the scale of the object's y axis only, so particles stay square if the scale
  // is uneven.
  const float scale = toView.Column(1).XYZ().Length() * unitsPerMetre;
  for (const Particle& particle : m_Particles) {
    const float part = particle.Age / particle.Lifetime;
    const float reach = particle.Size * Sample(Sizes, part, 1.0f) * scale * 0.5f;
    const uint32_t color = Sample(Colors, part, Color::White).Packed();
    const float turn = particle.Rotation * Deg2Rad;
    // The two half sides of the quad, turned counterclockwise: at 90 degrees, x points up and y
    // points left.
    const Vector3 x = (right * Cos(turn) + up * Sin(turn)) * reach;
    const Vector3 y = (up * Cos(turn) - right * Sin(turn)) * reach;
    const Vector3 center = toView.MultiplyPoint(particle.Position * unitsPerMetre);
    add(std::array<FlatVertex, 4>{{{center - x - y, {0, 0}, color},
                                   {center - x + y, {0, 1}, color},
                                   {center + x + y, {1, 1}, color},
                                   {center + x - y, {1, 0}, color}}});
  }
}

Shared<Texture> ParticleSystem::ShownPicture() const {
  return Picture ? Picture : Local<SoftSpot>().Picture;
}

void ParticleSystem::KeepFromCameras() {
  // Holds for this frame only, so a canvas has to call it in each frame, before the cameras draw.
  m_CanvasFrame = Time::Frame();
}

void ParticleSystem::DrawInCanvas(const Matrix4& toCanvas, std::vector<FlatVertex>& corners) const {
  ForEach(toCanvas, UnitsPerMetreInCanvas, Vector3::Right, Vector3::Up,
          [&](const std::array<FlatVertex, 4>& quad) {
            corners.insert(corners.end(), quad.begin(), quad.end());
          });
}

Bounds ParticleSystem::WorldBounds() const {
  return BoundsInWorld(m_Box, GetObject().LocalToWorld());
}

void ParticleSystem::Draw(DrawList& list) const {
  if (m_CanvasFrame == Time::Frame()) return;
  ForEach(GetObject().LocalToWorld(), 1, list.View().Right, list.View().Up,
          [&](const std::array<FlatVertex, 4>& quad) { list.AddQuad(quad); });
  list.EndQuads(*this, WorldBounds().center, ShownPicture().Get(), IsAdditive);
}

}  // namespace engine
