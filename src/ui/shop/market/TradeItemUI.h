#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "ui/shop/market/TradeFacts.h"

namespace engine {
class CanvasGroup;
}

namespace ui {

class ItemPicture;

// A row in the market's lists: an offer, an own offer, or a search result.
class TradeItemUI : public engine::Component {
 public:
  engine::Callback<> OnChosen;

  void ShowPost(const net::PostData& post, const TradeItem& item);
  void ShowOwnPost(const net::UserPostData& post, const TradeItem& item);
  void ShowItem(const TradeItem& item);

  void Choose() { OnChosen(); }

  FIELDS(m_Picture, m_PictureGroup, m_ItemFavouriteImage, m_ItemNameText, m_ItemAmountText,
         m_ItemPriceText, m_ItemExpiredText, m_ClaimColorList)
  OPERATIONS(&TradeItemUI::Choose)

 private:
  engine::Ref<ItemPicture> m_Picture;
  engine::Ref<engine::CanvasGroup> m_PictureGroup;
  engine::Ref<engine::Object> m_ItemFavouriteImage;  // shown for premium offers
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Label> m_ItemAmountText;
  engine::Ref<engine::Label> m_ItemPriceText;
  engine::Ref<engine::Label> m_ItemExpiredText;  // state of an own offer
  std::vector<engine::Color> m_ClaimColorList;
};

}  // namespace ui
