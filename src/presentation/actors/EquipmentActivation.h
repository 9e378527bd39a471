#pragma once

#include <list>

#include "presentation/actors/parts/BodyParts.h"

namespace presentation {

// Hides a weapon of the actor on the same object during a skill, or moves it to another socket.
class EquipmentActivation : public engine::Component {
 public:
  void SetActivateEquipment(const battle::EquipmentActivationInfo& info, float skillDuration);
  // Restores everything at once.
  void Clear();

  void OnDisable() override { Clear(); }

 private:
  struct ActivateEquipment {
    engine::Ref<engine::Object> MainEquip;
    engine::Ref<engine::Object> MainParent;
    engine::Ref<engine::Object> SubEquip;   // hidden while MainEquip is in its socket
    engine::Ref<engine::Object> SubParent;  // if it is none, MainEquip is hidden instead
    engine::RoutineHandle Routine;
  };
  using Entry = std::list<ActivateEquipment>::iterator;

  engine::Routine DoSetActivateEquipment(Entry entry, float startTime, float duration);
  void Apply(const ActivateEquipment& activation, bool isOn) const;

  std::list<ActivateEquipment> m_ActivateEquipmentList;
};

}  // namespace presentation
