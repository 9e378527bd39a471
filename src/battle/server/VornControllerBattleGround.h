#pragma once

#include <memory>

#include "framework/layers/ZarnBaseLayer.h"

namespace framework {
class VornObjectPoolingPreloader;
}
namespace battle {
class VornPlayzoneSystemServer;
}

namespace battle::server {

class ServerMatch;

// The layer of the headless battle server. It loads what a match needs and runs one ServerMatch.
// The process ends with the match.
class VornControllerBattleGround : public framework::ZarnBaseLayer {
 public:
  engine::Ref<framework::VornObjectPoolingPreloader> m_ObjectPoolPreloader;
  engine::Ref<VornPlayzoneSystemServer> PlayZoneSystem;
  FIELDS(BASE(ZarnBaseLayer), m_ObjectPoolPreloader, PlayZoneSystem)

  VornControllerBattleGround();
  ~VornControllerBattleGround() override;

  // None until the layer has started up.
  engine::Ref<ServerMatch> Match() const;

  engine::Routine Initialize() override;
  void OnLateUpdate() override;
  void OnDestroy() override;

 private:
  std::unique_ptr<ServerMatch> m_Match;
};

}  // namespace battle::server
