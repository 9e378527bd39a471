#include "hall/features/FriendFeature.h"

#include "engine/reflect/Describe.h"

namespace hall {

REGISTER_CLASS(FriendFeature, "Zarn.Vorn.Hall.FriendFeature");

}  // namespace hall
