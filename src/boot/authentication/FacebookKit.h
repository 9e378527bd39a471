#pragma once

#include <string>
#include <vector>

#include "boot/OutsideService.h"
#include "engine/core/Callback.h"

namespace boot {

// The social network's sign-in kit, which calls back on the main thread. This one is for builds
// without the kit: every sign-in ends like one that the player has cancelled.
class FacebookKit : public OutsideService<FacebookKit> {
 public:
  struct AccessToken {
    std::string UserId;
    std::string TokenString;
  };

  // The second callback hears whether the game can be seen behind the kit's own screens.
  virtual void Init(engine::Callback<> onInitialized, engine::Callback<bool> onGameShown) {}
  virtual bool IsInitialized() const { return false; }
  virtual void ActivateApp() {}

  virtual bool IsLoggedIn() const { return false; }
  virtual AccessToken CurrentAccessToken() const { return {}; }
  virtual void LogInWithReadPermissions(const std::vector<std::string>& permissions,
                                        engine::Callback<> onDone) {
    onDone();
  }
  virtual void LogOut() {}
  // Answers with an error text, which is empty when all went well.
  virtual void Get(const std::string& path, engine::Callback<const std::string&> onDone) {
    onDone("there is no sign-in kit");
  }
};

}  // namespace boot
