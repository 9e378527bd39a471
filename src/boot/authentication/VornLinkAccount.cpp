/*
 * Lets the player link a Facebook or Google account to the game account, or unlink it. To link, a
 * press starts the service's own login, whose token goes to the lobby. To unlink, the service is
 * signed out and the lobby is asked to drop the link. A good answer brings the new list of links,
 * which goes into the user cache, and both rows are drawn again from there. From sending until the
 * answer or the time-out, both buttons are locked.
 */
#include "boot/authentication/VornLinkAccount.h"

#include "boot/authentication/VornAuthenticationManager.h"
#include "boot/authentication/ZarnAuthenticationLocalCache.h"
#include "boot/config/GameConfigModel.h"
#include "boot/localize/ErrorMessageSystem.h"
#include "boot/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/cache/VornUserCache.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

using net::Authentication::MessageId;

REGISTER_CLASS(VornLinkAccount, "Zarn.Vorn.Authentication.VornLinkAccount");

namespace {

// As the lobby counts them.
constexpr uint8_t Facebook = 1;
constexpr uint8_t Google = 2;

constexpr double AnswerSeconds = 10;

// Returns null when there is no network client, so callers must test the result before they use
// it.
engine::Ref<net::Authentication::Manager> Lobby() {
  const auto client = engine::FindFirst<net::ZarnUdpRakNetClientModule>();
  return client ? client->GetManager<net::Authentication::Manager>() : nullptr;
}

// Any value other than Facebook is taken as Google, so pass one of the two constants.
void SignOut(uint8_t socialType) {
  VornAuthenticationManager& accounts = VornAuthenticationManager::I();
  socialType == Facebook ? accounts.FacebookLogout() : accounts.GoogleSignOut();
}

void ShowError(const std::string& message) {
  ui::VornLayerErrorPanel::Tell(LocalizeSystem::Get("ERROR"), message);
}

}  // namespace

// Without a lobby the callbacks are left out, but the rows are still drawn from the cached links.
void VornLinkAccount::OnEnable() {
  VornAuthenticationManager::I().FacebookInitialize();
  if (const auto lobby = Lobby()) {
    lobby->SetCallBack(MessageId::BindSocialAccountResponse, this,
                       &VornLinkAccount::OnBindSocialAccountResponse);
    lobby->SetCallBack(MessageId::UnbindSocialAccountResponse, this,
                       &VornLinkAccount::OnUnbindSocialAccountResponse);
  }
  UpdateBindButtonUI();
}

void VornLinkAccount::OnUpdate() {
  // Zero means that no request is waiting. A request sent at second 100 sets 110, and the first
  // update at or after 110 unlocks the buttons and reports the time-out. The callbacks stay set,
  // so a later answer is still taken.
  if (m_WaitsUntil == 0 || engine::Time::UnscaledNow() < m_WaitsUntil) return;
  SetWaiting(false);
  ShowError(LocalizeSystem::Get("OPERATION_TIME_OUT"));
}

void VornLinkAccount::UpdateBindButtonUI() {
  const GameConfigModel& config = GameConfigModel::I();
  UpdateRow(Facebook, config.IsFacebookLoginEnabled, *m_FacebookButton, *m_FacebookLinkText,
            *m_FacebookTick);
  UpdateRow(Google, config.IsGoogleLoginEnabled, *m_GoogleButton, *m_GoogleLinkText, *m_GoogleTick);
}

void VornLinkAccount::UpdateRow(uint8_t socialType, bool isOffered, engine::Button& button,
                                engine::Label& state, engine::Object& tick) {
  // A service that is not offered counts as not linked, whatever the cache says. Its button then
  // answers with UPDATE_SOON.
  const bool isLinked =
      isOffered && net::UserSocialLink::IsLinkedTo(net::UserCache()->SocialLink, socialType);
  state.Text = LocalizeSystem::Get(isLinked ? "CONNECTED" : "NOT_CONNECTED");
  button.SetCaption(LocalizeSystem::Get(isLinked ? "DISCONNECT" : "CONNECT"));
  tick.SetActive(isLinked);
  // The handler below captures isOffered and isLinked by value. Without this removal, a press
  // after a redraw would also run the old handler with its outdated state.
  button.OnClick.RemoveAll(this);
  button.OnClick.Add(this, [=, this] {
    if (!isOffered) return ShowError(LocalizeSystem::Get("UPDATE_SOON"));
    if (isLinked) return UnbindAccount(socialType);
    socialType == Facebook ? FacebookBind() : GoogleBind();
  });
}

void VornLinkAccount::FacebookBind() {
  VornAuthenticationManager::I().FacebookLogin(
      [self = engine::Ref(this)](LoginResultType result, const std::string& error,
                                 const std::string& token, const auto&...) {
        // The login may end after this screen is gone. A result other than Error or Success, such
        // as a cancelled login, changes nothing.
        if (!self) return;
        if (result == LoginResultType::Error) ShowError(error);
        if (result == LoginResultType::Success) self->LinkAccount(Facebook, token);
      });
}

void VornLinkAccount::GoogleBind() {
  VornAuthenticationManager::I().GoogleLogin(
      [self = engine::Ref(this)](bool isSignedIn, const auto&, const std::string& idToken) {
        if (self && isSignedIn) self->LinkAccount(Google, idToken);
      });
}

void VornLinkAccount::LinkAccount(uint8_t socialType, const std::string& token) {
  const auto lobby = Lobby();
  if (!lobby) return;
  // Kept for the answer: if the lobby refuses the link, OnBindSocialAccountResponse needs to know
  // which service to sign out.
  m_BindingSocialType = socialType;
  net::BindSocialAccountRequest request;
  request.SocialType = socialType;
  request.Token = token;
  SetWaiting(true);
  lobby->SendData(MessageId::BindSocialAccountRequest, request, net::LobbyChannel);
}

void VornLinkAccount::UnbindAccount(uint8_t socialType) {
  const auto lobby = Lobby();
  // This test comes before SignOut, so without a lobby the player stays signed in to the service.
  if (!lobby) return;
  SignOut(socialType);
  net::UnbindSocialAccountRequest request;
  request.SocialType = socialType;
  SetWaiting(true);
  lobby->SendData(MessageId::UnbindSocialAccountRequest, request, net::LobbyChannel);
}

void VornLinkAccount::OnBindSocialAccountResponse(
    const net::Shared<net::BindSocialAccountResponse>& response) {
  // Undoes the login, so that the device does not stay signed in to an account that was not
  // linked.
  if (!response->Success) SignOut(m_BindingSocialType);
  TakeAnswer(*response, response->SocialLink);
}

void VornLinkAccount::OnUnbindSocialAccountResponse(
    const net::Shared<net::UnbindSocialAccountResponse>& response) {
  // Must come first, because it stores the new links that CheckAuthenticationType reads.
  TakeAnswer(*response, response->SocialLink);
  if (response->Success) CheckAuthenticationType();
}

void VornLinkAccount::TakeAnswer(const net::EmptyResponse& answer,
                                 const net::List<net::Shared<net::UserSocialLink>>& links) {
  // Unlocks the buttons before the answer is judged, so that a refusal frees them too.
  SetWaiting(false);
  if (!answer.Success) return ShowError(ErrorMessageSystem::I().Get(answer.Status()));
  if (!links || links.Count() == 0) return;
  net::UserCache()->SocialLink = links;
  UpdateBindButtonUI();
}

// A login that the account no longer knows must not be tried at the next start.
void VornLinkAccount::CheckAuthenticationType() {
  const auto account = framework::ZarnCacheSystem::GetCacheLocal<ZarnAuthenticationLocalCache>();
  const ZarnAuthenticationType type = account->Data.LoginType;
  // Other kinds of login do not depend on a link. If the saved type is Google and the links still
  // name Google, the record stays; if they name just Facebook, it is reset and saved.
  if (type != ZarnAuthenticationType::Facebook && type != ZarnAuthenticationType::Google) return;
  const uint8_t socialType = type == ZarnAuthenticationType::Facebook ? Facebook : Google;
  if (net::UserSocialLink::IsLinkedTo(net::UserCache()->SocialLink, socialType)) return;
  account->SetDefault();
  account->Save();
}

void VornLinkAccount::SetWaiting(bool isWaiting) {
  // The unscaled clock keeps the limit running even while the game's time scale is 0.
  m_WaitsUntil = isWaiting ? engine::Time::UnscaledNow() + AnswerSeconds : 0;
  m_FacebookButton->IsInteractable = !isWaiting;
  m_GoogleButton->IsInteractable = !isWaiting;
}

}  // namespace boot
