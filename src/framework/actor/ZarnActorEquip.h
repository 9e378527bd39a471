#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Material.h"
#include "engine/reflect/OrderedMap.h"

namespace framework {

// The things attached to an actor, by the name of the part. To replace one, remove it first; the
// caller then gets the old object back.
class ZarnActorEquip {
 public:
  virtual ~ZarnActorEquip() = default;

  virtual void AddToEquipItem(const std::string& attachPart, engine::Ref<engine::Object> parent,
                              engine::Ref<engine::Object> newEquip,
                              engine::Shared<engine::Material> newMaterial);
  virtual engine::Ref<engine::Object> RemoveToEquipItem(const std::string& attachPart);
  // Multiplies the present scale.
  void SetScaleToEquipItem(const std::string& attachPart, float rate);
  engine::Ref<engine::Object> GetEquipItem(const std::string& attachPart) const;
  std::vector<engine::Ref<engine::Object>> GetEquipItems() const;

 protected:
  engine::OrderedMap<std::string, engine::Ref<engine::Object>> m_EquipItems;
};

}  // namespace framework
