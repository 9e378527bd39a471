#include "framework/resources/VornObjectPoolingPreloader.h"

#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace framework {

REGISTER_CLASS(VornObjectPoolingPreloader, "Zarn.Vorn.Resource.VornObjectPoolingPreloader");

void VornObjectPoolingPreloader::OnStart() {
  StartRoutine(Preload());
}

engine::Routine VornObjectPoolingPreloader::Preload() {
  std::vector<engine::RoutineHandle> loads;
  for (const auto& pools : m_PoolObjectArray) {
    loads.push_back(StartRoutine(VornObjectPoolingManager::LoadResourceObjectPool(pools)));
  }
  for (const engine::RoutineHandle& load : loads) co_await load;
  IsDone = true;
}

}  // namespace framework
