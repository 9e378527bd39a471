#include "ui/common/settings/VornLinkAccount.h"

#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace ui {

using net::Authentication::MessageId;

REGISTER_CLASS(VornLinkAccount, "Zarn.Vorn.Authentication.VornLinkAccount");

namespace {

// As the lobby counts them.
constexpr uint8_t Facebook = 1;
constexpr uint8_t Google = 2;

constexpr double AnswerSeconds = 10;

engine::Ref<net::Authentication::Manager> Lobby() {
  const auto client = engine::FindFirst<net::ZarnUdpRakNetClientModule>();
  return client ? client->GetManager<net::Authentication::Manager>() : nullptr;
}

void SignOut(uint8_t socialType) {
  online::VornAuthenticationManager& accounts = online::VornAuthenticationManager::I();
  socialType == Facebook ? accounts.FacebookLogout() : accounts.GoogleSignOut();
}

void ShowError(const std::string& message) {
  ui::VornLayerErrorPanel::Tell(data::LocalizeSystem::Get("ERROR"), message);
}

}  // namespace

void VornLinkAccount::OnEnable() {
  online::VornAuthenticationManager::I().FacebookInitialize();
  if (const auto lobby = Lobby()) {
    lobby->SetCallBack(MessageId::BindSocialAccountResponse, this,
                       &VornLinkAccount::OnBindSocialAccountResponse);
    lobby->SetCallBack(MessageId::UnbindSocialAccountResponse, this,
                       &VornLinkAccount::OnUnbindSocialAccountResponse);
  }
  UpdateBindButtonUI();
}

void VornLinkAccount::OnUpdate() {
  if (m_WaitsUntil == 0 || engine::Time::UnscaledNow() < m_WaitsUntil) return;
  SetWaiting(false);
  ShowError(data::LocalizeSystem::Get("OPERATION_TIME_OUT"));
}

void VornLinkAccount::UpdateBindButtonUI() {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  UpdateRow(Facebook, config.IsFacebookLoginEnabled, *m_FacebookButton, *m_FacebookLinkText,
            *m_FacebookTick);
  UpdateRow(Google, config.IsGoogleLoginEnabled, *m_GoogleButton, *m_GoogleLinkText, *m_GoogleTick);
}

void VornLinkAccount::UpdateRow(uint8_t socialType, bool isOffered, engine::Button& button,
                                engine::Label& state, engine::Object& tick) {
  const bool isLinked =
      isOffered && net::UserSocialLink::IsLinkedTo(data::UserCache()->SocialLink, socialType);
  state.Text = data::LocalizeSystem::Get(isLinked ? "CONNECTED" : "NOT_CONNECTED");
  button.SetCaption(data::LocalizeSystem::Get(isLinked ? "DISCONNECT" : "CONNECT"));
  tick.SetActive(isLinked);
  button.OnClick.RemoveAll(this);
  button.OnClick.Add(this, [=, this] {
    if (!isOffered) return ShowError(data::LocalizeSystem::Get("UPDATE_SOON"));
    if (isLinked) return UnbindAccount(socialType);
    socialType == Facebook ? FacebookBind() : GoogleBind();
  });
}

void VornLinkAccount::FacebookBind() {
  online::VornAuthenticationManager::I().FacebookLogin(
      [self = engine::Ref(this)](online::LoginResultType result, const std::string& error,
                                 const std::string& token, const auto&...) {
        if (!self) return;
        if (result == online::LoginResultType::Error) ShowError(error);
        if (result == online::LoginResultType::Success) self->LinkAccount(Facebook, token);
      });
}

void VornLinkAccount::GoogleBind() {
  online::VornAuthenticationManager::I().GoogleLogin(
      [self = engine::Ref(this)](bool isSignedIn, const auto&, const std::string& idToken) {
        if (self && isSignedIn) self->LinkAccount(Google, idToken);
      });
}

void VornLinkAccount::LinkAccount(uint8_t socialType, const std::string& token) {
  const auto lobby = Lobby();
  if (!lobby) return;
  m_BindingSocialType = socialType;
  net::BindSocialAccountRequest request;
  request.SocialType = socialType;
  request.Token = token;
  SetWaiting(true);
  lobby->SendData(MessageId::BindSocialAccountRequest, request, net::LobbyChannel);
}

void VornLinkAccount::UnbindAccount(uint8_t socialType) {
  const auto lobby = Lobby();
  if (!lobby) return;
  SignOut(socialType);
  net::UnbindSocialAccountRequest request;
  request.SocialType = socialType;
  SetWaiting(true);
  lobby->SendData(MessageId::UnbindSocialAccountRequest, request, net::LobbyChannel);
}

void VornLinkAccount::OnBindSocialAccountResponse(
    const net::Shared<net::BindSocialAccountResponse>& response) {
  if (!response->Success) SignOut(m_BindingSocialType);
  TakeAnswer(*response, response->SocialLink);
}

void VornLinkAccount::OnUnbindSocialAccountResponse(
    const net::Shared<net::UnbindSocialAccountResponse>& response) {
  TakeAnswer(*response, response->SocialLink);
  if (response->Success) CheckAuthenticationType();
}

void VornLinkAccount::TakeAnswer(const net::EmptyResponse& answer,
                                 const net::List<net::Shared<net::UserSocialLink>>& links) {
  SetWaiting(false);
  if (!answer.Success) return ShowError(data::ErrorMessageSystem::I().Get(answer.Status()));
  if (!links || links.Count() == 0) return;
  data::UserCache()->SocialLink = links;
  UpdateBindButtonUI();
}

// A login that the account no longer knows must not be tried at the next start.
void VornLinkAccount::CheckAuthenticationType() {
  const auto account =
      framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  const online::ZarnAuthenticationType type = account->Data.LoginType;
  if (type != online::ZarnAuthenticationType::Facebook &&
      type != online::ZarnAuthenticationType::Google)
    return;
  const uint8_t socialType = type == online::ZarnAuthenticationType::Facebook ? Facebook : Google;
  if (net::UserSocialLink::IsLinkedTo(data::UserCache()->SocialLink, socialType)) return;
  account->SetDefault();
  account->Save();
}

void VornLinkAccount::SetWaiting(bool isWaiting) {
  m_WaitsUntil = isWaiting ? engine::Time::UnscaledNow() + AnswerSeconds : 0;
  m_FacebookButton->IsInteractable = !isWaiting;
  m_GoogleButton->IsInteractable = !isWaiting;
}

}  // namespace ui
