/*
 * Implements what actors have in common, mostly by passing calls on to the object, the shape and
 * the equipment. The shape, the equipment and the bone cache start out empty. Shape and Equip
 * throw until a derived class has filled them, while the bone lookup returns null.
 */
#include "framework/actor/ZarnBaseActor.h"

#include <stdexcept>

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/reflect/Describe.h"

namespace framework {

using engine::Object;
using engine::Ref;
using engine::Shared;

REGISTER_CLASS(ZarnBaseActor, "Zarn.Core.Actor.ZarnBaseActor");

namespace {

// The greatest distance from the actor at which a walkable point still counts as ground below it.
constexpr float GroundReach = 3;

}  // namespace

void ZarnBaseActor::SetActive(bool isActive) {
  Ref<engine::NavAgent> agent = GetObject().GetComponent<engine::NavAgent>();
  // This step can only switch an agent off. One that is already disabled stays so, even on
  // walkable ground.
  if (isActive && agent && agent->IsEnabled()) {
    // The agent is settled before the object becomes active, so it does not start up away from
    // walkable ground.
    agent->SetEnabled(
        engine::Navigation::NearestPoint(GetObject().Position(), GroundReach).has_value());
  }
  GetObject().SetActive(isActive);
}

void ZarnBaseActor::SetParent(Ref<Object> parent) {
  GetObject().SetParent(parent);
  GetObject().SetLocalRotation({});
  GetObject().SetLocalPosition(engine::Vector3::Zero);
}

void ZarnBaseActor::SetLayer(int layer, bool includeChildren) {
  GetObject().SetLayer(layer, includeChildren);
}

void ZarnBaseActor::SetTag(const std::string& tagName) {
  GetObject().SetTag(tagName);
}

void ZarnBaseActor::SetActorQuality() {
  throw std::logic_error("this kind of actor has no quality to set");
}

void ZarnBaseActor::SetUpActorControl(Shared<engine::AnimatorController> animRuntime) {
  // The search includes hidden children. It has to come first, because SetActorToAnimatorCtrl does
  // nothing without an animator.
  m_Animator = GetObject().GetComponentInChildren<engine::Animator>(true);
  SetActorToAnimatorCtrl(animRuntime);
  if (m_Animator) m_Animator->SetEnabled(true);
  m_AudioSource = GetObject().GetComponent<engine::AudioSource>();
}

void ZarnBaseActor::SetActorToAnimatorCtrl(Shared<engine::AnimatorController> controller) {
  if (m_Animator && controller) m_Animator->SetController(controller);
}

engine::Vector3 ZarnBaseActor::GetCenter() const {
  engine::Vector3 center = GetObject().Position();
  // Adds half the height of the capsule's center: an actor at y = 2 with a capsule center at y = 1
  // gives 2.5. The object must have a capsule collider.
  center.y += 0.5f * GetObject().GetComponent<engine::CapsuleCollider>()->Center().y;
  return center;
}

ZarnActorShape& ZarnBaseActor::Shape() const {
  if (!m_ActorShape) engine::ThrowNone(typeid(ZarnActorShape));
  return *m_ActorShape;
}

ZarnActorEquip& ZarnBaseActor::Equip() const {
  if (!m_ActorEquip) engine::ThrowNone(typeid(ZarnActorEquip));
  return *m_ActorEquip;
}

void ZarnBaseActor::SetEquipItemToScaleRate(std::vector<float> scaleRate) {
  m_EquipItemScaleRate = std::move(scaleRate);
}

void ZarnBaseActor::SetScaleToEquipItem(const std::string& attachPart, int index) {
  // The index is checked before Equip() is called, so a bad index returns quietly even if the
  // actor has no equipment.
  if (index < 0 || std::size_t(index) >= m_EquipItemScaleRate.size()) return;
  Equip().SetScaleToEquipItem(attachPart, m_EquipItemScaleRate[std::size_t(index)]);
}

void ZarnBaseActor::RemoveEquipItemByItemId(int32_t) {
  throw std::logic_error("this kind of actor does not know its items by id");
}

Ref<Object> ZarnBaseActor::GetCacheAttachTransform(std::string_view attachPart) const {
  return m_ActorCacheBone ? m_ActorCacheBone->GetCacheAttachTransform(attachPart) : nullptr;
}

}  // namespace framework
