/*
 * Runs one pooled effect, made of particle systems, other renderers and followers that tie the
 * systems to a target. Prepare collects the parts once, On starts them, and OnLateUpdate moves the
 * followers and decides whether the effect is over. Return hands the object to
 * ParticleEffectManager, and Retire resets it for its next user. m_Use grows with each retirement,
 * so code that kept the old number can tell that its use has ended.
 */
#include "presentation/effects/ParticleEffect.h"

#include "engine/animation/FindBelow.h"
#include "engine/core/Time.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/reflect/Describe.h"
#include "presentation/effects/EffectShape.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace presentation {

using engine::Object;
using engine::ParticleStop;
using engine::Ref;
using engine::Vector3;

REGISTER_CLASS(ParticleEffect, "Zarn.Vorn.Effect.ParticleEffect");

void ParticleEffect::Prepare() {
  // Several methods call this first. A second run would add the parts twice and take a user's
  // changes for the authored values.
  if (std::exchange(m_IsPrepared, true)) return;
  Object& object = GetObject();
  m_Authored = *this;
  m_Scale = object.LocalScale();
  m_Layer = object.Layer();
  m_Particle = object.GetComponent<engine::ParticleSystem>();
  m_Particles = object.GetComponentsInChildren<engine::ParticleSystem>(true);
  for (const Ref<engine::Renderer>& part : object.GetComponentsInChildren<engine::Renderer>(true)) {
    // Particle systems are renderers too, but they are played and stopped, while solids are
    // enabled and disabled.
    if (!part.As<engine::ParticleSystem>()) m_Solids.push_back(part);
  }
  if (!m_Particle) return;
  // The main system must stay the first entry, because Attach and Detach use index 0 for it.
  m_AttachBoneList.push_back({.Particle = m_Particle});
  for (const Ref<engine::ParticleSystem>& system : m_Particles) {
    const Object& node = system->GetObject();
    // A system named "__Hand" follows the bone "Hand".
    if (!node.Name().starts_with("__")) continue;
    m_AttachBoneList.push_back({.Particle = system,
                                .DefaultLocalPosition = node.LocalPosition(),
                                .DefaultLocalRotation = node.LocalRotation(),
                                .BoneName = node.Name().substr(2)});
  }
}

void ParticleEffect::Take() {
  Prepare();
  m_IsPooled = false;
}

void ParticleEffect::On(bool isLoop) {
  Take();
  // Without a main system there is nothing to play, so the effect goes straight back. Take must
  // come first, because Return ignores a pooled effect.
  if (!m_Particle) return Return();
  for (AttachBone& follower : m_AttachBoneList) Show(follower, true, {});
  m_IsActive = true;
  if (!isLoop) ReturnAfterMainDuration();
}

void ParticleEffect::Off(ParticleStop stopBehavior) {
  Prepare();
  if (!m_Particle) return Return();
  for (AttachBone& follower : m_AttachBoneList) Show(follower, false, stopBehavior);
  m_IsActive = false;
}

void ParticleEffect::Show(AttachBone& follower, bool isOn, ParticleStop stopBehavior) {
  follower.IsOn = isOn;
  if (isOn) {
    follower.Particle->Play();
  } else {
    follower.Particle->Stop(stopBehavior);
  }
  // Solids belong to the main system. A bone follower that is hidden leaves them as they are.
  if (follower.Particle != m_Particle) return;
  for (const Ref<engine::Renderer>& solid : m_Solids) solid->SetEnabled(isOn);
}

void ParticleEffect::SetParticleActive(bool isActive) {
  if (isActive == m_IsActive) return;
  if (isActive) {
    On();
  } else {
    Off();
  }
}

bool ParticleEffect::IsPlaying() const {
  return m_Particle && m_Particle->IsAlive();
}

float ParticleEffect::GetParticleDuration() const {
  // A particle born at the very end still lives its full time: a duration of 2 seconds and a
  // lifetime of 1 give 3.
  return m_Particle ? m_Particle->Duration + m_Particle->LongestLifetime() : 0;
}

void ParticleEffect::SetSpeed(float speed) {
  m_Speed = speed;
  for (const Ref<engine::ParticleSystem>& system : m_Particles) {
    if (system != m_Particle) system->SimulationSpeed = speed;
  }
  for (const Ref<engine::Renderer>& solid : m_Solids) {
    if (const auto shape = solid.As<EffectShape>()) shape->Speed = speed;
  }
}

void ParticleEffect::SetSideColor(const engine::Color& color) {
  for (const Ref<engine::Renderer>& solid : m_Solids) {
    if (solid->GetObject().Name() != "Side") continue;
    if (const auto shape = solid.As<EffectShape>()) shape->Tint = color;
    if (const auto trail = solid.As<engine::TrailRenderer>()) {
      // Keeps the alpha of both ends, so the trail fades as before.
      trail->StartColor = color.WithAlpha(trail->StartColor.a);
      trail->EndColor = color.WithAlpha(trail->EndColor.a);
    }
  }
}

void ParticleEffect::ClearParticle(bool isWithChildren) {
  if (m_Particle) m_Particle->Clear(isWithChildren);
  if (!isWithChildren) return;
  for (const Ref<engine::Renderer>& solid : m_Solids) {
    // Trails are not particle systems and need their own call. Otherwise a moved effect would draw
    // a streak from its old place.
    if (const auto trail = solid.As<engine::TrailRenderer>()) trail->Clear();
  }
}

void ParticleEffect::Attach(Ref<Object> target, const Vector3& offset) {
  // The list is empty before Prepare, and stays so for an effect without a main system.
  if (m_AttachBoneList.empty()) return;
  m_DefaultNode = target;
  m_AttachBoneList[0].Parent = target;
  m_AttachBoneList[0].Offset = offset;
  // Moves the effect right away instead of at the next late update.
  Follow(m_AttachBoneList[0]);
}

void ParticleEffect::AttachToBones(Ref<Object> body) {
  Attach(body);
  for (AttachBone& follower : m_AttachBoneList) {
    // The main system has no bone name and keeps the body itself as its parent, as set by Attach.
    if (follower.BoneName.empty() || !body) continue;
    follower.Parent = engine::FindBelow(*body, follower.BoneName);
    Follow(follower);
  }
}

void ParticleEffect::Detach(const Vector3& position) {
  if (m_AttachBoneList.empty()) return;
  // Without a parent, Follow no longer moves the main system. If ReturnWhenParentIsInactive is set
  // and no other follower has a target, the effect ends at the next late update.
  m_AttachBoneList[0].Parent = nullptr;
  SetPosition(position);
}

// Moves the follower to its target. Returns false if the target is gone or inactive.
bool ParticleEffect::Follow(AttachBone& follower) {
  const Object* parent = follower.Parent.Get();
  if (parent == nullptr || !parent->IsActiveInScene()) return false;
  Object& node = follower.Particle->GetObject();
  if (IsCheckVisible) {
    // The first child of the target decides whether it counts as visible. A target without
    // children is visible as long as it is active.
    const bool isVisible = parent->ChildCount() == 0 || parent->Children()[0]->IsActive();
    // Acts on a change only, since playing or clearing the system in every frame would disturb it.
    if (isVisible != follower.IsOn) Show(follower, isVisible, ParticleStop::Clear);
  } else if (!node.IsActive()) {
    node.SetActive(true);
  }

  // The offset is added along the world's axes and does not turn with the parent.
  Vector3 position = parent->ToWorld(follower.DefaultLocalPosition) + follower.Offset;
  // Frozen axes take the value of the object given to Attach. With FreezePositionY, a follower of
  // a hand at height 1.5 stays at height 0 if the body stands there.
  const Vector3 anchor = m_DefaultNode ? m_DefaultNode->Position() : Vector3::Zero;
  if (FreezePositionX) position.x = anchor.x;
  if (FreezePositionY) position.y = anchor.y;
  if (FreezePositionZ) position.z = anchor.z;
  node.SetPosition(position);
  if (IsAttachRotation) node.SetRotation(parent->Rotation() * follower.DefaultLocalRotation);
  return true;
}

void ParticleEffect::OnLateUpdate() {
  bool hasTarget = false;
  // The operator does not short-circuit, so each follower is moved even after one has found its
  // target.
  for (AttachBone& follower : m_AttachBoneList) hasTarget |= Follow(follower);
  const bool isOver = m_ReturnTime && engine::Time::Now() >= *m_ReturnTime;
  if (isOver || (AutoReturn && !IsPlaying()) || (ReturnWhenParentIsInactive && !hasTarget))
    Return();
}

void ParticleEffect::Return(float afterSeconds) {
  if (m_IsPooled) return;
  if (afterSeconds > 0) {
    const double time = engine::Time::Now() + afterSeconds;
    // The earliest request wins. At time 10, a return after 3 seconds sets 13, and a request at
    // time 11 for 5 more seconds does not move it to 16.
    m_ReturnTime = std::min(m_ReturnTime.value_or(time), time);
    return;
  }
  ParticleEffectManager::Return(Ref(&GetObject()));
}

bool ParticleEffect::Retire() {
  Prepare();
  // A second call for the same use changes nothing and returns false, so m_Use is raised once per
  // use.
  if (std::exchange(m_IsPooled, true)) return false;
  ++m_Use;
  m_ReturnTime.reset();
  m_IsActive = false;
  for (AttachBone& follower : m_AttachBoneList) {
    // Clears the particles as well, so none of them turn up in the next use.
    Show(follower, false, ParticleStop::Clear);
    follower.Parent = nullptr;
    follower.Particle->GetObject().SetLocalPosition(follower.DefaultLocalPosition);
    follower.Particle->GetObject().SetLocalRotation(follower.DefaultLocalRotation);
  }
  // The object goes back to the pool, and its next user must find all parts visible.
  GetObject().SetActive(false);
  for (const Ref<engine::Renderer>& solid : m_Solids) solid->SetEnabled(true);

  // Overwrites the options that the last user changed, such as IsAttachRotation or the frozen
  // axes, with those kept by Prepare.
  static_cast<ParticleEffectOptions&>(*this) = m_Authored;
  if (m_Speed != 1) SetSpeed(1);
  GetObject().SetLocalScale(m_Scale);
  if (GetObject().Layer() != m_Layer) GetObject().SetLayer(m_Layer, true);
  return true;
}

}  // namespace presentation
