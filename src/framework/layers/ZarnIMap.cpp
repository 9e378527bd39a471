/*
 * Registers the map component and its render settings for reflection.
 */
#include "framework/layers/ZarnIMap.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_RECORD(ZarnRenderSettingConfig);
REGISTER_CLASS(ZarnIMap, "Zarn.Core.Map.ZarnIMap");

}  // namespace framework
