#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace net {
struct BridgeItem;
}

namespace ui {

// The icon of an item in the frame of its rarity. On a card, it also shows the part that the card
// is for.
class ItemPicture : public engine::Component {
 public:
  // With none, it becomes empty.
  void Show(const engine::Shared<net::BridgeItem>& item);

  FIELDS(m_ItemImage, m_RarityImage, m_CardPartImage)

 private:
  engine::Ref<engine::Image> m_ItemImage;
  engine::Ref<engine::Image> m_RarityImage;
  engine::Ref<engine::Image> m_CardPartImage;
  LatestIcon m_Icon;
};

}  // namespace ui
