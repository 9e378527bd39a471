#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Object.h"
#include "framework/actor/ZarnActorCacheBone.h"
#include "framework/actor/ZarnActorEquip.h"
#include "framework/actor/ZarnActorShape.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/actor/ZarnIActorControl.h"

namespace framework {

// Base of everything that lives in a match or in the hall: its identity and position, and access to
// its body and equipment. Derived classes create those parts.
class ZarnBaseActor : public engine::Component {
 public:
  ZarnCharacterType CharacterType = ZarnCharacterType::Self;

  virtual int32_t UID() const { return m_Uid; }
  virtual void SetUID(int32_t uid) { m_Uid = uid; }
  virtual int32_t ActorID() const { return m_ActorId; }  // id of its table row
  virtual void SetActorID(int32_t id) { m_ActorId = id; }
  virtual int32_t ActorType() const { return m_ActorType; }  // 1: player's character
  virtual void SetActorType(int32_t type) { m_ActorType = type; }

  // If an actor is shown away from walkable ground, its agent is disabled.
  virtual void SetActive(bool isActive);
  // Moves the actor to the position and rotation of the parent.
  virtual void SetParent(engine::Ref<engine::Object> parent);
  virtual void SetLayer(int layer, bool includeChildren);
  virtual void SetTag(const std::string& tagName);
  template <class T>
  engine::Ref<T> GetActorScript() const {
    return GetObject().GetComponent<T>();
  }
  // Only for subclasses that offer it.
  virtual void SetActorQuality();

  // Uses the animator and the audio source of the object.
  virtual void SetUpActorControl(engine::Shared<engine::AnimatorController> animRuntime);
  virtual void SetActorToAnimatorCtrl(engine::Shared<engine::AnimatorController> controller);
  virtual void SetAnimatorControl(std::shared_ptr<ZarnIActorControl> actorControl) {
    m_IActorControl = std::move(actorControl);
  }
  engine::Ref<engine::Animator> Animator() const { return m_Animator; }
  void SetAnimator(engine::Ref<engine::Animator> animator) { m_Animator = animator; }

  // The point that others aim at and where effects appear.
  engine::Vector3 GetCenter() const;
  ZarnActorShape& Shape() const;
  ZarnActorEquip& Equip() const;
  void SetEquipItemToScaleRate(std::vector<float> scaleRate);
  // Uses the scale at this index. Without one, the item keeps its size.
  void SetScaleToEquipItem(const std::string& attachPart, int index);
  // Only for subclasses that offer it.
  virtual void RemoveEquipItemByItemId(int32_t itemId);
  engine::Ref<engine::Object> GetCacheAttachTransform(std::string_view attachPart) const;

 protected:
  int32_t m_Uid = 0;
  int32_t m_ActorId = 0;
  int32_t m_ActorType = 0;
  std::vector<float> m_EquipItemScaleRate;
  engine::Ref<ZarnActorCacheBone> m_ActorCacheBone;
  std::unique_ptr<ZarnActorShape> m_ActorShape;
  std::unique_ptr<ZarnActorEquip> m_ActorEquip;
  std::shared_ptr<ZarnIActorControl> m_IActorControl;
  engine::Ref<engine::Animator> m_Animator;
  engine::Ref<engine::AudioSource> m_AudioSource;
  bool m_Init = false;
};

}  // namespace framework
