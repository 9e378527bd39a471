/*
 * Keeps three login records in the preferences: the general authentication data, the guest account
 * and the Facebook account. Save and Load of a class have to name the same key, and the keys must
 * differ between classes, or one record would overwrite another.
 */
#include "boot/authentication/ZarnAuthenticationLocalCache.h"

#include "engine/reflect/Describe.h"

namespace boot {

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

// Changing this key would orphan the records already stored on players' devices, since Load would
// look for them under the new name.
void ZarnAuthenticationLocalCache::Save() {
  SavePref("AUTHENTICATION_ACCOUNT", Data);
}
bool ZarnAuthenticationLocalCache::Load() {
  return LoadPref("AUTHENTICATION_ACCOUNT", Data);
}

void ZarnGuestAccountLocalCache::Save() {
  SavePref("GUEST_ACCOUNT", Data);
}
bool ZarnGuestAccountLocalCache::Load() {
  return LoadPref("GUEST_ACCOUNT", Data);
}

void ZarnFacebookAccountLocalCache::Save() {
  SavePref("FACEBOOK_ACCOUNT", Data);
}
bool ZarnFacebookAccountLocalCache::Load() {
  return LoadPref("FACEBOOK_ACCOUNT", Data);
}

}  // namespace boot
