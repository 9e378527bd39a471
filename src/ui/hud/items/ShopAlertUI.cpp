/*
 * Shows a confirmation button and binds its click to a callback with a fixed transaction state.
 */
#include "ui/hud/items/ShopAlertUI.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"

namespace ui {

REGISTER_CLASS(ShopAlertUI, "Zarn.Vorn.Widget.ShopAlertUI");

void ShopAlertUI::SetState(net::TransactionState state,
                           engine::Callback<net::TransactionState> callback) {
  // Without this, a click would also run the callbacks of earlier calls.
  button->OnClick.Clear();
  button->OnClick.Add(this, [state, callback] { callback(state); });
  GetObject().SetActive(true);
}

}  // namespace ui
