#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace net {
struct BridgeItem;
}

namespace ui {

// A thing's icon in the frame of its rarity, and on a card the part that it fits.
class ItemPicture : public engine::Component {
 public:
  // None empties it.
  void Show(const engine::Shared<net::BridgeItem>& item);
  // Without a frame.
  void ShowIcon(const std::string& assetPath);

  FIELDS(m_ItemImage, m_RarityImage, m_CardPartImage)

 private:
  engine::Ref<engine::Image> m_ItemImage;
  engine::Ref<engine::Image> m_RarityImage;
  engine::Ref<engine::Image> m_CardPartImage;
  LatestIcon m_Icon;
};

}  // namespace ui
