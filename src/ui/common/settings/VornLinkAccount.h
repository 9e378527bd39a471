#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/authentication/AuthenticationRecords.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Binds the player's account to further ways to sign in, with a row for each of them.
class VornLinkAccount : public engine::Component {
 public:
  void OnEnable() override;
  void OnUpdate() override;

  FIELDS(m_FacebookButton, m_FacebookLinkText, m_FacebookTick, m_GoogleButton, m_GoogleLinkText,
         m_GoogleTick)

 private:
  void UpdateBindButtonUI();
  void UpdateRow(uint8_t socialType, bool isOffered, engine::Button& button, engine::Label& state,
                 engine::Object& tick);
  void FacebookBind();
  void GoogleBind();
  void LinkAccount(uint8_t socialType, const std::string& token);
  void UnbindAccount(uint8_t socialType);
  void OnBindSocialAccountResponse(const net::Shared<net::BindSocialAccountResponse>& response);
  void OnUnbindSocialAccountResponse(const net::Shared<net::UnbindSocialAccountResponse>& response);
  void TakeAnswer(const net::EmptyResponse& answer,
                  const net::List<net::Shared<net::UserSocialLink>>& links);
  void CheckAuthenticationType();
  void SetWaiting(bool isWaiting);

  engine::Ref<engine::Button> m_FacebookButton;
  engine::Ref<engine::Label> m_FacebookLinkText;
  engine::Ref<engine::Object> m_FacebookTick;
  engine::Ref<engine::Button> m_GoogleButton;
  engine::Ref<engine::Label> m_GoogleLinkText;
  engine::Ref<engine::Object> m_GoogleTick;
  uint8_t m_BindingSocialType = 0;
  double m_WaitsUntil = 0;  // for the lobby's answer; 0: not at all
};

}  // namespace ui
