#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/ParticleSystem.h"

namespace presentation {

// A template may set these, and so may each user; they go back to the template's with the return.
struct ParticleEffectOptions {
  bool IsLoop = false;  // Only a note for whoever started the effect.
  bool IsAttachRotation = false;
  bool IsCheckVisible = false;  // pauses while the first child of what it follows is switched off
  bool FreezePositionX = false;
  bool FreezePositionY = false;
  bool FreezePositionZ = false;
  bool ReturnWhenParentIsInactive = false;
  bool AutoReturn = false;  // It returns as soon as no particle is alive.
};

// One pooled copy of a visual effect: plays its particle systems, follows an object or the bones of
// a body, and goes back to the pool when it is over. A system whose object is named "__" and the
// name of a bone follows that bone.
class ParticleEffect : public engine::Component, public ParticleEffectOptions {
 public:
  FIELDS(IsLoop, IsAttachRotation, IsCheckVisible, FreezePositionX, FreezePositionY,
         FreezePositionZ, ReturnWhenParentIsInactive, AutoReturn)

  // Unless it loops, it returns after its duration.
  void On(bool isLoop = false);
  void Off(engine::ParticleStop stopBehavior = engine::ParticleStop::Clear);
  void SetParticleActive(bool isActive);
  bool IsActive() const { return m_IsActive; }
  bool IsPlaying() const;
  // Seconds: one run of the root system and the life of its last particle.
  float GetParticleDuration() const;
  // Sets the speed of all systems but the root.
  void SetSpeed(float speed);
  void ClearParticle(bool isWithChildren = true);

  void Attach(engine::Ref<engine::Object> target, const engine::Vector3& offset = {});
  void AttachToBones(engine::Ref<engine::Object> body);
  // Stays at this place in the world.
  void Detach(const engine::Vector3& position = {});
  void SetPosition(const engine::Vector3& position) { GetObject().SetPosition(position); }
  void SetRotation(const engine::Quaternion& rotation) { GetObject().SetRotation(rotation); }
  void SetLookAt(const engine::Vector3& position) { GetObject().LookAt(position); }
  // Colours the parts named "Side", which tell a friend's skill from an enemy's.
  void SetSideColor(const engine::Color& color);

  void Return(float afterSeconds = 0);
  void ReturnAfterMainDuration() { Return(GetParticleDuration()); }
  // Changes with each return. Whoever keeps an effect that can end by itself compares this before
  // touching it, for by then it may serve somebody else.
  uint32_t Use() const { return m_Use; }

  void OnEnable() override { Take(); }
  void OnLateUpdate() override;

 private:
  friend class ParticleEffectManager;

  struct AttachBone {
    engine::Ref<engine::ParticleSystem> Particle;
    engine::Ref<engine::Object> Parent;
    engine::Vector3 Offset;
    engine::Vector3 DefaultLocalPosition;
    engine::Quaternion DefaultLocalRotation;
    std::string BoneName;
    bool IsOn = false;
  };

  void Prepare();
  void Take();
  // Makes it ready for its next user; false where it is in the pool already.
  bool Retire();
  bool Follow(AttachBone& follower);
  void Show(AttachBone& follower, bool isOn, engine::ParticleStop stopBehavior);

  engine::Ref<engine::ParticleSystem> m_Particle;
  std::vector<engine::Ref<engine::ParticleSystem>> m_Particles;
  std::vector<engine::Ref<engine::Renderer>> m_Solids;  // shapes, meshes and trails
  std::vector<AttachBone> m_AttachBoneList;
  engine::Ref<engine::Object> m_DefaultNode;
  ParticleEffectOptions m_Authored;
  engine::Vector3 m_Scale;
  int m_Layer = 0;
  float m_Speed = 1;
  std::optional<double> m_ReturnTime;
  uint32_t m_Use = 0;
  bool m_IsPooled = false;
  bool m_IsActive = false;
  bool m_IsPrepared = false;
};

}  // namespace presentation
