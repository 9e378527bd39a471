#include "framework/resources/ZarnPatcherConfig.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(ZarnPatcherConfig, "Zarn.Core.Patcher.ZarnPatcherConfig");

}  // namespace framework
