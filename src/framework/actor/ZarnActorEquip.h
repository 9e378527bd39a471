#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Material.h"
#include "engine/reflect/OrderedMap.h"

namespace framework {

// What an actor carries, by the name of the part where it hangs. An occupied part is never
// replaced: whoever wants it free removes what is there, and gets it back.
class ZarnActorEquip {
 public:
  virtual ~ZarnActorEquip() = default;

  virtual void AddToEquipItem(const std::string& attachPart, engine::Ref<engine::Object> parent,
                              engine::Ref<engine::Object> newEquip,
                              engine::Shared<engine::Material> newMaterial);
  virtual engine::Ref<engine::Object> RemoveToEquipItem(const std::string& attachPart);
  // Times what it is now.
  void SetScaleToEquipItem(const std::string& attachPart, float rate);
  engine::Ref<engine::Object> GetEquipItem(const std::string& attachPart) const;
  std::vector<engine::Ref<engine::Object>> GetEquipItems() const;

 protected:
  engine::OrderedMap<std::string, engine::Ref<engine::Object>> m_EquipItems;
};

}  // namespace framework
