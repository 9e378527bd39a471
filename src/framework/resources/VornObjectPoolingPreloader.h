#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/resources/VornResourcePoolObject.h"

namespace framework {

// Add it to a scene to fill the pools with everything that the scene needs. It reports when that is
// done.
class VornObjectPoolingPreloader : public engine::Component {
 public:
  std::vector<engine::Shared<VornResourcePoolObject>> m_PoolObjectArray;
  bool IsDone = false;
  FIELDS(m_PoolObjectArray)

  void OnStart() override;

 private:
  engine::Routine Preload();
};

}  // namespace framework
