/*
 * Lists the player's own offers and filters them by state with a row of tabs. SetItem gathers the
 * offers in m_Offers, and OnClickCategory copies those that match the chosen tab to m_Shown, from
 * which the rows are filled. Choosing a row or creating an offer is passed on to the owner through
 * callbacks.
 */
#include "ui/shop/market/VornMarketplaceMyPost.h"

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/shop/market/TradeItemUI.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {

using data::LocalizeSystem;
using engine::Format;

REGISTER_CLASS(VornMarketplaceMyPost, "Zarn.Vorn.Marketplace.VornMarketplaceMyPost");

void VornMarketplaceMyPost::SetHeader(int32_t normalCount, int32_t premiumCount) {
  m_NormalText->Text =
      Format(LocalizeSystem::Get("MARKETPLACE_MY_POST_NORMAL_POST_COUNT"), normalCount,
             data::GameConfigModel::I().MarketplaceCreateTradeNormalLimit);
  m_PriorityText->Text =
      Format(LocalizeSystem::Get("MARKETPLACE_MY_POST_PRIORITY_POST_COUNT"), premiumCount);
}

void VornMarketplaceMyPost::SetItem(const engine::List<OwnPost>& posts, bool isFirstSet) {
  if (isFirstSet) m_Offers.clear();
  for (const auto& post : posts ? posts : posts.New()) {
    // Empty entries and items without facts are dropped here, so the filter and the rows can use
    // Post and Item without checking them.
    if (const auto item = post ? FactsOf(post->ItemType, post->ItemId) : nullptr) {
      m_Offers.push_back({post, item});
    }
  }
  if (!isFirstSet) m_TradeCategoryUIList.front()->SetSilently(true);
  OnClickCategory();
}

void VornMarketplaceMyPost::Clear() {
  // SetItem leaves the tab alone on a first set, so the return to the first tab has to happen
  // here.
  m_TradeCategoryUIList.front()->SetSilently(true);
  SetItem(nullptr, true);
}

void VornMarketplaceMyPost::OnClickCategory() {
  const auto chosen =
      std::ranges::find_if(m_TradeCategoryUIList, [](const auto& tab) { return tab->IsOn(); });
  // One tab has just been switched off, and the next one is switched on in a moment.
  if (chosen == m_TradeCategoryUIList.end()) return;
  // The tab's position is added to All, so the third tab stands for All + 2. The order of the tabs
  // must therefore follow the values of MyPostCategory.
  const auto state =
      MyPostCategory(int(MyPostCategory::All) + int(chosen - m_TradeCategoryUIList.begin()));
  // Kept as a member because the row callback looks offers up by index after this method has
  // returned.
  m_Shown.clear();
  std::ranges::copy_if(m_Offers, std::back_inserter(m_Shown), [state](const Offer& offer) {
    return state == MyPostCategory::All || StateOf(*offer.Post) == state;
  });
  m_PostList->Show<TradeItemUI>(
      int(m_Shown.size()), [self = engine::Ref(this)](TradeItemUI& row, int index) {
        const Offer& offer = self->m_Shown[std::size_t(index)];
        row.ShowOwnPost(*offer.Post, offer.Item);
        // The id is copied, since the offer is a reference into m_Shown, which the next filtering
        // rebuilds.
        row.OnChosen = [self, id = offer.Post->PostId] { self->OnClickViewDetail(id); };
      });
  m_NoPosts->SetActive(m_Shown.empty());
}

}  // namespace ui
