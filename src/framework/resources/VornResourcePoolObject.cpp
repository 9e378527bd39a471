#include "framework/resources/VornResourcePoolObject.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_RECORD(Pool);
REGISTER_RECORD(ResourcePool);
REGISTER_CLASS(VornResourcePoolObject, "Zarn.Vorn.Resource.VornResourcePoolObject");

}  // namespace framework
