/*
 * Declares the info panel of a gacha prize. Show fills the widgets and remembers the prize, and
 * Preview hands that prize to whoever has set OnPreview.
 */
#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
namespace net {
struct BridgeItem;
}

namespace ui {

// Describes the prize that the player has tapped. Fashion can be tried on.
class GachaItemInfo : public engine::Component {
 public:
  using Prize = engine::Shared<net::BridgeItem>;

  engine::Callback<const net::BridgeItem&> OnPreview;

  void Show(const Prize& prize);
  // Show must have run before, because this dereferences the stored prize.
  void Preview() { OnPreview(*m_Prize); }

  FIELDS(m_InfoNameText, m_InfoDescriptionText, m_ItemStatus, m_RentalImage, m_SubTypeImage,
         m_PreviewButton, m_ItemShowIcon, m_ItemRarityIcon)
  OPERATIONS(&GachaItemInfo::Preview)

 private:
  engine::Ref<engine::Label> m_InfoNameText;
  engine::Ref<engine::Label> m_InfoDescriptionText;
  // The number of entries is set by the list's contents and not by the code. Show checks them all
  // to decide whether the description is needed.
  std::vector<engine::Ref<engine::Label>> m_ItemStatus;
  engine::Ref<engine::Object> m_RentalImage;
  engine::Ref<engine::Image> m_SubTypeImage;  // part of the body
  engine::Ref<engine::Button> m_PreviewButton;
  engine::Ref<engine::Image> m_ItemShowIcon;
  engine::Ref<engine::Image> m_ItemRarityIcon;

  Prize m_Prize;
  // Loads both the item's icon and its rarity picture.
  LatestIcon m_Pictures;
};

}  // namespace ui
