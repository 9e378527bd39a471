#pragma once

#include <string>

#include "engine/reflect/Enum.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "online/requests/RequestGuard.h"

namespace online {

// As the lobby counts them.
ENUM(SocialService, uint8_t, Facebook = 1, Google);

// Binds the player's account to further ways to sign in, and undoes that.
class AccountLinks : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<> OnChanged;

  AccountLinks();

  static bool IsLinked(SocialService service);
  // When the player may soon want a link, because a service's SDK takes a moment to start.
  void Prepare();
  // Signs the player in with the service first.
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
