#pragma once

#include <string>

#include "engine/reflect/Enum.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "online/requests/RequestGuard.h"

namespace online {

// The numbers that the lobby uses.
ENUM(SocialService, uint8_t, Facebook = 1, Google);

// Links the player's account to other ways to sign in, and removes such links.
class AccountLinks : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<> OnChanged;

  AccountLinks();

  static bool IsLinked(SocialService service);
  // Call it before the player links an account, because the SDK of a service needs time to start.
  void Prepare();
  // First lets the player sign in with the service.
  void Link(SocialService service);
  void Unlink(SocialService service);

 private:
  void SendToken(SocialService service, const std::string& token);
  void OnBindSocialAccountResponse(const net::Shared<net::BindSocialAccountResponse>& response);
  void OnUnbindSocialAccountResponse(const net::Shared<net::UnbindSocialAccountResponse>& response);
  void TakeAnswer(const net::EmptyResponse& answer,
                  const net::List<net::Shared<net::UserSocialLink>>& links);

  SocialService m_Binding = SocialService::Facebook;
  RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace online
