#pragma once

#include <list>

#include "presentation/actors/parts/BodyParts.h"

namespace presentation {

// Hides a weapon of the actor beside it for the time of a skill, or moves it to another socket.
class EquipmentActivation : public engine::Component {
 public:
  void SetActivateEquipment(const battle::EquipmentActivationInfo& info, float skillDuration);
  // Puts everything back at once.
  void Clear();

  void OnDisable() override { Clear(); }

 private:
  struct ActivateEquipment {
    engine::Ref<engine::Object> MainEquip;
    engine::Ref<engine::Object> MainParent;
    engine::Ref<engine::Object> SubEquip;   // Hidden while MainEquip has its socket.
    engine::Ref<engine::Object> SubParent;  // Without one, MainEquip is hidden instead.
    engine::RoutineHandle Routine;
  };
  using Entry = std::list<ActivateEquipment>::iterator;

  engine::Routine DoSetActivateEquipment(Entry entry, float startTime, float duration);
  void Apply(const ActivateEquipment& activation, bool isOn) const;

  std::list<ActivateEquipment> m_ActivateEquipmentList;
};

}  // namespace presentation
