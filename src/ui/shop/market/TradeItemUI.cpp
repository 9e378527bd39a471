/*
 * Fills a row in layers: ShowItem sets the picture and name, and the two post methods call it
 * before they add quantity and price. Own posts also get their state, dimming and premium mark.
 * The item must not be null, although FactsOf can return null.
 */
#include "ui/shop/market/TradeItemUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemPicture.h"

namespace ui {

REGISTER_CLASS(TradeItemUI, "Zarn.Vorn.Ui.TradeItemUI");

void TradeItemUI::ShowPost(const net::PostData& post, const TradeItem& item) {
  ShowItem(item);
  SetText(m_ItemAmountText, CountText(post.Quantity));
  SetText(m_ItemPriceText, AmountText(post.Price));
}

void TradeItemUI::ShowOwnPost(const net::UserPostData& post, const TradeItem& item) {
  ShowItem(item);
  SetText(m_ItemAmountText, CountText(post.Quantity));
  SetText(m_ItemPriceText, AmountText(post.Price));
  ShowState(m_ItemExpiredText, post, m_ClaimColorList);
  // Writes 1 for the other states too, so a row that showed an expired post before becomes fully
  // opaque again.
  m_PictureGroup->Alpha = StateOf(post) == MyPostCategory::Expired ? 0.5F : 1;
  SetShown(m_ItemFavouriteImage, post.MyPostType == net::PostType::Premium);
}

void TradeItemUI::ShowItem(const TradeItem& item) {
  m_Picture->Show(item);
  SetText(m_ItemNameText, item->Name);
}

}  // namespace ui
