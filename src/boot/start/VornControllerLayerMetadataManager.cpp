#include "boot/start/VornControllerLayerMetadataManager.h"

#include "boot/overlays/VornLayerBuildVersion.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace boot {

REGISTER_RECORD(EarlyText);
REGISTER_CLASS(VornControllerLayerMetadataManager,
               "Zarn.Vorn.Controller.VornControllerLayerMetadataManager");

engine::Routine VornControllerLayerMetadataManager::Initialize() {
  co_await engine::NextFrame();
}

engine::Routine VornControllerLayerMetadataManager::Shutdown() {
  co_await engine::NextFrame();
}

void VornControllerLayerMetadataManager::SetSwitchAuthenticationLayer() {}

}  // namespace boot
