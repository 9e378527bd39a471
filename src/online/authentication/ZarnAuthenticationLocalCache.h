#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/Enum.h"
#include "framework/cache/ZarnBaseLocalCache.h"

namespace online {

// These numbers are stored, so never change them.
ENUM(ZarnAuthenticationType, int32_t, None, Guest, Facebook, Trelix, Password, Google, iOS);

// The account that this device uses to sign in.
class ZarnAuthenticationLocalCache
    : public framework::ZarnLocalCacheOf<ZarnAuthenticationLocalCache> {
 public:
  static constexpr const char* Key = "AUTHENTICATION_ACCOUNT";
  struct SerializableData {
    ZarnAuthenticationType LoginType = ZarnAuthenticationType::None;
    bool HasAgreement = false;
    bool IsAlreadyLogin = false;
    std::string SavedId;
    std::string SavedName;
    std::string SavedPassword;
    std::string SavedFbToken;
    std::string SavedGoogleToken;
    std::string SavedAppleToken;
    FIELDS(LoginType, HasAgreement, IsAlreadyLogin, SavedId, SavedName, SavedPassword, SavedFbToken,
           SavedGoogleToken, SavedAppleToken)
  };
  SerializableData Data;

 protected:
  bool IsSecret() const override { return true; }
};

// The guest's id must stay secret, because it is enough to sign in as that guest.
class ZarnGuestAccountLocalCache : public framework::ZarnLocalCacheOf<ZarnGuestAccountLocalCache> {
 public:
  static constexpr const char* Key = "GUEST_ACCOUNT";
  struct SerializableData {
    std::string PlayerGuestID;
    std::string PlayerFirstName;
    std::string PlayerLastName;
    FIELDS(PlayerGuestID, PlayerFirstName, PlayerLastName)
  };
  SerializableData Data;

 protected:
  bool IsSecret() const override { return true; }
};

class ZarnFacebookAccountLocalCache
    : public framework::ZarnLocalCacheOf<ZarnFacebookAccountLocalCache> {
 public:
  static constexpr const char* Key = "FACEBOOK_ACCOUNT";
  struct SerializableData {
    std::string PlayerFacebookID;
    std::string PlayerFacebookToken;
    std::string PlayerUsername;
    std::string PlayerFirstName;
    std::string PlayerLastName;
    FIELDS(PlayerFacebookID, PlayerFacebookToken, PlayerUsername, PlayerFirstName, PlayerLastName)
  };
  SerializableData Data;

 protected:
  bool IsSecret() const override { return true; }
};

}  // namespace online
