#pragma once

#include <map>

#include "framework/actor/ZarnActorEquip.h"
#include "presentation/actors/parts/VornActorRenderingData.h"

namespace presentation {

// What an actor carries, with the looks that the templates of these things bring.
class VornActorEquip : public framework::ZarnActorEquip {
 public:
  void AddToEquipItem(const std::string& attachPart, engine::Ref<engine::Object> parent,
                      engine::Ref<engine::Object> newEquip,
                      engine::Shared<engine::Material> newMaterial) override;
  // What is handed out has its normal look again.
  engine::Ref<engine::Object> RemoveToEquipItem(const std::string& attachPart) override;
  void SetMaterial(VornActorRenderingMode mode);

 private:
  std::map<std::string, engine::Ref<VornActorRenderingDataCollection>>
      m_EquipRenderingDataCollectionDict;
};

}  // namespace presentation
