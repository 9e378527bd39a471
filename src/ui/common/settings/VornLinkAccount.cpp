/*
 * Draws one row per sign-in service and sends clicks to the account links. Connect wires both
 * directions: clicks go out through OnLink and OnUnlink, and the links report back through
 * changed, busy and error events. A change redraws the rows, which also decides what the next
 * click does.
 */
#include "ui/common/settings/VornLinkAccount.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace ui {

using data::LocalizeSystem;
using online::SocialService;

REGISTER_CLASS(VornLinkAccount, "Zarn.Vorn.Authentication.VornLinkAccount");

void VornLinkAccount::Connect(online::AccountLinks& links) {
  OnLink = {&links, &online::AccountLinks::Link};
  OnUnlink = {&links, &online::AccountLinks::Unlink};
  links.OnChanged.Add(this, &VornLinkAccount::UpdateBindButtonUI);
  links.OnBusy.Add(this, &VornLinkAccount::SetWaiting);
  links.OnError.Add(this, &VornLinkAccount::ShowError);
}

void VornLinkAccount::UpdateBindButtonUI() {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  UpdateRow(SocialService::Facebook, config.IsFacebookLoginEnabled, *m_FacebookButton,
            *m_FacebookLinkText, *m_FacebookTick);
  UpdateRow(SocialService::Google, config.IsGoogleLoginEnabled, *m_GoogleButton, *m_GoogleLinkText,
            *m_GoogleTick);
}

void VornLinkAccount::SetWaiting(bool isWaiting) {
  m_FacebookButton->IsInteractable = !isWaiting;
  m_GoogleButton->IsInteractable = !isWaiting;
}

void VornLinkAccount::ShowError(const std::string& message) {
  VornLayerErrorPanel::Tell(LocalizeSystem::Get("ERROR"), message);
}

void VornLinkAccount::UpdateRow(SocialService service, bool isOffered, engine::Button& button,
                                engine::Label& state, engine::Object& tick) {
  // A service that is not offered shows as not connected, even if the account is linked to it.
  const bool isLinked = isOffered && online::AccountLinks::IsLinked(service);
  state.Text = LocalizeSystem::Get(isLinked ? "CONNECTED" : "NOT_CONNECTED");
  button.SetCaption(LocalizeSystem::Get(isLinked ? "DISCONNECT" : "CONNECT"));
  tick.SetActive(isLinked);
  // Rows are redrawn on every enable and every change, so without the removal one click would run
  // several handlers.
  button.OnClick.RemoveAll(this);
  // The handler keeps isLinked as it was when the row was drawn; the next redraw replaces it.
  button.OnClick.Add(this, [=, this] {
    if (!isOffered) return ShowError(LocalizeSystem::Get("UPDATE_SOON"));
    isLinked ? OnUnlink(service) : OnLink(service);
  });
}

}  // namespace ui
