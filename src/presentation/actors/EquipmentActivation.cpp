/*
 * Changes an actor's equipment for a limited time and then puts it back. SetActivateEquipment
 * looks up the objects, stores them as a list entry and starts a routine. That routine waits,
 * turns the change on through Apply, waits again, turns it off and erases the entry. Clear takes
 * the same way back early for whatever is still listed.
 */
#include "presentation/actors/EquipmentActivation.h"

#include "battle/actors/VornActorBase.h"
#include "presentation/actors/FollowAI.h"

namespace presentation {

using engine::Object;
using engine::Ref;

void EquipmentActivation::SetActivateEquipment(const battle::EquipmentActivationInfo& info,
                                               float skillDuration) {
  battle::VornActorBase& actor = *GetObject().GetComponent<battle::VornActorBase>();
  ActivateEquipment activation{
      .MainEquip = actor.Equip().GetEquipItem(SocketName(info.MainAttachPath)),
      .MainParent = SocketOf(actor, info.MainAttachPath)};
  if (!activation.MainEquip || !activation.MainParent || !IsActiveAndEnabled()) return;
  if (info.ActivationType == battle::EquipmentActivationType::SwitchTo) {
    activation.SubParent = SocketOf(actor, info.SubAttachPath);
    if (!activation.SubParent) return;
    if (info.IsHideExistEquipment) {
      activation.SubEquip = actor.Equip().GetEquipItem(SocketName(info.SubAttachPath));
    }
  }
  const bool isBySkill =
      info.DurationType == battle::EquipmentActivationDurationType::BySkillDuration;
  // The routine keeps this iterator across its waits. List iterators stay valid while other
  // entries come and go, which those of a vector would not.
  const Entry entry = m_ActivateEquipmentList.insert(m_ActivateEquipmentList.end(), activation);
  entry->Routine = StartRoutine(
      DoSetActivateEquipment(entry, info.StartTime, isBySkill ? skillDuration : info.Duration));
}

engine::Routine EquipmentActivation::DoSetActivateEquipment(Entry entry, float startTime,
                                                            float duration) {
  co_await engine::Seconds(startTime);
  Apply(*entry, true);
  // The duration counts from the switch, not from the call: a start of 0.5 and a duration of 2
  // restore the item after 2.5 seconds.
  co_await engine::Seconds(duration);
  Apply(*entry, false);
  m_ActivateEquipmentList.erase(entry);
}

void EquipmentActivation::Apply(const ActivateEquipment& activation, bool isOn) const {
  const Ref<Object>& model = activation.MainEquip;
  if (!model) return;
  if (!activation.SubParent) return model->SetActive(!isOn);
  if (activation.SubEquip) activation.SubEquip->SetActive(!isOn);
  // An enabled follower would overwrite the socket position in its fixed steps.
  if (const auto follower = model->GetComponent<FollowAI>()) follower->SetEnabled(!isOn);
  const Ref<Object>& parent = isOn ? activation.SubParent : activation.MainParent;
  model->SetParent(parent);
  model->SetLocalRotation({});
  model->SetLocalScale(engine::Vector3::One);
  // The cart is the only equipment that stands beside the actor instead of being attached to it.
  const bool isBeside = parent == GetObject().Parent();
  model->SetLocalPosition(isBeside ? GetObject().LocalPosition() : engine::Vector3::Zero);
}

void EquipmentActivation::Clear() {
  for (ActivateEquipment& activation : m_ActivateEquipmentList) {
    // A routine that ran on would use an iterator that the clear below makes invalid.
    activation.Routine.Stop();
    Apply(activation, false);
  }
  m_ActivateEquipmentList.clear();
}

}  // namespace presentation
