/*
 * Declares a component that shows link states and forwards requests, while the linking itself is
 * done by the AccountLinks object passed to Connect.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "online/authentication/AccountLinks.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// Lets the player link the account to further ways to sign in, with one row for each.
class VornLinkAccount : public engine::Component {
 public:
  // Connect sets both callbacks, and a click on an offered service calls one of them, depending on
  // the state last drawn.
  engine::Callback<online::SocialService> OnLink;
  engine::Callback<online::SocialService> OnUnlink;

  void Connect(online::AccountLinks& links);

  // The state may have changed while the component was disabled, so the rows are drawn afresh.
  void OnEnable() override { UpdateBindButtonUI(); }

  FIELDS(m_FacebookButton, m_FacebookLinkText, m_FacebookTick, m_GoogleButton, m_GoogleLinkText,
         m_GoogleTick)

 private:
  void UpdateBindButtonUI();
  // Blocks both buttons while a request for either service is running.
  void SetWaiting(bool isWaiting);
  void ShowError(const std::string& message);
  void UpdateRow(online::SocialService service, bool isOffered, engine::Button& button,
                 engine::Label& state, engine::Object& tick);

  engine::Ref<engine::Button> m_FacebookButton;
  engine::Ref<engine::Label> m_FacebookLinkText;
  engine::Ref<engine::Object> m_FacebookTick;
  engine::Ref<engine::Button> m_GoogleButton;
  engine::Ref<engine::Label> m_GoogleLinkText;
  engine::Ref<engine::Object> m_GoogleTick;
};

}  // namespace ui
