#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/inventory/ItemEnums.h"

namespace ui {

// Gives the label on the same object the colour of a rarity.
class RarityColor : public engine::Component {
 public:
  net::ItemRarity Rarity = {};
  FIELDS(Rarity)

  void OnCreate() override;
};

}  // namespace ui
