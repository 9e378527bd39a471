#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/shop/ShopEnums.h"

namespace engine {
class Button;
}

namespace ui {

// The button that confirms one kind of trade in the shop.
class ShopAlertUI : public engine::Component {
 public:
  engine::Ref<engine::Button> button;
  FIELDS(button)

  // Shows it. A click then calls this callback, and no other, with the state.
  void SetState(net::TransactionState state, engine::Callback<net::TransactionState> callback);
};

}  // namespace ui
