#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "online/OutsideService.h"

namespace online {

// Wraps the social network's sign-in SDK, which calls back on the main thread. This base class is
// the fallback for builds without the SDK: every sign-in ends as if cancelled.
class FacebookKit : public OutsideService<FacebookKit> {
 public:
  struct AccessToken {
    std::string UserId;
    std::string TokenString;
  };
  // Without a token, the player has cancelled or there is an error.
  struct LoginResult {
    AccessToken Token;
    bool IsCancelled = false;
    std::string Error;
  };
  struct Answer {
    std::string Error;  // empty when all went well
    std::map<std::string, std::string> Values;
  };

  // The second callback is told whether the game is visible behind the SDK's own screens.
  virtual void Init(engine::Callback<> onInitialized, engine::Callback<bool> onGameShown) {}
  virtual bool IsInitialized() const { return false; }
  virtual void ActivateApp() {}
  // The SDK is deactivated while no sign-in is possible, and reactivated before its next use.
  virtual void SetActive(bool isActive) {}

  virtual bool IsLoggedIn() const { return false; }
  virtual void LogInWithReadPermissions(const std::vector<std::string>& permissions,
                                        engine::Callback<const LoginResult&> onDone) {
    onDone({.IsCancelled = true});
  }
  virtual void LogOut() {}
  virtual void Get(const std::string& path, engine::Callback<const Answer&> onDone) {
    onDone({.Error = "there is no sign-in kit"});
  }
};

}  // namespace online
