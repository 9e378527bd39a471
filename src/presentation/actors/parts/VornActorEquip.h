#pragma once

#include <map>

#include "framework/actor/ZarnActorEquip.h"
#include "presentation/actors/parts/VornActorRenderingData.h"

namespace presentation {

// The equipment of an actor, with the materials for its rendering modes.
class VornActorEquip : public framework::ZarnActorEquip {
 public:
  void AddToEquipItem(const std::string& attachPart, engine::Ref<engine::Object> parent,
                      engine::Ref<engine::Object> newEquip,
                      engine::Shared<engine::Material> newMaterial) override;
  // The returned object has its normal look again.
  engine::Ref<engine::Object> RemoveToEquipItem(const std::string& attachPart) override;
  void SetMaterial(VornActorRenderingMode mode);

 private:
  std::map<std::string, engine::Ref<VornActorRenderingDataCollection>>
      m_EquipRenderingDataCollectionDict;
};

}  // namespace presentation
