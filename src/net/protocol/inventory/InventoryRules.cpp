/*
 * Gives access to the shared inventory rules that engine::Local supplies.
 */
#include "net/protocol/inventory/InventoryRules.h"

#include "engine/core/Application.h"

namespace net {

InventoryRules& InventoryRules::Current() {
  return engine::Local<InventoryRules>();
}

}  // namespace net
