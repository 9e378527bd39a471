#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "online/OutsideService.h"

namespace online {

// Wraps the SDK for the phone's own account, which calls back on the main thread. This base class
// is the fallback for builds without the SDK: every sign-in ends as if cancelled.
class PlatformAccountKit : public OutsideService<PlatformAccountKit> {
 public:
  enum class Outcome { Completed, Cancelled, Failed };
  struct Result {
    Outcome How = Outcome::Cancelled;
    std::string DisplayName;
    std::string IdToken;
    std::string Error;  // This text is for logs, not for players.
  };

  // Asks for the e-mail address and for a token that the client id's servers can check.
  virtual void SignIn(const std::string& webClientId, engine::Callback<const Result&> onDone) {
    onDone({});
  }
  virtual void SignOut() {}
};

}  // namespace online
