/*
 * Links the account to Facebook or Google and removes such links. Link first signs in with the
 * service's SDK and then sends its token to the lobby, while Unlink signs out and asks the lobby
 * directly. Both answers end in TakeAnswer, which stores the new links in the user cache and
 * raises OnChanged, or raises OnError. IsLinked reads that same cache.
 */
#include "online/authentication/AccountLinks.h"

#include "data/cache/VornUserCache.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"
#include "online/requests/Requests.h"

namespace online {
namespace {

using Ids = net::Authentication::MessageId;
using Service = SocialService;

VornAuthenticationManager& Accounts() {
  return VornAuthenticationManager::I();
}

void SignOut(Service service) {
  service == Service::Facebook ? Accounts().FacebookLogout() : Accounts().GoogleSignOut();
}

// A login that the account no longer knows must not be tried at the next start.
void ForgetLostLogin() {
  const auto account = framework::ZarnCacheSystem::GetCacheLocal<ZarnAuthenticationLocalCache>();
  const ZarnAuthenticationType login = account->Data.LoginType;
  const bool isFacebook = login == ZarnAuthenticationType::Facebook;
  // Other login types do not depend on a social link, so they are kept.
  if (!isFacebook && login != ZarnAuthenticationType::Google) return;
  if (AccountLinks::IsLinked(isFacebook ? Service::Facebook : Service::Google)) return;
  account->SetDefault();
  account->Save();
}

}  // namespace

AccountLinks::AccountLinks() {
  const auto lobby = ManagerOf<net::Authentication::Manager>();
  // Without a lobby manager no handlers are registered, and this object receives no answers.
  if (!lobby) return;
  lobby->SetCallBack(Ids::BindSocialAccountResponse, this,
                     &AccountLinks::OnBindSocialAccountResponse);
  lobby->SetCallBack(Ids::UnbindSocialAccountResponse, this,
                     &AccountLinks::OnUnbindSocialAccountResponse);
}

bool AccountLinks::IsLinked(Service service) {
  return net::UserSocialLink::IsLinkedTo(data::UserCache()->SocialLink, uint8_t(service));
}

void AccountLinks::Prepare() {
  Accounts().FacebookInitialize();
}

void AccountLinks::Link(Service service) {
  if (service == Service::Google) {
    // The sign-in may end after this object is gone, so the callback holds a Ref and tests it
    // before use. A failed or cancelled sign-in ends here without an event.
    return Accounts().GoogleLogin(
        [self = engine::Ref(this)](bool isSignedIn, const auto&, const std::string& idToken) {
          if (self && isSignedIn) self->SendToken(Service::Google, idToken);
        });
  }
  Accounts().FacebookLogin([self = engine::Ref(this)](LoginResultType result,
                                                      const std::string& error,
                                                      const std::string& token, const auto&...) {
    if (!self) return;
    // A cancelled login matches neither case, so the player sees no error for it.
    if (result == LoginResultType::Error) self->OnError(error);
    if (result == LoginResultType::Success) self->SendToken(Service::Facebook, token);
  });
}

void AccountLinks::Unlink(Service service) {
  // The SDK session ends at once, without waiting for the lobby's answer.
  SignOut(service);
  net::UnbindSocialAccountRequest request;
  request.SocialType = uint8_t(service);
  m_Guard.Begin(Ids::UnbindSocialAccountRequest);
  ManagerOf<net::Authentication::Manager>()->SendData(Ids::UnbindSocialAccountRequest, request,
                                                      net::LobbyChannel);
}

void AccountLinks::SendToken(Service service, const std::string& token) {
  // Remembered for the answer's handler, which signs out of this service if the lobby refuses.
  // There is room for one service, so a second bind replaces the first.
  m_Binding = service;
  net::BindSocialAccountRequest request;
  request.SocialType = uint8_t(service);
  request.Token = token;
  m_Guard.Begin(Ids::BindSocialAccountRequest);
  ManagerOf<net::Authentication::Manager>()->SendData(Ids::BindSocialAccountRequest, request,
                                                      net::LobbyChannel);
}

void AccountLinks::OnBindSocialAccountResponse(
    const net::Shared<net::BindSocialAccountResponse>& response) {
  m_Guard.End(Ids::BindSocialAccountRequest);
  // The sign-in succeeded but the link did not, so the SDK must not stay signed in to an account
  // that is not linked.
  if (!response->Success) SignOut(m_Binding);
  TakeAnswer(*response, response->SocialLink);
}

void AccountLinks::OnUnbindSocialAccountResponse(
    const net::Shared<net::UnbindSocialAccountResponse>& response) {
  m_Guard.End(Ids::UnbindSocialAccountRequest);
  TakeAnswer(*response, response->SocialLink);
  // This must come after TakeAnswer, because it looks up the links in the cache that TakeAnswer
  // updates.
  if (response->Success) ForgetLostLogin();
}

void AccountLinks::TakeAnswer(const net::EmptyResponse& answer,
                              const net::List<net::Shared<net::UserSocialLink>>& links) {
  if (!answer.Success) return OnError(ErrorTextOf(answer));
  if (links.IsNoneOrEmpty()) return;
  data::UserCache()->SocialLink = links;
  OnChanged();
}

}  // namespace online
