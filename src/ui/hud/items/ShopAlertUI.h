#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/shop/ShopEnums.h"

namespace engine {
class Button;
}

namespace ui {

// The button that confirms a purchase or a sale.
class ShopAlertUI : public engine::Component {
 public:
  engine::Ref<engine::Button> button;
  FIELDS(button)

  // Shows the button. A click calls only this callback, with the state.
  void SetState(net::TransactionState state, engine::Callback<net::TransactionState> callback);
};

}  // namespace ui
