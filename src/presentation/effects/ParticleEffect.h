#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/ParticleSystem.h"

namespace presentation {

// Options that a template or a user of the effect can set. They are reset to those of the template
// when the effect returns to its pool.
struct ParticleEffectOptions {
  bool IsLoop = false;  // information for the code that has started the effect
  bool IsAttachRotation = false;
  bool IsCheckVisible = false;  // pauses while the first child of the followed object is inactive
  bool FreezePositionX = false;
  bool FreezePositionY = false;
  bool FreezePositionZ = false;
  bool ReturnWhenParentIsInactive = false;
  bool AutoReturn = false;  // returns to the pool when it has no more particles
};

// A pooled copy of a visual effect. It plays its particle systems, follows an object or the bones
// of a body, and returns to its pool when it has ended. A particle system on an object named "__"
// plus the name of a bone follows that bone.
class ParticleEffect : public engine::Component, public ParticleEffectOptions {
 public:
  FIELDS(IsLoop, IsAttachRotation, IsCheckVisible, FreezePositionX, FreezePositionY,
         FreezePositionZ, ReturnWhenParentIsInactive, AutoReturn)

  // Unless it loops, it returns to its pool after its duration.
  void On(bool isLoop = false);
  void Off(engine::ParticleStop stopBehavior = engine::ParticleStop::Clear);
  void SetParticleActive(bool isActive);
  bool IsActive() const { return m_IsActive; }
  bool IsPlaying() const;
  // In seconds: the duration of the root system plus the life of its last particle.
  float GetParticleDuration() const;
  // Sets the speed of all particle systems except the root.
  void SetSpeed(float speed);
  void ClearParticle(bool isWithChildren = true);

  void Attach(engine::Ref<engine::Object> target, const engine::Vector3& offset = {});
  void AttachToBones(engine::Ref<engine::Object> body);
  bool IsFollowing(const engine::Object& target) const {
    return !m_AttachBoneList.empty() && m_AttachBoneList[0].Parent == &target;
  }
  // Stops following, and stays at this position.
  void Detach(const engine::Vector3& position = {});
  void SetPosition(const engine::Vector3& position) { GetObject().SetPosition(position); }
  void SetRotation(const engine::Quaternion& rotation) { GetObject().SetRotation(rotation); }
  void SetLookAt(const engine::Vector3& position) { GetObject().LookAt(position); }
  // Sets the colour of the parts named "Side". It tells skills of friends from those of enemies.
  void SetSideColor(const engine::Color& color);

  void Return(float afterSeconds = 0);
  void ReturnAfterMainDuration() { Return(GetParticleDuration()); }
  // Changes whenever the effect returns to its pool. Compare it before using an effect that may
  // have ended, because the object may be in use elsewhere.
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
  // Resets it for its next use. False if it is already in the pool.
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
