#include "online/authentication/ZarnAuthenticationLocalCache.h"

#include "engine/reflect/Describe.h"

namespace online {

REGISTER_CLASS(ZarnAuthenticationLocalCache::SerializableData,
               "Zarn.Core.Authentication.AuthenticationData");
REGISTER_CLASS(ZarnAuthenticationLocalCache,
               "Zarn.Core.Authentication.ZarnAuthenticationLocalCache");
REGISTER_CLASS(ZarnGuestAccountLocalCache::SerializableData,
               "Zarn.Core.Authentication.GuestAccountData");
REGISTER_CLASS(ZarnGuestAccountLocalCache, "Zarn.Core.Authentication.ZarnGuestAccountLocalCache");
REGISTER_CLASS(ZarnFacebookAccountLocalCache::SerializableData,
               "Zarn.Core.Authentication.FacebookAccountData");
REGISTER_CLASS(ZarnFacebookAccountLocalCache,
               "Zarn.Core.Authentication.ZarnFacebookAccountLocalCache");

}  // namespace online
